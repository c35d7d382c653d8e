// The starts and ends of the player's countdowns, as the server reports them: hunger, stamina, the gas bonus and the
// timed limits.
#include "game/data/heroes/HeroEatPillInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

// The start of a DOG_FEED limit sets isFed and its end clears it through IsFeedLimitPush, so the
// flag follows the limit. Other types change nothing here.
void CanFeedJudgment(LimitType type) {
  HOOK_AS("NetBehaviour.CanFeedJudgment", &CanFeedJudgment, type);
  if (type == LimitType::DOG_FEED) model::Missions().isFed = true;
}

void IsFeedLimitPush() {
  HOOK_AS("NetBehaviour.IsFeedLimitPush", &IsFeedLimitPush);
  model::Missions().isFed = false;
}

// A type without a case is ignored, as there is no default. A new type needs a case here and its
// counterpart in EndLimit.
void StartLimit(const HeroEatPillTimeLimitNet& limit) {
  switch (static_cast<LimitType>(limit.limitType)) {
    case LimitType::USE_HEALTH:
    case LimitType::TRAIN:
    case LimitType::READ:
      return model::HeroLimits().AddEatPillLimitTimeData(limit);
    case LimitType::DOG_FEED:
      return CanFeedJudgment(LimitType::DOG_FEED);
    case LimitType::FREE_CHARGE:
      // The overdraft is stored before the message goes out, so a receiver that looks it up by the
      // event's GUID can find it.
      model::Player().UpdatePBOverdraft(limit);
      return Post(BuildPbOverdraft::Start, limit.eventGUID);
    case LimitType::SALVATION:
      return model::Player().UpdateSalvationTime(limit);
  }
}

// Undoes what StartLimit has stored. Overdrafts and salvation times are found by the event's GUID
// alone, while the three limits on heroes also need the hero's GUID.
void EndLimit(const HeroEatPillTimeLimitNet& limit) {
  switch (static_cast<LimitType>(limit.limitType)) {
    case LimitType::USE_HEALTH:
    case LimitType::TRAIN:
    case LimitType::READ:
      model::HeroLimits().RemoveEatPillLimitTimeData(limit.heroGUID, limit.eventGUID);
      return Post(UIUsePillRecord::UpdateShow);
    case LimitType::DOG_FEED:
      return IsFeedLimitPush();
    case LimitType::FREE_CHARGE:
      model::Player().SubPBOverdraft(limit.eventGUID);
      return Post(BuildPbOverdraft::Complete);
    case LimitType::SALVATION:
      model::Player().RemoveSalvationTime(limit.eventGUID);
      return Post(ReliefPanel::Complete);
  }
}

}  // namespace

NET_HANDLER(UpdateTimeLimit, Silent) {
  auto limits = reply.Find<std::vector<HeroEatPillTimeLimitNet>>("limits");
  // A push without "limits" leaves everything as it is, including the flag below. With an empty
  // list the flag is still set.
  if (!limits) return;
  for (const HeroEatPillTimeLimitNet& limit : *limits) StartLimit(limit);
  // The flag is set once, after the whole list has been stored, whatever types were in it.
  model::HeroLimits().EatPillRecordTimeBegin = true;
}

NET_HANDLER(TimeLimitEnd, Silent) {
  // All three keys must be there, because EndLimit chooses by the type and finds the entry by the
  // GUIDs. An end that lacks one is ignored.
  if (reply.Has("heroGUID") && reply.Has("eventGUID") && reply.Has("limitType"))
    EndLimit(reply.As<HeroEatPillTimeLimitNet>());
}

NET_HANDLER(OnHunger, StopWithTip) {
  // Unlike AnalysisResouce, this demands the "resource" object and posts nothing to the windows.
  model::Player().UpdateAssestsData(reply.RequireObject("resource"));
}

NET_HANDLER(OnUpdateHunger, StopWithTip) {
  model::Player().hungerLeftTime = reply.Require<int>("leftTime");
}

NET_HANDLER(OnUpdateStamina, StopWithTip) {
  model::Player().UpdateStamina(reply.Require<StaminaNet>("stamina"));
}

// The push has a handler but changes nothing in the model.
NET_HANDLER(UpdateTimeTreasure, Silent) {}

NET_HANDLER(TimeTreasure, Untested) {}  // for scripts

}  // namespace game
