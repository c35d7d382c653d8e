#include "game/battle/rules/LiveService.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/Lessons.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/ToolsService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/rules/Matches.h"
#include "game/data/tables/TxTExtensions.h"

namespace game {
namespace {

constexpr int kBagOfTheDead = 4444;

AcccountData RecordOf(PlayerEntity& player, SettleAccountsType type, int rank) {
  const RelayRoleNet& role = player.role();
  return {.player = &player,
          .accountType = type,
          .goodsValue = role.resource,
          .killValue = role.kill,
          .score = role.score,
          .rank = rank,
          .time = BattleWorld::Current().match.surplusTime};
}

void KeepRecord(PlayerEntity& player, const AcccountData& record) {
  player.truth().scoreData = record;
  Tell(player, UISettleAccounts::SetAcccountData, record);
}

int LatestFrameOf(PlayerEntity& player) {
  return player.Has<SyncCmdComponent>() ? player.Get<SyncCmdComponent>().netFrameNum : 0;
}

// ReportEnd ranks a player who has left the match last, and with nothing.
void ReportEnd(PlayerEntity& player, PlayerEndReport::Reason reason) {
  BattleWorld& world = BattleWorld::Current();
  if (!IDExtensions::IsPVP(world.sceneId)) return;
  PlayerEndReport report{.actorNr = player.number(),
                         .reason = reason,
                         .rank = world.match.maxRoleNum,
                         .radiation = std::min(player.Value(Prop_PVP::RADIATION).ToInt(), kMostReportedRadiation),
                         .frameNum = LatestFrameOf(player)};
  if (reason != PlayerEndReport::kLeft) {
    const AcccountData& record = *player.truth().scoreData;
    const RelayRoleNet& role = player.role();
    report.killer = record.killer.ToInt();
    report.liveTime = record.time.ToInt();
    report.rank = record.rank.ToInt();
    report.items = role.allItem;
    std::tie(report.resource, report.kill, report.score) = std::tie(role.resource, role.kill, role.score);
    std::tie(report.water, report.food, report.fuel) = std::tie(role.water, role.food, role.fuel);
    std::tie(report.pb, report.renown, report.gas) = std::tie(role.pb, role.renown, role.gasoline);
  }
  world.reports.OnLocalPlayerDead.Raise(report);
}

void TakeOffTheField(PlayerEntity& player) {
  player.truth().isDead = true;
  player.view().DeadDelay();
  player.view().SearchSound(false);
  Service<ToolsService>().ClearNowGrid(*player.truth().Phycis);
  PostToHud(PvP_RoleBloodBarPanel::SetWhichIHpBar, player.view().Bar(), false);
}

// LeaveBagBehind lays down a bag with what SetPlayerScore has left.
void LeaveBagBehind(PlayerEntity& player) {
  ThingStatePVP* made = BattleWorld::Current().goods->AddThingStatePVP(kBagOfTheDead, GoodsType::ThingSearchList,
                                                                       player.position(), player.facing());
  if (auto* bag = dynamic_cast<ThingStatePVPSearchList*>(made)) bag->InitDeadList(player);
}

}  // namespace

int AccountDataSort::Compare(const AcccountData& x, const AcccountData& y) {
  HOOK(&AccountDataSort::Compare, x, y);
  const auto order = std::tie(y.goodsValue, y.killValue, y.currHp) <=> std::tie(x.goodsValue, x.killValue, x.currHp);
  return order < 0 ? -1 : order > 0;
}

void LiveService::DoDestroy() {
  HOOK(&LiveService::DoDestroy, this);
  gameOver = false;
}

void LiveService::Hash(StateHash& hash) const {
  const RelayInfo& match = BattleWorld::Current().match;
  hash.Section("the match");
  hash.Add(gameOver, match.elapsedTime, match.surplusTime, match.currRoleNum, match.currBatteryNum);
}

void LiveService::LiveTimeUpdate(FP step) {
  HOOK(&LiveService::LiveTimeUpdate, this, step);
  FP& left = BattleWorld::Current().match.surplusTime;
  if (left <= 0) return LiveClearData();
  left -= step;
}

void LiveService::LiveTimeUpdate_Elapse(FP step) {
  HOOK(&LiveService::LiveTimeUpdate_Elapse, this, step);
  BattleWorld::Current().match.elapsedTime += step;
}

void LiveService::LiveFuelUpdate(FP step) {
  HOOK(&LiveService::LiveFuelUpdate, this, step);
  BattleWorld& world = BattleWorld::Current();
  if (world.match.surplusTime > 0) {
    world.match.surplusTime -= step;
    return;
  }
  for (PlayerEntity* player : AllPlayers()) {
    if (player->isDead()) continue;
    if (IDExtensions::IsBeachPVE(world.sceneId)) return world.stage->DirectBackScene();
    Service<HpService>().Irradiate(*player);
  }
}

void LiveService::LiveInfoUpdate() {
  HOOK(&LiveService::LiveInfoUpdate, this);
  PostToHud(PVP_RoleKillsLivesPanel::SetLive, --BattleWorld::Current().match.currRoleNum);
}

void LiveService::KillInfoUpDate(PlayerEntity& killer) {
  HOOK(&LiveService::KillInfoUpDate, this, killer);
  Tell(killer, PVP_RoleKillsLivesPanel::SetKill, ++killer.role().kill);
}

void LiveService::BatterySet() {
  HOOK(&LiveService::BatterySet, this);
  int& left = BattleWorld::Current().match.currBatteryNum;
  if (left < 1) return;
  PostToHud(PvP_RoleBatteryShowPanel::SetBattery, --left);
  if (left == 0) LiveClearData();
}

void LiveService::SettleDeath(PlayerEntity& player) {
  HOOK(&LiveService::SettleDeath, this, player);
  BattleWorld& world = BattleWorld::Current();
  TruthData& truth = player.truth();
  // A player who has escaped or been ranked is already settled: the later frames still bring the player's
  // disconnection, which must not count as a second end.
  if (truth.scoreData) {
    if (!truth.isDead || truth.playerMurder) TakeOffTheField(player);
    return;
  }
  TakeOffTheField(player);
  LiveInfoUpdate();
  const bool isLesson = IDExtensions::IsTeachPVE(world.sceneId);
  if (isLesson && player.isMain()) return EndLessonOfFallen(player);  // with all that is in the bag
  Service<ItemService>().SetPlayerScore(player);
  if (!IDExtensions::IsZPharosPVP(world.sceneId)) LeaveBagBehind(player);
  if (isLesson) return;

  AcccountData record = RecordOf(player, SettleAccountsType::Dead, world.match.currRoleNum + 1);
  record.killer = truth.playerMurder ? truth.playerMurder->number() : 0;
  KeepRecord(player, record);
  world.stage->PlayerDead(player);
  ReportEnd(player, truth.lineState == 1 ? PlayerEndReport::kLeft : PlayerEndReport::kKilled);
}

void LiveService::SettleEscape(PlayerEntity& player) {
  HOOK(&LiveService::SettleEscape, this, player);
  if (player.isDead() || player.truth().scoreData) return;
  BattleWorld& world = BattleWorld::Current();
  const bool lesson = IDExtensions::IsTeachPVE(world.sceneId);
  if (!lesson) Service<ItemService>().SetPlayerScore(player);  // must come while the player still counts as alive
  TakeOffTheField(player);
  player.Replace(ViewAnimComponent{PlayerAnimState::Idle_Normal});
  if (player.isMain()) Service<IInputService>().inPortal = true;
  if (lesson) return EndLesson(player);

  LiveInfoUpdate();
  KeepRecord(player, RecordOf(player, SettleAccountsType::Winner, world.match.maxRoleNum));
  ReportEnd(player, PlayerEndReport::kEscaped);
}

void LiveService::LiveClearData() {
  HOOK(&LiveService::LiveClearData, this);
  if (std::exchange(gameOver, true)) return;
  livePlayers.clear();
  for (PlayerEntity* player : AllPlayers())
    if (!player->isDead()) livePlayers.push_back(player);
  if (livePlayers.empty()) return;

  BattleWorld& world = BattleWorld::Current();
  constexpr TxT kFetchedHome{25063};
  if (livePlayers.size() == 1 && world.sceneId == GameSceneID::TrainStation_PVE_Teach)
    return EndLesson(*livePlayers.front(), TxTExtensions::txt(kFetchedHome));
  RankSurvivors();
  world.reports.OnLocalTimeOver.Raise(LatestFrameOf(*livePlayers.front()));
}

void LiveService::RankSurvivors() {
  const bool alone = livePlayers.size() == 1;
  std::vector<AcccountData> records;
  for (const Ref<PlayerEntity>& player : livePlayers) {
    Service<ItemService>().SetPlayerScore(*player);
    records.push_back(RecordOf(*player, alone ? SettleAccountsType::Winner : SettleAccountsType::TimeOver, 0));
    if (!alone) records.back().currHp = player->truth().currHp;
  }
  std::stable_sort(records.begin(), records.end(),
                   [](const auto& x, const auto& y) { return AccountDataSort::Compare(x, y) < 0; });
  for (int rank = 0; AcccountData & record : records) {
    record.rank = ++rank;
    KeepRecord(*record.player, record);
  }
}

}  // namespace game
