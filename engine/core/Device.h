// Device tells the game about the machine that it runs on.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "engine/core/Action.h"

namespace engine {

class Device {
 public:
  static std::string Model();
  static std::string Id();            // random, made once and kept in the preferences
  static std::string Platform();      // "Linux"
  static std::string LocalAddress();  // in the local network; empty without one
  static size_t AllocatedMemory();

  // The screen's size is in pixels: 1920 x 1080 until the window says otherwise.
  static int ScreenWidth();
  static int ScreenHeight();
  static void SetScreenSize(int width, int height);

  // IsOnWifi tells whether large downloads are free. A desktop says yes; tests may say no.
  static bool IsOnWifi();
  static void SetOnWifi(bool onWifi);

  // OpenAddress hands an HTTPS address to the opener, which the window sets to the system's browser. It returns false
  // for any other address.
  static bool OpenAddress(std::string_view address);
  static void SetAddressOpener(Action<const std::string&> opener);
};

}  // namespace engine
