#include "tests/services/ServicesTest.h"

#include "engine/core/Files.h"

namespace services {

using engine::SocketState;

TestClient::TestClient(int port)
    : socket_([this](SocketState state, const std::string& reason) {
        Change([&] {
          if (state != SocketState::Connecting && state != SocketState::Connected) loss_ = reason;
        });
      }) {
  socket_.Open("127.0.0.1", port, {});
  WaitUntil([this] { return socket_.State() != SocketState::Connecting; });
  socket_.OnEvery([this](const std::string& name, json::object body) {
    Change([&] { pushes_.push_back({name, body}); });
  });
}

json::object TestClient::Greet(const json::object& user) {
  return Wait([&](auto answered) { return socket_.Handshake(user, answered); });
}

json::object TestClient::Ask(const std::string& route, const json::object& body) {
  return Wait([&](auto answered) { return socket_.Request(route, body, answered); });
}

void TestClient::LogIn(const Login& login) {
  const json::object user{{"userID", login.userID}, {"token", login.token}};
  EXPECT_EQ(CodeOf(Greet(user)), Code::Ok);
  EXPECT_EQ(CodeOf(Ask("connector.loginHandler.login", user)), Code::Ok);
}

json::object TestClient::Enter(const Login& login) {
  LogIn(login);
  return Ask("logic.userHandler.userInfo");
}

std::vector<TestClient::Push> TestClient::TakePushes() {
  Ask("logic.commHandler.day");
  const std::lock_guard lock(mutex_);
  return std::exchange(pushes_, {});
}

std::string TestClient::WaitForLoss() {
  WaitUntil([this] { return loss_.has_value(); });
  return *loss_;
}

json::object TestClient::Wait(const std::function<bool(engine::SocketClient::Callback)>& send) {
  reply_.reset();
  if (!send([this](json::object reply) { Change([&] { reply_ = reply; }); })) return {};
  WaitUntil([this] { return reply_ || loss_; });
  return reply_.value_or(json::object());
}

void TestClient::Change(const std::function<void()>& change) {
  const std::lock_guard lock(mutex_);
  change();
  changed_.notify_all();
}

void TestClient::WaitUntil(const std::function<bool()>& condition) {
  std::unique_lock lock(mutex_);
  if (!changed_.wait_for(lock, std::chrono::seconds(30), condition)) throw std::runtime_error("the server is silent");
}

std::vector<std::string> NamesOf(const std::vector<TestClient::Push>& pushes) {
  std::vector<std::string> names;
  for (const auto& push : pushes) names.push_back(push.first);
  return names;
}

json::object PushNamed(const std::vector<TestClient::Push>& pushes, const std::string& name) {
  for (auto push = pushes.rbegin(); push != pushes.rend(); ++push) {
    if (push->first == name) return push->second;
  }
  throw std::runtime_error("no push " + name);
}

ServicesTest::ServicesTest() : home(engine::Files::Persistent()), design(engine::Files::Package()) {
  Restart();
  ada = servers->SignIn("Ada");
}

void ServicesTest::Restart(double speed) {
  client.reset();
  servers.reset();
  options.speed = speed;
  servers.emplace(options);
}

void ServicesTest::Enter() {
  client.emplace(servers->GamePort());
  client->Enter(ada);
  client->TakePushes();
}

Account ServicesTest::Stored(const Login& login) {
  Account copy;
  servers->WithAccount(login.userID, [&](Account& account) { copy = account; });
  return copy;
}

void ServicesTest::Edit(const std::function<void(Player&)>& change) {
  servers->WithPlayer(ada.userID, change);
}

int ServicesTest::Owned(const ItemInfo& item) {
  int count = 0;
  Edit([&](Player& player) { count = player.Count(item); });
  return count;
}

Building ServicesTest::BuildingOf(BuildType type) {
  for (const Building& building : Stored().buildings) {
    if (building.Is(type)) return building;
  }
  throw std::runtime_error("the motel has no such building");
}

}  // namespace services
