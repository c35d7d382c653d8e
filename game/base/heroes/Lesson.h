// ILessonCast is what the heroes' figures ask of the lesson that runs in a tutorial scene. The tutorial PROVIDES it; in
// other scenes there is none.
#pragma once

#include "game/core/Provided.h"

namespace game {

class ILessonCast {
 public:
  virtual bool ShowsHero(int heroId) const = 0;
  virtual int TargetMissionId() const = 0;

 protected:
  ~ILessonCast() = default;
};

}  // namespace game
