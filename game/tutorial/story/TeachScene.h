// TeachScene is the prologue's scene. It finds the objects of the story by their names, makes the hero and readies the
// windows. TeachStoryView tells the story, and sends messages to TeachSceneCtrl to change the scene.
#pragma once

#include "game/framework/MsgProcess.h"
#include "game/scene/GameScene.h"
#include "game/tutorial/story/StoryTriggers.h"

namespace game {

class PrologueScene : public GameScene {
 public:
  FIELDS(PrologueScene)

  Doing Now() const override;
};

class TeachScene : public MsgProcess {
 public:
  bool isSimple = false;  // the scene sets itself up
  FIELDS(TeachScene, isSimple)

  void Inital();
  void OnCreated() override;
  void OnStarted() override;

 private:
  void MakeHero();
  void FillBox();
};

class TeachSceneCtrl : public MsgProcess {
 public:
  Ref<Object> carLights, breathColl, sneakColl, runColl, deadRole;
  std::vector<Ref<Object>> deadZombie, npc, normalEnemy;
  bool isSimple = false;
  FIELDS(TeachSceneCtrl, carLights, breathColl, sneakColl, runColl, deadRole, deadZombie, npc, normalEnemy, isSimple)

  void Inital();
  void StartWaitTimeAndDoQuest(float seconds);
  void StartCloseCarLight(float seconds);
  void TeachCreateMonster();
  void OnCreated() override;
  void OnStarted() override;

 private:
  Object* LessonWall(TriggerType type) const;
  void ShowWall(TriggerType type);
  void HideWall(TriggerType type);
  void ShowDeadBody();
  void CreateEnemy();
  void HideEnemy();
  Routine CountAfter(float seconds, Ref<Object> switchedOff);
};

// StoryCamera follows the hero, or shows an object on the way. An offset counts from the target.
class StoryCamera : public MsgProcess {
 public:
  Vec3 offset{0, 15, -15};
  FIELDS(StoryCamera, offset)

  void BeginAt(Object& hero);
  void OnCreated() override;

 private:
  void FollowHero();
  void Follow(Object* target);
  void FollowFrom(Object* target, Vec3 from);
  void SetSpeed(float speed);
};

}  // namespace game
