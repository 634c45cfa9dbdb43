/*
 * Feeds server answers through Receive and reads the player's guild containers back, so that
 * message handling, table lookups and time rules are checked together. The tests whose rules
 * depend on tables load small samples first, because kinds in the messages refer to their rows.
 * The clock is set by hand, and what depends on time is asked again after moving it, without a new
 * message. Containers and clock are shared by the whole process, so a test has to send what it
 * relies on, and the order of its messages is part of what it checks.
 */
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_GUILD_GIFT_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "model/Global.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/field/SiegeWarRelayContainer.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/GuildGiftContainer.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildPlayer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/GuildSiegeWarReservationContainer.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "net/answer/GS_FIELD.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"

namespace game {
namespace {

using R = GuildManager::FailedReason;
constexpr std::int64_t kHour = 3600, kDay = 24 * kHour;
// As a whole multiple of kDay it makes every offset added to it a time of day: kToday + 13 * kHour
// is 13:00.
constexpr std::int64_t kToday = 20'000 * kDay;  // midnight, in seconds since 1970

// Starts each test at noon, with the player as an R4 member beside one R1 member. A test that
// needs another rank or join time calls JoinGuild again, as the one for gifts does.
struct GuildEvents : MessageFixture {
    GuildEvents() {
        At(kToday + 12 * kHour);
        JoinGuild(50, {Member(7, Rank::R4), Member(8, Rank::R1)});
    }
    // Tests and messages count in seconds while RealTimer takes milliseconds, hence the factor of
    // 1000.
    static void At(std::int64_t seconds) { RealTimer::Instance().Set(seconds * 1000); }
};

TEST_F(GuildEvents, ResearchGrantsTheBuffsOfItsLevel) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type          Recipient  BuffTarget  Properties
        10    GuildPassive  Own        (Guild)     (Labor.0:ADD:1)
    )");
    LoadSample<COMMON_GUILD_RESEARCH_INFO>(R"(
        [TABLE]
        KIND  LV  Skills                 Consumptions
        5     1   (Buff.10)              -
        5     2   -                      (Resource.1:100),(Resource.2:50)
    )");
    // The lambda asks the buff manager anew at each call, so a buff left over from an earlier
    // message would show up in the count.
    const auto buffs = [] {
        return MyGuild::BuffManager().GetBuffs({.target = ObjID::MakeContentID(EnumCategory::Guild, 0)}).size();
    };
    const auto& research = MyGuild::GuildResearchContainer();
    // The order matters. Level 1 comes twice to show that a repeated message doesn't add its buff
    // again, level 2 has no skills and so takes the buff away, a step back to 1 returns it, and 0
    // clears it.
    for (const auto [level, count] : {std::pair{1, 1u}, {1, 1u}, {2, 0u}, {1, 1u}, {0, 0u}}) {
        // The opened research is one level ahead of the learned one. At level 2 it names level 3,
        // which has no row, so GetOpenKIND has nothing to offer.
        Receive(answer::GS_GUILD_RESEARCH_NFY{
            .GuildResearch = answer::INFO_GUILD_RESEARCH{.OpenedResearch = {{.Type = 20, .KIND = 5, .LV = level + 1}},
                                                         .Contribution = {{.LabKIND = 5, .KIND = 1, .Value = 100}},
                                                         .Research = {{.KIND = 5, .LV = level}}}});
        EXPECT_EQ(buffs(), count) << level;
        EXPECT_EQ(research.HasLearned(5, 1), level > 0);
        EXPECT_EQ(research.GetOpenKIND(20).IsEmpty(), level == 2) << "there is no third level";
    }
    EXPECT_TRUE(research.GetOpenKIND(21).IsEmpty());
    // Level 2 takes 100 of resource 1 and 50 of resource 2. The first is paid in full and the
    // second not at all, so the progress is (1 + 0) / 2 = 0.5, a mean over the resources and not
    // 100 / 150.
    EXPECT_FLOAT_EQ(MyGuild::GuildResearchContributeContainer().GetLabProgressValue(5, 2), 0.5f);
}

