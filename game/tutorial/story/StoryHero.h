// StoryHero is what the hero of the prologue can do besides walking. An action that the story waits for counts as a
// step of the story.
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
  void ShowRing() const;
  Routine CountAfter(float seconds);
  CharactorView& View() const { return *Owner().Get<CharactorView>(); }

  RoleMoveState gait_{};
  double readyAt_ = 0;    // the time of the next possible blow
  bool counted_ = false;  // the hero has all materials, and the step has been counted
};

}  // namespace game
