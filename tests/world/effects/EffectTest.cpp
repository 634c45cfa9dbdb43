/*
 * Checks where effects stand, how long they live and what ends them. EffectManager starts them on
 * an owner, from a table row or by asset name, and the handle that it returns turns false once the
 * effect is gone. Other tests go through what holds effects for its own reasons: animator states,
 * a squad's path, a coroutine's local bunch and KeptEffect. The point cache test stands apart and
 * feeds its reader handmade bytes.
 */
#include <gtest/gtest.h>

#include "data/tables/CLIENT_SOUND_INFO.h"
#include "engine/Animator.h"
#include "engine/Test.h"
#include "tools/TableWriter.h"
#include "world/battle/SquadPaths.h"
#include "world/effects/EffectManager.h"
#include "world/effects/EffectSlots.h"
#include "world/effects/KeptEffect.h"
#include "world/effects/ModelAnimEffect.h"
#include "world/effects/PointCache.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {

struct EffectTest : testing::Test {
    SceneObject& unit = *new SceneObject("unit");
    SceneObject& gun = *new SceneObject("gun", &unit);
    EffectTest() {
        LoadSample<CLIENT_EFFECT_INFO>(R"(
            [TABLE]
            KIND  AssetName      Scale  LifeTime  Attach  Follow  SlotName
            1     fx_battle_hit  1      2         FALSE   FALSE   gun
            2     fx_battle_hit  2      0         TRUE    FALSE   gun
            3     fx_battle_hit  1      0         FALSE   TRUE    gun
            4     fx_battle_hit  1      100       TRUE    TRUE    gun
            5     -              1      1         FALSE   FALSE   -
        )");
        // The gun is 1 above the unit in local terms, and the unit's scale of 3 takes it to (10,
        // 3, 0) in the world, where the effects are expected.
        unit.localPosition = {10, 0, 0};
        unit.localScale = {3, 3, 3};
        gun.localPosition = {0, 1, 0};
    }
    static bool AnyPlays() { return findFirst<EffectEntity>(); }
};

TEST_F(EffectTest, StandsAndEndsAsItsRowSays) {
    // Row 1 keeps its own scale, while the attached and the following one take on the unit's 3: 2
    // x 3 = 6 and 1 x 3 = 3. With a LifeTime of 0 the particles decide, after 2.5 seconds. Row 4
    // sets both Attach and Follow, row 5 has no asset and row 6 doesn't exist; none of these is
    // shown.
    const struct {
        std::int64_t kind;
        bool isShown;
        const SceneObject* parent;
        float scale, seconds;
    } cases[] = {
        {1, true, nullptr, 1, 2},    {2, true, &gun, 6, 2.5f},  // a second of particles, and what the last ones take
        {3, true, nullptr, 3, 2.5f}, {4, false, nullptr, 0, 0}, {5, false, nullptr, 0, 0}, {6, false, nullptr, 0, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.kind);
        int finished = 0;
        const auto effect = EffectManager::PlayEffect(c.kind, &unit, {.onFinished = [&] { ++finished; }});
        ASSERT_EQ(static_cast<bool>(effect), c.isShown);
        if (!effect) continue;
        EXPECT_EQ(effect->object().position(), Vec3(10, 3, 0));
        EXPECT_FLOAT_EQ(effect->object().scale().x, c.scale);
        if (c.parent) EXPECT_EQ(effect->object().parent(), c.parent);
        pass(c.seconds - 0.1);
        EXPECT_TRUE(effect);
        pass(0.3);
        EXPECT_FALSE(effect);
        EXPECT_EQ(finished, 1);
    }
}

TEST_F(EffectTest, OneThatIsHeldHasAllItsSoundsAndNotItsRowsTime) {
    LoadSample<CLIENT_SOUND_INFO>("[TABLE]\nKIND AssetNames MaxCount Volume\n1 sfx_ui_shot 5 1\n2 sfx_ui_echo 5 1");
    LoadSample<CLIENT_EFFECT_INFO>("[TABLE]\nKIND AssetName Scale LifeTime SfxKIND\n1 fx_battle_hit 1 1 (1,2)");
    const auto held = EffectManager::PlayEffect(1, &unit, {.isHeld = true});
    // Counted before the second effect starts, as that one has the same two sounds.
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_shot") + SoundManager::CountPlaying("sfx_ui_echo"), 2);
    const auto alone = EffectManager::PlayEffect(1, &unit);
    // Past the row's LifeTime of 1, which ends the second effect but not the held one.
    pass(1.5);
    EXPECT_TRUE(held);
    EXPECT_FALSE(alone);
}

