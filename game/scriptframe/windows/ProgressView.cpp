/*
 * Finds the caption and the bar on creation, then copies the model's value to the bar on each
 * update.
 */
#include "game/scriptframe/windows/ProgressView.h"

#include "game/data/local/PrefSetting.h"

namespace game::scriptframe {

bool SpeaksEnglish() {
  return PrefSetting::PS().L_Main() == LANG::EN_US;
}

void ProgressView::OnCreate(const Values& args) {
  UIBaseView::OnCreate(args);
  loading_text = Add<UIText>(loading_text_path);
  loading_slider = Add<UISlider>(loading_slider_path);
  loading_slider->SetValue(0);
}

void ProgressView::Update() {
  // The model must be a ProgressModel, or the cast throws.
  if (model && loading_slider->GetActive()) loading_slider->SetValue(dynamic_cast<ProgressModel&>(*model).value);
}

}  // namespace game::scriptframe
