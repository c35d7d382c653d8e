// ChatView is the chat: in the motel with all players, in a match with the players in its room.
#include "engine/animation/Tweens.h"
#include "engine/core/Strings.h"
#include "engine/relay/RelayClient.h"
#include "engine/scene/Pool.h"
#include "engine/socket/SocketClient.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/rules/Names.h"
#include "game/data/social/MessageCenterInfo.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Aside.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/Typed.h"
#include "game/net/AppConfig.h"
#include "game/net/NetClient.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/NeighbourRequests.h"

namespace game {
namespace {

constexpr float kScrolls = 0.1f;  // seconds

}  // namespace

class ChatItem : public Component {
 public:
  FIELDS(ChatItem)

  void InitData(const std::string& name, const std::string& text);
};

class ChatView : public UIPanel {
 public:
  std::string channel = kGlobalChannel;
  std::string roomName;  // the match's room
  bool isPVP = false, isJoinGlobal = false;
  FIELDS(ChatView, channel, roomName, isPVP, isJoinGlobal)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Show() override;
  void Delete() override;
  void OnFrame() override;

  void ConnectCallback();
  void JoinCallback(const std::string& name);
  void LeaveCallback(const std::string& name);
  void SendCallback();

  void UpdateChat();
  void AddMessage(const JsonObject& line);
  Routine UpdateContent();

 private:
  void Open();
  void Remove();
  void StandAside() const;
  void RiseAbove(WindowID other);
  ui::InputField& Line() const { return kit::Node(this)["InputField"].As<ui::InputField>(); }
  bool ReadsFurtherUp() const;
  // A line that waited is sent only while the text field is still being edited. Otherwise the player may be fighting,
  // and SendCallback would put the keys back into the field.
  void SendNext() {
    if (IsVisible() && Line().IsEditing()) SendCallback();
  }
  void LeaveRoom() { LeaveCallback(std::exchange(roomName, "")); }
  void ComeBack() {
    if (channel != kGlobalChannel) JoinCallback(channel);
  }
  void OnJoin(JsonObject reply) { Log::Info("Join Channel: {}", reply.Get<std::string>("channel")); }
  void OnLeave(JsonObject reply) { Log::Info("Leave Channel: {}", reply.Get<std::string>("channel")); }

