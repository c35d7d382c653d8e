#include "game/equipment/depot/ArmDepotView.h"

#include "game/equipment/ArmWords.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

constexpr TxT kCabinetTitle{17003}, kEmptyShelf{17004}, kTakeOneUp{17005};
constexpr arms::DetailLines kShelfLines{"ArmName", "ArmLevel", "ArmAttribute_1", "ArmAttribute_2", "ArmHp"};

}  // namespace

PanelTables ArmDepotView::Tables() {
  return {.captions = {{"txt_Title", kCabinetTitle}, {"txt_Empty", kEmptyShelf}, {"txt_Hint", kTakeOneUp}},
          .clicks = {{"ClosePanel", [this] { SendMsgEasy(ArmDepot::Hide); }}}};
}

void ArmDepotView::OnCreated() {
  On<&UIPanel::OpenWindow>(ArmDepot::Show);
  On<&UIPanel::CloseWindow>(ArmDepot::Hide);
  On<&ArmDepotView::FillAnew>(ArmDepot::UpdateDataAndShow);
  On<&ArmDepotView::ShowDetailPanel>(ArmDepot::ShowDetailPanel);
  On<&ArmDepotView::HideDetailPanel>(ArmDepot::HideDetailPanel);
}

void ArmDepotView::Initial() {
  HOOK_OVER(&ArmDepotView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  const std::pair<const char*, TxT> names[] = {{"Weapon_Button", TxT{1018}},
                                               {"Shoes_Button", TxT{1830}},
                                               {"Body_Button", TxT{1831}},
                                               {"Hand_Button", TxT{1832}}};
  for (const auto& [tab, name] : names) kit::Node(this)[tab].Text(name);
  kit::Node(this)["Tabs"].As<kit::TabPages>().changed.Add(
      [this](int tab) { ShowKind(DepotArmType(tab + int(DepotArmType::Weapon))); });
}

void ArmDepotView::Activate(const script::Values& args) {
  HOOK_OVER(&ArmDepotView::Activate, UIPanel::Activate, this, args);
  kit::Node(this)["Tabs"].As<kit::TabPages>().Choose(0);
  ShowKind(DepotArmType::Weapon);
}

void ArmDepotView::ShowKind(DepotArmType kind) {
  currGetType = kind;
  items::ScrollToTop(kit::Node(this)["Shelf_n"]);
  HideDetailPanel();
  FillAnew();
}

void ArmDepotView::FillAnew() {
  HOOK_OVER(&ArmDepotView::FillAnew, UIPanel::FillAnew, this);
  UpdateArmDepot();
  updateScrollView();
}

void ArmDepotView::UpdateArmDepot() {
  HOOK(&ArmDepotView::UpdateArmDepot, this);
  armDepotShowList = OwnedArms();
  std::erase_if(armDepotShowList, [this](const EquipListData& arm) {
    return int(arm.type) != int(currGetType) || arm.netData.armCurrHp < 1;
  });
  std::ranges::stable_sort(
      armDepotShowList, [](const auto& x, const auto& y) { return ArmDepotSort::Compare(x.netData, y.netData) < 0; });
}

void ArmDepotView::updateScrollView() {
  HOOK(&ArmDepotView::updateScrollView, this);
  const kit::Node window(this);
  window["txt_Empty"].Show(armDepotShowList.empty());
  items::PutUpShelves(window["Shelf_c"], int(armDepotShowList.size()));
  window["ArmItem"].Repeat(
      armDepotShowList,
      [this](kit::Node slot, const EquipListData& arm) {
        arms::ShowArm(slot, arm);
        slot["Name_n"].Text(arms::InRarity(arm.netData.armRare, arm.data->Name));
        slot.Select(arm.netData.armGUID == chosen_);
      },
      [this](const EquipListData& arm) { SendMsgEasy(ArmDepot::ShowDetailPanel, arm.netData); });
  const auto chosen =
      std::ranges::find_if(armDepotShowList, [&](const auto& arm) { return arm.netData.armGUID == chosen_; });
  if (chosen == armDepotShowList.end()) return HideDetailPanel();
  arms::ShowDetail(window["TooltipPaperPanel"].Show(), kShelfLines, *chosen);
  window["Picture"].Icon(chosen->data->AtlasName, chosen->data->SpriteName);
  window["txt_Hint"].Hide();
}

void ArmDepotView::ShowDetailPanel(const ArmData& arm) {
  HOOK(&ArmDepotView::ShowDetailPanel, this, arm);
  chosen_ = arm.armGUID;
  updateScrollView();
}

void ArmDepotView::HideDetailPanel() {
  HOOK(&ArmDepotView::HideDetailPanel, this);
  chosen_.clear();
  kit::Node(this)["TooltipPaperPanel"].Hide();
  kit::Node(this)["txt_Hint"].Show(!armDepotShowList.empty());
}

int ArmDepotView::GetListCount() const {
  HOOK(&ArmDepotView::GetListCount, this);
  return int(armDepotShowList.size());
}

int ArmDepotSort::Compare(const ArmData& x, const ArmData& y) {
  HOOK(&ArmDepotSort::Compare, x, y);
  const auto key = [](const ArmData& arm) {
    return std::tuple(arm.armLevel, arm.armRare, arm.armValue1, arm.armValue1 + arm.armValue2);
  };
  return key(x) < key(y) ? -1 : key(y) < key(x);
}

TYPES(ArmDepotView, ArmDepotSort, DepotArmType);
LIVES(InTheMotel, ArmDepot);

}  // namespace game
