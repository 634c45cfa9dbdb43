/*
 * Checks how records of first contents are stored by category and kind and read back in the form
 * that fits the category. Each update carries its description as bytes of its own, which the
 * container turns into monster fights, a missile report or a list of servers. The tests send such
 * updates and then query the container, which the fixture holds by reference.
 */
#include "data/LocalStore.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "net/answer/GS_FIRST.h"
#include "net/answer/INFO_MISSILE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct FirstContents : LocalStore {
    FirstContents() {
        LoadSample<COMMON_CONST_INFO>("[CONST]\nBATTLE_GROWTH_GUIDE_LEVEL  9");
        LoadSample<COMMON_MONSTER_INFO>(R"(
            [TABLE]
            KIND  Type  Level
            1     1     12
            2     1     18
            3     1     25
            4     3     19
        )");
    }
    template <class Description>
    static void Receive(EnumCategory category, int kind, int grade, const Description& description) {
        // The qualifier is needed because the fixture's own Receive hides the free function of
        // that name.
        game::Receive(answer::GS_FIRST_CONTENTS_UPDATE_NFY{
            .FirstContents = {{.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(category, kind)),
                               .Grade = grade,
                               .Description = ToBytes(description)}}});
    }
    FirstContentsContainer& contents = User::FirstContentsContainer();
};

TEST_F(FirstContents, RememberFightsAndWhoBeatABeginner) {
    for (const auto& [kind, lost] : {std::pair{1, 1}, {2, 0}, {3, 0}, {4, 5}}) {
        Receive(EnumCategory::Monster, kind, 2, answer::INFO_FIRST_CONTENT_DESC{.WinCount = 3, .LoseCount = lost});
    }
    // Wins and losses are added up over the four kinds: 4 + 3 + 3 + 8 = 18.
    EXPECT_EQ(contents.GetMonsterDataTotalCount(), 18);
    EXPECT_TRUE(contents.DidFirstKill(ObjID(EnumCategory::Monster, 1)));
    // Of type 1 the levels are 12, 18 and 25, so 18 is the nearest that isn't above 20. Kind 4 has
    // level 19 but is of type 3.
    EXPECT_EQ(contents.GetLowClosestLVMonsterData(1, 20)->MyObjID, ObjID::MakeContentID(EnumCategory::Monster, 2));
    // Below the lowest level, 12, there is nothing to return, so callers must expect null.
    EXPECT_EQ(contents.GetLowClosestLVMonsterData(1, 11), nullptr);
    // Kinds 2 and 3 were never lost to, which leaves kinds 1 and 4, and kind 4 is of type 3.
    EXPECT_EQ(contents.NoticeReports.size(), 1u) << "the other kind is of no type that teaches";
    // Clearing drops the records but leaves the reports already collected.
    contents.Clear();
    EXPECT_EQ(contents.GetCountByCategory(EnumCategory::Monster), 0);
    EXPECT_EQ(contents.NoticeReports.size(), 1u);
}

TEST_F(FirstContents, KeepAReportUntilItIsEmptied) {
    const auto missiles = [&](std::int64_t target) {
        Receive(
            EnumCategory::Missile, 0, 0,
            answer::INFO_MISSILE_REPORT_DESC{.TargetUserID = target, .Name = "Ann", .MissileAttacks = {{.KIND = 4}}});
        return contents.GetCountByCategory(EnumCategory::Missile);
    };
    EXPECT_EQ(missiles(7), 1);
    const auto report = contents.GetData(ObjID::MakeContentID(EnumCategory::Missile, 0))->Get<MissileReportInfo>();
    EXPECT_EQ(report.Name, "Ann");
    EXPECT_EQ(report.MissileAttacks.at(0).KIND, 4);
    // The same content ID replaces the report instead of adding a second one; a target of 0 then
    // removes it.
    EXPECT_EQ(missiles(7), 1);
    EXPECT_EQ(missiles(0), 0);
}

TEST_F(FirstContents, KnowOnWhichServersARegionWasOpened) {
    const std::uint64_t region = ObjID::MakeContentID(EnumCategory::LockRegion, 5);
    Receive(EnumCategory::LockRegion, 5, 0, answer::INFO_FIRST_TIME_RECORD_SERVER_DESC{.ServerID = {3, 7}});
    for (const auto& [server, opened] : {std::pair{3, true}, {4, false}, {7, true}}) {
        // The answer depends on the current server, so it's set before the record is read.
        LocalData::ServerID = server;
        EXPECT_EQ(contents.GetData(region)->Get<FirstTimeRecordServerInfo>().IsExist(), opened) << server;
    }
}

}  // namespace
}  // namespace game
