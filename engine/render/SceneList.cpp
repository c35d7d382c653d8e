#include "engine/render/SceneList.h"

#include <numeric>
#include <tuple>

namespace engine {
namespace {

Vec3 Abs(Vec3 v) {
  return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}

bool TakesPart(const SceneList::MeshEntry& entry, SceneList::Pass pass) {
  constexpr float kPavingHeight = 0.1f;  // metres; lower things are ground, and cast no shadow
  if (pass == SceneList::Pass::Shadow)
    return entry.look.castsShadow && entry.middle.y + entry.halfSize.y > kPavingHeight;
  return pass == SceneList::Pass::Colour || entry.look.silhouette[3] > 0;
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

void SceneList::AddMesh(const Mesh& mesh, const Mat4& placement, const MeshLook& look) {
  const Vec3 half = mesh.Box().Size() / 2;
  const Vec3 halfSize =
      Abs(placement.Column(0)) * half.x + Abs(placement.Column(1)) * half.y + Abs(placement.Column(2)) * half.z;
  if (halfSize == Vec3{}) return;  // empty, or hidden by a scale of 0

  Instance instance{.tint = look.tint};
  for (int i = 0; i < 12; ++i) instance.rows[i] = placement.m[i % 4 * 4 + i / 4];
  meshes_.push_back({&mesh, instance, placement.TransformPoint(mesh.Box().Center()), halfSize, look});
}

void SceneList::AddQuad(const std::array<Corner, 4>& corners, Paint paint, int order) {
  const Vec3 middle = (corners[0].position + corners[2].position) / 2;
  quads_.push_back({corners, paint, order, Dot(middle - eye_.Column(3), eye_.Column(2)), quads_.size()});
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
  const auto rank = [this](uint32_t index) {
    const Mesh& mesh = *meshes_[index].mesh;
    return std::tuple(-mesh.Box().max.y, mesh.Serial(), index);
  };
  meshOrder_.resize(meshes_.size());
  std::iota(meshOrder_.begin(), meshOrder_.end(), 0);
  std::sort(meshOrder_.begin(), meshOrder_.end(), [&](uint32_t a, uint32_t b) { return rank(a) < rank(b); });
  std::sort(quads_.begin(), quads_.end(), [](const Quad& a, const Quad& b) {
    return std::tuple(a.order, -a.distance, a.serial) < std::tuple(b.order, -b.distance, b.serial);
  });
}

void SceneList::Cull(const Frustum& frustum, Pass pass, std::vector<Instance>& instances,
                     std::vector<MeshBatch>& batches) const {
  batches.clear();
  for (const uint32_t index : meshOrder_) {
    const MeshEntry& entry = meshes_[index];
    if (!TakesPart(entry, pass) || !frustum.Touches(entry.middle, entry.halfSize)) continue;
    const Vec3 low = entry.middle - entry.halfSize, high = entry.middle + entry.halfSize;
    if (batches.empty() || batches.back().mesh != entry.mesh)
      batches.push_back({entry.mesh, instances.size(), 0, {low, high}});
    MeshBatch& batch = batches.back();
    ++batch.count;
    batch.box.Include(low);
    batch.box.Include(high);
    instances.push_back(entry.instance);
    if (pass == Pass::Silhouette) instances.back().tint = entry.look.silhouette;
  }
}

void SceneList::ChooseLamps(Vec3 focus, size_t most, std::vector<Lamp>& chosen) const {
  // A chosen lamp dims once it is less than this many metres nearer than the first one that is left out.
  constexpr float kHandOver = 3;
  const auto gap = [focus](const Lamp& lamp) { return Distance(lamp.position, focus) - lamp.radius; };
  chosen = lamps_;
  if (chosen.size() <= most) return;
  std::sort(chosen.begin(), chosen.end(), [&](const Lamp& a, const Lamp& b) { return gap(a) < gap(b); });
  const float firstLeftOut = gap(chosen[most]);
  chosen.resize(most);
  for (Lamp& lamp : chosen) lamp.strength *= Clamp01((firstLeftOut - gap(lamp)) / kHandOver);
}

}  // namespace engine
