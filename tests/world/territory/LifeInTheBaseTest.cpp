/*
 * These tests cover what goes on in the base besides the buildings: animals, bombs, the harbor's
 * crane, trucks and seasons. Sample tables supply the rules, server messages supply the records,
 * and the tests then tap, wait and look at the objects in the scene. Animals and bombs share one
 * path: Place delivers their records, a manager object creates them, and taps on them turn into
 * requests to the server. Several tests destroy a manager or announce a new login midway, to see
 * what survives and what is released.
 */
#include "TerritoryFixture.h"
#include "core/jobs/Held.h"
#include "data/tables/CLIENT_STATIC_TERRITORY_CUTSCENE_INFO.h"
#include "data/tables/CLIENT_TERRITORY_SEASON_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "engine/Application.h"
#include "engine/Cutscene.h"
#include "model/missions/TutorialContainer.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_ANIMAL.h"
#include "net/answer/GS_BOMB.h"
#include "net/answer/GS_TUTORIAL.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_ANIMAL.h"
#include "net/proto/GS_BOMB.h"
#include "net/proto/GS_BUILDING.h"
#include "ui/base/GUI_BombRemoval.h"
#include "world/territory/HarborCVTO.h"
#include "world/territory/TerritoryCutSceneManager.h"
#include "world/territory/TerritorySeasonManager.h"
#include "world/territory/TerritoryUnitManager.h"
#include "world/territory/emotions/TerritoryEmotion_Animal.h"
#include "world/territory/emotions/TerritoryEmotion_Bomb.h"
#include "world/territory/emotions/TerritoryEmotions.h"

