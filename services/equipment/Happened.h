// The happenings that the equipment reports, for achievements and other listeners. See services/motel/Happening.h.
#pragma once

namespace services::happened {

// `id` is the piece's EquipmentBaseType, `amount` its level.
inline constexpr const char *kGearStrengthened = "GearStrengthened", *kGearUpgraded = "GearUpgraded",
                            *kPartFitted = "PartFitted", *kPartRemoved = "PartRemoved";
// `id` is the EmblemType, `amount` the new level.
inline constexpr const char* kEmblemRaised = "EmblemRaised";

}  // namespace services::happened
