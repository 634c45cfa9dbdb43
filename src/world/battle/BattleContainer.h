// Keeps track of the battle's squads and units, their health, and which of them still live. The battle's data fills it,
// then the library; views, camera, skills and screens read it. Unknown ids give empty answers.
//     const auto hero = BattleContainer::Instance().FindHeroUnitData(side, playerID, squadID);
//     if (hero && !hero->IsDead()) …
#pragma once
#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "core/Ptr.h"
#include "core/TSingleton.h"
#include "core/containers/HashMap.h"
#include "core/containers/HashSet.h"
#include "core/content/BuffValue.h"

namespace game {
struct BattleSkillRow;

struct BattleGauge {
    std::int64_t cur = 0, max = 0;
    float Ratio01() const;
    bool operator==(const BattleGauge&) const = default;
};
struct BattleHealth {
    std::int64_t cur = 0, max = 0;
    std::int64_t curCount = 0, maxCount = 0;  // soldiers
};

// The skill that the player can fire for a hero, and the points that the hero has for it.
struct BattleSkillInfo {
    std::int64_t SkillKIND = 0, NeedSkillPoint = 0, CoolTimeMax = 0, SkillPointMax = 0, CurSkillPoint = 0;

    bool IsFull() const { return CurSkillPoint >= SkillPointMax; }
    // Points whose notice is yet to be shown: the gauge leaves them out. They are forgotten after a while.
    void EnqueReserveLP(std::int64_t points);
    void DequeReserveLP();
    std::int64_t AccumulateReserveLP();

private:
    std::deque<std::int64_t> m_reservedPoints;
    double m_reservedTime = 0;
};

struct BattleCoolTime {
    double beginTime = 0;  // in the time of engine::frame()
    float seconds = 0;
    float RemainedRate() const;        // from 1 down to 0
    std::string RemainedTime() const;  // "00:07"; empty once it is over
};

struct BattleUnitData {
    ObjID PlayerID, TeamID, SquadID;
    int SquadIndex = -1;  // the squad's place on its side
    ObjID UnitID;
    std::int64_t Level = 0, AwakenLevel = 0;
    BattleHealth Health;
    std::int64_t SkillEnhance = 0;
    bool IsLeaderSquad = false, IsStateSilence = false, IsSummonUnit = false;
    std::int16_t SummonPosIndex = 0;
    std::optional<BattleSkillInfo> SkillInfo = {};  // only for heroes; PushUnit fills it
    HashMap<std::int64_t, BattleCoolTime> CoolTimes = {};

    TeamSide Side() const { return static_cast<TeamSide>(TeamID.Sx()); }
    bool IsDead() const { return Health.cur < 1; }
    float HealthRate() const;
    const BattleSkillRow* Skill() const;                                // a hero's skill in this battle; or null
    float GetSkillPointRatio();                                         // how full the skill's gauge is
    bool UpdateChangedBuff(const struct BATTLE_BUFF_CHANGED& changed);  // true: the unit's silence has changed
};

class BattleContainer final : public TSingleton<BattleContainer> {
public:
    using UnitMap = HashMap<ObjID, Ptr<BattleUnitData>>;
    struct SquadHero {
        ObjID playerID, squadID, heroID;
    };

    void Reset();

    // Units. The first record of a unit is kept, even after its death.
    Ptr<BattleUnitData> PushUnit(BattleUnitData unit);            // returns the record that is kept
    void PushInitUnit(const Ptr<BattleUnitData>& unit);           // the unit is there from the start
    Ptr<BattleUnitData> FindUnitData(const ObjID& unitID) const;  // or null
    const UnitMap& GetAllUnits() const { return m_units; }
    const UnitMap& GetALLInitialUnits() const { return m_initialUnits; }
    std::vector<Ptr<BattleUnitData>> GetInitUnitsInSquad(const ObjID& squadID) const;
    void SetHealth(const ObjID& unitID, const BattleHealth& health);
    bool IsDead(const ObjID& unitID) const;
    bool IsEqualTeam(const ObjID& unitID, const ObjID& teamID) const;
    bool IsEqualPlayer(const ObjID& unitID, const ObjID& playerID) const;

    // Squads, numbered on each side in the order in which they appear. Screens have room for the first four.
    int TryAddSquadIndex(TeamSide side, const ObjID& squadID);
    int FindSquadIndex(TeamSide side, const ObjID& squadID) const;  // or -1
    std::vector<ObjID> GetSquadIDList(TeamSide side) const;         // by their numbers
    static bool IsValidSquadIndex(int index) { return 0 <= index && index < 4; }

    std::vector<SquadHero> GetHeroes(TeamSide side) const;
    std::vector<SquadHero> GetHeroes(TeamSide side, const ObjID& playerID) const;
    ObjID GetHeroID(TeamSide side, const ObjID& playerID, const ObjID& squadID) const;
    ObjID FindHeroID(TeamSide side, const ObjID& squadID) const;
    Ptr<BattleUnitData> FindHeroUnitData(TeamSide side, const ObjID& playerID, const ObjID& squadID) const;
    Ptr<BattleUnitData> FindHeroUnitDataBySquadID(TeamSide side, const ObjID& squadID) const;
    Ptr<BattleUnitData> FindHeroUnitDataByKind(TeamSide side, const ObjID& playerID, std::int64_t kind) const;
    // Only heroes of squads that screens have room for.
    std::vector<Ptr<BattleUnitData>> GetPlayerSquadHeros(TeamSide side, const ObjID& playerID) const;

