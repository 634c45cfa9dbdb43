// Marks a part of a window or view, and binds the objects and widgets below it to the members of a class, by name.
//
// A component's own bound members need no binder (engine/Bound.h). This is for pages, panels and rows that are plain
// objects:
//     struct ExchangePage : BaseClassOnGameObjectBinder {
//         GUI_EventPopup* parent = nullptr;
//         Bound<Label> lblTitle{"lblTitle"};
//         void OnPostBinding(GameObjectBinder&) override { … }
//     };
//     m_page = GameObjectBinder::Create<ExchangePage>();
//     m_page->parent = this;
//     m_page->SetBinder(m_binderSubPages[1]);
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Bound.h"

namespace game {

class GameObjectBinder;

class IBoundGameObjectGroup {  // called before and after its members are bound
public:
    virtual ~IBoundGameObjectGroup() = default;
    virtual void OnPreBinding(GameObjectBinder&) {}
    virtual void OnPostBinding(GameObjectBinder&) {}
};

class BaseClassOnGameObjectBinder : public IBoundGameObjectGroup {
public:
    GameObjectBinder* RootBinder() const { return m_rootBinder; }
    bool BoundOnThis() const { return m_rootBinder; }
    bool SetBinder(GameObjectBinder* binder);  // false for null, or if another binder is set already
    void ResetBinder() { m_rootBinder = nullptr; }

private:
    friend GameObjectBinder;
    engine::Ref<GameObjectBinder> m_rootBinder;
    const engine::FieldTable* m_fields = nullptr;
};

class GameObjectBinder : public engine::Component {
public:
    engine::Setting<std::string> m_binderID{"m_binderID"};
    const std::string& BinderID() const;  // m_binderID, or the object's name if that is empty

    // Creates an object that isn't bound yet. Only objects created this way know their bound members.
    template <class T>
    static std::unique_ptr<T> Create() {
        std::unique_ptr<T> made(engine::createWithFields<T>(FieldsOf<T>()));
        if constexpr (std::is_base_of_v<BaseClassOnGameObjectBinder, T>) made->m_fields = &FieldsOf<T>();
        return made;
    }
    template <class T>
    std::unique_ptr<T> CreateBoundGameObjectGroup() {
        auto made = Create<T>();
        if constexpr (std::is_base_of_v<BaseClassOnGameObjectBinder, T>) {
            made->SetBinder(this);
        } else {
            ApplyBoundGameObjectGroup(*made);
        }
        return made;
    }
    template <class T>
    void ApplyBoundGameObjectGroup(T& target) {
        static_assert(!std::is_base_of_v<engine::Component, T>, "a component's members are bound already");
        if (!FieldsOf<T>().known) Create<T>();
        IBoundGameObjectGroup* group = nullptr;
        if constexpr (std::is_base_of_v<IBoundGameObjectGroup, T>) group = &target;
        Bind(&target, FieldsOf<T>(), group);
    }

    // Finds an object below by its name, such as "lblTitle", or by name and index: ("slots", 2) finds "slots2".
    engine::SceneObject* FindGameObject(std::string_view id) const { return object().find(id); }
    engine::SceneObject* FindGameObject(std::string_view id, int index) const;
    template <class T>
    T* FindComponent(std::string_view id) const {
        engine::SceneObject* found = FindGameObject(id);
        return found ? found->get<T>() : nullptr;
    }

    std::vector<engine::SceneObject*> FindGameObjects(std::string_view id) const;  // "slots0", "slots1", … or "slots"
    template <class T>
    std::vector<T*> FindComponents(std::string_view id) const {  // null for an object without a T
        std::vector<T*> found;
        for (engine::SceneObject* each : FindGameObjects(id)) found.push_back(each->get<T>());
        return found;
    }

    // The nearest binders above and below.
    GameObjectBinder* ParentBinder() const;
    GameObjectBinder* FindTopHierarchyBinder() const;  // the topmost binder above; null when there is none
    std::vector<GameObjectBinder*> GetChildBinders() const;
    GameObjectBinder* GetChildBinder(std::string_view binderID) const;
    GameObjectBinder* GetBinderInChildren(const std::vector<std::string_view>& path) const;

private:
    friend BaseClassOnGameObjectBinder;
    template <class T>
    static engine::FieldTable& FieldsOf() {
        static engine::FieldTable s_fields;
        return s_fields;
    }
    void Bind(void* target, const engine::FieldTable& fields, IBoundGameObjectGroup* group);
};

}  // namespace game
