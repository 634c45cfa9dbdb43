/*
 * Turns the server's alliance records into what windows ask for: a map from each guild to its
 * children, the applications made to the player's guild, and pages of guilds. The map is replaced
 * as a whole with each group record. Depth is found by walking it down from the children named in
 * the guild's own base info, so both must be up to date for the result to be right.
 */
#include "model/guild/AllianceContents.h"

#include <algorithm>

#include "core/containers/HashSet.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "net/messages/Take.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildAllianceJoinApplyContainer, std::uint64_t, GuildAllianceJoinApplyObj,
                                    DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY>;

// The alliance

Ptr<GuildAllianceGroupContainer> GuildAllianceGroupContainer::New() {
    return std::make_shared<GuildAllianceGroupContainer>();
}
void GuildAllianceGroupContainer::Set(const proto::INFO_GUILD_ALLIANCE_GROUP& group) {
    m_children.clear();
    for (const auto& guild : group.GuildList()) Take(m_children[guild.GuildID()], guild.ChildID());
    auto& hub = GameEventHandler::Instance();
    // The event is added only if the group has guilds, but the dispatch below is called in either
    // case.
    if (!m_children.empty()) hub.AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_GUILD_ALLIANCE_GROUP);
    hub.InvokeDispatchedEvent(GameEvent::ID::DATA_BASE_INFO_GUILD_ALLIANCE_GROUP);
}
bool GuildAllianceGroupContainer::IsAllianceGuild(std::uint64_t databaseID) const {
    // Looks at the parents in the map and compares database ids only. A guild named just as
    // another's child, without an entry of its own, isn't found.
    return std::ranges::any_of(m_children, [&](const auto& guild) { return guild.first.DatabaseID() == databaseID; });
}
// Goes down one level per round. With children A and B, and C below A, the levels are {A, B} and
// {C}, which gives 2; without children it is 0.
int GuildAllianceGroupContainer::GetMyDepth() const {
    std::vector<ObjID> level;
    for (const auto& child : MyGuild::BaseInfo().ChildGuilds) level.push_back(child.GuildID);
    int depth = 0;
    for (HashSet<ObjID> seen; !level.empty(); ++depth) {  // a guild counts once, even if the server links in a circle
        std::vector<ObjID> below;
        for (const ObjID& guild : level) {
            const auto found = m_children.find(guild);
            // A guild without an entry adds no children, though the level it stands on still
            // counts.
            if (found == m_children.end() || !seen.insert(guild).second) continue;
            below.insert(below.end(), found->second.begin(), found->second.end());
        }
        // If A leads to C and C back to A, A is dropped here and the depth is 2. Otherwise the
        // link back would count as a third level.
        std::erase_if(below, [&](const ObjID& guild) { return seen.contains(guild); });
        level = std::move(below);
    }
    return depth;
}

// Applications

void GuildAllianceJoinApplyObj::SetData(const proto::INFO_GUILD_ALLIANCE_APPLY& record) {
    Take(RecvID, record.RecvGuildID());
    Take(SendID, record.SendGuildID());
    Take(ApplyType, record.SenderType());
    Take(Name, record.NickName());
}
std::uint64_t GuildAllianceJoinApplyContainer::ExportObjID(const proto::INFO_GUILD_ALLIANCE_APPLY& record) {
    // The key is the applicant's database id, the same that GetAllianceApplyType looks up, so a
    // second application from one guild falls on the same key. An application to another guild
    // gets 0.
    return MyGuild::Is(ObjID(record.RecvGuildID()).Value1()) ? ObjID(record.SendGuildID()).DatabaseID() : 0;
}
EnumGuildAlliancApplyType GuildAllianceJoinApplyContainer::GetAllianceApplyType(const ObjID& guildID) const {
    const auto apply = GetData(guildID.DatabaseID());
    return apply ? apply->ApplyType : EnumGuildAlliancApplyType::DONE;
}

// Pages

template <class Message>
static void TakePage(AllianceListData& page, const Message& message) {
    Take(page.RefreshTime, message.RefreshTime());
    Take(page.CurLayerIndex, message.CurLayerIndex());
    for (const auto& record : message.AllianceList()) {
        // Appends in the order of the message. Both callers are constructors, so the page starts
        // out empty.
        page.AllianceList.push_back({.GuildID = record.GuildID(),
                                     .NickName = Taken<std::string>(record.NickName()),
                                     .Nationality = record.Nationality(),
                                     .Mark = record.Mark(),
                                     .CellIndex = record.MapIndex(),
                                     .AllianceBattlePower = record.AllianceBattlePower(),
                                     .AllianceID = record.AllianceID(),
                                     .Depth = record.Depth(),
                                     .ParentID = record.ParentID(),
                                     .ChildIDs = Taken<std::vector<ObjID>>(record.ChildID())});
    }
}
AllianceListData::AllianceListData(const proto::GS_ALLIANCE_LIST_ACK& message) {
    // The list and the search answer are separate message types with the same page fields, hence
    // the shared template. Each constructor adds the one field that the other lacks.
    TakePage(*this, message);
    Take(LayerIndexList, message.IndexList());
}
AllianceListData::AllianceListData(const proto::GS_ALLIANCE_SEARCH_ACK& message) {
    TakePage(*this, message);
    Take(TargetGuildID, message.TargetGuildID());
}

}  // namespace game
