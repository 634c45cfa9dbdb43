/*
 * Writes the letters that tell a player how a scouting trip, an attack or a raid on his own base
 * went. ReportOf has Look gather name, level, garrison and defender of the target, then lets
 * Scouted or Fought write the report; ReportOfDefence builds its two sides itself. Both kinds of
 * battle end in Told, which works out the losses from the power of the sides and turns the result
 * into bytes. Who has won is settled beforehand: it comes in with the Marcher, and nothing here
 * decides it.
 */
#include "peer/mail/FieldReports.h"

#include <string_view>

#include "core/Enums.h"
#include "net/answer/INFO_BATTLE.h"
#include "net/answer/INFO_SCOUT.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/battles/SampleBattle.h"
#include "peer/player/Power.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

static constexpr auto kSoldier = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, 1));
// Told compares these with the winner's number, and they also go into the report as TeamSide and
// WinSide.
static constexpr int kAttackers = 1, kDefenders = 2;  // sides of a fight

// Null for anything but a monster. The category is tested first because a kind by itself doesn't
// tell it: a city of the same kind would find a monster's row.
const SampleRow* MonsterRow(const ObjID& monster) {
    if (monster.Category() != EnumCategory::Monster) return {};
    return SampleRowOf("COMMON_MONSTER_INFO", "[TABLE]", {{"KIND", static_cast<std::int64_t>(monster.KIND())}});
}
// Gives the kind of the first reward, and 0 if there is no such monster or it has no rewards.
std::int64_t RewardsOf(const ObjID& monster) {
    const auto row = MonsterRow(monster);
    const auto rewards = row ? row->Things("Rewards") : std::vector<ObjID>();
    return rewards.empty() ? 0 : static_cast<std::int64_t>(rewards[0].KIND());
}
// A monster's power comes from its battle map, with one soldier for every ten points: 2,505 points
// make 250 soldiers. Without a map both are 0. Other targets have fixed numbers, chosen by
// category.
Garrison GarrisonOf(const ObjID& target) {
    if (const auto monster = MonsterRow(target)) {
        const auto map = SampleRowOf("COMMON_BATTLE_MAP_INFO", "[TABLE]", {{"KIND", monster->Number("BattleMapKind")}});
        const std::int64_t power = map ? map->Number("PredictionPoint") : 0;
        return {static_cast<int>(power / 10), power};
    }
    switch (target.Category()) {  // number of soldiers, and their power with a hero
        case EnumCategory::IsleUser:
            return {100, 1'580};
        case EnumCategory::IsleOutpost:
            return {10, 600};
        case EnumCategory::City:
            return {130, 1'980};
        case EnumCategory::CityTower:
            return {60, 1'180};
        default:
            return {};
    }
}
// A troop of one hero and plain soldiers. The ids carry the person's id, which tells the troops of
// different people apart.
answer::INFO_SQUAD TroopOf(const Person& person, int soldiers) {
    return {
        .GameObjID = ObjID(EnumCategory::Squad, 0, person.id),
        .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, person.hero, person.id), .LV = person.level, .AwakenLV = 1}},
        .Units = {{.ContentID = kSoldier, .Count = soldiers}}};
}
static std::string FateOf(int fallen, int dead, int damaged = 0) {
    return R"({"PreDeadUnit":)" + std::to_string(fallen) + R"(,"DeadUnit":)" + std::to_string(dead) +
           R"(,"InjuryUnit":)" + std::to_string(damaged) + "}";
}
// Units that are repaired count as damaged instead of dead. With 100 out and 5 lost, soldiers get
// PreDeadUnit 100, DeadUnit 5, InjuryUnit 0; a repaired kind gets 100, 0, 5.
std::string FateOf(const answer::INFO_UNIT& unit, int out, int lost) {
    return Barrack::IsRepaired(ObjID(unit.ContentID)) ? FateOf(out, 0, lost) : FateOf(out, lost);
}
struct Seen {
    std::string name;
    int level = 0;
    Garrison garrison;
    EnumMail scouted{};  // none: it can't be scouted
    // The neighbour, unless Look names somebody else, as it does for cities. Being a reference, it
    // needs a Person that outlives this struct.
    const Person& defender = KnownPerson(kNeighbour);
};
// Gathers what the letters need to know about a target, and gives nothing for one that they can't
// describe. For bases and outposts it also sets the type of the scouting letter; monsters and
// cities leave that empty, and ReportOf takes this to mean that there is no such letter.
static std::optional<Seen> Look(const answer::INFO_SIMPLE_GAMEOBJECT& target) {
    const Person& neighbour = KnownPerson(kNeighbour);
    const Garrison garrison = GarrisonOf(target.GameObjID);
    if (const auto* const base = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_USER>(&target.Description)) {
        return Seen{std::string(neighbour.name), int{base->LV}, garrison, EnumMail::ScoutUser};
    }
    if (const auto* const outpost = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_OUTPOST>(&target.Description)) {
        return Seen{neighbour.Outpost(), int{outpost->LV}, garrison, EnumMail::ScoutOutpost};
    }
    if (const auto monster = MonsterRow(target.GameObjID)) {
        return Seen{monster->cells.at("Name"), static_cast<int>(monster->Number("Level")), garrison};
    }
    const auto* const city = std::get_if<answer::INFO_SIMPLE_DESC_CITY>(&target.Description);
    const auto row =
        SampleRowOf("COMMON_SIEGE_INFO", "[TABLE]", {{"KIND", static_cast<std::int64_t>(target.GameObjID.KIND())}});
    // A target that isn't a city asks for guild 0, and the condition below then turns it away. A
    // city needs a guild with members, because the first of them is shown as its defender.
    const auto holders = MembersOf(city ? static_cast<int>(std::int64_t{city->GuildID}) : 0);
    if (city && city->GuildID != 0 && row && !holders.empty()) {
        const Person& master = KnownPerson(holders[0].id);
        return Seen{row->cells.at("NameKey"), 1, garrison, {}, master};
    }
    return {};
}
static std::uint64_t HeroOf(const Person& person) {
    return ObjID::MakeContentID(EnumCategory::Hero, static_cast<std::uint64_t>(person.hero));
}

