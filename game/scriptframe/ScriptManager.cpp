/*
 * Creates the Lua machine, feeds it modules from cached bundle assets and calls the entry
 * functions of three script modules. Loads and entry calls run through SafeEvaluate, which logs
 * exceptions instead of passing them on, and CallEntry first checks that the script is there.
 * InitLuaEnv must come before OnInit, because OnInit loads the first module and hands the machine
 * to the updater. Restart tears this down and builds it again, but leaves it to the caller to
 * start the hotfix and the game.
 */
#include "game/scriptframe/ScriptManager.h"

#include "engine/core/Strings.h"
#include "engine/scene/Scenes.h"
#include "game/bundles/AssetBundleManager.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/core/Logger.h"
#include "game/core/URLSetting.h"
#include "game/scriptframe/LuaUpdater.h"

namespace game::scriptframe {
namespace {

constexpr const char* commonMainScriptName = "Common.Main";
constexpr const char* hotfixMainScriptName = "Script.HotfixMain";
constexpr const char* gameMainScriptName = "GameMain";
constexpr int kFramesPerCollection = 100;

// IsMissingModule recognises the error of `require` for a missing file, which the loader has already reported.
bool IsMissingModule(const std::exception& error) {
  // Both tests must hold, as in "module 'A.B' not found:". A message that goes on after the colon
  // carries more detail, so it does not match and SafeEvaluate logs it.
  const std::string_view text = error.what();
  return text.find("module '") != text.npos && text.ends_with("' not found:");
}

const bool kScriptManagerExposed = script::Expose<&ScriptManager::Instance, &ScriptManager::luaAssetbundleAssetName,
                                                  &ScriptManager::luaScriptsFolder, &URLSetting::Get>();

}  // namespace

void ScriptManager::Init() {
  HOOK(&ScriptManager::Init, this);
  assetbundleName_ = AssetBundleUtility::AssetBundlePathToAssetBundleName(std::string(luaAssetbundleAssetName));
  sceneLoaded_ = Scenes::Loaded().Subscribe(Act<&ScriptManager::OnLevelWasLoaded>(this));
  InitLuaEnv();
}

bool ScriptManager::HasGameStart() const {
  HOOK(&ScriptManager::HasGameStart, this);
  return hasGameStart_;
}

const std::string& ScriptManager::AssetbundleName() const {
  HOOK(&ScriptManager::AssetbundleName, this);
  return assetbundleName_;
}

void ScriptManager::InitLuaEnv() {
  HOOK(&ScriptManager::InitLuaEnv, this);
  // A new machine has not run GameMain, so scene loads and quitting must not call into it before
  // StartGame.
  hasGameStart_ = false;
  luaEnv_.reset();
  try {
    luaEnv_ = std::make_unique<script::Machine>(this);
    luaEnv_->SetLoader(CustomLoader);
  } catch (const script::ScriptError&) {
    Logger::LogError("InitLuaEnv null!!!");
  }
}

script::Machine* ScriptManager::GetLuaEnv() const {
  HOOK(&ScriptManager::GetLuaEnv, this);
  return luaEnv_.get();
}

void ScriptManager::OnInit() {
  HOOK(&ScriptManager::OnInit, this);
  LoadScript(commonMainScriptName);
  // LoadScript copes with a missing machine, but the dereference below would not. GetOrAdd is used
  // because Restart runs OnInit again on the same owner.
  if (!luaEnv_) return;
  luaUpdater_ = &Owner().GetOrAdd<LuaUpdater>();
  luaUpdater_->OnInit(*luaEnv_);
}

void ScriptManager::StartHotfix(bool restart) {
  HOOK(&ScriptManager::StartHotfix, this, restart);
  if (restart) {
    // Stop has to run while the old module is still loaded; ReloadScript then replaces it.
    StopHotfix();
    ReloadScript(hotfixMainScriptName);
  } else {
    LoadScript(hotfixMainScriptName);
  }
  CallEntry(hotfixMainScriptName, "HotfixMain.Start()");
}

void ScriptManager::StopHotfix() {
  HOOK(&ScriptManager::StopHotfix, this);
  CallEntry(hotfixMainScriptName, "HotfixMain.Stop()");
}

void ScriptManager::StartGame() {
  HOOK(&ScriptManager::StartGame, this);
  if (!luaEnv_) return;
  LoadScript(gameMainScriptName);
  CallEntry(gameMainScriptName, "GameMain.Start()");
  // SafeEvaluate swallows script errors, so the flag records that a start was made, not that
  // GameMain.Start() succeeded. It stays set after StopGame, until InitLuaEnv clears it.
  hasGameStart_ = true;
}

void ScriptManager::StopGame() {
  HOOK(&ScriptManager::StopGame, this);
  if (hasGameStart_) CallEntry(gameMainScriptName, "GameMain.Stop()");
}

void ScriptManager::Restart() {
  HOOK(&ScriptManager::Restart, this);
  // The scripts' stop functions need the old machine, so both calls come before Dispose destroys
  // it.
  StopHotfix();
  StopGame();
  Dispose();
  InitLuaEnv();
  OnInit();
}

void ScriptManager::Dispose() {
  HOOK_OVER(&ScriptManager::Dispose, MonoSingleton::Dispose, this);
  // The updater was given a reference to the machine in OnInit, so it is told before the machine
  // goes.
  if (luaUpdater_) luaUpdater_->OnDispose();
  luaEnv_.reset();
}

void ScriptManager::CollectGarbage() {
  // Existing does not create a host merely to collect its garbage.
  const ScriptManager* host = Existing();
  if (host && host->GetLuaEnv()) host->GetLuaEnv()->Collect();
}

// LoadScript passes the module's name as a value: pasted into the text, it could be code.
void ScriptManager::LoadScript(const std::string& scriptName) {
  HOOK(&ScriptManager::LoadScript, this, scriptName);
  SafeEvaluate("require(...)", {scriptName});
}

void ScriptManager::ReloadScript(const std::string& scriptName) {
  HOOK(&ScriptManager::ReloadScript, this, scriptName);
  // `require` returns the stored result for a name in package.loaded, so the entry must go before
  // the file can run again. Globals set by the earlier run stay until the new run overwrites them.
  SafeEvaluate("package.loaded[...] = nil", {scriptName});
  LoadScript(scriptName);
}

void ScriptManager::SafeDoString(const std::string& scriptContent) {
  HOOK(&ScriptManager::SafeDoString, this, scriptContent);
  SafeEvaluate(scriptContent, {});
}

void ScriptManager::SafeEvaluate(std::string_view text, const script::Values& arguments) {
  if (!luaEnv_) return;
  try {
    luaEnv_->Evaluate(text, arguments);
  } catch (const std::exception& error) {
    if (!IsMissingModule(error)) Logger::LogError("Lua exception : {0}\n {1}", error.what(), script::StackOf(error));
  }
}

// CallEntry calls nothing if the script could not be loaded. That has been reported, and each call of the table that it
// should have made would be reported again.
void ScriptManager::CallEntry(const char* scriptName, const std::string& line) {
  // For "HotfixMain.Start()" the arguments are "Script.HotfixMain" and "HotfixMain", the text
  // before the first dot. Either a loaded module or a global table of that name is enough. The use
  // of rawget keeps a metatable on _G from raising an error for an unknown name. Evaluate is
  // called directly because the result is needed, which SafeEvaluate discards.
  constexpr std::string_view kIsThere = "local module, table = ... return package.loaded[module] or rawget(_G, table)";
  if (luaEnv_ && !luaEnv_->Evaluate(kIsThere, {scriptName, line.substr(0, line.find('.'))}).IsNil()) SafeDoString(line);
}

std::optional<std::string> ScriptManager::CustomLoader(std::string& filepath) {
  HOOK(&ScriptManager::CustomLoader, filepath);
  // The parameter is changed for the caller too. "Script.HotfixMain" becomes
  // "Script/HotfixMain.lua", which is looked up as "Lua/Script/HotfixMain.lua.bytes". Every dot
  // turns into a slash, so a name must come without its extension.
  filepath = ReplaceAll(filepath, ".", "/") + ".lua";
  const std::string scriptPath = fmt::format("{0}/{1}.bytes", luaAssetbundleAssetName, filepath);

  const AssetBundleManager& bundles = AssetBundleManager::Instance();
  std::string assetbundleName;
  std::string assetName;
  if (!bundles.MapAssetPath(scriptPath, assetbundleName, assetName)) {
    Logger::LogError("MapAssetPath failed : {0}", scriptPath);
    return std::nullopt;
  }
  // Only the cache is asked and nothing is loaded here, so the asset must be in it before the
  // first `require`.
  if (const auto asset = bundles.GetAssetCache(assetName)) return asset->Text();
  Logger::LogError("Load lua script failed : {0}, You should preload lua assetbundle first!!!", scriptPath);
  return std::nullopt;
}

void ScriptManager::OnFrame() {
  HOOK_OVER(&ScriptManager::OnFrame, Component::OnFrame, this);
  if (!luaEnv_) return;
  luaEnv_->Tick();
  // Collection runs on frames whose number is a multiple of 100, such as 100 and 200, while Tick
  // runs in every frame.
  if (Clock::FrameNumber() % kFramesPerCollection == 0) luaEnv_->Collect();
}

void ScriptManager::OnLevelWasLoaded(const std::string& scene) {
  HOOK(&ScriptManager::OnLevelWasLoaded, this, scene);
  if (hasGameStart_) CallEntry(gameMainScriptName, "GameMain.OnLevelWasLoaded()");
}

void ScriptManager::OnQuitting() {
  HOOK_OVER(&ScriptManager::OnQuitting, Component::OnQuitting, this);
  if (hasGameStart_) CallEntry(gameMainScriptName, "GameMain.OnApplicationQuit()");
}

void ScriptManager::OnDestroyed() {
  luaEnv_.reset();
}

LIVE_FIELDS(ScriptManager, luaUpdater_);

}  // namespace game::scriptframe
