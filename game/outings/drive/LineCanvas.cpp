#include "game/outings/drive/LineCanvas.h"

#include <cfloat>

#include "engine/ui/draw/Painter.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

constexpr float kWidth = 8, kClickedWidth = 14;  // canvas units
constexpr float kDash = 26, kGap = 16;
constexpr float kDashSpeed = 50;
constexpr float kRoadWidth = 23;
constexpr Color kAsphalt = Color::Hex(0x211F29);

struct LineLook {
  float width = kWidth;
  Color color = Color::White();
};

LineLook LookOf(PVEMapLineState state) {
  switch (state) {
    case PVEMapLineState::Click:
      return {kClickedWidth, LineCanvas::kSelectColor};
    case PVEMapLineState::oilShortage:
      return {kWidth, LineCanvas::kOilShortageColor};
    case PVEMapLineState::oilShortageClick:
      return {kClickedWidth, LineCanvas::kOilShortageColor};
    default:
      return {};
  }
}

// AddLeg leads the route on to `next`, around the unit circle if that is in the way.
void AddLeg(std::vector<Vec2>& route, Vec2 next, int bends) {
  constexpr float kClear = 1.3f;
  const Vec2 from = route.back(), way = next - from;
  const float share = -Dot(from, way) / std::max(way.SqrLength(), FLT_MIN);
  const Vec2 nearest = from + way * share;
  if (bends > 0 && share > 0 && share < 1 && nearest.Length() < 1) {
    AddLeg(route, nearest.Normalized() * kClear, bends - 1);
    return AddLeg(route, next, bends - 1);
  }
  route.push_back(next);
}

}  // namespace

void RouteLine::Draw(ui::Painter& painter, const ui::Area& area) {
  const Vec2 middle = area.Center();
  if (edgeWidth > 0) DrawWhole(painter, middle, width + 2 * edgeWidth, edge);
  isDashed ? DrawDashes(painter, middle) : DrawWhole(painter, middle, width, color);
}

void RouteLine::DrawWhole(ui::Painter& painter, Vec2 middle, float wide, Color ink) const {
  for (size_t i = 1; i < points.size(); ++i) painter.Line(middle + points[i - 1], middle + points[i], wide, ink);
}

void RouteLine::DrawDashes(ui::Painter& painter, Vec2 middle) const {
  float phase = kDash + kGap - std::fmod(float(Clock::RealTime()) * kDashSpeed, kDash + kGap);  // into the pattern
  for (size_t i = 1; i < points.size(); ++i) {
    const Vec2 from = middle + points[i - 1], leg = points[i] - points[i - 1];
    const float length = leg.Length();
    if (length <= 0) continue;
    const Vec2 way = leg / length;
    for (float at = -phase; at < length; at += kDash + kGap) {
      const float start = std::max(at, 0.0f), end = std::min(at + kDash, length);
      if (end > start) painter.Line(from + way * start, from + way * end, width, color);
    }
    phase = std::fmod(phase + length, kDash + kGap);
  }
}

void LineCanvas::OnCreated() {
  const auto addLine = [this](const std::string& name, float width) {
    Object& line = Owner().AddChild(name);
    line.Add<ui::Rectangle>().FillParent();
    auto& route = line.Add<RouteLine>();
    route.catchesPointers = false;
    route.width = width;
    return &route;
  };
  for (int i = 0; i < kLineCount; ++i) {
    roads_.push_back(addLine(fmt::format("Road_{}", i), kRoadWidth));
    roads_.back()->color = kAsphalt;
  }
  for (int i = 0; i < kLineCount; ++i) {
    lineList.push_back(addLine(fmt::format("Line_{}", i), kWidth));
    lineList.back()->isDashed = true;
  }
}

void LineCanvas::SetStateList(const std::shared_ptr<std::vector<PVEMapLineState>>& states) {
  HOOK(&LineCanvas::SetStateList, this, states);
  stateList = states;
}

void LineCanvas::SetMap(Object* background, ui::Rectangle* visible) {
  HOOK(&LineCanvas::SetMap, this, background, visible);
  constexpr float kShareToEachSide = 1.0f / 3;
  Maps = background;
  mask = visible;
  const Vec2 size = ui::Rectangle::Of(*background).Size();
  HorizontalValue = size.x * kShareToEachSide;
  verticalValue = size.y * kShareToEachSide;
}

Vec2 LineCanvas::ScreenPositionToWorldPosition(float x, float y) const {
  HOOK(&LineCanvas::ScreenPositionToWorldPosition, this, x, y);
  const Vec2 size = ui::Rectangle::Of(Owner()).Size();
  return {(x - 0.5f) * size.x, (y - 0.5f) * size.y};
}

Vec2 LineCanvas::PlaceOnMap(Vec2 canvasPlace) const {
  const Vec2 size = ui::Rectangle::Of(Owner()).Size();
  return {canvasPlace.x / size.x + 0.5f, canvasPlace.y / size.y + 0.5f};
}

void LineCanvas::SetPosition(int line, int count, float x, float y) {
  HOOK(&LineCanvas::SetPosition, this, line, count, x, y);
  if (line < 0 || line >= int(lineList.size()) || int(lineList[line]->points.size()) >= count) return;
  lineList[line]->points.resize(size_t(count));
  lineList[line]->points.back() = ScreenPositionToWorldPosition(x, y);
  roads_[line]->points = lineList[line]->points;
}

