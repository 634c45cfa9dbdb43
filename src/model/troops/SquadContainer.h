// The player's squads: each is a hero with the units that he leads.
//     if (!User::SquadContainer().IsUsingSquad(hero->SquadID)) ...
#pragma once
#include <deque>
#include <map>
#include <utility>
#include <vector>

#include "core/containers/HashMap.h"
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_SQUAD;
}

struct SquadObj {
    explicit SquadObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_SQUAD& record);

    std::int32_t GetCount(EnumCategory units) const;
    std::int32_t GetCount(std::uint64_t kind, EnumCategory units) const;
    std::int32_t GetTotalCount() const;
    bool HasUnit() const { return GetTotalCount() > 0; }
    std::int64_t GetControlPoint() const;    // the hero's command points that the units take
    std::vector<ObjID> GetUnitList() const;  // soldiers, vehicles and aircraft, with their count in Value1
    // The squad's aircraft if it has any, else its vehicles, else its soldiers; and how many of the highest tier.
    std::pair<EnumCategory, std::int64_t> GetHighestTierUnitInfo() const;

    const ObjID MyObjID;
    std::map<std::uint64_t, std::int32_t> Units;  // count by content id
    ObjID FieldTaskID;                            // the march that it is on; empty for none
    ObjID HostID;                                 // where it is: the player's base, or what it is stationed at
    EnumSquadState State{};
    std::int32_t DefenceSlot = 0, CombatOrder = 0;
    bool InCombat = false;
};

struct DATA_BASE_INFO_SQUAD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SQUAD;
    struct SimpleInfo {
        ObjID id;
        ObjID HostID;  // where it is stationed
    };
    void SetPrev(const SquadObj* squad) { prev = InfoOf(squad); }
    void SetCurr(const SquadObj* squad, bool) { curr = InfoOf(squad); }

    SimpleInfo prev, curr;  // of the last change in a batch; empty: no squad

private:
    static SimpleInfo InfoOf(const SquadObj* squad) {
        return squad ? SimpleInfo{squad->MyObjID, squad->HostID} : SimpleInfo();
    }
};

struct SquadNoticeQueueData {
    enum class State {
        None,
        IsArrivedAtHome,
        IsBattleResultWin,
        IsBattleResultLose,
        IsRallyJoinComplete,
        IsConstructComplete
    };
    State eState = State::None;
    std::int32_t HeroKIND = 0;  // the hero that the notice is about
};

class SquadContainer final : public TBaseObjContainer<SquadContainer, SquadObj, DATA_BASE_INFO_SQUAD> {
public:
    static ObjID ExportObjID(const proto::INFO_SQUAD& record);

    std::int64_t GetCount(const ObjID& squad, EnumCategory category) const;  // of its units, or of its heroes
    std::vector<Ptr<const SquadObj>> GetSquadsAt(const ObjID& host) const;
    bool IsExistSquadInHostID(const ObjID& host) const { return !GetSquadsAt(host).empty(); }
    bool IsUsingSquad(const ObjID& squad) const;    // it marches, or is stationed at somebody else's place
    bool IsSquadSupport(const ObjID& squad) const;  // it is stationed at somebody else's place
    bool IsConstructing(const ObjID& squad) const;  // it is building an outpost
    HashMap<std::uint64_t, std::int32_t> GetCategoryAllSquadUnit(EnumCategory units, bool skipOut) const;

    // Notices of what happened to squads, shown one after the other.
    void AddSquadNoticeQueueData(const SquadNoticeQueueData& notice);
    SquadNoticeQueueData PopSquadNoticeQueueData();  // the oldest; None when there is none
    bool ExistSquadNoticeQueueData() const { return !m_notices.empty(); }
    void ClearSquadNoticeQueueData();

private:
    Index<ObjID> m_byHost{this, [](const SquadObj& squad) { return squad.HostID; }};
    std::deque<SquadNoticeQueueData> m_notices;
};

}  // namespace game
