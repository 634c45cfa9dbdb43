/*
 * Tests how shots are aimed, scattered and shown. The ShotGeometry tests check the calculations by
 * themselves, with fixed lots passed in. The ShotsInBattle tests place an attacker and a target 20
 * apart, fire attacks of several kinds and count the effects in the scene as time passes. The
 * pauses there depend on the fixture's effect table, so a change to its Speed, LifeTime, Repeat or
 * Interval can upset the checks.
 */
#include "core/content/Defines.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "engine/Collider.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/ShotGeometry.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {
namespace {

void ExpectNear(Vec3 found, Vec3 wanted) {
    EXPECT_LT(length(found - wanted), 0.001f) << found.x << ' ' << found.y << ' ' << found.z;
}

TEST(ShotGeometry, AimsAtWhatIsSeenOfTheTarget) {
    const Bounds body{{10, 2, 0}, {6, 4, 8}};  // reaches 5 to the side, and 2 up and down from its middle
    const EffectExtension how{.TargetWidthRange = 2, .TargetHeightRange = 1};
    using enum EnumUnitPose;
    // The standing body gives a width of 5 * 2 = 10 and a height of 2 * 1 = 2. Sitting halves the
    // height of aim and spread, and lying leaves a fifth, 2 * 0.2 = 0.4. The vehicle keeps its
    // full aim although its pose is lying, with 0.8 of the spread: 8 and 1.6. Without a body the
    // two ranges are used as they are.
    const struct {
        const char* name;
        ShotTarget target;
        Vec3 aim;
        float width, height;
    } cases[] = {
        {"stands", {{10, 0, 0}, body, EnumCategory::Soldier, POSE_STAND}, {10, 2, 0}, 10, 2},
        {"sits", {{10, 0, 0}, body, EnumCategory::Hero, POSE_SIT}, {10, 1, 0}, 10, 1},
        {"lies", {{10, 0, 0}, body, EnumCategory::Soldier, POSE_LIE}, {10, 0.4f, 0}, 10, 0.4f},
        {"tank", {{10, 0, 0}, body, EnumCategory::Vehicle, POSE_LIE}, {10, 2, 0}, 8, 1.6f},
        {"has no body", {{10, 0, 0}, {}, EnumCategory::Soldier, POSE_STAND}, {10, 0, 0}, 2, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const ShotSpread spread = ShotGeometry::SpreadOn(c.target, how);
        ExpectNear(spread.aim, c.aim);
        EXPECT_FLOAT_EQ(spread.width, c.width);
        EXPECT_FLOAT_EQ(spread.height, c.height);
    }
}

TEST(ShotGeometry, HitsTheTargetAndMissesBesideIt) {
    const ShotSpread spread{{0, 0, 10}, 4, 2};  // seen from the origin, its width lies along x
    // Hits stay within a quarter of the spread on either side of the aim: lot 1 gives (1 - 0.5) *
    // 4 / 2 = 1 across, lot 0 gives -0.5 * 2 / 2 = -0.5 in height. These misses land 1.2 away,
    // beyond both, and a third lot of 0.9 instead of 0 changes the side.
    const struct {
        bool isMissed;
        Vec3 lots, place;
    } cases[] = {
        {false, {0.5f, 0.5f, 0}, {0, 0, 10}}, {false, {1, 0, 0}, {1, -0.5f, 10}}, {true, {0, 1, 0}, {1.2f, 0, 10}},
        {true, {0, 1, 0.9f}, {-1.2f, 0, 10}}, {true, {1, 0, 0}, {0, -1.2f, 10}},
    };
    for (const auto& c : cases) ExpectNear(ShotGeometry::Scatter({0, 0, 0}, spread, c.isMissed, c.lots), c.place);
}

TEST(ShotGeometry, StraightensShotsFromNear) {
    // The target is 10 away. At the lower limit the shot goes wholly along the second direction,
    // at the upper limit wholly to the target, and 10 in a range of 0 to 20 turns it halfway, 45
    // degrees. The distance is kept each time.
    const Vec3 aside{10, 0, 0}, between{0, 0, 1};
    ExpectNear(ShotGeometry::Straighten({0, 0, 0}, aside, between, 10, 30), {0, 0, 10});
    ExpectNear(ShotGeometry::Straighten({0, 0, 0}, aside, between, 0, 10), aside);
    const float half = 10 * std::sqrt(0.5f);
    ExpectNear(ShotGeometry::Straighten({0, 0, 0}, aside, between, 0, 20), {half, 0, half});
    ExpectNear(ShotGeometry::Straighten({0, 0, 0}, aside, aside, 10, 30), aside);
}

TEST(ShotGeometry, EndsInTheGroundOrFliesOn) {
    LoadSample<CLIENT_EFFECT_INFO>("[CONST]\nBATTLE_GROUND_OFFSETY 0.5");
    const Vec3 from{0, 10, 0}, down{10, 0, 0};
    // The scene has no ground yet, so even a shot downwards hits nothing. The collider must be
    // added after this check.
    EXPECT_EQ(ShotGeometry::IntoGround(from, down, 50, 1, 0).hit, EnumCategory::NoneCategory);
    ExpectNear(ShotGeometry::IntoGround(from, {10, 10, 0}, 50, 1, 0).place, {100, 10, 0});
    auto& ground = *new SceneObject("ground");
    ground.layer = Defines::LAYER_Ground;
    ground.add<GroundCollider>();
    // The line falls as fast as it goes forward, so from a height of 10 it meets the ground at x
    // 10, behind the aim at x 5. BATTLE_GROUND_OFFSETY then lifts the place to 0.5.
    const ShotEnd behind = ShotGeometry::IntoGround(from, {5, 5, 0}, 50, 1, 0);
    EXPECT_EQ(behind.hit, EnumCategory::Ground);
    ExpectNear(behind.place, {10, 0.5f, 0});
    const ShotEnd before = ShotGeometry::IntoGround(from, {20, -10, 0}, 50, std::sqrt(2.0f), 1);
    ExpectNear(before.place, {20, 0.5f, 0});  // the hit shows near the target
}

struct ShotsInBattle : BattleFixture {
    ShotsInBattle() {
        LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND Category AssetName\n1 Soldier rifleman");
        LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND Tier PublicInfoKIND MaxLife IsDestoryable\n1 1 1 500 1");
        LoadSample<COMMON_BATTLE_PUBLIC_INFO>(R"(
            [ATTACK]
            KIND  ActionEffects  SpotEffects            SpotMissEffects  MinRange  MaxRange
            1     (Effect.1)     (Effect.9,Vehicle.9)   (Effect.9)       1         100
            2     (Effect.2)     (Effect.9)             (Effect.9)       1         100
            3     (Effect.3)     (Effect.9)             (Effect.9)       1         100
            4     (Effect.9)     (Effect.9)             (Effect.9)       1         100
        )");
        LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND\n1 1\n2 2\n3 3\n4 4");
        LoadSample<CLIENT_EFFECT_INFO>(R"(
            [TABLE]
            KIND  AssetName   Scale  LifeTime  EffectType    Extension
            1     fx_tracer   2      1         Trajectory    {"Speed":50}
            2     fx_shell    1      9         BulletObject  {"Speed":10}
            3     fx_tracer   1      0.1       Trajectory    {"Repeat":3,"Interval":0.5}
            9     fx_dust     1      0.3       Normal        -
        )");
    }
    BattleObject& Push(const ObjID& team, const ObjID& unit, float x) {
        SQUAD_UNIT_DATA data{};
        data.m_UnitID = unit;
        data.m_Position = {x, 0, 0};
        data.m_Stat.m_MaxHealth = data.m_Stat.m_TotalHealth = 500;
        WBattleObjContainer::PushBattleObject(team, player, squad, data);
        return *WBattleObjContainer::FindBattleObject(unit);
    }
    // Searches under all root objects, since a shot in flight need not belong to a unit's object,
    // and compares just the start of the name.
    static int Shown(std::string_view name) {
        int count = 0;
        for (const SceneObject* const root : rootObjects()) {
            for (const EffectEntity* const effect : root->getAll<EffectEntity>()) {
                count += effect->object().name.starts_with(name);
            }
        }
        return count;
    }
    void Attack(int kind, bool isMissed = false) {
        BattleObject::AttackObject({soldier, enemy, WeaponTypes::WEAPON_SHOOTING, kind}, isMissed);
    }
};

TEST_F(ShotsInBattle, ShowTheHitWhereTheyArrive) {
    Push(attackers, soldier, 0);
    Push(defenders, enemy, 20);
    // The shell needs 20 / 10 = 2 seconds. The tracer takes 1, which matches its LifeTime and not
    // 20 / 50 = 0.4. Each case looks 0.2 seconds before and after the arrival, while the dust with
    // its life of 0.3 can still be seen.
    const struct {
        const char* name;
        int attack;
        const char* shot;
        double flight;
    } cases[] = {{"tracer", 1, "fx_tracer", 1}, {"shell", 2, "fx_shell", 2}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Attack(c.attack);
        EXPECT_EQ(Shown(c.shot), 1);
        Pass(c.flight - 0.2);
        EXPECT_EQ(Shown(c.shot), 1);
        EXPECT_EQ(Shown("fx_dust"), 0);
        Pass(0.4);
        EXPECT_EQ(Shown(c.shot), 0);
        EXPECT_EQ(Shown("fx_dust"), 1);
        Pass(1);
    }
    Attack(4);
    EXPECT_EQ(Shown("fx_dust"), 2) << "nothing flies: it fires and hits at once";
}

TEST_F(ShotsInBattle, EndWithWhoeverShoots) {
    BattleObject& attacker = Push(attackers, soldier, 0);
    Push(defenders, enemy, 20);
    Attack(1);
    Attack(3);
    EXPECT_EQ(Shown("fx_tracer"), 2);
    // At 0.6 seconds the tracer of attack 1 is still in flight, and attack 3 has fired again at
    // 0.5.
    Pass(0.6);
    EXPECT_EQ(Shown("fx_tracer"), 2) << "the second shot of three";
    attacker.SetAnimState(EnumUnitAnimState::ANIMSTATE_DIE_STAND);
    EXPECT_EQ(Shown("fx_tracer"), 0);
    // The third shot was due at 1 second. After the death the dust may fade but must not grow, so
    // nothing more may be fired or arrive.
    const int dust = Shown("fx_dust");
    Pass(2);
    EXPECT_LE(Shown("fx_dust"), dust);
}

TEST_F(ShotsInBattle, GlanceOffATankThatTheyMiss) {
    Push(attackers, soldier, 0);
    BattleObject& tank = Push(defenders, enemy, 20);
    // The container still finds the unit under its old ID, so the attack reaches it, while its own
    // UnitID now makes it a vehicle.
    tank.UnitID = ObjID(EnumCategory::Vehicle, 1, 12);
    Attack(1, true);
    // The missed shot arrives after 1 second and a new tracer leaves the tank. By 2.3 seconds that
    // one has ended too, without glancing off again.
    Pass(1.1);
    EXPECT_EQ(Shown("fx_tracer"), 1);
    Pass(1.2);
    EXPECT_EQ(Shown("fx_tracer"), 0) << "once";
}

}  // namespace
}  // namespace game
