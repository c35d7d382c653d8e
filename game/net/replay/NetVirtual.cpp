/*
 * Moves a signed-in session from one line to another. Net_Virtual_Start notes the line in
 * NetVirtual_Model and opens the virtual scene; Net_Virtual_Finish reads it there and makes the
 * switch. The order matters: Write copies the session before Disconnect ends it, and Read comes
 * after any replacement, so that the addresses go to the new client.
 */
#include "game/net/replay/NetVirtual.h"

#include "game/Common.h"
#include "game/core/LevelScene.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/net/NetBehaviour.h"
#include "game/net/replay/NetClient_Record.h"
#include "game/net/replay/NetClient_Virtual.h"

namespace game {
namespace {

// Looked up anew for each use, because ReplaceNet may have put another client in place since the
// last one.
NetClient& GameServer() {
  return NetClient::GetInstance(NetClientType::GameServer);
}

}  // namespace

bool NetVirtual_Model::Write() {
  HOOK(&NetVirtual_Model::Write, this);
  const NetClient& client = GameServer();
  if (!client.IsLogined()) return false;
  oldInfo = model::Login();
  gs_host = client.GameServerHost;
  gs_port = client.GameServerPort;
  gs_httpHost = client.GameServerHttpHost;
  gs_httpPort = client.GameServerHttpPort;
  return true;
}

void NetVirtual_Model::Read() {
  HOOK(&NetVirtual_Model::Read, this);
  GameServer().Address() = {gs_host, gs_port, gs_httpHost, gs_httpPort};
  GameData::Clear(false);
  // Comes after Clear, so that the kept login goes into the cleared data.
  model::Login().Clone(oldInfo);
}

void Net_Virtual_Start::Execute(INotice& notice) {
  HOOK(&Net_Virtual_Start::Execute, this, notice);
  NetVirtual_Model& kept = Face::facade().ModifyModel<NetVirtual_Model>();
  LevelScene* scene = LevelScene::scene();
  if (!scene || !GameServer().IsLogined()) return;
  // A notice without a NetLine means the real line.
  kept.line = notice.Get<NetLine>().value_or(NetLine::RealNet);
  scene->ToScene(GameSceneID::Virtual);
}

void Net_Virtual_Finish::Execute(INotice& notice) {
  HOOK(&Net_Virtual_Finish::Execute, this, notice);
  NetVirtual_Model* kept = Face::facade().RetrieveModel<NetVirtual_Model>();
  if (!kept) return;
  if (kept->line != NetLine::VirtualNet) return Connect_Net(kept->line == NetLine::RecordNet);
  if (!kept->Write()) return;
  GameServer().Disconnect();
  NetClient_Virtual::ReplaceNet();
  // No Connect follows here, unlike in Connect_Net: the virtual client has no socket, and its
  // component starts playing by itself.
  kept->Read();
}

void Net_Virtual_Finish::Connect_Net(bool record) {
  HOOK(&Net_Virtual_Finish::Connect_Net, this, record);
  NetVirtual_Model& kept = Face::facade().ModifyModel<NetVirtual_Model>();
  // Without a session to keep, the switch stops before anything is disconnected.
  if (!kept.Write()) return;
  GameServer().Disconnect();
  if (record) NetClient_Record::ReplaceNet();
  kept.Read();
  GameServer().Connect(kept.gs_host, kept.gs_port, NetBehaviour::ConnectorUser(), "OnNetHandShake");
}

TYPES(NetLine, NetVirtual_Model, Net_Virtual_Start, Net_Virtual_Finish);

}  // namespace game
