// AllSceneNames lists the scene file of each id; a battle's plan has the same name. Stops on the road are named in
// their table, OffLineScene.
#pragma once

#include <span>

#include "game/core/GameSceneID.h"

namespace game {

constexpr GameSceneID kPrologue{38};  // scripts know no name for this id

struct SceneName {
  GameSceneID id{};
  const char* name = "";
  bool isBattle = false;
};

std::span<const SceneName> AllSceneNames();

}  // namespace game
