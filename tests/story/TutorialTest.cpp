/*
 * Plays tutorials and checks what they show, what they ask the server and what they let go of at
 * the end. A test writes its steps into s_steps, and the cutscene builds them when it wakes, so
 * they must be set before the tutorial begins. A forced tutorial first asks to be started and
 * plays on the answer, while a free one plays at once. Both report their end and count as
 * completed only when the server confirms it. Asked and Answer stand for the server, and pass lets
 * the time run.
 */
#include "app/StageManager.h"
#include "core/InputBlock.h"
#include "core/SceneChangeManager.h"
#include "core/events/Raise.h"
#include "core/jobs/SingleJobManager.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "engine/Animator.h"
#include "engine/Audio.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/missions/TutorialContainer.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_DISTRICT.h"
#include "net/answer/GS_TRIGGEREVENT.h"
#include "net/answer/GS_TUTORIAL.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_HERO.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/answer/INFO_SUPPRESSION.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_TUTORIAL.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_SIMPLE.h"
#include "net/proto/INFO_SUPPRESSION.h"
#include "peer/battles/BattleStandIn.h"
#include "requests/Missions.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/cutscenes/TerritoryIntro.h"
#include "story/tutorial/TutorialEventTrack.h"
#include "story/tutorial/TutorialManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/system/PopupDisplay.h"
#include "ui/system/WorldGUIManager.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleAutoConnect.h"
#include "world/battle/BattleSkillManager.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {

// A step of the cutscene that each test writes: its class and its settings.
struct StepOf {
    const char* step;
    std::map<std::string, std::string> settings = {};
};
// Read once for each cutscene, when it wakes. A change made while one plays therefore shows only
// in the next.
std::vector<StepOf> s_steps;

// Puts every step on an object of its own below one track, in the order of the list. It is
// registered under its class name, which is how the CutsceneName column of the tables finds it.
struct cutscene_tutorial : Cutscene {
    void awake() override {
        // No test waits for this length: a tutorial is over as soon as its last step is, often
        // after a fraction of a second.
        length = 100;
        auto& track = *new SceneObject("steps", &object());
        track.add<TutorialEventTrack>();
        for (const StepOf& step : s_steps) {
            ClassInfo& stepClass = *findClass(step.step);
            Component& made = (new SceneObject(step.step, &track))->add(stepClass);
            for (const auto& [name, value] : step.settings) {
                for (const BoundField& field : stepClass.fields.fields) {
                    // Settings that a step has no field for are skipped. The last test counts on
                    // that when it gives all steps the same ones.
                    if (field.path != name) continue;
                    field.read(static_cast<char*>(dynamic_cast<void*>(&made)) + field.offset, value, track);
                }
            }
        }
    }
};
const Named<cutscene_tutorial> s_tutorial;

// A window for the steps to point at, which find its parts by the names "btn_Go" and "sld_Amount".
// The clicks show whether a touch on the tutorial's own button is passed on to the real one.
struct GUI_TutorialTarget : PopupDisplay {
    Bound<Button> btn_Go{"btn_Go"};
    Bound<Slider> sld_Amount{"sld_Amount"};
    int clicks = 0;
    void OnBuilt() override {
        btn_Go->onClick.add({*this, [this] { ++clicks; }});
    }
};
const Named<GUI_TutorialTarget> s_target;

struct Tutorial : GameFixture {
    Tutorial() {
        // Kinds 5 and 6 have order 0 and are free ones, while 10 and 20 are forced and follow by
        // their order. No cutscene is registered under the name that 6 has. Kind 20 is completed
        // only when district 7 has been won.
        LoadSample<COMMON_TUTORIAL_INFO>(R"(
            [TABLE]
            KIND  Order  CutsceneName       NextContent
            5     0      cutscene_tutorial  -
            6     0      cutscene_missing   -
            10    1      cutscene_tutorial  -
            20    2      cutscene_tutorial  (District.7)
        )")
            .PostLoad();
    }
    // The manager's state is static and would otherwise reach into the next test.
    ~Tutorial() override { TutorialManager::Reset(); }
    // Brings the player to his base and runs the job that comes after arrival. When no intro or
    // other window is in the way, this job asks for the next forced tutorial, if one is due.
    static void ComeHome() {
        RuntimeData::NetDataStateInfo.GotUserContentsInfo = true;
        StageManager::ChangeStage(StageType::StageTerritory);
        pass(5, 0.1);
        SingleJobManager::Instance().Execute<TerritoryCutSceneJob>();  // the stage does so, too, if it has a scene
        pass(0.5);
    }
    static GUI_TutorialCutscene* Window() { return GUIScene::Instance()->GetDisplay<GUI_TutorialCutscene>(); }
    // The server names a tutorial by a content ID made from its category and kind, not by the bare
    // kind.
    static std::vector<answer::INFO_TUTORIAL> Completed(int kind) {
        return {{.ContentsID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Tutorial, kind)),
                 .State = static_cast<std::int32_t>(EnumTutorialState::TutorialCompleted)}};
    }
};