// As for a buff's effect on a unit whose model lacks the slot. The effect of a hit isn't shown there.
TEST_F(EffectTest, OneThatIsHeldIsAtItsOwnerWhereTheSlotIsMissing) {
    struct Bare final : Component, IBattleObjectSlot {
        SceneObject* FindSlot(std::string_view) const override { return nullptr; }
    };
    SceneObject& bare = *new SceneObject("bare");
    bare.localPosition = {7, 0, 0};
    bare.add<Bare>();
    for (const std::int64_t kind : {1, 2, 3}) {
        SCOPED_TRACE(kind);
        const auto held = EffectManager::PlayEffect(kind, &bare, {.isHeld = true});
        ASSERT_TRUE(held);
        EXPECT_EQ(held->object().position(), Vec3(7, 0, 0));
    }
    EXPECT_FALSE(EffectManager::PlayEffect(3, &bare));
}

TEST_F(EffectTest, BelongsToAStateOfItsModel) {
    auto& animator = unit.add<Animator>();
    auto& links = unit.add<ModelAnimEffect>();
    // Kind 0 is no effect, so "shoot" starts kind 3 here and kind 2 below, two in all.
    links.LinkEffects.value = {{"shoot", 3}, {"shoot", 0}};
    auto& all = unit.add<ModelAnimEffect_BattleObject>();
    all.LinkEffects.value = {{"shoot", 2}};
    const auto shown = [] {
        std::size_t count = 0;
        // Looks under every root, since an effect that isn't attached need not be a child of the
        // unit.
        for (const SceneObject* const root : rootObjects()) count += root->getAll<EffectEntity>().size();
        return count;
    };
    animator.play("idle");
    step();
    step();
    EXPECT_EQ(shown(), 0U);
    animator.play("shoot");
    step();
    step();
    EXPECT_EQ(shown(), 2U);
    animator.play("idle");
    step();
    EXPECT_EQ(shown(), 1U) << "particles end by themselves, but for those of a unit in battle";
}

TEST_F(EffectTest, GoesWithWhomItFollows) {
    const auto effect = EffectManager::PlayEffect(3, &unit);
    unit.localPosition = {20, 0, 0};
    step();
    EXPECT_EQ(effect->object().position(), Vec3(20, 3, 0));
    unit.setActive(false);
    pass(3);
    EXPECT_FALSE(effect);
}

TEST_F(EffectTest, AnAnimatedOneEndsWithItsStates) {
    const auto effect =
        EffectManager::PlayEffect("fx_ui_glow", &unit, {.attach = true, .animStateNames = {"rise", "fall"}});
    ASSERT_TRUE(effect);
    auto& animator = *effect->object().get<Animator>();
    animator.play("rise");
    pass(0.3);
    // Leaving "rise" doesn't end the effect, as "fall" is in its list too. It goes once that has
    // played out, here between 0.4 and 0.8 seconds later.
    animator.play("fall");
    pass(0.4);
    EXPECT_TRUE(effect);
    pass(0.4);
    EXPECT_FALSE(effect);
}

TEST_F(EffectTest, ASquadHasOneWayAndOneGoal) {
    auto& paths = SquadPaths::Instance();
    const ObjID squad(EnumCategory::Squad, 1, 1);
    const auto shown = [] {
        step();
        std::size_t count = 0;
        for (const SceneObject* const root : rootObjects()) count += root->getAll<EffectEntity>().size();
        return count;
    };
    // Without a line there is nothing to push to, and kind 5 has no asset to make one from.
    EXPECT_FALSE(paths.PushPathLine(squad, {0, 0, 0}, {1, 0, 0}));
    EXPECT_FALSE(paths.CreatePathLine(squad, {5}));
    ASSERT_TRUE(paths.CreatePathLine(squad, {1, false, 0, 0.5f}));
    const auto* const line = paths.CreatePathLine(squad, {1});
    ASSERT_TRUE(line);
    EXPECT_EQ(shown(), 2U) << "the old one fades";
    pass(0.8);
    EXPECT_EQ(shown(), 1U);
    // Pieces that are too short are refused: 0.03 is, 0.04 isn't. The first arc below is only
    // 0.001 long, its radius times an angle of 1.
    EXPECT_FALSE(paths.PushPathLine(squad, {0, 0, 0}, {0.03f, 0, 0}));
    EXPECT_TRUE(paths.PushPathLine(squad, {0, 0, 0}, {0.04f, 0, 0}));
    EXPECT_FALSE(paths.PushPathArc(squad, {0, 0, 0}, 0.001f, 0, 1, true));
    EXPECT_TRUE(paths.PushPathArc(squad, {0, 0, 0}, 2, 0, 1, true));
    EXPECT_EQ(line->object().get<LineRenderer>()->points.size(), 17U);
    paths.RemovePathLineMark(squad);
    EXPECT_FALSE(paths.PushPathLine(squad, {0, 0, 0}, {1, 0, 0}));
}

