// Searches the scene below an object and makes small changes there. A null object is allowed and has nothing below it.
#pragma once
#include <string_view>
#include <vector>

#include "engine/SceneObject.h"

namespace game {

// Finds the object itself or the first one below it with this name, depth first.
engine::SceneObject* FindChildRecursive(engine::SceneObject* object, std::string_view name);
std::vector<engine::SceneObject*> FindContainNameChildRecursive(engine::SceneObject* object, std::string_view part);

template <class T>
T* GetComponentRecursive(const engine::SceneObject& object) {  // its own, else the first one below, even if inactive
    if (T* own = object.get<T>()) return own;
    for (const engine::SceneObject* child : object.children()) {
        if (T* found = GetComponentRecursive<T>(*child)) return found;
    }
    return nullptr;
}
template <class T>
T* GetComponentRecursive(engine::SceneObject* object, std::string_view name) {  // of the first object with this name
    engine::SceneObject* found = FindChildRecursive(object, name);
    return found ? found->get<T>() : nullptr;
}

void DestroyChildrenAll(engine::SceneObject& object, std::string_view name = {});  // direct children; no name: all
void SetParent(engine::SceneObject& object, engine::SceneObject* parent, engine::Vec3 localPosition);
void SetLayersRecursively(engine::SceneObject& object, int layer);                   // also everything below it
void ReplaceLayerRecursively(engine::SceneObject& object, int layer, int newLayer);  // leaves other layers alone
void LocalResetTransform(engine::SceneObject& object);
void LocalResetTransformFarAway(engine::SceneObject& object);  // far away from every camera

// Keeps an object alive, out of sight, when the scene changes. `headName` is put in front of its name.
void DontDestroyObject(engine::SceneObject& object, std::string_view headName = {});

namespace Util {
// Finds a path such as "Center/Unit" among direct children only, while SceneObject::find also looks deeper. "//Unit" is
// a sibling of the object. Null when a step is missing.
engine::SceneObject* Find(engine::SceneObject* object, std::string_view path);

enum class ActiveOf { ObjectAndChildren, Children };
void SetAllChildActive(engine::SceneObject* object, bool active, ActiveOf which = ActiveOf::ObjectAndChildren);
inline void SetFindChildActive(engine::SceneObject* object, std::string_view name, bool active) {
    SetAllChildActive(FindChildRecursive(object, name), active);
}

engine::SceneObject& FindOrCreate(std::string_view name);  // an active object of this name, anywhere, else a new one

// Shows or hides the renderers of the object and of active objects below it, except those of effects ("fx_…"). With
// EffectsToo::Yes, also the objects of all particle systems and lights, even inactive ones.
enum class EffectsToo { No, Yes };
void SetShowHideRenderer(engine::SceneObject* object, bool show, EffectsToo effects = EffectsToo::No);

void PlayAnimationInChildren(const engine::SceneObject* object, std::string_view clip);  // on the first animator only
void RemoveAudioListener(const engine::SceneObject* object);                             // also from active children

template <class T>
T* TryAddComponet(engine::SceneObject* object) {
    return object ? &object->getOrAdd<T>() : nullptr;
}
}  // namespace Util

}  // namespace game
