// A navigation graph drawn as scene objects. Under either root, each child that has children is a line: it is the first
// point itself, and its children follow in order. Neighbours are linked both ways; under `closeRoot` also the two ends.
#pragma once

#include "game/maps/grid/Int3.h"

namespace game {

struct PointConnection {
  int node = 0;       // its place in the graph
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
  bool updatePhysics = false;      // link all whose straight way crosses it
  FIELDS(GraphUpdate, bounds, walkable, updatePhysics)
};

class PolylinePointGraph : public Component {
 public:
  using Node = std::shared_ptr<PointNode>;
  using Progress = Action<float, const std::string&>;

  Ref<Object> openRoot, closeRoot;
  int graphIndex = 0;
  int precision = 100;  // these three are only kept
  std::string searchTag;
  int mask = 0;
  FIELDS(PolylinePointGraph, openRoot, closeRoot, graphIndex, precision, searchTag, mask)

  // Replaces all nodes: the open lines first.
  void ScanInternal(const Progress& report = {});

  int CountNodes() const;
  void GetNodes(const Action<Node>& action) const;
  Node AddNode(Int3 position);
  void RelocateNodes(const Mat4& matrix);
  virtual bool IsValidConnection(const PointNode& a, const PointNode& b, float& dist) const;

  // An update is done in one go, on the main thread.
  bool CanUpdateAsync(const GraphUpdate& update) const;
  void UpdateAreaInit(const GraphUpdate& update);
  void UpdateArea(const GraphUpdate& update);
  void UpdateAreaPost(const GraphUpdate& update);

  // Little-endian. Reading throws for too few bytes or a link to nowhere, and changes nothing then.
  std::string SerializeExtraInfo() const;
  void DeserializeExtraInfo(const std::string& bytes);
  void PostDeserialization();
  // The settings as they were once saved; the roots by the names that `find` knows.
  void DeserializeSettingsCompatibility(const std::string& bytes,
                                        const std::function<Object*(const std::string&)>& find);

 private:
  void AddLine(Object& line, bool closed, std::vector<std::vector<int>>& neighbours);
  void Relink(int from, int to);

  std::optional<std::vector<Node>> nodes;  // none before the first scan; a saved graph may have empty places
};

}  // namespace game
