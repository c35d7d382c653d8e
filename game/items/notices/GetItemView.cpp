// A list of things just received, line after line. Only scripts open it.
#include "engine/ui/Widgets.h"
#include "game/base/hud/InfoText.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class GetItemView : public UIPanel {
 public:
  int itemCont = 0;  // lines begun since it opened
  FIELDS(GetItemView, itemCont)

  void showItem(const std::vector<ItemInfo>& received);
  void ShowOKBtn();

  PanelTables Tables() override;
  void OnCreated() override;
  void Hide() override;

 private:
  void AddLine(const ItemInfo& item);

  int lines_ = 0;
};

PanelTables GetItemView::Tables() {
  constexpr TxT kReceived{13017};
  return {.captions = {{"txt_Title", kReceived}, {"txt_OK", TxT::panel_confirm}},
          .clicks = {{"CloseBtn", [this] { SendMsgEasy(UIGetItem::Hide); }}}};
}

void GetItemView::OnCreated() {
  On<&GetItemView::showItem>(UIGetItem::Show);
  On<&UIPanel::OpenWindow>(UIGetItem::Show);
  On<&UIPanel::CloseWindow>(UIGetItem::Hide);
}

void GetItemView::showItem(const std::vector<ItemInfo>& received) {
  HOOK(&GetItemView::showItem, this, received);
  constexpr float kBetweenLines = 0.1f, kUntilOK = 1;
  OpenWindow();
  kit::Node(this)["CloseBtn"].Hide();
  for (const ItemInfo& item : received) CallAfter(kBetweenLines * float(itemCont++), [this, item] { AddLine(item); });
  CallAfter(kUntilOK, Act<&GetItemView::ShowOKBtn>(this));
}

void GetItemView::AddLine(const ItemInfo& item) {
  const std::vector<kit::Node> lines = kit::Node(this)["Content_c/Line"].Copies(++lines_);
  if (!lines.empty()) lines.back()["InfoText_GetItem"].As<InfoText>().InitItem(item);
}

void GetItemView::ShowOKBtn() {
  HOOK(&GetItemView::ShowOKBtn, this);
  kit::Node(this)["CloseBtn"].Show();
}

void GetItemView::Hide() {
  HOOK_OVER(&GetItemView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  CancelCalls();
  itemCont = lines_ = 0;
  kit::Node(this)["Content_c/Line"].Copies(0);
  ShowOKBtn();
}

TYPES(GetItemView);

}  // namespace game