TEST_F(GuildEvents, GiftsAreForMembersOfThatTimeAndEachOnce) {
    LoadSample<COMMON_GUILD_GIFT_INFO>(R"(
        [CONST]
        GIFT_EXPIRE_HOUR  24
        [TABLE]
        KIND   Value  Type
        1      3      1
        10001  3      2
    )");
    auto me = Member(7, Rank::R1);
    // Joining again with a join time of 500 sets the limit for the normal gifts below: a DateUTC
    // of 500 still counts, 499 is one second too early.
    me.MemberJoinTime = 500;
    JoinGuild(50, {me});
    const std::int64_t now = GameTimer::Now() / std::chrono::seconds(1);
    // Kind 1 has type 1 in the table and is counted as normal, kind 10001 has type 2 and is
    // counted as epic.
    const ObjID gift(EnumCategory::Guild, 1, 1), old(EnumCategory::Guild, 1, 2), over(EnumCategory::Guild, 1, 3),
        mine(EnumCategory::Guild, 10001, 4), his(EnumCategory::Guild, 10001, 5);
    const std::string text = R"({"Name":"Ann","Value":3,"Params":["a","b"]})";
    // The first three differ in one value each: old was sent before the player joined, over is 25
    // hours old where 24 are allowed. So membership is judged by DateUTC and expiry by Date. The
    // epic ones have no dates, and there the owner decides.
    Receive(answer::GS_GUILD_OLD_GIFT_ACK{
        .Gifts = {{.GiftID = gift, .Date = now, .DateUTC = 500, .Gift = text},
                  {.GiftID = old, .Date = now, .DateUTC = 499, .Gift = text},
                  {.GiftID = over, .Date = now - 25 * kHour, .DateUTC = 500, .Gift = text},
                  {.GiftID = mine, .OwnerID = 7, .Gift = text},
                  {.GiftID = his, .OwnerID = 8, .Gift = text}}});
    const auto& gifts = MyGuild::GuildGiftContainer();
    EXPECT_EQ(gifts.GetData(gift)->SenderName, "Ann");
    // Gifts that can't be received stay in the list, so it holds three while the count of
    // receivable ones is 1.
    EXPECT_EQ(gifts.GetGifts(GIFT_TYPE::GIFT_NORMAL).size(), 3u);
    EXPECT_EQ(gifts.CanReceiveGiftCount(GIFT_TYPE::GIFT_NORMAL), 1);
    EXPECT_EQ(gifts.CanReceiveGiftCount(GIFT_TYPE::GIFT_EPIC), 1);
    const ObjID coin(EnumCategory::Item, 9, 1);
    // Items belong to gifts by their position. With two gifts and one item, the coin goes to the
    // first and the second remains receivable.
    Receive(answer::GS_GUILD_GIFT_REWARD_ACK{.GiftID = {gift, mine}, .RewardItem = {coin}});
    EXPECT_EQ(gifts.GetData(gift)->RewardItem, coin);
    EXPECT_EQ(gifts.CanReceiveGiftCount(GIFT_TYPE::GIFT_NORMAL), 0);
    EXPECT_EQ(gifts.CanReceiveGiftCount(GIFT_TYPE::GIFT_EPIC), 1) << "no item came for it";
    // After the deletion the other member's epic gift is still there, but it adds nothing to the
    // player's count.
    Receive(answer::GS_GUILD_GIFT_DELETE_ACK{.DeleteGiftID = {mine}});
    EXPECT_EQ(gifts.CanReceiveGiftCount(GIFT_TYPE::GIFT_EPIC), 0);
}

