#include "engine/ui/text/TextLayout.h"

#include <gtest/gtest.h>

namespace engine::ui {
namespace {

// Broken returns the lines with "|" between them. A Chinese character is 10 wide, a Latin letter about half of that.
std::string Broken(std::string_view text, float width, int maxLines = 0) {
  Font font;
  const TextLayout layout = LayOutText(font, ReadLetters(text, {.size = 10}, true), width, maxLines);
  std::u32string shown;
  for (const TextLine& line : layout.lines) {
    if (&line != layout.lines.data()) shown += U'|';
    for (size_t i = line.begin; i < line.end; ++i) shown += layout.letters[i].character;
  }
  return EncodeUtf8(shown);
}

TEST(TextLayoutTest, BreaksLines) {
  EXPECT_EQ(Broken("one two three", 40), "one two |three");
  EXPECT_EQ(Broken("one\n\ntwo\n", 100), "one\n|\n|two\n|");
  EXPECT_EQ(Broken("0000000000", 25), "0000|0000|00");
  EXPECT_EQ(Broken("客人黄昏到达", 40), "客人黄昏|到达");
  EXPECT_EQ(Broken("客人黄昏，到达", 40), "客人黄|昏，到达");
  EXPECT_EQ(Broken("客人黄（到）", 40), "客人黄|（到）");
  EXPECT_EQ(Broken("客人黄1200", 40), "客人黄|1200");
  EXPECT_EQ(Broken("客人木料\u00A0X12", 42), "客人木|料\u00A0X12");
  EXPECT_EQ(Broken("铁料\u00A0X6、电路板\u00A0X5", 68), "铁料\u00A0X6、|电路板\u00A0X5");
  EXPECT_EQ(Broken("客人X\u00A0木", 32), "客人|X\u00A0木");
  EXPECT_EQ(Broken("客人按“到达”", 52), "客人按|“到达”");
  EXPECT_EQ(Broken("客人", 1), "客|人");
  EXPECT_EQ(Broken("客人黄昏到。\n客人黄昏到达", 40), "客人黄|昏到。\n|客人黄昏|到达")
      << "no character alone on the last line";
  EXPECT_EQ(Broken("", 40), "");
}

TEST(TextLayoutTest, EndsWhatDoesNotFitInDots) {
  EXPECT_EQ(Broken("客人黄昏到达客人黄昏", 40, 2), "客人黄昏|到达客...");
  EXPECT_EQ(Broken("客人黄昏", 40, 1), "客人黄昏");
}

TEST(TextLayoutTest, PunctuationSuitsTheScript) {
  EXPECT_EQ(Broken("It’s loading…", 999), "It's loading...");
  EXPECT_EQ(Broken("“加载中…”", 999), "“加载中…”");
}

TEST(TextLayoutTest, KernsLatinPairs) {
  Font font;
  EXPECT_LT(font.Kern(U'T', U'o', false), -0.02f);
  EXPECT_EQ(font.Kern(U'1', U'1', true), 0);
}

TEST(TextLayoutTest, ReadsNestedTags) {
  const auto letters = ReadLetters("a<color=#FF0000>b<b>c</b></color><size=40>d", {.size = 10}, true);
  ASSERT_EQ(letters.size(), 4u);
  EXPECT_TRUE(!letters[0].coloured && letters[1].coloured && !letters[3].coloured);
  EXPECT_TRUE(letters[2].bold && !letters[3].bold);
  EXPECT_EQ(letters[2].rgba, 0xFF0000FFu);
  EXPECT_EQ(letters[3].size, 40);
}

TEST(TextLayoutTest, WhatIsNoTagStaysText) {
  for (const std::string text : {"1 < 2 > 0", "<color=#12>", "<size=x>", "<b", "<>"}) {
    EXPECT_EQ(Broken(text, 999), text);
  }
  EXPECT_EQ(ReadLetters("<b>", {}, false).size(), 3u);
  EXPECT_EQ(DecodeUtf8("a\xE5\x80z\xFF"), U"a\uFFFDz\uFFFD");
}

}  // namespace
}  // namespace engine::ui
