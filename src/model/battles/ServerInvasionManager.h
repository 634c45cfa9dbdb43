// Invasions: two servers fight over each other's cities, round after round. Here "home" is the player's own server and
// "away" the other one, even while the player is on the other one.
//     if (ServerInvasionManager::Instance().ShowBlockMsg()) return;  // the player can only go home
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "core/TSingleton.h"
#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct GS_SERVER_INVASION_HISTORY_ACK;
struct INFO_SERVER_INVASION;
struct INFO_SERVER_INVASION_MATCH;
struct INFO_SERVER_INVASION_SCHEDULE;
struct INFO_SERVER_INVASION_SEASON;
struct INFO_SERVER_INVASION_USER;
}  // namespace proto

struct ServerInvasionUserObj {
    explicit ServerInvasionUserObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_SERVER_INVASION_USER& record);

    const std::uint64_t MyObjID;  // the player's user id
    std::int32_t nHomeServerID = 0;
    std::string strName, strGuildNick;
    std::int32_t nLV = 0;
    std::uint64_t nImageID = 0;
    std::int64_t nBattlePower = 0;
    std::int32_t nRank = 0, nScore = 0;
    EnumInvasionUserStatus nStatus{};
};

struct DATA_BASE_INFO_SERVER_INVASION_USER {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SERVER_INVASION_USER;
};

class ServerInvasionUserContainer final : public TDatabaseContainer<ServerInvasionUserContainer, ServerInvasionUserObj,
                                                                    DATA_BASE_INFO_SERVER_INVASION_USER> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_SERVER_INVASION_USER& record);

    std::int32_t HomeServerInvasionUser = 0;                           // players who invade
    std::int32_t AwayServerTotalUser = 0, AwayServerInvasionUser = 0;  // all players there, and those who invade
};

struct InvasionMatchInfo {  // "home" is the server where the player is; better use Own() and Other()
    std::int32_t nHomeServerID = 0, nAwayServerID = 0;
    std::int64_t nHomeServerMark = 0, nAwayServerMark = 0;  // of the leading guild
    std::uint64_t nHomeServerScore = 0, nAwayServerScore = 0;
};
struct InvasionSide {  // one of the two servers
    int server = 0;    // 0: not known yet
    std::uint64_t score = 0;
    std::int64_t mark = 0;  // of its leading guild
    int invaders = 0, users = 0;
};
struct InvasionSeasonInfo {
    std::int32_t nRound = 0;
    EnumServerInvasionStatus eStatus{};
    std::int64_t startTime = 0, endTime = 0;  // seconds since 1970
};

struct InvasionStep {  // what goes on between the servers, and until when
    std::string_view textKey;
    std::int64_t end = 0;  // seconds since 1970; 0: it is over
};

class ServerInvasionManager final : public TSingleton<ServerInvasionManager> {
public:
    // As the player enters the game. Forgets the season and the last match, unless the message brings them.
    void Load(const proto::INFO_SERVER_INVASION* invasion);
    // Data that a message leaves out stays as it was, except for the match, which is over then. If it names no
    // invaders, there are none, but during a match the known ones stay.
    void Update(const proto::INFO_SERVER_INVASION* invasion);
    void SetMatchStatus(EnumServerMatchStatus status);
    void UpdateMatchSchedule(const proto::INFO_SERVER_INVASION_SCHEDULE* schedule);
    void UpdateMatchInfo(const proto::INFO_SERVER_INVASION_MATCH* match);
    void UpdateSeasonInfo(const proto::INFO_SERVER_INVASION_SEASON* season);
    void UpdateMathchHistoryInfo(const proto::GS_SERVER_INVASION_HISTORY_ACK& history);

    EnumServerMatchStatus eMatchStatus{};
    std::int32_t nFinalRound = 0;
    // Begin and end of the sequence of matches, and until when players can be registered for it. Seconds since 1970.
    std::int64_t SeasonStartTime = 0, SeasonEndTime = 0, listUpCloseTime = 0;
    std::int64_t LastSequenceTime = 0;  // when the last sequence ended
    DateTime EndShownUntil() const;     // until when windows show its end
    std::optional<InvasionMatchInfo> MatchInfo, MatchInfo_History;
    std::optional<InvasionSeasonInfo> SeasonInfo;
    const Ptr<ServerInvasionUserContainer> InvasionUserContainer = ServerInvasionUserContainer::New();

    const InvasionMatchInfo* GetCurrentMatchInfo() const;  // the last match until the next is fixed; null: none
    bool IsShown() const;                                  // a match is to come, runs, or has ended lately
    bool InProgressInvasion() const { return SeasonInfo && SeasonInfo->eStatus == EnumServerInvasionStatus::Run; }
    bool GetStatus_OpenUserList() const;
    bool CanRegistInvasionUser() const;
    InvasionStep Step() const;
    InvasionSide Own() const;                    // the player's own server, wherever the player is
    InvasionSide Other() const;                  // the server that it fights
    int GetHomeServerID() const;                 // id of Own()
    int GetAwayServerID() const;                 // id of Other(); 0 without a match
    int GetRound_InvasionSiegeWarPopup() const;  // -1 without a season

    // On the other server, while no invasion runs, a player can do nothing but go home.
    bool NeedBlockEverything() const;
    bool ShowBlockMsg() const;

private:
    friend TSingleton;
    ServerInvasionManager() = default;
};

}  // namespace game
