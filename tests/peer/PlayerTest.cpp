// Tests the small game server's rules for the player himself.
#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "core/text/Json.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "net/request/GS_BASE.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_CHAT.h"
#include "net/request/GS_COMMANDER.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_TIMEDTASK.h"
#include "net/request/GS_USER.h"
#include "peer/GameRules.h"
#include "peer/guild/GuildHall.h"
#include "peer/player/Career.h"
#include "peer/player/Profile.h"
#include "peer/player/Rankings.h"
#include "peer/player/Tactics.h"
#include "peer/web/LoginSite.h"

namespace game {
namespace {

// Adds nothing to GameRules; it gives these tests a suite name of their own, which reads as a
// sentence with the name of each test.
struct GameRulesOfPlayer : GameRules {};

TEST_F(GameRulesOfPlayer, SayWhyTheyRefuseWhatHasBeenOffered) {
    constexpr std::uint64_t kGold = 959'800;
    const auto gold = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Gold)]; };
    const auto begun = Does(request::GS_BUILDING_UPGRADE_REQ{
        .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::BARRACK, eBuildingKind::BARRACK)});
    ASSERT_TRUE(begun);
    // The task's number comes from the answer to the upgrade, so the request below names work that
    // did exist and has ended, not an unknown one.
    const std::int64_t work = Open<proto::GS_BUILDING_UPGRADE_ACK>(begun->front().message)->TimedTask()[0].TaskUID();
    Wait(60 * 60);
    Does(request::GS_USER_PING_REQ{});
    // The gold is read after the hour and the ping, so that nothing the finished work brings can
    // hide a payment for the five items.
    const auto before = gold();
    EXPECT_EQ(WhyNot(request::GS_TIMEDTASK_ACCELERATION_REQ{.TaskUID = work,
                                                            .AccelItem = {ObjID(EnumCategory::Item, kGold, 5)}}),
              proto::Error::E_TIMEDTASK_NOT_CHANGED);
    EXPECT_EQ(gold(), before) << "it was over";

    EXPECT_TRUE(Does(request::GS_COMMANDER_RANK_REWARD_REQ{}));
    EXPECT_EQ(WhyNot(request::GS_COMMANDER_RANK_REWARD_REQ{}), proto::Error::E_CITY_EMPTY_REWARD);
    // Repairs until the server refuses, and ends only because it does at some time. The request
    // after the loop then asks for the reason of that refusal.
    while (Does(request::GS_BUILDING_CASTLE_REPAIR_REQ{})) {
    }
    EXPECT_EQ(WhyNot(request::GS_BUILDING_CASTLE_REPAIR_REQ{}), proto::Error::E_BUILDING_CONSUMPTIONS);
}

// A battle begun before the player comes back is finished after it. The finish is refused when it
// comes over the earlier connection and accepted over the new one. Coming back once more must
// leave his assets as they are, so the battle is paid for once.
TEST_F(GameRulesOfPlayer, HearNothingMoreFromALostConnection) {
    ASSERT_TRUE(Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001}));
    Come();
    const request::GS_BATTLE_FINISH_REQ finish{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 98)};
    EXPECT_FALSE(DidBefore(finish));
    EXPECT_TRUE(Does(finish)) << "which he tells again";
    const auto assets = Assets();
    Come();
    EXPECT_EQ(Assets(), assets);
}

// If the ID of a deleted commander were given out again, the new one would find the game that had
// begun under it. Listing the commanders before the deletion makes sure that there is such a game.
TEST_F(GameRulesOfPlayer, GiveANewCommanderNoGameOfADeletedOne) {
    const auto create = [this] {
        const auto answers = Does(request::GS_USER_SECONDARY_CREATE_REQ{});
        return Open<proto::GS_USER_SECONDARY_CREATE_ACK>(answers->front().message)->UserID();
    };
    const std::int64_t first = create();
    ASSERT_TRUE(Does(request::GS_USER_SECONDARY_LIST_REQ{}));  // his game has begun by now
    ASSERT_TRUE(Does(request::GS_USER_DELETE_DEL_REQ{.UserID = first}));
    EXPECT_NE(create(), first);
}

