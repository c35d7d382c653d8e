/*
 * Turns the authored points into a line of short pieces, measures it, and lets a tween move the
 * owner along it by distance, so that the easing alone sets the pace. The first Play or Restart
 * builds line, distances and tween together; later changes to the points have no effect.
 */
#include "engine/animation/TweenPath.h"

#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

// Rounded returns a Catmull-Rom curve through the points, as short straight pieces.
std::vector<Vec3> Rounded(const std::vector<Vec3>& points) {
  constexpr int kPieces = 12;
  const auto point = [&](int i) { return points[std::clamp(i, 0, int(points.size()) - 1)]; };
  std::vector<Vec3> line;
  for (int i = 0; i + 1 < int(points.size()); ++i) {
    // Indices past either end repeat the end point. Each span leaves out its last point, which
    // begins the next one: three points give 2 * 12 + 1 = 25.
    const Vec3 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
    for (int piece = 0; piece < kPieces; ++piece) {
      const float t = float(piece) / kPieces;
      line.push_back(b + (c - a + (a * 2 - b * 5 + c * 4 - d + ((b - c) * 3 + d - a) * t) * t) * (t / 2));
    }
  }
  line.push_back(points.back());
  return line;
}

}  // namespace

void TweenPath::Play() {
  Prepare();
  tween_.Play();
}

void TweenPath::Restart() {
  Prepare();
  tween_.Restart();
}

void TweenPath::Prepare() {
  if (!line_.empty() || points.empty()) return;
  std::vector<Vec3> stops = points;
  if (stops.front() != Owner().Position()) stops.insert(stops.begin(), Owner().Position());
  line_ = Rounded(stops);
  distances_ = {0};
  for (size_t i = 1; i < line_.size(); ++i) distances_.push_back(distances_.back() + Distance(line_[i - 1], line_[i]));
  tween_ = Tween(*this, seconds, [this] { return [this](float progress) { Show(progress); }; }).SetEase(ease);
}

Vec3 TweenPath::PointAt(float distance) const {
  // With distances 0, 2 and 5, a distance of 3 gives next = 2, a third of the way along the second
  // piece.
  const auto next = size_t(std::upper_bound(distances_.begin(), distances_.end(), distance) - distances_.begin());
  if (next == 0) return line_.front();
  if (next == line_.size()) return line_.back();
  return Lerp(line_[next - 1], line_[next], InverseLerp(distances_[next - 1], distances_[next], distance));
}

void TweenPath::Show(float progress) {
  constexpr float kAxleReach = 1;  // the heading is taken between points this far behind and ahead
  const float distance = progress * distances_.back();
  const Vec3 here = PointAt(distance);
  Owner().SetPosition(here);
  // PointAt stops at the ends of the line, so there the heading comes from one side only.
  if (facesAhead) Owner().LookAt(here + PointAt(distance + kAxleReach) - PointAt(distance - kAxleReach));
}

TYPES(TweenPath);

}  // namespace engine
