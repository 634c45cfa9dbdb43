/*
 * Checks the smaller contents of a guild: notices, logs, the nation chosen for the guild list,
 * requests for help, and member data. Nearly everything enters as a received server message and is
 * then read from the container in MyGuild that took it in. Messages often repeat an id on purpose,
 * to show that an entry is replaced and not added twice. The fixture joins guild 50 with player 7
 * as its one member.
 */
#include <gtest/gtest.h>

#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_NATIONAL_FLAG_INFO.h"
#include "events/ClientEvents.h"
#include "model/guild/GuildLanguage.h"
#include "model/guild/GuildLogContainer.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildPlayer.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct GuildContents : testing::Test {
    GuildContents() { JoinGuild(50, {Member(7, Rank::R1)}); }
};

TEST_F(GuildContents, TheMainNoticeIsTheChosenOneOrTheNewest) {
    const auto id = [](int number) { return ObjID(EnumCategory::Guild, 0, number); };
    const auto write = [&](int number, int date, bool isMain) {
        Receive(answer::GS_GUILD_NOTICE_NFY{.Notice = answer::INFO_GUILD_NOTICE{.NoticeID = id(number), .Date = date},
                                            .SetMain = isMain});
    };
    const auto& notices = MyGuild::GuildNoticeContainer();
    EXPECT_FALSE(notices.GetMainNotice());
    // The newest is decided by Date and not by order of arrival: notice 2 with date 30 wins
    // although notice 3 came later.
    write(1, 10, false), write(2, 30, false), write(3, 20, false);
    EXPECT_EQ(notices.MainNoticeID(), id(2));
    // Notice 4 has the oldest date, so only the explicit choice can make it the main one.
    write(4, 5, true);
    EXPECT_EQ(notices.MainNoticeID(), id(4));
    Receive(answer::GS_GUILD_NOTICE_SET_MAIN_NFY{.NoticeID = id(99)});
    EXPECT_EQ(notices.MainNoticeID(), id(4)) << "there is no such notice";

    GameEventHandler::Instance().InvokeDispatchedEvent(GUILDNOTICE_TRANSLATED{id(4), "Hallo", "GER"});
    // Sending a notice again must keep what the message does not carry: the translation stored on
    // the client and the choice as main notice, although SetMain is false here.
    write(4, 6, false);
    EXPECT_EQ(notices.GetMainNotice()->TranslatedText, "Hallo") << "it was only sent again";

    // Removing the chosen notice brings back the rule of the newest date: first notice 2 with 30,
    // then notice 3 with 20.
    Receive(answer::GS_GUILD_NOTICE_REMOVE_NFY{.NoticeID = id(4)});
    EXPECT_EQ(notices.MainNoticeID(), id(2));
    Receive(answer::GS_GUILD_NOTICE_REMOVE_NFY{.NoticeID = id(2)});
    EXPECT_EQ(notices.MainNoticeID(), id(3));
}

// The text goes in as JSON inside a nested description, and its Type number decides under which
// type the log is kept.
answer::INFO_GUILD_LOG Log(int id, int date, const std::string& text) {
    return {.LogID = ObjID(EnumCategory::Guild, 1, id),
            .Date = date,
            .Description = ToBytes(answer::INFO_GUILD_LOG_DESC{.Log = text})};
}

