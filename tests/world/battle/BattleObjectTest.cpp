/*
 * Tests how units, projectiles and magic objects are shown in battle, with a test double in place
 * of the battle library. The fixture loads small tables, Push puts a unit with one-second clips
 * into WBattleObjContainer, and the tests then give it the orders, hits or buffs that the library
 * would report. Pass lets time run, so that later animations, effects and removals can be seen. A
 * table loaded inside a test takes the place of the one from the constructor, so it must be loaded
 * before the units that need it are pushed.
 */
#include <array>

#include "core/content/Defines.h"
#include "data/assets/ResourcesEx.h"
#include "data/loading/QdtManager.h"
#include "data/settings/GamePath.h"
#include "data/tables/CLIENT_BATTLE_ANIM_INFO.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "engine/Collider.h"
#include "world/WorldObjectManager.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/BattleQueries.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/battle/WProjectileObjContainer.h"

namespace game {
namespace {
using enum EnumUnitAnimState;

struct UnitsInBattle : BattleFixture {
    StandIn::Battle& library = StandIn::Instance();

    UnitsInBattle() {
        LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND Category AssetName\n1 Soldier rifleman");
        LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND Tier PublicInfoKIND MaxLife IsDestoryable\n1 1 1 500 1");
        std::string names = "[TABLE]\nKIND AnimNamesOld AnimNamesNew\n";
        const std::pair<EnumUnitAnimState, const char*> animations[] = {
            {ANIMSTATE_IDLE_STAND, "idle"},     {ANIMSTATE_IDLE_LIE, "idle_lie"},
            {ANIMSTATE_RUN_STAND, "run"},       {ANIMSTATE_ATTACK_SHOOTING_STAND, "shoot"},
            {ANIMSTATE_DIE_STAND, "die"},       {ANIMSTATE_ATTACK_SHOOTING_MOVE, "shoot_run"},
            {ANIMSTATE_DEAD_STAND, "dead"},     {ANIMSTATE_ATTACK_SHOOTING_LIE, "shoot_lie"},
            {ANIMSTATE_DISAPPEAR, "disappear"}, {ANIMSTATE_GET_HIT, "hit"},
            {ANIMSTATE_KNOCK_DOWN_FLY, "fall"}, {ANIMSTATE_KNOCK_DOWN_STAY, "down"},
        };
        for (const auto& [animation, name] : animations) {
            names += std::to_string(static_cast<int>(animation)) + " (" + name + ") -\n";
        }
        LoadSample<CLIENT_BATTLE_ANIM_INFO>(names);
    }
    // Pushes a unit with full health, 500 of 500, and returns the view that the container made for
    // it. The ID must be new to the container, which logs a second push of the same one and adds
    // nothing.
    BattleObject& Push(const ObjID& team, const ObjID& squad, const ObjID& unit, float x = 0) {
        SQUAD_UNIT_DATA data{};
        data.m_UnitID = unit;
        data.m_Position = {x, 0, 0};
        data.m_Stat.m_MaxHealth = data.m_Stat.m_TotalHealth = 500;
        WBattleObjContainer::PushBattleObject(team, player, squad, data);
        BattleObject& view = *WBattleObjContainer::FindBattleObject(unit);
        // One second for each named clip gives the tests a fixed scale: a pause of 1.5 seconds
        // outlasts a clip that doesn't repeat.
        auto& clips = Animations(view).Engine().clips;
        for (const auto& row : CLIENT_BATTLE_ANIM_INFO::Instance().GetTABLE()) {
            clips[std::string(row.AnimNamesOld[0])] = {.length = 1};
        }
        for (const char* const repeated : {"idle", "idle_lie", "run", "dead", "down"}) clips[repeated].loop = true;
        return view;
    }
    static UnitAnimator& Animations(BattleObject& view) { return *view.object().get<UnitAnimator>(); }
};

TEST_F(UnitsInBattle, DoWhatTheLibrarySays) {
    struct Case {
        const char* name;
        EnumUnitAnimState asked;
        const char *shown, *then;  // then: the animation that follows
        bool moves = false;
        EnumUnitPose pose = EnumUnitPose::POSE_STAND;
    };
    const Case cases[] = {
        {"rests", ANIMSTATE_IDLE_STAND, "idle", "idle"},
        {"runs", ANIMSTATE_RUN_STAND, "run", "run"},
        {"shoots", ANIMSTATE_ATTACK_SHOOTING_STAND, "shoot", "idle"},
        {"shoots while it runs", ANIMSTATE_ATTACK_SHOOTING_STAND, "shoot_run", "run", true},
        {"shoots while it lies", ANIMSTATE_ATTACK_SHOOTING_STAND, "shoot_lie", "idle_lie", false,
         EnumUnitPose::POSE_LIE},
        {"is knocked down", ANIMSTATE_KNOCK_DOWN_FLY, "fall", "down"},
    };
    // Each case takes a fresh number, as the units of the earlier cases are still in the
    // container.
    int serial = 100;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        BattleObject& unit = Push(attackers, squad, ObjID(EnumCategory::Soldier, 1, ++serial));
        // Run and pose are set before the order, because they decide which clip the same
        // ANIMSTATE_ATTACK_SHOOTING_STAND becomes: shoot, shoot_run or shoot_lie.
        if (c.moves) unit.SetAnimState(ANIMSTATE_RUN_STAND);
        unit.SetUnitPose(c.pose);
        unit.SetAnimState(c.asked);
        EXPECT_EQ(Animations(unit).Shown(c.moves).name, c.shown);
        Pass(1.5);
        EXPECT_EQ(Animations(unit).Shown().name, c.then);
    }
}

// A report of a shot may come while its unit still runs.
TEST_F(UnitsInBattle, ShootOnlyWhenTheyAreSeenTo) {
    LoadSample<COMMON_BATTLE_PUBLIC_INFO>("[ATTACK]\nKIND BeginEffects\n1 (Effect.1)");
    LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND\n1 1");
    LoadSample<CLIENT_EFFECT_INFO>("[TABLE]\nKIND AssetName Scale LifeTime Attach\n1 fx_shot 1 2 TRUE");
    BattleObject& unit = Push(attackers, squad, soldier);
    // Counts the effects attached to the unit itself. They live for 2 seconds and no time passes
    // in this test, so none drops out between the checks.
    const auto shots = [&] { return unit.object().getAll<EffectEntity>().size(); };
    unit.SetAnimState(ANIMSTATE_RUN_STAND);
    BattleObject::AttackObjectBegin(soldier, enemy, 1, {5, 0, 0}, 400);
    // The report is kept while the unit runs, and its effect appears as soon as the unit stops. A
    // report that comes at rest shows at once.
    EXPECT_EQ(shots(), 0U);
    unit.SetAnimState(ANIMSTATE_IDLE_STAND);
    EXPECT_EQ(shots(), 1U);
    BattleObject::AttackObjectBegin(soldier, enemy, 1, {5, 0, 0}, 400);
    EXPECT_EQ(shots(), 2U);
}

TEST_F(UnitsInBattle, ShowTheirBuffs) {
    LoadSample<COMMON_BATTLE_PUBLIC_INFO>("[ATTACK]\nKIND GetHitEffects\n1 (Effect.1)");
    LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND\n1 1");
    LoadSample<CLIENT_EFFECT_INFO>("[TABLE]\nKIND AssetName Scale LifeTime Attach\n1 fx_buff 1 100 TRUE");
    BattleObject& unit = Push(attackers, squad, soldier);
    const auto shown = [&] { return unit.object().getAll<EffectEntity>().size(); };
    const BattleHit hit{enemy, soldier, WeaponTypes::WEAPON_SHOOTING, 1};
    constexpr int kBuff = 5;
    // Buff times are in milliseconds: the first would end at 2 seconds, the second at 3. After 1
    // second one effect is left, and after 1 + 3 = 4 seconds none, although the effect's own life
    // is 100 seconds.
    unit.GiveBuff(hit, kBuff, 2000, 1);
    unit.GiveBuff(hit, kBuff, 3000, 1);
    Pass(1);
    EXPECT_EQ(shown(), 1U) << "the second one takes the place of the first";
    Pass(3);
    EXPECT_EQ(shown(), 0U) << "its time is over";
    unit.GiveBuff(hit, kBuff, 2000, 1);
    // The buff still had 2 seconds to run, so after 1 second it is the removal that has taken its
    // effect away.
    unit.RemoveBuff(kBuff, 0);
    Pass(1);
    EXPECT_EQ(shown(), 0U);
}

// A buff's end also shows when its time runs out.
TEST_F(UnitsInBattle, SeeHowABuffEnds) {
    LoadSample<COMMON_BATTLE_PUBLIC_INFO>("[ATTACK]\nKIND GetHitEffects\n1 (Effect.1)");
    LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND\n1 1");
    LoadSample<CLIENT_EFFECT_INFO>(
        "[TABLE]\nKIND AssetName Scale LifeTime Attach Extension\n1 fx_shield 1 100 TRUE {\"HasController\":true}");
    const auto group = GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::EFFECT, "fx_shield");
    // Load hands out the asset that later effects are made from, so the clip and the controller
    // added here are also on the buff's effect.
    auto* const shield = ResourcesEx::Load<SceneObject>(group, "fx_shield");
    ASSERT_TRUE(shield);
    shield->getOrAdd<Animator>().clips["gone"] = {.length = 1};
    shield->add<BuffEffectController>().DisappearAnimName.value = "gone";
    BattleObject& unit = Push(attackers, squad, soldier);
    const auto shown = [&] { return unit.object().getAll<EffectEntity>().size(); };
    unit.GiveBuff({enemy, soldier, WeaponTypes::WEAPON_SHOOTING, 1}, 5, 2000, 1);
    // The buff ends at 2 seconds and the clip "gone" takes 1 more: at 2.5 the effect is still
    // leaving, at 3.5 it is no longer there.
    Pass(2.5);
    EXPECT_EQ(shown(), 1U);
    Pass(1);
    EXPECT_EQ(shown(), 0U);
}

