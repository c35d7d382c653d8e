/*
 * Runs three kinds of lasting effect on players: recoveries in `buffList`, attribute buffs that
 * pass from `needAddBuffList` to `activeBuffList`, and passive skills. An attribute buff fixes its
 * amounts when it is built, waits in the queue until CheckBuffAdd admits or refuses it, and is
 * then run down by UpdateBattleBuff. Its end only sets `needDes`, and the next UpdateBattleBuff
 * erases it, so a buff can end while the list is being walked. Passive skills put their buffs into
 * the same queue after it has been emptied for the frame, so these begin a frame later.
 */
#include "game/battle/rules/Buffs.h"

#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/RandomService.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

// As a duration it ends the effect as soon as it has worked; as a frequency it means that the buff
// works when it begins and does not repeat.
constexpr int kOnce = -1;
// With another `activeType` the amount is a share of the attribute's base value.
constexpr int kAbsoluteAmount = 1;

// The attributes that shorten and weaken the buffs of a group.
struct BuffResistance {
  Prop_PVP time, value;
};

std::optional<BuffResistance> ResistanceTo(BuffGroupType group) {
  using enum BuffGroupType;
  if (group == Electric_1 || group == Electric_2)
    return {{Prop_PVP::Electric_Cd_Factor, Prop_PVP::Electric_Value_Factor}};
  if (group == Freeze_1 || group == Freeze_2) return {{Prop_PVP::Freeze_Cd_Factor, Prop_PVP::Freeze_Value_Factor}};
  if (group == Corrode_1 || group == Corrode_2) return {{Prop_PVP::Corrode_Cd_Factor, Prop_PVP::Corrode_Value_Factor}};
  return std::nullopt;
}

// `targetIndex` is cast without a test, so each row must hold a number that Prop_PVP knows.
RoleValueDataBase& AttributeOf(PlayerEntity& player, const PVPBattleBuff_Paramas& change) {
  return player.role().allRoleProps[Prop_PVP(change.targetIndex)];
}

// Only ids are compared; the group in MutexData plays no part.
bool Excludes(const BattleBuffFix& row, int buffId) {
  return std::any_of(row.buffMutexData.begin(), row.buffMutexData.end(),
                     [&](const MutexData& other) { return other.id == buffId; });
}

// Lower weights come first. The sort must be stable: buffs of equal weight keep their order of
// arrival, which std::sort does not promise, and clients could otherwise differ.
void SortBuffs(std::vector<std::shared_ptr<PVPBattleBuff>>& buffs, int BattleBuffFix::*weight) {
  std::stable_sort(buffs.begin(), buffs.end(),
                   [&](const auto& a, const auto& b) { return *a->data.*weight < *b->data.*weight; });
}

struct ForScripts {
  static MutexData New(int buffId) { return {buffId, GroupOfBuff(buffId)}; }
};

const bool kMutexDataExposed = script::Expose<&ForScripts::New>("MutexData");

}  // namespace

// `data` is declared first and so is set first. The other initialisers read it because `row` has
// been moved from by then. `list` is a copy, so the amounts written below do not reach the shared
// row.
PVPBattleBuff::PVPBattleBuff(PlayerEntity& player, std::shared_ptr<BattleBuffFix> row, int instanceId)
    : data(std::move(row)),
      needFre(data->frequency != kOnce),
      buffId(instanceId),
      currDuration(FP::FromFloat(data->duration)),
      currFrequency(FP::FromFloat(data->frequency)),
      list(data->paramaData) {
  HOOK_NEW(player, data, instanceId);
  const std::optional<BuffResistance> resistance = ResistanceTo(data->buffType);
  // The cut stops at 0: 3 seconds against a resistance of 5 leave 0, not -2.
  if (resistance) currDuration = std::max(currDuration - player.Value(resistance->time), FP());
  const FP factor = resistance ? player.Value(resistance->value) : 0;
  for (PVPBattleBuff_Paramas& change : list) {
    // The base share leaves out what other buffs have taken, so a relative amount does not depend
    // on which buffs came earlier.
    const FP base = AttributeOf(player, change).GetValueWithKey({RoleValueDataBase::kBase});
    const FP amount =
        change.activeType == kAbsoluteAmount ? change.targetValue + factor : base * (change.targetValue - factor);
    // Resistance can cancel a buff but not turn it into a gain: an absolute -10 with a factor of 3
    // gives -7, and with a factor of 12 it gives 0 instead of 2.
    change.realValue = std::min(amount, FP());
  }
}

