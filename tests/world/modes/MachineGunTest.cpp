/*
 * Plays whole matches at the machine gun on sample tables, with the test in the role of the
 * server. The fixture loads the tables and puts up the building, Begin opens a match and waits
 * until it runs, and a test then shoots, clicks or lets time pass. Requests are taken with Asked
 * or CountAsked, and replies are put in with Answer or Give. The match is held by the static
 * MachineGunViewManager rather than by the fixture, so it has to be reset after each test.
 */
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "net/answer/GS_MACHINEGUN.h"
#include "net/proto/GS_MACHINEGUN.h"
#include "ui/modes/GUI_ContentsRewardPopup.h"
#include "ui/modes/GUI_MachineGun.h"
#include "ui/modes/GUI_NanoKilledPopup.h"
#include "world/modes/CameraComponent_MachineGunView.h"
#include "world/modes/MachineGunTargets.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/territory/TerritoryFixture.h"

namespace game {
namespace {

struct MachineGun : TerritoryFixture {
    MachineGun() {
        // Rates count in ten-thousandths. An HPRate of 5000 adds half, so 10 hit points become 10
        // + 10 * 5000 / 10000 = 15, while a PointRate of 10000 leaves the points as they are.
        LoadSample<COMMON_MACHINEGUNMODE>(R"(
            [CONST]
            BOSS_KIND  100
            MAX_LV     3
            [MODETABLE]
            KIND  TimeLimit  Monster      ExplosionObject  FinishDelayTime  HPRate  PointRate  BossActiveRate  BomberSkillKIND  TutorialActive  TalkBoxKIND
            1     60         1,1,101      5                1                5000    10000      1000000         1                FALSE           7
            2     10         1            -                0                0       10000      0               0                FALSE           0
            [ENEMYTABLE]
            KIND  HP  UnitAsset  StartAnimationName  EndAnimationName  Speed  WayPointGroup  Point
            1     10  zombie     walk                die               1      9              20
            101   10  boss       walk                die               1      9              30
            [EXPLOSIONTABLE]
            KIND  UnitAsset  HP  Damage  AttackRange  AnimationClipName  WayPointGroup
            5     drum       1   100     50           burst              9
            [BOMBERTABLE]
            KIND  ActiveTime
            1     30
            [WEAPONTABLE]
            KIND  Damage  FireRate  ReloadBullet
            1     5       10        4
            [MISSILETABLE]
            KIND  AssetName   Speed  Damage  AttackRange  CoolTime  AfterEffect  LifeTime
            1     fx_missile  100    1       10           30        fx_boom      5
            [TALKBOXTABLE]
            KIND  RequirementsTime  TextKeyTime    LifeTime
            7     5,6,7             ONE,TWO,THREE  4
        )");
        Build(eBuildingKind::MACHINEGUNMODE, 1);
    }
    // The manager is static and would carry an open match into the next test.
    ~MachineGun() override { MachineGunViewManager::ResetMachineGunMode(); }

