#include "platform/ResourcesEx.h"

#include "core/GameObjectContainer.h"
#include "core/PoolEntity.h"

namespace game {

void ResourcesEx::Destroy(engine::SceneObject* object) {
    if (!object) return;
    const bool pooled = GameObjectContainer::ValidInstance() && GameObjectContainer::Instance().Contains(*object);
    // One that its pool refuses because it is full would stay in the scene for ever.
    if (pooled && (GameObjectContainer::Instance().Push(object) || object->get<PoolEntity>()->IsIdle)) return;
    engine::destroy(*object);
}

}  // namespace game
