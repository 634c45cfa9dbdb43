/*
 * Plays battles behind the C entries that the client calls, with a simple fight whose end is
 * settled when the combat is created. The client first registers its callbacks, which are called
 * here without a check for null, then creates the manager and then the combat, whose data fill the
 * list of fighters. Each update of the combat turns the time into frames; every frame runs one
 * step of the fight, which changes the fighters and reports to the client through the callbacks.
 * The client asks for the end and the winner itself. All entries share one battle and one list of
 * fighters, so there is one combat at a time.
 */
#include "peer/battles/BattleStandIn.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <ranges>
#include <utility>

#include "net/proto/BT_BATTLE.h"

namespace game {

// The client's callbacks, and the entries that register them

#define CALLBACK(name, ...) std::int32_t (*StandIn::name)(__VA_ARGS__) = nullptr;
// Stays defined for the second include below, where it expands to the CALLBACK of that moment and
// so makes a registering entry. CALLBACK and NOTICE must be undefined in between because they get
// other bodies.
#define IGNORED(name, answer, ...) CALLBACK(name, __VA_ARGS__)
#define NOTICE(name, ...) void (*StandIn::name)(__VA_ARGS__) = nullptr;
#include "world/battle/BattleCallbacks.def"
#undef CALLBACK
#undef NOTICE

#define EXPORT extern "C" __attribute__((visibility("default"))) std::int32_t
// The entry stores the client's function in the pointer of the same name that the first include
// defined, so registering again replaces the earlier function.
#define REGIST(Answer, name, ...)                            \
    EXPORT Unity_Regist##name(Answer (*call)(__VA_ARGS__)) { \
        StandIn::name = call;                                \
        return true;                                         \
    }
#define CALLBACK(name, ...) REGIST(std::int32_t, name, __VA_ARGS__)
#define NOTICE(name, ...) REGIST(void, name, __VA_ARGS__)
#include "world/battle/BattleCallbacks.def"
#undef CALLBACK
#undef IGNORED
#undef NOTICE

// The only battle of the process. Instance hands out a reference, so whoever holds it can read the
// notes and set the hooks, such as onStep, while the entries use the same object.
static StandIn::Battle s_battle;
StandIn::Battle& StandIn::Instance() {
    return s_battle;
}
// Returns true in every case, so that an entry can note its call and go on with its conditions in
// one expression.
static bool Note(const char* entry) {
    s_battle.calls.emplace_back(entry);
    return true;
}

// The fight: all units shoot at the same time, twice a second, and the attackers hit harder. The stronger side wins,
// whatever skills are used.

struct Fighter {
    ObjID team, player, squad;
    SQUAD_UNIT_DATA unit;
    bool attacks = false;      // stands on the attackers' side
    bool isOfLeader = false;   // belongs to the leader's squad
    double health = 0;         // of the unit, exact; m_TotalHealth is rounded
    std::int64_t readyAt = 0;  // frame in which a hero can use his skill again
};
// Fallen fighters stay in the list with a health of 0, so its order and the references into it
// hold during a round. Attackers are entered before defenders, and ShootOnce and PaceOfFight rely
// on that order.
static std::vector<Fighter> s_fighters;
struct Pace {
    double attackers = 1, defenders = 1;  // factors for the damage of their shots
    bool isHopeless = false;              // the attackers are the weaker side
};
static Pace s_pace;
struct FiredSkill {
    ObjID hero, target;
    std::int32_t kind = 0;
    SKILL_STEP_DATA way;
};
static std::vector<FiredSkill> s_fired;  // skills since the last step

// Drops the battle with its notes and hooks, but not the callbacks: the client's registrations
// outlive a restart.
void StandIn::Restart() {
    s_battle = {};
    s_fighters.clear();
    s_fired.clear();
    s_pace = {};
}

template <class Message>
static const Message& Read(const std::uint8_t* bytes) {
    // The buffer starts with the offset of its root message. The result points into the buffer and
    // is no copy, so the bytes must stay alive as long as it is used.
    return *reinterpret_cast<const Message*>(bytes + proto::ReadNumber<std::uint32_t>(bytes));
}

