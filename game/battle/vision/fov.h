// fov is the fog of war. It knows which cells block the sight, casts rays from its target's cell to the rim of a
// square, and keeps a mask of the cells that they reach. A veil above the ground dims the others. The fog is only
// shown: no rule of the battle depends on it.
#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/PaintedRenderer.h"
#include "game/Common.h"
#include "game/battle/vision/SightRays.h"
#include "game/battle/vision/VeilPicture.h"

namespace game {

// ObbBox2 is a turned rectangle on the ground.
struct ObbBox2 {
  Vec2 _center{};
  Vec2 _axisX{1, 0}, _axisZ{0, 1};
  Vec2 _extent{};  // half the lengths of its sides
  FIELDS(ObbBox2, _center, _axisX, _axisZ, _extent)
};

class fov : public PaintedRenderer {
 public:
  int _radius = 10;  // in cells
  int _gridWidth = 256, _gridHeight = 256;
  int _visionWidth = 256, _visionHeight = 256;  // the part of the grid that the mask covers
  std::vector<std::string> _blockLayer;         // objects on these layers become blocking cells, and are switched off
  Ref<Object> _targetTransform;
  Ref<Collider> _boundCollider;  // the grid's extent
  bool _debug = false;           // draws the rays
  int _blockColliderCount = 0;
  float xMin = 0, zMin = 0, xStep = 1, zStep = 1;
  FIELDS(fov, _radius, _gridWidth, _gridHeight, _visionWidth, _visionHeight, _blockLayer, _targetTransform,
         _boundCollider, _debug, _blockColliderCount, xMin, zMin, xStep, zStep)

  void InitTarget(Object* target);
  void InitScale(Vec2 scale);  // the scale of the veil
  void Block(const ObbBox2& area);

  // isInVisionMask returns true for a place that is hidden, as of the last update; without a target, for every place.
  bool isInVisionMask(Vec3 worldPos) const;
  void updateFOVMask();

  static bool IntersectObbBox2(const ObbBox2& a, const ObbBox2& b);  // true also for boxes that just touch

  void OnEnabled() override;
  void OnLate() override;
  void Submit(SceneList& list) override;

 private:
  void BlockObjects();
  Int2 CellOf(Vec3 place) const;
  Vec3 MiddleOf(Int2 cell) const;
  bool IsOnGrid(Int2 cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < _gridWidth && cell.y < _gridHeight; }
  void SubmitRays(SceneList& list) const;

  std::vector<bool> _blockGrid;
  std::vector<uint8_t> _visionMaskGrids;
  std::optional<SightRays> rays_;
  std::optional<VeilPicture> picture_;
  std::optional<Int2> centre_;  // the cell from which the mask was worked out
  Int2 start_;                  // the mask's first cell
};

// FogOfWar is the name of `fov` in templates, where the name of a component begins with a capital.
class FogOfWar : public fov {
 public:
  FIELDS(FogOfWar)
};

}  // namespace game
