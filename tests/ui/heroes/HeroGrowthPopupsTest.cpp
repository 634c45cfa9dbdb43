// What makes a hero grow besides experience: items that give levels, and pieces for skills.
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "net/answer/GS_HERO.h"
#include "net/answer/GS_INVEN.h"
#include "net/proto/GS_HERO.h"
#include "net/proto/GS_INVEN.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/heroes/GUI_HeroLevelUpDetailPopup.h"
#include "ui/heroes/GUI_HeroLevelUpPopup.h"
#include "ui/heroes/GUI_SkillEnhanceDetailPopup.h"
#include "ui/heroes/GUI_SkillEnhancePopup.h"
#include "ui/troops/SquadsFixture.h"

namespace game {
namespace {

// Three heroes whose level tables end at different points. The first stands at level 1 and needs
// grade 2 from level 3 on. The second stands at 9, the one level his table has, so he can't rise
// at all. The third stands at 5 and may go up to 7. The numbers expected below follow from these
// tables, so a changed row changes the results of several tests.
struct HeroItems : SquadsFixture {
    HeroItems() {
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Name Properties\n60 HEROLEVELUP Manual (HeroLevelUp.0:3:6)");
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  Requirements    Properties
            1     1   -               (CP.2034:BASE:100)
            1     2   -               (CP.2034:BASE:120)
            1     3   (Awaken.0:2)    (CP.2034:BASE:140)
            1     4   (Awaken.0:2)    (CP.2034:BASE:160)
            2     9   -               (CP.2035:BASE:100)
            3     5   -               (CP.2034:BASE:100)
            3     6   -               (CP.2034:BASE:120)
            3     7   -               (CP.2034:BASE:140)
            [DEFAULT]
            KIND  Name  UnitType
            1     Ann   Soldier
            2     Bob   Vehicle
            3     Cid   Soldier)");
        Give(kManual, 1);
        Own({{}, {.level = 9}, {.level = 5}});
    }
    // Looks the row up by the hero's ID, so no test depends on how the popup sorts its list. A tap
    // toggles: a second one on the same hero takes the choice back.
    void Tap(int hero) {
        auto& sheet = *Opened<GUI_HeroLevelUpPopup>()->sheet_List;
        const int row = sheet.FindItemIndexByData<GUI_HeroLevelUpPopup::ItemData>(
            [&](const auto& each) { return each.id == Hero(hero); });
        EXPECT_TRUE(tap(*sheet.FindBlockGameObjectAt(row)));
        step();
    }
    static inline const ObjID kManual{EnumCategory::Item, 60, 1};
};

// The levels gained are cut by three things: the last level the item reaches, the last row in the
// hero's table, and the first row that asks for a grade he hasn't got. The limit tells which of
// them stopped him.
TEST_F(HeroItems, GiveAsManyLevelsAsAHeroMayHave) {
    const struct {
        const char* name;
        int hero;
        // How many levels the item gives, then the highest level it can lead to. {3, 6} takes a
        // hero from 5 only to 6, though it offers three levels and his table goes on to 7.
        Util::ItemLevels item;
        std::int64_t levels;
        Util::LevelsByItem::Limit limit;
        std::int64_t grade;  // the grade that the hero needs first, if any
    } cases[] = {
        {"first another grade", 1, {3, 9}, 1, Util::LevelsByItem::Grade, 2},
        {"the item goes no further", 3, {3, 6}, 1, Util::LevelsByItem::Highest, 0},
        {"all", 3, {2, 9}, 2, Util::LevelsByItem::None, 0},
        {"he is beyond it", 2, {3, 6}, 0, Util::LevelsByItem::Highest, 0},
        {"he goes no further", 2, {3, 99}, 0, Util::LevelsByItem::Highest, 0},
        {"far more than there are", 2, {500, 999}, 0, Util::LevelsByItem::Highest, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // In the first case the hero goes from 1 to 2 and stops before 3, which asks for grade 2,
        // so he gets one of the three levels. With {2, 9} the third hero goes from 5 to 7 and gets
        // both, so nothing limits him.
        const Util::LevelsByItem found = Util::GetLevelsByItem(HeroOf(c.hero), c.item);
        EXPECT_EQ(found.levels, c.levels);
        EXPECT_EQ(found.limit, c.limit);
        EXPECT_EQ(found.grade.Value1(), c.grade);
    }
}

// Walks the whole path: pick a hero in the list, go on to the detail popup, send the request, and
// take first a refusal and then a success.
TEST_F(HeroItems, AreUsedForTheHeroWhomThePlayerPicks) {
    GUI_HeroLevelUpPopup& popup = *Open<GUI_HeroLevelUpPopup>({.ItemKind = 60});
    EXPECT_FALSE(popup.btn_Use->isEnabled());
    // He is at level 9 and has no further row, so the item can do nothing for him and the popup
    // says so.
    Tap(2);
    EXPECT_EQ(popup.lbl_CanExecDesc->text, "COMMON_HERO_LEVEL_UP_DESC_06");
    Tap(1);
    EXPECT_EQ(popup.lbl_CanExecDesc->text, "COMMON_HERO_LEVEL_UP_DESC_03");
    // The item could give more than the one level that is free to him, so the popup also shows
    // which grade holds him back.
    EXPECT_TRUE(popup.goRequirements->active());
    Tap(1);
    EXPECT_FALSE(popup.btn_Use->isEnabled()) << "he has thought better of it";
    Tap(1);
    popup.btn_Use->click();
    step();
    EXPECT_FALSE(Opened<GUI_HeroLevelUpPopup>());
    GUI_HeroLevelUpDetailPopup& detail = *Opened<GUI_HeroLevelUpDetailPopup>();
    // He rises from 1 to 2 only, because level 3 needs another grade. The second line is his power
    // at level 2, which the table gives as 120.
    EXPECT_EQ(detail.m_List_HeroInfo[0].m_lbl_NextLv->text, "2");
    EXPECT_EQ(detail.m_List_HeroInfo[1].m_lbl_NextLv->text, "120");
    detail.m_btn_Use->click();
    // The second click comes before any answer and must not send a second request, or two items
    // could be spent.
    detail.m_btn_Use->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_INVEN_USE_HEROLEVELUP_REQ), 1);
    Refuse(ePACKET_ID::GS_INVEN_USE_HEROLEVELUP_ACK, 1005);
    // A refusal has to free the button again, otherwise the player couldn't retry without
    // reopening the popup.
    EXPECT_TRUE(detail.m_btn_Use->isEnabled());
    detail.m_btn_Use->click();
    Answer(answer::GS_INVEN_USE_HEROLEVELUP_ACK{});
    EXPECT_EQ(detail.m_lbl_Dec->text, "COMMON_HERO_LEVEL_UP_POP_LVUP");
}

