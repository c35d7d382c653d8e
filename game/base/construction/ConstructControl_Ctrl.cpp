// Where each button of the control panel leads.
#include "game/base/construction/ConstructControl.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildHelper.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/Engaged.h"
#include "game/data/rules/NightRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Defence.h"
#include "game/framework/ui/dialogs/BoxDetails.h"
#include "game/framework/ui/kit/Ink.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/BuildingRequests.h"

namespace game {
namespace {

constexpr TxT kRaiseTheTurret{11008}, kBestTurret{11009}, kBetterDoorFirst{11010}, kNoHeroFree{11011},
    kTurretTakes{11012}, kTurretGain{11034}, kShort{10001}, kClearIt{11018}, kDoorBringsIt{11037};

// The free hero with the highest work attribute.
std::optional<int> BestWorker() {
  std::vector<int> free = heroes::Recruited();
  std::erase_if(free, [](int hero) { return !heroes::IsFree(hero); });
  if (free.empty()) return std::nullopt;
  return heroes::Best(free, 1, [](int hero) { return heroes::Attribute(hero, HeroPROP::WORK); }).front();
}

std::string NameAndCount(const ItemInfo& item) {
  return TxTExtensions::txt_f(TxT::item_multiply_f2, items::NameOf(item.itemType, item.itemID), item.itemCount);
}

// The turrets that the door has and can get next.
struct Turrets {
  const DefenseGateFix* now = nullptr;
  const DefenseGateFix* next = nullptr;

  static Turrets Of(const BuildingNet& door) {
    StaticData& tables = StaticData::Current();
    const auto* now = tables.StaticFix<DefenseGateFix>(rules::WeaponRowOf(door.buildingLvID, door.skillLvID));
    return {now, now ? rules::NextWeapon(*now, tables.AllStaticFix<DefenseGateFix>()) : nullptr};
  }

  // Price names one of the two things that the next turret takes, and how many of them are missing.
  std::string Price(int index) const {
    const ItemInfo price = rules::PriceOf(*next)[index];
    const int missing = price.itemCount - Stock::Spendable(price.itemType, price.itemID);
    if (missing <= 0) return NameAndCount(price);
    return NameAndCount(price) + kit::Inked(" (" + TxTExtensions::txt_f(kShort, missing) + ")", kit::Ink::Short);
  }
  // Sources describes what is missing, so that the player reads where it comes from.
  std::string Sources() const {
    std::string words;
    for (const ItemInfo& missing : Stock::Missing(rules::PriceOf(*next))) {
      const Item_Fix& item = *Stock::RowOf(missing);
      words += Format("\n<b>{0}</b>  {1}", item.itemName, item.Desc);
    }
    return words;
  }
  std::string Gain() const {
    return "\n" + TxTExtensions::txt_f(kTurretGain, next->Atk, now->Atk, next->totalConsume, now->totalConsume);
  }
};

// A heap has no control panel: one question tells which hero clears it, for how much, and what the player gets out of
// it.
void OfferToClear(const std::shared_ptr<BuildingNet>& heap) {
  BuildingCheck& check = BuildingCheck::Instance();
  if (kit::Refused(check.IsCanExecute(BuildFunc::TakeDown, *heap))) return;
  const std::optional<int> worker = BestWorker();
  if (!worker) return kit::Tell(kNoHeroFree);
  const std::vector<ItemInfo> finds = check.GetTmpDict(check.GetTakeDownCount(*heap)).Values();
  AppointedPersonRequest request;
  request.buildingGUID = heap->buildingGUID;
  const int water = BuildHelper::GetWaterConsume(BuildFunc::TakeDown, *heap, {});
  const Action<> clear([=] {
    const auto price = Stock::SetAside({Stock::Of(IdentityValueType::Water, water)});
    NpcMgr::Order(NpcAiState::WorkTakeDown, *worker, *heap, [request, price] { request.Request(BuildState::Tearing); });
  });
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel,
                         TxTExtensions::txt_f(kClearIt, heroes::Role(*worker).defaultName, water),
                         BoxDetails{.ok = clear, .about = heap->buildingGUID, .goods = finds});
}

}  // namespace

// The view owns this controller, so its signals cannot outlive the controller.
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
  const WindowID window = BuildingKind::Of(building->Kind()).panel;
  Construct_Model::Current().InteractTarget = building;
  UIWindows::CloseWindow(window);  // the panel reads its building only when it opens
  UIWindows::OpenWindow(window);
  MsgCenter::SendMsgEasy(ConstructControlPanel::ConstructControl_OnlyOnePanel, window);
}

void ConstructControl_Ctrl::OnlyOnePanel(WindowID kept) {
  HOOK(&ConstructControl_Ctrl::OnlyOnePanel, this, kept);
  BuildingKind::CloseWindowsBut(kept);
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
  const auto building = Construct_Model::Current().InteractTarget;
  if (building && BuildingKind::Of(building->Kind()).IsHeap()) return OfferToClear(building);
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
  if (!building) return;
  const auto& work = BuildingKind::Of(building->Kind()).work;
  if (!work) return;
  if (const BuildingKind::Opens open = work->open) return open(building);
  ArmTheDoor(building);
}

std::string ConstructControl_Ctrl::WhyNotArm(const BuildingNet& door) {
  const Turrets turrets = Turrets::Of(door);
  const DefenseGateFix* next = turrets.next;
  if (!next) return TxTExtensions::txt(kBestTurret);
  if (rules::MayRaiseWeaponTo(next, door.BuildingLv()) != rules::Refusal::None)
    return TxTExtensions::txt_f(kBetterDoorFirst, next->NeedBuildingLevel);
  const std::string price =
      TxTExtensions::txt_f(kTurretTakes, next->Level, turrets.Price(0), turrets.Price(1)) + turrets.Gain();
  if (!Stock::CanPay(rules::PriceOf(*next))) return price + turrets.Sources();
  return BestWorker() ? "" : price + "\n" + TxTExtensions::txt(kNoHeroFree);
}

// The door's turret is raised together with its door. It can also be raised alone, until its next grade requires a
// better door.
void ConstructControl_Ctrl::ArmTheDoor(const std::shared_ptr<BuildingNet>& building) {
  HOOK(&ConstructControl_Ctrl::ArmTheDoor, building);
  OpenFor(building);  // nothing has been done yet, so the answer or the question lies over the door's window
  if (const std::string why = WhyNotArm(*building); !why.empty()) return kit::Tell(why);
  const Turrets turrets = Turrets::Of(*building);
  const int worker = *BestWorker();
  DefenseDoorRequest request;
  request.buildingGUID = building->buildingGUID;
  request.heroIdList = {heroes::Record(worker).heroGUID};
  std::string question = TxTExtensions::txt_f(kRaiseTheTurret, turrets.next->Level, turrets.Price(0), turrets.Price(1),
                                              heroes::Role(worker).defaultName) +
                         turrets.Gain();
  const BuildingLvFix* door = BuildCI::LevelOf(*building);
  if (door && door->NextBuildingLvID && turrets.next->Level <= building->BuildingLv() + 1)
    question += "\n" + TxTExtensions::txt(kDoorBringsIt);
  kit::AskToCommit(question, Action<>([request, prices = rules::PriceOf(*turrets.next), worker] {
                     BuildingKind::CloseWindowsBut(WindowID{});
                     RequestLock::Pay({prices.begin(), prices.end()}, request,
                                      [busy = heroes::Engage(worker)](const NetMessage&) {});
                   }));
}

TYPES(ConstructControl_Ctrl);

}  // namespace game
