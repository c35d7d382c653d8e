/*
 * Keeps the player's arms in step with the server's records. Both forms of UpdateArmData first let
 * Wear change or remove an arm that is already owned; only the WeaponNet form goes on to build a
 * new one from the record and its table row, and then posts a notice. DeleteWeapon removes by
 * GUID, and KeepOnly uses it to drop what a full list lacks. The message stack is independent of
 * the arms.
 */
#include "game/data/depot/ArmInfo.h"

#include "engine/core/Format.h"
#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Arms.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

namespace game {
namespace {

// Share converts to float before it divides, so fractions survive: Share(40, 75) is 30, and
// Share(1, 75) is 0.75, where integers would give 0.
float Share(int amount, int percent) {
  return static_cast<float>(amount) * static_cast<float>(percent) / 100;
}

// MakeArm needs the row of the record's own kind and id. The level comes from the row, and each
// ability value is the row's count scaled by the rolled percentage.
ArmData MakeArm(const WeaponNet& record, const ArmCommonFix& row) {
  return {.armGUID = record.weaponGUID,
          .armType = static_cast<ArmWeaponType>(record.weaponType),
          .armLevel = static_cast<int>(row.Level),
          .armID = record.weaponID,
          .armCurrHp = record.leftTime,
          .armRare = static_cast<ArmRareType>(record.quality),
          .armValue1Percent = Share(1, record.value1Percent),
          .armValue2Percent = Share(1, record.value2Percent),
          .armValue3Percent = Share(1, record.value3Percent),
          .armValue1 = Share(row.AbilityCount1, record.value1Percent),
          .armValue2 = Share(row.AbilityCount2, record.value2Percent),
          .armValue3 = Share(row.AbilityCount3, record.value3Percent)};
}

struct ForArmInfo {
  static auto& get__ArmDataDic(ArmInfo& arms) { return arms.armDataDic; }
  static void set__ArmDataDic(ArmInfo& arms, const decltype(ArmInfo::armDataDic)& owned) { arms.armDataDic = owned; }
  // The tables are the same for every ArmInfo, so the argument is not used.
  static auto& get__armDic(ArmInfo&) { return GameData::Static().GetArmFix(); }
};

const bool kArmInfoExposed =
    script::Expose<&ForArmInfo::get__ArmDataDic, &ForArmInfo::set__ArmDataDic, &ForArmInfo::get__armDic>("ArmInfo");

}  // namespace

std::string WeaponNet::ToString() const {
  HOOK(&WeaponNet::ToString, this);
  return Format("guid:{0}\nid:{1}\ntype:{2}\nrare:{3}\nleftTime:{4}\npropDic:\npropDic1:{5}\npropDic2:{6}\n",
                weaponGUID, weaponID, weaponType, quality, leftTime, value1Percent, value2Percent);
}

ArmInfo::ArmInfo() {
  HOOK_NEW();
  armDataDic.Add(ArmWeaponType::Weapon, {});
  armDataDic.Add(ArmWeaponType::Defense, {});
}

void ArmInfo::ClearFields() {
  HOOK(&ArmInfo::ClearFields, this);
}

// Wear gives an owned arm its new durability; false if the player has no such arm.
bool ArmInfo::Wear(int kind, const std::string& guid, const JsonObject& data) {
  // An unknown kind and an unknown GUID both end in a null arm and the result false.
  auto* arms = armDataDic.Find(static_cast<ArmWeaponType>(kind));
  ArmData* arm = arms ? arms->Find(guid) : nullptr;
  if (!arm) return false;
  data.Take("leftTime", arm->armCurrHp);
  // Remove destroys what `arm` points to, so nothing may read it afterwards. The result is still
  // true, since the arm was found.
  if (arm->armCurrHp < 1) arms->Remove(guid);
  return true;
}

void ArmInfo::UpdateArmData(const WeaponNet& record, const JsonObject& data) {
  HOOK(script::overload<void(const WeaponNet&, const JsonObject&)>(&ArmInfo::UpdateArmData), this, record, data);
  // Wear has to run before leftTime is tested: a record with 0 must still remove an owned arm.
  // Only an arm that was not found and has durability left goes on to be added.
  if (Wear(record.weaponType, record.weaponGUID, data) || record.leftTime < 1) return;
  auto kind = static_cast<ArmWeaponType>(record.weaponType);
  const auto* rows = GameData::Static().GetArmFix().Find(kind);
  const auto* row = rows ? rows->Find(record.weaponID) : nullptr;
  // An arm without a table row is dropped without a notice, as its level, name and ability counts
  // would be unknown.
  if (!row) return;
  armDataDic[kind].Add(record.weaponGUID, MakeArm(record, **row));
  RolePickItemData notice{(*row)->Name, 1, record.quality, true};
  MsgCenter::SendMsgEasy(PVP_RolePickItemInfoPanel::ShowItemData, notice, true);
}

void ArmInfo::UpdateArmData(const WeaponPvpNet& record, const JsonObject& data) {
  HOOK(script::overload<void(const WeaponPvpNet&, const JsonObject&)>(&ArmInfo::UpdateArmData), this, record, data);
  // WeaponPvpNet carries no rolled percentages, which MakeArm needs, so nothing follows when Wear
  // finds no arm.
  Wear(record.weaponType, record.weaponGUID, data);
}

void ArmInfo::DeleteWeapon(const std::vector<std::string>& guids) {
  HOOK(&ArmInfo::DeleteWeapon, this, guids);
  // The GUIDs come without their kind, so each is tried in the dictionary of each kind.
  for (auto& [kind, arms] : armDataDic)
    for (const std::string& guid : guids) arms.Remove(guid);
}

void ArmInfo::KeepOnly(const std::vector<WeaponNet>& owned) {
  HOOK(&ArmInfo::KeepOnly, this, owned);
  // The GUIDs are copied first and removed after the loops, so no dictionary changes while it is
  // being walked. An empty `owned` removes every arm.
  std::vector<std::string> gone;
  for (const auto& [kind, arms] : armDataDic)
    for (const auto& [guid, arm] : arms)
      if (std::ranges::find(owned, guid, &WeaponNet::weaponGUID) == owned.end()) gone.push_back(guid);
  DeleteWeapon(gone);
}

bool ArmInfo::Owns(const std::string& guid) const {
  HOOK(&ArmInfo::Owns, this, guid);
  for (const auto& [kind, arms] : armDataDic)
    if (arms.Contains(guid)) return true;
  return false;
}

void ArmInfo::PushMessage(const std::string& text) {
  HOOK(&ArmInfo::PushMessage, this, text);
  messageStringStack.push_back(text);
}

std::string ArmInfo::PopMessage() {
  HOOK(&ArmInfo::PopMessage, this);
  if (messageStringStack.empty()) return "";
  // The text is moved out before pop_back destroys its element. After pushing A and then B, the
  // calls return B, A and then "".
  std::string text = std::move(messageStringStack.back());
  messageStringStack.pop_back();
  return text;
}

TYPES(ArmInfo, ArmData, UpdateArms, WeaponNet, WeaponPvpNet);

}  // namespace game
