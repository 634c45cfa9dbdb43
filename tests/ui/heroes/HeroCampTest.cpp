// The hero camp, where the player picks a hero, changes the hero's squad, and develops the hero.
#include <regex>

#include "core/jobs/Held.h"
#include "core/time/GameTimer.h"
#include "data/TextFiles.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BUILDING_POWCAMP_INFO.h"
#include "data/tables/COMMON_HERO_CORE_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/player/ContentStateManager.h"
#include "net/answer/GS_CRAFT.h"
#include "net/answer/GS_HERO.h"
#include "net/answer/GS_SQUAD.h"
#include "net/answer/INFO_CONTENTSTATE.h"
#include "net/proto/GS_CRAFT.h"
#include "net/proto/GS_HERO.h"
#include "net/proto/INFO_CONTENTSTATE.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/tooltips/GUI_ToolTip.h"
#include "ui/troops/SquadsFixture.h"

namespace game {
namespace {

using Window = GUI_HeroCampWindow2;

// A mark without behaviour. ShowsThatAHeroIsWellAgain spells this name as the AssetName of the
// recovery effect and then counts these components below a hero's slot, so the table there and the
// name here belong together.
struct HeroIsWell : Component {};
const Named<HeroIsWell> s_well;

// Three heroes whose differences the tests rely on: Ann is level 1, Bob level 9 and Cid level 5
// but of a higher rarity. While all are well the list runs Bob, Cid, Ann. Ann is the one with
// grades, and her level 2 requires grade 2 while her level 3 requires nothing, so Ann(1, 1) is
// held back by her grade and Ann(2, 1) isn't.
struct HeroCamp : SquadsFixture {
    HeroCamp() {
        LoadSample<COMMON_HERO_GRADE_INFO>(
            "[CONST]\nDEFAULT_GRADE_LEVEL 5\nMAX_PIECE_COUNT 0\n[STARUI]\nKIND NormalMiddleStarSprite\n0 STAR");
        LoadSample<COMMON_CONST_INFO>("[CONST]\nSQUAD_UNIT_SLOT_LIMIT 2\nHERO_GEM_LEVEL_UP_MIN_HQ_LEVEL 5\n");
        LoadSample<CLIENT_SPRITE_INFO>("[SPRITE]\nSpriteKey SpriteName\nSTAR star");
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Name\n70 PIECE Shard");
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  EXPMAX  Requirements    Properties
            1     1   100     -               (CP.2034:BASE:100)
            1     2   100     (Awaken.0:2)    (CP.2034:BASE:120)
            1     3   100     -               (CP.2034:BASE:140)
            2     9   100     -               (CP.2035:BASE:100)
            3     5   100     -               (CP.2034:BASE:100)
            [DEFAULT]
            KIND  Name  UnitType  Rare
            1     Ann   Soldier   1
            2     Bob   Vehicle   1
            3     Cid   Soldier   2
            [GRADE]
            KIND  GradeLV  GradePiece  Consumptions
            1     1        0           (Item.70:10)
            1     2        0           (Item.70:20))");
        Own({{.units = {ObjID(kVeteran, 2)}}, {.level = 9, .units = {ObjID(kTank, 1)}}, {.level = 5}});
    }
    // What the server would tell about Ann, with no pieces, skills or equipment. Tests fill in
    // such fields on a copy and send it inside squad 1, which SquadID has to match.
    static answer::INFO_HERO Ann(int level, int grade) {
        return {.HeroID = Hero(1), .LV = level, .AwakenLV = grade, .SquadID = 1};
    }
    // Gives an empty text if no tooltip is open. Tests that expect a hint write
    // GUI_ToolTip_One.json first, so that there is a tooltip to open.
    std::string Hint() const {
        const auto* const hint = scene->FindDisplay<GUI_ToolTip>([](const auto& each) { return each.IsOpened(); });
        return hint ? hint->lbl_contents->text : "";
    }
    void GivePieces(int count) { Give(ObjID(EnumCategory::Item, 70, 1), count); }
    // Looks the row up by the hero's id because rows move: wounds and levels change the order of
    // the list. The step at the end lets the window take in the choice before a test looks at it.
    void Tap(int hero) {
        auto& sheet = *Opened<Window>()->sheetHeroList;
        const int row =
            sheet.FindItemIndexByData<CampHero>([&](const CampHero& each) { return each.id == Hero(hero); });
        EXPECT_TRUE(tap(*sheet.FindBlockGameObjectAt(row)));
        step();
    }
    std::string Shown() const { return Opened<Window>()->details.panel->lblName->text; }
};

TEST_F(HeroCamp, RaisesAHeroOnceAndTellsOfIt) {
    // 20 pieces cover the Consumptions of either of Ann's two grade rows.
    GivePieces(20);
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {Ann(1, 1)}}}});
    auto& camp = *Open<Window>({.hero = Hero(1)});
    EXPECT_EQ(camp.grades.Looked(), (Util::HeroStep{2, 0})) << "what he can have next";
    camp.grades.panel->m_btnGradeUp->click();
    // The second click comes before the answer and must not send another request.
    camp.grades.panel->m_btnGradeUp->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_HERO_UPGRADE_REQ), 1);

    Answer(answer::GS_HERO_UPGRADE_ACK{.HeroID = Hero(1), .Hero = {Ann(1, 2)}});
    // The rise has two phases. Touches are held while it plays, which is over within 3 seconds;
    // then it waits for the player's OK. The details keep the old single star through both and
    // show two after the OK, though the hero's data has been new since the answer.
    step();
    EXPECT_TRUE(camp.IsRising() && Held::Is(Hold::Touches));
    pass(3);
    EXPECT_FALSE(Held::Is(Hold::Touches));
    EXPECT_EQ(camp.details.panel->stars.Text(), "star+") << "until he has seen it";
    EXPECT_TRUE(tap(*camp.rise.panel->btnGradeUpOk));
    pass(5);
    EXPECT_FALSE(camp.IsRising() || camp.rise.panel.object().active());
    EXPECT_EQ(camp.details.panel->stars.Text(), "star star+");
}

