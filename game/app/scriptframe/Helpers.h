// The smallest services of the script framework: conversions, the test for destroyed objects, the cache cleaner.
#pragma once

#include "engine/script/Value.h"
#include "game/Common.h"
#include "game/app/scriptframe/Singleton.h"

namespace game::scriptframe {

// Bytes are kept in strings, and all text is UTF-8.
struct DataUtils {
  static std::string StringToBytes(const std::string& text) { return text; }
  static std::string StringToUTFBytes(const std::string& text) { return text; }
  static std::string BytesToString(const std::string& bytes);  // trimmed

  // Throws if either range leaves its bytes.
  static void CopyBytes(std::string& copyTo, int offsetTo, const std::string& copyFrom, int offsetFrom, int count);

  // The pairs of "a=1&b=2"; the first of a key wins. None for an empty text.
  static std::optional<Dictionary<std::string, std::string>> HttpGetInfo(const std::string& info);
};

struct EngineObjectExtention {
  static bool IsNull(const script::Value& object) { return object.IsNil(); }
};

class EffectManager : public Singleton<EffectManager> {
 public:
  FIELDS(EffectManager)
};

namespace CustomDataStruct {

// After every scene load it lets go of the callbacks and values that only the scripts' garbage still holds.
class Helper : public MonoSingleton<Helper> {
 public:
  FIELDS(Helper)

  static void Startup() { Instance(); }

 protected:
  void Init() override;

 private:
  Subscription sceneLoaded_;
};

}  // namespace CustomDataStruct
}  // namespace game::scriptframe