TEST_F(UnitsInBattle, SeeWhatFlies) {
    LoadSample<CLIENT_EFFECT_INFO>("[TABLE]\nKIND AssetName Scale LifeTime Attach\n1 fx_smoke 1 100 TRUE");
    LoadSample<COMMON_PROJECTILE_INFO>("[TABLE]\nKIND AssetName LaunchEffects\n1 rocket (Effect.1)\n2 - -");
    PROJECTILE_DATA data{};
    data.m_ProjID = ObjID(EnumCategory::Projectile, 1, 5);
    data.m_StartPos = {1, 0, 0};
    data.m_DestPos = {1, 0, 9};
    WProjectileObjContainer::CreateProjectile(attackers, player, data);
    // A Ref turns false once its object is destroyed, which lets the test ask for the rocket again
    // after its removal.
    const Ref<SceneObject> rocket = WProjectileObjContainer::FindProjectile(data.m_ProjID);
    ASSERT_TRUE(rocket);
    EXPECT_EQ(rocket->getAll<EffectEntity>().size(), 1U);
    // A projectile faces the way it moves: from x 1 to x 5 it turns along x, although its
    // destination lies along z.
    WProjectileObjContainer::SetPosition(data.m_ProjID, {5, 0, 0});
    EXPECT_NEAR(rocket->forward().x, 1, 0.001);
    WProjectileObjContainer::RemoveProjectile(data.m_ProjID);
    EXPECT_TRUE(StandIn::LifeTimePassed(data.m_ProjID)) << "is told after its end, and shown still";
    Pass(0.1);
    EXPECT_FALSE(rocket);
    EXPECT_FALSE(WProjectileObjContainer::FindProjectile(data.m_ProjID));
    // Kind 2 has no AssetName, so no object is made for it, and a lookup by ID can come back empty
    // right after CreateProjectile.
    data.m_ProjID = ObjID(EnumCategory::Projectile, 2, 6);
    WProjectileObjContainer::CreateProjectile(attackers, player, data);
    EXPECT_FALSE(WProjectileObjContainer::FindProjectile(data.m_ProjID)) << "it has no looks";
}

