#include "tests/game/monkey/Monkey.h"

#include <thread>

#include "engine/core/Device.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/relay/RelayClient.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/Surprise.h"
#include "game/app/SceneHelper.h"
#include "game/base/heroes/Departure.h"
#include "game/base/scene/BuildScene.h"
#include "game/base/yard/BuildCell.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/local/PrefSetting.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/input/KeyInput.h"
#include "game/input/camera/ViewHeading.h"
#include "game/menus/KeyBind.h"
#include "game/net/NetClient.h"
#include "game/offline/Offline.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/Effect.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using ui::Player;

double NumberFrom(const char* variable, double usual) {
  const char* text = std::getenv(variable);
  return text ? std::atof(text) : usual;
}

Routine SwitchLanguage(LANG language) {
  AWAIT(PrefSetting::PS().L_Main_Reset(language));
  StaticData::Current().ResetLang();
  UIWindows::ReloadUI();
}

// MiddleOf takes the object itself, because rows of a list share their names.
Vec2 MiddleOf(const Object& widget) {
  return widget.GetBelow<ui::Rectangle>()->ScreenArea().Center();
}

// OpenFrames includes the scripts' notices, because Escape may close one of them.
std::vector<const ui::WindowFrame*> OpenFrames() {
  std::vector<const ui::WindowFrame*> open;
  for (const ui::WindowFrame* frame : ui::WindowFrame::All())
    if (frame->IsOpen()) open.push_back(frame);
  return open;
}

// EndsWithTheTyping is true for a window that Escape closes together with the typing, such as the chat.
bool EndsWithTheTyping(const ui::WindowFrame& frame) {
  const Object* selected = PerWorld<ui::EventSystem>().Selected();
  const auto* field = selected ? selected->Get<ui::InputField>() : nullptr;
  return field && field->leavesWithWindow && selected->IsInside(frame.Owner());
}

// Surroundings holds the place of the player's figure, and what the figure could walk to.
struct Surroundings {
  std::optional<Vec3> place;
  std::vector<Vec3> sights;

  Surroundings() {
    if (const auto* motel = LevelScene::Scene<BuildScene>(); motel && motel->oldMan) {
      place = motel->oldMan->Position();
      for (const BuildCell* cell : World::Current().FindAllByType<BuildCell>())
        sights.push_back(cell->Owner().Position() + Vec3{0, 0, float(cell->depth.x) - 0.8f});
    }
    if (const auto* stop = offline::OffLineScene::Current(); stop && stop->playerView) {
      place = stop->playerView->Position();
      for (const Ref<Object>& box : stop->goods)
        if (box) sights.push_back(box->Position());
      for (const auto* door : World::Current().FindAllByType<offline::SearchDoorObj>())
        sights.push_back(door->Owner().Position());
    }
  }
};

}  // namespace

const std::vector<Monkey::Deed> Monkey::kDeeds = {
    {300, "clicks", &Monkey::Click},
    {int(NumberFrom("MONKEY_CURIOSITY", 10)), "wonders what a button does", &Monkey::TryButton},
    {40, "clicks twice", &Monkey::ClickTwice},
    {40, "clicks two at once", &Monkey::ClickTwoAtOnce},
    {60, "clicks anywhere", &Monkey::ClickAnywhere},
    {40, "drags", &Monkey::Drag},
    {20, "turns the wheel", &Monkey::TurnWheel},
    {80, "presses a key", &Monkey::PressKey},
    {80, "presses Escape", &Monkey::PressEscape},
    {60, "holds keys", &Monkey::HoldKeys},
    {80, "walks to something", &Monkey::WalkToSomething},
    {20, "types", &Monkey::Type},
    {6, "resizes the window", &Monkey::Resize},
    {4, "changes the language", &Monkey::ChangeLanguage},
    {6, "looks away", &Monkey::LookAway},
    {6, "has a slow machine", &Monkey::Stall},
    {4, "loses the line", &Monkey::CutLine},
    {int(NumberFrom("MONKEY_BAD_LINE", 4)), "has a bad line", &Monkey::SpoilLine},
    {4, "has a slow line", &Monkey::SlowLine},
    {4, "waits for hours", &Monkey::SkipHours},
    {2, "starts anew", &Monkey::Restart},
};

