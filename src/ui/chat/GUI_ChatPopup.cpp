/*
 * Draws the chat window from shared chat state and turns what the player does into requests.
 * Changes in the model lead to ShowAll, which calls FindRoom first because the later steps read
 * the current tab and room from ChatUIHelper. Opening a room asks for its members, and the answer
 * reaches OnRoomInfo, which asks for the messages. A typed line is remembered in m_sent when it
 * goes out; if a login comes before it is confirmed, it returns to the input field until OnLines
 * finds that it did arrive.
 */
#include "ui/chat/GUI_ChatPopup.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <ranges>

#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/text/Text.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/ContentLook.h"
#include "data/shown/EmojiProvider.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CHAT_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/chat/ChatUIHelper.h"
#include "model/chat/PinnedChatroom.h"
#include "model/guild/GuildManager.h"
#include "model/player/SystemNoticeContainer.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_CHATROOM.h"
#include "platform/device/ZQPlugin.h"
#include "platform/sdk/Common.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Chat.h"
#include "ui/chat/GUI_ChatMamberPopup.h"
#include "ui/chat/GUI_ChatMenuPopup.h"
#include "ui/chat/GUI_ChatRMakePopup.h"
#include "ui/controls/ResourceLack.h"
#include "ui/messages/GUI_CommonInputPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/DetailWindows.h"
#include "ui/sheets/UISheetScrollView.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"

namespace game {

using Page = EnumChatTabType;
using GuildManager::FailedReason;

static ChatUIHelper& Chat() {
    return ChatUIHelper::Instance();
}
static ChatRoomContainer& Rooms() {
    return ChatManager::ChatRoomContainer();
}
static bool LacksGuild() {
    // True only on the guild's tab, so a player without a guild can use the other channels as
    // usual.
    return Chat().CurrTab() == ChatTab::GUILD && User::GuildDBID() == 0;
}
static bool IsBarredByBattle() {
    if (!GameFlow::IsAt(StageType::StageBattle)) return false;
    // The toast is shown here, so callers just return when this is true.
    ToastMessage::Show(Util::Text("COMMON_NOTICE_CAN_NOT_USE_BATTLE"));
    return true;
}
static bool MayWrite() {
    const bool isGrown = User::CastleLevel() >= COMMON_CHAT_INFO::CONST_CHAT_BLOCK_MIN_LEVEL;
    // The room for a first message passes this test although it doesn't exist yet: its number
    // isn't 0, and the player must be able to write the line that creates it.
    return isGrown && !LacksGuild() && (Chat().CurrTab() != ChatTab::PERSONAL || Chat().CurrRoomID != 0);
}

void GUI_ChatPopup::OnBuilt() {
    using Me = GUI_ChatPopup;
    TakeParam(m_param, &Me::Begin);
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::OnLogin);
    Draws(&Me::ShowAll,
          {ID::DATA_BASE_INFO_CHAT, ID::DATA_BASE_INFO_CHAT_PREV, ID::DATA_BASE_INFO_CHAT_BLOCK,
           ID::DATA_BASE_INFO_CHATROOM, ID::DATA_BASE_INFO_GUILD, ID::UI_CHAT_TAB_CHANGED, ID::CHAT_TRANSLATED});
    BindControlEvent(btnPopupClose, [this] { Close(); });
    BindControlEvent(btn_ToDown, &Me::OnToNewest);
    BindControlEvent(btnGotoNotice, &Me::OnClickNotice);
    BindControlEvent(btnGotoGuildCreate, &Me::OnClickCreateGuild);
    BindControlEvent(btnGotoGuildJoin, &Me::OnClickJoinGuild);
    BindControlEvent(chatTitleBar->btnSearch, &Me::OnClickMembers);
    BindControlEvent(chatTitleBar->btnRename, &Me::OnClickRename);
    BindControlEvent(chatTitleBar->btnExit, &Me::OnClickLeave);
    BindControlEvent(btn_ChatRoomPopup, &Me::OnClickRoomList);
    BindControlEvent(btn_ChatRoomPopupClose, &Me::OnClickRoomList);
    BindControlEvent(*inputChatMessage, inputChatMessage->onSubmit, &Me::OnSubmit);
    BindSheetEvent(sheetBtnChatTypeTabs, eSheetEvent::ItemClicked, &Me::OnClickTab);
    BindSheetEvent(sheetRoomList, eSheetEvent::ItemClicked, &Me::OnClickRoom);
    BindSheetEvent(sheetRoomList, eSheetEvent::ItemNotify, &Me::OnClickPin);
    BindSheetEvent(sheetChatWindow, eSheetEvent::ItemClicked, &Me::OnClickLine);
    BindSheetEvent(sheetChatWindow, eSheetEvent::ItemNotify, &Me::OnClickInLine);
    BindSheetEvent(sheetChatWindow, eSheetEvent::DragFinish, &Me::OnDragged);
    emoticons.Bind(*this, MayWrite);