void LineCanvas::DeletLine() {
  HOOK(&LineCanvas::DeletLine, this);
  for (const Ref<RouteLine>& line : lineList) {
    line->points.clear();
    line->color = Color::White();
  }
  for (const Ref<RouteLine>& road : roads_) road->points.clear();
}

Vec2 LineCanvas::PlaceOfHome() const {
  Object* home = Maps ? Maps->FindBelow("txt_PlaceHome") : nullptr;
  return PaperPlace() + (home ? ui::Rectangle::Of(*home).AnchoredPosition() : Vec2{});
}

bool LineCanvas::IsInLake(Vec2 place) const {
  if (!Maps) return false;
  const auto holds = [&](Object* part) {
    if (part->name != "Lake") return false;
    const ui::Rectangle& lake = ui::Rectangle::Of(*part);
    const Vec2 off = place - PaperPlace() - lake.AnchoredPosition(), size = lake.Size();
    return Vec2{2 * off.x / size.x, 2 * off.y / size.y}.Length() < 1;
  };
  return std::ranges::any_of(Maps->Children(), holds);
}

std::vector<Vec2> LineCanvas::PastHome(const std::vector<Vec2>& route) const {
  constexpr int kBends = 2;
  Object* home = Maps ? Maps->FindBelow("Home_n") : nullptr;
  if (!home) return route;
  const ui::Rectangle& ring = ui::Rectangle::Of(*home);
  const Vec2 middle = PaperPlace() + ring.AnchoredPosition();
  Vec2 half = ring.Size() / 2;
  const auto fromRing = [&](Vec2 place) {
    const Vec2 off = ScreenPositionToWorldPosition(place.x, place.y) - middle;
    return Vec2{off.x / half.x, off.y / half.y};
  };
  constexpr float kAtHome = 0.5f, kJustInside = 0.98f;
  const float start = fromRing(route.front()).Length();
  if (start < kAtHome) return route;
  if (start < 1) half = half * (start * kJustInside);  // a stop just above the motel: the route keeps as far away
  std::vector<Vec2> past{fromRing(route.front())};
  for (size_t i = 1; i < route.size(); ++i) {
    const Vec2 place = fromRing(route[i]);
    if (place.Length() >= 1 || i + 1 == route.size()) AddLeg(past, place, kBends);
  }
  for (Vec2& place : past) place = PlaceOnMap(middle + place * half);
  return past;
}

void LineCanvas::NewMap() {
  HOOK(&LineCanvas::NewMap, this);
  PutPaper({});
}

void LineCanvas::PutPaper(Vec2 place) {
  if (Maps) ui::Rectangle::Of(*Maps).SetAnchoredPosition(place);
}

Vec2 LineCanvas::PaperPlace() const {
  return Maps ? ui::Rectangle::Of(*Maps).AnchoredPosition() : Vec2{};
}

void LineCanvas::MarkDriven(const std::vector<Vec2>& route) {
  Routes routes = driven_;
  std::vector<Vec2>& last = routes.emplace_back();
  for (const Vec2 place : route) last.push_back(ScreenPositionToWorldPosition(place.x, place.y) - PaperPlace());
  SetDriven(routes);
}

Vec2 LineCanvas::EndOfTheWay() const {
  return PlaceOnMap(PaperPlace() + driven_.back().back());
}

void LineCanvas::SetDriven(const Routes& routes) {
  driven_ = routes;
  if (!Maps) return;
  const kit::Node paper(Maps);
  std::vector<Vec2>& stroke = paper["Pencil_n"].As<RouteLine>().points;
  stroke.clear();
  for (const std::vector<Vec2>& route : driven_) stroke.insert(stroke.end(), route.begin(), route.end());
  paper["Been_n"].Repeat(driven_, [](kit::Node ring, const std::vector<Vec2>& route) {
    ring.As<ui::Rectangle>().SetAnchoredPosition(route.back());
  });
}

void LineCanvas::SetColor() {
  HOOK(&LineCanvas::SetColor, this);
  const bool known = stateList && stateList->size() == lineList.size();
  for (size_t i = 0; i < lineList.size(); ++i) {
    const LineLook look = known ? LookOf((*stateList)[i]) : LineLook();
    lineList[i]->width = look.width;
    lineList[i]->color = look.color;
  }
}

void LineCanvas::CleanColor() {
  HOOK(&LineCanvas::CleanColor, this);
  SetColor();
}

void LineCanvas::CleanClick() {
  HOOK(&LineCanvas::CleanClick, this);
  if (!stateList) return;
  for (PVEMapLineState& state : *stateList) {
    if (state == PVEMapLineState::Click) state = PVEMapLineState::Normal;
    if (state == PVEMapLineState::oilShortageClick) state = PVEMapLineState::oilShortage;
  }
}

void LineCanvas::Move(float dx, float dy) {
  HOOK(&LineCanvas::Move, this, dx, dy);
  CleanColor();
  if (!Maps || !mask) return;
  ui::Rectangle& paper = ui::Rectangle::Of(*Maps);
  const Vec2 wanted = paper.AnchoredPosition() - Vec2{dx, dy} * mask->Size();
  if (std::abs(wanted.x) >= HorizontalValue || std::abs(wanted.y) >= verticalValue)
    MsgCenter::SendMsgEasy(BuildPVEMaps::IsBound);
  paper.SetAnchoredPosition(
      {std::clamp(wanted.x, -HorizontalValue, HorizontalValue), std::clamp(wanted.y, -verticalValue, verticalValue)});
}

TYPES(LineCanvas, RouteLine, PVEMapLineState);
LIVE_FIELDS(LineCanvas, stateList);

}  // namespace game
