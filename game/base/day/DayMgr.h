// DayMgr turns the server's updates of the day into the messages ToDay and ToNight, and sends the heroes to bed or
// wakes them.
#pragma once

#include "game/Common.h"
#include "game/framework/MsgProcess.h"

namespace game {

class DayMgr : public MsgProcess {
 public:
  FIELDS(DayMgr)

  void Initial();  // for scripts; does nothing
  void OnCreated() override { On<&DayMgr::OnUpdateDay>(DayEvent::UpdateDay); }

 private:
  void OnUpdateDay();
};

}  // namespace game
