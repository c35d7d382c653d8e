// GameData has the two roots of everything the game knows: the design tables and the mirror of the player's state on
// the server.
#pragma once

#include "game/Common.h"

namespace game {

class StaticData;
struct DynamicData;

class GameData : public Hookable {
 public:
  static StaticData& Static();
  // Dynamic makes an empty model on first use. Model.h has short ways to its records.
  static DynamicData& Dynamic();
  // HasModel is false until something has used the model. To make it, the design tables must have been loaded.
  static bool HasModel();
  // Held keeps the model of now in memory, even after Clear, for code that refers to its records.
  static std::shared_ptr<DynamicData> Held();
  // Clear drops the player's model, and the tables too when the game is launched anew.
  static void Clear(bool launch);

  FIELDS(GameData)
};

}  // namespace game
