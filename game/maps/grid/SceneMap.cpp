// How SceneMap turns the map file into cells and wall segments.
#include "game/maps/grid/SceneMap.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/scene/Scenes.h"
#include "game/bundles/LocalManager.h"

namespace game {
namespace {

// The limit keeps the int arithmetic in AddGrid from overflowing: 4096 * 4096 cells and 4096 *
// 1000 millimetres both fit.
constexpr int kLongestSide = 4096;
constexpr std::string_view kMirror = "_mirror";

SceneMap::IntLines ParseLines(const std::string& text) {
  return FromJson<SceneMap::IntLines>(ParseJson(text));
}

void Require(bool sound, std::string_view fault) {
  if (!sound) throw std::runtime_error(fmt::format("broken scene map: {}", fault));
}

}  // namespace

std::string SceneMap::LoadedMapPath() const {
  HOOK_AS("SceneMap.get_LoadedMapPath", &SceneMap::LoadedMapPath, this);
  // Scenes that play in one place share its map: "Motel2.0_Teach_3" has that of "Motel2.0".
  const std::string scene = Scenes::ActiveName();
  // A Motel scene without an underscore keeps its whole name, since find then gives npos and
  // substr takes everything.
  const bool isLesson = scene.starts_with("Motel");
  return "SceneMap/" + (isLesson ? scene.substr(0, scene.find('_')) : scene);
}

std::string SceneMap::SavedMapPath() {
  HOOK_AS("SceneMap.get_SavedMapPath", &SceneMap::SavedMapPath);
  std::string scene = Scenes::ActiveName();
  if (scene.ends_with(kMirror)) scene.resize(scene.size() - kMirror.size());
  return Files::Package().string() + "/AssetsPackage/Local/DataCenter/SceneMap/" + scene;
}

// The loader must be set before LoadSceneMap, which calls it. One that was set before the start is
// replaced here.
void SceneMap::OnStarted() {
  loader = [](const std::string& block, const std::string& path) {
    return scriptframe::LocalManager::Instance().LoadFile(block, path);
  };
  LoadSceneMap();
}

void SceneMap::LoadSceneMap() {
  HOOK(&SceneMap::LoadSceneMap, this);
  // Without this a missing file would leave the former scene's data for Analysis to build again.
  allData.reset();
  if (const auto text = loader(dataBlock, LoadedMapPath() + ".as.json"))
    allData = FromJson<AllGraphNodeData>(ParseJson(*text));
  Analysis();
}

// Rebuilds cells, transforms and segments from allData. The old ones must go first, because
// AddGrid takes the number of grids so far as the next map id.
void SceneMap::Analysis() {
  HOOK(&SceneMap::Analysis, this);
  allMap.clear();
  allMapTransform.clear();
  allSegment.clear();
  if (allData) {
    for (const GridGraphData& graph : allData->graphs) AddGrid(graph);
    for (const PolylinePointGraphData& set : allData->polylines) AddSegments(set);
  }
  // Raised last, so that listeners find the whole map, and also when there is no data.
  OnComplete.Raise();
}

// The map id is the grid's place in the file's list, not its `ID` field. The file may give fewer
// rows than the width, or short rows; the cells left over stay null.
void SceneMap::AddGrid(const GridGraphData& graph) {
  Require(std::min(graph.Width, graph.Depth) >= 0 && std::max(graph.Width, graph.Depth) <= kLongestSide,
          "a grid's size");
  const IntLines types = ParseLines(graph.NodesJson);
  Require(int(types.size()) <= graph.Width, "more rows than the grid is wide");

  const GraphTransform transform(graph);
  CellGrid grid{graph.Width, graph.Depth};
  grid.cells.resize(size_t(graph.Width) * graph.Depth);
  for (int x = 0; x < int(types.size()); ++x) {
    Require(int(types[x].size()) <= graph.Depth, "a row longer than the grid is deep");
    for (int z = 0; z < int(types[x].size()); ++z) {
      // Cells that follow each other along z lie side by side: with a depth of 10, cell (2, 3) is
      // at 23. CellGrid::At must use the same formula.
      const auto& cell = grid.cells[x * graph.Depth + z] = NewNode();
      // The size is this grid's own map id only because the grid is added after the loop.
      cell->SerializeNode(int(allMap.size()), x, z, types[x][z]);
      // Both positions are the cell's middle: cell (2, 3) gives (2.5, 0, 3.5) in graph space, or
      // 2500 and 3500 in thousandths. The fixed-point one is made from integers and not from the
      // float result.
      cell->SerializePosition(transform.ToWorld(Vec3{x + 0.5f, 0, z + 0.5f}),
                              Int3Extensions::ToTSVector(transform.ToWorld(Int3{x * 1000 + 500, 0, z * 1000 + 500})));
    }
  }
  // Both lists grow together, because one map id indexes both and HasMap looks only at allMap.
  allMapTransform.push_back(transform);
  allMap.push_back(std::move(grid));
}

// Turns each line into segments between neighbouring points. Four points give three segments if
// the line is open, and a fourth back to the start if it is closed.
void SceneMap::AddSegments(const PolylinePointGraphData& set) {
  const auto add = [&](const std::string& x, const std::string& y, const std::string& z, bool closed) {
    Lines lines;
    DeserializeLinesXYZ(ParseLines(x), ParseLines(y), ParseLines(z), set.precision, lines);
    for (const std::vector<FPVec3>& line : lines) {
      // Written as i + 1 because size() is unsigned, and size() - 1 would wrap round for an empty
      // line.
      for (size_t i = 0; i + 1 < line.size(); ++i) allSegment.push_back({line[i], line[i + 1]});
      if (closed && !line.empty()) allSegment.push_back({line.back(), line.front()});
    }
  };
  add(set.OpenLines_X_Json, set.OpenLines_Y_Json, set.OpenLines_Z_Json, false);
  add(set.CloseLines_X_Json, set.CloseLines_Y_Json, set.CloseLines_Z_Json, true);
}

// Joins the three coordinate lists into points: a stored 2500 with a precision of 1000 is 2.5 m.
// If the lists differ in their number of lines, the result is empty and nothing is thrown. Within
// a line Y sets the number of points, and surplus X or Z values are ignored.
void SceneMap::DeserializeLinesXYZ(const IntLines& lines_X, const IntLines& lines_Y, const IntLines& lines_Z,
                                   int precision, Lines& lines) {
  HOOK(&SceneMap::DeserializeLinesXYZ, this, lines_X, lines_Y, lines_Z, precision, lines);
  lines.clear();
  if (lines_X.size() != lines_Y.size() || lines_Z.size() != lines_Y.size()) return;
  for (size_t k = 0; k < lines_Y.size(); ++k) {
    // Checked inside the loop, so a set without lines may leave its precision at 0.
    Require(precision > 0, "lines without a precision");
    Require(std::min(lines_X[k].size(), lines_Z[k].size()) >= lines_Y[k].size(), "a line that lacks coordinates");
    std::vector<FPVec3>& line = lines.emplace_back();
    for (size_t m = 0; m < lines_Y[k].size(); ++m)
      line.push_back(FPVec3{lines_X[k][m], lines_Y[k][m], lines_Z[k][m]} / FP(precision));
  }
}

const bool kSceneMapConstants = script::Expose<&SceneMap::dataBlock>();
LIVE_FIELDS(SceneMap, OnComplete, loader, allMap, allMapTransform);

}  // namespace game