namespace game {
namespace {

struct LifeInTheBase : TerritoryFixture {
    LifeInTheBase() {
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
        // Later checks rest on these numbers. A bomb has scale 3 at rest and 1 in close-up, and
        // the crane's turn of 20 seconds is shorter than the 25 that its test lets pass.
        LoadSample<COMMON_TERRITORY_EMOTION>(R"(
            [CONST]
            DEFAULT_LINE_NUMBER      -1
            ANIMAL_COLLIDER_SCALING  2
            ANIMAL_FADE_SCALE_SPEED  4
            ANIMAL_DEFAULT_SCALE     1
            BOMB_CAMERA_ZOOM_MIN     5
            BOMB_MAX_SCALE           3
            BOMB_MIN_SCALE           1
            CRANE_ROTATION_TIME      20
            CARGOSHIP_ROTATION_TIME  100
            [UNITDATA]
            EmotionType  Requirement  LineCount  CutsceneList                         AssetList
            1            -            2          cutscene_path_1,cutscene_path_2      animal_01
            2            -            2          -                                    bomb,points,soldier
            [SHIPTRAFFIC]
            KIND  TrafficLineAsset
            1     cutscene_cruise
            2     cutscene_cargo
        )");
    }
    // Sends one update with a record for each line. The id is made of the type and the line, so
    // placing the same line again repeats the same id. The steps at the end let the objects appear
    // before the caller looks for them.
    static void Place(EnumEmotionType type, std::vector<int> lines) {
        answer::GS_USER_EMOTION_UPDATE_NFY message{.EmotionType = static_cast<std::int32_t>(type)};
        for (const int line : lines) {
            message.Emotion.push_back({.ObjID = ObjID(EnumCategory::Emotion, static_cast<int>(type), line),
                                       .Type = static_cast<std::int32_t>(type),
                                       .LineIndex = line,
                                       .UnitIndex = 1});
        }
        Receive(message);
        step(), step();
    }
};

TEST_F(LifeInTheBase, AnAnimalIsCaughtOnceAndShrinksAway) {
    Add<TerritoryEmotion_Animal>("animals");
    Place(EnumEmotionType::Animal, {0, 1, 7});  // line 7 has no path
    SceneObject* const first = TerritoryEmotionManager::GetEmotionObject(EnumEmotionType::Animal);
    ASSERT_TRUE(first);
    // The Ref turns empty once the animal is destroyed, which is how its end is checked below.
    const Ref<EmotionObject_Animal> animal = first->get<EmotionObject_Animal>();
    const auto count = [] {
        return findFirst<TerritoryEmotion_Animal>()->object().getAll<EmotionObject_Animal>().size();
    };
    EXPECT_EQ(count(), 2u);
    Tap(*animal);
    EXPECT_TRUE(Asked<proto::GS_ANIMAL_REWARD_REQ>());
    // A refusal must make the animal available again. Of the two taps that follow, one alone may
    // send a request, otherwise something would be left over when HasAskedNothing is checked.
    Refuse(ePACKET_ID::GS_ANIMAL_REWARD_ACK, 1);
    Tap(*animal);
    Tap(*animal);
    EXPECT_EQ(Asked<proto::GS_ANIMAL_REWARD_REQ>()->ObjID(), animal->OID());
    Answer(answer::GS_ANIMAL_REWARD_ACK{.ObjID = animal->OID()});
    EXPECT_TRUE(HasAskedNothing());
    pass(1);
    EXPECT_FALSE(animal);
    EXPECT_EQ(count(), 1u);

    // One animal is left at this point. Records for both lines bring back the caught one without
    // doubling the other.
    Place(EnumEmotionType::Animal, {0, 1});  // the same ones as before
    EXPECT_EQ(count(), 2u);
    destroy(*TerritoryEmotionManager::GetEmotionObject(EnumEmotionType::Animal));
    step();
    const Ref<EmotionObject_Animal> other = findFirst<EmotionObject_Animal>();
    // A shot animal goes without waiting for an answer: none is given here, and 2 seconds later
    // nothing is left.
    other->body->onShot(*other->body);
    other->body->onShot(*other->body);
    EXPECT_EQ(Asked<proto::GS_ANIMAL_SHOT_REQ>()->ObjID(), other->OID());
    pass(2);
    EXPECT_EQ(count(), 0u);

    // A new login brings all records anew.
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_EQ(count(), 2u);
}

struct Bombs : LifeInTheBase {
    // Members are set up before the constructor's body runs, so the places already exist when the
    // bomb's record arrives.
    const TerritoryEmotion_Bomb& all = MakePlaces();
    static TerritoryEmotion_Bomb& MakePlaces() {
        auto& bombs = Add<TerritoryEmotion_Bomb>("bombs");
        for (const char* place : {"0", "1"}) new SceneObject(place, bombs.points);
        return bombs;
    }
    Ref<EmotionObject_Bomb> bomb;
    Bombs() {
        Place(EnumEmotionType::Bomb, {1});
        bomb = findFirst<EmotionObject_Bomb>();
    }
    // Taps the current bomb, which must still exist, and allows a second for the window to open
    // and the camera to settle.
    GUI_BombRemoval& Touch() {
        Tap(*bomb);
        pass(1);
        return *scene->GetDisplay<GUI_BombRemoval>();
    }
    // Removing a bomb takes hold of three things: the flag, the main menu and the camera. Each way
    // out has to release them all, or the player would be stuck in the base.
    static bool IsFree() {
        return !WTerritoryObjContainer::IsRemovingBomb && !Held::Is(Hold::MainMenu) && !Held::Is(Hold::Camera);
    }
};

TEST_F(Bombs, AreGoneOnceAWireIsCutAndTheBaseIsFreeAgain) {
    // Taken before the touch, because the close-up changes both the zoom and its lower limit, and
    // both have to be restored.
    const CameraZoom before = GameCameraController::Zoom();
    GUI_BombRemoval& window = Touch();
    EXPECT_TRUE(window.IsOpened());
    EXPECT_FALSE(IsFree());
    EXPECT_EQ(bomb->Unit->localScale.x, 1);
    window.btn_RedLine->click();
    EXPECT_TRUE(Asked<proto::GS_BOMB_REMOVAL_RESULT_REQ>());
    Receive(answer::GS_BOMB_REMOVAL_RESULT_ACK{.ObjID = bomb->OID(), .Result = true});
    pass(3);
    EXPECT_FALSE(bomb);
    EXPECT_TRUE(IsFree());
    EXPECT_EQ(GameCameraController::Zoom().min, before.min);
    EXPECT_EQ(GameCameraController::Zoom().target, before.target);
    Place(EnumEmotionType::Bomb, {1});
    EXPECT_TRUE(findFirst<EmotionObject_Bomb>()) << "another one at the same place";
}
// Goes through three ways to leave a bomb without a result: closing the window, losing the
// connection after a wire is cut, and leaving the base with the window open.
TEST_F(Bombs, StayWhenNothingComesOfIt) {
    Touch().Close();
    pass(1);
    EXPECT_TRUE(bomb);
    EXPECT_TRUE(IsFree());
    EXPECT_EQ(bomb->Unit->localScale.x, 3);

    // The window may be destroyed along with the old session, so it is held by a Ref, and the
    // check below accepts either a closed window or none.
    const Ref<GUI_BombRemoval> window = &Touch();
    window->btn_RedLine->click();
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);  // a new login
    pass(1);
    EXPECT_FALSE(window && window->IsOpened()) << "the answer was lost with the connection";
    EXPECT_TRUE(IsFree());