TEST_F(Tutorial, ForcedOnesFollowEachOther) {
    s_steps = {{"Tutorial_TalkClip", {{"szTalkDetail", "HELLO"}}},
               {"Tutorial_FocusUIClip", {{"UIName", "GUI_TutorialTarget"}, {"FocusControllerName", "btn_Go"}}}};
    // Asks for the first forced tutorial that isn't completed and names the one after it. Nothing
    // plays until the answer comes.
    TutorialManager::Init();
    const auto* const start = Asked<proto::GS_TUTORIAL_START_REQ>();
    ASSERT_TRUE(start);
    EXPECT_EQ(start->KIND(), 10);
    EXPECT_EQ(start->NextKIND(), 20);
    Answer(answer::GS_TUTORIAL_START_ACK{});
    EXPECT_EQ(TutorialManager::CurKind(), 10);
    pass(1);

    auto* const talk = GUIScene::Instance()->GetDisplay<GUI_Talk>();
    ASSERT_TRUE(talk && talk->IsOpened());
    EXPECT_TRUE(Held::Is(Hold::MainMenu));
    talk->m_Button_Next_Speech->click();  // shows the whole line
    step();
    talk->m_Button_Next_Speech->click();
    pass(1);
    EXPECT_FALSE(Held::Is(Hold::MainMenu));
    EXPECT_FALSE(talk->IsOpened());

    // The second step has been waiting for this window since the talk ended, and it goes on once
    // the window is there.
    auto* const target = game::Open<GUI_TutorialTarget>();
    pass(1);
    ASSERT_TRUE(Window()->m_FocusRoot->active());
    // The player touches the tutorial's button, which lies over the real one, and the click is
    // passed on to btn_Go. As this was the last step, the cutscene ends and the report goes out.
    Window()->m_Button_Next_Focus->click();
    pass(0.1);
    EXPECT_EQ(target->clicks, 1);
    EXPECT_FALSE(CutSceneManager::IsRunning());
    EXPECT_FALSE(Window()->IsOpened());
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), 10);
    // The confirmation alone makes the manager ask for the next one, without another Init.
    Answer(answer::GS_TUTORIAL_UPDATE_ACK{.Tutorial = Completed(10)});
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_START_REQ>()->KIND(), 20);

    // Has to be set before the answer below, which makes the second cutscene. The step is over at
    // once, so tests use it wherever only the end of a tutorial matters.
    s_steps = {{"Tutorial_FunnelLogClip"}};
    Answer(answer::GS_TUTORIAL_START_ACK{});
    pass(0.1);
    EXPECT_FALSE(TutorialManager::IsPlaying());
    TutorialManager::Init();  // after a lost connection
    EXPECT_TRUE(HasAskedNothing()) << "he has to win the district first";
    Answer(answer::GS_DISTRICT_UPDATE_NFY{
        .District = {{.KIND = 7, .State = static_cast<std::int32_t>(EnumDistrictState::DistrictCompleted)}}});
    // The steps of 20 have already been played, so with the district won only the report is left
    // to send.
    TutorialManager::Init();
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), 20);
}

TEST_F(Tutorial, TheNextOneWaitsForTheHeroWhoHasJustCome) {
    // Gives hero 2 a scene for his arrival, which the confirmation below sets off by bringing such
    // a hero.
    LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND  RecruitCutScene\n2     steps_up");
    s_steps = {{"Tutorial_FunnelLogClip"}};
    ComeHome();
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_START_REQ>()->KIND(), 10);
    Answer(answer::GS_TUTORIAL_START_ACK{});
    pass(0.1);
    Answer(answer::GS_TUTORIAL_UPDATE_ACK{.Tutorial = Completed(10),
                                          .Heros = {{.HeroID = ObjID(EnumCategory::Hero, 2, 2)}}});
    pass(1);
    ASSERT_TRUE(scene->IsDisplayOpened("GUI_DirectOfficerWindow"));
    // Called for its effect, not its result: it takes away the requests made so far, so that the
    // next count sees only new ones.
    CountAsked(ePACKET_ID::GS_TUTORIAL_START_REQ);
    // A new login runs the job again, but while the hero's window is open it must not ask for the
    // next tutorial. Closing the window sets that off, and it is asked for exactly once.
    SingleJobManager::Instance().Execute<TerritoryCutSceneJob>();  // after a lost connection
    pass(1);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TUTORIAL_START_REQ), 0);
    scene->CloseDisplay("GUI_DirectOfficerWindow");
    pass(1);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TUTORIAL_START_REQ), 1);
}