// Sums the squad's health anew from its fighters. The fallen add 0 to the current sum but still
// count in the full one, so the full sum stays the same during the fight. At least one fighter
// must belong to the squad, since the last one found gives team and player.
static void TellHealth(const ObjID& squad) {
    std::int64_t now = 0, full = 0;
    const Fighter* one = nullptr;
    for (const Fighter& fighter : s_fighters) {
        if (fighter.squad != squad) continue;
        one = &fighter;
        now += fighter.unit.m_Stat.m_TotalHealth;
        full += fighter.unit.m_Stat.m_MaxHealth;
    }
    StandIn::NotifyHPSum(static_cast<std::int32_t>(one->team.Sx()), one->player, squad, now, full);
}

static void Enter(const proto::List<proto::INFO_COMBAT_TROOP_DATA>& troops, bool attacks) {
    for (const auto& troop : troops) {
        for (const auto& squad : troop.SquardData()) {
            for (const auto& from : squad.EngagedUnits()) {
                const auto& status = proto::OrEmpty(from.StatusData());
                Fighter& fighter = s_fighters.emplace_back(
                    Fighter{ObjID(troop.TeamID()), ObjID(troop.UserID()), ObjID(squad.SquardID()), {}, attacks});
                // The number runs on over both sides, because the new fighter is already counted.
                // The first stands at 22, the second at 24, and so on, so no two of them share a
                // place.
                const auto at = static_cast<float>(s_fighters.size());
                fighter.isOfLeader = squad.IsLeader();
                fighter.unit.m_UnitID = ObjID(from.UnitID());
                fighter.unit.m_Level = from.Level();
                fighter.unit.m_GradeLevel = from.GradeLevel();
                fighter.unit.m_Position = {attacks ? 20.0f : 40.0f, 0, 20 + 2 * at};
                // At least 1, so that a unit without health in the data still counts as alive at
                // the start.
                fighter.unit.m_Stat.m_MaxHealth = std::max<std::int64_t>(status.MaxHealth(), 1);
                fighter.unit.m_Stat.m_TotalHealth = fighter.unit.m_Stat.m_MaxHealth;
                fighter.unit.m_Stat.m_UnitCount = status.UnitCount();
                fighter.unit.m_Stat.m_DamageScale = status.DamageScale();
            }
        }
    }
}
// Adds the units that defend a district. The real ones come with the battle's map, not with its data. It takes two
// squads to beat these.
static void EnterGarrison(const proto::INFO_COMBAT_TROOP_DATA& troop) {
    constexpr int kUnits = 12, kHealth = 1'000, kInEach = 5;
    for (int unit = 1; unit <= kUnits; ++unit) {
        // All units of the garrison share one squad id, so TellHealth reports them as one squad:
        // 12 units with 1,000 each give 12,000.
        Fighter& fighter = s_fighters.emplace_back(
            Fighter{ObjID(troop.TeamID()), ObjID(troop.UserID()), ObjID(EnumCategory::Squad, 1, 1), {}, false});
        fighter.unit.m_UnitID = ObjID(EnumCategory::Soldier, 1, unit, 1);  // the client's own units have other ids
        fighter.unit.m_Level = 1;
        fighter.unit.m_Position = {40, 0, 20 + 2 * static_cast<float>(unit)};
        fighter.unit.m_Stat.m_MaxHealth = fighter.unit.m_Stat.m_TotalHealth = kHealth;
        fighter.unit.m_Stat.m_UnitCount = kInEach;
    }
}
static bool IsInArena() {  // where heroes use their skills by themselves
    return static_cast<EnumBattle>(s_battle.combat.Sx()) == EnumBattle::BATTLE_GLOBAL_PVP;
}
// Estimates how many rounds the other side needs to beat the given one. An attacker's shot takes a
// fifth of a unit's health and a defender's a twentieth, each made larger by the shooter's damage
// scale. For example, 4 attackers with a scale of 0.5 count as 6 shots, so 12 defending units last
// 12 * 5 / 6 = 10 rounds. Heroes count as shooters but not as units to beat.
static double RoundsToBeat(bool attackers) {
    double units = 0, shots = 0;
    for (const Fighter& fighter : s_fighters) {
        if (fighter.attacks != attackers) shots += 1 + fighter.unit.m_Stat.m_DamageScale;
        if (fighter.attacks == attackers && fighter.unit.m_UnitID.Category() != EnumCategory::Hero) ++units;
    }
    // The lower limit keeps the division defined when the other side has nobody. The result is
    // then so large that this side doesn't count as the weaker one.
    return units * (attackers ? 20 : 5) / std::max(shots, 0.01);
}
// Stretches a short fight to 15 seconds, so that the player has time for orders. Smaller shots bring the same end with
// the same losses, considering that beaten defenders don't shoot in the last round.
static Pace PaceOfFight() {
    constexpr double kRounds = 30;
    // The side that needs fewer rounds wins; if both need the same, the attackers do, because
    // isHopeless asks for strictly less.
    const double toWin = RoundsToBeat(false), toLose = RoundsToBeat(true), rounds = std::min(toWin, toLose);
    const bool isHopeless = toLose < toWin;
    // Fights that are long enough, replays and the arena keep the factors of 1.
    if (rounds >= kRounds || s_battle.replayMode != 0 || IsInArena()) return {.isHopeless = isHopeless};
    const double pace = rounds / kRounds;
    // If the attackers win in 10 rounds, their factor is 10 / 30. The defenders would have shot in
    // 9 rounds and now shoot in 29, so theirs is 9 / 29, and their damage adds up to the same. In
    // a hopeless fight the defenders aren't beaten, so both sides get the same factor.
    return {pace, isHopeless ? pace : (std::ceil(rounds) - 1) / (kRounds - 1), isHopeless};
}
// Needs s_battle.combat to be set already, because the kind of battle decides about the garrison
// and the pace. Without combat data no fighters enter, and then Fight never declares an end.
static void Begin(const std::uint8_t* enterData) {
    // The enter data carry the init data as a buffer of its own, with its own root offset, so Read
    // is used twice.
    const proto::Bytes init = Read<proto::BT_BATTLE_ENTER_DATA>(enterData).InitData();
    const auto* const combat = init.empty() ? nullptr : Read<proto::BT_BATTLE_INIT_DATA>(init.data()).InitData();
    if (!combat) return;
    Enter(combat->Attacker(), true);
    Enter(combat->Defender(), false);
    if (static_cast<EnumBattle>(s_battle.combat.Sx()) == EnumBattle::BATTLE_DISTRICT) {
        for (const auto& troop : combat->Defender()) EnterGarrison(troop);
    }
    // The pace depends on the numbers of both sides, so it has to wait until everyone has entered,
    // the garrison included.
    s_pace = PaceOfFight();
    for (Fighter& fighter : s_fighters) {
        fighter.health = static_cast<double>(fighter.unit.m_Stat.m_TotalHealth);
        StandIn::CreateUnit(fighter.team, fighter.player, fighter.squad, fighter.unit);
        TellHealth(fighter.squad);
        // Runs once, after the first unit has been created. The hook is cleared before it is
        // called, so later units don't start it again.
        if (s_battle.onBegin) std::exchange(s_battle.onBegin, nullptr)();
    }
}

