/*
 * Keeps one object for each timed task of a member and decides whether a given user can help with
 * it. TaskOf picks the task from a record, and both the key and the object's contents come from
 * that same task, so they always agree. The questions about support and the description then read
 * TimedTask, which SetData must have set before.
 */
#include "model/guild/GuildMemberWorkerContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/User.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildMemberWorkerContainer, std::uint64_t, GuildMemberWorkerObj,
                                    DATA_BASE_INFO_GUILD_MEMBER_WORKER>;

// If a record has several tasks, the last one counts.
static const proto::INFO_TIMEDTASK& TaskOf(const proto::INFO_GUILD_MEMBER_WORKER& record) {
    const auto tasks = record.TimedTask();
    // A record without tasks gives the empty task, so callers need no check. Of three tasks, the
    // one at index 2 is taken.
    return proto::OrEmpty(tasks.empty() ? nullptr : &tasks[tasks.size() - 1]);
}
std::uint64_t GuildMemberWorkerContainer::ExportObjID(const proto::INFO_GUILD_MEMBER_WORKER& record) {
    return static_cast<std::uint64_t>(TaskOf(record).TaskUID());
}

void GuildMemberWorkerObj::SetData(const proto::INFO_GUILD_MEMBER_WORKER& record) {
    Take(Name, record.Name());
    Take(ImageID, record.Image());
    Take(HelpMaxCount, record.MaxCount());
    // A new task object is filled and then put in place of the old one, so whoever still holds the
    // earlier Ptr sees no change in it.
    const auto task = std::make_shared<UserTimedTaskObj>(TaskOf(record).TaskUID());
    task->SetData(TaskOf(record));
    TimedTask = task;
}

std::uint64_t GuildMemberWorkerObj::UserID() const {
    return TimedTask->OwnerID.DatabaseID();
}
bool GuildMemberWorkerObj::IsCanSupportTimedTask() const {
    return TimedTask->TargetCategory() == EnumCategory::Building &&
           (TimedTask->Acceleration == EnumAcceleration::Upgrade || TimedTask->AccelerationOfLearn());
}
bool GuildMemberWorkerObj::CanSupport(std::uint64_t helperUserID) const {
    const auto& helpers = TimedTask->HelperIDs;
    if (!IsCanSupportTimedTask() || helperUserID == UserID()) return false;
    // A task without helpers is open at once. Otherwise a place must be free and the helper not
    // yet listed: with HelpMaxCount 5, a task with 4 helpers takes one more, and with 5 none.
    return helpers.empty() || (std::ssize(helpers) < HelpMaxCount &&
                               std::ranges::find(helpers, static_cast<std::int64_t>(helperUserID)) == helpers.end());
}
bool GuildMemberWorkerObj::CanShowToSupportList() const {
    const auto me = static_cast<std::uint64_t>(User::UserID());
    // CanSupport refuses the owner, so the player's own tasks are tested without it.
    return UserID() == me ? IsCanSupportTimedTask() : CanSupport(me);
}

std::string GuildMemberWorkerObj::GetTaskDesc() const {
    if (!IsCanSupportTimedTask()) return {};
    if (TimedTask->Acceleration == EnumAcceleration::Upgrade) {
        const auto* const building = COMMON_BUILDING_INFO::Instance().GetDEFAULT(TimedTask->TargetKind());
        return building
                   ? Util::TextFormat("GUILD_SUPPORT_WORK_UPGRADE", TimedTask->WorkingLevel, Util::Text(building->Name))
                   : "";
    }
    // The first check has let through only upgrades and learning, so what remains here is
    // learning, and WorkingKind is a row of the research table.
    const auto* const research = COMMON_LAB_INFO::Instance().GetDEFAULT(TimedTask->WorkingKind);
    return research ? Util::TextFormat("GUILD_SUPPORT_WORK_LAB", Util::Text(research->Name)) : "";
}

}  // namespace game
