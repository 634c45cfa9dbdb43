// Loads templates, scenes and other assets from the program's own resources and from bundle files.
//
// A template is a scene object outside the scene that never wakes: clone it to use it. A window needs no file: without
// one, the template of "ui/GUI_MailWindow" is an object with a component of the class GUI_MailWindow. A file adds what
// the class can't say; a bundle contains many such files by name:
//     {"components": ["BoxCollider"], "settings": {"m_closedLifeTime": 5}, "layer": "Ground",
//      "children": {"DM_lock": {"position": [0, 1, 0]}}}
// Sounds and effects need no file either. A path "sound_…" gives a clip. A path "effect_…/fx_…" gives a particle
// system, but "effect_ui…/fx_…" an animator that plays any state, because windows wait for its end.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Routine.h"
#include "engine/SceneObject.h"

namespace engine {

// An asset that isn't a scene object, such as a "Font", "Texture" or "Video". The kind "Sound" makes an AudioClip,
// {"kind": "Sound", "length": 2.5}, and the kind "Atlas" an Atlas:
//     {"kind": "Atlas", "width": 64, "height": 32, "sprites": {"icon_food": [0, 0, 32, 32]}}
class Asset : public Object {
public:
    std::string name;
    std::string kind;
    std::string text;  // the "text" of its JSON file, or all of a plain text file
};

// Lists the bundles that each bundle needs, directly or indirectly.
class BundleManifest : public Object {
public:
    std::map<std::string, std::vector<std::string>, std::less<>> dependencies;
    const std::vector<std::string>& allDependencies(std::string_view bundle) const;
};

class AssetBundle : public Object {
public:
    static AssetBundle* open(const std::string& file, std::size_t offset = 0);  // null: no such bundle
    Object* load(std::string_view name);  // the same object each time; null: the bundle doesn't have it
    const std::vector<std::string>& assetNames() const { return m_assetNames; }
    const std::vector<std::string>& sceneNames() const { return m_sceneNames; }
    std::string sceneFile(std::string_view name) const;
    void close(bool destroyAssets);  // also deletes the bundle object

private:
    std::map<std::string, std::string, std::less<>> m_assets, m_scenes;  // their JSON by name
    std::map<std::string, Ref<Object>, std::less<>> m_loaded;
    std::vector<std::string> m_assetNames, m_sceneNames;
};

// A bundle, asset or scene that is being loaded. It arrives in a later frame.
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

// Loads a template or a text from the program's own resources. Null: there is none.
Object* loadResource(std::string_view path);
void unloadResources();  // later calls read the files anew
bool needsNoFile(std::string_view path);

// Loads scenes of the program and of open bundles. The new objects replace all root objects without keepOnLoad, or are
// added beside them. False: there is no such scene.
enum class SceneMode { Replace, Beside };
bool hasScene(std::string_view name);
bool loadScene(std::string_view name, SceneMode mode = SceneMode::Replace);
AssetRequest loadSceneAsync(std::string_view name, SceneMode mode = SceneMode::Replace);
const std::string& activeScene();

}  // namespace engine
