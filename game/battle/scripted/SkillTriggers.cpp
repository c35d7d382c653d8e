/*
 * Makes the steps of a skill by name, and runs each one by raising an event.
 * SkillTriggerMgr::CreateTrigger looks up the factory of a name, the factory clones its blank
 * trigger, and Init then gives the clone that name. Execute later raises the event of the same
 * name, so Init has to come first. Each clone carries its own executed flag, which Execute sets
 * and Reset clears.
 */
#include "game/battle/scripted/SkillTriggers.h"

namespace game::SkillFrame {

void SkillAbstructTrigger::Init(const std::string& eventId, const std::string& args) {
  HOOK(&SkillAbstructTrigger::Init, this, eventId, args);
  m_TypeName = eventId;
}

// The flag is set before the event goes out, so a listener that asks IsExecuted already gets true.
// The result is true whatever the listeners do, and currTime plays no part.
bool SkillAbstructTrigger::Execute(const SkillModel& data, float currTime) {
  HOOK(&SkillAbstructTrigger::Execute, this, data, currTime);
  m_IsExecuted = true;
  SkillEventDispatcher::TriggerEvent(m_TypeName, {data});
  return true;
}

// Only the flag is cleared. The name and the start time stay, so the trigger can run again without
// another Init.
void SkillAbstructTrigger::Reset() {
  HOOK(&SkillAbstructTrigger::Reset, this);
  m_IsExecuted = false;
}

float SkillAbstructTrigger::GetStartTime() const {
  HOOK(&SkillAbstructTrigger::GetStartTime, this);
  return m_StartTime;
}

bool SkillAbstructTrigger::IsExecuted() const {
  HOOK(&SkillAbstructTrigger::IsExecuted, this);
  return m_IsExecuted;
}

std::string SkillAbstructTrigger::GetTypeName() const {
  HOOK(&SkillAbstructTrigger::GetTypeName, this);
  return m_TypeName;
}

std::shared_ptr<ISkillTrigger> SkillFrameTrigger::Clone() const {
  HOOK(&SkillFrameTrigger::Clone, this);
  return std::make_shared<SkillFrameTrigger>(*this);
}

std::shared_ptr<ISkillTrigger> ShootBrick_STrigger::Clone() const {
  HOOK(&ShootBrick_STrigger::Clone, this);
  return std::make_shared<ShootBrick_STrigger>(*this);
}

std::shared_ptr<ISkillTrigger> BaseSkillTriggerFactory::Ctreate() const {
  HOOK(&BaseSkillTriggerFactory::Ctreate, this);
  return nullptr;
}

SkillTriggerFactory::SkillTriggerFactory(std::shared_ptr<ISkillTrigger> blank) : blank_(blank) {
  HOOK_NEW(blank);
}

std::shared_ptr<ISkillTrigger> SkillTriggerFactory::Ctreate() const {
  HOOK_OVER(&SkillTriggerFactory::Ctreate, BaseSkillTriggerFactory::Ctreate, this);
  return blank_ ? blank_->Clone() : nullptr;
}

SkillTriggerMgr& SkillTriggerMgr::Instance() {
  HOOK(&SkillTriggerMgr::Instance);
  return PerWorld<SkillTriggerMgr>();
}

void SkillTriggerMgr::RegisterTriggerFactory(const std::string& name,
                                             std::shared_ptr<BaseSkillTriggerFactory> factory) {
  HOOK(&SkillTriggerMgr::RegisterTriggerFactory, this, name, factory);
  m_Factories.Add(name, std::move(factory));
}

std::shared_ptr<BaseSkillTriggerFactory> SkillTriggerMgr::GetTriggerFactory(const std::string& type) const {
  HOOK(&SkillTriggerMgr::GetTriggerFactory, this, type);
  return m_Factories.Get(type);
}

// The result is null for an unknown name, and also when the factory makes nothing, as
// BaseSkillTriggerFactory does. Init gets the name that was asked for, so one blank can serve
// under several names.
std::shared_ptr<ISkillTrigger> SkillTriggerMgr::CreateTrigger(const std::string& type, const std::string& args) const {
  HOOK(&SkillTriggerMgr::CreateTrigger, this, type, args);
  const std::shared_ptr<BaseSkillTriggerFactory> factory = GetTriggerFactory(type);
  std::shared_ptr<ISkillTrigger> trigger = factory ? factory->Ctreate() : nullptr;
  if (trigger) trigger->Init(type, args);
  return trigger;
}

TYPES(SkillFrameTrigger, ShootBrick_STrigger, BaseSkillTriggerFactory, SkillTriggerFactory, SkillTriggerMgr);

}  // namespace game::SkillFrame