    // Living units. Heroes count only in explore battles. `player` is a player's database id.
    void PushAliveUnit(TeamSide side, const ObjID& playerID, const ObjID& squadID, const ObjID& unitID);
    int RemoveUnit(const ObjID& unitID);  // returns how many units its squad has left
    std::vector<std::uint64_t> GetPlayerAliveList(TeamSide side) const;
    int GetLiveUnitCount(TeamSide side, std::uint64_t player, const ObjID& squadID) const;
    std::vector<ObjID> GetPlayerLiveUnitIDs(const ObjID& squadID) const;  // of the player himself
    int GetPlayerLiveUnitCount(const ObjID& squadID) const;
    bool IsAliveSquad(TeamSide side, std::uint64_t player, const ObjID& squadID) const {
        return GetLiveUnitCount(side, player, squadID) > 0;
    }
    std::vector<ObjID> GetLiveUnitIDs(TeamSide side, std::uint64_t player, const ObjID& squadID) const;
    std::vector<ObjID> GetLiveUnitIDs(TeamSide side) const;
    std::vector<ObjID> GetLiveSquadIDList(TeamSide side, const ObjID& playerID) const;
    std::vector<ObjID> GetFirstLiveUnits(TeamSide side) const;                    // of the first squad that has any
    ObjID GetLivePlayerFirstSquadID(TeamSide side, const ObjID& playerID) const;  // only squads with a hero count
    std::vector<std::int16_t> GetTeamAliveSummonUnitPosIndexList(TeamSide side) const;

    // Players who will come onto the field, the next one first.
    void EnqueueWaitingPlayer(TeamSide side, std::uint64_t player);
    std::uint64_t PeekWaitingPlayer(TeamSide side) const;  // or 0
    int WaitingPlayerCount(TeamSide side) const;

    void AddBuffValue(const ObjID& squadID, EnumBuffCategory buff, const BuffValue& value);
    BuffValue GetBuffValue(const ObjID& squadID, EnumBuffCategory buff) const;

    // Units that decide whether a side wins. Their content ids are registered before, the units as they appear.
    void PushSuccessRelatedContentID(TeamSide side, std::uint64_t contentID);
    void PushSuccessRelatedUnitID(TeamSide side, const ObjID& unitID);
    std::vector<ObjID> GetRelatedSuccessUnitIDs(TeamSide side) const;

    // Health, as the library reports it for each squad
    void SetSquadHealthInfo(TeamSide side, const ObjID& playerID, const ObjID& squadID, BattleGauge health);
    BattleGauge GetSquadHealthInfo(TeamSide side, const ObjID& squadID) const;
    BattleGauge GetPlayerHealthInfo(TeamSide side, std::uint64_t player) const;
    BattleGauge GetTeamHealthInfo(TeamSide side) const;
    int GetTeamHealthPercent(TeamSide side) const;  // rounded up

    // Points for skills: each hero's own, and those that a player's heroes share in explore battles
    struct SkillPointChange {
        std::int64_t max = 0;
        bool isFull = false;  // now, and wasn't before
    };
    SkillPointChange SetSkillPoint(const ObjID& unitID, std::int64_t points);
    BattleSkillInfo* GetSkillInfo(const ObjID& unitID) const;  // or null
    void SetPlayerCommonSkillPoint(const ObjID& playerID, BattleGauge points);
    BattleGauge GetPlayerCommonSkillPoint(const ObjID& playerID) const;

    void SetCooltime(const ObjID& unitID, std::int64_t skillKind, std::uint64_t milliseconds);  // 0: it is over
    const BattleCoolTime* GetCooltime(const ObjID& unitID, std::int64_t skillKind) const;       // or null

private:
    friend TSingleton;
    BattleContainer() = default;

    struct Squad {
        ObjID player, hero;
        int index = -1;
        BattleGauge health;
    };
    struct Side {
        HashMap<ObjID, Squad> squads;
        HashMap<std::uint64_t, HashMap<ObjID, HashSet<ObjID>>> live;  // by player and squad; none is empty
        std::deque<std::uint64_t> waiting;
        HashMap<std::uint64_t, HashSet<ObjID>> successRelated;  // by content id
    };
    const Side& At(TeamSide side) const;
    const HashSet<ObjID>* Live(TeamSide side, std::uint64_t player, const ObjID& squadID) const;

    UnitMap m_units, m_initialUnits;
    HashMap<TeamSide, Side> m_sides;
    HashMap<std::pair<ObjID, EnumBuffCategory>, BuffValue> m_buffs;  // by squad
    HashMap<ObjID, BattleGauge> m_commonPoints;                      // by player
};

}  // namespace game
