/*
 * Decides which marches belong to each of the player's battle lists, and which are wars of his
 * guild. Each entry of kLists joins a side with a test; IsForUserBattle finds the entry and asks
 * both, and GetUserBattleList does so for all marches in the container. The guild's wars take
 * another path: ForEachInGuildBattleData goes through the marches by kind, IsGuildBattle keeps
 * those that are under way, and TellGuildBattle reports those that concern the player's guild.
 */
#include "model/field/BattleLists.h"

#include "core/content/GuildBuildingKind.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildRelations.h"

namespace game {
using March = FieldTaskObj;
using enum EnumFieldTaskState;

static bool IsMyIsle(const ObjID& id) {  // the player's base or an outpost, not a resource point
    const bool isIsle = id.Category() == EnumCategory::IsleUser || id.Category() == EnumCategory::IsleOutpost;
    return isIsle && Field::FieldObjectContainer().IsMyFieldObject(id);
}
// `wait` is the one waiting state that counts as war as well; the list of invaders passes its own.
static bool IsWar(const March& march, EnumFieldTaskState wait = WaitRally) {
    return march.IsGotoTarget() || march.Is(wait) || march.IsBattleState();
}
// Whether that side belongs to the player's guild. Counts only for rallies, and for marches against players.
static bool IsOfMyGuild(const March& march, const FieldTaskSide& side) {
    const EnumDescType type = march.GetTaskDescType();
    // An empty guild id must not match, or two players without a guild would count as members of
    // the same one.
    return (type == EnumDescType::Rally || type == EnumDescType::User) && !User::Instance().GuildID.IsEmpty() &&
           side.GuildID == User::Instance().GuildID;
}

static bool IsForAttackFromMe(const March& march) {
    if (march.FieldTaskKind() != EnumFieldTaskKind::Move || !IsWar(march) || IsOfMyGuild(march, march.Defender)) {
        return false;
    }
    // A rally counts whatever its target is, even a resource point, so this comes before the look
    // at the target.
    if (march.IsRallyType()) return true;
    const ObjID& target = march.DefenderID;
    switch (target.Category()) {
        case EnumCategory::GuildBuilding:
            return !Util::IsResourceBuilding(static_cast<EnumGuildBuildingKind>(target.KIND()));
        case EnumCategory::IsleResource:
            return false;
        case EnumCategory::Monster:
            // Of the monsters, only those that the table marks as empire count as a battle.
            return COMMON_MONSTER_INFO::Instance().IsEmpire(static_cast<std::int64_t>(target.KIND()));
        default:
            return true;
    }
}

// Defines which marches belong to a list: those on the given side for which `holds` returns true.
struct BattleList {
    UserBattle list;
    enum { ToMe, FromMe, ToGuild } side;
    bool (*holds)(const March& march);
};
// Searched by the value of `list`, so the order is free, but each UserBattle needs an entry:
// IsForUserBattle uses what it finds without a check.
static const BattleList kLists[] = {
    {UserBattle::RallyJoinToMe, BattleList::ToMe, [](const March& march) { return march.IsGotoRallyPointTarget(); }},
    {UserBattle::SupportToMe, BattleList::ToMe,
     [](const March& march) {
         // The player's own squads on their way to his bases aren't support from others.
         return march.OwnerID != User::ObjID() && march.FieldTaskKind() == EnumFieldTaskKind::SquadSupport &&
                march.IsGotoTarget();
     }},
    {UserBattle::ScoutToMe, BattleList::ToMe,
     [](const March& march) { return march.IsScout() && march.IsGotoTarget(); }},
    {UserBattle::AttackToMe, BattleList::ToMe,
     [](const March& march) {
         // Members of a rally are left out, so that it isn't listed once more for each of them.
         return march.FieldTaskKind() == EnumFieldTaskKind::Move && !march.IsRallyMember() && IsWar(march) &&
                !IsOfMyGuild(march, march.Attacker);
     }},
    {UserBattle::InvaderEvent, BattleList::ToMe,
     [](const March& march) { return march.IsInvaderEvent() && IsWar(march, InvaderWait); }},
    {UserBattle::ScoutFromMe, BattleList::FromMe,
     [](const March& march) { return march.IsScout() && march.IsGotoTarget(); }},
    {UserBattle::AttackFromMe, BattleList::FromMe, IsForAttackFromMe},
    {UserBattle::AttackToGuildBuilding, BattleList::ToGuild,
     [](const March& march) {
         return march.FieldTaskKind() == EnumFieldTaskKind::Move && !march.IsRallyMember() && IsWar(march);
     }},
};

static bool IsOnSide(const BattleList& list, const March& march) {
    const ObjID& target = march.DefenderID;
    switch (list.side) {
        case BattleList::ToMe:
            return IsMyIsle(target);
        case BattleList::FromMe:
            // Both must be his: the march itself and the base or outpost on its attacking side.
            return march.OwnerID == User::ObjID() && IsMyIsle(march.AttackerID);
        case BattleList::ToGuild:
            return !User::Instance().GuildID.IsEmpty() && target.Category() == EnumCategory::GuildBuilding &&
                   Util::IsHPBuilding(static_cast<EnumGuildBuildingKind>(target.KIND())) &&
                   GuildRelations::IsBuildingInField(target);
    }
    return false;
}

bool Util::IsForUserBattle(UserBattle list, const March& march) {
    // A march with all four coordinates at 0 is taken to have no places yet. A single 0 is fine:
    // from (0, 0) to (0, 7) passes.
    const bool hasPlaces = march.PosX || march.PosY || march.TargetPosX || march.TargetPosY;
    const auto* const rule = std::ranges::find(kLists, list, &BattleList::list);
    return hasPlaces && !march.Expired() && rule->holds(march) && IsOnSide(*rule, march);
}
FieldTaskContainer::Tasks Util::GetUserBattleList(UserBattle list) {
    return Field::FieldTaskContainer().FindAll([list](const March& march) { return IsForUserBattle(list, march); });
}

// The guild's wars

static bool IsGuildBattle(const March& march) {
    if (march.IsRallyMember()) return false;
    if (march.IsRallyLeader()) return IsWar(march);
    // Unlike a rally's leader, other marches don't count while they wait, except for invaders.
    return march.IsGotoTarget() || march.IsBattleState() || (march.IsInvaderEvent() && march.IsInvaderWait());
}
static void TellGuildBattle(const FieldTaskContainer::Task& march, const Util::GuildBattleCallback& callback) {
    const std::int64_t myGuild = User::GuildDBID();
    const std::int64_t attacker = march->Attacker.GuildID.Value1(), defender = march->Defender.GuildID.Value1();
    switch (march->GetTaskDescType()) {
        case EnumDescType::InvaderEvent:
            // Invaders have no attacking guild, so the guild is compared with the one in
            // InvaderInfo, and the callback gets 0.
            if (march->InvaderInfo.GuildID == User::Instance().GuildID) callback(0, march);
            break;
        case EnumDescType::Rally:
        case EnumDescType::User:
            // Passes the attacker even if the player's guild defends; by comparing it with his own
            // guild, the callback can tell which side he is on.
            if (attacker == myGuild || defender == myGuild) callback(attacker, march);
            break;
        default:
            break;
    }
}
void Util::ForEachInGuildBattleData(EnumFieldTaskKind kind, const GuildBattleCallback& callback) {
    if (User::Instance().GuildID.IsEmpty()) return;
    using enum EnumFieldTaskKind;
    for (const EnumFieldTaskKind each : {Move, EnumFieldTaskKind::InvaderEvent, City}) {
        // None lets all three kinds through, while a kind that isn't among them leads to no calls
        // at all.
        if (kind != EnumFieldTaskKind::None && kind != each) continue;
        for (const auto& march : Field::FieldTaskContainer().GetDataByKind(each)) {
            if (IsGuildBattle(*march)) TellGuildBattle(march, callback);
        }
    }
}

bool Util::IsNeedToShowOutpostLearn(const March& march) {
    const User& user = User::Instance();
    // Only for a single march from the main base, not from an outpost. An old state of None means
    // that it has had no other state before this one.
    if (march.OwnerID != User::ObjID() || !march.IsTaskKind_Battle() || march.IsRallyType() || !march.IsGotoTarget() ||
        march.OldFieldTaskState != EnumFieldTaskState::None || march.AttackerID != user.IsleObjID) {
        return false;
    }
    const engine::Vec2 way(march.TargetPosX - user.PosX, march.TargetPosY - user.PosY);
    // The cast drops the fraction: if the limit were 100, a way of (80, 61), about 100.6 long,
    // would not exceed it.
    return static_cast<int>(engine::length(way)) > COMMON_FIELD_BUILDING_INFO::OUTPOST_LEARN_TOOLTIP_CASTLE_DISTANCE;
}

}  // namespace game