// Shows the garrison as a single squad with the defender's hero. The iron is the same kPlunder
// that ReportOf hands out for a victory, so the scout's promise and the loot agree.
static std::vector<std::uint8_t> Scouted(const answer::INFO_SIMPLE_GAMEOBJECT& target, const Seen& seen) {
    const answer::INFO_SCOUT_RESULT_SQUAD_DATA squad{
        .HeroData = {{.ContentID = static_cast<std::int64_t>(HeroOf(seen.defender)), .LV = seen.level, .AwakenLV = 1}},
        .UnitData = {{.ContentID = kSoldier, .Level = 1, .Count = seen.garrison.soldiers}}};
    return ToBytes(answer::INFO_SCOUT_RESULT_DATA{
        .Result = answer::INFO_SCOUT_RESULT_TROOP_DATA{
            .ScoutTarget = answer::INFO_SCOUT_MEMBER_DATA{.GameObjID = target.GameObjID,
                                                          .Level = seen.level,
                                                          .Name = seen.name,
                                                          .BattlePower = seen.garrison.power,
                                                          .Squads = {squad}},
            .PosX = int{target.PosX},
            .PosY = int{target.PosY},
            .Plunders = {{.ResourceType = static_cast<std::int64_t>(EnumResourcePoint::Iron), .Amount = kPlunder}},
            .FieldObjID = target.GameObjID}});
}