Monkey::Monkey() {
  seed_ = uint32_t(NumberFrom("MONKEY_SEED", seed_));
  duration_ = NumberFrom("MONKEY_SECONDS", duration_);
  chance_.seed(seed_);
  Random::Seed(seed_);
  servers.reset();
  servers.reset(new services::Services({.home = home,
                                        .content = content,
                                        .speed = 0,
                                        .seed = seed_,
                                        .firstMotel = "GrownMotel",
                                        .matches = {.tick = std::chrono::milliseconds(int(66 / kMatchPace)),
                                                    .company = std::chrono::milliseconds(500)}}));
  StartNewPlayer();
}

// StartNewPlayer starts a new player: often with all that is needed to get things done, and at times with nothing at
// all, so that the windows must say what is missing.
void Monkey::StartNewPlayer() {
  ++player_;
  Restart();
  const int luck = Below(4);
  if (luck == 0) return;
  OnServer([luck](services::Player& player) {
    BusyMotel::AddWorkshops(player);
    if (luck == 1) {
      player.account.resource = {.hope = 1, .hopeMax = 1};
      player.account.items.clear();
      return;
    }
    for (const auto& resource : {services::Food(500), services::Water(500), services::Fuel(500), services::Pb(5000)})
      player.Give(resource);
    for (const ItemType type : {ItemType::RawMaterial, ItemType::Components})
      for (int id = 1001; id <= 1005; ++id) player.Give({type, id, 300});
  });
  Restart();
}

void Monkey::Tell(const std::string& what) {
  fmt::print("[monkey {}, {:.1f} s, {}] {}\n", seed_, played_, LevelScene::id(), what);
  std::fflush(stdout);
}

// ---- Time

void Monkey::Live(double seconds) {
  constexpr double kFrames[] = {1.0 / 60, 1.0 / 30, 1.0 / 15};
  const double frame = OneOf(kFrames);
  for (double passed = 0; passed < seconds; passed += frame) {
    RunFrames(1, frame);
    played_ += frame;
    owed_ += frame;
    if (owed_ >= 1) {
      servers->SkipTime(int(owed_));
      owed_ -= int(owed_);
    }
    if (patient_) AwaitAnswers();
    if (PerWorld<RelayClient>().IsConnected())
      std::this_thread::sleep_for(std::chrono::duration<double>(frame / kMatchPace));
  }
}

void Monkey::AwaitAnswers() {
  constexpr std::chrono::microseconds kNap(200);
  constexpr int kPatience = 5000;  // naps
  if (!NetClient::IsHaveConnection(NetClientType::GameServer)) return;
  NetClient& line = NetClient::GetInstance(NetClientType::GameServer);
  if (line.WaitingCount() == 0) return;
  for (int naps = 0; naps < kPatience && line.WaitingCount() > 0; ++naps) std::this_thread::sleep_for(kNap);
  std::this_thread::sleep_for(5 * kNap);  // for the pushes that follow
}

// ---- The player's deeds

// SomethingToClick looks at a few widgets and takes the one that has been clicked least.
Object* Monkey::SomethingToClick() {
  constexpr int kLooks = 12, kChoice = 4;
  std::vector<Object*> shown;
  for (const ui::Control* control : world.FindAllByType<ui::Control>())
    if (control->IsRunning() && control->IsInteractable() && ui::IsShown(control->Owner()))
      shown.push_back(&control->Owner());
  std::map<int, Object*> choice;  // by the number of clicks so far
  for (int looks = 0; looks < kLooks && !shown.empty() && choice.size() < kChoice; ++looks) {
    Object* object = OneOf(shown);
    if (Player::ObstacleTo(*object).empty()) choice[clicks_[object->Path()]] = object;
  }
  if (choice.empty()) return nullptr;
  Object* object = choice.begin()->second;
  ++clicks_[object->Path()];
  return object;
}

