// FrameTest is the fixture of the script framework's tests: its managers in an empty world, without the launch scene.
#pragma once

#include <gmock/gmock.h>

#include "engine/scene/Template.h"
#include "game/Game.h"
#include "game/core/Logger.h"
#include "game/scriptframe/ScriptManager.h"
#include "game/scriptframe/TimerManager.h"
#include "tests/support/engine/WorldTest.h"

namespace game::scriptframe {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class FrameTest : public WorldTest {
 protected:
  FrameTest() { TimerManager::Instance().Startup(); }
  ~FrameTest() override { EXPECT_THAT(TakeReports(), IsEmpty()) << "the test has not taken these"; }

  std::vector<std::string> TakeReports() { return std::exchange(reports_, {}); }

  static script::Value Lua(const std::string& text) { return ScriptManager::Instance().GetLuaEnv()->Evaluate(text); }

 private:
  std::vector<std::string> reports_;
  Subscription reporting_ = Logger::Reported().Subscribe([this](const std::string& text) { reports_.push_back(text); });
};

}  // namespace game::scriptframe
