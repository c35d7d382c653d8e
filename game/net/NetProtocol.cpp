// The constants of the protocol, as scripts know them.
#include "game/net/NetProtocol.h"

#include "game/Common.h"
#include "game/net/NetBehaviour.h"

namespace game {
namespace {

// The flag exists for its initialiser, which does the exposing at program start. The calls are
// chained with &&, so a group whose Expose returns false keeps all the groups after it from being
// exposed. The constants are passed by address as template arguments: renaming one in
// NetProtocol.h breaks the build here, but a new one stays unknown to scripts until it is added to
// this list.
const bool kNetTypesExposed =
    script::Expose<&NetBehaviour::Instance>() &&
    script::Expose<&NetCode::OK, &NetCode::ERROR, &NetCode::OLD_CLIENT, &NetCode::LOGIN_OK, &NetCode::LINE_LOST>() &&
    script::Expose<&NetKey::STATUS, &NetKey::CODE, &NetKey::MESSAGE, &NetKey::REASON, &NetKey::APP_ID,
                   &NetKey::APP_VERSION, &NetKey::RES_VERSION, &NetKey::CHANNEL_ID, &NetKey::LOGIN_CHANNEL_ID,
                   &NetKey::USER_ID, &NetKey::LOGIN_ID, &NetKey::OPEN_ID, &NetKey::TOKEN, &NetKey::NICKNAME,
                   &NetKey::DISPLAY_ID, &NetKey::SCORE, &NetKey::GAME_COUNT, &NetKey::WIN_COUNT, &NetKey::KILL_COUNT,
                   &NetKey::SERVER_ID, &NetKey::SERVER, &NetKey::SERVERS, &NetKey::PVP, &NetKey::LOGIC, &NetKey::CHAT,
                   &NetKey::URL_FEEDBACK, &NetKey::TYPE, &NetKey::HOST, &NetKey::PORT, &NetKey::HTTP_HOST,
                   &NetKey::HTTP_PORT>() &&
    script::Expose<&NetRoute::GATE_QUERY_ENTRY, &NetRoute::CONNECTOR_LOGIN, &NetRoute::GET_USER_INFO>() &&
    script::Expose<&NetServerType::GATE, &NetServerType::CONNECTOR, &NetServerType::GATE_CHAT,
                   &NetServerType::CONNECTOR_CHAT>() &&
    script::Expose<&ServerStatus::OK, &ServerStatus::MAINTENANCE>();

}  // namespace

}  // namespace game
