// Compares mail, goals and claimed days.
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/social/AliveDaysInfo.h"
#include "game/data/social/EmailInfo.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Mail) {
  json::array held;
  for (const auto& [id, entry] : model::Mail().allEmail)
    held.push_back(json::object{{"emailID", id}, {"items", WriteNested(entry.email.items)}});
  // Told throws without a push, so a missing one is taken as an empty list here. Mail that the
  // game still holds is then reported as only in the game.
  const json::value none = json::array();
  step.Records("mail", held, step.WasTold("OnUpdateEmails") ? step.Told("OnUpdateEmails", "/emails") : none,
               {"emailID"});
}

IN_STEP(Goals) {
  json::array held;
  for (const auto& [id, goal] : model::Achievements().allAchievement) held.push_back(WriteNested(goal));
  step.Records("goal", held, step.Told("OnUpdateAchievement", "/achievements"), {"achievementID"});
}

IN_STEP(Days) {
  json::array held;
  // The day alone counts as the record, so this finds days that one side has and the other lacks.
  // The claimed value plays no part.
  for (const auto& [day, claimed] : model::AliveDays().daysReceiveDic) held.push_back(json::object{{"day", day}});
  step.Records("claimed day", held, step.Told("OnUpdateAliveDays", "/days"), {"day"});
  step.Equal("days survived", model::Player().loginDays, step.Told("OnUpdateAliveDays", "/login"));
  // This value comes from the user info, unlike the two above, which come from a push.
  step.Equal("petrol waits", model::Player().gasBonus, step.UserInfo("/resource/gasbonus"));
}

}  // namespace game
