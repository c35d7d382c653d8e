// A Mesh is solids merged into one list of triangles, which goes to the graphics card when it is first drawn.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/render/Solid.h"

namespace engine {

using PackedColour = std::array<uint8_t, 4>;
PackedColour Pack(Color colour);

class Mesh {
 public:
  struct Vertex {
    Vec3 position{};
    std::array<int8_t, 4> normal{};
    PackedColour day{};  // the fourth byte tells whether the solid glows
    PackedColour night{};
  };

  Mesh();
  ~Mesh();

  void Reserve(size_t vertices, size_t indices);
  // `frame` is where the solid's part stands in the mesh. Add nothing after the first Bind.
  void Add(const Solid& solid, const Mat4& frame = {});
  void Add(const Mesh& other, const Mat4& frame);  // `frame` must scale evenly

  // Seen from outside, the corners of a triangle run clockwise.
  const std::vector<Vertex>& Vertices() const { return vertices_; }
  const std::vector<uint32_t>& Indices() const { return indices_; }
  const Bounds& Box() const { return box_; }
  // Meshes are drawn in the order of their serial numbers, so that a picture is the same in every run.
  uint32_t Serial() const { return serial_; }

  // Bind makes the mesh the source of the shader inputs 0 to 3; inputs 4 to 7 wait to be pointed at instances. It needs
  // a context.
  void Bind() const;

 private:
  struct OnCard;

  void Upload() const;

  std::vector<Vertex> vertices_;
  std::vector<uint32_t> indices_;
  Bounds box_;
  uint32_t serial_;
  mutable std::unique_ptr<OnCard> onCard_;
};

}  // namespace engine
