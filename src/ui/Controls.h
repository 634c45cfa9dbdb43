// What windows do with their controls again and again, in one short form each. A control that the layout lacks is
// passed over.
#pragma once
#include "ui/GUIDisplay.h"

namespace game {

void Show(Component* control, bool shown);
void Show(SceneObject* group, bool shown);
void SetUsable(UIButtonBase* button, bool usable);  // look and touch together

// Tab buttons btn_Tab0, btn_Tab1 … of which one is chosen, and the page that belongs to each: go_Page0, go_Page1 …
//     Tabs tabs{"btn_Tab", "go_Page", 3};
//     tabs.Bind(this, &GUI_X::OnTab);  // void OnTab(int tab), in OnBuilt
//     tabs.Select(param.tab);
class Tabs {
public:
    Tabs(const char* button, const char* page, int count) : m_buttons(button, count), m_pages(page, count) {}
    template <class D>
    void Bind(D* window, void (D::*onTab)(int)) {
        for (int tab = 0; tab < Count(); ++tab) BindButton(*window, tab);
        m_onTab = {window, onTab};
    }
    void Select(int tab);  // the window hears of it, too
    int Selected() const { return m_selected; }
    int Count() const { return static_cast<int>(m_buttons.size()); }
    Button* Tab(int tab) const { return m_buttons.at(static_cast<std::size_t>(tab)); }

private:
    void BindButton(GUIDisplay& window, int tab);
    BoundList<Button> m_buttons;
    BoundList<SceneObject> m_pages;
    Callable<void(int)> m_onTab;
    int m_selected = -1;
};

}  // namespace game
