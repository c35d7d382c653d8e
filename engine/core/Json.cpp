/*
 * Converts between values in memory and JSON by walking their Type descriptions, so that one set
 * of functions serves all records. WriteNested and ReadNested choose by kind and recurse through
 * records, lists, maps and holders until they reach scalars, whose conversions come from
 * JsonScalars. WriteFlat and ReadFlat spread nested records over a single object and use the
 * nested functions for the values in it. Misfits are thrown, and a read that throws may leave its
 * target partly changed, since values are stored as they are met.
 */
#include "engine/core/Json.h"

#include <fmt/format.h>

#include <algorithm>
#include <boost/json/parser.hpp>
#include <boost/json/serialize.hpp>
#include <charconv>
#include <cmath>

#include "engine/core/JsonScalars.h"

namespace engine {
namespace {

using namespace detail;

// Null and keys missing from a flat object end here. Scalars become 0, false or empty text, and
// whatever has a resize function is emptied; a type with neither is left as it is.
void ClearValue(const Type& type, void* place) {
  if (type.kind == Kind::Text) return As<std::string>(place).clear();
  if (type.IsScalar()) return StoreWhole(type, place, 0);
  if (type.resize) type.resize(place, 0);
}

// A float is written with seven digits, so that 0.1f reads 0.1. Whole values are written without a point.
json::value WriteFloat(const Type& type, const void* place) {
  double value = 0;
  if (type.size == sizeof(float)) {
    char text[32];
    std::from_chars(text, std::to_chars(text, std::end(text), As<float>(place), std::chars_format::general, 7).ptr,
                    value);
  } else {
    value = As<double>(place);
  }
  // JSON has no spelling for infinity or NaN, so 0 stands in for them.
  if (!std::isfinite(value)) return 0;
  // The bound keeps the cast within int64_t; larger whole values stay doubles.
  if (value == std::trunc(value) && std::abs(value) < 1e15) return int64_t(value);
  return value;
}

// Enumerations take the last line and are written as numbers, although reading also accepts member
// names.
json::value WriteScalar(const Type& type, const void* place) {
  if (type.kind == Kind::Text) return json::string(As<std::string>(place));
  if (type.kind == Kind::Bool) return As<bool>(place);
  if (type.kind == Kind::Float) return WriteFloat(type, place);
  return LoadInt(type, place);
}

void ReadScalar(const Type& type, void* place, const json::value& from) {
  if (from.is_null()) return ClearValue(type, place);
  if (from.is_string()) return StoreText(type, place, from.get_string());
  if (from.is_int64()) return StoreWhole(type, place, from.get_int64());
  if (from.is_bool()) return StoreBool(type, place, from.get_bool());
  // Signed integers were taken above, so this gets doubles and integers too large for int64_t.
  if (from.is_number()) return StoreNumber(type, place, from.to_number<double>());
  if (type.kind != Kind::Text) ThrowMisfit("a single value is wanted", ToJsonText(from));
  // A text field accepts a whole list or object and keeps it as JSON text.
  As<std::string>(place) = ToJsonText(from);
}

// Refusing duplicates matters most in flat mode, where fields of different nested records share
// one object and would otherwise lose a value silently.
void AddKey(json::object& to, std::string_view key, json::value value) {
  if (!to.emplace(key, std::move(value)).second) ThrowMisfit("key written twice", key);
}

bool IsListOfScalars(const Type& type) {
  return type.kind == Kind::List && type.element().IsScalar();
}

void WriteFlatField(std::string_view name, const Type& type, void* place, json::object& to) {
  if (type.kind == Kind::Optional || type.kind == Kind::Pointer) {
    if (type.count(place) > 0) WriteFlatField(name, type.element(), type.at(place, 0), to);
  } else if (type.kind == Kind::Record) {
    // The record's own name is dropped and its fields join `to`: a record with id and a nested pos
    // of x and y gives the keys id, x and y. Lists of records and maps match no branch and are
    // left out.
    EachField(type, place, [&](const Field& field, void* at) { WriteFlatField(field.name, field.type(), at, to); });
  } else if (type.IsScalar() || IsListOfScalars(type)) {
    AddKey(to, name, WriteNested(type, place));
  }
}

void ReadFlatField(std::string_view name, const Type& type, void* place, const json::object& from) {
  if (type.kind == Kind::Record) return ReadFlat(type, place, from);
  const json::value* value = from.if_contains(name);
  if (type.kind == Kind::Optional || type.kind == Kind::Pointer) {
    // A flat record has no key of its own that could show its absence, so a holder of a record is
    // always asked to fill. A holder of anything else is filled only if its key has a value that
    // is not null.
    type.resize(place, type.element().kind == Kind::Record || (value && !value->is_null()));
    if (type.count(place) > 0) ReadFlatField(name, type.element(), type.at(place, 0), from);
    return;
  }
  // Clearing comes first, so that a missing key does not leave the old value behind.
  ClearValue(type, place);
  if (value && (type.IsScalar() || IsListOfScalars(type))) ReadNested(type, place, *value);
}

void ReadField(const Field& field, void* place, const json::value& from, Lists lists) {
  try {
    ReadNested(field.type(), place, from, lists);
  } catch (const std::exception& error) {
    // Each level puts its field name in front, which builds a path: 1.5 for a whole number count
    // inside item reads "item: count: not a whole number: 1.5".
    ThrowMisfit(field.name, error.what());
  }
}

void ReadRecord(const Type& type, void* record, const json::value& from, Lists lists) {
  if (const json::object* keys = from.if_object()) {
    // The loop goes over the fields, not the keys, so unknown keys are ignored and fields without
    // a key keep their value.
    return EachField(type, record, [&](const Field& field, void* place) {
      if (const json::value* value = keys->if_contains(field.name)) ReadField(field, place, *value, lists);
    });
  }
  const json::array* values = from.if_array();
  if (!values) return ReadScalar(type, record, from);
  size_t index = 0;
  EachField(type, record, [&](const Field& field, void* place) {
    // A list shorter than the record leaves the remaining fields unchanged; a longer one throws
    // below, after the fields have been filled.
    if (index < values->size()) ReadField(field, place, (*values)[index++], lists);
  });
  if (index < values->size()) ThrowMisfit("more values than fields", ToJsonText(from));
}

void ReadList(const Type& type, void* list, const json::value& from, Lists lists) {
  const json::array* values = from.if_array();
  if (!values) ThrowMisfit("a list is wanted", ToJsonText(from));
  // Emptying first gives new elements, so that keys missing from a row do not inherit values from
  // the element that was there before.
  if (lists == Lists::Cover) type.resize(list, 0);
  const size_t kept = type.count(list);
  type.resize(list, kept + values->size());
  // With two elements kept and three read, places 2 to 4 take values 0 to 2. The mode is not
  // handed on, so lists inside the new elements are read with Cover.
  for (size_t i = kept; i < type.count(list); ++i) ReadNested(type.element(), type.at(list, i), (*values)[i - kept]);
}

void ReadMap(const Type& type, void* map, const json::value& from, Lists lists) {
  const json::object* entries = from.if_object();
  if (!entries) ThrowMisfit("an object is wanted", ToJsonText(from));
  if (lists == Lists::Cover) type.resize(map, 0);
  const Type& keyType = type.key();
  // The type's make function creates the key when given null and serves as its deleter, so the key
  // is released even if reading throws. One key object is reused for all entries.
  const std::unique_ptr<void, void* (*)(void*)> key(keyType.make(nullptr), keyType.make);
  for (const json::key_value_pair& entry : *entries) {
    StoreText(keyType, key.get(), entry.key());
    // The mode is handed on here: under Hatch, an entry that exists already is read into again,
    // and a list in it grows.
    ReadNested(type.element(), type.find(map, key.get(), true), entry.value(), lists);
  }
}

json::object WriteMap(const Type& type, void* map, uint8_t group) {
  json::object entries;
  type.each(map, [&](const void* key, void* value) {
    const bool isText = type.key().kind == Kind::Text;
    // JSON keys are text. A text key is used as it is, since ToJsonText would add quotes; others
    // use their JSON spelling, such as "12", which StoreText turns back on reading.
    const std::string name = isText ? As<std::string>(key) : ToJsonText(WriteNested(type.key(), key));
    AddKey(entries, name, WriteNested(type.element(), value, group));
  });
  return entries;
}

// AppendText writes JSON itself, because the library's own writer spells 0.1 as 1E-1.
void AppendText(std::string& text, const json::value& value) {
  if (const json::array* items = value.if_array()) {
    text += '[';
    for (const json::value& item : *items) {
      // The first item is known by its address, so the loop must go over references, not copies.
      if (&item != items->begin()) text += ',';
      AppendText(text, item);
    }
    text += ']';
  } else if (const json::object* entries = value.if_object()) {
    text += '{';
    for (const json::key_value_pair& entry : *entries) {
      if (&entry != entries->begin()) text += ',';
      // Serializing the key adds its quotes and escapes.
      text.append(json::serialize(entry.key())).append(":");
      AppendText(text, entry.value());
    }
    text += '}';
  } else if (const double* number = value.if_double()) {
    text += std::isfinite(*number) ? fmt::format("{}", *number) : "null";
  } else {
    text += json::serialize(value);
  }
}

std::optional<json::value> Parse(std::string_view text, std::string* failure) {
  json::parser parser({}, {.max_depth = 128, .allow_comments = true, .allow_trailing_commas = true});
  json::error_code error;
  const size_t used = parser.write(text.data(), text.size(), error);
  if (!error) return parser.release();
  const auto line = 1 + std::count(text.begin(), text.begin() + std::min(used, text.size()), '\n');
  if (failure) *failure = "line " + std::to_string(line) + ": " + error.message();
  return std::nullopt;
}

}  // namespace

json::value ParseJson(std::string_view text) {
  std::string failure;
  if (auto value = Parse(text, &failure)) return std::move(*value);
  ThrowMisfit("not JSON", failure);
}

std::optional<json::value> TryParseJson(std::string_view text) {
  return Parse(text, nullptr);
}

std::string ToJsonText(const json::value& value) {
  std::string text;
  AppendText(text, value);
  return text;
}

json::object WriteFlat(const Type& type, const void* record) {
  json::object flat;
  WriteFlatField({}, type, const_cast<void*>(record), flat);
  return flat;
}

void ReadFlat(const Type& type, void* record, const json::object& from) {
  EachField(type, record, [&](const Field& field, void* at) { ReadFlatField(field.name, field.type(), at, from); });
}

json::value WriteNested(const Type& type, const void* value, uint8_t group) {
  // The accessors of Type take a mutable pointer. Writing only reads through it.
  void* place = const_cast<void*>(value);
  switch (type.kind) {
    case Kind::Record: {
      json::object record;
      EachField(type, place, [&](const Field& field, void* at) {
        // All bits asked for must be set: group 3 takes a field of group 7 but not one of group 1,
        // and group 0 takes every field. The group is passed down, so it also filters nested
        // records.
        if ((field.group & group) == group) AddKey(record, field.name, WriteNested(field.type(), at, group));
      });
      return record;
    }
    case Kind::List: {
      json::array list;
      for (size_t i = 0; i < type.count(place); ++i)
        list.push_back(WriteNested(type.element(), type.at(place, i), group));
      return list;
    }
    case Kind::Map:
      return WriteMap(type, place, group);
    case Kind::Optional:
    case Kind::Pointer:
      // An empty holder becomes null, which ReadNested turns back into an empty one.
      return type.count(place) > 0 ? WriteNested(type.element(), type.at(place, 0), group) : json::value();
    case Kind::Ref:
    case Kind::Address:
      return nullptr;
    default:
      return WriteScalar(type, place);
  }
}

void ReadNested(const Type& type, void* value, const json::value& from, Lists lists) {
  // Null is handled before the mode is looked at, so it empties a list or map even under Hatch.
  if (from.is_null()) return ClearValue(type, value);
  switch (type.kind) {
    case Kind::Record:
      return ReadRecord(type, value, from, lists);
    case Kind::List:
      return ReadList(type, value, from, lists);
    case Kind::Map:
      return ReadMap(type, value, from, lists);
    case Kind::Optional:
    case Kind::Pointer:
      type.resize(value, 1);
      // Whether the holder was really filled is checked, because `at` needs an element to point
      // to.
      if (type.count(value) > 0) ReadNested(type.element(), type.at(value, 0), from, lists);
      return;
    case Kind::Ref:  // the template loader sets references, once all objects exist
    case Kind::Address:
      return;
    default:
      ReadScalar(type, value, from);
  }
}

}  // namespace engine
