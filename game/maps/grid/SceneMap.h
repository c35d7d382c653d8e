// SceneMap holds the grids and walls of a scene, read from its map file when the component starts, and answers the
// questions that the base and the battle ask of them. Derive from SceneMapOf<YourCell>.
#pragma once

#include <functional>
#include <optional>

#include "game/maps/grid/GraphTransform.h"
#include "game/maps/grid/GridNode.h"
#include "game/maps/grid/Segment.h"

namespace game {

// CellGrid holds the cells of one graph. A cell that the file does not describe is null.
struct CellGrid {
  int width = 0;
  int depth = 0;
  std::vector<std::unique_ptr<GridNode>> cells{};
  FIELDS(CellGrid, width, depth)

  GridNode* At(Int2 cell) const { return cells[cell.x * depth + cell.y].get(); }
};

class SceneMap : public Component {
 public:
  using CheckNode = std::function<bool(Int2)>;
  using IntLines = std::vector<std::vector<int>>;
  using Lines = std::vector<std::vector<FPVec3>>;
  using Loader = std::function<std::optional<std::string>(const std::string& block, const std::string& path)>;

  static constexpr const char* dataBlock = "DataCenter";

  std::optional<AllGraphNodeData> allData;
  Signal<> OnComplete;  // raised once: attach before the component starts
  Loader loader;
  std::vector<CellGrid> allMap;  // by map id
  std::vector<GraphTransform> allMapTransform;
  std::vector<Segment> allSegment;
  FIELDS(SceneMap, allData, allSegment)

  // Loading. A missing file is an empty map; a broken one throws, and OnComplete is not raised.

  std::string LoadedMapPath() const;
  static std::string SavedMapPath();  // where the file is authored; a mirrored scene shares its original's
  void LoadSceneMap();
  virtual void Analysis();
  void DeserializeLinesXYZ(const IntLines& lines_X, const IntLines& lines_Y, const IntLines& lines_Z, int precision,
                           Lines& lines);
  void OnStarted() override;

  // Cells and positions. A map id that names no grid gives false, kNoCell or null.

  bool IsOnMap(int nodeX, int nodeZ, int mapId = 0) const;
  bool IsOnMap(Int2 node, int mapId = 0) const;
  bool IsOnMap(FPVec3 position, int mapId = 0) const;
  bool IsOnMap(Vec3 position, int mapId = 0) const;
  Int2 NearNode(int nodeX, int nodeZ, int mapId = 0) const;
  Int2 NearNode(Int2 node, int mapId = 0) const;
  Int2 GetNodeOnMap(FPVec3 position, int mapId = 0) const;  // beside the map: the nearest edge cell
  Int2 GetNodeOnMap(Vec3 position, int mapId = 0) const;
  GridNode* GetNodeGridOnMap(FPVec3 position, int mapId = 0) const;
  GridNode* GetNodeGridOnMap(Vec3 position, int mapId = 0) const;
  GridNode* GetNodeGrid(Int2 node, int mapId = 0) const;
  FPVec3 GetCenterTSPosition(Int2 from, Int2 to, int mapId = 0) const;
  Vec3 GetCenterPosition(Int2 from, Int2 to, int mapId = 0) const;

  // These visit the cells strictly between two others, in steps along one axis at a time.

  void GetVisibleSpace(std::vector<Int2>& nodes, Int2 from, Int2 to) const;
  bool IsVisibleSpace(Int2 from, Int2 to, const CheckNode& check) const;

  // IsSpiralSpace calls `check` for the node and for the cells of map 0 in square rings around it, until one is
  // accepted. Each ring begins after the middle of the side `origin`: 0 is +z, 1 is +x, and so on.
  bool IsSpiralSpace(Int2 node, int disMax, const CheckNode& check, int origin = 0, bool clockwise = true,
                     bool insideOut = true) const;
  Int2 SpiralNext(Int2 point, bool clockwise) const;

  bool IsNineSquare(Int2 center, Int2 nearby) const;
  bool IsCrossSquare(Int2 center, Int2 edge) const;
  bool IsXCrossSquare(Int2 center, Int2 xedge) const;

 protected:
  virtual std::unique_ptr<GridNode> NewNode() const = 0;

 private:
  void AddGrid(const GridGraphData& graph);
  void AddSegments(const PolylinePointGraphData& set);
  bool HasMap(int mapId) const { return mapId >= 0 && mapId < int(allMap.size()); }
  Int2 CellOf(FPVec3 position, int mapId) const;
  Int2 CellOf(Vec3 position, int mapId) const;
  const GridNode& ClampedNode(Int2 node, int mapId) const;
};

template <std::derived_from<GridNode> T>
class SceneMapOf : public SceneMap {
 public:
  template <class Position>
  T* GetNodeGridOnMap(Position position, int mapId = 0) const {
    return static_cast<T*>(SceneMap::GetNodeGridOnMap(position, mapId));
  }

  T* GetNodeGrid(Int2 node, int mapId = 0) const { return static_cast<T*>(SceneMap::GetNodeGrid(node, mapId)); }

 protected:
  std::unique_ptr<GridNode> NewNode() const override { return std::make_unique<T>(); }
};

}  // namespace game
