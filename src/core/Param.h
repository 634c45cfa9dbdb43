// Carries a parameter of any type to a display that is being opened. The value is copied, so nobody changes what a
// window shows or what the history holds.
//     struct PARAM {
//         ObjID fieldTaskID;
//     };
//     Open<GUI_TroopAccelerationPopup>({.fieldTaskID = march});
#pragma once
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/ClassTable.h"

namespace game {

// A parameter that derives from one of the first two reaches only that hook of the display; any other reaches both.
struct IGUIOnOpenedParam {};
struct IGUIOnRefreshedParam {};
struct IGUIOnNotifyParam {};  // a notice from a display to its manager and the scene

// A display's id is the name of its class. Code that opens a display by its id needn't know how the display is made,
// and so compiles much faster.
template <class D>
const std::string& DisplayID() {
    static const std::string id = engine::plainName(typeid(D));
    return id;
}

class Param {
public:
    Param() = default;
    template <class T>
    requires(!std::is_same_v<T, Param>) Param(T value)
        : m_type(&typeid(T)),
          m_forOpened(!std::is_base_of_v<IGUIOnRefreshedParam, T> || std::is_base_of_v<IGUIOnOpenedParam, T>),
          m_forRefreshed(!std::is_base_of_v<IGUIOnOpenedParam, T> || std::is_base_of_v<IGUIOnRefreshedParam, T>),
          m_value(std::make_shared<const T>(std::move(value))) {}

    explicit operator bool() const { return m_value != nullptr; }
    template <class T>
    const T* As() const {  // null if there is no value, or one of another type
        return m_type && *m_type == typeid(T) ? static_cast<const T*>(m_value.get()) : nullptr;
    }
    template <class T>
    T Get() const {  // a default value instead of null
        const T* value = As<T>();
        return value ? *value : T();
    }
    Param ForOpened() const { return m_forOpened ? *this : Param(); }
    Param ForRefreshed() const { return m_forRefreshed ? *this : Param(); }

private:
    const std::type_info* m_type = nullptr;
    bool m_forOpened = true, m_forRefreshed = true;
    std::shared_ptr<const void> m_value;
};

struct FullScreenParam : IGUIOnNotifyParam {
    bool fullScreen = false;
};

}  // namespace game
