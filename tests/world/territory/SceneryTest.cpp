// What goes on in the home base by itself, and what the guild brings there.
#include <atomic>
#include <cstring>

#include "TerritoryFixture.h"
#include "data/tables/CLIENT_DISPLAY_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_GIFT_INFO.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "engine/Application.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_SNIPERMODE.h"
#include "platform/servers/S3URL.h"
#include "platform/web/HttpImageDownloadManager.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"
#include "ui/hud/GUI_HUDPuppetTalk.h"
#include "world/territory/TerritoryCutSceneManager.h"

namespace game {
namespace {

// Put makes a view by class name and Scenes reads back what plays below it, so a test moves time
// on with pass and compares strings.
struct Scenery : TerritoryFixture {
    // The assets of the scenes that play below the view.
    static std::string Scenes(const Component& view) {
        std::string names;
        for (const auto* const scene : view.object().getAll<Cutscene>()) {
            if (scene->isPlaying()) names += (names.empty() ? "" : " ") + scene->object().name;
        }
        return names;
    }
    // Makes a view by the name of its class, which no header declares.
    static WOViewTerritory& Put(std::string_view view) {
        auto& made = dynamic_cast<WOViewTerritory&>((new SceneObject(view))->add(*findClass(view)));
        step();
        return made;
    }
};

TEST_F(Scenery, CarsTakeTurnsUnlessTheyHaveToWait) {
    // Two rotations drive side by side. The first lists 2, 1 and 3, but car 3 requires building 1
    // at level 9, which the player doesn't have, so it is passed over. The second holds a single
    // car without delay, which therefore shows up in every sample.
    LoadSample<COMMON_TERRITORY_EMOTION>(R"(
        [CARTABLE]
        KIND  Requirement     AssetName  IgnoreTerrorist  IgnorePresentTruck  PlaySpeed  DelayTime
        1     -               first      TRUE             TRUE                1          2
        2     -               second     FALSE            TRUE                1          2
        3     (Building.1:9)  never      TRUE             TRUE                1          2
        4     -               always     TRUE             TRUE                1          0
        [CARROTATION]
        KIND  PlayList  Sequential
        1     2,1,3     TRUE
        2     4         FALSE
    )");
    const auto& cars = Put("TerritoryEmotion_Car");
    // One turn lasts 0.5 + 1 + 1.6 = 3.1 s, about as long as a drive and its wait. The sample at
    // 0.5 s falls into the drive and the one at 1.5 s into the wait, so a car with a delay appears
    // only before the comma. The surplus of 0.1 s a turn stays within the margin over four turns.
    const auto watch = [&](int turns) {  // each car drives for a second, and the next one waits for two
        std::string seen;
        for (int i = 0; i < turns; ++i) {
            pass(0.5, 0.05);
            seen += Scenes(cars) + ", ";
            pass(1, 0.05);
            seen += Scenes(cars) + "; ";
            pass(1.6, 0.05);
        }
        return seen;
    };
    EXPECT_EQ(watch(2), "second always, always; always first, always; ");
    EXPECT_EQ(watch(2), "always first, always; always second, always; ") << "in the order of the table";
}

TEST_F(Scenery, TheNextCarNeedNotWaitWhenItIsCalled) {
    // With a wait of 60 s neither car could follow the other within the three seconds of this
    // test, so the second one can only have come through the event.
    LoadSample<COMMON_TERRITORY_EMOTION>(R"(
        [CARTABLE]
        KIND  AssetName  IgnoreTerrorist  IgnorePresentTruck  PlaySpeed  DelayTime
        1     first      TRUE             TRUE                1          60
        2     second     TRUE             TRUE                1          60
        [CARROTATION]
        KIND  PlayList  Sequential
        1     1,2       TRUE
    )");
    const auto& cars = Put("TerritoryEmotion_Car");
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_EMOTION_CAR_REFRESH);
    pass(0.5, 0.05);
    EXPECT_EQ(Scenes(cars), "first") << "who drives isn't disturbed";
    pass(2, 0.05);
    EXPECT_EQ(Scenes(cars), "");
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_EMOTION_CAR_REFRESH);
    pass(0.5, 0.05);
    EXPECT_EQ(Scenes(cars), "second");
}

