// The settings that are no table rows: one JSON file each in content/Configs, read once and kept.
#pragma once

#include <any>
#include <memory>
#include <string>

#include "engine/assets/Resources.h"
#include "engine/core/PerWorld.h"

namespace game {

class Configs {
 public:
  static constexpr const char* ConfigsRoot = "Configs/";

  static Configs& Manager() { return engine::PerWorld<Configs>(); }

  // None if the file is missing, which is looked for again next time, or was first read as another type.
  template <class T>
  std::shared_ptr<T> Load(const std::string& path) {
    if (path.empty()) return nullptr;
    if (const std::any* cached = ConfigsAssets.Find(path)) {
      const auto* asset = std::any_cast<std::shared_ptr<T>>(cached);
      return asset ? *asset : nullptr;
    }
    std::shared_ptr<T> asset = engine::Resources::Find<T>(path);
    if (asset) ConfigsAssets.Add(path, asset);
    return asset;
  }

  template <class T>
  std::shared_ptr<T> GetData(const std::string& name = T::kName) {
    return Load<T>(ConfigsRoot + name);
  }

 private:
  engine::Dictionary<std::string, std::any> ConfigsAssets;
};

}  // namespace game
