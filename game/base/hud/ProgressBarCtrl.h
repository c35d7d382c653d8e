// ProgressBarCtrl places the bars and markers of ProgressBarView in every frame, after the camera has moved.
#pragma once

#include "engine/physics/Collider.h"
#include "engine/ui/Geometry.h"
#include "game/base/hud/BarLender.h"
#include "game/base/hud/Headroom.h"
#include "game/base/yard/BuildBars.h"
#include "game/data/roles/HudSources.h"
#include "game/framework/ui/UIBases.h"

namespace game {

class ProgressBarCtrl : public Hookable {
 public:
  FIELDS(ProgressBarCtrl, uiBase, interactTarget, targetTrans, targetCollider, selectTarget, dogPopUI, dogTransform)

  explicit ProgressBarCtrl(UIBases* panel);

  void Update();
  bool OutScreenSpace(Vec2 point) const;  // false up to a little beyond the edge, so that bars there are kept

  void AddShowItems(IProgressBar* owner);
  void RemoveShowItems(IProgressBar* owner);
  Object* GetFreeProgressBar();
  void ReleaseProgressBar(Object* bar);

  void AddHpShowItems(IHpBar* owner);
  void RemoveHpShowItems(IHpBar* owner);
  Object* GetFreeHpBar();
  void ReleaseHpBar(Object* bar);
  void FixedHpUpdate();

  void AddWaterProgress(IWaterPump* owner);
  void RemoveWaterProgress(IWaterPump* owner);
  Object* GetFreeWaterProgress();
  void HideWaterProgress(Object* bar);
  void FixUpdateWaterProgress();

  // The sign over what is offered to the avatar, and the mark around its plot. Null removes both.
  void SetInteractTarget(Object* target);
  void UpdateInteractTarget();

  void AddSelectTarget(Object* target);

  void ShowDogPopUI(Object* dog);
  void HideDogPopUI();
  bool IsOnDogPopUI(Vec2 onScreen) const;
  void UpdateUIPos();

 private:
  bool ShowBarAt(Object& bar, bool shown, Vec3 point, bool isNew) const;
  void UpdateJobBars();
  void MarkPlot();
  auto InView() const {
    return [this](Vec3 point) { return !OutScreenSpace({point.x, point.y}); };
  }

  Ref<UIBases> uiBase;
  BarPool objPool, hpObjPool, waterProgressPool;
  BarLender<IProgressBar> jobs_{[this] { return GetFreeProgressBar(); },
                                [this](Object* bar) { ReleaseProgressBar(bar); }};
  BarLender<IHpBar> units_{[this] { return GetFreeHpBar(); }, [this](Object* bar) { ReleaseHpBar(bar); }};
  BarLender<IWaterPump> pumps_{[this] { return GetFreeWaterProgress(); },
                               [this](Object* bar) { HideWaterProgress(bar); }};
  ui::Area avatar_;  // where it is seen on the screen
  Ref<Object> interactTarget, targetTrans;
  Headroom::Stand signStand_;
  Ref<Collider> targetCollider;
  Ref<Object> plotMark_;  // in the scene, not in the window
  Ref<Object> selectTarget;
  Ref<Object> dogPopUI, dogTransform;
};

}  // namespace game
