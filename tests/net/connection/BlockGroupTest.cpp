/*
 * Checks which requests a block refuses and which notice the player then sees. Each case runs one
 * protocol through a group and compares the result with the notice left behind.
 */
#include <gtest/gtest.h>

#include "net/connection/BlockGroup.h"

namespace game {
namespace {
using enum ePACKET_ID;

TEST(BlockGroup, RefusesWithANotice) {
    std::string notice;
    // The text is captured by value, because the notice runs long after this call has ended.
    const auto show = [&](std::string text) { return [&notice, text] { notice = text; }; };
    // False refuses just the registered protocols; true turns the list round and refuses
    // everything else.
    BlockGroup chat(false, show("no chat"));
    chat.RegistProtocol(GS_CHAT_SERVER_SET_REQ);
    chat.RegistProtocol(GS_CHATROOM_CREATE_REQ);
    chat.RegistMethod(GS_CHATROOM_CREATE_REQ, show("no room"));
    BlockGroup refund(true, show("refunded"));
    refund.RegistProtocol(GS_USER_PING_REQ);
    // Without a notice the group refuses nothing, although a full block with an empty list would
    // otherwise stop every request.
    BlockGroup silent(true, {});

    struct Case {
        const char* name;
        const BlockGroup& group;
        ePACKET_ID protocol;
        const char* notice;  // empty: the request may be sent
    };
    const Case cases[] = {
        {"registered", chat, GS_CHAT_SERVER_SET_REQ, "no chat"},
        {"with a notice of its own", chat, GS_CHATROOM_CREATE_REQ, "no room"},
        {"not registered", chat, GS_USER_PING_REQ, ""},
        {"registered in a full block", refund, GS_USER_PING_REQ, ""},
        {"not registered in a full block", refund, GS_CHAT_SERVER_SET_REQ, "refunded"},
        {"without any notice", silent, GS_USER_PING_REQ, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        notice.clear();
        EXPECT_EQ(c.group.RunProtocolWhenBlocked(c.protocol), *c.notice != 0);
        EXPECT_EQ(notice, c.notice);
    }
}

}  // namespace
}  // namespace game