    // Products and marks concern only the stickers, so the input part is redrawn alone and the
    // lines needn't be measured again.
    RefreshOn({ID::UI_PAYMENT_SHOP_UPDATED, ID::SHOP_CATALOGUE_CHANGED, ID::DATA_BASE_INFO_NEWMARK}, &Me::ShowInput);
    RefreshOn({ID::UI_CHATSCROLL_RESET}, &Me::OnOwnLine);
    // These events also redraw the window; this second handler only looks for a line that was
    // given back to the player.
    RefreshOn({ID::DATA_BASE_INFO_CHAT, ID::DATA_BASE_INFO_CHAT_PREV}, &Me::OnLines);
    ReceivePacket(&Me::OnAnswered<proto::GS_CHAT_SERVER_SET_ACK>);
    ReceivePacket(&Me::OnAnswered<proto::GS_CHAT_GLOBAL_SET_ACK>);
    ReceivePacket(&Me::OnAnswered<proto::GS_CHAT_GUILD_SET_ACK>);
    ReceivePacket(&Me::OnAnswered<proto::GS_CHAT_GROUP_SET_ACK>);
    ReceivePacket(&Me::OnAnswered<proto::GS_CHAT_PERSONAL_SET_ACK>);
    RefreshOn({ID::DATA_BASE_INFO_SYSTEM_NOTICE}, &Me::BeginNotices);
    RefreshOn({ID::CHATROOM_INVITED}, &Me::OnInvitedMe);
    ReceiveGameEvent(&Me::OnRoomInfo);
    ReceiveGameEvent(&Me::OnRoomCreated);
    ReceiveGameEvent(&Me::OnKicked);
    ReceivePacket(&Me::OnInvited);
    ReceiveAnswer(&Me::OnRenamed);
    RefreshOn({ID::UI_VOICECHAT_CONNECT_FAIL}, &Me::OnVoiceLost);
    ReceiveGameEvent(&Me::OnSpeech);
    Every(1s, &Me::ShowClocks);
    Every(60s, &Me::ShowLines);  // which tell how long ago they were written

    sheetChatWindow->m_itemAccumDirection = eDirection::BottomToTop;  // the newest line is the first row, at the bottom
    lblCalcLabel->object().setActive(false);
    go_ChatRoomPopup->setActive(false);
    emoticons.Close();
}

void GUI_ChatPopup::Begin() {
    // OpenRoom asks for the room's data itself, so AskForMissed is needed only when the window
    // opens without a given room.
    m_param.roomID != 0 ? OpenRoom(m_param.roomID) : AskForMissed();
}
void GUI_ChatPopup::OnLogin() {
    if (!m_sent.text.empty()) {
        // Moves the line out of m_sent, so another login doesn't give it back a second time.
        m_returned = std::exchange(m_sent, {});
        // Fills the field only if it is empty, since the player may have begun another line.
        if (inputChatMessage->value->empty()) inputChatMessage->value = m_returned.text;
    }
    AskForMissed();
}
void GUI_ChatPopup::OnLines() {
    const auto isReturned = [this](const Ptr<ChatObj>& chat) {
        // The id tells the lost line from an older one with the same words. If "hi" was sent while
        // the newest id was 40, the player's own "hi" with id 38 doesn't count, but one with 41
        // does.
        return chat->ChatID > m_returned.after && chat->IsMyChatting() && chat->SentMessage == m_returned.text;
    };
    if (m_returned.text.empty() || std::ranges::none_of(Chat().GetChatList(), isReturned)) return;
    // Only the answer was lost, so the player needn't send the line again.
    if (*inputChatMessage->value == m_returned.text) inputChatMessage->value = "";
    m_returned = {};
}
// Others may have written while the connection was lost, and a login brings only the last line of each room.
void GUI_ChatPopup::AskForMissed() {
    if (const auto room = Chat().GetCurrentRoom()) SendHandle::SendGetChatRoomInfo(room->RoomID());
}
void GUI_ChatPopup::OnOpened(const Param&) {
    voice.Hide();
    // OnClosed stops the notices, so they have to be started again whenever the window opens.
    BeginNotices();
}
void GUI_ChatPopup::OnClosed(bool) {
    m_notices.stop();
    m_sent = m_returned = {};
    inputChatMessage->setSelected(false);
    go_ChatRoomPopup->setActive(false);
    emoticons.Close();
    // CurrRoomID outlives the window, while the name for a room to come is held in its parameters.
    // Left as it is, the number would point to a room nobody can name.
    if (Chat().CurrRoomID == ChatUIHelper::kRoomToCome) Chat().CurrRoomID = 0;
}
bool GUI_ChatPopup::OnKeyDown(Key key) {
    if (key != Key::Escape) return false;
    Close();
    return true;
}
void GUI_ChatPopup::OnLoop() {
    // Row 0 is the newest line. This is checked in the loop because scrolling alone doesn't redraw
    // the window.
    Show(btn_ToDown, !sheetChatWindow->Empty() && !sheetChatWindow->IsItemIndexInViewport(0));
}

