#include "game/account/goals/GuideLine.h"

#include "engine/navigation/NavGrid.h"
#include "engine/scene/Template.h"
#include "game/base/scene/BuildScene.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kMarksApart = 1.6f;

}  // namespace

GuideLine::GuideLine() {
  pattern_ = Resources::LoadGO("Scene/Marks/Guide01");
  parent_ = &Object::Create("guide_parent");
  if (!pattern_) return;
  pattern_->SetParent(parent_.Get());
  pattern_->SetActive(false);
}

GuideLine::~GuideLine() {
  if (parent_) Destroy(parent_.Get());
}

void GuideLine::DrawTo(Vec3 place) {
  const auto* base = LevelScene::Scene<BuildScene>();
  NavGrid* ground = base ? base->AStarGraph() : nullptr;
  if (!ground || !base->oldMan || asked_) return;
  asked_ = std::make_shared<int>();
  ground->RequestPath(base->oldMan->Position(), place, [this, asked = std::weak_ptr(asked_)](const NavPath& path) {
    if (asked.expired()) return;
    asked_.reset();
    if (!path.error) Show(path.corners);
  });
}

void GuideLine::Show(const std::vector<Vec3>& corners) {
  if (!pattern_) return;
  for (size_t i = 1; i < corners.size(); ++i) {
    const Vec3 way = corners[i] - corners[i - 1];
    const int marks = std::max(1, int(way.Length() / kMarksApart));
    for (int mark = 0; mark < marks; ++mark) {
      if (hidden_.empty()) hidden_.push_back(&Copy(*pattern_, parent_.Get()));
      Object& shown = *hidden_.back();
      hidden_.pop_back();
      shown.SetPosition(corners[i - 1] + way * ((float(mark) + 0.5f) / float(marks)));
      shown.SetRotation(Quat::LookRotation(way));
      shown.SetActive(true);
      shown_.push_back(&shown);
    }
  }
}

void GuideLine::Clear() {
  asked_.reset();
  for (const Ref<Object>& mark : std::exchange(shown_, {})) {
    mark->SetActive(false);
    hidden_.push_back(mark);
  }
}

}  // namespace game
