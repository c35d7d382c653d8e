#include "game/battle/net/RelayLineTest.h"

#include "engine/core/Device.h"
#include "engine/core/Format.h"
#include "engine/ui/Diagnostics.h"

namespace game {
namespace {

constexpr Color kLines[] = {Color::Hex(0xFFC566), Color::Hex(0x9AD2F0), Color::Hex(0xA6D391), Color::Hex(0xFF9280)};

struct CurrentChart {
  Ref<RelayLineTest> chart;
};

}  // namespace

void LineChart::AddSeries(std::vector<Vec2> points) {
  series_.push_back(std::move(points));
}

void LineChart::ReplaceSeries(int index, std::vector<Vec2> points) {
  if (size_t(index) < series_.size()) series_[size_t(index)] = std::move(points);
}

void LineChart::OnLate() {
  const Rect chart{40, float(Device::ScreenHeight()) - 240, 640, 200};
  auto& screen = PerWorld<ui::Diagnostics>();
  screen.Box(chart);
  for (size_t i = 0; i < series_.size(); ++i) {
    std::vector<float> heights;
    for (const Vec2& point : series_[i]) heights.push_back(point.y);
    // Each line is drawn a little below the one before, so that equal lines can be told apart.
    const Rect place{chart.x, chart.y - 4 * float(i), chart.width, chart.height};
    screen.Chart(place, heights, 0, highest, kLines[i % std::size(kLines)]);
  }
  if (!units_ || series_.empty() || series_[0].empty()) return;
  const float low = chart.y + chart.height;
  screen.Label({chart.x, chart.y - 24, 80, 20}, Format("{0:0.00}", highest));
  screen.Label({chart.x, low + 4, 80, 20}, Format("{0:0.00}", series_[0].front().x));
  screen.Label({chart.x + chart.width - 32, low + 4, 80, 20}, Format("{0:0.00}", series_[0].back().x));
}

RelayLineTest* RelayLineTest::Instance() {
  HOOK(&RelayLineTest::Instance);
  return PerWorld<CurrentChart>().chart.Get();
}

void RelayLineTest::OnCreated() {
  PerWorld<CurrentChart>().chart = this;
  if (!LineChart) LineChart = &Owner().GetOrAdd<game::LineChart>();
  for (std::vector<TestData>& series : datas) {
    for (int i = 0; i < kPoints; ++i) series.push_back({float(i) * 0.05f, 0});
    LineChart->AddSeries(PointsOf(series));
  }
  LineChart->ShowUnits(true);
}

void RelayLineTest::AddValue(int id, int value) {
  HOOK(&RelayLineTest::AddValue, this, id, value);
  if (id < 0 || id >= kPlayers) return;
  std::vector<TestData>& series = datas[size_t(id)];
  for (size_t i = 0; i + 1 < series.size(); ++i) series[i].yValue = series[i + 1].yValue;
  series.back().yValue = float(value) * 0.1f;
  LineChart->ReplaceSeries(id, PointsOf(series));
}

std::vector<Vec2> RelayLineTest::PointsOf(const std::vector<TestData>& data) {
  std::vector<Vec2> points;
  for (const TestData& point : data) points.push_back({point.xValue, point.yValue});
  return points;
}

TYPES(LineChart, RelayLineTest);
LIVE_FIELDS(RelayLineTest, datas);

}  // namespace game
