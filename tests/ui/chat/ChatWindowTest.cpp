/*
 * Plays the chat window through from both sides: the test acts as the player with taps, drags and
 * typed text, and as the server with answers it makes up. Answers go into the chat and room
 * containers, and a step() lets the window follow them. What the client sends is taken out with
 * Asked, so the requests are checked in the order in which they were sent. The chosen tab, partner
 * and room live in ChatUIHelper, outside the window, and so outlast its closing.
 */
#include "core/text/ByteText.h"
#include "core/time/RealTimer.h"
#include "data/shown/FontColor.h"
#include "data/tables/COMMON_CHAT_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_EMOJI_INFO.h"
#include "engine/Device.h"
#include "events/UIEvents.h"
#include "handlers/Receive.h"
#include "model/CheatManager.h"
#include "model/chat/ChatContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/chat/ChatUIHelper.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/SystemNoticeContainer.h"
#include "net/Error.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_CHATROOM.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_CHATROOM.h"
#include "net/answer/INFO_CUSTOMIZING.h"
#include "net/answer/INFO_HERO.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_CHATROOM.h"
#include "net/proto/INFO_CHATROOM.h"
#include "net/proto/INFO_CUSTOMIZING.h"
#include "net/proto/INFO_HERO.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/chat/GUI_ChatMenuPopup.h"
#include "ui/chat/GUI_ChatPopup.h"
#include "ui/chat/GUI_UnblockPopup.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/messages/GUI_CommonInputPopup.h"
#include "ui/sheets/UISheetScrollView.h"

namespace game {
namespace {

using Chat = answer::INFO_CHAT_BASE;

// Holds the helpers with which the tests make lines and rooms. Identifiers carry the order: a line
// with a higher one is newer, and the last line of a room has the room's identifier times 100.
struct ChatWindow : GameFixture {
    // The helper is a single instance that outlasts the test, so the tab is put back for the next
    // one.
    ~ChatWindow() override { ChatUIHelper::Instance().ChangeTab(ChatTab::NORMAL); }

    static constexpr std::int64_t kKim = 70, kLee = 80;
    ChatUIHelper& place = ChatUIHelper::Instance();

