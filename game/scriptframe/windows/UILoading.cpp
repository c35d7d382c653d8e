#include "game/scriptframe/windows/UILoading.h"

#include "game/scriptframe/ui/UIClasses.h"

namespace game::scriptframe {
namespace {

constexpr size_t kCaptionFrames = 4;

}  // namespace

void UILoadingView::OnCreate(const Values& args) {
  ProgressView::OnCreate(args);
  caption_ = SpeaksEnglish() ? "Loading" : "资源加载";
  loading_text->SetText(caption_);
  timer = &TimerManager::Instance().GetTimer(1, Act<&UILoadingView::OnTick>(this), this, false, false, false);
  timer->Start();
}

void UILoadingView::OnTick(const Value& /*obj*/) {
  dots_ = (dots_ + 1) % kCaptionFrames;
  loading_text->SetText(caption_ + std::string(dots_, '.'));
}

void UILoadingView::OnDestroy() {
  if (timer) timer->Stop();
  timer = nullptr;
  ProgressView::OnDestroy();
}

TYPES_BY(UIClasses::AddAll<UILoadingModel, UILoadingView>);

}  // namespace game::scriptframe
