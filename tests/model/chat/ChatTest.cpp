/*
 * Drives the chat through the server's answers and looks at what it stores, lists and counts. The
 * first fixture hands finished answers to Receive and covers texts and links, the order of
 * messages, blocked players, pinned rooms, unread counts and leaving. The second one writes
 * through the chat window and plays the server's part with Answer and Refuse, because there the
 * order of request, answer and refusal decides in which room the player ends up. The window is one
 * shared instance, so its tab, room and target are set before a message is written.
 */
#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/TextFiles.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "engine/Test.h"
#include "events/UIEvents.h"
#include "handlers/Receive.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatParser.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/chat/ChatUIHelper.h"
#include "model/chat/PinnedChatroom.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_CHATROOM.h"
#include "net/messages/Take.h"
#include "net/proto/GS_CHAT.h"
#include "platform/web/TranslateHelper.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

using Chat = answer::INFO_CHAT_BASE;
using enum EnumChatType;

struct Chats : TextFiles {
    Chats() {
        LoadTexts("COMMON_BOOKMARK_SHARE_POSITION_1\tSee {0}\nJOINED\t{0} is here\nPOWER\t{0}{1}: {2}\n");
        PinnedChatroom::Load();
    }
    ChatContainer& chats = ChatManager::ChatContainer();
    ChatRoomContainer& rooms = ChatManager::ChatRoomContainer();

    static std::int64_t Now() { return RealTimer::UtcNow().time_since_epoch().count() / 1000; }
    static void Block(std::int64_t userID) {
        Receive(answer::GS_CHAT_BLOCK_SET_ACK{.BlockUserInfo = answer::INFO_CHAT_BLOCKUSER{.BlockUserID = userID}});
    }
    // A room with a partner has ChatRoomType 1, one without has 0. The last chat gets the ID 100 *
    // id, so room 1 brings chat 100, which can be looked up by that number.
    static answer::INFO_CHATROOM_INITIAL Room(std::int64_t id, std::int64_t lastTime, std::int64_t partner = 0) {
        return {
            .ChatRoomID = id,
            .Title = "room " + std::to_string(id),
            .MemberCount = 3,
            .ChatRoomType = partner != 0,
            .LastChat = Chat{.ChatType = 8, .ChatID = id * 100, .SendTime = lastTime, .SenderUID = 9, .Message = "a"},
            .UIDReceiver = partner};
    }
    std::string RoomIDs() const {
        std::string ids;
        for (const auto& room : rooms.GetAllRoom()) ids += std::to_string(room->RoomID()) + " ";
        return ids;
    }
    // Takes the chat through a server answer and reads it back by its ID, so each call needs an ID
    // of its own. "nothing" means that the container didn't keep it.
    std::string Shown(const Chat& chat) {
        Receive(answer::GS_CHAT_SERVER_GET_ACK{.ChatInfoList = {chat}});
        const auto stored = chats.GetData(chat.ChatID);
        return stored ? stored->Message() : "nothing";
    }
};

TEST_F(Chats, ShowWhatPlayersWriteAndLeadToPlaces) {
    struct Case {
        const char* name;
        const char* sent;
        const char* shown;
        const char* link;
    };
    // The link is the place alone, without blanks, and empty where the text leads nowhere. Of two
    // places the first becomes the link and the other stays as written. A shared base is split at
    // the semicolons: 7 is the level, Kim the name, and ABC goes in brackets before it. With too
    // few fields the text before the place is shown as it is.
    const Case cases[] = {
        {"words", "I <3 it, really>", "I <3 it, really>", ""},
        {"a place", "here <12,34>", "See here [X:12,Y:34]", "12,34"},
        {"a place with a space", "here <12, 34>", "See here [X:12,Y:34]", "12,34"},
        {"two places", "<12,34> or <5,6>", "See [X:12,Y:34] or <5,6>", "12,34"},
        {"no place on this map", "<12345,6>", "<12345,6>", ""},
        {"a colour of his own", "[ff0000]red[-]", "[ff0000]red[-]", ""},
        {"a link of his own", "[url=http://x]gems[/url]", "[url=http://x]gems[/url]", ""},
        {"a shared base", "1;0;7;Kim;ABC; <12,34>", "See Lv.7 [ABC]Kim [X:12,Y:34]", "12,34"},
        {"half a share", "1;0 <12,34>", "See 1;0 [X:12,Y:34]", "12,34"},
    };
    engine::Label label;
    std::int64_t id = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        label.text = Shown({.ChatID = ++id, .Message = c.sent});
        std::string seen = label.shownText();
        // Zero-width spaces keep the label from reading a player's brackets as markup. They can't
        // be seen, so they are taken out before comparing; each is three bytes long in UTF-8.
        for (std::size_t at; (at = seen.find("\u200B")) != seen.npos;) seen.erase(at, 3);
        std::string wanted = c.shown;
        // The label shows a place without its brackets. Searching for "[X" leaves those of a guild
        // alone: "[ABC]Kim [X:12,Y:34]" is compared as "[ABC]Kim X:12,Y:34".
        if (const auto at = wanted.find("[X"); at != wanted.npos) {
            wanted.erase(wanted.find(']', at), 1), wanted.erase(at, 1);
        }
        EXPECT_EQ(seen, wanted);
        EXPECT_EQ(chats.GetData(id)->Link(), c.link);
    }
}

