// Item tiles of the boxes.
#pragma once
#include "core/ObjID.h"

namespace engine {
class SceneObject;
}

namespace game {

// What the hero's next grade takes: the player's pieces of that hero, and the official ones that make up the rest.
void ShowHeroPieces(const ObjID& hero, engine::SceneObject& slotHeroPiece, engine::SceneObject& slotOfficialPiece);

}  // namespace game