    // The login may have replaced the bomb's object, so it is looked up again before the next
    // touch.
    bomb = findFirst<EmotionObject_Bomb>();
    Touch();
    destroy(all.object());  // the player leaves his base
    step();
    EXPECT_TRUE(IsFree());
}

TEST_F(LifeInTheBase, TheShipOfEventsNeedsNoTemplate) {
    Build(eBuildingKind::HEAD_QUARTER, 99);
    Add<HarborCVTO>("harbor");
    EXPECT_TRUE(findFirst<PuppetView>()) << "nothing could show its events";
}

TEST_F(LifeInTheBase, TheCraneGoesOnWhileThePlayerIsAway) {
    // Each call builds a harbor and destroys it again, so whatever carries over between calls must
    // be kept outside the object.
    const auto crane = [] {
        auto& harbor = Add<HarborCVTO>("harbor");
        const std::string state = harbor.CraneAnimator->state().name;
        pass(2, 0.5);
        const std::string later = harbor.CraneAnimator->state().name;
        destroyNow(harbor.object());
        return state + " " + later;
    };
    Build(eBuildingKind::HEAD_QUARTER, 99);
    EXPECT_EQ(crane(), "idle_3 idle_2");
    EXPECT_EQ(crane(), "idle_3 idle_3");  // its next turn isn't due yet
    // The visit before lasted 2 seconds, well short of the 20 a turn takes. With 25 more the next
    // turn is due, although no harbor existed in the meantime.
    pass(25, 1);
    EXPECT_EQ(crane(), "idle_3 idle_2");
}

TEST_F(LifeInTheBase, TrucksDriveBetweenWhatThePlayerHasBuilt) {
    setAssetsFolder(oldAssets);
    LoadSample<CLIENT_STATIC_TERRITORY_CUTSCENE_INFO>("[CONST]\nRESOURCE_COUNT_1  1\nRESOURCE_COUNT_3  2");
    LoadSample<COMMON_MACHINEGUNMODE>("[CONST]\nTUTORIAL_END_KIND  77");
    // Reports tutorial 77 as completed, the one that TUTORIAL_END_KIND names above. The two
    // numbers have to match.
    Receive(answer::GS_TUTORIAL_UPDATE_ACK{
        .Tutorial = {{.ContentsID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Tutorial, 77)),
                      .State = static_cast<std::int32_t>(EnumTutorialState::TutorialCompleted)}}});
    auto& manager = Add<TerritoryCutSceneManager>("trucks");
    // Walks the whole tree below the manager with a stack of its own and counts by name, since
    // trucks may lie at any depth inside their scenes.
    const auto trucks = [&] {
        int count = 0;
        std::vector<const SceneObject*> open{&manager.object()};
        while (!open.empty()) {
            const SceneObject* const at = open.back();
            open.pop_back();
            count += at->name == "guild_present_truck_off";
            open.insert(open.end(), at->children().begin(), at->children().end());
        }
        return count;
    };
    struct Row {
        int built, trucks;
    };
    // Farms add up from row to row, each with a number of its own from 51 on. The rows must
    // therefore rise by one at a time.
    for (const Row& row : {Row{0, 0}, {1, 1}, {2, 3}, {3, 4}}) {  // the fifth comes with its scene and isn't counted
        SCOPED_TRACE(row.built);
        if (row.built > 0) Own(eBuildingKind::FARM, eBuildingStatus::Enable, 50 + row.built);
        pass(0.2);
        EXPECT_EQ(trucks(), row.trucks);
    }
    // Holds on to a scene that is already running. It must survive the fourth farm, which shows
    // that the update doesn't start everything afresh.
    const Ref<SceneObject> underWay = *manager.object().children().front();
    Own(eBuildingKind::FARM, eBuildingStatus::Enable, 54);
    pass(0.2);
    EXPECT_TRUE(underWay) << "one building more, and no truck more";
    TerritoryCutSceneManager::Play(TerritoryScene::GuildGiftTruck);
    EXPECT_TRUE(TerritoryCutSceneManager::IsPlaying(TerritoryScene::GuildGiftTruck));
    pass(10, 0.1);
    EXPECT_FALSE(TerritoryCutSceneManager::IsPlaying(TerritoryScene::GuildGiftTruck));
}

TEST_F(LifeInTheBase, TheFirstSeasonThatHoldsTodayIsOn) {
    // The order of the rows decides. The first two don't include today and the third asks for a
    // headquarters of level 9, so Christmas is the first that fits. Suppression fits as well but
    // comes too late.
    LoadSample<CLIENT_TERRITORY_SEASON_INFO>(R"(
        [SEASON]
        Type       Requirement     Duration               SeasonalEvents
        Thanksgiving  -            2998-01-01~2999-01-01  -
        NewYear    -               2001-01-01~2001-01-02  -
        Valentine  (Building.1:9)  2000-01-01~2999-01-01  -
        Christmas  -               2000-01-01~2999-01-01  5,6
        Suppression  -             2000-01-01~2999-01-01  7
    )");
    using enum EnumTerritorySeasonType;
    EXPECT_EQ(TerritorySeasonManager::GetTerritorySeasonType(), Christmas);
    // With true the requirement is passed over but the dates still count, which makes Valentine
    // the first match.
    EXPECT_EQ(TerritorySeasonManager::GetTerritorySeasonType(true), Valentine);
    EXPECT_EQ(TerritorySeasonManager::GetTerritorySeasonByType(6), Christmas);
    // Event 7 belongs to a season that isn't the current one, so the answer is Base even though
    // today lies within its dates.
    EXPECT_EQ(TerritorySeasonManager::GetTerritorySeasonByType(7), Base);
}

}  // namespace
}  // namespace game