TEST_F(Scenery, TheCleanersWorkAndRestAndTalk) {
    // The crew works from 0 to 4 s (LifeTime), rests, and works again from 10 s (DelayTime). The
    // checks fall at 0.5, 4.3 and 10.3 s; the last shows that the ten seconds count from the start
    // of the work, since a rest of ten seconds would last until 14. The line of talk is due at 1.5
    // s for one second, so it shows at 2.0 and has gone at 2.8.
    LoadSample<COMMON_TERRITORY_EMOTION>(R"(
        [CLEANERTABLE]
        KIND  Requirement  AssetName              DelayTimeAssetName  DelayTime  LifeTime  TalkBoxTime  PlaySpeed
        1     -            cutscene_clean,broom   cutscene_rest       10         4         3            0.01
        [TALKBOXTABLE]
        KIND  TextKeyList  OffsetTime  LifeTime
        1     HELLO        1.5         1
    )");
    const auto& crew = Put("TerritoryEmotion_Cleaner");
    pass(0.5);
    EXPECT_EQ(Scenes(crew), "cutscene_clean");
    auto& scene = crew.object().getAll<Cutscene>().front()->object();
    const auto line = [&](const SceneObject& soldier) {
        auto* const speaker = soldier.get<PuppetView>();
        const auto* const plate = speaker ? plates.FindHUD<GUI_HUDPuppetTalk>(speaker) : nullptr;
        return plate != nullptr;
    };
    // The soldier is added while the scene is already playing, so the view has to find it by the
    // time the line is due and not just when the scene starts.
    const SceneObject& soldier = *new SceneObject("soldier_cleaner", &scene);
    EXPECT_FALSE(line(soldier));
    pass(1.5);
    EXPECT_TRUE(line(soldier));
    pass(0.8);
    EXPECT_FALSE(line(soldier));
    pass(1.5);
    EXPECT_EQ(Scenes(crew), "cutscene_rest");
    pass(6);
    EXPECT_EQ(Scenes(crew), "cutscene_clean");
}

// Runs the notice board against a web server of its own, so a test can withhold the picture and
// count the requests. The handler uses hasPicture and requests, which stand before web: members
// are destroyed in reverse order, so the server ends before them. They are atomic because it may
// answer on another thread than the test's.
struct Board : Scenery {
    std::atomic<bool> hasPicture = true;
    std::atomic<int> requests = 0;
    HttpServer web{[this](const HttpServer::Request& request) {
        ++requests;
        // The buffer has 52 + 4 + 32 = 88 bytes, the last 32 being one for each pixel. The loop
        // sets four numbers within the first 52, the last of them ending exactly there (48 + 4),
        // and everything else stays zero. memcpy is used because a place in a string needn't be
        // aligned for an int.
        std::string picture(52 + 4 + 32, '\0');  // 8 by 4 pixels
        for (const auto& [at, number] : {std::pair(8, 23), {24, 4}, {28, 8}, {48, 4}}) {
            std::memcpy(&picture[static_cast<std::size_t>(at)], &number, sizeof number);
        }
        // The table names war.png in the folder adverts, while the request has to arrive for
        // war_aos.pvr; any other target gets a 404, just as it does while hasPicture is false.
        const bool isThere = hasPicture && request.target == "/adverts/war_aos.pvr";
        return isThere ? HttpServer::Answer{200, picture} : HttpServer::Answer{404};
    }};

