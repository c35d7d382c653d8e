// What lasts for a while on a player: a pill's recovery, the buffs that lower attributes, and passive skills.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"
#include "game/data/tables/rows/Buffs.h"

namespace game {

struct PVPBuffData {
  std::shared_ptr<PVPBuffFix> buffData{};
  FP currDotTime{};   // since it last gave
  FP currBuffTime{};  // left; -1: it gives once
  bool finishWork = false;
  FIELDS(PVPBuffData, buffData, currDotTime, currBuffTime, finishWork)
};

// Its changes are its own share of each attribute, under its `buffId`.
class PVPBattleBuff : public Hookable {
 public:
  // The amounts and the duration are fixed here, by the player's resistances of this moment.
  PVPBattleBuff(PlayerEntity& player, std::shared_ptr<BattleBuffFix> row, int instanceId);

  bool OnCheckBuff(PlayerEntity& player);  // false if one that it excludes is in force; else it begins
  void OnAddBuff(PlayerEntity& player);
  void OnTriggerBuff(PlayerEntity& player);
  void OnUpdateBuff(PlayerEntity& player);
  void OnRemoveBuff(PlayerEntity& player);

  std::shared_ptr<BattleBuffFix> data;
  bool needDes = false, needFre = false;
  int buffId = 0;
  FP currDuration, currFrequency;
  std::vector<PVPBattleBuff_Paramas> list;
  FIELDS(PVPBattleBuff, data, needDes, needFre, buffId, currDuration, currFrequency, list)
};

class PVPBuffService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  void AddBuff(PlayerEntity& player, int buffId);    // replaces a recovery of its kind
  void AddBattleBuff(PlayerEntity& player, int id);  // takes effect in the next frame
  bool RemoveBuff(PlayerEntity& player, int buffId);

  // Once in every true frame, in this order.
  void UpdateBuff_New();
  void CheckBuffAdd();
  void UpdateBattleBuff();
  void UpdatePassiveSkill();

  FP defaultDotCd;
  int idHelper = 0;
  FIELDS(PVPBuffService, defaultDotCd, idHelper)

 private:
  void Recover(PlayerEntity& player, PVPBuffData& buff) const;
  void StrikeWithAura(PlayerEntity& owner, const RolePassiveSkillData& aura);
};

}  // namespace game
