// The toolkit's button with pictures and titles of its own, which tells the components below it when its state changes:
//     Bound<UIButtonEx> btn_Use{"btn_Use"};
//     btn_Use->SetTitleText(Util::Text("ITEM_USE"));
// If the template lists no sub-widgets, all widgets below the button are used. If there are none either, setting a
// title or picture creates one.
#pragma once
#include "engine/Widgets.h"

namespace game {

// What UIButtonStateBase receives as "ChangeButtonState".
struct UIButtonStateParam {
    Button* button = nullptr;
    ButtonState state = ButtonState::Normal;
    bool immediate = false;
};

class UIButtonEx final : public Button {
public:
    static void describe(Class<UIButtonEx>& c) { c.copiesWhole(); }
    static constexpr int kAll = -1;

    static inline Event<void(UIButtonEx&, bool)> onPressGlobal;  // like onClickGlobal, also raised by disabled buttons
    Event<void()> onPress, onRelease;
    Setting<bool> allowOnClickEventWhenDisabled{"allowOnClickEventWhenDisabled"};  // disabled buttons still take clicks
    Setting<bool> m_allowPressedState{"m_allowPressedState"};
    Setting<bool> hoverGray{"hoverGray"}, pressedGray{"pressedGray"}, disabledGray{"disabledGray"};
    Links<Widget> subWidgets{"subWidgets"};

    bool isEnabled() const override;
    void setIsEnabled(bool enabled) override;
    void SetBaseEnabled(bool enable) { Button::setIsEnabled(enable); }
    void setState(ButtonState state, bool instant = false) override;

    // `index` picks one sub-widget. kAll writes to all of the kind, and reads the first; empty or null without any.
    std::string GetTitleText(int index = kAll) const;
    void SetTitleText(std::string_view text, int index = kAll);
    std::string GetIconSpriteName(int index = kAll) const;
    void SetIconSpriteName(std::string_view spriteName, int index = kAll);
    Texture* GetImageTexture(int index = kAll) const;
    void SetImageTexture(Texture* texture, int index = kAll);
    template <class T = Widget>
    T* GetSubWidget(int index) const {
        return dynamic_cast<T*>(SubWidgetAt(index));
    }

    void touchPressed(bool down) override;
    void touchClicked() override;
    void touchHovered(bool) override {}  // a finger never hovers
    void touchDraggedOver(SceneObject* dragged) override;
    void touchDraggedOut(SceneObject* dragged) override;

protected:
    void onInit() override;

private:
    std::vector<Ref<Widget>> SubWidgets() const;
    Widget* SubWidgetAt(int index) const;
    template <class T>
    std::vector<T*> Find(int index) const;
    template <class T>
    std::vector<T*> FindOrMake(int index, const char* name);
    template <class Call>
    void RunCallbacks(const Call& call);

    bool m_isEnabled = true, m_normalGray = false, m_makesSubWidgets = false;
};

}  // namespace game
