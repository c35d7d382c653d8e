#include "game/base/construction/BuildConstructionView.h"

#include "engine/ui/controls/Button.h"
#include "game/base/grid/BuildSceneMapGaEv.h"
#include "game/base/scene/BuildScene.h"
#include "game/framework/ui/kit/Cover.h"
#include "game/framework/ui/kit/Node.h"
#include "game/input/KeyInput.h"
#include "game/net/RequestLock.h"

namespace game {
namespace {

constexpr TxT kPlaceFits{11001}, kPlaceTaken{11002}, kPlaceUnclean{11015};

struct PlacingArrow {
  const char* name = "";
  Int2 step{};
  BuildMoveArrow lock{};
  KeyBtn key{};
};

constexpr PlacingArrow kPlacingArrows[] = {{"UpArrow", {0, 1}, BuildMoveArrow::LockUp, KeyBtn::Up},
                                           {"DownArrow", {0, -1}, BuildMoveArrow::LockDown, KeyBtn::Down},
                                           {"LeftArrow", {-1, 0}, BuildMoveArrow::LockLeft, KeyBtn::Left},
                                           {"RightArrow", {1, 0}, BuildMoveArrow::LockRight, KeyBtn::Right}};

template <class T>
Action<> Posting(MsgId id, T value) {
  return [id, value] { MsgCenter::SendMsgEasy(id, value); };
}

TxT WhyNotHere() {
  const BuildScene* motel = BuildScene::Current();
  const Ref<BuildCell> cell = motel ? motel->buildMap->build->currentConstruction : nullptr;
  return cell && cell->needPurifyLand ? kPlaceUnclean : kPlaceTaken;
}

}  // namespace

PanelTables BuildConstructionView::Tables() {
  PanelTables tables{.captions = {{"txt_Ensure", TxT::panel_confirm}, {"txt_Cancel", TxT::panel_cancel}},
                     .clicks = {{"RotateRight", Posting(BuildSceneBuilding::RotateConstrucion, 1)},
                                {"RotateLeft", Posting(BuildSceneBuilding::RotateConstrucion, -1)},
                                {"Ensure", Act<&BuildConstructionView::Ensure>(this)},
                                {"Cancel", Act<&BuildConstructionView::Cancel>(this)}}};
  for (const PlacingArrow& arrow : kPlacingArrows)
    tables.clicks.push_back({arrow.name, Posting(BuildSceneBuilding::MoveConstruction, arrow.step)});
  return tables;
}

void BuildConstructionView::OnCreated() {
  On<&BuildConstructionView::Open>(UIBuildConstruction::Show);
  On<&BuildConstructionView::Close>(UIBuildConstruction::Hide);
  On<&BuildConstructionView::ShowState>(UIBuildConstruction::ConstructionState);
}

void BuildConstructionView::OnStarted() {
  if (simpleModel) Initial();
}

// The old man stands still meanwhile, so his keys are free for the building. A key that is held goes on stepping.
void BuildConstructionView::OnFrame() {
  constexpr double kFirstPause = 0.35, kLaterPauses = 0.07;
  if (!IsVisible()) return;
  const bool due = Clock::RealTime() >= nextStep_;
  for (const PlacingArrow& arrow : kPlacingArrows) {
    const bool pressed = KeyInput::GetButtonDown(arrow.key);
    if (!(pressed || (due && KeyInput::GetButton(arrow.key))) || kit::CoveringWindow() != this) continue;
    nextStep_ = Clock::RealTime() + (pressed ? kFirstPause : kLaterPauses);
    if (kit::Node(this)[arrow.name].As<ui::Button>().IsInteractable())
      SendMsgEasy(BuildSceneBuilding::MoveConstruction, arrow.step);
  }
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
  window["txt_Hint"].Text(placeable ? kPlaceFits : WhyNotHere()).Tint(placeable ? kit::Ink::Good : kit::Ink::Short);
  for (const PlacingArrow& arrow : kPlacingArrows) window.Find(arrow.name).Enable((int(locks) & int(arrow.lock)) == 0);
}

// Cancel stays free: a late answer is applied to the building that it names.
void BuildConstructionView::Ensure() {
  HOOK(&BuildConstructionView::Ensure, this);
  RequestLock::Around(kit::Node(this)["Placing_n"].Get(),
                      [this] { SendMsgEasy(BuildSceneBuilding::EnsureConstructionRequest); });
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
