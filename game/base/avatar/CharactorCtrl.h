// CharactorCtrl moves the avatar: it keeps the direction that the player wants, and takes one step that way in each
// frame in which the avatar may walk.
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
  Ref<SourceEnemyView> target;  // the last supply box that was broken
  FIELDS(CharactorCtrl, view, cc, currRoleCtrlState, offset, target)

  explicit CharactorCtrl(CharactorView* owner);

  void Move(Vec3 direction);
  void Idle();
  void SetRoleCtrlState(RoleCtrlState state);
  void OnFixed();

  // NumCheck is called by the scripts of the story lesson.
  void NumCheck();
  void AiMove();
  void AttackVote();
};

}  // namespace game