static void Shoot(const Fighter& from, Fighter& at) {
    constexpr std::int32_t kShooting = 2, kNormal = 1, kAttackStanding = 34, kDieStanding = 6;
    auto& stat = at.unit.m_Stat;
    // Based on the full health, not on what is left, so the number of shots a unit withstands
    // doesn't change. It is at least 1, because the whole-number division gives 0 for units with
    // very little health.
    const std::int64_t usual = std::max<std::int64_t>(stat.m_MaxHealth / (from.attacks ? 5 : 20), 1);
    // An attacker with a damage scale of 0.5 and a pace of 1/3 takes 200 * 1.5 / 3 = 100 from a
    // unit with 1,000 health.
    const double size = (1 + from.unit.m_Stat.m_DamageScale) * (from.attacks ? s_pace.attackers : s_pace.defenders);
    // True when the shooter is on the losing side: an attacker in a hopeless fight, or a defender
    // otherwise. Such shots leave the target at least 1 health.
    const double least = from.attacks == s_pace.isHopeless ? 1 : 0;  // nobody on the winning side falls
    at.health = std::max(at.health - static_cast<double>(usual) * size, least);
    // The damage told is the difference of the rounded values, so the told numbers always add up
    // to the health that the client sees vanish. A unit falls once its exact health is below 0.5,
    // since that rounds to 0.
    const std::int64_t count = stat.m_UnitCount, before = std::exchange(stat.m_TotalHealth, std::llround(at.health)),
                       damage = before - stat.m_TotalHealth;
    const ObjID &shooter = from.unit.m_UnitID, &target = at.unit.m_UnitID;
    StandIn::SetUnitAnimState(shooter, kAttackStanding, 1);
    StandIn::AttackObject(shooter, target, kShooting, 1, 0);
    StandIn::GetHitObject(shooter, target, kShooting, 1, damage, stat.m_TotalHealth, stat.m_MaxHealth, count, count);
    StandIn::GetHitDamage(shooter, target, kShooting, 1, damage, kNormal, stat.m_TotalHealth, stat.m_MaxHealth);
    // Must follow the change of m_TotalHealth, from which the sum is taken.
    TellHealth(at.squad);
    if (stat.m_TotalHealth > 0) return;
    StandIn::SetUnitAnimState(target, kDieStanding, 1);
    StandIn::DeleteUnit(target);
}
// One round, in the order of the list. As the attackers come first, defenders who fall in a round
// no longer shoot in it, which PaceOfFight takes into account.
static void ShootOnce() {
    for (const Fighter& from : s_fighters) {
        auto enemies = s_fighters | std::views::filter([&](const Fighter& other) {
                           return other.attacks != from.attacks && other.unit.m_Stat.m_TotalHealth > 0;
                       });
        // Also keeps the choice of a target below from reading an empty range. The attackers all
        // aim at the first defender still standing, and so beat them one after another.
        if (from.unit.m_Stat.m_TotalHealth <= 0 || enemies.empty()) continue;
        // The defenders spread their shots: if attackers fell early, fewer would shoot, and the fight would cost more.
        Shoot(from, from.attacks ? enemies.front() : *std::ranges::max_element(enemies, {}, &Fighter::health));
    }
}

