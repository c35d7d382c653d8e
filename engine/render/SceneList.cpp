#include "engine/render/SceneList.h"

#include <numeric>

namespace engine {
namespace {

Vec3 Abs(Vec3 v) {
  return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}

}  // namespace

Frustum::Frustum(const Mat4& worldToClip) {
  const float* m = worldToClip.m;
  for (int i = 0; i < 6; ++i) {
    const int row = i / 2;
    const float sign = i % 2 ? -1 : 1;
    planes_[i] = {m[3] + sign * m[row], m[7] + sign * m[4 + row], m[11] + sign * m[8 + row],
                  m[15] + sign * m[12 + row]};
  }
}

bool Frustum::Touches(Vec3 middle, Vec3 halfSize) const {
  return std::all_of(std::begin(planes_), std::end(planes_), [&](Vec4 plane) {
    const Vec3 normal{plane.x, plane.y, plane.z};
    return Dot(normal, middle) + Dot(Abs(normal), halfSize) + plane.w >= 0;
  });
}

void SceneList::Begin(const Mat4& eye) {
  eye_ = eye;
  meshes_.clear();
  lamps_.clear();
  quads_.clear();
}

void SceneList::AddMesh(const Mesh& mesh, const Mat4& placement, Color tint, bool castsShadow) {
  const Vec3 half = mesh.Box().Size() / 2;
  const Vec3 halfSize =
      Abs(placement.Column(0)) * half.x + Abs(placement.Column(1)) * half.y + Abs(placement.Column(2)) * half.z;
  if (halfSize == Vec3{}) return;  // empty, or hidden by a scale of 0

  Instance instance{.tint = Pack(tint)};
  for (int i = 0; i < 12; ++i) instance.rows[i] = placement.m[i % 4 * 4 + i / 4];
  meshes_.push_back({&mesh, instance, placement.TransformPoint(mesh.Box().Center()), halfSize, castsShadow});
}

void SceneList::AddQuad(const std::array<Corner, 4>& corners, Paint paint, int order) {
  const Vec3 middle = (corners[0].position + corners[2].position) / 2;
  quads_.push_back({corners, paint, order, Dot(middle - eye_.Column(3), eye_.Column(2))});
}

void SceneList::AddRectangle(Vec3 middle, Vec3 right, Vec3 up, Color colour, Paint paint, int order, Rect uv) {
  const PackedColour packed = Pack(paint.material ? colour * paint.material->colour : colour);
  const Vec2 from = uv.Min(), to = uv.Max();
  AddQuad({{{middle - right + up, from, packed},
            {middle + right + up, {to.x, from.y}, packed},
            {middle + right - up, to, packed},
            {middle - right - up, {from.x, to.y}, packed}}},
          paint, order);
}

void SceneList::Sort() {
  meshOrder_.resize(meshes_.size());
  std::iota(meshOrder_.begin(), meshOrder_.end(), 0);
  std::sort(meshOrder_.begin(), meshOrder_.end(), [this](uint32_t a, uint32_t b) {
    return std::pair(meshes_[a].mesh->Serial(), a) < std::pair(meshes_[b].mesh->Serial(), b);
  });
  std::stable_sort(quads_.begin(), quads_.end(), [](const Quad& a, const Quad& b) {
    return a.order != b.order ? a.order < b.order : a.distance > b.distance;
  });
}

std::vector<SceneList::MeshBatch> SceneList::Cull(const Frustum& frustum, Pass pass,
                                                  std::vector<Instance>& instances) const {
  std::vector<MeshBatch> batches;
  for (const uint32_t index : meshOrder_) {
    const MeshEntry& entry = meshes_[index];
    if (pass == Pass::Shadow && !entry.castsShadow) continue;
    if (!frustum.Touches(entry.middle, entry.halfSize)) continue;
    if (batches.empty() || batches.back().mesh != entry.mesh) batches.push_back({entry.mesh, instances.size(), 0});
    ++batches.back().count;
    instances.push_back(entry.instance);
  }
  return batches;
}

std::vector<SceneList::Lamp> SceneList::ChooseLamps(const Frustum& frustum, Vec3 focus, size_t most) const {
  std::vector<Lamp> chosen = lamps_;
  std::erase_if(chosen, [&](const Lamp& lamp) { return !frustum.Touches(lamp.position, Vec3::One() * lamp.radius); });
  const auto gap = [focus](const Lamp& lamp) { return Distance(lamp.position, focus) - lamp.radius; };
  std::stable_sort(chosen.begin(), chosen.end(), [&](const Lamp& a, const Lamp& b) { return gap(a) < gap(b); });
  chosen.resize(std::min(chosen.size(), most));
  return chosen;
}

}  // namespace engine
