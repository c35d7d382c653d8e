// UnitBase is what monsters and buildings have in common in the night's fight.
#pragma once

#include "game/Common.h"

namespace game {

enum class UnitType { None, Monster, Building };
ENUM(UnitType, None, Monster, Building)

class UnitBase : public Component {
 public:
  int health = 100, maxHealth = 100;
  UnitType type = UnitType::None;
  int compatibility = 0;  // how attractive the unit is to a monster that chooses by distance
  FIELDS(UnitBase, health, maxHealth, type, compatibility)

  bool HasFallen() const { return health < 1; }
  // Health never falls below 0.
  void Hurt(int damage);

  void OnStarted() override;

 protected:
  virtual void Flinch() {}
};

// TurnTowards turns the object towards a point, by at most 3 radians a second.
void TurnTowards(Object& object, Vec3 point);

inline float GroundDistance(const Object& a, const Object& b) {
  return Distance(a.Position().Flat(), b.Position().Flat());
}

}  // namespace game
