// Tests the small game server's rules for guilds.
#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "net/answer/INFO_GUILD.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MAIL.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/request/GS_ALLIANCE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_EXCHANGE.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_SERVER.h"
#include "net/request/GS_USER.h"
#include "peer/Answer.h"
#include "peer/GameRules.h"
#include "peer/People.h"
#include "peer/field/Siege.h"
#include "peer/guild/GuildFriends.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/GuildYard.h"

namespace game {
namespace {

// Checks raids, gifts, membership, buildings, research and the daily limits of guilds. A test
// joins or founds a guild, acts by requests, and lets hours or days pass with Wait; a ping then
// brings the news of the new day. Come() in the middle shows whether a result is kept and not just
// held for the moment. OwnGuild starts from a guild that already has a city and an ally. The tests
// at the end use GuildFriends and GuildHall directly, without requests to a server.
struct GameRulesOfGuild : GameRules {};

// The reward of a raid can be fetched once, after its end, and it blocks a new raid as long as it
// waits.
TEST_F(GameRulesOfGuild, KeepARaidsRewardForADay) {
    static constexpr auto kRaid = static_cast<int>(EnumGuildInvaderEventKind::Raid);
    const auto start = [this] { return Does(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kRaid}); };
    const auto reward = [this] { return Does(request::GS_GUILD_INVADER_EVENT_REWARD_REQ{.EventKIND = kRaid}); };
    LeadSoldiers();
    JoinGuild();
    const auto started = start();
    ASSERT_TRUE(started);
    const auto isSummons = [](const peer::Answer& each) {
        return each.protocol == ePACKET_ID::GS_GUILD_RAID_SUMMON_NFY;
    };
    const auto summons = std::ranges::find_if(*started, isSummons);
    ASSERT_NE(summons, started->end());
    // The server chooses the monsters' IDs, so they have to be read from the summons.
    const ObjID monster(Open<proto::GS_GUILD_RAID_SUMMON_NFY>(summons->message)->MonsterID()[0]);
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, monster, EnumFieldTaskRally::RallyLeader));
    LookIn(4);
    EXPECT_FALSE(Sends(EnumFieldTaskKind::Move, monster)) << "it is beaten: nobody waits until it has gone";
    EXPECT_FALSE(reward()) << "the raid goes on";
    // 20 hours are past the raid's end but less than a day, so the reward must still be there.
    Wait(20 * 60 * 60);
    Come();
    // A new raid would take the place of the old one. It is refused until the reward has been
    // fetched, and accepted three lines further on.
    EXPECT_FALSE(start()) << "he would lose the reward";
    EXPECT_TRUE(reward());
    EXPECT_FALSE(reward());
    EXPECT_TRUE(start());
    // Nobody was attacked in the second raid, so there is no reward even when it is long over.
    Wait(25 * 60 * 60);
    EXPECT_FALSE(reward()) << "for nothing";
}

// Beating every monster ends the raid at once, so the reward is given without waiting for its time
// to run out.
TEST_F(GameRulesOfGuild, EndARaidOnceAllAreBeaten) {
    constexpr auto kRaid = static_cast<int>(EnumGuildInvaderEventKind::Raid);
    LeadSoldiers();
    JoinGuild();
    const auto started = Does(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kRaid});
    ASSERT_TRUE(started);
    for (const peer::Answer& each : *started) {
        if (each.protocol != ePACKET_ID::GS_GUILD_RAID_SUMMON_NFY) continue;
        for (const auto& monster : Open<proto::GS_GUILD_RAID_SUMMON_NFY>(each.message)->MonsterID()) {
            ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(monster)));
            // The first squad is sent each time, so it needs these 30 seconds to fight and return
            // before the next monster.
            LookIn(3);
        }
    }
    Wait(1);
    EXPECT_TRUE(Does(request::GS_GUILD_INVADER_EVENT_REWARD_REQ{.EventKIND = kRaid}));
}

// Squads that find their monster gone come home with nothing.
TEST_F(GameRulesOfGuild, BringNothingFromAMonsterThatIsGone) {
    constexpr auto kRaid = static_cast<int>(EnumGuildInvaderEventKind::Raid);
    const auto iron = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Iron)]; };
    LeadSoldiers();
    JoinGuild();
    const auto started = Does(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kRaid});
    ASSERT_TRUE(started);
    const auto summons = std::ranges::find(*started, ePACKET_ID::GS_GUILD_RAID_SUMMON_NFY, &peer::Answer::protocol);
    const std::int64_t before = iron();
    // The raid lasts two minutes. Setting out at second 119 leaves one second, too little to
    // arrive.
    Wait(2 * 60 - 1);  // the raid ends while the squads are on their way
    ASSERT_TRUE(
        Sends(EnumFieldTaskKind::Move, ObjID(Open<proto::GS_GUILD_RAID_SUMMON_NFY>(summons->message)->MonsterID()[1])));
    for (int seconds = 0; seconds < 30; ++seconds) Wait(1), Does(request::GS_USER_PING_REQ{});
    // Half a minute later the march must be over and off the list, instead of waiting for a target
    // that no longer exists.
    EXPECT_TRUE(OwnMarches().empty());
    EXPECT_EQ(iron(), before);
}

