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

// The client knows little of the player, and gets each message three times: empty, full of things that the player
// doesn't have, and as a refusal.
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

// A handler must show why a request was refused, unless the window that sent it does.
TEST_F(AllHandlers, ShowWhatIsRefused) {
    const std::set<std::string_view> shownElsewhere = {
        "GS_BASE_INFOEX_ACK",                               // a notice of its own, which offers a new start
        "GS_BUILDING_CASTLE_FREEREPAIR_ACK",                // the player didn't ask for it
        "GS_USER_RECOMMEND_GUILD_NFY",                      // the player didn't ask for it
        "GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_ACK",  // the player didn't ask for it
        "GS_USER_FIND_FIELD_OBJECT_ACK",                    // a text of its own
        "GS_HERO_INFO_ACK",                                 // shown by GUI_HeroInfoPopup
        "GS_CHATROOM_INVITE_ACK",                           // shown by GUI_ChatPopup
        "GS_USER_FIND_NAME_ACK",                            // shown by GUI_UserSearchPopup
        "GS_USER_FIND_NAME_NEW_ACK",                        // shown by GUI_UserSearchPopup
        "GS_USER_CONFIRM_RECOMMEND_GUILD_ACK",              // the player has only closed its window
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