    Board() {
        S3URL::S3URL_WEST = web.url("/");
        LoadSample<COMMON_CONST_INFO>("[CONST]\nDISPLAY_START_KIND  5");
        // The tables lead from event to text: event 10 has mission 70 as a member, whose name is
        // War, and the display row Mission.70 adds the picture and the two text keys. These
        // numbers have to be changed together.
        LoadSample<COMMON_MISSION_EVENT_INFO>(R"(
            [MEMBERS]
            KIND  Sequence  MissionKIND
            10    2         70
            [MISSION]
            KIND  Sequence  NameTextKey
            70    1         War
        )");
        LoadSample<CLIENT_DISPLAY_INFO>(R"(
            [CONST]
            BEFORE_THE_END_TIME   60
            DISPLAY_WAITING_TIME  0
            TEXT_ROLLING_SPEED    100
            [DISPLAY]
            KIND        ImageName  ImageFolderName  TextKey            ExposureTime
            Mission.70  war.png    adverts          BOARD_ON,BOARD_END  5
        )");
        Receive(answer::GS_MISSION_EVENT_FINAL_REWARD_ACK{
            .MissionSchedule = {{.GroupID = 3, .KIND = 10, .Serial = 2, .DataBaseID = 1, .EndTime = 9'000'000'000}}});
        SetMission(EnumMissionState::MissionProcessing);
    }
    ~Board() override {
        // This runs before the member web is destroyed, so the shared manager is cleared while the
        // server still exists. The address is static and would otherwise reach the next test.
        HttpImageDownloadManager::Instance().ClearAll();
        S3URL::S3URL_WEST.clear();
    }

    static void SetMission(EnumMissionState state) {  // the board starts once it is finished
        // 5 is the kind that DISPLAY_START_KIND names in the constructor; the two have to agree.
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 5), .State = static_cast<std::int8_t>(state)}}});
    }
    static std::string Shown(const Component& board) {
        const auto labels = board.object().getAll<Label>();
        return labels.empty() ? "" : labels.front()->text;
    }
};

TEST_F(Board, ShowsWhatRunsAndLeadsThere) {
    auto& board = Put("DisplayCVTO");
    pass(2);
    EXPECT_EQ(Shown(board), "");
    SetMission(EnumMissionState::MissionFinished);
    board.Refresh();
    EXPECT_TRUE(Until([&] { return !Shown(board).empty(); }));
    EXPECT_EQ(Shown(board), Util::TextFormat("BOARD_ON", Util::Text("War")));
    Tap(board);
    EXPECT_TRUE(GUIScene::Instance()->IsDisplayOpened("GUI_MissionEventWindow"));
}

TEST_F(Board, RequestsAMissingPictureLessAndLessOften) {
    hasPicture = false;
    SetMission(EnumMissionState::MissionFinished);
    auto& board = Put("DisplayCVTO");
    const auto passSeconds = [](int seconds) {
        for (; seconds > 0; --seconds) {
            pass(1);
            letOthersRest();
        }
    };
    // A fixed retry each second would give about thirty requests here; 3 to 7 show that the board
    // keeps trying, but with longer pauses. The 40 s after the picture appears leave room for the
    // pause that has built up by then.
    passSeconds(30);
    EXPECT_GT(requests, 2);
    EXPECT_LT(requests, 8);
    hasPicture = true;
    passSeconds(40);
    EXPECT_NE(Shown(board), "");
}

struct FromTheGuild : Scenery {
    FromTheGuild() {
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
        // DirectKind decides how a gift comes: with 0 it lies there at once, 2 brings the truck
        // and 1 the airdrop. The GIFT_SIZE numbers are thresholds for the pile: one crate from 1
        // gift on, two crates from 3.
        LoadSample<COMMON_GUILD_GIFT_INFO>(R"(
            [CONST]
            GIFT_EXPIRE_HOUR  24
            GIFT_SIZE_1       1
            GIFT_SIZE_2       3
            GIFT_SIZE_3       10
            GIFT_SIZE_4       20
            GIFT_SIZE_5       30
            [TABLE]
            KIND   Value  Type  DirectKind
            1      3      1     0
            2      3      1     2
            3      3      1     1
            10001  3      2     2
        )");
        LoadSample<COMMON_GUILD_SUPPORT_ASSET_INFO>(R"(
            [TYPETABLE]
            KIND  ExpiredCount  ActivePeriod  StoragePeriod
            1     2             3600          3600
        )");
        JoinGuild(50, {Member(7, Rank::R1)});
    }
};