void GUI_ChatPopup::ShowAll() {
    // Must stay first: it can change the current room, which the title, the lines and the input
    // then show.
    FindRoom();
    ShowTabs();
    ShowRooms();
    ShowTitle();
    ShowLines();
    ShowInput();
    ShowClocks();
}

// Channels

static std::optional<ChatTab> TabOf(Page page) {
    switch (page) {
        case Page::PAGE_SERVER:
            return ChatTab::NORMAL;
        case Page::PAGE_GUILD:
            return ChatTab::GUILD;
        case Page::PAGE_GLOBAL:
            return ChatTab::LANGUAGE;
        case Page::PAGE_GROUP:
            return ChatTab::PERSONAL;
        default:
            return {};
    }
}
void GUI_ChatPopup::ShowTabs() {
    using Row = COMMON_CHAT_INFO::tagCHATPAGE;
    std::vector<const Row*> pages;
    for (const Row& page : COMMON_CHAT_INFO::Instance().GetCHATPAGE()) pages.push_back(&page);
    // Sorts pointers, so the table itself keeps its order.
    std::ranges::sort(pages, {}, &Row::Sorting);
    std::vector<TabData> tabs;
    for (const Row* const page : pages) {
        const auto tab = TabOf(page->Name);
        // A channel is dropped when its View is 0. A page without a channel is dropped unless it
        // is PAGE_END, which stays as the button for making a room; its View isn't looked at.
        if (tab ? page->View == 0 : page->Name != Page::PAGE_END) continue;
        // PAGE_END has no channel, and an empty optional never equals a tab, so that button is
        // never drawn as chosen.
        const bool isChosen = tab == Chat().CurrTab();
        tabs.push_back({.page = page->Name,
                        .icon = isChosen ? page->Sprite_On : page->Sprite_Off,
                        .isChosen = isChosen,
                        .isNew = tab == ChatTab::PERSONAL && Chat().NewChatAlarm(ChatTab::PERSONAL)});
    }
    sheetBtnChatTypeTabs->ShowItems<TabBlock>(std::move(tabs), &TabData::page);
}
void GUI_ChatPopup::TabBlock::OnUpdatedBlock(const TabData& tab) {
    Util::SpriteTo(spr_Icon, tab.icon);
    now_Pick->setActive(tab.isChosen);
    go_New->setActive(tab.isNew);
}
void GUI_ChatPopup::OnClickTab(const TabData& tab) {
    if (const auto channel = TabOf(tab.page)) {
        // Touching the tab that is already open keeps its room. For another tab the room is
        // cleared first, so that nothing set off by ChangeTab still sees the old one.
        if (*channel != Chat().CurrTab()) Chat().CurrRoomID = 0;
        Chat().ChangeTab(*channel);
    } else if (!IsBarredByBattle()) {
        // Reached for PAGE_END, the one page without a channel that ShowTabs lets through.
        Open<GUI_ChatRMakePopup>();
    }
}

void GUI_ChatPopup::ShowTitle() {
    const auto room = Chat().GetCurrentRoom();
    const bool isRoomToCome = Chat().CurrRoomID == ChatUIHelper::kRoomToCome;
    const bool isElsewhere = Chat().CurrTab() != ChatTab::PERSONAL;
    // On the personal tab the bar needs a room, existing or to come; on the guild's tab it needs a
    // guild; elsewhere it is always there.
    chatTitleBar.object().setActive(isElsewhere ? !LacksGuild() : room || isRoomToCome);
    chatTitleBar->lblTitle->text =
        room || isElsewhere
            ? Chat().GetBarTitle()
            : Util::TextFormat("CHAT_UI_GROUP_CHAT_DESC_03", Util::MakeTextNameTagOnly(m_param.newRoomWith));
    // A personal room has no list of members to open, but it can be renamed and left like a group.
    Show(chatTitleBar->btnSearch, room && !room->IsPersonal());
    Show(chatTitleBar->btnRename, room != nullptr);
    Show(chatTitleBar->btnExit, room != nullptr);
}
void GUI_ChatPopup::ShowClocks() {
    lblChatTitleBarUTCTime->text = Util::TextFormat(
        "COMMOM_TIME_CHECK_UTC", Util::DateTimeToDigitalString(RealTimer::UtcNow(), {.showAsUTC = true}));
    goChatJoinGuild->setActive(LacksGuild());
    // The rest belongs to the invitation to a guild, so the work done each second ends here for
    // other players.
    if (!LacksGuild()) return;
    // The waiting time after leaving a guild hides both buttons, creating and joining alike, and
    // shows the remaining time.
    const bool mustWait = GuildManager::CanCreateGuild() == FailedReason::CREATE_GUILD__REJOIN_COOLTIME;
    lblGuildRemainTime->text = mustWait ? GuildManager::GetGuildJoinRemainTimeString() : "";
    Show(btnGotoGuildCreate, !mustWait);
    Show(btnGotoGuildJoin, !mustWait);
    ShowCost(lblGuildCreateValue, COMMON_CONST_INFO::GUILD_CREATE_COST, EnumResourcePoint::Gold);
    Util::SpriteTo(sprGuildCreateIcon, Util::GetIconSpriteKey(EnumCategory::Resource, EnumResourcePoint::Gold));
}

