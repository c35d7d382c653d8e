/*
 * Registers the classes of the script-side windows in two places. The scripted model and view and
 * the shader resources go into the table that the caller passes, while the window and widget
 * classes go to UIClasses, which is reached without that table.
 */
#include "game/app/scriptframe/ScriptFrameTypes.h"

#include "game/app/scriptframe/ui/ScriptedWindow.h"
#include "game/app/scriptframe/ui/UIWrapGroup.h"
#include "game/app/scriptframe/windows/UILaunch.h"
#include "game/app/scriptframe/windows/UILoading.h"
#include "game/app/scriptframe/windows/UINoticeTip.h"

namespace game {
namespace {

using namespace scriptframe;

// The fold calls UIClasses::Add once for each class, from left to right.
template <class... T>
void AddClasses() {
  (UIClasses::Add<T>(), ...);
}

}  // namespace

void RegisterScriptFrameTypes(TypeTable& types) {
  types.Add<ScriptedModel, ScriptedView, ResShaders>();
  AddClasses<UIBaseComponent, UIBaseContainer, UIBaseView, UIBaseModel, UIBaseRecordModel, UIBaseCtrl, UICanvas>();
  AddClasses<UIText, UIImage, UIInput, UISlider, UIEffect, UIButton, UIToggleButton, UIButtonGroup, UITabGroup>();
  AddClasses<UIWrapGroup, UIWrapComponent>();
  AddClasses<UILaunchModel, UILaunchView, UILoadingModel, UILoadingView>();
  AddClasses<UINoticeTipModel, UINoticeTipCtrl, UINoticeTipView>();
}

}  // namespace game
