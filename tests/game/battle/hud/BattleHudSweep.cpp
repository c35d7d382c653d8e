// Every window of the battle's HUD, over a running match.
#include <set>

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/hud/bag/RoleCalculatePanelView.h"
#include "game/battle/hud/markers/EquipObjData.h"
#include "game/battle/hud/scripted/RoleGameInfoAboutPanelView.h"
#include "game/battle/hud/scripted/RoleListPillPanelView.h"
#include "game/battle/hud/scripted/RoleWeaponInfoPanelView.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/SafeZones.h"
#include "game/data/Model.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/tables/StaticData.h"
#include "tests/game/battle/hud/BattleWithHud.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

class InAMatch : public BattleWithHud {
 protected:
  // Loot has a few stacks of several kinds.
  static std::vector<RoleItemListPanelSetItemData> Loot() {
    std::vector<RoleItemListPanelSetItemData> loot;
    for (const ItemType type :
         {ItemType::Food, ItemType::Material_Rubbish, ItemType::Components, ItemType::EnhanceParts}) {
      const std::vector<int> ids = StaticData::Current().GetItemFixData().Find(type)->Keys();
      for (const int id : std::set{ids.front(), ids.back()}) loot.push_back({id, type, int(loot.size()) + 2});
    }
    return loot;
  }

  void OpenBag() {
    VisitArena();
    for (const auto& stack : Loot())
      Post(PvP_RoleCollectItemBagPanel::SetItemData,
           PvP_RoleCollectItemBagPanelView_ItemData{stack.itemID, stack.num, stack.itemType});
    ui::Player::Click("BagBtn");
    RunSeconds(0.3);
  }

  // Keep repeats the message, because the sweep looks only when all animations have ended.
  void Keep(Action<> posting) {
    Scene()->CallAfter(0, posting, 0.4f);
    RunSeconds(0.5);
  }

  // The hero wears a weapon and a piece of armour, as the lobby hands them on.
  void WearArmsFromHome() {
    constexpr int kPipe = 1003, kVest = 2003;
    std::vector<WeaponPvpNet> arms{
        {.weaponGUID = "pipe", .weaponID = kPipe, .weaponType = int(ArmWeaponType::Weapon)},
        {.weaponGUID = "vest", .weaponID = kVest, .weaponType = int(ArmWeaponType::Defense)}};
    for (WeaponPvpNet& arm : arms) {
      arm.quality = int(ArmRareType::Blue);
      arm.props = {{int(ArmAbilityType::AtkDmg), 12}, {int(ArmAbilityType::Def), 7}};
      model::Arms().armDataDic[ArmWeaponType(arm.weaponType)].Add(arm.weaponGUID, {.armGUID = arm.weaponGUID});
    }
    own->role().InitEquip(arms);
    for (auto& [slot, arm] : own->role().allRoleEquips) arm.broughtBy = own->number();
    Service<ComposeService>().ChangeWeapon(*own, kPipe);
    RunSeconds(0.2);
  }

  void OpenOlder(WindowID window, MsgId show) {
    VisitArena();
    UIWindows::ReadyWindow(window);
    Post(show);
  }

  static Dictionary<int, int> Tonics() { return {{1001, 2}, {1002, 3}, {1003, 1}}; }
  IHpBar* OwnBar() { return own->view().Bar(); }
  EquipObjData Vest() { return {2001, own->position().ToFloat() + Vec3{3, 0, 0}, 30}; }
};

class OnAPhone : public InAMatch {
 protected:
  OnAPhone() { GlobalConfig::Current().platform = Platform::MOBILE; }
};

SWEEP(MainPVPPanel, InAMatch) {
  Visit("Hospital");
  Post(MainPVPView::Show);
}

SWEEP(RoleBloodBarOtherPanel, InAMatch) {
  VisitArena();
  Put(own, {15, 0, 12});
  Put(AllPlayers()[1], {12, 0, 11});
}

SWEEP(RoleCollectBarPanel, InAMatch) {
  VisitArena();
  Post(PvP_RoleCollectBarPanel::UpdatePos, own->position().ToFloat());
  Post(PvP_RoleCollectBarPanel::UpdateData, 8.0f);
}

SWEEP(RoleDamageInfoPanel, InAMatch) {
  VisitArena();
  Excuse("overlaps");
  Keep([this] {
    for (const auto& [type, lost] : {std::pair{DamageInfoType::Define_Normal, -25}, {DamageInfoType::Hurt, -6}})
      Post(PVP_RoleDamageInfoPanel::SetDamage, RoleDamageInfo{type, OwnBar(), false, lost});
  });
}

