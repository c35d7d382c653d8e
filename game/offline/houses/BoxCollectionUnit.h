// BoxCollectionUnit is a box: it stands in the open, and characters can search it. It is placed with the scene, or
// dropped by an NPC.
#pragma once

#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

class BoxCollectionUnit : public UnitsBase, public ICollectableUnit, public INoise {
 public:
  int bonusId = kDefaultDropRow;
  int campValueChange = -10;  // added to the hero's camp value whenever a search begins
  bool isLockBox = false;
  Ref<Object> noiseObj;
  bool showTips_Nav = false;  // the HUD points to the box until it is empty
  Vec3 lidTurn;               // of the model's part "lid", once the box has been searched
  FIELDS(BoxCollectionUnit, isSpecial, bonusId, campValueChange, isDesWhenEmpty, searchSpeed, isEmpty, stopDis,
         thingName, searchType, itemDic, fix, focusList, isLockBox, noiseObj, showTips_Nav, lidTurn)

  void Init();
  void Init(int id);
  void Init(INpcContent* content);  // shares the NPC's own list
  void SetConfigDefaultItem();
  bool IsWorthSearching() const;  // heaps of bricks never run out
  bool IsPickedUp() const { return searchType == OffLineType::Pick || searchType == OffLineType::BrickPick; }
  // RepairRow replaces an id that the table does not have by that of the table's first row, and logs an error.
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
