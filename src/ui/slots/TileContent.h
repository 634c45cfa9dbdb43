// What a tile or a picture of an item shows, for who can't see it. It lies on the same object.
#pragma once
#include "core/ObjID.h"
#include "engine/Component.h"

namespace game {

struct TileContent final : Component {
    ObjID id;  // empty for a picture alone
};

}  // namespace game
