/*
 * Runs a small form from a script: listeners attached in Lua react to typed text and clicks, and
 * the outcome is read back from the canvas.
 */
#include "engine/script/Machine.h"
#include "tests/support/engine/CanvasTest.h"

namespace engine::ui {
namespace {

using CanvasBindingsTest = CanvasTest;

TEST_F(CanvasBindingsTest, AScriptRunsAForm) {
  Show(R"({"use": "Column", "children": [{"name": "Name", "use": "Input"}, {"name": "Quiet", "use": "Switch"},
                                         {"name": "Save", "use": "Button"}, {"name": "Note", "use": "Text"}]})");
  script::Machine machine;
  // The toggle's listener stores its state in a local that the button's listener reads later, so
  // the closures must outlive this chunk, and Quiet must be clicked before Save to give "true".
  machine.Evaluate(R"(
    local function widget(name, kind) return Object.Find(name):Get(kind) end
    local quiet = false
    widget('Quiet', 'Toggle'):Changed():Add(function(on) quiet = on end)
    widget('Save', 'Button'):Clicked():Add(function()
      widget('Note', 'Text'):SetText(widget('Name', 'InputField'):GetText() .. ' ' .. tostring(quiet))
    end))");
  Player::Type("Name", "Odell");
  Player::Click("Quiet");
  Player::Click("Save");
  EXPECT_EQ(Player::Read("Note"), "Odell true");
}

}  // namespace
}  // namespace engine::ui
