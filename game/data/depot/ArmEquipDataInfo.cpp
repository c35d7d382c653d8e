/*
 * Keeps one record for each kind of equipment and replaces it as new records arrive. The
 * constructor gives each kind an empty record, so GetArmData returns null only for a number
 * outside EquipmentBaseType. Both forms of UpdateArmData end in the one for lists, which uses
 * GetArmData as its check.
 */
#include "game/data/depot/ArmEquipDataInfo.h"

#include "engine/core/EnumMembers.h"
#include "game/core/DataManager.h"

namespace game {
namespace {

struct ForArmEquipDataInfo {
  static auto& get_ArmEquipDic(ArmEquipDataInfo& equipment) { return equipment.armequipDic; }
};

const bool kArmEquipDataInfoExposed = script::Expose<&ForArmEquipDataInfo::get_ArmEquipDic>("ArmEquipDataInfo");

}  // namespace

ArmEquipDataInfo::ArmEquipDataInfo() {
  HOOK_NEW();
  for (EquipmentBaseType type : MembersOf<EquipmentBaseType>()) armequipDic.Add(type, {});
}

void ArmEquipDataInfo::UpdateArmData(const std::vector<ArmEquipDataNet>& pieces) {
  HOOK(script::overload<void(const std::vector<ArmEquipDataNet>&)>(&ArmEquipDataInfo::UpdateArmData), this, pieces);
  for (const ArmEquipDataNet& piece : pieces) {
    // The cast checks nothing. A piece with armType 9 finds no entry, so GetArmData logs it and
    // the piece is skipped.
    auto type = static_cast<EquipmentBaseType>(piece.armType);
    if (GetArmData(type)) armequipDic.Set(type, piece);
  }
  // Sent once after the loop, so listeners find the whole list applied. An empty list sends it
  // too.
  scriptframe::DataManager::Instance().Broadcast("UpdateAllParts", {});
}

void ArmEquipDataInfo::UpdateArmData(const ArmEquipDataNet& piece) {
  HOOK(script::overload<void(const ArmEquipDataNet&)>(&ArmEquipDataInfo::UpdateArmData), this, piece);
  UpdateArmData(std::vector{piece});
}

const ArmEquipDataNet* ArmEquipDataInfo::GetArmData(EquipmentBaseType type) const {
  HOOK(&ArmEquipDataInfo::GetArmData, this, type);
  const ArmEquipDataNet* piece = armequipDic.Find(type);
  if (!piece) Log::Error("There is no equipment of kind {}", static_cast<int>(type));
  return piece;
}

std::vector<int> ArmEquipDataNet::SlotList() const {
  HOOK(&ArmEquipDataNet::SlotList, this);
  return {slot1, slot2, slot3, slot4, slot5};
}

TYPES(ArmEquipDataInfo, ArmEquipDataNet, EquipmentBaseType);

}  // namespace game
