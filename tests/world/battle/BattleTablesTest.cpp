/*
 * Checks the binary tables that a battle is given. The first test loads small samples of the data
 * tables, builds the expected buffer piece by piece with Hand, and compares it with the result of
 * MakeBattleTables as raw bytes, so types and layout count as well as values. Parts are made
 * before the records that hold them, and several variables are reused from one row to the next.
 * The second test follows BattleDataManager as it makes its tables once, refuses bad data and
 * takes over a buffer brought from outside.
 */
#include <gtest/gtest.h>

#include "core/crypto/Cipher.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_PUBLIC_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "data/tables/COMMON_STRUCTURE_INFO.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_ARTILLERY_INFO.h"
#include "data/tables/COMMON_UNIT_BOSS_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "tools/TableWriter.h"
#include "world/battle/BattleDataManager.h"
#include "world/battle/BattleTables.h"
#include "world/battle/Hand.h"

namespace game {
namespace {

using Made = Hand::Made;

TEST(BattleTables, LieByteForByteAsTheServerHasThem) {
    // The box is scaled axis by axis and then reordered as z, x, y: (1, 2, 3) times (1, 2, 1) is
    // (1, 4, 3), which is expected as (3, 1, 4).
    LoadSample<COMMON_UNIT_PUBLIC_INFO>(R"(
        [TABLE]
        KIND  Category  Scale      CollisionBox  AnimList
        7     Soldier   (1,2,1)    (1,2,3)       [{"KIND":5,"Period":6,"Link":0,"Actions":[8]}]
    )");
    // The sample holds values that must not come through unchanged. Projectile.0 is left out of
    // the list, and the degrees, 4294967301, are 2^32 + 5, of which 32 bits keep 5.
    LoadSample<COMMON_BATTLE_PUBLIC_INFO>(R"(
        [ATTACK]
        KIND  Targetable  ProjectileKinds                   ProjectileOffsets  ProjectileDegrees  LinkAttack
        3     Soldier     (Projectile.0)(Projectile.4)      (1,2,3)            4294967301         (BattleAttack.9)
    )");
    LoadSample<COMMON_HERO_GRADE_INFO>("[CONST]\nBATTLE_DEFAULT_PIECE 2\nDEFAULT_GRADE_PIECE 1");
    // Grade rows count only if their piece is BATTLE_DEFAULT_PIECE, 2 here, so the first one is
    // skipped along with its skill 1. Of the next row's Skills, the buff is dropped. Kind 6 stands
    // between the grades of kind 5 to show that the output is grouped by kind.
    LoadSample<COMMON_HERO_INFO>(R"(
        [TABLE]
        KIND  LV
        5     2
        5     1
        [GRADE]
        KIND  GradeLV  GradePiece  Skills
        5     3        1           (BattleSkill.1)
        5     3        2           (BattleSkill.6)(Buff.1)
        6     1        2           -
        5     4        2           -
    )");
    // The long KIND comes out as kind 4, and Tier goes to a field of its own. BattleAttack.0 is
    // dropped from the attacks, as Projectile.0 is above.
    LoadSample<COMMON_UNIT_SOLDIER_INFO>(R"(
        [TABLE]
        KIND         Tier  PublicInfoKIND  Attacks                           Skills  OnDestroy        MaxLife  LOS
        20000000004  2     7               (BattleAttack.0)(BattleAttack.3)  -       (BattleSkill.8)  500      1.5
    )");
    // A header without rows: this table, like the aircraft and artillery ones, adds nothing to the
    // list of units.
    LoadSample<COMMON_UNIT_VEHICLE_INFO>("[TABLE]\nKIND");
    LoadSample<COMMON_UNIT_AIRCRAFT_INFO>("[TABLE]\nKIND");
    LoadSample<COMMON_UNIT_BOSS_INFO>("[TABLE]\nKIND  Attacks_1\n1  (BattleAttack.3)");
    LoadSample<COMMON_UNIT_ARTILLERY_INFO>("[TABLE]\nKIND");
    LoadSample<COMMON_STRUCTURE_INFO>(
        "[TABLE]\nKIND  MaxLife  IsAttackable  IsScannable  OnTimer\n6 9 -1 1 (BattleSkill.2)");
    // Scaled and reordered like the unit's box: (1, 2, 3) times (2, 1, 1) is (2, 2, 3), expected
    // as (3, 2, 2).
    LoadSample<COMMON_PROJECTILE_INFO>("[TABLE]\nKIND  Scale  MainDim  IsTrackingUnit\n4 (2,1,1) (1,2,3) -1");
    LoadSample<COMMON_MAGIC_OBJECT_INFO>("[TABLE]\nKIND  LifeTime  IsDefelctor\n2 40 1");
    LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND  PublicKIND  BaseDamage\n3 3 70");
    LoadSample<COMMON_BATTLE_SKILL_INFO>(
        "[TABLE]\nKIND  Uninterrubtable  ContentOffsets  ContentID\n8 -1 (1,2,3) (Projectile.4)");
    // 65538 is 2^16 + 2 and is expected as the 16-bit number 2. The fade start ends up in the
    // projectile's record and not among the constants. The second attribute is better than nothing
    // and gets no record.
    LoadSample<COMMON_BATTLE_VALUE>(R"(
        [CONST]
        BATTLE_DIVISION_SQUAD_COUNT   65538
        BATTLE_CALL_FOR_HELP_RANGE    20
        BATTLE_ATTACK_SKILLPOINT      5000
        BATTLE_PROJ_ATTACH_FADE_START 11
        [UNITATTRIBUTE]
        AttributeClass  BetterThan
        1               (2,3)
        2               -
    )");

    // One Hand collects all the parts. Declarations and assignments joined by commas run from left
    // to right, so the order in which names stand in such a line is the order in which the parts
    // are made. Take care when rearranging them, as the finished bytes are compared.
    Hand hand;
    // Rows
    Made dim = hand.Vector(3, 1, 4), sub = hand.Vector(0, 0, 0), actions = hand.List<std::int64_t>({8});
    // Link is 0 in the sample, so it has no field here.
    const Made animation = hand.Record({{0, 5}, {1, std::int64_t{6}}, {3, actions}});
    Made list = hand.List<Made>({animation});
    const Made publicUnit = hand.Record({{0, Content(1006, 0, 7)}, {1, dim}, {2, sub}, {8, list}});

    const Made targets = hand.List<std::uint32_t>({1006}), projectiles = hand.IDs(Content(1151, 0, 4));
    // Offsets swap y and z, unlike boxes: (1, 2, 3) becomes (1, 3, 2).
    const Made offsets = hand.List<Made>({hand.Vector(1, 3, 2)}), degrees = hand.List<std::int32_t>({5});
    Made link = hand.ID(Content(1201, 0, 9)), scale = hand.Vector(0, 0, 0), reaction = hand.Record({});
    const Made publicAttack = hand.Record({{0, Content(1201, 0, 3)},
                                           {16, targets},
                                           {17, projectiles},
                                           {18, offsets},
                                           {19, degrees},
                                           {20, link},
                                           {23, scale},
                                           {24, reaction}});

    // A hero without a row for explore battles has no map of weapons, and a boss has one for each phase.
    Made ids, map, phase, weapons, skills, explore, end, factors;
    // Makes the record of one hero grade. The caller makes the skill list first, and the rest
    // follows in the order of the assignments. Those go to the variables declared above, so after
    // a call they hold the parts of that hero and must be set anew for the next row.
    const auto hero = [&](std::int64_t kind, std::int64_t grade, Made skillIDs, const std::vector<float>& scale) {
        map = hand.Record({{1, skillIDs}}), phase = hand.Record({});
        weapons = hand.Nothing(), skills = hand.List<Made>({map}), explore = hand.Nothing(), end = hand.Nothing();
        factors = hand.List(scale);
        return hand.Record({{0, Content(1005, grade, kind)},
                            {1, Content(1005, 0, 0)},
                            {3, std::int64_t{1}},
                            {6, 1},
                            {7, 1},
                            {8, 1.0f},
                            {9, 1.0f},
                            {10, 1.0f},
                            {11, 1.0f},
                            {14, 1.0f},
                            {15, true},
                            {17, phase},
                            {18, weapons},
                            {19, skills},
                            {20, explore},
                            {21, end},
                            {22, factors}});
    };
    // Kind 5 has two LV rows and gets two factors; kind 6 below has no row and gets an empty list.
    const Made third = hero(5, 3, hand.IDs(Content(1202, 0, 6)), {1, 1}), fourth = hero(5, 4, hand.Nothing(), {1, 1});
    const Made other = hero(6, 1, hand.Nothing(), {});

    // Weapons and skills are lists of maps even for a unit with one phase. The soldier has no
    // skills, yet the list still holds a map, whose IDs are Nothing.
    ids = hand.IDs(Content(1201, 0, 3)), map = hand.Record({{1, ids}});
    ids = hand.Nothing();
    Made skillMap = hand.Record({{1, ids}});
    phase = hand.Record({}), weapons = hand.List<Made>({map}), skills = hand.List<Made>({skillMap});
    explore = hand.Nothing(), end = hand.IDs(Content(1202, 0, 8)), factors = hand.List<float>({});
    const Made soldier = hand.Record({{0, Content(1006, 1, 4)},
                                      {1, Content(1006, 0, 7)},
                                      {2, std::int16_t{2}},
                                      {3, std::int64_t{500}},
                                      {14, 1.5f},
                                      {17, phase},
                                      {18, weapons},
                                      {19, skills},
                                      {20, explore},
                                      {21, end},
                                      {22, factors}});

    // Six maps are made in one go: keys 0 to 2 for the weapons, then 0 to 2 for the skills.
    // Attacks_1 fills the weapons' key 1 and the other five stay without IDs. The lists are made
    // afterwards, from the first three and the last three.
    std::vector<Made> maps;
    for (const int list : {0, 1}) {
        for (int key = 0; key < 3; ++key) {
            ids = list == 0 && key == 1 ? hand.IDs(Content(1201, 0, 3)) : hand.Nothing();
            maps.push_back(hand.Record({{0, key}, {1, ids}}));
        }
    }
    phase = hand.Record({}), weapons = hand.List<Made>({maps.begin(), maps.begin() + 3});
    skills = hand.List<Made>({maps.begin() + 3, maps.end()});
    explore = hand.Nothing(), end = hand.Nothing(), factors = hand.List<float>({});
    const Made boss = hand.Record({{0, Content(1009, 1, 1)},
                                   {1, Content(1009, 0, 0)},
                                   {17, phase},
                                   {18, weapons},
                                   {19, skills},
                                   {20, explore},
                                   {21, end},
                                   {22, factors}});

    const Made onTimer = hand.IDs(Content(1202, 0, 2)), onCollision = hand.Nothing();
    // Set anew, since the variable is shared with the units above.
    end = hand.Nothing();
    const Made structure = hand.Record({{0, Content(1060, 0, 6)},
                                        {1, Content(1060, 0, 0)},
                                        {2, std::int64_t{9}},
                                        {9, true},
                                        {15, onTimer},
                                        {16, onCollision},
                                        {17, end}});

    dim = hand.Vector(3, 2, 2), sub = hand.Vector(0, 0, 0);
    const Made pivot = hand.Vector(0, 0, 0), hit = hand.Record({});
    const Made inFlight = hand.Record({{7, 1}}), onHit = hand.Record({{7, 1}});
    // The 11 is BATTLE_PROJ_ATTACH_FADE_START. IsTrackingUnit is -1 in the sample and leaves no
    // field, so here -1 doesn't count as true.
    const Made projectile = hand.Record({{0, Content(1151, 0, 4)},
                                         {1, dim},
                                         {2, sub},
                                         {5, pivot},
                                         {17, std::int64_t{11}},
                                         {23, hit},
                                         {24, inFlight},
                                         {25, onHit}});

    ids = hand.Nothing();
    const Made magic =
        hand.Record({{0, Content(1152, 0, 2)}, {1, Content(1152, 0, 0)}, {4, std::int64_t{40}}, {7, true}, {9, ids}});
    const Made attack =
        hand.Record({{0, Content(1201, 0, 3)}, {1, Content(1201, 0, 3)}, {2, 3}, {3, std::int64_t{70}}});

    const Made params = hand.List<std::uint16_t>({}), noTargets = hand.List<std::uint32_t>({});
    const Made content = hand.ID(Content(1151, 0, 4)), places = hand.List<Made>({hand.Vector(1, 3, 2)});
    const Made dests = hand.Nothing();
    // The names are reused for the skill's parts. An attack's link is an ID, while a skill's is a
    // record, empty here.
    link = hand.Record({}), scale = hand.Vector(0, 0, 0), reaction = hand.Record({});
    // Uninterrubtable is -1 and is expected as true in field 8, unlike the projectile's flag, so
    // the two can't share one way of reading.
    const Made skill = hand.Record({{0, Content(1202, 0, 8)},
                                    {1, 8},
                                    {8, true},
                                    {27, params},
                                    {29, noTargets},
                                    {30, content},
                                    {34, places},
                                    {35, dests},
                                    {36, link},
                                    {39, scale},
                                    {40, reaction}});

    // The constants, and the lists of rows
    const Made help = hand.List<float>({20, 0}), factor = hand.Vector(0, 0, 0);
    const Made better = hand.List<std::int32_t>({2, 3}), attribute = hand.Record({{0, 1}, {1, better}});
    const Made attributes = hand.List<Made>({attribute});
    // The range of 20 becomes a list with 0 as its second number, and the skill points are scaled
    // by 0.0001, which makes 5000 into 0.5.
    const Made constants =
        hand.Record({{3, std::int16_t{2}}, {9, help}, {12, factor}, {14, 5000 * 0.0001f}, {25, attributes}});
    std::vector<Hand::Field> tables{{0, constants}};
    // The order decides the field numbers. Heroes, soldiers and bosses share the first list.
    const std::vector<Made> lists[] = {{third, fourth, other, soldier, boss},
                                       {projectile},
                                       {magic},
                                       {structure},
                                       {attack},
                                       {skill},
                                       {publicUnit},
                                       {publicAttack}};
    // The constants already take up field 0, so the size before each push gives the next free
    // number: 1 for the units up to 8 for the public attacks.
    for (const auto& rows : lists) tables.push_back({static_cast<int>(tables.size()), hand.List(rows)});
    const Made all = hand.Record(tables);
    EXPECT_EQ(MakeBattleTables(), hand.Finish(hand.Record({{0, all}})));
}

TEST(BattleTables, AreMadeOnceUnlessABattleBringsItsOwn) {
    LoadSample<COMMON_BATTLE_VALUE>("[CONST]\nBATTLE_STOP_RANGE 1");
    // Begins without tables that an earlier test may have left, so that the first call really
    // makes them and returns true.
    BattleDataManager::DestroyInstance();
    auto& tables = BattleDataManager::Instance();
    EXPECT_TRUE(tables.InitializeBattleData());
    // A copy, because the manager's buffer is replaced further down.
    const std::vector<std::uint8_t> own(tables.GetBattleDataBuffer().begin(), tables.GetBattleDataBuffer().end());
    EXPECT_FALSE(tables.InitializeBattleData());

    LoadSample<COMMON_BATTLE_VALUE>("[CONST]\nBATTLE_STOP_RANGE 2");
    const auto brought = MakeBattleTables();
    // If both were equal, the comparisons below couldn't tell a replaced buffer from a kept one.
    ASSERT_NE(brought, own);
    EXPECT_FALSE(tables.SetDataString({}));
    // Neither empty data nor 40 bytes that aren't tables may touch the buffer in use.
    EXPECT_FALSE(tables.SetDataString(std::vector<std::uint8_t>(40, 0xFF)));
    EXPECT_TRUE(std::ranges::equal(tables.GetBattleDataBuffer(), own));
    EXPECT_TRUE(tables.SetDataString(brought));
    EXPECT_TRUE(std::ranges::equal(tables.GetBattleDataBuffer(), brought));
    // The digest must belong to the brought bytes, so it has to change together with the buffer.
    const std::string digest = Digest("SHA1", {reinterpret_cast<const char*>(brought.data()), brought.size()});
    EXPECT_EQ(std::string(tables.GetBattleDataCrypto().begin(), tables.GetBattleDataCrypto().end()), digest);
    BattleDataManager::DestroyInstance();
}

}  // namespace
}  // namespace game
