#include "tests/support/OnFoot.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/input/camera/ViewHeading.h"

namespace game {

bool OnFoot::WalkTo(Vec3 goal, FunctionRef<bool()> arrived) const {
  constexpr double kPatience = 60;  // seconds
  bool isThere = false;             // remembered, because the last step may lead past the goal
  const auto arrives = [&] { return isThere = isThere || arrived(); };
  for (double spent = 0; spent < kPatience && !arrives(); spent += keepsToAWay) {
    std::vector<Vec3> corners = wayTo(goal);
    if (corners.empty()) corners.push_back(place());  // without a path, go straight
    corners.push_back(goal);
    size_t next = 1;
    for (double walked = 0; walked < keepsToAWay && !arrives(); walked += kStride) {
      if (next + 1 < corners.size() && (corners[next] - place()).Flat().Length() < 0.15f) ++next;
      // The direction wavers, because eight directions cannot hit a corner exactly, and the walker might turn back and
      // forth beside it for ever.
      Steer(Quat::Euler({0, 30 * float(std::sin((spent + walked) * 7)), 0}) * (corners[next] - place()));
      Live(kStride);
    }
  }
  Steer({});
  Live(kStride);
  return arrives();
}

void OnFoot::AimAt(Vec3 target) const {
  const Vec3 seen = Camera::Main()->WorldToScreen(target);
  Input::FeedPointer({seen.x, seen.y});
}

void OnFoot::Steer(Vec3 way) {
  constexpr float kHalfwayBetweenKeys = 0.38f;
  const Vec3 onScreen = ViewHeading().Inverse() * way.Flat().Normalized();
  Input::FeedKey(Key::D, onScreen.x > kHalfwayBetweenKeys);
  Input::FeedKey(Key::A, onScreen.x < -kHalfwayBetweenKeys);
  Input::FeedKey(Key::W, onScreen.z > kHalfwayBetweenKeys);
  Input::FeedKey(Key::S, onScreen.z < -kHalfwayBetweenKeys);
}

void OnFoot::Live(double seconds) {
  for (double lived = 0; lived < seconds; lived += kStride) World::Current().Frame(kStride);
}

bool OnFoot::Await(FunctionRef<bool()> condition, double seconds) {
  for (double waited = 0; !condition() && waited < seconds; waited += kStride) Live(kStride);
  return condition();
}

}  // namespace game
