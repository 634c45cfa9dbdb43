/*
 * Plays a single chat partner for the player, building the answers to chat requests from fixed
 * names and IDs. Publish and Answer both make their messages through Line, which shares one
 * running message ID, while Find, Room and Read leave that state alone.
 */
#include "ChatPartner.h"

#include "core/Enums.h"
#include "core/text/ByteText.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kPartner = 2, kRoom = 1;
static constexpr std::string_view kName = "Kim";

answer::INFO_CHAT_BASE ChatPartner::Line(std::int64_t sender, int type, std::string_view text, std::int64_t now) {
    // IDs strictly increase even within one tick: with the last at 1000, a now of 1000 gives 1001,
    // and a now of 5000 gives 5000.
    m_lastLine = std::max(m_lastLine + 1, now);  // also after a restart of this server
    // The sender decides the direction: the player's lines go to the partner, and lines from
    // anyone else go to the player.
    const bool isPlayer = sender == m_playerID;
    const std::string player = "Player" + std::to_string(m_playerID);
    return {.ChatType = static_cast<std::uint8_t>(type),
            .ChatID = m_lastLine,
            .ServerID = 1,
            .SendTime = now,
            .SenderUID = sender,
            .SenderUserLevel = 3,
            .SenderUserName = isPlayer ? std::string_view(player) : kName,
            .ReceiverUID = isPlayer ? kPartner : m_playerID,
            .ReceiverUserName = isPlayer ? kName : std::string_view(player),
            .Message = text};
}

answer::GS_CHAT_SERVER_SET_ACK ChatPartner::Publish(const proto::GS_CHAT_SERVER_SET_REQ& said, std::int64_t now) {
    return {.ChatInfo = Line(m_playerID, said.ChatType(), Util::GetString(said.Message()), now)};
}
answer::GS_USER_FIND_NAME_NEW_ACK ChatPartner::Find() const {
    return {.User = {{.UserID = m_playerID, .Name = "Me"}, {.UserID = kPartner, .Name = kName, .GuildNick = "ORC"}}};
}
std::vector<answer::GS_CHAT_PERSONAL_SET_ACK> ChatPartner::Answer(const proto::GS_CHAT_PERSONAL_SET_REQ& said,
                                                                  std::int64_t now) {
    // Messages to any other receiver get no answer at all.
    if (said.UIDReceiver() != kPartner) return {};
    const std::string text = Util::GetString(said.Message());
    // Braced lists are evaluated left to right, so the player's own line gets the lower ChatID and
    // the echoed reply follows it.
    return {{.ChatRoomID = kRoom, .ChatInfo = Line(m_playerID, said.ChatType(), text, now)},
            {.ChatRoomID = kRoom, .ChatInfo = Line(kPartner, said.ChatType(), "You say: " + text, now)}};
}
std::optional<answer::GS_CHATROOM_GET_ACK> ChatPartner::Room(std::int64_t roomID) const {
    // Only the one personal room exists; any other ID gives an empty result.
    if (roomID != kRoom) return {};
    return {{.ChatRoom = answer::INFO_CHATROOM{
                 .ChatRoomID = kRoom,
                 .Title = kName,
                 .Members = {{.UID = m_playerID, .UserName = "Player" + std::to_string(m_playerID)},
                             {.UID = kPartner, .UserName = kName}},
                 .MasterID = m_playerID,
                 .ChatRoomType = static_cast<std::uint8_t>(eCHATROOM_TYPE::CHATROOM_PERSONAL),
                 .UID_Receiver = kPartner}}};
}
// Echoes the request back as confirmation; no read position is stored, so Room does not change
// afterwards.
answer::GS_CHATROOM_READ_ACK ChatPartner::Read(const proto::GS_CHATROOM_READ_REQ& read) {
    return {.ChatRoomID = read.ChatRoomID(), .ChatID = read.ChatID(), .ChatRoomType = read.ChatRoomType()};
}

}  // namespace peer