void GUI_ChatPopup::OnClickCreateGuild() {
    if (IsBarredByBattle()) return;
    const FailedReason reason = GuildManager::CanCreateGuild();
    // Too little gold is the one reason with a remedy, so it leads to a question about the shop;
    // the others only show their message.
    if (reason == FailedReason::CREATE_GUILD__LACK_OF_CONSUMPTION) {
        return Ask(Util::Text("COMMON_UI_POPUP_MOVE_GOLD_SHOP"), &GUI_ChatPopup::ToGoldShop);
    }
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    LeaveFor("GUI_GuildCreatePopup");
}
void GUI_ChatPopup::OnClickJoinGuild() {
    if (!IsBarredByBattle()) LeaveFor("GUI_GuildListWindow");
}
void GUI_ChatPopup::LeaveFor(std::string_view window) const {
    // The new window must open last, or it would be closed with the others. Clearing the history
    // keeps the closed windows from being brought back.
    GuiScene()->CloseAllWindowExceptMainScreenWindows();
    HistoryManager::Instance().ClearUIStack();
    GuiScene()->OpenDisplay(window);
}
void GUI_ChatPopup::ToGoldShop() {
    // Tested before anything is closed, so the chat stays open when the shop can't be.
    if (!PaymentManager::CanOpenShop()) return;  // the player has been told why
    GuiScene()->CloseAllWindowExceptMainScreenWindows();
    Util::OpenResourceSource(EnumResourcePoint::Gold, {}, 0);
    HistoryManager::Instance().ClearUIStack();
}

// Rooms

// The current room may have gone, even while the window was closed. And the room for a first message may exist by now,
// since the other player has written first.
void GUI_ChatPopup::FindRoom() {
    ChatUIHelper& chat = Chat();
    const auto room = Rooms().GetPersonalRoom(chat.TargetUserID);
    // While the room to come is current, the name is kept for the title; OpenRoom clears it once
    // the real room is opened.
    if (room && chat.CurrRoomID != ChatUIHelper::kRoomToCome) m_param.newRoomWith.clear();
    if (chat.CurrTab() != ChatTab::PERSONAL || chat.GetCurrentRoom()) return;
    if (chat.CurrRoomID == ChatUIHelper::kRoomToCome) {
        if (room) OpenRoom(room->RoomID());
    } else if (std::exchange(chat.CurrRoomID, 0) != 0) {
        if (!m_param.newRoomWith.empty()) {
            chat.CurrRoomID = ChatUIHelper::kRoomToCome;
        } else if (const auto rooms = Rooms().GetAllRoom(); !rooms.empty()) {
            OpenRoom(rooms[0]->RoomID());
        }
    }
}
void GUI_ChatPopup::OpenRoom(std::int64_t roomID) {
    const auto room = Rooms().GetRoom(roomID);
    // An unknown number changes nothing; OnClickShortcut relies on this for the room to come.
    if (!room) return;
    Chat().CurrRoomID = roomID;
    // The player who was to get a first message has a real room now, so the shortcut for the room
    // to come must go.
    if (room->IsPersonal() && room->GetPersonalChatTargetUID() == Chat().TargetUserID) m_param.newRoomWith.clear();
    ToNewest();
    SendHandle::SendGetChatRoomInfo(roomID);  // the answer lists the members; OnRoomInfo then asks for messages
}
void GUI_ChatPopup::OnRoomInfo(const UI_CHATROOM_INFO_GET& info) {
    const auto room = Chat().GetCurrentRoom();
    // Without this test, a late answer would clear the new messages of a room the player isn't
    // looking at.
    if (!room || room->RoomID() != info.RoomID) return;  // the player has opened another room since
    ChatManager::Instance().RemoveNewChat(info.RoomID);
    std::int64_t first = 0, last = std::numeric_limits<std::int64_t>::max();
    const auto chats = ChatManager::ChatContainer().GetRoomChatList(info.RoomID);
    // A single line gives no useful range, since it may just be the last one that a login brought,
    // so the widest bounds stay: 0 and the largest number. With ids 12 to 40 at hand, the request
    // carries 12 as first and 40 as last.
    if (chats.size() > 1) {
        const auto idOf = [](const Ptr<ChatObj>& chat) { return chat->ChatID; };
        const auto [oldest, newest] = std::ranges::minmax_element(chats, {}, idOf);
        first = idOf(*oldest), last = idOf(*newest);
    }
    const auto ask = room->IsPersonal() ? &SendHandle::SendGetPersonalChatInfo : &SendHandle::SendGetGroupChatInfo;
    ask(info.RoomID, last, COMMON_CHAT_INFO::CONST_CHAT_LIST_MAXIMUM, first);
}

