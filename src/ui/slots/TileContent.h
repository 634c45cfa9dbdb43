// What an item slot shows, for who can't see its picture. It lies beside the slot, on the same object.
#pragma once
#include "core/ObjID.h"
#include "engine/Component.h"

namespace game {

struct TileContent final : Component {
    ObjID id;  // empty for a picture alone
};

}  // namespace game
