// NetVirtual signs a player in again from within the game, by way of the virtual scene: over the real line after a long
// time in the background, or, when a script asks for it, over a line that records or one that replays.
#pragma once

#include "game/data/player/LoginInfo.h"
#include "game/framework/Face.h"
#include "game/net/NetClient.h"

namespace game {

enum class NetLine : uint16_t { RealNet, RecordNet, VirtualNet };
ENUM(NetLine, RealNet, RecordNet, VirtualNet)

// NetVirtual_Model keeps the chosen line, and what must outlive the old session.
class NetVirtual_Model : public IModel {
 public:
  // Write keeps the present session. It returns false if there is none.
  bool Write();
  // Read starts a new player model and a new client with the kept session.
  void Read();

  NetLine line = NetLine::RealNet;
  LoginInfo oldInfo;
  std::string gs_host, gs_httpHost;
  int gs_port = 0, gs_httpPort = 0;

  FIELDS(NetVirtual_Model, line, oldInfo, gs_host, gs_httpHost, gs_port, gs_httpPort)
};

// Net_Virtual_Start begins the new sign-in. The notice's body is the NetLine.
class Net_Virtual_Start : public SingleCmd {
 public:
  void Execute(INotice& notice) override;
  FIELDS(Net_Virtual_Start)
};

// Net_Virtual_Finish ends the old session and signs in over the chosen line. The virtual scene sends its notice.
class Net_Virtual_Finish : public SingleCmd {
 public:
  void Execute(INotice& notice) override;
  FIELDS(Net_Virtual_Finish)

 private:
  void Connect_Net(bool record);
};

}  // namespace game
