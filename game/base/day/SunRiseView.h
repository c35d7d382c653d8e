// SunRiseView is the sun over the motel. By day it turns in steps from 30 to 150 degrees, and its light changes from
// the morning's to the noon's and back; at night it has the night's light. Its angle sets the hour of the Daylight on
// its object, which gives the direction of the light, the sky, the fog and the lamps.
#pragma once

#include "engine/render/Daylight.h"
#include "game/base/yard/GameBuildSceneData.h"
#include "game/framework/MsgProcess.h"

namespace game {

enum class SunRiseState { None, Start_Day, Start_Night };
ENUM(SunRiseState, None, Start_Day, Start_Night)

class SunRiseCtrl : public Hookable {
 public:
  std::shared_ptr<GameBuildSceneData> sceneData;
  SunRiseState currState = SunRiseState::None;
  float originalAngle = 30, angle = 30;
  int onceTime_Rote = 0;  // seconds from one step to the next
  float onceAngle = 0;
  int currTime = -1;  // the second that `light` was computed for
  Glow light;
  FIELDS(SunRiseCtrl, sceneData, currState, originalAngle, angle, onceTime_Rote, onceAngle, currTime, light)

  void Init();
  void InitNight();
  void ChangeSun_Day();
  void ChangeSun_Night();
  void DoColor();
  void DoRaise_Rote();
  void DoRote(int steps);
  // For scripts.
  void DoFog();
  void SunRiseUpdate();

  float Hour() const;
};

class SunRiseView : public MsgProcess {
 public:
  bool isSimple = false;  // the sun sets itself up, and announces the day
  std::shared_ptr<SunRiseCtrl> ctrl;
  FIELDS(SunRiseView, isSimple)

  void Initial();
  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void ToDay();
  void ToNight();
  void Glide(float share);

  Ref<Daylight> daylight_;
  Glow shown_;
};

// SunRise moves its object along an arc between two others, looking at the middle.
class SunRise : public Component {
 public:
  Ref<Object> sunrise, sunset;
  float journeyTime = 2700, startTime = 0, timeLength = 0;
  Vec3 center;
  FIELDS(SunRise, sunrise, sunset, journeyTime, startTime, timeLength, center)

  void OnFrame() override;
};

}  // namespace game
