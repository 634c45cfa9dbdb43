// The players whose messages the player has blocked.
#pragma once
#include <string>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_CHAT_BLOCKUSER;
}

struct ChatBlockObj {
    explicit ChatBlockObj(std::uint64_t userID) : MyObjID(userID) {}
    void SetData(const proto::INFO_CHAT_BLOCKUSER& record);

    // Set once by the constructor; SetData leaves it alone. As it is const, one object can't be
    // assigned to another.
    const std::uint64_t MyObjID;
    std::string GuildNickName, UserName;
    std::int32_t Level = 0, VipLevel = 0, RankKind = 0;
    std::uint64_t Portrait = 0;
};

// Passed to the container's base as a template argument; it ties the container to the name of its
// event.
struct DATA_BASE_INFO_CHAT_BLOCK {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_CHAT_BLOCK;
};

class ChatBlockContainer final
    : public TDatabaseContainer<ChatBlockContainer, ChatBlockObj, DATA_BASE_INFO_CHAT_BLOCK> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_CHAT_BLOCKUSER& record);
    // Converts the ID just as ExportObjID does, so both give the same key: -1, for example,
    // becomes 2^64 - 1.
    bool IsBlockUser(std::int64_t userID) const { return Contains(static_cast<std::uint64_t>(userID)); }
};

}  // namespace game
