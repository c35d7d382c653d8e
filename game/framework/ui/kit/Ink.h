// The theme's colours for code, by the names they have in content/Theme/Colors.json.
#pragma once

#include <string>

#include "game/Common.h"

namespace game::kit {

// Plain is no colour of its own: a text or symbol takes the ink of the plate under it.
enum class Ink { Plain, Text, Soft, Amber, Short, Good, Cold, Risk, Monster, Line, LockedText };
ENUM(Ink, Plain, Text, Soft, Amber, Short, Good, Cold, Risk, Monster, Line, LockedText)

Color ColorOf(Ink ink);
Color ColorOfQuality(int itemQuality);

// The words between colour tags, for part of a text.
std::string Inked(std::string_view words, Ink ink);
std::string Inked(std::string_view words, Color color);

}  // namespace game::kit
