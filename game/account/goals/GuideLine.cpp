#include "game/account/goals/GuideLine.h"

#include <cfloat>

#include "engine/animation/Tweens.h"
#include "engine/navigation/NavGrid.h"
#include "game/base/scene/BuildScene.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kMarksApart = 1.8f;
// The line keeps away from walls and trees, at whose corners a player who walks by keys gets stuck, as far as that
// makes it hardly longer. In metres.
constexpr float kMargins[] = {0, 0.5f, 1};
constexpr float kDetour = 1.5f;
constexpr float kStrayed = 6, kGoalHasMoved = 2;

float LengthOf(const std::vector<Vec3>& corners) {
  float length = 0;
  for (size_t i = 1; i < corners.size(); ++i) length += Distance(corners[i - 1], corners[i]);
  return length;
}

Vec3 PointAt(const std::vector<Vec3>& corners, float metres) {
  for (size_t i = 1; i < corners.size(); ++i) {
    const float leg = Distance(corners[i - 1], corners[i]);
    if (metres < leg) return Lerp(corners[i - 1], corners[i], metres / leg);
    metres -= leg;
  }
  return corners.back();
}

}  // namespace

GuideLine::GuideLine() {
  pattern_ = Resources::LoadGO("Scene/Marks/Guide01");
  parent_ = &Object::Create("guide_parent");
  if (!pattern_) return;
  pattern_->SetParent(parent_.Get());
  pattern_->SetActive(false);
  marks_ = engine::ObjectPool(pattern_);
}

GuideLine::~GuideLine() {
  if (parent_) Destroy(parent_.Get());
}

void GuideLine::DrawTo(Vec3 place) {
  const auto* base = LevelScene::Scene<BuildScene>();
  NavGrid* ground = base ? base->AStarGraph() : nullptr;
  if (!ground || !base->oldMan || asked_) return;
  asked_ = std::make_shared<int>();
  way_ = {base->oldMan->Position()};
  goal_ = place;
  unrolls_ = true;
  const auto longest = std::make_shared<float>(FLT_MAX);
  const auto best = std::make_shared<std::vector<Vec3>>();
  for (const float margin : kMargins) {
    const auto take = [=, this, asked = std::weak_ptr(asked_)](const NavPath& path) {
      if (asked.expired()) return;
      if (!path.error && LengthOf(path.corners) <= *longest) *best = path.corners;
      if (margin == 0) *longest = LengthOf(path.corners) + kDetour;
      if (margin < std::end(kMargins)[-1]) return;
      asked_.reset();
      Show(*best);
    };
    ground->RequestPath(base->oldMan->Position(), place, take, margin);
  }
}

void GuideLine::LeadTo(Vec3 place) {
  const auto* base = LevelScene::Scene<BuildScene>();
  if (!base || !base->oldMan) return;
  const auto isNear = [at = base->oldMan->Position()](Vec3 mark) { return (mark - at).Flat().Length() < kStrayed; };
  if (std::ranges::any_of(way_, isNear) && Distance(place, goal_) < kGoalHasMoved) return;
  const bool isNew = way_.empty();
  Clear();
  DrawTo(place);
  unrolls_ = isNew;
}

// Show spreads the marks evenly along the whole way, whatever its corners. They are counted from its end, because a
// player who stops further away than kLastStep may not be near enough to use anything.
void GuideLine::Show(const std::vector<Vec3>& corners) {
  constexpr float kFirstStep = 1.2f, kLastStep = 0.5f, kMarkLength = 0.5f;
  constexpr float kPace = 10, kMostSeconds = 1;
  const float pace = std::max(kPace, LengthOf(corners) / kMostSeconds);
  for (float at = LengthOf(corners) - kLastStep; at > kFirstStep; at -= kMarksApart) {
    const Vec3 place = PointAt(corners, at);
    PutMark(place, place - PointAt(corners, at - kMarkLength), at / pace);
  }
}

void GuideLine::PutMark(Vec3 place, Vec3 way, float delay) {
  constexpr float kUntilTheWindowIsShut = 0.2f, kPop = 1.7f, kPopSeconds = 0.15f, kSettleSeconds = 0.3f;
  if (!pattern_) return;
  way_.push_back(place);
  Object& mark = marks_.Take(parent_.Get()).object;
  mark.SetPosition(place);
  mark.SetRotation(Quat::LookRotation(way));
  Tween::KillAll(mark);
  mark.SetLocalScale(unrolls_ ? Vec3{} : Vec3::One());
  if (!unrolls_) return;
  Tween::Sequence(mark)
      .Wait(kUntilTheWindowIsShut + delay)
      .Append(tween::Scale(mark, Vec3::One() * kPop, kPopSeconds))
      .Append(tween::Scale(mark, Vec3::One(), kSettleSeconds));
}

void GuideLine::Clear() {
  asked_.reset();
  way_.clear();
  marks_.GiveBackAll();
}

}  // namespace game
