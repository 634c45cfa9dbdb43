// The bar above an explore battle.
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_WAVE_INFO.h"
#include "data/tables/COMMON_UNIT_BOSS_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "ui/MessageFixture.h"
#include "ui/battles/GUI_BattleSuppressionTop.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/ExploreStage.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {
namespace {

using Top = GUI_BattleSuppressionTop;

// Fight(1) enters the suppression stage with three waves and Fight(2) the tutorial with two. The
// sample tables are loaded before that, in the constructor.
struct SuppressionTop : BattleFixture, MessagePlace {
    SuppressionTop() {
        // The boss test depends on these delays: 0.4 seconds after the blow the first gauge has
        // arrived and the second is still moving, and a second later that one has ended too.
        LoadSample<CLIENT_CONST_INFO>("[CONST]\nHPGAGUEDELAY_FIRSTTIME 0.2\nHPGAGUEDELAY_SECONDTIME 1");
        // One letter for each sprite lets a test compare a whole row of wave points as a short
        // string.
        LoadSample<CLIENT_SPRITE_INFO>(
            "[SPRITE]\nSpriteKey SpriteName\nSPR_ICON_WAVE_ING o\nSPR_ICON_WAVE_END x\nSPR_ICON_WAVE_BOSS B");
        LoadSample<CLIENT_EXPLOREBATTLE_INFO>("[STAGE]\nKIND Desc WaveCount\n1 Harbour 3\n2 School 2");
        // Wave 13 is the one with a boss, through spawn 2, so the third point of stage 1 gets the
        // boss sprite.
        LoadSample<COMMON_EXPLOREBATTLE_WAVE_INFO>(R"(
            [WAVE]
            KIND  WavePosIndex  Spawns
            11    0             (1)
            12    1             (1)
            13    2             (1,2)
            [SPAWN]
            KIND  Unit
            1     (Soldier.1)
            2     (Soldier.1),(Boss.1))");
        // Chapter 4 and stage 7 give the title "4-7 Harbour", and ExploreTime.2 is the limit of
        // two seconds in the star test.
        LoadSample<COMMON_EXPLOREBATTLE_INFO>(R"(
            [STAGE]
            KIND  Type         Chapter  Stage  Waves       ClearCondition
            1     Suppression  4        7      (11,12,13)  (ExploreTime.2)
            2     Tutorial     1        1      (12,11)     -)");
        StandIn::Instance().onStep = [] {};
    }
    const Top& Fight(int stage) {
        // The stage number becomes the kind of the opponent's id. It must be set before the battle
        // data is made and entered.
        monster = ObjID(EnumCategory::ExploreBattle, static_cast<std::uint32_t>(stage));
        Enter(Data(CombatOf(EnumBattle::BATTLE_EXPLORE)));
        LocalData::BattleTimeScale = 1;
        return *Opened<Top>();
    }
};

TEST_F(SuppressionTop, ShowsHowFarTheSquadsHaveCome) {
    const Top& bar = Fight(1);
    EXPECT_EQ(bar.lbl_StageDesc->text, "4-7 Harbour");
    // Takes a step, then writes the sprite of each point, with an asterisk where the animation is
    // active. "x* o B " thus means that the first wave is finished and still marked.
    const auto points = [&] {
        step();
        std::string shown;
        for (const auto& point : bar.stage3->points) {
            shown += point.spr_wavepoint->spriteName + (point.ani_wavepoint->active() ? "* " : " ");
        }
        return shown;
    };
    EXPECT_EQ(points(), "o o B ");
    EXPECT_FALSE(bar.stage2->prg_stage->active());
    ExploreStage::NotifyStageJobStart(0, EnumStageState::STAGE_WAVESPAWN, 0);
    EXPECT_EQ(points(), "o* o B ");
    ExploreStage::NotifyStageJobEnd(0, EnumStageState::STAGE_WAVESPAWN, 0);
    EXPECT_EQ(points(), "x* o B ");
    // Wave 1 is skipped on purpose: its point stays "o", the mark moves from the first point to
    // the third, and the boss's point keeps its own sprite even when finished.
    ExploreStage::NotifyStageJobEnd(2, EnumStageState::STAGE_WAVESPAWN, 2);
    EXPECT_EQ(points(), "x o B* ");
}

TEST_F(SuppressionTop, StrikesOutWhatEarnsNoStarAnyMore) {
    hero = ObjID(EnumCategory::Hero, 7, 5);
    const Top& bar = Fight(1);
    EXPECT_TRUE(bar.conditions.objectAt(0).active());
    EXPECT_FALSE(bar.conditions.objectAt(1).active());
    EXPECT_EQ(bar.conditions[0].lbl_ClearGradeCondition->text, "COMMON_EXPLORE_STAR_TIME");
    const auto isStruckOut = [&] { return bar.conditions[0].ani_clearGrade_Line->active(); };
    while (BattleManager::GetPassedBattleTime() < 2) Pass(0.05);
    // The loop ends just past two seconds of battle time, so this looks at about 2.5 and the next
    // check at about 3.5. The star isn't lost at the first moment after 2.
    Pass(0.5);
    EXPECT_FALSE(isStruckOut()) << "two seconds are allowed";
    Pass(1);
    EXPECT_TRUE(isStruckOut());
}

TEST_F(SuppressionTop, WarnsOfTheBossAndShowsHisHealth) {
    const Top& bar = Fight(1);
    const ObjID boss(EnumCategory::Boss, 1, 50);
    // The warning holds the controls while it is shown. Once it is over, the boss's gauge takes
    // the place of the wave points.
    Top::ActiveBossAppear();
    Pass(0.2);
    EXPECT_TRUE(bar.go_BattleWarning->active());
    EXPECT_TRUE(bar.HoldCtrlEvent());
    Pass(1.5);
    EXPECT_FALSE(bar.go_BattleWarning->active());
    EXPECT_FALSE(bar.HoldCtrlEvent());
    EXPECT_TRUE(bar.boss.object().active());
    EXPECT_FALSE(bar.stage3->prg_stage->active());
    // The last argument is set here, and the gauge shakes at once, before any time has passed.
    Top::ShowBossHealth(boss, 0.4f, true);
    EXPECT_EQ(bar.boss->ani_BossProgressbar->state().name, "fx_ui_gauge_shake_p");
    Pass(0.4);
    EXPECT_FLOAT_EQ(*bar.boss->prg_BossHPGauge_Line->value, 0.4f);
    EXPECT_TRUE(bar.boss->obj_HpDownFx->active()) << "the second gauge follows more slowly";
    Pass(1);
    EXPECT_FALSE(bar.boss->obj_HpDownFx->active());
}

TEST_F(SuppressionTop, EmptiesTheBarOfTheGreatBossOnlyWhenHeIsGone) {
    // The bosses differ in the type of their health bar: kind 1 has HPB_BOSSUNIT, kind 2 the
    // ordinary HPB_UNIT.
    LoadSample<COMMON_UNIT_PUBLIC_INFO>(
        "[TABLE]\nKIND Category AssetName HPBarType\n1 Boss giant HPB_BOSSUNIT\n2 Boss guard HPB_UNIT");
    LoadSample<COMMON_UNIT_BOSS_INFO>("[TABLE]\nKIND PublicInfoKIND\n1 1\n2 2");
    const Top& bar = Fight(1);
    const ObjID great(EnumCategory::Boss, 1, 50), lesser(EnumCategory::Boss, 2, 51);
    for (const ObjID& boss : {great, lesser}) {
        WBattleObjContainer::PushBattleObject(defenders, player, monsters, SQUAD_UNIT_DATA{.m_UnitID = boss});
    }
    Top::ShowBossHealth(great, 0.4f);
    // The lesser boss has to fall first. After the great one the bar is at 0, and it could no
    // longer show that the other's fall leaves 0.4 alone.
    for (const auto& [fallen, left] : {std::pair(lesser, 0.4f), {great, 0.0f}}) {
        WBattleObjContainer::RemoveBattleObject(fallen);
        // Longer than the two gauge delays together, 0.2 + 1, so the value has come to rest.
        Pass(1.5);
        EXPECT_FLOAT_EQ(*bar.boss->prg_BossHPGauge_Line->value, left);
    }
}

TEST_F(SuppressionTop, PausesAndSpeedsUpTheFight) {
    const Top& lesson = Fight(2);
    // The tutorial refuses the pause with a toast, so the battle must still be running afterwards.
    lesson.btn_pause->click();
    EXPECT_EQ(Toast(), "E_EXPLORE_TUTORIAL_ALREADY");
    EXPECT_FALSE(BattleManager::IsPauseBattle());
    BattleManager::Reset();
    const Top& bar = Fight(1);
    bar.btn_pause->click();
    EXPECT_EQ(Box(), "COMMON_BATTLE_STOP_POPUP_DESC");
    EXPECT_TRUE(bar.spr_playIcon->active());
    const float before = LocalData::BattleTimeScale;
    // The battle is paused by now, and the speed button must leave the time scale as it was.
    bar.btn_speed->click();
    EXPECT_EQ(LocalData::BattleTimeScale.Value(), before) << "it stands still";
}

}  // namespace
}  // namespace game
