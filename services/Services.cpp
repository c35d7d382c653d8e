#include "services/Services.h"

#include <mutex>

#include "engine/assets/Signing.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "services/Site.h"
#include "services/lines/Connector.h"
#include "services/lines/Gates.h"
#include "services/lines/Office.h"
#include "services/motel/NewAccount.h"
#include "services/relay/Relay.h"
#include "services/web/Authority.h"
#include "services/web/UpdateRoutes.h"
#include "services/web/WebServer.h"

namespace services {
namespace {

constexpr std::chrono::milliseconds kTick{50};

std::unique_ptr<PrivateFile> LockFolder(const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  auto lock = std::make_unique<PrivateFile>(folder / "lock");
  if (!lock->TryLock()) throw std::runtime_error(folder.parent_path().string() + " is in use; choose another --home");
  return lock;
}

// DesignIn refuses an empty design: without the tables, no building of any account would fit, and all would be set
// aside.
Design DesignIn(const std::filesystem::path& content) {
  Design design(content);
  if (design.All<game::BuildingLvFix>().Empty() || design.All<game::ConfigFix>().Empty())
    throw std::runtime_error("there are no design tables in " + content.string() +
                             "; name their folder with --content");
  return design;
}

std::string PublicUpdateKey(const std::filesystem::path& file) {
  try {
    return engine::SigningKey::LoadOrCreate(file).PublicKey();
  } catch (const std::exception& error) {
    if (!std::filesystem::exists(file)) throw;
    std::filesystem::rename(file, file.string() + ".damaged");
    engine::Log::Warning("{}. It is set aside and a new key is made; publish any update again", error.what());
    return engine::SigningKey::LoadOrCreate(file).PublicKey();
  }
}

}  // namespace

struct Services::State {
  explicit State(const Options& options)
      : folder(std::filesystem::absolute(options.home) / "services"),
        lock(LockFolder(folder)),
        design(DesignIn(options.content.empty() ? engine::Files::Package() : options.content)),
        accounts(folder / "accounts.jsonl", lock.get()),
        realm(accounts, design, options),
        authority(folder),
        site(folder / "ports.json", options),
        web(std::make_unique<WebServer>(authority, site)) {
    loop.Call([&] {  // on the servers' thread, which thus never meets a half-made server
      game.emplace(loop, turns, site, realm, LineKind::Game);
      gate.emplace(loop, turns, site, game->Port(), web->Port());
      chat.emplace(loop, turns, site, realm, LineKind::Chat);
      chatGate.emplace(loop, turns, site, chat->Port());
      Tick();
    });
    relay.emplace(site, office, options.matches);
  }

  ~State() {
    web.reset();  // its handlers wait for the loop
    loop.Stop();
  }

  void Tick() {
    loop.After(kTick, [this] { Tick(); });
    realm.Tick();
  }

  // MayFoundAnother limits the new motels of an address: names cost nothing, and a motel is kept for good.
  bool MayFoundAnother(const std::string& address) {
    std::erase_if(newcomers, [](const auto& entry) { return entry.second.IsWhole(); });
    return newcomers.try_emplace(address, site.newcomers).first->second.Use();
  }

  // The address is empty for a sign-in from inside this program, which is never limited.
  Login ByName(const std::string& name, bool wantsOwnMotel, const std::string& address = {}) {
    if (CheckName(design, name) != Code::Ok)
      return {.refusal = "Please choose a shorter, plain name.\n请换一个简短的名字。"};
    const bool isNew = !accounts.FindByName(name);
    const Account* namesake = isNew && !wantsOwnMotel ? accounts.FindNamesake(name) : nullptr;
    if (namesake) return {.namesake = namesake->name};
    if (isNew && !address.empty() && !MayFoundAnother(address))
      return {.refusal =
                  "Too many new players have come from here. Please try again in a minute.\n"
                  "这里来的新玩家太多了，请过一分钟再试。"};
    const Account& account = realm.AccountNamed(name);
    return {account.userID, accounts.IssueToken(account.userID), account.nickname};
  }

  Login ByToken(const std::string& token) {
    const Account* account = accounts.FindByToken(token);
    if (!account) return {.refusal = "Please sign in again.\n请重新登录。"};
    return {account->userID, token, account->nickname};
  }

  template <class Work>
  auto OnLoop(Work work) {
    decltype(work()) result{};
    loop.Call([&] { result = work(); });
    return result;
  }

  // OneByOne lets one web request at a time onto the servers' thread. The web server has many threads, and a crowd that
  // signs in must not delay those who play.
  template <class Work>
  auto OneByOne(Work work) {
    const std::lock_guard lock(atTheDesk);
    return OnLoop(work);
  }

