// Gives a test a client whose player may log in, and a small game server for it.
//     Login();
//     SendHandle::SendGS_GUILD_JOIN_REQ(guild);
//     EXPECT_EQ(Asked<proto::GS_GUILD_JOIN_REQ>()->GuildID(), guild);
#pragma once
#include "app/Stage.h"
#include "app/StageManager.h"
#include "core/EnumNames.h"
#include "core/time/RealtimeTimerManager.h"
#include "data/LocalStore.h"
#include "engine/HttpServer.h"
#include "engine/Test.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/messages/Protocol.h"
#include "peer/GameServer.h"

namespace game {

struct SessionFixture : LocalStore {
    struct InGame : Stage {
        InGame() : Stage({.IsInGame = true}) {}
    };
    peer::GameServer server;
    NetGame& session = NetGame::Instance();

    SessionFixture() {
        session.Reset(true);
        session.Regist();
        RuntimeData::NetDataStateInfo.Reset();
        LocalData::AccountNo = 1;
        LocalData::UserID = 7;
        LocalData::AuthEncryptKey = server.Accounts().Issue({.accountNo = 1, .userID = 7});
    }
    ~SessionFixture() override {
        session.UnbindReceiver(this);
        session.Reset(true);
        RuntimeData::NetDataStateInfo.Reset();
    }

    void EnterGame() {
        RuntimeData::GameServerLogined = RuntimeData::NetDataStateInfo.GameStarted = true;
        StageManager::ChangeStage<InGame>();
    }
    bool Until(const std::function<bool()>& ready) {  // lets frames pass until then
        const auto pass = [&] {
            RealtimeTimerManager::Instance().Update();
            session.Update();
            return ready();
        };
        return waitUntil(pass, 0.001);
    }
    void Connect() {
        session.ConnectServer("127.0.0.1", server.Port());
        ASSERT_TRUE(Until([&] { return session.IsOpen(); }));
    }

    // Returns the next request of this type that reaches the server, and skips others. If none comes, the test fails.
    template <class Message>
    const Message* Asked() {
        int pings = 0;  // after a few of them, no other request will come
        for (std::string others;;) {
            if (const Message* message = Next<Message>()) return message;
            if (m_last.protocol == ePACKET_ID::GS_USER_PING_REQ) ++pings;
            if (m_last.message.empty() || pings > 2) throw std::runtime_error("the server was only asked" + others);
            others += " " + EnumText(m_last.protocol);
        }
    }
    template <class Message>
    const Message* Next() {  // null: another request came, or none
        m_last = {};
        engine::step(0.0001);  // some time always passes between two taps
        Until([&] {
            for (auto& request : server.TakeRequests()) m_asked.push_back(std::move(request));
            return !m_asked.empty();
        });
        if (m_asked.empty()) return nullptr;
        m_last = std::move(m_asked.front());
        m_asked.pop_front();
        const MessageType* const type = FindMessageType(m_last.protocol);
        return type && type->record == Message::kIndex ? Open<Message>(m_last.message) : nullptr;
    }

protected:
    peer::GameServer::Request m_last;  // the one that Next has looked at; without a message: none came

private:
    std::deque<peer::GameServer::Request> m_asked;
};

}  // namespace game