TEST_F(Chats, ShowNamesAsTheyAreWritten) {
    const auto seen = [](const std::string& text) {
        engine::Label label;
        label.text = text;
        return label.shownText();
    };
    constexpr int kBattlePower = static_cast<int>(eChatSystemType::CHATTYPE_BATTLEPOWER);
    // The sender fills the first two places of the text, {0} with his guild in brackets and {1}
    // with his name, so Param0 of the message ends up in {2}.
    Shown({.ChatType = kBattlePower,
           .ChatID = 1,
           .SenderUserName = "[b]Kim",
           .SenderGuildNickName = "sub",
           .Message = R"({"TextKey":"POWER","ParamCount":1,"Param0":"70"})"});
    const auto chat = chats.GetData(1);
    EXPECT_EQ(seen(chat->ToSingleLine()), "[\u200Bsub][\u200Bb]Kim");
    EXPECT_EQ(seen(chat->Message()), "[\u200Bsub][\u200Bb]Kim: 70");
}

TEST_F(Chats, TellNoticesInTheReadersLanguage) {
    const std::string joined = R"({"TextKey":"JOINED","ParamCount":1,"Param0":"Kim"})";
    EXPECT_EQ(Shown({.ChatType = 3, .ChatID = 1, .Message = joined}), "Kim is here");
    EXPECT_EQ(chats.GetCurrentChatList(Chat_GUILD).size(), 1);  // sorted by its type, not by how it came
    EXPECT_EQ(chats.GetCurrentChatList(Chat_SERVER).size(), 0);
    EXPECT_EQ(Shown({.ChatType = 33, .ChatID = 2, .Message = joined}), joined);  // a level is expected, not "Kim"
    EXPECT_EQ(Shown({.ChatID = 3, .Message = "\u3000"}), "nothing");

    LoadSample<CLIENT_ITEM_EQUIP_INFO>("[TABLE]\nKIND  HEROKIND  Name\n5     0         Titan");
    LoadSample<COMMON_ITEM_EQUIP_INFO>("[TABLE]\nKIND  LV\n5     1");
    engine::Label label;
    // For this type Param0 is the kind of an item, so 5 becomes its name from the client's table.
    label.text = Shown(
        {.ChatType = 30, .ChatID = 4, .Message = R"({"TextKey":"JOINED","ParamCount":2,"Param0":"5","Param1":"2"})"});
    EXPECT_EQ(label.shownText(), "Titan is here");
}

