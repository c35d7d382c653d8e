#include "game/battle/views/StoneView.h"

#include "game/battle/rules/FlyItemService.h"
#include "game/battle/views/Cues.h"

namespace game {
namespace {

constexpr float kStoneRise = 0.7f;
constexpr float kTumble = 900;  // degrees a second

}  // namespace

void StoneView::Follow(std::shared_ptr<const FlyItemWeapon> stone) {
  stone_ = std::move(stone);
  level_ = stone_->tsTrans.position.ToFloat();
  longestFlight_ = stone_->liveTime.ToFloat();
  Owner().SetPosition(level_);
}

void StoneView::OnFrame() {
  if (!stone_) return;
  const Vec3 target = stone_->tsTrans.position.ToFloat();
  level_ += ClampLength(target - level_, stone_->flySpeed.ToFloat() * Clock::UnscaledDelta());
  flown_ += Clock::UnscaledDelta();
  const float share = InverseLerp(0, longestFlight_, flown_);
  Owner().SetPosition(level_ + Vec3::Up() * (kStoneRise * std::sin(share * kPi) - level_.y * share * share * share));
  Owner().SetRotation(Quat::Euler({flown_ * kTumble, flown_ * kTumble / 3, 0}));
  if (!stone_->needDes) return;

  const Vec3 end = stone_->hit ? target : target.Flat();
  cue::Burst(stone_->hit ? "Splinters" : "Puff", end);
  cue::Sound(stone_->hit ? "hit_bat" : "step_ground_1", end, 1, 1.4f);
  stone_.reset();
  Destroy(&Owner());
}

TYPES(StoneView);

}  // namespace game