    // Dividing by 1000 gives the unit in which SendTime, EndTime and GuildQuitTime are set below.
    static std::int64_t Now() { return RealTimer::UtcNow().time_since_epoch().count() / 1000; }
    // The send time grows with the identifier, so Line(-5) is older than Line(1) by both measures.
    static Chat Line(std::int64_t id, std::int64_t sender = kKim) {
        return {.ChatID = id, .SendTime = Now() + id, .SenderUID = sender, .Message = "line " + std::to_string(id)};
    }
    void Hear(int from, int to) {  // new lines in the server's channel
        for (int id = from; id < to; ++id) Answer(answer::GS_CHAT_SERVER_SET_ACK{.ChatInfo = Line(id)});
        step();
    }
    void AddRoom(std::int64_t id, std::int64_t partner, std::string name) {  // a list of the server would name them all
        const auto bytes = ToBytes(answer::INFO_CHATROOM_INITIAL{.ChatRoomID = id,
                                                                 .Title = name,
                                                                 .MemberCount = 2,
                                                                 .ChatRoomType = 1,
                                                                 .LastChat = Line(id * 100, partner),
                                                                 .UIDReceiver = partner});
        const auto& room = *static_cast<const proto::INFO_CHATROOM_INITIAL*>(Root(bytes));
        ChatManager::ChatContainer().Upsert(room.LastChat(), EnumChatType::Chat_PERSONAL, id, ChatEvent::Yes);
        ChatManager::ChatRoomContainer().Upsert(room);
        step();
    }
    static std::string Text(const GUI_ChatPopup& window, int line) {
        const auto* const block = window.sheetChatWindow->GetSheetBlockHandler<ChatLineBlock>(line);
        return block && block->object().active() ? block->other->lblTalk->text : "";
    }
    static void Write(const GUI_ChatPopup& window, std::string_view text) {
        window.inputChatMessage->value = std::string(text);
        window.inputChatMessage->submit();
    }
    // Raises only the event that loading has ended. What the server would send after a login has
    // to be answered by the test itself.
    static void LogInAgain() {  // after a lost connection
        GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
        step();
    }
};

// While the newest line is in view, the list follows new ones. Once the player has scrolled away,
// the line he reads has to stay where it is, whatever is added or grows below it.
TEST_F(ChatWindow, KeepsTheReadersPlace) {
    Hear(1, 60);
    GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    step();
    EXPECT_EQ(Text(window, 0), "line 59");
    EXPECT_FALSE(window.btn_ToDown->active());
    Hear(60, 61);
    EXPECT_EQ(Text(window, 0), "line 60");

    window.sheetChatWindow->SetViewPositionToItemAt(30);
    step();
    const auto placeOf = [&](int line) {
        return window.sheetChatWindow->GetSheetBlockHandler<ChatLineBlock>(line)->object().position().y;
    };
    ASSERT_EQ(Text(window, 30), "line 30");
    const float before = placeOf(30);
    Hear(61, 65);  // new lines come while the player reads older ones
    EXPECT_EQ(Text(window, 34), "line 30");
    EXPECT_NEAR(placeOf(34), before, 1);

    const auto chat = ChatManager::ChatContainer().GetData(28);  // a translation takes more room
    chat->SetTranslatedText(std::string(2000, 'w'));
    chat->ShowTranslate = true;
    GameEventHandler::Instance().InvokeDispatchedEvent(CHAT_TRANSLATED{28});
    step();
    EXPECT_NEAR(placeOf(34), before, 1);
    EXPECT_GT(window.sheetChatWindow->GetBlockExtentsAt(36).height, 300);

    EXPECT_TRUE(tap(*window.btn_ToDown));
    step();
    EXPECT_EQ(Text(window, 0), "line 64");
}

// A new login loads the room afresh, and the place must survive that.
TEST_F(ChatWindow, KeepsThePlaceInARoomWhenTheConnectionBreaks) {
    AddRoom(5, kKim, "Kim");
    place.ChangeTab(ChatTab::PERSONAL);
    const GUI_ChatPopup& window = *Open<GUI_ChatPopup>({.roomID = 5});
    std::vector<Chat> page;
    for (int id = 440; id < 500; ++id) page.push_back(Line(id));
    const auto load = [&] {
        Answer(answer::GS_CHATROOM_GET_ACK{.ChatRoom = answer::INFO_CHATROOM{.ChatRoomID = 5, .ChatRoomType = 1}});
        Answer(answer::GS_CHAT_PERSONAL_GET_ACK{.ChatRoomID = 5, .ChatInfoList = page});
        step();
        step();
    };
    load();
    EXPECT_EQ(Text(window, 0), "line 500");
    window.sheetChatWindow->SetViewPositionToItemAt(30);
    step();
    LogInAgain();
    load();
    EXPECT_EQ(Text(window, 30), "line 470");
}

// A written line leaves the input at once. It comes back only if neither the published line nor an
// error has answered it by the next login.
TEST_F(ChatWindow, GivesBackALineThatWasLostWithTheConnection) {
    const GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    constexpr auto kNoPoints = static_cast<std::int32_t>(proto::Error::E_CHAT_NOT_ENOUGH_CHATPOINT);
    const struct {
        const char* name;
        // An empty optional means that the server never answers.
        std::optional<answer::GS_CHAT_SERVER_SET_ACK> answer;
        const char* returned;
    } cases[] = {{"published", {{.ChatInfo = Line(1, User::UserID())}}, ""},
                 {"refused", {{.ErrorCode = kNoPoints}}, ""},
                 {"lost", {}, "hello"}};
    // The lost line has to be the last case, because the check after the loop starts with its text
    // back in the input.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Write(window, "hello");
        if (c.answer) Answer(*c.answer);
        step();
        LogInAgain();
        EXPECT_EQ(*window.inputChatMessage->value, c.returned);
    }
    // The line turns up in the server's list under the player's own name, so it did arrive. The
    // returned text must go, or he would send it twice.
    Chat published = Line(2, User::UserID());
    published.Message = "hello";
    Answer(answer::GS_CHAT_SERVER_GET_ACK{.ChatInfoList = {published}});
    step();
    EXPECT_EQ(*window.inputChatMessage->value, "") << "only the answer was lost";
}

TEST_F(ChatWindow, ASwipeOverAnEmptyChannelAsksForItsLines) {
    GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    // Without lines there is no block to drag, so the swipe is made on the board of the scroll
    // view, found by its name.
    drag(*window.sheetChatWindow->GetScrollView().object().find("_draggableboard"), {0, -100}, 1);
    pass(1);
    EXPECT_TRUE(Asked<proto::GS_CHAT_SERVER_GET_REQ>());
}

// A vertical swipe at the oldest line asks for older ones, and a sideways swipe closes the window.
// Two lines are heard first because the swipe starts on item 1.
TEST_F(ChatWindow, ASwipeAsksForOlderLinesOrClosesIt) {
    Hear(1, 3);
    GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    const auto swipe = [&](Vec2 by) {
        drag(window.sheetChatWindow->GetSheetBlockHandler<ChatLineBlock>(1)->object(), by, 1);
        pass(1);
    };
    swipe({0, -100});
    // The request names the oldest line known, 1, and the answer brings -5, which then stands
    // behind it as item 2.
    EXPECT_EQ(Asked<proto::GS_CHAT_SERVER_GET_REQ>()->ChatID(), 1);
    swipe({0, -100});  // no second request before the answer
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_CHAT_SERVER_GET_ACK{.ChatInfoList = {Line(-5)}});
    step();
    EXPECT_EQ(Text(window, 2), "line -5");
    // The limit lies between 59 and 60 sideways, and a small vertical part of 10 doesn't keep the
    // window from closing.
    swipe({-59, 0});
    EXPECT_TRUE(window.IsOpened());
    swipe({-60, 10});
    EXPECT_FALSE(window.IsOpened());
}

