#include "engine/render/SolidShaders.h"

#include <fmt/format.h>

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/render/Lighting.h"
#include "engine/render/Shaders.h"

namespace engine {
namespace {

// A shader of its own for every number of lamps would take long to compile. Lamps that are missing shine black.
constexpr size_t kLampSteps[] = {0, 2, 4, SolidShaders::kMostLamps};

float Flickering(const SceneList::Lamp& lamp) {
  const double time = Clock::PreciseTime();
  return lamp.strength * (1 + lamp.flicker * float(0.6 * std::sin(time * 11) + 0.4 * std::sin(time * 17.3)));
}

float Outside(const Bounds& box, Vec3 point) {
  const Vec3 half = box.Size() / 2, way = point - box.Center();
  return Vec3{std::max(std::abs(way.x) - half.x, 0.0f), std::max(std::abs(way.y) - half.y, 0.0f),
              std::max(std::abs(way.z) - half.z, 0.0f)}
      .Length();
}

bool HasFog(const Bounds& box) {
  const Lighting& lighting = PerWorld<Lighting>();
  const Clearing& clearing = lighting.clearing;
  const Vec2 middle{box.Center().x, box.Center().z}, half{box.Size().x / 2, box.Size().z / 2};
  const auto outside = [](float way, float length) { return std::max(std::abs(way) + length, 0.0f); };
  const Vec2 farthest{outside(middle.x - clearing.middle.x, half.x - clearing.size.x / 2),
                      outside(middle.y - clearing.middle.y, half.y - clearing.size.y / 2)};
  return lighting.fog && farthest.Length() > clearing.fogStart;
}

}  // namespace

void SolidShaders::Begin(std::span<const SceneList::Lamp> lamps) {
  const float share = PerWorld<Lighting>().sky.lamps;
  lamps_.clear();
  for (const SceneList::Lamp& lamp : lamps) {
    const Vec3 at = lamp.position, light = Glow{lamp.colour, Flickering(lamp) * share}.Linear();
    lamps_.push_back({at, lamp.radius, {{at.x, at.y, at.z, 1 / lamp.radius}, {light.x, light.y, light.z, 0}}});
  }
  for (auto& [key, shader] : shaders_) shader.set = 0;
  current_ = nullptr;
  hasCompiled_ = false;
}

void SolidShaders::UseFor(const Bounds& box) {
  Vec4 values[kMostLamps * 2];
  size_t count = 0;
  uint32_t set = 0;
  for (size_t i = 0; i < lamps_.size(); ++i) {
    if (Outside(box, lamps_[i].position) >= lamps_[i].radius) continue;
    std::ranges::copy(lamps_[i].values, values + 2 * count++);
    set |= 1u << i;
  }
  Shader& shader = Choose({*std::ranges::lower_bound(kLampSteps, count), HasFog(box)});
  if (std::exchange(current_, &shader) != &shader) shader.program.Use();
  if (std::exchange(shader.set, set) != set) glUniform4fv(shader.lamps, GLsizei(shader.room * 2), &values[0].x);
}

// Choose compiles one shader a picture at most, so that no picture takes long. Until the right one is there, the one
// that can do everything serves.
SolidShaders::Shader& SolidShaders::Choose(Abilities wanted) {
  const Abilities all{wanted.first ? kMostLamps : 0, true};
  if (!shaders_.contains(all)) return Compile(all);
  const auto found = shaders_.find(wanted);
  if (found != shaders_.end()) return found->second;
  return hasCompiled_ ? shaders_.at(all) : Compile(wanted);
}

SolidShaders::Shader& SolidShaders::Compile(Abilities abilities) {
  using namespace shaders;
  hasCompiled_ = true;
  const auto [lamps, fog] = abilities;
  const std::string switches = fmt::format("#define LAMPS {}\n#define FOG {:d}\n#define SMOOTH_SHADOWS {:d}\n", lamps,
                                           fog, quality_.smoothShadows);
  const std::string vertex = Join({switches, kFrame, kSolidInputs, kSolidVertex});
  const std::string fragment = Join({switches, kFrame, kSolidFragment});
  return shaders_.try_emplace(abilities, vertex, fragment, lamps).first->second;
}

}  // namespace engine