// While the step looks for its target, the tutorial's window lies over everything. After some
// seconds without success it closes, so that the player isn't locked out. The step itself keeps
// looking and shows its focus as soon as the target opens.
TEST_F(Tutorial, GivesTheTouchesBackIfWhatItWaitsForDoesntCome) {
    s_steps = {{"Tutorial_FocusUIClip", {{"UIName", "GUI_TutorialTarget"}, {"FocusControllerName", "btn_Go"}}}};
    TutorialManager::PlayFreeTutorial(5);
    pass(1);
    EXPECT_TRUE(Window()->IsOpened());
    pass(12);
    EXPECT_FALSE(scene->IsDisplayOpened("GUI_TutorialCutscene"));
    game::Open<GUI_TutorialTarget>();
    pass(1);
    EXPECT_TRUE(Window()->m_FocusRoot->active());
}

// The player has to close the event's windows, which lie below the tutorial's.
TEST_F(Tutorial, MakesRoomForAnEvent) {
    // The parameter is the kind of the trigger event, so this step ends when event 7 is reported
    // as finished. Until then the tutorial plays on without its window.
    s_steps = {{"Tutorial_WaitEventClip", {{"ParamNum", "[7]"}}}};
    const auto change = [&](EnumMissionState state) {
        Answer(answer::GS_TRIGGEREVENT_UPDATE_NFY{
            .TriggerEvents = {{.TriggerEventObjID = ObjID(EnumCategory::TriggerEvent, 7, 9),
                               .State = static_cast<std::int8_t>(state)}}});
        pass(1);
    };
    change(EnumMissionState::MissionProcessing);
    TutorialManager::PlayFreeTutorial(5);
    pass(1);
    EXPECT_TRUE(TutorialManager::IsPlaying());
    EXPECT_FALSE(scene->IsDisplayOpened("GUI_TutorialCutscene"));
    change(EnumMissionState::MissionFinished);
    EXPECT_FALSE(TutorialManager::IsPlaying());
}

// In a battle it would begin above the fight, and a new player sees his base first.
TEST_F(Tutorial, WaitsForTheHomeBaseHoweverOftenTheConnectionIsRenewed) {
    const auto group = GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::EFFECT, "fx_territory_intro");
    // Nine seconds are longer than the five that pass after the change of stage, so the intro is
    // still running when the next login comes.
    ResourcesEx::Load<SceneObject>(group, "fx_territory_intro")->add<Animator>().clips["fx_territory_intro"].length = 9;
    const auto login = [] {
        SingleJobManager::Instance().Execute<TerritoryCutSceneJob>();
        step();
    };
    RuntimeData::PlayTerritoryIntro = RuntimeData::NetDataStateInfo.GotUserContentsInfo = true;
    // The player isn't at his base yet. The job must neither ask for a tutorial nor use up the
    // flag for the intro, however often it runs.
    login(), login();
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_TRUE(RuntimeData::PlayTerritoryIntro) << "the film before it needs to know, too";
    StageManager::ChangeStage(StageType::StageTerritory);
    pass(5, 0.1);
    EXPECT_TRUE(TerritoryCutSceneJob::IsPlaying());
    // A login in the middle of the intro must not cut it short. The first tutorial is asked for
    // only after the intro has ended, and by then the flag is cleared.
    login();
    EXPECT_TRUE(TerritoryCutSceneJob::IsPlaying());
    TerritoryCutSceneJob::EndAnimation();
    pass(0.5);
    EXPECT_FALSE(TerritoryCutSceneJob::IsPlaying() || RuntimeData::PlayTerritoryIntro);
    EXPECT_TRUE(Asked<proto::GS_TUTORIAL_START_REQ>());
}

TEST_F(Tutorial, FreeOnesPlayOnceAndOnlyTheirOwnReportCounts) {
    s_steps = {{"Tutorial_WaitTimeClip", {{"waitTime", "1"}}}};
    int ends = 0;
    EXPECT_FALSE(TutorialManager::PlayFreeTutorial(10));  // it is a forced one
    EXPECT_FALSE(TutorialManager::PlayFreeTutorial(6));   // its cutscene is missing
    EXPECT_FALSE(TutorialManager::IsPlaying());
    EXPECT_TRUE(TutorialManager::PlayFreeTutorial(5, {.onEnd = [&] { ++ends; }}));
    EXPECT_FALSE(TutorialManager::PlayFreeTutorial(5));
    // The history has the failed 6 and the running 5. The forced 10 was turned away before it got
    // that far, and so was the second try of 5, made while the first still plays.
    EXPECT_TRUE(TutorialManager::DebugLog().starts_with(
        "[Tutorial] DebugLog : [History]6(PLAY_FAILED_CUTSCENE),5(PLAY_SUCCESS) Cutscene(EXIST).Track(EXIST). "
        "[Playing]"));
    // A confirmation for another kind leaves the running tutorial alone.
    Answer(answer::GS_TUTORIAL_UPDATE_ACK{.Tutorial = Completed(7)});
    EXPECT_TRUE(TutorialManager::IsPlaying());
    pass(2);
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), 5);
    // The steps are over and reported, but onEnd waits for the server's confirmation. After that,
    // 5 counts as completed and can't be played again.
    EXPECT_EQ(ends, 0);
    Answer(answer::GS_TUTORIAL_UPDATE_ACK{.Tutorial = Completed(5)});
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(TutorialManager::PlayFreeTutorial(5));
}

