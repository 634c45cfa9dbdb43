/*
 * Keeps the list of game servers and works out which of them belong to the group on show.
 * ServersOf picks the servers of one type in a fixed order, and PageOf turns a position in that
 * order into a group number from 1. The lists, the group count and the search for a server's group
 * are all built on these two, and SERVERGROUP_INDEX is the shared state that the setters move.
 */
#include "model/player/ServerListManager.h"

#include <algorithm>
#include <tuple>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_SERVER_INFO.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_SERVER.h"

namespace game {
template class TDefaultObjContainer<ServerListManager, std::uint64_t, ServerListObj, DATA_BASE_INFO_SERVERLIST>;

void ServerListObj::SetData(const proto::INFO_SERVER& record) {
    Take(NationalKind, record.NationalKIND());
    Take(Birth, record.Birthday());
    Take(Name, record.ServerName());
    Take(Status, record.ServerStatus());
    Take(TopUserCastleLV, record.TopCastleLV());
    Take(TopGuildName, record.TopGuildName());
    Take(TopGuildMaster, record.TopGuildMaster());
    Take(TopGuildMark, record.TopGuildMark());
    Take(OccupyGuildID, record.OccupyGuildID());
    Take(OccupyGuildMark, record.OccupyGuildMark());
    Take(ChronicleContents, record.ChronicleContent());
    Visible = record.Visible() > 0;
}

int ServerListObj::AgeInDays() const {
    // Both times are cut to the local calendar day before they are subtracted. A server that
    // opened at 23:50 is one day old at 00:10, and one that opened at 00:10 is still 0 days old at
    // 23:50.
    const auto day = [](DateTime utc) { return std::chrono::floor<std::chrono::days>(ToLocalTime(utc)); };
    return static_cast<int>((day(RealTimer::UtcNow()) - day(RealTimer::ToUtcTimeFrom(Birth * 1000))).count());
}

std::uint64_t ServerListManager::ExportObjID(const proto::INFO_SERVER& record) {
    return record.ServerID();
}

static EnumGameServerType TypeOf(std::uint64_t server) {
    const auto* const row = COMMON_SERVER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(server));
    // A server without a row in the table counts as a normal one.
    return row ? row->ServerType : EnumGameServerType::Normal;
}
std::vector<std::uint64_t> ServerListManager::ServersOf(EnumGameServerType type) const {
    std::vector<std::uint64_t> servers;
    for (const auto& [id, server] : Repository()) {
        // Hidden servers are listed only when MasterLV is above 0, so group numbers can differ
        // between players.
        if ((server->Visible || RuntimeData::MasterLV > 0) && TypeOf(id) == type) servers.push_back(id);
    }
    // The id decides between servers with the same Birth, which keeps the groups the same on each
    // call. GetData finds each id, as they were just read from the repository.
    std::ranges::sort(servers, {}, [&](std::uint64_t id) { return std::tuple(GetData(id)->Birth, id); });
    return servers;
}

static int PageOf(std::size_t position, int size) {
    // With a size of 10, positions 0 to 9 are in group 1 and position 10 is in group 2. The max
    // prevents a division by zero.
    return static_cast<int>(position) / std::max(size, 1) + 1;
}
static std::vector<std::uint64_t> Page(const std::vector<std::uint64_t>& servers, int page, int size) {
    std::vector<std::uint64_t> shown;
    for (std::size_t i = 0; i < servers.size(); ++i) {
        if (PageOf(i, size) == page) shown.push_back(servers[i]);
    }
    return shown;
}

int ServerListManager::GetServerGroupCount() const {
    const auto servers = ServersOf(EnumGameServerType::Normal);
    // The group of the last server is the count: 25 servers in tens give 24 / 10 + 1 = 3. An empty
    // list is handled first, since size() - 1 would wrap around.
    return servers.empty() ? 0 : PageOf(servers.size() - 1, COMMON_TRANS_INFO::NORMAL_SERVER_COUNT);
}
std::vector<std::uint64_t> ServerListManager::GetNormalServer_ByGroupIndex() const {
    return Page(ServersOf(EnumGameServerType::Normal), SERVERGROUP_INDEX, COMMON_TRANS_INFO::NORMAL_SERVER_COUNT);
}
std::vector<std::uint64_t> ServerListManager::GetWarServer_ByGroupIndex() const {
    return Page(ServersOf(EnumGameServerType::WorldWar), SERVERGROUP_INDEX, COMMON_TRANS_INFO::VASTELD_SERVER_COUNT);
}
// Each server for wars is a group of its own.
int ServerListManager::GetIndex_ByServerGroupKind(std::uint64_t server) const {
    const bool forWars = TypeOf(server) == EnumGameServerType::WorldWar;
    const auto servers = ServersOf(forWars ? EnumGameServerType::WorldWar : EnumGameServerType::Normal);
    const auto found = std::ranges::find(servers, server);
    if (found == servers.end()) return 0;
    // A size of 1 makes the group the position plus one, so the third oldest server for wars is in
    // group 3.
    return PageOf(found - servers.begin(), forWars ? 1 : COMMON_TRANS_INFO::NORMAL_SERVER_COUNT);
}

void ServerListManager::SetNextServerGroupIndex() {
    // Stops at the last group, and gives 0 when there are no normal servers.
    SERVERGROUP_INDEX = std::min(SERVERGROUP_INDEX + 1, GetServerGroupCount());
}
void ServerListManager::SetPrevServerGroupIndex() {
    SERVERGROUP_INDEX = std::max(SERVERGROUP_INDEX - 1, 1);
}
void ServerListManager::SetMyServerGroupIndex() {
    const auto mine = static_cast<std::uint64_t>(int{LocalData::ServerID});
    // If the player's server isn't in the container, the group on show stays as it is.
    if (Contains(mine)) SERVERGROUP_INDEX = GetIndex_ByServerGroupKind(mine);
}
void ServerListManager::OnPostWork(eObjContainerMethod) {
    // The count is tested first, so the request is kept while the list is empty. The exchange then
    // clears it, so that later updates don't move the player away from the group he has chosen.
    if (Count() > 0 && std::exchange(m_focusMyServer, false)) SetMyServerGroupIndex();
}

}  // namespace game
