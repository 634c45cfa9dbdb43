#include "GuiFixture.h"
#include "engine/Named.h"
#include "net/NetGame.h"
#include "net/answer/GS_LOGIN.h"
#include "net/proto/GS_LOGIN.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

class GUI_ServerWindow final : public WindowDisplay {
public:
    int server = 0;

protected:
    void OnBuilt() override { ReceivePacket(&GUI_ServerWindow::GS_LOGIN_ACK); }

private:
    void GS_LOGIN_ACK(const proto::GS_LOGIN_ACK& message) { server = message.HomeServerID(); }
};
const Named<GUI_ServerWindow> s_window;

TEST_F(GuiFixture, WhatTheServerSaysReachesOpenWindows) {
    NetGame& session = NetGame::Instance();
    session.Regist();
    const GUI_ServerWindow& window = *Open<GUI_ServerWindow>();
    std::vector<std::uint8_t> frame{101, 0, 0, 0, 0, 0, 0, 0};
    const auto message = ToBytes(answer::GS_LOGIN_ACK{.HomeServerID = 4});
    frame.insert(frame.end(), message.begin(), message.end());
    session.Receive(frame);
    session.Update();
    EXPECT_EQ(window.server, 4);
}

}  // namespace
}  // namespace game
