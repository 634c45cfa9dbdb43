// Tests what follow-up jobs show, and that they hold nothing once they are over.
#include "app/StageManager.h"
#include "core/jobs/Held.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_NPCNOTICE_DIALOGUE_INFO.h"
#include "data/tables/COMMON_ATTENDANCE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_TRIGGEREVENT_INFO.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "engine/Test.h"
#include "events/jobs/BattleJobs.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/RewardJobs.h"
#include "events/jobs/StoryJobs.h"
#include "events/jobs/TerritoryJobs.h"
#include "events/jobs/TriggerEventManager.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/BuildingContainer.h"
#include "model/field/Field.h"
#include "model/field/LockRegionManager.h"
#include "model/heroes/HeroContainer.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_TRIGGEREVENT.h"
#include "net/answer/INFO_ATTENDANCE.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_HERO.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_TRIGGEREVENT.h"
#include "net/proto/INFO_ATTENDANCE.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_HERO.h"
#include "peer/battles/BattleStandIn.h"
#include "platform/shop/PaymentManager.h"
#include "story/cutscenes/CutSceneManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_AccelPopup.h"
#include "ui/battles/GUI_FirstKill.h"
#include "ui/events/GUI_EventNoticePopup.h"
#include "ui/events/GUI_EventWeekPopup.h"
#include "ui/events/GUI_WriteinfoPopup.h"
#include "ui/guides/GUI_GrowthGuidePopup.h"
#include "ui/guides/GUI_StoryTelling.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/guild/GUI_GuildCityResultInfoPopup.h"
#include "ui/heroes/GUI_DirectOfficerWindow.h"
#include "ui/items/GUI_SpecialItemPopup.h"
#include "ui/mail/GUI_MailWritePopup.h"
#include "ui/main/GUI_BattlePowerNotice.h"
#include "ui/main/GUI_MainRightMenuBar.h"
#include "ui/main/GUI_MainTopMenuBar.h"
#include "ui/messages/GUI_ToastMessageNanoActive.h"
#include "ui/missions/GUI_SecretOperationRewardPopup.h"
#include "ui/player/GUI_CommanderLevelup.h"
#include "ui/player/GUI_CommanderRankup.h"
#include "ui/player/GUI_HonerLevelupWindow.h"
#include "ui/shop/GUI_FlashSalePopup.h"
#include "ui/system/PopupDisplay.h"
#include "world/battle/BattleAPI.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/DistrictCVTO.h"