static answer::INFO_BATTLE_MEMBER Fighter(EnumCategory category, std::int64_t id, std::string_view name, int level,
                                          std::vector<answer::INFO_SQUAD> squads) {
    return {.MemberID = ObjID(category, 0, id),
            .UserInfo = answer::INFO_USER{.UserID = id, .Name = name, .LV = level, .CastleLV = level},
            .Squads = std::move(squads)};
}
// All soldiers of the losing side are out of the fight, and the more of the winner's, the closer it was. They recover,
// except for those that a defeat costs.
static void CountFallen(answer::INFO_BATTLE_MEMBER& member, bool hasWon, double lostByWinner) {
    std::vector<answer::INFO_UNIT> dead;
    for (auto& squad : member.Squads) {
        for (auto& unit : squad.Units) {
            // If the winner loses a share of 0.25, a unit of 100 has 25 out and 75 left, rounded
            // down to whole soldiers. On the losing side all 100 are out and the count ends at 0.
            const int out = hasWon ? static_cast<int>(unit.Count * lostByWinner) : int{unit.Count};
            const int lost = hasWon ? 0 : Fallen(unit.Count);
            // Must come before the count is lowered, as must the two numbers above, which are
            // taken from the full unit.
            unit.Properties = FateOf(unit, out, lost);
            unit.Count = unit.Count - out;
            dead.push_back({.ContentID = unit.ContentID, .Count = lost});
        }
    }
    // Counts just the units lost for good, so it is smaller than the power of those that were out.
    // The winner's entries have a count of 0.
    member.LossBattlePower = Power({.commanderLevel = 0, .reserve = dead}).All();
}
struct Side {  // one side of a fight
    answer::INFO_BATTLE_LEADER leader;
    // Worked out when the side is built. It can't be derived later from the members, since
    // CountFallen lowers their units.
    std::int64_t power = 0;
    std::vector<answer::INFO_BATTLE_MEMBER> members;
};
static answer::INFO_BATTLE_LEADER Leader(const ObjID& id, int level, std::string_view name, int x, int y) {
    return {.GameObjID = id, .Level = level, .Name = name, .posX = x, .posY = y};
}
// Takes the squads by value in order to add the ally's without changing the march. With an
// armoury, the player's own equipment of the troops is counted; without one, the plain power is
// used.
static std::int64_t PowerOf(std::vector<answer::INFO_SQUAD> squads, const Marcher& player) {
    if (player.ally) squads.push_back(TroopOf(*player.ally, kSoldiersOfAlly));
    return player.armoury ? SoldiersPower(squads, *player.armoury) : TroopPower(squads);
}
static Side PlayersSide(answer::INFO_BATTLE_LEADER leader, std::int64_t me,
                        const std::vector<answer::INFO_SQUAD>& squads, const Marcher& player) {
    Side side{std::move(leader),
              PowerOf(squads, player),
              {Fighter(EnumCategory::User, me, player.name, player.castleLevel, squads)}};
    // The player is the first member, and the buffs are his. The ally must be added after him.
    side.members[0].BuffReports = player.buffs;
    if (player.ally) {
        side.members.push_back(Fighter(EnumCategory::User, player.ally->id, player.ally->name, player.ally->level,
                                       {TroopOf(*player.ally, kSoldiersOfAlly)}));
    }
    return side;
}
static std::vector<std::uint8_t> Told(const answer::INFO_FIELD_TASK& march, Side attackers, Side defenders,
                                      int winner) {
    // One share for the whole fight, taken from the power of both sides before the losses are
    // counted.
    const double lost = LostByWinner(attackers.power, defenders.power);
    // The pointers lead to this function's own copies, so the losses end up in the report while
    // the caller's squads stay whole.
    for (const auto& [number, side] : {std::pair(kAttackers, &attackers), std::pair(kDefenders, &defenders)}) {
        for (auto& member : side->members) {
            member.TeamSide = number;
            CountFallen(member, number == winner, lost);
        }
    }
    return ToBytes(answer::INFO_BATTLE_DESC{.FieldTaskOwnerID = march.OwnerID,
                                            .WinSide = winner,
                                            .AttackerLeader = attackers.leader,
                                            .DefenderLeader = defenders.leader,
                                            .Attacker = attackers.members,
                                            .Defender = defenders.members,
                                            .IsRally = attackers.members.size() > 1});
}
static std::vector<std::uint8_t> Fought(const answer::INFO_FIELD_TASK& march,
                                        const answer::INFO_SIMPLE_GAMEOBJECT& target, const Seen& seen,
                                        const Marcher& player) {
    const auto me = static_cast<std::int64_t>(march.OwnerID.DatabaseID());
    Side attackers = PlayersSide(
        Leader(march.AttackerID, player.castleLevel, player.name, march.PosBegin.Get()->X, march.PosBegin.Get()->Y), me,
        march.AttackerSquads, player);
    // The power comes from the garrison rather than from the squad built below, so that the report
    // agrees with what a scout was told.
    Side defenders{Leader(target.GameObjID, seen.level, seen.name, target.PosX, target.PosY), seen.garrison.power, {}};
    const answer::INFO_UNIT soldiers{.ContentID = kSoldier, .Count = seen.garrison.soldiers};
    if (target.GameObjID.Category() == EnumCategory::Monster) {  // a monster is told as a user with its content id
        defenders.members = {
            {.MemberID = ObjID(EnumCategory::User, 1),
             .UserInfo = answer::INFO_USER{.UserID = static_cast<std::int64_t>(target.GameObjID.ContentID()),
                                           .LV = seen.level,
                                           .CastleLV = seen.level},
             .Squads = {{.Units = {soldiers}}}}};
    } else {
        // For a city, Look gives the city's name and a level of 1, neither of which suits a
        // person. The defender's own are used instead.
        const bool isCity = target.GameObjID.Category() == EnumCategory::City;  // shows its defender's name
        defenders.members = {
            Fighter(EnumCategory::IsleUser, seen.defender.id, isCity ? seen.defender.name : seen.name,
                    isCity ? seen.defender.level : seen.level,
                    {{.Heroes = {{.HeroID = ObjID(HeroOf(seen.defender)), .LV = seen.level}}, .Units = {soldiers}}})};
    }
    return Told(march, std::move(attackers), std::move(defenders), player.hasLost ? kDefenders : kAttackers);
}

