// Beside a widget in a window's template: keeps it showing what its key stands for, also when the player changes the
// language. No code is needed:
//     {"components": ["Label", "UILabelLocalizer"], "settings": {"m_key": "UI_COMMON_NOTICE"}}
// A key that stands for nothing shows as itself on a label, and leaves a sprite or texture empty.
#pragma once
#include <string>
#include <string_view>

#include "engine/Bound.h"

namespace game {

class UIControlLocalizer : public engine::Component {
public:
    const std::string& Key() const { return m_key; }
    void SetKey(std::string_view key);
    void SetRefresh();  // now, or as soon as it is to be seen

    static void OnChangeLocalizing();  // all of them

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