TEST_F(GameRulesOfPlayer, TellOfNobodyWhoHasComeBeforeHim) {
    const auto comes = [this] { return IsTold(ePACKET_ID::GS_GUILD_MEMBER_LOGIN_NFY); };
    JoinGuild();
    // Looks once a minute, for an hour at most, until a member of the guild has logged out. Only
    // someone who is away can come back, which both halves of the test need.
    const auto waitUntilOneIsAway = [this] {
        for (int minutes = 0; minutes < 60 && !IsTold(ePACKET_ID::GS_GUILD_MEMBER_LOGOUT_NFY); ++minutes) Wait(60);
    };
    waitUntilOneIsAway();
    Wait(10 * 60);
    EXPECT_TRUE(comes());
    waitUntilOneIsAway();
    Wait(10 * 60);
    Come();
    // The member has come back before the player does, so the guild's data, loaded here, already
    // shows him. News of his login after that would tell it a second time.
    Data(eLoaderGroup::ENUM::Guild);
    EXPECT_FALSE(comes());
}

TEST(LoginSite, LetsWhoChoosesALoginHaveItsAccount) {
    constexpr int kAutomatic = 0, kGuest = 1, kGoogle = 5;
    peer::Accounts keys;
    peer::Faults faults{{}, {}};
    peer::LoginSite site(keys, "", 1);
    std::string token;  // of the last login, which the phone sends with each request
    // Each call sends the token of the call before and keeps the new one, so the order of calls
    // matters. An automatic login must stay with the token's account, while a chosen type must
    // lead to its own account whatever the token says.
    const auto logIn = [&](int type) {
        const Json asked(Json::Object{{"arguments", Json::Array{type}}, {"token", token}});
        const auto answer =
            Json::Parse(site.AnswerPlatform({.target = "/platform/LoginWithType", .body = asked.Write()}, faults).body);
        token = answer->At("data").At("access_token").As<std::string>();
        return answer->At("data").At("user").At("user_info").At("userkey").As<std::int64_t>();
    };
    // Initialised from left to right: the login with Google is made with the guest's token and
    // must still not get the guest's account.
    const std::int64_t guest = logIn(kGuest), other = logIn(kGoogle);
    EXPECT_NE(other, guest);
    EXPECT_EQ(logIn(kAutomatic), other);
    EXPECT_EQ(logIn(kGuest), guest);
}

