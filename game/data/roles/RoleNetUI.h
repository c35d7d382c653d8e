// RoleStats tells the HUD a fighter's numbers. A setter stores the value and tells the listeners, even if it is
// unchanged.
#pragma once

#include "engine/fixed/FP.h"
#include "game/Common.h"

namespace game {

inline float AsFloat(float number) {
  return number;
}

inline float AsFloat(FP number) {
  return number.ToFloat();
}

template <class Number>
class RoleStats : public Hookable {
 public:
  // The event carries the value, and its maximum if it has one.
  using RoleNetUIEvent = Signal<const std::vector<float>&>;

  void SetHp(Number value) { Set(hp, value, HPEvent, hp, hpMax); }
  void SetHpMax(Number value) { Set(hpMax, value, HPEvent, hp, hpMax); }
  void SetVit(Number value) { Set(vit, value, VitEvent, vit, vitMax); }
  void SetVitMax(Number value) { Set(vitMax, value, VitEvent, vit, vitMax); }
  void SetAtk(Number value) { Set(atk, value, AtkEvent, atk); }
  void SetAtkCritical(Number value) { Set(atkCritical, value, AtkCriticalEvent, atkCritical); }
  void SetAtkSpeed(Number value) { Set(atkSpeed, value, AtkSpeedEvent, atkSpeed); }
  void SetDefence(Number value) { Set(defence, value, DefenceEvent, defence); }
  void SetMoveSpeed(Number value) { Set(moveSpeed, value, MoveSpeedEvent, moveSpeed); }
  void SetWeight(Number value) { Set(weight, value, WeightEvent, weight, maxWeight); }
  void SetMaxWeight(Number value) { Set(maxWeight, value, WeightEvent, weight, maxWeight); }

  RoleNetUIEvent HPEvent, VitEvent, AtkEvent, AtkCriticalEvent, AtkSpeedEvent, DefenceEvent, MoveSpeedEvent,
      WeightEvent;
  Number hp{}, hpMax{}, vit{}, vitMax{}, atk{}, atkCritical{}, atkSpeed{}, defence{}, moveSpeed{}, weight{},
      maxWeight{};

  FIELDS(RoleStats, HPEvent, VitEvent, AtkEvent, AtkCriticalEvent, AtkSpeedEvent, DefenceEvent, MoveSpeedEvent,
         WeightEvent, hp, hpMax, vit, vitMax, atk, atkCritical, atkSpeed, defence, moveSpeed, weight, maxWeight)

 private:
  template <class... Told>
  static void Set(Number& field, Number value, const RoleNetUIEvent& event, const Told&... told) {
    field = value;
    if (!event.Empty()) event.Raise({AsFloat(told)...});
  }
};

using RoleNetUI = RoleStats<FP>;
using DungeonHeroNrtUI = RoleStats<float>;

// RoleNetUITime does the same for a match's clocks, which only scripts set.
struct RoleNetUITime : Hookable {
  void SetGameTime(FP time);
  void SetRadiationTime(FP time);
  void SetBirerTime(FP time);

  Signal<float> GameTimeEvent, GameRadiationTimeEvent, GameBrierTimeEvent;
  FP gameTime{}, radiationTime{}, brierTime{};

  FIELDS(RoleNetUITime, GameTimeEvent, GameRadiationTimeEvent, GameBrierTimeEvent, gameTime, radiationTime, brierTime)
};

}  // namespace game
