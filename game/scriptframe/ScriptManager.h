// ScriptManager is the script host: it owns the Lua machine, loads the scripts from their bundle and runs the three
// entry scripts. The updater drives it: OnInit, StartHotfix, StartGame; after an update Restart and StartHotfix again.
#pragma once

#include "engine/script/Machine.h"
#include "game/Common.h"
#include "game/core/Singleton.h"

namespace game {
namespace scriptframe {

class LuaUpdater;

class ScriptManager : public MonoSingleton<ScriptManager> {
 public:
  static constexpr std::string_view luaAssetbundleAssetName = "Lua";
  static constexpr std::string_view luaScriptsFolder = "Scripts/Lua";
  FIELDS(ScriptManager)

  bool HasGameStart() const;
  const std::string& AssetbundleName() const;

  void InitLuaEnv();
  script::Machine* GetLuaEnv() const;  // null after Dispose; then all that needs the machine does nothing

  void OnInit();
  void StartHotfix(bool restart = false);
  void StopHotfix();
  void StartGame();
  void StopGame();
  void Restart();
  void Dispose() override;
  static void CollectGarbage();  // does nothing without a host or a machine

  // LoadScript and ReloadScript report errors, and never throw them.
  void LoadScript(const std::string& scriptName);
  void ReloadScript(const std::string& scriptName);
  void SafeDoString(const std::string& scriptContent);

  // CustomLoader turns a module's name into its file's, and returns its source from the script bundle.
  static std::optional<std::string> CustomLoader(std::string& filepath);

  void OnFrame() override;
  void OnQuitting() override;
  void OnDestroyed() override;

 protected:
  void Init() override;

 private:
  void OnLevelWasLoaded(const std::string& scene);
  void CallEntry(const char* scriptName, const std::string& line);
  void SafeEvaluate(std::string_view text, const script::Values& arguments);

  std::unique_ptr<script::Machine> luaEnv_;
  Ref<LuaUpdater> luaUpdater_;
  Subscription sceneLoaded_;
  bool hasGameStart_ = false;
  std::string assetbundleName_;
};

}  // namespace scriptframe

using scriptframe::ScriptManager;

}  // namespace game
