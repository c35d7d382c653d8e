// A DrawList is a frame of the canvas as triangles in screen pixels, cut into as few batches as textures and masks
// allow.
#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/ui/Geometry.h"

namespace engine {
class Texture;
}

namespace engine::ui {

using Rgba8 = std::array<uint8_t, 4>;  // The colours are multiplied by alpha.

// Everything is drawn as a textured, rounded box with an edge; the shader works out the outline from `local`.
struct Vertex {
  Vec2 position{};
  Vec2 uv{};
  Vec2 local{};  // From the middle of the box.
  Vec2 halfSize{1, 1};
  float radius = 0;
  float edgeWidth = 0;
  Rgba8 fill{};
  Rgba8 edge{};
};

struct Clip {
  Area area{{-16384, -16384}, {16384, 16384}};
  float radius = 0;
  float fade = 0;  // Height of the band above the lower edge in which things fade out.

  bool operator==(const Clip&) const = default;
};

struct Batch {
  std::shared_ptr<const Texture> texture{};  // None: plain fill, without outline or clip.
  bool straightAlpha = false;                // The texture's colours are not yet multiplied by its alpha.
  Clip clip{};
  size_t firstQuad = 0;
  size_t quads = 0;
};

struct DrawList {
  std::vector<Vertex> vertices{};  // Four to a quad, round its outline.
  std::vector<Batch> batches{};
  std::vector<std::function<void()>> preparations{};  // Passes into textures that the batches show.

  size_t Quads() const { return vertices.size() / 4; }

  void Add(const Vertex* quad, const std::shared_ptr<const Texture>& texture, bool straightAlpha, const Clip& clip) {
    if (batches.empty() || batches.back().texture != texture || batches.back().clip != clip) {
      batches.push_back({texture, straightAlpha, clip, Quads(), 0});
    }
    ++batches.back().quads;
    vertices.insert(vertices.end(), quad, quad + 4);
  }
};

}  // namespace engine::ui
