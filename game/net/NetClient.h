// NetClient is the game's end of one line to a server. What arrives is queued on the socket's thread, where no script
// may run. When the session drains the queue, the main thread reads it and hands it to its handler. There is at most
// one client of each type.
#pragma once

#include <deque>
#include <map>
#include <mutex>

#include "game/net/NetMessage.h"

namespace engine {
class SocketClient;
enum class SocketState;
}  // namespace engine

namespace game {

enum class ELoginStep { NotLogin, Handshake, Login };
ENUM(ELoginStep, NotLogin, Handshake, Login)

// The addresses that the gate has given. The HTTP address is for the relay.
struct ServerAddress {
  std::string GameServerHost{};
  int GameServerPort = 0;
  std::string GameServerHttpHost{};
  int GameServerHttpPort = 0;
  FIELDS(ServerAddress, GameServerHost, GameServerPort, GameServerHttpHost, GameServerHttpPort)
};

class NetClient : public Hookable, public ServerAddress, public std::enable_shared_from_this<NetClient> {
 public:
  static constexpr const char* kStateHandler = "OnNetStateChanged";

  // GetInstance makes the client, and the session, on first use. The reference is valid until the client is
  // disconnected.
  static NetClient& GetInstance(NetClientType type, const std::string& netStateChanged = kStateHandler);
  // IsHaveConnection says whether the client exists, in whatever state.
  static bool IsHaveConnection(NetClientType type);
  // Destroy ends the session, and closes and forgets every client.
  static void Destroy();

  // AddReceiver sends messages to the INetReceiver components of the object, after those of the objects added before.
  static void AddReceiver(Object& receiver);
  static void RemoveReceiver();  // removes the destroyed ones

  // IsLoss says whether a change of state says that the line is lost, or could not be opened.
  static bool IsLoss(const NetMessage& message);
  // IsKick says whether a change of state is a kick by the server, and with which code.
  static bool IsKick(const NetMessage& message, int& kickReason);
  // The code of a reply. A reply without a code is given 200.
  static int CheckResponseCode(JsonObject& data);

  NetClient(NetClientType type, const std::string& netStateChanged);
  virtual ~NetClient();

  ServerAddress& Address() { return *this; }
  SocketState Status() const;
  bool IsLogined() const { return LoginStep == ELoginStep::Login; }
  int MessageCount() const;
  std::vector<NetMessage> Messages() const;  // those that wait for the main thread, the oldest first
  int WaitingCount() const;                  // requests without an answer
  uint64_t LatestNumber() const { return latestNumber_; }
  std::vector<JsonObject> WaitingAt(std::string_view route) const;

  // Connect does nothing while a line is open or being opened.
  void Connect(const std::string& host, int port, const JsonObject& user, const std::string& netHandshake);
  // Request returns false while not connected; the handler is not called then. If the line is lost before the reply,
  // the handler gets NetCode::LINE_LOST.
  virtual bool Request(const std::string& route, const JsonObject& message, const std::string& callbackName);
  // On registers a push for as long as this line lasts. An empty `callbackName` stands for the push's own name.
  virtual void On(const std::string& eventName, const std::string& callbackName);
  // Disconnect closes a connected client and forgets it. What is still in its queue is never delivered.
  virtual void Disconnect();

  void Enqueue(NetMessage message);  // from any thread
  virtual std::optional<NetMessage> Dequeue();
  void BroadcastMessage();

  NetClientType ClientType;
  ELoginStep LoginStep = ELoginStep::NotLogin;

  FIELDS(NetClient, ClientType, LoginStep)

 protected:
  // This constructor makes a client without a socket, for the recorded sessions.
  explicit NetClient(NetClientType type);

  // Install puts the client in the place of any other of its type.
  static void Install(std::shared_ptr<NetClient> client);
  // Forget takes this client out of the table, which may destroy it.
  void Forget();

 private:
  struct Arrival {
    NetMessage message{};
    bool saysItsCode = false;  // the response holds a code that has not been read yet
  };

  void CloseSocket();
  void OnStateChanged(SocketState state, const std::string& reason, const std::string& handler);
  void Receive(NetMessage message, JsonObject response);
  void Queue(Arrival arrival);
  std::optional<Arrival> TakeOldest();
  std::optional<NetMessage> TakeWaiting(uint64_t number);
  void FailWaiting();
  void Hand(const NetMessage& message) const;

  // messageLock_ guards messages_ and waiting_.
  mutable std::recursive_mutex messageLock_;
  std::deque<Arrival> messages_;
  std::map<uint64_t, NetMessage> waiting_;  // requests without an answer, as the messages that will carry the answers

  uint64_t latestNumber_ = 0;  // of the requests so far
  bool forgotten_ = false;
  std::unique_ptr<SocketClient> socket_;
};

}  // namespace game
