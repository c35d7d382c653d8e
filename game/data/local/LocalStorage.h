// LocalStorage is a small key and value store on the device: one JSON object, written whole to one file of the
// persistent folder. The file is replaced in one step, so after a crash it has the old content or the new, never a
// part.
#pragma once

#include "game/data/json/JsonObject.h"

namespace game {

class LocalStorage : public Hookable {
 public:
  static constexpr const char* DB_FILE = "marrowicklocalstorage";

  // GetInstance opens and reads the file at the first call.
  static LocalStorage& GetInstance();
  // Destroy closes and forgets the instance. What was not written is lost.
  static void Destroy();

  void Init();
  std::string GetDBFile() const;
  // If the file is unreadable, Load logs that and keeps the present content.
  void Load();
  void Write();
  void Clean();
  // After Close, Load and Write do nothing.
  void Close();

  std::string GetValue(const std::string& key, const std::string& defaultValue) const;
  // SetValue changes only the memory; Write stores it.
  void SetValue(const std::string& key, const std::string& value);

  // Test is for trying the store from a script.
  void Test();

  FIELDS(LocalStorage)

 private:
  bool open_ = false;
  JsonObject content_;
};

}  // namespace game