SWEEP(RoleObjTagIconPanel, InAMatch) {
  VisitArena();
  Post(PVP_RoleObjTagIconPanel::SetEquipInfo, Vest());
  Post(PVP_RoleObjTagIconPanel::ShowOrHideFollowBtn, true, static_cast<Component*>(Scene()));
}

SWEEP(RoleOtherRoleTipPanel, InAMatch) {
  VisitArena();
  Put(own, {12, 0, 8});
  AllPlayers()[1]->truth().noiseData = {RoleNoiseState::Level_Five, 10};
}

SWEEP(RoleShowLog, InAMatch) {
  VisitArena();
  Excuse("is cut");  // the lines that are fading out
  Keep([] { Post(PVP_RoleShowLogPanel::ShowStringData, TxTExtensions::txt(TxT::pvpTip_vitDeficiency)); });
}

SWEEP(RoleLogTyperInfoPanel, InAMatch) {
  VisitArena();
  Keep([] { Post(PvP_RoleTyperLogInfoPanel::ShowlogInfo, TxTExtensions::txt(TxT::Tip_Pvp_Lose)); });
}

SWEEP(GameDescPanel, InAMatch) {
  Visit("PVPDraft");
  Look("open");
  ui::Player::Click("MinBtn");
}

SWEEP(GamePlayPanel, InAMatch) {
  Visit("Hospital");
  UIWindows::OpenWindow(WindowID::GamePlayPanel);
  RunSeconds(3.2);
}

SWEEP(PVP_RoleBloodTipAnimPanel, InAMatch) {
  VisitArena();
  own->truth().currHp = 10;
}

SWEEP(RoleKillBlood, InAMatch) {
  VisitArena();
  Keep([] { Post(PVP_RoleKillBlood::Die); });
}

SWEEP(PVPBlackScreen, InAMatch) {
  VisitArena();
  Post(PvP_RoleBlackScreenPanel::Open);
}

SWEEP(PVPGreenScreen, InAMatch) {
  Visit("TrainStation");
  CurrentZone()->pharosRange = 5;
}

SWEEP(RoleCollectItemBagPanel, InAMatch) {
  OpenBag();
}

SWEEP(RoleCalculatePanel, InAMatch) {
  OpenBag();
  ui::Player::Click("DropItemBtn_Enable");
}

SWEEP(RoleItemListPanel, InAMatch) {
  VisitArena();
  Post(PvP_RoleItemListPanel::SetName, TxTExtensions::txt(TxT::outTaskMap_boxTxT));
  Post(PvP_RoleItemListPanel::SetItemListID, 7);
  Post(PvP_RoleItemListPanel::UpdateData, decltype(Loot()){}, 7);
  Post(PvP_RoleItemListPanel::Show);
  Excuse("Space");
  Look("empty");
  std::vector<RoleItemListPanelSetItemData> everything;
  for (const auto& [type, items] : StaticData::Current().GetItemFixData())
    for (const int id : items.Keys()) everything.push_back({id, type, 1});
  Post(PvP_RoleItemListPanel::UpdateData, everything, 7);
  Look("everything");
  Post(PvP_RoleItemListPanel::UpdateData, Loot(), 7);
  const auto boxes = StaticData::Current().AllStaticFix<Thing_6SeLiFix>().Values();
  const auto lengthOf = [](const auto& box) { return box->name.size(); };
  Post(PvP_RoleItemListPanel::SetName, std::ranges::max(boxes, {}, lengthOf)->name);
}

SWEEP(PVPCastItemShopPanel, InAMatch) {
  VisitArena();
  for (const auto& thing : Scene()->world().goods->allThingState)
    if (auto* stall = dynamic_cast<ThingStatePVPShop*>(thing.get())) Post(PvP_CastItemPanel::Show, stall);
}

SWEEP(PVP_NewBagBgPanel, InAMatch) {
  Visit("Park");
}

SWEEP(PVP_RoleUseItemTipPanel, InAMatch) {
  VisitArena();
  Excuse("KeyTxt");  // the label on a key
  Post(PvP_RoleUseItemTip::UpdateCastItem, Tonics());
  Post(PvP_RoleUseItemTip::ShowStone, 3);
  Post(PvP_RoleUseItemTip::ShowBandage, 2);
  Post(PvP_RoleUseItemTip::ShowTouch, TouchType::Search);
  Post(PvP_RoleUseItemTip::ShowDepotBtn);
  Look("full");
  ui::Player::Click("DepotBtn");
}

SWEEP(RoleSkillPanel, OnAPhone) {
  VisitArena();
  Post(PvP_RoleSkillPanel::Mobile_UpdateCastItem, Tonics());
  Post(PvP_RoleSkillPanel::SetStoneNum, 3);
  Post(PvP_RoleSkillPanel::ChangeWeaponIcon, 2001);
  Post(PvP_RoleSkillPanel::SetAttackHightCD, FP(8));
  Post(PvP_RoleSkillPanel::Mobile_ShowTouch, TouchType::Portal);
}

