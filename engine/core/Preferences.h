// Preferences are small settings by key, kept in the persistent folder. They are written by Flush and when the world
// ends.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// A key that is absent, or holds another kind of value, gives the fallback.
class Preferences {
 public:
  static int GetInt(std::string_view key, int fallback = 0);
  static float GetFloat(std::string_view key, float fallback = 0);
  static std::string GetText(std::string_view key, std::string_view fallback = {});

  static void SetInt(std::string_view key, int value);
  static void SetFloat(std::string_view key, float value);
  static void SetText(std::string_view key, std::string_view value);

  static bool Has(std::string_view key);
  static void Remove(std::string_view key);
  static void Flush();

  // TakeLoss returns true, once, if the preferences of the last run could not be read and were replaced by the
  // defaults.
  static bool TakeLoss();
};

}  // namespace engine
