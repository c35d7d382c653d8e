// GetItemView lists, line by line, what the player has just received: what a hero has brought home from an outing, or
// what a script gives.
#include "engine/ui/Widgets.h"
#include "game/audio/AudioController.h"
#include "game/base/hud/InfoText.h"
#include "game/data/depot/ReceivedItems.h"
#include "game/data/depot/Stock.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

// The titles for gifts and for what heroes bring home; List picks one when the window opens.
constexpr TxT kReceived{13017}, kBroughtHome{13023};

}  // namespace

class GetItemCtrl : public Hookable {
 public:
  int itemCont = 0;  // lines begun since the window opened
  FIELDS(GetItemCtrl, itemCont)

  explicit GetItemCtrl(UIPanel& owner) : uiBase(owner) {}

  UIPanel* UiBase() const { return &uiBase; }

  void showItem(const std::vector<ItemInfo>& received);
  void Clear();

  // AddUp raises the counts of the lines that are there already, and returns what needs lines of its own.
  std::vector<ItemInfo> AddUp(std::vector<ItemInfo> haul);

 private:
  // An item with the node that shows it. The node stays hidden until the line's turn comes.
  struct Line {
    ItemInfo item{};
    kit::Node node;
  };

  static void SlideIn(const Line& line);

  UIPanel& uiBase;
  // As long as itemCont and in the order of the lines on screen, including those still hidden.
  // Clear resets both together.
  std::vector<Line> begun_;
};

class GetItemView : public UIPanel {
 public:
  std::shared_ptr<GetItemCtrl> m_getItemCtrl;
  FIELDS(GetItemView)

  void ShowOKBtn();

  PanelTables Tables() override;
  void OnCreated() override;
  void Hide() override;

 private:
  // Takes what a script gives and queues it. List does the showing, for gifts and hauls alike.
  void AwaitTurn(const std::vector<ItemInfo>& received);
  void List(const ReceivedItems& haul);

  std::string remarks_;
};

// All lines get their places at once, so that the window does not grow while they appear one after another.
void GetItemCtrl::showItem(const std::vector<ItemInfo>& received) {
  HOOK(&GetItemCtrl::showItem, this, received);
  constexpr float kBetweenLines = 0.1f;
  std::vector<ItemInfo> known = received;
  // Items without a row in the tables are dropped before places are counted, so they leave no gap.
  std::erase_if(known, [](const ItemInfo& item) {
    if (Stock::RowOf(item)) return false;
    Log::Warning("nothing is received: there is no item {} of the kind {}", item.itemID, int(item.itemType));
    return true;
  });
  // Copies is asked for the total, not the increase: 3 lines begun and 2 new items make 5.
  const std::vector<kit::Node> lines = kit::Node(&uiBase)["Content_c/Line"].Copies(itemCont + int(known.size()));
  for (const ItemInfo& item : known) {
    // The delayed call keeps an index, as a reference into begun_ could dangle once push_back
    // moves the lines.
    const size_t place = begun_.size();
    begun_.push_back({item, lines[size_t(itemCont)]["InfoText_GetItem"].Hide()});
    // The delay grows with the line's place: the first line comes at once, the third after 0.2
    // seconds. With 3 lines begun earlier, the first new one waits 0.3 seconds.
    uiBase.CallAfter(kBetweenLines * float(itemCont++), {&uiBase, [this, place] { SlideIn(begun_[place]); }});
  }
}

void GetItemCtrl::SlideIn(const Line& line) {
  line.node.Show().As<InfoText>().InitItem(line.item);
}

// With 3 of an item listed, a haul of 2 more of it and 1 of something else raises the line to 5
// and returns just the other item.
std::vector<ItemInfo> GetItemCtrl::AddUp(std::vector<ItemInfo> haul) {
  std::erase_if(haul, [this](const ItemInfo& item) {
    const auto same = std::ranges::find_if(begun_, [&](const Line& line) {
      return line.item.itemType == item.itemType && line.item.itemID == item.itemID;
    });
    if (same == begun_.end()) return false;
    same->item.itemCount += item.itemCount;
    // A line still waiting needs no refresh, because SlideIn reads the raised count when its turn
    // comes.
    if (same->node.Get()->IsActive()) SlideIn(*same);
    return true;
  });
  return haul;
}

// Needs the delayed calls cancelled first, as they index into begun_.
void GetItemCtrl::Clear() {
  itemCont = 0;
  begun_.clear();
  kit::Node(&uiBase)["Content_c/Line"].Copies(0);
}

PanelTables GetItemView::Tables() {
  return {.captions = {{"txt_Title", kReceived}, {"txt_OK", TxT::panel_confirm}},
          .clicks = {{"CloseBtn", [this] { SendMsgEasy(UIGetItem::Hide); }}}};
}

void GetItemView::OnCreated() {
  m_getItemCtrl = std::make_shared<GetItemCtrl>(*this);
  // Show with items waits its turn through AwaitTurn; the bare Show opens the window directly.
  On<&GetItemView::AwaitTurn>(UIGetItem::Show);
  On<&GetItemView::List>(ReceivedList::Add);
  On<&UIPanel::OpenWindow>(UIGetItem::Show);
  On<&UIPanel::CloseWindow>(UIGetItem::Hide);
}

void GetItemView::AwaitTurn(const std::vector<ItemInfo>& received) {
  // Holds its own copy of the items, since it may run long after this call has returned. When the
  // turn comes, the message leads to List.
  const auto list = [received] {
    MsgCenter::SendMsgEasy(ReceivedList::Add, ReceivedItems{.items = received, .isGift = true});
  };
  kit::Arrivals::HandIn({.rank = kit::Rank::Haul, .window = WindowID::GetItem, .open = list, .isList = true});
}

// List adds to what the window lists already. What several heroes have brought home is added up.
void GetItemView::List(const ReceivedItems& haul) {
  constexpr float kUntilOK = 1;
  // Asked before OpenWindow, so title and sound belong to the haul that opens the window. Hauls
  // added while it is visible keep the first title.
  if (!IsVisible()) {
    remarks_.clear();
    kit::Node(this)["txt_Title"].Text(haul.isGift ? kReceived : kBroughtHome);
    if (!haul.isGift) AudioController::Instance().SoundPlay("Sound/unpack", 0.5f);
  }
  // Remarks are joined with a space: "a" and then "b" read "a b".
  if (!haul.remark.empty()) remarks_ += (remarks_.empty() ? "" : " ") + haul.remark;
  OpenWindow();
  kit::Node(this)["Remark_n"].Show(!remarks_.empty()).Text(remarks_);
  kit::Node(this)["CloseBtn"].Hide();
  // Gifts always get new lines, while a hero's haul first goes through AddUp.
  m_getItemCtrl->showItem(haul.isGift ? haul.items : m_getItemCtrl->AddUp(haul.items));
  CallAfter(kUntilOK, Act<&GetItemView::ShowOKBtn>(this));
}

void GetItemView::ShowOKBtn() {
  HOOK(&GetItemView::ShowOKBtn, this);
  kit::Node(this)["CloseBtn"].Show();
}

void GetItemView::Hide() {
  HOOK_OVER(&GetItemView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  // Cancels the lines still to come before Clear empties what they refer to. The pending ShowOKBtn
  // goes too, so the button is shown by hand below.
  CancelCalls();
  m_getItemCtrl->Clear();
  ShowOKBtn();
}

const bool kGetItemExposed = script::Expose<&GetItemCtrl::UiBase>();
TYPES(GetItemView);
LIVE_FIELDS(GetItemView, m_getItemCtrl);
LIVES(InTheMotel, GetItem);

}  // namespace game
