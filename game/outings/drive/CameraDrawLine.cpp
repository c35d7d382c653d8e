#include "game/outings/drive/CameraDrawLine.h"

#include "engine/core/Random.h"
#include "engine/scene/Template.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "game/offline/scene/OffLineSceneChoose.h"

namespace game {
namespace {

constexpr float kMargin = 0.1f;  // no pin stands nearer to the edge
constexpr float kApart = 0.05f;  // no pin stands nearer to another, once there are five
constexpr float kReached = 2;    // canvas units
constexpr int kDraws = 40;       // attempts at a place and a road to it
constexpr Vec2 kQuadrants[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};

// The map is destroyed with its scene, but the drive goes on. WaySoFar keeps the car's place and way for the next map.
struct WaySoFar {
  std::string drive{};
  Vec2 paper{}, car = CameraDrawLine::kMiddle;
  LineCanvas::Routes driven{};
};

bool IsOnMap(Vec2 place) {
  return std::min(place.x, place.y) >= kMargin && std::max(place.x, place.y) <= 1 - kMargin;
}

// The map's title covers that corner, and a pin stands above its place.
bool IsUnderTheTitle(Vec2 place) {
  return place.x < 0.26f && place.y > 0.8f;
}

Vec2 DirectionOf(Vec2 way) {
  if (way.x > 0 && way.y > 0) return kQuadrants[0];
  if (way.x < 0 && way.y > 0) return kQuadrants[1];
  return way.x < 0 && way.y < 0 ? kQuadrants[2] : kQuadrants[3];
}

}  // namespace

void CameraDrawLine::InitData(Object* button, const std::vector<std::shared_ptr<PVEMapsTextData>>& labels) {
  HOOK(&CameraDrawLine::InitData, this, button, labels);
  if (!pointButton) pointButton = button;
  if (textList.empty()) textList = labels;
  if (!pointButton || textList.empty()) return;
  for (const auto& label : textList) label->Init();
  isMove = false;
  HideAllButton();
  points.clear();
  playerPoint = cachePoint = asked_ = nullptr;
  if (lineCanvas) lineCanvas->DeletLine();
}

void CameraDrawLine::StartGame(Object* carIcon, Object* middle) {
  HOOK(&CameraDrawLine::StartGame, this, carIcon, middle);
  car = carIcon;
  center = middle;
  const std::string& drive = model::Dungeon().dungeonGUID;
  const WaySoFar way = !drive.empty() && PerWorld<WaySoFar>().drive == drive ? PerWorld<WaySoFar>() : WaySoFar();
  isBound = false;
  BeginAt(cacheStartPoint = way.car);
  if (!lineCanvas) return;
  lineCanvas->NewMap();
  lineCanvas->PutPaper(way.paper);
  lineCanvas->SetDriven(way.driven);
}

void CameraDrawLine::BeginAt(Vec2 place) {
  playerPoint = MapWayPoint::Make(place, GetFreeButton(), nullptr);
  playerPoint->clickEvent = [this](const Point& chosen) { SelectNextPoint(chosen); };
  playerPoint->SetIsPlayerPoint(true);
  kit::Node(playerPoint->pointButton)["Pin"].Hide();  // the pin would cover the car
  points = {playerPoint};
  PutCar(GetCavansPosition(place.x, place.y));
}

// If the map is shown again before the car has left, its stops stay.
void CameraDrawLine::GetPoint() {
  HOOK(&CameraDrawLine::GetPoint, this);
  const auto& stops = offline::OffLineSceneChoose::singleton().sceneDataList;
  const int stage = model::Dungeon().pointData.pointID;
  if (!playerPoint || !playerPoint->nextPoints.empty()) return;
  PutCar(GetCavansPosition(playerPoint->point.x, playerPoint->point.y));
  if (stage >= int(stops.size())) return;
  const offline::OffLineSceneData& stop = stops[stage];
  for (int quadrant = 0; quadrant < int(stop.disList.size()); ++quadrant) {
    const bool isWhereItCameFrom =
        playerPoint->quadrant != Quadrant::None && quadrant == (int(playerPoint->quadrant) + 2) % 4;
    if (!isWhereItCameFrom) Offer(quadrant, stop, kDraws);
  }
  // At the edge of the paper every attempt may have failed, but the player must have at least one stop.
  for (int attempt = 0; playerPoint->nextPoints.empty() && attempt < 400; ++attempt) Offer(attempt % 4, stop, 1);
  PlaceSigns();
  DrawLine();
}

Vec2 CameraDrawLine::AlongTheRoute(const Point& stop, float share) const {
  const std::vector<Vec2>& route = stop->wayToHear;
  float whole = 0;
  for (size_t i = 1; i < route.size(); ++i) whole += (route[i] - route[i - 1]).Length();
  float left = whole * share;
  for (size_t i = 1; i < route.size(); ++i) {
    const Vec2 leg = route[i] - route[i - 1];
    if (left <= leg.Length()) return route[i - 1] + leg * (leg.Length() > 0 ? left / leg.Length() : 0);
    left -= leg.Length();
  }
  return route.back();
}

// A sign stands halfway along its route. If another pin, a sign or the motel's name is in the way, the sign stands
// elsewhere on the route, or right at its pin.
void CameraDrawLine::PlaceSigns() {
  constexpr Vec2 kRoom{102, 60};        // canvas units from middle to middle
  constexpr Vec2 kMiddleOfAPin{0, 26};  // from its point
  std::vector<Vec2> taken;
  for (const Point& pin : points) taken.push_back(GetCavansPosition(pin->point.x, pin->point.y) + kMiddleOfAPin);
  if (lineCanvas) taken.push_back(lineCanvas->PlaceOfHome());
  for (const Point& stop : playerPoint->nextPoints) {
    if (!stop->textData) continue;
    std::vector<Vec2> places{stop->wayToHear[stop->wayToHear.size() / 2]};
    for (const float share : {0.5f, 0.6f, 0.4f, 0.7f, 0.3f, 0.8f, 0.2f}) places.push_back(AlongTheRoute(stop, share));
    for (Vec2& place : places) place = GetCavansPosition(place.x, place.y);
    const Vec2 pin = GetCavansPosition(stop->point.x, stop->point.y);
    for (const Vec2 beside : {Vec2{0, -kRoom.y}, {-kRoom.x, 0}, {kRoom.x, 0}}) places.push_back(pin + beside);
    const auto free = std::ranges::find_if(places, [&](Vec2 place) {
      return std::ranges::none_of(taken, [&](Vec2 other) {
        return std::abs(place.x - other.x) < kRoom.x && std::abs(place.y - other.y) < kRoom.y;
      });
    });
    taken.push_back(free != places.end() ? *free : places.back());
    ui::Rectangle::Of(*stop->textData->textBG).SetAnchoredPosition(taken.back());
  }
}

// Offer tries several times to find a place for a stop and a road to it.
void CameraDrawLine::Offer(int quadrant, const offline::OffLineSceneData& scene, int draws) {
  const std::shared_ptr<PVEMapsTextData> label = size_t(quadrant) < textList.size() ? textList[quadrant] : nullptr;
  const int kilometres = scene.disList[size_t(quadrant)];
  for (; draws > 0; --draws) {
    const Vec2 place = playerPoint->point + RandomPoint(kilometres) * kQuadrants[quadrant];
    if (!IsOnMap(place) || IsUnderTheTitle(place) || IsCrowded(place) || HidesHome(place)) continue;
    std::vector<Vec2> way = WayToNext(place, float(kilometres));
    if (lineCanvas) way = lineCanvas->PastHome(way);
    if (CrossesLake(way)) continue;

    const Point stop = MapWayPoint::Make(place, GetFreeButton(), playerPoint);
    stop->SetMapWayPointData({quadrant, kilometres, scene.maxDis});
    stop->SetBoxes(scene.BoxesLeft(kilometres));
    stop->quadrant = Quadrant(quadrant);
    stop->pointIndex = quadrant;
    stop->clickEvent = [this](const Point& chosen) { SelectNextPoint(chosen); };
    stop->wayToHear = way;
    points.push_back(stop);
    playerPoint->nextPoints.push_back(stop);
    if (!label) return;
    stop->SetTextData(label);
    return stop->SetDistance(kilometres);
  }
  if (label) label->Hide();
}

bool CameraDrawLine::IsCrowded(Vec2 place) const {
  return points.size() >= 5 &&
         std::ranges::any_of(points, [place](const Point& other) { return (other->point - place).Length() <= kApart; });
}

// Rivers do not count, because they have bridges.
bool CameraDrawLine::CrossesLake(const std::vector<Vec2>& way) const {
  constexpr int kLooks = 8;  // on each leg
  for (size_t i = 1; lineCanvas && i < way.size(); ++i) {
    for (int look = 1; look <= kLooks; ++look) {
      const Vec2 place = way[i - 1] + (way[i] - way[i - 1]) * (float(look) / kLooks);
      if (lineCanvas->IsInLake(GetCavansPosition(place.x, place.y))) return true;
    }
  }
  return false;
}

// HidesHome says whether a pin at `place` would cover the motel's name, which is written below the motel.
bool CameraDrawLine::HidesHome(Vec2 place) const {
  constexpr Vec2 kRoom{100, 120};  // canvas units from the pin's point to the middle of the name
  if (!lineCanvas) return false;
  const Vec2 off = GetCavansPosition(place.x, place.y) - lineCanvas->PlaceOfHome();
  return std::abs(off.x) < kRoom.x && std::abs(off.y) < kRoom.y;
}

Vec2 CameraDrawLine::RandomPoint(int kilometres) const {
  HOOK(&CameraDrawLine::RandomPoint, this, kilometres);
  const float angle = Random::Range(30.0f, 60.0f) * kPi / 180;
  return Vec2{std::sin(angle), std::cos(angle)} * (float(kilometres) / scale);
}

std::vector<Vec2> CameraDrawLine::WayToNext(Vec2 target, float kilometres) const {
  HOOK(&CameraDrawLine::WayToNext, this, target, kilometres);
  std::vector<Vec2> route{playerPoint->point};
  const Vec2 direction = DirectionOf(target - playerPoint->point);
  for (int steps = Random::Range(3, 6); steps > 0; --steps) {
    const float angle = Random::Range(10.0f, 80.0f) * kPi / 180;
    const float length = kilometres * Random::Range(wayR1 / r1, wayR2 / r2);
    route.push_back(route.back() + Vec2{std::sin(angle), std::cos(angle)} * direction * (length / scale));
  }
  route.push_back(target);
  return route;
}

// A route is drawn with the line of its direction, whichever other routes there are.
void CameraDrawLine::DrawLine() {
  HOOK(&CameraDrawLine::DrawLine, this);
  if (!lineCanvas) return;
  lineCanvas->DeletLine();
  for (const Point& from : points) {
    for (const Point& stop : from->nextPoints)
      for (int step = 0; step < int(stop->wayToHear.size()); ++step)
        lineCanvas->SetPosition(stop->pointIndex, step + 1, stop->wayToHear[step].x, stop->wayToHear[step].y);
  }
  lineCanvas->SetColor();
}

void CameraDrawLine::SelectNextPoint(const Point& chosen) {
  HOOK(&CameraDrawLine::SelectNextPoint, this, chosen);
  const Point from = chosen->parent.lock();
  if (from && from->isPlayerPoint) cachePoint = chosen;
}

void CameraDrawLine::ChangeNextPoint() {
  HOOK(&CameraDrawLine::ChangeNextPoint, this);
  if (asked_) cachePoint = std::exchange(asked_, nullptr);
  if (!cachePoint || isMove) return;
  if (isBound) cacheStartPoint = cachePoint->point;
  for (const Point& stop : playerPoint->nextPoints)
    if (stop != cachePoint) stop->Dim();
  playerPoint->SetIsPlayerPoint(false);
  playerPoint = std::exchange(cachePoint, nullptr);
  playerPoint->SetIsPlayerPoint(true);
  isMove = true;
  waypoint = 0;
}

void CameraDrawLine::Move() {
  HOOK(&CameraDrawLine::Move, this);
  CacheOffset = {};
  if (!isMove || !playerPoint) return;
  float reach = Clock::Delta() * carSpeed;
  const std::vector<Vec2>& route = playerPoint->wayToHear;
  while (waypoint < int(route.size())) {
    const Vec2 goal = GetCavansPosition(route[waypoint].x, route[waypoint].y), way = goal - CarPlace();
    const float left = way.Length();
    if (left > kReached) {
      car->SetLocalRotation(Quat::Euler({0, 0, std::atan2(way.y, way.x) * 180 / kPi}));
      if (left - kReached > reach) return PutCar(CarPlace() + way * (reach / left));
    }
    reach = std::max(reach - left, 0.0f);
    PutCar(goal);
    ++waypoint;
  }
  Arrive();
}

void CameraDrawLine::Arrive() {
  isMove = false;
  UIWindows::CloseWindow(WindowID::PVEMapPanel);
  const std::vector<Vec2>& route = playerPoint->wayToHear;
  const Vec2 driven = route.back() - route.front();
  if (lineCanvas) lineCanvas->MarkDriven(route);
  if (lineCanvas) lineCanvas->Move(driven.x, driven.y);
  NextPoint();
  PerWorld<WaySoFar>() = {model::Dungeon().dungeonGUID, lineCanvas ? lineCanvas->PaperPlace() : Vec2{},
                          playerPoint->point, lineCanvas ? lineCanvas->Driven() : LineCanvas::Routes()};
  MsgCenter::SendMsgEasy(BuildPVEMaps::GoScence);
}

void CameraDrawLine::NextPoint() {
  HOOK(&CameraDrawLine::NextPoint, this);
  InitData(nullptr, {});
  if (lineCanvas && !lineCanvas->Driven().empty()) cacheStartPoint = lineCanvas->EndOfTheWay();
  BeginAt(cacheStartPoint);
}

void CameraDrawLine::IsBound() {
  HOOK(&CameraDrawLine::IsBound, this);
  isBound = true;
  if (playerPoint) cacheStartPoint = playerPoint->point;
}

void CameraDrawLine::Auto() {
  HOOK(&CameraDrawLine::Auto, this);
  if (!playerPoint || playerPoint->nextPoints.empty()) return;
  const Point chosen = playerPoint->nextPoints[size_t(Random::Range(0, int(playerPoint->nextPoints.size())))];
  chosen->Click();
  ChangeNextPoint();
  ++count;
}

Object& CameraDrawLine::GetFreeButton() {
  HOOK(&CameraDrawLine::GetFreeButton, this);
  std::erase(buttonPool, nullptr);
  if (buttonPool.empty()) buttonPool.push_back(&Copy(*pointButton, pointButton->Parent()));
  Object& button = *buttonPool.back();
  buttonPool.pop_back();
  buttonCache.push_back(&button);
  button.SetActive(true);
  kit::Node(&button).Enable(true)["Pin"].Show().Tint(Color::White());
  return button;
}

void CameraDrawLine::HideAllButton() {
  HOOK(&CameraDrawLine::HideAllButton, this);
  for (const Ref<Object>& button : std::exchange(buttonCache, {})) {
    if (!button) continue;
    button->SetActive(false);
    buttonPool.push_back(button);
  }
}

Vec2 CameraDrawLine::GetCavansPosition(float x, float y) const {
  HOOK(&CameraDrawLine::GetCavansPosition, this, x, y);
  if (!center) return {};
  const ui::Rectangle& middle = ui::Rectangle::Of(*center);
  return (Vec2{x, y} - kMiddle) * middle.ParentRectangle()->Size() + middle.AnchoredPosition();
}

void CameraDrawLine::PutCar(Vec2 place) {
  if (!car) return;
  CacheOffset = CacheOffset + place - CarPlace();
  ui::Rectangle::Of(*car).SetAnchoredPosition(place);
}

Vec2 CameraDrawLine::CarPlace() const {
  return ui::Rectangle::Of(*car).AnchoredPosition();
}

TYPES(CameraDrawLine);
LIVE_FIELDS(CameraDrawLine, textList);

}  // namespace game
