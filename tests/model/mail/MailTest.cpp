/*
 * Feeds server answers about mail through Receive and checks what the player's containers then
 * hold: which mails are listed or new, where the next page begins, which texts they show and what
 * is read from their details. The helpers of Mails send a page or a detail; the tests then read
 * containers that belong to User and are shared, so the expected numbers hold only if these are
 * empty when a test begins. MailRewards also checks the requests that go out.
 */
#include <set>

#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/typed/AsWritten.h"
#include "engine/Log.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/mail/BattleReport.h"
#include "model/mail/MailContainer.h"
#include "model/mail/MailDetailContainer.h"
#include "model/mail/OtherReports.h"
#include "model/mail/ScoutReport.h"
#include "net/answer/GS_MAIL.h"
#include "net/answer/INFO_BATTLE.h"
#include "net/answer/INFO_GUILD.h"
#include "net/answer/INFO_SCOUT.h"
#include "net/proto/GS_MAIL.h"
#include "requests/Mail.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

constexpr int kReports = static_cast<int>(EnumMailCategory::Report);

struct Mails : testing::Test {
    MailContainer& mails = User::MailContainer();

    // The clock counts milliseconds and EndTime seconds, so the mail ends a minute from now.
    // ReadFlags stay unset, so it counts as new.
    static answer::INFO_MAIL Mail(std::int64_t id) {
        const auto soon = RealTimer::UtcNow().time_since_epoch().count() / 1000 + 60;
        return {.MailID = id, .Category = kReports, .EndTime = soon};
    }
    static void Page(std::vector<answer::INFO_MAIL> page) {
        Receive(answer::GS_MAIL_INFO_ACK{.Category = kReports, .Mail = std::move(page)});
    }
    // Type and description have to belong together, as reports are later built from the stored
    // object alone.
    template <class Description>
    static Ptr<const MailDetailObj> Detail(EnumMail type, const Description& description, std::int64_t id = 8) {
        Receive(answer::GS_MAIL_DETAIL_INFO_ACK{
            .MailDetails = {{.MailID = id, .Type = static_cast<int>(type), .Description = ToBytes(description)}}});
        return User::MailDetailContainer().GetData(static_cast<std::uint64_t>(id));
    }
};

// The next page begins below the lowest ID held, not below the last that came: 900, 700 and then
// 800 give 700. A category without mails gives 0.
TEST_F(Mails, KnowWhereTheNextPageOfACategoryBegins) {
    Page({Mail(900), Mail(700)});
    Page({Mail(800)});
    EXPECT_EQ(mails.GetLastReqMailID(EnumMailCategory::Report), 700);
    EXPECT_EQ(mails.GetLastReqMailID(EnumMailCategory::Alarm), 0);
    Receive(answer::GS_MAIL_DELETE_ACK{.MailIDs = {700, 700}});
    EXPECT_EQ(mails.GetLastReqMailID(EnumMailCategory::Report), 800);
}

TEST_F(Mails, AreNoLongerNewOnceTheyHaveExpired) {
    answer::INFO_MAIL old = Mail(6);
    old.EndTime = 1;
    Page({Mail(9), old});
    EXPECT_EQ(mails.GetMailNewFlagAllCount(), 1) << "the player can't open the other one";
    EXPECT_EQ(mails.GetMailNewFlagCount(EnumMailCategory::Report), 1);
    // Flags may come for mails that aren't loaded; 3 and 5 count at once, beside 9.
    Receive(answer::GS_MAIL_NEWFLAGS_GET_ACK{.MailIDs = {3, 5}, .MailCategory = {kReports, kReports}});
    EXPECT_EQ(mails.GetMailNewFlagAllCount(), 3);
    // Pages run from new to old. The list reached down to 6, so a page that begins with 4 proves
    // that 5 is gone; 9, 4 and 3 remain, as 3 may still follow.
    Page({Mail(4)});
    EXPECT_EQ(mails.GetMailNewFlagAllCount(), 3) << "5 isn't there any more, but 4 is";
    Page({});
    EXPECT_EQ(mails.GetMailNewFlagAllCount(), 2) << "the end of the list";
}

