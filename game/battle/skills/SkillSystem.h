// Timed skills written as text, for scripts; no rule of the battle uses them.
//
//   skill(7)
//   {
//     ShootBrick(0.2, far)
//   }
#pragma once

#include "game/battle/skills/SkillTriggers.h"

namespace game::SkillFrame {

// One run of a skill. Times are in whatever unit the caller keeps to.
class SkillInstance : public Hookable {
 public:
  bool m_IsUsed = false;  // running
  int m_SkillID = -1;
  float m_SkillBeginTime = 0;
  int m_ExecutedCount = 0;
  std::vector<std::shared_ptr<ISkillTrigger>> m_SkillTriggers;
  FIELDS(SkillInstance, m_IsUsed, m_SkillID, m_SkillBeginTime, m_ExecutedCount, m_SkillTriggers)

  explicit SkillInstance(int skillId);
  SkillInstance(const SkillInstance& other);  // idle, and with triggers of its own, so that runs may overlap

  void SkillBegin(float skillBeginTime);
  void SkillRestet();
  bool UpdateTriggers(const SkillModel& data, float time);  // true when the skill has ended
  bool CheckSkillEnd();
  void SkillEnd();
  int GetTriggerCount(const std::string& typeName) const;
};

class SkillSystem : public Hookable {
 public:
  Dictionary<int, std::vector<std::shared_ptr<SkillInstance>>> m_SkillInstances;
  FIELDS(SkillSystem, m_SkillInstances)

  SkillSystem();
  static SkillSystem& Instance();
  bool Init();

  // False for an empty text. Throws at a broken line, and keeps what came before it.
  bool LoadSkill(const std::string& txt);

  // The last one of a pool is copied, never handed out. None for an unknown skill.
  std::shared_ptr<SkillInstance> NewSkillInstance(int skillId);
  void RecycleSkillInstance(std::shared_ptr<SkillInstance> skill);
  void AddSkillInstanceToPool(int skillId, std::shared_ptr<SkillInstance> skill);
  void Reset();
};

}  // namespace game::SkillFrame
