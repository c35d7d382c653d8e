// Triggers in the yard open and close four offers: a building, the dog, a talk and the store. The offers share one
// button.
#include "engine/scene/World.h"
#include "game/base/avatar/CharactorView.h"
#include "game/base/construction/ConstructControl.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/hud/MainPanelView.h"
#include "game/base/yard/BuildStore.h"
#include "game/base/yard/BuildingKind.h"
#include "game/base/yard/Yard.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/input/KeyCap.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/OutingRequests.h"
#include "game/net/requests/ShopRequests.h"

namespace game {
namespace {

constexpr TxT kUse{7202}, kFeed{11517}, kChat{11518}, kTooLittleForTheDog{11519};

// The button shows the first of these offers that is open.
constexpr struct {
  bool MainPanelView::*open;
  const char* icon;
  TxT label;
} kOfferLooks[] = {{&MainPanelView::isBuildShow, "pick-up", kUse},
                   {&MainPanelView::isFeedingDogShow, "dog", kFeed},
                   {&MainPanelView::isTalkShow, "talk", kChat},
                   {&MainPanelView::isBuildStoreShow, "swap", TxT::Main_Shop}};

// A building site opens the control panel, because no work is done in it yet.
void OpenWindowOf(const std::shared_ptr<BuildingNet>& building) {
  const BuildingKind& kind = BuildingKind::Of(building->Kind());
  if (!kind.enter || !building->IsFinished()) return ConstructControl_Ctrl::OpenFor(building);
  Construct_Model::Current().InteractTarget = building;
  kind.enter(building);
}

int DogsMeal() {
  return ConfigExtensions::Value<int>(Config::DogFeedConsume);
}

}  // namespace

// While a building is being placed, only the store is offered.
template <bool MainPanelView::*Offer, bool Open>
void MainPanelView::SetOffer() {
  if (Open && isBuild && Offer != &MainPanelView::isBuildStoreShow) return;
  this->*Offer = Open;
  ShowOffers();
}

void MainPanelView::ListenToOffers() {
  using Self = MainPanelView;
  On<&Self::OfferBuilding>(UIMainPanel::ShowBuildInteractBtn);
  On<&Self::SetOffer<&Self::isTalkShow, true>>(UIMainPanel::ShowSmallTalkBtn);
  On<&Self::SetOffer<&Self::isTalkShow, false>>(UIMainPanel::HideSamllTalkBtn);
  On<&Self::SetOffer<&Self::isFeedingDogShow, true>>(UIMainPanel::ShowFeedingDogBtn);
  On<&Self::SetOffer<&Self::isFeedingDogShow, false>>(UIMainPanel::HideFeedingDogBtn);
  On<&Self::SetOffer<&Self::isBuildStoreShow, true>>(UIMainPanel::ShowBuildStoreBtn);
  On<&Self::SetOffer<&Self::isBuildStoreShow, false>>(UIMainPanel::HideBuildStoreBtn);
  On<&Self::EnterBuildMode>(UIMainPanel::BuildShow);
  On<&Self::LeaveBuildMode>(UIMainPanel::BuildHide);
}

// AskForOffers asks for the offers that are open now: triggers report changes only, and this window may have been made
// anew since.
void MainPanelView::AskForOffers() {
  const NpcMgr* figures = NpcMgr::Instance();
  const Yard* motel = Yard::Current();
  const auto* oldMan = motel && motel->oldMan ? motel->oldMan->Get<CharactorView>() : nullptr;
  const auto* store = World::Current().FindByType<BuildStore>();
  isFeedingDogShow = figures && figures->dogAI && figures->dogAI->isBesideOldMan && !model::Missions().isFed;
  isTalkShow = oldMan && oldMan->talkTarget;
  isBuildStoreShow = store && store->isOldManHere;
  ShowOffers();
}

void MainPanelView::SetUpActionButtons() {
  const Platform platform = GlobalConfig::Current().platform;
  for (const char* name : {"Touch_Btn", "Touch_KeyBtn"}) AddButtonLisenter(name, Act<&MainPanelView::Touch>(this));
  touch_btn->Owner().SetActive(platform != Platform::STANDALONE);
  touch_keyBtn->Owner().SetActive(platform != Platform::MOBILE);
  ShowOfferKeyCap(kit::Node(touch_keyBtn)["Key_n"]);
  SetTouchBtn(false);
}

// The offer is also noted while a building is being placed, because it may come from the building that is being moved
// away.
void MainPanelView::OfferBuilding(bool open, const std::shared_ptr<BuildingNet>& building) {
  isBuildShow = open && building;
  m_buildingInfo = building;
  ShowOffers();
}

// HideMenus hides the main screen's buttons, because the buttons for placing a building stand in their place, and its
// notices, because the building may lie behind them.
void MainPanelView::HideMenus() {
  const kit::Node window(this);
  std::vector<Object*> menus = window["MainBtnsPanel"].Get()->Children();
  menus.push_back(window["Dock_n"].Get());
  menus.push_back(window["Notices_n"].Get());
  menus.push_back(window["AchievementFocusImg"].Get());  // its ring is around one of them
  for (Object* menu : menus) {
    if (menu == &touch_btn->Owner() || menu == &touch_keyBtn->Owner() || !IsShownByScale(*menu)) continue;
    ShowByScale(menu, false);
    hiddenMenus_.push_back(menu);
  }
}

void MainPanelView::EnterBuildMode() {
  isBuild = true;
  ShowTimeBox(hasTimeBox_);
  SetTouchBtn(false);
  HideMenus();
}

void MainPanelView::LeaveBuildMode() {
  isBuild = false;
  for (const Ref<Object>& menu : std::exchange(hiddenMenus_, {})) ShowByScale(menu.Get(), true);
  ShowTimeBox(hasTimeBox_);
  ShowOffers();
}

void MainPanelView::ShowOffers() {
  for (const auto& look : kOfferLooks) {
    if (!(this->*look.open) || (isBuild && look.open != &MainPanelView::isBuildStoreShow)) continue;
    for (const Ref<ui::Button>& button : {touch_btn, touch_keyBtn}) kit::Node(button).Icon(look.icon).Text(look.label);
    return SetTouchBtn(true);
  }
  SetTouchBtn(false);
}

void MainPanelView::SetTouchBtn(bool shown) {
  HOOK(&MainPanelView::SetTouchBtn, this, shown);
  for (const Ref<ui::Button>& button : {touch_btn, touch_keyBtn}) ShowByScale(&button->Owner(), shown);
}

void MainPanelView::Touch() {
  HOOK(&MainPanelView::Touch, this);
  if (!IsShownByScale(Owner())) return;  // the main screen is hidden at night
  if (isBuildShow && !isBuild) return Touch_BuildInteractBtnCallBack();
  if (isFeedingDogShow && !isBuild) return ShowDogFeedingPanel();
  if (isTalkShow && !isBuild) return Touch_SmallTalkBtnCallBack();
  if (isBuildStoreShow) Touch_BuildStoreBtnCallBack();
}

void MainPanelView::Touch_BuildInteractBtnCallBack() {
  HOOK(&MainPanelView::Touch_BuildInteractBtnCallBack, this);
  SetTouchBtn(false);
  if (const std::shared_ptr<BuildingNet> building = m_buildingInfo) OpenWindowOf(building);
}

void MainPanelView::ShowDogFeedingPanel() {
  HOOK(&MainPanelView::ShowDogFeedingPanel, this);
  const Action<> feed = Act<&MainPanelView::Touch_FeedingDogBtnCallBack>(this);
  SendMsgEasy(UIMsgBoxTip::ShowLeftOkCancel, TxTExtensions::txt_f(TxT::dogFeeding_Tip, DogsMeal()), feed);
}

void MainPanelView::Touch_FeedingDogBtnCallBack() {
  HOOK(&MainPanelView::Touch_FeedingDogBtnCallBack, this);
  const ItemInfo meal = Stock::Of(IdentityValueType::Food, DogsMeal());
  if (!Stock::CanPay(meal)) return kit::Tell(TxTExtensions::txt_f(kTooLittleForTheDog, meal.itemCount));
  if (!RequestLock::Pay({meal}, MarchStartRequest())) return;
  SetOffer<&MainPanelView::isFeedingDogShow, false>();
  SendMsgEasy(UIProgressBar::HideDogPop);
  model::Missions().isFed = true;
  if (const NpcMgr* figures = NpcMgr::Instance(); figures && figures->dogAI) figures->dogAI->FeedingDog();
}

void MainPanelView::Touch_SmallTalkBtnCallBack() {
  HOOK(&MainPanelView::Touch_SmallTalkBtnCallBack, this);
  SendMsgEasy(CharacterEvent::DoTalk);
  SetOffer<&MainPanelView::isTalkShow, false>();  // a building beside the hero is still offered
}

void MainPanelView::Touch_BuildStoreBtnCallBack() {
  HOOK(&MainPanelView::Touch_BuildStoreBtnCallBack, this);
  SetTouchBtn(false);
  GetShopItemsRequest().Request();
}

}  // namespace game
