// ProgressView is what the launch and the loading window share: a caption over a bar that follows the model's value.
#pragma once

#include "game/scriptframe/ui/UIBaseView.h"
#include "game/scriptframe/ui/UIWidgets.h"

namespace game::scriptframe {

// SpeaksEnglish chooses between English and Chinese. These windows open before the text tables are loaded, so they
// bring their own texts.
bool SpeaksEnglish();

class ProgressModel : public UIBaseModel {
 public:
  float value = 0;  // 0 to 1; written by the code that has opened the window
  FIELDS(ProgressModel, value)

  void OnEnable(const Values& /*args*/) override { Reset(); }
  void OnDisable() override { Reset(); }

 protected:
  virtual void Reset() { value = 0; }
};

class ProgressView : public UIBaseView {
 public:
  static constexpr const char* loading_text_path = "ContentRoot/LoadingDesc";
  static constexpr const char* loading_slider_path = "ContentRoot/SliderBar";

  Ref<UIText> loading_text;
  Ref<UISlider> loading_slider;
  FIELDS(ProgressView, loading_text, loading_slider)

  void OnCreate(const Values& args) override;
  void Update();

 protected:
  UpdateHandles UpdateMethods() override { return {.update = Act<&ProgressView::Update>(this)}; }
};

}  // namespace game::scriptframe
