// Tests the chat, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/chat/ChatContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/chat/ChatUIHelper.h"
#include "model/guild/MyGuild.h"
#include "peer/battles/BattleStandIn.h"
#include "requests/Chat.h"
#include "requests/Guild.h"

namespace game {
namespace {

// Plays the chat of a running client, partly by sending requests through SendHandle and partly by
// touching and typing at the terminal. Answers come later, so a step that builds on one first
// waits for it with Until or Shows. ASSERT ends a test where going on would be pointless, while
// EXPECT checks what the test is about. Messages are counted in ChatManager's lists, and a room
// can be asked for only once its ID has arrived.
struct SmallWorldOfChat : SmallWorld {};

TEST_F(SmallWorldOfChat, AnswersInTheGuildsChat) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    SendHandle::SendChatToGuild("Hello", "", eChatSystemType::CHATTYPE_GUILD);
    const auto count = [] { return ChatManager::ChatContainer().GetCurrentChatList(EnumChatType::Chat_GUILD).size(); };
    // Two is his own Hello and one answer to it.
    EXPECT_TRUE(Until([&] { return count() == 2; })) << seen;
}

TEST_F(SmallWorldOfChat, LetsHimWriteToAnyPlayerAlone) {
    constexpr std::int64_t kAda = 501;
    std::int64_t room = 0;
    SendHandle::SendChatToPersonal("Hello", "", eChatSystemType::CHATTYPE_PERSONAL, 0, kAda,
                                   [&](std::int64_t made) { room = made; });
    // Zero means that no room is known yet. The callback writes to this local variable, so the
    // test waits for it before it asks for the room's messages.
    ASSERT_TRUE(Until([&] { return room != 0; })) << seen;
    const auto count = [&] { return ChatManager::ChatContainer().GetRoomChatList(room).size(); };
    EXPECT_TRUE(Until([&] { return count() == 2; })) << count();
}

TEST_F(SmallWorldOfChat, ShowsWhatWasSaidBefore) {
    ASSERT_TRUE(Touch("Chat") && Touch("Write")) << seen;
    terminal->Press("Hello all");
    ASSERT_TRUE(Shows("| Hello all")) << seen;
    ComeBack();
    EXPECT_TRUE(Touch("Chat") && Shows("| Hello all")) << seen;
}

TEST_F(SmallWorldOfChat, SendsNoPartOfWhatIsTooLong) {
    ASSERT_TRUE(Touch("Chat") && Touch("Write")) << seen;
    terminal->Press(std::string(500, 'a'));
    EXPECT_TRUE(Shows("That is too long: ")) << seen;
    Wait(2);
    // A shown piece of the message would be found by this if it had three letters or more. The
    // wait before it gives a late one time to appear.
    EXPECT_EQ(seen.find("aaa"), seen.npos) << seen;
}

TEST_F(SmallWorldOfChat, AnswersInAGroupForEachOfItsMembers) {
    ASSERT_TRUE(Touch("Chat") && Touch("Start a new chat") && Touch("With several players")) << seen;
    std::int64_t room = 0;
    ASSERT_TRUE(Until([&] { return (room = ChatUIHelper::Instance().CurrRoomID) > 0; })) << seen;
    for (const auto& [id, name] : {std::pair(1, "Nora"), {2, "Kim"}}) {
        SendHandle::SendInviteChatRoom(room, static_cast<std::uint8_t>(eCHATROOM_TYPE::CHATROOM_GROUP), id, "", name, 0,
                                       0);
    }
    SendHandle::SendChatToGroup("Hello", "", eChatSystemType::CHATTYPE_GROUP, room);
    // His own message and one answer each from Nora and Kim make 1 + 2 = 3.
    EXPECT_TRUE(Until([&] { return ChatManager::ChatContainer().GetRoomChatList(room).size() == 3; })) << seen;
}

TEST_F(SmallWorldOfChat, KnowsARoomsNewNameAlthoughTheAnswerWasLost) {
    ASSERT_TRUE(Touch("Chat") && Touch("Start a new chat") && Touch("With several players")) << seen;
    std::int64_t id = 0;
    ASSERT_TRUE(Until([&] { return (id = ChatUIHelper::Instance().CurrRoomID) > 0; })) << seen;
    const auto hasName = [&](const char* name) {
        const auto room = ChatManager::ChatRoomContainer().GetRoom(id);
        return room && room->GetTitle() == name;
    };
    SendHandle::SendChatRoomTitleChange(id, "Pond");
    ASSERT_TRUE(Until([&] { return hasName("Pond"); })) << seen;
    // Added only once Pond has arrived, so that the fault strikes the second renaming and not the
    // first.
    ASSERT_TRUE(game.Faults().Add("close-before:GS_CHATROOM_TITLE_SET_REQ"));
    SendHandle::SendChatRoomTitleChange(id, "Lake");
    EXPECT_TRUE(Until([&] { return hasName("Lake"); })) << seen;
}

}  // namespace
}  // namespace game