TEST_F(Mails, AreGoneAfterALoginIfTheServerNoLongerListsThem) {
    const auto listed = [&] {
        std::set<std::uint64_t> ids;
        for (const auto& mail : mails.GetCategoryList(EnumMailCategory::Report)) ids.insert(mail->MyObjID);
        return ids;
    };
    Page({Mail(4), Mail(3)});
    Page({Mail(2), Mail(1)});
    mails.ForgetPages();
    Receive(answer::GS_MAIL_INFO_NFY{.Mail = {Mail(5)}});
    // After ForgetPages the list is read again from the top, and a page removes only what it has
    // passed over: 4 should have been in this one, while 1 and 2 lie below it and can't be judged
    // yet.
    Page({Mail(3)});
    EXPECT_EQ(listed(), (std::set<std::uint64_t>{1, 2, 3, 5}))
        << "4 was deleted, and the answer lost; 5 came after the page was asked for";
    Page({});
    EXPECT_EQ(listed(), (std::set<std::uint64_t>{3, 5})) << "the end of the list";
}

TEST_F(Mails, AreNewUntilRead) {
    answer::INFO_MAIL read = Mail(2);
    read.ReadFlags = 1;
    Page({Mail(1), read});
    Page({Mail(1)});
    // Mail 1 is already counted under Report, ID 0 is dropped, and 5 counts under category 1, so
    // the total is 2.
    Receive(answer::GS_MAIL_NEWFLAGS_GET_ACK{.MailIDs = {1, 0, 5}, .MailCategory = {1, 1, 1}});
    EXPECT_EQ(mails.GetMailNewFlagCount(EnumMailCategory::Report), 1);  // a mail keeps its first category
    EXPECT_EQ(mails.GetMailNewFlagAllCount(), 2);
    // ReadFlags are unset here too: it is the arrival of this answer that makes the mail read, not
    // a flag in it.
    Receive(answer::GS_MAIL_READFLAGS_UPSERT_ACK{.Mails = {Mail(1)}});
    EXPECT_EQ(mails.GetMailNewFlagCount(EnumMailCategory::Report), 0);
}

TEST_F(Mails, AreThereOnceWhateverComesTwice) {
    Page({Mail(5), Mail(4)});
    for (int time = 0; time < 2; ++time) {
        Receive(answer::GS_MAIL_INFO_NFY{.Mail = {Mail(6)}});  // comes while the player reads
        Page({Mail(4), Mail(3)});
        Receive(answer::GS_MAIL_DELETE_ACK{.MailIDs = {4}});
        // By now 4 is gone, and it is named twice; neither may lower the number of new mails
        // again.
        Receive(answer::GS_MAIL_DELETE_ACK{.MailIDs = {4, 4}});
        std::vector<std::uint64_t> listed;
        for (const auto& mail : mails.GetCategoryList(EnumMailCategory::Report)) listed.push_back(mail->MyObjID);
        // Sorted because the order doesn't matter here; a set would hide an ID that is listed
        // twice.
        std::ranges::sort(listed);
        EXPECT_EQ(listed, (std::vector<std::uint64_t>{3, 5, 6}));
        EXPECT_EQ(mails.GetMailNewFlagAllCount(), 3);
        EXPECT_EQ(mails.GetLastReqMailID(EnumMailCategory::Report), 3);
    }
}

TEST_F(Mails, AreListedUntilTheyEndOrWhileTheyAreLocked) {
    answer::INFO_MAIL past = Mail(2), locked = Mail(3);
    past.EndTime = locked.EndTime = 1;
    Page({Mail(1), past, locked});
    // Mails 2 and 3 have both ended. The lock comes later and names only the ID, so it has to
    // change the mail already held; it alone keeps 3 in the list.
    Receive(answer::GS_MAIL_LOCK_STATE_UPSERT_ACK{.MailID = 3, .LockState = 1});
    std::string listed;
    for (const auto& mail : mails.GetCategoryList(EnumMailCategory::Report)) listed += std::to_string(mail->MyObjID);
    EXPECT_EQ(listed, "13");
}

