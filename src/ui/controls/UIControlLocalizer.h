// Sits beside a widget in a window's template and shows the text or picture of its key there, also after the player has
// changed the language. No code is needed:
//     {"components": ["Label", "UILabelLocalizer"], "settings": {"m_key": "UI_COMMON_NOTICE"}}
// A label shows an unknown key as it is; a sprite or texture stays empty.
#pragma once
#include <string>
#include <string_view>

#include "engine/Bound.h"

namespace game {

class UIControlLocalizer : public engine::Component {
public:
    const std::string& Key() const { return m_key; }
    void SetKey(std::string_view key);
    void SetRefresh();  // now, or as soon as the widget is visible

    static void OnChangeLocalizing();  // refreshes all localizers

    void start() override;
    void onEnable() override;

protected:
    virtual void Show(std::string_view key) = 0;

private:
    void Refresh();

    engine::Setting<std::string> m_key{"m_key"};
    bool m_started = false, m_needRefresh = true;
};

class UILabelLocalizer final : public UIControlLocalizer {
    void Show(std::string_view key) override;
};
class UIInputLocalizer final : public UIControlLocalizer {  // what the input shows while it is empty
    void Show(std::string_view key) override;
};
class UISpriteLocalizer final : public UIControlLocalizer {
    void Show(std::string_view key) override;
};
class UITextureLocalizer final : public UIControlLocalizer {
    void Show(std::string_view key) override;
};

}  // namespace game
