/*
 * Helpers that set a control's visibility, text or usability, and two parts built on them.
 * Countdown turns a remaining time into a label text and a bar value. Tabs keeps one button
 * selected, shows its page and then notifies the listener.
 */
#include "ui/controls/Controls.h"

#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/TimeText.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"

namespace game {

void Show(Component* control, bool shown) {
    if (control) control->object().setActive(shown);
}
void Show(SceneObject* group, bool shown) {
    if (group) group->setActive(shown);
}
void GUIDisplay::Show(Component* control, bool shown) {
    // The qualifier is needed: a plain Show would find this member first and call itself.
    game::Show(control, shown);
}
void GUIDisplay::Show(SceneObject* group, bool shown) {
    game::Show(group, shown);
}
void ShowText(Label* label, const std::string& text) {
    if (label) label->text = text;
    Show(label, !text.empty());
}
void SetUsable(UIButtonBase* button, bool usable) {
    if (button) button->setIsEnabled(usable);
}

void ShowCost(Label* label, std::int64_t price, bool enough) {
    if (!label) return;
    label->text = Util::MakeAmountString(price, {.fullset = true});
    Util::LabelColorTo(label, enough ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
}
// Decides by the player's current holdings, and returns the result even if there is no label to
// show the price.
bool ShowCost(Label* label, std::int64_t price, EnumResourcePoint currency) {
    const bool enough = User::ResourcePointContainer().IsEnough(currency, price);
    ShowCost(label, price, enough);
    return enough;
}

Countdown::Countdown(const char* label, const char* bar, Style style, Bar direction)
    : m_label(label), m_bar(bar), m_style(style), m_direction(direction) {}
bool Countdown::Update(std::int64_t beginTime, std::int64_t endTime) {
    return ShowLeft(Util::GetRemainedTime(endTime), TimeSpan(endTime - beginTime));
}
bool Countdown::ShowLeft(TimeSpan left, TimeSpan whole) {
    // A time that has run out is negative; the text stops at zero instead.
    const TimeSpan shown = std::max(left, TimeSpan());
    const bool lasts = left > TimeSpan();
    // The share of time still left. With 15 s left of 60 s it is 0.25, so a bar that fills shows
    // 0.75 and one that empties shows 0.25. If the whole is not longer than what is left, as with
    // the default of zero, the share is 1, which also avoids dividing by zero.
    const double part = !lasts ? 0 : whole > left ? double(left.count()) / double(whole.count()) : 1;
    ShowText(m_style == Style::Fully ? Util::TimeSpanToStringFully(shown) : Util::TimeSpanToDigitalString(shown),
             static_cast<float>(m_direction == Bar::Fills ? 1 - part : part));
    return lasts;
}
void Countdown::ShowText(const std::string& text, float part) {
    m_label->text = text;
    // Only the bar is optional here; the label must exist.
    if (m_bar) m_bar->value = part;
}
void Countdown::Show(bool shown) {
    game::Show(m_label, shown);
    game::Show(m_bar, shown);
}

Tabs::Tabs(const char* button, const char* page, int count, const char* marks)
    : m_buttons(button, count), m_pages(page, page ? count : 0), m_marks(marks) {}
void Tabs::BindButton(GUIDisplay& window, int tab) {
    Tab(tab)->allowOnClickEventWhenDisabled = true;  // tabs that aren't selected look disabled, but still take taps
    Listen(window, Ref<UIButtonEx>(Tab(tab)), [this, tab] {
        // A set onTap replaces the selection entirely and hears of taps on the selected tab too.
        // Otherwise such taps are dropped, since Select would notify the listener again.
        if (onTap) return onTap(tab);
        if (tab != m_selected) Select(tab);
    });
}
void Tabs::Select(int tab) {
    m_selected = tab;
    for (int each = 0; each < Count(); ++each) {
        // The selected tab is the enabled one, and the others take the disabled look.
        SetUsable(Tab(each), each == tab);
        if (!m_pages.empty()) Show(m_pages[static_cast<std::size_t>(each)], each == tab);
    }
    if (m_marks) m_marks->SetTurnon(tab);
    // Comes last, so the listener already finds the new tab in Selected() and its page shown. Bind
    // must have set m_onTab before the first Select for the listener to hear of it.
    m_onTab(tab);
}

}  // namespace game
