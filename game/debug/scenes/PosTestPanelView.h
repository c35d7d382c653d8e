// PosTestPanelView shows the position of every player of a battle, in the prediction and in the truth. P shows and
// hides the panel.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class PlayerEntity;
class PlayerService;

struct PosNodeBase {
  Ref<Object> parentObj{};
  Ref<ui::Text> name{}, OpPos{}, TsPos{};
  Ref<PlayerEntity> entity{};
  FIELDS(PosNodeBase, parentObj, name, OpPos, TsPos)

  PosNodeBase() = default;
  explicit PosNodeBase(Object* row);
  void Open() const;
  void Close() const;
};

class PosTestPanelView : public UIPanel {
 public:
  PosNodeBase original;  // the pattern of the rows
  std::vector<PosNodeBase> posList;
  Ref<Object> node;
  bool isShow = false;
  Ref<PlayerService> playerService;
  FIELDS(PosTestPanelView, original, posList, node, isShow)

  void Initial() override;
  void Ready() override;
  void OnCreated() override;
  void OnFrame() override;

 private:
  void Fill();
};

}  // namespace game