namespace game {
namespace {

// A short cutscene for the sample tables, which refer to it by its class name. Its length of 5
// sets how long the tests have to wait for its end.
struct cutscene_district : Cutscene {
    cutscene_district() { length = 5; }
};
// Registers the class under its name, so that the text cutscene_district in a table or a job can
// lead to it.
const Named<cutscene_district> s_cutscene;

// A popup without any behaviour of its own, for tests that only need the player to have something
// open.
struct GUI_AnyPopup : PopupDisplay {};
const Named<GUI_AnyPopup> s_popup;

// Hides the type of a job behind functions, so that jobs of different types can share one list and
// be checked in one loop.
struct Job {
    SubSequentPriority priority;
    std::string name;
    std::function<void()> push;
    std::function<bool()> isWaiting, isRunning;
};
// The job is copied into push, so it can be queued repeatedly with the same values. The two
// queries look only at the type: with two jobs of one type in the queue, they cannot tell which
// one is meant.
template <class T>
Job Of(T job = {}) {
    return {T::Rule.priority, engine::plainName(typeid(T)), [job] { SubSequentJobManager::Push(job); },
            [] { return SubSequentJobManager::Waiting<T>() != nullptr; }, &SubSequentJobManager::IsCurrentJob<T>};
}

// Gives the name by which the scene looks up a display, so that windows of different types fit
// into one table.
template <class W>
std::string Window() {
    return engine::plainName(typeid(W));
}

static bool IsAnythingHeld() {
    return Held::Is(Hold::Touches) || Held::Is(Hold::MainMenu) || Held::Is(Hold::Camera) || Held::Is(Hold::Battle);
}

// Puts the player at home with the main screen open and nothing else going on, the state in which
// the jobs listed by All may run.
struct FollowUpJobs : GameFixture {
    FollowUpJobs() {
        // Notice 70 is only a talk, while 71 also has a story page, which comes before the talk.
        LoadSample<CLIENT_NPCNOTICE_DIALOGUE_INFO>(R"(
            [NOTICE]
            KIND  Index  TextKey
            70    1      Hello
            71    1      Bye
            [TELLING]
            KIND  Index  textkeyTitle  textKeyBody
            71    1      Once          upon)");
        // Trigger 1 brings a notice without a cutscene, trigger 2 a cutscene without a notice, so
        // each can be tested by itself.
        LoadSample<COMMON_TRIGGEREVENT_INFO>(
            "[TABLE]\nKIND  NoticeKIND  ShowStage  CutScene\n1     70          1          -\n2     0           1       "
            "   cutscene_district")
            .PostLoad();
        // District 2 ties together the values used below: battle 40, the required hero 3 and the
        // cutscene shown before the battle.
        LoadSample<COMMON_DISTRICT_INFO>(R"(
            [DISTRICT]
            KIND  BattleID            RequireHero  UnLockCutscene     OffsetTime
            2     (ExploreBattle.40)  (Hero.3)     cutscene_district  2)");
        // The store and the login data are marked ready before the stage is entered, so that no
        // job is held back by them. The test of the daily gift turns the store off again on
        // purpose.
        PaymentManager::SetReadyStore(true);
        RuntimeData::NetDataStateInfo.GameStarted = RuntimeData::NetDataStateInfo.GotUserContentsInfo = true;
        StageManager::ChangeStage(StageType::StageTerritory);
        pass(5, 0.1);
        scene->OpenDefaultMainScreenWindows();
    }
    // The jobs and the login state are static and would outlive the fixture, so both are reset for
    // the next test.
    ~FollowUpJobs() override {
        SubSequentJobManager::Reset();
        RuntimeData::NetDataStateInfo.Reset();
    }

