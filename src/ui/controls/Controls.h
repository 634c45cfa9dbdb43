// Short forms of what windows often do with their controls. Controls that the layout lacks are skipped.
#pragma once
#include "core/EnumsFwd.h"
#include "core/time/Time.h"
#include "ui/buttons/RadioObjects.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/GUIDisplay.h"

namespace game {

void Show(Component* control, bool shown);
void Show(SceneObject* group, bool shown);
void ShowText(Label* label, const std::string& text);  // hides the label if the text is empty
void SetUsable(UIButtonBase* button, bool usable);     // sets the button's look, and whether it takes taps

// Show a price with all its digits: white, or red if the player can't pay it. The second function checks that itself
// and returns the result.
void ShowCost(Label* label, std::int64_t price, bool enough);
bool ShowCost(Label* label, std::int64_t price, EnumResourcePoint currency);

// A label, and perhaps a bar, that show how long something still takes:
//     Countdown timer{"lbl_Timer", "prog_TimerBar"};
//     if (!timer.Update(task->BeginTime, task->EndTime)) Close();  // called regularly
class Countdown {
public:
    enum class Style { Digital, Fully };  // 01:02:03, or 1h 2m 3s
    enum class Bar { Fills, Empties };
    explicit Countdown(const char* label, const char* bar = nullptr, Style style = Style::Digital,
                       Bar direction = Bar::Fills);
    // Returns false once the time is over; the label stops at zero. Times are the server's milliseconds of game time.
    bool Update(std::int64_t beginTime, std::int64_t endTime);
    bool ShowLeft(TimeSpan left, TimeSpan whole = {});   // for times on any other clock
    void ShowText(const std::string& text, float part);  // for other progress, such as "45.7%"
    void Show(bool shown);
    bool IsShown() const { return m_label->active(); }
    std::string Text() const { return m_label->text; }
    float Part() const { return m_bar->value; }

private:
    Bound<Label> m_label;
    Bound<ProgressBar> m_bar;
    Style m_style;
    Bar m_direction;
};

// The base class for a part of a window. A part can listen to the window's controls, to game events and to the server's
// answers, but hears them only while the window is open.
//     void HeroPanel::Bind(GUIDisplay& window) {  // called in the window's OnBuilt
//         Listen(window, btnHeal, [this] { Heal(); });
//         ReceiveGameEvent(window, &HeroPanel::OnHeroChanged);  // takes a const HERO_CHANGED&
//         ReceivePacket(window, &HeroPanel::OnHealed);          // takes a const proto::GS_HERO_HEAL_ACK&
//         tabs.Bind(window, this, &HeroPanel::OnTab);
//     }
class WindowPart {
protected:
    template <class Control>
    static void Listen(GUIDisplay& window, const Ref<Control>& control, std::function<void()> call,
                       std::string_view sfxID = kClickSound) {  // empty: without a sound
        if (!control) return;
        window.BindControlEvent(control, std::move(call));
        window.UnbindControlToOnPlaySfx(*control);
        window.BindControlToOnPlaySfx(*control, GUIDisplay::EventOf(*control), sfxID);
    }
    // `call` takes the row's data and, if it has a second parameter, the number that the row sent with its notice.
    template <class Data, class Sheet, class Kind, class Call>
    static void ListenToRows(GUIDisplay& window, const Ref<Sheet>& sheet, Kind kind, Call call) {
        window.BindSheetNotice(sheet, kind, [call = std::move(call)](const auto& notice) {
            Data* const row = notice.template As<Data>();
            if constexpr (std::invocable<const Call&, Data&, int>) {
                if (row) call(*row, notice.param);
            } else {
                if (row) call(*row);
            }
        });
    }
    template <class Answer, class... Other, class... Value>
    static bool AskOnce(GUIDisplay& window, bool (*send)(Value...), std::type_identity_t<Value>... values) {
        return window.AskOnce<Answer, Other...>(send, values...);
    }
    template <class Answer, class... Other, class... Value>
    static bool AskOnceFor(GUIDisplay& window, std::uint64_t row, bool (*send)(Value...),
                           std::type_identity_t<Value>... values) {
        return window.AskOnceFor<Answer, Other...>(row, send, values...);
    }
    template <class D, class Data>
    void ReceiveGameEvent(GUIDisplay& window, void (D::*method)(const Data&)) {
        ReceiveGameEvent(window, Data::ID, method);
    }
    template <class D, class Data>
    void ReceiveGameEvent(GUIDisplay& window, std::string_view eventID, void (D::*method)(const Data&)) {
        window.AddEventReceiver<Data>(eventID, {Self<D>(), method});
    }
    template <class D>
    void ReceiveGameEvent(GUIDisplay& window, std::string_view eventID, void (D::*method)()) {
        window.AddEventReceiver(eventID, {Self<D>(), method});
    }
    template <class D, class Message>
    void ReceivePacket(GUIDisplay& window, void (D::*method)(const Message&)) {
        window.AddPacketReceiver<Message>({Self<D>(), method});
    }
    template <class D, class Message>
    void ReceivePacket(GUIDisplay& window, void (D::*method)(const Message*, const IPACKET_ERROR*)) {
        window.AddPacketReceiver<Message>({Self<D>(), method});
    }

private:
    template <class D>
    D* Self() {
        return (D*)this;  // most parts derive privately, and static_cast refuses a private base
    }
};

// Tab buttons (btn_Tab0, btn_Tab1 …), one of which is selected, and a page for each of them (go_Page0, go_Page1 …):
//     Tabs tabs{"btn_Tab", "go_Page", 3};                     // or, without pages, with the marks of a RadioObjects:
//     Tabs tabs{"m_btnCategories", nullptr, 3, "m_rdoCategories"};
//     tabs.Bind(this, &GUI_X::OnTab);                         // void OnTab(int tab), in OnBuilt
//     tabs.Bind(window, this, &HeroPanel::OnTab);             // in a part of the window
//     tabs.Select(param.tab);
// If something must be settled before the player may leave a tab, set `onTap`. The window then selects the next tab
// itself, and also hears of taps on the selected one:
//     tabs.onTap = {this, &GUI_X::OnTapTab};
class Tabs : WindowPart {
public:
    Tabs(const char* button, const char* page, int count, const char* marks = nullptr);
    template <class D>
    void Bind(D* window, void (D::*onTab)(int)) {
        Bind(*window, window, onTab);
    }
    template <class D>
    void Bind(GUIDisplay& window, D* listener, void (D::*onTab)(int)) {
        for (int tab = 0; tab < Count(); ++tab) BindButton(window, tab);
        m_onTab = {listener, onTab};
    }
    void Select(int tab);  // also calls the window's method
    int Selected() const { return m_selected; }
    int Count() const { return static_cast<int>(m_buttons.size()); }
    UIButtonEx* Tab(int tab) const { return m_buttons.at(static_cast<std::size_t>(tab)); }
    Callable<void(int)> onTap;

private:
    void BindButton(GUIDisplay& window, int tab);
    BoundList<UIButtonEx> m_buttons;
    BoundList<SceneObject> m_pages;
    Bound<RadioObjects> m_marks;
    Callable<void(int)> m_onTab;
    int m_selected = -1;
};

}  // namespace game