// Skills

static constexpr std::int64_t kRecovery = 100;  // frames
static void TellPoints(const Fighter& hero) {
    constexpr std::int64_t kPoints = 1000, kInExpeditions = 100;
    const bool isReady = s_battle.frame >= hero.readyAt;
    StandIn::HeroSkillPoint(hero.unit.m_UnitID, 0, isReady ? kPoints : 0, 0, 0);
    // In expeditions the leader's skill costs nothing, and the other heroes pay from shared points.
    if (static_cast<EnumBattle>(s_battle.combat.Sx()) == EnumBattle::BATTLE_EXPLORE && !hero.isOfLeader)
        StandIn::CommonSkillPoint(hero.player, isReady ? kInExpeditions : 0, kInExpeditions, 0, 0);
}
// A hero used in frame 40 is ready in frame 140, so in frame 100 this gives 40. A hero who isn't
// among the fighters counts as ready.
static std::int64_t FramesUntilReady(const ObjID& hero) {
    const auto found = std::ranges::find(s_fighters, hero, [](const Fighter& one) { return one.unit.m_UnitID; });
    return found == s_fighters.end() ? 0 : std::max<std::int64_t>(found->readyAt - s_battle.frame, 0);
}
// Tells the client which heroes have their skills ready; at the beginning all have. Skills go where an enemy stands.
static void TellHeroes() {
    for (const Fighter& fighter : s_fighters) {
        // Compares for equality, so that a hero is announced once, in the very frame in which the
        // recovery ends. The initial readyAt of 0 never matches, because the first step is frame
        // 1.
        const bool isReady = s_battle.frame == 1 || s_battle.frame == fighter.readyAt;
        if (isReady && fighter.unit.m_UnitID.Category() == EnumCategory::Hero) TellPoints(fighter);
    }
    if (s_battle.frame != 1) return;
    for (const Fighter& fighter : s_fighters) {
        const Vec3& at = fighter.unit.m_Position;
        // Each defender overwrites the choice, so the place of the last one in the list remains,
        // as start and as destination.
        if (!fighter.attacks) s_battle.skillChoice = {at, at};
        // In the arena the heroes of both sides use their skill in the first frame. Fight takes up
        // s_fired right after this, so it happens in the same step.
        if (IsInArena() && fighter.unit.m_UnitID.Category() == EnumCategory::Hero)
            s_fired.push_back({fighter.unit.m_UnitID, {}, 1, {.m_Position = at, .m_Start = at, .m_Dest = at}});
    }
}
// A skill lets both sides strike at once, as often as otherwise in three seconds, so that the end stays the same.
static void UseSkill(const FiredSkill& skill) {
    // An order that comes too early is dropped, not kept for later.
    if (FramesUntilReady(skill.hero) > 0) return;
    constexpr std::int32_t kFires = 3;
    StandIn::HeroSkillStep(skill.hero, skill.target, skill.kind, kFires, skill.way);
    // In the arena the skill is only shown: it costs no points, needs no recovery and brings no
    // extra strikes.
    if (IsInArena()) return;
    for (Fighter& fighter : s_fighters) {
        if (fighter.unit.m_UnitID != skill.hero) continue;
        // Has to be set before TellPoints, which then reports 0 points.
        fighter.readyAt = s_battle.frame + kRecovery;
        TellPoints(fighter);
    }
    constexpr int kStrikes = 6;
    for (int i = 0; i < kStrikes; ++i) ShootOnce();
}

