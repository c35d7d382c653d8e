/*
 * Answers the game's questions about where the servers are, who the player is, and where its logs
 * go. The directory replies are built once, when the routes are added, and copied into their
 * handlers. The login routes turn the form's fields into calls of the LoginDesk and its results
 * into JSON. A refusal is told by the status inside the JSON, while the HTTP status stays 200.
 */
#include "services/web/LoginRoutes.h"

#include <mutex>

#include "services/PrivateFile.h"
#include "services/lines/Gates.h"
#include "services/web/WebServer.h"

namespace services {
namespace {

constexpr int kDirectoryOk = 200, kLoginOk = 0, kLoginRefused = 1;
constexpr int kServerID = 1;
constexpr const char* kLoginByName = "90001";
constexpr uintmax_t kMaxLogSize = 4 << 20;

WebReply Reply(const json::object& body) {
  return {.body = ToJsonText(body)};
}

json::object Address(int port) {
  return {{"host", kHost}, {"port", port}};
}

WebReply Refuse(const std::string& message) {
  return Reply({{"status", kLoginRefused}, {"message", message}});
}

// IsGuestCode knows the codes that the platforms' stand-in gives out, one for each device.
bool IsGuestCode(std::string_view code) {
  constexpr std::string_view kStart = "guest-";
  constexpr size_t kDigits = 8;
  // The code is 14 characters long, and capitals do not count as digits here: "guest-0a1b2c3d"
  // passes, "guest-0A1B2C3D" does not.
  return code.starts_with(kStart) && code.size() == kStart.size() + kDigits &&
         code.find_first_not_of("0123456789abcdef", kStart.size()) == code.npos;
}

// There is one game server, so an account's login id serves as its user id.
WebReply ReplyWith(const Login& login) {
  // A refusal wins over a namesake. Both carry the same status, so the game tells them apart by
  // the field that comes with it.
  if (!login.refusal.empty()) return Refuse(login.refusal);
  if (!login.namesake.empty()) return Reply({{"status", kLoginRefused}, {"namesake", login.namesake}});
  return Reply({{"status", kLoginOk}, {"loginID", login.userID}, {"token", login.token}, {"nickname", login.nickname}});
}

}  // namespace

void AddDirectoryRoutes(WebServer& web, int gatePort, int chatGatePort, int relayPort) {
  const json::object login{{"status", kDirectoryOk}, {"server", Address(web.Port())}};
  web.Route("/login", [login](const WebRequest&) { return Reply(login); });

  const json::object server{{"serverID", kServerID},
                            {"logic", Address(gatePort)},
                            {"pvp", Address(relayPort)},
                            {"chat", Address(chatGatePort)},
                            {"feedbackUrl", web.Url("/feedback")}};
  const json::object servers{{"status", kDirectoryOk}, {"servers", json::array(1, server)}};
  web.Route("/servers", [servers](const WebRequest&) { return Reply(servers); });
}

void AddLoginRoutes(WebServer& web, LoginDesk desk) {
  web.Route("/login/login", [desk](const WebRequest& request) {
    const std::string code = request.Field("code");
    const bool isGuest = IsGuestCode(code);
    if (request.Field("loginChannelID") == kLoginByName) {
      // Names and guest codes both reach the desk through byName, so a player who typed a guest's
      // code as a name would get that guest's account.
      if (isGuest) return Refuse("Please choose another name.\n请换一个名字。");
      return ReplyWith(desk.byName(code, request.Field("ownMotel") == "yes", request.address));
    }
    // A platform's signature cannot be checked here, so of the platforms only their stand-in's guests are taken.
    if (!isGuest) return Refuse("Please sign in with a name.\n请使用名字登录。");
    // A guest gets the wish for an own motel without being asked; the field "ownMotel" is not read
    // here.
    return ReplyWith(desk.byName(code, true, request.address));
  });
  web.Route("/login/last",
            [desk](const WebRequest& request) { return ReplyWith(desk.byToken(request.Field("token"))); });
  web.Route("/login/userserver", [desk](const WebRequest& request) {
    // The ids are compared as text, so "01" is refused as well as an absent field.
    if (request.Field("serverID") != std::to_string(kServerID)) return Refuse("No such server.\n服务器不存在。");
    if (!desk.knows(request.Field("loginID"))) return Refuse("No such account.\n账号不存在。");
    return Reply({{"status", kLoginOk}, {"userID", request.Field("loginID")}});
  });
}

void AddLogRoutes(WebServer& web, std::filesystem::path file) {
  // The handler is copied for both routes. The copies share one mutex through the pointer, so
  // writing and renaming never overlap between "/log" and "/feedback".
  const auto append = [file, mutex = std::make_shared<std::mutex>()](const WebRequest& request) {
    const std::lock_guard lock(*mutex);
    PrivateFile(file).Append(request.body + '\n');
    // The size is checked after writing, so the file can pass 4194304 bytes by one request before
    // it is moved. The move replaces the former ".old", which keeps the logs to two files.
    if (std::filesystem::file_size(file) > kMaxLogSize) std::filesystem::rename(file, file.string() + ".old");
    return Reply({{"status", kDirectoryOk}});
  };
  web.Route("/log", append);
  web.Route("/feedback", append);
}

}  // namespace services
