// What the signs of the battles' plans mean. content/Plans/Battles/legend.txt says it, and explains its own words.
#pragma once

#include "game/Common.h"
#include "game/maps/plans/Plan.h"

namespace game {

struct PlanSign {
  enum class Role { Nothing, Floor, Wall, Thing, Mark, Scenery };

  Role role = Role::Nothing;
  std::vector<std::string> models{};  // chance picks one
  std::string how{};                  // how the model is turned; of a thing, its body; of a mark, its meaning
  Int2 size{1, 1};
  int kind = 0;  // of a thing
  int row = 0;   // of a thing or a monster, in its table

  bool IsFree() const { return role == Role::Floor || role == Role::Thing || role == Role::Mark; }
  bool IsSolidThing() const { return role == Role::Thing && how == "solid"; }
};

// The legend as it holds for one set of scenery.
struct Legend {
  static constexpr const char* kFolder = "Plans/Battles/";

  struct Strewing {
    std::string floors{};
    int oneIn = 0;  // 0: none
    std::vector<std::string> models{};
  };

  Plan text;
  std::array<PlanSign, 128> signs{};
  std::string groundColour{};
  std::optional<float> seaLevel{};
  std::vector<Strewing> strewn{};
  Strewing beyond{};

  static PlanLegend OfAllSets();
  explicit Legend(const PlanLine& set);

  const PlanSign& operator[](char sign) const { return signs[sign & 127]; }

 private:
  void Read(const PlanLine& line);
  void ReadOfSet(const PlanLine& line);
};

}  // namespace game
