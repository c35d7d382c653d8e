// A small key and value store on the device: one JSON object, written whole to one file of the persistent folder.
// The file is replaced in one step, so a crash leaves the old content or the new, never a part.
#pragma once

#include "game/data/json/JsonObject.h"

namespace game {

class LocalStorage : public Hookable {
 public:
  static constexpr const char* DB_FILE = "marrowicklocalstorage";

  // The first call opens and reads the file.
  static LocalStorage& GetInstance();
  // Closes and forgets the instance. What was not written is lost.
  static void Destroy();

  void Init();
  std::string GetDBFile() const;
  // An unreadable file is logged, and the content stays.
  void Load();
  void Write();
  void Clean();
  // From here on Load and Write do nothing.
  void Close();

  std::string GetValue(const std::string& key, const std::string& defaultValue) const;
  // In memory until the next Write.
  void SetValue(const std::string& key, const std::string& value);

  // For trying the store from a script.
  void Test();

  FIELDS(LocalStorage)

 private:
  bool open_ = false;
  JsonObject content_;
};

}  // namespace game
