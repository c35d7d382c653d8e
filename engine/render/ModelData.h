// ModelData is a file of content/Models: solids grouped into parts, lamps, and other models placed in it.
// Its meshes are built when they are first asked for, so a world that is never drawn pays nothing for them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/render/Halo.h"
#include "engine/render/Mesh.h"

namespace engine {

class SceneList;
struct MeshLook;

struct ModelPart {
  std::string name{};
  std::string in{};  // the name of an earlier part
  Vec3 at{};
  Vec3 turn{};
  FIELDS(ModelPart, name, in, at, turn)
};

struct ModelLamp {
  Vec3 at{};
  std::string colour = "#FFFFFF";
  float strength = 1;
  float radius = 10;
  float flicker = 0;  // a share of the strength
  FIELDS(ModelLamp, at, colour, strength, radius, flicker)
};

struct ModelPlacement {
  std::string model{};
  Vec3 at{};
  float turn = 0;
  float size = 1;
  FIELDS(ModelPlacement, model, at, turn, size)
};

class ModelData {
 public:
  std::vector<ModelPart> parts;
  std::vector<Solid> solids;
  std::vector<ModelLamp> lamps;
  std::vector<ModelPlacement> place;
  FIELDS(ModelData, parts, solids, lamps, place)

  // Load takes a name below content/Models, such as "figures/dog". It returns null, with a warning, if there is no such
  // file.
  static std::shared_ptr<const ModelData> Load(std::string_view name);

  int PartIndex(std::string_view name) const;  // -1 for none

  // PartMesh returns the solids of one part around its pivot; for -1, those that belong to no part.
  const Mesh& PartMesh(int index) const;
  // WholeMesh returns all solids, with the parts at rest.
  const Mesh& WholeMesh() const;

  // SubmitFurnishings adds the lamps, the halos and the placed models. The latter are drawn whole.
  void SubmitFurnishings(SceneList& list, const Mat4& placement, const MeshLook& look) const;

 private:
  struct Piece {
    std::shared_ptr<const ModelData> data{};
    Mat4 placement{};
  };

  struct Lights {
    std::vector<Color> lampColours{};
    std::vector<Halo> halos{};
  };

  Lights FindLights() const;
  void Gather(std::vector<Piece>& pieces, const Mat4& placement, int depth) const;
  Mat4 RestOf(int part) const;
  void SubmitLights(SceneList& list, const Mat4& placement) const;

  mutable std::vector<std::shared_ptr<Mesh>> partMeshes_;
  mutable std::shared_ptr<Mesh> wholeMesh_;
  mutable std::optional<std::vector<Piece>> pieces_;
  mutable std::optional<Lights> lights_;
};

}  // namespace engine