// A buff that has ended but is not yet erased still excludes others, since `needDes` is not looked
// at.
bool PVPBattleBuff::OnCheckBuff(PlayerEntity& player) {
  HOOK(&PVPBattleBuff::OnCheckBuff, this, player);
  for (const auto& active : player.truth().activeBuffList)
    if (Excludes(*data, active->buffId)) return false;
  OnAddBuff(player);
  return true;
}

void PVPBattleBuff::OnAddBuff(PlayerEntity& player) {
  HOOK(&PVPBattleBuff::OnAddBuff, this, player);
  if (!needFre) OnTriggerBuff(player);
  // This asks the row, not `currDuration`, which resistance may have raised from -1 to 0. After
  // such a buff only the changes without `desWhenRemove` remain.
  if (data->duration == kOnce) OnRemoveBuff(player);
}

void PVPBattleBuff::OnTriggerBuff(PlayerEntity& player) {
  HOOK(&PVPBattleBuff::OnTriggerBuff, this, player);
  for (const PVPBattleBuff_Paramas& change : list) AttributeOf(player, change).SetValue(buffId, change.realValue, true);
}

void PVPBattleBuff::OnUpdateBuff(PlayerEntity& player) {
  HOOK(&PVPBattleBuff::OnUpdateBuff, this, player);
  // A buff that resistance has cut to no time at all must end here too, or it would stay for the whole match.
  if (currDuration > 0) {
    currDuration -= kTick;
    // The first trigger comes one full period after the start. With 2 seconds and a period of 0.5
    // there are four, if ticks divide the period evenly; the last falls in the tick that ends the
    // buff.
    if (needFre && (currFrequency -= kTick) <= 0) {
      currFrequency = FP::FromFloat(data->frequency);
      OnTriggerBuff(player);
    }
  }
  if (currDuration <= 0) OnRemoveBuff(player);
}

void PVPBattleBuff::OnRemoveBuff(PlayerEntity& player) {
  HOOK(&PVPBattleBuff::OnRemoveBuff, this, player);
  needDes = true;
  for (const PVPBattleBuff_Paramas& change : list)
    if (change.desWhenRemove) AttributeOf(player, change).RemoveValueWithKey({buffId});
}

void PVPBuffService::DoInit(const ServiceTable& table) {
  HOOK(&PVPBuffService::DoInit, this, table);
  defaultDotCd = Whole(Parameter::RecoveryInterval);
}

void PVPBuffService::AddBuff(PlayerEntity& player, int buffId) {
  HOOK(&PVPBuffService::AddBuff, this, player, buffId);
  const std::shared_ptr<PVPBuffFix> row = StaticData::Current().AllStaticFix<PVPBuffFix>().Get(buffId);
  if (!row) return;
  auto& buffs = player.truth().buffList;
  // A finished recovery stays in the list and is found here too, so AddBuff keeps one entry for
  // each kind.
  const auto same = std::find_if(buffs.begin(), buffs.end(),
                                 [&](const auto& buff) { return buff->buffData->buffType == row->buffType; });
  (same != buffs.end() ? *same : buffs.emplace_back()) =
      std::make_shared<PVPBuffData>(PVPBuffData{.buffData = row, .currBuffTime = row->liveTime});
}

void PVPBuffService::AddBattleBuff(PlayerEntity& player, int id) {
  HOOK(&PVPBuffService::AddBattleBuff, this, player, id);
  const std::shared_ptr<BattleBuffFix> row = StaticData::Current().GetBattleBuffData().Get(id);
  if (!row) return;
  // A row that lists its own id keeps that id, so a second copy is refused and RemoveBuff can find
  // it by the row's id. Other rows may stack, and each copy needs its own key: with `idHelper` at
  // 7, row 12 gets 12007.
  const int instanceId = Excludes(*row, id) ? id : id * 1000 + idHelper++;
  player.truth().needAddBuffList.push_back(std::make_shared<PVPBattleBuff>(player, row, instanceId));
}

// The buff is only marked here and stays in the list. Buffs that still wait in the queue are not
// searched.
bool PVPBuffService::RemoveBuff(PlayerEntity& player, int buffId) {
  HOOK(&PVPBuffService::RemoveBuff, this, player, buffId);
  for (const auto& buff : player.truth().activeBuffList) {
    if (buff->buffId != buffId) continue;
    buff->OnRemoveBuff(player);
    return true;
  }
  return false;
}

