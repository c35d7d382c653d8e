// AssetConfigs.h has the descriptions of sprite atlases and effects. The game declares none itself: scripts make the
// records they need.
#pragma once

#include "game/Common.h"

namespace game::scriptframe {

struct AtlasConfig {
  struct Config {
    std::string Name{};
    std::string AtlasPath{};  // a sprite's path is this, "/" and its file's name
    FIELDS(Config, Name, AtlasPath)
  };

  Dictionary<std::string, std::shared_ptr<Config>> dict;
  FIELDS(AtlasConfig, dict)

  static AtlasConfig& Indexer() { return PerWorld<AtlasConfig>(); }
  std::shared_ptr<Config> Item(const std::string& index) const { return dict.Get(index); }
};

struct EffectConfig {
  struct Config {
    std::string Name{};
    std::string EffectPath{};
    bool IsUIEffect = true;
    bool IsLoop = true;  // a looping effect lives until its owner deletes it
    float LiveTime = 0;  // seconds; 0 is no limit
    FIELDS(Config, Name, EffectPath, IsUIEffect, IsLoop, LiveTime)
  };

  Dictionary<std::string, std::shared_ptr<Config>> dict;
  FIELDS(EffectConfig, dict)

  static EffectConfig& Indexer() { return PerWorld<EffectConfig>(); }
  std::shared_ptr<Config> Item(const std::string& index) const { return dict.Get(index); }
};

// ResShaders is a data asset that lists shaders.
struct ResShaders {
  std::vector<std::string> shaders;
  FIELDS(ResShaders, shaders)
};

}  // namespace game::scriptframe