void GUI_ChatPopup::OnRoomCreated(const UI_CHATROOM_CREATED& made) {
    // The tab comes first, because the new room can be current only on the personal tab.
    Chat().ChangeTab(ChatTab::PERSONAL);
    OnClickShortcut(made.RoomID);
}
void GUI_ChatPopup::OnKicked(const UI_CHATPOPUP_PLAYER_KICKED& left) {
    // Only tells the player. Leaving the room is FindRoom's work, which runs with the redraw once
    // the room is gone.
    if (left.RoomID == Chat().CurrRoomID) ToastMessage::Show(Util::Text("UI_CHAT_MESSAGE_KICKED_MEMBER_FORMAT_2"));
}
void GUI_ChatPopup::OnInvitedMe() {
    const auto rooms = Rooms().GetAllRoom();
    // Opens a room unasked only if it can't disturb: the player is on the personal tab with no
    // room open, and this is the only room.
    const bool isIdle = Chat().CurrTab() == ChatTab::PERSONAL && Chat().CurrRoomID == 0;
    if (isIdle && rooms.size() == 1 && rooms[0]->IsPersonal()) OnClickShortcut(rooms[0]->RoomID());
}
void GUI_ChatPopup::OnInvited(const proto::GS_CHATROOM_INVITE_ACK* answer, const IPACKET_ERROR* error) {
    if (NetErrorHelper::ShowErrorMsg(error) || !answer) return;
    // An answer without an error can still carry room 0, which means that no room was found.
    if (answer->ChatRoomID() == 0) return void(ToastMessage::Show(Util::Text("E_CHAT_ROOM_NOT_FOUND")));
    const auto* const member = answer->Member();
    // The toast tells of somebody else, so it is left out when the member in the answer is the
    // player.
    if (!member || member->UID() == User::UserID()) return;
    ToastMessage::Show(Util::TextFormat("UI_CHAT_MESSAGE_INVITE_MEMBER_FORMAT",
                                        Util::MakeTextNameTagOnly(Taken<std::string>(member->UserName()))));
    const auto room = Rooms().GetRoom(answer->ChatRoomID());
    // Only a personal room whose portrait is still 0 takes it from the answer; one that is known
    // isn't overwritten.
    if (!room || !room->IsPersonal() || room->ReceiverPortrait != 0) return;
    Rooms().ModifyRoom(room->RoomID(),
                       [&](ChatRoomObj& shown) { Take(shown.ReceiverPortrait, member->UserPortraitIndex()); });
}

void GUI_ChatPopup::ShowRooms() {
    const bool isHere = Chat().CurrTab() == ChatTab::PERSONAL;
    goGroupChatRoom->setActive(isHere);
    // The list of rooms lies above the window and would otherwise stay open over another channel.
    if (!isHere) go_ChatRoomPopup->setActive(false);
    goNewMark->setActive(Chat().NewChatAlarm(ChatTab::PERSONAL));
    std::vector<RoomData> rooms;
    for (const auto& room : Rooms().GetAllRoom()) {
        rooms.push_back({.id = room->RoomID(),
                         .name = room->GetTitle(),
                         .newChats = room->NewChatCount,
                         .members = room->IsPersonal() ? 0 : room->MemberCount,
                         .isShown = room->RoomID() == Chat().CurrRoomID,
                         .isPinned = PinnedChatroom::Has(room->RoomID())});
    }
    // Passes a copy, because the rooms are used again below for the shortcuts, with one more in
    // front.
    sheetRoomList->ShowItems<RoomBlock>(rooms, &RoomData::id);

    constexpr std::int64_t kToCome = ChatUIHelper::kRoomToCome;
    if (!m_param.newRoomWith.empty()) {
        // The room to come gets the first shortcut but no row in the list, where it couldn't be
        // pinned.
        rooms.insert(rooms.begin(), {.id = kToCome,
                                     .name = Util::MakeTextNameTagOnly(m_param.newRoomWith),
                                     .isShown = Chat().CurrRoomID == kToCome});
    }
    for (std::size_t i = 0; i < PinnedRoom.size(); ++i) {
        // The shortcuts take the rooms in order. With five slots and three rooms, slots 3 and 4
        // are hidden and skipped.
        PinnedRoom.objectAt(i).setActive(i < rooms.size());
        if (i >= rooms.size()) continue;
        // Bound anew with each redraw, since a slot may stand for another room than before.
        BindControlEvent(PinnedRoom[i].btn, &GUI_ChatPopup::OnClickShortcut, rooms[i].id);
        PinnedRoom[i].lblTitle->text = rooms[i].name;
        PinnedRoom[i].lblNew->text = std::to_string(rooms[i].newChats);
        PinnedRoom[i].goNew->setActive(rooms[i].newChats > 0);
        PinnedRoom[i].goSelect->setActive(rooms[i].isShown);
    }
}
void GUI_ChatPopup::RoomBlock::OnUpdatedBlock(const RoomData& room) {
    lbl_RoomName->text = room.name;
    Util::LabelColorTo(lbl_RoomName, room.isShown ? FONT_COLOR::ORANGE_1 : FONT_COLOR::WHITE_1);
    lbl_MemberCount->text = room.members > 0 ? "(" + std::to_string(room.members) + ")" : "";
    lbl_NewChat->text = std::to_string(room.newChats);
    go_NewChat->setActive(room.newChats > 0);
    go_Pinned->setActive(room.isPinned);
}

