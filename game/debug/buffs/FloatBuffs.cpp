#include "game/debug/buffs/FloatBuffs.h"

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "game/data/tables/StaticData.h"
#include "game/debug/buffs/BattleBuffScene.h"

namespace game {
namespace {

constexpr float kOnce = -1;

constexpr BuffKind kAddAtk{RoleValueType::Atk, true, "挂载加攻buff:{0}", "加攻buff:{0}生效，增加{1}Atk",
                           "移除加攻buff:{0},移除总量:{1}"};
constexpr BuffKind kAddDef{RoleValueType::Def, true, "挂载加防buff:{0}", "加防buff:{0}生效，增加{1}Def",
                           "移除加防buff:{0},移除总量:{1}"};
constexpr BuffKind kAddHp{RoleValueType::Hp, false, "挂载加血buff:{0}", "加血buff:{0}生效，回复{1}Hp",
                          "移除加血buff:{0},不移除buff效果量"};
constexpr BuffKind kReduceAtk{RoleValueType::Atk, true, "挂载减攻buff:{0}", "减攻buff:{0}生效，减少{1}Atk",
                              "移除减攻buff:{0},移除总量:{1}"};
constexpr BuffKind kReduceDef{RoleValueType::Def, true, "挂载减防buff:{0}", "减防buff:{0}生效，扣除{1}Def",
                              "移除减防buff:{0},移除总量:{1}"};
constexpr BuffKind kReduceHp{RoleValueType::Hp, false, "", "减血buff:{0}生效，扣除{1}Hp",
                             "移除减血buff:{0},不移除buff效果量"};

std::shared_ptr<const BattleBuffFix> BuffRow(int id) {
  if (const auto* row = StaticData::Current().GetBattleBuffData().Find(id)) return *row;
  Log::Warning("there is no buff {}", id);
  return std::make_shared<BattleBuffFix>();
}

void SortBy(std::vector<std::shared_ptr<BattleBuffBase>>& buffs, int BattleBuffFix::*weight) {
  std::ranges::stable_sort(buffs, {}, [weight](const auto& buff) { return buff->data.get()->*weight; });
}

}  // namespace

void ValueDataBase::SetValue(int key, float amount, bool mayCreate) {
  HOOK(&ValueDataBase::SetValue, this, key, amount, mayCreate);
  if (float* layer = valueDic.Find(key))
    *layer += amount;
  else if (mayCreate)
    valueDic.Add(key, amount);
}

void ValueDataBase::ReplaceValue(int key, float amount, bool mayCreate) {
  HOOK(&ValueDataBase::ReplaceValue, this, key, amount, mayCreate);
  if (mayCreate || valueDic.Contains(key)) valueDic.Set(key, amount);
}

float ValueDataBase::GetValueWithKey(const std::vector<int>& keys) const {
  HOOK(&ValueDataBase::GetValueWithKey, this, keys);
  float sum = 0;
  for (const int key : keys) sum += valueDic.Get(key);
  return sum;
}

bool ValueDataBase::RemoveValueWithKey(const std::vector<int>& keys) {
  HOOK(&ValueDataBase::RemoveValueWithKey, this, keys);
  bool any = false;
  for (const int key : keys) any |= valueDic.Remove(key);
  return any;
}

float ValueDataBase::GetValue() const {
  HOOK(&ValueDataBase::GetValue, this);
  float sum = 0;
  for (const auto& [key, layer] : valueDic) sum += layer;
  return sum;
}

// A buff that excludes itself keeps the id of its kind, so it comes only once. Any other buff gets an id of its own
// each time, so that several can be active.
BattleBuffBase::BattleBuffBase(RoleData* role, int id) : roleData(role), data(BuffRow(id)) {
  HOOK_NEW(role, id);
  const bool isSingle = std::ranges::count(data->buffMutexData, id, &MutexData::id) > 0;
  buffId = isSingle ? id : BattleBuffScene::idHelper() + id * 1000;
  currDuration = data->duration;
  currFrequency = data->frequency;
  needFre = data->frequency != kOnce;
}

FigureBuff::FigureBuff(RoleData* role, int id, const BuffKind& kind) : BattleBuffBase(role, id), kind_(kind) {
  targetValue = Stat().GetValueWithKey({0, 1});
}

ValueDataBase& FigureBuff::Stat() const {
  return *roleData->valueData.Find(kind_.stat);
}

bool FigureBuff::OnCheckBuff() {
  HOOK(&FigureBuff::OnCheckBuff, this);
  for (const MutexData& mutex : data->buffMutexData) {
    for (const auto& active : roleData->activeList) {
      if (active->buffId != mutex.id) continue;
      roleData->scene->SetLog(Format("Buff挂载判定失败，存在互斥Buff{0}", active->buffId));
      return false;
    }
  }
  return OnAddBuff();
}

bool FigureBuff::OnAddBuff() {
  HOOK(&FigureBuff::OnAddBuff, this);
  if (*kind_.added) roleData->scene->SetLog(Format(kind_.added, data->buffId));
  if (data->frequency == kOnce) OnTriggerBuff();
  if (data->duration == kOnce) OnRemoveBuff();
  return true;
}

bool FigureBuff::OnUpdateBuff() {
  HOOK(&FigureBuff::OnUpdateBuff, this);
  if (currDuration <= 0) return true;
  currDuration -= Clock::Delta();
  if (needFre && (currFrequency -= Clock::Delta()) <= 0) {
    currFrequency = data->frequency;
    OnTriggerBuff();
  }
  if (currDuration <= 0) OnRemoveBuff();
  return true;
}

bool FigureBuff::OnTriggerBuff() {
  HOOK(&FigureBuff::OnTriggerBuff, this);
  Stat().SetValue(buffId, activeValue, true);
  roleData->scene->SetLog(Format(kind_.triggered, data->buffId, activeValue));
  return true;
}

bool FigureBuff::OnRemoveBuff() {
  HOOK(&FigureBuff::OnRemoveBuff, this);
  needDes = true;
  roleData->scene->SetLog(Format(kind_.removed, data->buffId, Stat().GetValueWithKey({buffId})));
  if (kind_.isTakenBack) Stat().RemoveValueWithKey({buffId});
  return true;
}

#define FLOAT_BUFF(Name, kind)                                      \
  Name::Name(RoleData* role, int id) : FigureBuff(role, id, kind) { \
    HOOK_NEW(role, id);                                             \
  }
FLOAT_BUFF(AddAtk_BB, kAddAtk)
FLOAT_BUFF(AddDef_BB, kAddDef)
FLOAT_BUFF(AddHp_BB, kAddHp)
FLOAT_BUFF(ReduceAtk_BB, kReduceAtk)
FLOAT_BUFF(ReduceDef_BB, kReduceDef)
FLOAT_BUFF(ReduceHp_BB, kReduceHp)
#undef FLOAT_BUFF

RoleData::RoleData(BattleBuffScene* ofScene, std::string called) : name(std::move(called)), scene(ofScene) {
  HOOK_NEW(scene, name);
  const float haste = Random::Range(0.f, 0.3f);
  const std::tuple<RoleValueType, float, float> born[] = {{RoleValueType::Atk, 100, 150},
                                                          {RoleValueType::Def, 200, 100},
                                                          {RoleValueType::Hp, 10000, 5000},
                                                          {RoleValueType::AtkSpd, 2, -0.2f - haste}};
  for (const auto& [type, first, second] : born) {
    ValueDataBase value;
    value.valueDic = {{0, first}, {1, second}};
    valueData.Add(type, value);
  }
  atkTime = Value(RoleValueType::AtkSpd);
}

bool RoleData::AtkUpdate() {
  HOOK(&RoleData::AtkUpdate, this);
  if (isDead() || atkTime <= 0) return false;
  atkTime -= Clock::Delta();
  if (atkTime > 0) return false;
  atkTime = Value(RoleValueType::AtkSpd);
  return true;
}

void RoleData::Update() {
  HOOK(&RoleData::Update, this);
  SortBy(needAddList, &BattleBuffFix::buffCheckWeight);
  for (const auto& buff : std::exchange(needAddList, {}))
    if (buff->OnCheckBuff()) activeList.push_back(buff);
  SortBy(activeList, &BattleBuffFix::buffTriggerWeight);
  std::erase_if(activeList, [](const auto& buff) { return buff->needDes; });
  for (const auto& buff : activeList) buff->OnUpdateBuff();
}

void RoleData::AddBuff(int buffId) {
  HOOK(&RoleData::AddBuff, this, buffId);
}

TYPES(ValueDataBase, RoleValueType, BattleBuffBase, AddAtk_BB, AddDef_BB, AddHp_BB, ReduceAtk_BB, ReduceDef_BB,
      ReduceHp_BB, RoleData);
LIVE_FIELDS(BattleBuffBase, roleData, data);

}  // namespace game
