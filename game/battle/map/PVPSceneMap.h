// The ground of a battle: cells that know their walls, things and figures, and the questions that the rules ask of
// them. It needs no scene object:
//   map.Load(file);                                    // ready at once
//   map.allData = file;  map.Analysis();  Run(map.RegistSegment());   // or over a few frames, with the goods after it
#pragma once

#include "game/battle/map/GridNodePVP.h"

namespace game {

// What the map fills with things once its walls stand.
class IMapGoods {
 public:
  virtual ~IMapGoods() = default;
  virtual void AttachThings(class PVPSceneMap& map, Action<> complete) = 0;
};

class PVPSceneMap : public SceneMapOf<GridNodePVP> {
 public:
  using CollideTSQuad = std::function<void(TSColliderQuad*)>;
  using ExceptTSQuad = std::function<bool(TSColliderQuad*)>;

  // What GetPathList answers. Searchers rest in proportion to these numbers.
  enum PathResult { kNotSearched, kEnclosed, kFound, kLeftWindow, kNoPath };

  Int2 searchPool;          // the cells that one search may cover
  int maxSearchNumber = 0;  // one more search than this is left in the tick
  std::vector<std::unique_ptr<Waypoints>> lines;
  FIELDS(PVPSceneMap, searchPool, maxSearchNumber)

  PVPSceneMap();

  // Loading.

  void Load(AllGraphNodeData file);
  void SetGoods(IMapGoods* goods);
  Routine RegistSegment();
  void StartLoadSceneGoods();
  void CollisionReady();
  void RegistWaypoints(const std::vector<WaypointRoute>& routes);

  // Figures are known to the cells around their own. Their owners set the cells' types.

  void ColliderArrive(GridNodePVP& cell, TSColliderQuad& collider, int mapId = 0);
  void ColliderArrive(Int2 node, TSColliderQuad& collider, int mapId = 0);
  void ColliderMove(GridNodePVP& from, GridNodePVP& target, TSColliderQuad& collider, int mapId = 0);
  void ColliderMove(Int2 from, Int2 target, TSColliderQuad& collider, int mapId = 0);
  void ColliderLeave(GridNodePVP& cell, TSColliderQuad& collider, int mapId = 0);
  void ColliderLeave(Int2 node, TSColliderQuad& collider, int mapId = 0);
  void TriggerEnter(GridNodePVP& cell, TSColliderQuad& collider);
  void TriggerExchange(GridNodePVP& from, GridNodePVP& target, TSColliderQuad& collider);
  void TriggerExit(GridNodePVP& cell, TSColliderQuad& collider);

  // Things are known to the cells that they cover; solid ones block those.

  void ColliderEnter(TSColliderQuad& collider, int mapId = 0);
  void ColliderExit(TSColliderQuad& collider, int mapId = 0);

  // Ways and sight.

  void ResetSearch();
  // The path ends beside `end`. It is listed from there back to the first step.
  int GetPathList(std::vector<Int2>& path, Int2 start, Int2 end, int mapId = 0);
  bool CanEasyMove(Int2 from, Int2 to, int mapId = 0) const;  // all is free in the rectangle between the two
  GridNodePVP* GetReplaceGrid(FPVec3 pos, GridNodePVP* tar_grid, int mapId = 0) const;  // a step aside
  bool CanVisibleSpace(Int2 from, Int2 to, int mapId = 0) const;  // figures and things hide nothing

  // Whether blocked cells, walls or other colliders stop a step of `towards` × `speed`; `correct` is then the way to
  // slide, or zero.

  bool CehckStaticCollision(TSColliderQuad& collider, FPVec3 towards, FP speed, Int2& correct, bool& needRotate,
                            int mapId = 0);
  bool CehckPolylineCollision(TSColliderQuad& collider, FPVec3 towards, FP speed, FPVec3& correct, int mapId = 0);
  bool CehckDynamicCollision(TSColliderQuad& collider, FPVec3 towards, FP speed, FPVec3& correct, int mapId = 0);

  // The same without a slide.

  bool CehckCollision_Sta_Pol(TSColliderQuad& collider, FPVec3 move, const CollideTSQuad& collide = {}, int mapId = 0);
  bool CehckCollision_Sta_Pol_Dyn(TSColliderQuad& collider, FPVec3 move, const CollideTSQuad& collide = {},
                                  int mapId = 0);
  // Moves the transform, unless something is in the way.
  bool TSQuadMove(TSColliderQuad& collider, FPVec3 move, TSColliderQuad*& other, const ExceptTSQuad& except = {},
                  int mapId = 0);

  // Their parts. Those that take a move leave the collider's shape displaced by it. Without `away`, a circle is not
  // stopped by one that it is moving away from.

  std::vector<Segment*> CehckSegmentCollision(TSColliderQuad& collider, FPVec3 move, int mapId = 0);
  std::vector<Segment*> CheckSegmentShape(const QuadShape& shape, int mapId = 0) const;
  TSColliderQuad* CehckGridCollision(TSColliderQuad& collider, FPVec3 move, FPVec3& normal, bool away,
                                     const ExceptTSQuad& except = {});
  TSColliderQuad* CehckGridCollision(TSColliderQuad& collider, FPVec3 move, bool away, const ExceptTSQuad& except = {});
  std::vector<TSColliderQuad*> CheckQuadShape(const QuadShape& shape, int mapId = 0);
  bool ShapeSphereCollideOther(const QuadShapeSphere& circle, TSColliderQuad& other, FPVec3 move, bool away,
                               const ExceptTSQuad& except, FPVec3& normal);
  bool ShapeBoxCollideOther(const QuadShapeBox& box, TSColliderQuad& other, const ExceptTSQuad& except);
  // The cell that the circle's rim reaches. An offset of zero looks to the negative side.
  GridNodePVP* CheckXGrid(FPVec3 position, FP x, const QuadShapeSphere& circle, int mapId = 0) const;
  GridNodePVP* CheckZGrid(FPVec3 position, FP z, const QuadShapeSphere& circle, int mapId = 0) const;
  GridNodePVP* CheckCrossGrid(FPVec3 position, FP x, FP z, const QuadShapeSphere& circle, int mapId = 0) const;
  bool CheckCrossCollision(FPVec3 position, FP x, FP z, const QuadShapeSphere& circle, int mapId = 0) const;

 private:
  using CellVisitor = FunctionRef<void(GridNodePVP&)>;

  FP NodeSize(int mapId) const { return FP::FromFloat(allData.value().graphs.at(mapId).nodeSize); }
  GridNodePVP& ExistingCell(Int2 node, int mapId) const;
  void EachCell(Int2 low, Int2 high, int mapId, CellVisitor visit) const;
  void EachCellUnder(const QuadShape& shape, int margin, int mapId, CellVisitor visit) const;
  void EachCoveredCell(TSColliderQuad& collider, int mapId, CellVisitor visit) const;
  void EachCellAround(const GridNodePVP& cell, TSColliderQuad& collider, const GridNodePVP* butNotAround, int mapId,
                      CellVisitor visit) const;
  void FileSegment(Segment& segment);
  bool IsOffMap(const TSColliderQuad& collider, int mapId) const;
  bool GridBlocks(const TSColliderQuadSphere& circle, FPVec3 move, int mapId) const;

  Ref<IMapGoods> goods_;
};

}  // namespace game
