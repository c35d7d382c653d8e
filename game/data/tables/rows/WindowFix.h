// WindowFix says how one window is built and shown.
#pragma once

#include <cstdint>

#include "game/data/tables/rows/StaticFix.h"

namespace game {

// WindowType is the layer. Fixed is drawn lowest, Overlay highest.
enum class WindowType { Normal, Fixed, Overlay };
ENUM(WindowType, Normal, Fixed, Overlay)

// WindowMode is what opening the window does to the others: nothing, hide the one below until this one closes, or hide
// them all.
enum class WindowMode { Normal, Reverse, HideOther };
ENUM(WindowMode, Normal, Reverse, HideOther)

struct WindowFix : StaticFix {
  uint16_t UIID = 0;
  WindowType UIType{};
  WindowMode UIMode{};
  int PanelDepth = 0;
  std::string PanelName{};  // the name of its template
  std::string PanelView{};  // the name of its view class
  bool IsClearStack = false;
  FIELDS(WindowFix, UIID, UIType, UIMode, PanelDepth, PanelName, PanelView, IsClearStack)

  int Index() const override { return UIID; }
  WindowFix() = default;

  WindowFix(uint16_t uIID, uint16_t uIType, uint16_t uIMode, int panelDepth, std::string panelName,
            std::string panelView, int isClearStack)
      : UIID(uIID),
        UIType(WindowType(uIType)),
        UIMode(WindowMode(uIMode)),
        PanelDepth(panelDepth),
        PanelName(std::move(panelName)),
        PanelView(std::move(panelView)),
        IsClearStack(isClearStack != 0) {}
};

}  // namespace game
