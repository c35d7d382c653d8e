// Renderer is the base of every component that shows something in the scene. A renderer that is switched off costs
// nothing.
#pragma once

#include "engine/render/RunningSet.h"
#include "engine/scene/Object.h"

namespace engine {

class SceneList;

class Renderer : public Component {
 public:
  Color colour;   // multiplies the renderer's own colours
  int order = 0;  // of see-through things, those with higher numbers are drawn later
  FIELDS(Renderer, colour, order)

  void OnEnabled() override { RunningSet<Renderer>::Join(this); }
  void OnDisabled() override { RunningSet<Renderer>::Leave(this); }

  // Submit is called only in frames that are drawn.
  virtual void Submit(SceneList& list) = 0;
};

}  // namespace engine