Vec2 Monkey::SomePoint() {
  return {Share() * ui::ScreenSize().x, Share() * ui::ScreenSize().y};
}

Key Monkey::SomeKey() {
  constexpr KeyBtn kButtons[] = {
      KeyBtn::Up,         KeyBtn::Down,       KeyBtn::Right,     KeyBtn::Left,    KeyBtn::Touch,     KeyBtn::Touch,
      KeyBtn::Touch,      KeyBtn::Squat,      KeyBtn::Sprint,    KeyBtn::Defense, KeyBtn::Thump,     KeyBtn::Flip,
      KeyBtn::Throw,      KeyBtn::Bag,        KeyBtn::Menu,      KeyBtn::Info,    KeyBtn::UseCastHp, KeyBtn::UseCastVit,
      KeyBtn::UseMolotov, KeyBtn::UseBandage, KeyBtn::GetAllList};
  Key key = Key::None;
  if (Below(4) > 0 && KeyInput::LookBtn(OneOf(kButtons), key)) return key;
  while (key == Key::None || std::isdigit(EnumName(key).at(0))) key = Key(Below(kKeyCount));
  return key;
}

void Monkey::Click() {
  Object* object = SomethingToClick();
  if (!object) return ClickAnywhere();
  Tell("… " + object->Path());
  Player::ClickAt(MiddleOf(*object));
}

// TryButton reports a button only when it has done nothing twice. Once may be chance: a hero was already on the way,
// for example.
void Monkey::TryButton() {
  // These may do nothing: lists and values at their end, in order or at their default; faces of heroes who are speaking
  // already; the chat's Send without any text; the way out that is still overgrown; the map's pins while the car
  // drives; a match's rules, which only change their words before they close; and a weapon's card, which also closes by
  // itself.
  constexpr const char* kMayDoNothing[] = {"Digits_n",  "Placing_n",     "SortBtn",          "btn_Default",
                                           "Faces_n",   "ButtonSend",    "BackOriginPosBtn", "Pins_n",
                                           "GamePlay/", "WeaponStateBtn"};
  Live(0.5);  // new windows ignore presses for a moment
  const Object* object = SomethingToClick();
  auto* control = object ? object->Get<ui::Control>() : nullptr;
  if (!control || !PromisesAnEffect(*control)) return;
  const std::string path = object->Path();
  Tell("… " + path);
  const auto live = [this] {
    Live(0.1);
    AwaitAnswers();
  };
  if (HasEffect(*control, live)) return;
  Tell("nothing happens");
  if (std::ranges::any_of(kMayDoNothing, [&](auto part) { return path.find(part) != path.npos; })) return;
  if (++idle_[path] == 2) ADD_FAILURE() << "seed " << seed_ << ", " << played_ << " s: " << path << " does nothing";
}

void Monkey::ClickTwice() {
  const Object* object = SomethingToClick();
  if (!object) return;
  Tell("… " + object->Path());
  const Vec2 point = MiddleOf(*object);
  Player::ClickAt(point);
  Player::ClickAt(point);
}

// ClickTwoAtOnce clicks two widgets within one frame.
void Monkey::ClickTwoAtOnce() {
  for (int time = 0; time < 2; ++time) {
    const Object* object = SomethingToClick();
    if (!object) return;
    Tell("… " + object->Path());
    Input::FeedPointer(MiddleOf(*object));
    Input::FeedKey(Key::Mouse0, true);
    Input::FeedKey(Key::Mouse0, false);
  }
}

void Monkey::ClickAnywhere() {
  const Vec2 point = SomePoint();
  Tell(fmt::format("… {:.0f} {:.0f}", point.x, point.y));
  Player::ClickAt(point);
}

