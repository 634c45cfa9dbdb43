#include "engine/Named.h"
#include "ui/system/WindowDisplay.h"

namespace game {

// The shade behind the main screen's bars. All of it is in its template.
class GUI_MainMenuBarBgScreen final : public WindowDisplay {};

static const Named<GUI_MainMenuBarBgScreen> s_named;

}  // namespace game
