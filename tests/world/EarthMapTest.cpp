#include "data/local/LocalData.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "engine/Application.h"
#include "net/answer/GS_SERVER.h"
#include "net/proto/GS_SERVER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/hud/GUI_HUDServerInfo_1.h"
#include "ui/system/WorldGUIManager.h"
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
    answer::GS_SERVER_LIST_ACK servers;
    for (int id = 1; id <= 13; ++id) servers.ServerInfos.push_back({.ServerID = id, .Birthday = 1, .Visible = 1});
    Answer(servers);
    pass(3);
    EXPECT_EQ(plates(), 10);
    EXPECT_NE(EarthMap::Current()->GetLookTargetServer(), 0u);  // it has turned to one of them

    EarthObj& globe = *EarthMap::Current();
    const auto tilt = [&] { return (globe.object().rotation() * Vec3(0, 0, 1)).y; };
    globe.LookAtMyServer();
    const float before = tilt();
    globe.Drag({0, 10});
    const float dragged = tilt();
    pass(1);
    EXPECT_EQ(tilt(), dragged) << "the player's finger wins";
    globe.Spin(20);
    pass(1);
    EXPECT_GT((tilt() - dragged) / (dragged - before), 0.3f) << "on in the same direction";

    EarthMap::ShowGroup(EarthMap::Next);
    EarthMap::ShowGroup(EarthMap::Next);  // one after the other
    EXPECT_EQ(plates(), 3);
    pass(4);
    EXPECT_FALSE(EarthMap::IsChanging());
    bool isClosed = false;
    EarthMap::Close([&] { isClosed = true; });
    EXPECT_TRUE(isClosed);
    EXPECT_FALSE(EarthMap::IsOpen());
    EXPECT_FALSE(scene->HiddenMainMenuGroup());
    EXPECT_FALSE(GUIScene::WorldGUIManager()->FindOpenedDisplay<GUI_HUDServerInfo_1>());
}

}  // namespace
}  // namespace game
