#include "game/battle/hud/HudActions.h"
#include "game/framework/ui/UIPanel.h"
#include "game/offline/Offline.h"
#include "game/offline/talk/TalkComponents.h"

namespace game::offline {
namespace {

constexpr int kCharactersPerLine = 15;

}  // namespace

void PVENPCTalk_OBJ::Begin() {
  if (!talkTxt) MsgCenter::SendMsgEasy(PVENPCTalk::AddGrid, this);
  InitialTalkData();
}

void PVENPCTalk_OBJ::InitialTalkData() {
  HOOK(&PVENPCTalk_OBJ::InitialTalkData, this);
  auto* view = Owner().Get<NPCOfflineView>();
  if (!view) return;
  for (const TalkComponent* moment : Owner().GetAll<TalkComponent>()) moment->Fill(view->talkData);
}

void PVENPCTalk_OBJ::SetTalkText(ui::Text* text, Object* parent) {
  HOOK(&PVENPCTalk_OBJ::SetTalkText, this, text, parent);
  talkTxt = text;
  txtParent = parent;
  ShowLine({});
  isInit = true;
  if (isAutoTalk) StarTalk();
}

void PVENPCTalk_OBJ::ClearNpcTalkObj() {
  HOOK(&PVENPCTalk_OBJ::ClearNpcTalkObj, this);
  if (!talkTxt) return;
  StopShow();
  MsgCenter::SendMsgEasy(PVENPCTalk::CacheGrid, std::exchange(talkTxt, nullptr).Get());
  txtParent = nullptr;
  isInit = isTalkSpace = false;
}

void PVENPCTalk_OBJ::UpdateData(bool isAuto, const Lines& lines) {
  HOOK(script::overload<void(bool, const Lines&)>(&PVENPCTalk_OBJ::UpdateData), this, isAuto, lines);
  StopShow();
  talkList = lines;
  if (isAuto) StarTalk();
}

void PVENPCTalk_OBJ::UpdateData(bool isAuto, TalkType type, const Lines& lines) {
  HOOK(script::overload<void(bool, TalkType, const Lines&)>(&PVENPCTalk_OBJ::UpdateData), this, isAuto, type, lines);
  talkType = type;
  UpdateData(isAuto, lines);
}

void PVENPCTalk_OBJ::UpdateData(bool isAuto, TalkType type, const Lines& lines, float interval, float liftTime) {
  using Timed = void(bool, TalkType, const Lines&, float, float);
  HOOK(script::overload<Timed>(&PVENPCTalk_OBJ::UpdateData), this, isAuto, type, lines, interval, liftTime);
  talkInterval = interval;
  talkLiftTime = liftTime;
  UpdateData(isAuto, type, lines);
}

void PVENPCTalk_OBJ::UpdateData(bool isAuto, TalkType type, const Lines& lines, float interval, float liftTime,
                                Collider* collider) {
  using ByCollider = void(bool, TalkType, const Lines&, float, float, Collider*);
  HOOK(script::overload<ByCollider>(&PVENPCTalk_OBJ::UpdateData), this, isAuto, type, lines, interval, liftTime,
       collider);
  talkCollider = collider;
  UpdateData(isAuto, type, lines, interval, liftTime);
}

void PVENPCTalk_OBJ::UpdateData(bool isAuto, TalkType type, const Lines& lines, float interval, float liftTime,
                                const std::string& triggerName) {
  using ByName = void(bool, TalkType, const Lines&, float, float, const std::string&);
  HOOK(script::overload<ByName>(&PVENPCTalk_OBJ::UpdateData), this, isAuto, type, lines, interval, liftTime,
       triggerName);
  TriggerManName = triggerName;
  UpdateData(isAuto, type, lines, interval, liftTime);
}

void PVENPCTalk_OBJ::StarTalk() {
  HOOK(&PVENPCTalk_OBJ::StarTalk, this);
  if (talkList.empty()) return;
  // A change of language has destroyed the window and its widget.
  if (isInit && !talkTxt) MsgCenter::SendMsgEasy(PVENPCTalk::AddGrid, this);
  isTalk = true;
  liftTime_cacheTime = interval_cacheTime = 0;
  ShowLine(talkList[talkWhich = 0]);
}

void PVENPCTalk_OBJ::StopShow() {
  HOOK(&PVENPCTalk_OBJ::StopShow, this);
  isTalk = false;
  ShowLine({});
}

void PVENPCTalk_OBJ::SetSpace() {
  HOOK(&PVENPCTalk_OBJ::SetSpace, this);
  interval_cacheTime = 0;
  isTalkSpace = true;
  ShowLine({});
}

void PVENPCTalk_OBJ::OnFrame() {
  if (isTalk) Talk();
}

void PVENPCTalk_OBJ::OnLate() {
  if (!isTalk || !txtParent) return;
  txtParent->SetPosition(UIWindows::WorldToCanvasPoint(Owner().Position() + Vec3::Up() * posOffset));
  MakeWayForHero();
}

// The hero may stand behind the bubble. Then the bubble moves aside, and its tail stays with the speaker.
void PVENPCTalk_OBJ::MakeWayForHero() {
  constexpr float kCorner = 28, kSharePerSecond = 10;
  Object* bubble = txtParent->FindChild("Bubble_n");
  Object* tail = bubble ? bubble->FindChild("Tail_n") : nullptr;
  if (!tail) return;
  auto& plate = ui::Rectangle::Of(*bubble);
  aside_ += (WayAside(plate.Size()) - aside_) * std::min(Clock::UnscaledDelta() * kSharePerSecond, 1.0f);
  plate.SetAnchoredPosition({aside_, plate.AnchoredPosition().y});
  const float reach = std::max(plate.Size().x / 2 - kCorner, 0.0f);
  ui::Rectangle::Of(*tail).SetAnchoredPosition({std::clamp(-aside_, -reach, reach), 0});
}

float PVENPCTalk_OBJ::WayAside(Vec2 bubble) const {
  // In canvas units: half the size of the hero with his health, and of the progress bar.
  constexpr Vec2 kHero{60, 80}, kBar{84, 44};
  constexpr float kSway = 12;
  const auto* scene = OffLineScene::Current();
  if (!scene || !scene->playerView) return 0;
  float hero = 0, room = 0;
  const auto keepClear = [&](float height, Vec2 half) {
    const Vec3 point = UIWindows::WorldToCanvasPoint(scene->playerView->Position() + Vec3::Up() * height);
    const Vec3 way = (point - txtParent->Position()) / txtParent->Parent()->WorldScale().x;
    hero = way.x;
    if (std::abs(way.x) <= bubble.x / 2 + half.x && way.y >= -half.y && way.y <= bubble.y + half.y)
      room = std::max(room, bubble.x / 2 + half.x);
  };
  keepClear(1, kHero);
  if (UIWindows::IsVisible(WindowID::RoleCollectBarPanel)) keepClear(kBarOverHead, kBar);
  if (room == 0) return 0;
  const bool toTheLeft = std::abs(hero) > kSway ? hero > 0 : aside_ <= 0;
  return toTheLeft ? hero - room : hero + room;
}

void PVENPCTalk_OBJ::Talk() {
  HOOK(&PVENPCTalk_OBJ::Talk, this);
  if (isTalkSpace) {
    if (interval_cacheTime < talkInterval) {
      interval_cacheTime += Clock::UnscaledDelta();
      return;
    }
    interval_cacheTime = 0;
    isTalkSpace = false;
    if (!GoToNextLine()) return;
  }
  if (liftTime_cacheTime < talkLiftTime) {
    liftTime_cacheTime += Clock::UnscaledDelta();
  } else {
    liftTime_cacheTime = 0;
    SetSpace();
  }
}

// A loop pauses for the length of one line before it begins again.
bool PVENPCTalk_OBJ::GoToNextLine() {
  const int count = int(talkList.size());
  talkWhich = talkType == TalkType::Random ? Random::Range(0, count) : talkWhich + 1;
  if (talkType == TalkType::None) isAutoTalk = false;
  if (talkWhich < count) {
    ShowLine(talkList[talkWhich]);
    return true;
  }
  ShowLine({});
  if (talkType == TalkType::Loop)
    talkWhich = -1;
  else
    isTalk = false;
  return false;
}

void PVENPCTalk_OBJ::ShowLine(const std::string& line) {
  if (!talkTxt) return;
  talkTxt->SetText(CutTextContent(line, kCharactersPerLine));
  ShowByScale(txtParent.Get(), !line.empty());
}

std::string PVENPCTalk_OBJ::CutTextContent(const std::string& content, int cutCount) {
  HOOK(&PVENPCTalk_OBJ::CutTextContent, content, cutCount);
  std::string cut;
  int characters = 0;
  for (const char byte : content) {
    const bool beginsCharacter = (byte & 0xC0) != 0x80;
    if (beginsCharacter && characters++ == cutCount) {
      cut += '\n';
      characters = 1;
    }
    cut += byte;
  }
  return cut;
}

void PVENPCTalk_OBJ::OnTriggerEnter(Collider* other) {
  if (talkCollider == other || (!TriggerManName.empty() && TriggerManName == other->Owner().name)) StarTalk();
}

TYPES(PVENPCTalk_OBJ);

}  // namespace game::offline
