// Serves the update folder. The folder is read anew for every request, so what is published counts at once.
#include "services/web/UpdateRoutes.h"

#include "engine/assets/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "game/bundles/BundleNames.h"
#include "services/web/WebServer.h"

namespace services {
namespace {

using engine::Files;
using game::UpdateFileNames;
namespace json = boost::json;

// The slash at the end makes the route take everything below it, and lets the rest of a path serve
// as the file's name.
constexpr std::string_view kFilesPath = "/updates/";

json::object Directory(const Files::Path& folder, const std::string& serverUrl) {
  const std::string filesUrl = serverUrl + std::string(kFilesPath);
  const std::string bundles = game::AssetBundleConfig::AssetBundlesFolderName;
  json::object reply{{"serverlist", serverUrl + "/servers"},
                     {"verifying", serverUrl + "/login"},
                     {"logserver", serverUrl + "/log"},
                     {"res", filesUrl + bundles + "/"}};
  // Without a version file the key is left out of the reply, rather than sent empty.
  if (auto version = Files::ReadText(folder / bundles / UpdateFileNames::AppVersionFileName))
    reply["app_version"] = *version;
  if (auto version = Files::ReadText(folder / bundles / UpdateFileNames::ResVersionFileName))
    reply["res_version"] = *version;

  // directory.json holds the publisher's own keys. A value "./name" becomes the address of that file in the folder.
  const json::value own = engine::ParseJson(Files::ReadText(folder / "directory.json").value_or("{}"));
  // These entries are set last, so the publisher can override any key above, such as "res".
  // Content that is not an object throws, and the web server answers with status 500.
  for (const auto& entry : own.as_object()) {
    const json::string* text = entry.value().if_string();
    const bool local = text && text->starts_with("./");
    // "./notice.html" loses its first two characters and becomes the server's address with
    // "/updates/notice.html". Values that are not text pass unchanged.
    reply[entry.key()] = local ? json::value(filesUrl + std::string(text->subview(2))) : entry.value();
  }
  return reply;
}

WebReply File(const Files::Path& folder, const std::string& name) {
  std::error_code none;
  // The name is checked before it is joined, because an absolute path would replace the folder.
  // The error code keeps a failed lookup from throwing, so it gives "not found" too.
  if (!engine::IsPlainRelativeName(name) || !std::filesystem::is_regular_file(folder / name, none))
    return {.status = kNotFound};
  return {.type = "application/octet-stream", .file = folder / name};
}

}  // namespace

void AddUpdateRoutes(WebServer& web, const std::filesystem::path& folder) {
  web.Route("/startup", [folder, url = web.Url()](const WebRequest&) {
    return WebReply{.body = engine::ToJsonText(Directory(folder, url))};
  });
  // For "/updates/a/b.bin" the nine characters of the prefix are dropped, and "a/b.bin" is looked
  // up.
  web.Route(std::string(kFilesPath),
            [folder](const WebRequest& request) { return File(folder, request.path.substr(kFilesPath.size())); });
}

}  // namespace services
