#include "game/base/heroes/DogMoveAI.h"

#include "engine/audio/AudioSource.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/framework/Configs.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kDogWalk = 1, kDogRun = 3;
constexpr float kMealSeconds = 5;
constexpr int kDrawsBeforeHome = 7;

}  // namespace

void DogMoveAI::OnCreated() {
  move = &Owner().Add<NpcMoveAI>();
  aimTrans = &move->MakeMarker(4);
  anim = Owner().Get<Animator>();
  stateCtrl = &Owner().GetOrAdd<DogAniStateCtrl>();
}

void DogMoveAI::OnStarted() {
  InitialConfigData();
  outState ? stateCtrl->Run() : stateCtrl->Walk();
  HeadFor(originTargetPos, outState ? kDogRun : kDogWalk);
}

void DogMoveAI::InitialConfigData() {
  HOOK(&DogMoveAI::InitialConfigData, this);
  const auto places = MatelSceneDogPosConfigData::Current();
  if (!places) return;
  originTargetPos = places->originTargetPos;
  outMotelPos = places->leaveMotelPos;
  minVector2 = places->minRangeVector2;
  maxVector2 = places->maxRangeVector2;
}

void DogMoveAI::Arrive(bool fromAnErrand) {
  if (const auto places = MatelSceneDogPosConfigData::Current())
    Owner().SetPosition(fromAnErrand ? places->revertBornPos : places->normalBornPos);
  outState = fromAnErrand;
  if (fromAnErrand) Sound("dog_bark");
}

void DogMoveAI::CalmDown() {
  if (!outState || leaving_.IsRunning()) return;
  outState = false;
  move->speed = kDogWalk;
  stateCtrl->Walk();
}

void DogMoveAI::OnFrame() {
  StateJudgment();
  if (std::exchange(canDestroy, false)) {
    StopRoutines();
    if (NpcMgr* manager = NpcMgr::Instance()) manager->DogToSleep();
  }
  SetDogRestAndSleepState();
}

void DogMoveAI::StateJudgment() {
  HOOK(&DogMoveAI::StateJudgment, this);
  if (leaving_.IsRunning() || !IsOver(move->EndOfWay())) return;
  CalmDown();
  GetSuitableTargetPos();
  HeadFor(targetPos, move->speed);
}

void DogMoveAI::SetDogRestAndSleepState() {
  HOOK(&DogMoveAI::SetDogRestAndSleepState, this);
  if (outState) return;
  timer = isBesideOldMan ? timer + Clock::Delta() : 0;
  if (!std::exchange(isBesideOldManIsChanged, false)) return;
  SetAutoMove(!isBesideOldMan);
  isBesideOldMan ? stateCtrl->Idle() : stateCtrl->Walk();
}

void DogMoveAI::GetSuitableTargetPos() {
  HOOK(&DogMoveAI::GetSuitableTargetPos, this);
  const auto inRange = [this](Vec3 point) {
    return point.x >= minVector2.x && point.x <= maxVector2.x && point.z >= minVector2.y && point.z <= maxVector2.y;
  };
  for (targetPos = RandomTargetPos(); !inRange(targetPos); targetPos = RandomTargetPos()) {
    if (++reSetFrequency < kDrawsBeforeHome) continue;
    targetPos = originTargetPos;
    break;
  }
  reSetFrequency = 0;
}

Vec3 DogMoveAI::RandomTargetPos() const {
  HOOK(&DogMoveAI::RandomTargetPos, this);
  return StrollFrom(Owner().Position());
}

void DogMoveAI::FeedingDog() {
  HOOK(&DogMoveAI::FeedingDog, this);
  if (leaving_.IsRunning()) return;
  outState = true;
  SetAutoMove(false);
  stateCtrl->EatAndRun();
  Sound("eat");
  leaving_ = Run(EatAndLeave());
}

void DogMoveAI::TurnBack() {
  if (!leaving_.IsRunning()) return;
  leaving_.Stop();
  canDestroy = false;
  CalmDown();
  HeadFor(originTargetPos, kDogWalk);
  SetAutoMove(true);
}

Routine DogMoveAI::EatAndLeave() {
  AWAIT(Seconds(kMealSeconds));
  Sound("dog_bark");
  stateCtrl->Run();
  HeadFor(outMotelPos, kDogRun);
  SetAutoMove(true);
  AWAIT(Until([this] { return IsOver(move->EndOfWay(1)); }));
  canDestroy = true;
  AWAIT(Until([this] { return !canDestroy; }));  // the dog counts as leaving until OnFrame has removed it
}

void DogMoveAI::HeadFor(Vec3 target, float speed) {
  targetPos = target;
  move->Follow(*aimTrans, target, speed);
}

void DogMoveAI::Sound(const char* clip) const {
  if (auto* voice = Owner().Get<AudioSource>())
    voice->PlayOneShot(Resources::Load<AudioClip>(clip, "AudioClips/Sound/"));
}

void DogMoveAI::SetAutoMove(bool automatic) {
  HOOK(&DogMoveAI::SetAutoMove, this, automatic);
  move->canMove = automatic;
}

void DogMoveAI::Move(Vec3 aimPosition, float moveSpeed) {
  HOOK(&DogMoveAI::Move, this, aimPosition, moveSpeed);
  const Int3 point = Int3::FromMetres(aimPosition);
  if (point != std::exchange(aimPoint, point)) move->Follow(*aimTrans, aimPosition, moveSpeed);
}

void DogMoveAI::NpcLookAt(Vec3 lookPos) {
  HOOK(&DogMoveAI::NpcLookAt, this, lookPos);
  move->Face(lookPos);
}

bool DogMoveAI::CanMove(Vec3 aimPosition) const {
  HOOK(&DogMoveAI::CanMove, this, aimPosition);
  return true;
}

TYPES(DogMoveAI);

}  // namespace game