void Monkey::Drag() {
  const Object* object = SomethingToClick();
  const Vec2 from = object ? MiddleOf(*object) : SomePoint();
  if (object) Tell("… " + object->Path());
  Player::Drag(from, SomePoint());
}

void Monkey::TurnWheel() {
  Player::MoveTo(SomePoint());
  Input::FeedWheel({0, float(Below(21) - 10)});
}

void Monkey::PressKey() {
  const Key key = SomeKey();
  Tell(fmt::format("… {}", EnumName(key)));
  Player::Press(key);
}

std::vector<Monkey::OpenWindow> Monkey::OpenWindows() {
  std::vector<OpenWindow> open;
  for (const ui::WindowFrame* frame : ui::WindowFrame::All()) {
    const auto* window = frame->Owner().GetAbove<UIPanel>();
    if (!window || !frame->IsOpen() || !UIWindows::IsVisible(WindowID(window->Fix()->UIID))) continue;
    const Object* hit = PerWorld<ui::Canvases>().HitAt(frame->Box().ScreenArea().Center());
    const bool isInADoorway = hit && hit->name == "BlackImage";  // this black screen goes in a moment
    const bool isCovered = hit && hit->GetAbove<UIPanel>() != window && !isInADoorway;
    open.push_back(
        {WindowID(window->Fix()->UIID), frame->CanBeLeft(), EndsWithTheTyping(*frame), isCovered ? hit->Path() : ""});
  }
  return open;
}

// Calls returns the open windows that close all others as they open: supper, and a match's summary.
std::vector<WindowID> Monkey::Calls() {
  std::vector<WindowID> calls{WindowID::NightBeginePanel, WindowID::SettleAccounts};
  std::erase_if(calls, [](WindowID call) { return !UIWindows::IsVisible(call); });
  return calls;
}

// LookBeforeEscape and LookAfterEscape run just before Escape is handled and just after, because messages of a match or
// the servers may open and close windows in the very same frame.
void Monkey::LookBeforeEscape() {
  if (!Input::WentDown(Key::Escape)) return;
  seen_ = {.scene = LevelScene::id(),
           .isTyping = PerWorld<ui::EventSystem>().IsTyping() ||
                       std::ranges::any_of(world.FindAllByType<KeyBind>(), [](auto* row) { return row->reassin != 0; }),
           .isMenuOpen = UIWindows::IsVisible(WindowID::Menu_Main),
           .calls = Calls(),
           .windows = OpenWindows(),
           .frames = OpenFrames()};
  seen_.hasSurprise = std::ranges::any_of(
      seen_.frames, [](const ui::WindowFrame* frame) { return ui::IgnoresPresses(&frame->Owner()); });
  isLooking_ = true;
}

void Monkey::LookAfterEscape() {
  if (std::exchange(isLooking_, false)) seen_.hasChanged = seen_.frames != OpenFrames();
}