TEST_F(GuildContents, LogsAreKeptByType) {
    struct Case {
        int kind;
        EnumGuildLogType type;
    };
    // The cases sit on the edges of the ranges: 1100 to 1199 is a festival, 1200 starts the next
    // type, and 1099 and 1400 fall back to NORMAL. Log 1 is reused, so a count of 1 after both
    // 1100 and 1199 shows that it was replaced.
    for (const Case& c : {Case{1099, EnumGuildLogType::NORMAL},
                          {1100, EnumGuildLogType::FESTIVAL},
                          {1199, EnumGuildLogType::FESTIVAL},
                          {1200, EnumGuildLogType::INVADER_DEFENSE},
                          {1399, EnumGuildLogType::SIEGEWAR_RESERVATION},
                          {1400, EnumGuildLogType::NORMAL}}) {
        Receive(answer::GS_GUILD_LOG_NFY{.Log = Log(1, 5, R"({"Type": )" + std::to_string(c.kind) + "}")});
        EXPECT_EQ(MyGuild::GuildLogContainer().GetCountLog(c.type), 1) << c.kind;
    }
    const std::string festival = R"({"Type": 1101})";
    // The logs arrive out of order, so the dates must decide. Log 1 with date 5 moved to NORMAL in
    // the last case, which is why the oldest festival log is 20.
    Receive(answer::GS_GUILD_LOG_ACK{.Logs = {Log(2, 20, festival), Log(4, 40, festival), Log(3, 30, festival)}});
    const auto& logs = MyGuild::GuildLogContainer();
    EXPECT_EQ(logs.GetRecentLog(EnumGuildLogType::FESTIVAL)->Date, 40);
    EXPECT_EQ(logs.GetLastDataTime(EnumGuildLogType::FESTIVAL), 20);
    Receive(answer::GS_GUILD_LOG_REMOVE_NFY{.LogID = ObjID(EnumCategory::Guild, 1, 4)});
    EXPECT_EQ(logs.GetRecentLog(EnumGuildLogType::FESTIVAL)->Date, 30);
}

TEST_F(GuildContents, OnlyPlacesInALogAreLinks) {
    // A parameter becomes a link only if the whole of it is two numbers in brackets with a comma
    // between them; a space after the comma is allowed and kept. Text after the closing bracket
    // leaves it plain, so other words in a log cannot turn into markup.
    for (const auto& [param, shown] : std::initializer_list<std::pair<std::string, std::string>>{
             {"(12,34)", "[url=12,34](12,34)[/url]"},
             {"(12, 34)", "[url=12, 34](12, 34)[/url]"},
             {"(1x2)", "(1x2)"},
             {"(12)", "(12)"},
             {"(12,)", "(12,)"},
             {"()", "()"},
             {"(12,345", "(12,345"},
             {"(12,34)]Kim", "(12,34)]Kim"},
             {"Kim", "Kim"},
         }) {
        // The raw strings end at the first bracket followed by a quote, so the parameter lands
        // between the two JSON quotes.
        Receive(answer::GS_GUILD_LOG_NFY{.Log = Log(1, 5, R"({"Params": [")" + param + R"("], "Type": 101})")});
        EXPECT_EQ(MyGuild::GuildLogContainer().GetRecentLog(EnumGuildLogType::NORMAL)->LogParam(), std::vector{shown});
    }
}

TEST(GuildLanguage, TheListOfGuildsBeginsWithThePhonesNation) {
    // The table has a single row, so 12 is the nation expected whenever the saved choice cannot be
    // used.
    LoadSample<COMMON_NATIONAL_FLAG_INFO>("[MCC]\nMCC  Sub  NationalKIND\n450  0    12\n");
    // Saved values from 0 to 89 are kept, while -1 and 90 are out of range and replaced.
    for (const auto [saved, shown] : {std::pair{-1, 12}, {90, 12}, {89, 89}, {0, 0}}) {
        LocalData::SelectedGuildListNationality = saved;
        EXPECT_EQ(Util::GetLocalSelectedNationalityType(), shown) << saved;
        EXPECT_EQ(LocalData::SelectedGuildListNationality, shown) << "it is kept";
    }
    // LocalData is static, so the choice is unset again for later tests.
    LocalData::SelectedGuildListNationality = -1;
}

