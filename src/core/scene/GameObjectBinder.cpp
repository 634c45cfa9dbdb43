/*
 * Fills the members of plain objects from the scene objects below a binder, and finds binders from
 * one another. SetBinder hands an object and its field table to Bind, which fills the members
 * between the two group callbacks. The remaining functions search by name and number, or walk the
 * hierarchy.
 */
#include "core/scene/GameObjectBinder.h"

#include <stdexcept>

namespace game {

bool BaseClassOnGameObjectBinder::SetBinder(GameObjectBinder* binder) {
    // An object that is already bound isn't bound again: the same binder gives true, another one
    // false until ResetBinder is called.
    if (!binder || m_rootBinder) return binder && m_rootBinder == binder;
    if (!m_fields)
        throw std::logic_error(engine::plainName(typeid(*this)) + " wasn't made by GameObjectBinder::Create");
    // Set before Bind, so that RootBinder() already works in OnPreBinding.
    m_rootBinder = binder;
    // The table belongs to the class given to Create, so Bind needs the address of the whole
    // object, which can differ from `this` under multiple inheritance.
    binder->Bind(dynamic_cast<void*>(this), *m_fields, this);
    return true;
}

const std::string& GameObjectBinder::BinderID() const {
    return m_binderID->empty() ? object().name : m_binderID.value;
}

void GameObjectBinder::Bind(void* target, const engine::FieldTable& fields, IBoundGameObjectGroup* group) {
    if (group) group->OnPreBinding(*this);
    engine::bindFields(target, fields, object());
    if (group) group->OnPostBinding(*this);
}

engine::SceneObject* GameObjectBinder::FindGameObject(std::string_view id, int index) const {
    engine::SceneObject* const one = FindGameObject(std::string(id) + std::to_string(index));
    return one || index != 0 ? one : FindGameObject(id);  // a single object has no number
}

std::vector<engine::SceneObject*> GameObjectBinder::FindGameObjects(std::string_view id) const {
    // The count so far is the next number, so the first gap ends the list: slots0, slots1 and
    // slots3 give two objects.
    std::vector<engine::SceneObject*> found;
    while (engine::SceneObject* next = FindGameObject(id, static_cast<int>(found.size()))) found.push_back(next);
    if (engine::SceneObject* single = found.empty() ? FindGameObject(id) : nullptr) found.push_back(single);
    return found;
}

GameObjectBinder* GameObjectBinder::ParentBinder() const {
    return object().parent() ? object().parent()->getAbove<GameObjectBinder>() : nullptr;
}
GameObjectBinder* GameObjectBinder::FindTopHierarchyBinder() const {
    GameObjectBinder* top = nullptr;
    for (GameObjectBinder* next = ParentBinder(); next; next = next->ParentBinder()) top = next;
    return top;
}

// Doesn't look below a binder it has found: if A contains B and B contains C, A gets only B.
static void CollectNearest(const engine::SceneObject& object, std::vector<GameObjectBinder*>& found) {
    for (const engine::SceneObject* child : object.children()) {
        if (auto* binder = child->get<GameObjectBinder>()) {
            found.push_back(binder);
        } else {
            CollectNearest(*child, found);
        }
    }
}

std::vector<GameObjectBinder*> GameObjectBinder::GetChildBinders() const {
    std::vector<GameObjectBinder*> found;
    CollectNearest(object(), found);
    return found;
}

GameObjectBinder* GameObjectBinder::GetChildBinder(std::string_view binderID) const {
    for (GameObjectBinder* child : GetChildBinders()) {
        if (child->BinderID() == binderID) return child;
    }
    return nullptr;
}

// Each id is looked up among the nearest binders of the one before. An empty path gives null, not
// this binder.
GameObjectBinder* GameObjectBinder::GetBinderInChildren(const std::vector<std::string_view>& path) const {
    GameObjectBinder* at = nullptr;
    for (const std::string_view id : path) {
        at = (at ? at : this)->GetChildBinder(id);
        if (!at) return nullptr;
    }
    return at;
}

}  // namespace game