TEST_F(HeroCamp, GoesOnWhileAStarIsLitForAPieceOfAGrade) {
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {Ann(1, 1)}}}});
    auto& camp = *Open<Window>({.hero = Hero(1)});
    answer::INFO_HERO ann = Ann(1, 1);
    // A piece leaves the grade at 1, so this is the small form of a rise: the state panel stays
    // visible and touches get through. That is why Tap(2) can work here in the middle of it, and
    // why changing the hero has to end it.
    ann.AwakenPiece = 1;
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {ann}}}});
    step();
    EXPECT_TRUE(camp.IsRising());
    EXPECT_TRUE(camp.state.panel.object().active());
    Tap(2);
    EXPECT_EQ(Shown(), "Bob");
    EXPECT_FALSE(camp.IsRising()) << "it was about Ann";
}

// In each case an answer with drawn skills arrives while the window is open. The toasts say, in
// order, that the skill changes at once because it is the first, that there already is a skill,
// and that there is an error. A drawn skill is confirmed without asking the player in both of the
// first two cases.
TEST_F(HeroCamp, TakesADrawnSkillAndSaysWhatItReplaces) {
    Open<Window>({.hero = Hero(1)});
    const ObjID skill(EnumCategory::HeroSkill, 1, 1);
    const struct {
        const char* name;
        std::vector<ObjID> had, drawn;
        const char* told;
    } cases[] = {{"the first one", {}, {skill}, "최초 시행이므로 바로 바뀝니다."},
                 {"another one", {skill}, {skill}, "기존에 스킬이 있습니다."},
                 {"none", {skill}, {}, "오류입니다."}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        answer::INFO_HERO ann = Ann(1, 1);
        ann.HeroSkills = c.had;
        ann.TempSaveRandSkills = c.drawn;
        Answer(answer::GS_HERO_SKILL_RANDOM_ACK{.Hero = {ann}});
        EXPECT_EQ(Toast(), c.told);
        if (!c.drawn.empty()) EXPECT_EQ(Asked<proto::GS_HERO_SKILL_CONFIRM_REQ>()->HeroID(), Hero(1));
        // Covers both outcomes: after a confirmation there is no second request, and with nothing
        // drawn there is none at all.
        EXPECT_TRUE(HasAskedNothing());
        pass(5);  // until the toast has gone
    }
}

TEST_F(HeroCamp, TakesASkillThatWasDrawnBeforeItOpened) {
    answer::INFO_HERO ann = Ann(1, 1);
    ann.TempSaveRandSkills = {ObjID(EnumCategory::HeroSkill, 1, 1)};
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {ann}}}});
    // Opened for Bob on purpose: the skill left unconfirmed is Ann's, so the window has to look
    // beyond the hero it shows.
    Open<Window>({.hero = Hero(2)});
    EXPECT_EQ(Asked<proto::GS_HERO_SKILL_CONFIRM_REQ>()->HeroID(), Hero(1));
}

