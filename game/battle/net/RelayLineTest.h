// RelayLineTest shows, for each player of a match over the last frames, whether the player's command came in time. The
// transport that fills the frames adds the values:
//   if (RelayLineTest* chart = RelayLineTest::Instance()) chart->AddValue(playerIndex, cameInTime);
#pragma once

#include <array>

#include "game/Common.h"

namespace game {

// LineChart draws several lines into one chart, with their scale.
class LineChart : public Component {
 public:
  float highest = 0.12f;
  FIELDS(LineChart, highest)

  void AddSeries(std::vector<Vec2> points);
  void ReplaceSeries(int index, std::vector<Vec2> points);
  void ShowUnits(bool shown) { units_ = shown; }
  const std::vector<std::vector<Vec2>>& Series() const { return series_; }

  void OnLate() override;

 private:
  std::vector<std::vector<Vec2>> series_;
  bool units_ = false;
};

class RelayLineTest : public Component {
 public:
  static constexpr int kPlayers = 4, kPoints = 21;

  struct TestData {
    float xValue = 0, yValue = 0;
    FIELDS(TestData, xValue, yValue)
  };

  Ref<game::LineChart> LineChart;
  std::array<std::vector<TestData>, kPlayers> datas;
  FIELDS(RelayLineTest, LineChart)

  static RelayLineTest* Instance();  // null unless a tester has put one into the scene

  void AddValue(int id, int value);

  void OnCreated() override;

 private:
  static std::vector<Vec2> PointsOf(const std::vector<TestData>& data);
};

}  // namespace game