TEST_F(Chats, KeepTheirOrderAndAskForPagesBeyondBlockedPlayers) {
    constexpr int kCount = 10'000, kPage = 50;
    for (int last = kCount; last > 0; last -= kPage) {  // from the newest page to the oldest
        std::vector<Chat> page;
        for (int id = last - kPage + 1; id <= last; ++id) {
            // Neighbours share a time (3, 4 and 5 are all sent at 1), so the order has to fall
            // back on the ID. The last page to arrive, IDs 1 to 50, is by the player who gets
            // blocked.
            page.push_back({.ChatID = id, .SendTime = id / 3, .SenderUID = id <= kPage ? 66 : 9, .Message = "a"});
        }
        Receive(answer::GS_CHAT_SERVER_GET_ACK{.ChatInfoList = page});
    }
    Block(66);
    const auto shown = chats.GetCurrentChatList(Chat_SERVER);
    ASSERT_EQ(shown.size(), kCount - kPage);
    EXPECT_TRUE(std::ranges::is_sorted(shown, {}, [](const auto& chat) { return chat->ChatID; }));
    // Blocked chats are hidden but still count as received. If 51 were the oldest, the same
    // blocked page would be asked for again.
    EXPECT_EQ(chats.GetOldiestChatID(Chat_SERVER), 1);
}

TEST_F(Chats, HaveNoGapAfterALongBreak) {
    const auto take = [](int first, int last) {
        std::vector<Chat> page;
        for (int id = first; id <= last; ++id) page.push_back({.ChatID = id, .SendTime = id, .Message = "a"});
        Receive(answer::GS_CHAT_SERVER_GET_ACK{.ChatInfoList = page});
    };
    take(1, 20);
    take(11, 30);  // after a short one
    EXPECT_EQ(chats.GetOldiestChatID(Chat_SERVER), 1);
    // The page before overlapped with 11 to 20 and was joined on. Nothing connects 51 with 30, so
    // the older chats are dropped, and paging back from 51 can fill the gap.
    take(51, 70);
    EXPECT_EQ(chats.GetOldiestChatID(Chat_SERVER), 51) << "31 to 50 would never be asked for";
}

TEST_F(Chats, ListPinnedRoomsFirstAndNoneOfABlockedPlayer) {
    // An empty field, one that isn't a number and a room that the player isn't in (77) are dropped
    // from the pins, and the shorter list is written back once the rooms are known.
    LocalData::PinnedChatRoom = "3,,x,77,";
    PinnedChatroom::Load();
    Receive(answer::GS_CHATROOM_LIST_NFY{.ChatRooms = {Room(1, 10), Room(2, 30), Room(3, 5), Room(4, 40, 66)}});
    // Room 3 stands first though its last chat is the oldest; the others follow from the latest to
    // the earliest: 40, 30, 10.
    EXPECT_EQ(RoomIDs(), "3 4 2 1 ");
    EXPECT_EQ(LocalData::PinnedChatRoom.Value(), "3,");
    Block(66);
    EXPECT_EQ(RoomIDs(), "3 2 1 ");
    Receive(answer::GS_CHAT_BLOCK_LIST_GET_ACK{});  // a login: the answer to his unblocking was lost
    EXPECT_EQ(RoomIDs(), "3 4 2 1 ");
    Block(66);
    EXPECT_TRUE(PinnedChatroom::Add(1) && PinnedChatroom::Add(2));
    EXPECT_FALSE(PinnedChatroom::Add(4));
}

TEST_F(Chats, CountWhatIsNewUntilItIsRead) {
    Receive(answer::GS_CHATROOM_LIST_NFY{.ChatRooms = {Room(1, 10)}});
    const auto write = [&](std::int64_t id, std::int64_t time, std::int64_t sender) {
        Receive(answer::GS_CHAT_GROUP_SET_ACK{
            .ChatRoomID = 1,
            .ChatInfo = Chat{.ChatType = 8, .ChatID = id, .SendTime = time, .SenderUID = sender, .Message = "a"}});
    };
    Block(66);
    write(202, Now(), 66);
    EXPECT_FALSE(ChatManager::Instance().ExistNewChat(Chat_GROUP));
    // Chat 203 is a minute old when it comes, and it comes twice. Its age doesn't keep it from
    // counting, but the repetition does.
    write(203, Now() - 60, 9);  // over a slow connection
    write(203, Now() - 60, 9);
    EXPECT_EQ(rooms.GetRoom(1)->NewChatCount, 1);
    // The answer says up to which chat the player has read. 203 lies beyond 202 and stays unread,
    // so the count can't simply be set to zero.
    Receive(answer::GS_CHATROOM_READ_ACK{.ChatRoomID = 1, .ChatID = 202});
    EXPECT_EQ(rooms.GetRoom(1)->NewChatCount, 1) << "it came after the player had looked";
    Receive(answer::GS_CHATROOM_READ_ACK{.ChatRoomID = 1, .ChatID = 203});
    EXPECT_EQ(rooms.GetRoom(1)->NewChatCount, 0);
    EXPECT_EQ(rooms.GetRoom(1)->LastReadID, 203);

    answer::INFO_CHATROOM_INITIAL again = Room(1, Now());  // after a lost connection, with a chat that came meanwhile
    again.LastChat = Chat{.ChatType = 8, .ChatID = 204, .SendTime = Now(), .SenderUID = 9, .Message = "a"};
    again.UnreadCount = 1;
    Receive(answer::GS_CHATROOM_LIST_NFY{.ChatRooms = {again}});
    EXPECT_EQ(rooms.GetRoom(1)->NewChatCount, 1);
    // The list is complete: a room that it doesn't name is removed.
    Receive(answer::GS_CHATROOM_LIST_NFY{.ChatRooms = {Room(2, Now())}});
    EXPECT_EQ(RoomIDs(), "2 ") << "the player was removed from the other one meanwhile";
}

