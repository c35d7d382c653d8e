// ProgressBarView is the layer for what hangs over things in the yard: the bars of jobs, pumps and health, the sign
// over the building on offer, markers, and the begging dog's sign. Things register themselves by the messages of
// UIProgressBar.
#pragma once

#include "game/framework/ui/UIPanel.h"

namespace game {

class IHpBar;
class IProgressBar;
class IWaterPump;
class ProgressBarCtrl;

class ProgressBarView : public UIPanel {
 public:
  bool simpleModel = false;  // the layer is part of a scene, and sets itself up
  std::shared_ptr<ProgressBarCtrl> ctrl;
  FIELDS(ProgressBarView, simpleModel)

  void Initial() override;
  void Delete() override;
  void OnStarted() override;
  void OnLate() override;

 private:
  void ListenToTheYard();
  void AddJob(IProgressBar* owner);
  void RemoveJob(IProgressBar* owner);
  void SetPump(IWaterPump* owner, bool shown);
  void SetUnit(IHpBar* owner, bool shown);
  void ShowSign(Object* target, int buildingType);
  void Mark(Object* target);
  void ShowDog(Object* dog);
  void HideDog();
  void DeleteItself();
};

}  // namespace game
