// ConfigExtensions is the short way to a balance constant: ConfigExtensions::Value<int>(Config::NameMaxLength).
#pragma once

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Config.h"

namespace game {

struct ConfigExtensions {
  template <class T>
  static T Value(Config key) {
    return StaticData::Current().ConfigData<T>(key);
  }
};

}  // namespace game
