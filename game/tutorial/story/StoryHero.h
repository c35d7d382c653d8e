// What the hero of the prologue can do beside walking. The deeds for which the story waits count as its steps.
#pragma once

#include "game/base/avatar/CharactorView.h"

namespace game {

class StoryHero : public MsgProcess {
 public:
  FIELDS(StoryHero)

  void OnCreated() override;
  void OnFrame() override;

 private:
  void Do(RoleState deed, bool);
  void PickUp();
  void Count(ItemType type, int id);
  void Strike(RoleAttackType attack);
  void FaceTarget();
  void ShowGait();
  void LetWalk();
  Routine CountAfter(float seconds);
  CharactorView& View() const { return *Owner().Get<CharactorView>(); }

  RoleMoveState gait_{};
  double readyAt_ = 0;    // for the next blow
  bool counted_ = false;  // the materials are complete
};

}  // namespace game
