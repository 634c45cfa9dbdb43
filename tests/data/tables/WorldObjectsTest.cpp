/*
 * Checks the tables behind things shown in the world: far view rules, object menus, models that
 * talk, assets to load ahead and hero voices. Each test loads its sample, compares what the
 * lookups give and frees the table at its end. The samples mix rows that fit with near misses,
 * such as another case or an absent kind, as the lookups go by names and by order.
 */
#include <gtest/gtest.h>

#include <set>

#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_SEAMLESS_HUD_INFO.h"
#include "data/tables/CLIENT_SOUND_HERO_INFO.h"
#include "data/tables/CLIENT_UI_NPCMODEL_INFO.h"
#include "data/tables/CLIENT_UNIT_PREFAB.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(FarView, ShowsWhatTheFirstFittingRuleSays) {
    auto& table = LoadSample<CLIENT_SEAMLESS_HUD_INFO>(R"(
        [SEAMSET]
        Kind  ShowLevel  Category  Cond_Kind  Cond_Owner  Show_Icon  Show_Headup
        1     2          Monster   7          1           true       true
        2     2          Monster   0          4           false      true
        3     2          Monster   7          0           true       false
    )");
    using Shown = CLIENT_SEAMLESS_HUD_INFO::ShownHud;
    using enum EnumOwnerType;
    // A 0 in a condition fits anything. Kind 7 of owner Mine fits rules 1 and 3, and the earlier
    // one wins; Guild falls through to rule 3. AI meets rule 2 before rule 3, and so gets a headup
    // without an icon. Where no rule fits, as for level 3, nothing is shown.
    const std::tuple<int, int, EnumOwnerType, Shown> cases[] = {
        {2, 7, Mine, {true, true}}, {2, 7, Guild, {true, false}},
        {2, 7, AI, {false, true}},  {2, 8, AI, {false, true}},
        {2, 8, Mine, {}},           {3, 7, Mine, {}},
    };
    for (const auto& [level, kind, owner, shown] : cases) {
        EXPECT_EQ(table.CheckHudSet(level, EnumCategory::Monster, kind, owner), shown) << kind << " at " << level;
    }
    table.Free();
}

TEST(ObjectMenus, HaveSixButtons) {
    auto& table = LoadSample<CLIENT_WORLDOBJECTORDER_INFO>(R"(
        [MENU]
        Category  MenuType  Button1          Button4
        101       2         UpgradeBuilding  BuildingInformation
    )");
    using enum eWorldObjectOrder;
    // Missing buttons are filled with NoneOrder, so Button4 stays in the fourth place. An unknown
    // menu gives an empty list, not six empty buttons.
    EXPECT_EQ(table.GetMENUArray(101, 2),
              (std::vector{UpgradeBuilding, NoneOrder, NoneOrder, BuildingInformation, NoneOrder, NoneOrder}));
    EXPECT_TRUE(table.GetMENUArray(101, 3).empty());
    table.Free();
}

TEST(TalkingModels, AreFoundByTheWordsOfTheirAsset) {
    auto& table = LoadSample<CLIENT_UI_NPCMODEL_INFO>(R"(
        [TABLE]
        KIND  AssetName
        1     hero_anna
        2     soldier_npc
        3     monster_01
        4     monster_vehicle
        5     Hero_anna
        6     vehicle_01
    )");
    // The bundle and the root are chosen by separate searches: monster_vehicle takes its bundle
    // from the first word and its root from the second, while monster_01 has a bundle but no root.
    // Case matters, so Hero_anna finds neither, and the absent kind 7 gives empty texts too.
    const std::tuple<int, const char*, const char*> cases[] = {
        {1, "unit_hq_hero", "GUI_ModelView_Hero"},
        {2, "unit_hq_npc", "GUI_ModelView_Hero"},
        {3, "unit_hq_monster", ""},
        {4, "unit_hq_monster", "GUI_ModelView_Vehicle"},
        {5, "", ""},
        {6, "unit_hq_vehicle", "GUI_ModelView_Vehicle"},
        {7, "", ""},
    };
    for (const auto& [kind, bundle, root] : cases) {
        EXPECT_EQ(table.GetAssetBundlePath(kind), bundle) << kind;
        EXPECT_EQ(table.GetModelViewRoot(kind), root) << kind;
    }
    table.Free();
}

TEST(FieldUnits, NameWhatIsWorthLoadingAhead) {
    // The effects are needed first, since the unit table has only their kinds and takes the asset
    // names from here.
    auto& effects = LoadSample<CLIENT_EFFECT_INFO>("[TABLE]\nKIND AssetName\n0 Nothing\n1 Fire\n2 Shell\n3 Blast");
    auto& table = LoadSample<CLIENT_UNIT_PREFAB>(R"(
        [TABLE]
        FieldUnitID  PrefabName
        101007       user_tank
        101008       big_user_tank
        101099       User_tank
        101108       enemy_tank
        [FIELDBATTLEEFFECT]
        ID  AttackAni  KindFire  KindProjectile  KindExplosion
        1   attack     1         0               9
        2   attack     1         0               3
        3   Attack     2         0               0
    )");
    using Assets = std::map<std::int64_t, std::string_view>;
    // Fire is named by two attacks but listed once. Kind 0 means no effect even though a row 0
    // exists, and kind 9 has no row to take a name from. Shell is missing because its animation is
    // written with a capital letter.
    EXPECT_EQ(table.GetDicPoolEffect(), (Assets{{1, "Fire"}, {3, "Blast"}}));
    EXPECT_EQ(table.GetDicPoolUnit(), (Assets{{101008, "big_user_tank"}}));
    table.Free();
    effects.Free();
}

TEST(HeroVoices, VaryBetweenTheirRecordings) {
    auto& table = LoadSample<CLIENT_SOUND_HERO_INFO>("[TABLE]\nKIND VoiceType AssetNames\n1 1 a,b,c\n1 2 -");
    const auto* const voice = table.GetTABLE(1, 1);
    std::set<std::string_view> heard;
    // With even draws, the chance that 200 tries miss one of three names is about 3 * (2/3)^200,
    // far too small to ever fail the test.
    for (int i = 0; i < 200; ++i) heard.insert(voice->GetRandomAssetName());
    EXPECT_EQ(heard, (std::set<std::string_view>{"a", "b", "c"}));
    EXPECT_EQ(voice->GetAssetName(), "a");
    // A voice without recordings gives an empty name; there is nothing to draw from.
    EXPECT_EQ(table.GetTABLE(1, 2)->GetRandomAssetName(), "");
    table.Free();
}

}  // namespace
}  // namespace game
