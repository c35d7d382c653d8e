// The loading window "UILoading": a bar, and a caption that gains a dot every second. It survives scene switches.
#pragma once

#include "game/scriptframe/windows/ProgressView.h"

namespace game::scriptframe {

class UILoadingModel : public ProgressModel {
 public:
  int status = 0;  // free for scripts
  FIELDS(UILoadingModel, status)
};

class UILoadingView : public ProgressView {
 public:
  Ref<Timer> timer;  // runs as long as the view lives, shown or not
  FIELDS(UILoadingView, timer)

  void OnCreate(const Values& args) override;
  void OnEnable() override;
  void OnDestroy() override;

 private:
  void OnTick(const Value& obj);
  void ShowCaption();

  size_t dots_ = 0;
};

}  // namespace game::scriptframe
