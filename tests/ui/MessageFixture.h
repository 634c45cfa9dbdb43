// A scene that shows boxes and toasts. What the player would read is in Box() and Toast(), and Press taps a button.
#pragma once
#include "GuiFixture.h"
#include "ui/messages/GUI_ToastMessageGadget.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/MessageBoxDisplay.h"
#include "ui/messages/ToastMessage.h"

namespace game {

struct MessagePlace : GuiPlace {
    MessagePlace() { scene->InitMessageControlSystem(); }
    ~MessagePlace() {
        if (scene) scene->ResetMessageControlSystem();
    }

    template <class D>
    Ref<D> Opened() const {  // whose use fails the test, and no more, when it isn't there
        return scene->FindDisplay<D>([](const D& display) { return display.IsOpened(); });
    }
    std::string Box() {  // its text; empty without one
        step();
        const auto box = Opened<MessageBoxDisplay>();
        return box ? box->lblContent->text : "";
    }
    std::string Toast() {
        step();
        const auto toast = Opened<GUI_ToastMessageGadget>();
        return toast ? toast->m_contentText->text : "";
    }
    std::vector<std::string> Buttons() const {
        std::vector<std::string> titles;
        for (const auto& result : Opened<MessageBoxDisplay>()->btnResults) {
            if (result.button->active()) titles.push_back(result.lblTitle->text);
        }
        return titles;
    }
    void Press(std::string_view title) {
        step();
        for (const auto& result : Opened<MessageBoxDisplay>()->btnResults) {
            if (!result.button->active() || result.lblTitle->text != title) continue;
            EXPECT_TRUE(tap(*result.button));
            return;
        }
        ADD_FAILURE() << "no button " << title;
    }
    void Escape() {
        step();
        keyPressed(Key::Escape);
        step();
    }
};
struct MessageFixture : testing::Test, MessagePlace {};

}  // namespace game
