// Legend says what the signs of the battles' plans mean. It comes from content/Plans/Battles/legend.txt, which explains
// its own words.
#pragma once

#include "game/Common.h"
#include "game/maps/plans/Plan.h"

namespace game {

struct PlanSign {
  enum class Role { Nothing, Floor, Wall, Thing, Mark, Scenery };

  Role role = Role::Nothing;
  std::vector<std::string> models{};  // one of them is chosen by chance
  std::string how{};                  // how the model is turned; of a thing, its body; of a mark, its meaning
  Int2 size{1, 1};
  int kind = 0;  // a thing's GoodsType
  int row = 0;   // a thing's or a monster's row in its table

  bool IsFree() const { return role == Role::Floor || role == Role::Thing || role == Role::Mark; }
  bool IsSolidThing() const { return role == Role::Thing && how == "solid"; }
};

// Legend holds the meanings for one set of scenery.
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