TEST_F(Mails, SendTheirRewardsFlyingToTheBag) {
    ObjID target;
    const auto listen = [&](std::string_view, const EventParam& param) {
        target = param.As<DATA_BASE_INFO_ITEM>()->m_TargetID;
    };
    // Has to be attached before the answer is received, as the event is raised while that is
    // handled.
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal, {DATA_BASE_INFO_ITEM::ID});
    const ObjID bread(EnumCategory::Item, 5, 1);
    Receive(answer::GS_MAIL_RECEIVE_REWARD_ACK{.Item = {{.ItemID = bread, .Count = 3}}});
    EXPECT_EQ(User::InventoryContainer().GetData(bread)->Count(), 3);
    EXPECT_EQ(target.Category(), EnumCategory::Item);
}

struct MailRewards : GameFixture {};

// A claim is pending until it is answered, refused or cleared from the session's queue. Until then
// another claim returns false and sends nothing; time alone doesn't free it.
TEST_F(MailRewards, ComeOnceHoweverOftenTheyAreClaimed) {
    const auto claim = [] { return SendHandle::SendGS_MAIL_RECEIVE_REWARD_REQ({3}); };
    const ObjID bread(EnumCategory::Item, 5, 1);
    const answer::GS_MAIL_RECEIVE_REWARD_ACK reward{.Item = {{.ItemID = bread, .Count = 3}}};
    EXPECT_TRUE(claim());
    EXPECT_FALSE(claim()) << "a double click";
    // Asked takes the request away, so HasAskedNothing then proves that only one was sent.
    EXPECT_TRUE(Asked<proto::GS_MAIL_RECEIVE_REWARD_REQ>());
    EXPECT_TRUE(HasAskedNothing());
    for (int time = 0; time < 2; ++time) Answer(reward);
    EXPECT_EQ(User::InventoryContainer().GetData(bread)->Count(), 3);
    EXPECT_TRUE(claim());
    Refuse(ePACKET_ID::GS_MAIL_RECEIVE_REWARD_ACK, 1);
    EXPECT_TRUE(claim());
    step(4);
    EXPECT_FALSE(claim()) << "the answer is late";
    session.ClearQueuePackets(true);  // as when the connection is lost, and the answer with it
    EXPECT_TRUE(claim());
}

