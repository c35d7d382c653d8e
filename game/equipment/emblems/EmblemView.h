// EmblemView shows the emblems: what a hero has learnt to do better than others, and what the next level of each emblem
// requires.
#pragma once

#include "game/data/tables/rows/Emblems.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class HeroAttribute;

class EmblemView : public UIPanel {
 public:
  enum class SelectRoleType { None, Role1 = 1001, Role2, Role3, Role4 };
  SelectRoleType currRole = SelectRoleType::None;
  FIELDS(EmblemView, currRole)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override { UpdateShow(); }

  void ChooseRole(int id);
  void UpdateShow();
  void UpdateRoleValue();
  void UpdateRoleEmblem();

 private:
  const HeroAttribute* Hero() const;
};

// EmblemComponent is one emblem of the chosen hero.
class EmblemComponent : public Component {
 public:
  int currRole = 0, emblemId = 0;
  EmblemType type{};
  FIELDS(EmblemComponent, currRole, emblemId, type)

  void InitShow(EmblemType emblemType, int rowId, int heroId);
  void OnClick();

 private:
  void ShowNeeds(const EmblemFix& row, const HeroAttribute& hero);
};

using SelectRoleType = EmblemView::SelectRoleType;
ENUM(SelectRoleType, None, Role1, Role2, Role3, Role4)

}  // namespace game
