// MainPVPPanelView is the root of a battle's HUD. It asks the other windows to show themselves, takes them all down at
// the end, and shakes the camera when a blow of the hero lands.
#pragma once

#include "engine/ui/visuals/Image.h"
#include "game/battle/hud/HudPanel.h"

namespace game {

class MainPVPPanelView : public HudPanel {
 public:
  float size = -0.2f;
  float sharkTime = 0.3f;
  Vec3 sharkDic = Vec3::One();
  FIELDS(MainPVPPanelView, size, sharkTime, sharkDic)

  void OnCreated() override;
  void Initial() override;
  void OnStarted() override;

  void InitPanel();
  void DestroyAll();

 private:
  void Begin();
  void Shake();
};

// BatteryListSort orders images by the number after the "_" in their names.
struct BatteryListSort : Hookable {
  FIELDS(BatteryListSort)

  int Compare(ui::Image* first, ui::Image* second) const;
};

}  // namespace game
