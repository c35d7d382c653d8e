// TextLayout breaks letters into lines and gives each its place: Latin between words, Chinese between characters.
#pragma once
#include <limits>
#include <vector>

#include "engine/ui/text/Font.h"
#include "engine/ui/text/Markup.h"

namespace engine::ui {

inline constexpr float kUnlimited = std::numeric_limits<float>::infinity();

struct PlacedLetter : Letter {
  float x = 0;  // From the start of its line.
  float advance = 0;
};

struct TextLine {
  size_t begin = 0;  // Indices of the line's letters, with the spaces and the line break that end it.
  size_t end = 0;
  float width = 0;  // Without those spaces.
  float size = 0;   // Of the line's largest letter; 0 if it has none.
};

struct TextLayout {
  std::vector<PlacedLetter> letters{};
  std::vector<TextLine> lines{};  // Never empty.
  float width = 0;
  bool cut = false;         // There were more lines than allowed; the last one ends in an ellipsis.
  bool splitsWord = false;  // A word was too long for a line.
};

// `maxLines` 0 allows any number. A word longer than `width` is broken where it must be.
TextLayout LayOutText(Font& font, const std::vector<Letter>& letters, float width = kUnlimited, int maxLines = 0);

}  // namespace engine::ui
