/*
 * Lets the player equip a hero for an outing, with one arm in each of four slots, picked from a
 * list or filled with the best at one click. chooseArmDic holds the guid chosen for each slot, or
 * an empty string for none, and the slot buttons, the list and the hints follow it. ChangeEquip
 * and OffEquip carry out a choice, and both finish with MarkRows, which updates the marks in the
 * list and the hints. ArmsFor supplies the candidates, best first, and ArmsToTake leaves out those
 * the hero may not carry.
 */
#include "game/outings/launcher/ArmChoice.h"

#include "engine/ui/controls/ScrollView.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/ArmPoints.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/requests/ShopRequests.h"
#include "game/outings/launcher/RedarPanelView.h"

namespace game {
namespace {

using enum WeaponFactoryItemType;

// An ArmSlot's name is also the beginning of the names of its children.
struct ArmSlot {
  WeaponFactoryItemType type{};
  const char* name = "";
  TxT caption{};
  // Pointers to members let one loop serve all slots: best is the list that ListSetMaxPointArm
  // fills, open the handler that InitArmAbout binds to the button.
  std::vector<PowerData> RedarPanelCtrl::*best = nullptr;
  void (RedarPanelCtrl::*open)() = nullptr;

  // For the slot named "Shoes", Child("Hp") gives "ShoesHp" and Button() gives "SetShoesBtn".
  std::string Child(const char* what) const { return std::string(name) + what; }
  std::string Button() const { return fmt::format("Set{}Btn", name); }
};

constexpr TxT kNothingOfTheKind{21001}, kBareHands{21015}, kBareHandsAndNoWorks{21021};

// The slot Back goes by the name "Body", so its children are looked up as "BodyHp" and the like.
constexpr ArmSlot kArmSlots[] = {
    {Weapon, "Weapon", TxT::outMission_weapon, &RedarPanelCtrl::maxW, &RedarPanelCtrl::OnWeaponBtnClick},
    {Shoes, "Shoes", TxT::outMission_shoes, &RedarPanelCtrl::maxS, &RedarPanelCtrl::OnShoesBtnClick},
    {Back, "Body", TxT::outMission_body, &RedarPanelCtrl::maxB, &RedarPanelCtrl::OnBodyBtnClick},
    {Hand, "Hand", TxT::outMission_hand, &RedarPanelCtrl::maxH, &RedarPanelCtrl::OnHandBtnClick}};

ArmWeaponType KindOf(WeaponFactoryItemType slot) {
  // The three slots other than Weapon share one kind and thus one dictionary; Fits tells their
  // arms apart.
  return slot == Weapon ? ArmWeaponType::Weapon : ArmWeaponType::Defense;
}

// ShowWear marks an arm that its next outing wears out.
void ShowWear(kit::Node words, const ArmData& arm) {
  const auto* grade = StaticData::Current().StaticFix<WeaponRandomValueData>(int(arm.armRare));
  // An arm with 1 point left is tinted as short, one with 2 is not. Without a row for the rarity
  // the maximum shows as 0.
  words.Text(Format("{0}/{1}", arm.armCurrHp, grade ? grade->QualityDur : 0))
      .Tint(arm.armCurrHp > 1 ? kit::Ink::Soft : kit::Ink::Short);
}

const ArmData* FindArm(ArmWeaponType kind, const std::string& guid) {
  // Gives null both for a kind that has no arms and for an unknown guid, such as the empty string
  // of a free slot.
  const auto* arms = model::Arms().armDataDic.Find(kind);
  return arms ? arms->Find(guid) : nullptr;
}

int ArmSort(const std::shared_ptr<ArmChooseData>& x, const std::shared_ptr<ArmChooseData>& y) {
  HOOK_AS("ArmSort.Compare", &ArmSort, x, y);
  // A negative result puts x first, so the weakest arm leads: 30 against 50 gives -20.
  return x->point - y->point;
}

int MaxPointSort(const PowerData& x, const PowerData& y) {
  HOOK_AS("MaxPointSort.Compare", &MaxPointSort, x, y);
  // The reverse of ArmSort, with the strongest first: 50 against 30 gives -20.
  return y.point - x.point;
}

}  // namespace

const ArmCommonFix* RowOf(const ArmData& arm) {
  const Table<ArmCommonFix>* rows = StaticData::Current().GetArmFix().Find(arm.armType);
  return rows ? rows->Get(arm.armID).get() : nullptr;
}

bool Fits(WeaponFactoryItemType slot, const ArmCommonFix& row) {
  const auto* gear = dynamic_cast<const EquipCommonFix*>(&row);
  // A weapon is any row that is not an EquipCommonFix. For gear, EquipType counts one lower than
  // the slot: a slot with the value 3 takes gear of EquipType 2.
  return slot == Weapon ? !gear : gear && int(gear->EquipType) == int(slot) - 1;
}

std::vector<PowerData> ArmsFor(WeaponFactoryItemType slot) {
  std::vector<PowerData> fitting;
  const auto* arms = model::Arms().armDataDic.Find(KindOf(slot));
  if (!arms) return fitting;
  for (const auto& [guid, arm] : *arms) {
    const ArmCommonFix* row = RowOf(arm);
    // Arms without a table row are dropped here, which is why users of this list dereference RowOf
    // without a check. They find the arm again by armType and guid, so armType must be the kind
    // under which the arm is stored.
    if (row && Fits(slot, *row)) fitting.push_back({arm.armType, guid, PointsOf(arm, *row)});
  }
  // Element 0 is the best arm afterwards. Arms with equal points keep their order, so the pick
  // among them does not jump about.
  std::stable_sort(fitting.begin(), fitting.end(), [](auto& x, auto& y) { return MaxPointSort(x, y) < 0; });
  return fitting;
}

void ArmChooseData::OnBtnClick(bool on) {
  HOOK(&ArmChooseData::OnBtnClick, this, on);
  on ? ctrl->ChangeEquip(chooseType, id, point) : ctrl->OffEquip(chooseType);
}

// Must run before a slot is changed, because ChangeEquip and OffEquip take their controls from
// armBtnDic, which is filled here.
void RedarPanelCtrl::InitArmAbout() {
  HOOK(&RedarPanelCtrl::InitArmAbout, this);
  const kit::Node window = Window();
  for (const ArmSlot& slot : kArmSlots) {
    chooseArmDic.Set(slot.type, "");
    const auto child = [&](const char* what) { return Ref<Object>(window[slot.Child(what)].Get()); };
    armBtnDic.Set(slot.type, {Ref<Object>(window[fmt::format("Set{}Txt", slot.name)].Text(slot.caption).Get()),
                              child("Name"), child("Point"), child("Hp"), child("Icon1"), child("Icon2"),
                              Ref<Object>(window[slot.Button()].Get())});
    window[slot.Button()].OnClick({&view_, [this, open = slot.open] { (this->*open)(); }});
  }
  window["MxTxt"].Text(TxT::outMission_auto);
  window["MaxBtn"].OnClick({&view_, [this] { ListSetMaxPointArm(); }});
  window["ChooseArmCloseBtn"].OnClick({&view_, [this] { InitEquipList(false); }});
}

void RedarPanelCtrl::InitEquipList(bool shown) {
  // The list and the slots take turns: showing one hides the other.
  Window()["ChooseArmPanel"].Show(shown);
  Window()["ArmPanel"].Show(!shown);
}

void RedarPanelCtrl::InitEquipPanel() {
  HOOK(&RedarPanelCtrl::InitEquipPanel, this);
  for (const ArmSlot& slot : kArmSlots) {
    // Every slot starts out empty; a choice made earlier does not survive this call.
    OffEquip(slot.type);
    Window()[slot.Button()].Enable(true);
  }
  InitEquipList(false);
}

void RedarPanelCtrl::OnWeaponBtnClick() {
  HOOK(&RedarPanelCtrl::OnWeaponBtnClick, this);
  OpenList(Weapon);
}

void RedarPanelCtrl::OnShoesBtnClick() {
  HOOK(&RedarPanelCtrl::OnShoesBtnClick, this);
  OpenList(Shoes);
}

void RedarPanelCtrl::OnBodyBtnClick() {
  HOOK(&RedarPanelCtrl::OnBodyBtnClick, this);
  OpenList(Back);
}

void RedarPanelCtrl::OnHandBtnClick() {
  HOOK(&RedarPanelCtrl::OnHandBtnClick, this);
  OpenList(Hand);
}

void RedarPanelCtrl::OpenList(WeaponFactoryItemType slot) {
  // Without a row for the hero sRId the list does not open.
  if (!StaticData::Current().StaticFix<RoleFix>(sRId)) return;
  Window()["DescTxt"].Text(TxT::outMission_titleWeapon);
  UpdateWeaponList(slot);
  InitEquipList(true);
  // Comes last because it scrolls to rows that UpdateWeaponList has just made.
  RevealChosen(slot);
}

// RevealChosen shows the chosen arm between the next better and the next worse one.
void RedarPanelCtrl::RevealChosen(WeaponFactoryItemType slot) {
  const auto chosen = std::ranges::find(listGO, chooseArmDic.Get(slot), &ArmChooseData::id);
  if (chosen == listGO.end()) return;
  // The list runs from weak to strong, so the next element is the next better arm. With 10, 20, 30
  // and 40 points and 20 chosen, the row with 30 is revealed; for the strongest arm it is its own
  // row.
  const auto& last = chosen + 1 == listGO.end() ? *chosen : chosen[1];
  auto& list = *last->self->GetAbove<ui::ScrollView>();
  // A fixed starting position makes the result independent of how far the list was scrolled
  // before.
  list.SetNormalizedPosition({0, 1});
  list.Reveal(ui::Rectangle::Of(*last->self));
}

void RedarPanelCtrl::UpdateWeaponList(WeaponFactoryItemType slot) {
  HOOK(&RedarPanelCtrl::UpdateWeaponList, this, slot);
  listGO.clear();
  for (const PowerData& arm : ArmsFor(slot)) {
    auto row = std::make_shared<ArmChooseData>();
    row->chooseType = slot;
    row->type = arm.type;
    row->id = arm.guid;
    row->point = arm.point;
    row->ctrl = this;
    listGO.push_back(row);
  }
  // ArmsFor gives the best first, but the list shows the weakest first, an order RevealChosen
  // depends on.
  std::stable_sort(listGO.begin(), listGO.end(), [](auto& x, auto& y) { return ArmSort(x, y) < 0; });
  Window()["ChooseArmNone"].Show(listGO.empty()).Text(kNothingOfTheKind, ScoreExchangeRequest::kScore);
  Window()["ChooseArmGrid/ChooseArmGridGO"].Repeat(listGO, [this](kit::Node row, const auto& entry) {
    // MarkRows and RevealChosen reach the row on screen through self, so it must be set before
    // either runs.
    entry->self = row.Get();
    const ArmData& arm = *FindArm(entry->type, entry->id);
    const ArmCommonFix& fix = *RowOf(arm);
    row["Icon"].Icon(fix.AtlasName, fix.SpriteName);
    row["Name"].Text(fix.Name).Tint(kit::ColorOfQuality(int(arm.armRare) + 1));
    row["Point"].Text(entry->point);
    ShowWear(row["Hp"], arm);
    row["Level"].Text(heroes::BearerOf(int(fix.Level), heroes::Record(sRId).bioLevel));
    // An arm the hero may not carry stays visible but cannot be clicked. The choice is compared at
    // the moment of the click, so clicking the chosen arm takes it off and clicking another one
    // puts that on.
    row.Enable(MayTake(fix)).OnClick([entry] {
      entry->OnBtnClick(entry->ctrl->chooseArmDic.Get(entry->chooseType) != entry->id);
    });
  });
  MarkRows();
}

void RedarPanelCtrl::MarkRows() {
  // With no list made yet this loop does nothing, but the hints are still updated.
  for (const auto& row : listGO) kit::Node(row->self).Select(chooseArmDic.Get(row->chooseType) == row->id);
  SayWhatThereIs();
}

void RedarPanelCtrl::ChangeEquip(WeaponFactoryItemType slot, const std::string& guid, int point) {
  HOOK(&RedarPanelCtrl::ChangeEquip, this, slot, guid, point);
  const ArmData* arm = FindArm(KindOf(slot), guid);
  const ArmCommonFix* row = arm ? RowOf(*arm) : nullptr;
  // An arm that no longer exists, or has no row, empties the slot instead of leaving the old
  // choice in place.
  if (!row) return OffEquip(slot);
  chooseArmDic.Set(slot, guid);
  const ArmChooseBtnData& button = armBtnDic[slot];
  kit::Node(button.defaultDesc).Hide();
  kit::Node(button.btn)["Symbol_n"].Hide();
  kit::Node(button.name).Show().Text(row->Name).Tint(kit::ColorOfQuality(int(arm->armRare) + 1));
  kit::Node(button.point).Show().Text(point);
  ShowWear(kit::Node(button.hp).Show(), *arm);
  kit::Node(button.icon1).Show().Icon(row->AtlasName, row->SpriteName);
  kit::Node(button.icon2).Show();
  MarkRows();
}

void RedarPanelCtrl::OffEquip(WeaponFactoryItemType slot) {
  HOOK(&RedarPanelCtrl::OffEquip, this, slot);
  chooseArmDic.Set(slot, "");
  const ArmChooseBtnData& button = armBtnDic[slot];
  kit::Node(button.defaultDesc).Show();
  kit::Node(button.btn)["Symbol_n"].Show();
  for (const Ref<Object>& part : {button.name, button.point, button.hp, button.icon1, button.icon2})
    kit::Node(part).Hide();
  MarkRows();
}

void RedarPanelCtrl::ShowArmsAnew() {
  for (const ArmSlot& slot : kArmSlots) {
    const std::vector<PowerData> arms = ArmsFor(slot.type);
    // Choices are applied again to arms that may have changed: one that is gone empties its slot,
    // one that remains has its points and wear redrawn.
    const auto chosen = std::ranges::find(arms, chooseArmDic[slot.type], &PowerData::guid);
    chosen == arms.end() ? OffEquip(slot.type) : ChangeEquip(slot.type, chosen->guid, chosen->point);
  }
  // The slot is passed by value, which matters because UpdateWeaponList clears listGO, and with it
  // the entry it was read from.
  if (!listGO.empty()) UpdateWeaponList(listGO.front()->chooseType);
}

std::vector<PowerData> RedarPanelCtrl::ArmsToTake(WeaponFactoryItemType slot) const {
  std::vector<PowerData> arms = ArmsFor(slot);
  // Erasing keeps the order, so element 0 is the best arm this hero may carry.
  std::erase_if(arms, [this](const PowerData& arm) { return !MayTake(*RowOf(*FindArm(arm.type, arm.guid))); });
  return arms;
}

void RedarPanelCtrl::SayWhatThereIs() const {
  const auto hasBetter = [this](const ArmSlot& slot) {
    const std::vector<PowerData> arms = ArmsToTake(slot.type);
    const auto chosen = std::ranges::find(arms, chooseArmDic.Get(slot.type), &PowerData::guid);
    // With 50 points as the best, a chosen arm of 40 enables the button and one of 50 does not. A
    // free slot enables it as soon as there is an arm to take.
    return !arms.empty() && (chosen == arms.end() || chosen->point < arms[0].point);
  };
  Window()["MaxBtn"].Enable(std::ranges::any_of(kArmSlots, hasBetter));
  const bool hasWorks = !model::Buildings().GetBuildingsWithType(BuildType::WeaponFactory).empty();
  // The hint depends on weapons alone: if none can be taken, it differs by whether a weapon
  // factory stands.
  Window()["TipText"].Text(!ArmsToTake(Weapon).empty() ? TxT::outMission_Tip
                           : hasWorks                  ? kBareHands
                                                       : kBareHandsAndNoWorks);
}

bool RedarPanelCtrl::MayTake(const ArmCommonFix& arm) const {
  // While no hero is chosen, sRId is 0 and no arm is ruled out.
  return sRId == 0 || rules::MayCarry(arm, heroes::Record(sRId).bioLevel) == rules::Refusal::None;
}

void RedarPanelCtrl::ListSetMaxPointArm() {
  HOOK(&RedarPanelCtrl::ListSetMaxPointArm, this);
  for (const ArmSlot& slot : kArmSlots) {
    // The list is stored in the slot's own member, and best refers to that member, not to a
    // temporary.
    const std::vector<PowerData>& best = this->*slot.best = ArmsToTake(slot.type);
    best.empty() ? OffEquip(slot.type) : ChangeEquip(slot.type, best[0].guid, best[0].point);
  }
}

int RedarPanelCtrl::ArmPoint(ArmWeaponType type, const ArmData& arm, const ArmCommonFix& row) const {
  HOOK(&RedarPanelCtrl::ArmPoint, this, type, arm, row);
  return PointsOf(arm, row);
}

std::vector<std::string> RedarPanelCtrl::ChosenArms() const {
  std::vector<std::string> guids = chooseArmDic.Values();
  // Free slots hold empty strings and are dropped, so the result has between none and four guids
  // and does not tell which slot each belongs to.
  std::erase(guids, "");
  return guids;
}

TYPES(ArmChooseBtnData, ArmChooseData, PowerData, WeaponFactoryItemType);
LIVE_FIELDS(ArmChooseData, ctrl);

}  // namespace game
