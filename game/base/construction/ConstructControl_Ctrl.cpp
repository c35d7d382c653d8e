// Where each button of the control panel leads.
#include "game/base/building/BuildCell.h"
#include "game/base/construction/ConstructControl.h"
#include "game/base/heroes/HeroFacts.h"
#include "game/data/depot/Stock.h"
#include "game/data/rules/NightRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Defence.h"
#include "game/framework/ui/kit/Ink.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/requests/BuildingRequests.h"

namespace game {
namespace {

constexpr TxT kRaiseTheTurret{11008}, kBestTurret{11009}, kBetterDoorFirst{11010}, kNobodyFree{11011},
    kTurretTakes{11012}, kShort{10001};

// Of these only one is open at a time.
constexpr WindowID kBuildingPanels[] = {WindowID::DeskEnterPanel,
                                        WindowID::TrainEnterPanel,
                                        WindowID::TreatMentEnterPanel,
                                        WindowID::VegetationPoolEnterPanel,
                                        WindowID::WaterPumpEnterPanel,
                                        WindowID::ConstructControl,
                                        WindowID::ConstructControl_CrushMachine,
                                        WindowID::ConstructControl_CraftsmanTable,
                                        WindowID::ConstructControl_Cook,
                                        WindowID::ConstructControl_BiochemicalTable,
                                        WindowID::ConstructControl_WeaponFactory,
                                        WindowID::ConstructControl_Rubbish,
                                        WindowID::ConstructControl_DefenseDoor,
                                        WindowID::ConstructControl_SignalTower,
                                        WindowID::ConstructControl_Car};

constexpr std::pair<BuildType, WindowID> kVariants[] = {
    {BuildType::CraftsmanTable, WindowID::ConstructControl_CraftsmanTable},
    {BuildType::CrushMachine, WindowID::ConstructControl_CrushMachine},
    {BuildType::Cook, WindowID::ConstructControl_Cook},
    {BuildType::BiochemicalTable, WindowID::ConstructControl_BiochemicalTable},
    {BuildType::SignalTower, WindowID::ConstructControl_SignalTower},
    {BuildType::WeaponFactory, WindowID::ConstructControl_WeaponFactory},
    {BuildType::DefenseDoor, WindowID::ConstructControl_DefenseDoor},
    {BuildType::Car, WindowID::ConstructControl_Car}};

// A job window opens on a message that carries BuildFunc::Make and the building, or by its id.
constexpr std::pair<BuildType, MsgId> kJobMessages[] = {{BuildType::CraftsmanTable, BuildMakeComponentPanel::Show},
                                                        {BuildType::CrushMachine, BuildResolveRubbishPanel::Show},
                                                        {BuildType::Training, BuildTrainPanel::Show},
                                                        {BuildType::WaterPump, AddFuelPanel::Show},
                                                        {BuildType::Cook, BuildMakeFoodPanel::Show},
                                                        {BuildType::TreatMent, BuildTreatPanel::Show},
                                                        {BuildType::Desk, BuildReadPanel::Show},
                                                        {BuildType::WeaponFactory, BuildMakeEquipPanel::Show}};
constexpr std::pair<BuildType, WindowID> kJobWindows[] = {{BuildType::BiochemicalTable, WindowID::MakeDrugPanel},
                                                          {BuildType::SignalTower, WindowID::SignalTowerProducePanel},
                                                          {BuildType::Car, WindowID::CarUpPanel}};

WindowID VariantFor(BuildType type) {
  for (const auto& [own, window] : kVariants)
    if (own == type) return window;
  const bool isHeap = type >= BuildType::Rubbish1 && type != BuildType::TeachWaterPump;
  return isHeap ? WindowID::ConstructControl_Rubbish : WindowID::ConstructControl;
}

bool HasRipeCrop(const BuildingNet& plot) {
  const auto jobs = plot.progressDict.Values();
  return plot.State() == BuildState::Making &&
         std::any_of(jobs.begin(), jobs.end(), [](const auto& job) { return job->buildLeftTime <= 0; });
}

}  // namespace

// The view owns this controller, so its signals cannot outlive it.
ConstructControl_Ctrl::ConstructControl_Ctrl(ConstructControl_View* view) : UICtrl(view) {
  HOOK_NEW(view);
  using Self = ConstructControl_Ctrl;
  view->Act_LevelUp.Add(Act<&Self::Act_LevelUp>(this));
  view->Act_Move.Add(Act<&Self::Act_Move>(this));
  view->Act_Agent.Add(Act<&Self::Act_Agent>(this));
  view->Act_Work.Add(Act<&Self::Act_Work>(this));
  view->Act_Repair.Add(Act<&Self::Act_Repair>(this));
  view->Act_TakeDown.Add(Act<&Self::Act_TakeDown>(this));
  On<&Self::OnlyOnePanel>(ConstructControlPanel::ConstructControl_OnlyOnePanel);
}

void ConstructControl_Ctrl::OpenFor(const std::shared_ptr<BuildingNet>& building) {
  const WindowID window = VariantFor(building->Kind());
  Construct_Model::Current().InteractTarget = building;
  UIWindows::CloseWindow(window);  // it reads its building only as it comes up
  UIWindows::OpenWindow(window);
  MsgCenter::SendMsgEasy(ConstructControlPanel::ConstructControl_OnlyOnePanel, window);
}

void ConstructControl_Ctrl::OnlyOnePanel(WindowID kept) {
  HOOK(&ConstructControl_Ctrl::OnlyOnePanel, this, kept);
  for (const WindowID window : kBuildingPanels)
    if (window != kept) UIWindows::CloseWindow(window);
}

void ConstructControl_Ctrl::Act_LevelUp() {
  HOOK(&ConstructControl_Ctrl::Act_LevelUp, this);
  Construct_Model::Current().Begin(BuildFunc::LevelUp);
}

void ConstructControl_Ctrl::Act_Repair() {
  HOOK(&ConstructControl_Ctrl::Act_Repair, this);
  Construct_Model::Current().Begin(BuildFunc::Repair);
}

void ConstructControl_Ctrl::Act_TakeDown() {
  HOOK(&ConstructControl_Ctrl::Act_TakeDown, this);
  Construct_Model::Current().Begin(BuildFunc::TakeDown);
}

void ConstructControl_Ctrl::Act_Move() {
  HOOK(&ConstructControl_Ctrl::Act_Move, this);
  if (const auto building = Construct_Model::Current().InteractTarget)
    MsgCenter::SendMsgEasy(BuildSceneBuilding::SelectConstruction, BuildCell::Of(*building));
}

void ConstructControl_Ctrl::Act_Agent() {
  HOOK(&ConstructControl_Ctrl::Act_Agent, this);
  UIWindows::OpenWindow(WindowID::ConstructAgent);
}

void ConstructControl_Ctrl::Act_Work() {
  HOOK(&ConstructControl_Ctrl::Act_Work, this);
  const std::shared_ptr<BuildingNet> building = Construct_Model::Current().InteractTarget;
  const BuildType type = building ? building->Kind() : BuildType::None;
  for (const auto& [own, message] : kJobMessages)
    if (own == type) return MsgCenter::SendMsgEasy(message, BuildFunc::Make, building);
  for (const auto& [own, window] : kJobWindows)
    if (own == type) return UIWindows::OpenWindow(window);

  if (type == BuildType::VegetationPool) {
    MsgCenter::SendMsgEasy(HasRipeCrop(*building) ? SeedingPanel::ProductPlant : SeedingPanel::Show, building);
  } else if (type == BuildType::Gramophone) {
    MsgCenter::SendMsgEasy(GramophonePanel::Show, building);
  } else if (type == BuildType::WeaponCabinet) {
    kit::Tell("兵器架占位使用");
    Log::Info("the weapon cabinet has no job");
  } else if (type == BuildType::DefenseDoor) {
    ArmTheDoor(*building);
  }
}

// The turret rises with its door. By itself it can be raised further, until the next grade asks for a better door.
void ConstructControl_Ctrl::ArmTheDoor(const BuildingNet& door) {
  HOOK(&ConstructControl_Ctrl::ArmTheDoor, this, door);
  StaticData& tables = StaticData::Current();
  const auto* next = tables.StaticFix<DefenseGateFix>(rules::WeaponRowOf(door.buildingLvID, door.skillLvID) + 1);
  if (!next) return kit::Tell(kBestTurret);
  if (door.BuildingLv() < next->NeedBuildingLevel)
    return kit::Tell(TxTExtensions::txt_f(kBetterDoorFirst, next->NeedBuildingLevel));
  const ItemInfo prices[] = {{ItemType(next->Item1Type), next->Item1ID, next->Item1Count},
                             {ItemType(next->Item2Type), next->Item2ID, next->Item2Count}};
  const auto part = [](const ItemInfo& price) {
    const std::string words = Format("{0} × {1}", price.itemCount, items::NameOf(price.itemType, price.itemID));
    const int missing = price.itemCount - Stock::Count(price.itemType, price.itemID);
    if (missing <= 0) return words;
    return words + kit::Inked(" (" + TxTExtensions::txt_f(kShort, missing) + ")", kit::Ink::Short);
  };
  if (!Stock::CanPay(prices))
    return kit::Tell(TxTExtensions::txt_f(kTurretTakes, next->Level, part(prices[0]), part(prices[1])));
  std::vector<int> free = heroes::Recruited();
  std::erase_if(free, [](int hero) { return !heroes::IsFree(hero); });
  if (free.empty()) return kit::Tell(kNobodyFree);

  const int worker = heroes::Best(free, 1, [](int hero) { return heroes::Attribute(hero, HeroPROP::WORK); }).front();
  DefenseDoorRequest request;
  request.buildingGUID = door.buildingGUID;
  request.heroIdList = {heroes::Record(worker).heroGUID};
  kit::Ask(TxTExtensions::txt_f(kRaiseTheTurret, next->Level, part(prices[0]), part(prices[1]),
                                heroes::Role(worker).defaultName),
           Action<>([request] { request.Request(); }));
}

TYPES(ConstructControl_Ctrl);

}  // namespace game
