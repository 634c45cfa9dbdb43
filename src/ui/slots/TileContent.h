// Tells what a tile or picture shows, for code that reads a window as text. It sits on the tile's scene object.
#pragma once
#include "core/ObjID.h"
#include "engine/Component.h"

namespace game {

struct TileContent final : Component {
    ObjID id;  // empty: only a picture
};

}  // namespace game
