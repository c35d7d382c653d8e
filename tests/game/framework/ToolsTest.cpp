#include "engine/core/Files.h"
#include "game/framework/scripted/FSMManager.h"
#include "game/framework/tools/FileTools.h"
#include "game/framework/tools/MathTools.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using ToolsTest = WorldTest;

TEST_F(ToolsTest, ASpanTakesTheShortestPatternThatHoldsIt) {
  const std::pair<int, const char*> kSpans[] = {{3725, "1:02:05"}, {125, "02:05"}, {45, "45s"},
                                                {-30, "-30s"},     {-90, ""},      {90000, "25:00:00"}};
  for (const auto& [seconds, text] : kSpans)
    EXPECT_EQ(MathTools::SecondHours(seconds, "{0}s", "{1}:{0}", "{2}:{1}:{0}", "00", "00"), text);
}

TEST_F(ToolsTest, ColoursAndPlaneGeometry) {
  for (const int32_t packed : {0, -1, 0x12345678, int32_t(0xFF4444FE)})
    EXPECT_EQ(MathTools::ColorToInt(MathTools::IntToColor(packed)), packed);
  EXPECT_ANY_THROW(TextureTools::HexToColor("FF4444"));

  const Rect rect{-2, -1, 4, 2};
  EXPECT_EQ(MathTools::RayCrossRect({0, 0}, {1, 1}, rect), (Vec2{1, 1}));
  EXPECT_EQ(MathTools::RayCrossRect({0, 0.5f}, {-1, 0}, rect), (Vec2{-2, 0.5f}));
  EXPECT_EQ(MathTools::RayCrossRect({2, 0}, {-1, 0}, rect), Vec2{});
  EXPECT_TRUE(MathTools::IsCircleIntersectFan({3, 0}, 0.1f, {0, 0}, {4, 0}, 1));
  EXPECT_FALSE(MathTools::IsCircleIntersectFan({-3, 0}, 0.1f, {0, 0}, {4, 0}, 1));
  EXPECT_TRUE(MathTools::IsPointInTriangle({1, 0}, {0, 0}, {2, 0}, {0, 2}));
  EXPECT_FALSE(MathTools::IsPointInTriangle({3, -1}, {0, 0}, {2, 0}, {0, 2}));  // on the line of an edge, but outside
}

TEST_F(ToolsTest, FoldersAreCopiedAndDeletedWhole) {
  const std::string from = Files::Persistent() / "from", to = Files::Persistent() / "to";
  for (const char* line : {"one", "", "two"}) StreamTools::WriteFileByLine(from + "/deep", "notes", line);
  FileTools::CopyFolder(from, to);
  FileTools::DeleteFolder(from);
  EXPECT_FALSE(std::filesystem::exists(from));
  EXPECT_EQ(StreamTools::ReadFileList(to + "/deep", "notes"), (std::vector<std::string>{"one", "", "two"}));
  EXPECT_EQ(StreamTools::ReadFileList(to, "notes"), std::nullopt);
}

TEST_F(ToolsTest, BytesNeverLandOutsideTheirArray) {
  FileTools::Bytes bytes{1, 2, 3, 4};
  FileTools::MemCpy(bytes, 1, bytes, 0, 3);
  FileTools::MemCpy(bytes, bytes, 2, 0, 3);
  EXPECT_ANY_THROW(FileTools::MemCpy(bytes, {9, 9}, 3));
  EXPECT_ANY_THROW(FileTools::MemCpy(bytes, {9, 9}, -1));
  EXPECT_EQ(FileTools::ByteToInt(bytes), 0x03020101);
}

struct NotedState : FSMState {
  void OnLeave() override { Note("leave"); }
  void CopyState(FSMState& next) override { Note("copy to " + std::to_string(next.StateId) + " from"); }
  void OnBeforEnter() override { Note("before"); }
  void OnEnter() override { Note("enter"); }
  void Update() override {}
  void Note(const std::string& what) { PerWorld<std::string>() += fmt::format("{} {}, ", what, StateId); }
};

TEST_F(ToolsTest, TheStateMachineChangesInItsOrderOrNotAtAll) {
  FSMManager machine(2);
  for (int i = 0; i < 3; ++i) machine.AddState(std::make_unique<NotedState>());
  machine.ChangeState(0);
  EXPECT_ANY_THROW(machine.ChangeState(2));
  machine.ChangeState(1);
  EXPECT_EQ(PerWorld<std::string>(), "leave 0, copy to 1 from 0, before 1, enter 1, ");
}

}  // namespace
}  // namespace game
