#include "engine/render/Scenery.h"

#include "engine/render/SceneList.h"
#include "engine/scene/TypeTable.h"

namespace engine {

void Scenery::Add(std::string_view model, Vec3 at, float turn, float size) {
  const Piece piece{ModelData::Load(model), Mat4::Trs(at, Quat::Euler({0, turn, 0}), Vec3::One() * size)};
  if (!piece.data) return;
  SquareToChange(at).pieces.push_back(piece);
  const auto& solids = piece.data->solids;
  const bool hasHalos = std::any_of(solids.begin(), solids.end(), [](const Solid& solid) { return solid.halo > 0; });
  if (hasHalos || !piece.data->lamps.empty() || !piece.data->place.empty()) furnished_.push_back(piece);
}

void Scenery::Add(Solid solid) {
  Square& place = SquareToChange(solid.at);
  place.ground.push_back(std::move(solid));
}

Scenery::Square& Scenery::SquareToChange(Vec3 at) {
  Square& found = squares_[{int(std::floor(at.z / square)), int(std::floor(at.x / square))}];
  found.piecesMesh.reset();
  return found;
}

// Merge puts the highest ground first, because the camera looks down: hidden pixels need no light worked out.
void Scenery::Square::Merge() {
  size_t vertices = 0, indices = 0;
  for (const Piece& piece : pieces) {
    vertices += piece.data->WholeMesh().Vertices().size();
    indices += piece.data->WholeMesh().Indices().size();
  }
  piecesMesh = std::make_unique<Mesh>();
  piecesMesh->Reserve(vertices, indices);
  for (const Piece& piece : pieces) piecesMesh->Add(piece.data->WholeMesh(), piece.placement);
  groundMesh = std::make_unique<Mesh>();
  std::stable_sort(ground.begin(), ground.end(), [](const Solid& a, const Solid& b) { return a.at.y > b.at.y; });
  for (const Solid& solid : ground) groundMesh->Add(solid);
}

void Scenery::Submit(SceneList& list) {
  const MeshLook standing{.tint = Pack(colour)};
  const MeshLook lying{.tint = standing.tint, .castsShadow = false};
  for (auto& [place, each] : squares_) {
    if (!each.piecesMesh) each.Merge();
    list.AddMesh(*each.piecesMesh, {}, standing);
    list.AddMesh(*each.groundMesh, {}, lying);
  }
  for (const Piece& piece : furnished_) piece.data->SubmitFurnishings(list, piece.placement, standing);
}

TYPES(Scenery);

}  // namespace engine
