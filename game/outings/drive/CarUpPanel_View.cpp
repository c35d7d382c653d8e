#include "game/outings/drive/CarUpPanel_View.h"

#include "game/base/heroes/NpcMgr.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/Sub_SelectHero.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/rules/CarRules.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/requests/OutingRequests.h"

namespace game {
namespace {

constexpr TxT kWhatItTakes{1636}, kLevel{1526}, kWater{1129}, kCarIsBusy{21017}, kIsTheBest{21007};

struct CarPart {
  CarAttribute attribute{};
  const char* child = "";
  int CarNet::*level = nullptr;
};
constexpr CarPart kCarParts[] = {{CarAttribute::OilUpper, "OilUpper", &CarNet::tankLv},
                                 {CarAttribute::WeightUpper, "WeightUpper", &CarNet::trunkLv},
                                 {CarAttribute::OilWear, "OilWearUpper", &CarNet::consumptionLv}};

const CarAdaptFixedData* LevelRow(const CarPart& part) {
  const auto& car = model::Dungeon().carData.carnet;
  return car ? StaticData::Current().StaticFix<CarAdaptFixedData>((*car).*part.level) : nullptr;
}

}  // namespace

PanelTables CarUpPanel_View::Tables() {
  return {.captions = {{"txt_WorkTitle", kWhatItTakes},
                       {"txt_MeterialText", TxT::build_up_select},
                       {"txt_TitleShuoMing", TxT::build_up_define},
                       {"txt_ConWaterHead", kWater},
                       {"txt_Confirm", TxT::build_up_define}},
          .clicks = {{"BackBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"ExcuteBtn", Action<>(this, [this] { ctrl->UpCarSkill(); })}}};
}

std::shared_ptr<UICtrl> CarUpPanel_View::NewCtrl() {
  HOOK(&CarUpPanel_View::NewCtrl, this);
  return ctrl = std::make_shared<CarUpPanel_Ctrl>(this);
}

void CarUpPanel_View::Initial() {
  HOOK_OVER(&CarUpPanel_View::Initial, UIView::Initial, this);
  UIView::Initial();
  kit::Node(this)["RolePart_c"].As<Sub_SelectHero>().OnSelect.Add(Act<&CarUpPanel_View::OnSelectHero>(this));
}

void CarUpPanel_View::Show() {
  HOOK_OVER(&CarUpPanel_View::Show, UIView::Show, this);
  UIView::Show();
  kit::Node(this)["RolePart_c"].As<Sub_SelectHero>().AutoSelect();
  ctrl->OPenWindow();
}

void CarUpPanel_View::OnSelectHero(int heroId) {
  HOOK(&CarUpPanel_View::OnSelectHero, this, heroId);
  selectHero = heroId;
  ctrl->CheckWorkBtnState();
}

CarUpPanel_Ctrl::CarUpPanel_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  for (const CarPart& part : kCarParts)
    Window()[part.child].OnClick(Action<>(view, [this, &part] { ShowUpCarSkillPanel(part.attribute); }));
}

std::shared_ptr<BuildingNet> CarUpPanel_Ctrl::Car() const {
  HOOK(&CarUpPanel_Ctrl::Car, this);
  return model::Buildings().Find(model::Dungeon().carData.CarGUID);
}

void CarUpPanel_Ctrl::OPenWindow() {
  HOOK(&CarUpPanel_Ctrl::OPenWindow, this);
  currSkillType = CarAttribute::OilUpper;
  FillAnew();
}

void CarUpPanel_Ctrl::FillAnew() {
  HOOK_OVER(&CarUpPanel_Ctrl::FillAnew, UICtrl::FillAnew, this);
  for (const CarPart& part : kCarParts) {
    const CarAdaptFixedData* row = LevelRow(part);
    if (!row) return Log::Error("carData值不符合条件");
    const kit::Node entry = Window()[part.child];
    entry["Name_txt"].Text(row->name);
    entry["CurrData_txt"].Text(row->desc);
    entry["LV_txt"].Text(kLevel, row->level);
    entry.Select(part.attribute == currSkillType);
    if (part.attribute == currSkillType) currCarAdapt = row;
  }
  InitUpCarSkillPanel();
  Window()["RolePart_c"].As<Sub_SelectHero>().FillAnew();
  CheckWorkBtnState();
}

void CarUpPanel_Ctrl::ShowUpCarSkillPanel(CarAttribute part) {
  HOOK(&CarUpPanel_Ctrl::ShowUpCarSkillPanel, this, part);
  if (part == currSkillType) return;
  currSkillType = part;
  FillAnew();
}

void CarUpPanel_Ctrl::InitUpCarSkillPanel() {
  HOOK(&CarUpPanel_Ctrl::InitUpCarSkillPanel, this);
  if (!currCarAdapt) return;
  const CarAdaptFixedData& row = *currCarAdapt;
  const ItemInfo material = rules::PriceOf(row)[0];
  const rules::Refusal refusal = rules::MayImprove(row, model::Buildings().SignalTowerLevel());
  materialEnough = refusal == rules::Refusal::None && Stock::CanPay(material);
  const kit::Node window = Window();
  window["DepotItem"].Show(row.nextID != 0);
  if (row.nextID != 0) window["DepotItem"].As<kit::CostRow>().Show(material);
  window["txt_Tower"].Show(refusal == rules::Refusal::TowerTooLow).Text(TxT(21006), row.necTowerLevel);
  if (row.nextID == 0) return void(window["txt_DetailText"].Text(kIsTheBest));
  const std::string wait = TxTExtensions::txt_f(kCarIsBusy, FormatClock(rules::SecondsToImprove(row)));
  window["txt_DetailText"].Text(Format(row.upgradeDesc) + "\n" + kit::Inked(wait, kit::Ink::Soft));
}

void CarUpPanel_Ctrl::SetFinishTime() {
  HOOK(&CarUpPanel_Ctrl::SetFinishTime, this);
  const kit::Node water = Window()["txt_ConsumeWater"].Text(std::string("--")).Tint(kit::Ink::Text);
  if (!currCarAdapt || currCarAdapt->nextID == 0) return;
  const ItemInfo price = rules::PriceOf(*currCarAdapt)[1];
  cost_enough = Stock::CanPay(price);
  water.Text(price.itemCount).Tint(cost_enough ? kit::Ink::Text : kit::Ink::Short);
}

void CarUpPanel_Ctrl::CheckWorkBtnState() {
  HOOK(&CarUpPanel_Ctrl::CheckWorkBtnState, this);
  SetFinishTime();
  const auto car = Car();
  const int busy = car ? BuildingCheck::Instance().IsIdleCheck(*car) : 0;
  Window()["txt_Busy"].Show(busy != 0).Text(TxTExtensions::String(busy));
  Window()["ExcuteBtn"].Enable(materialEnough && cost_enough && car && !busy &&
                               ViewAs<CarUpPanel_View>().selectHero != 0);
}

void CarUpPanel_Ctrl::UpCarSkill() {
  HOOK(&CarUpPanel_Ctrl::UpCarSkill, this);
  const auto car = Car();
  if (!car || !currCarAdapt) return;
  CarUpdateRequest request;
  request.carGUID = car->buildingGUID;
  request.attribute = int(currSkillType);
  const int hero = ViewAs<CarUpPanel_View>().selectHero;
  const auto [material, water] = rules::PriceOf(*currCarAdapt);
  const auto price = Stock::SetAside({material, water});
  NpcMgr::Order(NpcAiState::WorkMake, hero, *car, [request, price] { request.Request(); });
  ViewComponent->CloseWindow();
}

TYPES(CarUpPanel_View, CarUpPanel_Ctrl, CarAttribute);
LIVE_FIELDS(CarUpPanel_View, ctrl);
LIVE_FIELDS(CarUpPanel_Ctrl, currCarAdapt);
LIVES(InTheMotel, CarUpPanel);

}  // namespace game
