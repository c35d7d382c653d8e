// The states of a hero without an order: think, then stand or stroll; chat with the avatar; sleep, and get up.
#pragma once

#include "game/base/heroes/NpcAiFsmMgr.h"

namespace game {

// All other states lead back to Think.
struct NpcAiStateThink : NpcAiStateAbstarct {
  using NpcAiStateAbstarct::NpcAiStateAbstarct;

  float cd = 0;  // seconds left
  FIELDS(NpcAiStateThink, cd)

  void OnEnter() override;
  void OnUpdate() override;
};

struct NpcAiStateStay : NpcAiStateAbstarct {
  using NpcAiStateAbstarct::NpcAiStateAbstarct;

  float cd = 0;
  FIELDS(NpcAiStateStay, cd)

  void OnEnter() override;
  void OnUpdate() override;
};

struct NpcAiStateWalkAround : NpcAiStateAbstarct {
  using NpcAiStateAbstarct::NpcAiStateAbstarct;

  float dis = 0;
  Vec3 targetPos, pos;
  FIELDS(NpcAiStateWalkAround, dis, targetPos, pos)

  void OnEnter() override;
  void OnUpdate() override;
  void OnExit() override;
};

struct NpcAiStateTalkWithMainRole : NpcAiStateAbstarct {
  using NpcAiStateAbstarct::NpcAiStateAbstarct;

  float TalkTime = 2;
  float talkCd = 0;
  FIELDS(NpcAiStateTalkWithMainRole, TalkTime, talkCd)

  void OnEnter() override;
  void OnUpdate() override;
  void OnExit() override;
};

struct NpcAiStateSleep : NpcAiStateAbstarct {
  using NpcAiStateAbstarct::NpcAiStateAbstarct;

  FIELDS(NpcAiStateSleep)

  void OnEnter() override;
};

// The hero is awake but still indoors: each hero comes out after a different time.
struct NpcAiStateBorn : NpcAiStateAbstarct {
  using NpcAiStateAbstarct::NpcAiStateAbstarct;

  float cd = 0;
  FIELDS(NpcAiStateBorn, cd)

  void OnEnter() override;
  void OnUpdate() override;
};

}  // namespace game
