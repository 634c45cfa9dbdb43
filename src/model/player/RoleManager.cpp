/*
 * Keeps the titles of the server with their holders, and passes the buffs of the player's own
 * title on to the buff manager. Each changed title raises its own event from OnPostProcessData,
 * and OnPostWork then grants the buffs anew. The lookups by user all rest on FindRoleByUID, so
 * they agree on who counts as a holder.
 */
#include "model/player/RoleManager.h"

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/GameTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_ROLE.h"

namespace game {
template class TDefaultObjContainer<RoleManager, std::uint64_t, RoleObj, DATA_BASE_INFO_ROLE>;

void RoleObj::SetData(const proto::INFO_ROLE& record) {
    Take(AssignUser, record.AssignUser());
    // RoleID carries two values: the user is its database part, while ExportObjID takes its
    // content part as the key of the title.
    UserID = ObjID(record.RoleID()).DatabaseID();
    Take(LockEndGameTime, record.LockEndGameTime());
    Take(UserName, record.UserName());
    UserLevel = std::to_string(record.Level());
    BattlePower = Util::MakeAmountString(record.BattlePower(), {.fullset = true});
    Take(GuildNick, record.GuildNick());
    // Replaces the plain nick by its tag in the same field. An empty nick is left alone, so that
    // it still means no guild.
    if (!GuildNick.empty()) GuildNick = Util::MakeTextGuildNickTagOnly(GuildNick);
    Take(PortraitID, record.PortraitID());
}
TimeSpan RoleObj::GetRenewalRemainGameTime() const {
    // Never negative: once the lock has ended, the result stays at zero.
    return std::max(GameTimer::GetTimeSpanFrom(LockEndGameTime * 1000), TimeSpan());
}

std::uint64_t RoleManager::ExportObjID(const proto::INFO_ROLE& record) {
    return ObjID(record.RoleID()).ContentID();
}

Ptr<const RoleObj> RoleManager::FindRoleByKIND(std::int64_t kind) const {
    return Find([&](const RoleObj& role) { return role.KIND() == kind; });
}
Ptr<const RoleObj> RoleManager::FindRoleByUID(std::uint64_t userID) const {
    // AssignUser has to be checked too, because UserID can still name the last holder of a title
    // that is now free.
    return Find([&](const RoleObj& role) { return role.AssignUser && role.UserID == userID; });
}
std::int64_t RoleManager::FindKINDByUID(std::uint64_t userID) const {
    const auto role = FindRoleByUID(userID);
    return role ? role->KIND() : 0;
}
bool RoleManager::IsServerChief() const {
    return FindKINDByUID(static_cast<std::uint64_t>(User::UserID())) == COMMON_ROLE_INFO::SERVER_GENERAL_KIND;
}

// Windows that show the state of the cities also show titles, so a change of titles raises their event.
std::string_view RoleManager::DefaultEventID() const {
    return GameEvent::ID::UPDATE_DATA_BASE_INFO_SIEGEWARRELAY;
}
void RoleManager::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<RoleObj>&,
                                    DATA_BASE_INFO_ROLE*) {
    // The event parameter is of no use here, since CreateDispatchEvent makes none; a fresh event
    // is raised for each title instead. Nothing is raised for a failed change or while events are
    // locked.
    if (result == eObjContainerProcess::PostFailed || LockedDispatchEvent()) return;
    Raise(DATA_BASE_INFO_ROLE{id, result == eObjContainerProcess::PostRemoved});
}
void RoleManager::GrantBuffs() const {
    const auto* const mine =
        COMMON_ROLE_INFO::Instance().GetTABLE(FindKINDByUID(static_cast<std::uint64_t>(User::UserID())));
    // Grant is called even if the player has no title or its row isn't found, with an empty list,
    // so that the buff manager also hears of a title that was lost.
    User::CUserBuffManager().Grant({eBuffContributor::Role}, mine ? mine->BuffReward : List<ObjID>());
}
void RoleManager::OnPostWork(eObjContainerMethod) {
    GrantBuffs();
}

}  // namespace game