// Before the first line there is just a partner and a placeholder for the room. The server's
// answer puts a real room in its place, and the window must not go on writing to that partner when
// the room is gone.
TEST_F(ChatWindow, AFirstLineMakesARoomAndNobodyElseGetsTheNext) {
    LetServerAnswer();
    place.ChangeTab(ChatTab::PERSONAL);
    place.TargetUserID = 2;  // a player who answers on the test's server
    place.CurrRoomID = ChatUIHelper::kRoomToCome;
    GUI_ChatPopup& window = *Open<GUI_ChatPopup>({.newRoomWith = "Kim"});
    EXPECT_EQ(window.PinnedRoom[0].lblTitle->text, "Kim");
    Write(window, "hi\nKim");
    // The two items are the player's line and the reply of the test's server.
    ASSERT_TRUE(Until([&] { return window.sheetChatWindow->ItemCount() == 2; }));
    step();
    EXPECT_EQ(Text(window, 0), "How nice to hear from you! Is your farm growing?");
    // The placeholder has been replaced by a real identifier, and one button remains for the room
    // instead of two.
    const std::int64_t room = place.CurrRoomID;
    EXPECT_GT(room, 0);
    EXPECT_FALSE(window.PinnedRoom.objectAt(1).active());

    // The room is removed while the window is closed.
    AddRoom(6, kLee, "Lee");
    window.Close();
    Answer(answer::GS_CHATROOM_LEAVE_ACK{.ChatRoomID = room, .UID = User::UserID()});
    step();
    GUI_ChatPopup& again = *Open<GUI_ChatPopup>();
    Write(again, "you there?");
    // Takes out the request of the first line to Kim, so that the next one is the request made by
    // the reopened window.
    Asked<proto::GS_CHAT_PERSONAL_SET_REQ>();
    EXPECT_EQ(Asked<proto::GS_CHAT_PERSONAL_SET_REQ>()->UIDReceiver(), kLee);
    EXPECT_EQ(again.chatTitleBar->lblTitle->text, ChatManager::ChatRoomContainer().GetRoom(6)->GetTitleBar());
}

