// One hero's figure in the base. It joins the hero's record to its legs and to two machines: one decides what it does,
// the other what it plays. The record outlives the figure, so a figure made later takes up the hero's order.
#pragma once

#include "game/base/heroes/NpcAiFsmMgr.h"
#include "game/base/heroes/NpcCtrl.h"
#include "game/data/heroes/HeroAttribute.h"

namespace game {

class NpcView : public Component {
 public:
  static constexpr int kFirstHero = 1001;

  Vec3 originalScale = Vec3::One();
  bool simpleModel = false;  // sets itself up as the first hero when it starts
  int currNpcId = 0;
  std::shared_ptr<NpcCtrl> ctrl;
  std::shared_ptr<NpcFsmMgr> npcFsmMgr;
  std::shared_ptr<NpcAiFsmMgr> npcAiFsmMgr;
  std::shared_ptr<HeroAttribute> currNpcData;
  Ref<Component> sound;  // a SoundPlayer, for scripts
  Ref<Object> hammerObj, bookObj;
  FIELDS(NpcView, originalScale, simpleModel, currNpcId, ctrl, npcFsmMgr, npcAiFsmMgr, currNpcData, sound, hammerObj,
         bookObj)

  // The roster must know the hero.
  void Initial(int npcId);
  void Remove();

  // Store a point in the hero's record. With `setPosNow` the figure also jumps there, or turns to it.
  void SetPos(float x, float y, float z, bool setPosNow);
  void SetLookPos(float x, float y, float z, bool setPosNow);
  void SetUsePos(float x, float y, float z, bool setPosNow);
  void SetUseLookPos(float x, float y, float z, bool setPosNow);

  NpcAiState AiState() const { return npcAiFsmMgr ? npcAiFsmMgr->currNpcAiState_Enum : NpcAiState::None; }
  bool IsOnTheWay() const;  // to the point of an order

  // Indoors, the figure is scaled to nothing and parked at the origin, but still thinks. It comes out at its door.
  void GoIndoors();
  void ComeOut();
  Vec3 LastSeenAt() const { return leftYardAt_.value_or(Owner().Position()); }

  void OnStarted() override;
  void OnFrame() override;

 private:
  void Restore();
  void PlaceOn(Int2 cell);
  std::optional<Int2> BirthCell() const;

  std::optional<Vec3> leftYardAt_;  // while indoors
};

}  // namespace game
