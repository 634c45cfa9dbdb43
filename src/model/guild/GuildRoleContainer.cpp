/*
 * Keeps who holds each post of the guild. Around a change the first hook remembers the old holder,
 * and the second passes the post's buffs to the user's buff manager and raises
 * UI_GUILD_ROLE_CHANGED with both holders. That event is raised for each change that didn't fail,
 * in place of the container's own batch event.
 */
#include "model/guild/GuildRoleContainer.h"

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/guild/MyGuild.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_ROLE.h"

namespace game {
template class TDefaultObjContainer<GuildRoleContainer, std::uint64_t, GuildRoleObj, DATA_BASE_INFO_GUILD_ROLE>;

void GuildRoleObj::SetData(const proto::INFO_ROLE_GUILD& record) {
    Take(UserID, record.UserID());
    Take(LockEndGameTime, record.LockEndGameTime());
}

std::uint64_t GuildRoleContainer::ExportObjID(const proto::INFO_ROLE_GUILD& record) {
    return record.RoleID();
}

Ptr<const GuildRoleObj> GuildRoleContainer::GetRole(std::uint64_t kind) const {
    return Find([&](const GuildRoleObj& role) { return role.KIND() == kind; });
}
Ptr<const GuildRoleObj> GuildRoleContainer::GetRole_ByUserID(std::uint64_t userID) const {
    // A vacant post has UserID 0, so without the first test a search for user 0 would find one.
    return Find([&](const GuildRoleObj& role) { return userID != 0 && role.UserID == userID; });
}

void GuildRoleContainer::OnPreProcessData(const std::uint64_t& id, DATA_BASE_INFO_GUILD_ROLE*) {
    const auto role = GetData(id);
    // The post hook sees only the new holder. An unknown post counts as vacant.
    m_prevUserID = role ? role->UserID : 0;
}
void GuildRoleContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                           const Ptr<GuildRoleObj>& role, DATA_BASE_INFO_GUILD_ROLE*) {
    if (result == eObjContainerProcess::PostFailed) return;
    const bool isMine =
        result == eObjContainerProcess::PostUpserted && role->UserID == static_cast<std::uint64_t>(User::UserID());
    const auto* const row =
        isMine ? COMMON_ROLE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(role->KIND())) : nullptr;
    // Grant is called for other members' posts too, with an empty list, so the player's buffs
    // follow when the post passes to someone else.
    User::CUserBuffManager().Grant({eBuffContributor::Guild, ObjID(id)}, row ? row->BuffReward : List<ObjID>());
    Raise(UI_GUILD_ROLE_CHANGED{.PrevUserID = m_prevUserID, .CurUserID = role->UserID, .RoleKIND = role->KIND()});
}

}  // namespace game
