/*
 * Stores a single value of one sort in a field of another, or throws if that would lose its
 * meaning. The Store functions pass a value on to one another until one fits the field's kind:
 * whole numbers fall back to StoreNumber, and StoreNumber to StoreText. StoreText ends the chain,
 * since it throws for a type that has no parse function and is neither text, holder nor scalar.
 */
#include "engine/core/JsonScalars.h"

#include <charconv>
#include <cmath>

namespace engine::detail {
namespace {

// Up to about this size a double holds each whole number exactly; beyond it, neighbours start to
// merge.
constexpr double kLargestExactWhole = 9e15;

std::string ShortestText(double value) {
  char text[400];
  return {text, std::to_chars(text, std::end(text), value, std::chars_format::fixed).ptr};
}

template <class T>
std::optional<T> ParseAll(std::string_view text) {
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The whole text must be used up, so "12px" is refused instead of being read as 12.
  return error == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
}

bool IsHolder(const Type& type) {
  return type.kind == Kind::Optional || type.kind == Kind::Pointer;
}

void* Filled(const Type& holder, void* place) {
  holder.resize(place, 1);
  return holder.at(place, 0);
}

}  // namespace

void ThrowMisfit(std::string_view what, std::string_view value) {
  throw std::runtime_error(std::string(what) + ": " + std::string(value));
}

void StoreWhole(const Type& type, void* place, int64_t value) {
  if (type.kind == Kind::Int || type.kind == Kind::Enum) return StoreInt(type, place, value);
  if (type.kind == Kind::Text) return StoreText(type, place, std::to_string(value));
  if (IsHolder(type)) return StoreWhole(type.element(), Filled(type, place), value);
  StoreNumber(type, place, double(value));
}

void StoreNumber(const Type& type, void* place, double value) {
  switch (type.kind) {
    case Kind::Bool:
      As<bool>(place) = value != 0;
      return;
    case Kind::Float:
      if (type.size == sizeof(float))
        As<float>(place) = float(value);
      else
        As<double>(place) = value;
      return;
    case Kind::Int:
    case Kind::Enum:
      // NaN fails the first test because it differs from itself, and infinity fails the second, so
      // neither reaches the cast.
      if (value != std::trunc(value) || std::abs(value) > kLargestExactWhole)
        ThrowMisfit("not a whole number", ShortestText(value));
      return StoreInt(type, place, int64_t(value));
    default:
      StoreText(type, place, ShortestText(value));
  }
}

void StoreBool(const Type& type, void* place, bool value) {
  if (type.kind == Kind::Text) return StoreText(type, place, value ? "true" : "false");
  StoreWhole(type, place, value);
}

void StoreText(const Type& type, void* place, std::string_view text) {
  if (type.kind == Kind::Text) {
    As<std::string>(place).assign(text);
    return;
  }
  // A type's own parser comes before the general rules, which lets a record be read from text.
  if (type.parse) return type.parse(place, text);
  if (IsHolder(type)) return StoreText(type.element(), Filled(type, place), text);
  if (!type.IsScalar()) ThrowMisfit("a single value does not fit here", text);

  // Member names are tried before numbers. Whole numbers come before doubles to keep large ones
  // exact; "12.0" fails as a whole number, is read as a double and still fits an integer.
  if (const auto member = EnumValue(type, text)) return StoreInt(type, place, *member);
  if (const auto whole = ParseAll<int64_t>(text)) return StoreWhole(type, place, *whole);
  if (const auto number = ParseAll<double>(text)) return StoreNumber(type, place, *number);
  if (type.kind == Kind::Bool && (text == "true" || text == "false")) return StoreWhole(type, place, text == "true");
  ThrowMisfit(type.members.empty() ? "not a number" : "not a " + std::string(type.name), text);
}

}  // namespace engine::detail
