#include "peer/battles/SampleBattle.h"

#include <utility>

#include "core/system/Gzip.h"
#include "core/text/Number.h"
#include "net/answer/INFO_COMBAT.h"
#include "net/request/BT_BATTLE.h"
#include "peer/People.h"
#include "peer/mail/FieldReports.h"
#include "peer/player/Power.h"

namespace peer {

using namespace game;
using namespace game::request;

static constexpr std::uint64_t kOtherSquads = 10;  // the number of the first one

ObjID SampleBattle::CombatOf(EnumBattle type, int subKind) {
    return ObjID(ObjID::MakeContentID(EnumCategory::Combat, type, subKind, kMap), 1);
}

static INFO_SQUAD_UNIT_DATA Fighter(const ObjID& unit, std::int64_t health, double strength) {
    return {.UnitID = unit,
            .Level = 1,
            .StatusData = INFO_UNIT_STATUS_DATA{
                .DamageScale = static_cast<float>(strength - 1), .MaxHealth = health, .UnitCount = 10}};
}
static INFO_COMBAT_TROOP_DATA Troop(const ObjID& team, const ObjID& user, std::vector<INFO_COMBAT_SQUAD_DATA> squads) {
    squads[0].IsLeader = true;
    return {.TeamID = team, .UserID = user, .SquardData = std::move(squads)};
}
void SampleBattle::CostWinner(double part) {
    // With a hero the fight is half as long, so that each shot of the enemy has to cost twice as much. A hopeless fight
    // takes the enemy eleven shots instead of five, until the soldiers and the hero have fallen.
    lostByWinner = part * (hero.IsEmpty() ? 1 : isHopeless ? 5.0 / 11 : 2);
}
INFO_COMBAT_BATTLE_DATA SampleBattle::Data(const ObjID& combat) const {
    std::vector<Led> all{{hero, soldier}};
    all.insert(all.end(), others.begin(), others.end());
    // The side that loses falls after five shots. In a fair fight the defenders shoot four times until then, each time
    // for a twentieth of the health. With more squads the fight takes as long and costs as much: each squad does its
    // share of the damage, and the enemy's shots are stronger, since he has to shoot at all of them.
    const auto count = static_cast<double>(all.size());
    const double weak = lostByWinner / count, fair = 5 * lostByWinner * count, strong = 4 * count;
    std::vector<INFO_COMBAT_SQUAD_DATA> squads;
    for (const Led& led : all) {
        const ObjID id = squads.empty() ? squad : ObjID(EnumCategory::Squad, 1, kOtherSquads + squads.size());
        auto& fighters = squads.emplace_back(INFO_COMBAT_SQUAD_DATA{.SquardID = id}).EngagedUnits;
        fighters.push_back(Fighter(led.soldier, health, isHopeless ? weak : (1 + damageScale) / count));
        constexpr int kHeroLevel = 3;  // a level that the sample tables have
        if (led.hero.IsEmpty()) continue;
        fighters.push_back({.UnitID = led.hero,
                            .Level = kHeroLevel,
                            .GradeLevel = 1,  // the grade that gives the hero his skill
                            .StatusData = INFO_UNIT_STATUS_DATA{
                                .DamageScale = static_cast<float>((isHopeless ? weak : 1 / count) - 1)}});
    }
    return {.BattleEngineVersion = kEngineVersion,
            .BattleMapFileVersion = kMapVersion,
            .FieldWorkerID = march,
            .CombatID = combat,
            .StoryID = monster,
            .Attacker = {Troop(attackers, player, std::move(squads))},
            .Defender = {Troop(
                defenders, monster,
                {{.SquardID = monsters, .EngagedUnits = {Fighter(enemy, kHealth, isHopeless ? strong : fair)}}})}};
}

std::vector<std::uint8_t> EnterData(const INFO_COMBAT_BATTLE_DATA& battle) {
    return ToBytes(BT_BATTLE_ENTER_DATA{.InitData = ToBytes(BT_BATTLE_INIT_DATA{battle}),
                                        .QDTData = ToBytes(BT_BATTLE_QDT_DATA{INFO_COMBAT_QDT_DATA()})});
}

static answer::INFO_COMBAT_TEAM_BASE_DATA Team(int side, const ObjID& user, std::string_view name, int level,
                                               std::int64_t power, std::int64_t powerLeft) {
    const answer::INFO_COMBAT_MEMBER_BASE_DATA member{
        .MemberID = user, .Name = name, .Level = level, .BeforeBattlePower = power, .AfterBattlePower = powerLeft};
    return {.TeamSide = side, .LeaderData = member, .MemberData = {member}};
}

static constexpr std::uint64_t kMostPower = 10'000'000, kOpponents = 8, kHeroes = 32, kTroops = 8;
static constexpr std::uint64_t kLost = std::uint64_t{1} << 62;                           // above all player ids
static constexpr auto kFirstTroops = static_cast<std::uint64_t>(EnumCategory::Soldier);  // vehicles and aircraft follow
std::uint64_t ShownFight::Number() const {
    std::uint64_t number = player * kMostPower + std::min(power, kMostPower - 1);
    number = number * kHeroes + hero;
    number = number * kTroops + static_cast<std::uint64_t>(troops.Category()) - kFirstTroops;
    number = number * kTroops + troops.KIND();
    return number * kOpponents + opponent + (isLost ? kLost : 0);
}
ShownFight ShownFight::Of(std::uint64_t number) {
    const bool isLost = std::exchange(number, number % kLost) >= kLost;
    const auto take = [&](std::uint64_t count) { return std::exchange(number, number / count) % count; };
    ShownFight fight{.opponent = take(kOpponents), .isLost = isLost};
    const std::uint64_t kind = take(kTroops);
    fight.troops = ObjID(static_cast<EnumCategory>(kFirstTroops + take(kTroops)), kind);
    fight.hero = take(kHeroes);
    fight.power = take(kMostPower);
    fight.player = number;
    return fight;
}

std::vector<std::uint8_t> ReplayFile(std::string_view name, const Diary& diary) {
    if (name.ends_with(".rplqdt")) {
        return Util::GZipHelper::Compress(ToBytes(BT_BATTLE_QDT_DATA{.QDTData = INFO_COMBAT_QDT_DATA()}));
    }
    const auto number = ParseNumber<std::uint64_t>(name.substr(0, name.find('.')));
    const ShownFight replay = ShownFight::Of(number.value_or(0));
    SampleBattle battle{.player = ObjID(EnumCategory::User, 0, replay.player),
                        .soldier = ObjID(replay.troops.Category(), replay.troops.KIND(), 11)};
    if (replay.hero != 0) battle.hero = ObjID(EnumCategory::Hero, replay.hero, 13);
    const bool isOutpost = replay.opponent == ShownFight::kOutpost, isInArena = replay.opponent >= ShownFight::kArena;
    const auto rival = static_cast<std::int64_t>(replay.opponent - ShownFight::kArena) % kRivals;
    const Person& other = KnownPerson(isInArena ? kFirstRival + rival : kNeighbour);
    const std::int64_t loss =
        isInArena ? PowerInArena(other.id)
                  : GarrisonOf(ObjID(isOutpost ? EnumCategory::IsleOutpost : EnumCategory::IsleUser, 1)).power;
    const auto power = static_cast<std::int64_t>(replay.power);
    const double lost = LostByWinner(power, loss);
    const auto left = [&](std::int64_t before, bool hasWon) {
        return hasWon ? before - static_cast<std::int64_t>(static_cast<double>(before) * lost) : 0;
    };
    battle.isHopeless = replay.isLost;
    battle.CostWinner(lost);
    return Util::GZipHelper::Compress(ToBytes(answer::INFO_COMBAT_REPLAY_DATA{
        .BattleEnterData = EnterData(battle.Data(
            SampleBattle::CombatOf(isInArena ? EnumBattle::BATTLE_GLOBAL_PVP : EnumBattle::BATTLE_MONSTER))),
        .TeamBaseData = {Team(1, battle.player, NameOf(static_cast<std::int64_t>(replay.player), diary), 3, power,
                              left(power, !replay.isLost)),
                         Team(2, battle.monster, isOutpost ? other.Outpost() : std::string(other.name),
                              isOutpost ? 1 : other.level, loss, left(loss, replay.isLost))}}));
}

}  // namespace peer
