// EquipRoleData has the figures of the hero who is being armed: the hero's own, what the worn arms add, and what the
// chosen arm would change.
#pragma once

#include "game/data/depot/ListOrders.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class HeroAttribute;

class EquipRoleData : public Hookable {
 public:
  using Figures = Dictionary<HeroPROP, float>;

  int roleID = 0;
  Figures base, add, change;
  FIELDS(EquipRoleData, roleID, base, add, change)

  explicit EquipRoleData(kit::Node window) : window_(window) {}

  void InitRoleId(int id);
  void InitRoleIcon();
  void InitBaseValue();
  void InitAddValue();
  void InitChangeValue();
  void UpdateRole();
  // UpdateDataShow shows the sums without a comparison if `same` is set, or if there are no figures to compare with.
  void UpdateDataShow(bool same);
  void ChangeEquipData();
  static std::string ShowStr(const std::string& line, float value, float added, float changed, bool same);

  // Count adds the arm's figures, by the same rule as the servers.
  static void Count(Figures& figures, const EquipListData& arm);
  const HeroAttribute* Hero() const;
  int BioLevel() const;
  bool MayCarry(const EquipListData& arm) const;

 private:
  kit::Node window_;
};

}  // namespace game
