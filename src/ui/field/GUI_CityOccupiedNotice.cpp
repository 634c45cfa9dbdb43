#include "engine/Named.h"
#include "ui/system/WindowDisplay.h"

namespace game {

// Announces that a city has been taken. All that it shows is in its template.
class GUI_CityOccupiedNotice final : public WindowDisplay {};

static const Named<GUI_CityOccupiedNotice> s_named;

}  // namespace game
