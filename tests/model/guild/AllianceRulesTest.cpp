/*
 * Checks the rules that follow from a guild's place in an alliance: who leads, who stands at the
 * lowest rank, who counts as an ally, which message an application uses, and which city buffs are
 * shared. The current server matters throughout, because world war servers have their own messages
 * and a shallower alliance. The tests set the guild's state directly or through a received
 * message, then ask the rules or the guild's buff manager. The server id outlives a test, so the
 * fixture puts it back to 1.
 */
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_SERVER_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/AllianceRules.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildPlayer.h"
#include "model/guild/GuildRelations.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_ALLIANCE.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_WORLDWAR.h"
#include "net/proto/INFO_GAMEOBJECT.h"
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
    EXPECT_FALSE(Util::IsAlliance_Leader() || Util::IsAlliance_EndRankMember());
    // A depth of 3 gives 7 guilds, which is 1 + 2 + 4.
    EXPECT_EQ(Util::GetGuildAllianceDepthConvertCnt(), 7);

    JoinGuild(50, {Member(7, Rank::R5)});
    // Sets the alliance and the depth together and returns whether the guild is leader and whether
    // it is at the lowest rank, in that order. The change stays in place for the lines that
    // follow.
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
    // With a depth of 3 the levels are Depth_Top, Depth_1 and Depth_2, so Depth_2 is the last.
    EXPECT_EQ(stand(1, EnumAllianceDepth::Depth_2), std::pair(false, true));

    MyGuild::ModifyBaseInfo([](GuildBaseInfoObj& guild) { guild.ParentGuild.GuildID = Guild(52); });
    EXPECT_TRUE(GuildRelations::IsMyAlliance(52));
    EXPECT_FALSE(GuildRelations::IsMyAlliance(0));
    // ParentGuild still names guild 52 here; an AllianceID of 0 alone must be enough to end the
    // relation.
    stand(0, EnumAllianceDepth::Depth_2);
    EXPECT_FALSE(GuildRelations::IsMyAlliance(52)) << "they have left it";

    Util::Send_Alliance_Apply_Send_To_Child(Guild(51));
    EXPECT_TRUE(Asked<proto::GS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ>());
    RuntimeData::SetCurrServerID(2);
    // Depth_1 was a middle rank on the normal server, but on server 2, of type WorldWar, it is
    // already the lowest.
    EXPECT_EQ(stand(1, EnumAllianceDepth::Depth_1), std::pair(false, true));
    Util::Send_Alliance_Apply_Send_To_Child(Guild(51));
    EXPECT_TRUE(Asked<proto::GS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_CHILD_REQ>());
}

TEST_F(Alliances, ShareTheBuffsOfTheirCitiesInAWar) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type          Recipient  BuffTarget  Properties
        10    GuildPassive  Own        (Guild)     (Labor.0:ADD:1))");
    LoadSample<COMMON_SIEGE_INFO>("[TABLE]\nKIND  BuffReward\n5     (Buff.10)");
    RuntimeData::SetCurrServerID(2);
    JoinGuild(50, {Member(7, Rank::R5)});
    // City 5 is held by guild 52, not by the player's guild 50. Its siege row grants buff 10,
    // which can reach guild 50 only through an alliance.
    const auto bytes =
        ToBytes(answer::INFO_GAMEOBJECT{.GameObjID = ObjID(EnumCategory::City, 5),
                                        .Description = answer::INFO_GAMEOBJECT_DESC_CITY{.SiezeGuildID = Guild(52)}});
    Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
    const auto buffs = [] {
        return MyGuild::BuffManager().GetBuffs({.target = ObjID::MakeContentID(EnumCategory::Guild, 0)}).size();
    };
    const auto tell = [](std::int64_t alliance, int parent) {
        Receive(answer::GS_ALLIANCE_NFY{
            .AllianceGroup = answer::INFO_GUILD_ALLIANCE_GROUP{
                .AllianceID = alliance,
                .ParentID = answer::INFO_GUILD_ALLIANCE_DESC{.AllianceGuildID = Guild(parent)}}});
    };
    EXPECT_EQ(buffs(), 0u);
    // The city is not sent again, so the alliance message alone must make the guild's buffs be
    // worked out anew, both on joining and on leaving.
    tell(1, 52);
    EXPECT_EQ(buffs(), 1u);
    tell(0, 0);
    EXPECT_EQ(buffs(), 0u) << "the guild has left it";
    // The city lives in the Field singleton, which would otherwise carry it into later tests.
    Field::DestroyInstance();
}

}  // namespace
}  // namespace game
