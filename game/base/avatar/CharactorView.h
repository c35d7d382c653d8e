// CharactorView is the avatar outside battles: the old man in the motel, and the hero of the story lesson. SceneInput
// steers the avatar through CharactorCtrl; lessons and windows reach it by the messages of CharacterEvent.
#pragma once

#include "game/base/avatar/CharactorCtrl.h"
#include "game/base/avatar/CharactorFsmMgr.h"
#include "game/base/avatar/RoleEffect.h"
#include "game/base/avatar/TalkTrigger.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/Things.h"
#include "game/framework/MsgProcess.h"
#include "game/input/scene/SceneInput.h"

namespace game {

// A thing within the avatar's reach.
struct ItemInfoBase {
  ItemType itemType{};
  int itemId = 0;
  Ref<Object> targetPos{};
  ObjInteractiveType interactiveType{};
  FIELDS(ItemInfoBase, itemType, itemId, targetPos, interactiveType)

  bool operator==(const ItemInfoBase&) const = default;
};

class CharactorView : public MsgProcess, public ISteered {
 public:
  bool simpleModel = false;  // the avatar sets itself up at the origin when it starts
  std::shared_ptr<CharactorCtrl> charactorCtrl;
  std::shared_ptr<CharactorFsmMgr> currCharactorFsmMgr;
  Ref<Animator> currAnim;
  Ref<RoleEffect> roleEffect;

  float moveSpeed = 1.5f;
  bool cantMoveState = false;
  RoleMoveState canMoveStateEnum = RoleMoveState::None;  // if not None, the avatar walks only in this mode
  RoleIdleState roleIdleState = RoleIdleState::Normal;
  RoleMoveState roleMoveState = RoleMoveState::Normal;
  RoleAttackType atkType = RoleAttackType::None;
  WeaponType weaponType = WeaponType::Empty;

  std::vector<ItemInfoBase> itemInfos;  // the things in reach; the first to come is first
  Ref<TalkTrigger> talkTrigger;
  Ref<NpcView> talkTarget;

  // For the story lesson and its scripts. itemA, itemB and itemC count the parts of its weapon: pipes, stones and
  // cords.
  ItemInfoBase currActiveInfo;
  int itemA = 0, itemB = 0, itemC = 0;
  float roleHp = 100;

  FIELDS(CharactorView, simpleModel, charactorCtrl, currCharactorFsmMgr, currAnim, roleEffect, moveSpeed, cantMoveState,
         canMoveStateEnum, roleIdleState, roleMoveState, atkType, weaponType, itemInfos, talkTrigger, talkTarget,
         currActiveInfo, itemA, itemB, itemC, roleHp)

  void Initial(Vec3 position);
  void InitalGarbage(Vec3 position, Vec3 lookAt);  // without axe and talk zone, with sounds
  Object* Axe();
  void Change();
  void MakeWay(Vec3 place);  // the avatar takes a step towards the place, unless the player steers

  void ProcessEvent(MsgBase* msg) override;
  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void SetUp(Vec3 position, Vec3 lookAt);

  void Lock();
  void Unlock();
  void Steer(Vec3 direction) override;
  void SetIdleMode(RoleIdleState mode, bool);
  void SetIdleModeAsStep(RoleIdleState mode);
  void SetMoveMode(RoleMoveState mode, bool);
  void SetMoveModeAsStep(RoleMoveState mode);
  void AllowOnly(RoleMoveState mode) { canMoveStateEnum = mode; }
  void ChangeState(RoleState state, bool ignoreWeight);
  void ToggleItem(const ItemInfoBase& item);
  void ShowItems();
  void TakeWeapon(WeaponType weapon);
  void Attack(RoleAttackType attack);
  void Hide();
  void Talk();
  void Build(int type);

  Ref<Object> axe_;
  std::optional<Vec3> placeAside_;
};

}  // namespace game
