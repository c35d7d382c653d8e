// TutorialTest is the fixture of a new player in the tutorial, who does what the screen says.
#pragma once

#include "engine/input/Input.h"
#include "game/audio/AudioController.h"
#include "game/base/scene/BuildScene.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "tests/support/GameTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {

class TutorialTest : public GameTest {
 protected:
  static constexpr GameSceneID kPrologue{38};

  TutorialTest() {
    servers.reset();
    servers.reset(new services::Services({.home = home, .content = content, .speed = 0, .seed = 7}));
  }

  static bool IsIn(GameSceneID scene) { return LevelScene::id() == int(scene) && model::Player().loadIsDone; }

  static bool Shows(std::string_view widget) {
    const Object* object = ui::Player::Find(widget);
    if (!object || !object->IsActive()) return false;
    for (; object; object = object->Parent())
      if (object->LocalScale().x == 0) return false;
    return true;
  }

  // SignInAs leads from the login window to the scene in which the player of that name goes on; a new name begins with
  // the prologue.
  void SignInAs(const std::string& name) {
    Launch();
    ui::Player::Type("InputUsername", name);
    ui::Player::Click("Login_Dev_c");
  }

  void Reach(GameSceneID scene) {
    if (!WaitUntil([&] { return RunFrames(1, 0.05), IsIn(scene); }, 60))
      throw std::runtime_error("the tutorial did not lead to scene " + std::to_string(int(scene)) + " but to " +
                               std::to_string(LevelScene::id()));
    RunSeconds(0.6, 0.05);
    EXPECT_TRUE(AudioController::Instance().BGMAudioSource) << "no music in scene " << int(scene);
  }

  // Skip also answers the question that comes first, because skipped parts cannot be played later.
  static void Skip(const char* button) {
    ui::Player::Click(button);
    ui::Player::Click("MsgTipPanel/OKBtn");
  }

  // Listen goes on through the heroes' words, in turn by each way to do so: a click and three keys.
  void Listen(int lines) {
    for (int line = 0; line < lines; ++line) {
      ASSERT_TRUE(RunUntil([] { return Shows("next"); }, 20)) << "line " << line;
      KeepPicture("talk" + std::to_string(line));
      if (line % 4 == 0) ui::Player::Click("next");
      if (line % 4 != 0) ui::Player::Press(std::array{Key::E, Key::Space, Key::Return}[size_t(line % 4 - 1)]);
    }
  }

  static Object& OldMan() { return *Ref<BuildScene>(BuildScene::Current())->oldMan; }

  // WalkTo holds the direction keys until the screen offers `offer`.
  void WalkTo(std::string_view spot, std::string_view offer) {
    const Vec3 goal = World::Current().FindByName(std::string(spot))->Position();
    const auto steer = [&](bool walking) {
      const Vec3 way = walking ? goal - OldMan().Position() : Vec3{};
      Input::FeedKey(Key::D, way.x > 0.3f);
      Input::FeedKey(Key::A, way.x < -0.3f);
      Input::FeedKey(Key::W, way.z > 0.3f);
      Input::FeedKey(Key::S, way.z < -0.3f);
    };
    const bool arrived = RunUntil([&] { return steer(true), Shows(offer); }, 30);
    steer(false);
    RunFrames(2);
    EXPECT_TRUE(arrived) << "on the way to " << spot;
  }

  void KeepPicture(const std::string& what) { KeepShot("tutorial-" + std::to_string(LevelScene::id()) + "-" + what); }
};

}  // namespace game
