// LocalManager has the player's language, and the data that depends on it. That data comes in named blocks; a block's
// bundle for the language ("Name_ZH_CN") is used if there is one, else its neutral bundle ("Name").
#pragma once

#include <optional>
#include <set>

#include "game/core/Singleton.h"

namespace game {
namespace scriptframe {

class LocalManager : public MonoSingleton<LocalManager> {
 public:
  using Names = std::vector<std::string>;
  static constexpr const char* localAssetFolder = "Local";
  static constexpr const char* localMapFileName = "Local/LocalMap.bytes";
  static constexpr const char* persistentLangFileName = "Local/lang.bytes";

  std::string lang;  // empty if none is stored; only ResetLang changes it
  FIELDS(LocalManager, lang, blocks)

  // Default stores the language unless one is stored already.
  static void Default(const std::string& code);
  // Choose always stores the language. It is for a launcher, before the manager exists.
  static void Choose(const std::string& code);

  // Initialize reads the list of blocks and loads their bundles, which then stay. Loose content works without it.
  engine::Routine Initialize();
  engine::Routine InitBlocks(Names names);
  engine::Routine ResetLang(std::string code);
  void Cleanup();

  Names GetDataLangs();
  bool HasDataLang(const std::string& block, std::string& dataLang);
  static std::string GetAssetBundleName(const std::string& name);

  // LoadFile and FindFile return the text of a file in a block. LoadFile reports a missing file; FindFile is for files
  // that may well be missing.
  std::optional<std::string> LoadFile(const std::string& block, const std::string& path);
  std::optional<std::string> FindFile(const std::string& block, const std::string& path);

 protected:
  void Init() override;

 private:
  bool HasBundle(const std::string& name) const;
  std::string EffectiveName(const std::string& block);
  std::string AssetPath(const std::string& block, const std::string& path);
  engine::Routine LoadBundles(Names names);
  void ReleaseBundles(const Names& names);

  Names blocks;
  std::set<std::string> abNames_;
  engine::Dictionary<std::string, bool> hasLangs_;
};

}  // namespace scriptframe

using scriptframe::LocalManager;

}  // namespace game
