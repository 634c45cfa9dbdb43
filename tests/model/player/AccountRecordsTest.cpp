/*
 * Sends server answers about the account through Receive and reads the result back from the global
 * containers for VIP levels, titles, servers, adverts, shields and characters. Sample tables are
 * loaded before the answers that need them, since levels and titles look up their buffs there. VIP
 * levels and titles both end in the user's buff manager, so their tests share a fixture that reads
 * the passive buffs. Where time matters, the test sets the real clock itself: that clock runs in
 * milliseconds, while the times in the answers are in seconds.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "data/tables/COMMON_SERVER_INFO.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "model/Global.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/loading/ContentSteps.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/RoleManager.h"
#include "model/player/ServerListManager.h"
#include "model/player/ShieldLogContainer.h"
#include "model/player/UserListContainer.h"
#include "model/player/UserVIPData.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_ROLE.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/answer/GS_USER.h"
#include "net/answer/GS_VIP.h"
#include "net/answer/INFO_BASE.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_BASE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct AccountRecords : testing::Test {
    // With the kinds 10 and 20 the sum tells the outcomes apart: 0 when nothing is granted, 10 or
    // 20 for one buff, 30 if an old one stayed beside the new.
    static std::int64_t Held() {  // the kinds of the player's passive buffs, added up
        std::int64_t sum = 0;
        for (const auto* const buff : User::CUserBuffManager().GetBuffs({.target = kTarget})) sum += buff->GetKIND();
        return sum;
    }
    // Both rows have the same target and effect, so only their KIND shows which one was granted.
    static void LoadBuffs() {
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget   Properties
            10    Passive  Own        (Commander)  (Labor.0:ADD:1)
            20    Passive  Own        (Commander)  (Labor.0:ADD:1)
        )");
    }
    // Matches the (Commander) target of both sample rows; buffs are looked up by this ID.
    static constexpr std::uint64_t kTarget = ObjID::MakeContentID(EnumCategory::Commander, 0);
};

TEST_F(AccountRecords, VipLevelsGrantTheirOwnBuffs) {
    LoadBuffs();
    LoadSample<COMMON_VIP_INFO>(R"(
        [TABLE]
        KIND  VIP_EXP_POINT  VIP_BUFF
        3     100            (Buff.10)
        4     200            (Buff.20)
        5     300            -
    )");
    const auto& vip = User::UserVIPData();
    // Each level replaces the buff of the one before. Level 3 sent twice must not grant its buff
    // twice, and level 9, which has no row, takes the old buff away without giving another.
    for (const auto [level, buffs] : {std::pair{3, 10}, {3, 10}, {4, 20}, {9, 0}, {3, 10}}) {
        Receive(answer::GS_VIP_UPDATE_NFY{.Info = {{.LV = level}}});
        EXPECT_EQ(Held(), buffs) << level;
    }
    struct Case {
        std::int64_t points, level;
        float percent;
    };
    // Counting starts at level 3 without points, as the loop above left it. A row's VIP_EXP_POINT
    // is what it takes to leave that level: 250 points use 100 to reach level 4 and leave 150 of
    // 200, which is 0.75. 450 points use 300 to reach level 5 and leave 150 of 300. Beyond the
    // last row the level stays at 5 and the bar is full.
    for (const Case& c : {Case{100, 4, 0}, {250, 4, 0.75f}, {450, 5, 0.5f}, {9'999, 5, 1}}) {
        EXPECT_EQ(vip.CalculateAddExpPoint(c.points).Lv, c.level) << c.points;
        EXPECT_EQ(vip.CalculateAddExpPoint(c.points).percent, c.percent) << c.points;
    }
}

TEST_F(AccountRecords, VipRewardsComeOnceADayByTheServersCalendar) {
    // A multiple of 86,400 seconds, so a day begins exactly here in UTC.
    constexpr std::int64_t kMidnight = 1'700'006'400;
    RealTimer::Instance().Set((kMidnight + 3'600) * 1'000);
    // The clock stands at one in the morning. A reward taken a second before midnight belongs to
    // yesterday and allows a new one, though hardly more than an hour has passed. One taken at
    // midnight doesn't, nor does one dated 25 hours after midnight, which is ahead of the clock.
    for (const auto [last, canHave] :
         {std::pair{kMidnight - 1, true}, {kMidnight, false}, {kMidnight + 90'000, false}}) {
        Receive(answer::GS_VIP_UPDATE_NFY{.Info = {{.LV = 1, .RewardedTime = last}}});
        EXPECT_EQ(User::UserVIPData().CheckAvailabilityDailyReward(), canHave) << last - kMidnight;
    }
}

TEST_F(AccountRecords, TitlesGrantTheirBuffsToWhoHoldsThem) {
    LoadBuffs();
    LoadSample<COMMON_ROLE_INFO>(R"(
        [CONST]
        SERVER_GENERAL_KIND  2
        [TABLE]
        KIND  BuffReward
        1     (Buff.10)
        2     (Buff.20)
    )");
    // Makes the player user 7, the one whose titles count for the buffs below.
    answer::GS_USER_NAME_UPDATE_ACK me{.User = {{.UserID = 7}}};
    Receive(me);
    const auto role = [](int kind, int user, bool assigned = true) {
        return answer::INFO_ROLE{
            .RoleID = ObjID(EnumCategory::Role, kind, user), .AssignUser = assigned, .GuildNick = "ABC"};
    };
    Receive(answer::GS_ROLE_INFO_LIST_ACK{.RoleInfos = {role(1, 7), role(2, 8)}});
    EXPECT_EQ(Held(), 10);
    EXPECT_FALSE(Global::RoleManager().IsServerChief());
    // The nick was sent as ABC; the brackets are added on this side.
    EXPECT_EQ(Global::RoleManager().FindRoleByUID(8)->GuildNick, "[ABC]");
    // The two holders change places, so the buff of KIND 1 has to go as that of KIND 2 comes. KIND
    // 2 is also SERVER_GENERAL_KIND, which makes him the chief.
    Receive(answer::GS_ROLE_INFO_LIST_ACK{.RoleInfos = {role(1, 8), role(2, 7)}});
    EXPECT_EQ(Held(), 20);
    EXPECT_TRUE(Global::RoleManager().IsServerChief());
    // An unassigned role still carries its user's ID. The buff and the lookup by user must
    // therefore heed AssignUser, while the lookup by KIND keeps the record.
    Receive(answer::GS_ROLE_DISCHARGE_NFY{.RoleInfo = role(2, 7, false)});
    EXPECT_EQ(Held(), 0);
    EXPECT_EQ(Global::RoleManager().FindKINDByUID(7), 0);
    EXPECT_EQ(Global::RoleManager().FindRoleByKIND(2)->UserID, 7u) << "it still tells who held it";

    // The server may name the holder of a title before the client knows its player.
    Receive(answer::GS_ROLE_INFO_NFY{.RoleInfo = role(1, 9)});
    EXPECT_EQ(Held(), 0);
    const auto player = ToBytes(answer::INFO_BASE{.User = {{.UserID = 9}}});
    // Loading the user step makes the player user 9. The title that came earlier has to be matched
    // again at this point, or its buff would never be granted.
    FindContentStep(EnumUserContents::User)->Load(*static_cast<const proto::INFO_BASE*>(Root(player)));
    EXPECT_EQ(Held(), 10);
}

TEST_F(AccountRecords, ServersStandInGroupsTheOldestFirst) {
    // The size of a group: two normal servers and one war server share each index.
    LoadSample<COMMON_TRANS_INFO>(R"(
        [CONST]
        NORMAL_SERVER_COUNT   2
        VASTELD_SERVER_COUNT  1
    )");
    LoadSample<COMMON_SERVER_INFO>(R"(
        [TABLE]
        ServerID  ServerType
        8         WorldWar
        9         WorldWar
    )");
    // Both are global values, set here so that the list doesn't depend on what they held before.
    RuntimeData::MasterLV = 0;
    LocalData::ServerID = 3;
    const auto server = [](int id, int birth, int visible = 1) {
        return answer::INFO_SERVER{.ServerID = id, .Birthday = birth, .Visible = visible};
    };
    // By Birthday the normal servers stand 2, 1, 3, with 1 ahead of 3 at the same Birthday, and so
    // form the groups {2, 1} and {3}. Server 4 isn't visible and takes no place, though its
    // Birthday would put it second. The war servers stand 9, 8.
    const answer::GS_SERVER_LIST_ACK list{
        .ServerInfos = {server(1, 30), server(2, 10), server(3, 30), server(4, 20, 0), server(8, 5), server(9, 4)}};
    Receive(list);
    auto& servers = Global::ServerListManager();
    using IDs = std::vector<std::uint64_t>;
    EXPECT_EQ(servers.GetServerGroupCount(), 2);
    // Group indices start at 1, and the first list selects the group that has LocalData::ServerID.
    EXPECT_EQ(servers.SERVERGROUP_INDEX, 2) << "his own is there";
    EXPECT_EQ(servers.GetNormalServer_ByGroupIndex(), IDs{3});
    EXPECT_EQ(servers.GetWarServer_ByGroupIndex(), IDs{8});
    servers.SetNextServerGroupIndex();
    // The index stops at the last group and doesn't wrap round to the first.
    EXPECT_EQ(servers.SERVERGROUP_INDEX, 2);
    servers.SetPrevServerGroupIndex();
    Receive(list);
    EXPECT_EQ(servers.GetNormalServer_ByGroupIndex(), (IDs{2, 1})) << "a later list leaves the choice to him";
}

TEST_F(AccountRecords, AdvertsAreNewOneAfterTheOther) {
    LoadSample<COMMON_ADVERTISE_INFO>(R"(
        [CONST]
        AD_VIEW_COOLTIME     60
        AD_LAB_ACCEL_LIMIT_CNT  2
        [TABLE]
        KIND
        1
        2
        3
    )");
    RealTimer::Instance().Set(1'700'000'000'000);
    auto& adverts = User::AdHistoryContainer();
    // EndTime is counted back from the clock set above, so both must change together.
    const auto receive = [](EnumAdvertiseType type, int kind, std::int64_t secondsAgo, int rewards) {
        Receive(answer::GS_TIMEDTASK_AD_ACCELERATION_NFY{
            .AdvertiseReward = answer::INFO_ADVERTISE_REWARD{.AdvertiseRewardID = ObjID(type, kind),
                                                             .AdvertiseType = static_cast<int>(type),
                                                             .EndTime = 1'700'000'000 - secondsAgo,
                                                             .RewardFlag = rewards}});
    };
    // NewMarkState gives the KIND of the advert to mark as new, or 0 for none.
    EXPECT_EQ(adverts.NewMarkState(), 1u);
    receive(EnumAdvertiseType::DailyReward, 1, 30, 0);
    EXPECT_TRUE(adverts.IsCompleteView(EnumAdvertiseType::DailyReward, 1));
    EXPECT_EQ(adverts.NewMarkState(), 0u) << "the next one has to wait";
    // At 61 seconds the AD_VIEW_COOLTIME of 60 is over, and KIND 2 follows the rewarded KIND 1.
    receive(EnumAdvertiseType::DailyReward, 1, 61, 1);
    EXPECT_TRUE(adverts.IsCompleteReward(EnumAdvertiseType::DailyReward, 1));
    EXPECT_EQ(adverts.NewMarkState(), 2u);
    // Once he has seen the mark it goes out, though the advert itself wasn't watched.
    adverts.InsertConfirmedAD(ObjID(EnumAdvertiseType::DailyReward, 2));
    EXPECT_EQ(adverts.NewMarkState(), 0u);

    receive(EnumAdvertiseType::Accelerator, static_cast<int>(EnumAcceleration::Learn), 5, 1);
    // Learn_Hero is asked about but only Learn was reported: the two share one count, which is
    // complete at the limit of 2.
    EXPECT_FALSE(adverts.IsCompleteAccelReward(EnumAcceleration::Learn_Hero));
    receive(EnumAdvertiseType::Accelerator, static_cast<int>(EnumAcceleration::Learn), 5, 2);
    EXPECT_TRUE(adverts.IsCompleteAccelReward(EnumAcceleration::Learn_Hero));
}

TEST_F(AccountRecords, TheLastShieldIsTheOneThatBeganLast) {
    const auto log = [](int id, int begin) { return answer::INFO_SHIELD_LOG{.ShieldID = id, .BeginTime = begin}; };
    Receive(answer::GS_USER_SHIELD_LOG_NFY{.ShieldLog = {log(1, 200), log(2, 100)}});
    EXPECT_EQ(User::ShieldLogContainer().RecentLog()->MyObjID, 1u);
    // The record to remove is found by its ShieldID; its BeginTime of 0 plays no part.
    Receive(answer::GS_USER_SHIELD_LOG_NFY{.ShieldLog = {log(1, 0)}, .RemoveFlag = true});
    EXPECT_EQ(User::ShieldLogContainer().RecentLog()->MyObjID, 2u);
}

TEST_F(AccountRecords, EachCharacterIsToldByItself) {
    std::string heard;
    // Writes each event as a name and a sign, so that one string shows both order and number.
    const auto listen = [&](std::string_view, const EventParam& param) {
        const auto* const event = param.As<DATA_BASE_INFO_USERBASE>();
        heard += event->info.UserName + (event->removed ? "- " : "+ ");
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_USERBASE::ID});
    Receive(answer::GS_USER_SECONDARY_LIST_ACK{.User = {{.UserID = 1, .Name = "A"}, {.UserID = 2, .Name = "B"}}});
    Receive(answer::GS_USER_DELETE_DEL_ACK{.UserID = 2});
    // Nobody has the ID 5, so no event may follow.
    Receive(answer::GS_USER_DELETE_DEL_ACK{.UserID = 5});
    EXPECT_EQ(heard, "A+ B+ B- ");
}

}  // namespace
}  // namespace game