TEST_F(HeroCamp, ExplainsWhatAGradeBrings) {
    LoadSample<COMMON_HERO_GRADE_INFO>("[CONST]\nDEFAULT_GRADE_LEVEL 5\nMAX_PIECE_COUNT 4");
    // All three links lead to battle skill 11, so the name stays Shot whatever level the hero
    // skill reaches.
    LoadSample<COMMON_SKILL_INFO>(
        "[TABLE]\nKIND SkillType LinkSkills\n1 BattleSkill (BattleSkill.11),(BattleSkill.11),(BattleSkill.11)");
    LoadSample<COMMON_BATTLE_SKILL_INFO>("[TABLE]\nKIND Name Desc MaxEnhance\n11 Shot SHOT 9");
    LoadSample<CLIENT_SKILL_TOOLTIP_INFO>("[TABLE]\nTooltipKey Desc\nSHOT \"It hurts.\"");
    LoadSample<COMMON_HERO_INFO>(R"(
        [TABLE]
        KIND  LV  EXPMAX
        1     1   100
        [DEFAULT]
        KIND  Name  UnitType
        1     Ann   Soldier
        [GRADE]
        KIND  GradeLV  GradePiece  MaxSkillLevel  Skills
        1     1        0           0              (HeroSkill.1:1)
        1     2        0           0              (HeroSkill.1:1)
        1     3        0           0              (HeroSkill.1:2)
        1     5        0           0              (HeroSkill.1:2)
        1     5        1           0              (HeroSkill.1:2)
        1     6        0           4              (HeroSkill.1:2)
        1     7        0           5              (HeroSkill.1:3))");
    // Each case compares two rows of [GRADE]. From grade 2 to 3 the skill goes from 1 to 2, which
    // names it. From 5 to 6 the skill stays at 2 but MaxSkillLevel goes from 0 to 4, hence
    // "Shot(+4)". From 6 to 7 both grow, 2 to 3 and 4 to 5, and the grown skill wins over the
    // higher limit.
    const struct {
        const char* name;
        Util::HeroStep from, to;
        const char* explained;
    } cases[] = {
        {"nothing opens or grows", {1, 0}, {2, 0}, ""},
        {"a skill grows", {2, 0}, {3, 0}, "Shot"},
        {"a piece beyond the usual grades", {5, 0}, {5, 1}, "BASE_HERO_UPGRADE_LIMIT_BREAK_REQUIREMENT_01_02"},
        {"such a grade", {5, 1}, {6, 0}, "Shot(+4)"},
        {"one with which a skill grows", {6, 0}, {7, 0}, "Shot"},
    };
    const auto have = [](const Util::HeroStep& step) {
        answer::INFO_HERO ann = Ann(1, step.Grade);
        ann.AwakenPiece = step.Piece;
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {ann}}}});
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The order matters: the window has to open on the old step, since it is the change under
        // its eyes that starts the rise and fills the panel.
        have(c.from);
        const auto& panel = *Open<Window>({.hero = Hero(1)})->rise.panel;
        have(c.to);
        step();
        // Drops marks in square brackets from the label, so that "[b]Shot[-]" would compare as
        // "Shot".
        const std::string name = std::regex_replace(panel.lblUnLockSkillName->text, std::regex(R"(\[[^\]]*\])"), "");
        // The label may hold text while its panel is hidden, so a hidden panel counts as no
        // explanation.
        EXPECT_EQ(panel.goUnLockSkill->active() ? name : "", c.explained);
        if (name == "Shot") EXPECT_EQ(panel.lblUnLockSkillDesc->text, "It hurts.");
        scene->CloseDisplay<Window>();
        step();
    }
}

// Grade 2 requires hero level 2 here. At level 1 the window therefore looks at the grade Ann has,
// and the update to level 2 must move it on to the next one without being opened again.
TEST_F(HeroCamp, OffersAGradeOnceItHasBecomePossible) {
    LoadSample<COMMON_HERO_INFO>(R"(
        [TABLE]
        KIND  LV  EXPMAX
        1     1   100
        1     2   100
        [GRADE]
        KIND  GradeLV  GradePiece  Requirements
        1     1        0           -
        1     2        0           (Hero.0:2))");
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {Ann(1, 1)}}}});
    auto& camp = *Open<Window>({.hero = Hero(1)});
    EXPECT_EQ(camp.grades.Looked(), (Util::HeroStep{1, 0}));
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {Ann(2, 1)}}}});
    step();
    EXPECT_EQ(camp.grades.Looked(), (Util::HeroStep{2, 0}));
}

TEST_F(HeroCamp, TellsWhatAHeroLacksWhoIsChosen) {
    WriteResource("ui/GUI_ToolTip_One.json", R"({"components": ["GUI_ToolTip"]})");
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {Ann(1, 1)}}}});
    // Starts with Bob so that tapping Ann is a real change of hero. She lacks the grade 2 that her
    // level 2 requires, and the hint says so.
    Open<Window>({.hero = Hero(2)});
    Tap(1);
    EXPECT_EQ(Hint(), "BASE_HERO_UPGRADE_LIMIT_DESC");
    // The window is already open, so the hero asked for gives way to the one the player has
    // chosen. Tests that need a certain hero shown close the window first.
    Open<Window>({.hero = Hero(3)});
    EXPECT_EQ(Shown(), "Ann") << "whom he looks at";
}

TEST_F(HeroCamp, ComesBackBelowTheHealingFromWhereDollarsAreHad) {
    Own({{.state = EnumHeroState::Wounded}, {.level = 9}, {.level = 5}});
    Open<Window>({.hero = Hero(1)})->state.panel->btnHeal->click();
    step();
    // Leaves for the place where dollars are had, and both displays go away. One Escape from there
    // must bring back the camp together with the popup, not the camp alone.
    Opened<GUI_HealPopup>()->btn_Goto->onClick();
    step();
    EXPECT_FALSE(Opened<Window>() || Opened<GUI_HealPopup>());
    Escape();
    step();
    EXPECT_TRUE(Opened<Window>() && Opened<GUI_HealPopup>());
}

TEST_F(HeroCamp, LeavesNothingBehindWhenItClosesWhileAHeroRises) {
    Open<Window>({.hero = Hero(1)});
    // No request went before this: a higher grade that arrives by itself starts the rise too.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {Ann(1, 2)}}}});
    step();
    EXPECT_TRUE(Opened<Window>()->IsRising() && Held::Is(Hold::Touches));
    // The hold on touches is shared by the whole game. If closing in the middle of the rise left
    // it in place, the player could touch nothing afterwards; nor may the rise go on at the next
    // opening.
    scene->CloseDisplay<Window>();
    step();
    EXPECT_FALSE(Held::Is(Hold::Touches));
    EXPECT_FALSE(Open<Window>({.hero = Hero(1)})->IsRising());
}