static void Fight() {
    TellHeroes();
    // Empties the list before the skills run, so each order is used once.
    for (const FiredSkill& skill : std::exchange(s_fired, {})) UseSkill(skill);
    constexpr std::int64_t kBetweenShots = 10;
    if (s_battle.frame % kBetweenShots == 0) ShootOnce();
    std::map<bool, ObjID> alive;  // a team of each side that still has units; true: the attackers
    for (const Fighter& fighter : s_fighters) {
        if (fighter.unit.m_Stat.m_TotalHealth > 0) alive[fighter.attacks] = fighter.team;
    }
    // Goes on while both sides stand and time is left. Once the end is declared, the winner
    // doesn't change any more.
    if (s_battle.isOver || s_fighters.empty() || (alive.size() == 2 && s_battle.frame < s_battle.gameOverFrame)) return;
    s_battle.isOver = true;
    // When time runs out, both sides still stand, and the defenders win.
    s_battle.winner = alive.empty() ? s_fighters.back().team : alive.begin()->second;
}

}  // namespace game

using namespace game;

// Managers and combats

EXPORT Battle_CreateManager(std::int32_t, std::int32_t replayMode) {
    // A replay mode other than 0 makes PaceOfFight leave the fight at its natural length.
    s_battle.replayMode = replayMode;
    s_battle.exists = true;
    return Note("Battle_CreateManager");
}
EXPORT Battle_DestroyManager() {
    s_battle.exists = false;
    s_battle.combat = {};
    s_battle.frame = 0;  // else the next combat would run out of time
    s_fighters.clear();
    s_fired.clear();
    return Note("Battle_DestroyManager");
}
// Only checks that there are bytes and doesn't read them; the fighters come from
// Battle_CreateCombat.
EXPORT Battle_InitDataManager(const std::uint8_t* bytes, std::int32_t) {
    return Note("Battle_InitDataManager") && s_battle.exists && bytes;
}
EXPORT Battle_LoadBattleMapFlat(std::int32_t, const std::uint8_t* bytes, std::int32_t) {
    return Note("Battle_LoadBattleMapFlat") && s_battle.exists && bytes;
}
EXPORT Battle_CreateCombat(const ObjID* combat, const std::uint8_t* bytes, std::int32_t) {
    Note("Battle_CreateCombat");
    if (!s_battle.exists || !bytes || s_battle.refuses) return false;
    // Must come before Begin, which looks at the kind of this id.
    s_battle.combat = *combat;
    s_battle.isOver = false;
    Begin(bytes);
    return true;
}
EXPORT Battle_DestroyCombat(const ObjID*) {
    // From now on Is refuses every id. The fighters and the frame remain until the manager is
    // destroyed.
    s_battle.combat = {};
    return Note("Battle_DestroyCombat");
}
static bool Is(const ObjID* combat) {
    // The check for an empty id is needed because s_battle.combat is empty too while no combat
    // runs, and the two would match.
    return !combat->IsEmpty() && *combat == s_battle.combat;
}
EXPORT Battle_UpdateCombat(const ObjID* combat, std::uint64_t time) {
    if (!Is(combat)) return false;
    s_battle.time = time;
    // Catches up with all frames that have fully passed, so one call can run several steps or
    // none. If a frame lasts 50 ms, a time of 120 leads to frame 2, since the third ends at 150. A
    // time earlier than before changes nothing. frameMS must be above 0, or the loop wouldn't end.
    while ((s_battle.frame + 1) * s_battle.frameMS <= static_cast<std::int64_t>(time)) {
        ++s_battle.frame;
        // The hook replaces the whole fight, so the end and the winner are then up to it.
        if (s_battle.onStep) {
            s_battle.onStep();
        } else {
            Fight();
        }
    }
    return true;
}
EXPORT Battle_SeekCombat(const ObjID* combat) {
    return Is(combat);
}

