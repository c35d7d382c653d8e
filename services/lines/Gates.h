// The two gates tell a client where the connectors are. They check no token: the connector does.
#pragma once

#include "services/lines/LineServer.h"

namespace services {

inline constexpr const char* kHost = "127.0.0.1";

class Gate : public LineServer {
 public:
  Gate(engine::SocketLoop& loop, Turns& turns, Site& site, int gamePort, int webPort)
      : LineServer(loop, turns, site, "gate"), gamePort_(gamePort), webPort_(webPort) {}

 private:
  Answer Greet(Peer&, const json::object&) override { return Code::Ok; }

  Answer Serve(Peer&, const std::string& route, const json::object&) override {
    if (route != "gate.gateHandler.queryEntry") return Code::UnknownRoute;
    return json::object{{"host", kHost}, {"port", gamePort_}, {"httpHost", kHost}, {"httpPort", webPort_}};
  }

  int gamePort_, webPort_;
};

class ChatGate : public LineServer {
 public:
  ChatGate(engine::SocketLoop& loop, Turns& turns, Site& site, int chatPort)
      : LineServer(loop, turns, site, "gate_chat"), chatPort_(chatPort) {}

 private:
  Answer Greet(Peer&, const json::object&) override {
    return json::object{{"connector", json::object{{"host", kHost}, {"port", chatPort_}}}};
  }

  Answer Serve(Peer&, const std::string&, const json::object&) override { return Code::UnknownRoute; }

  int chatPort_;
};

}  // namespace services