TEST_F(UnitsInBattle, DieOrAreTakenAway) {
    BattleObject& dying = Push(attackers, squad, soldier);
    dying.GetDamage({enemy, soldier, WeaponTypes::WEAPON_SHOOTING, 1}, 500, {.cur = 0, .max = 500});
    EXPECT_TRUE(dying.IsDying());
    dying.SetAnimState(ANIMSTATE_IDLE_STAND);
    EXPECT_EQ(Animations(dying).Shown().name, "die") << "nothing wakes the dead";
    BattleObject& leaving = Push(defenders, monsters, enemy);
    leaving.SetAnimState(ANIMSTATE_DIE_STAND);  // with full health, it only disappears
    EXPECT_EQ(leaving.State(), FSM_STATE::DISAPPEAR);
    // Dying and disappearing both take some time to show, and both must end with the unit taken
    // out of the container.
    Pass(12);
    EXPECT_FALSE(WBattleObjContainer::FindBattleObject(soldier));
    EXPECT_FALSE(WBattleObjContainer::FindBattleObject(enemy));
}

// Units rest when the game stops their fight, and when a tutorial lets them go.
TEST_F(UnitsInBattle, RestUnlessTheyDie) {
    BattleObject& running = Push(attackers, squad, soldier);
    running.SetAnimState(ANIMSTATE_RUN_STAND);
    running.StopBattle();
    EXPECT_EQ(Animations(running).Shown().name, "idle");
    const Ref<BattleObject> dying(Push(defenders, monsters, enemy));
    // Three things could put the dying unit to rest: StopBattle, SetScriptState and the end of
    // this script after 0.3 seconds. The 0.5 seconds below cover the last one and still fall
    // within the one-second die clip.
    dying->SetScriptProc(true, []() -> Routine { co_await seconds(0.3); }());
    dying->GetDamage({soldier, enemy, WeaponTypes::WEAPON_SHOOTING, 1}, 500, {.cur = 0, .max = 500});
    dying->StopBattle();
    dying->SetScriptState();
    Pass(0.5);
    ASSERT_TRUE(dying);
    EXPECT_TRUE(dying->IsDying());
    EXPECT_EQ(Animations(*dying).Shown().name, "die");
}

