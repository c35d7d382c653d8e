// JsonObject is the body of a request, a reply or a push, read and written through field lists. It keeps the JSON
// library out of the headers. Copies are handles to the same object; Copy makes another.
#pragma once

#include <boost/json/fwd.hpp>

#include "game/Common.h"

namespace game {

// A path is a key, or keys joined by "." that lead into nested objects. Null counts as absent. A value that does not
// fit the requested type throws, which ends the handler that reads it.
class JsonObject : public Hookable {
 public:
  JsonObject();
  explicit JsonObject(boost::json::object object);

  // `text` must be one JSON object.
  static JsonObject Parse(const std::string& text);
  static std::optional<JsonObject> TryParse(std::string_view text);
  std::string ToString() const;
  JsonObject Copy() const;
  boost::json::object& Raw() const { return *object_; }

  bool Has(const std::string& path) const { return At(path) != nullptr; }

  // Take sets `value` and returns true, unless the path is absent.
  template <class T>
  bool Take(std::string_view path, T& value) const {
    return Read(At(path), TypeOf<T>(), &value);
  }
  template <class T>
  std::optional<T> Find(std::string_view path) const {
    T value{};
    if (!Take(path, value)) return std::nullopt;
    return value;
  }
  // Get returns 0, or an empty value, if the path is absent.
  template <class T>
  T Get(std::string_view path) const {
    T value{};
    Take(path, value);
    return value;
  }
  template <class T>
  T Require(std::string_view path) const {
    T value{};
    if (!Take(path, value)) ThrowMissing(path);
    return value;
  }
  // As reads the whole object as a record.
  template <class T>
  T As() const {
    T record{};
    Fill(TypeOf<T>(), &record, false);
    return record;
  }
  // Fill keeps the values of fields whose keys are missing. Lists are replaced unless `append` is set.
  void Fill(const Type& type, void* record, bool append) const;

  std::optional<JsonObject> Object(std::string_view path) const;
  JsonObject RequireObject(std::string_view path) const;
  // Objects returns the elements of an array of objects; none if the array is absent.
  std::vector<JsonObject> Objects(std::string_view path) const;

  // Add throws if the key is already present.
  template <class T>
  JsonObject& Add(std::string_view key, const T& value) {
    return AddValue(key, TypeOf<T>(), &value);
  }
  JsonObject& Add(std::string_view key, const char* text) { return Add(key, std::string(text)); }

  FIELDS(JsonObject)

 private:
  const boost::json::value* At(std::string_view path) const;
  JsonObject Inner(const boost::json::value& value, std::string_view path) const;
  JsonObject& AddValue(std::string_view key, const Type& type, const void* value);
  static bool Read(const boost::json::value* from, const Type& type, void* value);
  [[noreturn]] static void ThrowMissing(std::string_view path);

  explicit JsonObject(std::shared_ptr<boost::json::object> object) : object_(std::move(object)) {}

  std::shared_ptr<boost::json::object> object_;  // the handle of an inner object also keeps the outermost alive
};

}  // namespace game
