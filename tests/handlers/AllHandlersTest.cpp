#include "engine/Log.h"
#include "handlers/OnRecvHandle.h"
#include "net/AllRecords.h"
#include "net/Facts.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Protocol.h"
#include "net/request/GS_VIP.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

struct AllHandlers : GameFixture {};

// A player of whom little is known gets any message: empty, full of things that he doesn't have, or refused.
TEST_F(AllHandlers, GoOnWhateverIsMissing) {
    const Facts facts;
    const auto empty = ToBytes(request::GS_VIP_DAILY_REWARD_REQ{});
    const IPACKET_ERROR refusal{.code = 1};
    int handlers = 0;
    for (const auto& entry : RecordReader::kAll) {
        const MessageType* const type = FindMessageType(entry.index);
        const auto handle = type ? OnRecvHandle::Find(type->id) : nullptr;
        if (!handle) continue;
        SCOPED_TRACE(entry.name);
        ++handlers;
        EXPECT_NO_THROW(handle(Root(empty), nullptr));
        EXPECT_NO_THROW(handle(Root(facts.Build(entry.name).bytes), nullptr));
        EXPECT_NO_THROW(handle(nullptr, &refusal));
    }
    EXPECT_GT(handlers, 500);
    engine::takeLog();
}

// A handler that shows no error leaves the player without an answer, unless the window that asked shows it.
TEST_F(AllHandlers, ShowWhatIsRefused) {
    const std::set<std::string_view> shownElsewhere = {
        "GS_BASE_INFOEX_ACK",                               // a notice of its own, with the way to start again
        "GS_BUILDING_CASTLE_FREEREPAIR_ACK",                // nobody has asked
        "GS_USER_RECOMMEND_GUILD_NFY",                      // nor here
        "GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_ACK",  // nor here
        "GS_USER_FIND_FIELD_OBJECT_ACK",                    // a text of its own
        "GS_HERO_INFO_ACK",                                 // GUI_HeroInfoPopup
        "GS_CHATROOM_INVITE_ACK",                           // GUI_ChatPopup
        "GS_USER_FIND_NAME_ACK",                            // GUI_UserSearchPopup
        "GS_USER_FIND_NAME_NEW_ACK",                        // and here
        "GS_USER_CONFIRM_RECOMMEND_GUILD_ACK",              // he has only closed its window
    };
    for (const auto& entry : RecordReader::kAll) {
        const MessageType* const type = FindMessageType(entry.index);
        const auto handle = type ? OnRecvHandle::Find(type->id) : nullptr;
        if (!handle) continue;
        NetErrorHelper::ResetLastError();
        const IPACKET_ERROR refusal{.id = static_cast<std::int32_t>(type->id), .code = 1};
        handle(nullptr, &refusal);
        EXPECT_EQ(NetErrorHelper::LastError() == proto::Error{}, shownElsewhere.contains(entry.name)) << entry.name;
    }
    engine::takeLog();
}

}  // namespace
}  // namespace game
