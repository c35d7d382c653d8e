// These functions make tweens of widgets. Each tween ends with the widget it changes.
#pragma once

#include <string>

#include "engine/animation/Tweens.h"

namespace engine::ui {
class Group;
class Image;
class Rectangle;
class Text;
class Visual;
}  // namespace engine::ui

namespace engine::tween {

Tween MoveAnchored(ui::Rectangle& rectangle, Vec2 to, float seconds);
Tween Fade(ui::Visual& visual, float alpha, float seconds);
Tween Fade(ui::Group& group, float alpha, float seconds);
Tween Colour(ui::Visual& visual, Color to, float seconds);
Tween Fill(ui::Image& image, float share, float seconds);

// Typewrite writes the words letter by letter, at an even pace. Tags are complete from the start.
Tween Typewrite(ui::Text& text, std::string words, float seconds);

}  // namespace engine::tween
