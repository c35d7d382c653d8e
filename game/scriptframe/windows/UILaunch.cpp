#include "game/scriptframe/windows/UILaunch.h"

#include "game/scriptframe/ui/UIClasses.h"
#include "game/scriptframe/ui/UIManager.h"

namespace game::scriptframe {
namespace {

struct Phase {
  const char* english = "";
  const char* chinese = "";
  bool downloads = false;
};

constexpr Phase kPhases[] = {
    {" Update Checking...", "正在检测资源更新..."},
    {" Resources preparing...", "正在准备资源..."},
    {" Resource Updating...", "正在更新资源...", true},
    {" Game Downloading...", "正在下载游戏...", true},
};

const bool kUILaunchExposed = script::Expose<&UILaunchModel::SetStatus, &UILaunchView::OnRefresh>();

}  // namespace

void UILaunchModel::SetStatus(int phase) {
  if (std::exchange(status, phase) != phase) UIBroadcast(UIMessageNames::UILAUNCH_ON_STATUS_CHG, {phase});
}

void UILaunchModel::Reset() {
  ProgressModel::Reset();
  status = -1;
}

void UILaunchView::OnCreate(const Values& args) {
  ProgressView::OnCreate(args);
  loading_slider->SetActive(false);
}

void UILaunchView::OnAddListener() {
  AddUIListener(UIMessageNames::UILAUNCH_ON_STATUS_CHG, Act<&UILaunchView::OnRefresh>(this));
  OnRefresh(0);
}

void UILaunchView::OnRemoveListener() {
  RemoveUIListener(UIMessageNames::UILAUNCH_ON_STATUS_CHG);
}

void UILaunchView::OnRefresh(int status) {
  const Phase phase = size_t(status) < std::size(kPhases) ? kPhases[status] : Phase();
  if (phase.downloads && !loading_slider->GetActive()) loading_slider->SetActive(true);
  loading_text->SetText(SpeaksEnglish() ? phase.english : phase.chinese);
}

TYPES_BY(UIClasses::AddAll<UILaunchModel, UILaunchView>);

}  // namespace game::scriptframe
