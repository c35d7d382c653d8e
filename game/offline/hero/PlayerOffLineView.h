// The hero of a run: he takes the player's keys, notes what is within his reach, and brings his bag home.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/audio/SoundPlayer.h"
#include "game/offline/characters/OffLineCharactorView.h"
#include "game/offline/hero/PlayerOffLineKeyBoradCtrl.h"
#include "game/offline/hero/PlayerOffLineMethodCtrl.h"

namespace game::offline {

class PlayerOffLineView : public OffLineCharactorView, public INoise, public TriggerListener {
 public:
  CharactorState state{};  // Die once he is dead; the HUD's buttons ask
  std::shared_ptr<PlayerOffLineKeyBoradCtrl> inputCtrl;
  std::shared_ptr<PlayerOffLineMethodCtrl> methodCtrl;
  bool checkItem = false, setItem = false;  // the trunk's requests to store all and to take all are under way
  Ref<Object> skillShow;                    // shows where a brick would fly
  std::shared_ptr<RoleAudioSources> clips;
  Vec3 pos;  // where he last aimed by himself
  Ref<Object> bornPos;
  std::vector<Ref<BoxCollectionUnit>> searchObjList;  // in reach, the earliest first
  bool enter = false;                                 // he has reached the exit
  bool isAtCar = false;
  FIELDS(PlayerOffLineView, state, inputCtrl, methodCtrl, checkItem, setItem, skillShow, clips, pos, bornPos,
         searchObjList, enter, isAtCar)

  void Init();
  void InitData(const DungeonHeroNet& roleNet);
  void InitFinishData(int re);
  std::vector<ItemNet> Finds();                 // all that he carries but the bandages
  void SetPlayerItem(PlayerOffLineView* view);  // notes the finds for the report
  void UpdateItems(const ItemBag& addItems);    // whatever they weigh

  void PathFindingTruckDepot();  // he walks back to the car by himself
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
  bool IsChased() const;  // then he leaves behind what the boot cannot take, and is not asked

 private:
  Behaviour WantedBehaviour();
  void Leave();
  void ComeToCar(Collider& place);
  void ExplainRefusedBlow();
  void ChooseSounds(bool female);

  std::vector<Ref<Collider>> carPlaces_;  // those that he stands in
};

// A slot for scripts.
struct PlayerStateCheck : Hookable {
  FIELDS(PlayerStateCheck)

  static PlayerStateCheck& singleton();
  bool CanMoveCheck();
};

}  // namespace game::offline
