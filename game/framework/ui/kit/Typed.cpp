/*
 * Copies a field's text into a per-world map at each change, and fills the field from there when
 * it is set up again.
 */
#include "game/framework/ui/kit/Typed.h"

#include <map>

#include "engine/ui/controls/InputField.h"
#include "game/Common.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"

namespace game::kit {
namespace {

struct UnsentWords {
  std::map<std::pair<std::string, std::string>, std::string> words;  // by the player's id and the field
};

}  // namespace

void KeepWhatIsTyped(ui::InputField& field, const std::string& what) {
  const std::pair place{model::Login().UserID, what};
  field.SetText(PerWorld<UnsentWords>().words[place]);
  // Added after SetText, so that filling the field does not call it. It holds a copy of `place`,
  // because it outlives this call.
  field.changed.Add([place](const std::string& words) { PerWorld<UnsentWords>().words[place] = words; });
}

}  // namespace game::kit