TEST_F(HeroCamp, AsksBeforeAChangedSquadIsLeft) {
    // Every way out is tried with every answer, nine rounds in all. hasLeft tells whether the way
    // was really taken; for the tab it asks the editor whether it still holds changes, because the
    // window itself stays open.
    const struct {
        const char* name;
        void (*leave)(HeroCamp& test, Window& camp);
        bool (*hasLeft)(HeroCamp& test);
    } ways[] = {
        {"another hero", [](HeroCamp& test, Window&) { test.Tap(2); },
         [](HeroCamp& test) { return test.Shown() == "Bob"; }},
        {"another tab", [](HeroCamp&, Window& camp) { camp.tabs.Tab(Window::Skill)->click(); },
         [](HeroCamp& test) { return !test.Opened<Window>()->squad.Edited(); }},
        {"the way back",
         [](HeroCamp& test, Window&) { tap(*test.Opened<GUI_WindowTitleMenuBar>()->m_btnMenuBarGoBack); },
         [](HeroCamp& test) { return !test.scene->IsDisplayOpened<Window>(); }},
    };
    const struct {
        const char* button;  // empty: the question is closed without an answer
        bool leaves, saves;
    } answers[] = {
        {"UI_COMMON_CONFIRM_CHECK", true, true}, {"UI_COMMON_CONFIRM_CANCEL", true, false}, {"", false, false}};
    for (const auto& way : ways) {
        for (const auto& answer : answers) {
            SCOPED_TRACE(std::string(way.name) + ", " + answer.button);
            // First the same way with an untouched squad, which must go through without a
            // question. It may have changed the hero or the tab, so the window is closed and
            // opened again before the squad is edited.
            Window& camp = *Open<Window>({.hero = Hero(1), .tab = Window::Squad});
            way.leave(*this, camp);
            EXPECT_EQ(Box(), "");
            EXPECT_TRUE(way.hasLeft(*this)) << "nothing has changed";

            scene->CloseDisplay<Window>();
            Window& again = *Open<Window>({.hero = Hero(1), .tab = Window::Squad});
            // Plays the editor's own event on its first block to change the squad.
            // DropsAChangedSquadOnceItsHeroIsHealedAtOnce shows the size of the change: 60/100
            // becomes 30/100.
            again.squad.panel->m_sheetSquadEdit->GetSheetBlockHandler<SquadEditor::Block>(0)->SendEventToSheet(nullptr,
                                                                                                               1);
            step();
            way.leave(*this, again);
            EXPECT_EQ(Box(), "BASE_UI_HERO_CAMP_DETAIL_DESC_64");
            *answer.button ? Press(answer.button) : Escape();
            step();
            // Confirming saves and leaves, cancelling leaves without saving, and closing the
            // question does neither, so the player stays with the edited squad.
            EXPECT_EQ(way.hasLeft(*this), answer.leaves);
            // The flag compares as 0 or 1. Three of the nine rounds save and each expects a count
            // of 1, so the count begins anew each round.
            EXPECT_EQ(CountAsked(ePACKET_ID::GS_SQUAD_REGISTER_REQ), answer.saves);
            if (answer.saves) Answer(answer::GS_SQUAD_REGISTER_ACK{});
            scene->CloseDisplay<Window>();
            step();
        }
    }
}

TEST_F(HeroCamp, OffersWhatAHeroNeedsNext) {
    // Level 2 to 3 costs the EXPMAX of 100: 100 points are enough, 40 are not. At level 1 the
    // points suffice but grade 2 is missing, and level 3 is the last row, which shows MAX.
    const struct {
        const char* name;
        answer::INFO_HERO ann;
        int points;
        const char* experience;
        bool rises;
    } cases[] = {
        {"enough", Ann(2, 1), 100, "100 / 100", true},
        {"too little", Ann(2, 1), 40, "40 / 100", false},
        {"first another grade", Ann(1, 1), 100, "100 / 100", false},
        {"the highest", Ann(3, 1), 100, "MAX", false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {c.ann}}}});
        // Sets the amount rather than adding to it: after the 100 of the first case the second one
        // shows 40.
        Give(EnumResourcePoint::CommanderOfficerExpPoint, c.points);
        Window& camp = *Open<Window>({.hero = Hero(1)});
        const auto& normal = *camp.state.panel->normal;
        EXPECT_EQ(normal.levelUp.button->active(), c.rises);
        // One of the two buttons stands in for the other, so they must never both show or both be
        // gone.
        EXPECT_EQ(normal.btnLevelUp_Disable->active(), !c.rises);
        EXPECT_EQ(std::regex_replace(normal.lblEXP->text, std::regex(R"(\[[^\]]*\])"), ""), c.experience);
        // Clicked in the cases without a rise as well, where no request may go out; in the first
        // case two clicks make one request.
        normal.levelUp.button->click();
        normal.levelUp.button->click();
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_HERO_GROWUP_REQ), c.rises);
        // The request gets no answer here, so the lock on levelling is opened by hand. Left
        // closed, it could keep the later cases from asking and let them pass for the wrong
        // reason.
        User::HeroContainer().HeroLevelUpLockOff();
        scene->CloseDisplay<Window>();
        step();
    }
}

