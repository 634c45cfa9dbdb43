#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_SERVER_INFO.h"
#include "model/guild/AllianceRules.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildPlayer.h"
#include "model/guild/GuildRelations.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_WORLDWAR.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

struct Alliances : GameFixture {
    Alliances() {
        LoadSample<COMMON_GUILD_INFO>("[CONST]\nGUILD_ALLIANCE_DEPTH  3");
        LoadSample<COMMON_SERVER_INFO>("[TABLE]\nServerID ServerType\n1 Normal\n2 WorldWar");
        RuntimeData::SetCurrServerID(1);
    }
    ~Alliances() override { RuntimeData::SetCurrServerID(1); }
};

TEST_F(Alliances, KnowThePlaceOfTheGuild) {
    EXPECT_FALSE(Util::IsAlliance_Leader() || Util::IsAlliance_EndRankMember() || Util::HasParentGuild());
    EXPECT_EQ(Util::GetGuildAllianceDepthConvertCnt(), 7);

    JoinGuild(50, {Member(7, Rank::R5)});
    const auto stand = [](std::int64_t alliance, EnumAllianceDepth depth) {
        MyGuild::ModifyBaseInfo([=](GuildBaseInfoObj& guild) {
            guild.AllianceID = alliance;
            guild.MyAllianceDepth = depth;
        });
        return std::pair(Util::IsAlliance_Leader(), Util::IsAlliance_EndRankMember());
    };
    EXPECT_EQ(stand(0, EnumAllianceDepth::Depth_Top), std::pair(false, false)) << "without an alliance";
    EXPECT_EQ(stand(1, EnumAllianceDepth::Depth_Top), std::pair(true, false));
    EXPECT_EQ(stand(1, EnumAllianceDepth::Depth_1), std::pair(false, false));
    EXPECT_EQ(stand(1, EnumAllianceDepth::Depth_2), std::pair(false, true));

    MyGuild::ModifyBaseInfo([](GuildBaseInfoObj& guild) { guild.ParentGuild.GuildID = Guild(52); });
    EXPECT_TRUE(GuildRelations::IsMyAlliance(52));
    EXPECT_FALSE(GuildRelations::IsMyAlliance(0));
    stand(0, EnumAllianceDepth::Depth_2);
    EXPECT_FALSE(GuildRelations::IsMyAlliance(52)) << "they have left it";

    Util::Send_Alliance_Apply_Send_To_Child(Guild(51));
    EXPECT_TRUE(Asked<proto::GS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ>());
    RuntimeData::SetCurrServerID(2);
    EXPECT_EQ(stand(1, EnumAllianceDepth::Depth_1), std::pair(false, true));
    Util::Send_Alliance_Apply_Send_To_Child(Guild(51));
    EXPECT_TRUE(Asked<proto::GS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_CHILD_REQ>());
}

}  // namespace
}  // namespace game
