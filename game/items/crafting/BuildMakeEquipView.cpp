// BuildMakeEquipView is the weapon works' window: the player chooses one recipe from six lists, and whether to use the
// quality improver.
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/visuals/Text.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/depot/Stock.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Recipes.h"
#include "game/items/crafting/CraftingView.h"
#include "game/net/requests/ItemRequests.h"

namespace game {
namespace {

using ArmRecipe = std::shared_ptr<WeaponFactoryFixedData>;

// By a recipe's Type, from 1.
constexpr std::pair<const char*, TxT> kArmLists[] = {{"StickContent", TxT{13006}}, {"AxeContent", TxT{13007}},
                                                     {"KnifeContent", TxT{13008}}, {"HeadContent", TxT{13009}},
                                                     {"BackContent", TxT{13010}},  {"HandContent", TxT{13011}}};

// By ArmAbilityType, from 1.
constexpr TxT kAbilityNames[] = {TxT::equip_atkDmg,    TxT::equip_atkSpd,    TxT::equip_movSpd,
                                 TxT::equip_vitMax,    TxT::equip_def,       TxT::equip_hpMax,
                                 TxT::equip_srcAndHel, TxT::equip_ctritical, TxT::BookAbility_Treat};

const ArmCommonFix* ArmMadeBy(const WeaponFactoryFixedData& recipe) {
  const Table<ArmCommonFix>* arms = StaticData::Current().GetArmFix().Find(ArmWeaponType(recipe.ArmType));
  return arms ? arms->Get(recipe.EquipID).get() : nullptr;
}

// A text like "Plain: Attack 7-9": from the least that the poorer quality can have to the most that the better one can
// have.
std::string RangeOf(TxT pattern, ArmAbilityType type, int count, ArmRareType poorer, ArmRareType better) {
  const auto* least = StaticData::Current().StaticFix<WeaponRandomValueData>(int(poorer));
  const auto* most = StaticData::Current().StaticFix<WeaponRandomValueData>(int(better));
  if (!least || !most || type < ArmAbilityType::AtkDmg || int(type) > std::ssize(kAbilityNames)) return "";
  const std::string range = TxTExtensions::txt_f(TxT::item_subtract_f2, rules::WholePoints(count, least->MinPoint),
                                                 rules::WholePoints(count, most->MaxPoint));
  return fmt::format(
      "{} <b>{}</b>",
      kit::Inked(TxTExtensions::txt_f(pattern, TxTExtensions::txt(kAbilityNames[int(type) - 1])), kit::Ink::Soft),
      range);
}

// Only arms of a better quality have the second ability.
std::string AbilitiesOf(const ArmCommonFix& arm) {
  constexpr TxT kPlain{13024}, kBetterOnesAlso{13025};
  using enum ArmRareType;
  return RangeOf(kPlain, arm.AbilityType1, arm.AbilityCount1, White, White) + "\n" +
         RangeOf(kBetterOnesAlso, arm.AbilityType2, arm.AbilityCount2, Green, Murazaki);
}

}  // namespace

class MakeEquipItem : public Component {
 public:
  ArmRecipe wfData;
  FIELDS(MakeEquipItem)

  void InitData(ArmWeaponType type, int id, int buildingLV);
  void ToggleCallBack(bool isSelect);
};

class BuildMakeEquipCtrl : public CraftingCtrl {
 public:
  ArmRecipe wfData;
  int qualityID = rules::kPlainQuality;
  FIELDS(BuildMakeEquipCtrl, wfData, qualityID)

  explicit BuildMakeEquipCtrl(CraftingView& owner) : CraftingCtrl(owner, BuildType::WeaponFactory) {}

  void Choose(ArmRecipe recipe);  // null: no recipe
  void UseImprover(bool on);
  void DeleteData() override;

 private:
  std::vector<ItemInfo> ListProducts() override;
  std::vector<ItemInfo> Changes() const override;
  int Water() const override;
  std::vector<ItemInfo> Price() const override;
  Action<> Order() const override;
  bool HasChoice() const override { return wfData != nullptr; }
  void ShowRecipe() const;
  EmblemType Craft() const override { return rules::CraftOf(BuildType::WeaponFactory, ArmWeaponType(wfData->ArmType)); }

  std::vector<Ref<MakeEquipItem>> slots_;
};

struct BuildMakeEquipView : CraftingView {
  FIELDS(BuildMakeEquipView)

  void OnCreated() override;
  void Initial() override;

