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
        LoadSample<COMMON_MACHINEGUNMODE>(R"(
            [CONST]
            BOSS_KIND  100
            MAX_LV     3
            [MODETABLE]
            KIND  TimeLimit  Monster      ExplosionObject  FinishDelayTime  HPRate  PointRate  BossActiveRate  BomberSkillKIND  TutorialActive
            1     60         1,1,101      5                1                5000    10000      1000000         0                FALSE
            2     10         1            -                0                0       10000      0               0                FALSE
            [ENEMYTABLE]
            KIND  HP  UnitAsset  StartAnimationName  EndAnimationName  Speed  WayPointGroup  Point
            1     10  zombie     walk                die               1      9              20
            101   10  boss       walk                die               1      9              30
            [EXPLOSIONTABLE]
            KIND  UnitAsset  HP  Damage  AttackRange  AnimationClipName  WayPointGroup
            5     drum       1   100     50           burst              9
            [WEAPONTABLE]
            KIND  Damage  FireRate  ReloadBullet
            1     5       10        4
            [MISSILETABLE]
            KIND  AssetName   Speed  Damage  AttackRange  CoolTime  AfterEffect  LifeTime
            1     fx_missile  100    1       10           30        fx_boom      5
        )");
        Build(eBuildingKind::MACHINEGUNMODE, 1);
    }
    ~MachineGun() override { MachineGunViewManager::ResetMachineGunMode(); }

    static void Pass(double time) {
        for (; time > 0; time -= 0.1) step(0.1);
    }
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
    for (MachineGun_Unit* const enemy : Enemies()) enemy->ShotUnit(100);
    EXPECT_EQ(MachineGunViewManager::GetScore().bossKills, 1);
    Pass(2);
    const auto* const asked = Asked<proto::GS_MACHINEGUN_MODE_REWARD_REQ>();
    EXPECT_EQ(asked->Point(), 70);
    EXPECT_EQ(asked->BossPoint(), 30);
    EXPECT_EQ(asked->KillCnt(), 3);
    Answer(answer::GS_MACHINEGUN_MODE_REWARD_ACK{});
    step();
    ASSERT_TRUE(Opened<GUI_NanoKilledPopup>());
    EXPECT_EQ(Opened<GUI_NanoKilledPopup>()->m_lbl_KillCnt->text, "3");
    Opened<GUI_NanoKilledPopup>()->m_btn_OK->click();
    Pass(3);
    EXPECT_FALSE(MachineGunViewManager::IsOpened());
    EXPECT_FALSE(GUIScene::Instance()->HiddenMainMenuGroup());
    EXPECT_TRUE(dynamic_cast<CamComponent_Territory*>(GameCameraController::CurCamComponet()));
}

TEST_F(MachineGun, ItsTimeRunsOutAndARestartBeginsAnew) {
    Begin(2);
    Pass(5);
    MachineGunViewManager::ReStartMachinGunView(2);
    Pass(4);
    EXPECT_TRUE(MachineGunViewManager::IsPlaying());
    EXPECT_GT(MachineGunViewManager::SecondsLeft(), 5);
    Pass(10);
    EXPECT_FALSE(MachineGunViewManager::IsPlaying());
    EXPECT_EQ(Asked<proto::GS_MACHINEGUN_MODE_REWARD_REQ>()->KillCnt(), 0);
    MachineGunViewManager::ReStartMachinGunView(2);
    Pass(4);
    EXPECT_TRUE(Gun().ModelRoot->active());
    Trigger(true);
    Pass(0.5);
    EXPECT_GT(MachineGunViewManager::GetScore().bullets, 0) << "it can be fired again";
}

TEST_F(MachineGun, IsTornAwayWithoutATrace) {
    Begin(1);
    MachineGunViewManager::ResetMachineGunMode();  // as he leaves home
    step();
    EXPECT_FALSE(MachineGunViewManager::IsOpened());
    EXPECT_FALSE(GUIScene::Instance()->HiddenMainMenuGroup());
    EXPECT_FALSE(Opened<GUI_MachineGun>());
}

TEST_F(MachineGun, ItsRewardsEndWithTheLastLevelThatHasSome) {
    Open<GUI_ContentsRewardPopup>({GUI_ContentsRewardPopup::ContentsType::Nano});
    step();
    EXPECT_EQ(Opened<GUI_ContentsRewardPopup>()->m_Sheet_Reward->ItemCount(), 4);  // a heading and a row for each
}

TEST_F(MachineGun, FiresWhileAFingerIsDownAndLoadsWhenItIsEmpty) {
    Begin(1);
    ASSERT_TRUE(Gun().IsZoomIn());
    Trigger(true);
    Pass(0.5);
    EXPECT_LT(MachineGunViewManager::Bullets(), 4);
    Pass(3);
    EXPECT_GT(MachineGunViewManager::GetScore().bullets, 4) << "it was loaded, and fired on";
    Trigger(false);
    const int fired = MachineGunViewManager::GetScore().bullets;
    Pass(1);
    EXPECT_EQ(MachineGunViewManager::GetScore().bullets, fired);
}

TEST_F(MachineGun, ADrumTakesThoseBesideItAlong) {
    Begin(1);
    for (const SceneObject* const root : rootObjects()) {
        for (MachineGun_Drum* const drum : root->getAll<MachineGun_Drum>()) drum->ShotUnit(1);
    }
    Pass(0.3);
    EXPECT_TRUE(Enemies().empty());
    EXPECT_EQ(MachineGunViewManager::GetScore().drums, 1);
}

TEST_F(MachineGun, MissilesCoolBeforeTheNext) {
    Begin(1);
    EXPECT_TRUE(MachineGunViewManager::ShotMissile());
    EXPECT_FALSE(MachineGunViewManager::ShotMissile());
    Pass(1);
    EXPECT_NEAR(MachineGunViewManager::MissileCooling().left, 29, 0.5);
}

}  // namespace
}  // namespace game
