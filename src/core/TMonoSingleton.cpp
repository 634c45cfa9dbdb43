/*
 * Gathers the singletons under one root object that outlives the loading of scenes, and tells them
 * when the application quits. The root is made when the first singleton is added.
 */
#include "core/TMonoSingleton.h"

#include "engine/Application.h"
#include "engine/Log.h"

namespace game {

static engine::Ref<engine::SceneObject> s_root;

static void TellAllOfTheEnd() {
    if (!s_root) return;
    for (MonoSingleton* singleton : s_root->getAll<MonoSingleton>(true)) {
        engine::guarded([&] { return "the end of " + singleton->describe(); }, [&] { singleton->OnApplicationQuit(); });
    }
}

void AddToMonoSingletons(MonoSingleton& singleton) {
    if (!s_root) {
        static const engine::Callable<void()> onQuit(&TellAllOfTheEnd);
        s_root = new engine::SceneObject("@MonoSingletons");
        s_root->keepOnLoad = true;
        // The check keeps the handler from being added twice if the root has to be made again.
        if (!engine::application().onQuit.has(onQuit)) engine::application().onQuit.add(onQuit);
        engine::log("<color=red>---- MonoSingletonRoot Initialized. ----</color>");
    }
    singleton.object().setParent(s_root, engine::Keep::World);
}

}  // namespace game
