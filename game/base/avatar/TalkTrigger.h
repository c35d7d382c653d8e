// The zone around the avatar in which he notices heroes to talk to, and the dog.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/base/heroes/NpcView.h"

namespace game {

class CharactorView;

class TalkTrigger : public Component, public TriggerListener {
 public:
  Ref<CharactorView> view;
  Dictionary<int, Ref<NpcView>> targetDis;  // by hero id; who has left keeps an empty entry
  FIELDS(TalkTrigger, view, targetDis)

  static bool IsFreeToTalk(const NpcView& hero) { return hero.AiState() <= NpcAiState::RandomAiOver; }

  void Init(CharactorView* owner);
  // Makes the nearest free hero the view's talk target, and tells the HUD.
  void CheckTalk();

  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;
  void OnStep() override;
  void OnDisabled() override;
};

}  // namespace game
