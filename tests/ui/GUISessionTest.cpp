/*
 * Follows a server message, game events and a tab click to a window and to a part that the window
 * owns. The window registers its own handler in OnBuilt and then lets the part bind to it. The
 * part appends each call to one string, which therefore shows both what arrived and in which
 * order. After Close the same string must stay as it is.
 */
#include "GuiFixture.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "net/NetGame.h"
#include "net/answer/GS_LOGIN.h"
#include "net/proto/GS_LOGIN.h"
#include "ui/controls/Controls.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

class ServerPart : WindowPart {
public:
    // Registers everything with the window rather than with the part, so the window's closing ends
    // these calls too. The tabs report to the part through the same window.
    void Bind(GUIDisplay& window) {
        ReceivePacket(window, &ServerPart::OnLogin);
        ReceiveGameEvent(window, &ServerPart::OnConnection);
        ReceiveGameEvent(window, ID::DATA_BASE_INFO_MAIL, &ServerPart::OnMail);
        tabs.Bind(window, this, &ServerPart::OnTab);
    }
    Tabs tabs{"btn_Tab", nullptr, 2};
    std::string heard;

private:
    void OnLogin(const proto::GS_LOGIN_ACK* message, const IPACKET_ERROR*) {
        heard += "server " + std::to_string(message->HomeServerID()) + ", ";
    }
    void OnConnection(const NET_CONNECTION_STATE&) { heard += "connection, "; }
    void OnMail() { heard += "mail, "; }
    void OnTab(int tab) { heard += "tab " + std::to_string(tab); }
};

class GUI_ServerWindow final : public WindowDisplay {
public:
    int server = 0;
    ServerPart part;

protected:
    void OnBuilt() override {
        ReceivePacket(&GUI_ServerWindow::GS_LOGIN_ACK);
        part.Bind(*this);
    }

private:
    void GS_LOGIN_ACK(const proto::GS_LOGIN_ACK& message) { server = message.HomeServerID(); }
};
const Named<GUI_ServerWindow> s_window;

TEST_F(GuiFixture, WhatTheServerSaysReachesOpenWindowsAndTheirParts) {
    NetGame& session = NetGame::Instance();
    session.Regist();
    GUI_ServerWindow& window = *Open<GUI_ServerWindow>();
    // The frame starts with the number of the message, low byte first, and the message's bytes
    // follow it.
    std::vector<std::uint8_t> frame{101, 0, 0, 0, 0, 0, 0, 0};
    const auto message = ToBytes(answer::GS_LOGIN_ACK{.HomeServerID = 4});
    frame.insert(frame.end(), message.begin(), message.end());
    session.Receive(frame);
    session.Update();
    EXPECT_EQ(window.server, 4);
    auto& hub = GameEventHandler::Instance();
    hub.InvokeDispatchedEvent(NET_CONNECTION_STATE{});
    hub.InvokeDispatchedEvent(ID::DATA_BASE_INFO_MAIL);
    window.part.tabs.Tab(1)->click();
    const std::string heard = "server 4, connection, mail, tab 1";
    EXPECT_EQ(window.part.heard, heard);
    window.Close();
    // One event and one click are repeated on the closed window. Either would lengthen the string
    // if its handler were still bound.
    hub.InvokeDispatchedEvent(ID::DATA_BASE_INFO_MAIL);
    window.part.tabs.Tab(0)->click();
    EXPECT_EQ(window.part.heard, heard);
}

}  // namespace
}  // namespace game
