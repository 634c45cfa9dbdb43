// The marches and rallies on the field map: who is on the way, where to, and until when.
//     for (const auto& march : Field::FieldTaskContainer().GetDataByTargetID(city)) ...
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"
#include "model/field/FieldTaskObj.h"

namespace game {

struct DATA_BASE_INFO_FIELDTASK {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_FIELDTASK;
    void AddTask(const Ptr<const FieldTaskObj>& march, bool removed);

    HashMap<ObjID, bool> dicChanged;  // true: removed
    HashMap<ObjID, Ptr<const FieldTaskObj>> dicChangedData, dicChangedDataByDefenderID;
};
struct DATA_BASE_INFO_FIELDTASK_MINE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_FIELDTASK_MINE;
    ObjID fieldTaskID;
};
struct DATA_BASE_INFO_FIELDTASK_AFFECT_ME {  // a march of the player, or one that targets him
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_FIELDTASK_AFFECT_ME;
    ObjID fieldTaskID;
    bool attackedMe = false;
};

class FieldTaskContainer final : public TBaseObjContainer<FieldTaskContainer, FieldTaskObj, DATA_BASE_INFO_FIELDTASK> {
public:
    using Task = Ptr<const FieldTaskObj>;
    using Tasks = std::vector<Task>;
    using Wanted = std::function<bool(const FieldTaskObj&)>;

    static ObjID ExportObjID(const proto::INFO_FIELD_TASK& record);  // empty: the record isn't a march
    static ObjID ExportObjID(const proto::INFO_FIELD_TASK_SIMPLE& record);

    Tasks GetDataByOwnerID(const ObjID& ownerID) const { return Held(m_byOwner->GetValues(ownerID)); }
    Tasks GetDataByAttackerID(const ObjID& attackerID) const { return Held(m_byAttacker->GetValues(attackerID)); }
    Tasks GetDataByTargetID(const ObjID& targetID) const { return Held(m_byDefender->GetValues(targetID)); }
    Tasks GetDataByTargetID(const ObjID& targetID, EnumFieldTaskState state) const;
    Tasks GetDataByTargetID(const ObjID& targetID, EnumFieldTaskKind kind, EnumFieldTaskState state) const;
    Tasks GetDataByTargetID(std::uint64_t databaseID) const { return Held(m_byDefenderDBID->GetValues(databaseID)); }
    Tasks GetDataByKind(EnumFieldTaskKind kind) const { return Held(m_byKind->GetValues(kind)); }
    Task GetDataByDBID(std::uint64_t databaseID) const { return GetData(m_byDBID.First(databaseID)); }
    Tasks GetDataByRallyLeaderTaskID(const ObjID& id) const { return Held(m_byRallyLeader->GetValues(id)); }

    // The player's own
    Tasks GetMyData() const;
    Task GetMyData(const ObjID& taskID) const;
    Task GetDataByDefenderTargetID(const ObjID& targetID) const;  // the last one if there are several
    Tasks GetMyDataByDefenderTargetContentID(std::uint64_t contentID) const;

    // Rallies. An active one isn't on its way home.
    Task GetLeaderRallyByOwnerID(const ObjID& ownerID) const;
    Task GetLeaderRallyByAttackerID(const ObjID& attackerID) const;
    Task GetActiveLeaderRallyByOwnerID(const ObjID& ownerID) const;
    Task GetActiveLeaderRallyByAttackerID(const ObjID& attackerID) const;
    Tasks GetMemberDataByRallyLeaderID(const ObjID& memberID, const ObjID& leaderTaskID) const;
    bool IsJoinStateRallyMember(const ObjID& ownerID, const ObjID& leaderTaskID) const;  // is with the rally now
    int GetRallyMemberCount(const ObjID& leaderTaskID) const;  // only members who have arrived
    Tasks GetTaskList_CityRally(const ObjID& cityID) const;    // rally leaders who wait in the city

    // The place of a troop, or of its rally, in the queue to fight its target; the first is 1.
    std::optional<int> GetReadyBattleNumber(const ObjID& taskID, bool checkRallyLeader) const;

private:
    Tasks Held(const Index<ObjID>::IDs& ids) const;
    static Tasks Filter(Tasks tasks, const Wanted& wanted);
    static Task First(const Tasks& tasks, const Wanted& wanted);
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<FieldTaskObj>& task,
                           DATA_BASE_INFO_FIELDTASK* event) override;

    Index<ObjID> m_byOwner{this, [](const FieldTaskObj& task) { return task.OwnerID; }};
    Index<ObjID> m_byAttacker{this, [](const FieldTaskObj& task) { return task.AttackerID; }};
    Index<ObjID> m_byDefender{this, [](const FieldTaskObj& task) { return task.DefenderID; }};
    Index<std::uint64_t> m_byDefenderDBID{this, [](const FieldTaskObj& task) { return task.DefenderID.DatabaseID(); }};
    Index<EnumFieldTaskKind> m_byKind{this, [](const FieldTaskObj& task) { return task.FieldTaskKind(); }};
    Index<std::uint64_t> m_byDBID{this, [](const FieldTaskObj& task) { return task.MyObjID.DatabaseID(); }};
    Index<std::optional<ObjID>> m_byRallyLeader{
        this, [](const FieldTaskObj& task) {
            return task.IsRallyType() ? std::optional(task.RallyInfo.LeaderFieldTaskID) : std::nullopt;
        }};
};

}  // namespace game