TEST_F(UnitsInBattle, AreMarkedWhileASkillCanHitThem) {
    LoadSample<CLIENT_EFFECT_INFO>("[TABLE]\nKIND AssetName Scale Follow\n1 fx_target 1 TRUE");
    const auto group = GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::EFFECT, "fx_target");
    ResourcesEx::Load<SceneObject>(group, "fx_target")->add<BoxCollider>();
    BattleObject& unit = Push(attackers, squad, soldier);
    unit.SetSkillTargetableEffect(1);
    // With Follow instead of Attach the mark isn't part of the unit's object, so it is looked for
    // in the whole scene, and Touched has to lead from it back to the unit.
    const auto* const mark = findFirst<EffectEntity>();
    ASSERT_TRUE(mark);
    EXPECT_EQ(BattleObject::Touched(mark->object()), &unit) << "it stands beside him, and means him";
    EXPECT_EQ(mark->object().layer, Defines::LAYER_Unit);
    // The test never takes the mark away itself: the unit's death has to do it.
    unit.GetDamage({enemy, soldier, WeaponTypes::WEAPON_SHOOTING, 1}, 500, {.cur = 0, .max = 500});
    Pass(0.1);
    EXPECT_FALSE(findFirst<EffectEntity>());
}

// The models of baked vehicles have no parts that could be turned.
TEST_F(UnitsInBattle, TurnTheTurretsOfBakedVehicles) {
    LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND Category AssetName\n1 Vehicle tank");
    LoadSample<COMMON_UNIT_VEHICLE_INFO>("[TABLE]\nKIND PublicInfoKIND\n1 1");
    const ObjID id(EnumCategory::Vehicle, 1, 14);
    auto& model = (new SceneObject("tank"))->add<BaseAnimation>();
    auto& tank = model.object().add<BattleObject>();
    tank.UnitID = id;
    tank.Begin(*QdtManager::GetQDTUnit<IQDTBattleUnit>(id), SQUAD_UNIT_DATA{});
    // Head and body are both turned in the world, the head in radians. The model gets the
    // difference in degrees, 90 - 60 = 30, and must get it anew when just the body turns.
    tank.SetHeadRotation(90 * kDegrees);
    tank.SetRotation(angleAxis(60, {0, 1, 0}));
    EXPECT_NEAR(model.RotationAngle, 30, 0.01);
}

