// Buffs are what lasts for a while on a player: a pill's recovery, the buffs that lower attributes, and passive skills.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"
#include "game/data/tables/rows/Buffs.h"

namespace game {

struct PVPBuffData {
  std::shared_ptr<PVPBuffFix> buffData{};
  FP currDotTime{};   // seconds since the last recovery
  FP currBuffTime{};  // seconds left; -1: recovers once
  bool finishWork = false;
  FIELDS(PVPBuffData, buffData, currDotTime, currBuffTime, finishWork)
};

// PVPBattleBuff lowers attributes. In each it has a share of its own, under its `buffId`.
class PVPBattleBuff : public Hookable {
 public:
  // The constructor fixes the amounts and the duration by the resistances that the player has now.
  PVPBattleBuff(PlayerEntity& player, std::shared_ptr<BattleBuffFix> row, int instanceId);

  bool OnCheckBuff(PlayerEntity& player);  // begins the buff; false if an active buff excludes it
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

  void AddBuff(PlayerEntity& player, int buffId);    // replaces a recovery of the same kind
  void AddBattleBuff(PlayerEntity& player, int id);  // takes effect in the next frame
  bool RemoveBuff(PlayerEntity& player, int buffId);

  // These four run once in every true frame, in this order.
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