// Kim's room to come stands first and Lee's room second. When Kim writes first, his real room 7
// must take the placeholder's position: two buttons stay active, and a third would show him twice.
TEST_F(ChatWindow, ShowsAPlayerOnceWhoWritesFirst) {
    place.ChangeTab(ChatTab::PERSONAL);
    AddRoom(6, kLee, "Lee");
    place.TargetUserID = kKim;
    place.CurrRoomID = ChatUIHelper::kRoomToCome;
    GUI_ChatPopup& window = *Open<GUI_ChatPopup>({.newRoomWith = "Kim"});
    EXPECT_TRUE(tap(*window.PinnedRoom[1].btn));
    step();
    ASSERT_EQ(place.CurrRoomID, 6);
    EXPECT_TRUE(window.PinnedRoom.objectAt(1).active());
    AddRoom(7, kKim, "Kim");
    EXPECT_TRUE(window.PinnedRoom.objectAt(1).active());
    EXPECT_FALSE(window.PinnedRoom.objectAt(2).active()) << "Kim beside Kim";
}

// Opening the tab chooses no room and so asks for nothing. Lines are reported as read when their
// room is the one on the screen.
TEST_F(ChatWindow, ARoomIsReadOnlyWhileItIsShown) {
    LetServerAnswer();
    AddRoom(5, kKim, "Kim");
    AddRoom(6, kLee, "Lee");
    place.ChangeTab(ChatTab::PERSONAL);
    GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    EXPECT_TRUE(HasAskedNothing());
    // Lee's room has the later last line, 600 against 500, and stands first, so Kim's room 5 is
    // the second button.
    EXPECT_TRUE(tap(*window.PinnedRoom[1].btn));
    EXPECT_EQ(Asked<proto::GS_CHATROOM_GET_REQ>()->ChatRoomID(), 5);
    EXPECT_EQ(Asked<proto::GS_CHATROOM_READ_REQ>()->ChatID(), 500);
    ASSERT_TRUE(Until([&] { return ChatManager::ChatRoomContainer().GetRoom(5)->LastReadID == 500; }));
    Answer(answer::GS_CHAT_PERSONAL_SET_ACK{.ChatRoomID = 6, .ChatInfo = Line(601, kLee)});
    Answer(answer::GS_CHAT_PERSONAL_SET_ACK{.ChatRoomID = 5, .ChatInfo = Line(501)});
    step();
    const auto* const read = Asked<proto::GS_CHATROOM_READ_REQ>();
    EXPECT_EQ(read->ChatRoomID(), 5);
    EXPECT_EQ(read->ChatID(), 501);
    EXPECT_TRUE(HasAskedNothing());
    ASSERT_TRUE(Until([&] { return ChatManager::ChatRoomContainer().GetRoom(5)->LastReadID == 501; }));
    Answer(answer::GS_CHAT_PERSONAL_SET_ACK{.ChatRoomID = 5, .ChatInfo = Line(502, User::UserID())});
    step();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_CHATROOM_READ_REQ), 1) << "his own line is read as it comes";
}

// The server doesn't answer here, so the read requests stay open. A new line must be reported all
// the same, even one whose sender is blocked.
TEST_F(ChatWindow, TellsOfEachLineThatWasRead) {
    AddRoom(5, kKim, "Kim");
    place.ChangeTab(ChatTab::PERSONAL);
    const GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    EXPECT_TRUE(tap(*window.PinnedRoom[0].btn));
    EXPECT_EQ(Asked<proto::GS_CHATROOM_READ_REQ>()->ChatID(), 500);
    Answer(answer::GS_CHAT_BLOCK_SET_ACK{.BlockUserInfo =
                                             answer::INFO_CHAT_BLOCKUSER{.BlockUserID = kLee, .BlockUserName = "Lee"}});
    for (const auto& [line, sender] : {std::pair(501, kKim), {502, kKim}, {503, kLee}}) {  // before any answer
        Answer(answer::GS_CHAT_PERSONAL_SET_ACK{.ChatRoomID = 5, .ChatInfo = Line(line, sender)});
        step();
        EXPECT_EQ(Asked<proto::GS_CHATROOM_READ_REQ>()->ChatID(), line);
    }
}