// A reported hit takes health in as many steps as its weapon's effect repeats, for each attacker separately.
TEST_F(UnitsInBattle, LoseHealthHitByHitInExploreBattles) {
    LoadSample<COMMON_BATTLE_PUBLIC_INFO>("[ATTACK]\nKIND ActionEffects\n1 (Effect.1)\n2 -");
    LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND\n1 1\n2 2");
    // Attack 1 has an effect that repeats 4 times, 0.5 seconds apart, so its damage is spread over
    // four steps. Attack 2 has no effect and takes its damage at once.
    LoadSample<CLIENT_EFFECT_INFO>("[TABLE]\nKIND AssetName Extension\n1 fx_burst {\"Repeat\":4,\"Interval\":0.5}");
    LoadSample<COMMON_MAGIC_OBJECT_INFO>("[TABLE]\nKIND\n1");
    BattleManager::Info().CombatID = CombatOf(EnumBattle::BATTLE_EXPLORE);
    const ObjID shield(EnumCategory::MagicObject, 1, 15), other(EnumCategory::Soldier, 1, 16);
    WBattleObjContainer::PushBattleObject(attackers, player, {}, MAGICOBJECT_DATA{.m_MagicID = shield});
    const auto hit = [&](const ObjID& by, BattleObject& unit, int weapon, int damage, std::int64_t left) {
        unit.RefreshDamageProc({by, unit.UnitID, WeaponTypes::WEAPON_SHOOTING, weapon}, damage, {left, 500},
                               EnumDamageType::Normal);
    };
    BattleObject& unit = Push(attackers, squad, soldier);
    hit(enemy, unit, 1, 100, 400);
    hit(other, unit, 2, 50, 350);
    // 500 - 100 / 4 - 50 = 425. The attackers are counted apart, so the second hit doesn't hurry
    // the steps that the first one still owes.
    EXPECT_EQ(unit.HitHealth(), 425) << "a quarter of the first, and the second";
    // The second step falls at 0.5 seconds, 425 - 25 = 400. The last two, at 1 and 1.5 seconds,
    // bring it to 350, which is what the second report said was left.
    Pass(0.6);
    EXPECT_EQ(unit.HitHealth(), 400);
    Pass(2);
    EXPECT_EQ(unit.HitHealth(), 350);
    // The report leaves 500 of 500, though 350 was shown before: the shown health has to rise to
    // the reported value and stop at the maximum.
    hit(enemy, unit, 2, 500, 500);
    EXPECT_EQ(unit.HitHealth(), 500) << "healed, and no more than whole";
    BattleObject& object = *WBattleObjContainer::FindBattleObject(shield);
    hit(enemy, object, 2, 100, 400);
    EXPECT_EQ(object.HitHealth(), 400) << "nobody told before how much it had";

    SQUAD_UNIT_DATA wounded{.m_UnitID = ObjID(EnumCategory::Soldier, 1, 17)};
    wounded.m_Stat.m_MaxHealth = 500;
    // He enters with 150 of 500, so the count has to start there: 150 - 50 = 100, whereas a start
    // from the maximum would show 450.
    wounded.m_Stat.m_TotalHealth = 150;
    WBattleObjContainer::PushBattleObject(attackers, player, squad, wounded);
    BattleObject& old = *WBattleObjContainer::FindBattleObject(wounded.m_UnitID);
    hit(enemy, old, 2, 50, 100);
    EXPECT_EQ(old.HitHealth(), 100) << "he has been in this fight before";
}

TEST_F(UnitsInBattle, AreFoundUntilTheyAreRemoved) {
    BattleObject& first = Push(attackers, squad, soldier, -2);
    const ObjID other(EnumCategory::Soldier, 1, 13);
    Push(attackers, squad, other, 4);
    Push(defenders, monsters, enemy, 10);
    EXPECT_EQ(WorldObjectManager::FindWorldObject(soldier), &first);
    SQUAD_UNIT_DATA again{};
    again.m_UnitID = soldier;
    // Empties the log, so that the one entry counted next comes from the second push of the same
    // ID.
    takeLog();
    WBattleObjContainer::PushBattleObject(attackers, player, squad, again);
    EXPECT_EQ(takeLog().size(), 1U) << "it is there already";
    EXPECT_EQ(WBattleObjContainer::GetCenterPosition({soldier, other})->x, 1);
    EXPECT_EQ(WBattleObjContainer::GetBattleObjectsOfSquad(squad).size(), 2U);
    const std::array soldiers{EnumCategory::Soldier};
    // Sides are seen from the team that is given: for the attackers, the one enemy soldier is the
    // defenders' own.
    EXPECT_EQ(WBattleObjContainer::FindBattleObjects(attackers, soldiers, EnumTarget::TARGET_ENEMY).size(), 1U);
    // War fog depends on whose side the player is on, so the team is set first. A hidden enemy
    // then drops out of FindBattleObjects, but GetNearestUnitByCategory still finds it.
    BattleManager::Info().PlayerTeamID = attackers;
    WBattleObjContainer::FindBattleObject(enemy)->ShowByWarFog(false);
    EXPECT_TRUE(WBattleObjContainer::FindBattleObjects(attackers, soldiers, EnumTarget::TARGET_ENEMY).empty());
    EXPECT_TRUE(BattleQueries::GetNearestUnitByCategory(EnumTarget::TARGET_ENEMY, soldiers)) << "tutorials show it";
    // Removal takes the unit out of the lookup by ID and out of its squad's list in the same call,
    // with no step in between.
    WBattleObjContainer::RemoveBattleObject(soldier);
    EXPECT_FALSE(WBattleObjContainer::FindBattleObject(soldier));
    EXPECT_EQ(WBattleObjContainer::GetBattleObjectsOfSquad(squad).size(), 1U);
}

