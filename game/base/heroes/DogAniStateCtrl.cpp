#include "game/base/heroes/DogAniStateCtrl.h"

namespace game {

int DogAnimation::CurrentHash() const {
  HOOK(&DogAnimation::CurrentHash, this);
  return ani ? ani->CurrentState().PathHash() : 0;
}

bool DogAnimation::Is(std::string_view state) const {
  return ani && ani->CurrentState().IsName(state);
}

void DogAnimation::Fire(const std::string& trigger) const {
  if (ani) ani->SetTrigger(trigger);
}

void DogAnimation::Set(const std::string& parameter, bool value) const {
  if (ani) ani->SetBool(parameter, value);
}

bool DogAniStateCtrl::IsDown() const {
  return Is("LieDown") || Is("StandUp") || Is("Rest") || Is("Sleep");
}

void DogAniStateCtrl::GetUp() const {
  Set("Sleep", false);
  Set("Rest", false);
}

void DogAniStateCtrl::PlayAfterIdle(const std::string& state) {
  if (Is(state)) return;
  Idle();
  Fire(state);
}

void DogAniStateCtrl::Anispeed(float speed) {
  HOOK(&DogAniStateCtrl::Anispeed, this, speed);
  if (ani) ani->speed = speed;
}

void DogAniStateCtrl::Idle() {
  HOOK(&DogAniStateCtrl::Idle, this);
  if (Is("Idle")) return;
  if (IsDown()) GetUp();
  Fire("Idle");
}

void DogAniStateCtrl::SimpleIdle() {
  HOOK(&DogAniStateCtrl::SimpleIdle, this);
  if (IsDown()) return GetUp();
  const bool busy = Is("Walk") || Is("Run") || Is("Eat");
  if (busy) Fire("Idle");
  if (busy || Is("Idle")) Fire("SimpleIdle");
}

void DogAniStateCtrl::Rest() {
  HOOK(&DogAniStateCtrl::Rest, this);
  if (Is("Rest") || Is("LieDown")) return;
  if (Is("Sleep")) return Set("Sleep", false);
  SimpleIdle();
  Set("Rest", true);
}

void DogAniStateCtrl::Sleep() {
  HOOK(&DogAniStateCtrl::Sleep, this);
  if (Is("Sleep")) return;
  if (!Is("Rest")) Rest();
  Set("Sleep", true);
}

void DogAniStateCtrl::Walk() {
  HOOK(&DogAniStateCtrl::Walk, this);
  PlayAfterIdle("Walk");
}

void DogAniStateCtrl::Run() {
  HOOK(&DogAniStateCtrl::Run, this);
  PlayAfterIdle("Run");
}

void DogAniStateCtrl::Eat() {
  HOOK(&DogAniStateCtrl::Eat, this);
  PlayAfterIdle("Eat");
}

void DogAniStateCtrl::SitDown() {
  HOOK(&DogAniStateCtrl::SitDown, this);
  Rest();
}

void DogAniStateCtrl::ToSleep() {
  HOOK(&DogAniStateCtrl::ToSleep, this);
  Sleep();
}

void DogAniStateCtrl::EatAndRun() {
  HOOK(&DogAniStateCtrl::EatAndRun, this);
  Eat();
}

void DogStateCtrl::AnimSpeed(float speed) {
  HOOK(&DogStateCtrl::AnimSpeed, this, speed);
  if (ani) ani->speed = speed;
}

bool DogStateCtrl::IsRunState() const {
  HOOK_AS("DogStateCtrl.get_IsRunState", &DogStateCtrl::IsRunState, this);
  return Is("Run");
}

void DogStateCtrl::IAni() {
  HOOK(&DogStateCtrl::IAni, this);
  if (CurrentHash() == Animator::Hash("Base,sk")) Set("iani", false);
}

void DogStateCtrl::Idle() {
  HOOK(&DogStateCtrl::Idle, this);
  if (!Is("Idled")) Set("Walk", false);
}

void DogStateCtrl::Walk() {
  HOOK(&DogStateCtrl::Walk, this);
  if (Is("Walk")) return;
  Fire("Idle");
  Set("Walk", true);
}

void DogStateCtrl::SimpleIdle() {
  HOOK(&DogStateCtrl::SimpleIdle, this);
  if (!Is("Simple Idle")) Fire("SimpleIdle");
}

void DogStateCtrl::SitDown() {
  HOOK(&DogStateCtrl::SitDown, this);
  if (!Is("Rest")) Fire("SitDown");
}

void DogStateCtrl::ToSleep() {
  HOOK(&DogStateCtrl::ToSleep, this);
  if (Is("Rest")) Fire("ToSleep");
}

void DogStateCtrl::StandUp() {
  HOOK(&DogStateCtrl::StandUp, this);
  if (Is("lopp Sleep")) Fire("OverSleep");
  if (Is("Rest") || Is("lopp Sleep")) Fire("StandUp");
}

void DogStateCtrl::EatAndRun() {
  HOOK(&DogStateCtrl::EatAndRun, this);
  if (Is("start & End Eating") || IsRunState()) return;
  Fire("SimpleIdle");
  Fire("Eat");
}

void DogStateCtrl::Run() {
  HOOK(&DogStateCtrl::Run, this);
  if (!IsRunState()) Fire("Run");
}

TYPES(DogAniStateCtrl, DogStateCtrl);

}  // namespace game
