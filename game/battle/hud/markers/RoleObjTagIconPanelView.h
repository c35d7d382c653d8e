// RoleObjTagIconPanelView has the marks over the scene: a dot on every thing nearby, an arrow over the one within
// reach, and the button that asks people to come along.
#pragma once

#include "engine/ui/visuals/Image.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/HudPanel.h"
#include "game/battle/hud/markers/EquipObjData.h"
#include "game/framework/ui/kit/Node.h"
#include "game/input/InputCheckData.h"

namespace game {

enum class SeachOrPick { Search, Pick };
ENUM(SeachOrPick, Search, Pick)

class RoleObjTagIconPanelView : public HudPanel {
 public:
  Vec3 point;  // the place of the arrow
  bool isHide = true, isShowEquip = false;
  float offsetY = 1;
  int framN = 10;  // frames between two searches for things
  float showDis = 15;
  Ref<Object> mainPayer;
  std::vector<Ref<Component>> npcViewList;  // the people who offer to follow
  FIELDS(RoleObjTagIconPanelView, point, isHide, isShowEquip, offsetY, framN, showDis, mainPayer, npcViewList)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void OnLate() override;

  bool CheckLockChange(bool locked, ui::Image* tag);

 private:
  void SetIcon(Object* box, bool locked);
  void SetHidePickTag(bool hidden);
  void SetPosition(Vec3 place, PVPKeyCode key);
  void SetPlayerTransform(Object* player);
  void SetEquipInfo(const EquipObjData& armour);
  void ChangeSp(const std::string& atlas, const std::string& sprite);
  void ShowOrHideFollowBtn(bool offers, Component* npc);
  void ShowFollowKey();
  void AskToFollow();
  void ShowTags();

  std::vector<HudActions::Thing> showgoods;
  std::vector<Ref<Entry>> locked_;
  ui::SpritePtr lockIcon, unLockIcon;
  kit::Node objTag, pickTag, equibInfo;
};

}  // namespace game
