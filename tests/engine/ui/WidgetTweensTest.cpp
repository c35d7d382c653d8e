// Tweens of widgets.
#include "engine/ui/WidgetTweens.h"

#include "engine/ui/Widgets.h"
#include "tests/support/engine/WorldTest.h"

namespace engine::ui {
namespace {

using WidgetTweensTest = WorldTest;

TEST_F(WidgetTweensTest, TheTypewriterCutsNeitherTagsNorLetters) {
  Text& text = Object::Create("Line").Add<Text>();
  tween::Typewrite(text, "a<color=red>夜<</color>b", 1);
  for (const char* shown :
       {"a<color=red></color>", "a<color=red>夜</color>", "a<color=red>夜<</color>", "a<color=red>夜<</color>b"}) {
    RunFrames(1, 0.25);
    EXPECT_EQ(text.GetText(), shown);
  }
}

TEST_F(WidgetTweensTest, TweensOfOneWidgetRunSideBySideAndEndWithIt) {
  Image& image = Object::Create("Bar").Add<Image>();
  const Tween fade = tween::Fade(image, 0, 0.5f);
  tween::Fill(image, 0, 0.5f).SetEase(Ease::Linear);
  RunFrames(1, 0.25);
  EXPECT_FLOAT_EQ(image.color.a, 0.25f);
  EXPECT_FLOAT_EQ(image.Fill(), 0.5f);
  DestroyNow(&image);
  EXPECT_FALSE(fade.IsPlaying());
}

}  // namespace
}  // namespace engine::ui
