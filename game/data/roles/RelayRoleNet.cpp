#include "game/data/roles/RelayRoleNet.h"

#include "engine/core/Format.h"
#include "engine/script/ExposeAs.h"
#include "game/Common.h"

namespace game {

void RelayRoleNet::InitAttribute(const std::vector<PropNet>& props, RoleControl type) {
  HOOK(&RelayRoleNet::InitAttribute, this, props, type);
  for (const PropNet& prop : props) Log::Info("{}", Format("{0}  {1}", Prop_PVP(prop.id), prop.val));
  const Props values = Prepare(props, type);
  allRoleProps.Clear();
  for (const auto& [prop, value] : values) allRoleProps.Add(prop, RoleValueDataBase(value));
  for (int prop = int(Prop_PVP::HpRe); prop <= int(Prop_PVP::stifle); ++prop)
    allRoleProps.Add(Prop_PVP(prop), RoleValueDataBase(0));
}

void RelayRoleNet::InitEquip(const std::vector<WeaponPvpNet>& arms) {
  HOOK(&RelayRoleNet::InitEquip, this, arms);
  Wear(arms);
}

void RelayRoleNet::InitEquipAI(std::vector<WeaponPvpNet> arms) {
  HOOK(&RelayRoleNet::InitEquipAI, this, arms);
  for (WeaponPvpNet& arm : arms) arm.weaponGUID.clear();
  Wear(arms);
}

void RelayRoleNet::InitEquip_Teach(int eID) {
  HOOK(&RelayRoleNet::InitEquip_Teach, this, eID);
  InitEquipAI_Teach(eID);
  if (eID != kBareHands) allRoleEquips[EquipShowType::Weapon].rare = ArmRareType::White;
}

void RelayRoleNet::InitEquipAI_Teach(int eID) {
  HOOK(&RelayRoleNet::InitEquipAI_Teach, this, eID);
  Wear({});
  allRoleEquips[EquipShowType::Weapon].id = eID;
}

void RelayRoleNet::InitEmblemList(const std::vector<TrainItemNet>& trains) {
  HOOK(&RelayRoleNet::InitEmblemList, this, trains);
  if (const int load = PutOnEmblems(trains))
    allRoleProps[Prop_PVP::LOAD].SetValue(RoleValueDataBase::kBase, load, true);
}

void RelayRoleNet::SetMaxWeight(bool isMain) {
  HOOK(&RelayRoleNet::SetMaxWeight, this, isMain);
  if (isMain) UI.SetMaxWeight(allRoleProps.Get(Prop_PVP::LOAD).GetValue());
}

FP RelayRoleNet::GetValue(FP point, FP changeFactor, FP denominator, FP baseValue) const {
  HOOK(&RelayRoleNet::GetValue, this, point, changeFactor, denominator, baseValue);
  return point * changeFactor / denominator * baseValue;
}

std::string RelayRoleNet::ToString() const {
  HOOK(&RelayRoleNet::ToString, this);
  Props sums;
  for (const auto& [prop, parts] : allRoleProps) sums.Add(prop, parts.GetValue());
  return Describe(sums);
}

const bool kHudHoldersExposed[] = {script::ExposeAs<&RelayRoleNet::UI>("RelayRoleNet", "get_roleNetUI"),
                                   script::ExposeAs<&RelayRoleNet::UITime>("RelayRoleNet", "get_roleNetUITime")};
TYPES(RelayRoleNet);

}  // namespace game
