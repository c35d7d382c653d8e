#include "tests/support/NewsStorm.h"

#include "engine/scene/World.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "services/Services.h"
#include "services/Telling.h"

namespace game {
namespace {

bool IsSomethingUnderWay() {
  const NetBehaviour* session = NetBehaviour::Instance();
  if (!session || session->IsSigningIn() || !session->Unanswered().empty()) return true;
  NetClient& line = NetClient::GetInstance(NetClientType::GameServer);
  return !line.IsLogined() || line.WaitingCount() + line.MessageCount() > 0;
}

}  // namespace

void LetNewsPour(services::Services& servers) {
  World::Current().At(Stage::SceneSwitch, [&servers, next = std::make_shared<size_t>()] {
    if (IsSomethingUnderWay()) return;
    const std::string& player = model::Login().UserID;
    const auto news = servers.WouldTell(player).pushes;
    const auto& [name, body] = news[(*next)++ % news.size()];
    servers.Push(player, name, body);
  });
}

}  // namespace game