    static std::vector<Job> All() {  // all that may run at home when nothing else goes on
        // Many arguments refer to the tables loaded above, such as notice 71, trigger 2 and
        // district 2. If a table changes, the matching entry here has to change with it.
        std::vector<Job> jobs{
            Of<SubSequentJob_RecuitHero>({1}),
            Of<SubSequentJob_HeroGradeUp>(),
            Of<SubSequentJob_LevelUp>({3, 2}),
            Of<SubSequentJob_RankUp>({1, 2}),
            Of<SubSequentJob_GetHeroPiece>(),
            Of<SubSequentJob_Gacharesult>(),
            Of<SubSequentJob_FirstKill>(),
            Of<SubSequentJob_FirstKill_DTB>(),
            Of<SubSequentJob_GrowthGuide>(),
            Of<SubSequentJob_BattleIntervention>(),
            Of<SubSequentJob_SiegeWarWin>(),
            Of<SubSequentJob_SectorUnlockBattle>({2}),
            Of<SubSequentJob_BuildingUnlock>(),
            Of<SubSequentJob_BuildingUpgradeComplete>({eBuildingKind::FARM, 51}),
            Of<SubSequentJob_HarborEvent>(),
            Of<SubSequentJob_ReadyToUnlockPoint>({EnumResourcePoint::CommanderPointNano}),
            Of<SubSequentJob_PlayingTutorialJobBlock>({5}),
            Of<SubSequentJob_FreeTutorail>({.TutorialKIND = 5}),
            Of<SubSequentJob_TriggerCutScene>({.m_TriggerKIND = 2}),
            Of<SubSequentJob_NPCNotice>({.npcNoticeKIND = 71}),
            Of<SubSequentJob_MissionFirstCutscene>({1}),
            Of<SubSequentJob_ChapterMissionStart>({1}),
            Of<SubSequentJob_RewardItem>({.RewardItems = {ObjID(EnumCategory::Item, 1, 1)}, .bWaitEndDirector = true}),
            Of<SubSequentJob_SecretOperationReward>(),
            Of<SubSequentJob_SecretSafeFirstGet>(),
            Of<SubSequentJob_Advertise>({EnumAdvertiseType::SpecialReward}),
            Of<SubSequentJob_ShopToastMessage>(),
            Of<SubSequentJob_HornerLevelUp>({1, 2}),
            Of<SubSequentJob_GrittingCard>({3}),
            Of<SubSequentJob_ShieldNotice>({.noticeType = 1}),
            Of<SubSequentJob_Attendance>({{{.KIND = 1, .AttendanceTYPE = 1}}}),
            Of<SubSequentJob_EventNotice>(),
            Of<SubSequentJob_LimitedShop>(),
            Of<SubSequentJob_ShopFlashSale>(),
            Of<SubSequentJob_S1Shop>(),
            Of<SubSequentjob_VVIPnotice>({1}),
            Of<SubSequentJob_ShowReview>(),
        };
        // Puts the smallest priority value first, the order in which the queue is expected to
        // begin the jobs. Being stable, the sort keeps jobs of equal priority in the order listed
        // here.
        std::ranges::stable_sort(jobs, {}, &Job::priority);
        return jobs;
    }
    // Ends whatever a job may have put on the screen, as a player would, but keeps the windows of
    // the main screen.
    void CloseWhatIsOpen() {
        MessageBox::RemoveAll();
        // The tutorial's focus is answered through its button instead of being closed, so that
        // whatever waits for that click can go on.
        if (auto* const focus = scene->GetDisplay<GUI_TutorialCutscene>()) focus->m_Button_Next_Focus->click();
        for (GUIDisplayBase* const display : scene->Displays()) {
            if (dynamic_cast<PopupDisplay*>(display) || dynamic_cast<GUI_Talk*>(display) ||
                dynamic_cast<GUI_StoryTelling*>(display)) {
                display->Close();
            }
        }
        scene->CloseAllWindowExceptMainScreenWindows();
    }
    // Starts one job, stops it midway and checks that nothing remains of it: no hold, no hidden
    // menu, no additional routine. The optional isOn proves that the job had really got going at
    // that moment; without it, only its leaving the queue is checked.
    void CutOff(const Job& job, const std::function<bool()>& isOn = {}) {
        SCOPED_TRACE(job.name);
        CloseWhatIsOpen();
        pass(3, 0.1);
        // Counted after the screen has been emptied and has settled, so that the comparison at the
        // end covers only routines begun by this job.
        const std::size_t before = running().routines;
        job.push();
        for (int i = 0; i < 100 && job.isWaiting(); ++i) step();
        EXPECT_FALSE(job.isWaiting());
        // Lets the job get well into its work, since stopping it right after its start would show
        // little about what it holds later.
        pass(2.5);
        if (isOn) EXPECT_TRUE(isOn());
        // This is the cut: the job loses its chance to finish normally, so its holds have to be
        // released by the reset itself.
        SubSequentJobManager::Reset();
        EXPECT_FALSE(scene->IsDisplayOpened<GUI_TutorialCutscene>());  // it would take all touches
        CutSceneManager::Clear();
        CloseWhatIsOpen();
        // Long enough for delayed effects to run out, so that a hold taken late by a leftover
        // routine is noticed too.
        pass(60, 0.5);
        EXPECT_FALSE(IsAnythingHeld() || scene->HiddenMainMenuGroup() || scene->HiddenUIGroup());
        // A window may still be waiting for an answer.
        EXPECT_TRUE(waitUntil([&] { return running().routines <= before; }, 0.5));
    }
};

// Pushes all jobs before any can begin, then notes the order in which they leave the queue.
TEST_F(FollowUpJobs, PushedAllAtOnceTheyComeInTheirOrderAndEnd) {
    std::vector<Job> waiting = All();
    // Pushing from the last to the first makes sure that the expected order cannot come merely
    // from the order of pushing.
    for (auto job = waiting.rbegin(); job != waiting.rend(); ++job) job->push();
    std::vector<std::string> expected, begun;
    for (const Job& job : waiting) expected.push_back(job.name);
    for (int i = 0; i < 1000 && !waiting.empty(); ++i) {
        step(0.1);
        // Takes at most one job per step. If two left the queue within the same step, the second
        // would be noted in the next one.
        const auto next = std::ranges::find_if(waiting, [](const Job& job) { return !job.isWaiting(); });
        if (next != waiting.end()) {
            begun.push_back(next->name);
            waiting.erase(next);
        }
        // A job that waits for its window would block the rest, so everything open is closed after
        // each step to let the next job begin.
        CloseWhatIsOpen();
    }
    // The comparison also catches a job that never began, since begun would then be shorter than
    // expected.
    EXPECT_EQ(begun, expected);
}

// Ties the life of each job to its window: the job runs while the window is open and is over soon
// after it closes. The tables, the sale and the attendance record loaded first give the windows
// something to show.
TEST_F(FollowUpJobs, EachOpensItsWindowAndEndsWithIt) {
    LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND  NoticeKIND\n1     0");
    // The sale ends an hour from now, so it is still running when its popup is to open.
    const UserFlashSaleInfoGet sale{.EndTime_UTC = RealTimer::UtcNow() + std::chrono::hours(1)};
    ServerShopPackageInfoEx offer{.CASHPACK_KIND = 1};
    offer.SUB_GROUP_CODES.push_back({SubGroupCode::FLASH_SALE_ALL});
    PaymentManager::PackageShop().Add({.row = offer, .flashSale = &sale});
    LoadSample<COMMON_CONST_INFO>("[CONST]\nCONST_REVIEW  1");
    LoadSample<COMMON_ATTENDANCE_INFO>("[ATTENDANCE]\nKIND  Step\n1     1");
    // The record has the KIND and AttendanceKIND of 1 that the attendance job and its sample table
    // use.
    const auto run = ToBytes(answer::INFO_ATTENDANCE{.KIND = 1, .AttendanceKIND = 1, .Activated = true});
    User::AttendanceContainer().Upsert(*static_cast<const proto::INFO_ATTENDANCE*>(Root(run)));
    const std::pair<std::string, Job> windows[] = {
        {Window<GUI_DirectOfficerWindow>(), Of<SubSequentJob_RecuitHero>({1})},
        {Window<GUI_CommanderLevelup>(), Of<SubSequentJob_LevelUp>({3, 2})},
        {Window<GUI_CommanderRankup>(), Of<SubSequentJob_RankUp>({1, 2})},
        {Window<GUI_HonerLevelupWindow>(), Of<SubSequentJob_HornerLevelUp>({1, 2})},
        {Window<GUI_FirstKill>(), Of<SubSequentJob_FirstKill>()},
        {Window<GUI_GrowthGuidePopup>(), Of<SubSequentJob_GrowthGuide>()},
        {Window<GUI_GuildCityResultInfoPopup>(), Of<SubSequentJob_SiegeWarWin>()},
        {Window<GUI_SecretOperationRewardPopup>(), Of<SubSequentJob_SecretOperationReward>()},
        {Window<GUI_SpecialItemPopup>(), Of<SubSequentJob_GrittingCard>({3})},
        {Window<GUI_EventWeekPopup>(), Of<SubSequentJob_Attendance>({{{.KIND = 1, .AttendanceTYPE = 1}}})},
        {Window<GUI_EventNoticePopup>(), Of<SubSequentJob_EventNotice>()},
        {Window<GUI_FlashSalePopup>(), Of<SubSequentJob_ShopFlashSale>()},
        {Window<GUI_WriteinfoPopup>(), Of<SubSequentJob_ShowReview>()},
    };
    for (const auto& [window, job] : windows) {
        SCOPED_TRACE(window);
        job.push();
        pass(1);
        EXPECT_TRUE(job.isRunning());
        // Stops the test on failure, since the next line uses the window without checking that it
        // exists.
        ASSERT_TRUE(scene->IsDisplayOpened(window));
        // Only the window is closed, and the job has to notice this by itself.
        scene->GetDisplay(window)->Close();
        pass(3);
        EXPECT_FALSE(job.isRunning());
    }
}

// Without the top menu bar, a rise in power cannot be shown, so no job is queued and the gain is
// kept for the next notice. The rise from 10 to 20 is missed and the one from 20 to 35 is seen, so
// the notice must say 25: 10 and 15 together.
TEST_F(FollowUpJobs, PowerThatNobodySawRiseIsToldWithTheNext) {
    scene->CloseDisplay<GUI_MainTopMenuBar>();
    SubSequentJob_BattlePowerUp::TryShow(10, 20);
    pass(1);
    EXPECT_FALSE(SubSequentJobManager::Waiting<SubSequentJob_BattlePowerUp>());
    Open<GUI_MainTopMenuBar>();
    SubSequentJob_BattlePowerUp::TryShow(20, 35);
    pass(0.5);
    const auto notice = Opened<GUI_BattlePowerNotice>();
    ASSERT_TRUE(notice);
    EXPECT_NE(notice->lblBattlePowerValue->text.find("25"), std::string::npos) << notice->lblBattlePowerValue->text;
}

// While the machine gun view is open, these jobs have to stay in the queue instead of opening
// something over the match.
TEST_F(FollowUpJobs, NoneDisturbsAMatchAtTheMachineGun) {
    MachineGunViewManager::InitMachiGunView(1);
    pass(5, 0.1);
    ASSERT_TRUE(MachineGunViewManager::IsOpened());
    const Job jobs[] = {
        Of<SubSequentJob_RecuitHero>({1}),
        Of<SubSequentJob_FreeTutorail>({.TutorialKIND = 5}),
        Of<SubSequentJob_Attendance>({{{.KIND = 1, .AttendanceTYPE = 1}}}),
        Of<SubSequentJob_Advertise>({EnumAdvertiseType::SpecialReward}),
        Of<SubSequentJob_EventNotice>(),
        Of<SubSequentJob_ShieldNotice>({.noticeType = 1}),
        Of<SubSequentjob_VVIPnotice>({1}),
        Of<SubSequentJob_LimitedShop>(),
        Of<SubSequentJob_ShopFlashSale>(),
        Of<SubSequentJob_S1Shop>(),
    };
    for (const Job& job : jobs) {
        SCOPED_TRACE(job.name);
        job.push();
        pass(0.5, 0.1);
        EXPECT_TRUE(job.isWaiting());
        // Empties the queue after each job, so that the next one is held back by the match and not
        // by a job still waiting ahead of it.
        SubSequentJobManager::Reset();
    }
    // The mode is kept in a static manager, so it has to be ended here to spare the tests that
    // follow.
    MachineGunViewManager::ResetMachineGunMode();
}

// An open popup keeps the gift waiting, but a store that is not ready does not. The store stays
// off to the end, so closing the popup is the only change that can let the gift begin.
TEST_F(FollowUpJobs, TheGiftOfTheDayWaitsForThePlayerButNotForTheShop) {
    PaymentManager::SetReadyStore(false);
    const Job gift = Of<SubSequentJob_Attendance>({{{.KIND = 1, .AttendanceTYPE = 1}}});
    const auto popup = Open<GUI_AnyPopup>();
    gift.push();
    pass(1);
    EXPECT_TRUE(gift.isWaiting()) << "it would close what he has open";
    popup->Close();
    pass(1);
    EXPECT_FALSE(gift.isWaiting());
}

// The job for a new hero must neither begin nor close the mail while it is being written; both are
// checked together before the mail is closed.
TEST_F(FollowUpJobs, AHeroLetsThePlayerFinishHisMail) {
    const Job hero = Of<SubSequentJob_RecuitHero>({1});
    const auto mail = Open<GUI_MailWritePopup>({});
    hero.push();
    pass(1);
    EXPECT_TRUE(hero.isWaiting() && mail->IsOpened());
    mail->Close();
    pass(1);
    EXPECT_FALSE(hero.isWaiting());
}

// Otherwise the player would be told of no further heroes.
TEST_F(FollowUpJobs, AHeroWhoHasComeLetsTheNextOneCome) {
    // Hero 1 has no recruit cutscene and hero 2 has one. This decides whether the flag returns
    // with the answer or only after the window has closed.
    LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND  RecruitCutScene\n1     -\n2     steps_up");
    // Held as a reference, so each check below reads the current value and not a copy from the
    // start.
    const bool& canRecruit = User::HeroContainer().canRecruit;
    const auto recruit = [&](std::uint64_t kind) {
        User::HeroContainer().canRecruit = false;  // as the request does
        Answer(answer::GS_BUILDING_PRODUCT_ASSIGN_ACK{.Heros = {{.HeroID = ObjID(EnumCategory::Hero, kind, kind)}}});
    };
    recruit(1);
    EXPECT_TRUE(canRecruit);
    User::HeroContainer().canRecruit = false;
    // A refused request must free the flag just like a successful one, or a single error would
    // stop all recruiting.
    Refuse(ePACKET_ID::GS_BUILDING_PRODUCT_ASSIGN_ACK, 1);
    EXPECT_TRUE(canRecruit);
    User::HeroContainer().canRecruit = false;
    Answer(answer::GS_BUILDING_PRODUCT_ASSIGN_ACK{});
    EXPECT_TRUE(canRecruit) << "nobody came";
    // Clears away what the earlier answers opened, so that the officer window found below belongs
    // to hero 2.
    CloseWhatIsOpen();
    const std::string window = Window<GUI_DirectOfficerWindow>();
    recruit(2);
    pass(1);
    auto* const shown = scene->GetDisplay(window);
    ASSERT_TRUE(shown);
    // While the hero is being presented the flag stays down, and it rises only after the window
    // has closed.
    EXPECT_FALSE(canRecruit);
    shown->Close();
    pass(3);
    EXPECT_TRUE(canRecruit);
}

// Runs CutOff on the jobs of All and then on those that need more around them: a district, a
// building, a menu bar, an answer or the field stage. The setup before each call provides what
// that job works on.
TEST_F(FollowUpJobs, CutOffAnywhereTheyHoldNothing) {
    constexpr int kResources = 3, kForgottenLab = 4;
    for (const int kind : {kResources, kForgottenLab}) {
        auto& object = *new SceneObject("district");
        // The object stays inactive until DistrictNum is set, so that it never becomes active with
        // the default number.
        object.setActive(false);
        object.add<DistrictCVTO>().DistrictNum = kind;
        object.setActive(true);
    }
    std::vector<Job> jobs = All();
    jobs.push_back(Of<SubSequentJob_District>({kResources}));
    jobs.push_back(Of<SubSequentJob_District>({kForgottenLab}));
    jobs.push_back(Of<SubSequentJob_BattlePowerUp>());
    for (const Job& job : jobs) CutOff(job);

    constexpr eBuildingKind kLauncher = eBuildingKind::MISSILE_CENTER;
    auto& launcher = *new SceneObject("launcher");
    launcher.setActive(false);
    // The component is found by its class name. The cast is to a reference, so a class of another
    // type would throw here instead of leaving a null pointer.
    dynamic_cast<BuildingCVTO&>(launcher.add(*findClass("BuildingCVTO"))).buildingKind = kLauncher;
    launcher.setActive(true);
    using Unlock = SubSequentJob_BuildingUnlock;
    CutOff(Of<Unlock>({.buildingKind = kLauncher, .unlockType = Unlock::UnlockType::UNLOCK}),
           [] { return Held::Is(Hold::Touches); });

    // Reports the machine gun as enabled and active with the KIND of 4 that the job below asks
    // for.
    Answer(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Buildings = {{.BuildingID = BuildingContainer::IDOf(eBuildingKind::MACHINEGUNMODE),
                       .LV = 1,
                       .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                       .Description = ToBytes(answer::INFO_BUILDING_DESC_NANOMODE{.KIND = 4, .State = true})}}});
    CutOff(Of<SubSequentJob_NanoModeNotice>({4}), [this] { return !!Opened<GUI_ToastMessageNanoActive>(); });

