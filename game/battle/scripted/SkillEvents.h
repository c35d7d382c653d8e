// The named events that skills raise. All listeners of one event take the same number of arguments, at most four.
#pragma once

#include "engine/script/Value.h"
#include "game/Common.h"

namespace game::SkillFrame {

struct SkillModel {
  int skillId = 0;
  FIELDS(SkillModel, skillId)
};

struct SkillEventId {
  static constexpr const char* SHOOT_BULLET = "ShootBullet";
};

class SkillEventController : public Hookable {
 public:
  FIELDS(SkillEventController)

  // AddEventListener and RemoveEventListener throw for a handler whose form differs from that of the event's listeners.
  void AddEventListener(const std::string& eventType, const script::Callable& handler);
  void RemoveEventListener(const std::string& eventType, const script::Callable& handler);
  // TriggerEvent logs a listener that fails or does not fit, and still calls the others.
  void TriggerEvent(const std::string& eventType, const script::Values& args = {});
  void Clear();

 private:
  Dictionary<std::string, std::vector<script::Callable>> _router;
};

// SkillEventDispatcher holds the controller that the triggers use.
struct SkillEventDispatcher {
  FIELDS(SkillEventDispatcher)

  static void AddEventListener(const std::string& eventType, const script::Callable& handler);
  static void RemoveEventListener(const std::string& eventType, const script::Callable& handler);
  static void TriggerEvent(const std::string& eventType, const script::Values& args = {});
  static void Clear();
};

// SkillEventCenter is for scripts to fill.
class SkillEventCenter : public Hookable {
 public:
  FIELDS(SkillEventCenter)

  static SkillEventCenter& Instance();

  void RegisterSkillEvent();
  void Handler_SkillFrameEvent(const SkillModel& data);
  void Handler_ShootBrick_SEvent(const SkillModel& data);
};

}  // namespace game::SkillFrame
