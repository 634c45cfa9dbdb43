/*
 * Keeps a march up to date from server messages and answers questions about its type, state and
 * relation to the player. The full message brings ids, times, path, squads and perhaps a
 * description; the simple one only what changes on the way; the dummy one sets up a walk home. The
 * kind comes from the march's constant id. Together with rally type and target it decides which
 * parts of a description are read, so those must be taken first. Full and simple messages save the
 * old state before taking the new one, for the checks on what has just changed.
 */
#include "model/field/FieldTaskObj.h"

#include "core/QDebug.h"
#include "core/content/GuildBuildingKind.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildRelations.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_DUMMY.h"
#include "net/proto/INFO_FIELD.h"
#include "world/field/SeamlessManager.h"

namespace game {

// Gives null for an empty list, so callers test the result or pass it through OrEmpty. The pointer
// refers to the list's own element and must not outlive the list.
template <class Record>
static const Record* First(const proto::List<Record>& list) {
    return list.empty() ? nullptr : &list[0];
}

// What the server sends

FieldBattleSquadInfo::FieldBattleSquadInfo(const proto::INFO_SQUAD& squad) : sqid(squad.GameObjID()) {
    if (const auto* const leader = First(squad.Heroes()))
        hero = static_cast<std::int32_t>(ObjID(leader->HeroID()).KIND());
    // The counts are added up, but category and kind are those of the last unit entry. Entries of
    // 300 and 200 units give a cnt of 500 with the kind of the second.
    for (const auto& unit : squad.Units()) {
        const auto content = static_cast<std::uint64_t>(unit.ContentID());
        category = ObjID::GetCategory(content);
        kind = static_cast<std::int32_t>(ObjID::GetKIND(content));
        cnt += unit.Count();
    }
    max = cnt;
}
bool FieldBattleSquadInfo::isTroop() const {
    return category == EnumCategory::Soldier || category == EnumCategory::Vehicle || category == EnumCategory::Aircraft;
}

void FieldTaskObj::SetData(const proto::INFO_FIELD_TASK& record) {
    Take(OwnerID, record.OwnerID());
    Take(AttackerID, record.AttackerID());
    Take(DefenderID, record.DefenderID());
    Take(RallyPointID, record.RallyPointID());
    Take(FinalTargetID, record.FinalTargetID());
    // Must come before the new state is taken, or IsChangedTo and the battle results would compare
    // the new state with itself.
    OldFieldTaskState = FieldTaskState;
    Take(FieldTaskRallyType, record.RallyType());
    Take(FieldTaskState, record.State());
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    // The message carries the whole list of speedups, so the old one is dropped; otherwise
    // AccelAmount would count them twice.
    AccelHistories.clear();
    for (const auto& speedup : record.AccelHistories()) {
        AccelHistories.push_back({speedup.AccelTime(), speedup.AccelValue()});
    }
    // Comes after the state is taken, because SetPaths logs the state when the path is missing.
    SetPaths(record.Path());
    const auto &begin = OrEmpty(record.PosBegin()), &target = OrEmpty(record.PosTarget());
    PosX = begin.X(), PosY = begin.Y();
    TargetPosX = target.X(), TargetPosY = target.Y();
    AttkSquads.clear();
    for (const auto& squad : record.AttackerSquads()) {
        // Squads of other categories are left out, so AttkSquads can be shorter than the message's
        // list, and MainHero comes from the first squad that was kept.
        if (const FieldBattleSquadInfo troop(squad); troop.isTroop()) AttkSquads.push_back(troop);
    }
    MainHero = AttkSquads.empty() ? 0 : AttkSquads[0].hero;
    Take(BattlePower, record.BattlePower());
    // A message without a description leaves the earlier one in place.
    if (const Nested<proto::INFO_FIELD_TASK_BASE_CLIENT> description(record.Description()); description) {
        SetDescription(*description);
    }
}

// Builds begin, cells, end. A path with the single cell (3, 4) gives three points, the middle one
// at (3.5, 4.5). Begin and end are used as sent, without the half cell. Without a path, Paths is
// left empty, which CalcProgressPos answers with its own marker position.
void FieldTaskObj::SetPaths(const proto::INFO_PATH* path) {
    Paths.clear();
    if (!path) {
        // The counter is shared by all marches, and the first 19 cases are logged.
        static int found = 0;  // each message repeats them, so only some are logged
        if (++found < 20) {
            QDebug::LogError("a march without its way: {0}, state {1}", MyObjID.ToString(),
                             static_cast<int>(FieldTaskState));
        }
        return;
    }
    const auto &begin = OrEmpty(path->PathBegin()), &end = OrEmpty(path->PathEnd());
    Paths.emplace_back(begin.X(), begin.Y());
    for (const auto& cell : path->Paths()) Paths.emplace_back(cell.X() + 0.5f, cell.Y() + 0.5f);  // cell centres
    Paths.emplace_back(end.X(), end.Y());
}

// Fills a new side each time, so nothing from an earlier message remains in it.
static FieldTaskSide TakenSide(const proto::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& record) {
    FieldTaskSide side;
    Take(side.Name, record.Name());
    Take(side.ObjectName, record.ObjectName());
    Take(side.GuildID, record.GuildID());
    Take(side.GuildNick, record.GuildNick());
    Take(side.GuildMark, record.GuildMark());
    Take(side.Level, record.Level());
    Take(side.ObjectLevel, record.ObjectLevel());
    Take(side.ImageID, record.ImageID());
    Take(side.BattlePower, record.BattlePower());
    Take(side.Rank, record.CommanderRank());
    Take(side.HomeServer, record.HomeServer());
    return side;
}

void FieldTaskObj::SetDescription(const proto::INFO_FIELD_TASK_BASE_CLIENT& description) {
    Take(TroopSkinKIND, description.TroopSkinKIND());
    RallyAutoStart = description.RallyAutoStart() != 0;
    Take(MySide, description.TeamSide());
    Take(WinSide, description.BattleResult());
    Take(IsleSkin, description.MoveIsleObjSkin());
    Take(IsleState, description.MoveIsleObjState());
    Take(EngageState, description.BattleEngageState());
    Attacker = TakenSide(OrEmpty(First(description.Attacker())));
    Defender = TakenSide(OrEmpty(First(description.Defender())));

    const auto& transport = OrEmpty(First(description.TransportInfo()));
    Take(TransportInfo.GuildID, transport.GuildID());
    Take(TransportInfo.Assets, transport.Assets());
    Take(TransportInfo.SupportAssetKind, transport.SupportAssetKIND());

    // Depends on DefenderID and FieldTaskRallyType, so both must already hold the new message's
    // values. The parts below that don't fit the type are not touched and keep what they held.
    const EnumDescType type = GetTaskDescType();
    if (const auto* const relay = First(description.RelayActionInfo());
        relay && (type == EnumDescType::User || type == EnumDescType::Monster)) {
        Take(RelayActionInfo.nCurRelayCount, relay->CurRelayCount());
        Take(RelayActionInfo.nMaxRelayCount, relay->MaxRelayAction());
    }
    if (type == EnumDescType::Resource) {
        const auto& resource = OrEmpty(First(description.ResourceInfo()));
        Take(ResourceInfo.eResourceType, resource.ResourceType());
        Take(ResourceInfo.ResourceAmount, resource.ResourceAmount());
    }
    if (type == EnumDescType::Rally) {
        const auto& rally = OrEmpty(First(description.RallyInfo()));
        Take(RallyInfo.LeaderID, rally.LeaderID());
        Take(RallyInfo.LeaderFieldTaskID, rally.LeaderFieldTaskID());
        Take(RallyInfo.SquadCount, rally.SquadCount());
        Take(RallyInfo.SquadCapacity, rally.SquadCapacity());
        Take(RallyInfo.MemberIds, rally.MemberIDs());
    }
    if (type == EnumDescType::InvaderEvent) {
        const auto& invader = OrEmpty(description.InvaderEvent());
        Take(InvaderInfo.GuildID, invader.GuildID());
        Take(InvaderInfo.InvaderKIND, invader.InvaderKIND());
        const auto* const row = COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetINVADER(InvaderInfo.InvaderKIND);
        // An invader kind without a table row counts as type 1, so IsSpecialType is false for it.
        InvaderInfo.InvaderType = row ? static_cast<std::uint16_t>(row->Type) : 1;
    }
}

// Path, positions, squads and description stay as the last full message left them.
void FieldTaskObj::SetData(const proto::INFO_FIELD_TASK_SIMPLE& record) {
    Take(AttackerID, record.AttackerID());
    Take(DefenderID, record.DefenderID());
    OldFieldTaskState = FieldTaskState;
    Take(FieldTaskRallyType, record.RallyType());
    Take(FieldTaskState, record.State());
    // Compared before BeginTime is overwritten. Speedups of the earlier leg would otherwise shift
    // the start of the new one and distort its progress.
    if (record.BeginTime() != BeginTime) AccelHistories.clear();  // another leg of the way
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    Take(EngageState, record.BattleEngageState());
}

void FieldTaskObj::SetData(const proto::INFO_DUMMY_FIELD_TASK& record) {
    IsDummyType = true;
    OwnerID = User::ObjID();
    DefenderID = User::Instance().IsleObjID;
    FieldTaskRallyType = EnumFieldTaskRally::Single;
    // In this state CalcProgressPos walks the path backwards, so the record's path has to lead
    // from home to the place the troop comes from.
    FieldTaskState = EnumFieldTaskState::ComebackHome;
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    SetPaths(record.Path());
    PosX = User::Instance().PosX, PosY = User::Instance().PosY;
    const auto& target = OrEmpty(record.TargetPos());
    TargetPosX = target.X(), TargetPosY = target.Y();
    BattlePower = 999999;
}

// Type and state

bool FieldTaskObj::Expired() const {
    return IsFinish() || Is(EnumFieldTaskState::None) || FieldTaskKind() == EnumFieldTaskKind::None;
}

static EnumDescType DescTypeOfTarget(const ObjID& target) {
    switch (target.Category()) {
        case EnumCategory::User:
        case EnumCategory::IsleUser:
        case EnumCategory::IsleOutpost:
            return EnumDescType::User;
        case EnumCategory::Monster:
            return EnumDescType::Monster;
        case EnumCategory::IsleResource:
            return EnumDescType::Resource;
        case EnumCategory::GuildBuilding:
            // Guild buildings fall into two groups: those that yield resources are described like
            // a resource place, the others like a player's base.
            return Util::IsResourceBuilding(static_cast<EnumGuildBuildingKind>(target.KIND())) ? EnumDescType::Resource
                                                                                               : EnumDescType::User;
        default:
            return EnumDescType::None;
    }
}
// The kind is looked at first, then the rally type, and the target only at the end. A rally
// against a monster is therefore Rally and not Monster, and a scout is User whatever its target.
EnumDescType FieldTaskObj::GetTaskDescType() const {
    switch (FieldTaskKind()) {
        case EnumFieldTaskKind::None:
        case EnumFieldTaskKind::Usual:
            return EnumDescType::None;
        case EnumFieldTaskKind::Scout:
        case EnumFieldTaskKind::Transport:
            return EnumDescType::User;
        case EnumFieldTaskKind::InvaderEvent:
            return EnumDescType::InvaderEvent;
        default:
            return IsRallyType() ? EnumDescType::Rally : DescTypeOfTarget(DefenderID);
    }
}

// Accepts Rally as well as Monster, since a rally against a monster has the type Rally; the
// target's category then rules out rallies against anything else. Name is a view of the row's
// text, not a copy.
FieldTaskMonsterInfo FieldTaskObj::MonsterInfo() const {
    const EnumDescType type = GetTaskDescType();
    if (DefenderID.Category() != EnumCategory::Monster ||
        (type != EnumDescType::Monster && type != EnumDescType::Rally)) {
        return {};
    }
    const auto* const row = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(DefenderID.KIND()));
    if (!row) return {};
    return {.Name = row->Name,
            .Level = static_cast<std::int32_t>(row->Level),
            .IsEngageable = static_cast<EnumMonsterType>(row->Type) == EnumMonsterType::Elite,
            .MonsterKillGrade = User::FirstContentsContainer().GetGrade(DefenderID.ContentID())};
}