// The question whether to leave is asked about room 5. By the time it is confirmed that room is
// gone and room 6 is shown, and the yes must not be taken for room 6.
TEST_F(ChatWindow, LeavesTheRoomOfWhichItAsked) {
    AddRoom(5, kKim, "Kim");
    AddRoom(6, kLee, "Lee");
    place.ChangeTab(ChatTab::PERSONAL);
    const GUI_ChatPopup& window = *Open<GUI_ChatPopup>({.roomID = 5});
    step();
    EXPECT_TRUE(tap(*window.chatTitleBar->btnExit));
    Answer(answer::GS_CHATROOM_LEAVE_ACK{.ChatRoomID = 5, .UID = User::UserID()});  // removed from the room meanwhile
    step();
    EXPECT_EQ(place.CurrRoomID, 6);
    Press("UI_COMMON_CONFIRM_YES");
    step();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_CHATROOM_LEAVE_REQ), 0);

    EXPECT_TRUE(tap(*window.chatTitleBar->btnRename));
    const auto popup = Opened<GUI_CommonInputPopup>();
    popup->ipt_Text->type("No");
    EXPECT_TRUE(tap(*popup->btn_Exec));
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_CHATROOM_TITLE_SET_REQ), 0) << "too short";
    // Typing adds to what is there: \"No\" was refused with two letters, and with \"body\" it
    // becomes \"Nobody\".
    popup->ipt_Text->type("body");
    EXPECT_TRUE(tap(*popup->btn_Exec));
    EXPECT_EQ(Util::GetString(Asked<proto::GS_CHATROOM_TITLE_SET_REQ>()->Title()), "Nobody");
    Answer(answer::GS_CHATROOM_TITLE_SET_ACK{.ChatRoomID = 6, .Title = "Nobody"});
    // The popup stays open until the server has accepted the title.
    EXPECT_FALSE(popup->IsOpened());
    step();

    // Asked again while room 6 is shown, the same button and the same yes do send a request, now
    // for room 6.
    EXPECT_TRUE(tap(*window.chatTitleBar->btnExit));
    Press("UI_COMMON_CONFIRM_YES");
    step();
    EXPECT_EQ(Asked<proto::GS_CHATROOM_LEAVE_REQ>()->ChatRoomID(), 6);
}

// With the cheat on, the confirmation sends two requests, first to leave the room and then to
// delete it.
TEST_F(ChatWindow, DeletesTheRoomThatADeveloperLeaves) {
    CheatManager::EraseChatRoomOnLeave = true;
    AddRoom(5, kKim, "Kim");
    place.ChangeTab(ChatTab::PERSONAL);
    const GUI_ChatPopup& window = *Open<GUI_ChatPopup>({.roomID = 5});
    step();
    EXPECT_TRUE(tap(*window.chatTitleBar->btnExit));
    Press("UI_COMMON_CONFIRM_YES");
    step();
    EXPECT_TRUE(Asked<proto::GS_CHATROOM_LEAVE_REQ>());
    EXPECT_EQ(Asked<proto::GS_CHATROOM_DELETE_REQ>()->ChatRoomID(), 5);
    // The flag is static and would otherwise stay on for the tests that follow.
    CheatManager::EraseChatRoomOnLeave = false;
}

