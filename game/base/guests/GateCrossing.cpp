#include "game/base/guests/GateCrossing.h"

#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "game/base/guests/GuestCommonInfo.h"
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/GuestPoints.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kHalfGateWidth = 4.5f, kGateReach = 3, kOpenedFrom = 8;
constexpr float kDoorSeconds = 0.6f, kSunkHeight = 0.02f;
constexpr float kDoorstep = 1.6f;  // metres from the gate's point, up to which the yard reaches
constexpr float kClearOfTheDoor = 0.3f;

bool IsBeyondTheGate(Vec3 point, float metres = kDoorstep) {
  const Vec3 gate = GuestFixedPoint::Current().gate;
  return gate != Vec3{} && point.z > gate.z + metres && std::abs(point.x - gate.x) < kHalfGateWidth;
}

// IsOldManOn is true if the door would rise through the avatar.
bool IsOldManOn(const Object& body) {
  constexpr float kOldMansGirth = 0.5f;
  const Yard* motel = Yard::Current();
  const auto* box = body.Get<BoxCollider>();
  if (!motel || !motel->oldMan || !box) return false;
  const Vec3 aside = body.ToLocal(motel->oldMan->Position()) - box->center;
  return std::abs(aside.x) < box->size.x / 2 + kOldMansGirth && std::abs(aside.z) < box->size.z / 2 + kOldMansGirth;
}

}  // namespace

// A guest or a car on the way in counts as outside until the door can rise behind it. After that it counts as outside
// only beyond the door, so that it may walk up to the door.
bool GateCrossing::IsOutside() const {
  return IsBeyondTheGate(Owner().Position(), agent_->IsEnabled() ? kDoorstep : kClearOfTheDoor);
}

bool GateCrossing::IsAtTheGate() const {
  const Vec3 position = Owner().Position();
  const bool passes = IsOutside() || (agent_->target && IsBeyondTheGate(agent_->target->Position()));
  return passes && Distance(position, GuestFixedPoint::Current().gate) < kOpenedFrom;
}

void GateCrossing::OnFrame() {
  if (!agent_ || !agent_->target) return;
  const Vec3 position = Owner().Position(), goal = agent_->target->Position(), gate = GuestFixedPoint::Current().gate;
  const bool leaving = IsBeyondTheGate(goal);
  // At night the door is shut, so a late guest sets out from where the guest stands, and not from the gate.
  const bool goesOut = leaving && (IsGuestsNight() || Distance(position, gate) < kGateReach);
  if (!IsOutside() && !goesOut) return ReturnToTheGrid();

  agent_->SetEnabled(false);
  const Vec3 way = ((leaving ? goal : gate) - position).Flat();
  if (!agent_->canMove || way.Length() < 0.01f) return;
  // At night the whole way is a single step: the night begins with a dark picture, and when it gets light no guest may
  // stand among the monsters.
  const float step = IsGuestsNight() ? way.Length() : agent_->speed * Clock::Delta();
  Owner().SetPosition(position + ClampLength(way, step));
  Owner().SetRotation(RotateTowards(Owner().Rotation(), Quat::LookRotation(way), agent_->turnSpeed * Clock::Delta()));
}

void GateCrossing::ReturnToTheGrid() {
  if (agent_->IsEnabled()) return;
  // Advance without a target drops the path that was planned from outside.
  const Ref<Object> target = std::exchange(agent_->target, nullptr);
  agent_->Advance(0);
  agent_->target = target;
  agent_->SetEnabled(true);
}

void GuestDoor::OnFrame() {
  std::erase_if(passers, [](const auto& passer) { return !passer; });
  const bool isShut = !model::Player().IsDay();
  bool wanted = !isShut && std::ranges::any_of(passers, [](const auto& passer) { return passer->IsAtTheGate(); });
  if (!wanted && sunk_ == 0) return;

  const auto door = model::Buildings().GetDefenseDoor();
  const BuildCell* cell = door ? BuildCell::Of(*door) : nullptr;
  Object* body = cell ? cell->Owner().FindChild("Body") : nullptr;
  wanted |= body && !isShut && IsOldManOn(*body);
  sunk_ = MoveTowards(sunk_, wanted ? 1.f : 0.f, Clock::Delta() / kDoorSeconds);
  if (!body) return;
  if (std::exchange(opening_, wanted) != wanted) SoundFrom(*body, wanted ? "gate_open" : "gate_close");
  body->SetLocalScale({1, std::max(kSunkHeight, 1 - sunk_), 1});
}

void SoundFrom(Object& source, const std::string& name) {
  AudioSource& audio = source.GetOrAdd<AudioSource>();
  audio.spatialBlend = 1;
  audio.maxDistance = 45;
  audio.PlayOneShot(Resources::Load<AudioClip>("AudioClips/Sound/" + name));
}

TYPES(GateCrossing, GuestDoor);

}  // namespace game