TEST_F(Chats, LeaveOnlyTheRoomThatIsGone) {
    Receive(answer::GS_CHATROOM_LIST_NFY{.ChatRooms = {Room(1, 10), Room(2, 20)}});
    std::string heard;
    // Both events carry the same type of parameter, so the ID alone tells leaving from being
    // thrown out.
    const auto listen = [&](std::string_view id, const EventParam& param) {
        heard += id == GameEvent::ID::UI_CHATPOPUP_LEAVE_ROOM ? "left " : "thrown out of ";
        if (const auto* room = param.As<UI_CHATPOPUP_PLAYER_KICKED>()) heard += std::to_string(room->RoomID) + " ";
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(
        listen, eEventPriority::Normal,
        {GameEvent::ID::UI_CHATPOPUP_LEAVE_ROOM, GameEvent::ID::UI_CHATPOPUP_PLAYER_KICKED});
    Receive(answer::GS_CHATROOM_LEAVE_ACK{.ChatRoomID = 1, .UID = 9});
    EXPECT_EQ(rooms.GetRoom(1)->MemberCount, 2);
    // Reserving marks the exit as the player's own wish. Room 2 gets the same answer without it,
    // and that counts as being thrown out.
    ChatManager::Instance().ReserveLeaveRoom(1);
    Receive(answer::GS_CHATROOM_LEAVE_ACK{.ChatRoomID = 1});  // the player himself, whose id is 0 here
    Receive(answer::GS_CHATROOM_LEAVE_ACK{.ChatRoomID = 2});
    EXPECT_EQ(heard, "left 1 thrown out of 2 ");
    EXPECT_FALSE(chats.GetData(100));
    EXPECT_EQ(rooms.Count(), 0);

    // What the player writes in a room that is gone reaches nobody.
    ChatUIHelper& window = ChatUIHelper::Instance();
    window.ChangeTab(ChatTab::PERSONAL);
    window.CurrRoomID = 2;
    window.TargetUserID = 9;
    EXPECT_FALSE(window.SendChat("a secret", ChatUIHelper::Emoticons::Allowed));
    // A room that is gone must not be taken for one to come, though a target is set: no first
    // message is left waiting for player 9.
    EXPECT_EQ(ChatManager::Instance().SentFirstMessage.TargetUserID, 0);
}

TEST_F(Chats, LeaveOutWhatWasSentAtNoTime) {
    Receive(answer::GS_CHAT_SERVER_GET_ACK{.ChatInfoList = {{.ChatID = 1, .SendTime = Now() * 1000, .Message = "late"},
                                                            {.ChatID = 2, .SendTime = Now(), .Message = "now"}}});
    EXPECT_FALSE(chats.GetData(1));
    EXPECT_TRUE(chats.GetData(2));
}

TEST_F(Chats, TranslateOnlyWords) {
    // Numbers, signs and blanks aren't worth a translation, nor are wide signs and symbols. Length
    // alone couldn't decide: "zz zz" is refused, while a single Chinese character is accepted.
    for (const char* const text : {"12.5", "zz zz", "?!", "  ", "\uFF01\uFF1F", "\u2665\u2606"})
        EXPECT_FALSE(TranslateHelper::IsWorthIt(text)) << text;
    for (const char* const text : {"Hi", "\u597D"}) EXPECT_TRUE(TranslateHelper::IsWorthIt(text)) << text;
}

struct FirstMessages : GameFixture {
    ChatUIHelper& window = ChatUIHelper::Instance();
    FirstMessages() { window.ChangeTab(ChatTab::PERSONAL); }
    bool Write() { return window.SendChat("hi", ChatUIHelper::Emoticons::Allowed); }
    // Room and target have to be set before writing: kRoomToCome tells SendChat that there is no
    // room yet and that TargetUserID names the receiver.
    bool WriteFirst(std::int64_t player) {
        window.CurrRoomID = ChatUIHelper::kRoomToCome;
        window.TargetUserID = player;
        return Write();
    }
    void AnswerIn(std::int64_t roomID, std::int64_t player) {
        Answer(answer::GS_CHAT_PERSONAL_SET_ACK{.ChatRoomID = roomID,
                                                .ChatInfo = Chat{.ChatType = 7,
                                                                 .ChatID = ++m_sent,
                                                                 .SenderUID = User::UserID(),
                                                                 .ReceiverUID = player,
                                                                 .ReceiverUserName = "Kim",
                                                                 .Message = "hi"}});
    }

private:
    std::int64_t m_sent = 0;
};

TEST_F(FirstMessages, MakeARoomInWhichOneWritesOn) {
    EXPECT_TRUE(WriteFirst(9));
    EXPECT_EQ(Asked<proto::GS_CHAT_PERSONAL_SET_REQ>()->ChatRoomID(), 0);
    AnswerIn(5, 9);
    ASSERT_EQ(window.CurrRoomID, 5);
    EXPECT_EQ(window.GetCurrentRoom()->GetTitle(), "Kim");
    EXPECT_TRUE(Write());
    EXPECT_EQ(Asked<proto::GS_CHAT_PERSONAL_SET_REQ>()->UIDReceiver(), 9);
}
TEST_F(FirstMessages, AreLostToNobody) {
    const auto asked = [&] { return Asked<proto::GS_CHAT_PERSONAL_SET_REQ>(); };
    EXPECT_TRUE(WriteFirst(9));
    ASSERT_TRUE(asked());
    EXPECT_FALSE(Write()) << "the first one hasn't made the room yet";
    // A refusal ends the waiting as an answer would; otherwise the player could write no further
    // first message.
    Refuse(ePACKET_ID::GS_CHAT_PERSONAL_SET_ACK, 1);
    EXPECT_TRUE(Write());
    ASSERT_TRUE(asked());

    Answer(answer::GS_CHAT_PERSONAL_SET_ACK{
        .ChatRoomID = 5, .ChatInfo = Chat{.ChatType = 7, .ChatID = 1, .SenderUID = 9, .Message = "Hello <1,2>"}});
    // With room 5 there by now, the window enters it and sends the refused "hi" again by itself,
    // so the player needn't write it twice.
    Refuse(ePACKET_ID::GS_CHAT_PERSONAL_SET_ACK, 7014);  // the partner's message has made it
    EXPECT_EQ(window.CurrRoomID, 5);
    const auto* const again = asked();
    ASSERT_TRUE(again);
    EXPECT_EQ(again->ChatRoomID(), 5);
    EXPECT_EQ(Taken<std::string>(again->Message()), "hi");
}
TEST_F(FirstMessages, TakeNobodyOutOfTheRoomThatHeReads) {
    EXPECT_TRUE(WriteFirst(9));
    AnswerIn(5, 9);
    EXPECT_TRUE(Write());
    // Two messages are on their way now, one in room 5 and one to player 8. An answer for player 9
    // must not end the waiting for player 8, or the window would jump back to room 5.
    EXPECT_TRUE(WriteFirst(8));
    AnswerIn(5, 9);  // answers the earlier message
    EXPECT_EQ(window.CurrRoomID, ChatUIHelper::kRoomToCome);
    window.CurrRoomID = 5;
    // The player has gone to room 5 himself, so the new room 6 doesn't pull him out.
    AnswerIn(6, 8);
    EXPECT_EQ(window.CurrRoomID, 5);
}

}  // namespace
}  // namespace game
