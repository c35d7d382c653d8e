// UILoading is the loading window: the destination, a bar, and a caption that gains a dot every second. It survives
// scene switches.
#pragma once

#include "game/scriptframe/windows/ProgressView.h"

namespace game::scriptframe {

class UILoadingModel : public ProgressModel {
 public:
  int status = 0;       // free for scripts
  int destination = 0;  // a GameSceneID
  FIELDS(UILoadingModel, status, destination)

  void OnEnable(const Values& args) override;  // the first argument may be the destination
};

class UILoadingView : public ProgressView {
 public:
  Ref<Timer> timer;  // runs as long as the view lives, shown or not
  FIELDS(UILoadingView, timer)

  void OnCreate(const Values& args) override;
  void OnEnable() override;
  void OnDestroy() override;
  void Update();

 protected:
  UpdateHandles UpdateMethods() override { return {.update = Act<&UILoadingView::Update>(this)}; }

 private:
  void OnTick(const Value& obj);
  void ShowCaption();
  void ShowDestination() const;

  size_t dots_ = 0;
};

}  // namespace game::scriptframe
