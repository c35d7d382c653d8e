// NpcView is one hero's figure in the base. It joins the hero's record to NpcCtrl, which moves the figure, to
// NpcAiFsmMgr, which decides what it does, and to NpcFsmMgr, which chooses its animation. The record outlives the
// figure, so a figure made later takes up the hero's order.
#pragma once

#include "game/base/heroes/NpcAiFsmMgr.h"
#include "game/base/heroes/NpcCtrl.h"
#include "game/data/heroes/HeroAttribute.h"

namespace game {

class NpcView : public Component {
 public:
  static constexpr int kFirstHero = 1001;

  Vec3 originalScale = Vec3::One();
  bool simpleModel = false;  // the figure sets itself up as the first hero when it starts
  int currNpcId = 0;
  std::shared_ptr<NpcCtrl> ctrl;
  std::shared_ptr<NpcFsmMgr> npcFsmMgr;
  std::shared_ptr<NpcAiFsmMgr> npcAiFsmMgr;
  std::shared_ptr<HeroAttribute> currNpcData;
  Ref<Component> sound;  // a SoundPlayer, for scripts
  Ref<Object> hammerObj, bookObj;
  FIELDS(NpcView, originalScale, simpleModel, currNpcId, ctrl, npcFsmMgr, npcAiFsmMgr, currNpcData, sound, hammerObj,
         bookObj)

  // The roster must know the hero `npcId`.
  void Initial(int npcId);
  void Remove();

  // These functions store a point in the hero's record. With `setPosNow` the figure also jumps to the point, or turns
  // to it.
  void SetPos(float x, float y, float z, bool setPosNow);
  void SetLookPos(float x, float y, float z, bool setPosNow);
  void SetUsePos(float x, float y, float z, bool setPosNow);
  void SetUseLookPos(float x, float y, float z, bool setPosNow);

  NpcAiState AiState() const { return npcAiFsmMgr ? npcAiFsmMgr->currNpcAiState_Enum : NpcAiState::None; }
  bool IsOnTheWay() const;  // whether the hero is on the way to the point of an order

  // Indoors, the figure is scaled to nothing and placed at the origin, but its states go on running. ComeOut places it
  // at the hero's door.
  void GoIndoors();
  void ComeOut();
  Vec3 LastSeenAt() const { return leftYardAt_.value_or(Owner().Position()); }

  void MakeWay(Vec3 place);  // the hero steps aside to the place, if the hero stands

  void OnStarted() override;
  void OnFrame() override;

 private:
  void Restore();
  void PlaceOn(Int2 cell);
  std::optional<Int2> BirthCell() const;
  bool Stands() const;
  std::optional<Vec3> PlaceAside();
  bool StepsAside();

  // What the hero does when there is no need to step aside.
  struct Stance {
    NpcAiState order{};
    NpcState animation{};
    Quat facing{};
  };

  std::optional<Vec3> leftYardAt_;  // set while the figure is indoors
  std::optional<Stance> stance_;    // set while the hero steps aside
  std::optional<Vec3> askedTo_;     // where a car wants the hero to stand
  Vec3 oldManAt_;                   // in the last frame in which the hero stood
};

}  // namespace game