// The player's power comes from his reserve alone. Ten riflemen must leave somebody ahead of him,
// and 100,000 must put him first; places count from 1.
TEST(Rankings, PutTheStrongestFirstInTheWeekOfBattlePower) {
    const auto place = [](int soldiers) {
        const answer::INFO_UNIT units{.ContentID = static_cast<std::int64_t>(Visitor::kRifleman.ContentID()),
                                      .Count = soldiers};
        const peer::Ranked player{.userID = 1001, .name = "Ida", .power = peer::Power({.reserve = {units}})};
        return peer::PlaceIn(peer::kWeekOfPower, player, {});
    };
    EXPECT_GT(place(10), 1);
    EXPECT_EQ(place(100'000), 1);
}

// The length is given in seconds and the times in milliseconds. Added at 1,000 for 604,800
// seconds, the look ends at 604,801,000. One second earlier nothing is dropped; at the exact end
// it is, and the first look is worn again.
TEST(Profile, KeepsALookOnlyAsLongAsItIsFor) {
    constexpr std::int64_t kPalace = 46'001, kSeconds = 604'800;
    peer::Profile profile;
    const std::int64_t first = profile.Worn().KIND;
    profile.Add(ObjID(EnumCategory::Customizing, kPalace, kSeconds), 1'000);
    profile.Wear(kPalace);
    EXPECT_TRUE(profile.DropOld(1'000 * kSeconds).empty());
    EXPECT_EQ(profile.Worn().KIND, kPalace);
    EXPECT_EQ(profile.DropOld(1'000 * kSeconds + 1'000).size(), 1u);
    EXPECT_EQ(profile.Worn().KIND, first);
}

TEST(Profile, KeepsALookLongerIfItComesTwice) {
    constexpr std::int64_t kDay = 24 * 60 * 60, kDayMS = kDay * 1'000;
    const ObjID palace(EnumCategory::Customizing, 46'001, 7 * kDay);
    peer::Profile profile;
    profile.Add(palace, 0);
    // The second week is added to the end of the first, not to the present: 7 + 7 = 14 days, where
    // counting from the third day would give 10.
    profile.Add(palace, 3 * kDayMS);
    EXPECT_EQ(profile.Skins().back().EndTime, 14 * kDayMS);
    // A length of 0 means without end, and is stored as an end time of 0. The week added a day
    // later must not turn it back into a look that ends.
    profile.Add(palace.ModValue1(0), 4 * kDayMS);
    profile.Add(palace, 5 * kDayMS);
    EXPECT_EQ(profile.Skins().back().EndTime, 0) << "it is for good";
}

TEST(Career, BringsPointsForTactics) {
    peer::Career career;
    const auto points = [&career] { return std::int64_t{career.Points().front().Value}; };
    const std::int64_t before = points();
    career.Learn(700, 0);
    EXPECT_GT(points(), before);
}

TEST(Career, PaysForTactics) {
    peer::Tactics tactics;
    constexpr std::int32_t kFirst = 957'000, kNext = 957'003;
    // Packs the request into bytes first, because Learn() takes the message in the form in which
    // it arrives. The bytes are kept in a variable while the opened message is in use.
    const auto learns = [&](std::int32_t level, int commanderLevel, std::int32_t kind = kFirst) {
        const auto asked =
            ToBytes(request::GS_COMMANDER_PRESET_LEARN_REQ{.SlotNumb = 1, .LearnKIND = kind, .LearnLV = level});
        return tactics.Learn(*Open<proto::GS_COMMANDER_PRESET_LEARN_REQ>(asked), commanderLevel).has_value();
    };
    // By commander levels 1, 4 and 5 he can pay for one, two and three steps. The refusals at 1
    // and 4 come from a lack of points, and the same requests succeed at a higher level.
    EXPECT_TRUE(learns(1, 1));
    EXPECT_FALSE(learns(2, 1));
    EXPECT_TRUE(learns(2, 4)) << "which has brought another point";
    EXPECT_FALSE(learns(1, 4, kNext)) << "there is none left";
    EXPECT_TRUE(learns(1, 5, kNext));
    // The last refusal can't be for lack of points, since level 5 has just paid for three steps.
    // Forgetting slot 1 takes away the first tactic, on which the next one depends.
    tactics.Forget(1);
    EXPECT_FALSE(learns(1, 5, kNext)) << "it needs the first";
}

// The language is told once, at the start of the game. Both the guild's notice and the answer in
// its chat must follow it, and the notice must read the same after Come(), when no new start
// request has told the language again.
TEST_F(GameRulesOfPlayer, KeepTheLanguageOfHisPhoneInWhatTheyLiveAgain) {
    Does(request::GS_BASE_GAMESTART_REQ{.LanguageType = static_cast<std::uint8_t>(eLANGUAGE_CODE::GER)});
    JoinGuild();
    const auto notice = [&] {
        const auto answers = Does(request::GS_GUILD_NOTICE_INFO_REQ{});
        return Util::GetString(Open<proto::GS_GUILD_NOTICE_INFO_ACK>(answers->front().message)->Notice()[0].Notice());
    };
    const std::string before = notice();
    EXPECT_TRUE(before.starts_with("Seid nett")) << before;
    const auto said = Does(request::GS_CHAT_GUILD_SET_REQ{.Message = "Hallo"});
    const auto answer = Open<proto::GS_CHAT_GUILD_SET_ACK>(said->back().message);
    EXPECT_EQ(Util::GetString(answer->ChatInfo()->Message()), "Schön, von dir zu hören!");
    Come();
    EXPECT_EQ(notice(), before);
}

}  // namespace
}  // namespace game
