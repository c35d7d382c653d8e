/*
 * Walks an icon over a tree of points, a few units each frame. OnCreated roots the tree at the
 * start point, and SetParent spreads the map down through the object hierarchy while entering the
 * points by name. A request goes from a point's FindPath to the map, which builds the path from
 * the parentPoint links and sets isMove; OnFrame then calls Move until the last point is reached.
 * EndMove makes that point the current one and lets it tell its button. ShowMap has to supply an
 * icon and a current point before a walk can begin.
 */
#include "game/offline/scripted/HouseMapWayPoints.h"

#include "game/framework/ui/UIWindows.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr const char* kRootPoint = "StartPoint";
constexpr float kAtAPoint = 5;  // canvas units
constexpr size_t kDeepestTree = 100;

// LineOfDescent lists the points from `point` up to the root. A script may link points in a ring, so the list has a
// limit.
std::vector<Ref<HouseMapWayPoint>> LineOfDescent(Ref<HouseMapWayPoint> point) {
  std::vector<Ref<HouseMapWayPoint>> line;
  // The limit counts `point` itself. Two points that name each other as parent would fill the list
  // with 50 entries of each and then stop.
  for (; point && line.size() < kDeepestTree; point = point->parentPoint) line.push_back(point);
  return line;
}

}  // namespace

ui::Rectangle* HouseMapWayPoint::recttransform() {
  HOOK_AS("HouseMapWayPoint.get_recttransform", &HouseMapWayPoint::recttransform, this);
  return &Owner().GetOrAdd<ui::Rectangle>();
}

void HouseMapWayPoint::FindPath(HouseMapWayButton* asking) {
  HOOK(&HouseMapWayPoint::FindPath, this, asking);
  if (parent) parent->FindPath(this);
  // Kept for EndMove, which runs in a later frame when the icon arrives. A null button is allowed
  // and makes the arrival close the window.
  button = asking;
}

void HouseMapWayPoint::EndMove() {
  HOOK(&HouseMapWayPoint::EndMove, this);
  if (button)
    button->SetButtonState(HouseWayPoinyButtonState::Collect);
  else
    UIWindows::CloseWindow(WindowID::HouseMapPanel);
}

void HouseMapWayPoint::SetPointParent(HouseMapWayPoint* point) {
  HOOK(&HouseMapWayPoint::SetPointParent, this, point);
  parentPoint = point;
}

void HouseMapWayPoint::SetParent(HouseMapWayPointMap* map) {
  HOOK(&HouseMapWayPoint::SetParent, this, map);
  parent = map;
  map->AddPoint(this);
  for (Object* object : Owner().Children()) {
    auto* child = object->Get<HouseMapWayPoint>();
    if (!child) break;
    // AddChildren may have listed this child already, so it is added only if absent.
    AddOnce(children, child);
    child->SetPointParent(this);
    child->SetParent(map);
  }
}

void HouseMapWayPoint::SetStartGame() {
  HOOK(&HouseMapWayPoint::SetStartGame, this);
  isStart = true;
}

HouseMapWayPoint* HouseMapWayPoint::AddChildren() {
  HOOK(&HouseMapWayPoint::AddChildren, this);
  // The number is the count of children before this one is added. The first child of the start
  // point is "point_0", and the third child of that one is "point_0_2". The names carry the branch
  // because the map finds points by name.
  Object& object = Owner().AddChild(fmt::format("{}_{}", isStart ? "point" : Owner().name, children.size()));
  auto& child = object.Add<HouseMapWayPoint>();
  child.recttransform();
  child.SetPointParent(this);
  children.push_back(&child);
  if (parent) child.SetParent(parent.Get());
  return &child;
}

void HouseMapWayPointMap::OnCreated() {
  for (Object* child : Owner().Children())
    if (child->name == kRootPoint) Root(*child);
}

void HouseMapWayPointMap::Root(Object& start) {
  auto& point = start.GetOrAdd<HouseMapWayPoint>();
  // Only the first root becomes the start; another child of the same name is still marked and
  // entered, but ShowMap does not begin there.
  if (!startPoint) startPoint = &point;
  point.SetStartGame();
  point.SetParent(this);
}

// The points get one common parent, so that their places can be compared with the icon's.
void HouseMapWayPointMap::OnStarted() {
  // This flattens the object hierarchy that SetParent walks, so it must come after OnCreated. The
  // tree itself lives on in parentPoint and children.
  for (const Ref<HouseMapWayPoint>& point : points.Values()) point->Owner().SetParent(&Owner(), Keep::World);
}

void HouseMapWayPointMap::OnFrame() {
  if (isMove) Move();
}

