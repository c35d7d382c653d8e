/*
 * Builds scenes from JSON in a world of its own, runs that world for a while and renders it. See
 * puts up a camera for a single picture and removes it again. CutOut calls See twice with
 * different backgrounds, and twice more with a floor if a shadow is wanted, then leaves the
 * arithmetic to develop.
 */
#include "tools/take-pictures/Photographer.h"

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Lighting.h"
#include "engine/scene/Template.h"
#include "engine/scene/TypeTable.h"
#include "tools/take-pictures/Develop.h"

namespace pictures {
namespace {

// WithSets finds the sets and their things under "sets/", besides all that the game has.
class WithSets : public PackageSource {
 public:
  std::optional<std::string> Read(std::string_view path) override {
    return path.starts_with("sets/") ? Files::Read(Files::Package() / "../tools/take-pictures" / path)
                                     : PackageSource::Read(path);
  }
};

}  // namespace

Photographer::Photographer() {
  Resources::SetSource(std::make_shared<WithSets>());
  Random::Seed(3);
  TypeTable::AddListed();
}

Object& Photographer::Set(const std::string& description) {
  Object& scene = Build(ParseJson(description));
  Wait(0.5f);
  return scene;
}

void Photographer::Wait(float seconds) {
  constexpr int kFrameRate = 30;
  // Time passes in whole frames: 0.5 seconds are 15 of them.
  for (int frame = 0; frame < RoundToInt(seconds * kFrameRate); ++frame) world_.Frame(1.0 / kFrameRate);
}

std::unique_ptr<Texture> Photographer::See(const View& view, Size size) const {
  Object& eye = Object::Create("Eye");
  eye.SetRotation(Quat::Euler({view.down, view.right, 0}));
  // The rotation has to be set before this, as Forward follows from it.
  eye.SetPosition(view.target - eye.Forward() * view.distance);
  auto& camera = eye.Add<Camera>();
  camera.fieldOfView = view.fieldOfView;
  const Rect& part = view.part;
  // The viewport is enlarged until the wanted part fills the target: a part of {0.25, 0.5, 0.5,
  // 0.5} gives {-0.5, -1, 2, 2}.
  camera.viewport = {-part.x / part.width, -part.y / part.height, 1 / part.width, 1 / part.height};
  RenderTarget target(2 * size.width, 2 * size.height);
  PerWorld<Graphics>().DrawCamera(camera, target);
  DestroyNow(&eye);
  return develop::Halved(*target.Read());
}

std::unique_ptr<Texture> Photographer::CutOut(Object& subject, const View& view, Size size, Ground ground) const {
  const auto before = [&](Color background) {
    auto& light = PerWorld<Lighting>();
    light.sky.fog = background;
    light.fog = false;
    return See(view, size);
  };
  // The world must not advance between these pictures, since develop::CutOut takes any difference
  // between them for transparency.
  const auto onWhite = before(Color::White()), onBlack = before(Color::Black());
  auto cutOut = develop::CutOut(*onWhite, *onBlack);
  if (ground == Ground::None) return cutOut;

  Object& floor = Build(ParseJson(
      R"({"Model": {"castsShadow": false, "solids": [{"shape": "plane", "size": [200, 1, 200], "colour": "#C0C0C0"}]}})"));
  const auto onGround = before(Color::Black());
  // Hiding the subject takes its shadow away too, which leaves the plain floor to compare with.
  subject.SetActive(false);
  const auto bareGround = before(Color::Black());
  subject.SetActive(true);
  DestroyNow(&floor);
  develop::LayBehind(*cutOut, develop::CastShadow(*onWhite, *onBlack, *onGround, *bareGround));
  return cutOut;
}

}  // namespace pictures
