#include "game/base/guests/CarBrakes.h"

#include <limits>

#include "engine/navigation/NavGrid.h"
#include "game/base/avatar/CharactorView.h"
#include "game/base/guests/GuestManager.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/yard/Yard.h"

namespace game {
namespace {

// In metres from the middle of the car. Half a car is 2 m long and 0.75 m broad.
constexpr float kStopsAt = 3.2f, kSlowsFrom = 4.7f, kIsHeardFrom = 7;
constexpr float kHalfLane = 1.05f, kClear = 1.7f, kAbreast = 0.5f;
constexpr float kEndless = std::numeric_limits<float>::max();

// PlaceAside is beside the lane, on the person's side of it if there is room.
std::optional<Vec3> PlaceAside(Vec3 person, Vec3 car, Vec3 heading) {
  const NavGrid* ground = NavGrid::Active();
  const Vec3 right = Quat::Euler({0, 90, 0}) * heading;
  const float offset = Dot((person - car).Flat(), right), side = offset < 0 ? -kClear : kClear;
  for (const float goal : {side, -side}) {
    const Vec3 place = person + right * (goal - offset);
    if (ground && ground->IsFree(place)) return place;
  }
  return {};
}

}  // namespace

float CarBrakes::Throttle(const GuestCarUnit& car, float reach) {
  constexpr float kPatience = 6, kSecondsToFullSpeed = 0.8f, kStands = 0.1f, kLeastStep = 0.001f;
  const Vec3 here = car.Owner().Position();
  const Vec3 step = (here - std::exchange(last_, here).value_or(here)).Flat();
  if (step.Length() > kLeastStep) heading_ = step.Normalized();
  const float way = heading_ == Vec3{} || IsGuestsNight() ? kEndless : FreeWay(car, reach);
  if (way >= kSlowsFrom)
    heldUpFor_ = 0;
  else if (throttle_ < kStands)
    heldUpFor_ += Clock::Delta();
  const float allowed = heldUpFor_ > kPatience ? 1 : Clamp01((way - kStopsAt) / (kSlowsFrom - kStopsAt));
  throttle_ = std::min(allowed, throttle_ + Clock::Delta() / kSecondsToFullSpeed);
  return throttle_;
}

// FreeWay returns the distance to the first person in the lane, or to the first car that drives the same way.
float CarBrakes::FreeWay(const GuestCarUnit& car, float reach) const {
  const Vec3 here = car.Owner().Position();
  const auto ahead = [&](const Object& other, float halfLane) {
    const Vec3 away = (other.Position() - here).Flat();
    const float along = Dot(away, heading_);
    const bool isInTheLane = along > 0 && along < reach && (away - heading_ * along).Length() < halfLane;
    return isInTheLane ? along : kEndless;
  };
  float way = kEndless;
  const auto meet = [&](auto* person, float room = kHalfLane) {
    if (!person) return;
    const Object& body = person->Owner();
    way = std::min(way, ahead(body, kHalfLane));
    if constexpr (requires { person->MakeWay(Vec3()); }) {
      if (ahead(body, room) > kIsHeardFrom) return;
      if (const auto place = PlaceAside(body.Position(), here, heading_)) person->MakeWay(*place);
    }
  };
  if (const Yard* yard = Yard::Current(); yard && yard->oldMan) meet(yard->oldMan->Get<CharactorView>(), kClear);
  if (const NpcMgr* heroes = NpcMgr::Instance()) {
    for (const auto& [id, hero] : heroes->currActiveNpc) meet(hero.Get());
    meet(heroes->dogAI.Get());
  }
  const GuestManager* desk = GuestManager::instance();
  if (!desk) return way;
  for (const auto& [guid, guest] : desk->currentGuestUnit) meet(guest.Get());
  for (const auto& [guid, other] : desk->currentGuestCarUnit) {
    if (!other || other == &car || Dot(other->Heading(), heading_) <= 0) continue;
    // Of two cars that have set out together, one lets the other drive ahead.
    const bool isAbreast = Distance(other->Owner().Position(), here) < kAbreast;
    way = std::min(way, isAbreast && guid < car.guestGUID ? 0 : ahead(other->Owner(), kHalfLane));
  }
  return way;
}

}  // namespace game