void HouseMapWayPointMap::AddPoint(HouseMapWayPoint* point) {
  HOOK(&HouseMapWayPointMap::AddPoint, this, point);
  points.Add(point->Owner().name, point);
}

HouseMapWayPoint* HouseMapWayPointMap::GetHouseMapWayPoint(const std::string& name) {
  HOOK(&HouseMapWayPointMap::GetHouseMapWayPoint, this, name);
  return points.Get(name).Get();
}

void HouseMapWayPointMap::ShowMap(Component* icon) {
  HOOK(&HouseMapWayPointMap::ShowMap, this, icon);
  if (icon) playerIcon = &ui::Rectangle::Of(icon->Owner());
  // With no icon now or earlier, nothing is changed. Otherwise a walk in progress is dropped and
  // the icon returns to the start point, which must exist by then.
  if (!playerIcon) return;
  path.clear();
  isMove = false;
  currPoint = startPoint;
  playerIcon->SetAnchoredPosition(currPoint->recttransform()->AnchoredPosition());
}

void HouseMapWayPointMap::HideMap() {
  HOOK(&HouseMapWayPointMap::HideMap, this);
}

void HouseMapWayPointMap::SetMapData(HouseMapData* map) {
  HOOK(&HouseMapWayPointMap::SetMapData, this, map);
  mapData = map;
}

void HouseMapWayPointMap::FindPath(HouseMapWayPoint* end) {
  HOOK(&HouseMapWayPointMap::FindPath, this, end);
  if (isMove || !currPoint) return;
  if (currPoint->isStart && end->isStart) UIWindows::CloseWindow(WindowID::HouseMapPanel);
  // The point is looked up by name, so of two points with the same name the one entered first is
  // the goal.
  if (HouseMapWayPoint* known = GetHouseMapWayPoint(end->Owner().name)) endPoint = known;
  if (endPoint && endPoint != currPoint) FindPoint();
}

// The path leads up to where the two branches meet, and down the other branch.
void HouseMapWayPointMap::FindPoint() {
  HOOK(&HouseMapWayPointMap::FindPoint, this);
  const std::vector<Ref<HouseMapWayPoint>> up = LineOfDescent(currPoint), down = LineOfDescent(endPoint);
  // `up` runs from the current point to the root, so its first point that is also in `down` is the
  // nearest common one. From A1 (below A) to B, with A and B below S, `up` is A1, A, S and `down`
  // is B, S. The fork is S and the path becomes A1, A, S, B.
  const auto fork = std::find_first_of(up.begin(), up.end(), down.begin(), down.end());
  if (fork == up.end()) return Log::Info("超过{}次，跳出循环", kDeepestTree);
  path.assign(up.begin(), fork);
  path.insert(path.end(), std::find(down.rbegin(), down.rend(), *fork), down.rend());
  StartMove();
}

void HouseMapWayPointMap::StartMove() {
  HOOK(&HouseMapWayPointMap::StartMove, this);
  pointIndex = 0;
  isMove = true;
}

void HouseMapWayPointMap::Move() {
  HOOK(&HouseMapWayPointMap::Move, this);
  const auto place = [this] { return path.at(pointIndex)->recttransform()->AnchoredPosition(); };
  Vec2 here = playerIcon->AnchoredPosition();
  // The path begins with the current point, where the icon already stands, so the first frame
  // passes index 0 and sets moveDir. At speed 5, a point 12 units away is approached to 7 and then
  // 2 units, and counts as reached in the frame after.
  if ((place() - here).Length() <= std::max(kAtAPoint, float(speed))) {  // a longer step would pass the point
    here = place();
    // The walk ends before the icon is moved again. It rests within the reach of the last point,
    // close enough for the next walk to pass its index 0 at once.
    if (++pointIndex == int(path.size())) return EndMove();
    moveDir = (place() - here).Normalized();
  }
  playerIcon->SetAnchoredPosition(here + moveDir * float(speed));
}

void HouseMapWayPointMap::EndMove() {
  HOOK(&HouseMapWayPointMap::EndMove, this);
  isMove = false;
  currPoint = endPoint;
  currPoint->EndMove();
}

void HouseMapWayPointMap::CreatStartPoint() {
  HOOK(&HouseMapWayPointMap::CreatStartPoint, this);
  if (startPoint) return;
  Root(Owner().AddChild(kRootPoint));
  // Root has just set startPoint, so it is not null here. The call gives the new point the
  // rectangle that places it on the canvas.
  startPoint->recttransform();
}

void HouseMapWayPointMap::Reset() {
  HOOK(&HouseMapWayPointMap::Reset, this);
  Owner().name = "@WayPointMap";
}

TYPES(HouseMapWayPoint, HouseMapWayPointMap);

}  // namespace game::offline