TEST_F(GuildEvents, SupportIsToldOnceAndSentOnceADay) {
    LoadSample<COMMON_GUILD_SUPPORT_ASSET_INFO>(R"(
        [TYPETABLE]
        KIND  ExpiredCount  ActivePeriod  StoragePeriod
        1     2             3600          3600
        2     2             3600          3600
    )");
    int arrived = 0;
    const auto listen = [&](std::string_view, const EventParam&) { ++arrived; };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {GameEvent::ID::ARRIVE_GUILD_SUPPORT_ASSET});
    // Date is a fixed 77 throughout, so the results can rest on DateUTC alone. Sending a known id
    // again updates that entry, which is how a claim is reported further down.
    const auto tell = [](int id, int from, int to, std::int64_t sent, bool claimed = false) {
        Receive(answer::GS_GUILD_SUPPORT_ASSET_NFY{.SupportAsset = {{.SupportID = ObjID(1, id),
                                                                     .ReceiverID = to,
                                                                     .SenderID = from,
                                                                     .SupportType = 1,
                                                                     .Date = 77,
                                                                     .DateUTC = sent,
                                                                     .RewardFlag = claimed}}});
    };
    const std::int64_t now = kToday + 12 * kHour;
    const auto& supports = MyGuild::GuildSupportAssetContainer();
    const auto shown = [&] { return supports.GetReceiveList(EnumGuildSupportAssetType::Support_Personal).size(); };
    // Two hours exceed the periods of 3600 seconds, so none of the three raises an event, and the
    // list shows just one of them.
    for (int id = 1; id <= 3; ++id) tell(id, 8, 7, now - 2 * kHour);  // sent too long ago
    EXPECT_EQ(arrived, 0);
    EXPECT_EQ(shown(), 1u);
    // Both carry the same DateUTC, and the second raises no further event, though both join the
    // list: 1 + 2 = 3.
    for (int id = 4; id <= 5; ++id) tell(id, 8, 7, now);  // at the same moment
    EXPECT_EQ(arrived, 1);
    EXPECT_EQ(shown(), 3u);
    EXPECT_TRUE(supports.HasToReceive());
    for (int id = 4; id <= 5; ++id) tell(id, 8, 7, now, true);
    // The three old ones were never claimed, yet nothing is left to receive: what has expired
    // doesn't count.
    EXPECT_FALSE(supports.HasToReceive());

    EXPECT_FALSE(supports.IsAlreadySend_PersonalSupportAsset(8));
    // Now the player is the sender. The record is kept by receiver, so member 9 may still get one,
    // and a personal support doesn't use up the random one.
    tell(6, 7, 8, now);
    EXPECT_TRUE(supports.IsAlreadySend_PersonalSupportAsset(8));
    EXPECT_FALSE(supports.IsAlreadySend_PersonalSupportAsset(9));
    EXPECT_FALSE(supports.IsAlreadySend_RandomSupportAsset());
    // Barely twelve hours have passed since the sending, but midnight lies between. The limit
    // follows the calendar day and not a span of 24 hours.
    At(kToday + kDay + 1);
    EXPECT_FALSE(supports.IsAlreadySend_PersonalSupportAsset(8));
}

TEST_F(GuildEvents, TheFestivalsBoardKnowsWhoDoesWhat) {
    LoadSample<COMMON_GUILD_FESTIVAL_INFO>("[RANK]\nRank Point\n1 100\n2 200\n3 400");
    const auto slot = [](int number, int user) {
        return answer::INFO_GUILD_FESTIVAL_MISSION{
            .UserID = user,
            .SlotNumber = number,
            .UserMission = answer::INFO_MISSION{.MissionObjID = ObjID(EnumCategory::Mission, 4, 1)}};
    };
    const auto& festival = MyGuild::GuildFestivalContainer();
    // Slot numbers begin at 0, so -1 stands for a user without a slot.
    const auto slotOf = [&](int user) {
        const auto found = festival.Seek_UserID(user);
        return found ? found->SlotNumber : -1;
    };
    Receive(answer::GS_GUILD_FESTIVAL_NFY{.Base = answer::INFO_GUILD_FESTIVAL_BASE{.Rank = 3, .Point = 5},
                                          .FestivalMission = {slot(0, 7), slot(1, 8), slot(2, 0)}});
    // The points of the ranks already passed are added to those within the current one: 100 + 200
    // + 5 = 305. The 400 of rank 3 itself isn't included.
    EXPECT_EQ(festival.Get_TotalPoint(), 305);
    EXPECT_EQ(slotOf(7), 0);
    // This message changes just the slots it names. Slot 1 keeps its user, the player moves from 0
    // to 2, and the user id 0 left in slot 0 means nobody, so a search for 0 finds nothing.
    Receive(answer::GS_GUILD_FESTIVAL_MISSION_NFY{.FestivalMission = {slot(0, 0), slot(2, 7)}});
    EXPECT_EQ(slotOf(7), 2);
    EXPECT_EQ(slotOf(8), 1);
    EXPECT_EQ(slotOf(0), -1);
    Receive(answer::GS_GUILD_FESTIVAL_MISSION_ABANDON_ACK{
        .Mission = answer::INFO_GUILD_FESTIVAL_MISSION{.UserID = 8, .SlotNumber = 1}});
    EXPECT_EQ(slotOf(8), -1) << "without his mission the slot is free";
    // Unlike the mission message, the full one replaces the board. It brings no slots, so none
    // remain, and rank 1 with no points adds up to 0.
    Receive(answer::GS_GUILD_FESTIVAL_NFY{.Base = answer::INFO_GUILD_FESTIVAL_BASE{.Rank = 1}});
    EXPECT_EQ(festival.Count(), 0);
    EXPECT_EQ(festival.Get_TotalPoint(), 0);
}

