// These six systems are a monster's mind. Once a tick, each runs over all monsters, in this order. A state that one
// system asks for is entered by that state's own system: in the same tick if it comes later, else in the next.
#pragma once

#include "engine/entity/Systems.h"
#include "game/battle/entities/Contexts.h"

namespace game {

class ThingStatePVPSpecial;

class MonsterSystem : public ReactiveSystem<MonsterEntity> {
 public:
  explicit MonsterSystem(Contexts& contexts)
      : ReactiveSystem(contexts.monster, MonsterEntity::kIndex<FrameNumberComponent>) {}
};

class MonsLiveSystem : public MonsterSystem {
 public:
  using MonsterSystem::MonsterSystem;

  bool Filter(MonsterEntity& monster) override;
  void Execute(const Batch& monsters) override;
  void AttakerToThreat(MonsterEntity& monster);
};

class MonsDeadSystem : public MonsterSystem {
 public:
  using MonsterSystem::MonsterSystem;

  bool Filter(MonsterEntity& monster) override;
  void Execute(const Batch& monsters) override;
};

class MonsAISystem : public MonsterSystem {
 public:
  MonsAISystem(Contexts& contexts, MonsterAI state) : MonsterSystem(contexts), state_(state) {}

  bool Filter(MonsterEntity& monster) override;
  void Execute(const Batch& monsters) override;
  virtual bool AIEnter(MonsterEntity& monster);  // false if the monster has not asked for this state
  virtual void AIUpdate(MonsterEntity& monster) = 0;

 private:
  MonsterAI state_;
};

// In MonsterAI::Search, a monster wanders or patrols, and looks about now and then.
class MonsAISearchSystem : public MonsAISystem {
 public:
  explicit MonsAISearchSystem(Contexts& contexts) : MonsAISystem(contexts, MonsterAI::Search) {}

  bool AIEnter(MonsterEntity& monster) override;
  void AIUpdate(MonsterEntity& monster) override;
  void SetSearchTime(MonsterEntity& monster);
  void SetPoint(MonsterEntity& monster);
  void SearchPoint(MonsterEntity& monster);
  void SearchTarget(MonsterEntity& monster);
  bool GoTOPoint(MonsterEntity& monster);  // the next free point of the route; false if there is none
  void GetPoint(MonsterEntity& monster);   // any point near the monster's home
  ThingStatePVPSpecial* GetMeatTarget(MonsterEntity& monster);

 private:
  void GoOnOrWander(MonsterEntity& monster);
};

class MonsAIGetTargetSystem : public MonsAISystem {
 public:
  explicit MonsAIGetTargetSystem(Contexts& contexts) : MonsAISystem(contexts, MonsterAI::GetTarget) {}

  void AIUpdate(MonsterEntity& monster) override;
  void ChaseTarget(MonsterEntity& monster);
};

class MonsAITakeFoodSystem : public MonsAISystem {
 public:
  explicit MonsAITakeFoodSystem(Contexts& contexts) : MonsAISystem(contexts, MonsterAI::TakeFood) {}

  void AIUpdate(MonsterEntity& monster) override;
};

// In MonsterAI::Tame, a monster follows its master and fights for them, until its time is up.
class MonsAITameSystem : public MonsAISystem {
 public:
  explicit MonsAITameSystem(Contexts& contexts) : MonsAISystem(contexts, MonsterAI::Tame) {}

  void AIUpdate(MonsterEntity& monster) override;
};

}  // namespace game
