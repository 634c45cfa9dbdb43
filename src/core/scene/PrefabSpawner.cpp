/*
 * Clones the prefab at each enabling and destroys that clone at disabling.
 */
#include "core/scene/PrefabSpawner.h"

#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

void PrefabSpawner::onEnable() {
    if (!prefab) return;
    m_child = prefab->clone();
    m_child->setParent(&object(), engine::Keep::World);
}

void PrefabSpawner::onDisable() {
    // Null if there was no prefab to clone.
    if (m_child) engine::destroy(*m_child);
}

static const engine::Named<PrefabSpawner> s_named;

}  // namespace game
