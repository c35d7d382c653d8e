/*
 * Checks the filling of text patterns with arguments, the writing of times, and the counting and
 * cutting of UTF-8 text. A pattern's place holds an index and, if wanted, a width and a format, as
 * in {0,-4:D2}. A pattern that cannot be filled still gives text, and the tests read the world's
 * complaints to see whether it was logged.
 */
#include "engine/core/Format.h"

#include "engine/core/Strings.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

using FormatTest = WorldTest;

TEST_F(FormatTest, FillsPatterns) {
  // Only the pattern's own *n becomes a line break, not the argument's. Widths count characters,
  // not bytes, and a negative one aligns to the left. Halves round away from zero, judged by the
  // number's short decimal form: 2.675f is really a little below 2.675 and still gives 2.68. A
  // negative number that rounds to zero loses its sign.
  const std::tuple<const char*, FormatArgument, const char*> kCases[] = {
      {"{{{0}}}*n", "a*n", "{a*n}\n"},
      {"[{0,4}]", "门", "[   门]"},
      {"[{0,-4:D2}]", 7, "[07  ]"},
      {"{0:D3}", -7, "-007"},
      {"{0:N2}", 1234567.895, "1,234,567.90"},
      {"{0:N0}", 999.5f, "1,000"},
      {"{0:0.00}", 2.675f, "2.68"},
      {"{0:0}", -2.5f, "-3"},
      {"{0:0}", -0.2f, "0"},
      {"{0:0.#}", 3.04f, "3"},
      {"{0:00}", 0, "00"},
      {"{0:F1}", 9.96, "10.0"},
      {"{0:P0}", 0.125f, "13%"},
      {"{0:0.0%}", 0.5, "50.0%"},
      {"{0:X2}", 10, "0A"},
      {"{0}", 0.1f, "0.1"},
      {"{0}", 1.0f / 3, "0.3333333"},
      {"{0}", 1e7f, "10000000"},
      {"{0:0.0}", NAN, "--"},
      {"open {", 1, "open {"},
  };
  for (const auto& [pattern, argument, expected] : kCases)
    EXPECT_EQ(FormatList(pattern, {&argument, 1}), expected) << pattern;
  EXPECT_TRUE(TakeComplaints().empty());
}

TEST_F(FormatTest, AMissingArgumentIsLoggedAndItsPlaceStays) {
  EXPECT_EQ(Format("{1} and {0} and {2}", "a", "b"), "b and a and {2}");
  EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(FormatTest, WritesTimes) {
  // Fractions are cut off, not rounded. 3723 s are 1 h, 2 min and 3 s, or 62 min and 3 s where
  // hours are not shown.
  EXPECT_EQ(FormatClock(42.9), "0:42");
  EXPECT_EQ(FormatClock(-3), "0:00");
  EXPECT_EQ(FormatClock(3723), "1:02:03");
  EXPECT_EQ(FormatClock(3723, ClockStyle::MinutesSeconds), "62:03");
  EXPECT_EQ(FormatClock(100 * 3600 + 60, ClockStyle::HoursMinutes), "100:01");
  EXPECT_EQ(FormatClock(INFINITY), "--");
}

TEST(Strings, CountsAndCutsByCharactersAndSurvivesBrokenBytes) {
  EXPECT_EQ(CountCharacters("a门😀"), 3);
  // The emoji takes two UTF-16 units, so 1 + 1 + 2 = 4.
  EXPECT_EQ(CountUtf16Units("a门😀"), 4);
  EXPECT_EQ(FirstCharacters("a门😀", 2), "a门");
  // Each byte that belongs to no valid character counts as one.
  EXPECT_EQ(CountCharacters("\xE9\x97"), 2);  // cut off
  EXPECT_EQ(CountCharacters("\xC0\xAF"), 2);  // an overlong slash
  std::string text;
  for (const char32_t character : {U'a', U'é', U'门', U'😀'}) AppendCharacter(text, character);
  EXPECT_EQ(text, "aé门😀");
}

}  // namespace
}  // namespace engine
