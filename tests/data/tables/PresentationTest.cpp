/*
 * Checks the client tables behind what a player sees: buff texts, guild hints, unit markers,
 * battle forecasts, hunting lines, screen margins, HUD offsets and chat phrases. Each test loads
 * sample rows, asks for hits, fallbacks and misses, and ends with Free. LoadSample fills one
 * shared instance per table, so a reference taken from an earlier load also sees the rows of a
 * later one. The phone model and the language are global state that some of the answers depend on.
 */
#include <gtest/gtest.h>

#include "data/LocalStore.h"
#include "data/tables/CLIENT_ADJUSTMENT_INFO.h"
#include "data/tables/CLIENT_AUTO_TRANSLATION_INFO.h"
#include "data/tables/CLIENT_BATTLE_PREDICTION_INFO.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/CLIENT_DTB_HUNTING_DIALOGUE.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_GUILD_INFO.h"
#include "data/tables/CLIENT_HUD_TRANSFORM_INFO.h"
#include "engine/Device.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(BuffContents, AreFoundByEffectTargetTypeAndRecipient) {
    auto& table = LoadSample<CLIENT_BUFF_CONTENT_INFO>(R"(
        [BUFFEFFECT]
        BuffEffectID    Textkey
        BaseDamage      DAMAGE
        BaseDamage:1:0  STRONGER
        [BUFFINFO]
        KIND  BuffEffectID  BuffTarget       Type         Recipient
        1     BaseDamage    (Soldier.1:7)    Passive      Own
        2     BaseDamage    (Soldier.1)      Passive      Own
        3     BaseDamage    (Soldier.1)      SkillTroop   Enemy
        4     BaseDamage    (Soldier.1)      Passive      Alliance
        5     -             (Soldier.1)      Passive      Own
    )");
    table.PostLoad();
    const std::uint64_t damage = ObjID(EnumBuffCategory::BaseDamage, 0).ContentID();
    const std::uint64_t soldier = ObjID::MakeContentID(EnumCategory::Soldier, 1);
    // BaseDamage and BaseDamage:1:0 are separate keys, and an ObjID with value 0 finds the plain
    // one.
    EXPECT_EQ(table.GetBUFFEFFECT(damage)->Textkey, "DAMAGE");

    struct Case {
        const char* name;
        EnumBuffType type;
        EnumBuffRecipient recipient;
        std::int64_t KIND;
    };
    // The search goes from exact to general: the type and recipient asked for, then Passive for
    // that recipient, then Passive for Own. GuildArea for Enemy has neither of the first two and
    // ends at row 1. Rows 1 and 2 share a key, since the value 7 in Soldier.1:7 is not part of the
    // content id, and the earlier row stays.
    const Case cases[] = {
        {"the earlier of two", EnumBuffType::Passive, EnumBuffRecipient::Own, 1},
        {"its own type", EnumBuffType::SkillTroop, EnumBuffRecipient::Enemy, 3},
        {"passive for the same recipient", EnumBuffType::SkillTroop, EnumBuffRecipient::Alliance, 4},
        {"passive for oneself", EnumBuffType::GuildArea, EnumBuffRecipient::Enemy, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const auto* const info = table.GetBUFFINFO(damage, soldier, c.type, c.recipient);
        ASSERT_TRUE(info);
        EXPECT_EQ(info->KIND, c.KIND);
    }
    EXPECT_FALSE(table.GetBUFFINFO(damage, soldier + 1));
    // Row 5 names no effect, and it can't be reached through effect id 0 either.
    EXPECT_FALSE(table.GetBUFFINFO(0, soldier));
    table.Free();
}

TEST(GuildPresentation, CountsRecommendationsInTheOrderOfTheirRows) {
    auto& table = LoadSample<CLIENT_GUILD_INFO>("[GUILDINFO]\nKIND Index TextKey\n1 3 THIRD\n2 0 NONE\n3 1 FIRST");
    // Row 2 has Index 0 and is left out of the count.
    EXPECT_EQ(table.GetRecommendInfoCount(), 2);
    // The argument is a position among the counted rows, starting at 0, and not the Index column:
    // 0 gives THIRD, whose Index is 3. Positions outside the range give an empty text.
    const std::pair<int, const char*> cases[] = {{-1, ""}, {0, "THIRD"}, {1, "FIRST"}, {2, ""}};
    for (const auto& [index, key] : cases) EXPECT_EQ(table.GetRecommendTextKey(index), key) << index;
    EXPECT_NE(table.GetRandomRecommendInfo(), "");
    // Refills the instance behind the same reference. With Index 0 alone there is nothing to draw
    // from, and the result is empty.
    LoadSample<CLIENT_GUILD_INFO>("[GUILDINFO]\nKIND Index TextKey\n2 0 NONE");
    EXPECT_EQ(table.GetRandomRecommendInfo(), "");
    table.Free();
}