bool FieldTaskObj::IsTaskKind_Battle() const {
    return FieldTaskKind() == EnumFieldTaskKind::Move || FieldTaskKind() == EnumFieldTaskKind::City;
}
bool FieldTaskObj::IsUseTroopSkin() const {
    return TroopSkinKIND != 0 && TroopSkinKIND != COMMON_CUSTOMIZING_INFO::DEFAULT_TROOPSKIN_KIND;
}
bool FieldTaskObj::IsValid() const {
    return !MyObjID.IsEmpty() && !OwnerID.IsEmpty() && !AttackerID.IsEmpty() && !DefenderID.IsEmpty();
}
// Relies on the order of the enum: a state placed between these two counts as battle, with both
// ends included.
bool FieldTaskObj::IsBattle(EnumFieldTaskState state) {
    return EnumFieldTaskState::ReadyBattle <= state && state <= EnumFieldTaskState::BattleThreadWait;
}
// Also a range in the enum's order. A rally leader who is waiting for members has not reached the
// target yet, so that state is excluded for him.
bool FieldTaskObj::IsArrivedAtTarget() const {
    return EnumFieldTaskState::DoAction <= FieldTaskState && FieldTaskState <= EnumFieldTaskState::DeploySquard &&
           !(IsRallyLeader() && IsRallyWait());
}

