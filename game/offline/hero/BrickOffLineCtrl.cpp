#include "game/offline/hero/BrickOffLineCtrl.h"

#include "game/audio/AudioController.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/offline/Offline.h"

namespace game::offline {

void BrickOffLineCtrl::Init(int rowId, PlayerOffLineView* thrower) {
  HOOK(&BrickOffLineCtrl::Init, this, rowId, thrower);
  id = rowId;
  master = thrower;
  dir = master->Owner().Forward();
  if (const auto* row = StaticData::Current().StaticFix<WeaponRangedFix>(id)) {
    const auto record = model::Heroes().allHeroNet.Get(master->Numbers().id);
    flySpeed = float(row->flySpeed) / 100;
    dmg = float(std::max(record ? record->bioLevel : 0, 1) * row->baseAtk) + master->Numbers().stoneDmgBase;
  }
  bulletObj = Owner().FindChild("bullet");
  fly = Owner().FindChild("bullet/bullet");
  hitRoot = Owner().FindBelow("FX_Brick_hit");
  for (ParticleSystem* effect : ParticleSystem::Group(Owner())) effect->Owner().SetActive(false);
  initFinish = true;
}

void BrickOffLineCtrl::OnFrame() {
  if (initFinish && !needDes) Update_Show();
}

void BrickOffLineCtrl::Update_Show() {
  HOOK(&BrickOffLineCtrl::Update_Show, this);
  if (bulletObj->Position().y < 0) return DestroyBrick();
  vy += g * Clock::Delta();
  bulletObj->SetLocalPosition(bulletObj->LocalPosition() + Vec3::Up() * (vy * Clock::Delta()));
  Owner().SetPosition(Owner().Position() + dir * (flySpeed * Clock::Delta()));
}

void BrickOffLineCtrl::OnTriggerEnter(Collider* other) {
  if (other->isTrigger || needDes || IsHero(other)) return;
  target = other->Owner().Get<NPCOfflineView>();
  if (target && target->IsDead()) return;
  if (target) HitPlayer(target.Get());
  DestroyBrick();
}

void BrickOffLineCtrl::OnCollisionEnter(const Collision&) {
  if (!needDes) DestroyBrick();
}

void BrickOffLineCtrl::HitPlayer(NPCOfflineView* npc) {
  HOOK(&BrickOffLineCtrl::HitPlayer, this, npc);
  if (needDes) return;
  npc->Numbers().hp -= dmg;
  MsgCenter::SendMsgEasy(PVP_RoleDamageInfoPanel::SetDamage,
                         RoleDamageInfo{DamageInfoType::PlayerDmg, npc, false, -int(dmg), npc->IsSpeaking()});
  npc->Request(npc->Numbers().hp <= 0 ? Behaviour::Die : Behaviour::Stun);
  npc->aiMgr->ChangeBattleState(master.Get());  // after the stun, the NPC attacks the thrower
}

void BrickOffLineCtrl::DestroyBrick() {
  HOOK(&BrickOffLineCtrl::DestroyBrick, this);
  needDes = true;
  hitRoot->SetPosition(hitRoot->Position().Flat() + Vec3::Up());
  for (ParticleSystem* effect : ParticleSystem::Group(*hitRoot)) {
    effect->Owner().SetActive(true);
    effect->Play();
  }
  fly->SetLocalScale({});
  AudioController::Instance().SoundPlay("Sound/hit_bat", target ? 1 : 0.4f);
  GameScene::scene()->Run(DesDo(&Owner(), 1));
}

Routine BrickOffLineCtrl::DesDo(Ref<Object> brick, float seconds) {
  HOOK_ROUTINE(&BrickOffLineCtrl::DesDo, brick, seconds);
  AWAIT(Seconds(seconds));
  Destroy(brick.Get());
}

TYPES(BrickOffLineCtrl);

}  // namespace game::offline