// A raid and its reward belong to the guild that began it. They are out of reach from another
// guild, but not lost.
TEST_F(GameRulesOfGuild, LeaveARaidToItsGuild) {
    static constexpr auto kRaid = static_cast<int>(EnumGuildInvaderEventKind::Raid);
    const auto reward = [this] { return Does(request::GS_GUILD_INVADER_EVENT_REWARD_REQ{.EventKIND = kRaid}); };
    LeadSoldiers();
    JoinGuild();
    const auto started = Does(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kRaid});
    ASSERT_TRUE(started);
    ObjID beaten, left;
    for (const peer::Answer& each : *started) {
        if (each.protocol != ePACKET_ID::GS_GUILD_RAID_SUMMON_NFY) continue;
        const auto& monsters = Open<proto::GS_GUILD_RAID_SUMMON_NFY>(each.message)->MonsterID();
        // One monster is beaten before he changes guilds, and the other is left to be tried
        // afterwards.
        beaten = ObjID(monsters[0]), left = ObjID(monsters[1]);
    }
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, beaten));
    LookIn(3);
    ASSERT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 2)}));
    EXPECT_FALSE(Sends(EnumFieldTaskKind::Move, left)) << "else it would stay for good";
    // Three minutes are more than the raid's two, so the refusal below is due to the guild and not
    // to a raid that goes on.
    Wait(3 * 60);
    EXPECT_FALSE(reward()) << "for the raid of another guild";
    JoinGuild();
    // Back in the first guild, the reward for the beaten monster is still waiting.
    EXPECT_TRUE(reward());
}

