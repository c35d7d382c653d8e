// SkillSystem reads timed skills written as text. It is for scripts; no rule of the battle uses these skills.
//
//   skill(7)
//   {
//     ShootBrick(0.2, far)
//   }
#pragma once

#include "game/battle/scripted/SkillTriggers.h"

namespace game::SkillFrame {

// SkillInstance is one run of a skill. The caller chooses the unit of its times.
class SkillInstance : public Hookable {
 public:
  bool m_IsUsed = false;  // running
  int m_SkillID = -1;
  float m_SkillBeginTime = 0;
  int m_ExecutedCount = 0;
  std::vector<std::shared_ptr<ISkillTrigger>> m_SkillTriggers;
  FIELDS(SkillInstance, m_IsUsed, m_SkillID, m_SkillBeginTime, m_ExecutedCount, m_SkillTriggers)

  explicit SkillInstance(int skillId);
  SkillInstance(const SkillInstance& other);  // the copy is idle, and has triggers of its own, so that runs may overlap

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

  // LoadSkill returns false for an empty text. It throws at a broken line, and keeps what came before that line.
  bool LoadSkill(const std::string& txt);

  // NewSkillInstance copies the last instance of a pool instead of handing it out. It returns null for an unknown
  // skill.
  std::shared_ptr<SkillInstance> NewSkillInstance(int skillId);
  void RecycleSkillInstance(std::shared_ptr<SkillInstance> skill);
  void AddSkillInstanceToPool(int skillId, std::shared_ptr<SkillInstance> skill);
  void Reset();
};

}  // namespace game::SkillFrame
