/*
 * Tests the download and playing of battle replays against a local HTTP server. A replay needs its
 * battle file and a file of tables; the server counts the requests for them, and the tests wait
 * for those counts and then let time pass to see whether the battle stage begins. The address of
 * the files is global state, which the fixture sets and clears again.
 */
#include <atomic>

#include "core/BlockScreen.h"
#include "core/system/Gzip.h"
#include "engine/HttpServer.h"
#include "net/answer/INFO_COMBAT.h"
#include "net/request/BT_BATTLE.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"
#include "ui/MessageFixture.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/BattleReplay.h"

namespace game {
namespace {

struct Replays : BattleFixture {
    std::atomic<int> replays = 0, tables = 0;  // how many of each the server was asked for
    std::atomic<bool> hasTables = true;
    HttpServer files{[this](const HttpServer::Request& request) {
        if (request.target.find("/live/") == std::string::npos) return HttpServer::Answer{404, ""};
        // Just 6.rplqdt counts as tables. A request for 7.rplqdt adds to replays, so
        // StartDownload(5, 7) raises that count by two, from 3 to 5.
        ++(request.target.ends_with("/6.rplqdt") ? tables : replays);
        if (request.target.ends_with(".rplqdt")) {
            return hasTables ? Packed(ToBytes(request::BT_BATTLE_QDT_DATA{.QDTData = request::INFO_COMBAT_QDT_DATA{}}))
                             : HttpServer::Answer{404, ""};
        }
        if (request.target.ends_with("/404.rplbattle")) return HttpServer::Answer{404, ""};
        return Packed(ToBytes(answer::INFO_COMBAT_REPLAY_DATA{
            .BattleEnterData = peer::EnterData(Data(CombatOf(EnumBattle::BATTLE_MONSTER)))}));
    }};

    Replays() { S3URL::S3URL_WEST = files.url("/"); }
    ~Replays() override {
        S3URL::S3URL_WEST.clear();
        S3URL::CurrentServer = nullptr;
    }
    static HttpServer::Answer Packed(const std::vector<std::uint8_t>& bytes) {
        const auto packed = Util::GZipHelper::Compress(bytes);
        return {200, std::string(packed.begin(), packed.end())};
    }
    static bool IsPlaying() { return StageManager::IsCurrentStage(StageType::StageBattle); }
};

TEST_F(Replays, ComeFromTheServersFilesWithTheirTables) {
    VersionCheckInfo server;
    server.servertype = static_cast<int>(EnumAuthServerType::LiveBackUp);  // which keeps none of its own
    S3URL::CurrentServer = std::make_shared<const VersionCheckInfo>(server);
    hasTables = false;
    BattleReplayManager::StartDownload(5, 6);
    ASSERT_TRUE(waitUntil([&] { return tables == 1; }));
    // Gives the replay time to begin, so that the check below would notice a battle started
    // without its tables.
    Pass(2);
    EXPECT_FALSE(IsPlaying());
    hasTables = true;
    BattleReplayManager::StartDownload(5, 6);
    ASSERT_TRUE(waitUntil(&IsPlaying));
    BattleReplayManager::StartDownload(5, 6);
    ASSERT_TRUE(waitUntil([&] { return replays == 3; }));
    Pass(2);
    // The tables were asked for once in vain and once with success. A failed answer isn't kept, a
    // good one is, so the third download asks for the battle file alone.
    EXPECT_EQ(tables, 2) << "they are kept";
    BattleReplayManager::StartDownload(5, 7);
    ASSERT_TRUE(waitUntil([&] { return replays == 5; }));
    Pass(2);
    BattleReplayManager::StartDownload(5, 6);
    ASSERT_TRUE(waitUntil([&] { return replays == 6; }));
    Pass(2);
    EXPECT_EQ(tables, 2) << "also beside others of the same engine";
}

struct AwaitedReplays : Replays, MessagePlace {};

TEST_F(AwaitedReplays, DontBeginOnceThePlayerIsFreeAgain) {
    BattleReplayManager::StartDownload(5, 6);
    Util::ClearWaitingBlockScreen();  // as a lost connection does
    // The download still runs on to its tables, but its result is dropped once the block screen is
    // gone.
    ASSERT_TRUE(waitUntil([&] { return tables == 1; }));
    Pass(2);
    EXPECT_FALSE(IsPlaying());
}

TEST_F(AwaitedReplays, BeginAlthoughAnEarlierDownloadFails) {
    // This download's failure may arrive while the next one is running, and must not end it.
    BattleReplayManager::StartDownload(404, 6);
    Util::ClearWaitingBlockScreen();  // as a lost connection does
    BattleReplayManager::StartDownload(5, 6);
    EXPECT_TRUE(waitUntil(&IsPlaying));
}

TEST_F(Replays, LeadBackToWhereTheyWereStarted) {
    Login();
    StageManager::ChangeStage<InGame>();
    Pass(1);
    BattleReplayManager::StartDownload(5, 6);
    ASSERT_TRUE(waitUntil(&IsPlaying));
    Pass(1);
    EXPECT_TRUE(BattleManager::IsReplayMode());
    // Drops what the login and the stage change have sent, so that what is collected below dates
    // from the replay.
    server.TakeRequests();
    Pass(15);
    EXPECT_FALSE(IsPlaying());
    std::string asked;  // all requests until now
    // The ping marks the end: once it has arrived, whatever the replay sent before it is in the
    // collected text too.
    SendHandle::SendGS_USER_PING_REQ();
    EXPECT_TRUE(Until([&] {
        for (const auto& request : server.TakeRequests()) asked += EnumText(request.protocol) + " ";
        return asked.ends_with("GS_USER_PING_REQ ");
    }));
    EXPECT_EQ(asked.find("BATTLE"), asked.npos) << asked;
}

}  // namespace
}  // namespace game
