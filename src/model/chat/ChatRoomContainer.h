// The chat rooms in which the player talks with another player or with a group.
//     for (const auto& room : ChatManager::ChatRoomContainer().GetAllRoom()) Show(room->GetTitle());
#pragma once
#include <string>
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
struct ChatObj;
namespace proto {
struct INFO_CHATROOM;
struct INFO_CHATROOM_INITIAL;
struct INFO_CHATROOM_MEMBER;
struct INFO_CHATUSER;
}  // namespace proto

struct ChatRoomMember {
    ChatRoomMember() = default;
    explicit ChatRoomMember(const proto::INFO_CHATROOM_MEMBER& record);
    explicit ChatRoomMember(const proto::INFO_CHATUSER& record);

    std::int64_t UID = 0;
    std::string GuildName, UserName;
    std::uint64_t PortraitID = 0;
    std::int32_t VipLevel = 0, Level = 0, CommanderRank = 0;
};

struct ChatRoomObj {
    explicit ChatRoomObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_CHATROOM& record);  // with its members
    void SetData(const proto::INFO_CHATROOM_INITIAL& record);
    void SetData(const ChatRoomObj& made);  // a room that was just created

    std::int64_t RoomID() const { return static_cast<std::int64_t>(MyObjID); }
    bool IsPersonal() const { return Type == eCHATROOM_TYPE::CHATROOM_PERSONAL; }
    EnumChatType ChatType() const { return IsPersonal() ? EnumChatType::Chat_PERSONAL : EnumChatType::Chat_GROUP; }

    std::string GetTitle() const;                   // the partner's name, or the group's
    std::string GetTitleBar() const;                // "Chat with Kim", or a group's name and size
    std::int64_t GetPersonalChatTargetUID() const;  // 0 while the partner isn't known
    Ptr<ChatObj> GetLastChat() const;               // from anybody; null: the room has no messages
    Ptr<ChatObj> GetLastChatOfUser() const;         // not from the system or a blocked player; may be null
    const ChatRoomMember* GetMember(std::int64_t userID) const;
    const ChatRoomMember* GetMaster() const { return GetMember(MasterID); }

    void UpsertMember(ChatRoomMember member);
    void RemoveMember(std::int64_t userID);

    const std::uint64_t MyObjID;
    eCHATROOM_TYPE Type{};
    std::int64_t MasterID = 0;
    std::int64_t ReceiverID = 0;  // in a personal room, the player for whom it was created
    std::uint64_t ReceiverPortrait = 0;
    std::string Title, Description;
    std::vector<ChatRoomMember> Members;  // complete only after the room has been opened
    std::int32_t MemberCount = 0;
    std::int32_t NewChatCount = 0;
    std::int64_t LastReadID = 0, FirstChatID = 0;
};

struct DATA_BASE_INFO_CHATROOM {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_CHATROOM;
};

class ChatRoomContainer final : public TDatabaseContainer<ChatRoomContainer, ChatRoomObj, DATA_BASE_INFO_CHATROOM> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_CHATROOM& record);
    static std::uint64_t ExportObjID(const proto::INFO_CHATROOM_INITIAL& record);
    static std::uint64_t ExportObjID(const ChatRoomObj& made) { return made.MyObjID; }

    Ptr<const ChatRoomObj> GetRoom(std::int64_t roomID) const { return GetData(static_cast<std::uint64_t>(roomID)); }
    void ModifyRoom(std::int64_t roomID, const std::function<void(ChatRoomObj&)>& change) {
        Modify(static_cast<std::uint64_t>(roomID), change);
    }
    void RemoveRoom(std::int64_t roomID) { Remove(static_cast<std::uint64_t>(roomID)); }  // with its messages

    // Pinned rooms come first, then the others, the latest message first. Rooms with a blocked player are left out.
    std::vector<Ptr<const ChatRoomObj>> GetAllRoom() const;
    Ptr<const ChatRoomObj> GetPersonalRoom(std::int64_t targetUserID) const;

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<ChatRoomObj>& room,
                           DATA_BASE_INFO_CHATROOM* event) override;
};

}  // namespace game
