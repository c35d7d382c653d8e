/*
 * Runs a night from flags in the player record and from the buttons of its own panels. OnFrame
 * takes each flag once and opens the start or the end panel; the start button begins the fight,
 * and the skip and finish buttons wind it down. The panel references are also the state: an open
 * info panel keeps the door check and the figures going, and an open end panel is filled anew in
 * each frame. The start, skip and finish handlers need a living UnitManager.
 */
#include "game/base/night/scripted/DefenceModuleProcessJudgment.h"

#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "game/base/night/MonsterGenerateFactory.h"
#include "game/base/night/NightCourier.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/base/night/windows/NightDefenceModelView.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/buildings/NightResultInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

using Judgment = DefenceModuleProcessJudgment;

constexpr float kEarlierDuskGrey = 0.7f;

// The generator sits on the UnitManager's object and is added on demand, so the night after the
// finish button has destroyed it gets a new one.
MonsterGenerateFactory& Generator() {
  return UnitManager::Instance()->Owner().GetOrAdd<MonsterGenerateFactory>();
}

}  // namespace

void DefenceModuleProcessJudgment::OnFrame() {
  // Returning before the flags are read leaves them set until the motel is there to act on them.
  if (!UnitManager::Instance() || !night::InMotel()) return;
  PlayerInfo& player = model::Player();
  const bool fighting = UnitManager::Instance()->stage == NightStage::Fight;
  // The exchange stands first in the condition, so a flag that arrives during a fight is cleared
  // and dropped, and does not open the panel later.
  if (std::exchange(player.canStartNight, false) && !fighting) {
    LoadStartDefenceModulePanel();
    night::SetGrey(kEarlierDuskGrey);
  }
  if (std::exchange(player.endDefenceModule, false)) {
    // If the end panel is still open from a skip, the night is not reported as well.
    if (!endUI) SendDefenceModuleInfoRequest();
    LoadEndDefenceModulePanel();
  }
  if (std::exchange(player.reconnect2Day, false) && !fighting) LoadEndDefenceModulePanel();
  if (showInfoUI) {
    DoorDestroyedJudgment();
    ShowNightFigures(showInfoUI.Get());
  }
  // The result may arrive after the panel has opened.
  if (endUI) FinalResultJudgmentOnceImplement();
}

void DefenceModuleProcessJudgment::OnDestroyed() {
  for (const Ref<Object>& panel : {startUI, showInfoUI, endUI, notAllowSkipTipUI}) Destroy(panel.Get());
}

// Destroying the old copy first keeps at most one panel in each slot. The new copy has no
// listeners yet, so callers must connect its button each time. The path needs its closing slash:
// "TemporaryUI/" and "DefenceModuleStart" give "TemporaryUI/DefenceModuleStart".
Object* DefenceModuleProcessJudgment::Replace(Ref<Object>& panel, const std::string& name) const {
  Destroy(panel.Get());
  panel = CopyTemplate(path + name);
  return panel.Get();
}

void DefenceModuleProcessJudgment::LoadStartDefenceModulePanel() {
  HOOK(&DefenceModuleProcessJudgment::LoadStartDefenceModulePanel, this);
  kit::Node(Replace(startUI, startObjName))["StartBtn"].OnClick(Act<&Judgment::OnClickOfStartDMBtn>(this));
}

void DefenceModuleProcessJudgment::LoadDefenceModulehowInfoPanel() {
  HOOK(&DefenceModuleProcessJudgment::LoadDefenceModulehowInfoPanel, this);
  kit::Node(Replace(showInfoUI, showInfoObjName))["SkipBtn"].OnClick(Act<&Judgment::OnClickOfSkipDMBtn>(this));
  ShowNightLimits(showInfoUI.Get());
}

void DefenceModuleProcessJudgment::LoadEndDefenceModulePanel() {
  HOOK(&DefenceModuleProcessJudgment::LoadEndDefenceModulePanel, this);
  Destroy(showInfoUI.Get());
  kit::Node(Replace(endUI, endObjName))["FinishBtn"].OnClick(Act<&Judgment::OnClickOfEndDMBtn>(this));
}

void DefenceModuleProcessJudgment::LoadNotAllowSkipTipPanel() {
  HOOK(&DefenceModuleProcessJudgment::LoadNotAllowSkipTipPanel, this);
  const Ref<Object> tip = Replace(notAllowSkipTipUI, notAllowSkipTipName);
  // The button holds its own reference to this copy, so it closes the panel it belongs to,
  // whatever the field refers to by then.
  kit::Node(tip.Get())["CloseBtn"].OnClick([tip] { Destroy(tip.Get()); });
}

