#include "game/framework/ui/kit/Arrivals.h"

#include "engine/ui/controls/Cover.h"
#include "engine/ui/controls/WindowFrame.h"
#include "game/core/LevelScene.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/Hearing.h"

namespace game::kit {
namespace {

struct Told {
  Arrival arrival{};
  std::string words{};       // in the message box
  bool wasReplaced = false;  // another message or a question has taken the place of the words
};

struct Hall {
  std::vector<Arrival> waiting;  // in the order in which they came
  std::vector<Told> open;
  std::weak_ptr<DynamicData> session;
  float inView = 0;  // seconds since the yard came into view
};

void Wait(Hall& hall, Arrival arrival) {
  const auto earlier = std::ranges::find(hall.waiting, arrival.id, &Arrival::id);
  if (arrival.id.empty() || earlier == hall.waiting.end())
    hall.waiting.push_back(std::move(arrival));
  else
    *earlier = std::move(arrival);
}

bool IsShown(const Told& told) {
  const WindowID window = told.arrival.window;
  return window == WindowID::MsgTip ? MsgBoxTipView::IsTelling(told.words) : UIWindows::IsVisible(window);
}

void PutBack(Hall& hall) {
  for (const Told& told : std::exchange(hall.open, {})) {
    if (IsShown(told))
      hall.open.push_back(told);
    else
      Wait(hall, told.arrival);
  }
}

// TheHall drops what the next sign-in brings anew as soon as the model of the session has gone.
Hall& TheHall() {
  auto& hall = PerWorld<Hall>();
  const std::shared_ptr<DynamicData> session = GameData::Held();
  if (hall.session.lock() == session) return hall;
  hall.session = session;
  PutBack(hall);
  std::erase_if(hall.waiting, [](const Arrival& arrival) { return arrival.rank != Rank::Notice || arrival.read; });
  return hall;
}

bool IsInTheMotel() {
  switch (LevelScene::Here()) {
    case Doing::Lesson:
    case Doing::Day:
    case Doing::Supper:
    case Doing::Watch:
    case Doing::Morning:
    case Doing::AtThePortal:
      return true;
    default:
      return false;
  }
}

// MayCome says whether this is the time for it. Between the OK of a night's result and the new day, nothing comes
// before the meeting; and once a day has run out, supper comes first.
bool MayCome(Rank rank) {
  const PlayerInfo& player = model::Player();
  switch (LevelScene::Here()) {
    case Doing::Lesson:
      return rank == Rank::Notice;
    case Doing::Supper:
      return true;
    case Doing::Morning:
      return rank == Rank::Night;
    case Doing::Day:
    case Doing::AtThePortal:
      return player.IsDay() || (player.dayType == DayType::Night && rank == Rank::Night);
    default:
      return false;
  }
}

bool IsYardInView() {
  return IsInTheMotel() && UIWindows::IsVisible(WindowID::RoleState) && !UIWindows::IsVisible(kLoadingWindow);
}

// IsFree says whether no window and no question is open. Supper does not count: an arrival may cover it.
bool IsFree() {
  const auto isSupper = [](const UIPanel* window) {
    return window && window->Fix()->UIID == uint16_t(WindowID::NightBeginePanel);
  };
  const auto isInTheWay = [&](const Ref<ui::WindowFrame>& frame) {
    const UIPanel* window = WindowOf(*frame);
    const bool isHud = window && window->Fix()->UIType == WindowType::Fixed;
    return !isSupper(window) && (!isHud || frame->CanBeLeft());
  };
  const ui::Cover* cover = HighestCover();
  return !MsgBoxTipView::IsUp() && (!cover || isSupper(cover->Owner().GetAbove<UIPanel>())) &&
         std::ranges::none_of(OpenFrames(), isInTheWay);
}

void Open(Hall& hall, Arrival arrival) {
  Told told{std::move(arrival)};
  if (told.arrival.passing) told.arrival.passing();
  if (told.arrival.window == WindowID::MsgTip) {
    if (told.arrival.words) told.words = told.arrival.words();
    if (told.words.empty()) return told.arrival.read ? told.arrival.read() : void();
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, told.words);
  } else if (told.arrival.open) {
    told.arrival.open();
  } else {
    UIWindows::OpenWindow(told.arrival.window);
  }
  if (!IsShown(told)) return Log::Warning("what has come up at home could not be shown: {}", told.arrival.id);
  hall.open.push_back(std::move(told));
}

// TakeRead sends the receipts of what the player has closed. What has been replaced in the message box is told again.
void TakeRead(Hall& hall) {
  for (Told& told : std::exchange(hall.open, {})) {
    const bool isShown = IsShown(told);
    const bool isReplaced = !isShown && !told.words.empty() && MsgBoxTipView::IsUp();
    told.wasReplaced = !isShown && (told.wasReplaced || isReplaced);
    if (isShown || isReplaced) {
      hall.open.push_back(std::move(told));
    } else if (told.wasReplaced) {
      Wait(hall, std::move(told.arrival));
    } else if (told.arrival.read) {
      told.arrival.read();
    }
  }
}

Arrival Take(Hall& hall, std::vector<Arrival>::iterator place) {
  Arrival arrival = std::move(*place);
  hall.waiting.erase(place);
  return arrival;
}

// OpenNext opens the first one, and with a list all that the same window can list. If the player or a script has opened
// the window of one that waits, that one is being read.
void OpenNext(Hall& hall) {
  const auto isOpen = [](const Arrival& arrival) {
    return arrival.window != WindowID::MsgTip && !arrival.isList && UIWindows::IsVisible(arrival.window);
  };
  if (const auto found = std::ranges::find_if(hall.waiting, isOpen); found != hall.waiting.end())
    return hall.open.push_back({Take(hall, found)});
  const auto next = std::ranges::min_element(hall.waiting, {}, &Arrival::rank);
  if (next == hall.waiting.end() || !MayCome(next->rank) || (next->isReady && !next->isReady())) return;
  if (next->window == WindowID::MsgTip) UIWindows::CloseWindowsAbout(kOnlyThatItHasEnded);
  if (!IsFree()) return;
  const Arrival first = Take(hall, next);
  Open(hall, first);
  const auto isOfTheList = [&](const Arrival& other) { return other.isList && other.window == first.window; };
  while (first.isList) {
    const auto more = std::ranges::find_if(hall.waiting, isOfTheList);
    if (more == hall.waiting.end()) return;
    Open(hall, Take(hall, more));
  }
}

}  // namespace

