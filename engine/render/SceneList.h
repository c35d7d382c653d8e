// SceneList holds what the renderers want drawn in one frame. It needs no graphics card; SceneRenderer turns it into
// pixels.
#pragma once

#include <span>
#include <vector>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace engine {

// A Frustum is the part of the world that a projection shows.
class Frustum {
 public:
  explicit Frustum(const Mat4& worldToClip);
  bool Touches(Vec3 middle, Vec3 halfSize) const;

 private:
  Vec4 planes_[6];
};

struct MeshLook {
  PackedColour tint{255, 255, 255, 255};
  PackedColour silhouette{};  // no silhouette if this is clear
  bool castsShadow = true;
};

class SceneList {
 public:
  // An Instance is laid out as the shader takes it: the upper three rows of the matrix.
  struct Instance {
    float rows[12] = {};
    PackedColour tint{};
  };

  struct MeshEntry {
    const Mesh* mesh = nullptr;
    Instance instance{};
    Vec3 middle{};  // the middle of the instance's box in the world
    Vec3 halfSize{};
    MeshLook look{};
  };

  // A MeshBatch is a run of instances of one mesh that are drawn by one call.
  struct MeshBatch {
    const Mesh* mesh = nullptr;
    size_t first = 0;
    size_t count = 0;
    Bounds box{};  // around the instances, in the world
  };

  struct Lamp {
    Vec3 position{};
    Color colour{};
    float strength = 1;
    float radius = 10;
    float flicker = 0;
  };

  struct Corner {
    Vec3 position{};
    Vec2 uv{};
    PackedColour colour{};
  };

  struct Paint {
    const Material* material = nullptr;  // null: plain
    const Texture* texture = nullptr;    // null: white; a single channel is the opacity
    bool operator==(const Paint&) const = default;
  };

  struct Quad {
    std::array<Corner, 4> corners{};  // in order around the outline
    Paint paint{};
    int order = 0;
    float distance = 0;
    size_t serial = 0;
  };

  // Begin forgets the last frame. Renderers read the eye's placement to turn things towards it.
  void Begin(const Mat4& eye);
  const Mat4& Eye() const { return eye_; }

  void AddMesh(const Mesh& mesh, const Mat4& placement, const MeshLook& look);
  void AddLamp(const Lamp& lamp) { lamps_.push_back(lamp); }
  void AddQuad(const std::array<Corner, 4>& corners, Paint paint, int order);
  // `uv` is a part of the texture, counted from its top left corner. That corner is drawn at middle - right + up.
  void AddRectangle(Vec3 middle, Vec3 right, Vec3 up, Color colour, Paint paint, int order, Rect uv = {0, 0, 1, 1});

  // Sort brings equal meshes together, the tall ones first since they hide the flat ones. It sorts quads into the order
  // of drawing: by their `order`, then from far to near.
  void Sort();

  enum class Pass { Colour, Shadow, Silhouette };
  // Cull appends the instances that touch the frustum, and replaces `batches` by theirs.
  void Cull(const Frustum& frustum, Pass pass, std::vector<Instance>& instances, std::vector<MeshBatch>& batches) const;
  // ChooseLamps returns the lamps nearest to `focus`. A lamp that is about to lose its place to another is dimmed, so
  // that none goes out suddenly.
  void ChooseLamps(Vec3 focus, size_t most, std::vector<Lamp>& chosen) const;
  std::span<const Quad> Quads() const { return quads_; }

 private:
  Mat4 eye_;
  std::vector<MeshEntry> meshes_;
  std::vector<uint32_t> meshOrder_;
  std::vector<Lamp> lamps_;
  std::vector<Quad> quads_;
};

}  // namespace engine