// The rows are out of order on purpose: tabs go by Sorting, lowest first. PAGE_GLOBAL is dropped
// because its View is 0, while PAGE_END is expected in spite of its 0.
TEST_F(ChatWindow, HasTheTabsOfTheTable) {
    LoadSample<COMMON_CHAT_INFO>(R"(
        [CHATPAGE]
        Sorting  Name         View
        5        PAGE_END     0
        3        PAGE_SERVER  1
        2        PAGE_GLOBAL  0
        1        PAGE_GROUP   1)");
    const GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    const UISheet& tabs = *window.sheetBtnChatTypeTabs;
    std::vector<EnumChatTabType> pages;
    for (const auto* const tab : tabs.GetAllItemDatas<GUI_ChatPopup::TabData>()) pages.push_back(tab->page);
    using enum EnumChatTabType;
    EXPECT_EQ(pages, (std::vector{PAGE_GROUP, PAGE_SERVER, PAGE_END}));
    EXPECT_TRUE(tap(*tabs.FindBlockGameObjectAt(0)));
    EXPECT_EQ(place.CurrTab(), ChatTab::PERSONAL);
}

TEST_F(ChatWindow, TellsWhatTheServerAnnounces) {
    // Fills in what the notices have in common, so that each call names just what matters to it.
    // The end lies 1000 ahead, so no notice runs out during the test.
    const auto announce = [&](std::vector<answer::INFO_NOTICEINFO> notices) {
        for (auto& notice : notices) {
            notice.Type = static_cast<std::int8_t>(NOTICE_TYPE::CHATTING);
            notice.EndTime = Now() + 1000;
            notice.DisplayTime = 60;
        }
        Answer(answer::GS_SERVER_NOTICE_UPDATE_NFY{.NoticeInfos = std::move(notices)});
        step();
    };
    const GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    EXPECT_TRUE(window.lbl_NoNotice->active());
    announce({{.NoticeID = 1, .Message = "Welcome"}});
    EXPECT_EQ(window.lbl_Notice->text, "Welcome");
    announce({{.NoticeID = 2, .IsMaintenance = 1, .Message = "We rest"}});
    // The notice begins with the time zone, in red.
    const std::string red = Util::MakeLabelColorBBCodeText("[", FONT_COLOR::RED_1);
    // Cutting the sample before its closing [-] leaves the colour code and the opening bracket.
    // The time zone after the bracket isn't compared, so the test doesn't depend on it.
    EXPECT_TRUE(window.lbl_Notice->text.starts_with(red.substr(0, red.find("[-]")))) << window.lbl_Notice->text;
    EXPECT_TRUE(window.lbl_Notice->text.ends_with("[-][/c] We rest")) << window.lbl_Notice->text;
}

// A line sent 300 ahead of the clock counts as fresh. After 600 more it is about 300 old, and its
// time must read differently.
TEST_F(ChatWindow, KnowsHowOldALineIs) {
    Chat early = Line(1);
    early.SendTime = Now() + 300;  // in the future by the server's clock, however slowly the test runs
    Answer(answer::GS_CHAT_SERVER_SET_ACK{.ChatInfo = early});
    step();
    GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    const auto age = [&](int line) {
        return window.sheetChatWindow->GetSheetBlockHandler<ChatLineBlock>(line)->other->lblChatTime->text;
    };
    const std::string fresh = age(0);
    pass(600);
    // A new line makes the window draw again and moves the early one from item 0 to item 1.
    Hear(2, 3);
    EXPECT_NE(age(1), fresh);
}

// Emoji 21 belongs to group 1, the pack that the new mark names. Opening the menu asks the server
// to delete the mark, and the mark disappears after the answer.
TEST_F(ChatWindow, MarksStickersUntilTheyAreSeen) {
    LoadSample<COMMON_EMOJI_INFO>("[TABLE]\nKIND Keyword SpriteKey Group\n21 [#cat] smile 1").PostLoad();
    LoadSample<COMMON_CUSTOMIZING_INFO>("[TABLE]\nKIND Visible\n1 true");
    const ObjID mark(EnumNewMark::Customizing, 1, 0);
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.NewMarks = {{.NewMarkID = mark, .Value = 1}}});
    const GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    EXPECT_TRUE(window.emoticons.go_EmojiNew->active());
    EXPECT_TRUE(tap(*window.emoticons.btn_EmojiMenu));
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_USER_NEWMARK_DELETE_REQ), 1);
    Receive(answer::GS_USER_NEWMARK_DELETE_ACK{.NewMarkID = {mark}});
    step();
    EXPECT_FALSE(window.emoticons.go_EmojiNew->active());
}