struct Attacker : Component {
    Routine Shoot() {
        // A local of the coroutine, so the effects go when its frame is destroyed, whether it ran
        // to its end or was stopped. The lifeTime of 100 keeps them from ending by themselves
        // first.
        EffectBunch tracer;
        tracer.Add(EffectManager::PlayEffect("fx_projectile_shell", &object(), {.attach = true, .lifeTime = 100}));
        co_await seconds(2);
    }
};
TEST_F(EffectTest, AShotTakesItsEffectsWithIt) {
    auto& attacker = unit.add<Attacker>();
    // Destroying the attacker has to come last, because the other rounds still use the unit and
    // its component.
    const struct {
        const char* name;
        void (*end)(Attacker&, RoutineHandle&);
    } cases[] = {
        {"hits", [](Attacker&, RoutineHandle&) { pass(2.1); }},
        {"is stopped", [](Attacker&, RoutineHandle& shot) { shot.stop(); }},
        {"its attacker is hidden", [](Attacker& who, RoutineHandle&) { who.object().setActive(false); }},
        {"its attacker is destroyed", [](Attacker& who, RoutineHandle&) { destroyNow(who.object()); }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        unit.setActive(true);
        RoutineHandle shot = attacker.run(attacker.Shoot());
        step();
        EXPECT_TRUE(AnyPlays());
        c.end(attacker, shot);
        step();
        EXPECT_FALSE(AnyPlays());
    }
}

TEST_F(EffectTest, IsKeptAsLongAsItsReasonHolds) {
    {
        // Showing the same kind again keeps the entity, another kind replaces it at once and 0
        // ends it. The last Show gives the destructor something to end at the closing brace.
        KeptEffect shield;
        shield.Show(2, unit);
        const Ref<EffectEntity> first = shield.Entity();
        shield.Show(2, unit);
        EXPECT_EQ(shield.Entity(), first.get());
        shield.Show(1, unit);
        EXPECT_FALSE(first);
        EXPECT_TRUE(shield.Entity());
        shield.Show(0, unit);
        EXPECT_FALSE(AnyPlays());
        shield.Show(2, unit);
    }
    EXPECT_FALSE(AnyPlays());
}

TEST(PointCache, IsReadWholeOrNotAtAll) {
    const auto file = [](std::int32_t points, std::int32_t frames, int numbers) {
        // A header of 32 bytes, then three floats for each point of each frame: 2 points in 3
        // frames need 18. They count up from 1, so a value tells its place in the file.
        std::string bytes = "POINTCACHE2 ";
        const auto add = [&](auto number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); };
        add(std::int32_t(1)), add(points), add(0.0f), add(1.0f), add(frames);
        for (int i = 1; i <= numbers; ++i) add(static_cast<float>(i));
        return bytes;
    };
    const auto cache = PointCache::Read(file(2, 3, 18), 2);
    ASSERT_TRUE(cache);
    // The second point is 4, 5, 6 in the file; doubled by the scale and with the last two swapped,
    // it is (8, 12, 10).
    EXPECT_EQ(cache->Frame(0)[1], Vec3(8, 12, 10)) << "the file has the depth before the height";
    // A frame past the end gives the last one.
    EXPECT_EQ(cache->Frame(5)[0], cache->Frame(2)[0]);
    // The huge counts would overflow a 32-bit product, so the check of the size must not rest on
    // one.
    const struct {
        const char* name;
        std::string bytes;
    } damaged[] = {{"too short", file(2, 3, 17)},
                   {"no points", file(0, 3, 18)},
                   {"no frames", file(2, -1, 18)},
                   {"more than any file has", file(0x7FFFFFFF, 0x7FFFFFFF, 18)},
                   {"no header", "POINT"}};
    for (const auto& c : damaged) EXPECT_FALSE(PointCache::Read(c.bytes, 1)) << c.name;
}

}  // namespace
}  // namespace game
