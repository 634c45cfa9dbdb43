// Searches and small changes of the scene below an object. An absent object has nothing below it.
#pragma once
#include <string_view>
#include <vector>

#include "engine/SceneObject.h"

namespace game {

// The object itself or the first below it with this name; all that lies below a child comes before the next child.
engine::SceneObject* FindChildRecursive(engine::SceneObject* object, std::string_view name);
std::vector<engine::SceneObject*> FindContainNameChildRecursive(engine::SceneObject* object, std::string_view part);

template <class T>
T* GetComponentRecursive(const engine::SceneObject& object) {  // its own or the first below, inactive ones too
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

void DestroyChildrenAll(engine::SceneObject& object, std::string_view name = {});  // direct ones; empty: whatever name
void SetParent(engine::SceneObject& object, engine::SceneObject* parent, engine::Vec3 localPosition);
void SetLayersRecursively(engine::SceneObject& object, int layer);                   // with all that lies below
void ReplaceLayerRecursively(engine::SceneObject& object, int layer, int newLayer);  // others keep theirs
void LocalResetTransform(engine::SceneObject& object);
void LocalResetTransformFarAway(engine::SceneObject& object);  // where no camera looks

// Keeps an object, out of sight, while scenes come and go.
void DontDestroyObject(engine::SceneObject& object, std::string_view headName = {});

namespace Util {
// "Center/Unit": each step a direct child, where SceneObject::find also looks deeper. "//Unit" stands beside the
// object. Null when a step is missing.
engine::SceneObject* Find(engine::SceneObject* object, std::string_view path);

enum class ActiveOf { ObjectAndChildren, Children };
void SetAllChildActive(engine::SceneObject* object, bool active, ActiveOf which = ActiveOf::ObjectAndChildren);
inline void SetFindChildActive(engine::SceneObject* object, std::string_view name, bool active) {
    SetAllChildActive(FindChildRecursive(object, name), active);
}

engine::SceneObject& FindOrCreate(std::string_view name);  // the active one of that name, wherever it is

// All renderers of the object and what is active below it, but those of effects ("fx_…"). On request, also the objects
// of all particles and lights, inactive ones too.
enum class EffectsToo { No, Yes };
void SetShowHideRenderer(engine::SceneObject* object, bool show, EffectsToo effects = EffectsToo::No);

void PlayAnimationInChildren(const engine::SceneObject* object, std::string_view clip);  // of the first animator there
void RemoveAudioListener(const engine::SceneObject* object);                             // of what is active below, too

template <class T>
T* TryAddComponet(engine::SceneObject* object) {
    return object ? &object->getOrAdd<T>() : nullptr;
}
}  // namespace Util

}  // namespace game
