// The body of a request, a reply or a push, read and written through field lists. It keeps the JSON library out of
// the headers. Copies are handles to the same object; Copy makes another.
#pragma once

#include <boost/json/fwd.hpp>

#include "game/Common.h"

namespace game {

// A path is a key, or keys joined by "." that lead into nested objects. Null counts as absent. A value that does not
// fit the type asked for throws, which ends the handler that read it.
class JsonObject : public Hookable {
 public:
  JsonObject();
  explicit JsonObject(boost::json::object object);

  // The text must be one object.
  static JsonObject Parse(const std::string& text);
  static std::optional<JsonObject> TryParse(std::string_view text);
  std::string ToString() const;
  JsonObject Copy() const;
  boost::json::object& Raw() const { return *object_; }

  bool Has(const std::string& path) const { return At(path) != nullptr; }

  // Sets `value` if there is one, and says so.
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
  // What is absent reads as 0, or empty.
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
  // The whole object as a record.
  template <class T>
  T As() const {
    T record{};
    Fill(TypeOf<T>(), &record, false);
    return record;
  }
  // Fields whose keys are missing keep their values; lists are replaced unless `append` is set.
  void Fill(const Type& type, void* record, bool append) const;

  std::optional<JsonObject> Object(std::string_view path) const;
  JsonObject RequireObject(std::string_view path) const;
  // The elements of an array of objects; none if it is absent.
  std::vector<JsonObject> Objects(std::string_view path) const;

  // Adding a key that is present throws.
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

  std::shared_ptr<boost::json::object> object_;  // an inner object keeps the outermost alive
};

}  // namespace game
