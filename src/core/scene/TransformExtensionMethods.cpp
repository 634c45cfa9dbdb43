/*
 * Walks a scene object's tree through children() to find objects by name or path, or to change
 * their layers, activity, renderers and transforms. The recursive functions handle an object
 * before its children, so in each branch a higher match comes before a deeper one. A null object
 * ends a search with null or an empty list, and the Util functions that change something then do
 * nothing.
 */
#include "core/scene/TransformExtensionMethods.h"

#include <algorithm>

#include "core/text/Text.h"
#include "engine/Animator.h"
#include "engine/Audio.h"
#include "engine/Frame.h"
#include "engine/Particles.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

SceneObject* FindChildRecursive(SceneObject* object, std::string_view name) {
    // Null and a match share this line: either way the object itself is the answer, so a missing
    // object comes back as null.
    if (!object || object->name == name) return object;
    for (SceneObject* child : object->children()) {
        if (SceneObject* found = FindChildRecursive(child, name)) return found;
    }
    return nullptr;
}

// Lists an object before those below it. An empty part is contained in every name, so it lists the
// whole tree.
std::vector<SceneObject*> FindContainNameChildRecursive(SceneObject* object, std::string_view part) {
    std::vector<SceneObject*> found;
    if (!object) return found;
    if (object->name.find(part) != std::string::npos) found.push_back(object);
    for (SceneObject* child : object->children()) {
        const auto below = FindContainNameChildRecursive(child, part);
        found.insert(found.end(), below.begin(), below.end());
    }
    return found;
}

static SceneObject* DirectChild(const SceneObject& object, std::string_view name) {
    const auto& children = object.children();
    const auto found = std::ranges::find_if(children, [&](const SceneObject* child) { return child->name == name; });
    return found == children.end() ? nullptr : *found;
}
// Empty steps do the climbing. "//Unit" splits into "", "" and "Unit": the first empty step sets
// `up`, the second moves to the parent, and "Unit" is then looked up among the parent's children.
// A single empty step, as in "Center//Unit", changes nothing.
SceneObject* Util::Find(SceneObject* object, std::string_view path) {
    if (path.empty()) return nullptr;
    bool up = false;  // the last step was empty: a second empty one means the parent
    for (const std::string_view step : Split(path, '/')) {
        // Stops after a missing step and also after climbing above an object without a parent, so
        // the result is null in both cases.
        if (!object) break;
        if (!step.empty()) {
            object = DirectChild(*object, step);
        } else if (up) {
            object = object->parent();
        }
        // Cleared after a climb, so that each level up takes two empty steps of its own.
        up = step.empty() && !up;
    }
    return object;
}

void DestroyChildrenAll(SceneObject& object, std::string_view name) {
    for (SceneObject* child : object.children()) {
        if (name.empty() || child->name == name) destroy(*child);
    }
}

void SetParent(SceneObject& object, SceneObject* parent, Vec3 localPosition) {
    // The parent comes first: attaching with Keep::World may rewrite the local position, which
    // would undo the one given here.
    object.setParent(parent, Keep::World);
    object.localPosition = localPosition;
}

void SetLayersRecursively(SceneObject& object, int layer) {
    object.layer = layer;
    for (SceneObject* child : object.children()) SetLayersRecursively(*child, layer);
}

void ReplaceLayerRecursively(SceneObject& object, int layer, int newLayer) {
    // Objects on another layer keep it, but the walk goes on below them, since their children may
    // still be on the old one.
    if (object.layer == layer) object.layer = newLayer;
    for (SceneObject* child : object.children()) ReplaceLayerRecursively(*child, layer, newLayer);
}

void Util::SetAllChildActive(SceneObject* object, bool active, ActiveOf which) {
    if (!object) return;
    const std::vector<SceneObject*> children = object->children();  // a copy, as objects that wake may change the list
    for (SceneObject* child : children) child->setActive(active);
    // With ActiveOf::Children the object keeps its own state.
    if (which == ActiveOf::ObjectAndChildren) object->setActive(active);
}

// An inactive object of this name isn't found, so a second one with the same name is then created.
SceneObject& Util::FindOrCreate(std::string_view name) {
    SceneObject* const found = findObject(name);
    return found ? *found : *new SceneObject(std::string(name));
}

void Util::SetShowHideRenderer(SceneObject* object, bool show, EffectsToo effects) {
    if (!object) return;
    for (Renderer* renderer : object->getAll<Renderer>()) {
        // The mark may stand anywhere in the name, so "hero_fx_glow" is left alone too. Only the
        // renderer's own object is checked, not those above it.
        if (renderer->object().name.find("fx_") == std::string::npos) renderer->setEnabled(show);
    }
    if (effects == EffectsToo::No) return;
    // Switches whole objects here, not just the component. Inactive ones must be included, or
    // effects hidden by an earlier call could never be shown again.
    for (ParticleSystem* const particles : object->getAll<ParticleSystem>(true)) particles->object().setActive(show);
    for (Light* const light : object->getAll<Light>(true)) light->object().setActive(show);
}

void Util::PlayAnimationInChildren(const SceneObject* object, std::string_view clip) {
    const auto animators = object ? object->getAll<Animator>() : std::vector<Animator*>();
    // The clip is looked up in lower case, so "Idle" plays the state "idle". If the first animator
    // lacks the state, nothing plays, even when a later one has it.
    if (const std::string key = ToLower(clip); !animators.empty() && animators[0]->hasState(key)) {
        animators[0]->play(key);
    }
}
void Util::RemoveAudioListener(const SceneObject* object) {
    if (!object) return;
    for (AudioListener* const listener : object->getAll<AudioListener>()) destroyNow(*listener);
}

void LocalResetTransform(SceneObject& object) {
    object.localPosition = {0, 0, 0};
    object.localRotation = {1, 0, 0, 0};
    object.localScale = {1, 1, 1};
}

void LocalResetTransformFarAway(SceneObject& object) {
    LocalResetTransform(object);
    // Must follow the reset, which puts the position back to zero. It is a local position, so a
    // parent's transform still applies to it.
    object.localPosition = {0, -5000, 0};
}

void DontDestroyObject(SceneObject& object, std::string_view headName) {
    // From now on the object is found only under the joined name: "Unit" with the head "Keep_"
    // becomes "Keep_Unit". A second call would put the head in front again.
    object.name.insert(0, headName);
    object.keepOnLoad = true;
    LocalResetTransformFarAway(object);
}

}  // namespace game
