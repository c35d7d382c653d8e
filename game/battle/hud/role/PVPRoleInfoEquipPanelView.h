// PVPRoleInfoEquipPanelView shows the hero's attributes, with what the arms add to them, and the four arms that the
// hero has brought along.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/hud/HudPanel.h"
#include "game/data/roles/DungeonHeroNet.h"
#include "game/data/tables/rows/HeroPROP.h"

namespace game {

class PVPRoleInfoEquipPanelView : public HudPanel {
 public:
  Dictionary<HeroPROP, int> dic;  // what the arms add
  FIELDS(PVPRoleInfoEquipPanelView, dic)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void OnFrame() override;
  void Close();

 private:
  void Open();
  void ShowWhatIsSo();
  void InitOfMatch(PlayerEntity* entity);
  void InitOfStop(DungeonHeroNet* hero);
  template <class Number>
  void ShowFighter(const Fighter<Number>& fighter);
  template <class Number>
  void ShowArm(EquipShowType slot, const WornArm<Number>& arm);
  template <class Number>
  void ShowFoundArmour(const Fighter<Number>& fighter);

  Ref<PlayerEntity> fighter_;  // the hero in a match, who may find better arms there
};

}  // namespace game
