// Happening is what a rule reports with Player::Report, for all features that listen (achievements, notices, the away
// report). A feature defines its own happenings beside its rules. Their names are texts, so that tables may use them
// too.
#pragma once

#include <string>

namespace services {

struct Happening {
  std::string what{};
  int id = 0;      // of the row that the happening is about
  int amount = 1;  // a number of things, or a level
  int type = 0;    // the item type, if `id` is an item's
  std::string buildingGUID{}, heroGUID{};
};

namespace happened {

// Player::Give and Player::Pay report these by themselves, for items and resources alike: type, id, amount.
inline constexpr const char *kGained = "Gained", *kSpent = "Spent";

// `id` is the building's type. `amount` is the new level for happenings that raise one, hit points for kRepaired and
// kHurt.
inline constexpr const char *kBuilt = "Built", *kRaised = "Raised", *kMoved = "Moved", *kTornDown = "TornDown";
inline constexpr const char *kRepaired = "Repaired", *kHurt = "Hurt", *kBroken = "Broken";
inline constexpr const char *kStrengthened = "Strengthened", *kStrengthRaised = "StrengthRaised";
inline constexpr const char *kDoorArmed = "DoorArmed";

// `amount` is the day's number. The day clock stands still from kDusk to kNightBegan, and from kDawn to kDayBegan.
inline constexpr const char *kDusk = "Dusk", *kNightBegan = "NightBegan", *kDawn = "Dawn", *kDayBegan = "DayBegan";

// Carries the hero, and the wages as type, id and amount.
inline constexpr const char *kWorkedForHire = "WorkedForHire";
// Reported in the morning: `id` is the number of guests, `amount` their PB.
inline constexpr const char *kGuestsPaid = "GuestsPaid";
inline constexpr const char *kGuestServed = "GuestServed";  // for each guest; `id` is the kind of guest
inline constexpr const char *kNamed = "Named";
inline constexpr const char *kGuideFinished = "GuideFinished";  // `id` is the guide's
// The player looks at the game again, after `amount` seconds, or has stopped looking. What ended in the meantime is
// reported before kCameBack.
inline constexpr const char *kCameBack = "CameBack", *kLeft = "Left";

}  // namespace happened

}  // namespace services