TEST(Effects, MarkDefendersBySortOfUnit) {
    auto& table = LoadSample<CLIENT_EFFECT_INFO>(R"(
        [CONST]
        FX_UI_SELECT_DEF_01  5
        FX_UI_SELECT_DEF_02  6
        [TABLE]
        KIND  AssetName
        6     Wings
        5     Ring
    )");
    // Joins the names without a separator, so one string shows both which effects are returned and
    // in what order.
    const auto marks = [&](EnumBattleSelectEffectType type, EnumCategory category) {
        std::string names;
        for (const auto* effect : table.GetBattleUnitSelectEffect(type, category)) names += effect->AssetName;
        return names;
    };
    using Side = EnumBattleSelectEffectType;
    // An aircraft gets both marks and a structure only the first. Ring leads although its row
    // comes second.
    EXPECT_EQ(marks(Side::Defender, EnumCategory::Aircraft), "RingWings");
    EXPECT_EQ(marks(Side::Defender, EnumCategory::Structure), "Ring");
    EXPECT_EQ(marks(Side::Defender, EnumCategory::Item), "");
    EXPECT_EQ(marks(Side::Attacker, EnumCategory::Aircraft), "");
    // The first constant still points to 5, which now has no row; that effect is left out instead
    // of being returned as null.
    LoadSample<CLIENT_EFFECT_INFO>("[CONST]\nFX_UI_SELECT_DEF_01 5\nFX_UI_SELECT_DEF_02 6\n[TABLE]\nKIND\n6");
    EXPECT_EQ(table.GetBattleUnitSelectEffect(Side::Defender, EnumCategory::Aircraft).size(), 1u) << "no row for 5";
    table.Free();
}

TEST(BattlePrediction, ComparesCastles) {
    auto& table = LoadSample<CLIENT_BATTLE_PREDICTION_INFO>(R"(
        [TABLE]
        KIND  Type  Lv  CommandPostLv
        1     2     10  9
        2     1     10  20
        3     1     10  30
        4     3     10  1
        [CALC]
        KIND  Win  Unforseeable
        1     5    -2
    )");
    using enum EnumBattlePredictionType;
    using enum EnumBattlePredictionResultType;
    // The first PVP row for level 10 sets the measure, 20; the row with 30 is ignored. The
    // castle's lead over it is then compared with CALC: 25 leads by 5 and wins, 24 by 4 and ties,
    // 18 is at -2 and still ties, and 17 is at -3 and loses. Level 11 has no row, which also means
    // a tie.
    const std::tuple<EnumBattlePredictionType, int, int, EnumBattlePredictionResultType> cases[] = {
        {PVP, 25, 10, Win},  {PVP, 24, 10, Tie}, {PVP, 18, 10, Tie},
        {PVP, 17, 10, Lose}, {PVP, 99, 11, Tie}, {DTB, 99, 10, Tie},
    };
    for (const auto& [type, castle, level, result] : cases) {
        EXPECT_EQ(table.GetPrediction(type, castle, level), result) << castle << " against " << level;
    }
    table.Free();
}

TEST(HuntingDialogue, LetsTheFirstGroupSpeakThatFits) {
    auto& table = LoadSample<CLIENT_DTB_HUNTING_DIALOGUE>(R"(
        [TABLE]
        KIND  Type  LevelGapMin  LevelGapMax
        3     1     -500         -10
        0     1     -9           -5
        4     1     -9           -1
        5     1     0            500
        6     1     0            500
        7     2     0            500
        [DATA]
        KIND  Index  TextKey
        0     1      NOBODY
        3     1      WEAK
        4     1      EVEN
        6     1      LATER
        7     1      WON
    )");
    using enum DTB_BATTLE_STATE;
    // The first row of the state whose range holds the gap is final, even if it has nothing to
    // say. At -5 that is KIND 0, which gives no text although 4 would fit too, and at 0 it is 5,
    // which has no line, so LATER is not used. Gaps beyond 100 either way give nothing, although
    // the ranges run to 500.
    const std::tuple<DTB_BATTLE_STATE, int, const char*> cases[] = {
        {USER_TO_DTB_START, -101, ""}, {USER_TO_DTB_START, -100, "WEAK"}, {USER_TO_DTB_START, -10, "WEAK"},
        {USER_TO_DTB_START, -5, ""},   {USER_TO_DTB_START, -1, "EVEN"},   {USER_TO_DTB_START, 0, ""},
        {USER_TO_DTB_WIN, 100, "WON"}, {USER_TO_DTB_WIN, 101, ""},        {USER_TO_DTB_LOSE, 0, ""},
    };
    for (const auto& [state, gap, key] : cases) EXPECT_EQ(table.GetdTbBattleText(state, gap), key) << gap;
    table.Free();
}

