// Timed work of members that others can speed up.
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

    std::uint64_t UserID() const;  // whose work it is
    bool IsCanSupportTimedTask() const;
    bool CanSupport(std::uint64_t helperUserID) const;
    bool CanShowToSupportList() const;  // what the player can help, and what he has asked help for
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