TEST_F(GuildEvents, TheDefenceHasItsSeasonAndHours) {
    LoadSample<COMMON_GUILD_INVADER_EVENT_INFO>(R"(
        [RANK]
        KIND  UIRank
        30    4
        [DEFENSETIER]
        KIND  BeginRANK  RequirementCastleLV  MinMember
        2     30         15                   10
    )");
    // The event's id is made from its category and kind, and Defense() finds the event under it.
    constexpr std::uint64_t kDefense = ObjID::MakeContentID(EnumCategory::Guild, EnumGuildInvaderEventKind::Defense);
    answer::INFO_GUILD_INVADER_EVENT event{
        .EventID = static_cast<std::int64_t>(kDefense),
        .BeginTime = kToday + 13 * kHour,
        .EndTime = kToday + 15 * kHour,
        .ProcessingKIND = 30,
        .SeasonActiveStartUTC = kToday - 5 * kDay,
        .SeasonActiveEndUTC = kToday + 5 * kDay,
        .SeasonUnActiveStartUTC = kToday + 5 * kDay,
        .SeasonUnActiveEndUTC = kToday + 9 * kDay,
        .DailyStartSec = 10 * kHour,
        .DailyEndSec = 20 * kHour,
        .TicketCount = 1,
        .Properties = R"({"Tier":2,"Results":[{"KIND":1,"Value":1},{"KIND":2,"Value":2}]})"};
    // Kind 30 leads to the round through UIRank, which is 4, and the tier in Properties picks the
    // row with the castle level and the number of members. Of the two results one counts as won.
    Receive(answer::GS_GUILD_INVADER_EVENT_NFY{.InvaderEvent = event});
    const auto defense = MyGuild::GuildInvaderEventContainer().Defense();
    ASSERT_TRUE(defense);
    EXPECT_EQ(defense->Round, 4);
    EXPECT_EQ(defense->CalcRoundWinCount(), 1);
    using enum GuildInvaderState;
    // Offsets from today's midnight, chosen at the edges. Starts are inclusive and the daily end
    // is not: at 10:00 it is Ready, at 20:00 already DailyAfter. The daily edges are tried on the
    // day before, as today has the battle from 13:00 to 15:00, whose Processing and Complete go
    // before the daily state.
    const std::pair<std::int64_t, GuildInvaderState> times[] = {
        {-6 * kDay, SeasonOFF},      {-kDay + 10 * kHour - 1, DailyPrev},
        {-kDay + 10 * kHour, Ready}, {-kDay + 20 * kHour, DailyAfter},
        {13 * kHour - 1, Ready},     {13 * kHour, Processing},
        {15 * kHour, Complete},      {5 * kDay + 12 * kHour, SeasonOFF},
    };
    for (const auto& [time, state] : times) {
        At(kToday + time);
        EXPECT_EQ(defense->CalcState(), state) << time;
    }

    Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{
        .GuildBuildings = {{.BuildingID = ObjID(EnumCategory::GuildBuilding, 1, 1), .Level = 1, .Status = 11}}});
    // The loop left the clock after the season's end, so it must go back to an hour when the event
    // is open, or the season would be the reason for a refusal.
    At(kToday + 12 * kHour);
    const auto check = GuildManager::CanStartInvaderDefense();
    EXPECT_EQ(check.reason, R::INVADER_EVENT_MEMBERCONDITION_NOT);
    // The guild has two members, but neither counts towards the ten with a castle of level 15, so
    // the number missing is 10 and not 8.
    EXPECT_EQ(check.missingMembers, 10);
    EXPECT_EQ(check.castleLevel, 15);
    // One recorded time uses up the single ticket. That reason is given before the lack of
    // members, which still holds.
    event.EventTimeRepo = {kToday};
    Receive(answer::GS_GUILD_INVADER_EVENT_NFY{.InvaderEvent = event});
    EXPECT_EQ(GuildManager::CanStartInvaderDefense().reason, R::INVADER_EVENT_SEASON_COUNT_LIMIT);
}