TEST_F(Tutorial, TheFirstOnesMusicFadesFromAsLoudAsThePlayerHasIt) {
    LoadSample<COMMON_TUTORIAL_INFO>("[TABLE]\nKIND Order CutsceneName\n1000 1 cutscene_tutorial").PostLoad();
    s_steps = {{"Tutorial_TalkClip", {{"szTalkDetail", "HELLO"}}}};
    SoundManager::CreateInstance();
    // The player's volume of 0.1 times the 0.5 of the piece itself makes 0.05, which is the most
    // that may be heard. The fade has only just begun after one step, so the volume still has to
    // be above 0.04. A fade from full volume would go far beyond.
    LocalData::Sound_BGMVolume = 0.1f;
    Raise(GameEvent::ID::BGM_PLAY, USE_BGM_EVENT{BGMSound("bgm_intro", 0, 0, 0.5f, true)});
    pass(1);
    TutorialManager::Init();
    ASSERT_TRUE(Asked<proto::GS_TUTORIAL_START_REQ>());
    Answer(answer::GS_TUTORIAL_START_ACK{});
    ASSERT_EQ(TutorialManager::CurKind(), 1000);
    findFirst<cutscene_tutorial>()->onMessage("ChangeBGM", 0);
    step();
    float loudest = 0;
    for (const SceneObject* const root : rootObjects()) {
        for (const AudioSource* const source : root->getAll<AudioSource>()) {
            if (source->isPlaying() && source->group == 1) loudest = std::max(loudest, +source->volume);
        }
    }
    EXPECT_GT(loudest, 0.04f);
    EXPECT_LE(loudest, 0.05f);
    // The setting is shared by all tests, so it is put back.
    LocalData::Sound_BGMVolume = 1;
}

// The manager has to remember what it last asked for, be it a report or a start. AskAgain sends
// just that once more when the session has dropped it.
TEST_F(Tutorial, AReportLostWithTheConnectionIsMadeAgain) {
    s_steps = {{"Tutorial_FunnelLogClip"}};
    TutorialManager::PlayFreeTutorial(5);
    pass(0.1);
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), 5);
    session.ClearQueuePackets(true);  // the session no longer waits for the answer
    TutorialManager::AskAgain();
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), 5);
    Answer(answer::GS_TUTORIAL_UPDATE_ACK{.Tutorial = Completed(5)});
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_START_REQ>()->KIND(), 10);
    session.ClearQueuePackets(true);
    TutorialManager::AskAgain();
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_START_REQ>()->KIND(), 10);
}

// By default a free tutorial plays on after a new login. With endsWithConnection, AskAgain ends it
// instead.
TEST_F(Tutorial, OneMayEndWithTheConnection) {
    s_steps = {{"Tutorial_WaitTimeClip", {{"waitTime", "9"}}}};
    for (const bool ends : {false, true}) {
        ASSERT_TRUE(TutorialManager::PlayFreeTutorial(5, {.endsWithConnection = ends}));
        TutorialManager::AskAgain();
        EXPECT_EQ(TutorialManager::IsPlaying(), !ends);
        // Ends the one that still plays. It was never reported as completed, so the next round can
        // play the same kind again.
        TutorialManager::StopFreeTutorial(5);
    }
}

TEST_F(Tutorial, LeadsToTheFieldOnceTheWayHomeIsOver) {
    RuntimeData::NetDataStateInfo.GotUserContentsInfo = true;
    StageManager::ChangeStage(StageType::StageTerritory);
    pass(5, 0.1);
    bool isOver = false;
    // The screen stays covered until the callback returns true. The lambda refers to isOver, so
    // the test can decide when that happens.
    SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Logo, {.m_ConfirmCB = [&] { return isOver; }});
    // This step leads to the field, but a change of stage must not begin while another is still
    // covered. It waits for three seconds here and goes ahead once isOver is set.
    s_steps = {{"Tutorial_FocusObjClip", {{"focusType", "1"}, {"StageChainge", "true"}}}};
    TutorialManager::PlayFreeTutorial(5);
    pass(3, 0.1);
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageTerritory));
    isOver = true;
    pass(10, 0.1);
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageField));
}