TEST_F(HeroCamp, RaisesWhatAHeroWearsBySeveralLevelsAtOnce) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nEQUIPMENT_UPGRADE_ONCE_LEVEL_MAX 5\n");
    // The boots start at level 1, so three levels lie ahead. The first two cost 10 + 20 = 30 food
    // and one piece, exactly what Ann's player is given below; the last needs a building of level
    // 9.
    LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
        [TABLE]
        KIND  LV  Pos  Consumptions                 Requirements    Properties
        8     1   1    -                            -               (MaxLife.0:MUL:100)
        8     2   1    (Resource.1:10)              -               (MaxLife.0:MUL:200)
        8     3   1    (Resource.1:20),(Item.70:1)  -               (MaxLife.0:MUL:300)
        8     4   1    (Resource.1:30)              (Building.2:9)  (MaxLife.0:MUL:400))");
    const ObjID boots(EnumCategory::Equipment, 8, 81);
    answer::INFO_HERO ann = Ann(1, 1);
    ann.Equipments = {boots};
    // The item's level travels as bytes packed into Description. ItemID has to be the id listed in
    // the hero's Equipments, or she wouldn't wear it.
    const auto worn = [&](int level) {
        return answer::INFO_ITEM{.ItemID = boots,
                                 .Count = 1,
                                 .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{
                                     .LV = static_cast<std::uint8_t>(level), .Installed = 1})};
    };
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {worn(1)}, .Squads = {{.GameObjID = Squad(1), .Heroes = {ann}}}});
    Give(EnumResourcePoint::Food, 30);
    GivePieces(1);
    Window& camp = *Open<Window>({.hero = Hero(1)});
    EXPECT_TRUE(tap(camp.m_EquipmentSlotUIs[0]->object()));
    step();
    // The equipment panel takes the place of the hero list and the grades while it is open.
    EXPECT_FALSE(camp.sheetHeroList->active() || camp.grades.panel.object().active());
    auto& panel = *camp.equipment.panel;
    EXPECT_EQ(panel.lblBarValue->text, "1/3");
    panel.levels.Select(3);
    EXPECT_FALSE(panel.btnExec->isEnabled()) << "the third needs a larger castle";
    panel.levels.Select(1);
    // Pulls the slider to its far end, which would be all three levels. It falls back to two, the
    // most that can be had without the larger castle.
    camp.equipment.panel.object().find("goBarUpgradeLevel/barUpgradeLevel")->get<Slider>()->value = 1;
    EXPECT_EQ(panel.lblBarValue->text, "2/3") << "where the slider comes to rest";
    EXPECT_EQ(panel.needs.sheet->ItemCount(), 2) << "a row for each thing, whatever the levels";
    panel.btnExec->click();
    panel.btnExec->click();
    // The two clicks ask once, and that one request covers both levels.
    EXPECT_EQ(Asked<proto::GS_CRAFT_EQUIP_UPGRADE_REQ>()->AddLevel(), 2);
    EXPECT_TRUE(HasAskedNothing());
    const std::string before = panel.lblOptionValue->text;
    Answer(answer::GS_CRAFT_EQUIP_UPGRADE_ACK{.Item = {worn(3)}});
    step();
    // From level 3 a single level is left, the one that needs the castle, so the button stays off.
    EXPECT_EQ(panel.lblBarValue->text, "1/1");
    EXPECT_FALSE(panel.btnExec->isEnabled());
    EXPECT_EQ(panel.lblOptionValue->text, before) << "it changes under the player's eyes";
    pass(0.7);
    EXPECT_NE(panel.lblOptionValue->text, before);
    // Level 4 is the last row of the table, so the bar and the arrow to the next value have
    // nothing to show.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {worn(4)}});
    pass(0.7);
    EXPECT_FALSE(panel.goBarUpgradeLevel->active() || panel.goOptionNextArrow->active()) << "there is no other level";
    // The panel's own button and another tab both have to restore the list and the grades. The tap
    // at the end of each round opens the panel again for the next way.
    for (const UIButtonEx* const way : {panel.btnClose.get(), camp.tabs.Tab(Window::Skill)}) {
        EXPECT_FALSE(camp.grades.panel.object().active());
        way->onClick();
        step();
        EXPECT_TRUE(camp.sheetHeroList->active() && camp.grades.panel.object().active());
        EXPECT_TRUE(tap(camp.m_EquipmentSlotUIs[0]->object()));
        step();
    }
}

TEST_F(HeroCamp, TellsFromWhichLevelOnAHeroWearsWhatHeHas) {
    WriteResource("ui/GUI_ToolTip_One.json", R"({"components": ["GUI_ToolTip"]})");
    LoadSample<COMMON_HERO_INFO>(R"(
        [TABLE]
        KIND  LV
        1     1
        1     2
        [DEFAULT]
        KIND  Rare
        1     1
        [EQUIPMENTSLOT]
        Rare  UnlockLV
        1     2)");
    answer::INFO_HERO ann = Ann(1, 1);
    // She has the boots at level 1 already, though her rarity opens the slot at level 2. The slot
    // must stay locked and say so instead of showing them.
    ann.Equipments = {ObjID(EnumCategory::Equipment, 8, 81)};
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {ann}}}});
    Window& camp = *Open<Window>({.hero = Hero(1)});
    EXPECT_TRUE(tap(camp.m_EquipmentSlotUIs[0]->object()));
    step();
    EXPECT_EQ(Hint(), "BASE_UI_HERO_CAMP_DETAIL_DESC_11");
    EXPECT_FALSE(camp.equipment.panel.object().active());
    EXPECT_TRUE(camp.goEquipmentSlotLock->active());
    ann.LV = 2;
    const ObjID mark(EnumNewMark::HeroEquipmentUnlock, 1);
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {ann}}}});
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.NewMarks = {{.NewMarkID = mark, .Value = 1}}});
    step();
    // The first tap after the level has been reached plays the opening of the lock and shows no
    // panel. It is over within the 1.1 seconds, and the second tap opens the equipment.
    for (const bool opens : {false, true}) {
        EXPECT_TRUE(tap(camp.m_EquipmentSlotUIs[0]->object()));
        step();
        EXPECT_EQ(camp.equipment.panel.object().active(), opens) << "first he sees the lock spring open";
        pass(1.1);
    }
}