// Three sources pay food into the same store, and the sum must be unchanged after Come().
TEST_F(GameRulesOfGuild, BringFoodFromTheGuildAndTheTrader) {
    constexpr auto kFood = static_cast<std::int64_t>(EnumResourcePoint::Food);
    const std::int64_t sack = static_cast<std::int64_t>(ObjID(EnumCategory::Item, 59'301).ContentID());
    JoinGuild();
    // The expected total grows along with each purchase, so every step is compared with all that
    // came before.
    std::int64_t food = Assets()[kFood];
    EXPECT_TRUE(Does(request::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ{.ItemIndex = 0, .ItemContentID = sack}));
    EXPECT_EQ(Assets()[kFood], food += 1'000);
    // Two are exchanged at once for 4'000 food, which makes 2'000 each.
    EXPECT_TRUE(Does(request::GS_EXCHANGE_REQ{.ExChangResourceType = 20'003, .Count = 2}));
    EXPECT_EQ(Assets()[kFood], food += 4'000);
    EXPECT_TRUE(Does(request::GS_GUILD_GIFTBOX_REWARD_REQ{}));
    EXPECT_EQ(Assets()[kFood], food += 2'000);
    Come();
    EXPECT_EQ(Assets()[kFood], food);
    const auto barrels = static_cast<std::int64_t>(ObjID(EnumCategory::Item, 201).ContentID());
    // A purchase names both the place and the goods. If they don't fit together, it is refused, so
    // a client with an old list can't buy the wrong thing.
    EXPECT_FALSE(Does(request::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ{.ItemIndex = 2, .ItemContentID = barrels}))
        << "others stand there";
}

// When gifts make a begun box larger, the hits already made grow as well, so that no more are
// missing than before.
TEST_F(GameRulesOfGuild, AskForNoMoreHitsWhenABegunBoxGrows) {
    using enum EnumGuildGiftKind;
    // Spends the given points and returns the hits on the box. With 0 it only reads them.
    const auto hits = [this](std::int64_t points) {
        const auto answers = Does(request::GS_GUILD_USE_BULLET_POINT_REQ{.BulletPoint = points});
        return std::int64_t{
            Open<proto::GS_GUILD_USE_BULLET_POINT_ACK>(answers->front().message)->GiftBox()->DamagePoint()};
    };
    JoinGuild();
    EXPECT_EQ(hits(300), 300) << "of 400";
    EXPECT_TRUE(Does(request::GS_GUILD_GIFT_REWARD_REQ{.GiftID = {ObjID(EnumCategory::GuildGift, FirstJoin, 1),
                                                                  ObjID(EnumCategory::GuildGift, Kill_Monster, 2),
                                                                  ObjID(EnumCategory::GuildGift, Kill_Monster, 3)}}));
    // Before the gifts 400 - 300 = 100 hits were missing, and after them 600 - 500 = 100 still
    // are.
    EXPECT_EQ(hits(0), 500) << "of 600";
}

// A defence tells of two rounds and then of its end, and the order of the news counts. It is set
// across midnight to show that a change of day doesn't break it off.
TEST_F(GameRulesOfGuild, TellHowAGuildsDefenceGoes) {
    constexpr auto kDefense = static_cast<int>(EnumGuildInvaderEventKind::Defense);
    JoinGuild();
    // The start is 80'000 seconds into its day, so this waits 86'400 - 80'000 - 15 = 6'385 seconds
    // and stops 15 seconds before midnight.
    Wait(24 * 60 * 60 - 1'700'000'000 % (24 * 60 * 60) - 15);  // the last wave comes on the next day
    ASSERT_TRUE(Does(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kDefense}));
    std::vector<EnumGuildInvaderEventNoticeType> told;
    std::vector<ObjID> rewards;
    // Four rounds of ten seconds reach 25 seconds into the next day.
    for (int i = 0; i < 4; ++i) {
        Wait(10);
        const auto answers = Does(request::GS_USER_PING_REQ{});
        for (const auto& answer : *answers) {
            // Rewards come by mail and not in the news of a round, so both kinds of notice are
            // gathered in one pass.
            if (answer.protocol == ePACKET_ID::GS_MAIL_INFO_NFY) {
                const auto* const mails = Open<proto::GS_MAIL_INFO_NFY>(answer.message);
                for (const auto& reward : mails->Mail()[0].Rewards()) rewards.emplace_back(reward);
            }
            if (answer.protocol != ePACKET_ID::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY) continue;
            const auto& news = *Open<proto::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY>(answer.message);
            told.push_back(static_cast<EnumGuildInvaderEventNoticeType>(news.NoticeType()));
        }
    }
    using enum EnumGuildInvaderEventNoticeType;
    EXPECT_EQ(told, (std::vector{RoundResult, RoundResult, EventEnd}));
    EXPECT_EQ(rewards, (std::vector{ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 200),
                                    ObjID(EnumCategory::Resource, EnumResourcePoint::Dollar, 50)}))
        << "for the last wave, and for his own points";
}

// Applying doesn't make him a member at once; the guild's answer comes as a letter some time
// later.
TEST_F(GameRulesOfGuild, TakeHimIntoAGuildThatHasReadHisLetter) {
    ASSERT_TRUE(Does(request::GS_GUILD_APPLY_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 2), .Message = "Hello"}));
    LookIn(2);
    // Counted after 20 seconds, so the letter has to come in the 20 seconds that follow and not
    // before.
    const std::size_t before = Mails(EnumMailCategory::Notice).size();
    LookIn(2);
    EXPECT_EQ(Mails(EnumMailCategory::Notice).size(), before + 1);
    Come();
    // Works are read from the data of his own guild, so finding any shows that he is a member now.
    EXPECT_EQ(WorksToHelp(), 2u) << "of its members";
}

// The price is taken when the work begins, and the book is there when its time is over.
TEST_F(GameRulesOfGuild, BringTheBookThatHisMarketHasMade) {
    constexpr int kRecipe = 939003, kBook = 934013, kPrice = 800, kSeconds = 60;
    // Counts by content, so it doesn't matter which number the new book gets.
    const auto books = [this] { return Held({EnumCategory::Item, kBook}); };
    const auto dollars = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Dollar)]; };
    const std::int64_t before = books(), paid = dollars();
    ASSERT_TRUE(Does(request::GS_BUILDING_PRODUCT_REQ{
        .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::MARKET, eBuildingKind::MARKET),
        .ProductID = ObjID::MakeContentID(EnumCategory::Item, kRecipe),
        .ProductCount = 1}));
    // Nothing but the price may be gone at this moment.
    EXPECT_EQ(dollars(), paid - kPrice);
    Wait(kSeconds);
    Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(books(), before + 1);
}

// Whatever the invited player decides, exactly one letter comes back; only the number of members
// depends on the answer.
TEST_F(GameRulesOfGuild, AnswerEachInvitationIntoAGuild) {
    const ObjID guild(EnumCategory::Guild, 0, 1);
    // Asks the server for the list each time, so a case can compare before and after.
    const auto members = [&] {
        const auto answers = Does(request::GS_GUILD_MEMBER_REQ{.GuildID = guild});
        return Open<proto::GS_GUILD_MEMBER_ACK>(answers->front().message)->GuildMemberInfo().size();
    };
    JoinGuild();
    // `more` is the number of members gained: one if the player comes, none if he refuses or
    // belongs to the guild already.
    const struct {
        const char* name;
        int user;
        std::size_t more;
    } cases[] = {{"comes", 2, 1}, {"has other plans", 1, 0}, {"is a member already", 501, 0}};
    for (const auto& c : cases) {
        // Names the case in the output if one of the checks below fails.
        SCOPED_TRACE(c.name);
        const auto before = members();
        const auto mails = Mails(EnumMailCategory::Message).size();
        ASSERT_TRUE(Does(request::GS_GUILD_INVITE_SEND_REQ{.InviteUserID = ObjID(EnumCategory::User, 0, c.user)}));
        LookIn(3);
        EXPECT_EQ(members(), before + c.more);
        EXPECT_EQ(Mails(EnumMailCategory::Message).size(), mails + 1);
    }
}

// Kim stays in the guild that she was invited into, even when he leaves it and invites her again
// from another.
TEST_F(GameRulesOfGuild, LeaveWhomHeHasInvitedInThatGuild) {
    constexpr int kFirst = peer::kOpenDoor, kSecond = peer::kOldGuard;
    // Quits before joining. The result of quitting is ignored, since he has no guild the first
    // time.
    const auto goesTo = [this](int guild) {
        Does(request::GS_GUILD_QUIT_REQ{});
        return Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, guild)}).has_value();
    };
    const auto invite = [this] {
        Does(request::GS_GUILD_INVITE_SEND_REQ{.InviteUserID = ObjID(EnumCategory::User, 0, peer::kKim)});
        LookIn(2);
    };
    // Reads the count from the list of all guilds, because he isn't a member of each one he asks
    // about.
    const auto members = [this](int guild) {  // in the list of all guilds
        const auto answers = Does(request::GS_GUILD_LIST_REQ{});
        const auto& guilds = Open<proto::GS_GUILD_LIST_ACK>(answers->front().message)->Guilds();
        const auto isIt = [&](const auto& each) {
            return ObjID(each.GuildID()) == ObjID(EnumCategory::Guild, 0, guild);
        };
        return (*std::ranges::find_if(guilds, isIt)).MemberCount();
    };
    const int first = members(kFirst), second = members(kSecond);
    ASSERT_TRUE(goesTo(kFirst));
    invite();
    ASSERT_TRUE(goesTo(kSecond));
    invite();
    // The first guild has gained Kim, the second only him, as the second invitation doesn't bring
    // her over. Had she followed him, it would be 0 and 2.
    EXPECT_EQ(std::pair(members(kFirst), members(kSecond)), std::pair(first + 1, second + 1)) << "Kim, and he himself";
    ASSERT_TRUE(goesTo(kFirst));
    // With him back in the first guild, both are counted there.
    EXPECT_EQ(members(kFirst), first + 2);
}

