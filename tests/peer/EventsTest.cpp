// Tests the small game server's rules for events and adverts.
#include "core/Enums.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MAIL.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_SCHEDULE.h"
#include "net/proto/GS_SEASON.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_SCHEDULE.h"
#include "net/request/GS_ACHIEVEMENT.h"
#include "net/request/GS_ADVERTISE.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_COMMANDER.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_GLOBALPVP.h"
#include "net/request/GS_MAIL.h"
#include "net/request/GS_MISSION.h"
#include "net/request/GS_PASS.h"
#include "net/request/GS_POINT.h"
#include "net/request/GS_SEASON.h"
#include "net/request/GS_SUPPRESSION.h"
#include "net/request/GS_USER.h"
#include "peer/GameRules.h"
#include "peer/battles/Campaign.h"
#include "peer/events/SeasonHall.h"

namespace game {
namespace {

struct GameRulesOfEvents : GameRules {};

// He stays in the game the whole week, so the end of the events must reach him through a ping and
// not through a new login.
TEST_F(GameRulesOfEvents, EndTheFirstWeekAlsoForWhoPlaysOn) {
    // Counts the events that this ping reports as completed. The report comes once, so a second
    // call at the same time gives 0.
    const auto ended = [this] {
        std::size_t count = 0;
        const auto answers = Does(request::GS_USER_PING_REQ{});
        for (const peer::Answer& each : *answers) {
            if (each.protocol != ePACKET_ID::GS_SCHEDULE_UPDATE_NFY) continue;
            for (const auto& event : Open<proto::GS_SCHEDULE_UPDATE_NFY>(each.message)->Schedules())
                count += event.State() == static_cast<int>(EnumScheduleState::ScheduleCompleted);
        }
        return count;
    };
    // One second short of seven days, at 604,799 seconds, nothing may have ended; the next second
    // ends six events together.
    Wait(7 * 24 * 60 * 60 - 1);
    EXPECT_EQ(ended(), 0u);
    Wait(1);
    EXPECT_EQ(ended(), 6u);
    EXPECT_EQ(ended(), 0u);
}

// Drives SeasonHall directly with times of its own, without the server or the fixture.
TEST(SeasonHall, EndsTheMissionsBeforeTheSeason) {
    constexpr int kBefore = 3, kActive = 28;  // days; the player comes on the fourth
    peer::SeasonHall season;
    season.Begin(1'700'000'000);
    // Days count from the start of the season, and Begin falls on day 3. So day 27 is 24 days
    // after Begin, day 28 is 25 days after it, and day 31 is 28 days after it. The calls must go
    // forward in time, as they share one season.
    const auto hasMissions = [&](int day) {
        season.GoOn(1'700'000'000 + (day - kBefore) * peer::kDaySeconds);
        // Type 0 in the first entry stands for a season without missions.
        return season.Season(false).HistoryData.front().Type != 0;
    };
    EXPECT_TRUE(hasMissions(kActive - 1));
    EXPECT_FALSE(hasMissions(kActive));
    EXPECT_TRUE(hasMissions(kActive + 3)) << "of the next season";
}

// Takes the attendance reward on two days running; each brings one ration, hence the 2 at the end.
TEST_F(GameRulesOfEvents, BringWhatTheTableNamesToWhoComesEachDay) {
    const ObjID rations(EnumCategory::Item, 958'501);
    const std::int64_t before = Held(rations);
    for (const int day : {1, 2}) {
        ASSERT_TRUE(Does(request::GS_COMMANDER_ATTENDANCE_REWARD_REQ{.KIND = 1, .CurStep = day, .RewardIndex = 1}));
        // The step for day 2 is asked for a full day after that for day 1.
        Wait(24 * 60 * 60);
    }
    EXPECT_EQ(Held(rations), before + 2);
}

TEST_F(GameRulesOfEvents, RewardEachLevelOfTheHeadquartersOnce) {
    const auto takes = [this](std::int64_t level, bool isPremium = false) {
        return Does(request::GS_ACHIEVEMENT_REWARD_REQ{.KIND = level, .PremiumFlags = isPremium}).has_value();
    };
    // Read before the first attempt, so that the final comparison covers the refused ones too: of
    // five requests, one may pay its 200 oil.
    const std::int64_t oil = Assets()[static_cast<int>(EnumResourcePoint::Oil)];
    EXPECT_FALSE(takes(4)) << "he hasn't got there";
    EXPECT_FALSE(takes(3, true)) << "he has no pass";
    EXPECT_TRUE(takes(3));
    // Coming back between the two requests shows that the reward taken is remembered beyond the
    // connection.
    Come();
    EXPECT_FALSE(takes(3));
    EXPECT_EQ(Assets()[static_cast<int>(EnumResourcePoint::Oil)], oil + 200);
}

// Has two halves: expeditions complete missions whose points open steps, and hunts open tiers of
// the newcomers' pass. The last lines let the week run out.
TEST_F(GameRulesOfEvents, RewardExpeditionsAndHuntsOfTheFirstWeek) {
    const auto takesStep = [this](int step) {
        return Does(request::GS_POINT_REWARD_REQ{.RewardGroup = 940'301, .SerialID = step}).has_value();
    };
    const auto takesTier = [this](int tier, bool isPremium = false) {
        const auto pass = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Newbie, 2'001));
        return Does(request::GS_PASS_REWARD_REQ{.ContentID = pass, .PassTier = tier, .IsPremium = isPremium})
            .has_value();
    };
    LeadSoldiers();
    Does(request::GS_EXPLORE_BATTLE_START_REQ{
        .KIND = 942'001, .SquadIDs = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}});
    Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
    // Asks for both missions after a single fight. Just the first is complete, so step 1 opens and
    // step 2 stays shut.
    Does(request::GS_MISSION_REWARD_REQ{
        .Mission = {ObjID(EnumCategory::Mission, 940'301), ObjID(EnumCategory::Mission, 940'302)}});
    EXPECT_TRUE(takesStep(1));
    EXPECT_FALSE(takesStep(2)) << "the second mission asks for more fights";
    // A sweep of two counts like two more fights, which is enough for the second mission.
    ASSERT_TRUE(Does(request::GS_SUPPRESSION_SWEEP_REQ{.Count = 2, .Stage = 942'001}));
    Does(request::GS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, 940'302)}});
    EXPECT_TRUE(takesStep(2));
    EXPECT_FALSE(takesStep(2)) << "he has it";

    // The loop's value is the expected answer: after one hunt tier 1 is refused, after two it is
    // granted.
    for (const bool isEnough : {false, true}) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
        LookIn(3);
        EXPECT_EQ(takesTier(1), isEnough);
    }
    EXPECT_FALSE(takesTier(1)) << "he has it";
    EXPECT_FALSE(takesTier(1, true)) << "he hasn't bought the pass";
    // Makes six hunts in all, three times what tier 1 took, so that the refusal of tier 2 comes
    // from the end of the week and not from too few hunts.
    for (int i = 0; i < 4; ++i) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
        LookIn(3);
    }
    Wait(7 * 24 * 60 * 60);
    EXPECT_FALSE(takesTier(2)) << "it is over";
}

// Follows the points through the end of a week: they open a step, his place brings a mail, and the
// next week begins without them.
TEST_F(GameRulesOfEvents, RewardEachWeekOfTheGreatWar) {
    const auto takes = [this](int step) {
        return Does(request::GS_POINT_REWARD_REQ{
                        .KIND = static_cast<int>(EnumResourcePoint::MissionEventPoint_ServerLife), .SerialID = step})
            .has_value();
    };
    // Counts the mails with event rewards that he holds now. Compare two counts, as there may be
    // some before the week ends.
    const auto rewards = [this] {
        return std::ranges::count(Mails(EnumMailCategory::Alarm), EnumMail::SpecialEventReward);
    };
    constexpr std::int64_t kDay = 24 * 60 * 60;
    LeadSoldiers();
    // The first hunt brings too few points for step 1, the second enough.
    for (const bool isEnough : {false, true}) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
        LookIn(3);
        EXPECT_EQ(takes(1), isEnough);
    }
    Come();
    EXPECT_FALSE(takes(1)) << "he has it";
    const auto before = rewards();
    Wait(2 * kDay);  // the week ends with Wednesday
    // Without this ping he would learn of the new week only by coming again, and the mail must
    // also reach who plays on.
    Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(rewards(), before + 1) << "for his place";
    EXPECT_FALSE(takes(1)) << "he has no points in this one";
    // Coming again in the same week must not send the mail a second time.
    Come();
    EXPECT_EQ(rewards(), before + 1);
    JoinGuild();
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    LookIn(3);
    EXPECT_TRUE(Does(request::GS_MAIL_SHARE_REQ{.MailID = 100'001})) << "as in games from before there was one";
}

// Claims two missions in the usual way and the last one through an advert, then reads the missions
// as the client loads them.
TEST_F(GameRulesOfEvents, OfferNothingAgainThatAChaptersAdvertBrought) {
    Train(3);
    for (const int mission : {11, 12}) {
        ASSERT_TRUE(Does(request::GS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, mission)}}));
    }
    constexpr int kLast = 15;
    ASSERT_TRUE(Does(request::GS_ADVERTISE_MISSION_REWARD_REQ{
        .Command = static_cast<int>(EnumAdCommand::Complete),
        .MissionID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Mission, kLast))}));
    const auto data = Data(eLoaderGroup::ENUM::Mission);
    const auto& missions = Open<proto::INFO_BASE>(data)->Mission();
    // The list holds whole content IDs, so the projection takes the kind out of each before it is
    // compared with 15.
    const auto last = std::ranges::find(
        missions, kLast, [](const auto& each) { return static_cast<int>(ObjID(each.MissionObjID()).KIND()); });
    // Stops the test before the next line reads an entry that isn't there.
    ASSERT_NE(last, missions.end());
    // Two rewards kept for the mission mark it as taken together with its advert.
    EXPECT_EQ((*last).SelectRewards().size(), 2u) << "by which the next chapter knows";
}

TEST_F(GameRulesOfEvents, CountTheAdvertsOfEachDay) {
    const ObjID barrack(EnumCategory::Building, 200, 200);
    // The advert speeds up a running task, so an upgrade is begun first, without RightNow, and its
    // task's number is taken from the answer.
    const auto begun = Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = barrack});
    const std::int64_t task = Open<proto::GS_BUILDING_UPGRADE_ACK>(begun->front().message)->TimedTask()[0].TaskUID();
    ASSERT_TRUE(Does(request::GS_ADVERTISE_ACCEL_REWARD_REQ{
        .Command = static_cast<int>(EnumAdCommand::Complete), .KIND = 1, .TaskUID = task}));
    // Returns how many adverts the server lists as watched today.
    const auto watched = [this] {
        const auto answers = Does(request::GS_ADVERTISE_REFRESH_REQ{});
        return Open<proto::GS_ADVERTISE_REFRESH_ACK>(answers->front().message)->AdvertiseReward().size();
    };
    EXPECT_EQ(watched(), 1u);
    // The count must outlast a new login but not the day: 1 after coming back, 0 after 24 hours.
    Come();
    EXPECT_EQ(watched(), 1u);
    Wait(24 * 60 * 60);
    EXPECT_EQ(watched(), 0u);
}

TEST_F(GameRulesOfEvents, PayForTheSameAdvertOnEachDay) {
    const auto barrels = [this] { return Held({EnumCategory::Item, 201}); };
    // An advert takes two requests, first Complete and then Reward, and together they pay one
    // barrel.
    const auto watch = [this] {
        for (const auto command : {EnumAdCommand::Complete, EnumAdCommand::Reward})
            EXPECT_TRUE(Does(request::GS_ADVERTISE_REWARD_REQ{.Command = static_cast<int>(command), .KIND = 1}));
    };
    const std::int64_t first = barrels();
    watch();
    Wait(24 * 60 * 60);
    // He comes back on the second day before he watches again, so the count kept from the first
    // day must not block the same advert.
    Come();
    watch();
    EXPECT_EQ(barrels(), first + 2);
    // Two adverts have paid two barrels, and coming once more adds none.
    Come();
    EXPECT_EQ(barrels(), first + 2);
}

// The offer lasts a day, but an advert that began in time still counts if it ends too late.
TEST_F(GameRulesOfEvents, OfferEquipmentForAnAdvertOnce) {
    const auto watches = [this](EnumAdCommand command, bool isPlayed) {
        return Does(request::GS_ADVERTISE_LIMITED_REWARD_REQ{
                        .Command = static_cast<int>(command), .KIND = 960'501, .AdViewState = isPlayed})
            .has_value();
    };
    constexpr std::int64_t kDay = 24 * 60 * 60;
    const ObjID piece(EnumCategory::Equipment, 9'350);
    // Opens the offer; its day runs from here. Nothing has been played yet.
    EXPECT_TRUE(watches(EnumAdCommand::Start, false));
    // Leaves ten seconds of the offer, in which the advert starts. The 30 seconds after that put
    // its end 20 seconds past the day.
    Wait(kDay - 10);
    EXPECT_TRUE(watches(EnumAdCommand::Start, true));
    // Starting the advert gives nothing yet; the piece comes with Complete.
    EXPECT_EQ(Held(piece), 0);
    Wait(30);
    EXPECT_TRUE(watches(EnumAdCommand::Complete, true)) << "he began in time";
    EXPECT_EQ(Held(piece), 1);
    Come();
    EXPECT_FALSE(watches(EnumAdCommand::Complete, true));
    EXPECT_EQ(Held(piece), 1);
}

// The counterpart of the test above: no advert was playing when the day ended, so one second later
// Complete is refused.
TEST_F(GameRulesOfEvents, EndAnOfferAfterADay) {
    const auto watches = [this](EnumAdCommand command) {
        return Does(request::GS_ADVERTISE_LIMITED_REWARD_REQ{.Command = static_cast<int>(command), .KIND = 960'501})
            .has_value();
    };
    EXPECT_TRUE(watches(EnumAdCommand::Start));
    Wait(24 * 60 * 60 + 1);
    EXPECT_FALSE(watches(EnumAdCommand::Complete));
}

TEST_F(GameRulesOfEvents, BeginSeasonsAndChallengesAnew) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    // The answer holds his points even if he has already had today's reward, so a second call on
    // the same day returns the same number.
    const auto come = [this] {  // takes the day's reward, and returns his points
        const auto answers = Does(
            request::GS_SEASON_PASS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, 936'001, 936'001)}});
        return std::int64_t{
            Open<proto::GS_SEASON_PASS_MISSION_REWARD_ACK>(answers->front().message)->Asset()[0].Value()};
    };
    // Counts the tiers taken so far in the running pass. If the tier isn't reached the answer
    // still comes, with an empty list.
    const auto take = [this](EnumPassCategory pass, int kind, int tier = 1) {  // returns how many rewards that brings
        const auto answers = Does(request::GS_PASS_REWARD_REQ{
            .ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(pass, kind)), .PassTier = tier});
        return Open<proto::GS_PASS_REWARD_ACK>(answers->front().message)->PassReward()->Rewards().size();
    };
    const std::int64_t first = come();
    EXPECT_EQ(come(), first) << "once a day";
    Wait(kDay);
    EXPECT_EQ(come(), first + 60);
    EXPECT_EQ(take(EnumPassCategory::Season, 9'360), 1u);
    EXPECT_EQ(take(EnumPassCategory::Battle, 9'400), 1u);
    Come();
    EXPECT_EQ(come(), first + 60);
    // Longer than the season and the challenge, so both have started anew and the old points are
    // gone.
    Wait(31 * kDay);
    // Has to stand before the next come(), which brings the first 60 points of the new season.
    EXPECT_EQ(take(EnumPassCategory::Season, 9'360), 0u) << "it isn't reached yet";
    // He took tier 1 of the old challenge. Were it still counted, tier 2 would make 2 and not 1.
    EXPECT_EQ(take(EnumPassCategory::Battle, 9'400, 2), 1u) << "that of the last challenge counts no more";
    // Exactly 60 and not first + 120: the points of the old season are not carried over.
    EXPECT_EQ(come(), 60);
    Come();
    EXPECT_EQ(come(), 60);
}

// He never logs in again here, so pings alone must bring the new times for the trader and the
// guild's festival.
TEST_F(GameRulesOfEvents, TellWhoPlaysOnWhatBeginsAnew) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    JoinGuild();
    // Both keep their last value when a ping says nothing about them, so a missing notice shows as
    // a time that hasn't moved.
    std::int64_t trader = 0, festival = 0;  // when they end
    const auto look = [&] {
        const auto answers = Does(request::GS_USER_PING_REQ{});
        for (const auto& [protocol, message] : *answers) {
            if (protocol == ePACKET_ID::GS_GUILD_FESTIVAL_NFY)
                festival = Open<proto::GS_GUILD_FESTIVAL_NFY>(message)->Base()->EndTime();
            if (protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
            for (const auto& event : Open<proto::GS_BASE_ASSET_UPDATE_NFY>(message)->MissionSchedule()) {
                if (event.GroupID() == static_cast<int>(EnumEventCategory::Event_Item_Exchange))
                    trader = event.EndTime();
            }
        }
    };
    Wait(kDay);
    look();
    const std::int64_t tomorrow = trader, first = festival;
    EXPECT_GT(tomorrow, 0);
    Wait(2 * kDay);
    look();
    // The trader's end moves day by day, so two days later it lies two days further on.
    EXPECT_EQ(trader, tomorrow + 2 * kDay);
    // The festival moves in steps of three days, so after two days its end has jumped by three.
    EXPECT_EQ(festival, first + 3 * kDay);
}

// Fights once in the league and then stays in the game until the next day, when one ping must
// bring new tickets, new adverts, the newcomer's events and the mail for his rank.
TEST_F(GameRulesOfEvents, TellWhoPlaysOnThatADayHasBegun) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    const auto begun = Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
        .TargetUserID = 9'001,
        .DeckSquads = {{.SquadIDs = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}}}});
    // The server chooses the number of this fight, so it is taken from the answer, unlike the
    // fixed numbers of expeditions.
    const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
    ASSERT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
    Wait(kDay);
    // These start at values that fail below, so a ping that leaves out a notice can't pass.
    std::int64_t tickets = 0, daysOfNewcomer = 0;
    bool areAdvertsNew = false;
    const auto told = Does(request::GS_USER_PING_REQ{});
    for (const auto& [protocol, message] : *told) {
        if (protocol == ePACKET_ID::GS_ADVERTISE_REFRESH_NFY)
            areAdvertsNew = Open<proto::GS_ADVERTISE_REFRESH_NFY>(message)->NeedRefresh();
        if (protocol == ePACKET_ID::GS_SCHEDULE_UPDATE_NFY) {
            daysOfNewcomer += std::ranges::count(
                Open<proto::GS_SCHEDULE_UPDATE_NFY>(message)->Schedules(),
                static_cast<std::uint64_t>(EnumUserScheduleEvent::NewbieSpecial),
                [](const proto::INFO_SCHEDULE& schedule) { return std::uint64_t{schedule.GroupID()}; });
        }
        if (protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
        for (const auto& asset : Open<proto::GS_BASE_ASSET_UPDATE_NFY>(message)->Assets()) {
            if (asset.KIND() == static_cast<int>(EnumResourcePoint::GlobalPVPTicket)) tickets = asset.Value();
        }
    }
    EXPECT_EQ(tickets, 5);
    EXPECT_TRUE(areAdvertsNew);
    EXPECT_EQ(daysOfNewcomer, 2);
    const auto ofLeague = [this] {
        return std::ranges::count(Mails(EnumMailCategory::Alarm), EnumMail::DailyRankingGlobalPvpBattle);
    };
    // The mail comes once for the day, and coming back must not send another.
    EXPECT_EQ(ofLeague(), 1);
    Come();
    EXPECT_EQ(ofLeague(), 1);
    const auto box = Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(EnumMailCategory::Alarm)});
    const auto& mails = Open<proto::GS_MAIL_INFO_ACK>(box->front().message)->Mail();
    // Looks at the last mail in the box and the first reward in it.
    const ObjID reward(mails[mails.size() - 1].Rewards()[0]);
    EXPECT_EQ(reward.Value1(), 10) << "gold for one day";
}

// Goes through a whole week of challenges: strong monsters bring points, the hard part ends after
// three days with a prize, and after seven days everything starts afresh.
TEST_F(GameRulesOfEvents, EndHardChallengesAndRewardWhoTookPart) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    constexpr auto kPass = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Battle, 9'400));
    // What one ping told. The optional fields tell silence apart from a real false or 0; for the
    // two numbers 0 also stands for silence.
    struct Seen {
        std::optional<bool> isHardOn;
        std::optional<std::size_t> takenTiers;
        std::int64_t prize = 0, hardPoints = 0;
    };
    // Pings once and starts from an empty Seen, so nothing from an earlier ping is left in the
    // result.
    const auto look = [&] {
        Seen seen;
        const auto answers = Does(request::GS_USER_PING_REQ{});
        for (const auto& [protocol, message] : *answers) {
            if (protocol == ePACKET_ID::GS_PASS_REWARD_ACK) {
                const auto* const pass = Open<proto::GS_PASS_REWARD_ACK>(message)->PassReward();
                if (pass->ContentID() == kPass) seen.takenTiers = pass->Rewards().size();
            } else if (protocol == ePACKET_ID::GS_MAIL_INFO_NFY) {
                for (const auto& reward : Open<proto::GS_MAIL_INFO_NFY>(message)->Mail()[0].Rewards())
                    seen.prize = ObjID(reward).Value1();
            } else if (protocol == ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) {
                const auto* const changed = Open<proto::GS_BASE_ASSET_UPDATE_NFY>(message);
                for (const auto& event : changed->MissionSchedule()) {
                    // The event is listed even while it is off; a DataBaseID above 0 means that it
                    // is on.
                    if (event.GroupID() == static_cast<int>(EnumEventCategory::EventExtreame))
                        seen.isHardOn = event.DataBaseID() > 0;
                }
                for (const auto& asset : changed->Assets()) {
                    if (asset.KIND() == static_cast<std::int64_t>(EnumResourcePoint::MissionEventExtreamePoint))
                        seen.hardPoints = asset.Value();
                }
            }
        }
        return seen;
    };
    LeadSoldiers();
    // Takes a tier now so that the 0 at the end proves a reset and not just a pass he never used.
    ASSERT_TRUE(Does(request::GS_PASS_REWARD_REQ{.ContentID = kPass, .PassTier = 1}));
    std::int64_t points = 0;
    for (const std::uint64_t monster : {1u, 3u}) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, monster, monster)));
        // Looks six times in a minute because the points are told in a single ping. The maximum
        // keeps them when later pings are silent and give 0.
        for (int i = 0; i < 6; ++i) Wait(10), points = std::max(points, look().hardPoints);
        // Monster 1 must leave the points at 0, and monster 3 must bring them to 100.
        EXPECT_EQ(points, monster == 3 ? 100 : 0) << "only strong ones count";
    }
    Wait(3 * kDay);
    const Seen afterThreeDays = look();
    // Compared with false and not merely tested, since an empty optional, meaning no notice, must
    // fail here.
    EXPECT_EQ(afterThreeDays.isHardOn, false);
    EXPECT_EQ(afterThreeDays.prize, 200);
    Come();
    EXPECT_EQ(look().prize, 0) << "once";
    // With the three days before, this makes seven, so a new week has begun.
    Wait(4 * kDay);
    const Seen nextWeek = look();
    EXPECT_EQ(nextWeek.isHardOn, true);
    EXPECT_EQ(nextWeek.takenTiers, 0u) << "of the new pass";
}

}  // namespace
}  // namespace game