void GUI_ChatPopup::OnClickRoomList() {
    go_ChatRoomPopup->setActive(!go_ChatRoomPopup->active());
}
void GUI_ChatPopup::OnClickShortcut(std::int64_t roomID) {
    // The room to come can't be opened by OpenRoom, which finds no such room, so it is made
    // current here.
    if (roomID == ChatUIHelper::kRoomToCome) Chat().CurrRoomID = roomID;
    OpenRoom(roomID);
    ShowAll();
}
void GUI_ChatPopup::OnClickPin(const RoomData& room) {
    if (room.isPinned) {
        PinnedChatroom::Remove(room.id);
    } else if (!PinnedChatroom::Add(room.id)) {
        // Add refuses when no more rooms can be pinned; the list then stays as it was.
        ToastMessage::Show(Util::Text("E_CHAT_LIST_LOCK_FULL"));
    }
    ShowRooms();
}
void GUI_ChatPopup::OnClickMembers() {
    Open<GUI_ChatMamberPopup>({.RoomID = Chat().CurrRoomID});
}

void GUI_ChatPopup::OnClickRename() {
    using Popup = GUI_CommonInputPopup;
    const auto verify = [](const std::string& name) {
        constexpr std::size_t kShortest = 3, kLongest = 23;
        // Counts UTF-16 units, so a character beyond the basic plane, as many emoji are, counts
        // twice. Two of them make 4 and pass, while "ab" makes 2 and is refused.
        const std::size_t length = ToUtf16(name).size();
        if (length == 0) return Popup::Reasons{Popup::FailedReason::EMPTY_TEXT};
        const bool fits = kShortest <= length && length <= kLongest;
        return fits ? Popup::Reasons() : Popup::Reasons{Popup::FailedReason::INVALID_LENGTH};
    };
    const auto refuse = [](const Popup::Reasons& reasons) {
        const bool isEmpty = reasons.contains(Popup::FailedReason::EMPTY_TEXT);
        ToastMessage::Show(Util::Text(isEmpty ? "CHAT_UI_ERROR_NO_ROOM_NAME" : "CHAT_UI_CONTENTS_ROOM_NAME_CONDITION"));
    };
    // Takes the room's number now, because another room may be current by the time the player
    // confirms the name.
    const auto rename = [this, roomID = Chat().CurrRoomID](const std::string& name) {
        AskOnce<proto::GS_CHATROOM_TITLE_SET_ACK>(SendHandle::SendChatRoomTitleChange, roomID, name);
    };
    Open<Popup>({.TextTitle = Util::Text("CHAT_UI_TITLE_GROUP_ROOM_NAME"),
                 .TextContent = Util::Text("CHAT_UI_GROUP_ROOM_NAME"),
                 .TextInputEmpty = Util::Text("CHAT_UI_CONTENTS_ROOM_NAME_CONDITION"),
                 .TextExec = Util::Text("CHAT_BUTTON_GROUP_ROOM_NAME_CHANGE"),
                 .cbVerifyText = verify,
                 .cbOnFailed = refuse,
                 .cbOnExec = {*this, rename}});
}
void GUI_ChatPopup::OnRenamed(const proto::GS_CHATROOM_TITLE_SET_ACK& answer) {
    const auto error = static_cast<proto::Error>(answer.ErrorCode());
    // After an error the input popup stays open, so the player can try another name without
    // starting over.
    if (NetErrorHelper::ShowErrorMsg(ePACKET_ID::GS_CHATROOM_TITLE_SET_ACK, error)) return;
    GuiScene()->CloseDisplay<GUI_CommonInputPopup>();
}
void GUI_ChatPopup::OnClickLeave() {
    // The number is bound when the question is asked, so the answer applies to that room even if
    // the current one changes meanwhile.
    Ask(Util::Text("CHAT_ERROR_NOTICE_CONTENTS_EXIT_2"), &GUI_ChatPopup::Leave, Chat().CurrRoomID);
}
void GUI_ChatPopup::Leave(std::int64_t roomID) {
    SendHandle::SendLeaveChatRoom(roomID);
    LocalData::DeleteChatRoomName(static_cast<int>(roomID));
}

// Lines