// Properties holds the texts as JSON: Value is a format that Params fill, but the type of the mail
// decides what goes into which place.
TEST_F(Mails, TellTheirTextsByType) {
    struct Case {
        const char* name;
        EnumMail type;
        const char* properties;
        const char* title;
        const char* contents;
    };
    // With another's castle the first two parameters become one, [ABC]Foxes, and 7 moves up to
    // {1}. With the power the empty first parameter leaves no brackets, and {1} is the number from
    // Datas. A player's own text is no format, so its {0} stays. U+200B is a zero-width space;
    // behind the bracket it keeps [b] from working as a mark. Too few parameters or broken JSON
    // give an empty text, not a half-filled one.
    const Case cases[] = {
        {"plain", EnumMail::Notice,
         R"({"Title":{"Value":"{0} of {1}","Params":[{"Type":1,"Value":"3"},{"Type":1,"Value":"5"}]}})", "3 of 5", ""},
        {"too few parameters", EnumMail::Notice, R"({"Title":{"Value":"{0} of {1}","Params":[{"Value":"3"}]}})", "",
         ""},
        {"another's castle", EnumMail::CastleUpgrade,
         R"({"HostUser":9,"Contents":{"Value":"{0}, {1}","Params":[{"Value":"ABC"},{"Value":"Foxes"},{"Value":"7"}]}})",
         "", "[ABC]Foxes, 7"},
        {"power", EnumMail::BattlePowerAchievement,
         R"({"Datas":["12000"],"Title":{"Value":"{0}: {1}","Params":[{"Value":""},{"Value":"Foxes"}]}})",
         "Foxes: 12,000", ""},
        {"by a player", EnumMail::UserIndividual, R"({"Contents":{"Value":"[b]give {0}!"}})", "", "[\u200Bb]give {0}!"},
        {"a player's name with marks", EnumMail::Notice,
         R"({"Title":{"Value":"{0} is here","Params":[{"Type":1,"Value":"[b]Kim"}]}})", "[\u200Bb]Kim is here", ""},
        {"a player called 4711", EnumMail::GuildGradUp,
         R"({"Contents":{"Value":"{0} rises","Params":[{"Type":1,"Value":"4711"}]}})", "", "4711 rises"},
        {"no JSON", EnumMail::Notice, "{\"Title\":", "", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Each case uses mail 1, so the one before has to go first.
        mails.Clear();
        answer::INFO_MAIL mail = Mail(1);
        mail.Type = static_cast<int>(c.type);
        mail.Properties = c.properties;
        Page({mail});
        EXPECT_EQ(mails.GetData(1)->GetTitle(), c.title);
        EXPECT_EQ(mails.GetData(1)->GetContents(), c.contents);
    }
    engine::takeLog();
}

TEST_F(Mails, NameThePieceThatSomebodyWon) {
    LoadSample<CLIENT_ITEM_EQUIP_INFO>("[TABLE]\nKIND  HEROKIND  Name\n5     0         Titan");
    answer::INFO_MAIL mail = Mail(1);
    mail.Type = static_cast<int>(EnumMail::SuperlatveItemGet);
    const std::string piece = std::to_string(ObjID::MakeContentID(EnumCategory::Equipment, 5));
    // There are no Params: {0} becomes the name of the piece in Datas. The part before the first
    // colon is its content ID, which leads to the row of KIND 5.
    mail.Properties = R"({"Datas":[")" + piece + R"(:0:0"],"SubTitle":{"Value":"{0}!"}})";
    Page({mail});
    EXPECT_EQ(mails.GetData(1)->GetSubTitle(), "Titan!");
}

TEST_F(Mails, ShowANameAsItsPlayerWroteIt) {
    answer::INFO_MAIL mail = Mail(1);
    mail.Properties = R"({"SubTitle":{"Value":"[b]{0}Kim"}})";
    Page({mail});
    EXPECT_EQ(mails.GetData(1)->GetSubTitle(), Util::AsWritten("[b]{0}Kim"));
}

TEST_F(Mails, KeepTheirDetailUntilTheyGo) {
    Detail(EnumMail::GuildInvite, answer::INFO_GUILD_BASE{.Name = "Foxes"});
    Receive(answer::GS_MAIL_DETAIL_INFO_ACK{
        .MailDetails = {{.MailID = 8, .Type = static_cast<int>(EnumMail::GuildInvite)}}});  // has no description
    EXPECT_EQ(GuildSummaryInfo(*User::MailDetailContainer().GetData(8)).GuildName, "Foxes");
    answer::INFO_MAIL mail = Mail(1);
    // Ties mail 1 to detail 8. The answer that deletes the mail doesn't name the detail, yet the
    // detail has to go with it.
    mail.ReferenceID = 8;
    Page({mail});
    Receive(answer::GS_MAIL_DELETE_ACK{.MailIDs = {1}});
    EXPECT_FALSE(User::MailDetailContainer().Contains(8));
}

TEST_F(Mails, TellHowABattleWent) {
    answer::INFO_SQUAD squad{.Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 12)}}, .Units = {{}}};
    squad.Units[0] = {.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, 3)),
                      .Count = 40,
                      .Properties = R"({"PreDeadUnit":10,"DeadUnit":3,"InjuryUnit":4})"};
    const ObjID monster(EnumCategory::User, 1, 77), mine(EnumCategory::User, 0, 5);
    // The monster comes as a User whose UserID is the content ID of Monster 20001. The report
    // turns this back: objID gets that category and kind and keeps the 77, and userID is the bare
    // kind.
    const auto kind = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Monster, 20001));
    const BattleReport report(*Detail(
        EnumMail::BattleUser,
        answer::INFO_BATTLE_DESC{
            .WinSide = 1,
            .Attacker = {{.MemberID = mine,
                          .UserInfo = answer::INFO_USER{.UserID = 5, .Name = "Kim"},
                          .BuffReports = {ObjID(EnumCategory::Buff, 30), ObjID(), ObjID(EnumCategory::Buff, 5)},
                          .Squads = {squad}}},
            .Defender = {{.MemberID = monster, .UserInfo = answer::INFO_USER{.UserID = kind, .Name = "nobody"}}}}));
    // ASSERT ends the test here; with an empty list the next lines would read past its end.
    ASSERT_EQ(report.attackerMembers.size(), 1);
    const BattleUserMailData& attacker = report.attackerMembers[0];
    EXPECT_EQ(attacker.userName, "Kim");
    // Three buffs came. The empty one is dropped and the others are sorted by kind, so 5 stands
    // before 30.
    ASSERT_EQ(attacker.buffList.size(), 2);
    EXPECT_EQ(attacker.buffList[0].KIND(), 5);
    EXPECT_EQ(attacker.squadList[0].heroData->level, 1);
    EXPECT_EQ(attacker.squadList[0].unitList[0].slightCount, 3);
    EXPECT_EQ(report.defenderMembers[0].objID, ObjID(EnumCategory::Monster, 20001, 77));
    EXPECT_EQ(report.defenderMembers[0].userID, 20001);
    EXPECT_FALSE(report.ExistSquad());
    EXPECT_EQ(report.GetTotalSquadCount(), 1);
}

