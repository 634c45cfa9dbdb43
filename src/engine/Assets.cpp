/*
 * Turns JSON into scene objects and plain assets, and remembers what it made so that repeated
 * requests yield the same object. The JSON comes from a bundle, which open() splits into one text
 * per asset and scene, or from textResource(); MakeAsset parses it, and Fill applies it to an
 * object and its children. The tables of made assets hold Refs, so an entry whose asset was
 * destroyed reads as null and is made anew when next asked for. The async functions post the same
 * synchronous calls through Later and share a small state with the request.
 */
#include "engine/Assets.h"

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/Audio.h"
#include "engine/Frame.h"
#include "engine/FrameSteps.h"
#include "engine/Layers.h"
#include "engine/Log.h"
#include "engine/Named.h"
#include "engine/Resources.h"
#include "engine/Widgets.h"

namespace engine {

using Json = nlohmann::json;

static constexpr std::size_t kLargestBundle = 256u << 20;

// In the order of opening, which is also the order in which SceneFacts searches them for a scene.
static std::vector<Ref<AssetBundle>> s_bundles;
// Keyed by the full path, while the asset's own name is just the last step of it.
static std::map<std::string, Ref<Object>, std::less<>> s_resources;
static std::string s_activeScene;

static std::string_view LastStep(std::string_view path) {
    // Without a slash, rfind gives npos, and npos + 1 wraps round to 0, so the whole path is
    // returned.
    return path.substr(path.rfind('/') + 1);
}

static std::string Plain(const Json& value) {
    // dump() would leave the quotes around a string. A number or flag becomes its JSON text, so 5
    // gives "5".
    return value.is_string() ? value.get<std::string>() : value.dump();
}
static Vec3 ReadVec3(const Json& value) {
    return {value.at(0).get<float>(), value.at(1).get<float>(), value.at(2).get<float>()};
}

// Tries the readable fields of the component's class, then those of its base classes, and last the
// bound fields of its own class. False means that there is no such field or that its reader
// refused the text.
static bool ReadInto(Component& component, std::string_view name, std::string_view text, SceneObject& root) {
    for (const ClassInfo* info = &component.classInfo(); info; info = info->base) {
        for (const ReadableField& field : info->readable) {
            if (field.name == name) return field.read(component, text);
        }
    }
    for (const BoundField& field : component.classInfo().fields.fields) {
        if (field.read && field.path == name) {
            // The cast to void* gives the start of the complete object, to which the offset is
            // added; the Component part may lie elsewhere within it.
            return field.read(static_cast<char*>(dynamic_cast<void*>(&component)) + field.offset, text, root);
        }
    }
    return false;
}

// The order matters: children are filled first, so that a field reader that gets this object as
// its root finds them there, and components are added before the settings that are meant for them.
static void Fill(SceneObject& object, const Json& facts) {
    if (const auto layer = facts.find("layer"); layer != facts.end()) {
        // A name for which layerNumber gives a negative number puts the object on layer 0.
        object.layer = layer->is_string() ? std::max(layerNumber(layer->get<std::string>()), 0) : layer->get<int>();
    }
    object.tag = facts.value("tag", object.tag);
    if (facts.contains("position")) object.localPosition = ReadVec3(facts["position"]);
    if (facts.contains("rotation")) object.localRotation = fromEuler(ReadVec3(facts["rotation"]));
    if (facts.contains("scale")) object.localScale = ReadVec3(facts["scale"]);
    if (facts.contains("children")) {
        for (const auto& [name, child] : facts["children"].items()) Fill(object.findOrMake(name), child);
    }
    for (const Json& name : facts.value("components", Json::array())) {
        if (ClassInfo* info = findClass(name.get<std::string>())) {
            object.add(*info);
        } else {
            log("no component is called " + name.get<std::string>() + ", wanted by " + object.path());
        }
    }
    // Needs a name of its own: items() only refers to the JSON, and a temporary would be gone
    // before the loop starts.
    const Json settings = facts.value("settings", Json::object());
    for (const auto& [name, value] : settings.items()) {
        const auto& components = object.components();
        // Stops at the first component that accepts the setting, so if two have a field of that
        // name, the second one doesn't get it.
        const bool read = std::any_of(components.begin(), components.end(), [&, &name = name, &value = value](auto* c) {
            return ReadInto(*c, name, Plain(value), object);
        });
        if (!read) log("nothing on " + object.path() + " takes the setting " + name);
    }
    if (!facts.value("active", true)) object.setActive(false);
}

// The "kind" decides what is made. Facts without one describe a scene object, which is put under
// templates(). Values of a wrong type throw, which the overload below catches.
static Object* MakeAsset(std::string_view name, const Json& facts) {
    const std::string kind = facts.value("kind", "");
    if (kind == "Manifest") {
        auto* manifest = new BundleManifest;
        manifest->dependencies = facts.value("dependencies", decltype(manifest->dependencies)());
        return manifest;
    }
    if (kind == "Atlas") {
        auto* atlas = new Atlas;
        atlas->name = name;
        atlas->width = facts.value("width", 0);
        atlas->height = facts.value("height", 0);
        const Json sprites = facts.value("sprites", Json::object());
        for (const auto& [sprite, place] : sprites.items()) {
            atlas->sprites[sprite] = {place.at(0), place.at(1), place.at(2), place.at(3)};
        }
        return atlas;
    }
    if (!kind.empty()) {
        // `clip` and `asset` point to the same object for a sound, so the fields that all assets
        // share are filled in once below.
        auto* const clip = kind == "Sound" ? new AudioClip : nullptr;
        if (clip) clip->length = facts.value("length", clip->length);
        auto* const asset = clip ? clip : new Asset;
        asset->name = name;
        asset->kind = kind;
        asset->text = facts.value("text", "");
        return asset;
    }
    auto* made = new SceneObject(name, &templates());
    // With "{}" for GUI_MailWindow, the object gets the component of that name. A file with its
    // own "components" list gets just those. This comes before Fill, whose settings may be meant
    // for the window.
    if (ClassInfo* window = findClass(name); window && !facts.contains("components")) made->add(*window);
    Fill(*made, facts);
    return made;
}

// Returns null for a damaged file, and logs it.
static Object* MakeAsset(std::string_view name, const std::string& file) {
    Object* made = nullptr;
    guarded([&] { return "the asset " + std::string(name); }, [&] { made = MakeAsset(name, Json::parse(file)); });
    return made;
}

// Assets that aren't scene objects can be deleted at once: references to them notice it.
static void DestroyAsset(Object* asset) {
    if (!asset) return;
    dynamic_cast<SceneObject*>(asset) ? destroyNow(*asset) : delete asset;
}

const std::vector<std::string>& BundleManifest::allDependencies(std::string_view bundle) const {
    // Outlives the call, so that a reference can be returned for an unknown bundle too.
    static const std::vector<std::string> none;
    const auto found = dependencies.find(bundle);
    return found == dependencies.end() ? none : found->second;
}

// The bundle stays registered in s_bundles, and its scenes can be found, until close(). Null also
// stands for an offset at or past the end of the file, a failed read and text that isn't a JSON
// object.
AssetBundle* AssetBundle::open(const std::string& file, std::size_t offset) {
    std::ifstream stream(file, std::ios::binary | std::ios::ate);
    const auto size = stream ? static_cast<std::size_t>(stream.tellg()) : 0;
    // The limit counts the whole file, including the part before the offset. If tellg() fails, its
    // -1 becomes a huge unsigned size and is turned away here as well.
    if (size <= offset || size > kLargestBundle) return nullptr;
    std::string text(size - offset, '\0');
    stream.seekg(static_cast<std::streamoff>(offset));
    if (!stream.read(text.data(), static_cast<std::streamsize>(text.size()))) return nullptr;
    // Values nested deeper than in any asset are skipped: they would overflow the stack.
    const Json facts = Json::parse(
        text, [](int depth, Json::parse_event_t, Json&) { return depth < 500; }, false);
    // Exceptions are switched off for this parse, so broken JSON comes back as a discarded value,
    // which isn't an object either.
    if (!facts.is_object()) return nullptr;
    auto* bundle = new AssetBundle;
    // Each entry is turned back into text and is parsed again only when it is asked for.
    const auto take = [&](const char* part, auto& files, std::vector<std::string>& names) {
        const Json listed = facts.value(part, Json::object());
        for (const auto& [name, file] : listed.items()) {
            names.push_back(name);
            files[name] = file.dump();
        }
    };
    take("assets", bundle->m_assets, bundle->m_assetNames);
    take("scenes", bundle->m_scenes, bundle->m_sceneNames);
    s_bundles.emplace_back(bundle);
    return bundle;
}

Object* AssetBundle::load(std::string_view name) {
    if (const auto known = m_loaded.find(name); known != m_loaded.end() && known->second) return known->second;
    const auto file = m_assets.find(name);
    if (file == m_assets.end()) return nullptr;
    Object* made = MakeAsset(name, file->second);
    // A damaged asset is stored as null, which the check at the top takes for not loaded, so the
    // next call tries again.
    m_loaded[std::string(name)] = made;
    return made;
}

std::string AssetBundle::sceneFile(std::string_view name) const {
    const auto file = m_scenes.find(name);
    return file == m_scenes.end() ? std::string() : file->second;
}

// Without destroyAssets, the loaded assets outlive the bundle. Nothing may use the bundle after
// this call.
void AssetBundle::close(bool destroyAssets) {
    if (destroyAssets) {
        for (const auto& [name, asset] : m_loaded) DestroyAsset(asset);
    }
    // Has to come before the deletion, after which the Ref would no longer compare equal to this
    // bundle.
    std::erase_if(s_bundles, [&](const Ref<AssetBundle>& bundle) { return bundle.get() == this; });
    delete this;
}

// Runs `load` in a posted call. The call and the request share the state, so it stays valid even
// if the caller drops the request. The result stays null if `load` throws.
template <class Load>
static AssetRequest Later(Load load) {
    auto state = std::make_shared<AssetRequest::State>();
    post([state, load = std::move(load)] {
        state->done = true;  // set first, so that nobody waits forever if `load` throws
        state->result = load();
    });
    return AssetRequest(state);
}
AssetRequest openBundleAsync(const std::string& file, std::size_t offset) {
    // Captures copies, because the caller's string may be gone by the time this runs.
    return Later([=]() -> Object* { return AssetBundle::open(file, offset); });
}
AssetRequest loadAsync(AssetBundle& bundle, std::string_view name) {
    return Later(
        [from = Ref<AssetBundle>(bundle), name = std::string(name)] { return from ? from->load(name) : nullptr; });
}
AssetRequest loadResourceAsync(std::string_view path) {
    return Later([path = std::string(path)] { return loadResource(path); });
}

// Describes an asset that has no file, judging by its path. Empty: the asset needs a file.
static std::string_view StandIn(std::string_view path) {
    if (path.starts_with("sound_")) return R"({"kind": "Sound"})";
    if (LastStep(path).starts_with("fx_")) {
        // The "fx_" test looks at the last step, but these tests look at the start of the whole
        // path: "ui/fx_win" gets an Animator, as it doesn't begin with "effect_".
        const bool inWorld = path.starts_with("effect_") && !path.starts_with("effect_ui");
        return inWorld ? R"({"components": ["ParticleSystem"]})" : R"({"components": ["Animator"]})";
    }
    // "{}" is enough, because MakeAsset then adds the component of the class that the asset is
    // named after.
    return findClass(LastStep(path)) ? "{}" : "";
}
bool needsNoFile(std::string_view path) {
    return !StandIn(path).empty();
}

Object* loadResource(std::string_view path) {
    if (const auto known = s_resources.find(path); known != s_resources.end() && known->second) return known->second;
    const auto file = textResource(path);
    const std::string_view name = LastStep(path);
    Object* made = nullptr;
    if (file && file->starts_with('{')) {
        made = MakeAsset(name, *file);
    } else if (file) {
        auto* asset = new Asset;
        asset->name = name;
        asset->kind = "Text";
        asset->text = *file;
        made = asset;
    } else if (needsNoFile(path)) {
        made = MakeAsset(name, std::string(StandIn(path)));
    }
    if (made) s_resources[std::string(path)] = made;
    return made;
}

void unloadResources() {
    // The table is emptied before anything is destroyed, so a call to loadResource() during the
    // destruction can't change the map that this loop walks.
    for (const auto& [path, asset] : std::exchange(s_resources, {})) DestroyAsset(asset);
}

// Each close() takes its own entry off s_bundles, which lets the loop end; entries whose bundle is
// already gone are popped.
void resetAssets() {
    unloadResources();
    while (!s_bundles.empty()) s_bundles.back() ? s_bundles.back()->close(true) : s_bundles.pop_back();
    destroyNow(templates());
    s_activeScene.clear();
}

// Open bundles come before the program's own "scenes/" files. A broken file there gives a
// discarded value rather than nullopt, which loadScene turns away because it isn't an object.
static std::optional<Json> SceneFacts(std::string_view name) {
    for (const Ref<AssetBundle>& bundle : s_bundles) {
        const auto& names = bundle->sceneNames();
        if (std::find(names.begin(), names.end(), name) != names.end()) return Json::parse(bundle->sceneFile(name));
    }
    const auto file = textResource("scenes/" + std::string(name));
    if (!file) return std::nullopt;
    return Json::parse(*file, nullptr, false);
}
bool hasScene(std::string_view name) {
    return SceneFacts(name).has_value();
}

bool loadScene(std::string_view name, SceneMode mode) {
    const auto facts = SceneFacts(name);
    if (!facts || !facts->is_object()) return false;
    if (mode == SceneMode::Replace) {
        // Walks a copy, because destroying a root changes the list of roots. The Refs show when a
        // root has gone along with an earlier one.
        for (const Ref<SceneObject> root : std::vector<Ref<SceneObject>>(rootObjects().begin(), rootObjects().end())) {
            if (root && !root->keepOnLoad) destroyNow(*root);
        }
        // Set after the old roots are destroyed, so activeScene() still names the old scene while
        // they go. SceneMode::Beside leaves it alone.
        s_activeScene = name;
    }
    std::vector<Ref<SceneObject>> asleep;  // activated last, when all objects and their settings are there
    for (const auto& [root, object] : facts->items()) {
        // Guarded one root at a time, so that an error in one doesn't keep the others from
        // loading.
        guarded([&] { return "the scene " + std::string(name); },
                [&, &root = root, &object = object] {
                    auto& made = *new SceneObject(root);
                    // Keeps the components that Fill adds from waking before their settings are
                    // read.
                    made.setActive(false);
                    Fill(made, object);
                    // Not reached if Fill throws, so a half-filled object stays inactive.
                    if (object.value("active", true)) asleep.emplace_back(made);
                });
    }
    for (const Ref<SceneObject>& root : asleep) {
        // Waking one root may destroy another, hence the check.
        if (root) root->setActive(true);
    }
    return true;
}
// The result is null whether or not the scene was found; a failure only shows in the log.
AssetRequest loadSceneAsync(std::string_view name, SceneMode mode) {
    return Later([name = std::string(name), mode]() -> Object* {
        if (!loadScene(name, mode)) log("there is no scene called " + name);
        return nullptr;
    });
}
const std::string& activeScene() {
    return s_activeScene;
}

}  // namespace engine
