// PVPSceneMap is the ground of a battle: cells that know their walls, things and figures, and the questions that the
// rules ask of them. It needs no scene object:
//   map.Load(file);                                    // ready at once
//   map.allData = file;  map.Analysis();  Run(map.RegistSegment());   // or over a few frames, with the goods after it
#pragma once

#include "game/battle/map/GridNodePVP.h"

namespace game {

// IMapGoods fills the map with things once its walls stand.
class IMapGoods {
 public:
  virtual ~IMapGoods() = default;
  virtual void AttachThings(class PVPSceneMap& map, Action<> complete) = 0;
};

class PVPSceneMap : public SceneMapOf<GridNodePVP> {
 public:
  using CollideTSQuad = std::function<void(TSColliderQuad*)>;
  using ExceptTSQuad = std::function<bool(TSColliderQuad*)>;

  // PathResult is what GetPathList returns. Monsters and robots rest in proportion to these numbers before they search
  // again.
  enum PathResult { kNotSearched, kEnclosed, kFound, kLeftWindow, kNoPath };

  Int2 searchPool;          // the size in cells of the area that one search may cover
  int maxSearchNumber = 0;  // a tick allows one search more than this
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

  // Figures are registered on the cells around their own. A figure's owner sets the type of the cell.

  void ColliderArrive(GridNodePVP& cell, TSColliderQuad& collider, int mapId = 0);
  void ColliderArrive(Int2 node, TSColliderQuad& collider, int mapId = 0);
  void ColliderMove(GridNodePVP& from, GridNodePVP& target, TSColliderQuad& collider, int mapId = 0);
  void ColliderMove(Int2 from, Int2 target, TSColliderQuad& collider, int mapId = 0);
  void ColliderLeave(GridNodePVP& cell, TSColliderQuad& collider, int mapId = 0);
  void ColliderLeave(Int2 node, TSColliderQuad& collider, int mapId = 0);
  void TriggerEnter(GridNodePVP& cell, TSColliderQuad& collider);
  void TriggerExchange(GridNodePVP& from, GridNodePVP& target, TSColliderQuad& collider);
  void TriggerExit(GridNodePVP& cell, TSColliderQuad& collider);

  // Things are registered on the cells that they cover; solid things block those cells.

  void ColliderEnter(TSColliderQuad& collider, int mapId = 0);
  void ColliderExit(TSColliderQuad& collider, int mapId = 0);

  // Paths and sight.

  void ResetSearch();
  // GetPathList finds a path that ends beside `end`. `path` begins with its last step.
  int GetPathList(std::vector<Int2>& path, Int2 start, Int2 end, int mapId = 0);
  bool CanEasyMove(Int2 from, Int2 to, int mapId = 0) const;  // every cell of the rectangle between the two is free
  GridNodePVP* GetReplaceGrid(FPVec3 pos, GridNodePVP* tar_grid, int mapId = 0) const;  // a cell for a step aside
  bool CanVisibleSpace(Int2 from, Int2 to, int mapId = 0) const;                        // ignores figures and things

  // These three say whether blocked cells, walls or other colliders stop a step of `towards` × `speed`. `correct` is
  // then the way to slide, or zero.

  bool CehckStaticCollision(TSColliderQuad& collider, FPVec3 towards, FP speed, Int2& correct, bool& needRotate,
                            int mapId = 0);
  bool CehckPolylineCollision(TSColliderQuad& collider, FPVec3 towards, FP speed, FPVec3& correct, int mapId = 0);
  bool CehckDynamicCollision(TSColliderQuad& collider, FPVec3 towards, FP speed, FPVec3& correct, int mapId = 0);

  // These two say whether a move is stopped, without a way to slide.

  bool CehckCollision_Sta_Pol(TSColliderQuad& collider, FPVec3 move, const CollideTSQuad& collide = {}, int mapId = 0);
  bool CehckCollision_Sta_Pol_Dyn(TSColliderQuad& collider, FPVec3 move, const CollideTSQuad& collide = {},
                                  int mapId = 0);
  // TSQuadMove moves the transform, unless something is in the way.
  bool TSQuadMove(TSColliderQuad& collider, FPVec3 move, TSColliderQuad*& other, const ExceptTSQuad& except = {},
                  int mapId = 0);

  // The parts of the functions above. Those that take a move leave the collider's shape displaced by it. Without
  // `away`, a circle is not stopped by a circle that it is moving away from.

  std::vector<Segment*> CehckSegmentCollision(TSColliderQuad& collider, FPVec3 move, int mapId = 0);
  std::vector<Segment*> CheckSegmentShape(const QuadShape& shape, int mapId = 0) const;
  TSColliderQuad* CehckGridCollision(TSColliderQuad& collider, FPVec3 move, FPVec3& normal, bool away,
                                     const ExceptTSQuad& except = {});
  TSColliderQuad* CehckGridCollision(TSColliderQuad& collider, FPVec3 move, bool away, const ExceptTSQuad& except = {});
  std::vector<TSColliderQuad*> CheckQuadShape(const QuadShape& shape, int mapId = 0);
  bool ShapeSphereCollideOther(const QuadShapeSphere& circle, TSColliderQuad& other, FPVec3 move, bool away,
                               const ExceptTSQuad& except, FPVec3& normal);
  bool ShapeBoxCollideOther(const QuadShapeBox& box, TSColliderQuad& other, const ExceptTSQuad& except);
  // CheckXGrid, CheckZGrid and CheckCrossGrid return the cell that the circle's rim reaches. An offset of zero looks to
  // the negative side.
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
