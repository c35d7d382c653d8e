// Kills the game or its services in the middle: nothing that they write at their end reaches the disk.
#pragma once

#include "engine/core/Files.h"
#include "engine/core/FunctionRef.h"
#include "engine/scene/World.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "services/Services.h"
#include "services/accounts/Account.h"

namespace game {

// Kill ends a program by `end`, and then restores every file below `folder` for which `isTheirs` holds to its state
// before that.
inline void Kill(const Files::Path& folder, FunctionRef<bool(const Files::Path&)> isTheirs, FunctionRef<void()> end,
                 FunctionRef<void(FunctionRef<void()>)> whileServicesPause) {
  constexpr auto kAll = std::filesystem::copy_options::recursive;
  const Files::Path asItIs = Files::MakeTemporaryFolder();
  const auto each = [&](const Files::Path& of, auto deed) {
    for (const auto& entry : std::vector(std::filesystem::directory_iterator(of), {}))
      if (isTheirs(entry.path())) deed(entry.path());
  };
  whileServicesPause(
      [&] { each(folder, [&](auto& file) { std::filesystem::copy(file, asItIs / file.filename(), kAll); }); });
  end();
  each(folder, [](auto& file) { std::filesystem::remove_all(file); });
  each(asItIs, [&](auto& file) { std::filesystem::copy(file, folder / file.filename(), kAll); });
  std::filesystem::remove_all(asItIs);
}

inline void KillTheGame(const Files::Path& home, FunctionRef<void()> quit) {
  Kill(
      home, [](const Files::Path& file) { return file.filename() != "services"; }, quit, [](auto copy) { copy(); });
}

// KillTheServices also starts them again, with the options of GameTest. No game time passes meanwhile, however long the
// machine takes.
inline void KillTheServices(std::unique_ptr<services::Services>& servers, const Files::Path& home,
                            const Files::Path& content) {
  int64_t now = 0;
  const auto whileServicesPause = [&](FunctionRef<void()> copy) {
    servers->WithAccount(model::Login().UserID, [&](services::Account& account) {
      now = account.clock;
      copy();
    });
  };
  Kill(
      home, [](const Files::Path& file) { return file.filename() == "services"; }, [&] { servers.reset(); },
      whileServicesPause);
  servers = std::make_unique<services::Services>(services::Options{.home = home,
                                                                   .content = content,
                                                                   .speed = 0,
                                                                   .now = now,
                                                                   .gameMasters = {"Tess"},
                                                                   .seed = 7,
                                                                   .firstMotel = "GrownMotel"});
}

// KillTheServicesWheneverTheyHangUp kills them, until the world ends, each time that a line was cut at a request.
inline void KillTheServicesWheneverTheyHangUp(std::unique_ptr<services::Services>& servers) {
  const Files::Path home = servers->AuthorityFile().parent_path().parent_path();
  World::Current().At(Stage::SceneSwitch, [&servers, home, known = std::make_shared<size_t>()] {
    const std::set<std::string> dropped = servers->Faults().DroppedAt();
    if (dropped.size() <= std::exchange(*known, dropped.size()) || *known == 1) return;
    KillTheServices(servers, home, Files::Package());
    servers->Faults().DropOnceAtEach(services::Fault::Kind::DropAnswer, dropped);
  });
}

}  // namespace game
