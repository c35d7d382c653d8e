/*
 * Implements a shared handle to a JSON object. Reads resolve a path with At and hand the value
 * found to ReadNested, which converts it by the type's field list. Handles to inner objects point
 * into the same tree, so a write through one is seen through the others.
 */
#include "game/data/json/JsonObject.h"

#include "engine/core/Json.h"
#include "engine/core/Strings.h"
#include "engine/script/Conversion.h"

namespace game {
namespace {

// Scripts read a copy of a JsonObject, as one of their tables.
json::object ToTable(const JsonObject& object) {
  return object.Raw();
}

// A JsonObject from a script is passed on as a handle to the same object, while a table becomes a
// new one.
void FromScript(const script::Value& given, void* place) {
  *static_cast<JsonObject*>(place) =
      given.Is<JsonObject*>() ? *given.As<JsonObject*>() : JsonObject(given.As<json::object>());
}

const bool kJsonObjectConverted = script::ListConversion(TypeOf<JsonObject>, FromScript);
const bool kJsonObjectExposed = script::Expose<&JsonObject::Parse, &JsonObject::ToString, &JsonObject::Has>() &&
                                script::Expose<&ToTable>("JsonObject");

}  // namespace

JsonObject::JsonObject() : object_(std::make_shared<json::object>()) {}

JsonObject::JsonObject(json::object object) : object_(std::make_shared<json::object>(std::move(object))) {}

std::optional<JsonObject> JsonObject::TryParse(std::string_view text) {
  std::optional<json::value> value = TryParseJson(text);
  // Valid JSON of another kind, such as "[1]", is refused like broken text.
  if (!value || !value->is_object()) return std::nullopt;
  return JsonObject(std::move(value->get_object()));
}

JsonObject JsonObject::Parse(const std::string& text) {
  if (auto object = TryParse(text)) return *object;
  throw std::runtime_error("the text is no JSON object");
}

std::string JsonObject::ToString() const {
  return ToJsonText(*object_);
}

JsonObject JsonObject::Copy() const {
  // Passing the object rather than the pointer copies the whole tree. A copy of an inner object no
  // longer keeps the outer one alive.
  return JsonObject(*object_);
}

// For "hero.id" in {"hero":{"id":7}} the first step finds the inner object and makes it the
// holder, and the second finds 7. A key that itself contains "." cannot be reached.
const json::value* JsonObject::At(std::string_view path) const {
  const json::object* holder = object_.get();
  const json::value* value = nullptr;
  for (std::string_view key : Split(path, '.')) {
    value = holder ? holder->if_contains(key) : nullptr;
    if (!value) return nullptr;
    // A value that is no object leaves no holder, so a longer path such as "hero.id.x" ends as
    // absent instead of throwing.
    holder = value->if_object();
  }
  return value->is_null() ? nullptr : value;
}

// An absent value leaves `value` as it was, which lets callers keep a default.
bool JsonObject::Read(const json::value* from, const Type& type, void* value) {
  if (from) ReadNested(type, value, *from);
  return from != nullptr;
}

void JsonObject::Fill(const Type& type, void* record, bool append) const {
  ReadNested(type, record, json::value(*object_), append ? Lists::Hatch : Lists::Cover);
}

void JsonObject::ThrowMissing(std::string_view path) {
  throw std::runtime_error(fmt::format("the key \"{}\" is missing", path));
}

JsonObject JsonObject::Inner(const json::value& value, std::string_view path) const {
  if (!value.is_object()) throw std::runtime_error(fmt::format("\"{}\" holds no object", path));
  // The new pointer shares ownership with the outer object but points at the inner one, so nothing
  // is copied. Adding keys to the enclosing object can move its values, so do not do that while an
  // inner handle is in use.
  return JsonObject(std::shared_ptr<json::object>(object_, const_cast<json::object*>(&value.get_object())));
}

std::optional<JsonObject> JsonObject::Object(std::string_view path) const {
  const json::value* value = At(path);
  if (!value) return std::nullopt;
  return Inner(*value, path);
}

JsonObject JsonObject::RequireObject(std::string_view path) const {
  if (auto inner = Object(path)) return *inner;
  ThrowMissing(path);
}

// One element that is no object, null included, makes the whole call throw.
std::vector<JsonObject> JsonObject::Objects(std::string_view path) const {
  const json::value* value = At(path);
  if (!value) return {};
  if (!value->is_array()) throw std::runtime_error(fmt::format("\"{}\" holds no array", path));
  std::vector<JsonObject> objects;
  for (const json::value& element : value->get_array()) objects.push_back(Inner(element, path));
  return objects;
}

JsonObject& JsonObject::AddValue(std::string_view key, const Type& type, const void* value) {
  // emplace leaves an existing key as it is and reports false, so the old value survives the
  // throw.
  if (!object_->emplace(key, WriteNested(type, value)).second)
    throw std::runtime_error(fmt::format("the key \"{}\" is written twice", key));
  return *this;
}

TYPES(JsonObject);

}  // namespace game
