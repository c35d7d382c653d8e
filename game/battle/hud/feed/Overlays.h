// The overlays lie over the whole picture: red edges for wounds, a flash for a kill, green for radiation, black in a
// doorway.
#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/ui/visuals/Image.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/hud/HudPanel.h"
#include "game/framework/ui/UIView.h"

namespace game {

class RoleBloodTipAnim_View : public UIView {
 public:
  FIELDS(RoleBloodTipAnim_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
};

class RoleBloodTipAnim_Ctrl : public UICtrl {
 public:
  Ref<ui::Image> img;
  Ref<AudioSource> heart;
  FIELDS(RoleBloodTipAnim_Ctrl, img, heart)

  explicit RoleBloodTipAnim_Ctrl(UIView* view);

 private:
  void ShowHealth(float share);

  float phase_ = 0;
};

class RoleKillBloodView : public HudPanel {
 public:
  FIELDS(RoleKillBloodView)

  void OnCreated() override;

 private:
  void Die();
};

class PVPBlackScreenView : public HudPanel {
 public:
  FIELDS(PVPBlackScreenView)

  void OnCreated() override;

 private:
  void Darken();
  void Lighten();
};

class PVPGreenScreenView : public HudPanel {
 public:
  Ref<ui::Image> phsros;
  Ref<PlayerEntity> mainPlayer;
  FIELDS(PVPGreenScreenView, phsros, mainPlayer)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void OnLate() override;

 private:
  void SetMainView();
};

}  // namespace game
