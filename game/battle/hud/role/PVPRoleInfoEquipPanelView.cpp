#include "game/battle/hud/role/PVPRoleInfoEquipPanelView.h"

#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/markers/EquipObjData.h"
#include "game/data/Model.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

struct AttributeLine {
  HeroPROP prop;
  const char* child;
  TxT label;
};

constexpr AttributeLine kAttributeLines[] = {{HeroPROP::HP, "HpInfo", TxT::roleProp_hp},
                                             {HeroPROP::ENERGY, "VitInfo", TxT::role_enegy},
                                             {HeroPROP::ATTACK, "AtkInfo", TxT::roleProp_attack},
                                             {HeroPROP::ATTACK_SPPED, "AtkSpdInfo", TxT::roleProp_attackSpeed},
                                             {HeroPROP::MOVE_SPEED, "SpdInfo", TxT::roleProp_speed},
                                             {HeroPROP::CRITICAL, "CrtInfo", TxT::roleProp_critical},
                                             {HeroPROP::EXPLORE, "SrcInfo", TxT::roleProp_search},
                                             {HeroPROP::DEFENCE, "DefInfo", TxT::roleProp_defence},
                                             {HeroPROP::TREAT, "HelInfo", TxT::roleProp_health}};

constexpr TxT kFound{19151};
constexpr const char* kArmRows[] = {"", "Weapon", "Shose", "Body", "Hand"};  // by EquipShowType

std::string LabelOfAttribute(HeroPROP prop) {
  return TxTExtensions::txt(std::ranges::find(kAttributeLines, prop, &AttributeLine::prop)->label);
}

}  // namespace

PanelTables PVPRoleInfoEquipPanelView::Tables() {
  constexpr TxT kArms{19130};
  return {.captions = {{"DefaultDesc1", kArms}, {"DefaultDesc2", TxT::pvpRoleInfo_Info}},
          .clicks = {{"Button", [this] { Close(); }}}};
}

void PVPRoleInfoEquipPanelView::OnCreated() {
  HOOK_OVER(&PVPRoleInfoEquipPanelView::OnCreated, Component::OnCreated, this);
  On<&PVPRoleInfoEquipPanelView::Open>(PvP_RoleInfo_New::Show);
  On<&UIPanel::CloseWindow>(PvP_RoleInfo_New::Hide);
  On<&PVPRoleInfoEquipPanelView::InitOfMatch>(PvP_RoleInfo_New::InitRole);
  On<&PVPRoleInfoEquipPanelView::InitOfStop>(PvP_RoleInfo_New::InitRole);
}

