#include "game/outings/drive/MapWayPoint.h"

#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIPanel.h"

namespace game {
namespace {

void PlaceOnMap(Object& button, Vec2 point) {
  ui::Rectangle& own = ui::Rectangle::Of(button);
  const Vec2 map = own.ParentRectangle() ? own.ParentRectangle()->Size() : Vec2{};
  own.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  own.SetAnchoredPosition((point - Vec2{0.5f, 0.5f}) * map);
}

}  // namespace

PVEMapsTextData::PVEMapsTextData(kit::Node background, kit::Node text)
    : textBG(background.Get()), distance(text.Get()) {
  HOOK_NEW(background, text);
  background.OnClick([this] { ClickCallBack(); });
}

void PVEMapsTextData::Init() {
  HOOK(&PVEMapsTextData::Init, this);
  owner.reset();
  SetDistance("");
  Normal();
  Hide();
}

void PVEMapsTextData::Select() {
  HOOK(&PVEMapsTextData::Select, this);
  kit::Node(textBG).Select(true);
}

void PVEMapsTextData::Normal() {
  HOOK(&PVEMapsTextData::Normal, this);
  kit::Node(textBG).Select(false).Enable(true);
}

void PVEMapsTextData::Show() {
  HOOK(&PVEMapsTextData::Show, this);
  ShowByScale(textBG.Get(), true);
}

void PVEMapsTextData::Hide() {
  HOOK(&PVEMapsTextData::Hide, this);
  ShowByScale(textBG.Get(), false);
}

void PVEMapsTextData::SetOwner(const std::shared_ptr<MapWayPoint>& point) {
  HOOK(&PVEMapsTextData::SetOwner, this, point);
  owner = point;
  Show();
}

void PVEMapsTextData::SetDistance(const std::string& words) {
  HOOK(&PVEMapsTextData::SetDistance, this, words);
  kit::Node(distance).Text(words);
}

void PVEMapsTextData::ClickCallBack() {
  HOOK(&PVEMapsTextData::ClickCallBack, this);
  if (const auto point = owner.lock()) point->Click();
}

std::shared_ptr<MapWayPoint> MapWayPoint::Make(Vec2 place, Object& button, const std::shared_ptr<MapWayPoint>& parent) {
  auto made = std::make_shared<MapWayPoint>();
  made->point = place;
  made->pointButton = &button;
  made->parent = parent;
  PlaceOnMap(button, place);
  const kit::Node pin(&button);
  pin["SelectAnition"].Hide();
  pin["Boxes"].Text("");
  pin.OnClick([own = std::weak_ptr(made)] {
    if (const auto point = own.lock()) point->Click();
  });
  return made;
}

void MapWayPoint::Click() {
  HOOK(&MapWayPoint::Click, this);
  constexpr double kDoubleClick = 0.3;  // seconds
  const bool isSecondHalf = Clock::RealTime() - std::exchange(clickedAt_, Clock::RealTime()) < kDoubleClick;
  if (click && isSecondHalf) return;
  const bool was = click;
  if (const auto from = parent.lock()) from->ChildrenClick(shared_from_this());
  OnClickBtn(was);
}

void MapWayPoint::SetTextData(const std::shared_ptr<PVEMapsTextData>& label) {
  HOOK(&MapWayPoint::SetTextData, this, label);
  textData = label;
  label->SetOwner(shared_from_this());
}

void MapWayPoint::SetDistance(int kilometres) {
  HOOK(&MapWayPoint::SetDistance, this, kilometres);
  dis = kilometres;
  if (textData) textData->SetDistance(TxTExtensions::txt_f(kKilometres, kilometres));
}

void MapWayPoint::SetBoxes(int left) {
  HOOK(&MapWayPoint::SetBoxes, this, left);
  boxes = left;
  kit::Node(pointButton)["Boxes"].Text(left);
}

// The pin that the car drives to is yellow. Where the car sets out there is no pin, because it would cover the car.
void MapWayPoint::SetIsPlayerPoint(bool stands) {
  HOOK(&MapWayPoint::SetIsPlayerPoint, this, stands);
  isPlayerPoint = stands;
  alreadyWalk |= stands;
  kit::Node(pointButton)["Pin"].Tint(kit::Ink::Amber);
  if (alreadyWalk) pointButton->Get<ui::Button>()->SetEnabled(false);  // no stop is visited twice
}

// Dim greys this stop out while the car drives to another.
void MapWayPoint::Dim() {
  HOOK(&MapWayPoint::Dim, this);
  kit::Node(pointButton).Enable(false)["Pin"].Tint(kit::Ink::Soft);
  if (textData) kit::Node(textData->textBG).Enable(false);
}

void MapWayPoint::OnClickBtn(bool wasSelected) {
  HOOK(&MapWayPoint::OnClickBtn, this, wasSelected);
  const auto from = parent.lock();
  if (alreadyWalk || !from || !from->isPlayerPoint) return;
  Mark(!wasSelected);
  if (click)
    MsgCenter::SendMsgEasy(BuildPVEMaps::selectPoint, shared_from_this());
  else
    MsgCenter::SendMsgEasy(BuildPVEMaps::selectPoint);
}

void MapWayPoint::Mark(bool isChosen) {
  click = isChosen;
  kit::Node(pointButton)["SelectAnition"].Show(click);
  if (textData) click ? textData->Select() : textData->Normal();
}

void MapWayPoint::ChildrenClick(const std::shared_ptr<MapWayPoint>& chosen) {
  HOOK(&MapWayPoint::ChildrenClick, this, chosen);
  for (const auto& other : nextPoints)
    if (other != chosen && other->click) other->OnClickBtn(true);
  if (isPlayerPoint && clickEvent) clickEvent(chosen);
}

void MapWayPoint::SetPoint(float x, float y) {
  HOOK(&MapWayPoint::SetPoint, this, x, y);
  PlaceOnMap(*pointButton, {x, y});
}

void MapWayPoint::Move(float dx, float dy) {
  HOOK(&MapWayPoint::Move, this, dx, dy);
  point += Vec2{dx, dy};
  for (Vec2& step : wayToHear) step += Vec2{dx, dy};
  PlaceOnMap(*pointButton, point);
}

struct ParentProperty {
  static std::shared_ptr<MapWayPoint> get_parent(const MapWayPoint& point) { return point.parent.lock(); }
};
const bool kParentExposed = script::Expose<&ParentProperty::get_parent>("MapWayPoint");
TYPES(MapWayPoint, MapWayPointData, PVEMapsTextData, WayEvent, Quadrant);
LIVE_FIELDS(MapWayPoint, clickEvent, textData);

}  // namespace game