// Escape must end the typing or the choice of a key; or close the window in front, and no other; or open the menu.
// There is no verdict if a window has just come up by itself, because Escape is meant for what was there before.
void Monkey::PressEscape() {
  AwaitAnswers();
  Live(0.5);  // answers may close windows, and new ones ignore presses for a moment
  Player::Press(Key::Escape);
  if (LevelScene::id() != seen_.scene || Calls() != seen_.calls || seen_.hasSurprise) return;

  std::string wrong;
  for (const OpenWindow& window : seen_.windows) {
    // These close with the night's result, and with the seeds of an empty plot.
    const bool goesWithAnother =
        window.id == WindowID::NightMainPanel || window.id == WindowID::VegetationPoolMainPanel;
    const bool isBehind = !window.cover.empty() && !goesWithAnother;
    const bool mustStay = isBehind && !(seen_.isTyping && window.endsWithTyping);
    if (mustStay && !UIWindows::IsVisible(window.id)) wrong += " closes " + EnumName(window.id);
  }
  const auto isToBeLeft = [](const OpenWindow& window) { return window.canBeLeft && window.cover.empty(); };
  const bool hasChoice = seen_.isTyping || std::ranges::any_of(seen_.windows, isToBeLeft);
  const bool isFromMenu = std::ranges::any_of(seen_.windows, [](const OpenWindow& window) {
    return window.id == WindowID::Menu_Sys || window.id == WindowID::Menu_Key;  // lead back to it
  });
  if (hasChoice && !isFromMenu && !seen_.isMenuOpen && UIWindows::IsVisible(WindowID::Menu_Main))
    wrong += " opens the menu";

  const auto isList = [](const OpenWindow& window) {
    return window.id == WindowID::RoleItemListPanel || window.id == WindowID::PVPCastItemShopPanel;
  };
  // In seconds. In a match, a list closes with one of the next commands, once there is a line.
  const bool awaitsCommand =
      IDExtensions::IsPVP(GameSceneID(seen_.scene)) && std::ranges::any_of(seen_.windows, isList);
  const int patience = awaitsCommand ? 60 : 1;
  if (!seen_.isTyping && !seen_.hasChanged && std::ranges::any_of(seen_.windows, isToBeLeft)) {
    for (int waited = 0; waited < patience && seen_.frames == OpenFrames(); ++waited) Live(1);
    if (seen_.frames == OpenFrames()) wrong += " does nothing";
  }
  if (wrong.empty()) return;
  for (const OpenWindow& window : seen_.windows)
    wrong += ", with " + EnumName(window.id) + (window.cover.empty() ? "" : " under " + window.cover);
  ADD_FAILURE() << "seed " << seed_ << ", " << played_ << " s: Escape" << wrong;
}

void Monkey::HoldKeys() {
  if (!kit::GameHearsKeys() && Below(4)) return Click();
  for (int count = 1 + Below(3); count > 0; --count) Input::FeedKey(SomeKey(), true);
  Live(0.2 + 3 * Share());
  Input::FeedReleaseOfAll();
}

void Monkey::WalkToSomething() {
  constexpr float kHalfwayBetweenKeys = 0.38f, kThere = 1;
  if (Surroundings().sights.empty() || !kit::GameHearsKeys()) return HoldKeys();
  const Vec3 goal = OneOf(Surroundings().sights);
  for (int steps = 0; steps < 40; ++steps) {
    const auto place = Surroundings().place;
    if (!place || (goal - *place).Flat().Length() < kThere) break;
    const Vec3 onScreen = ViewHeading().Inverse() * (goal - *place).Flat().Normalized();
    Input::FeedKey(Key::D, onScreen.x > kHalfwayBetweenKeys);
    Input::FeedKey(Key::A, onScreen.x < -kHalfwayBetweenKeys);
    Input::FeedKey(Key::W, onScreen.z > kHalfwayBetweenKeys);
    Input::FeedKey(Key::S, onScreen.z < -kHalfwayBetweenKeys);
    Live(0.2);
  }
  Input::FeedReleaseOfAll();
  Player::Press(Key::E);
}

void Monkey::Type() {
  const std::vector<std::string> kWords = {
      "Bobo",  "",     "小满 旅馆", "<color=#ff0000>",      "{0}", "99999999999", "-1", "a\tb",
      "'; --", "%s%n", "🐒🐒",        std::string(3000, 'x'), "\n",  "\xff!",       "0"};
  const auto* field = world.FindByType<ui::InputField>();
  if (field && Below(2) && Player::ObstacleTo(field->Owner()).empty()) Player::ClickAt(MiddleOf(field->Owner()));
  Player::Type(OneOf(kWords));
  if (Below(2)) Player::Press(Key::Return);
}

// ---- Events from outside

void Monkey::Resize() {
  constexpr Int2 kSizes[] = {{1920, 1080}, {1920, 1080}, {1280, 720}, {640, 480}, {2560, 1080}, {600, 1000}, {1, 1}};
  const Int2 size = OneOf(kSizes);
  Tell(fmt::format("… {} x {}", size.x, size.y));
  Device::SetScreenSize(size.x, size.y);
}