void PVPRoleInfoEquipPanelView::Initial() {
  HOOK_OVER(&PVPRoleInfoEquipPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  for (const AttributeLine& line : kAttributeLines) Child(line.child)["Desc"].Text(line.label);
  for (const char* row : std::span(kArmRows).subspan(1)) Child(row)["Name"].Text(TxT::PVPRoleEquip_NoEquip);
}

void PVPRoleInfoEquipPanelView::Open() {
  HOOK(&PVPRoleInfoEquipPanelView::Open, this);
  ShowWhatIsSo();
  OpenWindow();
}

void PVPRoleInfoEquipPanelView::ShowWhatIsSo() {
  if (fighter_) ShowFighter(fighter_->role());
  const HudActions::Vitals now = HudActions::Current().HeroVitals();
  Child("HpInfo/Value").Text(now.Left());
  Child("VitInfo/Value").Text(int(now.vit));
}

// OnFrame keeps the sheet up to date, because the fight goes on below it: the hero may be hit, or pick something up.
void PVPRoleInfoEquipPanelView::OnFrame() {
  HOOK_OVER(&PVPRoleInfoEquipPanelView::OnFrame, Component::OnFrame, this);
  if (IsVisible()) ShowWhatIsSo();
}

void PVPRoleInfoEquipPanelView::Close() {
  HOOK(&PVPRoleInfoEquipPanelView::Close, this);
  SendMsgEasy(PvP_NewBag::CloseInfo);
}

template <class Number>
void PVPRoleInfoEquipPanelView::ShowArm(EquipShowType slot, const WornArm<Number>& arm) {
  const auto* table = StaticData::Current().GetArmFix().Find(slot == EquipShowType::Weapon ? ArmWeaponType::Weapon
                                                                                           : ArmWeaponType::Defense);
  const std::shared_ptr<ArmCommonFix> fix = table ? table->Get(arm.id) : nullptr;
  const kit::Node row = Child(kArmRows[int(slot)]);
  if (arm.rare == ArmRareType::None || !fix) {
    row["Name"].Text(TxT::PVPRoleEquip_NoEquip);
    row["Values"].Text("--");
    row["Origin"].Hide();
    return;
  }

  // The lesson's weapon has no rolled values, and adds nothing to the attributes.
  const bool lent = slot == EquipShowType::Weapon && GameScene::CurrentGSID() == GameSceneID::Teach_PVE;
  std::string values;
  for (const auto& [ability, printed] :
       {std::pair{fix->AbilityType1, fix->AbilityCount1}, {fix->AbilityType2, fix->AbilityCount2}}) {
    const float value = lent ? float(printed) : AsFloat(arm.propDic.Get(int(ability)));
    for (const HeroPROP raised : rules::RaisedBy(ability)) {
      if (!lent) dic[raised] += int(value);
      if (value > 0) values += Format("{0}{1} +{2:0.#}", values.empty() ? "" : "   ", LabelOfAttribute(raised), value);
    }
  }
  row["Icon"].Icon(fix->AtlasName, fix->SpriteName).Tint(Color::White());
  row["Name"].Text(fix->Name);
  row["Values"].Text(values.empty() ? "--" : values);
  constexpr TxT kFromHome{19150};
  const bool isOwn = arm.broughtBy == (fighter_ ? fighter_->number() : 0) && model::Arms().Owns(arm.guid);
  row["Origin"].Show(!lent).Text(isOwn ? kFromHome : kFound);
}

// ShowFoundArmour shows armour that was found in the match. It is worn over the armour brought along, which goes on
// helping, so it is listed only in slots without such armour.
template <class Number>
void PVPRoleInfoEquipPanelView::ShowFoundArmour(const Fighter<Number>& fighter) {
  for (const auto& [slot, place] :
       {std::pair{EquipShowType::Body, EquibTypeEnum::Body}, {EquipShowType::Hand, EquibTypeEnum::Hand}}) {
    const EquibDataBase worn = fighter.currEquibHp.Get(place);
    const auto* piece = StaticData::Current().StaticFix<EquipFix>(worn.equibId);
    if (!piece || worn.currHp <= 0 || fighter.allRoleEquips.Get(slot).rare != ArmRareType::None) continue;
    const kit::Node row = Child(kArmRows[int(slot)]);
    row["Icon"].Icon(IconOfArmour(place)).Tint(Color::White());
    row["Name"].Text(piece->EquibName);
    row["Origin"].Show().Text(kFound);
  }
}

template <class Number>
void PVPRoleInfoEquipPanelView::ShowFighter(const Fighter<Number>& fighter) {
  dic.Clear();
  for (const auto& [slot, arm] : fighter.allRoleEquips) ShowArm(slot, arm);
  ShowFoundArmour(fighter);
  if (const auto* row = StaticData::Current().StaticFix<RoleFix>(fighter.RoleId))
    Child("txt_Title").Text(row->defaultName);
  const std::shared_ptr<HeroAttribute> hero = model::Heroes().allHeroNet.Get(fighter.RoleId);
  if (!hero) {  // the fighter of a sample is no hero of the player
    const RoleStats<Number>& stats = fighter.UI;
    for (const auto& [line, value] : {std::pair{"AtkInfo", stats.atk},
                                      {"AtkSpdInfo", stats.atkSpeed},
                                      {"SpdInfo", stats.moveSpeed},
                                      {"CrtInfo", stats.atkCritical},
                                      {"DefInfo", stats.defence}})
      Child(line)["Value"].Text(Format("{0:0.##}", AsFloat(value)));
    return;
  }
  for (const AttributeLine& line : kAttributeLines)
    if (const float* points = hero->heroAttributePoint.Find(line.prop))
      Child(line.child)["Value"].Text(Format("{0:0.#}", *points + float(dic.Get(line.prop))));
}

void PVPRoleInfoEquipPanelView::InitOfMatch(PlayerEntity* entity) {
  fighter_ = entity;
  if (entity) ShowFighter(entity->role());
}

void PVPRoleInfoEquipPanelView::InitOfStop(DungeonHeroNet* hero) {
  if (hero) ShowFighter(*hero);
}

TYPES(PVPRoleInfoEquipPanelView);

}  // namespace game
