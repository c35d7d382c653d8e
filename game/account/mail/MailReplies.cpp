// The answer to the opening of a mail, which hands out the goods that the mail carries.
#include "game/audio/AudioController.h"
#include "game/data/social/EmailInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {

NET_HANDLER(ReadEmail, StopWithTip) {
  model::Mail().UpdateEmailInfo(reply.Require<int>("emailID"));
  AnalysisItems(reply);
  AnalysisResouce(reply);
  AudioController::Instance().SoundPlay("Sound/pick_up");
  Post(BuildShowEmail::Hide);
  Post(BuildEmail::ShowEmail);
  if (model::Mail().allEmail.Empty()) UIWindows::CloseWindow(WindowID::BuildEmail);
}

}  // namespace game
