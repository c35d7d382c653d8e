/*
 * Keeps settings by key in one JSON object, loaded from a file on first use. Getters look a key up
 * and return the fallback if it is absent or holds another kind of value. Setters change only the
 * memory; Flush writes the file, as does the end of the world.
 */
#include "engine/core/Preferences.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"

namespace engine {
namespace {

class Store {
 public:
  Store() {
    const auto text = Files::ReadText(file_);
    if (!text) return;
    auto stored = TryParseJson(*text);
    lost = changed_ = !stored || !stored->is_object();  // a damaged file is replaced at the next Flush
    if (lost)
      Log::Warning("{} is damaged: starting with the default settings", file_.string());
    else
      values_ = std::move(stored->get_object());
  }
  ~Store() { Flush(); }

  // The pointer leads into values_, so it should be used before the next change.
  const json::value* Find(std::string_view key) const { return values_.if_contains(key); }

  // The flag is set even if the caller then changes nothing, such as by removing an absent key.
  json::object& Change() {
    changed_ = true;
    return values_;
  }

  void Flush() {
    // If Replace reports failure, changed_ stays true and the next Flush tries again.
    if (changed_) changed_ = !Files::Replace(file_, ToJsonText(values_));
  }

  bool lost = false;

 private:
  Files::Path file_ = Files::Persistent() / "preferences.json";
  json::object values_;
  bool changed_ = false;
};

}  // namespace

int Preferences::GetInt(std::string_view key, int fallback) {
  const json::value* value = PerWorld<Store>().Find(key);
  return value && value->is_int64() ? int(value->get_int64()) : fallback;
}

float Preferences::GetFloat(std::string_view key, float fallback) {
  const json::value* value = PerWorld<Store>().Find(key);
  // Any kind of number will do here, so a value from SetInt can be read as a float.
  return value && value->is_number() ? value->to_number<float>() : fallback;
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) {
  const json::value* value = PerWorld<Store>().Find(key);
  return std::string(value && value->is_string() ? std::string_view(value->get_string()) : fallback);
}

void Preferences::SetInt(std::string_view key, int value) {
  PerWorld<Store>().Change()[key] = value;
}

void Preferences::SetFloat(std::string_view key, float value) {
  PerWorld<Store>().Change()[key] = WriteNested(value);
}

void Preferences::SetText(std::string_view key, std::string_view value) {
  PerWorld<Store>().Change()[key] = value;
}

bool Preferences::Has(std::string_view key) {
  return PerWorld<Store>().Find(key) != nullptr;
}

void Preferences::Remove(std::string_view key) {
  PerWorld<Store>().Change().erase(key);
}

void Preferences::Flush() {
  PerWorld<Store>().Flush();
}

bool Preferences::TakeLoss() {
  // Reading resets the flag, so a loss is reported once.
  return std::exchange(PerWorld<Store>().lost, false);
}

}  // namespace engine