// Gives no letter if Look doesn't know the target, if the target can't be scouted, or after a won
// hunt. Scouting is tested first, because its report doesn't depend on a fight; then come defeats,
// and the last branches are victories.
std::optional<Letter> ReportOf(const answer::INFO_FIELD_TASK& march, const answer::INFO_SIMPLE_GAMEOBJECT& target,
                               const Marcher& player) {
    const auto seen = Look(target);
    if (!seen) return {};
    Letter letter{
        .category = EnumMailCategory::Report, .subtitle = seen->name, .level = seen->level, .isLost = player.hasLost};
    if (march.GameObjID.KIND() == static_cast<std::uint64_t>(EnumFieldTaskKind::Scout)) {
        if (seen->scouted == EnumMail()) return {};
        letter.type = seen->scouted;
        letter.title = "MAIL_SCOUTED";
        letter.report = Scouted(target, *seen);
    } else if (player.hasLost) {
        const EnumCategory there = target.GameObjID.Category();
        // After a defeat, bases and outposts share one type. The category alone decides here,
        // unlike in a victory, where the title also tells an outpost from a base.
        letter.type = there == EnumCategory::City      ? EnumMail::BattleCity
                      : there == EnumCategory::Monster ? EnumMail::BattleEmpire
                                                       : EnumMail::BattleUser;
        letter.title = "MAIL_LOST";
        if (there == EnumCategory::City) letter.level = static_cast<int>(target.GameObjID.KIND());
        letter.report = Fought(march, target, *seen, player);
    } else if (target.GameObjID.Category() == EnumCategory::Monster) {
        return {};  // the class Reports tells of won hunts
    } else if (target.GameObjID.Category() == EnumCategory::City) {
        letter.type = EnumMail::BattleCity;
        letter.title = "MAIL_WON_CITY";
        letter.level = static_cast<int>(target.GameObjID.KIND());  // for a city, the level tells which one it is
        letter.report = Fought(march, target, *seen, player);
    } else {
        letter.type = EnumMail::BattleUser;
        // Look sets this value for outposts alone, so it tells them from bases without another
        // look at the description.
        const bool isOutpost = seen->scouted == EnumMail::ScoutOutpost;  // outposts can't be taken over
        letter.title = isOutpost ? "MAIL_WON_OUTPOST" : "MAIL_WON";
        // A victory may bring nothing. The letter then has no plunder, but still a report and a
        // replay.
        if (!player.isForNothing) letter.plunder = {ObjID(EnumCategory::Resource, EnumResourcePoint::Iron, kPlunder)};
        letter.report = Fought(march, target, *seen, player);
        // Packs the attacker, his power and the kind of place into one number. The power is found
        // as in PlayersSide, with the ally included, so both show the same strength. Only fights
        // for bases and outposts get a replay here.
        letter.replay =
            ShownFight{march.OwnerID.DatabaseID(), static_cast<std::uint64_t>(PowerOf(march.AttackerSquads, player)),
                       isOutpost ? ShownFight::kOutpost : ShownFight::kBase}
                .Number();
    }
    return letter;
}

