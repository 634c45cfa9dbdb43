// A scene that shows boxes and toasts: Box() and Toast() return their texts, and Press() taps a button of the box.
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
    Ref<D> Opened() const {  // if it isn't open, using the result fails the test without a crash
        return scene->FindDisplay<D>([](const D& display) { return display.IsOpened(); });
    }
    std::string Box() {  // text of the box; empty without one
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
