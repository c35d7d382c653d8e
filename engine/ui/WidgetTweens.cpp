#include "engine/ui/WidgetTweens.h"

#include "engine/core/Strings.h"
#include "engine/ui/Widgets.h"

namespace engine::tween {
namespace {

template <class T>
Tween Field(const Entry& owner, T& field, T to, float seconds) {
  const auto get = [&field] { return field; };
  const auto set = [&field](T value) { field = value; };
  return Value(owner, get, set, to, seconds);
}

template <class W, class T>
Tween Property(W& widget, T (W::*getter)() const, void (W::*setter)(T), T to, float seconds) {
  const auto get = [&widget, getter] { return (widget.*getter)(); };
  const auto set = [&widget, setter](T value) { (widget.*setter)(value); };
  return Value(widget, get, set, to, seconds);
}

// TagLength returns the bytes of the tag that the text begins with, or 0 if it begins with a letter.
size_t TagLength(std::string_view text) {
  const size_t close = text.front() == '<' ? text.find('>') : text.npos;
  return close != text.npos && ui::ReadLetters(text.substr(0, close + 1), {}, true).empty() ? close + 1 : 0;
}

std::string FirstLetters(std::string_view words, int count, bool readsTags) {
  std::string shown;
  while (!words.empty()) {
    const size_t tag = readsTags ? TagLength(words) : 0;
    const size_t length = tag ? tag : FirstCharacters(words, 1).size();
    if (tag || count-- > 0) shown += words.substr(0, length);
    words.remove_prefix(length);
  }
  return shown;
}

}  // namespace

Tween MoveAnchored(ui::Rectangle& rectangle, Vec2 to, float seconds) {
  return Property(rectangle, &ui::Rectangle::AnchoredPosition, &ui::Rectangle::SetAnchoredPosition, to, seconds);
}

Tween Fade(ui::Visual& visual, float alpha, float seconds) {
  return Field(visual, visual.color.a, alpha, seconds);
}

Tween Fade(ui::Group& group, float alpha, float seconds) {
  return Field(group, group.alpha, alpha, seconds);
}

Tween Colour(ui::Visual& visual, Color to, float seconds) {
  return Field(visual, visual.color, to, seconds);
}

Tween Fill(ui::Image& image, float share, float seconds) {
  return Property(image, &ui::Image::Fill, &ui::Image::SetFill, share, seconds);
}

Tween Typewrite(ui::Text& text, std::string words, float seconds) {
  const auto letters = float(ui::ReadLetters(words, {}, text.ReadsTags()).size());
  const Tween::Show show = [&text, letters, words = std::move(words)](float t) {
    text.SetText(FirstLetters(words, RoundToInt(t * letters), text.ReadsTags()));
  };
  return Tween(text, seconds, [show] { return show; }).SetEase(Ease::Linear);
}

}  // namespace engine::tween
