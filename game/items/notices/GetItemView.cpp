// GetItemView lists, line by line, what the player has just received: what a hero has brought home from an outing, or
// what a script gives.
#include "engine/ui/Widgets.h"
#include "game/base/hud/InfoText.h"
#include "game/core/LevelScene.h"
#include "game/data/DynamicData.h"
#include "game/data/GameData.h"
#include "game/data/depot/Stock.h"
#include "game/data/rules/Situations.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Node.h"
#include "game/net/News.h"

namespace game {
namespace {

constexpr TxT kReceived{13017}, kBroughtHome{13023};

std::vector<Haul>& Hauls() {
  return GameData::Dynamic().netClient.hauls;
}

bool HasNews() {
  const GainsMeanwhile& meanwhile = PerWorld<GainsMeanwhile>();
  return !Hauls().empty() || !meanwhile.gains.empty() || !meanwhile.fromDog.empty();
}

bool IsYardInView() {
  return UIWindows::IsVisible(WindowID::RoleState) && !UIWindows::IsVisible(kLoadingWindow) &&
         !AnswersFor(LevelScene::Here()).isDangerous;
}

}  // namespace

class GetItemCtrl : public Hookable {
 public:
  int itemCont = 0;  // lines begun since the window opened
  FIELDS(GetItemCtrl, itemCont)

  explicit GetItemCtrl(UIPanel& owner) : uiBase(owner) {}

  void showItem(const std::vector<ItemInfo>& received);
  void Clear();

 private:
  UIPanel& uiBase;
};

class GetItemView : public UIPanel {
 public:
  std::shared_ptr<GetItemCtrl> m_getItemCtrl;
  FIELDS(GetItemView)

  void ShowOKBtn();

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Hide() override;

 private:
  Routine TellWhatCameHome();
  void OpenWith(const std::vector<ItemInfo>& received);
};

// All lines get their places at once, so that the window does not grow while they appear one after another.
void GetItemCtrl::showItem(const std::vector<ItemInfo>& received) {
  HOOK(&GetItemCtrl::showItem, this, received);
  constexpr float kBetweenLines = 0.1f;
  std::vector<ItemInfo> known = received;
  std::erase_if(known, [](const ItemInfo& item) {
    if (Stock::RowOf(item)) return false;
    Log::Warning("nothing is received: there is no item {} of the kind {}", item.itemID, int(item.itemType));
    return true;
  });
  const std::vector<kit::Node> lines = kit::Node(&uiBase)["Content_c/Line"].Copies(itemCont + int(known.size()));
  for (const ItemInfo& item : known) {
    const kit::Node line = lines[size_t(itemCont)]["InfoText_GetItem"].Hide();
    uiBase.CallAfter(kBetweenLines * float(itemCont++),
                     {&uiBase, [line, item] { line.Show().As<InfoText>().InitItem(item); }});
  }
}

void GetItemCtrl::Clear() {
  itemCont = 0;
  kit::Node(&uiBase)["Content_c/Line"].Copies(0);
}

PanelTables GetItemView::Tables() {
  return {.captions = {{"txt_Title", kReceived}, {"txt_OK", TxT::panel_confirm}},
          .clicks = {{"CloseBtn", [this] { SendMsgEasy(UIGetItem::Hide); }}}};
}

void GetItemView::OnCreated() {
  m_getItemCtrl = std::make_shared<GetItemCtrl>(*this);
  On<&GetItemView::OpenWith>(UIGetItem::Show);
  On<&UIPanel::OpenWindow>(UIGetItem::Show);
  On<&UIPanel::CloseWindow>(UIGetItem::Hide);
}

// The window is loaded with the motel, and so after every outing.
void GetItemView::Initial() {
  HOOK_OVER(&GetItemView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  Run(TellWhatCameHome());
}

// TellWhatCameHome tells what heroes have brought home as soon as the yard is visible, and before any other news. It
// goes on waiting, because on a slow connection the news may come later than the hero.
Routine GetItemView::TellWhatCameHome() {
  constexpr float kSecondsToLookAround = 0.3f;
  for (;;) {
    AWAIT(Until([] { return HasNews() && IsYardInView(); }));
    AWAIT(Seconds(kSecondsToLookAround));
    const GainsMeanwhile meanwhile = std::exchange(PerWorld<GainsMeanwhile>(), {});
    for (const ItemInfo& gain : meanwhile.gains) TellOfGain(gain);
    for (const ItemInfo& find : meanwhile.fromDog) TellOfGain(find, true);
    const std::vector<Haul> told = Hauls();
    if (told.empty()) continue;
    std::vector<ItemInfo> all;
    std::vector<WeaponNet> wornOut;
    for (const Haul& haul : told) {
      all.insert(all.end(), haul.items.begin(), haul.items.end());
      wornOut.insert(wornOut.end(), haul.wornOut.begin(), haul.wornOut.end());
    }
    OpenWith(Stock::Merged(all));
    kit::Node(this)["txt_Title"].Text(kBroughtHome);
    kit::Node(this)["txt_WornOut"].Show(!wornOut.empty()).Text(items::WornOut(wornOut));
    AWAIT(Until([this] { return !IsVisible(); }));
    for (const Haul& haul : told) {
      std::erase_if(Hauls(), [&](const Haul& other) { return other.news == haul.news; });
      News::HaveShown(haul.news);
    }
  }
}

void GetItemView::OpenWith(const std::vector<ItemInfo>& received) {
  constexpr float kUntilOK = 1;
  OpenWindow();
  kit::Node(this)["txt_Title"].Text(kReceived);
  kit::Node(this)["txt_WornOut"].Hide();
  kit::Node(this)["CloseBtn"].Hide();
  m_getItemCtrl->showItem(received);
  CallAfter(kUntilOK, Act<&GetItemView::ShowOKBtn>(this));
}

void GetItemView::ShowOKBtn() {
  HOOK(&GetItemView::ShowOKBtn, this);
  kit::Node(this)["CloseBtn"].Show();
}

void GetItemView::Hide() {
  HOOK_OVER(&GetItemView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  CancelCalls();
  m_getItemCtrl->Clear();
  ShowOKBtn();
}

TYPES(GetItemView);
LIVE_FIELDS(GetItemView, m_getItemCtrl);
LIVES(InTheMotel, GetItem);

}  // namespace game