// A notice is sent as a letter only when SendMail is set. The first request shows that it is
// accepted without one.
TEST_F(GameRulesOfGuild, BringANoticeOfHisGuildByMailIfHeWantsThat) {
    JoinGuild();
    const auto mails = [this] { return Mails(EnumMailCategory::Message).size(); };
    const auto before = mails();
    ASSERT_TRUE(Does(request::GS_GUILD_NOTICE_CREATE_REQ{.Notice = "Hello"}));
    EXPECT_EQ(mails(), before);
    ASSERT_TRUE(Does(request::GS_GUILD_NOTICE_CREATE_REQ{.Notice = "Hello", .SendMail = true}));
    EXPECT_EQ(mails(), before + 1);
}

struct OwnGuild : GameRules {  // it holds a city, and leads the guild Open Door
    // The order matters: soldiers first, then the guild, then the ally and the march on the city,
    // which is to fall to a guild that exists. 40 rounds give the march and the siege 400 seconds.
    // The checks are EXPECT because ASSERT can't be used in a constructor.
    OwnGuild() {
        for (int i = 0; i < 2; ++i) Train(59);
        LeadSoldiers();
        EXPECT_TRUE(Does(request::GS_GUILD_CREATE_REQ{.Name = "Wolves", .NickName = "WLV"}));
        EXPECT_TRUE(Does(request::GS_ALLIANCE_APPLY_ASSIGN_REQ{.SendID = kOther}));
        EXPECT_TRUE(Sends(EnumFieldTaskKind::City, peer::Siege::kCity));
        LookIn(40);
    }
    // Leaves the present guild first. If he is its last member, that ends it.
    bool GoesTo(const ObjID& guild) {
        Does(request::GS_GUILD_QUIT_REQ{});
        return Does(request::GS_GUILD_JOIN_REQ{.GuildID = guild}).has_value();
    }
    // Read from the map and not from his guild's data, so it works from any guild.
    std::string HolderOfTheCity() {
        const auto answers = Does(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = {peer::Siege::kCity}});
        const auto& city = *Open<proto::GS_FIELD_OBJECT_DETAIL_ACK>(answers->front().message)->GameObjects().begin();
        return Util::GetString(city.Description<proto::INFO_GAMEOBJECT_DESC_CITY>()->GuildName());
    }
    // Counts the guilds under his own in the alliance, or 0 if there is no alliance.
    std::size_t Followers() {
        const auto data = Data(eLoaderGroup::ENUM::Guild);
        const auto* const alliance = Open<proto::INFO_BASE>(data)->Guild()[0].AllianceGroup();
        return alliance ? alliance->ChildID().size() : 0;
    }
    // kOwn relies on the first guild that is founded getting the number 3.
    static constexpr ObjID kOther{EnumCategory::Guild, 0, peer::kOpenDoor}, kOwn{EnumCategory::Guild, 0, 3};
};

// Whoever founds a guild can leave it without taking the city or the ally away. This holds as long
// as a member stays behind.
TEST_F(OwnGuild, KeepsWhatItHasWhenItsFounderLeaves) {
    // With Kim in it, the guild isn't empty when he leaves. Without her it would end, as in the
    // test that follows.
    Does(request::GS_GUILD_INVITE_SEND_REQ{.InviteUserID = ObjID(EnumCategory::User, 0, peer::kKim)});
    LookIn(1);
    ASSERT_TRUE(GoesTo(kOther));
    EXPECT_EQ(HolderOfTheCity(), "Wolves");
    EXPECT_FALSE(Does(request::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ{.GameObjID = peer::Siege::kCity}))
        << "it is for its members";
    Does(request::GS_GUILD_QUIT_REQ{});
    // Founding a second guild must not overwrite the first, which he then finds again under its
    // old number with its city and its follower.
    ASSERT_TRUE(Does(request::GS_GUILD_CREATE_REQ{.Name = "Foxes", .NickName = "FOX"}));
    ASSERT_TRUE(GoesTo(kOwn));
    Come();
    EXPECT_EQ(HolderOfTheCity(), "Wolves");
    EXPECT_EQ(Followers(), 1u);
}

// Nobody was invited here, so his leaving ends the guild, and the city goes to another holder.
TEST_F(OwnGuild, EndsWithItsLastMember) {
    ASSERT_TRUE(GoesTo(kOther));
    EXPECT_EQ(HolderOfTheCity(), "Old Guard");
}

// The reward for attending is paid once a day to the player, not once for each time he joins.
TEST_F(GameRulesOfGuild, PayWhoAttendsHisGuildOnceADay) {
    // Returns how many rewards have come by mail so far, so an attendance that pays nothing leaves
    // the number as it was.
    const auto attend = [this](EnumAttendance how = EnumAttendance::Attend) {
        Does(request::GS_GUILD_MEMBER_ATTENDANCE_REQ{.Request = static_cast<int>(how)});
        return std::ranges::count(Mails(EnumMailCategory::Alarm), EnumMail::GuildAttendanceReward);
    };
    JoinGuild();
    EXPECT_EQ(attend(), 1);
    Does(request::GS_GUILD_QUIT_REQ{});
    JoinGuild();
    // Leaving and joining again on the same day must not pay a second time.
    EXPECT_EQ(attend(), 1);
    // Asking with Request is rewarded apart from his own attendance, so the number rises on the
    // same day.
    EXPECT_EQ(attend(EnumAttendance::Request), 2) << "more have come";
    Wait(24 * 60 * 60);
    EXPECT_EQ(attend(), 3);
}

// A day's second attendance pays nothing by the rule above, yet here its letter has to exist.
// Dropping it would shift the numbers of all letters that came later, and what refers to them
// would point to the wrong one.
TEST_F(GameRulesOfGuild, KeepASecondRewardFromWhenADayWasPaidTwice) {
    const request::GS_GUILD_MEMBER_ATTENDANCE_REQ attend{.Request = static_cast<int>(EnumAttendance::Attend)};
    JoinGuild();
    ASSERT_TRUE(Does(attend));
    // These acts go through DidOnce and not Does, and their effect is looked at only after Come().
    DidOnce(request::GS_GUILD_QUIT_REQ{});
    DidOnce(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 1)});
    DidOnce(attend);
    Come();
    EXPECT_EQ(std::ranges::count(Mails(EnumMailCategory::Alarm), EnumMail::GuildAttendanceReward), 2)
        << "later letters have their numbers after it";
}

