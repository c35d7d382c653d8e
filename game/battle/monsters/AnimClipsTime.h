// How long a kind of monster strikes and flinches, and which states it has. These decide fights, so they are data in
// content/Configs/Monsters, and the figure's clips follow them.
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
  std::vector<FP> clipsTime{};  // by AnimClips, in seconds
  std::vector<FP> clipsRate{};  // how far into the clip its action lands
  std::vector<MonsterState> states{};
  FIELDS(AnimClipsTime, clipsTime, clipsRate, states)

  static AnimClipsTime Of(int monsterId);  // without a file: logged, and empty

  FP GetClipTime(AnimClips clip) const;
  FP GetClipRate(AnimClips clip) const;
  // For authors: takes the lengths from a model, which answers 0 for a clip that it lacks.
  void UpdateClipsTime(const std::function<float(std::string)>& clipLength);
};

}  // namespace game
