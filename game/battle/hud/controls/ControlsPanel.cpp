#include "game/battle/hud/controls/ControlsPanel.h"

#include "game/battle/hud/HudActions.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

// StyleOfLeaving decides whether one press of a key may leave the stop, as with a MainButton. The key that opens the
// choices at the car also presses the amber one among them, so a player who presses it too often could leave a stop
// that is not searched yet.
const char* StyleOfLeaving() {
  const HudActions& hud = HudActions::Current();
  const HudActions::Boxes boxes = hud.CountBoxes();
  if (boxes.left == 0 || hud.AsksToDriveOff()) return "MainButton";
  return boxes.left == boxes.all && !hud.HasFinds() ? "Button" : "CommitButton";
}

}  // namespace

PanelTables ControlsPanel::Tables() {
  constexpr TxT kCar{19118};
  return {.captions = {{"DepotOpenTxt", TxT::outTask_pve_depotOpen},
                       {"BackTxt", TxT::outTask_pve_back},
                       {"txt_DepotBtn", kCar},
                       {"txt_Depot", kCar}},
          .clicks = {{"DepotBtn", [this] { OnDepotTriggerBtn(); }},
                     {"DepotOpenBtn", [this] { OnDepotOpenBtn(); }},
                     {"BackBtn", [this] { OnBackHomeBtn(); }},
                     {"CloseBtn", [this] { OnCloseBtn(); }}}};
}

void ControlsPanel::Initial() {
  HOOK_OVER(&ControlsPanel::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  Child("DepotBtn").Hide();
  Child("DepotPanel").Hide();
  touchDic[HudActions::Current().Offered().type] = true;
  isAtCar_ = HudActions::Current().IsAtCar();
  // The items of these slots are sold in matches only.
  for (const char* well : {"Well1", "Well2", "Well4"}) Child(well).Show(IDExtensions::IsPVP(GameScene::CurrentGSID()));
  if (const GameScene* scene = LevelScene::Scene<GameScene>())
    if (const Item_Fix* bandage = StaticData::Current().FindItem(ItemType::Pills, scene->badageId))
      Child("Bandage").Icon(*bandage);
  ShowPrompt();
}

void ControlsPanel::ShowCount(kit::Node slot, int count) {
  slot.Show(count >= 1)["Num"].Text(count);
}

TxT ControlsPanel::WordsOfDoor() {
  constexpr TxT kSearched{19141}, kGoIn{19142};
  return HudActions::Current().IsHouseEmpty() ? kSearched : kGoIn;
}

TxT ControlsPanel::VerbOf(TouchType type) {
  constexpr int kFirstVerb = 19101;  // the verbs are in the order of TouchType
  return TxT{kFirstVerb + int(type) - int(TouchType::Pick)};
}

TouchType ControlsPanel::FirstWithinReach(std::initializer_list<TouchType> types) const {
  for (const TouchType type : types)
    if (touchDic.Get(type) && !offersNothing_)
      return type == TouchType::Search && HudActions::Current().IsAtStall() ? TouchType::Shop : type;
  return TouchType::None;
}

bool ControlsPanel::HasFallen() {
  return HudActions::Current().HeroVitals().hp <= 0;
}

void ControlsPanel::FollowHero() {
  constexpr WindowID kBusyWith[] = {WindowID::RoleItemListPanel, WindowID::PVPCastItemShopPanel,
                                    WindowID::RoleCollectBarPanel};
  const bool isBusy = std::ranges::any_of(kBusyWith, &UIWindows::IsVisible) || HudActions::Current().IsSearching();
  const bool offersNothing = isBusy || HasFallen();
  if (std::exchange(offersNothing_, offersNothing) != offersNothing) ShowPrompt();
  const kit::Node atCar = Child("DepotPanel");
  if (HasFallen() || UIWindows::IsVisible(WindowID::PVECarTrunkPanel)) atCar.Hide();
  ShowCar();
  if (!atCar.Get()->IsActive()) return;
  atCar["BackBtn"].Style(StyleOfLeaving());
  // After driving off, the choices wait for the server's answer.
  for (const char* choice : {"DepotOpenBtn", "BackBtn"}) atCar[choice].Enable(HudActions::Current().CanUseCar());
}

void ControlsPanel::ShowTouch(TouchType type) {
  HOOK(&ControlsPanel::ShowTouch, this, type);
  touchDic[type] = true;
  ShowPrompt();
}

void ControlsPanel::HideTouch(TouchType type) {
  HOOK(&ControlsPanel::HideTouch, this, type);
  touchDic[type] = false;
  ShowPrompt();
}

void ControlsPanel::SetTouch(bool busy) {
  HOOK(&ControlsPanel::SetTouch, this, busy);
  inTouch = busy;
  ShowPrompt();
}

void ControlsPanel::ShowDepotBtn() {
  HOOK(&ControlsPanel::ShowDepotBtn, this);
  isAtCar_ = true;
  ShowCar();
}

void ControlsPanel::HideDepotBtn() {
  HOOK(&ControlsPanel::HideDepotBtn, this);
  isAtCar_ = false;
  ShowCar();
}

// ShowCar hides the car's button while the player is choosing what to do there. The button has the same key as any
// other offer.
void ControlsPanel::ShowCar() {
  const bool isChoosing = UIWindows::IsVisible(WindowID::PVECarTrunkPanel) || Child("DepotPanel").Get()->IsActiveSelf();
  const bool isShown = isAtCar_ && !isChoosing && !HasFallen();
  if (Child("DepotBtn").Get()->IsActiveSelf() == isShown) return;
  Child("DepotBtn").Show(isShown);
  ShowPrompt();
}

void ControlsPanel::ShowDepot() {
  HOOK(&ControlsPanel::ShowDepot, this);
  Child("DepotPanel").Show()["DepotOpenBtn"].Show(!model::Dungeon().isSingle);  // only a drive has a boot to fill
}

void ControlsPanel::HideDepot() {
  HOOK(&ControlsPanel::HideDepot, this);
  Child("DepotPanel").Hide();
  UIWindows::CloseWindow(WindowID::PVECarTrunkPanel);
}

void ControlsPanel::OnDepotTriggerBtn() {
  HOOK(&ControlsPanel::OnDepotTriggerBtn, this);
  SendMsgEasy(PvP_NewBag::CloseAll);  // the open bag would lie over the choices
  ShowDepot();
  ShowCar();
  HudActions::Current().ComeToCar();
}

void ControlsPanel::OnDepotOpenBtn() {
  HOOK(&ControlsPanel::OnDepotOpenBtn, this);
  if (HudActions::Current().CanUseCar()) UIWindows::OpenWindow(WindowID::PVECarTrunkPanel);
}

void ControlsPanel::OnBackHomeBtn() {
  HOOK(&ControlsPanel::OnBackHomeBtn, this);
  if (HudActions::Current().CanUseCar()) HudActions::Current().DriveOff();
}

void ControlsPanel::OnCloseBtn() {
  HOOK(&ControlsPanel::OnCloseBtn, this);
  Child("DepotPanel").Hide();
  HudActions::Current().LeaveCar();
}

TYPES(ControlsPanel);

}  // namespace game
