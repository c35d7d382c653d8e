// Configs reads the settings that are no table rows: one JSON file each in content/Configs, read once and kept.
#pragma once

#include <memory>
#include <string>

#include "engine/core/PerWorld.h"
#include "engine/core/Type.h"

namespace game {

class Configs {
 public:
  static constexpr const char* ConfigsRoot = "Configs/";

  static Configs& Manager() { return engine::PerWorld<Configs>(); }

  // Load returns null if the file is missing, and looks for it again at the next call. It also returns null if the file
  // was first read as another type.
  std::shared_ptr<void> Load(const std::string& path, const engine::Type& type);

  template <class T>
  std::shared_ptr<T> GetData(const std::string& name = T::kName) {
    return std::static_pointer_cast<T>(Load(ConfigsRoot + name, engine::TypeOf<T>()));
  }

  FIELDS(Configs)

 private:
  struct Asset {
    const engine::Type* type = nullptr;
    std::shared_ptr<void> data{};
  };

  engine::Dictionary<std::string, Asset> ConfigsAssets;
};

}  // namespace game
