// PlayerOffLineView is the hero at a stop: it obeys the player's keys, notes what is within reach, and brings the bag
// home.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/audio/SoundPlayer.h"
#include "game/offline/characters/OffLineCharactorView.h"
#include "game/offline/hero/PlayerOffLineKeyBoradCtrl.h"
#include "game/offline/hero/PlayerOffLineMethodCtrl.h"

namespace game::offline {

class PlayerOffLineView : public OffLineCharactorView, public INoise, public TriggerListener {
 public:
  CharactorState state{};  // Die once the hero is dead; the HUD's buttons read it
  std::shared_ptr<PlayerOffLineKeyBoradCtrl> inputCtrl;
  std::shared_ptr<PlayerOffLineMethodCtrl> methodCtrl;
  bool checkItem = false, setItem = false;  // the boot has been asked to store all, or to give all back
  Ref<Object> skillShow;                    // shows where a brick would land
  std::shared_ptr<RoleAudioSources> clips;
  Vec3 pos;                          // where the hero last aimed without the mouse
  Ref<Object> bornPos;               // where the way back to the car leads
  std::vector<Ref<Object>> waysOut;  // the places beside the GO mat, of which the nearest becomes bornPos
  bool wasHurtByMonster = false;     // by the latest blow
  std::vector<Ref<BoxCollectionUnit>> searchObjList;  // in reach, the earliest first
  bool enter = false;                                 // the hero has driven off
  bool isAtCar = false;
  FIELDS(PlayerOffLineView, state, inputCtrl, methodCtrl, checkItem, setItem, skillShow, clips, pos, bornPos, waysOut,
         searchObjList, enter, isAtCar, wasHurtByMonster)

  void Init();
  void InitData(const DungeonHeroNet& roleNet);
  void InitFinishData(int re);
  std::vector<ItemNet> Finds();  // all that the hero carries but the bandages
  void TellThatBandagesStay() const;
  void SetPlayerItem(PlayerOffLineView* view);  // notes the finds for the report
  void UpdateItems(const ItemBag& addItems);    // ignores the weight limit

  void PathFindingTruckDepot();         // sends the hero back to the car
  bool IsAtWayOut() const;              // one step before the GO mat
  void TellBeforeLeaving(bool wasLed);  // what to know at the car, and where it is if the hero was led there
  void StepOntoExit();                  // sends the hero onto the GO mat
  void Leave();                         // every way off the stop by car; asks at most once, while nobody strikes
  bool AsksToLeave();                   // whether Leave would ask
  Vec3 GetAutoVote();
  void ChangeBehaviour();
  void BeHurt(OffLineCharactorView* sender, float dmg, HurtSendType hurtType, bool crt) override;

  BloodType GetBloodType() const override {
    HOOK_INLINE(&PlayerOffLineView::GetBloodType, this);
    return BloodType::Main;
  }
  Vec3 Point() const override {
    HOOK_INLINE(&PlayerOffLineView::Point, this);
    return Position();
  }
  RoleNoiseState NoiseLv() const override {
    HOOK_INLINE(&PlayerOffLineView::NoiseLv, this);
    return RoleNoiseState::None;
  }

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;
  bool IsChased() const;

 private:
  Behaviour WantedBehaviour();
  void ComeToCar(Collider& place);
  bool NeedsBandage();  // and has one
  void ExplainRefusedBlow();
  void ChooseSounds(bool female);
  Object* Exit() const;

  mutable Ref<Object> exit_;
  bool isOnExit_ = false;
  bool hasHeardAtCar_ = false;            // that bandages stay
  std::vector<Ref<Collider>> carPlaces_;  // those in which the hero stands
};

// PlayerStateCheck is only for scripts.
struct PlayerStateCheck : Hookable {
  FIELDS(PlayerStateCheck)

  static PlayerStateCheck& singleton();
  bool CanMoveCheck();
};

}  // namespace game::offline