    const std::string boost = Window<GUI_AccelPopup>();
    // Opened beforehand because the job is expected to lead from the main screen to the boost
    // popup.
    Open<GUI_MainRightMenuBar>();
    CutOff(Of<SubSequentJob_MissionEventProduction>(), [&] { return scene->IsDisplayOpened(boost); });

    Job talk = Of<SubSequentJob_MissionGuideTalk>();
    // The job alone opens no talk here, so push is wrapped to open notice 70 as well. The capture
    // copies the old function before the member is overwritten; a call through talk.push would end
    // up calling itself.
    talk.push = [push = talk.push] { push(), GUI_Talk::OpenNotice(70); };
    CutOff(talk, talk.isRunning);

    // Gives hero 3 a price of 100 pieces of item 30, the item named in the job, so that the job
    // has somebody to recruit and sends its request.
    LoadSample<COMMON_HERO_INFO>("[TABLE]\nKIND  LV  Consumptions\n3     1   (Item.30:100)").PostLoad();
    CutOff(Of<SubSequentJob_GetHeroPieceHundred>({ObjID(EnumCategory::Item, 30)}),
           [this] { return Asked<proto::GS_BUILDING_PRODUCT_ASSIGN_REQ>() != nullptr; });
    User::HeroContainer().canRecruit = true;  // as the answer would

