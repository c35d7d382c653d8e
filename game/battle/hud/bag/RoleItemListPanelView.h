// RoleItemListPanelView shows what is in the container that the hero has opened. A click on a row takes it; what is
// left comes back as a message.
#pragma once

#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/HudPanel.h"
#include "game/battle/hud/bag/ItemCell.h"
#include "game/data/roles/HudSources.h"

namespace game {

class RoleItemListPanelView : public HudPanel {
 public:
  using Rows = std::vector<RoleItemListPanelSetItemData>;

  std::vector<RoleCollectItemData> showData;
  FIELDS(RoleItemListPanelView, showData)

  PanelTables Tables() override;
  void OnCreated() override;
  void Hide() override;

  void SetGridData(const Rows& rows);
  void CleanAll();
  void GetALLButtonUpTouch();
  void CloseButtonUpTouch();

 private:
  void Open();
  void Shut();
  void SetName(const std::string& title);
  void BelongTo(int listId) { shown_.listId = listId; }
  void BelongToHolder(Component* holder) { shown_.holder = holder; }
  void UpdateOfThing(const Rows& rows, int listId);
  void UpdateOfHolder(const Rows& rows, Component* holder);
  void RemoveWhich(int itemId, ItemType type);
  void ButtonDownTouch(const RoleCollectItemData& entry);

  HudActions::Container shown_;
};

}  // namespace game