  BuildMakeEquipCtrl& Ctrl() const { return static_cast<BuildMakeEquipCtrl&>(*m_ctrl); }
  void Choose(const ArmRecipe& recipe) { Ctrl().Choose(recipe); }
  void Drop() { Ctrl().Choose(nullptr); }
};

void MakeEquipItem::InitData(ArmWeaponType type, int id, int buildingLV) {
  HOOK(&MakeEquipItem::InitData, this, type, id, buildingLV);
  constexpr TxT kNeedsLevel{13020};
  wfData = StaticData::Current().AllStaticFix<WeaponFactoryFixedData>().Get(id);
  const ArmCommonFix* arm = wfData ? ArmMadeBy(*wfData) : nullptr;
  const kit::Node slot = kit::Node(this).Enable(arm && buildingLV >= wfData->EquipLevel);
  if (!arm) return Log::Info("找不到装备{}", id);
  const bool locked = buildingLV < wfData->EquipLevel;
  Owner().name = wfData->Name;
  slot["EquipImage"].Icon(arm->AtlasName, arm->SpriteName);
  slot["txt_ArmLevel"].Text(wfData->EquipLevel);
  slot["Red"].Show(locked);
  slot.Tip(locked ? TxTExtensions::txt_f(kNeedsLevel, wfData->Name, wfData->EquipLevel) : wfData->Name);
  slot.OnClick([this] { ToggleCallBack(!Owner().Get<ui::Control>()->selected); });
}

void MakeEquipItem::ToggleCallBack(bool isSelect) {
  HOOK(&MakeEquipItem::ToggleCallBack, this, isSelect);
  MsgCenter::SendMsgEasy(isSelect ? BuildMakeEquipPanel::ShowWeaponFatoryItem : BuildMakeEquipPanel::SubItemInfo,
                         wfData);
}

void BuildMakeEquipCtrl::DeleteData() {
  HOOK_OVER(&BuildMakeEquipCtrl::DeleteData, CraftingCtrl::DeleteData, this);
  CraftingCtrl::DeleteData();
  wfData = nullptr;
  Window()["PbToggle"].As<ui::Toggle>().SetOn(false);
}

std::vector<ItemInfo> BuildMakeEquipCtrl::ListProducts() {
  StaticData& tables = StaticData::Current();
  slots_.clear();
  for (int type = 1; type <= std::ssize(kArmLists); ++type) {
    std::vector<ArmRecipe> recipes = tables.AllStaticFix<WeaponFactoryFixedData>().Values();
    std::erase_if(recipes, [type](const ArmRecipe& recipe) { return recipe->Type != type; });
    const kit::Node list = Window()[kArmLists[type - 1].first];
    list["txt_Family_n"].Text(kArmLists[type - 1].second);
    list["BuildEquipItem"].Repeat(recipes, [this](kit::Node slot, const ArmRecipe& recipe) {
      slots_.push_back(&slot.As<MakeEquipItem>());
      slots_.back()->InitData(ArmWeaponType(recipe->ArmType), recipe->Number, Level());
    });
  }
  constexpr TxT kOnCredit{10518};
  const auto* improver = tables.StaticFix<WeaponQualityFixedData>(rules::kImprovedQuality);
  const int price = improver ? improver->pbConsumeCount : 0;
  const ItemInfo cost = Stock::Of(IdentityValueType::PB, price);
  const bool affordable = improver && Stock::CanPay(cost);
  Window()["PbToggle"].Enable(affordable);
  if (!affordable) Window()["PbToggle"].As<ui::Toggle>().SetOn(false);
  Window()["txt_PBNum"].Text(TxT::item_number_f1, price).Tint(affordable ? kit::Ink::Text : kit::Ink::Short);
  const int pb = Stock::Unspent(cost.itemType, cost.itemID);
  Window()["txt_OnCredit"].Show(affordable && pb < price).Text(kOnCredit, std::max(0, pb));
  Choose(wfData);
  return ChipsOf(Item_15DetauledType::Equip);
}

// The improver costs PB, so it is switched off when the player chooses another recipe.
void BuildMakeEquipCtrl::Choose(ArmRecipe recipe) {
  const ArmRecipe before = std::exchange(wfData, recipe);
  auto& improver = Window()["PbToggle"].As<ui::Toggle>();
  if (before && before != recipe) improver.SetOn(false);
  UseImprover(improver.IsOn());
  for (const Ref<MakeEquipItem>& slot : slots_) kit::Node(slot).Select(recipe && slot->wfData == recipe);
  ShowRecipe();
  ChoiceChanged();
}

void BuildMakeEquipCtrl::ShowRecipe() const {
  constexpr TxT kChooseAnArm{13018};
  const ArmCommonFix* arm = wfData ? ArmMadeBy(*wfData) : nullptr;
  const auto* weapon = dynamic_cast<const WeaponCommonFix*>(arm);
  const kit::Node inHand = Window()["InHand"];
  inHand["Picture"].Show(arm).Icon(arm ? arm->AtlasName : "", arm ? arm->SpriteName : "");
  inHand["txt_Choose"].Show(!arm).Text(kChooseAnArm);
  inHand["txt_Product"].Text(arm ? wfData->Name : "--").As<ui::Text>().SetEnabled(arm);
  inHand.Find("About_n").Show(arm);
  inHand["txt_Desc"].Show(weapon);
  if (weapon) inHand["txt_Desc"].Text(Format(weapon->skillDesc, weapon->SkillDmgPercent, weapon->SkillTriggerPercent));
  const int level = arm ? int(arm->Level) : 1;
  inHand["txt_Bearer"].Show(level > 1).Text(heroes::BearerOf(level));
  inHand["Abilities"].Show(arm).Text(arm ? AbilitiesOf(*arm) : "");
}

void BuildMakeEquipCtrl::UseImprover(bool on) {
  constexpr const char* kRarities[] = {"txt_quality_White", "txt_quality_Green", "txt_quality_Blue",
                                       "txt_quality_Purple"};
  constexpr TxT kOdds[] = {TxT::item_nothing, TxT::item_maximum, TxT::item_modicum, TxT::item_micro, TxT::item_nothing};
  qualityID = on ? rules::kImprovedQuality : rules::kPlainQuality;
  for (size_t i = 0; i < std::size(kRarities); ++i) Window()[kRarities[i]].Text(kOdds[on ? i : i + 1]);
}

std::vector<ItemInfo> BuildMakeEquipCtrl::Changes() const {
  if (!wfData) return {};
  return UsedUp(BuildingCheck::Instance().GetNeedMeterial(BuildType::WeaponFactory, *wfData).Values());
}

int BuildMakeEquipCtrl::Water() const {
  if (!wfData) return 0;
  return rules::WaterFor(wfData->WorkPoint, StaticData::Current().AllStaticFix<ConfigFix>(), heroes::SavedBy(Craft()));
}

std::vector<ItemInfo> BuildMakeEquipCtrl::Price() const {
  std::vector<ItemInfo> price = CraftingCtrl::Price();
  const auto* quality = StaticData::Current().StaticFix<WeaponQualityFixedData>(qualityID);
  price.push_back(Stock::Of(IdentityValueType::PB, quality ? quality->pbConsumeCount : 0));
  return price;
}

Action<> BuildMakeEquipCtrl::Order() const {
  WeaponFatoryRequset request;
  request.buildingGUID = m_buildInfo->buildingGUID;
  request.weaponID = wfData ? wfData->Number : 0;
  request.randomQualityID = qualityID;
  return [request] { request.Request(); };
}

void BuildMakeEquipView::OnCreated() {
  using Group = BuildMakeEquipPanel;
  constexpr TxT kMakeArms{13012}, kMakeIt{13014};
  Serve(std::make_shared<BuildMakeEquipCtrl>(*this), kMakeArms, kMakeIt);
  ListenToWindow(Group::Show, Group::CleanAll);
  On<&BuildMakeEquipView::Choose>(Group::ShowWeaponFatoryItem);
  On<&BuildMakeEquipView::Choose>(Group::AddItemInfo);
  On<&BuildMakeEquipView::Drop>(Group::SubItemInfo);
}

void BuildMakeEquipView::Initial() {
  HOOK_OVER(&BuildMakeEquipView::Initial, CraftingView::Initial, this);
  constexpr TxT kImprover{13003};
  CraftingView::Initial();
  const kit::Node window(this);
  window["txt_qualityName"].Text(kImprover);
  window["txt_White"].Text(TxT::color_white);
  window["txt_Green"].Text(TxT::color_green);
  window["txt_Blue"].Text(TxT::color_blue);
  window["txt_Purple"].Text(TxT::color_purple);
  window["PbToggle"].As<ui::Toggle>().changed.Add({this, [this](bool on) { Ctrl().UseImprover(on); }});
}

TYPES(BuildMakeEquipView, MakeEquipItem);
LIVE_FIELDS(MakeEquipItem, wfData);
LIVES(InTheMotel, MakeEquipPanel);

}  // namespace game