TEST_F(Tutorial, ASliderIsDraggedFarEnough) {
    s_steps = {{"Tutorial_DragSliderClip",
                {{"UIName", "GUI_TutorialTarget"}, {"UITargetName", "sld_Amount"}, {"TargetValue", "0.5"}}}};
    auto* const target = game::Open<GUI_TutorialTarget>();
    target->sld_Amount->value = 0.f;
    TutorialManager::PlayFreeTutorial(5);
    pass(0.5);
    // The target is 0.5, so a slide to 0.3 is too short and one to 0.8 is enough. The real slider
    // follows the tutorial's both times. The second round finds the step still shown, which proves
    // that the first didn't end it.
    for (const float part : {0.3f, 0.8f}) {
        ASSERT_TRUE(Window()->m_DragSliderRoot->active());
        Window()->m_Slider_DragFake->slideTo(part);
        Window()->m_Slider_DragFake->touchPressed(false);
        pass(0.1);
        EXPECT_EQ(target->sld_Amount->value, part);
    }
    EXPECT_FALSE(TutorialManager::IsPlaying() || Window()->m_DragSliderRoot->active());
}

// With ForceTuchEixt a touch on anything but the target ends the tutorial. A touch on the target
// itself, here btn_Go, never does, and without the setting no touch elsewhere does either.
TEST_F(Tutorial, ATouchElsewhereMayEndIt) {
    for (const char* const mayEnd : {"false", "true"}) {
        s_steps = {{"Tutorial_FocusUIClip",
                    {{"UIName", "GUI_TutorialTarget"}, {"FocusControllerName", "btn_Go"}, {"ForceTuchEixt", mayEnd}}}};
        auto* const target = game::Open<GUI_TutorialTarget>();
        TutorialManager::PlayFreeTutorial(5);
        pass(0.5);
        static_cast<GUIDisplayBase*>(Window())->NotifyTouch(&target->btn_Go->object(), true);
        EXPECT_TRUE(TutorialManager::IsPlaying());
        static_cast<GUIDisplayBase*>(Window())->NotifyTouch(&target->sld_Amount->object(), true);
        EXPECT_EQ(TutorialManager::IsPlaying(), std::string_view(mayEnd) == "false");
        TutorialManager::StopFreeTutorial(5);
    }
}

// A report for 7 is still under way when 5 ends. The one for 5 is held back and goes out as soon
// as 7 is confirmed.
TEST_F(Tutorial, AReportWaitsForThatOfAnother) {
    s_steps = {{"Tutorial_FunnelLogClip"}};
    SendHandle::SendGS_TUTORIAL_UPDATE_REQ(7);
    TutorialManager::PlayFreeTutorial(5);
    pass(0.1);
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), 7);
    Answer(answer::GS_TUTORIAL_UPDATE_ACK{.Tutorial = Completed(7)});
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), 5);
}

TEST_F(Tutorial, OneWithABattleIsOverWhenThatIsWon) {
    LoadSample<COMMON_TUTORIAL_INFO>(
        "[TABLE]\nKIND  Order  CutsceneName       NextContent\n40    1      cutscene_tutorial  (ExploreBattle.7)")
        .PostLoad();
    s_steps = {{"Tutorial_FunnelLogClip"}};
    TutorialManager::Init();
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_START_REQ>()->KIND(), 40);
    Answer(answer::GS_TUTORIAL_START_ACK{});
    // The steps are over, yet nothing is reported, because the tutorial counts as done only when
    // battle 7 is won. Until then each return home starts it again.
    pass(0.1);
    EXPECT_FALSE(TutorialManager::IsPlaying());
    EXPECT_TRUE(HasAskedNothing());
    ComeHome();
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_START_REQ>()->KIND(), 40) << "he hasn't won";
    Answer(answer::GS_TUTORIAL_START_ACK{});
    pass(0.1);
    const auto won = ToBytes(answer::INFO_SUPPRESSION_CLEAR{.KIND = 7, .ClearGrade = 1});
    // Root points into the bytes of won, so they have to outlive this call.
    User::SuppressionContainer().Upsert(*static_cast<const proto::INFO_SUPPRESSION_CLEAR*>(Root(won)));
    TutorialManager::Init();  // the player is at home again
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), 40);
}

