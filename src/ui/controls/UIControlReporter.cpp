// On a control that only its template knows: the window hears of it in OnControlEvent, as of those that it binds
// itself.
#include "engine/Named.h"
#include "engine/WidgetTween.h"
#include "ui/controls/Controls.h"
#include "ui/controls/UIXButton.h"

namespace game {

class UIControlReporter final : public Component, WindowPart {
public:
    void start() override {
        if (auto* const window = object().getAbove<GUIDisplay>()) {
            ListenTo<Button, UIXButton, Input, ProgressBar, Toggle, PopupList, WidgetTween>(*window);
        }
    }

private:
    template <class... Control>
    void ListenTo(GUIDisplay& window) {
        (Listen(window, Ref<Control>(object().get<Control>()), [] {}), ...);
    }
};
static const Named<UIControlReporter> s_reporter;

}  // namespace game
