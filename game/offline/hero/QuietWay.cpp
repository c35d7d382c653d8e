#include "game/offline/hero/QuietWay.h"

#include "engine/physics/Collider.h"
#include "game/offline/Offline.h"

namespace game::offline {

Vec3 QuietWay::Next(OffLineCharactorView& hero, Vec3 goal) {
  constexpr double kSecondsBetweenPlans = 1;  // because the enemies patrol meanwhile
  constexpr float kIsThere = 1;
  const Vec3 from = hero.Position();
  if (goal != goal_ || Clock::Time() >= planAgainAt_) {
    goal_ = goal;
    planAgainAt_ = Clock::Time() + kSecondsBetweenPlans;
    corners_.clear();
    Plan(from, goal, WatchersFor(hero));
  }
  while (!corners_.empty() && (corners_.front() - from).Flat().Length() < kIsThere) corners_.erase(corners_.begin());
  return corners_.empty() ? goal : corners_.front();
}

std::vector<QuietWay::Watcher> QuietWay::WatchersFor(OffLineCharactorView& hero) {
  LNPCGlobalInfo& characters = LNPCGlobalInfo::Manager();
  std::vector<Watcher> watchers;
  for (const Ref<OffLineCharactorView>& view : characters._ListView) {
    const auto* npc = dynamic_cast<const NPCOfflineView*>(view.Get());
    if (!npc || npc->IsDead() || !npc->Owner().IsActive() || !characters.CampValueCheck(npc, &hero)) continue;
    if (npc->IsAfter(hero)) return {};
    const auto* field = npc->Owner().Get<SphereCollider>();
    if (field && field->isTrigger) watchers.push_back({npc->Position(), field->radius});
  }
  return watchers;
}

void QuietWay::Plan(Vec3 from, Vec3 goal, const std::vector<Watcher>& watchers) {
  NavMesh* mesh = watchers.empty() ? nullptr : NavMesh::Active();
  if (!mesh) return;
  if (mesh->Version() != surveyed_) Survey(*mesh);
  for (const float keptOff : {1.25f, 1.1f}) {  // times the radius of an enemy's sight
    WalkMap unseen = ground_;
    for (const Watcher& watcher : watchers)
      for (int x = 0; x < unseen.Width(); ++x)
        for (int y = 0; y < unseen.Depth(); ++y)
          if ((PlaceOf({x, y}) - watcher.place).Flat().Length() < watcher.sight * keptOff)
            unseen.SetWalkable({x, y}, false);
    const std::optional<Int2> start = unseen.NearestWalkable(CellOf(from)), end = unseen.NearestWalkable(CellOf(goal));
    if (!start || !end) continue;
    const std::vector<Int2> way = unseen.FindPath(*start, *end);
    if (way.empty()) continue;
    for (const Int2 corner : unseen.Corners(way)) corners_.push_back(PlaceOf(corner));
    return;
  }
}

void QuietWay::Survey(NavMesh& mesh) {
  constexpr float kOnTheSpot = 0.3f;
  surveyed_ = mesh.Version();
  ground_ = {};
  if (mesh.floors.empty()) return;
  Vec2 low = mesh.floors.front().Min(), high = mesh.floors.front().Max();
  for (const Rect& floor : mesh.floors) {
    low = {std::min(low.x, floor.Min().x), std::min(low.y, floor.Min().y)};
    high = {std::max(high.x, floor.Max().x), std::max(high.y, floor.Max().y)};
  }
  corner_ = {low.x, mesh.Owner().Position().y, low.y};
  ground_ = WalkMap(int(high.x - low.x) + 1, int(high.y - low.y) + 1);
  for (int x = 0; x < ground_.Width(); ++x) {
    for (int y = 0; y < ground_.Depth(); ++y) {
      const auto nearest = mesh.Nearest(PlaceOf({x, y}));
      const bool isFree = nearest && (nearest->position - PlaceOf({x, y})).Flat().Length() < kOnTheSpot;
      ground_.SetWalkable({x, y}, isFree);
    }
  }
}

}  // namespace game::offline