SWEEP(PVP_RoleInfoEquipPanel, InAMatch) {
  VisitArena();
  WearArmsFromHome();
  ui::Player::Click("InfoBtn");
  Look("brought");
  ui::Player::Click("InfoBtn");
  Service<ComposeService>().TakeUp(*own, 3001);
  ui::Player::Click("InfoBtn");
}

SWEEP(RoleEquibInfoPanel, InAMatch) {
  VisitArena();
  Excuse("kg");
  WearArmsFromHome();
  Look("brought");
  Post(PvP_RoleEquibInfoPanel::SetEquip, 2001);
  Post(PvP_RoleEquibInfoPanel::SetEquipHp, 2001, FP(30));
}

SWEEP(RoleEQMessageBox, InAMatch) {
  VisitArena();
  Post(PvP_RoleEquibInfoPanel::SetEquip, 1001);
  ui::Player::Click("HatStateBtn");
}

SWEEP(PVEMiniMapPanel, InAMatch) {
  Visit("SuperMarket");
}

SWEEP(MiniMapPanel, InAMatch) {
  Visit("ReCreate_copySide");
  Look("small");
  ui::Player::Click("OpenMap");
}

SWEEP(RoleKillsLivesPanel, InAMatch) {
  VisitArena();
}

SWEEP(RoleBatteryShowPanel, InAMatch) {
  Visit("TrainStation");
  Post(PvP_RoleBatteryShowPanel::SetWarning, true);
}

SWEEP(RoleMapDisPanel, InAMatch) {
  Visit("TrainStation");
  Post(PvP_RoleMapDisPanel::SetRadioPointPercent, FP::FromFloat(0.6f));
}

SWEEP(MainBeach, InAMatch) {
  VisitArena();
  Scene()->world().match.elapsedTime = 120;
  RunSeconds(0.2);
  Look("exits");
  RunSeconds(8);
  Scene()->world().match.surplusTime = 25;
}

SWEEP(SettleAccounts, InAMatch) {
  VisitArena();
  Input().OffLine();
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::SettleAccounts); }));
  Look("left");
  Post(UISettleAccounts::Show, false);
  for (const int cells : {1, 0}) {
    model::Relay().currBatteryNum = cells;
    Post(UISettleAccounts::SetAcccountData, AcccountData{.accountType = SettleAccountsType::TimeOver});
    if (cells > 0) Look("late");
  }
}

SWEEP(RoleLv2PanelControlPanel, InAMatch) {
  OpenOlder(WindowID::RoleLv2PanelControlPanel, PvP_RoleLv2PanelControlPanel::Show);
  Post(PvP_RoleLv2PanelControlPanel::ShowUpdate);
}

SWEEP(RoleCloseAllLv2Panel, OnAPhone) {
  OpenOlder(WindowID::RoleCloseAllLv2Panel, PvP_RoleCloseAllLv2Panel::Show);
}

SWEEP(RoleInfoDataPanel, InAMatch) {
  OpenOlder(WindowID::RoleInfoDataPanel, PvP_RoleInfoDataPanel::Show);
}

SWEEP(RoleListPillPanel, InAMatch) {
  OpenOlder(WindowID::RoleListPillPanel, PvP_RoleListPillPanel::Show);
  Post(PvP_RoleListPillPanel::UpdateData, PillPanelPillData{1002, 3, ItemType::Pills});
}

SWEEP(RoleWeaponInfoPanel, InAMatch) {
  OpenOlder(WindowID::RoleWeaponInfoPanel, PvP_RoleWeaponInfoPanel::Show);
  auto& forge = Window<RoleWeaponInfoPanelView>(WindowID::RoleWeaponInfoPanel);
  forge.SetWeaponData(StaticData::Current().StaticFix<WeaponFix>(2001));
  Look("unmade");
  forge.SetWeaponData(StaticData::Current().StaticFix<WeaponFix>(2001));
}

SWEEP(RoleGameInfoAboutPanel, InAMatch) {
  VisitArena();
  Post(PvP_RoleGameInfoAboutPanel::UpdateItemAInfo,
       PvP_RoleGameInfoAboutPanelView_ItemData{ItemType::Material_Battle, 1001, 2, 5});
}

SWEEP(RoleEquipObjPanel, InAMatch) {
  OpenOlder(WindowID::RoleEquipObjPanel, PVP_RoleEquipObjPanel::Show);
  Post(PVP_RoleEquipObjPanel::SetData, Vest());
}

}  // namespace
}  // namespace game
