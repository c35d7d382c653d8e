#include "game/battle/hud/controls/PVPNewBagPanelView.h"

#include "engine/relay/RelayClient.h"
#include "game/battle/hud/HudActions.h"
#include "game/data/Model.h"
#include "game/data/social/MessageCenterInfo.h"
#include "game/framework/ui/kit/Answer.h"
#include "game/framework/ui/kit/Front.h"
#include "game/input/KeyCap.h"
#include "game/input/KeyInput.h"
#include "game/input/scene/SceneInput.h"
#include "game/scene/GameScene.h"

namespace game {

PanelTables PVPNewBagPanelView::Tables() {
  return {.captions = {{"FindExitTxt", TxT::outTask_findExit}},
          .clicks = {{"BagBtn", [this] { BagDo(); }},
                     {"InfoBtn", [this] { InfoDo(); }},
                     {"ChatBtn", [this] { OpenChat(); }},
                     {"BackBtn", [this] { BackBtnCallBack(); }},
                     {"BackOriginPosBtn", [this] { BackOriginPosBtnCallBack(); }}}};
}

void PVPNewBagPanelView::OnCreated() {
  HOOK_OVER(&PVPNewBagPanelView::OnCreated, Component::OnCreated, this);
  On<&PVPNewBagPanelView::BagDo>(PvP_NewBag::ShowBag);
  On<&PVPNewBagPanelView::InfoDo>(PvP_NewBag::ShowInfo);
  for (const MsgId id : {PvP_NewBag::CloseBag, PvP_NewBag::CloseInfo, PvP_NewBag::CloseAll})
    On<&PVPNewBagPanelView::CloseAll>(id);
  On<&PVPNewBagPanelView::HideBackMenu>(PvP_NewBag::HideBackMenu);
  On<&PVPNewBagPanelView::ShowBackMenu>(PvP_NewBag::ShowBackMenu);
  On<&PVPNewBagPanelView::MarkUnread>(UIChat::OnChat);
}

void PVPNewBagPanelView::Initial() {
  HOOK_OVER(&PVPNewBagPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  const GameSceneID place = GameScene::CurrentGSID();
  ShowPvpDraftTip();
  Child("BackBtn").Show(!IDExtensions::IsTeach(place) && !IDExtensions::IsTeachPVE(place));
  Child("ChatBtn").Show(IDExtensions::IsPVP(place));

  ShowKeyCap(Child("BagBtn/KeyBg"), KeyBtn::Bag);
  ShowKeyCap(Child("InfoBtn/KeyBg"), KeyBtn::Info);
  OpenWindow();
}

// OnFrame reads these keys for a stop only. In a match, InputService reads them and posts the messages.
void PVPNewBagPanelView::OnFrame() {
  HOOK_OVER(&PVPNewBagPanelView::OnFrame, Component::OnFrame, this);
  if (!HudActions::Current().IsStop()) return;
  if (KeyInput::GetButtonDown(KeyBtn::Bag)) BagDo();
  if (KeyInput::GetButtonDown(KeyBtn::Info)) InfoDo();
  if (KeyInput::GetButtonDown(KeyBtn::GetAllList)) SendMsgEasy(PvP_RoleItemListPanel::SendGetAllbtnDown);
}

void PVPNewBagPanelView::ShowPvpDraftTip() {
  HOOK(&PVPNewBagPanelView::ShowPvpDraftTip, this);
  constexpr float kSecondsToRead = 8;  // short, because it hangs over the fight, and the rules of the place say it too
  Child("PvpDraftTip").Show(IDExtensions::IsZPharosPVP(GameScene::CurrentGSID())).Text(TxT::pvpDraft_tip);
  CallAfter(kSecondsToRead, [this] { Child("PvpDraftTip").Hide(); });
}

void PVPNewBagPanelView::BagDo() {
  HOOK(&PVPNewBagPanelView::BagDo, this);
  Toggle(BagShowType::Bag);
}

void PVPNewBagPanelView::InfoDo() {
  HOOK(&PVPNewBagPanelView::InfoDo, this);
  Toggle(BagShowType::Info);
}

void PVPNewBagPanelView::CloseAll() {
  HOOK(&PVPNewBagPanelView::CloseAll, this);
  SwitchTo(BagShowType::Close);
}

void PVPNewBagPanelView::Toggle(BagShowType side) {
  const WindowID id = side == BagShowType::Bag ? WindowID::RoleCollectItemBagPanel : WindowID::PVP_RoleInfoEquipPanel;
  const auto* window = dynamic_cast<const UIPanel*>(UIWindows::Loaded(id));
  if (currShow == side) return SwitchTo(BagShowType::Close);
  // The bag has a side of its own. The hero's figures take the middle, where a stall or a container's list would lie
  // over them, so that window is closed first.
  const UIPanel* front = side == BagShowType::Info && window ? kit::WindowInFrontOfAllBut(*window) : nullptr;
  if (front && kit::LiesAbove(front->Owner(), window->Owner())) kit::LeaveFrontWindow();
  SwitchTo(side);
}

// SwitchTo posts the bag's message last, because an empty bag answers its Show by asking to be closed.
void PVPNewBagPanelView::SwitchTo(BagShowType side) {
  currShow = side;
  Child("BagBtn").Select(side == BagShowType::Bag);
  Child("InfoBtn").Select(side == BagShowType::Info);
  SendMsgEasy(side == BagShowType::Info ? PvP_RoleInfo_New::Show : PvP_RoleInfo_New::Hide);
  SendMsgEasy(side == BagShowType::Bag ? PvP_RoleCollectItemBagPanel::Show : PvP_RoleCollectItemBagPanel::Hide);
}

void PVPNewBagPanelView::BackBtnCallBack() {
  HOOK(&PVPNewBagPanelView::BackBtnCallBack, this);
  SceneInput::SwitchMenu();
}

void PVPNewBagPanelView::BackOriginPosBtnCallBack() {
  HOOK(&PVPNewBagPanelView::BackOriginPosBtnCallBack, this);
  HudActions::Current().FindWayOut();
}

void PVPNewBagPanelView::ShowBackMenu() {
  HOOK(&PVPNewBagPanelView::ShowBackMenu, this);
  Child("BackOriginPosBtn").Show();
  Child("BackBtn").Show();
}

void PVPNewBagPanelView::HideBackMenu() {
  HOOK(&PVPNewBagPanelView::HideBackMenu, this);
  Child("BackOriginPosBtn").Hide();
  Child("BackBtn").Hide();
}

void PVPNewBagPanelView::OpenChat() {
  HOOK(&PVPNewBagPanelView::OpenChat, this);
  SendMsgEasy(UIChat::Show);
  MarkUnread();
}

// MarkUnread counts only the chat of the match. The chat of the motels goes on meanwhile, but is not shown here.
void PVPNewBagPanelView::MarkUnread() {
  HOOK(&PVPNewBagPanelView::MarkUnread, this);
  const std::string& room = PerWorld<RelayClient>().Room().name;
  Child("ChatBtn/Unread").Show(!UIWindows::IsVisible(WindowID::Chat) && model::Messages().HasUnread(room));
}

TYPES(PVPNewBagPanelView, BagShowType);

}  // namespace game
