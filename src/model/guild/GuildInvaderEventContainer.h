// The events in which the guild fights invaders: a defence in rounds, whose tier rises and falls, and raids on monsters
// that the guild summons. CalcState tells whether an event can be started or is under way.
//     const auto defense = MyGuild::GuildInvaderEventContainer().Defense();
//     if (defense && defense->CalcState() == GuildInvaderState::Ready) ...
#pragma once
#include <string>
#include <vector>

#include "core/time/Time.h"
#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_INVADER_EVENT;
struct INFO_GUILD_INVADER_EVENT_SEASON;
}  // namespace proto

enum class GuildInvaderState {
    StateNone,
    SeasonOFF,
    SeasonON = 10,  // from here on, the season is running
    DailyPrev,
    Ready,  // the event can be started
    DailyAfter,
    Complete,
    DailyON = 50,  // from here on, the event is under way
    Processing,
};

struct GuildInvaderEventObj {
    explicit GuildInvaderEventObj(std::uint64_t id) : MyObjID(id) {}
    virtual ~GuildInvaderEventObj() = default;
    virtual void SetData(const proto::INFO_GUILD_INVADER_EVENT& record);
    void SetData(const proto::INFO_GUILD_INVADER_EVENT_SEASON& record);

    EnumGuildInvaderEventKind Kind() const { return static_cast<EnumGuildInvaderEventKind>(ObjID::GetKIND(MyObjID)); }
    virtual GuildInvaderState CalcState() const { return GuildInvaderState::Ready; }
    virtual std::int64_t GetDefaultStartRankKIND() const { return 0; }  // kind of its first round
    bool HasTicket() const { return std::ssize(EventTimeRepo) < TicketCount; }
    bool HasTestOption(EnumGuildTestOptionType type) const;

    // The event's daily hours in UTC, on the day of `now`.
    DateTime CalcDailyStartTime(DateTime now) const;
    DateTime CalcDailyEndTime(DateTime now) const;
    DateTime CalcDailyNextStartTime(DateTime now) const;

    const std::uint64_t MyObjID;  // a content id
    DateTime BeginTime, EndTime;  // of the current run
    std::int32_t RewardState = 0;
    std::uint32_t ProcessingKIND = 0;  // kind of the current round; `Round` is its number for players
    std::int32_t Round = 0;
    TimeSpan RoundBeginTime{}, RoundEndTime{};  // game time
    std::uint32_t Season = 0;
    DateTime SeasonActiveStart, SeasonActiveEnd, SeasonUnActiveStart, SeasonUnActiveEnd;
    DateTime SeasonStart, SeasonEnd;  // the season's active and inactive parts together
    TimeSpan DailyStart{}, DailyEnd{};
    std::int16_t TicketCount = 0;             // how often the event can be run in a season
    std::vector<std::int64_t> EventTimeRepo;  // when it was run, in seconds since 1970
    HashMap<EnumGuildTestOptionType, std::vector<std::int64_t>> TestOptions;

private:
    template <class Record>
    void SetSeason(const Record& record);
};

struct GuildInvaderDefenseObj final : GuildInvaderEventObj {
    using GuildInvaderEventObj::GuildInvaderEventObj;
    using GuildInvaderEventObj::SetData;
    void SetData(const proto::INFO_GUILD_INVADER_EVENT& record) override;
    GuildInvaderState CalcState() const override;
    std::int64_t GetDefaultStartRankKIND() const override;
    int CalcRoundWinCount() const;
    int CalcRoundLoseCount() const;

    std::int32_t LoseCount = 0;
    TimeSpan RoundBattleEndTime{};  // game time
    std::int32_t Tier = 0, PrevTier = 0, TierChangedCount = 0;
    std::int32_t RewardRoundKIND = 0;
    HashMap<std::uint32_t, std::uint32_t> RoundResults;  // by round: 1 won, 2 lost
};

struct GuildInvaderRaidObj final : GuildInvaderEventObj {
    using GuildInvaderEventObj::GuildInvaderEventObj;
    using GuildInvaderEventObj::SetData;
    void SetData(const proto::INFO_GUILD_INVADER_EVENT& record) override;
    GuildInvaderState CalcState() const override;
    std::int64_t GetDefaultStartRankKIND() const override;

    DateTime LimitBeginTime, LimitEndTime;  // no new raid can start in between
    DateTime RewardTime;                    // end of the time to claim the last raid's reward
    std::uint32_t RoundRewardKIND = 0, PastRoundRewardKIND = 0;
};

struct DATA_BASE_INFO_GUILD_INVADER_EVENT {  // describes the last change of a batch
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_INVADER_EVENT;
    void SetCurr(const GuildInvaderEventObj* event, bool) { kind = event->Kind(); }
    EnumGuildInvaderEventKind kind{};
};

class GuildInvaderEventContainer final
    : public TGuildContainer<GuildInvaderEventContainer, std::uint64_t, GuildInvaderEventObj,
                             DATA_BASE_INFO_GUILD_INVADER_EVENT> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_INVADER_EVENT& record);
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_INVADER_EVENT_SEASON& record);
    template <class Record>
    static Ptr<GuildInvaderEventObj> CreateBaseObj(std::uint64_t id, const Record&) {
        return Create(id);
    }

    Ptr<const GuildInvaderDefenseObj> Defense() const;  // null until the server has sent one
    Ptr<const GuildInvaderRaidObj> Raid() const;

    // Monsters that a raid has summoned. Each can play its arrival once, until `end`.
    void SetRaidSummons(const std::vector<ObjID>& monsters, DateTime end);
    bool TakeRaidSummon(const ObjID& monster);

private:
    static Ptr<GuildInvaderEventObj> Create(std::uint64_t id);
    template <class Event>
    Ptr<const Event> FindEvent() const;

    HashMap<ObjID, DateTime> m_raidSummons;
};

}  // namespace game
