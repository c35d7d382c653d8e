// Places the bars and markers of ProgressBarView, every frame after the camera has moved.
#pragma once

#include "engine/physics/Collider.h"
#include "game/base/building/BuildBars.h"
#include "game/base/hud/BarLender.h"
#include "game/data/roles/HudSources.h"
#include "game/framework/ui/UIBases.h"

namespace game {

class ProgressBarCtrl : public Hookable {
 public:
  FIELDS(ProgressBarCtrl, uiBase, interactTarget, targetTrans, targetCollider, selectTarget, dogPopUI, dogTransform)

  explicit ProgressBarCtrl(UIBases* panel);

  void Update();
  bool OutScreenSpace(Vec2 point) const;  // what is just beyond the edge keeps its bar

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

  // The sign over what is on offer, and the mark around its plot. None takes them down.
  void SetInteractTarget(Object* target);
  void UpdateInteractTarget();

  void AddSelectTarget(Object* target);

  void ShowDogPopUI(Object* dog);
  void HideDogPopUI();
  void UpdateUIPos();

 private:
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
  Ref<Object> interactTarget, targetTrans;
  Ref<Collider> targetCollider;
  Ref<Object> plotMark_;  // in the scene
  Ref<Object> selectTarget;
  Ref<Object> dogPopUI, dogTransform;
};

}  // namespace game