// The detail popup must judge by the hero's present level and not only by an answer to its own
// request, which may never arrive.
TEST_F(HeroItems, AreNotOfferedAgainAfterALogin) {
    Give(kManual, 2);
    auto& detail = *Open<GUI_HeroLevelUpDetailPopup>({.HeroID = Hero(1), .ItemKind = 60, .LevelUpValue = 1});
    EXPECT_TRUE(detail.m_btn_Use->active());
    // Level 2 is the level 1 he had at the opening plus the LevelUpValue of 1, so the aim of this
    // popup is already reached.
    Own({{.level = 2}, {.level = 9}, {.level = 5}});  // the item was used, but the answer was lost
    // No answer comes in this test. The refresh alone has to make the popup compare the levels and
    // show the same end as after a successful use.
    scene->RefreshAll();
    EXPECT_FALSE(detail.m_btn_Use->active());
    EXPECT_EQ(detail.m_lbl_Dec->text, "COMMON_HERO_LEVEL_UP_POP_LVUP");
}

// A tap on a wounded hero leads to the heal popup instead of choosing him. Once he is well, that
// popup closes by itself and the choice is made up for, without another tap.
TEST_F(HeroItems, HealTheWoundedFirst) {
    Own({{.state = EnumHeroState::Wounded}, {.level = 9}, {.level = 5}});
    Open<GUI_HeroLevelUpPopup>({.ItemKind = 60});
    Tap(1);
    ASSERT_TRUE(Opened<GUI_HealPopup>());
    // The same three heroes again, the first no longer wounded. Nothing here touches the heal
    // popup, so it has to notice the change within the half second that follows.
    Own({{}, {.level = 9}, {.level = 5}});
    pass(0.5);
    EXPECT_FALSE(Opened<GUI_HealPopup>());
    EXPECT_TRUE(Opened<GUI_HeroLevelUpPopup>()->btn_Use->isEnabled()) << "he is chosen now";
}

