#include "tests/support/Effect.h"

#include <bit>
#include <unordered_map>
#include <unordered_set>

#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/events/EventSystem.h"
#include "game/core/LevelScene.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

void Mix(size_t& sum, size_t value) {
  sum = sum * 1099511628211u + value;
}

// Mix takes every bit, so that a slow movement is known as something that changes all the time.
void Mix(size_t& sum, Vec3 value) {
  for (const float part : {value.x, value.y, value.z}) Mix(sum, std::bit_cast<uint32_t>(part));
}

size_t LookOf(ui::Visual& visual) {
  const ui::Area area = visual.Box().ScreenArea();
  size_t look = 0;
  Mix(look, {area.min.x, area.min.y, 0});
  Mix(look, {area.max.x, area.max.y, 0});
  for (const float channel : {visual.color.r, visual.color.g, visual.color.b, visual.color.a})
    Mix(look, size_t(channel * 255));
  if (const auto* text = dynamic_cast<ui::Text*>(&visual)) Mix(look, std::hash<std::string>()(text->GetText()));
  if (auto* image = dynamic_cast<ui::Image*>(&visual)) {
    Mix(look, size_t(image->GetSprite().get()));
    Mix(look, size_t(image->Fill() * 200));
  }
  if (const auto* plate = dynamic_cast<ui::Plate*>(&visual)) Mix(look, std::hash<std::string>()(plate->style));
  if (const auto* control = visual.Owner().Get<ui::Control>()) {
    Mix(look, control->IsInteractable());
    Mix(look, control->LooksSelected());
  }
  return look;
}

// Moment is all that the player sees and hears at one moment, by the object that it comes from.
using Moment = std::unordered_map<const Object*, size_t>;

Moment Perceive() {
  PerWorld<ui::Canvases>().LayOut();
  Moment moment;
  const World& world = World::Current();
  for (ui::Visual* visual : world.FindAllByType<ui::Visual>())
    if (visual->IsRunning() && ui::IsShown(visual->Owner())) Mix(moment[&visual->Owner()], LookOf(*visual));
  for (const AudioSource* source : world.FindAllByType<AudioSource>())
    if (source->IsPlaying() && source->spatialBlend == 0 && source->Owner().name != "clickSound")
      Mix(moment[&source->Owner()], size_t(source->clip.get()));
  if (const Camera* camera = Camera::Main()) {
    Mix(moment[&camera->Owner()], camera->Owner().Position());
    Mix(moment[&camera->Owner()], camera->Owner().Forward());
  }
  if (const Object* selected = PerWorld<ui::EventSystem>().Selected()) Mix(moment[selected], 1);
  return moment;
}

// EachChange visits each object that has changed; a new object is visited together with its parent.
void EachChange(const Moment& before, const Moment& after, FunctionRef<void(const Object*, const Object*)> visit) {
  for (const auto& [object, look] : after) {
    const auto known = before.find(object);
    if (known == before.end()) visit(object, object->Parent());
    if (known != before.end() && known->second != look) visit(object, nullptr);
  }
  for (const auto& [object, look] : before)
    if (!after.contains(object)) visit(object, nullptr);
}

// Bustle collects the objects that change all the time, without any press.
class Bustle {
 public:
  // Learn returns whether it has found new ones.
  bool Learn(const Moment& before, const Moment& after) {
    const size_t count = usual_.size();
    EachChange(before, after, [this](const Object* object, const Object* place) { usual_.insert({object, place}); });
    return usual_.size() > count;
  }

  bool Explains(const Moment& before, const Moment& after) const {
    bool isUsual = true;
    EachChange(before, after, [&](const Object* object, const Object* place) {
      isUsual &= usual_.contains(object) || (place && usual_.contains(place));
    });
    return isUsual;
  }

 private:
  std::unordered_set<const Object*> usual_{nullptr};
};

}  // namespace

bool HasEffect(ui::Control& control, FunctionRef<void()> live) {
  constexpr int kQuiet = 10, kMostPatience = 80, kAnswered = 12;  // tenths of a second
  const Ref<ui::Control> pressed(&control);
  const int scene = LevelScene::id();
  const Vec2 middle = ui::Rectangle::Of(control.Owner()).ScreenArea().Center();
  ui::Player::MoveTo(middle);
  live();
  Bustle bustle;
  Moment before = Perceive();
  for (int waited = 0, quiet = 0; quiet < kQuiet && waited < kMostPatience; ++waited) {
    live();
    Moment now = Perceive();
    quiet = bustle.Learn(before, now) ? 0 : quiet + 1;
    before = std::move(now);
  }
  const bool isStillThere = pressed && PromisesAnEffect(*pressed);
  if (!isStillThere || !ui::Player::ObstacleTo(pressed->Owner()).empty()) return true;  // no longer a promise
  ui::Player::ClickAt(middle);
  for (int waited = 0; waited < kAnswered; ++waited) {
    if (LevelScene::id() != scene || World::Current().QuitRequest()) return true;
    if (!bustle.Explains(before, Perceive())) return true;
    live();
  }
  return false;
}

bool PromisesAnEffect(const ui::Control& control) {
  const auto* toggle = dynamic_cast<const ui::Toggle*>(&control);
  const bool isOpenTab = toggle && toggle->IsOn() && toggle->FindGroup() && !toggle->FindGroup()->allowsNone;
  return (dynamic_cast<const ui::Button*>(&control) || (toggle && !isOpenTab)) && control.IsRunning() &&
         control.IsInteractable() && !control.selected && ui::IsShown(control.Owner());
}

}  // namespace game