TEST_F(GuildEvents, SiegesAreToldUntilTheyEnd) {
    const auto& relays = Global::SiegeWarRelayContainer();
    const ObjID rome(EnumCategory::City, 3);
    // Every message repeats sequence 4, an older battle of the same city, so that the container
    // has to choose by the sequence number.
    const auto tell = [&](int number, EnumSiegeWarRelay status, bool first) {
        Receive(answer::GS_FIELD_CITY_SIEGEWAR_RELAY_NFY{.RelayInfos = {{.SequenceID = 4, .CityID = rome, .Status = 2},
                                                                        {.SequenceID = number,
                                                                         .CityID = rome,
                                                                         .Status = status,
                                                                         .SeizeGuildNick = "AB",
                                                                         .SeizeGuildName = "Lions",
                                                                         .IsProcessFirstSeize = first}}});
    };
    tell(5, EnumSiegeWarRelay::Battle, false);
    EXPECT_FALSE(relays.IsRunningSiegeWar(3));
    // A battle alone isn't a running siege here. The first seizure makes it one.
    tell(6, EnumSiegeWarRelay::Seize, true);
    EXPECT_TRUE(relays.IsRunningSiegeWar(3));
    ASSERT_TRUE(relays.GetLastRelayObj());
    // The text has a zero-width space after the bracket, which can't be seen in a failed
    // comparison but is needed for equality.
    EXPECT_EQ(relays.GetLastRelayObj()->strSeizeGuild, "[\u200BAB]Lions");
    tell(7, EnumSiegeWarRelay::End, false);
    EXPECT_FALSE(relays.GetLastRelayObj()) << "an older one still says that there is a battle";
    EXPECT_FALSE(relays.IsRunningSiegeWar(3));
    // An empty message clears the container, so each one is taken as the complete list.
    Receive(answer::GS_FIELD_CITY_SIEGEWAR_RELAY_NFY());
    EXPECT_EQ(relays.Count(), 0);
}

TEST_F(GuildEvents, CitiesAreReservedInTheirTime) {
    const std::int64_t now = kToday + 12 * kHour;
    const auto& reserved = MyGuild::GuildSiegeWarReservationContainer();
    // The start belongs to the period and the end doesn't: reserving works at the very second of
    // the start and no longer at that of the end. A start of 0 means no period, although now lies
    // between 0 and the end.
    for (const auto [start, end, can] :
         {std::tuple{now, now + 1, true}, {now - 1, now, false}, {std::int64_t(), now + 1, false}}) {
        Receive(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_SCHEDULE_NFY{
            .SiegeWarReserveSchedule =
                answer::INFO_SIEGEWAR_RESERVATION_SCHEDULE{.StartRealTime = start, .EndRealTime = end}});
        At(now);
        EXPECT_EQ(GuildManager::IsCanSiegeWarReservation(), can) << start - now;
    }
    Receive(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_ACK{
        .ReservationList = {{.DatabaseID = 1, .CityID = 100}, {.DatabaseID = 2, .CityID = 200}}});
    EXPECT_TRUE(reserved.IsRevervationComplete(200));
    Receive(answer::GS_FIELD_CITY_SIEGEWAR_CANCEL_ACK());
    EXPECT_EQ(reserved.GetReservationCityCount(), 0) << "each answer names all";
}

}  // namespace
}  // namespace game
