#include "tests/support/hand/Hand.h"

#include <sys/socket.h>

#include <chrono>
#include <iostream>
#include <sstream>
#include <thread>

#include "engine/core/Device.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/TypeTable.h"
#include "game/Game.h"
#include "game/core/GlobalConfig.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"
#include "tests/support/hand/Screen.h"
#include "tests/support/hand/StandingClock.h"

namespace game {

using namespace engine;
using ui::Player;

namespace {

using Words = std::istringstream;

std::string Rest(Words& words) {
  std::string rest;
  std::getline(words >> std::ws, rest);
  return rest;
}

Vec2 PlaceIn(Words& words) {
  float x = 0, y = 0;
  if (!(words >> x >> y)) throw std::invalid_argument("a place is two numbers, as in a picture: 640 360");
  return FromPicture(x, y);
}

// Meant finds a place by its coordinates, by the text there, or by a widget's name.
Vec2 Meant(Words& words) {
  const std::string rest = Rest(words);
  Words numbers(rest);
  float x = 0, y = 0;
  if (numbers >> x >> y) return FromPicture(x, y);
  const std::string saying = "'" + rest + "'";
  return Player::PointToClick(Player::Find(saying) ? saying : rest);
}

std::vector<Key> KeysIn(Words& words) {
  std::vector<Key> keys;
  for (std::string name; words >> name;) {
    if (name.size() == 1 && std::isdigit(name[0])) name = "Alpha" + name;
    const auto key = EnumValue<Key>(name);
    if (!key) throw std::invalid_argument("there is no key " + name);
    keys.push_back(*key);
  }
  return keys;
}

// FeedFinger also moves the mouse, because the system moves it along with the first finger.
void FeedFinger(int finger, Vec2 place, TouchPhase phase) {
  if (finger == 0) {
    Input::FeedPointer(place);
    if (phase != TouchPhase::Moved) Input::FeedKey(Key::Mouse0, phase == TouchPhase::Began);
  }
  Input::FeedTouch(finger, place, phase);
}

void MoveFinger(int finger, Vec2 place, TouchPhase phase) {
  FeedFinger(finger, place, phase);
  World::Current().Frame(Player::SecondsPerFrame());
}

const Touch* FindTouch(int finger) {
  const auto found = std::ranges::find(Input::Touches(), finger, &Touch::finger);
  return found == Input::Touches().end() || found->phase == TouchPhase::Ended ? nullptr : &*found;
}

void PutFinger(int finger, Vec2 place) {
  constexpr int kSteps = 8;
  const Touch* touch = FindTouch(finger);
  if (!touch) return MoveFinger(finger, place, TouchPhase::Began);
  const Vec2 from = touch->position;
  for (int step = 1; step <= kSteps; ++step)
    MoveFinger(finger, Lerp(from, place, float(step) / kSteps), TouchPhase::Moved);
}

void LiftFinger(int finger) {
  if (const Touch* touch = FindTouch(finger)) MoveFinger(finger, touch->position, TouchPhase::Ended);
}

void ClickWith(Key button, Vec2 place) {
  Player::MoveTo(place);
  Player::Press(button);
}

// CutOwnLines is for a game that has joined another one: it has no servers, and must break only its own lines.
void CutOwnLines() {
  for (const auto& open : std::filesystem::directory_iterator("/proc/self/fd"))
    shutdown(std::stoi(open.path().filename()), SHUT_RDWR);  // does nothing to a file that is no socket
}

void BreakLines(Hand& hand, Words& words) {
  constexpr int kForGood = 1'000'000;
  const std::string how = Rest(words);
  if (how != "cut" && how != "dead" && how != "bad" && how != "slow" && how != "back")
    throw std::invalid_argument("a line is cut, dead, bad, slow or back");
  if (hand.IsGuest()) {
    if (how == "bad" || how == "slow")
      throw std::invalid_argument("only the game that has the servers can lose or delay their answers");
    hand.KeepLinesDown(how == "dead");
    return how == "back" ? void() : CutOwnLines();
  }
  services::Services& servers = hand.Servers();
  if (how == "slow") return servers.Faults().DelayLines(std::chrono::milliseconds(150));
  if (how == "back") {
    servers.Faults().DelayLines({});
    return servers.Faults().Clear();
  }
  if (how == "bad") return servers.Faults().DropOnceAtEach(services::Fault::Kind::DropAnswer);
  if (how == "dead")
    for (const char* step : {"gate.handshake", "connector.handshake", "relay.handshake", "connector_chat.handshake"})
      servers.Faults().DropAt(step, kForGood);
  servers.DropLines();
}

// Stall runs one long frame, to which all the given key presses belong.
void Stall(Hand&, Words& words) {
  double seconds = 0;
  words >> seconds;
  for (const Key key : KeysIn(words))
    for (const bool down : {true, false}) Input::FeedKey(key, down);
  World::Current().Frame(seconds);
}

struct Command {
  std::string_view name, use;
  void (*run)(Hand&, Words&);
};

void Help(Hand&, Words&);

constexpr Command kCommands[] = {
    {"go", "SECONDS               let the time pass",
     [](Hand& hand, Words& words) {
       double seconds = 0;
       words >> seconds;
       hand.GoOn(seconds);
     }},
    {"stall", "SECONDS KEY…       one frame that takes as long, and what is pressed meanwhile; Mouse0 is the mouse",
     Stall},
    {"away", "SECONDS             meanwhile the window is minimized",
     [](Hand& hand, Words& words) {
       double seconds = 0;
       words >> seconds;
       hand.LookAway(seconds);
     }},
    {"press", "KEY…               W, E, 1, Return, Escape, Space, LeftShift, one after the other",
     [](Hand&, Words& words) {
       for (const Key key : KeysIn(words)) Player::Press(key);
     }},
    {"hold", "KEY…                until they are let go",
     [](Hand&, Words& words) {
       for (const Key key : KeysIn(words)) Player::Hold(key, true);
     }},
    {"release", "KEY…",
     [](Hand&, Words& words) {
       for (const Key key : KeysIn(words)) Player::Hold(key, false);
     }},
    {"click", "X Y, or WORDS       a place in the picture, or what is written there",
     [](Hand&, Words& words) { ClickWith(Key::Mouse0, Meant(words)); }},
    {"right", "X Y, or WORDS       with the other button",
     [](Hand&, Words& words) { ClickWith(Key::Mouse1, Meant(words)); }},
    {"move", "X Y, or WORDS        the pointer", [](Hand&, Words& words) { Player::MoveTo(Meant(words)); }},
    {"drag", "X Y X Y",
     [](Hand&, Words& words) {
       const Vec2 from = PlaceIn(words);
       Player::Drag(from, PlaceIn(words));
     }},
    {"finger", "NUMBER X Y         puts a finger there, from where it is; 0 is the first, and the mouse goes with it",
     [](Hand&, Words& words) {
       int finger = 0;
       words >> finger;
       PutFinger(finger, PlaceIn(words));
     }},
    {"lift", "NUMBER              that finger",
     [](Hand&, Words& words) {
       int finger = 0;
       words >> finger;
       LiftFinger(finger);
     }},
    {"tap", "X Y, or WORDS         with a finger that is free",
     [](Hand&, Words& words) {
       const Vec2 place = Meant(words);
       const int finger = FindTouch(0) ? 9 : 0;
       FeedFinger(finger, place, TouchPhase::Began);
       if (!Player::FramesOutlastPresses()) World::Current().Frame(Player::SecondsPerFrame());
       MoveFinger(finger, place, TouchPhase::Ended);
     }},
    {"wheel", "NOTCHES",
     [](Hand& hand, Words& words) {
       float notches = 0;
       words >> notches;
       Input::FeedWheel({0, notches});
       hand.GoOn(Player::SecondsPerFrame());
     }},
    {"type", "TEXT", [](Hand&, Words& words) { Player::Type(Rest(words)); }},
    {"read", "                     what is written on the screen: [a button], (a locked one)",
     [](Hand&, Words&) {
       for (const std::string& line : ReadScreen()) std::cout << line << '\n';
     }},
    {"picture", "FILE.png",
     [](Hand&, Words& words) {
       if (!SaveShot(Rest(words))) throw std::runtime_error("the file cannot be written");
     }},
    {"line",
     "cut, dead, bad or back break all lines once, for good, once before each answer, or no more; slow delays them",
     BreakLines},
    {"help", "", Help},
    {"quit", "", [](Hand& hand, Words&) { hand.Quit(); }},
};

void Help(Hand&, Words&) {
  for (const Command& known : kCommands) std::cout << known.name << ' ' << known.use << '\n';
}

}  // namespace

Hand::Hand(const HandOptions& options) {
  const std::filesystem::path& host = options.host.empty() ? options.home : options.host;
  std::filesystem::create_directories(options.home);
  StandingClock::KeepIn(host / "clock");
  if (options.host.empty()) {
    servers_.emplace(services::Options{.home = options.home,
                                       .content = Files::Package(),
                                       .gameMasters = options.gameMasters,
                                       .firstMotel = options.motel,
                                       .tutorial = options.tutorial});
  } else {
    constexpr auto kNewest = std::filesystem::copy_options::overwrite_existing;
    std::filesystem::copy(host / "settings.json", options.home / "settings.json", kNewest);
  }
  Files::SetHome(options.home);
  Log::SetConsoleLevel(LogLevel::Exception);
  Log::Received().Add([this](const LogLine& line) { ShowComplaint(line); });
  TypeTable::AddListed();
  Device::SetScreenSize(options.width, options.height);
  GlobalConfig::Current().platform = options.touch ? Platform::MOBILE : Platform::STANDALONE;
  startedAt_ = StandingClock::Seconds();
  Player::SecondsPerFrame() = 1.0 / options.framesPerSecond;
  world_.At(Stage::Input, Act<&Hand::PassTime>(this));
  Start({.language = options.language});
}

Hand::~Hand() = default;

bool Hand::Obey(const std::string& line) {
  Words commands(line);
  for (std::string command; !hasQuit_ && std::getline(commands >> std::ws, command, ';');) try {
      Do(command);
    } catch (const std::exception& error) {
      std::cout << "? " << error.what() << '\n';
      break;  // the rest of the line was meant for another situation
    }
  std::cout << fmt::format("-- {:.1f} s", Clock::RealTime()) << std::endl;
  return !hasQuit_ && !world_.QuitRequest();
}

void Hand::Do(const std::string& command) {
  Words words(command);
  std::string name;
  words >> name;
  for (const Command& known : kCommands)
    if (known.name == name) return known.run(*this, words);
  throw std::invalid_argument("there is no command " + name + "; help lists them");
}

void Hand::GoOn(double seconds) {
  const double frame = Player::SecondsPerFrame();
  for (const double end = Clock::RealTime() + seconds; Clock::RealTime() < end - frame / 2;) world_.Frame(frame);
}

// LookAway does what the window does when it is hidden: the game may sleep after one more frame, and at the end one
// long frame follows.
void Hand::LookAway(double seconds) {
  constexpr double kStep = 0.25;
  world_.SetFocused(false);
  Input::FeedReleaseOfAll();
  world_.SetSeen(false);
  double slept = 0;
  GoOn(Player::SecondsPerFrame());
  for (double passed = 0; passed < seconds; passed += kStep) {
    if (!world_.IsPaused()) {
      GoOn(kStep);
      continue;
    }
    StandingClock::Advance(kStep);
    slept += kStep;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  world_.SetSeen(true);
  isKeepingUp_ = true;
  if (slept > 0) world_.Frame(slept);
  isKeepingUp_ = false;
  world_.SetFocused(true);
}

void Hand::KeepUp() {
  isKeepingUp_ = true;
  const double frame = Player::SecondsPerFrame();
  while (StandingClock::Seconds() - startedAt_ > Clock::RealTime() + frame) world_.Frame(frame);
  isKeepingUp_ = false;
}

// PassTime also waits a moment in real time, because the servers and the lines have threads of their own.
void Hand::PassTime() {
  if (linesAreDown_) CutOwnLines();
  if (isKeepingUp_) return;
  StandingClock::Advance(Clock::UnscaledDelta());
  std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

void Hand::ShowComplaint(const LogLine& line) {
  if (line.level >= LogLevel::Warning) std::cout << "! " << line.text << '\n';
}

}  // namespace game
