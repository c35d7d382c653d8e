// PlayerOffLineMethodCtrl has what the hero does with items, vitality and bricks. The hero's behaviours and the HUD's
// item list use it.
#pragma once

#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/Buffs.h"
#include "game/framework/MsgCenter.h"
#include "game/offline/Names.h"

namespace game::offline {

class LootHolder;

// Remind may be called in every frame: the HUD shows the tip only now and then.
void Remind(TxT text);

class PlayerOffLineMethodCtrl : public Hookable, private MsgSender {
 public:
  static constexpr int kBrickId = 1001;

  Ref<PlayerOffLineView> view;
  Ref<Object> originalBrick;
  std::shared_ptr<PVPBuffFix> hpBuff;  // the effect of a bandage
  FIELDS(PlayerOffLineMethodCtrl, view, originalBrick, hpBuff)

  explicit PlayerOffLineMethodCtrl(PlayerOffLineView* hero);
  static int BandageId();

  // A stack is taken as a whole or not at all.
  void GetAllItem(BoxCollectionUnit* box);
  void GetAllItem(HouseMapUnit* box);
  void GetTargetItem(BoxCollectionUnit* box, int type, int id);
  void GetTargetItem(HouseMapUnit* box, int type, int id);
  void CloseListItemUI();

  void UseVit(float value);  // a negative value spends vitality
  void UsePill();

  void DataUpdate();
  void UpdateSkillCd();
  void Breathless_Update();
  void RecoverVit_Update();
  void SkillShowUpdate();

  void GetBrick(BoxCollectionUnit* box);
  void UseBrick();
  void CreateBrick();

 private:
  void TakeAll(LootHolder* holder);
  void TakeOne(LootHolder* holder, ItemType type, int id);
  void Settle(LootHolder& holder, bool tookSome, bool leftSome);
  void ShowBricks();
};

}  // namespace game::offline
