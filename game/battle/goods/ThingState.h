// ThingState is what every thing of a battle has. Things belong to SceneGoods and need no scene object.
#pragma once

#include "game/battle/geometry/TSColliderQuad.h"
#include "game/battle/goods/Goods.h"

namespace game {

class GridNodePVP;
class SceneGoods;
class StateHash;
class ThingState;
struct Thing_Fix;

// IThingView is a component of a thing's scene object. It reads the thing, and decides nothing.
class IThingView {
 public:
  virtual ~IThingView() = default;
  virtual void Link(ThingState& thing) = 0;
  virtual void PlayHurtAnim() = 0;
  virtual void Leave() = 0;  // comes when the thing is removed; the view ends its object
};

struct ThingGoods : Goods {
  Ref<ThingState> state;
  bool valuable = false;  // worth a robot's walk
  FIELDS(ThingGoods, state, valuable)

  using Goods::Goods;

  void InitState(ThingState* thing);
  void RecheckValue();
};

class ThingState : public Entry {
 public:
  static constexpr int RatioParameter = 100;  // the tables give distances and search times in hundredths

  ThingGoods goods;
  std::string name;  // the template's name, followed by the SID
  Ref<Object> obj;   // the object that shows the thing, if there is one
  bool isLock = false;
  SceneGoods* registry = nullptr;
  FIELDS(ThingState, goods, name, obj, isLock)

  virtual void InitGoods(const ThingGoods& identity);
  virtual bool IsWorthTaking() const { return false; }
  void PlayHurtAnim();
  virtual void Retire();  // ends all references to the thing, and its object
};

class ThingStatePVP : public ThingState, public IQuadTrigger {
 public:
  TSTransformQuad quadTrans;
  std::string thingName;
  std::string talkTitle;
  FP distanceToAction;
  std::vector<std::unique_ptr<TSColliderQuad>> colliders;
  FIELDS(ThingStatePVP, quadTrans, thingName, talkTitle, distanceToAction)

  ThingStatePVP() {
    HOOK_NEW();
    quadTrans.owner = this;
  }

  void InitStatePVP(const Thing_Fix& row);
  void OnQuadTriggerEnter(TSColliderQuad& other) override;
  void OnQuadTriggerExit(TSColliderQuad& other) override;

  // AssociateNode comes when a cell gets under the thing's trigger, DisassociateNode when it no longer is.
  virtual void AssociateNode(GridNodePVP& /*node*/) {}
  virtual void DisassociateNode(GridNodePVP& /*node*/) {}

  virtual void Hash(StateHash&) const {}  // adds what can change
};

}  // namespace game
