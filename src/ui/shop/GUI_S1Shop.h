// The one-dollar shop. Opened by OpenShop<GUI_S1Shop>(). So far only its name.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_S1Shop : public WindowDisplay {};

}  // namespace game