  LoginDesk Desk() {
    return {[this](const std::string& name, bool wantsOwnMotel, const std::string& address) {
              try {
                return OneByOne([&] { return ByName(name, wantsOwnMotel, address); });
              } catch (const NotSaved& error) {
                engine::Log::Error("{} cannot sign in: {}", name, error.what());
                return Login{.refusal =
                                 "Nothing can be saved, so nobody can sign in. Is the disk "
                                 "full?\n无法保存，所以暂时不能登录。磁盘满了吗？"};
              }
            },
            [this](const std::string& token) { return OneByOne([&] { return ByToken(token); }); },
            [this](const std::string& id) { return OneByOne([&] { return accounts.Find(id) != nullptr; }); }};
  }

  std::filesystem::path folder;
  std::unique_ptr<PrivateFile> lock;
  Design design;
  AccountStore accounts;
  Realm realm;
  Authority authority;
  Site site;
  engine::SocketLoop loop;
  Turns turns{loop, site.talk};
  services::Office office{loop, turns, realm};
  std::map<std::string, Quota> newcomers;  // by address; used by the servers' thread alone
  std::mutex atTheDesk;
  std::unique_ptr<WebServer> web;
  std::optional<Connector> game;
  std::optional<Gate> gate;
  std::optional<Connector> chat;
  std::optional<ChatGate> chatGate;
  std::optional<Relay> relay;
};

Services::Services(Options options) : state_(std::make_unique<State>(options)) {
  AddDirectoryRoutes(Web(), GatePort(), ChatGatePort(), RelayPort());
  AddLoginRoutes(Web(), state_->Desk());
  AddLogRoutes(Web(), state_->folder / "reports.log");
  AddUpdateRoutes(Web(), options.home / kUpdatesFolder);

  const json::object settings{{"urlRes", Url("/startup")},
                              {"urlDir", Url()},
                              {"authority", AuthorityFile().string()},
                              {"updateKey", PublicUpdateKey(options.home / kUpdateKeyFile)}};
  state_->site.SavePorts();
  UpdatePrivateFile(options.home / "settings.json", ToJsonText(settings) + '\n');
}

Services::~Services() {
  DropLines();  // saves the accounts of connected players
}

std::string Services::Url(const std::string& path) const {
  return state_->web->Url(path);
}

std::filesystem::path Services::AuthorityFile() const {
  return state_->authority.CertificateFile();
}

int Services::GatePort() const {
  return state_->gate->Port();
}

int Services::GamePort() const {
  return state_->game->Port();
}

int Services::ChatGatePort() const {
  return state_->chatGate->Port();
}

int Services::RelayPort() const {
  return state_->relay->Port();
}

WebServer& Services::Web() {
  return *state_->web;
}

const Office& Services::Office() const {
  return state_->office;
}

Login Services::SignIn(const std::string& name) {
  return state_->OnLoop([&] { return state_->ByName(name, true); });
}

Faults& Services::Faults() {
  return state_->site.faults;
}

void Services::DropMatchLines() {
  state_->relay->DropAll();
}

void Services::DropLines() {
  DropMatchLines();
  state_->loop.Call([&] {
    state_->game->DropAll();
    state_->gate->DropAll();
    state_->chat->DropAll();
    state_->chatGate->DropAll();
  });
}

void Services::Kick(const std::string& userID, int reason) {
  state_->loop.Call([&] { state_->game->KickUser(userID, reason); });
}

void Services::Push(const std::string& userID, const std::string& name, const json::object& body) {
  state_->loop.Call([&] { state_->realm.audience.Push({userID}, name, body); });
}

void Services::SkipTime(int seconds) {
  state_->loop.Call([&] { state_->realm.SkipTime(seconds); });
}

void Services::WithPlayer(const std::string& userID, const std::function<void(Player&)>& readOrChange) {
  state_->loop.Call([&] {
    state_->realm.CatchUp(userID);
    state_->realm.Run({userID}, [&](Player& player) {
      readOrChange(player);
      return Code::Ok;
    });
  });
}

void Services::WithAccount(const std::string& userID, const std::function<void(Account&)>& readOrChange) {
  state_->loop.Call([&] {
    const Account& stored = state_->accounts.All().at(userID);
    Account account = stored;
    readOrChange(account);
    if (account != stored) state_->accounts.Save({account});
  });
}

Telling Services::WouldTell(const std::string& userID) {
  return state_->OnLoop([&] { return state_->realm.WouldTell(userID); });
}

size_t Services::PlayersOnline() {
  return state_->OnLoop([&] { return state_->realm.audience.Players().size(); });
}

}  // namespace services
