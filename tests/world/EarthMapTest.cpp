#include "data/local/LocalData.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "engine/Application.h"
#include "engine/Camera.h"
#include "engine/Touch.h"
#include "net/answer/GS_SERVER.h"
#include "net/proto/GS_SERVER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/field/GUI_ServerList.h"
#include "ui/hud/GUI_HUDServerInfo_1.h"
#include "ui/system/WorldGUIManager.h"
#include "world/camera/GameCameraController.h"
#include "world/earth/EarthMap.h"

namespace game {
namespace {

TEST_F(GameFixture, TheGlobeShowsTheServersGroupByGroupAndGivesTheStageBack) {
    setAssetsFolder(oldAssets);
    LoadSample<COMMON_TRANS_INFO>(R"(
        [CONST]
        LIMITED_ROT_RANGE     60
        MAX_ROT_SPEED         9
        NORMAL_SERVER_COUNT   10
        VASTELD_SERVER_COUNT  1
    )");
    const auto plates = [] {
        int count = 0;
        for (const ServerPlate* const plate : EarthMap::Current()->object().getAll<ServerPlate>())
            count += plate->ServerID != 0;
        return count;
    };
    LocalData::ServerID = 3;
    EarthMap::Open();
    ASSERT_TRUE(EarthMap::IsOpen());
    EXPECT_TRUE(scene->HiddenMainMenuGroup());
    EXPECT_TRUE(Asked<proto::GS_SERVER_LIST_REQ>());
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_TRUE(Asked<proto::GS_SERVER_LIST_REQ>()) << "the answer was lost with the connection";
    answer::GS_SERVER_LIST_ACK servers;
    for (int id = 1; id <= 13; ++id) servers.ServerInfos.push_back({.ServerID = id, .Birthday = 1, .Visible = 1});
    Answer(servers);
    pass(3);
    EXPECT_EQ(plates(), 10);
    EXPECT_EQ(EarthMap::Current()->GetLookTargetServer(), 3u);  // the globe has turned to the player's server

    EarthObj& globe = *EarthMap::Current();
    const Vec3 middle = GameCameraController::GetCurrentCamera()->worldToScreen(globe.object().position());
    EXPECT_NEAR(middle.x, screenSize().x / 2, 1);
    EXPECT_GT(middle.z, 0) << "in front of the player";
    const auto tilt = [&] { return (globe.object().rotation() * Vec3(0, 0, 1)).y; };
    globe.LookAtMyServer();
    const float before = tilt();
    touchDown(1, {300, 300});
    step(0.01);
    touchMoved(1, {300, 400});
    step(0.01);
    const float dragged = tilt();
    pass(1);
    EXPECT_EQ(tilt(), dragged) << "the player's finger wins";
    EXPECT_GT(std::abs(dragged - before), 0.1f);
    touchMoved(1, {300, 420});
    touchUp(1);
    pass(1);
    EXPECT_GT((tilt() - dragged) / (dragged - before), 0.3f) << "and it spins on";

    auto& window = *scene->GetDisplay<GUI_ServerList>();
    const auto buttons = [&] { return std::pair(window.btn_Previous->active(), window.btn_Next->active()); };
    EXPECT_EQ(buttons(), std::pair(false, true));
    window.btn_Next->click();
    window.btn_Next->click();  // ignored while the first change runs
    EXPECT_EQ(plates(), 3);
    pass(4);
    EXPECT_FALSE(EarthMap::IsChanging());
    EXPECT_EQ(buttons(), std::pair(true, false));
    window.OnGoBackFromTitleMenu();
    pass(1);
    EXPECT_FALSE(window.IsOpened());
    EXPECT_FALSE(EarthMap::IsOpen());
    EXPECT_FALSE(scene->HiddenMainMenuGroup());
    EXPECT_FALSE(GUIScene::WorldGUIManager()->FindOpenedDisplay<GUI_HUDServerInfo_1>());

    EarthMap::Open();
    ASSERT_TRUE(EarthMap::IsOpen()) << "a second time";
    EXPECT_EQ(plates(), 10) << "his own group again";
    scene->CloseAllWindowExceptMainScreenWindows();
    EXPECT_FALSE(EarthMap::IsOpen()) << "nobody is left on it without a way back";
}

}  // namespace
}  // namespace game