// The mirror image of ReportOf: the march belongs to the enemy, and the player is its target. His
// side is therefore built as the defenders, with his buffs and his ally, while the raiders have
// just the squads of their march. The iron is what the raid changed: below zero for a loss.
Letter ReportOfDefence(const answer::INFO_FIELD_TASK& march, const std::vector<answer::INFO_SQUAD>& defenders,
                       const Marcher& player, std::int64_t iron) {
    const Person& enemy = KnownPerson(static_cast<std::int64_t>(march.OwnerID.DatabaseID()));
    const auto me = static_cast<std::int64_t>(march.DefenderID.DatabaseID());
    const Side raiders{
        Leader(march.AttackerID, enemy.level, enemy.name, march.PosBegin.Get()->X, march.PosBegin.Get()->Y),
        TroopPower(march.AttackerSquads),
        {Fighter(EnumCategory::User, enemy.id, enemy.name, enemy.level, march.AttackerSquads)}};
    const Side home = PlayersSide(
        Leader(march.DefenderID, player.castleLevel, player.name, march.PosTarget.Get()->X, march.PosTarget.Get()->Y),
        me, defenders, player);
    Letter letter{.category = EnumMailCategory::Report,
                  .type = EnumMail::BattleUser,
                  .title = player.hasLost ? "MAIL_RAIDED" : "MAIL_HELD",
                  .subtitle = std::string(enemy.name),
                  .level = enemy.level,
                  .report = Told(march, raiders, home, player.hasLost ? kAttackers : kDefenders),
                  .isLost = player.hasLost,
                  .staysLong = true};
    if (player.hasLost) {
        int fallen = 0;
        for (const auto& squad : defenders) {
            for (const auto& unit : squad.Units)
                fallen += Barrack::IsRepaired(ObjID(unit.ContentID)) ? 0 : Fallen(unit.Count);
        }
        // With nothing taken, another text is used. Otherwise the sign is turned for the reader:
        // an iron of -400 is written as 400.
        letter.contents = iron == 0 ? "MAIL_RAIDED_POOR" : "MAIL_RAIDED_TEXT";
        letter.names = {std::string(enemy.name), std::to_string(fallen), std::to_string(-iron)};
    } else {
        // After a successful defence the iron is a gain, so it is passed on as it is, without
        // turning the sign.
        letter.plunder = {ObjID(EnumCategory::Resource, EnumResourcePoint::Iron, iron)};
    }
    return letter;
}

}  // namespace peer
