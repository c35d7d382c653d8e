// "This happened": what a rule reports with Player::Report, for whichever features listen (achievements, notices, the
// away report). A feature names its own happenings beside its rules; the name is a text, so a table may say it too.
#pragma once

#include <string>

namespace services {

struct Happening {
  std::string what{};
  int id = 0;      // of the row that it is about
  int amount = 1;  // how many, or which level
  int type = 0;    // the kind, if `id` is an item's
  std::string buildingGUID{}, heroGUID{};
};

namespace happened {

// Player::Give and Player::Pay report these by themselves, for items and resources alike: type, id, amount.
inline constexpr const char *kGained = "Gained", *kSpent = "Spent";

// `id` is the building's type. The amount is the new level for those that raise one, hit points for kRepaired and
// kHurt.
inline constexpr const char *kBuilt = "Built", *kRaised = "Raised", *kMoved = "Moved", *kTornDown = "TornDown";
inline constexpr const char *kRepaired = "Repaired", *kHurt = "Hurt", *kBroken = "Broken";
inline constexpr const char *kStrengthened = "Strengthened", *kStrengthRaised = "StrengthRaised";
inline constexpr const char *kDoorArmed = "DoorArmed";

// The amount is the day's number. The clock is held from kDusk to kNightBegan, and from kDawn to kDayBegan.
inline constexpr const char *kDusk = "Dusk", *kNightBegan = "NightBegan", *kDawn = "Dawn", *kDayBegan = "DayBegan";

// With the hero and his wages: type, id, amount.
inline constexpr const char *kWorkedForHire = "WorkedForHire";
// In the morning: `id` is how many guests, the amount their PB.
inline constexpr const char *kGuestsPaid = "GuestsPaid";
inline constexpr const char *kGuestServed = "GuestServed";  // each by himself: his kind
inline constexpr const char *kNamed = "Named";
inline constexpr const char *kGuideFinished = "GuideFinished";  // id
// The player has come to look at his game, after so many seconds, or looks no more. What ended while he was away is
// reported before.
inline constexpr const char *kCameBack = "CameBack", *kLeft = "Left";

}  // namespace happened

}  // namespace services
