#include "engine/render/ModelData.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/render/SceneList.h"

namespace engine {
namespace {

// HighestFirst sorts the solids for a camera that looks down: what is drawn first hides what lies under it, and hidden
// pixels need no light worked out.
std::vector<const Solid*> HighestFirst(const std::vector<Solid>& solids) {
  std::vector<const Solid*> sorted;
  for (const Solid& solid : solids) sorted.push_back(&solid);
  std::stable_sort(sorted.begin(), sorted.end(), [](const Solid* a, const Solid* b) { return a->at.y > b->at.y; });
  return sorted;
}

}  // namespace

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
    for (const Solid* solid : HighestFirst(solids)) partMeshes_[PartIndex(solid->part) + 1]->Add(*solid);
  }
  return *partMeshes_[index + 1];
}

const Mesh& ModelData::WholeMesh() const {
  if (wholeMesh_) return *wholeMesh_;
  wholeMesh_ = std::make_shared<Mesh>();
  for (const Solid* solid : HighestFirst(solids)) wholeMesh_->Add(*solid, RestOf(PartIndex(solid->part)));
  return *wholeMesh_;
}

void ModelData::SubmitFurnishings(SceneList& list, const Mat4& placement, const MeshLook& look) const {
  if (!pieces_) Gather(pieces_.emplace(), {}, 0);
  SubmitLights(list, placement);
  for (const Piece& piece : *pieces_) {
    const Mat4 inWorld = placement * piece.placement;
    list.AddMesh(piece.data->WholeMesh(), inWorld, look);
    piece.data->SubmitLights(list, inWorld);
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

// RestOf returns where a part stands in the model while nothing moves it.
Mat4 ModelData::RestOf(int part) const {
  if (part < 0) return {};
  const Mat4 own = Mat4::Trs(parts[part].at, Quat::Euler(parts[part].turn), Vec3::One());
  const int holder = PartIndex(parts[part].in);
  return holder < part ? RestOf(holder) * own : own;
}

ModelData::Lights ModelData::FindLights() const {
  Lights lights;
  for (const ModelLamp& lamp : lamps) lights.lampColours.push_back(PaletteColour(lamp.colour));
  for (const Solid& solid : solids) {
    if (solid.halo <= 0) continue;
    lights.halos.push_back({RestOf(PartIndex(solid.part)).TransformPoint(solid.at), solid.halo,
                            PaletteColour(solid.night.empty() ? solid.colour : solid.night)});
  }
  return lights;
}

void ModelData::SubmitLights(SceneList& list, const Mat4& placement) const {
  if (!lights_) lights_ = FindLights();
  for (size_t i = 0; i < lamps.size(); ++i) {
    const ModelLamp& lamp = lamps[i];
    list.AddLamp(
        {placement.TransformPoint(lamp.at), lights_->lampColours[i], lamp.strength, lamp.radius, lamp.flicker});
  }
  for (const Halo& halo : lights_->halos) halo.Submit(list, placement);
}

}  // namespace engine
