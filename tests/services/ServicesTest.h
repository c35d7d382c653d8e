// ServicesTest is the fixture of the servers' tests: services in a temporary home whose time stands still until it is
// skipped, and a client that waits for each answer.
#pragma once

#include <gmock/gmock.h>

#include <condition_variable>

#include "engine/socket/SocketClient.h"
#include "services/Services.h"
#include "services/motel/Player.h"
#include "tests/support/engine/WorldTest.h"

namespace services {

inline Code CodeOf(const json::object& reply) {
  return Code(engine::JsonValue<int>(reply, "code"));
}

inline void PrintTo(Code code, std::ostream* out) {
  *out << static_cast<int>(code);
}

// IntAt returns a number by its path, such as "/day/leftTime".
inline int IntAt(const json::object& message, std::string_view path) {
  return FromJson<int>(json::value(message).at_pointer(path));
}

class TestClient {
 public:
  using Push = std::pair<std::string, json::object>;

  explicit TestClient(int port);

  // Greet and Ask return an empty object if the line is lost instead.
  json::object Greet(const json::object& user);
  json::object Ask(const std::string& route, const json::object& body = {});

  // LogIn sends the handshake and the login.
  void LogIn(const Login& login);
  // Enter also asks for the user info, and returns its reply.
  json::object Enter(const Login& login);
  // TakePushes returns all pushes up to now. It sends a request to wait for them.
  std::vector<Push> TakePushes();
  std::string WaitForLoss();

 private:
  json::object Wait(const std::function<bool(engine::SocketClient::Callback)>& send);
  void Change(const std::function<void()>& change);
  void WaitUntil(const std::function<bool()>& condition);

  std::mutex mutex_;
  std::condition_variable changed_;
  std::optional<json::object> reply_;
  std::optional<std::string> loss_;
  std::vector<Push> pushes_;
  engine::SocketClient socket_;
};

std::vector<std::string> NamesOf(const std::vector<TestClient::Push>& pushes);
// PushNamed returns the last push of that name; it throws if there is none.
json::object PushNamed(const std::vector<TestClient::Push>& pushes, const std::string& name);

class ServicesTest : public engine::WorldTest {
 protected:
  ServicesTest();

  void Restart(double speed = 0);
  // Enter connects anew as "Ada", and drops the login burst.
  void Enter();
  json::object Ask(const std::string& route, const json::object& body = {}) { return client->Ask(route, body); }

  Account Stored(const Login& login);
  Account Stored() { return Stored(ada); }
  void Edit(const std::function<void(Player&)>& change);
  int Owned(const ItemInfo& item);
  Building BuildingOf(BuildType type);

  std::filesystem::path home;
  Options options{.home = home,
                  .gameMasters = {"Master"},
                  .seed = 7,
                  .firstMotel = "GrownMotel",
                  .talk = {.aSecond = 1e6}};  // used by Restart
  Design design;
  std::optional<Services> servers;
  Login ada;
  std::optional<TestClient> client;
};

}  // namespace services