// The amount harvested today belongs to the player and goes with him from guild to guild, until
// the next day sets it to 0.
TEST_F(GameRulesOfGuild, CountTheGemsOfADaysHarvest) {
    JoinGuild();
    const auto gems = [this] {
        return Assets()[static_cast<std::int64_t>(EnumResourcePoint::GuildGemMineDailyHarvest)];
    };
    // An hour lets the mine fill; right after the harvest it is empty again and refuses.
    Wait(60 * 60);
    ASSERT_TRUE(Does(request::GS_GUILD_MINE_HARVEST_REQ{.MineID = peer::GuildYard::kMine}));
    EXPECT_FALSE(Does(request::GS_GUILD_MINE_HARVEST_REQ{.MineID = peer::GuildYard::kMine}));
    Come();
    EXPECT_EQ(gems(), peer::GuildYard::kGems);
    Does(request::GS_GUILD_QUIT_REQ{});
    ASSERT_TRUE(Does(request::GS_GUILD_CREATE_REQ{.Name = "Foxes", .NickName = "FOX"}));
    // The mine of a new guild can be harvested on the same day, without another hour of waiting.
    ASSERT_TRUE(Does(request::GS_GUILD_MINE_HARVEST_REQ{.MineID = peer::GuildYard::kMine}));
    EXPECT_EQ(gems(), 2 * peer::GuildYard::kGems) << "also those from the former guild";
    Wait(24 * 60 * 60);
    EXPECT_EQ(gems(), 0);
}

// Once helped, the members have no work until an hour has passed. Then it is announced, a single
// time.
TEST_F(GameRulesOfGuild, HaveNewWorkForFriendsEachHour) {
    JoinGuild();
    ASSERT_EQ(WorksToHelp(), 2u);
    // m_works was filled by WorksToHelp in the line before, so these are the two works just
    // counted.
    EXPECT_TRUE(Does(request::GS_GUILD_HELP_MEMBER_REQ{.TaskUIDs = m_works}));
    Come();
    // The help has to be remembered across Come(), or the same works would be offered again.
    EXPECT_EQ(WorksToHelp(), 0u);
    EXPECT_FALSE(IsTold(ePACKET_ID::GS_GUILD_MEMBER_WORKERS_NFY));
    Wait(60 * 60);
    EXPECT_TRUE(IsTold(ePACKET_ID::GS_GUILD_MEMBER_WORKERS_NFY)) << "while he plays";
    EXPECT_FALSE(IsTold(ePACKET_ID::GS_GUILD_MEMBER_WORKERS_NFY)) << "once";
    EXPECT_EQ(WorksToHelp(), 2u);
}

// His work appears among the others only after he asks, and it goes away when it is finished.
TEST_F(GameRulesOfGuild, LetMembersHelpWithHisWorkOnceHeAsks) {
    JoinGuild();
    const auto begun = Does(
        request::GS_BUILDING_UPGRADE_REQ{.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::HEAD_QUARTER, 1)});
    ASSERT_TRUE(begun);
    const auto& work = Open<proto::GS_BUILDING_UPGRADE_ACK>(begun->front().message)->TimedTask()[0];
    // The number is copied from the answer to the upgrade, as the server gives it when the work
    // begins.
    const request::GS_GUILD_HELP_MEMBER_REQUEST_REQ asks{.TaskUIDs = {work.TaskUID()}};
    ASSERT_TRUE(Does(asks));
    EXPECT_FALSE(Does(asks)) << "they know it";
    // Two works of the members and his own make three.
    EXPECT_EQ(WorksToHelp(), 3u) << "his own stands among theirs";
    EXPECT_FALSE(IsTold(ePACKET_ID::GS_GUILD_HELP_MEMBER_NFY)) << "nobody is that quick";
    Wait(10);
    EXPECT_TRUE(IsTold(ePACKET_ID::GS_GUILD_HELP_MEMBER_NFY));
    // Ten seconds have passed before, so it is now second 30. With 60 of 90 seconds saved, the
    // work ends just here.
    Wait(20);  // of the work's 90 seconds, one member has saved 60
    EXPECT_TRUE(IsTold(ePACKET_ID::GS_GUILD_MEMBER_WORKERS_DELETE_NFY));
    Come();
    EXPECT_EQ(WorksToHelp(), 2u);
}