void Arrivals::HandIn(Arrival arrival) {
  Hall& hall = TheHall();
  const auto takesIt = [&](const Told& told) { return told.arrival.window == arrival.window && IsShown(told); };
  if (arrival.isList && std::ranges::any_of(hall.open, takesIt))
    Open(hall, std::move(arrival));
  else
    Wait(hall, std::move(arrival));
}

void Arrivals::OpenNow(Arrival arrival) {
  Hall& hall = TheHall();
  std::erase_if(hall.waiting, [&](const Arrival& other) { return other.id == arrival.id; });
  Open(hall, std::move(arrival));
}

bool Arrivals::AreDue() {
  const Hall& hall = TheHall();
  return !hall.open.empty() || std::ranges::any_of(hall.waiting, [](const Arrival& arrival) {
    return MayCome(arrival.rank) && (!arrival.holds || arrival.holds());
  });
}

bool Arrivals::AwaitsResult() {
  HOOK_AS("Arrivals.AwaitsResult", &Arrivals::AwaitsResult);
  const auto isResult = [](const Arrival& arrival) { return arrival.rank == Rank::Night; };
  const Hall& hall = TheHall();
  return std::ranges::any_of(hall.waiting, isResult) || std::ranges::any_of(hall.open, isResult, &Told::arrival);
}

void Arrivals::PutBack() {
  kit::PutBack(TheHall());
}

void MindArrivals() {
  constexpr float kSecondsToLookAround = 0.3f;
  if (!GameData::HasModel()) return;  // While the game starts, the tables that a model needs are not there yet.
  Hall& hall = TheHall();
  if (!IsInTheMotel())
    PutBack(hall);
  else if (UIWindows::IsVisible(WindowID::RoleState))  // if not, a change of language builds all windows anew
    TakeRead(hall);
  std::erase_if(hall.waiting, [](const Arrival& arrival) { return arrival.holds && !arrival.holds(); });
  hall.inView = IsYardInView() ? hall.inView + Clock::UnscaledDelta() : 0;
  if (hall.inView >= kSecondsToLookAround && hall.open.empty() && !hall.waiting.empty()) OpenNext(hall);
}

}  // namespace game::kit