void DefenceModuleProcessJudgment::FinalResultJudgmentOnceImplement() {
  HOOK(&DefenceModuleProcessJudgment::FinalResultJudgmentOnceImplement, this);
  const NightResultInfo& result = model::NightResult();
  // The night is lost only if both the gate and the tower fell. With the gate gone and the tower
  // standing, the title reports success and the text says that the tower was kept; with the gate
  // standing, the tower's flag changes nothing.
  const bool lost = result.gateDestroyed && result.towerDestroyed;
  const char* held = result.gateDestroyed ? "怪物攻破了我们的防线,但信号塔成功的保留了下来" : "怪物没有突破我们的防线!";
  const kit::Node panel(endUI);
  panel["FinalResult"].Text(lost ? "防御失败" : "防御成功");
  panel["ResultDescribe"].Text(lost ? "怪物攻破了防线，我们的信号塔损坏了" : held);
  panel["DestroyedCount"].Text(result.destroyedCount);
  panel["BrokenCount"].Text(result.brokenCount);
}

void DefenceModuleProcessJudgment::OnClickOfStartDMBtn() {
  HOOK(&DefenceModuleProcessJudgment::OnClickOfStartDMBtn, this);
  UnitManager::Instance()->BeginFight();
  UnitManager::Instance()->Courier().StartNight();
  Destroy(startUI.Get());
  LoadDefenceModulehowInfoPanel();
  night::AddBuildingBars(false);
  StartCameraGestureCtrl();
  Yard::Current()->oldMan->SetActive(false);
  Generator().GenerateMonsterCtrl();
  // The mark of an earlier night must be cleared, because the info panel opened above makes
  // OnFrame check the door from now on.
  doorDestroyed = false;
  LoadNightDefenseDoor();
}

// A skip that is not allowed must not reach the server, because the server would end the night while the fight goes on.
void DefenceModuleProcessJudgment::OnClickOfSkipDMBtn() {
  HOOK(&DefenceModuleProcessJudgment::OnClickOfSkipDMBtn, this);
  if (!model::Player().allowSkipDefenceModule) return LoadNotAllowSkipTipPanel();
  UnitManager::Instance()->Courier().Skip();
  Generator().DistoryAllMonsterCtrl();
  LoadEndDefenceModulePanel();
}

void DefenceModuleProcessJudgment::OnClickOfEndDMBtn() {
  HOOK(&DefenceModuleProcessJudgment::OnClickOfEndDMBtn, this);
  UnitManager::Instance()->Courier().StartDay();
  LoadDayDefenseDoor();
  Destroy(endUI.Get());
  // If no generator exists, as may happen when a reconnection opened the end panel, this adds one
  // just to destroy it.
  Destroy(&Generator());
  night::RestoreDay();
}

void DefenceModuleProcessJudgment::SendDefenceModuleInfoRequest() {
  HOOK(&DefenceModuleProcessJudgment::SendDefenceModuleInfoRequest, this);
  UnitManager::Instance()->Courier().Report();
}

// Asks the record itself and takes no flag, so each call can open a fresh start panel, even during
// a fight.
void DefenceModuleProcessJudgment::StartDefenceModuleJudgment() {
  HOOK(&DefenceModuleProcessJudgment::StartDefenceModuleJudgment, this);
  if (model::Player().DayHasRunOut()) LoadStartDefenceModulePanel();
}

void DefenceModuleProcessJudgment::TimeDispsoe(int seconds) {
  HOOK(&DefenceModuleProcessJudgment::TimeDispsoe, this, seconds);
  // 125 seconds become minute 2 and second 5.
  minute = seconds / 60;
  second = seconds % 60;
}

Object* DefenceModuleProcessJudgment::LoadNightDefenseDoor(const std::shared_ptr<BuildingNet>& building) {
  using Form = Object*(const std::shared_ptr<BuildingNet>&);
  // The base class has a method of the same name, so Form is needed to pick this overload.
  HOOK(script::overload<Form>(&DefenceModuleProcessJudgment::LoadNightDefenseDoor), this, building);
  const BuildingUnit* unit = night::UnitOf(building);
  return unit ? NightDoorOf(*unit) : nullptr;
}

void DefenceModuleProcessJudgment::Test() {
  HOOK(&DefenceModuleProcessJudgment::Test, this);
  if (Input::WentDown(Key::X)) LoadStartDefenceModulePanel();
  if (Input::WentDown(Key::Z)) SendDefenceModuleInfoRequest();
  // Goes straight to the courier: unlike the skip button, it does not ask whether skipping is
  // allowed, leaves the monsters alone and opens no end panel.
  if (Input::WentDown(Key::V)) UnitManager::Instance()->Courier().Skip();
}

void GenerateModelShowUICtrl::OnFrame() {
  const UnitManager* units = UnitManager::Instance();
  // The children are found by position, so the counts must be checked before Child(2) and the lamp
  // are used.
  if (!units || Owner().ChildCount() < 3 || Owner().Child(0).ChildCount() < 1) return;
  kit::Node(&Owner().Child(2)).Text(int(units->monsterUnit.Size()));
  kit::Node(&Owner().Child(0).Child(0)).Tint(units->generateMonsterModelState ? Color::Hex(0x00FF00) : Color::Black());
}

TYPES(DefenceModuleProcessJudgment, GenerateModelShowUICtrl);

}  // namespace game
