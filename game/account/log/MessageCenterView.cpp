// MessageCenterView is the motel's log: what has been finished and who has come back, the latest on top.
#include "engine/ui/Rectangle.h"
#include "game/account/log/NoticeText.h"
#include "game/data/Model.h"
#include "game/data/depot/ArmInfo.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/NetHandler.h"

namespace game {

class MessageCenterView : public UIPanel {
 public:
  FIELDS(MessageCenterView)

  PanelTables Tables() override;
  void Show() override;
  void FillAnew() override;
  void UpdateContent();
};

class MessageCenterCtrl : public Hookable {
 public:
  FIELDS(MessageCenterCtrl, view)

  explicit MessageCenterCtrl(MessageCenterView* owner) : view(owner) {}

  void Show();
  void CloswWindow();

 private:
  Ref<MessageCenterView> view;
};

NET_HANDLER(OnUpdateMessage, StopWithTip) {
  for (const MessageCenterNet& notice : reply.Get<std::vector<MessageCenterNet>>("messages")) {
    try {
      const NoticeText text = WordNotice(notice);
      model::Messages().AddMessage(notice.id, text.day + "\n" + text.body);
      if (notice.popup != 1) continue;
      Post(BuildMessageLog::ShowString, text.body);
      if (text.isHomecoming) model::Arms().PushMessage(text.body);
    } catch (const std::exception& error) {  // a notice that cannot be worded must not keep the others from being shown
      Log::Warning("notice {} of kind {}: {}", notice.id, notice.messageType, error.what());
    }
  }
}

PanelTables MessageCenterView::Tables() {
  constexpr TxT kNothingYet{23002};
  return {.captions = {{"txt_record", TxT::MessageCenter_Record}, {"txt_Empty", kNothingYet}},
          .clicks = {{"CloseBtn", [this] { MessageCenterCtrl(this).CloswWindow(); }}}};
}

void MessageCenterView::Show() {
  HOOK_OVER(&MessageCenterView::Show, UIPanel::Show, this);
  UIPanel::Show();
  FillAnew();
  UpdateContent();
}

void MessageCenterView::FillAnew() {
  HOOK_OVER(&MessageCenterView::FillAnew, UIPanel::FillAnew, this);
  MessageCenterCtrl(this).Show();
}

void MessageCenterView::UpdateContent() {
  HOOK(&MessageCenterView::UpdateContent, this);
  kit::Node(this)["Content"].As<ui::Rectangle>().SetAnchoredPosition({});
}

void MessageCenterCtrl::Show() {
  HOOK(&MessageCenterCtrl::Show, this);
  std::vector<std::string> texts;
  for (const auto& [id, text] : model::Messages().AllMessage()) texts.push_back(text);
  std::ranges::reverse(texts);
  const kit::Node window(view);
  window["txt_Empty"].Show(texts.empty());
  window["MessageCenterItem_c"].Repeat(texts, [](kit::Node row, const std::string& text) {
    const size_t dayEnds = text.find('\n');
    row["txt_Day"].Text(text.substr(0, dayEnds));
    row["txt_Body"].Text(text.substr(dayEnds + 1));
  });
}

void MessageCenterCtrl::CloswWindow() {
  HOOK(&MessageCenterCtrl::CloswWindow, this);
  view->CloseWindow();
}

TYPES(MessageCenterView, MessageCenterCtrl);
LIVES(InTheMotel, MessageCenterPanel);

}  // namespace game
