// Templates, scenes and other assets, from the program's own resources and from bundle files.
//
// A template is a scene object that lies outside the scene and never wakes: clone it to use it. A window needs no
// file: where none says more, the template of "ui/GUI_MailWindow" is an object with the class GUI_MailWindow. A file
// lists what a class can't say, and bundles hold such files by name:
//     {"components": ["BoxCollider"], "settings": {"m_closedLifeTime": 5}, "layer": "Ground",
//      "children": {"DM_lock": {"position": [0, 1, 0]}}}
// Nor do sounds and effects. What lies under "sound_…" is a clip. An effect, whose name begins with "fx_", has a
// particle system under "effect_…"; under "effect_ui" an animator that plays any state, for windows wait until that has
// ended.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Routine.h"
#include "engine/SceneObject.h"

namespace engine {

// An asset that is no scene object; its kind says what: "Font", "Texture", "Video". One of the kind "Sound" is an
// AudioClip: {"kind": "Sound", "length": 2.5}, and one of the kind "Atlas" is an Atlas:
//     {"kind": "Atlas", "width": 64, "height": 32, "sprites": {"icon_food": [0, 0, 32, 32]}}
class Asset : public Object {
public:
    std::string name;
    std::string kind;
    std::string text;  // what its file says
};

// Which bundles each bundle needs, the indirect ones too.
class BundleManifest : public Object {
public:
    std::map<std::string, std::vector<std::string>, std::less<>> dependencies;
    const std::vector<std::string>& allDependencies(std::string_view bundle) const;
};

class AssetBundle : public Object {
public:
    static AssetBundle* open(const std::string& file, std::size_t offset = 0);  // null: no such bundle
    Object* load(std::string_view name);  // the same object each time; null when it isn't in here
    const std::vector<std::string>& assetNames() const { return m_assetNames; }
    const std::vector<std::string>& sceneNames() const { return m_sceneNames; }
    std::string sceneFile(std::string_view name) const;
    void close(bool destroyAssets);  // the bundle itself is gone afterwards

private:
    std::map<std::string, std::string, std::less<>> m_assets, m_scenes;  // their JSON by name
    std::map<std::string, Ref<Object>, std::less<>> m_loaded;
    std::vector<std::string> m_assetNames, m_sceneNames;
};

// Something on its way. It comes in a later frame.
class AssetRequest {
public:
    bool done() const { return m_state->done; }
    float progress() const { return m_state->done ? 1.0f : 0.0f; }
    Object* result() const { return m_state->result; }
    Wait wait() const {
        return until([state = m_state] { return state->done; });
    }

    struct State {
        bool done = false;
        Ref<Object> result;
    };
    explicit AssetRequest(std::shared_ptr<State> state) : m_state(std::move(state)) {}

private:
    std::shared_ptr<State> m_state;
};
AssetRequest openBundleAsync(const std::string& file, std::size_t offset = 0);
AssetRequest loadAsync(AssetBundle& bundle, std::string_view name);
AssetRequest loadResourceAsync(std::string_view path);

// From the program's own resources: templates and texts. Null when there is none.
Object* loadResource(std::string_view path);
void unloadResources();  // the next call reads them anew
bool needsNoFile(std::string_view path);

// Scenes of the program and of open bundles. The new objects replace all roots that don't have keepOnLoad, or stand
// beside them. False: there is no such scene.
enum class SceneMode { Replace, Beside };
bool hasScene(std::string_view name);
bool loadScene(std::string_view name, SceneMode mode = SceneMode::Replace);
AssetRequest loadSceneAsync(std::string_view name, SceneMode mode = SceneMode::Replace);
const std::string& activeScene();

}  // namespace engine