TEST_F(Tutorial, LeadsIntoItsBattleThoughTheConnectionBreaks) {
    LoadSample<COMMON_TUTORIAL_INFO>(
        "[TABLE]\nKIND  Order  CutsceneName       NextContent\n40    1      cutscene_tutorial  (ExploreBattle.7)")
        .PostLoad();
    // The battle asks for a hero of kind 3, so the player is given one below. The end of the steps
    // then leads straight to the request for the battle.
    LoadSample<CLIENT_EXPLOREBATTLE_INFO>("[TUTORIAL]\nKIND  RequireHero\n7     (Hero.3)");
    const auto hero = ToBytes(answer::INFO_HERO{.HeroID = ObjID(EnumCategory::Hero, 3, 1), .LV = 1, .SquadID = 3});
    User::HeroContainer().Upsert(*static_cast<const proto::INFO_HERO*>(Root(hero)));
    StandIn::Restart();
    BattleAPI::Init();
    s_steps = {{"Tutorial_FunnelLogClip"}};
    ComeHome();
    EXPECT_TRUE(Asked<proto::GS_TUTORIAL_START_REQ>());
    Answer(answer::GS_TUTORIAL_START_ACK{});
    pass(0.1);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_EXPLORE_BATTLE_START_REQ), 1);

    // Does what a new login does after the connection broke. What was waiting in the queue and the
    // screen's cover are dropped first; then the tutorial, the job of the home base and the return
    // to a running battle each get their turn.
    const auto logInAgain = [&] {
        session.ClearQueuePackets(true);  // the answer is lost, and the cover with it
        SceneChangeManager::Reset();
        TutorialManager::AskAgain();
        SingleJobManager::Instance().Execute<TerritoryCutSceneJob>();
        BattleAutoConnect::Run();
        pass(1);
    };
    // A task ID means that the server has already begun the battle. Starting the tutorial again
    // would get in its way, so nothing is asked.
    User::SuppressionContainer().FieldTaskID = ObjID(EnumCategory::FieldTask, 0, 1);
    logInAgain();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TUTORIAL_START_REQ), 0) << "the server fights already, and leads him there";
    // Without a task the request never arrived. The tutorial is then started anew and, until the
    // server answers, doesn't ask for the battle by itself.
    User::SuppressionContainer().FieldTaskID = {};
    logInAgain();
    EXPECT_TRUE(Asked<proto::GS_TUTORIAL_START_REQ>()) << "which leads to the battle once more";
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_EXPLORE_BATTLE_START_REQ), 0);
}

TEST_F(Tutorial, AfterAFreeOneOneThatWaitsForItsDistrictGoesOnOnlyIfThatIsWon) {
    LoadSample<COMMON_TUTORIAL_INFO>(R"(
        [TABLE]
        KIND  Order  CutsceneName       NextContent
        5     0      cutscene_tutorial  -
        6     0      cutscene_tutorial  -
        20    1      cutscene_tutorial  (District.7))")
        .PostLoad();
    s_steps = {{"Tutorial_FunnelLogClip"}};
    ComeHome();
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_START_REQ>()->KIND(), 20);
    Answer(answer::GS_TUTORIAL_START_ACK{});
    pass(0.1);
    const auto playFreeOne = [&](int kind) {
        TutorialManager::PlayFreeTutorial(kind);
        pass(0.1);
        EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), kind);
        Answer(answer::GS_TUTORIAL_UPDATE_ACK{.Tutorial = Completed(kind)});
    };
    // This free one ends while 20 still waits for its district. Coming home afterwards must not
    // start 20 again, as its steps have been played.
    playFreeOne(5);
    ComeHome();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TUTORIAL_START_REQ), 0);
    Answer(answer::GS_DISTRICT_UPDATE_NFY{
        .District = {{.KIND = 7, .State = static_cast<std::int32_t>(EnumDistrictState::DistrictCompleted)}}});
    // The district is won by now, so the end of this free one is the moment at which 20 gets
    // reported.
    playFreeOne(6);
    EXPECT_EQ(Asked<proto::GS_TUTORIAL_UPDATE_REQ>()->KIND(), 20);
}

TEST_F(Tutorial, AMoveOfTheCameraMayHoldItUntilTheNextOne) {
    // With "false" the step keeps its hold on the camera when it is over, and the next move takes
    // it on. With "true" it lets go.
    const auto move = [](const char* givesBack) {
        return StepOf{"Tutorial_CameraMoveClip", {{"immediate", "true"}, {"bRestoreCameraLock", givesBack}}};
    };
    const StepOf wait{"Tutorial_WaitTimeClip", {{"waitTime", "1"}}};
    // At 0.5 seconds the first wait runs and the camera is still held. At 1.5 the second move has
    // given it back, and the last wait runs without the hold.
    s_steps = {move("false"), wait, move("true"), wait};
    TutorialManager::PlayFreeTutorial(5);
    pass(0.5);
    EXPECT_TRUE(Held::Is(Hold::Camera));
    pass(1);
    EXPECT_FALSE(Held::Is(Hold::Camera));
}

TEST_F(Tutorial, WhileTheViewMovesAndUntilHisTouchHeCanDoNothingElse) {
    s_steps = {{"Tutorial_CameraMoveClip", {{"length", "1"}, {"NeedClick", "true"}, {"bHideMainUI", "true"}}}};
    TutorialManager::PlayFreeTutorial(5);
    // The view moves for one second. The first check, at 0.7, falls into the move, and the second,
    // at 1.4, into the wait for the touch. World, camera and main menu have to be blocked in both,
    // and only the click frees them.
    for (int i = 0; i < 2; ++i) {
        pass(0.7);
        EXPECT_TRUE(Util::IsBlockedInputToWorld() && Held::Is(Hold::Camera) && Held::Is(Hold::MainMenu)) << i;
    }
    ASSERT_TRUE(Window() && Window()->m_FocusRoot->active());
    Window()->m_Button_Next_Focus->click();
    pass(0.1);
    EXPECT_FALSE(Util::IsBlockedInputToWorld() || Held::Is(Hold::Camera) || Held::Is(Hold::MainMenu));
}