    // Goes in steps of 0.1 so that things happen in turn, as they do over many frames. Rounding
    // can add one more step, so waits are approximate and the checks after them leave some room.
    static void Pass(double time) {
        for (; time > 0; time -= 0.1) step(0.1);
    }
    // Gives the match up to 50 steps, 5 seconds, to start. It returns void because ASSERT_TRUE
    // leaves the function without a value.
    static void Begin(std::int64_t kind) {
        MachineGunViewManager::InitMachiGunView(kind);
        for (int i = 0; i < 50 && !MachineGunViewManager::IsPlaying(); ++i) step(0.1);
        Pass(2);  // until the gun is raised
        ASSERT_TRUE(MachineGunViewManager::IsPlaying());
    }
    static CameraComponent_MachineGunView& Gun() {
        return GameCameraController::Find<CameraComponent_MachineGunView>();
    }
    static void Trigger(bool down) { Gun().OnPress(down, {}, Gun().C1->cullingMask); }
    // Looks through the whole scene anew on each call. Fallen enemies that still stand there, for
    // instance while their end animation plays, are left out by their hit points.
    static std::vector<MachineGun_Unit*> Enemies() {
        std::vector<MachineGun_Unit*> living;
        for (const SceneObject* const root : rootObjects()) {
            for (MachineGun_Unit* const unit : root->getAll<MachineGun_Unit>()) {
                if (unit->HP() > 0) living.push_back(unit);
            }
        }
        return living;
    }
};

TEST_F(MachineGun, AMatchIsOverOnceAllHaveFallen) {
    Begin(1);
    ASSERT_EQ(Enemies().size(), 3u);
    EXPECT_EQ(Enemies().front()->HP(), 15) << "half as many hit points more";
    // 100 is far above the 15 hit points, so one shot each is enough.
    for (MachineGun_Unit* const enemy : Enemies()) enemy->ShotUnit(100);
    EXPECT_EQ(MachineGunViewManager::GetScore().bossKills, 1);
    Pass(2);
    const auto* const asked = Asked<proto::GS_MACHINEGUN_MODE_REWARD_REQ>();
    // Two enemies of kind 1 and the boss of kind 101 make 20 + 20 + 30 = 70; the 30 of the boss
    // are also told separately.
    EXPECT_EQ(asked->Point(), 70);
    EXPECT_EQ(asked->BossPoint(), 30);
    EXPECT_EQ(asked->KillCnt(), 3);
    Answer(answer::GS_MACHINEGUN_MODE_REWARD_ACK{});
    step();
    ASSERT_TRUE(Opened<GUI_NanoKilledPopup>());
    EXPECT_EQ(Opened<GUI_NanoKilledPopup>()->m_lbl_KillCnt->text, "3");
    Opened<GUI_NanoKilledPopup>()->m_btn_OK->click();
    // Leaving takes a while, so the view, the main menu and the territory's camera are checked
    // after a wait.
    Pass(3);
    EXPECT_FALSE(MachineGunViewManager::IsOpened());
    EXPECT_FALSE(GUIScene::Instance()->HiddenMainMenuGroup());
    EXPECT_TRUE(dynamic_cast<CamComponent_Territory*>(GameCameraController::CurCamComponet()));
}

TEST_F(MachineGun, GivesItsRewardOnceThoughTheConnectionBreaks) {
    const auto logIn = [] {
        NetGame::Instance().ClearQueuePackets(true);  // what waited for an answer is lost with the connection
        GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
        step();
    };
    // First the request is lost and must be sent again after the login. Then it was heard but its
    // answer was lost: the 70 points are already there, so the popup opens without a second
    // request.
    for (const bool wasHeard : {false, true}) {
        SCOPED_TRACE(wasHeard);
        Begin(1);
        logIn();  // the match goes on
        for (MachineGun_Unit* const enemy : Enemies()) enemy->ShotUnit(100);
        Pass(2);
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_MACHINEGUN_MODE_REWARD_REQ), 1);
        if (wasHeard) Give(EnumResourcePoint::CommanderNaNoModePoint, 70);
        logIn();
        // The bool stands for the count: 1 when the request has to be repeated, 0 when the points
        // have arrived.
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_MACHINEGUN_MODE_REWARD_REQ), !wasHeard);
        if (!wasHeard) Answer(answer::GS_MACHINEGUN_MODE_REWARD_ACK{});
        step();
        ASSERT_TRUE(Opened<GUI_NanoKilledPopup>());
        // With the result on show, one more login must not ask for the reward again.
        logIn();
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_MACHINEGUN_MODE_REWARD_REQ), 0);
        Opened<GUI_NanoKilledPopup>()->m_btn_OK->click();
        Pass(3);
    }
}

TEST_F(MachineGun, ItsTimeRunsOutAndARestartBeginsAnew) {
    Begin(2);
    Pass(5);
    MachineGunViewManager::ReStartMachinGunView(2);
    Pass(4);
    EXPECT_TRUE(MachineGunViewManager::IsPlaying());
    // On the old clock at most 10 - 5 - 4 = 1 second would be left, so more than 5 shows that the
    // restart set it back.
    EXPECT_GT(MachineGunViewManager::SecondsLeft(), 5);
    Pass(10);
    EXPECT_FALSE(MachineGunViewManager::IsPlaying());
    const auto* const asked = Asked<proto::GS_MACHINEGUN_MODE_REWARD_REQ>();
    // Nobody was shot, yet the result is still sent. A match that ran out of time reports a clear
    // time of 0.
    EXPECT_EQ(asked->KillCnt(), 0);
    EXPECT_EQ(asked->ClearTime(), 0);
    MachineGunViewManager::ReStartMachinGunView(2);
    Pass(4);
    EXPECT_TRUE(Gun().ModelRoot->active());
    Trigger(true);
    Pass(0.5);
    EXPECT_GT(MachineGunViewManager::GetScore().bullets, 0) << "it can be fired again";
    // The clocks go on without any step, and the single step after them must end the match: time
    // spent away counts against the limit of 10.
    engine::passClocks(10);  // in another app
    Pass(0.1);
    EXPECT_FALSE(MachineGunViewManager::IsPlaying());
}

TEST_F(MachineGun, IsTornAwayWithoutATrace) {
    // The bombers appear under this root, which belongs to the test and not to the match. That is
    // why the reset has to remove them itself; they wouldn't go along with the rest.
    auto& place = (new SceneObject("bombers' place"))->add<MachineGunModeEffectInspector>();
    place.FX_Boomber_Root = place.object();
    Begin(1);
    // As long as the ActiveTime in [BOMBERTABLE], after which a bomber must have come.
    Pass(30);
    EXPECT_FALSE(place.object().getAll<MachineGun_Boomber>().empty());
    MachineGunViewManager::ResetMachineGunMode();  // as when the player leaves home
    step();
    EXPECT_TRUE(place.object().getAll<MachineGun_Boomber>().empty()) << "they would bomb the next match";
    EXPECT_FALSE(MachineGunViewManager::IsOpened());
    EXPECT_FALSE(GUIScene::Instance()->HiddenMainMenuGroup());
    EXPECT_FALSE(Opened<GUI_MachineGun>());
}