TEST_F(GuildContents, MembersHelpWithBuildingAndResearch) {
    struct Case {
        const char* name;
        int owner;
        EnumCategory target;
        EnumAcceleration kind;
        const char* helpers;
        // Helping and being listed differ: the player's own work is shown in the list, but he
        // cannot help himself.
        bool canHelp, isListed;
    };
    constexpr auto kUpgrade = EnumAcceleration::Upgrade;
    // Player 7 asks. With MaxCount at 2 one helper leaves room and two do not, and a helper cannot
    // help again. The texts null and {} both count as no helpers yet.
    const Case cases[] = {
        {"nobody has helped", 8, EnumCategory::Building, kUpgrade, "null", true, true},
        {"research", 8, EnumCategory::Building, EnumAcceleration::Learn_Battle, "{}", true, true},
        {"another's help", 8, EnumCategory::Building, kUpgrade, R"({"HelperID": [9]})", true, true},
        {"enough help", 8, EnumCategory::Building, kUpgrade, R"({"HelperID": [9, 10]})", false, false},
        {"the player's help", 8, EnumCategory::Building, kUpgrade, R"({"HelperID": [7]})", false, false},
        {"his own work", 7, EnumCategory::Building, kUpgrade, "", false, true},
        {"a hero", 8, EnumCategory::Hero, kUpgrade, "", false, false},
        {"repairs", 8, EnumCategory::Building, EnumAcceleration::Repair, "", false, false},
    };
    for (const Case& c : cases) {
        // A second task is placed in front to show that the worker is stored under the last one,
        // 5, and not under 4.
        const answer::INFO_TIMEDTASK other{.TaskUID = 4};
        Receive(answer::GS_GUILD_MEMBER_WORKERS_NFY{
            .Workers = {{.MaxCount = 2,
                         .TimedTask = {other,
                                       {.TaskUID = 5,
                                        .GameObjID = ObjID(c.target, 1, 1),
                                        .OwnerID = Player(c.owner),
                                        .Acceleration = static_cast<std::int16_t>(c.kind),
                                        .Properties = c.helpers}}}}});
        const auto worker = MyGuild::GuildMemberWorkerContainer().GetData(5);
        ASSERT_TRUE(worker) << "the last task counts";
        EXPECT_EQ(worker->CanSupport(7), c.canHelp) << c.name;
        EXPECT_EQ(worker->CanShowToSupportList(), c.isListed) << c.name;
    }
    // Workers are deleted by task id. A count of 0 also shows that task 4 never became an entry of
    // its own.
    Receive(answer::GS_GUILD_MEMBER_WORKERS_DELETE_NFY{.WorkerTaskID = {5}});
    EXPECT_EQ(MyGuild::GuildMemberWorkerContainer().Count(), 0);
}

TEST_F(GuildContents, MembersTellWhatHasChanged) {
    answer::INFO_GUILD_MEMBER me = Member(7, Rank::R3, true);
    me.Properties = R"({"LabBonus": {"Array": [{"KIND": 1, "SubKind": 2}, {"KIND": 1, "SubKind": 3}], "Count": 4}})";
    std::vector<bool> changed;
    const auto listen = [&](std::string_view, const EventParam& param) {
        const auto* const member = param.As<DATA_BASE_INFO_GUILD_MEMBER>();
        // The event compares the member's new data with the old, so it must be read inside the
        // listener; the flags are copied out for the checks below.
        changed = {member->IsChangedMyContributionCount(EnumGuildContribution::Lab),
                   member->IsChangedMyContributionCount(EnumGuildContribution::Construction),
                   member->IsChangedInvaderNew()};
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_GUILD_MEMBER::ID});
    // Only the lab bonus differs from the member who joined, so the flags for construction and
    // invaders stay false.
    Receive(answer::GS_GUILD_REFRESH_TIME_ATTEND_ACK{.MemberInfo = me});
    EXPECT_EQ(changed, (std::vector{true, false, false}));
    // Both entries have KIND 1, and the expected 3 is the SubKind of the later one.
    EXPECT_EQ(GuildMemberContainer::MyMember()->GetBonusKind(EnumGuildContribution::Lab, 1), 3);
    // The member went from R1 to R3, so the count of the old rank must drop to 0.
    EXPECT_EQ(MyGuild::GuildMemberContainer().GetMemberRankCount_Total(Rank::R1), 0);

    // User 9 is not in the guild, and his points must not create a member.
    Receive(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.RaidAsset = {{.UserDBID = 7, .RaidPoint = 5}, {.UserDBID = 9}}});
    EXPECT_EQ(GuildMemberContainer::MyMember()->RaidPoint, 5);
    EXPECT_EQ(MyGuild::GuildMemberContainer().Count(), 1) << "points make no member";
    // The reset message lists nobody, yet it clears the points of the members already known.
    Receive(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.IsReset = 1});
    EXPECT_EQ(GuildMemberContainer::MyMember()->RaidPoint, 0);
}

}  // namespace
}  // namespace game
