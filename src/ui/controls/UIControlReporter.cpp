// Sits on a control that only the window's template knows, and reports its events to the window's OnControlEvent.
#include "engine/Named.h"
#include "engine/WidgetTween.h"
#include "ui/buttons/UIXButton.h"
#include "ui/system/GUIDisplay.h"

namespace game {

// Gives access to the protected OnControlEvent of any window.
struct ToldWindow : GUIDisplay {
    // Naming OnControlEvent through this derived class is what gives access to it. The member
    // pointer is then applied to the window itself, so no ToldWindow is ever created.
    static void Tell(GUIDisplay& window, Component& control, eControlEventType type) {
        // Events are dropped, not queued, while the window is closed or holds its control events.
        if (!window.IsOpened() || window.HoldCtrlEvent()) return;
        (window.*&ToldWindow::OnControlEvent)(control, type);
        // The manager hears of the event only after the window has handled it.
        if (GUIManager* const manager = window.GetMyGUIManager())
            manager->NotifyFromDisplayControl(window, control, type);
    }
};

class UIControlReporter final : public Component {
public:
    // Each call looks for one type of control on this object and skips it if absent, so the same
    // reporter serves a button, an input or a toggle without settings.
    void start() override {
        using enum eControlEventType;
        Report(&Button::onClick, OnClick);
        Report(&UIXButton::onClick, OnClick);
        Report(&Input::onSubmit, OnSubmit);
        Report(&Input::onChange, OnChange);
        Report(&ProgressBar::onChange, OnChange);
        Report(&Toggle::onChange, OnChange);
        Report(&PopupList::onChange, OnChange);
        Report(&WidgetTween::onFinished, OnFinish);
    }

private:
    template <class Control>
    void Report(Event<void()> Control::*list, eControlEventType type) {
        Control* const control = object().get<Control>();
        if (!control) return;
        (control->*list).add({*this, [this, control, type] {
                                  // The window is looked up at each event, not once at the start,
                                  // so a control that has been moved reports to the window it is
                                  // under now.
                                  auto* const window = object().getAbove<GUIDisplay>();
                                  if (window) ToldWindow::Tell(*window, *control, type);
                              }});
    }
};
static const Named<UIControlReporter> s_reporter;

}  // namespace game
