// The steps of a skill, and the factories that make them by the names which a skill script uses.
#pragma once

#include "game/battle/scripted/SkillEvents.h"

namespace game::SkillFrame {

class ISkillTrigger : public Hookable {
 public:
  FIELDS(ISkillTrigger)

  virtual ~ISkillTrigger() = default;
  virtual void Init(const std::string& eventId, const std::string& args) = 0;
  virtual void Reset() = 0;
  virtual std::shared_ptr<ISkillTrigger> Clone() const = 0;
  virtual bool Execute(const SkillModel& data, float currTime) = 0;
  virtual float GetStartTime() const = 0;  // from the beginning of the skill
  virtual bool IsExecuted() const = 0;
  virtual std::string GetTypeName() const = 0;
};

class SkillAbstructTrigger : public ISkillTrigger {
 public:
  float m_StartTime = 0;
  bool m_IsExecuted = false;
  std::string m_TypeName;  // also the name of its event
  FIELDS(SkillAbstructTrigger, m_StartTime, m_IsExecuted, m_TypeName)

  // Here, Init ignores its arguments, and Execute raises the trigger's event with the skill's data.
  void Init(const std::string& eventId, const std::string& args) override;
  bool Execute(const SkillModel& data, float currTime) override;

  void Reset() override;
  float GetStartTime() const override;
  bool IsExecuted() const override;
  std::string GetTypeName() const override;
};

// SkillFrameTrigger and ShootBrick_STrigger do the same until a script patches one of them.
class SkillFrameTrigger : public SkillAbstructTrigger {
 public:
  FIELDS(SkillFrameTrigger)

  std::shared_ptr<ISkillTrigger> Clone() const override;
};

class ShootBrick_STrigger : public SkillAbstructTrigger {
 public:
  FIELDS(ShootBrick_STrigger)

  std::shared_ptr<ISkillTrigger> Clone() const override;
};

class BaseSkillTriggerFactory : public Hookable {
 public:
  FIELDS(BaseSkillTriggerFactory)

  virtual ~BaseSkillTriggerFactory() = default;
  virtual std::shared_ptr<ISkillTrigger> Ctreate() const;  // returns null
};

// SkillTriggerFactory makes copies of a blank trigger: SkillTriggerFactory(SkillFrameTrigger()).
class SkillTriggerFactory : public BaseSkillTriggerFactory {
 public:
  FIELDS(SkillTriggerFactory)

  explicit SkillTriggerFactory(std::shared_ptr<ISkillTrigger> blank);
  std::shared_ptr<ISkillTrigger> Ctreate() const override;

 private:
  std::shared_ptr<ISkillTrigger> blank_;
};

// SkillTriggerMgr has no factories at the start.
class SkillTriggerMgr : public Hookable {
 public:
  Dictionary<std::string, std::shared_ptr<BaseSkillTriggerFactory>> m_Factories;
  FIELDS(SkillTriggerMgr, m_Factories)

  static SkillTriggerMgr& Instance();

  void RegisterTriggerFactory(const std::string& name,
                              std::shared_ptr<BaseSkillTriggerFactory> factory);  // keeps the first factory of a name
  std::shared_ptr<BaseSkillTriggerFactory> GetTriggerFactory(const std::string& type) const;
  std::shared_ptr<ISkillTrigger> CreateTrigger(const std::string& type, const std::string& args) const;
};

}  // namespace game::SkillFrame