TEST_F(HeroCamp, FoldsWhatItTellsInDetail) {
    Window& camp = *Open<Window>({.hero = Hero(1)});
    const auto isUnfolded = [&] { return camp.details.panel->exploreDetail.object().active(); };
    EXPECT_TRUE(tap(*camp.details.panel->btnInfoDetail));
    step();
    EXPECT_TRUE(isUnfolded());
    // The details fold by themselves about ten seconds after the tap: still open after 9.5, closed
    // a second later.
    pass(9.5);
    EXPECT_TRUE(isUnfolded());
    pass(1);
    EXPECT_FALSE(isUnfolded());
    EXPECT_TRUE(tap(*camp.details.panel->btnInfoDetail));
    step();
    // It doesn't matter what this button does or whether the tap takes effect on it, so its result
    // isn't checked.
    tap(*camp.btnStoryUI);
    step();
    EXPECT_FALSE(isUnfolded()) << "any touch does it";
}

// Adds real texts to the camp. Without them boxes show bare text keys, and the time filled in for
// {0} couldn't be read.
struct HeroCampInWords : HeroCamp, TextFiles {};
TEST_F(HeroCampInWords, BuysACaptiveFree) {
    LoadSample<COMMON_BUILDING_POWCAMP_INFO>("[TABLE]\nRare Level ParoleValue\n1 1 500");
    answer::INFO_HERO ann = Ann(1, 1);
    ann.OperationState = static_cast<std::int32_t>(EnumHeroState::Imprisoned);
    // Half a second more than the 90 that are shown, so that the steps taken before the box opens
    // don't turn 01:30 into 01:29.
    ann.Description = ToBytes(answer::INFO_HERO_PRISONER{.UserInfo = answer::INFO_USER{.UserID = 8, .Name = "Eve"},
                                                         .EndTime = GameTimer::Now().count() + 90'500});
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {ann}}}});
    LoadTexts("BASE_UI_POWCAMP_DETAIL_DESC_10\t{0} left\n");
    const auto& prison = *Open<Window>({.hero = Hero(1)})->state.panel->prison;
    EXPECT_EQ(prison.lbl_CaptiveInfo->text, "Eve");
    // One dollar short of the 500 in the table, which leads to the shop; exactly 500 is enough and
    // leads to the question.
    Give(EnumResourcePoint::Dollar, 499);
    step();
    EXPECT_TRUE(tap(*prison.btn_CaptiveCost));
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_RESOURCE_CHARGE_DOLLAR_SHOP");
    Escape();
    Give(EnumResourcePoint::Dollar, 500);
    step();
    EXPECT_TRUE(tap(*prison.btn_CaptiveCost));
    EXPECT_EQ(Box(), "01:30 left");
    // The box counts down while it is open, from 90 seconds to 80.
    pass(10);
    EXPECT_EQ(Box(), "01:20 left");
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_PLUNDER_BAIL_REQ), 1);
}

TEST_F(HeroCamp, ShowsThatAHeroIsWellAgain) {
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nFX_UI_RECOVERY_ICON HeroIsWell");
    // Gives Ann's row and whether exactly one mark hangs at her slot. Two marks would count as
    // false, so an effect played twice fails as well.
    const auto healed = [&](int hero) {
        auto& sheet = *Opened<Window>()->sheetHeroList;
        const int row =
            sheet.FindItemIndexByData<CampHero>([&](const CampHero& each) { return each.id == Hero(hero); });
        const auto& slot = sheet.GetSheetBlockHandler<CampHeroBlock>(row)->heroSlot;
        return std::pair(row, (*slot)->goEffectRareRoot->getAll<HeroIsWell>().size() == 1);
    };
    for (const auto state : {EnumHeroState::Wounded, EnumHeroState::Imprisoned}) {
        SCOPED_TRACE(static_cast<int>(state));
        Own({{.state = state}, {.level = 9}, {.level = 5}});
        // Bob is the one shown, so the effect has to come from the list itself and not from Ann
        // being chosen.
        Open<Window>({.hero = Hero(2)});
        step();
        EXPECT_EQ(healed(1), std::pair(0, false));
        Own({{}, {.level = 9}, {.level = 5}});
        step();
        // Wounded or caught, she stands first at row 0; once well, her level 1 puts her last at
        // row 2. The effect has to follow her there, and it is for healing alone: a hero set free
        // gets none.
        EXPECT_EQ(healed(1), std::pair(2, state == EnumHeroState::Wounded)) << "in his new place";
        scene->CloseDisplay<Window>();
        step();
    }
}

