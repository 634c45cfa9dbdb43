/*
 * Gives an object and all its descendants one layer, by recursion through the children.
 */
#include "engine/Layers.h"

#include "engine/SceneObject.h"

namespace engine {

void setLayer(SceneObject& object, int number) {
    object.layer = number;
    for (SceneObject* child : object.children()) setLayer(*child, number);
}

}  // namespace engine
