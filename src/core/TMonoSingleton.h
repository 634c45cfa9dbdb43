// The base of managers that are components: one instance for the whole game, on an object that survives the loading of
// scenes. The first instance that wakes, or that Instance finds or creates, is the singleton; later ones are disabled.
//     class StageManager : public TMonoSingleton<StageManager> {
//         void awake() override {
//             if (!PreAwake()) return;  // a second instance
//             ...
//         }
//         void onDestroy() override {
//             if (!PreOnDestroy()) return;  // goes on only when the game quits
//             ...
//             PostOnDestroy();
//         }
//     };
#pragma once
#include "engine/Application.h"
#include "engine/SceneObject.h"

namespace game {

class MonoSingleton : public engine::Component {
public:
    virtual void OnApplicationQuit() {}
};
void AddToMonoSingletons(MonoSingleton& singleton);  // moves its object under "@MonoSingletons"

// A singleton that also derives from this comes with a scene: Instance works only once it has woken there.
struct FromSceneOnly {};

template <class TMono>
class TMonoSingleton : public MonoSingleton {
public:
    static TMono& Instance() {  // throws when there is none and the game is quitting
        CreateInstance();
        return *s_instance;
    }
    static bool ValidInstance() { return s_instance; }
    static bool IsSingleton(const MonoSingleton* component) { return s_instance && s_instance == component; }
    static bool IsReservedQuit() { return engine::application().quitting; }
    static bool IsAwaked() { return s_instance && s_awaked; }  // never creates the instance

    static void CreateInstance() {
        if (s_instance || IsReservedQuit()) return;
        if constexpr (std::is_base_of_v<FromSceneOnly, TMono>) return;
        TMono* found = engine::findFirst<TMono>();
        if (!found) found = &(new engine::SceneObject(engine::plainName(typeid(TMono))))->template add<TMono>();
        if (s_instance) return;  // it registered itself as it woke
        Register(*found);
        static_cast<Component&>(*found).awake();  // found before the engine has woken it, but needed now
        found->setEnabled(true);                  // it was disabled if it woke as a second instance
    }

    void awake() override { PreAwake(); }
    void onDestroy() override {
        if (PreOnDestroy()) PostOnDestroy();
    }

protected:
    bool PreAwake() {
        if (!s_instance) Register(static_cast<TMono&>(*this));
        if (!IsSingleton(this)) setEnabled(false);
        return IsSingleton(this) && !std::exchange(s_awaked, true);
    }
    bool PreOnDestroy() { return IsSingleton(this) && IsReservedQuit() && s_awaked; }
    void PostOnDestroy() { s_awaked = s_awaked && !IsSingleton(this); }

private:
    static void Register(TMono& component) {
        s_instance = component;
        s_awaked = false;
        AddToMonoSingletons(component);
    }

    static inline engine::Ref<TMono> s_instance;
    static inline bool s_awaked = false;
};

}  // namespace game
