// These records put things and monsters into a scene. Their coordinates are whole numbers of 1 / `precision` metres.
#pragma once

#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/goods/Goods.h"
#include "game/battle/monsters/MonsterType.h"
#include "game/maps/grid/Int3.h"

namespace game {

struct GoodsWrapper : Hookable {
  static constexpr int kUsualPrecision = 100;

  int id = 0;
  int type = 0;  // a GoodsType or a MonsterType
  std::string modelName{}, modelRoot{};
  int precision = 0;
  int modelFixCollider = 0, modelFixTrigger = 0;
  int positionX = 0, positionY = 0, positionZ = 0;
  int forwardX = 0, forwardY = 0, forwardZ = 0;
  FIELDS(GoodsWrapper, id, type, modelName, modelRoot, precision, modelFixCollider, modelFixTrigger, positionX,
         positionY, positionZ, forwardX, forwardY, forwardZ)

  FPVec3 InMetres(Int3 point) const { return FPVec3{point.x, point.y, point.z} / precision; }
  FPVec3 Position() const { return InMetres({positionX, positionY, positionZ}); }
  FPVec3 Forward() const { return InMetres({forwardX, forwardY, forwardZ}); }

  Int3 InUnits(Vec3 metres) const;
  void Place(Vec3 position, Vec3 forward);
};

struct ThingWrapper : GoodsWrapper {
  std::string extraId{};  // read by the behaviour of a special thing
  FIELDS(ThingWrapper, extraId)
};

struct CharacterWrapper : GoodsWrapper {
  int extraId = 0;  // the monster's spawn group; 0 is there from the start
  int searchTimeMin = 0, searchTimeMax = 0;
  PatrolType patrolType{};
  std::string patrolPoints{};  // "x.y.z,x.y.z"
  FIELDS(CharacterWrapper, extraId, searchTimeMin, searchTimeMax, patrolType, patrolPoints)

  std::vector<Int3> GetPatrolPoints() const;  // a broken route is logged, and gives no points
  void SetPatrolPoints(const std::vector<Vec3>& points);
};

// GoodsCompile marks a place by hand. Each marker gives the record for the place of its object.
class GoodsCompile : public Component {
 public:
  int id = 0;
  int precision = 0;
  int modelCollider = 0, modelTrigger = 0;
  FIELDS(GoodsCompile, id, precision, modelCollider, modelTrigger)

 protected:
  void Describe(GoodsWrapper& record, int type);
};

class ThingCompile : public GoodsCompile {
 public:
  GoodsType type{};
  std::string extraId;
  Int2 tileSpace{1, 1};
  FIELDS(ThingCompile, type, extraId, tileSpace)

  ThingWrapper IGoods();
  Int2 TileSpace();
};

class CharacterCompile : public GoodsCompile {
 public:
  MonsterType type{};
  int extraId = 0;
  int searchTimeMin = 0, searchTimeMax = 0;
  PatrolType patrolType{};
  std::vector<Ref<Object>> patrolPoints;
  FIELDS(CharacterCompile, type, extraId, searchTimeMin, searchTimeMax, patrolType, patrolPoints)

  CharacterWrapper IGoods();
};

// ReadGoodsFile logs a broken file and returns no records. It logs a precision below 1, and uses kUsualPrecision
// instead.
template <class Record>
std::vector<Record> ReadGoodsFile(const std::string& name, const std::optional<std::string>& text);

}  // namespace game
