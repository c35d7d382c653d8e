#include "game/base/construction/BuildConstructionView.h"

#include "game/base/work/BuildHelper.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/base/yard/Proposal.h"
#include "game/base/yard/Yard.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/tools/GOTools.h"
#include "game/framework/ui/kit/Node.h"
#include "game/input/KeyInput.h"
#include "game/input/camera/Pointing.h"
#include "game/input/camera/SceneCamera.h"
#include "game/net/RequestLock.h"

namespace game {

struct PlacingArrow {
  const char* name = "";
  Int2 step{};
  BuildMoveArrow lock{};
  KeyBtn key{};
};

namespace {

constexpr TxT kPlaceFits{11001}, kPlaceTaken{11002}, kPlaceUnclean{11015}, kInTheWay_f1{11020}, kYardIsFull{11021},
    kMakeRoom_f1{11022}, kNoPlotFits{11023}, kNothingHelps{11024};

constexpr PlacingArrow kPlacingArrows[] = {{"UpArrow", {0, 1}, BuildMoveArrow::LockUp, KeyBtn::Up},
                                           {"DownArrow", {0, -1}, BuildMoveArrow::LockDown, KeyBtn::Down},
                                           {"LeftArrow", {-1, 0}, BuildMoveArrow::LockLeft, KeyBtn::Left},
                                           {"RightArrow", {1, 0}, BuildMoveArrow::LockRight, KeyBtn::Right}};

constexpr double kFirstPause = 0.35, kLaterPauses = 0.07;

Action<> Turning(int quarters) {
  return [quarters] { MsgCenter::SendMsgEasy(BuildSceneBuilding::RotateConstrucion, quarters); };
}

BuildCell* Placing() {
  const Yard* motel = Yard::Current();
  return motel ? motel->buildMap->build->currentConstruction.Get() : nullptr;
}

// WhatToMove names the buildings in the way. It is empty if there would be no room without them either.
std::string WhatToMove(const BuildSceneMap& map, const Footprint& place) {
  const auto [center, width, depth] = place;
  const auto canBeFree = [](const GridNodeBuild& cell) {
    return cell.IsFree() || (!cell.buildingGUID.empty() && !cell.IsUnderScenery());
  };
  const int cells = (width.y - width.x + 1) * (depth.y - depth.x + 1);
  if (map.CountCells(center, width, depth, canBeFree) < cells) return "";
  return NamesOf(map.GetSpaceBuildingGUID(center, width, depth));
}

bool HasRoomSomewhere(const BuildSceneMap& map, const BuildCell& cell) {
  return !PlacesWithRoom(map, cell, 0).empty() || !PlacesWithRoom(map, cell, 1).empty();
}

// WhatHelps names what would make room if it were moved or cleared away.
std::string WhatHelps(const std::optional<Clearing>& clearing) {
  return clearing ? TxTExtensions::txt_f(kMakeRoom_f1, NamesOf(clearing->toMove)) : TxTExtensions::txt(kNothingHelps);
}

// WhyNot says first if there is no good place in the whole yard, so that the player need not look for any.
std::string WhyNot() {
  const BuildCell* cell = Placing();
  if (!cell) return TxTExtensions::txt(kPlaceTaken);
  const BuildSceneMap& map = *Yard::Current()->buildMap;
  const std::string unclean = TxTExtensions::txt(kPlaceUnclean);
  if (!HasRoomSomewhere(map, *cell)) {
    const std::string whatHelps = WhatHelps(FewestMoves(map, *cell, cell->node));
    // To move something costs less than another purifier.
    return cell->needPurifyLand ? whatHelps + "\n" + unclean : TxTExtensions::txt(kYardIsFull) + "\n" + whatHelps;
  }
  const Footprint place = cell->TurnedFootprint();
  if (cell->needPurifyLand && !map.IsClean(place.center, place.width, place.depth)) return unclean;
  const std::string toMove = WhatToMove(map, place);
  return toMove.empty() ? TxTExtensions::txt(kPlaceTaken) : TxTExtensions::txt_f(kInTheWay_f1, toMove);
}

// WhatIsMissing says before a new purifier is paid for that there will still be no room for another farm plot.
std::string WhatIsMissing() {
  const BuildCell* cell = Placing();
  if (!cell || cell->Build() || cell->buildingID != BuildType::RadiationMachine) return "";
  if (BuildingCheck::Instance().IsNumLimit(BuildType::VegetationPool)) return "";
  const auto clearing = FewestMovesForAPlot(*Yard::Current()->buildMap, *cell);
  if (clearing && clearing->toMove.empty()) return "";
  return TxTExtensions::txt(kNoPlotFits) + "\n" + WhatHelps(clearing);
}

}  // namespace

PanelTables BuildConstructionView::Tables() {
  PanelTables tables{.captions = {{"txt_Ensure", TxT::panel_confirm}, {"txt_Cancel", TxT::panel_cancel}},
                     .clicks = {{"RotateRight", Turning(1)},
                                {"RotateLeft", Turning(-1)},
                                {"Ensure", Act<&BuildConstructionView::Ensure>(this)},
                                {"Cancel", Act<&BuildConstructionView::Cancel>(this)}}};
  // An arrow button moves the building on pointer down, in Initial. It is listed here as well, without an action, so
  // that its click sounds.
  for (const PlacingArrow& arrow : kPlacingArrows) tables.clicks.push_back({arrow.name});
  return tables;
}

void BuildConstructionView::Initial() {
  HOOK_OVER(&BuildConstructionView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  for (const PlacingArrow& arrow : kPlacingArrows)
    AddPointerDownLisenter(arrow.name, [this, &arrow](const ui::Event&) { Step(arrow, kFirstPause); });
  Object* ground = GetGameObject("Ground");
  GOTools::AddEvent(ground, ui::EventKind::BeginDrag, Act<&BuildConstructionView::Grab>(this));
  GOTools::AddEvent(ground, ui::EventKind::Drag, Act<&BuildConstructionView::Drag>(this));
  GOTools::AddEvent(ground, ui::EventKind::EndDrag, Act<&BuildConstructionView::LetGo>(this));
}

void BuildConstructionView::OnCreated() {
  On<&BuildConstructionView::Open>(UIBuildConstruction::Show);
  On<&BuildConstructionView::Close>(UIBuildConstruction::Hide);
  On<&BuildConstructionView::ShowState>(UIBuildConstruction::ConstructionState);
}

void BuildConstructionView::OnStarted() {
  if (simpleModel) Initial();
}

// The keys that steer the avatar move the building while it is being placed, because the avatar stands still. A key or
// an arrow that is held repeats its step.
void BuildConstructionView::OnFrame() {
  if (!IsVisible()) return;
  const bool due = Clock::RealTime() >= nextStep_;
  for (const PlacingArrow& arrow : kPlacingArrows) {
    const bool pressed = KeyInput::GetButtonDownIn(*this, arrow.key);
    const bool held =
        KeyInput::GetButtonIn(*this, arrow.key) || ArrowButton(arrow).State() == ui::ControlState::Pressed;
    if (pressed || (due && held)) Step(arrow, pressed ? kFirstPause : kLaterPauses);
  }
}

ui::Button& BuildConstructionView::ArrowButton(const PlacingArrow& arrow) const {
  return kit::Node(this)[arrow.name].As<ui::Button>();
}

void BuildConstructionView::Step(const PlacingArrow& arrow, double pause) {
  nextStep_ = Clock::RealTime() + pause;
  if (ArrowButton(arrow).IsInteractable()) SendMsgEasy(BuildSceneBuilding::MoveConstruction, arrow.step);
}

// The camera stands still while the building is dragged, so that the building stays under the finger.
void BuildConstructionView::Grab(const ui::Event& event) {
  const BuildCell* cell = Placing();
  if (!cell) return;
  finger_ = event.finger;
  grip_ = cell->Owner().Position() - GroundUnder(event.pressPosition);
  Yard::Current()->camera()->SetFollowTarget(nullptr, false);
}

void BuildConstructionView::Drag(const ui::Event& event) {
  const BuildCell* cell = Placing();
  if (!cell || event.finger != finger_) return;
  const BuildSceneMap& map = *Yard::Current()->buildMap;
  const Int2 under = map.GetNodeOnMap(GroundUnder(event.position) + grip_);
  const Int2 goal{std::clamp(under.x, map.buildSpaceMin.x, map.buildSpaceMax.x),
                  std::clamp(under.y, map.buildSpaceMin.y, map.buildSpaceMax.y)};
  if (goal != cell->node) SendMsgEasy(BuildSceneBuilding::MoveConstruction, goal - cell->node);
}

void BuildConstructionView::LetGo(const ui::Event& event) {
  BuildCell* cell = Placing();
  if (cell && event.finger == finger_) Yard::Current()->CameraBuild(&cell->Owner());
}

void BuildConstructionView::Show() {
  HOOK_OVER(&BuildConstructionView::Show, UIPanel::Show, this);
  UIPanel::Show();
  // A window that has just been made asks for the state of the placement, by a move of no cells.
  SendMsgEasy(BuildSceneBuilding::MoveConstruction, Int2{});
}

void BuildConstructionView::Open() {
  OpenWindow();
  SendMsgEasy(UIInputPanel::Hide);
  SendMsgEasy(UIMainPanel::BuildShow);
}

void BuildConstructionView::Close() {
  CloseWindow();
  SendMsgEasy(UIInputPanel::Show);
  SendMsgEasy(UIMainPanel::BuildHide);
}

void BuildConstructionView::ShowState(bool placeable, BuildMoveArrow locks) {
  const kit::Node window(this);
  window["Ensure"].Enable(placeable);
  const std::string problem = placeable ? WhatIsMissing() : WhyNot();
  window["txt_Hint"]
      .Text(problem.empty() ? TxTExtensions::txt(kPlaceFits) : problem)
      .Tint(problem.empty() ? kit::Ink::Good
            : placeable     ? kit::Ink::Amber
                            : kit::Ink::Short);
  for (const PlacingArrow& arrow : kPlacingArrows) window.Find(arrow.name).Enable((int(locks) & int(arrow.lock)) == 0);
}

// Ensure does not lock the Cancel button: the server's answer is applied to the building that it names, even after a
// cancel.
void BuildConstructionView::Ensure() {
  HOOK(&BuildConstructionView::Ensure, this);
  const BuildCell* cell = Placing();
  const auto* type =
      cell && !cell->Build() ? StaticData::Current().StaticFix<BuildingFix>(int(cell->buildingID)) : nullptr;
  const auto materials = type ? type->BuildMaterials() : std::array<ItemInfo, 4>{};
  RequestLock::Around(
      kit::Node(this)["Placing_n"].Get(), [this] { SendMsgEasy(BuildSceneBuilding::EnsureConstructionRequest); },
      RequestLock::Holding(Stock::Merged(materials)));
}

void BuildConstructionView::Cancel() {
  HOOK(&BuildConstructionView::Cancel, this);
  CloseWindow();
  SendMsgEasy(UIInputPanel::Show);
  SendMsgEasy(BuildSceneBuilding::CancelConstrucion);
  SendMsgEasy(UIMainPanel::BuildHide);
}

TYPES(BuildConstructionView);
LIVES(InTheMotel, BuildConstruction);

}  // namespace game