void GUI_ChatPopup::ShowLines() {
    std::vector<ChatLine> lines;
    if (!LacksGuild()) {
        // Reversed, so that the newest line gets index 0. OnLoop, ToNewest and OnToNewest all
        // count on that, as does the search for older lines at the far end.
        for (const auto& chat : Chat().GetChatList() | std::views::reverse) lines.emplace_back(chat, *lblCalcLabel);
    }
    sheetChatWindow->ShowItems<ChatLineBlock>(std::move(lines), &ChatLine::chat);

    const auto room = Chat().GetCurrentRoom();
    const auto newest = room ? room->GetLastChat() : nullptr;
    if (!newest || newest->IsMyChatting() || newest->ChatID <= room->LastReadID) return;
    // Keyed by the line's id, since ShowLines runs often and the same line needs reporting only
    // once, while a newer line has to be reported again.
    AskOnceFor<proto::GS_CHATROOM_READ_ACK>(static_cast<std::uint64_t>(newest->ChatID), SendHandle::ReadChat,
                                            room->RoomID(), newest->ChatID, static_cast<std::uint8_t>(room->Type));
}
void GUI_ChatPopup::ToNewest() {
    sheetChatWindow->SetViewPositionToItemAt(0);
}
void GUI_ChatPopup::OnOwnLine() {
    // The line has arrived, so a later login must not give it back to the player.
    m_sent = {};
    ToNewest();
}
void GUI_ChatPopup::OnToNewest() {
    ToNewest();
    // After the jump, row 0 may not have a block yet, so the sheet is updated before the block is
    // looked up. It can still be missing when there are no lines.
    sheetChatWindow->UpdateAllItems();
    const auto* const newest = sheetChatWindow->GetSheetBlockHandler<ChatLineBlock>(0);
    if (!newest) return;
    newest->fx_dm->object().setActive(true);
    newest->fx_dm->play("fx_ui_chat_notice", 0, 0);
}

void GUI_ChatPopup::OnDragged() {
    constexpr float kSwipe = 60;
    const Vec2 step = sheetChatWindow->GetScrollView().lastDrag;
    // A swipe to the left closes the window if it covers at least 60 and is more level than steep:
    // (-80, 30) closes it, (-80, 100) counts as scrolling.
    if (step.x <= -kSwipe && std::abs(step.x) > std::abs(step.y)) return Close();
    const int lines = sheetChatWindow->ItemCount();
    // The last row is the oldest line, so seeing it means the player has reached the end of what
    // is loaded. An empty channel asks too, but not the guild's tab without a guild.
    if (lines == 0 ? !LacksGuild() : sheetChatWindow->IsItemIndexInViewport(lines - 1)) AskForOlder();
}
void GUI_ChatPopup::AskForOlder() {
    constexpr double kPause = 2;  // seconds, counted for each tab
    // A reference, so the new time is stored for this tab alone. After a request at 10.0 the tab
    // keeps quiet until 12.0, while another tab can ask at once.
    double& next = m_nextAsk[Chat().CurrTab()];
    if (frame().realTime < next) return;
    next = frame().realTime + kPause;
    const auto room = Chat().GetCurrentRoom();
    const auto askRoom = [&] { return SendHandle::GetPrevRoomChat(room->RoomID()); };
    switch (Chat().CurrTab()) {
        case ChatTab::NORMAL:
            // The answer's type tells the requests apart, so waiting for one channel doesn't hold
            // up another.
            AskOnce<proto::GS_CHAT_SERVER_GET_ACK>(SendHandle::GetPrevServerChat);
            return;
        case ChatTab::GUILD:
            AskOnce<proto::GS_CHAT_GUILD_GET_ACK>(SendHandle::GetPrevGuildChat);
            return;
        case ChatTab::LANGUAGE:
            AskOnce<proto::GS_CHAT_GLOBAL_GET_ACK>(SendHandle::GetPrevGlobalChat);
            return;
        default:
            // The personal tab can be open without a room, or with one that is still to come;
            // neither has older lines.
            if (!room) return;
            room->IsPersonal() ? AskOnce<proto::GS_CHAT_PERSONAL_GET_ACK>(askRoom)
                               : AskOnce<proto::GS_CHAT_GROUP_GET_ACK>(askRoom);
    }
}

