// The particle effects that a fighter's figure carries under its child "Effect", and what can be done with one.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class FxEnum { AtkLight1, AtkLight2, AtkSkill, Hurt, DefineHurt, HpRe, VitRe, Stun, Radiation };
ENUM(FxEnum, AtkLight1, AtkLight2, AtkSkill, Hurt, DefineHurt, HpRe, VitRe, Stun, Radiation)

enum class SetFxState { Play, Stop, SetSpeed, RealeaseSpeed };
ENUM(SetFxState, Play, Stop, SetSpeed, RealeaseSpeed)

}  // namespace game
