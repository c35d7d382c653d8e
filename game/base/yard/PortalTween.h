// PortalTween is the car in the yard with which heroes leave for an outing: it is parked, drives off along its path, or
// is away.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/TweenPath.h"
#include "game/Common.h"

namespace game {

class PortalTween : public Component {
 public:
  Ref<TweenPath> path;
  Ref<Animator> ani;
  Vec3 initPos;
  Quat initRotation;
  FIELDS(PortalTween, path, ani, initPos, initRotation)

  void DoIdio();
  void DoMove();
  void Show();  // parks the car again
  void Hide();

  void OnCreated() override;
  void OnEnabled() override { DoIdio(); }
};

}  // namespace game
