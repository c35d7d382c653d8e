// What the game may ask about the machine it runs on.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "engine/core/Action.h"

namespace engine {

class Device {
 public:
  static std::string Model();
  static std::string Id();            // made up once and kept in the preferences
  static std::string Platform();      // "Linux"
  static std::string LocalAddress();  // in its network; empty without one
  static size_t AllocatedMemory();

  // In pixels: 1920 x 1080 until the window says otherwise.
  static int ScreenWidth();
  static int ScreenHeight();
  static void SetScreenSize(int width, int height);

  // Whether large downloads are free. A desktop says yes; tests may say no.
  static bool IsOnWifi();
  static void SetOnWifi(bool onWifi);

  // Hands an HTTPS address to the opener, which the window sets to the system's browser. False if it is none.
  static bool OpenAddress(std::string_view address);
  static void SetAddressOpener(Action<const std::string&> opener);
};

}  // namespace engine