void GUI_ChatPopup::OnClickLine(const ChatLine& line) {
    // Holds the message itself, because a redraw can replace the rows while the menu is still
    // open.
    const auto chat = line.chat;
    // The order counts: a line that leads somewhere is followed and gets no menu, and a notice
    // that leads nowhere gets none either.
    if (IsBarredByBattle() || FollowChat(*chat) || !chat->IsUserChatting()) return;
    Open<GUI_ChatMenuPopup>(
        {.translate = {*this, [=] { Translate(*chat); }}, .copy = {*this, [=, this] { Copy(*chat); }}});
}
void GUI_ChatPopup::OnClickInLine(const ChatLine& line, int touch) {
    const ChatObj& chat = *line.chat;
    // Comes before the test for a battle, since translating opens no window and can be used there.
    if (touch == ChatLineBlock::Translation) return Translate(chat);
    if (IsBarredByBattle() || chat.SenderUserID == 0) return;
    if (chat.ServerID != LocalData::ServerID) return void(ToastMessage::Show(Util::Text("E_CHAT_COMMANDER_NO_SERVER")));
    // The line's id goes along only for other players; for the player's own line it is 0.
    Util::OpenCommanderDetailInfo(chat.SenderUserID, chat.IsMyChatting() ? 0 : chat.ChatID);
}
void GUI_ChatPopup::Translate(const ChatObj& chat) {
    if (chat.IsMyChatting()) return void(ToastMessage::Show(Util::Text("E_CHAT_CHAT_TRANSLATE")));
    // Nothing is drawn here: the window redraws itself on CHAT_TRANSLATED.
    ChatManager::ChatContainer().TranslateChat(chat.ChatID);
}
void GUI_ChatPopup::Copy(const ChatObj& chat) {
    // Takes the text as it is shown, so a translated line is copied in its translation.
    const std::string& text = chat.ShownText();
    if (!EmojiProvider::Instance().GetMatches(text).empty()) {
        return void(ToastMessage::Show(Util::Text("E_CHAT_CHAT_EMOJI")));
    }
    ZQPlugin::CopyStringToClipboard(text);
    // Also puts the text in the input field, in place of whatever was typed there.
    inputChatMessage->value = text;
    ToastMessage::Show(Util::Text("CHAT_POPUP_COPY_DESC"));
}

// Writing

void GUI_ChatPopup::ShowInput() {
    const bool isYoung = User::CastleLevel() < COMMON_CHAT_INFO::CONST_CHAT_BLOCK_MIN_LEVEL;
    goBlockChatMessage->setActive(isYoung || LacksGuild());
    goInputChatMessage->setActive(!goBlockChatMessage->active());
    // Without a guild, the part drawn by ShowClocks already tells what to do, so the text about
    // the level stays empty.
    lblBlockChatMessage->text = LacksGuild() ? "" : Util::Text("CHAT_NOT_ENOUGH_LV_TO_CHAT");
    Util::TextTo(inputChatMessage, "CHAT_UI_NO_CONTENTS");
    inputChatMessage->characterLimit = COMMON_CHAT_INFO::CONST_CHAT_MAXLENGTH;
    // Closing comes first, because Refresh then stops after the mark on the button and doesn't
    // draw packs nobody sees.
    if (!MayWrite()) emoticons.Close();
    emoticons.Refresh();
}
void GUI_ChatPopup::OnSubmit() {
    std::string text = inputChatMessage->value;
    // A message is a single line. Each character is replaced by itself, so a break made of two
    // characters leaves two spaces.
    std::ranges::replace_if(
        text, [](char c) { return c == '\r' || c == '\n'; }, ' ');
    // If sending is refused, the field keeps its text and the player can change it.
    if (!MayWrite() || !Chat().SendChat(text, ChatUIHelper::Emoticons::Refused)) return;
    const auto newest = Chat().GetCurrentChat();
    // The newest id at this moment is the mark after which OnLines looks for the line; 0 when the
    // channel is empty, so any id will do.
    m_sent = {text, newest ? newest->ChatID : 0};
    inputChatMessage->value = "";
}

// Notices, shown in turn

void GUI_ChatPopup::BeginNotices() {
    // Only one routine may run, or two would write to the same label in turn. The new one starts
    // with the first notice.
    m_notices.stop();
    m_notices = run(ShowNotices());
}
Routine GUI_ChatPopup::ShowNotices() {
    for (std::size_t next = 0;; ++next) {
        const auto& container = User::SystemNoticeContainer();
        const auto notices = container.GetShownNoticeList(NOTICE_TYPE::CHATTING);
        // The list is read again for each turn, so it may have grown or shrunk. The remainder
        // keeps the index inside it: turn 5 of three notices shows number 2. An empty list is
        // caught before the division.
        const auto notice = notices.empty() ? nullptr : notices[next % notices.size()];
        m_noticeID = notice ? notice->MyObjID : 0;
        const std::string period = notice && notice->isMaintenance ? notice->MaintenancePeriod() + " " : "";
        lbl_Notice->text = notice ? period + notice->message : "";
        Show(lbl_NoNotice, notices.empty());
        Show(btnGotoNotice, !container.GetChattingNoticeURL(m_noticeID).empty());
        // At least one second passes, even if the display time is 0, so this endless loop can't
        // spin without a pause. It ends only when the routine is stopped.
        co_await realSeconds(std::max(1.0, static_cast<double>(container.GetChattingNoticeDisplayTime(m_noticeID))));
    }
}
void GUI_ChatPopup::OnClickNotice() {
    // Looks up the address of the notice on view at the moment of the touch; an empty one opens
    // nothing.
    const std::string url = User::SystemNoticeContainer().GetChattingNoticeURL(m_noticeID);
    if (!url.empty()) Corvane::Common::ShowWebviewByUI(true, url, {});
}

static const Named<GUI_ChatPopup> s_named;

}  // namespace game
