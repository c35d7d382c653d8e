// The cached loader and the exception record.
#include "game/framework/Resources.h"

#include <gmock/gmock.h>

#include "engine/core/Files.h"
#include "engine/scene/Scenes.h"
#include "game/Common.h"
#include "game/framework/ExceptionHandler.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using testing::ElementsAre, testing::MatchesRegex;
using CachedResourcesTest = WorldTest;
using ExceptionHandlerTest = WorldTest;

TEST_F(CachedResourcesTest, OnlySuccessIsCachedAndOnlyUntilTheNextScene) {
  AddContent("Things/Lamp.json", "{}");
  EXPECT_FALSE(Resources::Exist("Lamp", "Things/"));
  EXPECT_EQ(Resources::LoadGO("/Lamp", "Things/")->name, "Lamp(Clone)");
  EXPECT_TRUE(Resources::Exist("Lamp", "Things/"));
  Scenes::Load("LoadingScene");
  RunFrames();
  EXPECT_FALSE(Resources::Exist("Lamp", "Things/"));

  EXPECT_FALSE(Resources::Load("Things/None"));
  EXPECT_FALSE(Resources::Load<TextAsset>("Things/None"));
  EXPECT_FALSE(Resources::LoadGO(""));
  const char* missing = "No resource was found in the path [Things/None].";
  EXPECT_THAT(TakeComplaints(), ElementsAre(missing, missing, "No resource in the empty path"));
}

TEST_F(ExceptionHandlerTest, RecordsExceptionsAndAssertionsInTheFileOfTheFirstDay) {
  auto& handler = Object::Create("Root").Add<ExceptionHandler>();
  Log::Error("only an error");
  Log::Write(LogLevel::Exception, "first", "here");
  RunFrames();
  EXPECT_FALSE(world.QuitRequest());
  RunFrames(1, 2 * 24 * 3600);
  handler.IsQuitWhenException = true;
  Log::Write(LogLevel::Assert, "second", "there");
  RunFrames();

  const std::vector<std::string> files = Files::List(Files::Cache());
  ASSERT_THAT(files, ElementsAre(MatchesRegex("[0-9]{4}_[0-9]{2}_[0-9]{2}\\.log")));
  EXPECT_THAT(
      *Files::Read(Files::Cache() / files[0]),
      MatchesRegex(".time.:[-0-9 :]+\r\n.type.:Exception\r\n.exception message.:first\r\n.stack trace.:here\r\n"
                   ".time.:[-0-9 :]+\r\n.type.:Assert\r\n.exception message.:second\r\n.stack trace.:there\r\n"));
  EXPECT_TRUE(world.QuitRequest());
}

}  // namespace
}  // namespace game
