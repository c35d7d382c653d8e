#include "services/Site.h"

#include "engine/core/Files.h"
#include "services/Answer.h"
#include "services/PrivateFile.h"

namespace services {

// A damaged file of ports is ignored: the servers then take new ones.
Site::Site(std::filesystem::path portsFile, const Options& options)
    : patience(options.patience),
      talk(options.talk),
      mostLines(options.mostLines),
      newcomers(options.newcomers),
      portsFile_(std::move(portsFile)) {
  const std::optional<json::value> stored = engine::TryParseJson(engine::Files::ReadText(portsFile_).value_or(""));
  if (!stored || !stored->is_object()) return;
  for (const auto& entry : stored->get_object()) {
    const int64_t* port = entry.value().if_int64();
    if (port && *port > 0 && *port <= UINT16_MAX) ports_[entry.key()] = static_cast<int>(*port);
  }
}

int Site::OpenPort(const std::string& server, engine::FunctionRef<int(int)> listen) {
  int& port = ports_[server];
  return port = listen(port);
}

void Site::SavePorts() const {
  json::object ports;
  for (const auto& [server, port] : ports_) ports[server] = port;
  UpdatePrivateFile(portsFile_, ToJsonText(ports) + '\n');
}

}  // namespace services
