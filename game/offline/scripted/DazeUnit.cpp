/*
 * Trigger events end in Startle, which switches a picture on or off and sets a flag; OnFrame reads
 * that flag and does the turning. The unit does not hold the picture: a DazeUI registers itself
 * with the CaseUIManager when it is created, and Startle looks it up there at each event. The
 * manager must therefore exist before the DazeUI, but a missing picture does not stop the turning.
 */
#include "game/offline/scripted/DazeUnit.h"

#include "engine/input/Input.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

struct LastCaseManager {
  Ref<CaseUIManager> manager;
};

}  // namespace

CaseUIManager* CaseUIManager::instance() {
  HOOK(&CaseUIManager::instance);
  return PerWorld<LastCaseManager>().manager.Get();
}

void CaseUIManager::OnCreated() {
  PerWorld<LastCaseManager>().manager = this;
  // The table starts empty here, so a piece registered before this point would be forgotten.
  _DicUI = {};
}

void CaseUIManager::RegistUI(UIType type, CaseUIBase* piece) {
  HOOK(&CaseUIManager::RegistUI, this, type, piece);
  _DicUI.Add(type, piece);
}

void CaseUIManager::UnRegistUI() {
  HOOK(&CaseUIManager::UnRegistUI, this);
}

void CaseUIManager::OnFrame() {
  if (!Input::WentDown(Key::L)) return;
  Log::Info("{}", _DicUI.Keys().size());
  for (const UIType type : _DicUI.Keys()) Log::Info("{}", EnumName(type));
}

void DazeUI::OnCreated() {
  if (CaseUIManager* manager = CaseUIManager::instance()) manager->RegistUI(UIType::DazeUI, this);
}

void DazeUI::OnStarted() {
  img = Owner().Get<ui::Image>();
  // Hidden until the first startle. The image must be looked up first, because ShowOrHideImg does
  // nothing while img is empty.
  ShowOrHideImg(false);
}

void DazeUI::ShowOrHideImg(bool shown) {
  HOOK(&DazeUI::ShowOrHideImg, this, shown);
  if (img) img->Owner().SetActive(shown);
}

void DazeUnit::OnStarted() {
  triggerFun = CommonTriggerFun::Serve(*this);
}

void DazeUnit::OnFrame() {
  // Without a player the flag may stay set, but nothing turns.
  if (startRotateTarget && player) RotateTarget(&Owner(), player.Get(), 3);
}

void DazeUnit::EnterTrigger(Collider* other) {
  HOOK(&DazeUnit::EnterTrigger, this, other);
  Startle(true);
}

void DazeUnit::ExitTrigger(Collider* other) {
  HOOK(&DazeUnit::ExitTrigger, this, other);
  Startle(false);
}

void DazeUnit::StayTrigger(Collider* other) {
  HOOK(&DazeUnit::StayTrigger, this, other);
}

void DazeUnit::Startle(bool startled) {
  const CaseUIManager* manager = CaseUIManager::instance();
  // A piece of another type casts to null; the picture is then skipped and only the turning
  // changes.
  if (auto* picture = manager ? dynamic_cast<DazeUI*>(manager->_DicUI.Get(UIType::DazeUI).Get()) : nullptr)
    picture->ShowOrHideImg(startled);
  ContinuedRotateTarget(startled);
}

void DazeUnit::ContinuedRotateTarget(bool turns) {
  HOOK(&DazeUnit::ContinuedRotateTarget, this, turns);
  startRotateTarget = turns;
}

void DazeUnit::RotateTarget(Object* self, Object* target, float rate) {
  HOOK(&DazeUnit::RotateTarget, this, self, target, rate);
  LNPCDecisionTools::RotateTarget(self, target, rate);
}

void DazeUnit::RotateToLookAt(Object* self, Object* target, float rate) {
  HOOK(&DazeUnit::RotateToLookAt, this, self, target, rate);
  LNPCDecisionTools::RotateToLookAt(self, target, rate);
}

TYPES(CaseUIManager, DazeUI, DazeUnit);

}  // namespace game::offline
