// BuildShowTimeView is the banner that greets a new day, or says for five seconds whether there is enough food for
// supper.
#pragma once

#include "engine/ui/visuals/Image.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

// ShowDayAlpha shows the image or the text on its object for a while, then fades it out.
class ShowDayAlpha : public Component {
 public:
  float time = 1, keepTime = 0;  // seconds of fading, and seconds of full sight before it
  float alpha = 0;
  bool isStar = false;  // true until the graphic has faded out
  FIELDS(ShowDayAlpha, time, keepTime, alpha, isStar)

  void StarShowTime(int keep, int ShowTime);  // `ShowTime`: seconds of fading; below 1, `time` stays as it is
  void ChangeAlpha();

  void OnCreated() override { ChangeAlpha(); }
  void OnFrame() override;

 private:
  float elapsed_ = 0;
};

struct BuildShowTimeCtrl : Component {  // for scripts
  FIELDS(BuildShowTimeCtrl)
};

class BuildShowTimeView : public UIPanel {
 public:
  int keepTime = 1, showTime = 1;
  int showDay = 0, foodVal = 0, foodNeed = 120;
  float dayTime = 5, dayTimeCache = 0;  // seconds: how long the supper report stays, what is left of it
  bool isShowNight = false;
  FIELDS(BuildShowTimeView, keepTime, showTime, showDay, foodVal, foodNeed, dayTime, dayTimeCache, isShowNight)

  void ShowAlpha(int day, const std::string& nickName);
  void ShowNight(int food, int day);
  void ShowMeeting();
  Routine MorningTextCentexts(Ref<ui::Image> flash, Ref<ui::Image> curtain, Color targetColor, Color originColor,
                              float lightTime, float alphaTime);
  Routine MorningTextCentext(Ref<ui::Image> flash, Color targetColor, Color originColor, float lightTime,
                             float alphaTime);

  void OnCreated() override;
  void OnFrame() override;

 private:
  void PresentInSight(bool night);
  bool IsInSight(bool night) const;  // whether no window lies in front of the banner, or is about to
  Routine AwaitSight(bool night);
  void Present(bool night);
  void EndFlash();
  void PutAway();

  RoutineHandle flash_, waiting_;
};

}  // namespace game