// The player owns no pack, so the menu offers a way to obtain one. On a server other than his home
// he gets a message instead, and neither button.
TEST_F(ChatWindow, LeadsToStickersThatHeLacks) {
    LoadSample<COMMON_EMOJI_INFO>("[TABLE]\nKIND Keyword SpriteKey Group\n21 [#cat] smile 11").PostLoad();
    LoadSample<COMMON_CUSTOMIZING_INFO>("[TABLE]\nKIND Visible Link\n11 true Inventory");
    const GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    const EmoticonPanel& stickers = window.emoticons;
    RuntimeData::HomeServerID = RuntimeData::CurrServerID() + 1;
    EXPECT_TRUE(tap(*stickers.btn_EmojiMenu));
    EXPECT_EQ(Toast(), "E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS");
    EXPECT_FALSE(stickers.btn_ObtainEmoticon->active() || stickers.btn_SendEmoji->active());
    RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    // The menu is closed and opened again to let it notice that he is back on his home server. The
    // last tap then leads to the inventory and closes the chat.
    for (const auto& button : {stickers.btn_EmojiMenuClose, stickers.btn_EmojiMenu, stickers.btn_ObtainEmoticon}) {
        EXPECT_TRUE(tap(*button));
    }
    EXPECT_TRUE(LedTo("GUI_InventoryWindow"));
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_ChatPopup>());
}

// Pack 11 comes with hero 3, which counts as long as the server has listed no packs. Once it has
// named one, its list decides.
TEST_F(ChatWindow, GoesByTheServersListOfHisStickers) {
    LoadSample<COMMON_EMOJI_INFO>("[TABLE]\nKIND Keyword SpriteKey Group\n21 [#cat] smile 11").PostLoad();
    LoadSample<COMMON_CUSTOMIZING_INFO>(R"(
        [TABLE]
        KIND  Visible  CustomizingType  Link              LinkValue1
        11    true     Emoticon         Emoticon_HeroOwn  3
        12    true     Emoticon         None              0)");
    const auto hero = ToBytes(answer::INFO_HERO{.HeroID = ObjID(EnumCategory::Hero, 3, 1)});
    User::HeroContainer().Upsert(*static_cast<const proto::INFO_HERO*>(Root(hero)));
    const EmoticonPanel& stickers = Open<GUI_ChatPopup>()->emoticons;
    EXPECT_TRUE(tap(*stickers.btn_EmojiMenu));
    EXPECT_TRUE(stickers.btn_SendEmoji->active()) << "they came with the hero";
    // Pack 12 goes first: the list then lacks 11, so its sticker can't be sent although the hero
    // is there. Adding 11 brings the send button back.
    for (const int pack : {12, 11}) {
        const auto own = ToBytes(answer::INFO_CUSTOMIZING{.KIND = pack});
        User::CustomizingContainer().Upsert(*static_cast<const proto::INFO_CUSTOMIZING*>(Root(own)));
        EXPECT_TRUE(tap(*stickers.btn_EmojiMenuClose));
        EXPECT_TRUE(tap(*stickers.btn_EmojiMenu));
        EXPECT_EQ(stickers.btn_SendEmoji->active(), pack == 11);
        EXPECT_EQ(stickers.btn_ObtainEmoticon->active(), pack != 11);
    }
}

