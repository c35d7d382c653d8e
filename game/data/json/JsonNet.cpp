/*
 * Writes and reads records by their field lists. The nested form is a single call to WriteNested.
 * The flat form takes two passes: WriteFlat or ReadFlat handles the plain fields, then a walk over
 * the record's own fields carries the ListKV lists in nested form.
 */
#include "game/data/json/JsonNet.h"

#include "engine/core/Json.h"
#include "game/Common.h"

namespace game {
namespace {

// An optional list counts as well, so its element type is looked at first.
bool IsPairList(const Type& type) {
  const Type& list = type.kind == Kind::Optional ? type.element() : type;
  return list.kind == Kind::List && list.element().name == "ListKV";
}

// The flat form puts inner and outer fields into one object, where equal names would collide.
// Throwing keeps one from silently replacing the other.
void AddKey(json::object& to, std::string_view key, json::value value) {
  if (!to.emplace(key, std::move(value)).second)
    throw std::runtime_error(fmt::format("the key \"{}\" is written twice", key));
}

// Drops pairs that lack a key or a value. An element that is no object throws.
json::array WholePairs(const json::array& elements) {
  json::array pairs;
  for (const json::value& element : elements)
    if (element.as_object().contains("Key") && element.as_object().contains("Value")) pairs.push_back(element);
  return pairs;
}

}  // namespace

JsonObject JsonNet::Json(const Type& type, const void* record, JsonNetFlag group) {
  return JsonObject(std::move(WriteNested(type, record, static_cast<uint8_t>(group)).as_object()));
}

void JsonNetSerializer::Serialize(const Type& type, const void* record, JsonObject& output) {
  for (json::key_value_pair& entry : WriteFlat(type, record))
    AddKey(output.Raw(), entry.key(), std::move(entry.value()));
  EachField(type, const_cast<void*>(record), [&](const Field& field, const void* place) {
    if (!IsPairList(field.type())) return;
    json::value pairs = WriteNested(field.type(), place);
    // A list that is written as null gets no key at all.
    if (!pairs.is_null()) AddKey(output.Raw(), field.name, std::move(pairs));
  });
}

void JsonNetDeserializer::Deserialize(const JsonObject& object, const Type& type, void* record) {
  ReadFlat(type, record, object.Raw());
  EachField(type, record, [&](const Field& field, void* place) {
    const json::value* pairs = IsPairList(field.type()) ? object.Raw().if_contains(field.name) : nullptr;
    if (pairs) ReadNested(field.type(), place, WholePairs(pairs->as_array()));
  });
}

TYPES(JsonNetFlag);

}  // namespace game
