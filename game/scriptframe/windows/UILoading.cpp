#include "game/scriptframe/windows/UILoading.h"

#include "game/data/outings/Destination.h"
#include "game/framework/ui/kit/Node.h"
#include "game/scriptframe/ui/UIClasses.h"

namespace game::scriptframe {
namespace {

constexpr size_t kCaptionFrames = 4;

}  // namespace

void UILoadingModel::OnEnable(const Values& args) {
  ProgressModel::OnEnable(args);
  destination = args.empty() ? 0 : args.front().As<int>();
}

void UILoadingView::OnCreate(const Values& args) {
  ProgressView::OnCreate(args);
  ShowCaption();
  timer = &TimerManager::Instance().GetTimer(1, Act<&UILoadingView::OnTick>(this), this, false, false, false);
  timer->Start();
}

void UILoadingView::OnEnable() {
  ProgressView::OnEnable();
  ShowCaption();
  Update();  // or the first frame would still show the last journey
}

void UILoadingView::OnTick(const Value& /*obj*/) {
  dots_ = (dots_ + 1) % kCaptionFrames;
  ShowCaption();
}

void UILoadingView::Update() {
  ProgressView::Update();
  if (model) ShowDestination();
}

void UILoadingView::ShowDestination() const {
  const Destination place = Destination::Of(GameSceneID(dynamic_cast<const UILoadingModel&>(*model).destination));
  const kit::Node sign = kit::Node(gameObject)["Destination"].Show(!place.name.empty());
  if (place.name.empty()) return;
  sign["Picture"].Icon(ui::Sprite::Find(place.picture));
  sign["Name"].Text(place.name);
}

// ShowCaption chooses the language each time, because the view outlives a change of language.
void UILoadingView::ShowCaption() {
  loading_text->SetText((SpeaksEnglish() ? "Loading" : "资源加载") + std::string(dots_, '.'));
}

void UILoadingView::OnDestroy() {
  if (timer) timer->Stop();
  timer = nullptr;
  ProgressView::OnDestroy();
}

TYPES_BY(UIClasses::AddAll<UILoadingModel, UILoadingView>);

}  // namespace game::scriptframe