// A player below the level in the table needn't wait after leaving a guild. He sees the join
// button and no remaining time; the others see it the other way round.
TEST_F(ChatWindow, LetsABeginnerJoinAnotherGuildAtOnce) {
    place.ChangeTab(ChatTab::GUILD);
    User::UserBaseData().GuildQuitTime = Now() + 60;
    // A limit of 0 lets nobody skip the wait. The expectations compare with the player's own
    // level, so they hold whatever that is.
    for (const int level : {0, 5}) {
        LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_REJOIN_COOLTIME_LEVEL " + std::to_string(level));
        GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
        EXPECT_EQ(window.btnGotoGuildJoin->active(), level > User::UserLevel());
        EXPECT_EQ(window.lblGuildRemainTime->text.empty(), level > User::UserLevel());
        scene->CloseDisplay<GUI_ChatPopup>();
        step();
    }
    // The player's data outlasts the window, so the waiting time is taken back.
    User::UserBaseData().GuildQuitTime = 0;
}

// One press of Escape may close just the upper window. The second step would show if the same
// press reached the mailbox too.
TEST_F(ChatWindow, ClosesBeforeTheWindowBelowIt) {
    const auto& below = *Open<GUI_MailBoxWindow>();
    const auto& window = *Open<GUI_ChatPopup>();
    step();
    keyPressed(Key::Escape);
    step(2);
    EXPECT_FALSE(window.IsOpened());
    EXPECT_TRUE(below.IsOpened());
}

TEST_F(ChatWindow, ATouchOfALineLeadsToWhatItTellsOf) {
    Answer(answer::GS_CHAT_SERVER_SET_ACK{.ChatInfo = Line(1)});
    Chat hero = Line(2);
    hero.ChatType = static_cast<std::uint8_t>(eChatSystemType::CHATTYPE_HERO_JOIN);
    // Param2 names no hero that exists, so touching this line ends in a message instead of a
    // hero's window.
    hero.Message = R"({"TextKey":"JOINED","ParamCount":4,"Param2":"none"})";
    Answer(answer::GS_CHAT_SERVER_SET_ACK{.ChatInfo = hero});
    GUI_ChatPopup& window = *Open<GUI_ChatPopup>();
    const auto touch = [&](int line) {
        EXPECT_TRUE(tap(window.sheetChatWindow->GetSheetBlockHandler<ChatLineBlock>(line)->object()));
        step();
    };
    // The hero's line came last and is item 0. The plain line is item 1, and touching it opens the
    // menu from which its text is copied to the input.
    touch(0);
    EXPECT_EQ(Toast(), "E_HERO_NOT_FOUND");
    touch(1);
    EXPECT_TRUE(tap(*Opened<GUI_ChatMenuPopup>()->btn_Copy));
    EXPECT_EQ(*window.inputChatMessage->value, "line 1");
}

TEST_F(ChatWindow, HearsAgainWhomThePlayerChooses) {
    for (const auto& [id, name] : {std::pair(kKim, "Kim"), {kLee, "Lee"}, {90, "Mo"}}) {
        Answer(answer::GS_CHAT_BLOCK_SET_ACK{
            .BlockUserInfo = answer::INFO_CHAT_BLOCKUSER{.BlockUserID = id, .BlockUserName = name}});
    }
    GUI_UnblockPopup& popup = *Open<GUI_UnblockPopup>();
    EXPECT_FALSE(popup.btn_UnBlock->isEnabled());
    // A tap chooses a row and a second tap gives it up again: after 0, 1, 2, 1 the rows 0 and 2
    // remain, hence two identifiers in the request.
    for (const int row : {0, 1, 2, 1}) {
        EXPECT_TRUE(tap(*popup.sheet_BlockedUser->GetSheetBlockHandler<GUI_UnblockPopup::Block>(row)));
    }
    // No step lies between the clicks, so both fall in the same frame and before any answer.
    for (int taps = 0; taps < 2; ++taps) popup.btn_UnBlock->click();
    EXPECT_EQ(Asked<proto::GS_CHAT_BLOCK_DELETE_REQ>()->BlockUserID().size(), 2);
    EXPECT_TRUE(HasAskedNothing()) << "it is asked for once";
}

}  // namespace
}  // namespace game
