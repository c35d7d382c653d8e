// The path moves the car; the car's animator only turns the wheels.
#include "game/base/yard/PortalTween.h"

namespace game {

void PortalTween::OnCreated() {
  path = Owner().Get<TweenPath>();
  if (const Object* body = Owner().FindChild("CarPika01")) ani = body->Get<Animator>();
  initPos = Owner().Position();
  initRotation = Owner().Rotation();
}

void PortalTween::DoIdio() {
  HOOK(&PortalTween::DoIdio, this);
  if (ani) ani->SetInt("Speed", 0);
}

void PortalTween::DoMove() {
  HOOK(&PortalTween::DoMove, this);
  if (!path) return;
  path->Play();
  path->Restart();
  if (ani) ani->SetInt("Speed", 1);
}

void PortalTween::Show() {
  HOOK(&PortalTween::Show, this);
  Owner().SetActive(true);
  if (path) path->Pause();
  Owner().SetPosition(initPos);
  Owner().SetRotation(initRotation);
  DoIdio();
}

void PortalTween::Hide() {
  HOOK(&PortalTween::Hide, this);
  Owner().SetActive(false);
}

TYPES(PortalTween);

}  // namespace game
