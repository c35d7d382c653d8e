// The game's end of one line to a server. Whatever arrives is queued on the socket's thread, where no script may run,
// and read and handed to its handler on the main thread, when the session drains the queue. There is at most one client
// of each type.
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

// Where a client connects to; the gate says so. The HTTP address is for the relay.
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

  // Makes the client, and the session, on first use. The reference is good until the client is disconnected.
  static NetClient& GetInstance(NetClientType type, const std::string& netStateChanged = kStateHandler);
  // Whether there is such a client, whatever its state.
  static bool IsHaveConnection(NetClientType type);
  // Ends the session, and closes and forgets every client.
  static void Destroy();

  // Messages go to the INetReceiver components of these objects, in this order.
  static void AddReceiver(Object& receiver);
  static void RemoveReceiver();  // those that have been destroyed

  // Whether a change of state says that the line is gone, or could not be opened.
  static bool IsLoss(const NetMessage& message);
  // Whether a change of state is a kick by the server, and with which code.
  static bool IsKick(const NetMessage& message, int& kickReason);
  // The code of a reply. One without is given 200.
  static int CheckResponseCode(JsonObject& data);

  NetClient(NetClientType type, const std::string& netStateChanged);
  virtual ~NetClient();

  ServerAddress& Address() { return *this; }
  SocketState Status() const;
  bool IsLogined() const { return LoginStep == ELoginStep::Login; }
  int MessageCount() const;
  int WaitingCount() const;  // requests without an answer
  std::vector<JsonObject> WaitingAt(std::string_view route) const;

  // Ignored while a line is open or being opened.
  void Connect(const std::string& host, int port, const JsonObject& user, const std::string& netHandshake);
  // False, and never answered, while not connected. If the line is lost first, the answer is NetCode::LINE_LOST.
  virtual bool Request(const std::string& route, const JsonObject& message, const std::string& callbackName);
  // Registers a push for as long as this line lasts. Without a handler's name the push's own is taken.
  virtual void On(const std::string& eventName, const std::string& callbackName);
  // Closes a connected client and forgets it; what is still in its queue is never delivered.
  virtual void Disconnect();

  void Enqueue(NetMessage message);  // from any thread
  virtual std::optional<NetMessage> Dequeue();
  void BroadcastMessage();

  NetClientType ClientType;
  ELoginStep LoginStep = ELoginStep::NotLogin;

  FIELDS(NetClient, ClientType, LoginStep)

 protected:
  // A client without a socket.
  explicit NetClient(NetClientType type);

  // Makes it the client of its type, in place of any other.
  static void Install(std::shared_ptr<NetClient> client);
  // Takes this client out of the table, which may be its end.
  void Forget();

 private:
  struct Arrival {
    NetMessage message{};
    bool saysItsCode = false;  // in its response, from which nobody has read it yet
  };

  void CloseSocket();
  void OnStateChanged(SocketState state, const std::string& reason, const std::string& handler);
  void Receive(NetMessage message, JsonObject response);
  void Queue(Arrival arrival);
  std::optional<Arrival> TakeOldest();
  std::optional<NetMessage> TakeWaiting(uint64_t ticket);
  void FailWaiting();
  void Hand(const NetMessage& message) const;

  // Under the lock.
  mutable std::recursive_mutex messageLock_;
  std::deque<Arrival> messages_;
  std::map<uint64_t, NetMessage> waiting_;  // requests without an answer, as the messages they will become

  uint64_t lastTicket_ = 0;
  bool forgotten_ = false;
  std::unique_ptr<SocketClient> socket_;
};

}  // namespace game