TEST_F(Tutorial, HoldsHimAgainAfterAStepThatLetHimGo) {
    // No cutscene runs that the first step could wait for. It closes the tutorial's window all the
    // same, and the second has to open it again instead of relying on the state it finds.
    s_steps = {{"Tutorial_WaitCutsceneClip"}, {"Tutorial_WaitEventClip", {{"waitType", "1"}, {"ParamNum", "[9]"}}}};
    TutorialManager::PlayFreeTutorial(5);
    pass(0.5);
    EXPECT_FALSE(GUIScene::Instance()->IsDisplayOpened<GUI_TutorialCutscene>());
    pass(1);
    EXPECT_TRUE(GUIScene::Instance()->IsDisplayOpened<GUI_TutorialCutscene>());
}

TEST_F(Tutorial, ATalkThatGoesOnByItselfTakesTheMessageAway) {
    // The checks come at 0.5, 1.5 and 2.5 seconds. The message of the first step stays through the
    // wait after it. The talk from 1 to 2 takes it away, and it must not come back when that talk
    // is over.
    s_steps = {{"Tutorial_TalkClip", {{"_talkType", "1"}, {"szTalkDetail", "LOOK"}}},
               {"Tutorial_WaitTimeClip", {{"waitTime", "1"}}},
               {"Tutorial_TalkClip", {{"_talkType", "2"}, {"szTalkDetail", "HELLO"}, {"start", "1"}, {"length", "1"}}},
               {"Tutorial_WaitTimeClip", {{"waitTime", "1"}, {"start", "2"}}}};
    TutorialManager::PlayFreeTutorial(5);
    for (const bool isShown : {true, false, false}) {
        pass(isShown ? 0.5 : 1);
        EXPECT_EQ(Window()->m_MessageRoot->active(), isShown);
    }
}

TEST_F(Tutorial, KnowsChoicesByTheirNames) {
    // Here choices are given by name, where other tests give numbers. "Once" makes the step look a
    // single time, so a missing window is passed over at once instead of being waited for.
    s_steps = {{"Tutorial_FocusUIClip",
                {{"UIName", "GUI_Missing"}, {"FocusControllerName", "btn_Go"}, {"_findMethodType", "Once"}}}};
    TutorialManager::PlayFreeTutorial(5);
    pass(0.5);
    EXPECT_FALSE(TutorialManager::IsPlaying()) << "what isn't there is passed over";
    TutorialManager::StopFreeTutorial(5);

    // "EqualOrLower" turns the check round: the slider starts at 1, and the step ends because 0.2
    // isn't above 0.5.
    s_steps = {{"Tutorial_DragSliderClip",
                {{"UIName", "GUI_TutorialTarget"},
                 {"UITargetName", "sld_Amount"},
                 {"_findUI", "FindInGUI"},
                 {"_valueConditionCheck", "EqualOrLower"},
                 {"TargetValue", "0.5"}}}};
    auto* const target = game::Open<GUI_TutorialTarget>();
    target->sld_Amount->value = 1.f;
    TutorialManager::PlayFreeTutorial(5);
    pass(0.5);
    ASSERT_TRUE(Window());
    Window()->m_Slider_DragFake->slideTo(0.2f);
    Window()->m_Slider_DragFake->touchPressed(false);
    pass(0.1);
    EXPECT_FALSE(TutorialManager::IsPlaying());
}