TEST_F(Mails, KeepWhatScoutsSawOfATarget) {
    const ObjID place(EnumCategory::IsleUser, 0, 44);
    const auto unit = [](EnumCategory category, int count) {
        return answer::INFO_SCOUT_RESULT_UNIT_DATA{
            .ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(category, 1)), .Count = count};
    };
    const auto member = [&](std::int64_t power) {
        return answer::INFO_SCOUT_MEMBER_DATA{
            .GameObjID = ObjID(EnumCategory::IsleUser, 0, power),
            .BattlePower = power,
            .Squads = {{.UnitData = {unit(EnumCategory::Soldier, 5), unit(EnumCategory::Artillery, 8),
                                     unit(EnumCategory::Hero, 1)}}}};
    };
    const answer::INFO_SCOUT_RESULT_DATA seen{
        .Result = answer::INFO_SCOUT_RESULT_TROOP_DATA{.ScoutTarget = member(1000),
                                                       .Plunders = {{.ResourceType = 1}, {2, 500}},
                                                       .SupportMember = {member(200), {}, member(300)},
                                                       .FieldObjID = place}};
    // The details arrive as 9, 8, 7, so the order of arrival can be told from that of the IDs. The
    // failed attempt, 7, isn't listed for the place.
    const ScoutReport report(*Detail(EnumMail::ScoutUser, seen, 9));
    Detail(EnumMail::ScoutGuildBuilding, seen, 8);
    Detail(EnumMail::ScoutFail, seen, 7);
    // 1000 + 200 + 300; the empty supporter adds nothing. Each of the three members has 5
    // soldiers, which makes 15 without the artillery and the heroes. The plunder without an amount
    // is left out.
    EXPECT_EQ(report.GetTotalPower(), 1500);
    EXPECT_EQ(report.GetUnitCount(), (ScoutUnitCount{.soldier = 15}));
    EXPECT_EQ(report.plunderList.size(), 1);
    const auto about = User::MailDetailContainer().GetScoutMail(place);
    ASSERT_EQ(about.size(), 2);
    EXPECT_EQ(about[0]->MyObjID, 9) << "it came first";

    LoadSample<COMMON_CONST_INFO>("[CONST]\nLASTEST_SCOUT_INFO_TIME  60");
    // Sends a mail that refers to the detail and began so many seconds ago, then tells which
    // detail counts as fresh, or 0 for none. The age is the mail's.
    const auto tell = [&](std::int64_t detail, int secondsAgo) {
        answer::INFO_MAIL mail = Mail(detail + 100);
        mail.ReferenceID = detail;
        mail.BeginTime = RealTimer::UtcNow().time_since_epoch().count() / 1000 - secondsAgo;
        Page({mail});
        const auto fresh = User::MailDetailContainer().FindFreshScoutMail(place);
        return fresh ? fresh->ReferenceID : 0;
    };
    // With a limit of 60 seconds 61 is too old, and 9 has no mail yet. In the last call mail 108
    // comes again with a later beginning, and 10 seconds beat the 30 of detail 9.
    EXPECT_EQ(tell(8, 61), 0);
    EXPECT_EQ(tell(9, 30), 9);
    EXPECT_EQ(tell(8, 10), 8);
    User::MailDetailContainer().Remove(std::vector<std::uint64_t>{8, 9});
    EXPECT_TRUE(User::MailDetailContainer().GetScoutMail(place).empty());
}

}  // namespace
}  // namespace game
