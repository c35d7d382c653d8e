// A Lamp is a point light. Like the lamps of models, it burns as strongly as the hour says, and only the eight
// nearest lamps count.
#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/SceneList.h"

namespace engine {

class Lamp : public Renderer {
 public:
  float strength = 2;
  float radius = 12;
  float flicker = 0;  // a share of the strength
  FIELDS(Lamp, strength, radius, flicker)

  void Submit(SceneList& list) override { list.AddLamp({Owner().Position(), colour, strength, radius, flicker}); }
};

}  // namespace engine
