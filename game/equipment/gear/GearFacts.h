// What the windows about the squad's equipment read from a piece's record and the tables.
#pragma once

#include "game/data/depot/ArmEquipDataInfo.h"
#include "game/data/rules/Gear.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

struct Item_Fix;

enum class EmblemGender { None, Man, Woman };
ENUM(EmblemGender, None, Man, Woman)

enum class SuitType { Leech = 1, Suffocate, Resistance, Miss, AssBuff, Freezing, Electric, Corrosion, AtkBuff, DeBuff };
ENUM(SuitType, Leech, Suffocate, Resistance, Miss, AssBuff, Freezing, Electric, Corrosion, AtkBuff, DeBuff)

// ArmPartType is what a part does. rules::FitsPiece knows which parts fit which piece.
enum class ArmPartType {
  Electric = 1,
  Freezing,
  Corrocion,
  APRegain,
  APSave,
  ResistDizzy,
  ResistBackstab,
  ResistCorrocion,
  BladeMail,
  ResistFront,
  ResistElectric,
  ResistFreezing,
  SpeedUp,
  WeightUp,
  ResistSpeedDown,
  HPRegain,
  MedicalUp,
  AutoMedical,
  AwardUp,
  CarPartUp,
  GemUp
};
ENUM(ArmPartType, Electric, Freezing, Corrocion, APRegain, APSave, ResistDizzy, ResistBackstab, ResistCorrocion,
     BladeMail, ResistFront, ResistElectric, ResistFreezing, SpeedUp, WeightUp, ResistSpeedDown, HPRegain, MedicalUp,
     AutoMedical, AwardUp, CarPartUp, GemUp)

enum class PartsState { Null, Lock, Active };
ENUM(PartsState, Null, Lock, Active)

// EquipDescSlotState is a slot of a piece. The table row of the level that opens the slot says whether it takes parts
// or emblems.
struct EquipDescSlotState {
  int id = 0;  // from 1
  PartsState state = PartsState::Null;
  ItemType kind{};
  std::shared_ptr<Item_Fix> item{};  // the item in the slot
  FIELDS(EquipDescSlotState, id, state, kind, item)
};

// EquipDataParts is an item that is fitted to a piece, and the heroes who profit from it.
struct EquipDataParts {
  std::shared_ptr<Item_Fix> item{};
  EmblemGender gender = EmblemGender::None;
  FIELDS(EquipDataParts, item, gender)
};

namespace gear {

const ArmEquipFixedData* RowOf(const ArmEquipDataNet& piece);  // null for a piece that the server has not reported
std::vector<EquipDescSlotState> SlotsOf(const ArmEquipDataNet& piece);
std::vector<EquipDataParts> AllParts();
// What all pieces, and the items fitted to them, add to a hero of that gender, as shown on the hero sheet.
rules::Attributes TotalsFor(EmblemGender wearer);
// The number of emblems of each suit from which such a hero profits.
Dictionary<SuitType, int> SuitsFor(const std::vector<EquipDataParts>& parts, EmblemGender wearer);
// The items that the player owns and that fit the slot.
std::vector<std::shared_ptr<Item_Fix>> FittingItems(const ArmEquipDataNet& piece, const EquipDescSlotState& slot);

}  // namespace gear
}  // namespace game