// Relation to the player

TeamSide FieldTaskObj::MyTeamSide() const {
    const ObjID& myGuild = User::Instance().GuildID;
    const auto isMine = [&](const ObjID& object, const FieldTaskSide& side) {
        // The check for an empty guild matters: a player without a guild would otherwise match
        // each side that has none either.
        return (!myGuild.IsEmpty() && side.GuildID.DatabaseID() == myGuild.DatabaseID()) ||
               object.Value1() == User::UserID();
    };
    // The attacker is tested first, so a march between two members of the player's guild counts as
    // the attacker's side.
    if (isMine(AttackerID, Attacker)) return TeamSide::TEAM_SIDE_ATTACKER;
    return isMine(DefenderID, Defender) ? TeamSide::TEAM_SIDE_DEFENDER : TeamSide::TEAM_SIDE_NEUTRAL;
}
bool FieldTaskObj::IsAllyRally() const {
    return IsRallyType() && !Attacker.GuildID.IsEmpty() && Attacker.GuildID == User::Instance().GuildID;
}
// Only invader marches can be hidden, and only while the table's setting is 1. A player without a
// guild then sees none of them.
bool FieldTaskObj::IsCreateWorldObject() const {
    if (!IsInvaderEvent() || COMMON_GUILD_INVADER_EVENT_INFO::HIDE_OTHER_GUILD_INVADER_TROOP != 1) return true;
    return !User::Instance().GuildID.IsEmpty() && InvaderInfo.GuildID == User::Instance().GuildID;
}
bool FieldTaskObj::IsExceptTarget_OutOfSight() const {
    // An alarm tells the player of marches against him.
    const bool isAgainstPlayer = !IsCombackHome() && Field::FieldObjectContainer().IsMyFieldObject(DefenderID);
    if (OwnerID == User::ObjID() || isAgainstPlayer) return true;
    const bool hasGuild = !User::Instance().GuildID.IsEmpty();
    if (hasGuild && GuildRelations::IsMember(OwnerID.DatabaseID())) return true;
    // Marches against a guild building are kept only if the building has hit points and is one of
    // those the guild has in the field.
    if (hasGuild && DefenderID.Category() == EnumCategory::GuildBuilding &&
        Util::IsHPBuilding(static_cast<EnumGuildBuildingKind>(DefenderID.KIND())) &&
        GuildRelations::IsBuildingInField(DefenderID)) {
        return true;
    }
    return !IsFinish() && !SeamlessManager::ShowsModels();  // marches stay while the map shows only icons
}

}  // namespace game
