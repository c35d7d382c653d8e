// Something in the open that can be searched: placed with the scene, or dropped by an NPC.
#pragma once

#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

class BoxCollectionUnit : public UnitsBase, public ICollectableUnit, public INoise {
 public:
  int bonusId = kDefaultDropRow;
  int campValueChange = -10;  // of the hero, whenever he begins to search it
  bool isLockBox = false;
  Ref<Object> noiseObj;
  bool showTips_Nav = false;  // the HUD points to it until it is empty
  Vec3 lidTurn;               // of its model's part "lid", once it has been searched
  FIELDS(BoxCollectionUnit, isSpecial, bonusId, campValueChange, isDesWhenEmpty, searchSpeed, isEmpty, stopDis,
         thingName, searchType, itemDic, fix, focusList, isLockBox, noiseObj, showTips_Nav, lidTurn)

  void Init();
  void Init(int id);
  void Init(INpcContent* content);  // the very list that the NPC holds
  void SetConfigDefaultItem();
  bool IsWorthSearching() const;  // bricks never run out
  bool IsPickedUp() const { return searchType == OffLineType::Pick || searchType == OffLineType::BrickPick; }
  // Puts the table's first row in the place of one that it lacks, and says so.
  static void RepairRow(const Object& user, int& id);

  Object* Pos() const override {
    HOOK_INLINE(&BoxCollectionUnit::Pos, this);
    return &Owner();
  }
  void OpenLid() override;
  void PostRows() override;
  void OnCollectableDestroy() override;

  Vec3 Point() const override {
    HOOK_INLINE(&BoxCollectionUnit::Point, this);
    return Owner().Position();
  }
  RoleNoiseState NoiseLv() const override {
    HOOK_INLINE(&BoxCollectionUnit::NoiseLv, this);
    return RoleNoiseState::Level_Five;
  }
  Object* NoiseObj() const override {
    HOOK_INLINE(&BoxCollectionUnit::NoiseObj, this);
    return noiseObj.Get();
  }
  void SetNoiseObj(Object* marker) override {
    HOOK_INLINE(&BoxCollectionUnit::SetNoiseObj, this, marker);
    noiseObj = marker;
  }
  bool isShow() const override {
    HOOK_INLINE(&BoxCollectionUnit::isShow, this);
    return showTips_Nav;
  }
  void SetIsShow(bool shown) override {
    HOOK_INLINE(&BoxCollectionUnit::SetIsShow, this, shown);
    showTips_Nav = shown;
  }

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  Routine SwingOpen(Ref<Object> lid);
  void PointTo(bool shown);

  bool lidOpen_ = false, isPointedTo_ = false;
};

}  // namespace game::offline
