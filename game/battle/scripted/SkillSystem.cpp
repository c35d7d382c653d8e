/*
 * Builds skills from script text and lends them out from pools kept by skill id. LoadSkill puts an
 * instance into the pool for each skill line and gives it the triggers that follow. A user takes
 * one with NewSkillInstance, calls SkillBegin, then UpdateTriggers with the current time until it
 * returns true, and hands it back with RecycleSkillInstance.
 */
#include "game/battle/scripted/SkillSystem.h"

#include "engine/core/Strings.h"

namespace game::SkillFrame {
namespace {

// ScriptLine is a line of the form "name(arguments)".
struct ScriptLine {
  std::string name{}, arguments{};

  explicit ScriptLine(std::string_view line) {
    // In "skill(5)" start is 5 and end is 7, which gives the name "skill" and the arguments "5".
    // Empty parentheses are refused below.
    const size_t start = line.find('('), end = line.find(')');
    if (start == line.npos || end == line.npos)
      throw std::invalid_argument(fmt::format("ParseScript Error, start == -1 || end == -1  {0}", line));
    if (end <= start + 1) throw std::invalid_argument(fmt::format("ParseScript Error, length <= 1, {0}", line));
    name = line.substr(0, start);
    arguments = line.substr(start + 1, end - start - 1);
  }
};

}  // namespace

SkillInstance::SkillInstance(int skillId) : m_SkillID(skillId) {
  HOOK_NEW(skillId);
}

SkillInstance::SkillInstance(const SkillInstance& other) : Hookable(), m_SkillID(other.m_SkillID) {
  HOOK_NEW(other);
  // The triggers are cloned, so that each instance has its own. Start time, count and used flag
  // are not taken over.
  for (const auto& trigger : other.m_SkillTriggers) m_SkillTriggers.push_back(trigger->Clone());
}

void SkillInstance::SkillBegin(float skillBeginTime) {
  HOOK(&SkillInstance::SkillBegin, this, skillBeginTime);
  // The count and the triggers are reset together, since CheckSkillEnd compares the count with the
  // number of triggers.
  m_ExecutedCount = 0;
  m_SkillBeginTime = skillBeginTime;
  m_IsUsed = true;
  SkillRestet();
}

void SkillInstance::SkillRestet() {
  HOOK(&SkillInstance::SkillRestet, this);
  for (const auto& trigger : std::vector(m_SkillTriggers)) trigger->Reset();
}

bool SkillInstance::UpdateTriggers(const SkillModel& data, float time) {
  HOOK(&SkillInstance::UpdateTriggers, this, data, time);
  const float elapsed = time - m_SkillBeginTime;
  for (const auto& trigger : std::vector(m_SkillTriggers)) {
    // For a skill begun at 10, a trigger with start time 0.5 is due from 10.5 on. Due triggers run
    // in the order of the list, not of their start times.
    if (trigger->IsExecuted() || trigger->GetStartTime() > elapsed) continue;
    trigger->Execute(data, time);
    ++m_ExecutedCount;
  }
  return CheckSkillEnd();
}

bool SkillInstance::CheckSkillEnd() {
  HOOK(&SkillInstance::CheckSkillEnd, this);
  // A skill without triggers ends at its first update, as 0 equals 0.
  if (m_ExecutedCount != int(m_SkillTriggers.size())) return false;
  SkillEnd();
  return true;
}

void SkillInstance::SkillEnd() {
  HOOK(&SkillInstance::SkillEnd, this);
  m_IsUsed = false;
}

int SkillInstance::GetTriggerCount(const std::string& typeName) const {
  HOOK(&SkillInstance::GetTriggerCount, this, typeName);
  return int(std::ranges::count(m_SkillTriggers, typeName, &ISkillTrigger::GetTypeName));
}

SkillSystem::SkillSystem() {
  HOOK_NEW();
  if (!Init()) throw std::runtime_error("register trigger factory failed");
}

SkillSystem& SkillSystem::Instance() {
  HOOK(&SkillSystem::Instance);
  return PerWorld<SkillSystem>();
}

bool SkillSystem::Init() {
  HOOK(&SkillSystem::Init, this);
  return true;
}

bool SkillSystem::LoadSkill(const std::string& txt) {
  HOOK(&SkillSystem::LoadSkill, this, txt);
  std::shared_ptr<SkillInstance> skill;
  for (const std::string_view untrimmed : Split(txt, '\n')) {
    const std::string_view line = Trim(untrimmed);
    // Braces are skipped, so a trigger belongs to the last skill line above it.
    if (line.empty() || line.starts_with("//") || line[0] == '{' || line[0] == '}') continue;
    const ScriptLine parts(line);
    if (line.starts_with("skill")) {
      const std::optional<int> id = ParseInt(Trim(parts.arguments));
      if (!id) throw std::invalid_argument(fmt::format("ParseScript Error, the id is no integer, {0}", line));
      // The pool and the local pointer share the instance, so triggers added later reach the
      // pooled one. If a later line throws, what was loaded before stays in the pool.
      AddSkillInstanceToPool(*id, skill = std::make_shared<SkillInstance>(*id));
      continue;
    }
    auto trigger = SkillTriggerMgr::Instance().CreateTrigger(parts.name, ReplaceAll(parts.arguments, " ", ""));
    if (!trigger) throw std::invalid_argument(fmt::format("create trigger failed,type = {0}", parts.name));
    if (!skill) throw std::invalid_argument(fmt::format("ParseScript Error, a trigger before any skill, {0}", line));
    skill->m_SkillTriggers.push_back(std::move(trigger));
  }
  return !txt.empty();
}

std::shared_ptr<SkillInstance> SkillSystem::NewSkillInstance(int skillId) {
  HOOK(&SkillSystem::NewSkillInstance, this, skillId);
  auto* pool = m_SkillInstances.Find(skillId);
  if (!pool || pool->empty()) return nullptr;
  // The last instance of a pool is copied and never handed out, so that a template remains. From
  // [a, b] the caller gets a itself, and b stays.
  if (pool->size() == 1) return std::make_shared<SkillInstance>(*pool->front());
  std::shared_ptr<SkillInstance> first = pool->front();
  pool->erase(pool->begin());
  return first;
}

void SkillSystem::RecycleSkillInstance(std::shared_ptr<SkillInstance> skill) {
  HOOK(&SkillSystem::RecycleSkillInstance, this, skill);
  // The instance goes back as it is, and its next SkillBegin resets it.
  if (skill) AddSkillInstanceToPool(skill->m_SkillID, skill);
}

void SkillSystem::AddSkillInstanceToPool(int skillId, std::shared_ptr<SkillInstance> skill) {
  HOOK(&SkillSystem::AddSkillInstanceToPool, this, skillId, skill);
  if (skill) m_SkillInstances[skillId].push_back(std::move(skill));
}

void SkillSystem::Reset() {
  HOOK(&SkillSystem::Reset, this);
  m_SkillInstances.Clear();
}

TYPES(SkillInstance, SkillSystem);

}  // namespace game::SkillFrame
