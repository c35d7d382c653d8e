// AnimClipsTime says how long a kind of monster strikes and flinches, and which states it has. These times decide
// fights, so they are data in content/Configs/Monsters, and the figure's clips follow them.
#pragma once

#include "engine/fixed/FP.h"
#include "game/Common.h"

namespace game {

enum class MonsterState { None, Idle, Move, Hurt, Dead, Attack, Init, Run, Walk, Eat, MaxValue };
ENUM(MonsterState, None, Idle, Move, Hurt, Dead, Attack, Init, Run, Walk, Eat, MaxValue)

enum class AnimClips {
  Attack,
  Hit,
  Die,
  Construct,
  Destruct,
  Skill,
  Attack1Arms0,
  Attack2Arms0,
  Attack1Arms1,
  Attack2Arms1,
  Pick,
  CLIP_COUNT
};
ENUM(AnimClips, Attack, Hit, Die, Construct, Destruct, Skill, Attack1Arms0, Attack2Arms0, Attack1Arms1, Attack2Arms1,
     Pick, CLIP_COUNT)

struct AnimClipsTime : Hookable {
  std::vector<FP> clipsTime{};  // seconds, by AnimClips
  std::vector<FP> clipsRate{};  // the share of the clip after which its action lands
  std::vector<MonsterState> states{};
  FIELDS(AnimClipsTime, clipsTime, clipsRate, states)

  static AnimClipsTime Of(int monsterId);  // empty, with a line in the log, if there is no file

  FP GetClipTime(AnimClips clip) const;
  FP GetClipRate(AnimClips clip) const;
  // UpdateClipsTime, for authors, takes the lengths from a model. `clipLength` returns 0 for a clip that the model
  // lacks.
  void UpdateClipsTime(const std::function<float(std::string)>& clipLength);
};

}  // namespace game