TEST(Adjustments, AreThoseOfThePhone) {
    auto& table = LoadSample<CLIENT_ADJUSTMENT_INFO>(R"(
        [TABLE]
        KIND  DeviceIdentifiyer  HasNotch  HasHomeBar  ChatBarStyle  MarginSize
        1     Slim               true      true        1             30
        2     Slim               false     false       0             0
    )");
    // The device is global, so the old model is kept here and put back once the lookups by model
    // are done.
    const std::string model = std::exchange(engine::device().model, "Slim");
    // Two rows are named Slim, and the values expected here are those of the first.
    EXPECT_TRUE(table.HasNotch());
    EXPECT_TRUE(table.HasHomeBar());
    EXPECT_EQ(table.GetMarginSize(), 30);
    EXPECT_EQ(table.GetChatBarStyle(), ChatBarType::Half);
    // The name must match in full and in case. Without a match there is no home bar, and the chat
    // bar style is Bottom.
    for (const char* const unlisted : {"slim", "Slim 2", ""}) {
        engine::device().model = unlisted;
        EXPECT_FALSE(table.HasHomeBar());
        EXPECT_EQ(table.GetChatBarStyle(), ChatBarType::Bottom);
    }
    engine::device().model = model;

    // Passes tab-separated text straight to the table to get a quoted cell: the quotes are
    // dropped, while the comma and the space stay part of the name.
    table.LoadText("[FIELDNAMES]\nKIND\tDeviceIdentifiyer\n[TABLE]\n1\t\"Wide, 2\"\tfalse\tfalse\t0\t8\tfalse\n",
                   "quoted");
    EXPECT_TRUE(table.FindDevice("Wide, 2"));
    table.Free();
}

TEST(HUDTransforms, HaveAnOffsetForEachAttachPoint) {
    auto& table = LoadSample<CLIENT_HUD_TRANSFORM_INFO>(R"(
        [TABLE]
        ContentID     NamePlate  HPBar    UnLock   NoneWorldObjectHUD
        (Building.1)  (1,0,0)    (2,0,0)  (3,0,0)  (4,0,0)
        [DEFAULT]
        Category  NamePlate  Bonus
        Building  (5,0,0)    (6,0,0)
    )");
    const auto* const content = table.GetTABLE(ObjID(EnumCategory::Building, 1));
    const auto* const category = table.GetDEFAULT(static_cast<std::int64_t>(EnumCategory::Building));
    ASSERT_TRUE(content && category);
    using enum eHUDMirroredTransform;
    // Each case holds the x expected from the content row, then from the category row. A point
    // without a column in that table gives 0, such as Bonus for the content or HPBar for the
    // category, and so do _NotAssigned and _Max.
    const std::tuple<eHUDMirroredTransform, float, float> cases[] = {
        {_NotAssigned, 0, 0}, {NamePlate, 1, 5},          {HPBar, 2, 0}, {Unlock, 3, 0},
        {Bonus, 0, 6},        {NoneWorldObjectHUD, 4, 0}, {_Max, 0, 0},
    };
    for (const auto& [point, own, general] : cases) {
        EXPECT_EQ(content->GetPosition(point).x, own) << static_cast<int>(point);
        EXPECT_EQ(category->GetPosition(point).x, general) << static_cast<int>(point);
    }
    table.Free();
}

struct ChatPhrases : LocalStore {};

TEST_F(ChatPhrases, AreTranslatedForWhoReadsThem) {
    auto& table = LoadSample<CLIENT_AUTO_TRANSLATION_INFO>(R"(
        [TABLE]
        ChatMessage  ChatMessage_KR  ChatMessage_EN  ChatMessage_JP  ChatMessage_RU
        gg           korean          english         japanese        russian
    )");
    // Russian gives an empty text even though its column is filled in.
    const std::pair<const char*, const char*> cases[] = {
        {"KOR", "korean"}, {"ENG", "english"}, {"JPN", "japanese"}, {"RUS", ""}};
    for (const auto& [language, text] : cases) {
        LocalData::Language = language;
        EXPECT_EQ(table.GetPreTrans("gg"), text) << language;
    }
    LocalData::Language = "ENG";
    // Phrases are matched by case: gg is listed, GG is not.
    EXPECT_EQ(table.GetPreTrans("GG"), "");
    table.Free();
}

}  // namespace
}  // namespace game
