// NpcFollowNormalModel is an escort: once asked, the NPC follows a character until the NPC walks into targetPosTrigger.
// CreateDropByTriggerComponent leaves the NPC's gift there.
#pragma once

#include "game/offline/Names.h"
#include "game/offline/characters/CharactorEnums.h"

namespace game::offline {

// The escort begins when a character walks into followTrigger (TriggerEvent), or when the player presses the HUD's
// button that appears there (UIEvent).
enum class FollowOrderTypeEnum { TriggerEvent, UIEvent };
ENUM(FollowOrderTypeEnum, TriggerEvent, UIEvent)

struct FollowSettings {
  FollowOrderTypeEnum followOrderType{};
  NpcMoveCtrlTypeEnum moveType{};
  Ref<Object> followTrigger{};
  std::string triggerMan = "player", followUnit = "player";
  std::vector<std::string> questWords{}, giftWords{};
  Ref<Object> giftBoundsBox{};
};

class NpcFollowNormalModel : public Entry, public FollowSettings {
 public:
  Ref<Object> targetPosTrigger;
  Ref<NPCOfflineView> view;
  bool followState = false;
  Ref<Object> followTargetPos;
  bool firstCallUIEvent = true;
  Ref<Object> followTriggerObj;
  bool firstEnterStartTrigger = true, firstEnterEndTrigger = true;
  FIELDS(NpcFollowNormalModel, followOrderType, moveType, followTrigger, targetPosTrigger, triggerMan, followUnit,
         questWords, giftWords, giftBoundsBox, view, followState, followTargetPos, firstCallUIEvent, followTriggerObj,
         firstEnterStartTrigger, firstEnterEndTrigger)

  explicit NpcFollowNormalModel(NPCOfflineView* npc);

  void Initial();
  // RepeatOffer offers the button again, because the HUD is loaded after the NPCs. An NPC without a trigger has no
  // later chance to offer it.
  void RepeatOffer();
  void SetFollowTrigger();
  void SetUIEventTrigger();
  void SetEndFollowTrigger();
  void GetOrAddFollowTrigger();  // a trigger around the NPC itself
  void ClearFollow();
  void ClearUIEventTriggerAction();
  void ClearTriggerEventTriggerAction();
  void ClearEndFollowTriggerAction();

  bool HasSetOut() const { return !firstCallUIEvent || !firstEnterStartTrigger; }

  void UIEventTrigger();  // the button has been pressed
  void OnTargetEnterFollowTrigger(Collider* other);
  void OnTargetExitFollowTrigger(Collider* other);
  void OnTargetEnterTrigger(Collider* other);
  void OnTargetEnterFinalPosTrigger(Collider* other);
  void SetFollowTarget();
  void DoGuestTalk();
  void DoGiftTalk();

 private:
  void Start();
  void OfferButton(bool offered);
};

}  // namespace game::offline
