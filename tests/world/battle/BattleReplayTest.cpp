#include "core/system/Gzip.h"
#include "engine/HttpServer.h"
#include "net/answer/INFO_COMBAT.h"
#include "net/request/BT_BATTLE.h"
#include "platform/servers/S3URL.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/BattleReplay.h"

namespace game {
namespace {

struct Replays : BattleFixture {
    std::string asked;  // what the server was asked for
    bool hasTables = true;
    HttpServer files{[this](const HttpServer::Request& request) {
        asked += request.target.substr(request.target.rfind('/')) + " ";
        if (request.target.ends_with(".rplqdt")) {
            return hasTables ? Packed(ToBytes(request::BT_BATTLE_QDT_DATA{.QDTData = request::INFO_COMBAT_QDT_DATA{}}))
                             : HttpServer::Answer{404, ""};
        }
        return Packed(ToBytes(answer::INFO_COMBAT_REPLAY_DATA{
            .BattleEnterData = peer::EnterData(Data(CombatOf(EnumBattle::BATTLE_MONSTER)))}));
    }};

    Replays() { S3URL::S3URL_WEST = files.url("/"); }
    ~Replays() override { S3URL::S3URL_WEST.clear(); }
    static HttpServer::Answer Packed(const std::vector<std::uint8_t>& bytes) {
        const auto packed = Util::GZipHelper::Compress(bytes);
        return {200, std::string(packed.begin(), packed.end())};
    }
    // Once the server was asked for these.
    bool Plays(std::string_view wanted) {
        asked = "";
        BattleReplayManager::StartDownload(5, 6);
        EXPECT_TRUE(waitUntil([&] { return asked == wanted; })) << asked;
        Pass(2);
        return StageManager::IsCurrentStage(StageType::StageBattle);
    }
};

TEST_F(Replays, ComeFromTheServersFilesWithTheirTables) {
    hasTables = false;
    EXPECT_FALSE(Plays("/5.rplbattle /6.rplqdt "));
    hasTables = true;
    EXPECT_TRUE(Plays("/5.rplbattle /6.rplqdt "));
    EXPECT_TRUE(Plays("/5.rplbattle ")) << "the tables are kept";
}

}  // namespace
}  // namespace game