// Food is taken only while a building is being upgraded, and a refused gift must cost nothing.
TEST_F(GameRulesOfGuild, TakeNoFoodForABuildingThatNeedsNone) {
    const ObjID headquarters(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Headquarters, 1);
    const auto give = [&](std::int64_t food) {
        return Does(request::GS_GUILD_BUILDING_CONTRIBUTE_REQ{
            .BuildingID = headquarters, .Kind = static_cast<int>(EnumResourcePoint::Food), .Amount = food});
    };
    JoinGuild();
    EXPECT_FALSE(give(200));
    ASSERT_TRUE(Does(request::GS_GUILD_BUILDING_UPGRADE_REQ{.GameObjID = headquarters}));
    // 12'000 is the whole store, so this also shows that the refused 200 were not taken before.
    EXPECT_TRUE(give(12'000)) << "all that he had";
}

// Finishing a wall writes one line into the guild's log, neither none nor one for each step.
TEST_F(GameRulesOfGuild, RememberWhoHasBuiltAWall) {
    JoinGuild();
    const int kind = static_cast<int>(EnumGuildBuildingKind::Wall);
    ASSERT_TRUE(Does(request::GS_GUILD_BUILDING_CONSTRUCT_REQ{.Kind = kind, .PosX = 119, .PosY = 72}));
    // The wall gets the number 5 in its guild, and 200 food are enough to complete it.
    const auto given = Does(request::GS_GUILD_BUILDING_CONTRIBUTE_REQ{
        .BuildingID = ObjID(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Wall, 5),
        .Kind = static_cast<int>(EnumResourcePoint::Food),
        .Amount = 200});
    ASSERT_TRUE(given);
    EXPECT_EQ(std::ranges::count(*given, ePACKET_ID::GS_GUILD_LOG_NFY, &peer::Answer::protocol), 1);
}

// Paying with gold must have the same effects as paying with food: the wall is shown on the map
// and entered in the log, each once.
TEST_F(GameRulesOfGuild, ShowOnTheMapWhatGoldHasBuilt) {
    JoinGuild();
    const int kind = static_cast<int>(EnumGuildBuildingKind::Wall);
    ASSERT_TRUE(Does(request::GS_GUILD_BUILDING_CONSTRUCT_REQ{.Kind = kind, .PosX = 119, .PosY = 72}));
    const auto given = Does(request::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ{
        .BuildingID = ObjID(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Wall, 5), .ContributeCount = 1});
    ASSERT_TRUE(given);
    for (const auto news : {ePACKET_ID::GS_FIELD_OBJECT_NFY, ePACKET_ID::GS_GUILD_LOG_NFY})
        EXPECT_EQ(std::ranges::count(*given, news, &peer::Answer::protocol), 1);
}

// Choices for a siege hold for a day. With the new one come an empty list and a new time by which
// to choose.
TEST_F(GameRulesOfGuild, LetCitiesBeChosenForASiegeAnewEachDay) {
    const ObjID city(EnumCategory::City, 945, 1);
    JoinGuild();
    ASSERT_TRUE(Does(request::GS_FIELD_CITY_SIEGEWAR_RESERVE_REQ{.CityList = {city}}));
    Wait(24 * 60 * 60);
    const auto news = Does(request::GS_USER_PING_REQ{});
    // Gives the bytes of the first such notice, or none if it wasn't sent. The copy stays valid
    // apart from the list of news.
    const auto told = [&](ePACKET_ID notice) {
        const auto found = std::ranges::find(*news, notice, &peer::Answer::protocol);
        return found == news->end() ? std::vector<std::uint8_t>() : found->message;
    };
    const auto schedule = told(ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_RESERVE_SCHEDULE_NFY),
               reserved = told(ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_RESERVE_NFY);
    // Both notices must have come, since the lines below open their bytes.
    ASSERT_FALSE(schedule.empty() || reserved.empty());
    // The end is told in seconds and the clock runs in milliseconds, hence the division. An end
    // that lies in the past would leave no time to choose.
    EXPECT_GT(
        Open<proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_SCHEDULE_NFY>(schedule)->SiegeWarReserveSchedule()->EndRealTime(),
        peer::NowMS() / 1'000);
    EXPECT_TRUE(Open<proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_NFY>(reserved)->ReservationList().empty());
}

// Names are compared without regard to capitals, and a name or short name in use is refused in
// both places.
TEST_F(GameRulesOfGuild, LeaveOtherGuildsTheirNames) {
    ASSERT_TRUE(Does(request::GS_GUILD_CREATE_REQ{.Name = "Mine", .NickName = "MIN"}));
    for (const char* const name : {"old guard", "opn"}) {
        SCOPED_TRACE(name);
        const auto before = Assets();
        EXPECT_FALSE(Does(request::GS_GUILD_CHANGE_NAME_REQ{.Name = name}));
        EXPECT_FALSE(Does(request::GS_GUILD_CHANGE_NICKNAME_REQ{.NickName = name}));
        // A refused change must cost nothing, so all assets are compared and not just one.
        EXPECT_EQ(Assets(), before);
    }
    // Only the whole name counts: one letter more makes it a different one.
    EXPECT_TRUE(Does(request::GS_GUILD_CHANGE_NAME_REQ{.Name = "Old Guards"}));
}

// A mission that is done is paid when the next one is chosen, and one that is given up too early
// brings nothing.
TEST_F(GameRulesOfGuild, PayForAMissionOfTheFestivalAlsoWhenAnotherIsBegun) {
    constexpr int kPoints = static_cast<int>(EnumResourcePoint::GuildFestivalPoint);
    // Chooses a mission and returns the points he has after it, so the pay for the one before is
    // included.
    const auto begin = [this](int slot, bool givesUp) {
        Does(request::GS_GUILD_FESTIVAL_MISSION_SELECT_REQ{.SlotNumber = slot, .IsAcceptAbandon = givesUp});
        return Assets()[kPoints];
    };
    JoinGuild();
    EXPECT_EQ(begin(1, false), 0);
    EXPECT_EQ(begin(2, true), 0) << "the first wasn't done yet";
    // 30 seconds are enough to finish the second mission, so choosing the third pays its 60
    // points.
    LookIn(3);
    EXPECT_EQ(begin(3, true), 60);
    Come();
    // Still 60 and not 120: the points are kept, and Come() doesn't pay them again.
    EXPECT_EQ(Assets()[kPoints], 60);
}

TEST_F(GameRulesOfGuild, BringOtherGoodsToTheGuildMarketEachDay) {
    // Gathers what a new day has to change in one value, so that a single comparison covers the
    // goods and both counters.
    struct Market {
        std::int64_t first = 0;  // what is offered in the first place
        std::size_t bought = 0;
        int refreshes = 0;
        bool operator==(const Market&) const = default;
    };
    // Reads the market from freshly loaded building data, not from the answers to the purchases.
    const auto market = [this] {
        const auto data = Data(eLoaderGroup::ENUM::Building);
        const auto* const told = Find<proto::INFO_BUILDING_DESC_GUILD_MARKET>(eBuildingKind::GUILD_MARKET,
                                                                              Open<proto::INFO_BASE>(data)->Building());
        return Market{static_cast<std::int64_t>(ObjID(told->GoodsList()[0]).ContentID()),
                      told->PurchaseIndexList().size(), told->RefreshCount()};
    };
    JoinGuild();
    ASSERT_TRUE(Does(request::GS_BUILDING_GUILD_MARKET_REFRESH_REQ{}));
    // Read after the refresh, which may change the goods; the purchase must name what stands there
    // now.
    const auto first = market().first;
    ASSERT_TRUE(Does(request::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ{.ItemIndex = 0, .ItemContentID = first}));
    EXPECT_EQ(market(), (Market{first, 1, 1}));
    Wait(24 * 60 * 60);
    // The goods of the new day are looked at after a ping, the way a player who stays in the game
    // would meet them.
    Does(request::GS_USER_PING_REQ{});
    const Market now = market();
    EXPECT_NE(now.first, first);
    // Comparing now.first with itself leaves just the two counters to check, which must both be 0
    // again.
    EXPECT_EQ(now, (Market{now.first, 0, 0}));
    Come();
    // The day's goods have to be the same after Come(), so they can't be drawn anew at each load.
    EXPECT_EQ(market(), now);
}

// The counter holds the coins earned today and falls to 0 on the next day, while the coins
// themselves stay.
TEST_F(GameRulesOfGuild, CountTheGuildCoinsOfADay) {
    constexpr std::int64_t kWalls = 947'001, kFood = 200;
    const auto counted = [this] { return Assets()[static_cast<int>(EnumResourcePoint::GuildCoinAmountLab)]; };
    const auto coins = [this] { return Assets()[static_cast<int>(EnumResourcePoint::GuildCoin)]; };
    const std::int64_t before = coins();
    JoinGuild();
    Does(request::GS_GUILD_RESEARCH_OPEN_REQ{.Type = 20, .Kind = kWalls, .LV = 1});
    ASSERT_TRUE(Does(request::GS_GUILD_RESEARCH_CONTRIBUTE_REQ{
        .Kind = kWalls, .AssetKind = static_cast<std::int64_t>(EnumResourcePoint::Food), .AssetAmount = kFood}));
    EXPECT_GT(coins(), before);
    // All the coins gained since `before` were earned today, so both ways of counting must agree.
    EXPECT_EQ(counted(), coins() - before);
    Wait(24 * 60 * 60);
    EXPECT_EQ(counted(), 0);
    EXPECT_GT(coins(), before) << "he keeps them";
}

// After an hour without a guild he gets a recommendation. It is told once in a visit, and again
// after Come() until he confirms it.
TEST_F(GameRulesOfGuild, RecommendAGuildToWhoIsLongAlone) {
    const auto isTold = [this] { return IsTold(ePACKET_ID::GS_USER_RECOMMEND_GUILD_NFY); };
    EXPECT_FALSE(isTold());
    Wait(60 * 60);
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
    Come();
    EXPECT_TRUE(isTold()) << "he hasn't answered";
    // Only this answer ends it; hearing of it twice was not enough.
    Does(request::GS_USER_CONFIRM_RECOMMEND_GUILD_REQ{});
    Come();
    EXPECT_FALSE(isTold());
}

// The hour is spent in a guild and doesn't count as time alone, so there is no recommendation
// right after he leaves.
TEST_F(GameRulesOfGuild, RecommendNoGuildToWhoHasLeftOne) {
    JoinGuild();
    Wait(60 * 60);
    ASSERT_TRUE(Does(request::GS_GUILD_QUIT_REQ{}));
    EXPECT_FALSE(IsTold(ePACKET_ID::GS_USER_RECOMMEND_GUILD_NFY));
}

// The guild has separate research at home and at war. Beginning one at war must neither end the
// other nor lose what was given for it.
TEST_F(GameRulesOfGuild, ResearchAtWarWithoutAnEndToWhatGoesOnAtHome) {
    constexpr std::int64_t kWalls = 947'001, kPioneers = 947'005;
    JoinGuild();
    const auto begins = [this](std::int64_t kind) {
        return Does(request::GS_GUILD_RESEARCH_OPEN_REQ{.Type = 20, .Kind = kind, .LV = 1}).has_value();
    };
    const auto gives = [this](std::int64_t kind) {
        const auto food = static_cast<std::int64_t>(EnumResourcePoint::Food);
        return Does(request::GS_GUILD_RESEARCH_CONTRIBUTE_REQ{.Kind = kind, .AssetKind = food, .AssetAmount = 200})
            .has_value();
    };
    // Gives the kind of the research under way, or 0 unless exactly one is open. Two open at once
    // would thus fail as well.
    const auto goesOn = [this] {
        const auto data = Data(eLoaderGroup::ENUM::Guild);
        const auto& open = Open<proto::INFO_BASE>(data)->Guild()[0].Research()->OpenedResearch();
        return open.size() == 1 ? std::int64_t{open[0].KIND()} : 0;
    };
    // 400 of the 600 food needed are given before the move to the other server.
    EXPECT_TRUE(begins(kWalls) && gives(kWalls) && gives(kWalls));
    Does(request::GS_SERVER_INVASION_MOVE_REQ{.TargetServerID = 2});
    EXPECT_TRUE(begins(kPioneers) && gives(kPioneers));
    EXPECT_EQ(goesOn(), kPioneers);
    Does(request::GS_SERVER_INVASION_MOVE_REQ{.TargetServerID = 1});
    EXPECT_EQ(goesOn(), kWalls);
    // The third gift makes 400 + 200 = 600 and completes the research, which shows that the first
    // two were kept. A fourth has nothing left to go to.
    EXPECT_TRUE(gives(kWalls));
    EXPECT_FALSE(gives(kWalls)) << "it is learned";
}

// Changing to another research sets the first aside with its 400 food, and choosing it again goes
// on from there.
TEST(GuildFriends, KeepWhatWasGivenForOneResearchDuringAnother) {
    constexpr std::int64_t kWalls = 947'001, kPioneers = 947'005;  // both of one type, for 600 food each
    peer::GuildFriends friends;
    // Begin takes the request in its packed form, so it is packed and opened again. The bytes stay
    // in `asked` during the call.
    const auto begin = [&](std::int64_t kind) {
        const auto asked = ToBytes(request::GS_GUILD_RESEARCH_OPEN_REQ{.Type = 20, .Kind = kind, .LV = 1});
        EXPECT_TRUE(friends.Begin(*Open<proto::GS_GUILD_RESEARCH_OPEN_REQ>(asked), false));
    };
    begin(kWalls);
    EXPECT_TRUE(friends.Give(kWalls, 400, false));
    begin(kPioneers);
    // The new research starts at 0 and doesn't take over what was given for the other.
    EXPECT_EQ(friends.Research(false).Contribution[0].Value, 0);
    begin(kWalls);
    EXPECT_EQ(friends.Research(false).Contribution[0].Value, 400);
    // 400 + 200 reaches the 600 that it costs, so it moves to the list of finished research.
    EXPECT_TRUE(friends.Give(kWalls, 200, false));
    EXPECT_EQ(friends.Research(false).Research.size(), 1u);
}

// A guild ends with its last member. If somebody stays, that member becomes its master, and the
// founder gets no rank back by returning.
TEST(GuildHall, LetsAnotherLeadWhenItsMasterLeaves) {
    const ObjID open(EnumCategory::Guild, 0, 1);
    constexpr std::int64_t kPlayer = 1001, kOther = 503;
    peer::GuildHall hall;
    // Founds a guild of the same name each time. The second call works because the first guild has
    // ended by then.
    const auto found = [&] {
        const auto asked = ToBytes(request::GS_GUILD_CREATE_REQ{.Name = "Mine", .NickName = "MIN"});
        hall.Found(*Open<proto::GS_GUILD_CREATE_REQ>(asked), kPlayer);
        return hall.OfPlayer();
    };
    found();
    hall.Leave();
    // The search finds "Mine" by "mine", so an empty result does mean that the guild is gone.
    EXPECT_TRUE(hall.List("mine").empty()) << "nobody was left";

    const ObjID own = found();
    // Another member has to be there before he leaves, or the guild would end as it did above.
    hall.TakeIn({.UserID = kOther});
    hall.Leave();
    hall.Join(open, kPlayer);
    ASSERT_EQ(hall.List("mine").size(), 1u);
    const auto onTheMap = hall.Find("mine", 0);
    // A guild appears in its own alliance list, and that exactly once also when he is in another
    // guild.
    EXPECT_EQ(
        std::ranges::count(onTheMap.AllianceList, onTheMap.TargetGuildID, &answer::INFO_GUILD_ALLIANCE_LIST::GuildID),
        1);
    EXPECT_EQ(hall.Of(kOther)->rank, static_cast<int>(EnumGuildMemberRank::R5));
    EXPECT_EQ(hall.Members(own).size(), 1u);

    hall.Join(own, kPlayer);
    EXPECT_EQ(hall.Members(own).size(), 2u);
    // The other member is master now, so he comes back with a lower rank.
    EXPECT_LT(int{hall.Player().Rank}, static_cast<int>(EnumGuildMemberRank::R5));
}

// Putting out and taking in must undo each other, for a member from the start and for a stranger
// alike. Two rounds show that nothing of the first is left to disturb the second.
TEST(GuildHall, TakesInAgainWhomItHasPutOut) {
    peer::GuildHall hall;
    hall.Join(ObjID(EnumCategory::Guild, 0, 1), 1001);
    const std::int64_t member = hall.Members().front().UserInfo.Get()->UserID;
    const std::size_t count = hall.Members().size();
    for (const std::int64_t userID : {member, std::int64_t{777}}) {
        // The stranger has to be taken in once before he can be put out; the member is there
        // already.
        if (userID != member) hall.TakeIn({.UserID = userID});
        for (int i = 0; i < 2; ++i) {
            EXPECT_TRUE(hall.PutOut(userID));
            EXPECT_EQ(hall.TakeIn({.UserID = userID}).UserInfo.Get()->UserID, userID);
        }
    }
    EXPECT_EQ(hall.Members().size(), count + 1) << "each is there once";
}

// Experience belongs to the guild and not to the player, so it neither follows him nor is lost
// when he leaves.
TEST(GuildHall, KeepsAGuildsLevelWhileHeIsElsewhere) {
    const ObjID first(EnumCategory::Guild, 0, 1), second(EnumCategory::Guild, 0, 2);
    peer::GuildHall hall;
    // Joins the guild in order to read it, so each call also moves him there. The order of the
    // lines below depends on that.
    const auto experience = [&hall](const ObjID& guild) {
        hall.Join(guild, 1001);
        return std::int64_t{hall.Guild().GuildBase.Get()->Exp};
    };
    EXPECT_EQ(experience(first), 0);
    // He is in the first guild here because of the line before, so that is where the 100 go.
    hall.Earn(100);
    EXPECT_EQ(experience(second), 0);
    EXPECT_EQ(experience(first), 100);
}

}  // namespace
}  // namespace game
