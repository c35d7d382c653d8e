// BuildOpinionView sends a free note to the developers, over HTTP to the feedback service.
#include "engine/core/Json.h"
#include "engine/http/Http.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/events/Surprise.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/Typed.h"
#include "game/net/AppConfig.h"
#include "game/update/channels/ChannelManager.h"

namespace game {
class BuildOpinionView : public UIPanel {
 public:
  bool simpleModel = false;  // the window stands in a scene, and sets itself up
  Dictionary<std::string, std::string> sendData;
  FIELDS(BuildOpinionView, simpleModel, sendData)

  PanelTables Tables() override;
  void Initial() override;
  void OnCreated() override;
  void OnStarted() override;
  void Show() override;

  void Send();
  void Leave();

 private:
  ui::InputField& Input() const { return kit::Node(this)["InputField"].As<ui::InputField>(); }
  Routine PostForm();
  void TakeAnswer(const HttpRequest& answer);
};

PanelTables BuildOpinionView::Tables() {
  return {.captions = {{"txt_Send", TxT::chat_confirm},
                       {"txt_SendToDeveloper", TxT::chat_developer},
                       {"txt_Placeholder", TxT::chat_suggest}},
          .clicks = {{"SendButton", [this] { Send(); }}, {"CloseButton", [this] { Leave(); }}}};
}

void BuildOpinionView::Initial() {
  HOOK_OVER(&BuildOpinionView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  const AppConfig& config = AppConfig::Current();
  const ChannelManager& build = ChannelManager::Instance();
  sendData.Set("appID", config.appID);
  sendData.Set("channelID", std::to_string(int(config.channelID)));
  sendData.Set("loginChannelID", std::to_string(int(config.loginChannelID)));
  sendData.Set("appVersion", build.appVersion);
  sendData.Set("resVersion", build.resVersion);
  sendData.Set("userID", model::Player().userID);
  sendData.Set("nickname", model::Player().nickName);
  sendData.Set("message", "");
  kit::KeepWhatIsTyped(Input(), "note");
}

void BuildOpinionView::OnCreated() {
  On<&UIPanel::OpenWindow>(BuildOpinion::Show);
  On<&BuildOpinionView::Leave>(BuildOpinion::Hide);
}

void BuildOpinionView::OnStarted() {
  if (simpleModel) Initial();
}

void BuildOpinionView::Show() {
  HOOK_OVER(&BuildOpinionView::Show, UIPanel::Show, this);
  UIPanel::Show();
  Input().BeginEditing();
}

void BuildOpinionView::Send() {
  HOOK(&BuildOpinionView::Send, this);
  constexpr TxT kIsEmpty{1479};
  if (Input().GetText().empty()) return kit::Tell(kIsEmpty);
  Run(PostForm());
}

Routine BuildOpinionView::PostForm() {
  sendData.Set("message", Input().GetText());
  sendData.Set("nickname", model::Player().nickName);
  Http::Form form;
  for (const auto& [key, value] : sendData) form.emplace_back(key, value);
  kit::Node(this)["SendButton"].Enable(false);
  const auto answer = PerWorld<Http>().PostForm(AppConfig::Current().urlFeedback, form);
  AWAIT(answer);
  const ui::CausedByPlayer answering(true);
  kit::Node(this)["SendButton"].Enable(true);
  TakeAnswer(*answer);
}

void BuildOpinionView::TakeAnswer(const HttpRequest& answer) {
  constexpr TxT kNotSent{1478}, kNotAccepted{1480}, kThanks{1481}, kServerError{500};
  constexpr int kOk = 200;
  if (!answer.Error().empty()) return kit::Tell(kNotSent);
  if (answer.StatusCode() != kOk) {
    Log::Warning("the feedback service answered {}", answer.StatusCode());
    return kit::Tell(kServerError);
  }
  const auto body = JsonObject::TryParse(answer.Body());
  if (!body || body->Get<int>("status") != kOk) return kit::Tell(kNotAccepted);
  kit::Tell(kThanks);
  Leave();
}

void BuildOpinionView::Leave() {
  HOOK(&BuildOpinionView::Leave, this);
  Input().SetText("");
  CloseWindow();
}

TYPES(BuildOpinionView);
LIVES(InTheMotel, BuildOpinion);

}  // namespace game
