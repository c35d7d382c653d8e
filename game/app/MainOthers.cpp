// How the root is created, and the set-up that the first game scene asks for.
#include "game/app/MainOthers.h"

#include "engine/core/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/TogglePresses.h"
#include "game/Common.h"
#include "game/app/GameProcess.h"
#include "game/app/OutOfSight.h"
#include "game/app/WindowSounds.h"
#include "game/audio/AudioController.h"
#include "game/core/GlobalConfig.h"
#include "game/data/local/PrefSetting.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/Configs.h"
#include "game/framework/ExceptionHandler.h"
#include "game/framework/Resources.h"
#include "game/framework/tools/PathTools.h"
#include "game/framework/ui/UIBases.h"
#include "game/framework/ui/UIWindows.h"
#include "game/input/KeyInput.h"
#include "game/input/UICursor.h"
#include "game/input/WindowKeys.h"
#include "game/menus/PictureSettings.h"
#include "game/net/replay/NetVirtual.h"
#include "game/outings/island/IslandCommands.h"
#include "game/tutorial/TeachCommands.h"

namespace game {
namespace {

constexpr float kPhysicsStep = 0.02f;

// Owns the MainOthers instance but not the scene object that carries the components, which is kept
// across scenes separately.
struct Root {
  std::unique_ptr<MainOthers> instance;
};

// Runs from CanvasCheck, so the notices get these commands only then, not when the root is
// created. One of them is Start_Net_Virtual, which GameProcess sends after a long pause.
void RegisterCommands() {
  Face& face = Face::facade();
  face.RegisterCmd(ProcessID::Start_PVE_Island, MakeCommand<PVE_Island_Start>);
  face.RegisterCmd(ProcessID::Finish_PVE_Island, MakeCommand<PVE_Island_Finish>);
  face.RegisterCmd(ProcessID::Start_PVE_Teach, MakeCommand<PVE_Teach_Start>);
  face.RegisterCmd(ProcessID::Finish_PVE_Teach, MakeCommand<PVE_Teach_Finish>);
  face.RegisterCmd(ProcessID::Start_Smk_Teach, MakeCommand<PVE_SMK_Start>);
  face.RegisterCmd(ProcessID::Start_Net_Virtual, MakeCommand<Net_Virtual_Start>);
  face.RegisterCmd(ProcessID::Finish_Net_Virtual, MakeCommand<Net_Virtual_Finish>);
}

}  // namespace

// Creates the root on first use if no launch scene has done so. If the resource cannot be loaded,
// copy is null and CreateInstance makes a bare object instead.
MainOthers& MainOthers::Instance() {
  HOOK(&MainOthers::Instance);
  if (!PerWorld<Root>().instance) {
    Object* copy = Resources::LoadGO(kName);
    if (copy) copy->name = ReplaceAll(copy->name, "(Clone)", "");
    CreateInstance(copy);
  }
  return *PerWorld<Root>().instance;
}

void MainOthers::CreateInstance(Object* mainGO) {
  HOOK(&MainOthers::CreateInstance, mainGO);
  Object& object = mainGO ? *mainGO : Object::Create(kName);
  object.KeepAcrossScenes();
  // Stored before the components are added, so a component that asks for Instance() finds this one
  // instead of starting a second creation. A further call of CreateInstance replaces the instance,
  // and references obtained earlier become invalid.
  PerWorld<Root>().instance = std::make_unique<MainOthers>();
  SetPathTools();
  Clock::SetTargetFrameRate(GlobalConfig::FrameRate);
  Clock::SetStepLength(kPhysicsStep);
  object.Add<GameProcess>();
  object.Add<OutOfSight>();
  object.Add<CenterTimer>();
  object.Add<ExceptionHandler>();
  SetTimerActions();
}

void MainOthers::SetPathTools() {
  HOOK(&MainOthers::SetPathTools);
  PathTools::SetPathTargetPlatform(PathTools::kAndroid);
}

void MainOthers::SetTimerActions() {
  HOOK(&MainOthers::SetTimerActions);
  CenterTimer::AttachTimerAction(TimerAction::OnUpdate, Act<&KeyInput::Update>());
  // The result is dropped on purpose: the first access creates the object.
  PerWorld<WindowKeys>();
}

void MainOthers::CanvasCheck() {
  HOOK(&MainOthers::CanvasCheck, this);
  // The set-up must run once per instance. A second run would add another handler to pressed, and
  // a toggle would then play its sound twice.
  if (windowFixed) return;
  UIBases::SetClips(SoundClip_UI::Normal_btn_c1, [] { AudioController::Instance().PlayClipOneShot(1001); });
  UIBases::SetClips(SoundClip_UI::Normal_btn_c2, [] { AudioController::Instance().PlayClipOneShot(1002); });
  PerWorld<ui::TogglePresses>().pressed.Add([] { AudioController::Instance().PlayClipOneShot(1001); });
  windowFixed = true;
  UIWindows::SetWindowFixs(WindowFixs().Fixs());
  // Without cursor data this step is skipped and the rest of the set-up goes on.
  if (auto data = Configs::Manager().GetData<UICursorData>()) UICursor::Configure(data->cursors);
  UIWindows::ReadyWindow(WindowID::Hover);
  if (ui::Canvas* canvas = UIWindows::canvas()) canvas->Owner().Add<WindowSounds>();
  RegisterCommands();
  // The preferences have to be loaded before V_Main is read for the volume in the next step.
  PrefSetting::PS().Load();
  AudioController::Instance().Set_DefaultVolue(PrefSetting::PS().V_Main());
  ApplyPictureSettings();
}

TYPES(MainOthers);

}  // namespace game