void Monkey::SwitchTo(const std::string& language) {
  CenterTimer::RunRoutine(SwitchLanguage(*EnumValue<LANG>(language)));
}

// The game offers a change of language only at the sign-in, so there is none at night, during a hero's departure, or
// while a box waits for an answer. The windows that are made anew would show the day's screen, miss the night's result
// or the countdown, or lose the answer.
void Monkey::ChangeLanguage() {
  const bool isNight =
      UIWindows::IsVisible(WindowID::NightDefenceModelPanel) || UIWindows::IsVisible(WindowID::NightMainPanel);
  if (isNight || model::Heroes().HasRoleOutingTask() || !kit::MenuMayCome()) return;
  SwitchTo(Below(2) ? "ZH_CN" : "EN_US");
  RunFrames(3);  // while the windows are made anew
}

void Monkey::LookAway() {
  world.SetFocused(false);
  Input::FeedReleaseOfAll();
  world.SetPaused(true);
  const int seconds = Below(90);
  servers->SkipTime(seconds);
  world.SetPaused(false);
  world.SetFocused(true);
  RunFrames(1, seconds);
  played_ += seconds;
}

void Monkey::Stall() {
  RunFrames(3, 0.5 + 2 * Share());
}

void Monkey::CutLine() {
  Below(2) ? servers->DropLines() : servers->DropMatchLines();
}

void Monkey::SpoilLine() {
  using enum services::Fault::Kind;
  servers->Faults().DropOnceAtEach(OneOf(std::array{Drop, DropAnswer, DropRest}));
}

void Monkey::SlowLine() {
  servers->Faults().DelayLines(std::chrono::milliseconds(Below(2) ? Below(50) : 0));
}

void Monkey::SkipHours() {
  servers->SkipTime(Below(2) ? std::max(model::Player().endTime, 0) : Below(4000));
}

void Monkey::Restart() {
  Quit();
  Random::Seed(chance_());
  Launch();
  world.At(Stage::SceneSwitch, [this] { LookBeforeEscape(); });
  world.At(Stage::PointerEvents, [this] { LookAfterEscape(); });
  SignIn(fmt::format("Bobo{}", player_));
}

// ---- The course of the game

void Monkey::Act() {
  int total = 0;
  for (const Deed& deed : kDeeds) total += deed.weight;
  int draw = Below(total);
  const Deed* deed = kDeeds.data();
  while ((draw -= deed->weight) >= 0) ++deed;
  patient_ = Below(4) > 0;
  Tell(deed->name);
  (this->*deed->perform)();
  Live(Below(3) ? 0.1 * Share() : Share());
  if (world.QuitRequest()) Restart();
  if (LevelScene::id() == int(GameSceneID::Login)) SignInAgain();
}

void Monkey::SignInAgain() {
  Object* field = Player::Find("InputUsername");
  const bool isAsked = field && Player::ObstacleTo(*field).empty() && Player::Find("Login_Dev_c");
  if (!isAsked || !Player::CanPress("Login_Dev_c")) return;  // the typed name may be signing in already
  Tell("signs in");
  SignIn(fmt::format("Bobo{}", player_));
}

void Monkey::CheckLog() {
  for (const std::string& line : TakeErrors()) {
    if (!faults_.insert(line).second) continue;
    Tell("FAULT: " + line);
    ADD_FAILURE() << "seed " << seed_ << ", " << played_ << " s: " << line;
  }
}

bool Monkey::IsAtTheMotel() {
  const SceneHelper* loader = SceneHelper::Existing();
  return loader && !loader->IsSwitching() && LevelScene::id() == int(GameSceneID::Main_Motel) &&
         model::Player().loadIsDone;
}

// IsHome is false at night, because the server hears only in the morning what the night has broken.
bool Monkey::IsHome() {
  return IsAtTheMotel() && kit::GameHearsKeys() && model::Player().dayType == DayType::Day;
}

