// Signs a player who is in the game in again, by way of the virtual scene: over the real line after a long time in the
// background, or, when a script asks for it, over a line that records or one that replays.
#pragma once

#include "game/data/player/LoginInfo.h"
#include "game/framework/Face.h"
#include "game/net/NetClient.h"

namespace game {

enum class NetLine : uint16_t { RealNet, RecordNet, VirtualNet };
ENUM(NetLine, RealNet, RecordNet, VirtualNet)

// The chosen line, and what must outlive the old session.
class NetVirtual_Model : public IModel {
 public:
  // Captures the session; false if there is none.
  bool Write();
  // Starts a new player model and client with what was captured.
  void Read();

  NetLine line = NetLine::RealNet;
  LoginInfo oldInfo;
  std::string gs_host, gs_httpHost;
  int gs_port = 0, gs_httpPort = 0;

  FIELDS(NetVirtual_Model, line, oldInfo, gs_host, gs_httpHost, gs_port, gs_httpPort)
};

// The notice's body is the NetLine.
class Net_Virtual_Start : public SingleCmd {
 public:
  void Execute(INotice& notice) override;
  FIELDS(Net_Virtual_Start)
};

// Sent by the virtual scene.
class Net_Virtual_Finish : public SingleCmd {
 public:
  void Execute(INotice& notice) override;
  FIELDS(Net_Virtual_Finish)

 private:
  void Connect_Net(bool record);
};

}  // namespace game
