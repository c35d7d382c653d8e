/*
 * Loads a monster's clip data and looks up times and action points by AnimClips index. A list too
 * short for the clip yields 0 seconds, or half of the clip for the action.
 */
#include "game/battle/monsters/AnimClipsTime.h"

#include "game/framework/Configs.h"

namespace game {
namespace {

constexpr FP kHalfway = FP(1) / 2;

}  // namespace

AnimClipsTime AnimClipsTime::Of(int monsterId) {
  if (const auto clips = Configs::Manager().GetData<AnimClipsTime>(fmt::format("Monsters/{}", monsterId)))
    return *clips;
  Log::Error("monster {} has no clip times", monsterId);
  return {};
}

FP AnimClipsTime::GetClipTime(AnimClips clip) const {
  HOOK(&AnimClipsTime::GetClipTime, this, clip);
  return size_t(clip) < clipsTime.size() ? clipsTime[size_t(clip)] : FP();
}

FP AnimClipsTime::GetClipRate(AnimClips clip) const {
  HOOK(&AnimClipsTime::GetClipRate, this, clip);
  return size_t(clip) < clipsRate.size() ? clipsRate[size_t(clip)] : kHalfway;
}

void AnimClipsTime::UpdateClipsTime(const std::function<float(std::string)>& clipLength) {
  HOOK(&AnimClipsTime::UpdateClipsTime, this, clipLength);
  clipsTime.clear();
  // Members are taken in enum order, so that the index matches AnimClips. Lengths are cut to whole
  // milliseconds: 0.6667 is stored as 666/1000.
  for (const EnumMember& clip : TypeOf<AnimClips>().members.first(size_t(AnimClips::CLIP_COUNT)))
    clipsTime.push_back(FP(int(clipLength(std::string(clip.name)) * 1000)) / 1000);
  clipsRate.assign(clipsTime.size(), kHalfway);
}

TYPES(AnimClipsTime, AnimClips, MonsterState);

}  // namespace game
