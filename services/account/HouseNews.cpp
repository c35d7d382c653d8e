// The notices that need only the happening itself. A notice that needs more is sent where the thing happens, with
// Notify.
#include "game/data/tables/rows/Items.h"
#include "services/motel/Notices.h"
#include "services/production/Producing.h"

namespace services {
namespace {

void NoteBuilding(Player& player, const Happening& about) {
  if (about.what == happened::kBuilt) Notify(player, Notice::BuildOK, {about.id});
  if (about.what == happened::kRaised)
    Notify(player, Notice::BuildingLevelUpOK, {about.id, about.amount}, Shown::InTheLog);
  if (about.what == happened::kTornDown) Notify(player, Notice::BuildingBackout, {about.id}, Shown::InTheLog);
  if (about.what == happened::kRepaired) Notify(player, Notice::BuildindRepairOK, {about.id}, Shown::InTheLog);
  if (about.what == happened::kDoorArmed) Notify(player, Notice::TurretOK, {about.amount});
}

void NoteCrafting(Player& player, const Happening& crafted) {
  const auto type = ItemType(crafted.type);
  if (type == ItemType::Components) Notify(player, Notice::MakeComponmentOK, {}, Shown::InTheLog);
  if (type == ItemType::DIYPill) Notify(player, Notice::MakeDrug, {}, Shown::InTheLog);
  if (type == ItemType::CookFood) {
    const int food = player.design.Get<game::Item_20CoFoFix>(crafted.id).FoodPlus * crafted.amount;
    Notify(player, Notice::CookingOK, {food}, Shown::InTheLog);
  }
}

void NoteCrushing(Player& player, const Happening&) {
  Notify(player, Notice::ResolveRubbishOK, {}, Shown::InTheLog);
}

void NoteFees(Player& player, const Happening& paid) {
  if (paid.amount > 0) Notify(player, Notice::GuestsPaid, {paid.amount});
}

}  // namespace

FEATURE(HouseNews) {
  for (const char* what :
       {happened::kBuilt, happened::kRaised, happened::kTornDown, happened::kRepaired, happened::kDoorArmed})
    feature.Hears(what, NoteBuilding);
  feature.Hears(happened::kCrafted, NoteCrafting);
  feature.Hears(happened::kCrushed, NoteCrushing);
  feature.Hears(happened::kGuestsPaid, NoteFees);
}

}  // namespace services
