// URLSetting holds the server addresses, which the launch scene and the updater fill in. They are empty until then.
#pragma once

#include <string>

#include "engine/core/PerWorld.h"
#include "engine/core/Type.h"

namespace game {
namespace scriptframe {

struct URLSetting {
  std::string START_UP_URL;         // the address directory
  std::string SERVER_RESOURCE_URL;  // base of the bundles, ending in "/"
  std::string CHANNEL_URL;          // the store's page for a new application
  std::string APP_DOWNLOAD_URL;
  std::string LOGIN_URL;
  std::string REPORT_ERROR_URL;
  std::string SERVER_LIST_URL;
  std::string NOTICE_URL;
  FIELDS(URLSetting, START_UP_URL, SERVER_RESOURCE_URL, CHANNEL_URL, APP_DOWNLOAD_URL, LOGIN_URL, REPORT_ERROR_URL,
         SERVER_LIST_URL, NOTICE_URL)

  static URLSetting& Get() { return engine::PerWorld<URLSetting>(); }
};

}  // namespace scriptframe

using scriptframe::URLSetting;

}  // namespace game
