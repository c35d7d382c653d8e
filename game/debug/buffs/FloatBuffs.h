// A sketch of battle buffs on plain numbers, with a scene to try them in: ./play --scene BuffTest. What a buff adds is
// kept in a layer of its own, so that it can be taken back exactly. Real battles use PVPBuffService.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/Buffs.h"

namespace game {

class BattleBuffScene;
class RoleData;

// ValueDataBase is one of a role's figures: the sum of its layers.
class ValueDataBase : public Hookable {
 public:
  Dictionary<int, float> valueDic;
  FIELDS(ValueDataBase, valueDic)

  void SetValue(int key, float amount, bool mayCreate);  // adds to the layer `key`
  void ReplaceValue(int key, float amount, bool mayCreate);
  float GetValueWithKey(const std::vector<int>& keys) const;
  bool RemoveValueWithKey(const std::vector<int>& keys);
  float GetValue() const;
};

enum class RoleValueType { Atk = 1, Def, Hp, AtkSpd };
ENUM(RoleValueType, Atk, Def, Hp, AtkSpd)

class BattleBuffBase : public Entry {
 public:
  Ref<RoleData> roleData;
  std::shared_ptr<const BattleBuffFix> data;
  bool needDes = false;  // the buff is removed in the next update
  float targetValue = 0;
  float activeValue = 0;  // what each trigger adds; scripts set it
  float currDuration = 0, currFrequency = 0;
  bool needFre = false;
  int buffId = 0;  // also the key of the buff's layer
  FIELDS(BattleBuffBase, needDes, targetValue, activeValue, currDuration, currFrequency, needFre, buffId)

  BattleBuffBase(RoleData* role, int id);

  virtual bool OnCheckBuff() = 0;
  virtual bool OnAddBuff() = 0;
  virtual bool OnUpdateBuff() = 0;
  virtual bool OnRemoveBuff() = 0;
  virtual bool OnTriggerBuff() = 0;
};

// BuffKind tells the six kinds apart: the figure that they change, their words, and whether the effect is taken back at
// the end.
struct BuffKind {
  RoleValueType stat{};
  bool isTakenBack = false;
  const char *added = "", *triggered = "", *removed = "";
};

class FigureBuff : public BattleBuffBase {
 public:
  FIELDS(FigureBuff)

  FigureBuff(RoleData* role, int id, const BuffKind& kind);

  bool OnCheckBuff() override;
  bool OnAddBuff() override;
  bool OnUpdateBuff() override;
  bool OnRemoveBuff() override;
  bool OnTriggerBuff() override;

 private:
  ValueDataBase& Stat() const;

  const BuffKind& kind_;
};

#define FLOAT_BUFF(Name)           \
  class Name : public FigureBuff { \
   public:                         \
    FIELDS(Name)                   \
    Name(RoleData* role, int id);  \
  }
FLOAT_BUFF(AddAtk_BB);
FLOAT_BUFF(AddDef_BB);
FLOAT_BUFF(AddHp_BB);
FLOAT_BUFF(ReduceAtk_BB);
FLOAT_BUFF(ReduceDef_BB);
FLOAT_BUFF(ReduceHp_BB);
#undef FLOAT_BUFF

class RoleData : public Entry {
 public:
  struct PartNetData {
    int type = 0, id = 0, index = 0;
    FIELDS(PartNetData, type, id, index)
  };
  struct ArmNetData {
    int armId = 0, realValue = 0;
    std::vector<PartNetData> partsList{};
    FIELDS(ArmNetData, armId, realValue, partsList)
  };

  std::string name;
  float atkTime = 0;  // seconds until the next blow
  Dictionary<RoleValueType, ValueDataBase> valueData;
  std::vector<std::shared_ptr<BattleBuffBase>> activeList, needAddList;
  Ref<BattleBuffScene> scene;
  Dictionary<int, ArmNetData> armNetList;  // by the kind of arm, for scripts
  FIELDS(RoleData, name, atkTime, valueData, activeList, needAddList, scene, armNetList)

  RoleData(BattleBuffScene* ofScene, std::string called);

  bool isDead() const {
    HOOK_INLINE(&RoleData::isDead, this);
    return Value(RoleValueType::Hp) <= 0;
  }
  float Value(RoleValueType type) const { return valueData.Find(type)->GetValue(); }
  bool AtkUpdate();
  void Update();
  // AddBuff is empty for scripts to replace: the replacement makes the buff and appends it to needAddList.
  void AddBuff(int buffId);
};

}  // namespace game
