#include "engine/ui/Theme.h"

#include "engine/assets/ContentChanged.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

namespace engine::ui {
namespace {

constexpr std::string_view kStateKeys[2][4] = {
    {"", "hover", "pressed", "disabled"},
    {"", "selectedHover", "selectedPressed", "selectedDisabled"},
};

json::object ReadThemeFile(std::string_view name) {
  const auto file = Resources::Load<JsonAsset>("Theme/" + std::string(name));
  return file ? file->value.as_object() : json::object();
}

// WithInherited handles a style that is "like" another: it starts from that one's entries.
json::object WithInherited(const json::object& own, const json::object& styles) {
  const json::value* like = own.if_contains("like");
  json::object all = like ? WithInherited(styles.at(like->as_string()).as_object(), styles) : json::object();
  if (own.contains("fill")) all.erase("fillTo");
  for (const auto& entry : own) all[entry.key()] = entry.value();
  return all;
}

void Overlay(Look& look, const json::object& entries, const json::object& colors) {
  json::object plain;
  for (const auto& entry : entries) {
    const json::string* name = entry.value().if_string();
    const json::value* color = name ? colors.if_contains(*name) : nullptr;
    plain[entry.key()] = color ? *color : entry.value();
  }
  ReadNested(look, plain);
  if (entries.contains("fill") && !entries.contains("fillTo")) look.fillTo = look.fill;
}

Style ReadStyle(const json::object& entries, const json::object& colors) {
  Style style;
  for (const bool selected : {false, true}) {
    for (int state = 0; state < 4; ++state) {
      Look& look = style.looks[selected][state];
      Overlay(look, entries, colors);
      for (const std::string_view key : {std::string_view(selected ? "selected" : ""), kStateKeys[selected][state]}) {
        if (const json::value* changes = entries.if_contains(key)) Overlay(look, changes->as_object(), colors);
      }
    }
  }
  return style;
}

// ReadStyles changes the styles in place, since plates point at them.
void ReadStyles(std::map<std::string, Style>& into) {
  const json::object colors = ReadThemeFile("Colors");
  const json::object styles = ReadThemeFile("Styles");
  for (const auto& entry : styles)
    into[entry.key()] = ReadStyle(WithInherited(entry.value().as_object(), styles), colors);
}

// BlendColors gives a fully transparent colour the hue of the other one, so that it does not tint what is fading in.
Color BlendColors(Color from, Color to, float t) {
  return Lerp(from.a == 0 ? to.WithAlpha(0) : from, to.a == 0 ? from.WithAlpha(0) : to, t);
}

}  // namespace

Look Blend(const Look& from, const Look& to, float t) {
  Look look = to;
  for (Color Look::*color : {&Look::fill, &Look::fillTo, &Look::edge, &Look::halo, &Look::lip, &Look::ink}) {
    look.*color = BlendColors(from.*color, to.*color, t);
  }
  for (float Look::*number : {&Look::edgeWidth, &Look::haloWidth, &Look::lipHeight, &Look::dim, &Look::opacity}) {
    look.*number = Lerp(from.*number, to.*number, t);
  }
  look.shift = Lerp(from.shift, to.shift, t);
  return look;
}

Theme::Theme() {
  ReadStyles(styles_);
  ContentChanged().Add([this] { ReadStyles(styles_); });
}

const Style& Theme::Find(const std::string& name) {
  const auto [entry, isNew] = styles_.try_emplace(name);
  if (isNew) {
    Log::Warning("the theme has no style \"{}\"", name);
    entry->second = ReadStyle({{"fill", "#FFFFFF"}}, {});
  }
  return entry->second;
}

}  // namespace engine::ui