void PVPBuffService::UpdateBuff_New() {
  HOOK(&PVPBuffService::UpdateBuff_New, this);
  for (PlayerEntity* player : AllPlayers())
    for (const auto& buff : player->truth().buffList)
      if (!buff->finishWork) Recover(*player, *buff);
}

void PVPBuffService::Recover(PlayerEntity& player, PVPBuffData& buff) const {
  const PVPBuffFix& row = *buff.buffData;
  const bool once = buff.currBuffTime == kOnce;
  if (!once) {
    buff.currDotTime += kTick;
    if (buff.currBuffTime > 0) buff.currBuffTime -= kTick;
  }
  buff.finishWork = buff.currBuffTime <= 0;
  // Time short of a full interval restores nothing: 5 seconds at an interval of 2 give two
  // recoveries, and the last second is lost.
  if (!once && buff.currDotTime < defaultDotCd) return;

  buff.currDotTime = 0;
  if (row.buffType == PVPBuffType::Vit) Service<VitService>().AddCurrVitToBoth(player, row.recoverFactor);
  if (row.buffType == PVPBuffType::Hp)
    Service<HpService>().AddPlayerCurrHp(player,
                                         once ? row.recoverFactor * player.Value(Prop_PVP::TREAT) : row.recoverFactor);
}

void PVPBuffService::CheckBuffAdd() {
  HOOK(&PVPBuffService::CheckBuffAdd, this);
  for (PlayerEntity* player : AllPlayers()) {
    // Emptying the queue first means that a buff added during the loop waits for the next frame.
    // Admitted buffs join the active list at once, so they can exclude later ones of the same
    // batch.
    auto queued = std::exchange(player->truth().needAddBuffList, {});
    SortBuffs(queued, &BattleBuffFix::buffCheckWeight);
    for (const auto& buff : queued)
      if (buff->OnCheckBuff(*player)) player->truth().activeBuffList.push_back(buff);
  }
}

void PVPBuffService::UpdateBattleBuff() {
  HOOK(&PVPBuffService::UpdateBattleBuff, this);
  for (PlayerEntity* player : AllPlayers()) {
    auto& active = player->truth().activeBuffList;
    SortBuffs(active, &BattleBuffFix::buffTriggerWeight);
    std::erase_if(active, [](const auto& buff) { return buff->needDes; });
    for (const auto& buff : active) buff->OnUpdateBuff(*player);
  }
}

void PVPBuffService::UpdatePassiveSkill() {
  HOOK(&PVPBuffService::UpdatePassiveSkill, this);
  for (PlayerEntity* player : AllPlayers()) {
    if (player->isDead()) continue;
    for (auto& [type, skill] : player->role().currPassiveList) {
      if (skill.type == PassiveSkillType::Doge) {
        // Exactly half does not count as low: of 100, 49 is low and 50 is not.
        const bool low = player->truth().currHp * 2 < player->Value(Prop_PVP::HP);
        // While health is low this queues a buff in every frame, so the row must list its own id,
        // or the copies would pile up.
        low ? AddBattleBuff(*player, skill.buffId) : void(RemoveBuff(*player, skill.buffId));
      } else if ((skill.currCd -= kTick) <= 0) {
        skill.currCd = skill.cd;
        StrikeWithAura(*player, skill);
      }
    }
  }
}

// The damage goes straight to health, without the defence or damage states of AttackService.
void PVPBuffService::StrikeWithAura(PlayerEntity& owner, const RolePassiveSkillData& aura) {
  HpService& health = Service<HpService>();
  for (PlayerEntity* other : AllPlayers()) {
    if (other == &owner || other->isDead() ||
        !ToolsUtil::ContainDistance(owner.position(), other->position(), aura.radio))
      continue;
    health.AddPlayerCurrHp(*other, -aura.dmg);
    ShowHit(owner, *other, aura.dmg);
    // Only a survivor within reach costs a draw from the hero stream, so these tests and the order
    // of players must be the same on all clients.
    if (health.IsDeadHp(*other))
      health.Kill(owner, *other);
    else if (Service<RandomService>().hero.Bool(aura.probability))
      AddBattleBuff(*other, aura.buffId);
  }
}

}  // namespace game
