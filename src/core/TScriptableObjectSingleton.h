// A singleton for data that takes a while to load. Until it is loaded, Instance returns a blank object.
//     struct Palette : TScriptableObjectSingleton<Palette> {
//         void LoadSingletonInstanceAsync(Loaded loaded) override { …; loaded(palette); }  // null when there is none
//     };
//     const Ptr<Palette> palette = Palette::Instance();
#pragma once
#include <functional>
#include <typeinfo>
#include <utility>

#include "core/Ptr.h"
#include "engine/ClassTable.h"
#include "engine/Log.h"

namespace game {

template <class TSO>
class TScriptableObjectSingleton {
public:
    using Loaded = std::function<void(Ptr<TSO>)>;
    virtual ~TScriptableObjectSingleton() = default;

    static Ptr<TSO> Instance() {
        if (!s_instance) CreateInstance();
        return s_instance;
    }
    static bool ValidInstance() { return s_instance != nullptr; }
    static bool IsLoading() { return s_loading; }
    static bool IsAwaked() { return s_awaked; }  // the data has been loaded
    static bool IsSingleton(const TSO* one) { return one && one == s_instance.get(); }
    bool ByLoadingInstance() const { return m_byLoading; }  // it has replaced the blank object

    static void CreateInstance() {  // also retries a load that has failed
        if (s_loading || s_awaked) return;
        if (!s_instance) s_instance = std::make_shared<TSO>();
        s_loading = true;
        try {
            Self().LoadSingletonInstanceAsync(&Take);
        } catch (const std::exception& failure) {
            engine::logFailure("loading of " + engine::plainName(typeid(TSO)), &failure);
            s_loading = false;
        }
    }
    static void DestroyInstance() {
        if (!std::exchange(s_awaked, false)) return;
        Self().OnDestroySingleton();
        s_instance = nullptr;
    }

protected:
    virtual void LoadSingletonInstanceAsync(Loaded loaded) = 0;
    virtual void OnCreateSingleton() {}  // called on the loaded object
    virtual void OnDestroySingleton() {}

private:
    static TScriptableObjectSingleton& Self() { return *s_instance; }
    static void Take(Ptr<TSO> loaded) {
        s_loading = false;
        if (!loaded) return;
        static_cast<TScriptableObjectSingleton&>(*loaded).m_byLoading = !IsSingleton(loaded.get());
        s_instance = std::move(loaded);
        s_awaked = true;
        Self().OnCreateSingleton();
    }

    static inline Ptr<TSO> s_instance;
    static inline bool s_loading = false, s_awaked = false;
    bool m_byLoading = false;
};

}  // namespace game