TEST_F(UnitsInBattle, ShowHowFarTheTappedOneShoots) {
    LoadSample<COMMON_BATTLE_PUBLIC_INFO>("[ATTACK]\nKIND MaxRange\n1 5");
    LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND\n1 1");
    LoadSample<COMMON_UNIT_SOLDIER_INFO>(
        "[TABLE]\nKIND Tier PublicInfoKIND MaxLife IsDestoryable Attacks\n1 1 1 500 1 (Item.1)");
    // FX_ATTACK_RANGE_01 names effect 9 as the ring. With a life of 99 seconds, a ring that goes
    // away here does so because another unit was tapped, not because of its age.
    LoadSample<CLIENT_EFFECT_INFO>(
        "[CONST]\nFX_ATTACK_RANGE_01 9\n[TABLE]\nKIND AssetName Scale LifeTime Attach\n9 fx_ring 1 99 TRUE");
    library.onStep = [] {};
    Enter(Data(CombatOf(EnumBattle::BATTLE_EXPLORE)));
    const ObjID second(EnumCategory::Soldier, 1, 13), third(EnumCategory::Soldier, 1, 14);
    // Entering the battle brings in the first soldier. The other two are added by hand, each with
    // a view in WBattleObjContainer and an entry in BattleContainer.
    for (const ObjID& id : {second, third}) {
        Push(attackers, squad, id);
        BattleContainer::Instance().PushUnit({.PlayerID = player, .TeamID = attackers, .SquadID = squad, .UnitID = id});
    }
    // Going back to the second one shows that a ring can return after it was taken away, and that
    // a tap leaves no other ring, even within the same squad.
    for (const ObjID& tapped : {second, soldier, second}) {
        WBattleObjContainer::FindBattleObject(tapped)->OnClick();
        step();
        for (const ObjID& id : {soldier, second, third}) {
            const auto rings = WBattleObjContainer::FindBattleObject(id)->object().getAll<EffectEntity>();
            EXPECT_EQ(rings.size(), id == tapped ? 1U : 0U) << id.DatabaseID();
        }
    }
}

TEST_F(UnitsInBattle, FollowTheirPlayer) {
    // The library's step is set to do nothing before the battle is entered, so that what changes
    // afterwards comes from the test's own clicks.
    library.onStep = [] {};
    Enter(Data(CombatOf(EnumBattle::BATTLE_EXPLORE)));
    BattleObject* const mine = WBattleObjContainer::FindBattleObject(soldier);
    BattleObject* const theirs = WBattleObjContainer::FindBattleObject(enemy);
    ASSERT_TRUE(mine && theirs);
    // Nothing is selected before the first click, and the queries have to cope with that: no squad
    // has arrived, and no defender is nearby.
    EXPECT_FALSE(BattleQueries::HasArrivedSelectedSquad());
    const std::array soldiers{EnumCategory::Soldier};
    EXPECT_FALSE(BattleQueries::GetDefenderPositionNearby(soldiers)) << "near to whom?";
    mine->OnClick();
    EXPECT_EQ(BattleQueries::GetDefenderPositionNearby(soldiers), theirs);
    EXPECT_EQ(BattleOrders::Current().unitID, soldier);
    EXPECT_EQ(BattleOrders::Current().squadID, squad);
    EXPECT_EQ(BattleQueries::FindSelectedCenterPosition(), mine->Position());
    EXPECT_TRUE(BattleQueries::HasArrivedSelectedSquad());
    // With an own unit selected, a click on an enemy doesn't change the selection but makes the
    // enemy the target and sends the library a command.
    theirs->OnClick();
    EXPECT_EQ(BattleOrders::Current().targetID, enemy);
    EXPECT_EQ(library.calls.back(), "Battle_Command_SetPlayerFirstTarget");
    // An order must not keep the ID of a unit that is gone, so removing the target also empties
    // targetID.
    WBattleObjContainer::RemoveBattleObject(enemy);
    EXPECT_TRUE(BattleOrders::Current().targetID.IsEmpty());
}

}  // namespace
}  // namespace game
