#include "core/TMonoSingleton.h"

#include "engine/Log.h"

namespace game {

static engine::Ref<engine::SceneObject> s_root;

void MonoSingletonRoot::AddSingleton(MonoSingleton& singleton) {
    if (!s_root) {
        s_root = new engine::SceneObject("@MonoSingletons");
        s_root->keepOnLoad = true;
        engine::log("<color=red>---- MonoSingletonRoot Initialized. ----</color>");
    }
    singleton.object().setParent(s_root, engine::Keep::World);
}

void MonoSingletonRoot::NotifyQuit() {
    if (!s_root) return;
    for (MonoSingleton* singleton : s_root->getAll<MonoSingleton>(true)) {
        engine::guarded([&] { return "the end of " + singleton->describe(); }, [&] { singleton->OnApplicationQuit(); });
    }
}

}  // namespace game
