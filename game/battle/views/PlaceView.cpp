#include "game/battle/views/PlaceView.h"

#include "engine/render/Scenery.h"
#include "game/battle/places/PlaceScenery.h"
#include "game/battle/views/ViewService.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kIndoorHour = 2;
constexpr float kNightfall = 19;
constexpr float kAroundARoom = 14;
constexpr float kMergedSquare = 12;

Scenery& AddScenery(Object& place, const char* name) {
  Scenery& scenery = place.AddChild(name).Add<Scenery>();
  scenery.square = kMergedSquare;
  return scenery;
}

}  // namespace

void PlaceView::Show(const PlaceDrawing& drawing) {
  const PlaceScenery scenery(drawing);
  // Floors are merged apart from the rest, so that they stay out of the shadow pass.
  Scenery& floors = AddScenery(Owner(), "Floors");
  Scenery& standing = AddScenery(Owner(), "Scenery");
  for (const PlaceScenery::Piece& piece : scenery.pieces)
    (piece.isFloor ? floors : standing).Add(piece.model, piece.at, piece.turn);
  for (const PlaceScenery::Ground& ground : scenery.grounds)
    floors.Add({.shape = SolidShape::plane,
                .at = ground.middle,
                .size = {ground.size.x, 1, ground.size.y},
                .colour = ground.colour});

  Object& sun = Owner().AddChild("SunLight", false);
  daylight_ = &sun.Add<Daylight>();
  daylight_->cycle = "Models/battles/daylight";
  // Rooms lie to the east of the open ground. The clearing includes them, because no fog may show in the black around
  // them.
  const Vec2 low{float(drawing.low.x), float(drawing.low.y)};
  const Vec2 high{float(drawing.high.x) + (drawing.areas.back().IsRoom() ? kAroundARoom : 0), float(drawing.high.y)};
  daylight_->clearing = {.middle = (low + high) / 2, .size = high - low};
  daylight_->SetHour(hour_ = scenery.hour);
  sun.SetActive(true);

  for (const PlaceArea& area : drawing.areas)
    if (area.IsRoom()) rooms_.push_back(area.number);
  AddAmbience("wind", 0.25f);
  if (hour_ >= kNightfall) AddAmbience("night_insects", 0.2f);
}

void PlaceView::AddAmbience(const char* clip, float volume) {
  AudioSource& source = *ambience_.emplace_back(&Owner().Add<AudioSource>());
  source.clip = Resources::Load<AudioClip>(clip, "AudioClips/Sound/");
  source.volume = volume;
  source.loop = true;
  source.Play();
}

void PlaceView::OnLate() {
  const bool indoors = std::ranges::count(rooms_, ViewService::RoomInView()) > 0;
  if (std::exchange(indoors_, indoors) == indoors) return;
  daylight_->SetHour(indoors ? kIndoorHour : hour_);
  for (const Ref<AudioSource>& source : ambience_) indoors ? source->Pause() : source->Play();
}

TYPES(PlaceView);

}  // namespace game
