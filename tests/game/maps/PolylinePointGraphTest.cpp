#include "game/maps/scripted/PolylinePointGraph.h"

#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

class PolylineGraph : public WorldTest {
 protected:
  // The graph has an open corner, a lone object, the same corner closed, and a closed line of two points.
  PolylineGraph() {
    graph.openRoot = &holder.AddChild("open");
    graph.closeRoot = &holder.AddChild("closed");
    Draw(*graph.openRoot, {{0, 0, 0}, {3, 0, 0}, {3, 0, 4}});
    Draw(*graph.openRoot, {{50, 0, 0}});
    Draw(*graph.closeRoot, {{10, 0, 0}, {13, 0, 0}, {13, 0, 4}});
    Draw(*graph.closeRoot, {{20, 0, 20}, {21, 0, 20}});
    graph.ScanInternal();
  }

  static void Draw(Object& root, const std::vector<Vec3>& points) {
    Object& line = root.AddChild("line");
    line.SetPosition(points[0]);
    for (size_t i = 1; i < points.size(); ++i) line.AddChild("point").SetPosition(points[i]);
  }

  // Links returns each node's neighbours with their costs in metres; "!" marks a node that is shut.
  std::string Links() const {
    std::string text;
    graph.GetNodes([&](PolylinePointGraph::Node node) {
      text += node->Walkable ? "[" : "[!";
      for (const PointConnection& link : node->connections) text += fmt::format(" {}:{}", link.node, link.cost / 1000);
      text += "]";
    });
    return text;
  }

  Object& holder = Object::Create("graph");
  PolylinePointGraph& graph = holder.Add<PolylinePointGraph>();
};

TEST_F(PolylineGraph, LinksNeighboursClosesLinesAndTakesUpdates) {
  EXPECT_EQ(Links(), "[ 1:3][ 0:3 2:4][ 1:4][ 4:3 5:5][ 3:3 5:4][ 4:4 3:5][ 7:1][ 6:1]");
  graph.UpdateArea({.bounds = {{1.4f, -1, 1.9f}, {1.6f, 1, 2.1f}}, .updatePhysics = true});
  graph.UpdateArea({.bounds = {{20.5f, -1, 19}, {22, 1, 21}}, .walkable = false});
  EXPECT_EQ(Links(), "[ 1:3 2:5][ 0:3 2:4][ 1:4 0:5][ 4:3 5:5][ 3:3 5:4][ 4:4 3:5][ 7:1][! 6:1]");
}

TEST_F(PolylineGraph, ComesBackFromItsBytesAndRefusesBrokenOnes) {
  const std::string links = Links(), saved = graph.SerializeExtraInfo(), absent(4, '\xff');
  graph.DeserializeExtraInfo(absent);
  EXPECT_EQ(graph.SerializeExtraInfo(), absent);
  graph.DeserializeExtraInfo(saved);
  EXPECT_EQ(Links(), links);

  std::string astray = saved;
  astray[saved.size() - 8] = 8;
  for (const std::string& broken : {saved.substr(0, saved.size() - 1), astray})
    EXPECT_ANY_THROW(graph.DeserializeExtraInfo(broken));
  EXPECT_EQ(Links(), links);
}

}  // namespace
}  // namespace game