// Builds a march that has reached a monster and waits for the fight. The tutorial has to find that
// target by itself, and a touch on its button must open the same menu as a touch on the marker
// would.
TEST_F(Tutorial, TheMarkerOverABattleLeadsIntoItEvenIfItsTouchIsFeigned) {
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND  Type\n2     2");
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>("[MENU]\nCategory  MenuType  Button1\n2         3         EnterCombat");
    User& user = User::Instance();
    user.IsleObjID = ObjID(EnumCategory::IsleUser, 0, 7);
    user.PosX = user.PosY = 100;
    StageManager::ChangeStage(StageType::StageField);
    pass(2, 0.1);
    // The same ID stands for the monster on the map and for the defender of the march below, which
    // is how the two are brought together. They also share the position 100, 100.
    const ObjID tank(EnumCategory::Monster, 2, 2);
    const auto seen = ToBytes(answer::INFO_SIMPLE_GAMEOBJECTS{
        .SimpleGameObjects = {
            {.GameObjID = tank, .PosX = 100, .PosY = 100, .Description = answer::INFO_SIMPLE_DESC_MONSTER{}}}});
    Field::FieldObjectContainer().UpsertBySector(EnumLODType::LOD_1, {},
                                                 Nested<proto::INFO_SIMPLE_GAMEOBJECTS>(seen)->SimpleGameObjects());
    // The march is the player's own, since he is its owner and his isle the attacker. Its state
    // and the one in its description both say that it waits to engage, which is what
    // MY_WAIT_ENGAGE_TARGET looks for.
    const auto march = ToBytes(
        answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 7),
                                .OwnerID = User::ObjID(),
                                .State = static_cast<int>(EnumFieldTaskState::BattleThreadWait),
                                .AttackerID = user.IsleObjID,
                                .DefenderID = tank,
                                .Path = answer::INFO_PATH{},
                                .PosTarget = answer::INFO_POINT{100, 100},
                                .Description = ToBytes(answer::INFO_FIELD_TASK_BASE_CLIENT{
                                    .BattleEngageState = static_cast<int>(EnumBattleEngageState::WaitEngage)})});
    Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(march));
    s_steps = {{"Tutorial_FocusObjClip",
                {{"focusType", "1"}, {"FakeClick", "1"}, {"_szFindFieldTargetMethod", "MY_WAIT_ENGAGE_TARGET"}}}};
    TutorialManager::PlayFreeTutorial(5);
    pass(3);
    ASSERT_TRUE(Window() && Window()->m_FocusRoot->active());
    Window()->m_Button_Next_Focus->click();
    pass(0.5);
    EXPECT_TRUE(GUIScene::WorldGUIManager()->FindObjectMenuDisplay(eWorldObjectOrder::EnterCombat));
    // The field now holds this monster and this march, which the next test must not find.
    Field::DestroyInstance();
}

// Tells whether a class is a step by making one and casting it, as the name alone isn't enough:
// the track of the steps isn't one of them.
bool IsStep(const ClassInfo& info) {
    auto& probe = *new SceneObject("probe", &templates());  // objects among the templates never wake
    const bool isStep = dynamic_cast<Tutorial_EventClip*>(&probe.add(*findClass(info.name)));
    destroyNow(probe);
    return isStep;
}
// Plays each step class for half a second and stops it there. Whatever the step has taken, such as
// touches, main menu, camera, skills, windows or routines, must be given back. A new step is
// covered once it is registered under a name that begins with "Tutorial_".
TEST_F(Tutorial, CutOffAnywhereItHoldsNothing) {
    int count = 0;
    for (const ClassInfo* const step : NamedClass::All()) {
        if (!step->name.starts_with("Tutorial_") || !IsStep(*step)) continue;
        SCOPED_TRACE(step->name);
        ++count;
        // One set for all steps: it asks for everything that can be hidden and for long times, so
        // that as much as possible is held at the moment of the stop. The wait after it keeps the
        // tutorial alive if the step ends early, since StopFreeTutorial has to find it playing.
        s_steps = {{step->name.c_str(),
                    {{"bHideUI", "true"},
                     {"bMainHideUI", "true"},
                     {"bForcHideMainUI", "true"},
                     {"bHideMainUI", "true"},
                     {"waitTime", "9"},
                     {"waitType", "1"},
                     {"_talkType", "2"},
                     {"length", "9"},
                     {"UIName", "GUI_TutorialTarget"},
                     {"FocusControllerName", "btn_Go"}}},
                   {"Tutorial_WaitTimeClip", {{"waitTime", "9"}}}};
        game::Open<GUI_TutorialTarget>();
        // Taken after the target window is open and before the tutorial starts, so only the
        // tutorial's own routines can make a difference.
        const Running before = running();
        ASSERT_TRUE(TutorialManager::PlayFreeTutorial(5));
        pass(0.5);
        EXPECT_TRUE(TutorialManager::StopFreeTutorial(5));
        // Closing windows and fading out may take a while after the stop; what is still held after
        // three seconds is a leak.
        pass(3);
        for (const Hold hold : {Hold::Touches, Hold::MainMenu, Hold::Camera, Hold::Battle})
            EXPECT_FALSE(Held::Is(hold));
        EXPECT_FALSE(BattleSkillManager::CheckUnusable || BattleSkillManager::IsBlockInputCancel);
        EXPECT_FALSE(GUIScene::Instance()->HiddenMainMenuGroup());
        EXPECT_FALSE(GUIScene::Instance()->IsDisplayOpened<GUI_TutorialCutscene>());
        EXPECT_FALSE(GUI_Talk::IS_OPEN());
        EXPECT_FALSE(CutSceneManager::IsRunning());
        EXPECT_EQ(running().routines, before.routines);
    }
    // Makes sure that the loop has really found the steps, since with none it would pass.
    EXPECT_GT(count, 20);
}

}  // namespace
}  // namespace game
