/*
 * Builds a navigation graph from scene lines, updates it, and converts it to and from bytes. A
 * scan first has AddLine create the nodes and note each one's neighbours by index, and then Relink
 * turns those notes into one-way links. UpdateArea uses Relink as well, so IsValidConnection
 * decides about links in both cases. Links are indexes into `nodes`, so the order of that list
 * must not change while links exist.
 */
#include "game/maps/scripted/PolylinePointGraph.h"

#include "engine/core/Bytes.h"

namespace game {
namespace {

// This marks an absent list when it stands for the count, and a null entry when it stands before a
// node.
constexpr int kNoNodes = -1;
constexpr int kNodesBetweenReports = 256;

// GraphBytes is a cursor that owns no bytes, so the string it was given must outlive it. Each read
// moves it forward.
class GraphBytes {
 public:
  explicit GraphBytes(std::string_view bytes) : left_(bytes) {}

  std::string_view Take(size_t count) {
    if (count > left_.size()) throw std::runtime_error("the saved graph is cut short");
    // The exchange stores the remainder in `left_` and returns the old view, which is then cut to
    // the bytes taken.
    return std::exchange(left_, left_.substr(count)).substr(0, count);
  }
  int Int() { return int(ReadUint32(Take(4))); }
  std::string Text() { return std::string(Take(ReadUint32(Take(4)))); }