TEST_F(FromTheGuild, GiftsPileUpOnceTheirTruckHasArrived) {
    setAssetsFolder(oldAssets);
    Add<TerritoryCutSceneManager>("trucks");
    const BuildingCVTO& place = Stand(eBuildingKind::GUILD_GIFT, "PresentCVTO");
    const auto crates = [&] {
        std::size_t count = 0;
        for (const SceneObject* const slot : place.object().children())
            count += slot->active() && !slot->children().empty();
        return count;
    };
    int id = 0;
    // ++id gives every gift an ID of its own, so two gifts of kind 2 don't replace each other.
    // Dividing one duration by another yields a plain number, here the date in seconds.
    const auto come = [&](int kind, std::int64_t owner = 0) {
        Receive(answer::GS_GUILD_OLD_GIFT_ACK{.Gifts = {{.GiftID = ObjID(EnumCategory::Guild, kind, ++id),
                                                         .Date = GameTimer::Now() / std::chrono::seconds(1),
                                                         .OwnerID = owner,
                                                         .Gift = R"({"Name":"Ann","Value":3})"}}});
        step(), step();
    };
    const auto isComing = [](TerritoryScene scene) { return TerritoryCutSceneManager::IsPlaying(scene); };
    come(1);
    EXPECT_EQ(crates(), 1u);
    come(10001, 8);  // another player's gift
    EXPECT_FALSE(isComing(TerritoryScene::GuildGiftTruck));
    come(2);
    come(2);
    EXPECT_TRUE(isComing(TerritoryScene::GuildGiftTruck));
    // The new gifts are already in the data, so showing the buildings again could put out the
    // second crate too early; it has to hold back until the truck is in.
    OpenDistrict(1);  // shows all buildings anew
    EXPECT_EQ(crates(), 1u);
    pass(5.5);
    EXPECT_EQ(crates(), 2u);
    pass(1);
    EXPECT_FALSE(isComing(TerritoryScene::GuildGiftTruck));
    come(3);
    EXPECT_TRUE(isComing(TerritoryScene::GuildGiftAirdrop));
}

TEST_F(FromTheGuild, AHelicopterStandsThereUntilItIsUnloaded) {
    BuildingCVTO& pad = Stand(eBuildingKind::CHINNOK, "ChinookCVTO");
    // Both calls use the same SupportID, so the second marks the first support as taken instead of
    // adding another. ReceiverID 7 is the member with whom the guild was joined, and the date is
    // the present in seconds, within the ActivePeriod of 3600.
    const auto support = [](bool isTaken) {
        Receive(answer::GS_GUILD_SUPPORT_ASSET_NFY{.SupportAsset = {{.SupportID = ObjID(1, 1),
                                                                     .ReceiverID = 7,
                                                                     .SenderID = 8,
                                                                     .SupportType = 1,
                                                                     .DateUTC = ToUnixMS(RealTimer::UtcNow()) / 1000,
                                                                     .RewardFlag = isTaken}}});
        pass(0.2);
    };
    const auto state = [&]() -> std::string {
        const auto machines = pad.object().getAll<Animator>();
        for (const auto* const machine : machines) {
            if (machine->object().name == "fx_territory_chinook_support") return machine->state().name;
        }
        return "";
    };
    const auto order = [&] {
        const auto* const icon = plates.FindHUD<GUI_HUDNoticeIcon>(&pad);
        return icon ? icon->LastOrder() : eWorldObjectOrder::NoneOrder;
    };
    EXPECT_EQ(state(), "");
    support(false);
    pass(2);
    EXPECT_EQ(state(), "fx_territory_chinook_support_idle");
    EXPECT_EQ(order(), eWorldObjectOrder::RecieveGuildSupportAsset);
    support(true);
    pass(2);
    EXPECT_EQ(state(), "");
    EXPECT_EQ(order(), eWorldObjectOrder::NoneOrder);
}

}  // namespace
}  // namespace game
