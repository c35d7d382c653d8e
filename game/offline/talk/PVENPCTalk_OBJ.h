// PVENPCTalk_OBJ is an NPC's speech bubble: its lines and their times, in real seconds. PVENPCTalk_View lends it a
// widget.
#pragma once

#include "engine/physics/Contacts.h"
#include "engine/ui/visuals/Text.h"
#include "game/offline/talk/NpcTalkData.h"

namespace game::offline {

class PVENPCTalk_OBJ : public Component, public TriggerListener {
 public:
  using Lines = std::vector<std::string>;

  bool isAutoTalk = false;  // starts as soon as it has its widget
  TalkType talkType = TalkType::Once;
  float talkInterval = 1, talkLiftTime = 3;
  Ref<Collider> talkCollider;  // it, or an object named TriggerManName, starts the talk by entering the trigger
  std::string TriggerManName;
  float posOffset = 2.5f;
  Lines talkList;
  Ref<ui::Text> talkTxt;
  Ref<Object> txtParent;
  bool isInit = false;
  float liftTime_cacheTime = 0, interval_cacheTime = 0;
  int talkWhich = 0;
  bool isTalk = false;
  bool isTalkSpace = false;  // between two lines
  FIELDS(PVENPCTalk_OBJ, isAutoTalk, talkType, talkInterval, talkLiftTime, talkCollider, TriggerManName, posOffset,
         talkList, talkTxt, txtParent, isInit, liftTime_cacheTime, interval_cacheTime, talkWhich, isTalk, isTalkSpace)

  void Begin();  // asks for a widget and reads the talk components
  void InitialTalkData();
  void SetTalkText(ui::Text* text, Object* parent);
  void ClearNpcTalkObj();

  void UpdateData(bool isAuto, const Lines& lines);
  void UpdateData(bool isAuto, TalkType type, const Lines& lines);
  void UpdateData(bool isAuto, TalkType type, const Lines& lines, float interval, float liftTime);
  void UpdateData(bool isAuto, TalkType type, const Lines& lines, float interval, float liftTime, Collider* collider);
  void UpdateData(bool isAuto, TalkType type, const Lines& lines, float interval, float liftTime,
                  const std::string& triggerName);

  void StarTalk();
  void StopShow();
  void Talk();
  void SetSpace();
  static std::string CutTextContent(const std::string& content, int cutCount);  // into lines of `cutCount` characters

  void OnStarted() override { Begin(); }
  void OnFrame() override;
  void OnLate() override;
  void OnDestroyed() override { ClearNpcTalkObj(); }
  void OnTriggerEnter(Collider* other) override;

 private:
  bool GoToNextLine();
  void MakeWayForHero();
  float WayAside(Vec2 bubble) const;
  void ShowLine(const std::string& line);  // an empty one hides the bubble

  float aside_ = 0;  // canvas units
};

}  // namespace game::offline
