/*
 * Connects a workshop's window to its controller: clicks, messages and the choice of a hero end up
 * in calls on m_ctrl. A derived window calls Serve first, because the captions, the hero rows and
 * the handlers depend on what it stores. The window itself keeps only the chosen hero and its
 * texts; the order and the building belong to the controller.
 */
#include "game/items/crafting/CraftingView.h"

#include "game/base/work/Sub_SelectHero.h"

namespace game {
namespace {

Sub_SelectHero& CrewOf(const CraftingView* view) {
  return kit::Node(view)["RolePart_c"].As<Sub_SelectHero>();
}

}  // namespace

// Only a view of `heroRow` is kept, so its characters must outlive the window, as those of a
// string literal do.
void CraftingView::Serve(std::shared_ptr<CraftingCtrl> ctrl, TxT title, TxT work, std::string_view heroRow) {
  m_ctrl = std::move(ctrl);
  title_ = title;
  work_ = work;
  heroRow_ = heroRow;
}

void CraftingView::ListenToWindow(MsgId show, MsgId cleanAll) {
  // The offsets follow the order of the messages in each group: if `show` were 100, kDelete would
  // be 102 and kSaveMakeItem 104. Inserting a message among them would shift the rest.
  enum Offset { kHide = 1, kDelete, kShowSelectPerson, kSaveMakeItem, kShowTaskExpectPanel };
  On<&CraftingView::OpenFor>(show);
  On<&UIPanel::OpenWindow>(show);
  On<&UIPanel::CloseWindow>(show + kHide);
  On<&CraftingView::Remove>(show + kDelete);
  On<&CraftingView::Recheck>(show + kShowSelectPerson);
  On<&CraftingView::Replace>(show + kSaveMakeItem);
  On<&CraftingView::Clean>(show + kSaveMakeItem);
  On<&CraftingView::Recheck>(show + kShowTaskExpectPanel);
  On<&CraftingView::Clean>(cleanAll);
}

void CraftingView::ListenToRows(MsgId addItem, MsgId subItem) {
  On<&CraftingView::Add>(addItem);
  On<&CraftingView::Subtract>(subItem);
}

PanelTables CraftingView::Tables() {
  constexpr TxT kStartAgain{13015};
  return {.captions = {{"txt_Name_Language", title_},
                       {"txt_MaterialNeed_Language", TxT::buildWork_materialNeed},
                       {"txt_InStock", TxT::item_repertory},
                       {"txt_Confirm", work_},
                       {"txt_Cancel", kStartAgain}},
          .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"CancelBtn", [this] { m_ctrl->CancelCallBack(); }},
                     {"WorkBtn", [this] { m_ctrl->WorkBtnCallBack(); }}}};
}

void CraftingView::Initial() {
  HOOK_OVER(&CraftingView::Initial, UIPanel::Initial, this);
  constexpr TxT kBuildingPlan{13013};
  UIPanel::Initial();
  CrewOf(this).OnSelect.Add(Act<&CraftingView::OnSelectHero>(this));
  kit::Node(this).Find("BuildList").Text(kBuildingPlan).OnClick(Act<&CraftingView::BuildListBtnCallBack>(this));
  if (heroRow_.empty()) return;
  for (const char* row : {"HeadIconBg1", "HeadIconBg2"}) kit::Node(this)[row].Get()->Add(heroRow_);
}

void CraftingView::Show() {
  HOOK_OVER(&CraftingView::Show, UIPanel::Show, this);
  UIPanel::Show();
  CrewOf(this).AutoSelect();
}

void CraftingView::Hide() {
  HOOK_OVER(&CraftingView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  CrewOf(this).SetAllOff();
  m_ctrl->DeleteData();
}

void CraftingView::FillAnew() {
  HOOK_OVER(&CraftingView::FillAnew, UIPanel::FillAnew, this);
  CrewOf(this).FillAnew();
  // Without a building there is no order to fill in again.
  if (m_ctrl->m_buildInfo) m_ctrl->FillAnew();
}

// InitData has to come before InitView, which shows what it has set.
void CraftingView::OpenFor(BuildFunc action, const std::shared_ptr<BuildingNet>& building) {
  OpenWindow();
  m_ctrl->InitData(action, building);
  m_ctrl->InitView();
}

void CraftingView::OnSelectHero(int heroId) {
  HOOK(&CraftingView::OnSelectHero, this, heroId);
  // Stored before the check, so that the button is judged with the new hero.
  selectHero = heroId;
  m_ctrl->CheckWorkBtnState();
}

void CraftingView::BuildListBtnCallBack() {
  HOOK(&CraftingView::BuildListBtnCallBack, this);
  UIWindows::OpenWindow(WindowID::BuildItemListPanel);
}

void CraftingView::Remove() {
  SendMsgEasy(UIRoleSelectList::Delete);
  UIWindows::DeleteWindow(WindowID(Fix()->UIID));
}

void CraftingView::Recheck() {
  // These messages can arrive while the window is hidden; then nothing is recalculated.
  if (!IsVisible()) return;
  m_ctrl->SetMaterialNum();
  m_ctrl->CheckWorkBtnState();
}

LIVE_FIELDS(CraftingView, m_ctrl);

}  // namespace game
