// Scenery is everything of a place that never moves, merged into a few meshes for each square of ground: ten thousand
// pieces cost some dozen draw calls and no work in a frame. Positions are the world's; the object's own placement is
// ignored.
//
//   scenery.Add("road/pine-1", {12, 0, 30}, turn, size);
//   scenery.Add(Solid{.shape = SolidShape::plane, .at = {12, 0.04f, 3}, .colour = "asphalt"});
#pragma once

#include <map>

#include "engine/render/ModelData.h"
#include "engine/render/Renderer.h"

namespace engine {

class Scenery : public Renderer {
 public:
  float square = 8;  // metres; smaller ones are culled more closely, larger ones need fewer calls
  FIELDS(Scenery, square)

  // This adds a model with its parts at rest, together with its lamps, its halos and the models placed in it.
  void Add(std::string_view model, Vec3 at, float turn = 0, float size = 1);
  // This adds a piece of ground, which casts no shadow.
  void Add(Solid solid);

  // Submit makes the meshes when they are first drawn, so a world that is never drawn pays nothing for them.
  void Submit(SceneList& list) override;

 private:
  struct Piece {
    std::shared_ptr<const ModelData> data{};
    Mat4 placement{};
  };

  struct Square {
    std::vector<Piece> pieces{};
    std::vector<Solid> ground{};
    std::unique_ptr<Mesh> piecesMesh{}, groundMesh{};

    void Merge();
  };

  Square& SquareToChange(Vec3 at);

  std::map<std::pair<int, int>, Square> squares_;
  std::vector<Piece> furnished_;
};

}  // namespace engine
