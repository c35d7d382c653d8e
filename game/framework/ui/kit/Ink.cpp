#include "game/framework/ui/kit/Ink.h"

#include "engine/assets/Resources.h"

namespace game::kit {
namespace {

Color NamedColor(const std::string& name) {
  const auto colors = engine::Resources::Load<Dictionary<std::string, Color>>("Theme/Colors");
  const Color* color = colors ? colors->Find(name) : nullptr;
  return color ? *color : Color::White();
}

}  // namespace

Color ColorOf(Ink ink) {
  return ink == Ink::Plain ? Color::White() : NamedColor(EnumName(ink));
}

Color ColorOfQuality(int itemQuality) {
  constexpr const char* kNames[] = {"Line", "Line", "Soft", "Good", "Cold", "Rare", "Amber"};
  return NamedColor(kNames[std::clamp(itemQuality, 0, int(std::size(kNames)) - 1)]);
}

std::string Inked(std::string_view words, Ink ink) {
  return ink == Ink::Plain ? std::string(words) : Inked(words, ColorOf(ink));
}

std::string Inked(std::string_view words, Color color) {
  const auto byte = [](float share) { return RoundToInt(share * 255); };
  return fmt::format("<color=#{:02X}{:02X}{:02X}>{}</color>", byte(color.r), byte(color.g), byte(color.b), words);
}

}  // namespace game::kit
