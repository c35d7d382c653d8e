// DogMoveAI is the motel's dog. It wanders about its corner of the yard and waits while the avatar is beside it. Once
// fed, it eats and runs off to the gate. There NpcMgr removes it, and brings it back when its errand is over.
#pragma once

#include "game/base/heroes/DogAniStateCtrl.h"
#include "game/base/heroes/NpcCtrl.h"
#include "game/base/yard/GameBuildSceneData.h"

namespace game {

class DogMoveAI : public Component {
 public:
  Ref<Object> aimTrans;
  Int3 aimPoint;
  Ref<NpcMoveAI> move;
  Ref<Animator> anim;
  Vec3 targetPos;
  Vec3 originTargetPos{50, 0, 30};  // where the dog returns to
  Vec2 minVector2{45, 30}, maxVector2{56, 40};
  Vec3 outMotelPos{74.5f, 0, 16.5f};
  Ref<DogAniStateCtrl> stateCtrl;
  bool canDestroy = false;  // the dog has reached the gate
  bool isBesideOldMan = false, isBesideOldManIsChanged = false;
  float timer = 0;        // seconds beside the avatar
  bool outState = false;  // the dog is on its way out or in, and does not stop for the avatar
  int reSetFrequency = 0;
  FIELDS(DogMoveAI, aimTrans, aimPoint, move, anim, targetPos, originTargetPos, minVector2, maxVector2, outMotelPos,
         stateCtrl, canDestroy, isBesideOldMan, isBesideOldManIsChanged, timer, outState, reSetFrequency)

  void InitialConfigData();
  void Arrive(bool fromAnErrand);  // from an errand the dog comes running
  void CalmDown();
  void FeedingDog();
  void TurnBack();  // from its bowl, or from its way to the gate

  void StateJudgment();
  void SetDogRestAndSleepState();
  void GetSuitableTargetPos();
  Vec3 RandomTargetPos() const;

  void SetAutoMove(bool automatic);
  void Move(Vec3 aimPosition, float moveSpeed);
  void NpcLookAt(Vec3 lookPos);
  bool CanMove(Vec3 aimPosition) const;

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  Routine EatAndLeave();
  void HeadFor(Vec3 target, float speed);
  void Sound(const char* clip) const;

  RoutineHandle leaving_;
};

}  // namespace game
