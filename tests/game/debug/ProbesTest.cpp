// The probes' files are complete, however the game ends.
#include <gmock/gmock.h>

#include <boost/json.hpp>
#include <thread>

#include "engine/core/Strings.h"
#include "game/debug/probes/HookUtils.h"
#include "game/debug/probes/ProfilerUtils.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::MatchesRegex;
using testing::StartsWith;

class ProbesTest : public WorldTest {
 protected:
  ProbesTest() { Files::SetHome(home); }
  ~ProbesTest() override { std::filesystem::remove_all(home); }

  // FileLike returns the text of the one file whose name begins with `start`.
  std::string FileLike(const std::string& start) const {
    for (const std::string& name : Files::List(home))
      if (name.starts_with(start)) return *Files::Read(home / name);
    return "";
  }

  const Files::Path home = Files::MakeTemporaryFolder();
};

TEST_F(ProbesTest, SectionsBecomeLinesAlsoThoseOfTheLastFrame) {
  HookUtils::Begin("too early");
  HookUtils::CreateHook();
  HookUtils::Begin("dawn");
  RunSeconds(1, 0.5);
  HookUtils::Begin("dawn");  // the section goes on from the first call
  RunSeconds(1, 0.5);
  HookUtils::End("dawn");
  HookUtils::End("dawn");
  std::thread([] { HookUtils::Begin("elsewhere"); }).join();
  HookUtils::End("elsewhere");
  RunFrames();
  HookUtils::Begin("dusk");
  HookUtils::End("dusk");
  RestartWorld();
  std::string text = FileLike("hook_");
  ASSERT_FALSE(text.empty());
  text.pop_back();
  EXPECT_THAT(Split(text, '\n'), ElementsAre("method,time,memory", MatchesRegex("dawn,2.0000..,-?[0-9]+"),
                                             MatchesRegex("dusk,0.0000..,-?[0-9]+")));
}

TEST_F(ProbesTest, ACaptureIsAFileOfTraceEventsAlsoIfTheGameClosesInTheMiddle) {
  ProfilerUtils::BeginRecord();
  RunSeconds(4, 0.1);
  EXPECT_EQ(FileLike("profiler_"), "");
  RunSeconds(3, 0.1);
  RestartWorld();
  const auto capture = boost::json::parse(FileLike("profiler_"));
  const auto& events = capture.at("traceEvents").as_array();
  ASSERT_FALSE(events.empty());
  EXPECT_EQ(events[0].at("ph"), "X");
  EXPECT_GT(events[0].at("dur").to_number<double>(), 0);
}

}  // namespace
}  // namespace game
