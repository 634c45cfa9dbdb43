// The current season of the season pass: its times, and its missions for each day, each week and the whole season.
// After the missions comes a break, in which rewards can still be taken.
#pragma once
#include <array>
#include <string>
#include <utility>

#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_SEASON_PASS;
struct INFO_SEASON_PASS_HISTORY;
}  // namespace proto

struct SeasonPassHistoryObj {
    explicit SeasonPassHistoryObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_SEASON_PASS_HISTORY& record);

    const std::uint64_t MyObjID;  // made of type and number, which are unique within a season
    std::uint64_t HistoryID = 0;
    std::int32_t Season = 0, HistoryNum = 0;  // HistoryNum: which day or week
    EnumSeasonPassMissionType MissionType{};
    std::vector<std::uint64_t> Missions;  // their kinds
};

struct DATA_BASE_INFO_SEASON_PASS_HISTORY {  // also raised as DATA_BASE_INFO_SEASON_PASS_HISTORY
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_PASS_EVENT;
    std::uint64_t DatabaseID = 0;
};

class SeasonPassHistoryContainer final
    : public TDatabaseContainer<SeasonPassHistoryContainer, SeasonPassHistoryObj, DATA_BASE_INFO_SEASON_PASS_HISTORY> {
public:
    using History = Ptr<const SeasonPassHistoryObj>;
    static std::uint64_t ExportObjID(const proto::INFO_SEASON_PASS_HISTORY& record);

    void SetSeason(std::int32_t season);  // a new season starts without missions, times and buffs
    void SetBuffState(bool on);
    void SetSeasonTimes(std::int64_t begin, std::int64_t activeEnd, std::int64_t seasonEnd);
    void SetSeasonPass(const proto::INFO_SEASON_PASS& record);  // sets everything

    std::int32_t CurrentSeason() const { return m_season.number; }
    bool BuffState() const { return m_season.hasBuff; }
    std::int64_t BeginTime() const { return m_season.begin; }  // seconds since 1970
    std::int64_t ActiveEndTime() const { return m_season.activeEnd; }
    std::int64_t SeasonEndTime() const { return m_season.end; }
    std::int32_t CurrentDays() const { return LastOf(EnumSeasonPassMissionType::Daily); }  // 0 before the first
    std::int32_t CurrentWeeks() const { return LastOf(EnumSeasonPassMissionType::Weekly); }
    EnumSeasonPassState CurrentState() const;

    History Get_SeasonPassHistoryObj(EnumSeasonPassMissionType type, std::int32_t number) const;
    std::vector<History> Get_SeasonPassHistoryList(EnumSeasonPassMissionType type) const;  // Daily: only today's
    // Missions whose reward the player can claim. Some are only for those who bought the pass.
    std::vector<ObjID> Get_ComplateMissions(EnumSeasonPassMissionType type, bool bought) const;
    std::vector<ObjID> Get_ComplateMissions(EnumSeasonPassMissionType type, std::int32_t number, bool bought) const;

    bool SeasonPointisMax() const;
    std::int64_t GetMaxTier() const;
    static std::int64_t GetSeasonFromResourceKIND(std::uint64_t resourceKind);           // 0 for none
    static std::int64_t Get_TargetSeasonToItem(const COMMON_ITEM_INFO::tagTABLE& item);  // 0 for none

    std::pair<bool, std::string> CanOpenSeasonPassUI() const;  // false comes with the reason, as a text for the player
    std::pair<EnumSeasonPassState, TimeSpan> CalcRemainedTime() const;
    TimeSpan CalcRemainedTimeWeek(int week) const;  // until that week begins; the first is 1

private:
    std::string_view DefaultEventID() const override { return GameEvent::ID::DATA_BASE_INFO_SEASON_PASS_HISTORY; }
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<SeasonPassHistoryObj>& entry,
                           DATA_BASE_INFO_SEASON_PASS_HISTORY* event) override;
    std::int32_t LastOf(EnumSeasonPassMissionType type) const;

    struct Season {
        std::int32_t number = 0;
        bool hasBuff = false;
        std::int64_t begin = 0, activeEnd = 0, end = 0;
    } m_season;
    Index<EnumSeasonPassMissionType> m_byType{this,
                                              [](const SeasonPassHistoryObj& entry) { return entry.MissionType; }};
};

}  // namespace game