void Monkey::FindHome() {
  constexpr const char* kWaysOut[] = {"Close", "ButtonExit", "Back", "Cancel", "OK", "True", "Return", "Leave", "Sure"};
  constexpr int kPatience = 2000;
  patient_ = true;
  Device::SetScreenSize(1920, 1080);
  servers->Faults().Clear();
  servers->Faults().DelayLines({});
  for (int tries = 0; !IsHome(); ++tries) {
    if (tries == kPatience) {
      std::string left;
      for (const ui::Control* control : world.FindAllByType<ui::Control>())
        if (control->IsRunning() && ui::IsShown(control->Owner()))
          left += fmt::format("\n{} {}", control->Owner().Path(), Player::ObstacleTo(control->Owner()));
      throw std::runtime_error("the monkey cannot find home from" + left);
    }
    if (tries % 5 == 4) Player::Press(Key::Escape);
    Object* object = nullptr;
    for (int looks = 0; looks < 10; ++looks) {
      object = SomethingToClick();
      if (object && (object->name == "btn_Exit" || object->name == "GoBtn")) object = nullptr;  // these lead out again
      if (object &&
          std::ranges::any_of(kWaysOut, [&](auto way) { return object->name.find(way) != std::string::npos; }))
        break;
    }
    if (object) {
      Tell("looks for home: " + object->Path());
      Player::ClickAt(MiddleOf(*object));
    }
    Live(0.5);
    if (world.QuitRequest()) Restart();
    if (LevelScene::id() == int(GameSceneID::Login)) SignInAgain();
    CheckLog();
  }
}

// GoOut starts another player if this one cannot go, for example because all heroes are hurt, or because it is night.
void Monkey::GoOut(const std::vector<std::string>& missions) {
  for (int players = 0; players < 20; ++players) {
    Live(0.5);  // new windows ignore presses for a moment
    const std::string buttons[] = {"OuterTaskBtn", "'" + OneOf(missions) + "'", "GoBtn"};
    const bool clicked = std::ranges::all_of(buttons, [this](const std::string& button) {
      Object* object = Player::Find(button);
      if (!object || !Player::ObstacleTo(*object).empty()) return false;
      Player::ClickAt(MiddleOf(*object));
      Live(0.5);
      return true;
    });
    for (double waited = 0; clicked && waited < 30 && IsAtTheMotel(); ++waited) Live(1);
    CheckLog();
    if (!IsAtTheMotel()) return;
    Tell("cannot go to " + buttons[1]);
    StartNewPlayer();
  }
  throw std::runtime_error("no hero can go out");
}

void Monkey::CompareWithAFreshGame() {
  constexpr double kGuestsAndWindows = 1.1;  // these come and go
  const int living = world.LivingObjects();
  Restart();
  Live(5);
  FindHome();
  EXPECT_LT(living, kGuestsAndWindows * world.LivingObjects()) << "something has been piling up";
}

void Monkey::Play(const std::vector<std::string>& missions) {
  constexpr double kOuting = 120, kHomeVisit = 10;
  while (played_ < duration_) {
    if (!missions.empty()) GoOut(missions);
    double out = played_;
    for (const double end = std::min(played_ + kOuting, duration_); played_ < end;) {
      Act();
      CheckLog();
      if (missions.empty() || !IsAtTheMotel()) out = played_;
      if (played_ - out > kHomeVisit) break;
    }
    FindHome();
    Live(Departure::kCountdown + 1);  // so that a departing hero has left
    FindHome();
    SwitchTo("EN_US");
    Live(2);
    FindHome();
    EXPECT_TRUE(InStep()) << "seed " << seed_ << ", " << played_ << " s";
    Tell(fmt::format("is home; {} objects, {} KB", world.LivingObjects(), Device::AllocatedMemory() / 1024));
    CheckLog();
  }
  CompareWithAFreshGame();
}

}  // namespace game
