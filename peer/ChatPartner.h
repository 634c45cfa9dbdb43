// Another player, who is found by any name and answers what he is written. To all players nobody else writes.
//     answers.push_back(Make(partner.Publish(request, now)));
#pragma once
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_CHATROOM.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_CHATROOM.h"

namespace peer {

class ChatPartner {
public:
    explicit ChatPartner(std::int64_t playerID) : m_playerID(playerID) {}

    // Times are seconds since 1970.
    game::answer::GS_CHAT_SERVER_SET_ACK Publish(const game::proto::GS_CHAT_SERVER_SET_REQ& said, std::int64_t now);
    game::answer::GS_USER_FIND_NAME_NEW_ACK Find() const;
    std::vector<game::answer::GS_CHAT_PERSONAL_SET_ACK> Answer(const game::proto::GS_CHAT_PERSONAL_SET_REQ& said,
                                                               std::int64_t now);
    std::optional<game::answer::GS_CHATROOM_GET_ACK> Room(std::int64_t roomID) const;  // there is only that of the two
    static game::answer::GS_CHATROOM_READ_ACK Read(const game::proto::GS_CHATROOM_READ_REQ& read);

private:
    game::answer::INFO_CHAT_BASE Line(std::int64_t sender, int type, std::string_view text, std::int64_t now);
    std::int64_t m_playerID, m_lastLine = 0;
};

}  // namespace peer
