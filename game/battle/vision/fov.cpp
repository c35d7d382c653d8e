/*
 * Marks the grid cells that walls cover, recasts the sight when the target changes cell, and draws
 * the result as a veil. OnEnabled has to come first, because it sets the origin and steps that
 * CellOf and MiddleOf use, and builds the rays and the picture. From then on updateFOVMask derives
 * `_visionMaskGrids` from `_blockGrid`, and Submit has that mask painted into the veil's texture.
 * `centre_` links the two: while it is empty nothing is drawn, and resetting it makes the next
 * update work again.
 */
#include "game/battle/vision/fov.h"

#include "engine/render/Lighting.h"
#include "engine/render/Model.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

namespace game {
namespace {

// Objects on this layer are switched off like the blocking ones, but leave no blocking cells
// unless `_blockLayer` lists the layer too.
constexpr const char* kCommonBlockLayer = "ComBlock";
constexpr uint8_t kSeenCell = 255;
constexpr double kDriftSpeed = 0.35, kDriftRound = 100 * double(kPi);  // whole turns, so that the veil never jumps

Vec2 OnTheGround(Vec3 point) {
  return {point.x, point.z};
}

// The box is measured in the model's own space and then placed. The lengths of the matrix columns
// carry the scale: a half width of 1.5 under a column of length 2 gives an extent of 3. An object
// without any geometry has no footprint.
std::optional<ObbBox2> FootprintOf(const Object& object) {
  const Model* model = object.Get<Model>();
  if (!model || (!model->Data() && model->solids.empty())) return std::nullopt;
  Mesh mesh;
  if (model->Data()) mesh.Add(model->Data()->WholeMesh(), {});
  for (const Solid& solid : model->solids) mesh.Add(solid);
  const Mat4& placement = object.WorldMatrix();
  const Vec3 half = mesh.Box().Size() / 2, right = placement.Column(0), ahead = placement.Column(2);
  return ObbBox2{OnTheGround(placement.TransformPoint(mesh.Box().Center())),
                 OnTheGround(right).Normalized(),
                 OnTheGround(ahead).Normalized(),
                 {right.Length() * half.x, ahead.Length() * half.z}};
}

// ReachAlong returns half the length of the box's shadow on an axis.
float ReachAlong(const ObbBox2& box, Vec2 axis) {
  // The axis must have length 1. A box with extents 2 and 1, turned by 45 degrees, reaches 2 *
  // 0.71 + 1 * 0.71, about 2.1, along x.
  return box._extent.x * std::abs(Dot(box._axisX, axis)) + box._extent.y * std::abs(Dot(box._axisZ, axis));
}

int WindowStart(int middle, int window, int grid) {
  // The window is centred on `middle` but kept inside the grid: with a window of 64 on a grid of
  // 256, middle 10 starts at 0 and middle 250 at 192. The inner max keeps the upper limit from
  // going below 0 when the window is larger than the grid.
  return std::clamp(middle - window / 2, 0, std::max(grid - window, 0));
}

}  // namespace

void fov::InitTarget(Object* target) {
  HOOK(&fov::InitTarget, this, target);
  _targetTransform = target;
  // Before OnEnabled this does nothing, as there are no rays yet; a later update then picks the
  // target up.
  updateFOVMask();
}

void fov::InitScale(Vec2 scale) {
  HOOK(&fov::InitScale, this, scale);
  // Submit takes the y scale as the veil's depth along the ground, so z plays no part.
  Owner().SetLocalScale({scale.x, scale.y, 1});
}

// OnEnabled keeps the walls of an earlier time, because their objects are switched off by now.
void fov::OnEnabled() {
  HOOK_OVER(&fov::OnEnabled, Renderer::OnEnabled, this);
  PaintedRenderer::OnEnabled();
  const Bounds bounds =
      _boundCollider ? _boundCollider->WorldBounds() : Bounds{{}, {float(_gridWidth), 0, float(_gridHeight)}};
  xMin = bounds.min.x;
  zMin = bounds.min.z;
  xStep = bounds.Size().x / float(_gridWidth);
  zStep = bounds.Size().z / float(_gridHeight);
  // Unlike the assign for the mask, resize leaves the flags that are already set.
  _blockGrid.resize(size_t(_gridWidth * _gridHeight));
  _visionMaskGrids.assign(size_t(_visionWidth * _visionHeight), 0);
  rays_.emplace(_radius, Vec2{xStep, zStep});
  picture_.emplace(Int2{_visionWidth, _visionHeight});
  // The new rays and the emptied mask call for a fresh look, even if the target still stands in
  // the same cell.
  centre_.reset();
  BlockObjects();
}

void fov::BlockObjects() {
  for (Collider* collider : World::Current().FindAllByType<Collider>(Inactive::Skip)) {
    Object& object = collider->Owner();
    const std::string_view layer = Layers::Name(object.layer);
    const bool blocks = std::ranges::find(_blockLayer, layer) != _blockLayer.end();
    // An object with two colliders comes up twice. The first pass switches it off, so the second
    // skips it and its footprint is counted once.
    if (!object.IsActive() || (!blocks && layer != kCommonBlockLayer)) continue;
    if (const std::optional<ObbBox2> area = blocks ? FootprintOf(object) : std::nullopt) {
      Block(*area);
      ++_blockColliderCount;
    }
    collider->SetEnabled(false);
    object.SetActive(false);
  }
}

void fov::Block(const ObbBox2& area) {
  // The upright rectangle around the turned box gives the candidate cells, and the exact test
  // below drops those at its corners that the box misses. Parts beyond the grid are cut off by the
  // loop limits.
  const Vec3 middle{area._center.x, 0, area._center.y}, reach{ReachAlong(area, {1, 0}), 0, ReachAlong(area, {0, 1})};
  const Int2 low = CellOf(middle - reach), high = CellOf(middle + reach);
  for (int row = std::max(low.y, 0); row <= std::min(high.y, _gridHeight - 1); ++row) {
    for (int col = std::max(low.x, 0); col <= std::min(high.x, _gridWidth - 1); ++col)
      if (IntersectObbBox2(area, {._center = OnTheGround(MiddleOf({col, row})), ._extent = {xStep / 2, zStep / 2}}))
        _blockGrid[size_t(col + row * _gridWidth)] = true;
  }
  // The mask may now show cells behind the new wall, so the next update must not take the
  // unchanged cell as a reason to stop.
  centre_.reset();
}

bool fov::IntersectObbBox2(const ObbBox2& a, const ObbBox2& b) {
  HOOK(&fov::IntersectObbBox2, a, b);
  // Two rectangles are apart exactly when their shadows are apart on one of their four side
  // directions. The comparison is strict, which is why touching counts as meeting.
  return std::ranges::none_of(std::array{a._axisX, a._axisZ, b._axisX, b._axisZ}, [&](Vec2 axis) {
    return std::abs(Dot(b._center - a._center, axis)) > ReachAlong(a, axis) + ReachAlong(b, axis);
  });
}

Int2 fov::CellOf(Vec3 place) const {
  // With xMin 0 and xStep 2, x = 5 falls in column 2, and MiddleOf turns column 2 back into x = 5.
  return {int((place.x - xMin) / xStep), int((place.z - zMin) / zStep)};
}

Vec3 fov::MiddleOf(Int2 cell) const {
  return {xMin + (float(cell.x) + 0.5f) * xStep, 0, zMin + (float(cell.y) + 0.5f) * zStep};
}

void fov::OnLate() {
  updateFOVMask();
}

// updateFOVMask works only when the target has entered another cell, because walls never move.
void fov::updateFOVMask() {
  HOOK(&fov::updateFOVMask, this);
  const std::optional<Int2> centre =
      _targetTransform ? std::optional(CellOf(_targetTransform->Position())) : std::nullopt;
  // The test for rays stands first, so that no centre is stored before a look is possible. The
  // exchange stores the new cell and compares the old one in a single step.
  if (!rays_ || std::exchange(centre_, centre) == centre) return;
  std::ranges::fill(_visionMaskGrids, 0);
  picture_->MaskChanged();
  // Without a target the mask stays cleared, so every place counts as hidden, while Submit draws
  // no veil.
  if (!centre) return;

  start_ = {WindowStart(centre->x, _visionWidth, _gridWidth), WindowStart(centre->y, _visionHeight, _gridHeight)};
  const auto blocks = [&](Int2 offset) {
    const Int2 cell = *centre + offset;
    // Cells off the grid do not block, and the check also guards the index, since rays near the
    // border run past it.
    return IsOnGrid(cell) && _blockGrid[size_t(cell.x + cell.y * _gridWidth)];
  };
  rays_->Look(blocks, [&](Int2 offset) {
    // Look counts from the centre, the mask from `start_`. With centre 100 and a mask 64 wide on a
    // grid of 256, `start_` is 68, so offset 3 lands in mask column 35.
    const Int2 inMask = *centre + offset - start_;
    if (IsOnGrid(*centre + offset) && inMask.x >= 0 && inMask.y >= 0 && inMask.x < _visionWidth &&
        inMask.y < _visionHeight)
      _visionMaskGrids[size_t(inMask.x + inMask.y * _visionWidth)] = kSeenCell;
  });
}

bool fov::isInVisionMask(Vec3 worldPos) const {
  HOOK(&fov::isInVisionMask, this, worldPos);
  const Int2 cell = CellOf(worldPos) - start_;
  // Places outside the mask's window count as hidden. Until OnEnabled has run the mask is empty
  // and must not be indexed.
  if (!_targetTransform || !rays_ || cell.x < 0 || cell.y < 0 || cell.x >= _visionWidth || cell.y >= _visionHeight)
    return true;
  return _visionMaskGrids[size_t(cell.x + cell.y * _visionWidth)] == 0;
}

void fov::Submit(SceneList& list) {
  const std::shared_ptr<Material>& veil = GetMaterial();
  if (!veil || !centre_ || !_targetTransform) return;
  const Vec3 target = _targetTransform->Position();
  veil->textures.Set("_FOVTex", picture_->Paint(_visionMaskGrids, *centre_ - start_, _radius));
  // The first two values are the mask's low corner and the last two the inverse of its size, so
  // (place - corner) * inverse runs from 0 to 1 across the mask.
  veil->values.Set("_Bound", {xMin + float(start_.x) * xStep, zMin + float(start_.y) * zStep,
                              1 / (float(_visionWidth) * xStep), 1 / (float(_visionHeight) * zStep)});
  veil->values.Set("_Center", {target.x, target.y, target.z, float(_radius) * xStep});
  // The remainder is taken in double, because a long running time would lose its fine steps as a
  // float.
  veil->values.Set("_Drift", {float(std::fmod(Clock::RealTime() * kDriftSpeed, kDriftRound)), 0, 0, 0});
  const Vec3 skylight = PerWorld<Lighting>().sky.above.Linear();
  const Color mist =
      Glow::FromLinear({std::min(skylight.x, 1.0f), std::min(skylight.y, 1.0f), std::min(skylight.z, 1.0f)}).colour;
  veil->values.Set("_Mist", {mist.r, mist.g, mist.b, 1});
  const Vec3 size = Owner().LocalScale();
  list.AddRectangle(Owner().Position(), Vec3::Right() * (size.x / 2), Vec3::Forward() * (size.y / 2), colour, Paint(),
                    order);
  if (_debug) SubmitRays(list);
}

// Relies on Submit having checked `centre_`, which is only ever filled once the rays exist.
void fov::SubmitRays(SceneList& list) const {
  for (const SightRays::RayAndPosition& ray : rays_->Rays()) {
    // A rectangle is given by its middle and half sides: a ray that got 6 far is centred 3 out and
    // reaches 3 each way.
    const Vec3 half = Vec3{ray.direction.x, 0, ray.direction.y} * (ray.distance / 2);
    list.AddRectangle(MiddleOf(*centre_) + half + Vec3::Up() * 0.2f, half,
                      Cross(half, Vec3::Up()).Normalized() * 0.015f, Color::Hex(0x808080), {}, order);
  }
}

TYPES(fov, FogOfWar, ObbBox2);
LIVE_FIELDS(fov, _blockGrid, _visionMaskGrids);

}  // namespace game
