// A player in the game, with a server of our own: windows open and are tapped, and what they ask is read there.
//     struct Mails : GameFixture { … };
//     Open<GUI_MailWindow>({…})->btn_Delete->click();
//     EXPECT_EQ(Asked<proto::GS_MAIL_DELETE_REQ>()->MailID(), 3);
//     Answer(answer::GS_MAIL_DELETE_ACK{…});
// After the login that server answers pings alone, so that a test's answers are the only ones. `LetServerAnswer()` in
// a test or its fixture has it play its own small game.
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
        // Else that goes on for some frames of the test.
        for (int frames = 0; frames < 99 && !StageManager::IsUpdateState(); ++frames) engine::step();
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>());
        EXPECT_TRUE(Until([&] { return !session.IsDuringSync(); }));  // which also holds the player's touches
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
        letOthersRest();  // what the server has sent comes first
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
    bool HasAskedNothing() {  // since the last Asked, once that was answered: what comes first is what is sent now
        SendHandle::SendGS_USER_PING_REQ();
        return Next<proto::GS_USER_PING_REQ>() != nullptr;
    }
    int CountAsked(ePACKET_ID wanted) {  // since the last time, whatever the client asks by itself meanwhile
        SendHandle::SendGS_COMMANDER_POINT_UNLOCK_REQ(0);  // which it never does, as it does with pings
        int count = 0;
        bool hasAll = false;
        Until([&] {
            for (const auto& request : server.TakeRequests()) {
                count += request.protocol == wanted;
                hasAll = hasAll || request.protocol == ePACKET_ID::GS_COMMANDER_POINT_UNLOCK_REQ;
            }
            return hasAll;
        });
        return count;
    }
};

}  // namespace game
