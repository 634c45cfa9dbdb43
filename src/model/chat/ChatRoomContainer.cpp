/*
 * Keeps the chat rooms in step with the server's records and answers questions about them: title,
 * partner, last message, order in the list. A room comes either from a full record with its
 * members or from a shorter one that gives only their number, so MemberCount can be larger than
 * the Members list, and the methods that change members respect that. Messages aren't stored in
 * the room but fetched from ChatManager by room ID. When a room is removed, its messages, its
 * new-chat entry and its pin go with it.
 */
#include "model/chat/ChatRoomContainer.h"

#include <algorithm>
#include <tuple>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/typed/AsWritten.h"
#include "model/User.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/PinnedChatroom.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_CHATROOM.h"
#include "net/proto/INFO_CHATUSER.h"

namespace game {
template class TDefaultObjContainer<ChatRoomContainer, std::uint64_t, ChatRoomObj, DATA_BASE_INFO_CHATROOM>;

ChatRoomMember::ChatRoomMember(const proto::INFO_CHATROOM_MEMBER& record) {
    Take(UID, record.UID());
    Take(GuildName, record.GuildName());
    Take(UserName, record.UserName());
    Take(PortraitID, record.UserPortraitIndex());
    Take(VipLevel, record.VipLevel());
    Take(Level, record.Level());
    Take(CommanderRank, record.CommanderRank());
}
ChatRoomMember::ChatRoomMember(const proto::INFO_CHATUSER& record) {
    Take(UID, record.UserID());
    Take(GuildName, record.GuildNick());
    Take(UserName, record.Name());
    Take(PortraitID, record.ImageID());
    Take(VipLevel, record.VipLevel());
    Take(Level, record.Level());
    Take(CommanderRank, record.CommanderRank());
}

void ChatRoomObj::SetData(const proto::INFO_CHATROOM& record) {
    Take(Type, record.ChatRoomType());
    Take(Title, record.Title());
    Take(Description, record.Description());
    Take(MasterID, record.MasterID());
    Take(ReceiverID, record.UID_Receiver());
    // A record without a portrait keeps the one already known.
    if (record.PortraitReceiver() > 0) Take(ReceiverPortrait, record.PortraitReceiver());
    Members.clear();
    // Must be reset before the loop, because UpsertMember() never lowers the count: from 5, a new
    // list of three would leave it at 5.
    MemberCount = 0;
    for (const auto& member : record.Members()) UpsertMember(ChatRoomMember(member));
    NewChatCount = 0;
}
void ChatRoomObj::SetData(const proto::INFO_CHATROOM_INITIAL& record) {
    Take(Type, record.ChatRoomType());
    Take(Title, record.Title());
    Take(Description, record.Description());
    Take(MasterID, record.MasterID());
    Take(ReceiverID, record.UIDReceiver());
    Take(ReceiverPortrait, record.PortraitReceiver());
    // Here the count comes without a list, so a room may say 8 while Members is empty.
    // RemoveMember() relies on this difference.
    Take(MemberCount, record.MemberCount());
    Members.clear();  // some may have left while the connection was lost
    Take(NewChatCount, record.UnreadCount());
    Take(FirstChatID, record.FirstChatID());
    Take(LastReadID, record.LastReadChatID());
}
// Copies the listed fields through tuples of references. RoomID isn't among them, and a new field
// has to be added to the list or it won't be copied.
void ChatRoomObj::SetData(const ChatRoomObj& made) {
    const auto fields = [](auto& room) {
        return std::tie(room.Type, room.MasterID, room.ReceiverID, room.ReceiverPortrait, room.Title, room.Description,
                        room.Members, room.MemberCount, room.NewChatCount, room.LastReadID, room.FirstChatID);
    };
    fields(*this) = fields(made);
}

// The pointer leads into Members, so don't keep it past a change of that list.
const ChatRoomMember* ChatRoomObj::GetMember(std::int64_t userID) const {
    const auto member = std::ranges::find(Members, userID, &ChatRoomMember::UID);
    return member == Members.end() ? nullptr : &*member;
}
void ChatRoomObj::UpsertMember(ChatRoomMember member) {
    const auto known = std::ranges::find(Members, member.UID, &ChatRoomMember::UID);
    if (known != Members.end()) {
        *known = std::move(member);
    } else {
        Members.push_back(std::move(member));
    }
    // Raises the count only when the list outgrows it: a fourth member after three of 3 makes 4,
    // but the first one listed in a room of 8 leaves 8.
    MemberCount = std::max(MemberCount, static_cast<std::int32_t>(Members.size()));
}
void ChatRoomObj::RemoveMember(std::int64_t userID) {
    // Must be worked out before the erasure, which changes the size.
    const bool knowsAll = std::cmp_equal(Members.size(), MemberCount);
    const bool wasThere = std::erase_if(Members, [&](const auto& member) { return member.UID == userID; }) > 0;
    // With an incomplete list, someone who isn't in it may still have been a member, so 8 becomes
    // 7. With a complete list an unknown ID changes nothing, so a repeated removal isn't counted
    // twice.
    if ((wasThere || !knowsAll) && MemberCount > 0) --MemberCount;
}

static ChatContainer::Chats ChatsOf(const ChatRoomObj& room) {
    return ChatManager::ChatContainer().GetRoomChatList(room.RoomID());
}
Ptr<ChatObj> ChatRoomObj::GetLastChat() const {
    return ChatManager::ChatContainer().GetLastChatOfRoom(RoomID());
}
Ptr<ChatObj> ChatRoomObj::GetLastChatOfUser() const {
    const auto chats = ChatsOf(*this);
    // Searches from the back of the list and passes over system messages; null if no others are
    // there.
    const auto last =
        std::find_if(chats.rbegin(), chats.rend(), [](const auto& chat) { return !chat->IsSystemChat(); });
    return last == chats.rend() ? nullptr : *last;
}

// Tries the receiver, then the master, since either of them may be the player. Failing both, the
// first message from someone else names the partner. 0 means not known yet.
std::int64_t ChatRoomObj::GetPersonalChatTargetUID() const {
    const std::int64_t me = User::UserID();
    if (ReceiverID > 0 && ReceiverID != me) return ReceiverID;
    if (MasterID > 0 && MasterID != me) return MasterID;
    for (const auto& chat : ChatsOf(*this)) {
        if (!chat->IsMyChatting() && !chat->IsSystemChat()) return chat->SenderUserID;
    }
    return 0;
}

std::string ChatRoomObj::GetTitle() const {
    const std::string own = LocalData::GetChatRoomName(static_cast<int>(RoomID()));
    const std::string& title = own.empty() ? Title : own;
    // A personal room can carry the player's own name as its title, which wouldn't tell whom the
    // chat is with, so the description is shown then.
    const bool isMyName = IsPersonal() && title == User::UserName();
    return Util::AsWritten(isMyName ? Description : title);
}
std::string ChatRoomObj::GetTitleBar() const {
    if (IsPersonal()) return Util::TextFormat("CHAT_UI_GROUP_CHAT_DESC_03", GetTitle());
    return GetTitle() + "(" + std::to_string(MemberCount) + ")";
}

// Both kinds of record must give the same key for a room, so that either one updates the same
// object.
std::uint64_t ChatRoomContainer::ExportObjID(const proto::INFO_CHATROOM& record) {
    return static_cast<std::uint64_t>(record.ChatRoomID());
}
std::uint64_t ChatRoomContainer::ExportObjID(const proto::INFO_CHATROOM_INITIAL& record) {
    return static_cast<std::uint64_t>(record.ChatRoomID());
}

std::vector<Ptr<const ChatRoomObj>> ChatRoomContainer::GetAllRoom() const {
    struct Place {
        std::ptrdiff_t pin;  // place among the pinned rooms; the others come behind them
        std::int64_t lastTime, roomID;
        Ptr<const ChatRoomObj> room;
    };
    const auto& pinned = PinnedChatroom::Get();
    const auto& blocked = ChatManager::ChatBlockContainer();
    std::vector<Place> places;
    for (const auto& [id, room] : Repository()) {
        // A room with no members left isn't listed.
        if (room->MemberCount == 0) continue;
        if (room->IsPersonal() && blocked.IsBlockUser(room->GetPersonalChatTargetUID())) continue;
        // Only messages that aren't from the system count for the order, so a notice doesn't move
        // a room up.
        const auto last = room->GetLastChatOfUser();
        // A room that isn't pinned gets the length of the pinned list. With rooms 7 and 3 pinned,
        // room 3 gets 1 and any unpinned room gets 2, behind both.
        places.push_back({std::ranges::find(pinned, room->RoomID()) - pinned.begin(), last ? last->SendTime : 0,
                          room->RoomID(), room});
    }
    // Sorts upwards, so time and ID are negated to put the latest first. The ID settles equal
    // times and keeps the order stable between calls.
    std::ranges::sort(places, {},
                      [](const Place& place) { return std::tuple(place.pin, -place.lastTime, -place.roomID); });
    std::vector<Ptr<const ChatRoomObj>> rooms;
    for (const Place& place : places) rooms.push_back(place.room);
    return rooms;
}
Ptr<const ChatRoomObj> ChatRoomContainer::GetPersonalRoom(std::int64_t targetUserID) const {
    if (targetUserID == 0) return nullptr;  // rooms whose partner isn't known yet also have 0
    // Searches the listed rooms only, so a room without members or with a blocked partner isn't
    // found.
    const auto rooms = GetAllRoom();
    const auto found = std::ranges::find_if(rooms, [&](const auto& room) {
        return room->IsPersonal() && room->GetPersonalChatTargetUID() == targetUserID;
    });
    return found == rooms.end() ? nullptr : *found;
}

void ChatRoomContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                          const Ptr<ChatRoomObj>& room, DATA_BASE_INFO_CHATROOM* event) {
    // The base class handles the event first, for all results; the cleanup below is for removed
    // rooms only.
    Base::OnPostProcessData(result, id, room, event);
    if (result != eObjContainerProcess::PostRemoved) return;
    // These three are kept outside the room under its ID, so they would outlast it if they weren't
    // removed here.
    ChatManager::ChatContainer().RemoveChatByRoom(room->RoomID());
    ChatManager::Instance().RemoveNewChat(room->RoomID());
    PinnedChatroom::Remove(room->RoomID());
}

}  // namespace game
