// JsonNet turns records into messages and back, in two forms. The nested form has an object for each inner record. The
// flat form puts the fields of an inner record beside the outer ones, skips lists of records, and zeroes what a message
// lacks.
#pragma once

#include "game/data/json/JsonObject.h"

namespace game {

// JsonNetFlag names the groups that a field may belong to, each as a bit. A field is written if it belongs to all
// groups that are asked for.
enum class JsonNetFlag : uint8_t {
  ZERO = 0,
  ONE = 1,
  TWO = 2,
  THREE = 4,
  FOUR = 8,
  FIVE = 16,
  SIX = 32,
  SEVEN = 64,
  EIGHT = 128,
  NINE = 255
};
ENUM(JsonNetFlag, ZERO, ONE, TWO, THREE, FOUR, FIVE, SIX, SEVEN, EIGHT, NINE)

// JsonNet is the nested form.
struct JsonNet {
  static JsonObject Json(const Type& type, const void* record, JsonNetFlag group);
  template <class T>
  static JsonObject Json(const T& record, JsonNetFlag group = JsonNetFlag::ZERO) {
    return Json(TypeOf<T>(), &record, group);
  }

  template <class T>
  static T Parse(const JsonObject& object) {
    return object.As<T>();
  }
  // Cover and Hatch fill a record in place. Cover replaces its lists, Hatch appends to them.
  template <class T>
  static void Cover(T& record, const JsonObject& object) {
    object.Fill(TypeOf<T>(), &record, false);
  }
  template <class T>
  static void Hatch(T& record, const JsonObject& object) {
    object.Fill(TypeOf<T>(), &record, true);
  }
};

// JsonNetSerializer and JsonNetDeserializer are the flat form. Of lists of records they only carry lists of ListKV.
struct JsonNetSerializer {
  // `output` may already hold keys, but none of the record's.
  static void Serialize(const Type& type, const void* record, JsonObject& output);
  template <class T>
  static void Serialize(const T& record, JsonObject& output) {
    Serialize(TypeOf<T>(), &record, output);
  }
};

struct JsonNetDeserializer {
  static void Deserialize(const JsonObject& object, const Type& type, void* record);
  template <class T>
  static T Deserialize(const JsonObject& object, T record = {}) {
    Deserialize(object, TypeOf<T>(), &record);
    return record;
  }
};

struct JsonNetExtensions {
  template <class T>
  static bool TryParse(const JsonObject& object, std::string_view path, T& value) {
    value = {};
    return object.Take(path, value);
  }
  template <class T>
  static T Parse(const JsonObject& object, std::string_view path) {
    return object.Get<T>(path);
  }
};

}  // namespace game