TEST_F(HeroCamp, TellsOfEachLevelWhileTheLastOneIsStillTold) {
    // Grade 2 beforehand, since level 2 requires it. A grade that changed during the test would
    // start a rise as well.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {Ann(1, 2)}}}});
    Window& camp = *Open<Window>({.hero = Hero(1)});
    // The messages are siblings below one parent, and those no longer in use stay there inactive,
    // so the active ones are counted.
    const auto told = [&] {
        std::vector<std::string> texts;
        for (const SceneObject* const gain : camp.goOriLevelUpStat->object().parent()->children()) {
            if (gain->active()) texts.push_back(gain->find("lblStats0")->get<Label>()->text);
        }
        return texts;
    };
    for (const int level : {2, 3}) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {Ann(level, 2)}}}});
        pass(0.2);
    }
    EXPECT_EQ(told().size(), 2u);
    // Now the first message is 0.65 seconds old and the second 0.45. One has gone and one is left,
    // so a new message neither replaces the old one nor prolongs it.
    pass(0.25);
    EXPECT_EQ(told().size(), 1u) << "each for its own time";
    pass(1);
    EXPECT_TRUE(told().empty());
}

TEST_F(HeroCamp, DropsAChangedSquadOnceItsHeroIsHealedAtOnce) {
    Own({{.state = EnumHeroState::Wounded, .units = {ObjID(kVeteran, 2)}}, {.level = 9}, {.level = 5}});
    Window& camp = *Open<Window>({.hero = Hero(1), .tab = Window::Squad});
    camp.squad.panel->m_sheetSquadEdit->GetSheetBlockHandler<SquadEditor::Block>(0)->SendEventToSheet(nullptr, 1);
    step();
    // Finds the selected row anew at each call, because healing moves Ann from the top of the list
    // to its end.
    const auto inList = [&] {
        const int row = camp.sheetHeroList->FindItemIndexByData<CampHero>([](const auto& it) { return it.isSelected; });
        return camp.sheetHeroList->GetSheetBlockHandler<CampHeroBlock>(row)->units.m_lblCC->text;
    };
    // The list shows the edited squad too, before anything is saved.
    EXPECT_EQ(camp.squad.panel->m_lblStatCC->text, "30/100");
    EXPECT_EQ(inList(), "30/100");
    Answer(Healed(1));
    // The edit was made to a squad that the healing has now filled up, so it is dropped in both
    // places without a question.
    pass(1.5);
    EXPECT_EQ(camp.squad.panel->m_lblStatCC->text, "60/100");
    EXPECT_EQ(inList(), "60/100");
}

TEST_F(HeroCamp, LetsThePlayerReadOnWhateverHappens) {
    // Ten skills make the sheet longer than its view; with fewer there might be nothing to scroll.
    // The loop builds "(HeroSkill.1:1),(HeroSkill.2:1)" and so on for the grades, and a table row
    // for each skill.
    std::string skills, rows;
    for (int skill = 1; skill <= 10; ++skill) {
        skills += (skill > 1 ? ",(HeroSkill." : "(HeroSkill.") + std::to_string(skill) + ":1)";
        rows += "\n" + std::to_string(skill) + " BattleSkill (BattleSkill.11)";
    }
    LoadSample<COMMON_SKILL_INFO>("[TABLE]\nKIND SkillType LinkSkills" + rows);
    LoadSample<COMMON_HERO_GRADE_INFO>(
        "[CONST]\nDEFAULT_GRADE_LEVEL 5\nMAX_PIECE_COUNT 0\nHERO_LIMITSKILL_UNLOCK_GRADE 1");
    const auto limitSkills = ToBytes(answer::INFO_CONTENTSTATE{
        .ContentStateID = static_cast<std::uint32_t>(EnumContentState::ENABLE_HEROLIMITSKILL)});
    Global::ContentStateManager().Upsert(*static_cast<const proto::INFO_CONTENTSTATE*>(Root(limitSkills)));
    LoadSample<COMMON_HERO_INFO>(
        "[DEFAULT]\nKIND UnitType\n1 Soldier\n[GRADE]\nKIND GradeLV GradePiece Skills\n1 1 0 " + skills + "\n1 2 0 " +
        skills);
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = Squad(1), .Heroes = {Ann(1, 1)}}}});
    Window& camp = *Open<Window>({.hero = Hero(1)});
    UISheet& sheet = *camp.grades.panel->skills.sheet;
    sheet.SetViewPosition(0, 1);
    const float place = sheet.GetViewPositionVertical();
    // Food has nothing to do with the skills, but its arrival may refresh the window, and that
    // must not throw the reader back to the top.
    Give(EnumResourcePoint::Food, 5);
    step();
    // Guards the next check, which would prove nothing if the sheet couldn't scroll.
    EXPECT_GT(place, 0);
    EXPECT_FLOAT_EQ(sheet.GetViewPositionVertical(), place);
    camp.grades.panel->browser.m_btnGradePrev->click();
    step();
    EXPECT_FLOAT_EQ(sheet.GetViewPositionVertical(), 0) << "another grade";
}