// Queries of the client

template <class T>
static bool Answer(const ObjID* combat, T* into, const T& value) {
    // Leaves the target untouched when the id is of another combat. T is deduced from both
    // arguments, so value and target must have exactly the same type.
    if (!Is(combat)) return false;
    *into = value;
    return true;
}
EXPORT Battle_IsGameOver(const ObjID* combat) {
    return Is(combat) && s_battle.isOver;
}
EXPORT Battle_GameWinner(const ObjID* combat, ObjID* team) {
    // The winner is written even while the fight goes on; only the result tells whether it counts
    // yet.
    return Answer(combat, team, s_battle.winner) && s_battle.isOver;
}
EXPORT Battle_GameOverCheckSum(const ObjID* combat, std::int64_t* sum) {
    return Answer(combat, sum, s_battle.checkSum);
}
EXPORT Battle_GetGameOverFrame(const ObjID* combat, std::int64_t* frames) {
    return Answer(combat, frames, s_battle.gameOverFrame);
}
EXPORT Battle_GetCurrentFrame(const ObjID* combat, std::int64_t* frame) {
    return Answer(combat, frame, s_battle.frame);
}
EXPORT Battle_MilliTimeForFrame(const ObjID* combat, std::int64_t* milliseconds) {
    return Answer(combat, milliseconds, s_battle.frameMS);
}
EXPORT Battle_GetEngineVersion(std::int64_t* version) {
    *version = 1;
    return true;
}
EXPORT Battle_GetFogOfWarInfo(const ObjID* combat, std::uint8_t* buffer, std::int32_t capacity, std::int32_t* width,
                              std::int32_t* height) {
    if (!Is(combat)) return false;
    *width = s_battle.fogWidth;
    *height = s_battle.fogHeight;
    // One bit for each cell, rounded up to whole bytes: 10 x 5 cells are 50 bits and need 7 bytes.
    // Width and height are written before the buffer is checked, so a caller with too small a
    // buffer still learns the size.
    const int size = (s_battle.fogWidth * s_battle.fogHeight + 7) / 8;
    if (!buffer || capacity < size) return false;
    std::fill_n(buffer, size, s_battle.fog);
    return true;
}
EXPORT Battle_GetUnitGoalPointPos(const ObjID* combat, const ObjID*, std::int32_t* type, Vec3* point, ObjID unit,
                                  std::int32_t index) {
    // The point is made of the unit's kind and the index, so the client's answer can be traced to
    // what it asked: kind 3 and index 2 give (3, 0, 2).
    return Answer(combat, type, 1) &&
           Answer(combat, point, Vec3(static_cast<float>(unit.KIND()), 0, static_cast<float>(index)));
}
EXPORT Battle_GetGoalPointInfo(const ObjID* combat, const ObjID*, std::int32_t* type, Vec3* point) {
    // A negative goalType means that there is no goal, and nothing is written then.
    return s_battle.goalType >= 0 && Answer(combat, type, s_battle.goalType) && Answer(combat, point, s_battle.goal);
}
EXPORT Battle_GetGoalPointPos(const ObjID* combat, const ObjID* player, std::int32_t* type, Vec3* point, std::int32_t,
                              std::int32_t) {
    return Battle_GetGoalPointInfo(combat, player, type, point);
}
EXPORT Battle_GetPlayerDamage(const ObjID* combat, const ObjID*, std::int64_t* damage) {
    return Answer(combat, damage, std::int64_t(1000));
}

// Orders of the player. They go to the server with the next step.

