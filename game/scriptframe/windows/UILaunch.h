// UILaunch is the launch window: the phase of the update check and, while something downloads, its progress.
#pragma once

#include "game/scriptframe/windows/ProgressView.h"

namespace game::scriptframe {

class UILaunchModel : public ProgressModel {
 public:
  int status = -1;  // 0 checking, 1 preparing, 2 updating resources, 3 downloading the game
  FIELDS(UILaunchModel, status)

  void SetStatus(int phase);

 protected:
  void Reset() override;
};

class UILaunchView : public ProgressView {
 public:
  FIELDS(UILaunchView)

  void OnCreate(const Values& args) override;
  void OnAddListener() override;
  void OnRemoveListener() override;
  void OnRefresh(int status);
};

}  // namespace game::scriptframe
