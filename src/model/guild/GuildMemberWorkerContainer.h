// Timed tasks of guild members that other members can speed up.
#pragma once
#include <string>

#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {
namespace proto {
struct INFO_GUILD_MEMBER_WORKER;
}

struct GuildMemberWorkerObj {
    explicit GuildMemberWorkerObj(std::uint64_t taskID) : MyObjID(taskID) {}
    void SetData(const proto::INFO_GUILD_MEMBER_WORKER& record);

    std::uint64_t UserID() const;  // the member whose task it is
    bool IsCanSupportTimedTask() const;
    bool CanSupport(std::uint64_t helperUserID) const;
    bool CanShowToSupportList() const;  // tasks that the player can help with, and his own
    std::string GetTaskDesc() const;    // what is being built or learned

    const std::uint64_t MyObjID;
    std::string Name;  // the member's
    std::uint64_t ImageID = 0;
    std::int32_t HelpMaxCount = 0;
    Ptr<const UserTimedTaskObj> TimedTask;
};

struct DATA_BASE_INFO_GUILD_MEMBER_WORKER {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER_WORKER;
};

class GuildMemberWorkerContainer final
    : public TGuildContainer<GuildMemberWorkerContainer, std::uint64_t, GuildMemberWorkerObj,
                             DATA_BASE_INFO_GUILD_MEMBER_WORKER> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_MEMBER_WORKER& record);
};

}  // namespace game