    // The remaining jobs belong to the field, so the stage is changed and its main windows are
    // opened once the change has had time to settle.
    StageManager::ChangeStage(StageType::StageField);
    pass(5, 0.1);
    scene->OpenDefaultMainScreenWindows();
    CutOff(Of<SubSequentJob_FieldCameraMove>({.posX = 3, .posY = 4}));
    const ObjID region(EnumCategory::LockRegion, 3);
    const auto record = ToBytes(
        answer::INFO_FIELD_LOCK_REGION{.GameObjID = region,
                                       .ServerID = LocalData::ServerID,
                                       .MapLength = 1024,
                                       .Properties = R"({"Left":10,"Bottom":20,"Right":30,"Top":40,"EndTime":1})"});
    // The region has to be stored before its job is pushed, since the job carries only the id and
    // not the area to be opened.
    Field::LockRegionManager().Upsert(*Nested<proto::INFO_FIELD_LOCK_REGION>(record));
    CutOff(Of<SubSequentJob_FieldLockRegionOpen>({region}), [] { return Held::Is(Hold::Touches); });
    CutOff(Of<SubSequentJob_SquadOutpostSlotUnlock>());
}

// Trigger 1 brings notice 70. Its completion first opens the talk, and the reward is requested
// once the talk has been closed.
TEST_F(FollowUpJobs, ANoticeIsReadBeforeItsTriggerIsRewarded) {
    const ObjID trigger(EnumCategory::TriggerEvent, 1, 9);
    Answer(answer::GS_TRIGGEREVENT_UPDATE_NFY{
        .TriggerEvents = {
            {.TriggerEventObjID = trigger, .State = static_cast<std::int8_t>(EnumMissionState::MissionCompleted)}}});
    pass(1);
    const auto talk = Opened<GUI_Talk>();
    ASSERT_TRUE(talk);
    EXPECT_EQ(talk->noticePacks[0].lbl_Talk->text, "Hello");
    EXPECT_TRUE(SubSequentJobManager::IsCurrentJob<SubSequentJob_NPCNotice>());
    // The trigger is remembered along with its open notice, which lets the end of the talk lead
    // back to the right reward.
    EXPECT_TRUE(TriggerEventManager::Instance().ContainNotice(trigger));
    talk->Close();
    pass(0.2);
    EXPECT_EQ(ObjID(Asked<proto::GS_TRIGGEREVENT_REWARD_REQ>()->TriggerEvent()), trigger);
    EXPECT_FALSE(SubSequentJobManager::IsCurrentJob<SubSequentJob_NPCNotice>());
}

TEST_F(FollowUpJobs, AStoryIsToldOnPagesBeforeItsTalk) {
    SubSequentJobManager::Push(SubSequentJob_NPCNotice{.npcNoticeKIND = 71});
    // Steps of 0.02 catch the story just after it opens, before its text has been written out in
    // full. The limit of 200 steps keeps a missing story from hanging the test.
    for (int i = 0; i < 200 && !Opened<GUI_StoryTelling>(); ++i) step(0.02);
    const auto story = Opened<GUI_StoryTelling>();
    ASSERT_TRUE(story);
    EXPECT_FALSE(GUI_Talk::IS_OPEN());
    story->m_Button_Next->click();  // shows the whole page
    EXPECT_TRUE(story->IsOpened());
    EXPECT_EQ(story->lbl_Body->shownText(), "upon");
    // The first click only completed the text; this second one turns the page, and since it was
    // the last, the talk follows.
    story->m_Button_Next->click();
    pass(0.5);
    EXPECT_FALSE(story->IsOpened());
    EXPECT_TRUE(GUI_Talk::IS_OPEN());
}

// Events sent by an animation control the talk: 0 opens it, 2 leaves it open and 1 closes it.
TEST_F(FollowUpJobs, AnAnimationSaysWhoSpeaks) {
    auto& figure = *new SceneObject("figure");
    ClassInfo& info = *findClass("AniEventTalk");
    Component& component = figure.add(info);
    // The component is known only by its class name, so its first field is filled through its
    // description: the text "[70, 0]" is read into the place given by the offset.
    const BoundField& notices = info.fields.fields.front();
    // Casting to void pointer yields the address of the whole object, whatever base it is seen
    // through, and the offset is counted from there.
    notices.read(static_cast<char*>(dynamic_cast<void*>(&component)) + notices.offset, "[70, 0]", figure);
    figure.send("AniAniEventTalkPlay", 0);
    pass(1);
    const auto talk = Opened<GUI_Talk>();
    ASSERT_TRUE(talk);
    talk->m_Button_Next_Speech->click();
    EXPECT_TRUE(talk->IsOpened());  // only the animation can end the talk
    figure.send("AniAniEventTalkPlay", 2);
    EXPECT_TRUE(talk->IsOpened());
    figure.send("AniAniEventTalkPlay", 1);
    EXPECT_FALSE(talk->IsOpened());
}

// The cutscene of district 2 plays, then stands still with a focus on the screen. Only the click
// on it requests the battle, lets the cutscene go on and gives the main menu back.
TEST_F(FollowUpJobs, ADistrictsCutsceneStandsStillUntilItsBattleIsBegun) {
    StandIn::Restart();
    BattleAPI::Init();
    // District 2 requires hero 3, so he has to be among the player's heroes before the job is
    // pushed.
    const auto hero = ToBytes(answer::INFO_HERO{.HeroID = ObjID(EnumCategory::Hero, 3, 1), .SquadID = 4});
    User::HeroContainer().Upsert(*static_cast<const proto::INFO_HERO*>(Root(hero)));
    SubSequentJobManager::Push(SubSequentJob_SectorUnlockBattle{2});
    pass(1);
    const Ref<Cutscene> cutscene = CutSceneManager::CurCutScene();
    ASSERT_TRUE(cutscene);
    EXPECT_FALSE(cutscene->isPaused());
    EXPECT_TRUE(Held::Is(Hold::MainMenu));
    // Well past the cutscene's length of 5. Since it is still there and paused, it is waiting for
    // the player rather than running out.
    pass(9);
    EXPECT_TRUE(cutscene->isPaused());
    Opened<GUI_TutorialCutscene>()->m_Button_Next_Focus->click();
    pass(0.1);
    const auto* const battle = Asked<proto::GS_EXPLORE_BATTLE_START_REQ>();
    ASSERT_TRUE(battle);
    // The 40 comes from the BattleID ExploreBattle.40 of district 2.
    EXPECT_EQ(battle->KIND(), 40);
    EXPECT_FALSE(cutscene->isPaused());
    EXPECT_FALSE(Held::Is(Hold::MainMenu));
}

// A notice with its own cutscene leaves for the cutscene stage, returns to the territory and only
// then opens its talk. The second round names a cutscene that is not registered here; it has to
// come home in the same way instead of leaving the player stuck.
TEST_F(FollowUpJobs, ALargeCutsceneLeadsBackHomeAndThenItsNoticeIsRead) {
    for (const char* const file : {"cutscene_district", "cutscene_missing"}) {
        SCOPED_TRACE(file);
        SubSequentJobManager::Push(SubSequentJob_NPCNotice{.npcNoticeKIND = 70, .szCutsceneName = file});
        bool wasAway = false;
        for (int i = 0; i < 400 && !GUI_Talk::IS_OPEN(); ++i) {
            step(0.05);
            // The visit to the cutscene stage lies somewhere between the steps, so it is noted as
            // it happens; after the loop only the territory can be seen.
            wasAway |= StageManager::IsCurrentStage(StageType::StageCutScene);
        }
        EXPECT_TRUE(wasAway);
        EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageTerritory));
        ASSERT_TRUE(GUI_Talk::IS_OPEN());
        Opened<GUI_Talk>()->Close();
        pass(5, 0.1);
        EXPECT_FALSE(SubSequentJobManager::IsCurrentJob<SubSequentJob_NPCNotice>());
        EXPECT_FALSE(IsAnythingHeld() || scene->HiddenUIGroup() || CutSceneManager::IsRunning());
        // Brings back the main screen, so that the second round starts from the same state as the
        // first.
        scene->OpenDefaultMainScreenWindows();
    }
}

}  // namespace
}  // namespace game
