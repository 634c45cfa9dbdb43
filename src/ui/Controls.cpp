/*
 * Switches controls and page groups on or off, passing over null ones, and shows the chosen tab's
 * page alone. That tab's button turns unusable, and the window hears of the choice last, when the
 * pages already match it.
 */
#include "ui/Controls.h"

namespace game {

void Show(Component* control, bool shown) {
    if (control) control->object().setActive(shown);
}
void Show(SceneObject* group, bool shown) {
    if (group) group->setActive(shown);
}
void GUIDisplay::Show(Component* control, bool shown) {
    // The qualifier is needed: a bare Show would find this member and call itself forever.
    game::Show(control, shown);
}
void GUIDisplay::Show(SceneObject* group, bool shown) {
    game::Show(group, shown);
}
void SetUsable(UIButtonBase* button, bool usable) {
    if (button) button->setIsEnabled(usable);
}

void Tabs::BindButton(GUIDisplay& window, int tab) {
    window.BindControlEvent(Ref<Button>(Tab(tab)), [this, tab] { Select(tab); });
}
void Tabs::Select(int tab) {
    m_selected = tab;
    for (int each = 0; each < Count(); ++each) {
        SetUsable(Tab(each), each != tab);
        Show(m_pages[static_cast<std::size_t>(each)], each == tab);
    }
    m_onTab(tab);
}

}  // namespace game