TEST_F(HeroCamp, LetsCoresGrowBeforeThePlayersEyes) {
    LoadSample<COMMON_HERO_CORE_INFO>(R"(
        [CONST]
        CORE_OPEN 5
        CORE_SKILL_OPEN 2
        NINTH_PROGRESS_INCREASE 5
        THIRD_PROGRESS_INCREASE 5
        [CORETABLE]
        CoreType  CoreLevel  Requirements  Buff
        1         0          (Hero.0:0)    -
        1         1          (Hero.0:10)   (Buff.1:1)(Buff.2:1)(Buff.3:1)(Buff.4:1)(Buff.5:1)(Buff.6:1)(Buff.7:1)
        1         2          (Hero.0:20)   (Buff.1:1)(Buff.2:1)(Buff.3:1)(Buff.4:1)(Buff.5:1)(Buff.6:1)(Buff.7:1))");
    const auto hero = [](int number, int level, int core) {
        return answer::INFO_SQUAD{.GameObjID = Squad(number),
                                  .Heroes = {{.HeroID = Hero(number),
                                              .LV = level,
                                              .AwakenLV = 1,
                                              .SquadID = number,
                                              .CoreInfo = {{.Type = 1, .LV = core}}}}};
    };
    // Levels 15 and 5 lie halfway between two core levels, which require hero levels 0, 10 and 20.
    // Ann gets no core at all.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {hero(2, 15, 1), hero(3, 5, 0)}});
    Window& camp = *Open<Window>({.hero = Hero(2)});
    const auto fill = [&] { return *camp.coreView.whole->listNinthCoreValues[0].progForeground->value; };
    pass(1.1);
    EXPECT_GT(fill(), 0);
    pass(3);
    // The expected values fit (core level + share of the next) / 3. Level 15 gives (1 + 5 / 10) /
    // 3 = 0.5, and level 18 further down gives (1 + 8 / 10) / 3 = 0.6.
    EXPECT_FLOAT_EQ(fill(), 0.5f) << "level 1 and half of the next";
    Tap(3);
    // Long enough for Cid's growth to be under way or about to start, too short for it to end. By
    // the same sum he would reach 0.5 / 3, so anything above 0 afterwards was carried over to Ann.
    pass(0.6);
    Tap(1);
    pass(2);
    EXPECT_FLOAT_EQ(fill(), 0) << "she has none yet, whatever he was about to show";

    camp.coreView.whole->button->click();
    pass(2);
    EXPECT_TRUE(camp.cores.panel->goLock->active());
    EXPECT_FALSE(camp.details.panel.object().active());
    Tap(2);
    pass(3);
    EXPECT_FALSE(camp.cores.panel->goLock->active());
    // The seven buffs of a core level are there to make this sheet scroll.
    UISheet& buffs = *camp.cores.panel->sheetBuff;
    buffs.SetViewPosition(0, 1);
    const float place = buffs.GetViewPositionVertical();
    Give(ObjID(EnumCategory::Item, 70, 1), 3);
    step();
    EXPECT_GT(place, 0);
    EXPECT_FLOAT_EQ(buffs.GetViewPositionVertical(), place) << "he reads on, whatever he gets";
    EXPECT_EQ(camp.coreView.listThirdCoreValues[0].lblCore->text, "1");
    EXPECT_TRUE(camp.coreView.listThirdCoreValues[2].sprLock->active()) << "his grade is too low";
    // Choosing a tab leaves the cores and brings the details back, and no hold on touches may
    // remain from the change.
    camp.tabs.Tab(Window::Skill)->click();
    pass(2);
    EXPECT_TRUE(camp.details.panel.object().active());
    EXPECT_FALSE(Held::Is(Hold::Touches));

    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {hero(2, 18, 1)}});
    // Shortly after the update the bar is still on its way to 0.6. After closing and opening again
    // it must stand there at the first step, instead of growing from the start as at the first
    // opening.
    pass(0.05);
    EXPECT_LT(fill(), 0.6f);
    scene->CloseDisplay<Window>();
    Open<Window>({.hero = Hero(2)});
    step();
    EXPECT_FLOAT_EQ(fill(), 0.6f) << "what still grew as it closed stands as it will be";
}

TEST_F(HeroCamp, BeginsWithWhoNeedsThePlayer) {
    // Opens the window without naming a hero and closes it again each time, since an open window
    // would keep the hero it shows.
    const auto first = [&] {
        const std::string name = Open<Window>() ? Shown() : "";
        scene->CloseDisplay<Window>();
        step();
        return name;
    };
    EXPECT_EQ(first(), "Bob") << "the first in the list: the highest level";
    GivePieces(20);
    EXPECT_EQ(first(), "Ann") << "she could rise in grade";
    // The pieces are still there, so Ann could still rise, but wounds go first. Between the
    // wounded, Cid's rarity 2 beats Bob's level 9.
    Own({{}, {.level = 9, .state = EnumHeroState::Wounded}, {.level = 5, .state = EnumHeroState::Wounded}});
    EXPECT_EQ(first(), "Cid") << "of two wounded ones the rarer";
    // Being caught goes before a wound, even that of a rarer hero.
    Own({{}, {.level = 9, .state = EnumHeroState::Imprisoned}, {.level = 5, .state = EnumHeroState::Wounded}});
    EXPECT_EQ(first(), "Bob") << "he is caught";
}

}  // namespace
}  // namespace game
