#include "game/debug/buffs/BattleBuffScene.h"

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"

namespace game {
namespace {

constexpr Key kKeys[] = {Key::Keypad1, Key::Keypad2, Key::Keypad3, Key::Keypad4, Key::Keypad5,     Key::Keypad6,
                         Key::Keypad7, Key::Keypad8, Key::Keypad9, Key::Keypad0, Key::KeypadEnter, Key::KeypadPlus};
constexpr int kWounds = 3;  // the layer of hit points that blows reduce

struct BuffSerial {
  int last = 0;
};

int OneOf(const std::vector<int>& ids) {
  return ids[size_t(Random::Range(0, int(ids.size())))];
}

void AddLine(std::string& log, int& lines, const std::string& line) {
  constexpr int kMostLines = 30;
  if (lines > kMostLines) {
    log.clear();
    lines = 0;
  }
  log += (log.empty() ? "" : "\n") + line;
  ++lines;
}

}  // namespace

int BattleBuffScene::idHelper() {
  HOOK(&BattleBuffScene::idHelper);
  return ++PerWorld<BuffSerial>().last;
}

void BattleBuffScene::OnStarted() {
  roleData = std::make_shared<RoleData>(this, "Player");
  enemy = std::make_shared<RoleData>(this, "Enemy");
}

void BattleBuffScene::OnFrame() {
  for (size_t i = 0; i < std::size(kKeys); ++i)
    if (Input::WentDown(kKeys[i])) roleData->AddBuff(random[i]);
  if (Input::WentDown(Key::R)) startRandom = !startRandom;
  for (int count = startRandom ? Random::Range(0, 3) : 0; count > 0; --count) roleData->AddBuff(OneOf(random));
  if (roleData->AtkUpdate()) Hurt(roleData.get(), enemy.get());
  if (enemy->AtkUpdate()) Hurt(enemy.get(), roleData.get());
  roleData->Update();
  enemy->Update();
  ShowFigures();
}

void BattleBuffScene::ShowFigures() const {
  const std::pair<const RoleData&, std::array<Ref<ui::Text>, 3>> rows[] = {{*roleData, {atk, def, hp}},
                                                                           {*enemy, {a, d, h}}};
  for (const auto& [role, texts] : rows) {
    texts[0]->SetText(Format("Atk:{0:0.00}", role.Value(RoleValueType::Atk)));
    texts[1]->SetText(Format("Def:{0:0.00}", role.Value(RoleValueType::Def)));
    texts[2]->SetText(Format("Hp:{0:0.00}", role.Value(RoleValueType::Hp)));
  }
}

void BattleBuffScene::Hurt(RoleData* attacker, RoleData* receiver) {
  HOOK(&BattleBuffScene::Hurt, this, attacker, receiver);
  if (attacker->isDead() || receiver->isDead()) return;
  attacker->AddBuff(OneOf(random_Rec));
  receiver->AddBuff(OneOf(random_Skill));
  const float damage = attacker->Value(RoleValueType::Atk);
  receiver->valueData.Find(RoleValueType::Hp)->SetValue(kWounds, -damage, true);
  SetLog_A(Format("{0}->Atk->{1}！Dmg:{2}", attacker->name, receiver->name, damage));
}

void BattleBuffScene::SetLog(const std::string& line) {
  HOOK(&BattleBuffScene::SetLog, this, line);
  AddLine(log, num, line);
  lT->SetText(log);
}

void BattleBuffScene::SetLog_A(const std::string& line) {
  HOOK(&BattleBuffScene::SetLog_A, this, line);
  AddLine(aLog, aNum, line);
  aT->SetText(aLog);
}

TYPES(BattleBuffScene);
LIVE_FIELDS(BattleBuffScene, roleData, enemy);

}  // namespace game
