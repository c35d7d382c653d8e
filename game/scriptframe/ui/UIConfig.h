// UIConfig tells what each script-side window is made of, by its name.
#pragma once

#include "game/scriptframe/ui/UILayer.h"

namespace game::scriptframe {

class UIConfig {
 public:
  // In a Config, a class is stated by its name, or is nil for the base class. It may also be a script's table of
  // callbacks (see ScriptedWindow.h).
  struct Config {
    std::string Name{};
    UILayers::Layer Layer{};
    Value Model{};
    Value Ctrl{};
    Value View{};
    std::string PrefabPath{};
    FIELDS(Config, Name, Layer, Model, Ctrl, View, PrefabPath)
  };

  Dictionary<std::string, std::shared_ptr<Config>> dict;  // scripts enter their own windows here
  FIELDS(UIConfig, dict)

  UIConfig();
  static UIConfig& Indexer() { return PerWorld<UIConfig>(); }
  std::shared_ptr<Config> Item(const std::string& index) const { return dict.Get(index); }
};

}  // namespace game::scriptframe
