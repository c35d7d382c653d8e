// Ink names the theme's colours for code, as content/Theme/Colors.json does.
#pragma once

#include <string>

#include "game/Common.h"

namespace game::kit {

// Plain is no colour of its own: a text or symbol takes the colour that the plate under it has for texts.
enum class Ink { Plain, Text, Soft, Amber, Short, Good, Cold, Risk, Monster, Line, LockedText };
ENUM(Ink, Plain, Text, Soft, Amber, Short, Good, Cold, Risk, Monster, Line, LockedText)

Color ColorOf(Ink ink);
Color ColorOfQuality(int itemQuality);

// Inked puts colour tags around words that are part of a text.
std::string Inked(std::string_view words, Ink ink);
std::string Inked(std::string_view words, Color color);

}  // namespace game::kit