TEST_F(MachineGun, ItsRewardsEndWithTheLastLevelThatHasSome) {
    Open<GUI_ContentsRewardPopup>({GUI_ContentsRewardPopup::ContentsType::Nano});
    step();
    // MAX_LV is 3, so 1 + 3 = 4.
    EXPECT_EQ(Opened<GUI_ContentsRewardPopup>()->m_Sheet_Reward->ItemCount(), 4);  // a heading and a row for each level
}

TEST_F(MachineGun, FiresWhileAFingerIsDownAndLoadsWhenItIsEmpty) {
    Begin(1);
    ASSERT_TRUE(Gun().IsZoomIn());
    Trigger(true);
    Pass(0.5);
    // A full load is 4 bullets, as ReloadBullet says, so fewer than 4 means that it has fired.
    EXPECT_LT(MachineGunViewManager::Bullets(), 4);
    Pass(3);
    // The score counts shots over the whole match. More than 4 can't come from one load, so it
    // must have loaded by itself with the finger still down.
    EXPECT_GT(MachineGunViewManager::GetScore().bullets, 4) << "it was loaded, and fired on";
    Trigger(false);
    const int fired = MachineGunViewManager::GetScore().bullets;
    Pass(1);
    EXPECT_EQ(MachineGunViewManager::GetScore().bullets, fired);
}

TEST_F(MachineGun, ADrumTakesThoseBesideItAlong) {
    Begin(1);
    for (const SceneObject* const root : rootObjects()) {
        // The drum has 1 hit point and bursts at once. Its damage of 100 exceeds the 15 hit points
        // of the enemies, which nobody shoots at here.
        for (MachineGun_Drum* const drum : root->getAll<MachineGun_Drum>()) drum->ShotUnit(1);
    }
    Pass(0.3);
    EXPECT_TRUE(Enemies().empty());
    EXPECT_EQ(MachineGunViewManager::GetScore().drums, 1);
}

TEST_F(MachineGun, MissilesCoolBeforeTheNext) {
    Begin(1);
    const auto& window = *Opened<GUI_MachineGun>();
    const SceneObject& effect = window._MissileAnim->object();
    EXPECT_FALSE(effect.active());
    window._btn_Skill->click();
    Pass(1.5);
    window._btn_Skill->click();  // too early
    step();
    // Of the 30 seconds 1.5 have passed. Had the second click counted, the time would be back near
    // 30. The label drops the fraction and shows 28.
    EXPECT_NEAR(MachineGunViewManager::MissileCooling().left, 28.5, 0.2);
    EXPECT_EQ(window._lbl_SkillCoolTime->text, "28");
    // The first digit on the clock has to be a 5, as some 56 of the 60 seconds are left.
    EXPECT_EQ(window._lbl_TimeSecond->text.find("5"), window._lbl_TimeSecond->text.find_first_of("0123456789"));
    // Slightly more than the 28.5 that were left, so the effect that tells of the ready missile
    // has begun but not yet ended.
    Pass(28.7);
    EXPECT_TRUE(effect.active());
    EXPECT_FALSE(window._lbl_SkillCoolTime->active());
    Pass(1);
    EXPECT_FALSE(effect.active());

    // Closing asks first; the match ends after the first button of the box is pressed.
    window._btn_Close->click();
    EXPECT_EQ(Box(), "COMMON_NANOMODE_EXIT_DESC");
    Press(Buttons().front());
    Pass(3);
    EXPECT_FALSE(MachineGunViewManager::IsOpened());
}

TEST_F(MachineGun, WhatIsSaidMovesUpAndFades) {
    Begin(1);
    const auto& window = *Opened<GUI_MachineGun>();
    const auto said = [&] {  // the lines that show, from top to bottom
        // Sorted by height with the highest first. Boxes at the same height are joined, so an
        // overlap would show up in the text.
        std::map<float, std::string, std::greater<>> texts;
        for (const auto& box : window.talks) {
            if (box.MainGO->active()) texts[box.MainGO->localPosition.y] += box.lbl_Contents->text + " ";
        }
        std::string all;
        for (const auto& [y, text] : texts) all += text;
        return all;
    };
    // The lines come at 5, 6 and 7 seconds and live for 4. THREE pushes ONE out early, since two
    // fit at a time. TWO ends at 6 + 4 = 10 and THREE at 11, but each takes a moment to fade: TWO
    // still shows at 10.3 and is gone at 10.8.
    const struct {
        double second;
        const char* said;
    } moments[] = {{4.5, ""},        {5.5, "ONE "}, {6.8, "ONE TWO "}, {7.8, "TWO THREE "}, {10.3, "TWO THREE "},
                   {10.8, "THREE "}, {11.8, ""}};
    for (const auto& moment : moments) {
        SCOPED_TRACE(moment.second);
        while (MachineGunViewManager::GetScore().seconds < moment.second) step(0.1);
        EXPECT_EQ(said(), moment.said);
        Opened<GUI_MachineGun>()->Redraw();  // as after a new login; no line is said twice
    }
}

}  // namespace
}  // namespace game
