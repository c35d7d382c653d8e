// The avatar's legs: it keeps the direction that the player wants, and walks that way once a frame if he may.
#pragma once

#include "engine/physics/CharacterController.h"
#include "game/base/avatar/RoleStates.h"
#include "game/base/avatar/TeachSceneMgr.h"

namespace game {

class CharactorView;

class CharactorCtrl : public Hookable {
 public:
  Ref<CharactorView> view;
  Ref<CharacterController> cc;
  RoleCtrlState currRoleCtrlState = RoleCtrlState::None;
  Vec3 offset;                  // the wanted direction: on the ground, at most 1 long
  Ref<SourceEnemyView> target;  // the last box broken
  FIELDS(CharactorCtrl, view, cc, currRoleCtrlState, offset, target)

  explicit CharactorCtrl(CharactorView* owner);

  void Move(Vec3 direction);
  void Idle();
  void SetRoleCtrlState(RoleCtrlState state);
  void OnFixed();

  // For the story lesson's scripts.
  void NumCheck();
  void AiMove();
  void AttackVote();
};

}  // namespace game
