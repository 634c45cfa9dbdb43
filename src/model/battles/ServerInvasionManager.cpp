/*
 * Keeps the client's state of a war between two servers, and derives from it what windows show and
 * what the player may do. Load at entry and Update later spread a message over the public fields.
 * The queries work out their answers at each call from the status, SeasonInfo and the two match
 * records: GetCurrentMatchInfo picks the record that counts, SideOf reads one half of it, and Own,
 * Other and the id getters build on that.
 */
#include "model/battles/ServerInvasionManager.h"

#include <utility>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_SERVER_MATCH_INFO.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/GS_SERVER.h"
#include "net/proto/INFO_SERVER.h"
#include "requests/Battles.h"
#include "ui/messages/MessageBox.h"

namespace game {
template class TDefaultObjContainer<ServerInvasionUserContainer, std::uint64_t, ServerInvasionUserObj,
                                    DATA_BASE_INFO_SERVER_INVASION_USER>;

// The players who fight

void ServerInvasionUserObj::SetData(const proto::INFO_SERVER_INVASION_USER& record) {
    Take(nHomeServerID, record.ServerID());
    Take(strName, record.Name());
    Take(strGuildNick, record.GuildNick());
    Take(nLV, record.Lv());
    Take(nImageID, record.ImageID());
    Take(nBattlePower, record.BattlePower());
    Take(nRank, record.Rank());
    Take(nScore, record.Score());
    nStatus = static_cast<EnumInvasionUserStatus>(record.Status());
}
std::uint64_t ServerInvasionUserContainer::ExportObjID(const proto::INFO_SERVER_INVASION_USER& record) {
    return static_cast<std::uint64_t>(record.UserID());
}

// What the server tells

void ServerInvasionManager::Load(const proto::INFO_SERVER_INVASION* invasion) {
    // The old match is moved aside first, because its scores may be needed after Update.
    // SeasonInfo must be emptied here, since UpdateSeasonInfo keeps an old season when the message
    // has none.
    const auto before = std::exchange(MatchInfo, {});
    MatchInfo_History.reset();
    SeasonInfo.reset();
    if (!invasion) return;
    // Leaves MatchInfo filled in any case, if only with zeros, so the comparison below can read
    // it.
    Update(invasion);
    // After a lost connection, the match is usually still the same. Its record has no scores, and the client asks for
    // them only now and then, so the old ones are kept.
    if (before && before->nHomeServerID == MatchInfo->nHomeServerID &&
        before->nAwayServerID == MatchInfo->nAwayServerID) {
        MatchInfo->nHomeServerScore = before->nHomeServerScore;
        MatchInfo->nAwayServerScore = before->nAwayServerScore;
    }
}
void ServerInvasionManager::Update(const proto::INFO_SERVER_INVASION* invasion) {
    // Must come first, since the test for an empty player list below reads the new status. A null
    // message ends the sequence and leaves the schedule, match, season and players alone.
    SetMatchStatus(invasion ? static_cast<EnumServerMatchStatus>(invasion->Status())
                            : EnumServerMatchStatus::MatchSequenceEnd);
    if (!invasion) return;
    UpdateMatchSchedule(invasion->ScheduleInfo());
    UpdateMatchInfo(invasion->InvasionInfo());
    UpdateSeasonInfo(invasion->SeasonInfo());
    LastSequenceTime = invasion->LastEndTime();
    // These are all users. Refresh ignores an empty list: during a match, the message has only left them out.
    const auto& users = invasion->InvasionUsers();
    // An empty list that arrives in Ready empties the container; the same list in Processing
    // changes nothing.
    const bool hasNone = users.empty() && eMatchStatus != EnumServerMatchStatus::Processing;
    hasNone ? InvasionUserContainer->Clear() : InvasionUserContainer->Refresh(users);
}
void ServerInvasionManager::SetMatchStatus(EnumServerMatchStatus status) {
    eMatchStatus = status;
    // Reads the status just stored, so the assignment must stay above it.
    const bool isNext = CanRegistInvasionUser() || status == EnumServerMatchStatus::Processing;
    if (isNext) MatchInfo_History.reset();  // the result of the match before this one
}
void ServerInvasionManager::UpdateMatchSchedule(const proto::INFO_SERVER_INVASION_SCHEDULE* schedule) {
    if (!schedule) return;
    Take(nFinalRound, schedule->FinalRound());
    Take(SeasonStartTime, schedule->SequenceStartTime());
    Take(SeasonEndTime, schedule->SequenceEndTime());
    Take(listUpCloseTime, schedule->ListUpCloseTime());
}
void ServerInvasionManager::UpdateMatchInfo(const proto::INFO_SERVER_INVASION_MATCH* match) {
    // A missing match resets the record to zeros instead of emptying the optional. With a match,
    // only ids and marks are written below, so scores already there stay.
    if (!match || !MatchInfo) MatchInfo.emplace();
    if (!match) return;
    Take(MatchInfo->nHomeServerID, match->HomeServerID());
    Take(MatchInfo->nAwayServerID, match->AwayServerID());
    Take(MatchInfo->nHomeServerMark, match->HomeServerGuildMark());
    Take(MatchInfo->nAwayServerMark, match->AwayServerGuildMark());
}
void ServerInvasionManager::UpdateSeasonInfo(const proto::INFO_SERVER_INVASION_SEASON* season) {
    if (!SeasonInfo) SeasonInfo.emplace();
    if (!season) return;
    SeasonInfo = {season->CurRound(), static_cast<EnumServerInvasionStatus>(season->Status()), season->StartTime(),
                  season->EndTime()};
}
void ServerInvasionManager::UpdateMathchHistoryInfo(const proto::GS_SERVER_INVASION_HISTORY_ACK& history) {
    // Filled by position, so the order must follow the fields of InvasionMatchInfo: ids, marks,
    // scores, the player's current server first in each pair.
    MatchInfo_History = {history.CurServerID(),
                         history.AwayServerID(),
                         history.HomeServerGuildMark(),
                         history.AwayServerGuildMark(),
                         static_cast<std::uint64_t>(history.CurServerScore()),
                         static_cast<std::uint64_t>(history.AwayServerScore())};
}

// State of the invasion

DateTime ServerInvasionManager::EndShownUntil() const {
    // The sum is in seconds, the timer takes milliseconds: an end at 5000 with an interval of 600
    // gives 5600000.
    return RealTimer::ToUtcTimeFrom((LastSequenceTime + COMMON_SERVER_MATCH_INFO::SERVER_INVASION_END_UI_INTERVAL) *
                                    1000);
}
bool ServerInvasionManager::IsShown() const {
    using enum EnumServerMatchStatus;
    const bool wasLately = RealTimer::IsFutureTime(EndShownUntil());
    if (!SeasonInfo) return wasLately;
    switch (eMatchStatus) {
        case Wait:
        case End:
        case MatchSequenceEnd:
            return wasLately;
        case Fixed:
        case Ready:
        case Processing:
            // Round and server id must both be above 0, since Update creates zeroed records for a
            // season or match that its message lacks.
            return SeasonInfo->nRound > 0 && MatchInfo && MatchInfo->nHomeServerID > 0;
        default:
            return false;
    }
}
// The pointer leads into one of the two optionals, so don't keep it past the next message, which
// may reset them.
const InvasionMatchInfo* ServerInvasionManager::GetCurrentMatchInfo() const {
    switch (eMatchStatus) {
        case EnumServerMatchStatus::Fixed:
        case EnumServerMatchStatus::Ready:
        case EnumServerMatchStatus::Processing:
            return MatchInfo ? &*MatchInfo : nullptr;
        case EnumServerMatchStatus::None:
            return nullptr;
        case EnumServerMatchStatus::End:  // the client goes on asking for the score
            if (!MatchInfo_History && MatchInfo) return &*MatchInfo;
            [[fallthrough]];
        default:
            return MatchInfo_History ? &*MatchInfo_History : nullptr;
    }
}
bool ServerInvasionManager::CanRegistInvasionUser() const {
    return eMatchStatus == EnumServerMatchStatus::Fixed || eMatchStatus == EnumServerMatchStatus::Ready;
}
bool ServerInvasionManager::GetStatus_OpenUserList() const {
    return SeasonInfo && (CanRegistInvasionUser() || eMatchStatus == EnumServerMatchStatus::Processing);
}
InvasionStep ServerInvasionManager::Step() const {
    using enum EnumServerMatchStatus;
    constexpr std::int64_t kDay = 24 * 60 * 60;
    const InvasionSeasonInfo season = SeasonInfo.value_or(InvasionSeasonInfo());
    if (CanRegistInvasionUser()) {
        // The span turns negative once the start has passed. Until then the countdown runs to the
        // start of the sequence, afterwards to that of the season record.
        const bool hasBegun = RealTimer::GetTimeSpanFrom(SeasonStartTime * 1000) < TimeSpan();
        return hasBegun ? InvasionStep{"COMMON_SERVER_INVASION_WAITING", season.startTime}
                        : InvasionStep{"COMMON_SERVER_INVASION_READY", SeasonStartTime};
    }
    if (eMatchStatus != Processing) return {};
    switch (season.eStatus) {
        case EnumServerInvasionStatus::Ready:
            return {season.nRound < 2 ? "COMMON_SERVER_INVASION_WAITING" : "COMMON_SERVER_INVASION_RESTING",
                    season.startTime};
        case EnumServerInvasionStatus::Run:
            return {"COMMON_SERVER_INVASION_INVADING", season.endTime};
        default:
            // The end is shown for one more day: an endTime of 1000000 gives 1086400.
            return {"COMMON_SERVER_INVASION_END", season.endTime + kDay};
    }
}

// In messages, "home" is the server where the player is.
static InvasionSide SideOf(const ServerInvasionManager& invasion, bool isHome) {
    const auto* const match = invasion.GetCurrentMatchInfo();
    const ServerInvasionUserContainer& users = *invasion.InvasionUserContainer;
    const int invaders = isHome ? users.HomeServerInvasionUser : users.AwayServerInvasionUser;
    // The container holds the players of the server where the player is, so these are counted; for
    // the other server only the reported total exists.
    const int all = isHome ? users.Count() : users.AwayServerTotalUser;
    if (!match) return {.invaders = invaders, .users = all};
    return {isHome ? match->nHomeServerID : match->nAwayServerID,
            isHome ? match->nHomeServerScore : match->nAwayServerScore,
            isHome ? match->nHomeServerMark : match->nAwayServerMark, invaders, all};
}
// On a visit the messages call the visited server home, so the flag is turned round: if a player
// of server 5 is on server 8, the record has home 8 and away 5, and Own reads the away half.
// Without a match the id comes from RuntimeData.
InvasionSide ServerInvasionManager::Own() const {
    InvasionSide side = SideOf(*this, !RuntimeData::IsInAwayServer());
    if (!GetCurrentMatchInfo()) side.server = RuntimeData::HomeServerID;
    return side;
}
InvasionSide ServerInvasionManager::Other() const {
    return SideOf(*this, RuntimeData::IsInAwayServer());
}
int ServerInvasionManager::GetHomeServerID() const {
    return Own().server;
}
int ServerInvasionManager::GetAwayServerID() const {
    return Other().server;
}
// Outside a running invasion the round before counts: with nRound 3 the result is 3 while it runs
// and 2 otherwise.
int ServerInvasionManager::GetRound_InvasionSiegeWarPopup() const {
    if (!SeasonInfo) return -1;
    return InProgressInvasion() ? SeasonInfo->nRound : SeasonInfo->nRound - 1;
}

bool ServerInvasionManager::NeedBlockEverything() const {
    const bool isAway = RuntimeData::IsInAwayServer() && !RuntimeData::IsServerType(EnumGameServerType::WorldWar);
    return isAway && !InProgressInvasion();
}
bool ServerInvasionManager::ShowBlockMsg() const {
    if (!NeedBlockEverything()) return false;
    // Static, so that the id outlives the call and the next refusal can remove this box before it
    // shows a new one.
    static int s_notice = 0;
    MessageBox::Remove(s_notice);  // each refused request shows it
    // Whatever the feedback is, the callback asks for the move home, and it reads the home
    // server's id only then.
    s_notice = MessageBox::Show(
        std::string(Util::Text("UI_COMMON_NOTICE")), std::string(Util::Text("E_SERVER_INVASION_NOT_IN_PROGRESS")),
        [](const MessageBox::Feedback&) { SendHandle::SendGS_SERVER_INVASION_MOVE_REQ(RuntimeData::HomeServerID); },
        {std::string(Util::Text("COMMON_SERVER_INVASION_BUTTON_RETURN"))});
    return true;
}

}  // namespace game
