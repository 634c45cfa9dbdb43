// The game servers of the world. Normal servers are shown in groups of a fixed size, the oldest first, and each group
// comes with some of the servers for wars between them.
#pragma once
#include <string>
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_SERVER;
}

struct ServerListObj {
    explicit ServerListObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_SERVER& record);
    int AgeInDays() const;  // by the player's calendar: a server that opened yesterday is one day old

    const std::uint64_t MyObjID;  // the server's number
    std::int32_t NationalKind = 0;
    std::int64_t Birth = 0;  // when it opened
    std::string Name;
    std::int32_t Status = 0;
    std::int32_t TopUserCastleLV = 0;
    std::string TopGuildName, TopGuildMaster;
    std::int64_t TopGuildMark = 0;
    std::int64_t OccupyGuildID = 0, OccupyGuildMark = 0;
    std::int64_t ChronicleContents = 0;
    bool Visible = false;
};

struct DATA_BASE_INFO_SERVERLIST {
    static constexpr std::string_view ID = GameEvent::ID::UPDATE_DATA_BASE_INFO_SERVERLIST;
};

class ServerListManager final : public TContentContainer<ServerListManager, ServerListObj, DATA_BASE_INFO_SERVERLIST> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_SERVER& record);

    // The group that is shown, from 1; 0: none.
    int SERVERGROUP_INDEX = 0;
    int GetServerGroupCount() const;
    void SetNextServerGroupIndex();
    void SetPrevServerGroupIndex();
    void SetMyServerGroupIndex();                        // shows the group with the player's own server
    void SetFocusMyServer() { m_focusMyServer = true; }  // the same, once the next list has arrived

    std::vector<std::uint64_t> GetNormalServer_ByGroupIndex() const;
    std::vector<std::uint64_t> GetWarServer_ByGroupIndex() const;
    int GetIndex_ByServerGroupKind(std::uint64_t server) const;  // the server's group; 0: it isn't listed

private:
    std::vector<std::uint64_t> ServersOf(EnumGameServerType type) const;
    void OnPostWork(eObjContainerMethod method) override;

    bool m_focusMyServer = false;
};

}  // namespace game
