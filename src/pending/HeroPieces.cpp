/*
 * Shows nothing and leaves both scene objects untouched.
 */
#include "ui/messages/HeroPieces.h"

#include "pending/NotBuilt.h"

namespace game {

void ShowHeroPieces(const ObjID&, engine::SceneObject&, engine::SceneObject&) {
    NotBuilt("ShowHeroPieces");
}

}  // namespace game
