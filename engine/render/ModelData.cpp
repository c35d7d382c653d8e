#include "engine/render/ModelData.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/render/SceneList.h"

namespace engine {

std::shared_ptr<const ModelData> ModelData::Load(std::string_view name) {
  return Resources::Load<ModelData>("Models/" + std::string(name));
}

int ModelData::PartIndex(std::string_view name) const {
  const auto found = std::find_if(parts.begin(), parts.end(), [&](const ModelPart& part) { return part.name == name; });
  return found == parts.end() ? -1 : int(found - parts.begin());
}

const Mesh& ModelData::PartMesh(int index) const {
  if (parts.empty()) return WholeMesh();
  if (partMeshes_.empty()) {
    for (size_t i = 0; i <= parts.size(); ++i) partMeshes_.push_back(std::make_shared<Mesh>());
    for (const Solid& solid : solids) partMeshes_[PartIndex(solid.part) + 1]->Add(solid);
  }
  return *partMeshes_[index + 1];
}

const Mesh& ModelData::WholeMesh() const {
  if (wholeMesh_) return *wholeMesh_;
  std::vector<Mat4> frames(parts.size() + 1);  // the first is the model's own
  for (size_t i = 0; i < parts.size(); ++i) {
    const ModelPart& part = parts[i];
    frames[i + 1] = frames[PartIndex(part.in) + 1] * Mat4::Trs(part.at, Quat::Euler(part.turn), Vec3::One());
  }
  wholeMesh_ = std::make_shared<Mesh>();
  for (const Solid& solid : solids) wholeMesh_->Add(solid, frames[PartIndex(solid.part) + 1]);
  return *wholeMesh_;
}

void ModelData::SubmitFurnishings(SceneList& list, const Mat4& placement, Color tint, bool castsShadow) const {
  if (!pieces_) Gather(pieces_.emplace(), {}, 0);
  SubmitLamps(list, placement);
  for (const Piece& piece : *pieces_) {
    const Mat4 inWorld = placement * piece.placement;
    list.AddMesh(piece.data->WholeMesh(), inWorld, tint, castsShadow);
    piece.data->SubmitLamps(list, inWorld);
  }
}

void ModelData::Gather(std::vector<Piece>& pieces, const Mat4& placement, int depth) const {
  constexpr int kDeepest = 8;
  for (const ModelPlacement& entry : place) {
    const std::shared_ptr<const ModelData> data = Load(entry.model);
    if (!data) continue;
    if (depth == kDeepest) return Log::Error("the model \"{}\" is placed inside itself", entry.model);
    const Mat4 inside = placement * Mat4::Trs(entry.at, Quat::Euler({0, entry.turn, 0}), Vec3::One() * entry.size);
    pieces.push_back({data, inside});
    data->Gather(pieces, inside, depth + 1);
  }
}

void ModelData::SubmitLamps(SceneList& list, const Mat4& placement) const {
  for (size_t i = 0; i < lamps.size(); ++i) {
    const ModelLamp& lamp = lamps[i];
    if (i == lampColours_.size()) lampColours_.push_back(PaletteColour(lamp.colour));
    list.AddLamp({placement.TransformPoint(lamp.at), lampColours_[i], lamp.strength, lamp.radius, lamp.flicker});
  }
}

}  // namespace engine
