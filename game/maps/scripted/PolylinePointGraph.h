// PolylinePointGraph is a navigation graph drawn as scene objects. Each child of `openRoot` or `closeRoot` that has
// children is a line: the child is the first point itself, and its children are the next points, in order. Neighbours
// are linked both ways; under `closeRoot` also the two ends.
#pragma once

#include "game/maps/grid/Int3.h"

namespace game {

struct PointConnection {
  int node = 0;       // the other node's place in the graph
  uint32_t cost = 0;  // millimetres
  FIELDS(PointConnection, node, cost)

  bool operator==(const PointConnection&) const = default;
};

struct PointNode {
  Int3 position{};
  bool Walkable = true;
  int GraphIndex = 0;
  std::vector<PointConnection> connections{};
  Ref<Object> gameObject{};
  FIELDS(PointNode, position, Walkable, GraphIndex, connections, gameObject)
};

struct GraphUpdate {
  Bounds bounds{};
  std::optional<bool> walkable{};  // for the nodes inside
  bool updatePhysics = false;      // also link all nodes whose straight connection crosses `bounds`
  FIELDS(GraphUpdate, bounds, walkable, updatePhysics)
};

class PolylinePointGraph : public Component {
 public:
  using Node = std::shared_ptr<PointNode>;
  using Progress = Action<float, const std::string&>;

  Ref<Object> openRoot, closeRoot;
  int graphIndex = 0;
  int precision = 100;  // this, `searchTag` and `mask` are only stored
  std::string searchTag;
  int mask = 0;
  FIELDS(PolylinePointGraph, openRoot, closeRoot, graphIndex, precision, searchTag, mask)

  // ScanInternal replaces all nodes. Those of the open lines come first.
  void ScanInternal(const Progress& report = {});

  int CountNodes() const;
  void GetNodes(const Action<Node>& action) const;
  Node AddNode(Int3 position);
  Node AddNode(Node node, Int3 position);
  void RelocateNodes(const Mat4& matrix);
  virtual bool IsValidConnection(const PointNode& a, const PointNode& b, float& dist) const;

  // UpdateArea does an update in one go, on the main thread.
  bool CanUpdateAsync(const GraphUpdate& update) const;
  void UpdateAreaInit(const GraphUpdate& update);
  void UpdateArea(const GraphUpdate& update);
  void UpdateAreaPost(const GraphUpdate& update);

  // The bytes are little-endian. DeserializeExtraInfo throws for too few bytes or a link to a node that does not exist,
  // and then changes nothing.
  std::string SerializeExtraInfo() const;
  void DeserializeExtraInfo(const std::string& bytes);
  void PostDeserialization();
  // DeserializeSettingsCompatibility reads settings of an older format, in which the roots are names that `find` looks
  // up.
  void DeserializeSettingsCompatibility(const std::string& bytes,
                                        const std::function<Object*(const std::string&)>& find);

 private:
  void AddLine(Object& line, bool closed, std::vector<std::vector<int>>& neighbours);
  void Relink(int from, int to);

  std::optional<std::vector<Node>> nodes;  // absent before the first scan; a saved graph may have null entries
};

}  // namespace game