// One hero with two skills. Skill 1, from the explore table, leads to battle skill 11 with a
// MaxEnhance of 0, so it can't be enhanced. Skill 2 leads to battle skill 12, which allows two
// steps, the first for 5 pieces and the second for 6.
struct HeroSkillItems : SquadsFixture {
    HeroSkillItems() {
        LoadSample<COMMON_SKILL_INFO>(R"(
            [TABLE]
            KIND  SkillType    LinkSkills        ConsumptionPiece  EnhanceLevelGroupKIND
            1     BattleSkill  (BattleSkill.11)  (Item.81)         5
            2     BattleSkill  (BattleSkill.12)  (Item.82)         5
            [ENHANCELEVELGROUP]
            KIND  Level  PieceCount
            5     1      5
            5     2      6)");
        LoadSample<COMMON_BATTLE_SKILL_INFO>("[TABLE]\nKIND Name Desc MaxEnhance\n11 Shot SHOT 0\n12 Blow BLOW 2");
        LoadSample<COMMON_EXPLORE_HERO_INFO>("[GRADE]\nKIND GradeLV BattleSkills\n1 1 (HeroSkill.1:1)");
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV
            1     1
            [DEFAULT]
            KIND  Name  UnitType
            1     Ann   Soldier
            [GRADE]
            KIND  GradeLV  GradePiece  Skills           CombineConsumption
            1     1        0           (HeroSkill.2:1)  (Item.90))");
        Receive(Ann(0));
        // Three of the skill's own pieces and two of item 90, which the hero's grade names in
        // CombineConsumption, make 5 together: exactly the price of the first step and one short
        // of the second.
        Give(ObjID(EnumCategory::Item, 82, 1), 3);
        Give(ObjID(EnumCategory::Item, 90, 2), 2);
    }
    // The last part of the skill's ID holds how often it has been enhanced. The same hero serves
    // for the first state and for the server's answer, so the two differ in nothing else.
    static answer::INFO_HERO Enhanced(int times) {
        return {.HeroID = Hero(1),
                .LV = 1,
                .AwakenLV = 1,
                .SquadID = 1,
                .SkillEnhances = {ObjID(EnumCategory::HeroSkill, 2, 1, times)}};
    }
    static answer::GS_BASE_ASSET_UPDATE_NFY Ann(int times) {
        return {.Squads = {{.GameObjID = Squad(1), .Heroes = {Enhanced(times)}}}};
    }
};

// Follows one enhancement from the list to the detail popup and back out, with a refusal on the
// way. The detail popup stays on the step it was opened for until the player closes it.
TEST_F(HeroSkillItems, EnhanceOneStepAfterTheOther) {
    GUI_SkillEnhancePopup& popup = *Open<GUI_SkillEnhancePopup>({.heroID = Hero(1)});
    auto& skills = *popup.sheet_SkillList;
    EXPECT_EQ(skills.ItemCount(), 2);
    EXPECT_TRUE(skills.GetItemData<GUI_SkillEnhancePopup::SkillItemData>(1)->isSelected) << "the first can't grow";
    // A row that can't grow answers a tap with a message only; the choice stays on the other
    // skill, so the button remains usable.
    EXPECT_TRUE(tap(*skills.FindBlockGameObjectAt(0)));
    EXPECT_EQ(Toast(), "BASE_UI_HERO_CAMP_SKILL_ENHANCE_9");
    EXPECT_TRUE(popup.btn_Enhance->isEnabled()) << "other pieces make up for his own";
    popup.btn_Enhance->click();
    step();
    EXPECT_FALSE(Opened<GUI_SkillEnhancePopup>());

    GUI_SkillEnhanceDetailPopup& detail = *Opened<GUI_SkillEnhanceDetailPopup>();
    // At no enhancement the label is hidden rather than showing +0.
    EXPECT_FALSE(detail.currSkill->lbl_Enhance->active());
    EXPECT_EQ(detail.afterSkill->lbl_Enhance->text, "+1");
    detail.btn_Enhance->click();
    detail.btn_Enhance->click();
    // As with the level item, clicks made while an answer is awaited are swallowed.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_HERO_SKILL_ENHANCE_REQ), 1);
    Refuse(ePACKET_ID::GS_HERO_SKILL_ENHANCE_ACK, 1005);
    EXPECT_TRUE(detail.btn_Enhance->isEnabled());
    detail.btn_Enhance->click();
    Answer(answer::GS_HERO_SKILL_ENHANCE_ACK{.Hero = {Enhanced(1)}});
    step();
    // The hero now stands at +1. A popup that counted on from his new state would show +2 here, a
    // step the player hasn't asked for.
    EXPECT_EQ(detail.afterSkill->lbl_Enhance->text, "+1") << "what he has done";
    EXPECT_FALSE(detail.btn_Enhance->isEnabled()) << "the next step has another price";
    detail.btn_Cancel->click();
    step();
    EXPECT_FALSE(Opened<GUI_SkillEnhanceDetailPopup>());
}

}  // namespace
}  // namespace game
