// TalkTrigger is the zone around the avatar that notices the dog, and the heroes whom the player can talk to.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/base/heroes/NpcView.h"

namespace game {

class CharactorView;

class TalkTrigger : public Component, public TriggerListener {
 public:
  Ref<CharactorView> view;
  Dictionary<int, Ref<NpcView>> targetDis;  // by hero id; the entry of a hero who has left is empty
  FIELDS(TalkTrigger, view, targetDis)

  static bool IsFreeToTalk(const NpcView& hero) { return hero.AiState() <= NpcAiState::RandomAiOver; }

  void Init(CharactorView* owner);
  // CheckTalk makes the nearest free hero the avatar's talk target, and tells the HUD.
  void CheckTalk();

  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;
  void OnStep() override;
  void OnDisabled() override;
};

}  // namespace game
