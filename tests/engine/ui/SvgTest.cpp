#include "engine/ui/vector/Svg.h"

#include "engine/assets/Resources.h"
#include "engine/ui/Sprite.h"
#include "tests/support/engine/WorldTest.h"

namespace engine::ui {
namespace {

using SvgTest = WorldTest;

// CoveredArea is in the units of a 48 x 48 picture.
float CoveredArea(const Svg& svg) {
  const std::vector<uint8_t> pixels = svg.Rasterise(96, 96);
  float area = 0;
  for (size_t i = 3; i < pixels.size(); i += 4) area += pixels[i] / 255.f / 4;
  return area;
}

TEST_F(SvgTest, ShapesCoverTheirAreas) {
  const std::pair<std::string, float> shapes[] = {
      {R"(rect x="1.3" y="2.6" width="10" height="20" fill="#FF0000")", 200},
      {R"(rect x="-20" y="40" width="30" height="30" fill="#FF0000")", 80},
      {R"(circle cx="24" cy="24" r="10" fill="#FF0000")", 100 * kPi},
      {R"(path d="M14 24 A10 10 0 1 0 24 14 V24Z" fill="#FF0000")", 75 * kPi},
      {R"(path d="M0 0 H20 V20 H0Z m5 5 v10 h10 v-10z" fill="#FF0000")", 300},
      {R"(path d="M10 10 H30 V30" fill="none" stroke="#FF0000" stroke-width="4")", 160},
      {R"(line x1="10" y1="9" x2="30" y2="9" stroke="#FF0000" stroke-width="4" stroke-linecap="round")", 80 + 4 * kPi},
      {R"(path d="M0 0 H10 V10 L oops 1e99 Z 3" fill="#FF0000")", 50},
  };
  for (const auto& [shape, area] : shapes) {
    EXPECT_NEAR(CoveredArea(*Svg::Parse("<svg viewBox=\"0 0 48 48\"><" + shape + "/></svg>")), area, 1) << shape;
  }
  EXPECT_FALSE(Svg::Parse("<html>"));
}

TEST_F(SvgTest, EveryIconShowsSomething) {
  const std::vector<std::string> icons = Resources::Names("Icons", ".svg");
  EXPECT_GE(icons.size(), 180u);
  for (const std::string& path : icons) EXPECT_GT(CoveredArea(*Sprite::Load(path)->drawing), 100) << path;
}

}  // namespace
}  // namespace engine::ui