EXPORT Battle_Command_SkillHero(const ObjID* combat, const ObjID* hero, const ObjID* target, std::int32_t kind,
                                const Vec3* starts, const Vec3* dests, std::int16_t count) {
    if (!Is(combat)) return false;
    // The fight uses only the first pair of points, while skillPoints below keeps all of them,
    // starts and destinations in turn. With a count of 0 the order is noted, but no skill is
    // fired.
    if (count > 0)
        s_fired.push_back({*hero, *target, kind, {.m_Position = dests[0], .m_Start = starts[0], .m_Dest = dests[0]}});
    for (int i = 0; i < count; ++i) s_battle.skillPoints.insert(s_battle.skillPoints.end(), {starts[i], dests[i]});
    // Each order takes two bytes, the kind and then the count, and of larger numbers only the
    // lowest byte is kept.
    s_battle.orders.push_back(static_cast<std::uint8_t>(kind));
    s_battle.orders.push_back(static_cast<std::uint8_t>(count));
    return Note("Battle_Command_SkillHero");
}
EXPORT Battle_QuerySkillAITarget(const ObjID* combat, const ObjID* hero, ObjID*, std::int32_t*, Vec3* starts,
                                 Vec3* dests, std::int16_t* count, std::int16_t* result) {
    *count = static_cast<std::int16_t>(s_battle.skillChoice.size() / 2);
    // The list holds pairs: four entries give a count of 2, with entries 0 and 2 as starts and 1
    // and 3 as destinations. Both arrays of the caller need room for that many.
    for (int i = 0; i < *count; ++i)
        starts[i] = s_battle.skillChoice[2 * i], dests[i] = s_battle.skillChoice[2 * i + 1];
    *result = *count > 0 && FramesUntilReady(*hero) == 0;
    return Is(combat);
}
EXPORT Battle_HaveSkillRemainCoolTime(const ObjID* combat, const ObjID* hero, std::int32_t*, std::int16_t* remains) {
    // Only a flag, 1 or 0; the next entry gives the time itself.
    return Answer(combat, remains, static_cast<std::int16_t>(FramesUntilReady(*hero) > 0));
}
EXPORT Battle_GetSkillRemainCoolTime(const ObjID* combat, const ObjID* hero, std::int32_t*,
                                     std::int64_t* milliseconds) {
    // Turns frames into milliseconds: 40 frames of 50 ms each are 2,000.
    return Answer(combat, milliseconds, FramesUntilReady(*hero) * s_battle.frameMS);
}
EXPORT Battle_FlushOrders(const ObjID* combat) {
    // Notes the call before the id is checked, so calls for another combat are noted too. The
    // collected orders stay in the list.
    return Note("Battle_FlushOrders") && Is(combat);
}

// Entries that do nothing here

EXPORT Battle_InsertTrigger(const ObjID*, const std::uint8_t* trigger, std::int32_t) {
    // The hook gets the client's own pointer, not a copy of the trigger.
    if (s_battle.onTrigger) s_battle.onTrigger(trigger);
    return Note("Battle_InsertTrigger");
}

// Each of these entries notes its call and answers false. The targets passed to it aren't written,
// so their values mean nothing afterwards.
#define NOTHING(name, ...)           \
    EXPORT name(__VA_ARGS__) {       \
        return Note(#name) && false; \
    }
NOTHING(Battle_CreateDataString, std::int32_t*)
NOTHING(Battle_GetDataString, std::uint8_t*)
NOTHING(Battle_CompareDataString, const std::uint8_t*, const std::uint8_t*)
NOTHING(Battle_LocalTeam, const ObjID*, ObjID*)
NOTHING(Battle_AreUnitsHostile, const ObjID*, const ObjID*, const ObjID*)
NOTHING(Battle_GetTargetUnitID, const ObjID*, const ObjID*, ObjID*)
NOTHING(Battle_Command_MoveUnit, const ObjID*, const ObjID*, const ObjID*, float, float)
NOTHING(Battle_Command_AttackUnit, const ObjID*, const ObjID*, const ObjID*, const ObjID*)
NOTHING(Battle_Command_SetPlayerPauseCombatAI, const ObjID*, const ObjID*, std::int32_t, std::int32_t)
NOTHING(Battle_Command_AddPlayerSkillPoint, const ObjID*, const ObjID*, std::int64_t)
NOTHING(Battle_Command_SetPlayerFirstTarget, const ObjID*, const ObjID*, const ObjID*)
NOTHING(Battle_GetBattleLogAccumValue, const ObjID*, const ObjID*, std::int32_t*, std::int64_t*)
NOTHING(Battle_DEBUG_Pick, const ObjID*, const ObjID*, char*, std::int32_t)
