// Puts a player into the game, with a small server: windows open and are tapped, and the test reads what they request.
//     struct Mails : GameFixture { … };
//     Open<GUI_MailWindow>({…})->btn_Delete->click();
//     EXPECT_EQ(Asked<proto::GS_MAIL_DELETE_REQ>()->MailID(), 3);
//     Answer(answer::GS_MAIL_DELETE_ACK{…});
// After the login the server answers only pings, so that all other answers come from the test. After
// `LetServerAnswer()` the server plays its own small game.
#pragma once
#include "MessageFixture.h"
#include "engine/Threads.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "net/SessionFixture.h"
#include "net/answer/ID_ERROR.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_USER.h"
#include "net/proto/INFO_ASSET.h"
#include "net/proto/INFO_ITEM.h"
#include "requests/Heroes.h"
#include "requests/Session.h"

namespace game {

struct GameFixture : SessionFixture, MessagePlace {
    GameFixture() {
        EnterGame();
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
        // Otherwise the change of stage goes on for some frames of the test.
        for (int frames = 0; frames < 99 && !StageManager::IsUpdateState(); ++frames) engine::step();
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>());
        EXPECT_TRUE(Until([&] { return !session.Requests().BlocksTouches(); }));
        EXPECT_TRUE(server.Faults().Add("pings-only=1000000"));
    }
    void LetServerAnswer() { server.Faults().Clear(); }

    void Give(EnumResourcePoint kind, std::int64_t amount) {
        const auto record = ToBytes(answer::INFO_ASSET{.KIND = static_cast<std::int64_t>(kind), .Value = amount});
        User::ResourcePointContainer().Upsert(*static_cast<const proto::INFO_ASSET*>(Root(record)));
    }
    void Give(const ObjID& item, std::int32_t count) {
        const auto record = ToBytes(answer::INFO_ITEM{.ItemID = item, .Count = count});
        User::InventoryContainer().Upsert(*static_cast<const proto::INFO_ITEM*>(Root(record)));
    }

    template <class Message>
    void Answer(const Message& message) {
        letOthersRest();  // so that earlier messages of the server come first
        session.Update();
        std::vector<std::uint8_t> frame(TNetFB::PACKET_ID_SIZE);
        const auto protocol = static_cast<std::uint32_t>(Message::kProtocol);
        std::memcpy(frame.data(), &protocol, sizeof protocol);
        const auto bytes = ToBytes(message);
        frame.insert(frame.end(), bytes.begin(), bytes.end());
        session.Receive(std::move(frame));
        session.Update();
    }
    void Refuse(ePACKET_ID answer, int errorNo) {
        Answer(answer::ID_ERROR_ACK{.ProtocolID = static_cast<std::int32_t>(answer), .ErrorNo = errorNo});
    }
    // Whether the client has sent nothing since the last Asked, which must have been answered: then the ping sent here
    // comes next.
    bool HasAskedNothing() {
        SendHandle::SendGS_USER_PING_REQ();
        return Next<proto::GS_USER_PING_REQ>() != nullptr;
    }
    // Counts such requests since the last call, or since the last that Asked has returned. Others that the client sends
    // meanwhile don't matter.
    int CountAsked(ePACKET_ID wanted) {
        SendHandle::SendGS_COMMANDER_POINT_UNLOCK_REQ(0);  // end mark: unlike pings, the client never sends it itself
        int count = 0;
        while (!Next<proto::GS_COMMANDER_POINT_UNLOCK_REQ>() && !m_last.message.empty())
            count += m_last.protocol == wanted;
        return count;
    }
};

}  // namespace game
