// Json.h reads records from JSON and writes them, by their field lists. There are three modes:
//
//   mode     key missing      absent value written   nested record        list of records
//   Table    default stays    -                      own object           read
//   Flat     0 or none        left out               joins the outer one  skipped
//   Nested   value stays      null                   own object           written by group, read
//
// Integers accept 12, 12.0 and "12"; an enumeration also a member's name; a record also a list of its fields in order,
// or a text if it has FromText. What does not fit throws.
#pragma once

#include <boost/json/array.hpp>
#include <boost/json/object.hpp>
#include <boost/json/value.hpp>
#include <string>
#include <string_view>

#include "engine/core/FunctionRef.h"
#include "engine/core/Type.h"

namespace engine {

namespace json = boost::json;

// ParseJson throws on a syntax error and names its line. Comments and trailing commas are allowed.
json::value ParseJson(std::string_view text);
std::optional<json::value> TryParseJson(std::string_view text);
std::string ToJsonText(const json::value& value);

json::object WriteFlat(const Type& type, const void* record);
void ReadFlat(const Type& type, void* record, const json::object& from);

// Reading a list either replaces the old one (Cover) or appends to it (Hatch).
enum class Lists { Cover, Hatch };

// WriteNested writes only the fields that belong to all bits of `group`.
json::value WriteNested(const Type& type, const void* value, uint8_t group = 0);
void ReadNested(const Type& type, void* value, const json::value& from, Lists lists = Lists::Cover);

// ReadTable reads the rows of a design table, and fills them while the text is being parsed. `nextRow` returns the
// place for each row.
void ReadTable(std::string_view text, const Type& row, FunctionRef<void*()> nextRow);

template <class T>
json::object WriteFlat(const T& record) {
  return WriteFlat(TypeOf<T>(), &record);
}

template <class T>
void ReadFlat(T& record, const json::object& from) {
  ReadFlat(TypeOf<T>(), &record, from);
}

template <class T>
requires(!std::is_same_v<T, Type>) json::value WriteNested(const T& value, uint8_t group = 0) {
  return WriteNested(TypeOf<T>(), &value, group);
}

template <class T>
void ReadNested(T& value, const json::value& from, Lists lists = Lists::Cover) {
  ReadNested(TypeOf<T>(), &value, from, lists);
}

template <class T>
T FromJson(const json::value& from) {
  T value{};
  ReadNested(value, from);
  return value;
}

// JsonValue returns the value under a key, or the fallback if the key is missing or null.
template <class T>
T JsonValue(const json::object& from, std::string_view key, T fallback = T()) {
  const json::value* value = from.if_contains(key);
  return value && !value->is_null() ? FromJson<T>(*value) : fallback;
}

}  // namespace engine