 private:
  std::string_view left_;
};

PointNode ReadPointNode(GraphBytes& from, int nodeCount) {
  // Braces evaluate their reads from left to right, which keeps x, y and z in saved order. The
  // same holds for a link's node and cost below.
  PointNode node{.position = {from.Int(), from.Int(), from.Int()}};
  node.Walkable = from.Int() != 0;
  for (int links = from.Int(); links > 0; --links) {
    node.connections.push_back({from.Int(), uint32_t(from.Int())});
    // The check uses the total count because a link may lead to a node that has not been read yet.
    if (const int other = node.connections.back().node; other < 0 || other >= nodeCount)
      throw std::runtime_error("the saved graph has a link to nowhere");
  }
  return node;
}

bool WayCrosses(Vec3 from, Vec3 to, const Bounds& bounds) {
  if (bounds.Contains(from)) return true;
  // Equal points have no direction to normalise. The hit is sought along a ray, so one beyond `to`
  // must be dropped: at 7 metres it does not count for points 5 metres apart.
  const std::optional<float> hit = from == to ? std::nullopt : bounds.Hit({from, (to - from).Normalized()});
  return hit && *hit <= (to - from).Length();
}

}  // namespace

void PolylinePointGraph::ScanInternal(const Progress& report) {
  HOOK(&PolylinePointGraph::ScanInternal, this, report);
  if (report) report(0, "Searching for scene objects");
  nodes.emplace();
  std::vector<std::vector<int>> neighbours;
  for (const bool closed : {false, true})
    if (const Object* root = (closed ? closeRoot : openRoot).Get())
      for (Object* line : root->Children()) AddLine(*line, closed, neighbours);

  // Linking waits until all nodes exist, because a neighbour's index may be higher than the node's
  // own. `neighbours` runs parallel to `nodes`.
  for (int i = 0; i < CountNodes(); ++i) {
    if (report && i % kNodesBetweenReports == 0)
      report(0.15f + 0.85f * float(i) / float(CountNodes()), "Connecting nodes");
    for (const int other : neighbours[i]) Relink(i, other);
  }
}

// A line with three children that starts at node 10 fills nodes 10 to 13, the first being the line
// object itself. If closed, 10 also gets 13 and 13 gets 10. With just two points the same
// neighbour is noted twice, but Relink adds one link.
void PolylinePointGraph::AddLine(Object& line, bool closed, std::vector<std::vector<int>>& neighbours) {
  if (line.ChildCount() == 0) return;
  const int first = CountNodes(), last = first + line.ChildCount();
  for (int i = first; i <= last; ++i) {
    Object& point = i == first ? line : line.Child(i - first - 1);
    AddNode(Int3::FromMetres(point.Position()))->gameObject = &point;
    std::vector<int>& own = neighbours.emplace_back();
    if (i > first) own.push_back(i - 1);
    if (i < last) own.push_back(i + 1);
    if (closed && (i == first || i == last)) own.push_back(first + last - i);
  }
}

// Relink makes or removes the link in one direction, as IsValidConnection says.
void PolylinePointGraph::Relink(int from, int to) {
  std::vector<PointConnection>& links = (*nodes)[from]->connections;
  const auto link = std::ranges::find(links, to, &PointConnection::node);
  float metres = 0;
  const bool valid = IsValidConnection(*(*nodes)[from], *(*nodes)[to], metres);
  // A distance of 2.5 metres costs 2500. A link that already exists keeps its old cost, even if
  // the nodes have moved.
  if (valid && link == links.end())
    links.push_back({to, uint32_t(RoundToInt(metres * 1000))});
  else if (!valid && link != links.end())
    links.erase(link);
}

int PolylinePointGraph::CountNodes() const {
  HOOK(&PolylinePointGraph::CountNodes, this);
  return nodes ? int(nodes->size()) : 0;
}

// Null entries are skipped. The count is read anew each time, so nodes that the action adds are
// visited too.
void PolylinePointGraph::GetNodes(const Action<Node>& action) const {
  HOOK(&PolylinePointGraph::GetNodes, this, action);
  for (int i = 0; i < CountNodes(); ++i)
    if (const Node node = (*nodes)[i]) action(node);
}

PolylinePointGraph::Node PolylinePointGraph::AddNode(Int3 position) {
  HOOK(script::overload<Node(Int3)>(&PolylinePointGraph::AddNode), this, position);
  return AddNode(std::make_shared<PointNode>(), position);
}

// Position, graph index and walkability of the given node are overwritten, while its connections
// stay. Adding also works before the first scan.
PolylinePointGraph::Node PolylinePointGraph::AddNode(Node node, Int3 position) {
  HOOK(script::overload<Node(Node, Int3)>(&PolylinePointGraph::AddNode), this, node, position);
  if (!nodes) nodes.emplace();
  node->position = position;
  node->GraphIndex = graphIndex;
  node->Walkable = true;
  return nodes->emplace_back(std::move(node));
}

// Only positions change; the link costs stay as they were.
void PolylinePointGraph::RelocateNodes(const Mat4& matrix) {
  HOOK(&PolylinePointGraph::RelocateNodes, this, matrix);
  GetNodes([&](Node node) { node->position = Int3::FromMetres(matrix.TransformPoint(node->position.ToMetres())); });
}

// Every pair is accepted here, and `dist` receives the metres from which Relink derives the cost.
// An override that returns false makes Relink remove the link.
bool PolylinePointGraph::IsValidConnection(const PointNode& a, const PointNode& b, float& dist) const {
  HOOK(&PolylinePointGraph::IsValidConnection, this, a, b, dist);
  dist = (a.position - b.position).ToMetres().Length();
  return true;
}

bool PolylinePointGraph::CanUpdateAsync(const GraphUpdate& update) const {
  HOOK(&PolylinePointGraph::CanUpdateAsync, this, update);
  return false;
}

void PolylinePointGraph::UpdateAreaInit(const GraphUpdate& update) {
  HOOK(&PolylinePointGraph::UpdateAreaInit, this, update);
}

void PolylinePointGraph::UpdateArea(const GraphUpdate& update) {
  HOOK(&PolylinePointGraph::UpdateArea, this, update);
  for (int i = 0; i < CountNodes(); ++i) {
    const Node node = (*nodes)[i];
    if (!node) continue;
    if (update.walkable && update.bounds.Contains(node->position.ToMetres())) node->Walkable = *update.walkable;
    // Both orders of a pair come up, since Relink handles one direction. The work grows with the
    // square of the count: 100 nodes mean 9900 pairs.
    for (int j = 0; update.updatePhysics && j < CountNodes(); ++j)
      if (const Node& other = (*nodes)[j];
          other && j != i && WayCrosses(node->position.ToMetres(), other->position.ToMetres(), update.bounds))
        Relink(i, j);
  }
}

void PolylinePointGraph::UpdateAreaPost(const GraphUpdate& update) {
  HOOK(&PolylinePointGraph::UpdateAreaPost, this, update);
}

std::string PolylinePointGraph::SerializeExtraInfo() const {
  HOOK(&PolylinePointGraph::SerializeExtraInfo, this);
  std::string bytes;
  // Each number takes four bytes, and -1 survives the conversion to unsigned and back. The order
  // written here must match ReadPointNode.
  const auto write = [&](auto... numbers) { (AppendUint32(bytes, uint32_t(numbers)), ...); };
  write(nodes ? CountNodes() : kNoNodes);
  for (int i = 0; i < CountNodes(); ++i) {
    const Node& node = (*nodes)[i];
    write(node ? 0 : kNoNodes);
    if (!node) continue;
    write(node->position.x, node->position.y, node->position.z, node->Walkable, node->connections.size());
    for (const PointConnection& link : node->connections) write(link.node, link.cost);
  }
  return bytes;
}

void PolylinePointGraph::DeserializeExtraInfo(const std::string& bytes) {
  HOOK(&PolylinePointGraph::DeserializeExtraInfo, this, bytes);
  GraphBytes from(bytes);
  const int count = from.Int();
  if (count == kNoNodes) return nodes.reset();
  // Nodes gather in a local list, so an exception leaves the present graph alone.
  std::vector<Node> read;
  while (int(read.size()) < count)
    read.push_back(from.Int() == kNoNodes ? nullptr : std::make_shared<PointNode>(ReadPointNode(from, count)));
  nodes = std::move(read);
  // The graph index is not in the bytes, so it is taken from the component.
  GetNodes([this](Node node) { node->GraphIndex = graphIndex; });
}

void PolylinePointGraph::PostDeserialization() {
  HOOK(&PolylinePointGraph::PostDeserialization, this);
}

void PolylinePointGraph::DeserializeSettingsCompatibility(const std::string& bytes,
                                                          const std::function<Object*(const std::string&)>& find) {
  HOOK(&PolylinePointGraph::DeserializeSettingsCompatibility, this, bytes, find);
  // The reads must keep this order, and skipped bytes must be taken too, or `mask` would start at
  // the wrong byte. Fields are set as they are read, so those before a cut stay changed.
  GraphBytes from(bytes);
  openRoot = find(from.Text());
  closeRoot = find(from.Text());
  searchTag = from.Text();
  from.Take(1);  // two switches that no longer exist
  mask = from.Int();
  from.Take(1);
}

LIVE_FIELDS(PolylinePointGraph, nodes);
TYPES(PolylinePointGraph, PointNode, PointConnection, GraphUpdate);

}  // namespace game