  engine::Pool<ChatItem> lines_;
  std::string next_;  // to be sent once the last line has been answered
  bool isUpdatePending_ = false;
  double nextLook_ = 0;      // when to look next whether the chat is connected
  double scrollsUntil_ = 0;  // until then the list scrolls to the newest line, wherever the player reads
};

void ChatItem::InitData(const std::string& name, const std::string& text) {
  HOOK(&ChatItem::InitData, this, name, text);
  kit::Node(this)["txt_Name"].Text(name);
  kit::Node(this)["txt_ChatText"].Text(text);
}

PanelTables ChatView::Tables() {
  constexpr TxT kChat{24001}, kSend{24002}, kNoMessages{24005};
  const Action<> close = Act<&UIPanel::CloseWindow>(this);
  const auto send = [this] {
    SendCallback();
    Line().BeginEditing();  // also if there is nothing to send yet
  };
  return {.captions = {{"txt_Title", kChat},
                       {"txt_Placeholder", TxT::chat_capion},
                       {"txt_Send", kSend},
                       {"txt_Empty", kNoMessages}},
          .clicks = {{"CloseBtn", close}, {"ButtonSend", send}}};
}

void ChatView::OnCreated() {
  On<&UIPanel::CloseWindow>(UIChat::Hide);
  On<&ChatView::Open>(UIChat::Show);
  On<&ChatView::Remove>(UIChat::Delet);
  On<&ChatView::UpdateChat>(UIChat::OnChat);
  On<&ChatView::OnJoin>(UIChat::OnJoin);
  On<&ChatView::OnLeave>(UIChat::OnLeave);
  On<&ChatView::ComeBack>(ChatLine::IsOpen);
}

void ChatView::Initial() {
  HOOK_OVER(&ChatView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  AddInputSubmitEnterLisenter("InputField", {this, [this](const std::string&) { SendCallback(); }});
  kit::KeepWhatIsTyped(Line(), "chat");
  isPVP = IDExtensions::IsPVP(GameSceneID(LevelScene::id()));
  if (isPVP) StandAside();
  lines_ = engine::Pool<ChatItem>(kit::Node(this)["Chat"].Hide().Get());
  if (!isPVP) return ConnectCallback();
  const auto& relay = PerWorld<RelayClient>();
  if (relay.IsInRoom()) roomName = relay.Room().name;
  JoinCallback(roomName);
}

// A match goes on behind the chat. So the window dims nothing, and its buttons do not answer the keys of the fight.
void ChatView::StandAside() const {
  const kit::Node window(this);
  constexpr Vec2 kSize{580, 500};
  constexpr float kNames = 140;
  window["Shade_n"].Hide();
  auto& frame = window["Frame_n"].As<ui::Rectangle>();
  kit::LayBesideFight(frame);
  frame.SetSize(kSize);
  window["Chat/txt_Name"].As<ui::Rectangle>().width = kNames;
  window["ButtonSend"].Style("Button");
}

void ChatView::RiseAbove(WindowID other) {
  const auto* panel = dynamic_cast<const UIPanel*>(UIWindows::Loaded(other));
  const int height = panel ? panel->Owner().SiblingIndex() : 0;
  if (Owner().SiblingIndex() < height) Owner().SetSiblingIndex(height);
}

void ChatView::Delete() {
  HOOK_OVER(&ChatView::Delete, UIPanel::Delete, this);
  LeaveRoom();
  UIPanel::Delete();
}

void ChatView::Remove() {
  UIWindows::DeleteWindow(WindowID::Chat);
}

// OnFrame restores a lost connection, so that a player who only reads gets the others' lines again without writing.
void ChatView::OnFrame() {
  constexpr double kBetweenLooks = 3;  // seconds
  if (!IsVisible() || Clock::RealTime() < nextLook_) return;
  nextLook_ = Clock::RealTime() + kBetweenLooks;
  if (NetClient::GetInstance(NetClientType::GameServer).IsLogined()) ConnectCallback();
}

void ChatView::Open() {
  if (!isPVP) ConnectCallback();
  isJoinGlobal |= !isPVP;
  OpenWindow();
}

void ChatView::Show() {
  HOOK_OVER(&ChatView::Show, UIPanel::Show, this);
  UIPanel::Show();
  if (isPVP) RiseAbove(WindowID::RoleOtherRoleTipPanel);  // the arrows of that panel run along the edge of the screen
  scrollsUntil_ = Clock::RealTime() + 2 * kScrolls;       // wherever the player was reading
  UpdateChat();
  Line().BeginEditing();
}

void ChatView::ConnectCallback() {
  HOOK(&ChatView::ConnectCallback, this);
  const AppConfig& config = AppConfig::Current();
  if (config.chatHost.empty()) return;
  if (NetClient::IsHaveConnection(NetClientType::Chat) &&
      NetClient::GetInstance(NetClientType::Chat).Status() == SocketState::Connected)
    return;
  JsonObject user;
  user.Add("userID", model::Login().UserID);
  NetClient::GetInstance(NetClientType::GateChat, "OnChatNetStateChanged")
      .Connect(config.chatHost, config.chatPort, user, "OnChatNetHandshake");
}

void ChatView::JoinCallback(const std::string& name) {
  HOOK(&ChatView::JoinCallback, this, name);
  channel = name;
  if (!name.empty()) JoinChatRequest{.channel = name}.Request();
}

void ChatView::LeaveCallback(const std::string& name) {
  HOOK(&ChatView::LeaveCallback, this, name);
  if (!name.empty()) LeaveChatRequest{.channel = name}.Request();
}

// The line appears in the list when the server sends it back. A line that could not be sent stays in the text field or
// returns there.
void ChatView::SendCallback() {
  HOOK(&ChatView::SendCallback, this);
  auto& field = Line();
  const std::string message(Trim(field.GetText()));
  // A player who presses Enter twice in the motel can go on writing.
  if (rules::IsBlank(message)) return isPVP ? void() : field.BeginEditing();
  if (channel.empty()) channel = kGlobalChannel;
  // On a new connection the chat's server does not know the player's channel.
  if (!NetClient::GetInstance(NetClientType::Chat).IsLogined()) ComeBack();
  const SendChatRequest request{.type = channel == kGlobalChannel ? 0 : 1, .channel = channel, .message = message};
  const auto answered = [this, &field, message](const NetMessage& outcome) {
    if (!outcome.OK() && field.GetText().empty()) field.SetText(message);
    const std::string next = std::exchange(next_, "");
    if (outcome.OK() && !next.empty() && next == Trim(field.GetText())) CallAfter(0, [this] { SendNext(); });
  };
  Object* button = kit::Node(this)["ButtonSend"].Get();
  if (RequestLock::IsLocked(button)) {
    next_ = message;
  } else if (RequestLock::Send(button, request, answered)) {
    constexpr double kForTheAnswer = 3;
    scrollsUntil_ = Clock::RealTime() + kForTheAnswer;  // the player wants to see the line that was just sent
    field.SetText("");
  }
  field.BeginEditing();
}

void ChatView::UpdateChat() {
  HOOK(&ChatView::UpdateChat, this);
  if (!IsVisible()) return;
  model::Messages().MarkRead(channel);
  const bool staysThere = ReadsFurtherUp();
  lines_.GiveBackAll();
  for (const JsonObject& line : model::Messages().logMessage.Values()) AddMessage(line);
  kit::Node(this)["txt_Empty"].Show(lines_.CountInUse() == 0);
  if (!staysThere && !std::exchange(isUpdatePending_, true)) Run(UpdateContent());
}

bool ChatView::ReadsFurtherUp() const {
  constexpr float kALine = 40;
  auto& view = kit::Node(this)["Scroll View"].As<ui::ScrollView>();
  const float hidden = view.content->Size().y - view.Box().Size().y;
  return Clock::RealTime() > scrollsUntil_ && hidden > 0 && view.NormalizedPosition().y * hidden > kALine;
}

// AddMessage skips lines of other channels.
void ChatView::AddMessage(const JsonObject& line) {
  HOOK(&ChatView::AddMessage, this, line);
  if (line.Get<std::string>("channel") != channel) return;
  Object* list = kit::Node(this)["Chat"].Get()->Parent();
  lines_.Take(list).item.InitData(line.Get<std::string>("from.nickname"), line.Get<std::string>("message"));
}

// UpdateContent scrolls to the newest line, one frame later, when the new lines have their places.
Routine ChatView::UpdateContent() {
  HOOK_ROUTINE(&ChatView::UpdateContent, this);
  AWAIT(NextFrame());
  isUpdatePending_ = false;
  scrollsUntil_ = Clock::RealTime() + 2 * kScrolls;
  auto& view = kit::Node(this)["Scroll View"].As<ui::ScrollView>();
  tween::Value(
      view, [&view] { return view.NormalizedPosition().y; },
      [&view](float y) {
        view.SetNormalizedPosition({0, y});
      },
      0.f, kScrolls);
}

TYPES(ChatView, ChatItem);
LIVES(InTheMotel, Chat);

}  // namespace game
