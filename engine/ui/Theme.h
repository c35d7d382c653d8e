// A Theme has the looks of plates in all their states, by name, as content/Theme/Styles.json gives them.
#pragma once
#include <map>
#include <string>

#include "engine/core/Math.h"

namespace engine::ui {

enum class ControlState { Normal, Hover, Pressed, Disabled };
ENUM(ControlState, Normal, Hover, Pressed, Disabled)

inline constexpr Color kTextInk = Color::Hex(0xF4EFE6);

struct Look {
  Color fill = Color::Clear();  // At the top, running into `fillTo` at the bottom.
  Color fillTo = Color::Clear();
  Color edge = Color::Clear();  // Inside the outline.
  Color halo = Color::Clear();  // Outside it.
  Color lip = Color::Clear();   // Below it: a button's lip or a window's shadow.
  Color ink = kTextInk;         // Colour of the text and the one-colour icons on the plate.
  float radius = 0;
  float edgeWidth = 0;
  float haloWidth = 0;
  float lipHeight = 0;
  float dim = 1;      // Alpha of the pictures on the plate.
  float opacity = 1;  // Of the plate and all that is on it.
  float pulse = 0;    // The plate alone pales by this much, once a second.
  Vec2 shift{};       // Moves the plate and all that is on it.
  FIELDS(Look, fill, fillTo, edge, halo, lip, ink, radius, edgeWidth, haloWidth, lipHeight, dim, opacity, pulse, shift)
};

Look Blend(const Look& from, const Look& to, float t);

struct Style {
  Look looks[2][4]{};

  const Look& In(ControlState state, bool selected) const { return looks[selected][static_cast<int>(state)]; }
};

class Theme {
 public:
  Theme();

  // Find logs an unknown name and returns a plain white style.
  const Style& Find(const std::string& name);

 private:
  std::map<std::string, Style> styles_;
};

}  // namespace engine::ui
