// The classes of the application root and the framework that scene files and scripts name.
#include "game/app/AppTypes.h"

#include "game/Common.h"
#include "game/app/EventCenter.h"
#include "game/app/GameProcess.h"
#include "game/app/GameScene.h"
#include "game/app/LaunchLevel.h"
#include "game/app/LoadingView.h"
#include "game/app/MainOthers.h"
#include "game/app/SceneHelper.h"
#include "game/app/VirtualScene.h"
#include "game/app/audio/AudioController.h"
#include "game/app/audio/SoundPlayer.h"
#include "game/app/utilities/MeshRendererClone.h"
#include "game/app/utilities/PoolManager.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/ExceptionHandler.h"
#include "game/framework/Face.h"
#include "game/framework/MessageNames.h"
#include "game/framework/Timer.h"

namespace game {

// A class of these parts that scene files or scripts are to name has to be listed here, with its
// header included above. Enumerations such as ProcessID, TimerAction and GameSceneID are listed in
// the same way as classes.
void RegisterAppTypes(TypeTable& types) {
  RegisterMessageGroups(types);
  types.Add<Face, ProcessID, CenterTimer, TimerAction, Timer, ExceptionHandler>();
  types.Add<MainOthers, GameProcess, GameSceneID, LevelScene, GameScene, LaunchLevel, VirtualScene, SceneHelper,
            EventCenter>();
  types.Add<LoadingView>();
  // RoleAudioSources, Pool, EPoolName and Lightmap have no include of their own name above, so
  // they arrive through the other headers.
  types.Add<AudioController, SoundPlayer, RoleAudioSources, Pool, EPoolName, Lightmap, MeshRendererClone>();
}

}  // namespace game
