// What a guild does about cities: it reserves sieges, defends its cities, takes their rewards, and gives titles.
#include "data/TextFiles.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "data/tables/COMMON_SIEGE_WORLDWAR_INFO.h"
#include "data/typed/AsWritten.h"
#include "handlers/Receive.h"
#include "model/Global.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildPlayer.h"
#include "model/player/RoleManager.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_RANK.h"
#include "net/answer/GS_ROLE.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_FIELD.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_RANK.h"
#include "net/proto/GS_ROLE.h"
#include "net/proto/INFO_FIELD.h"
#include "tools/TableWriter.h"
#include "ui/field/CityFixture.h"
#include "ui/field/GUI_CityForcePostWindow.h"
#include "ui/field/GUI_CityRequestWindow.h"
#include "ui/field/GUI_CityWindow.h"
#include "ui/field/GUI_RankCityPopup.h"
#include "ui/field/GUI_UserTitleWindow.h"
#include "ui/field/GUI_WorldCityPopup.h"
#include "ui/player/GUI_UserSearchPopup.h"

namespace game {
namespace {

// Checks the guild's windows for cities from the server's news to the requests they send. The
// fixture loads cities, grades, roles and text templates and makes player 7 a member of high rank;
// the fixtures below add a reservation period, a garrison or a list of titles. Most tests open a
// window, let the server answer or refuse, and step before they read the rows, since lists are
// filled anew. Schedules run on real time in seconds, while marches and locks on titles run on
// game time.
struct GuildCities : CityFixture, TextFiles {  // four cities that can be reserved: two towns, and larger ones
    GuildCities() {
        // BARI's grade has a delay of 90 days and the others none, which decides what can be
        // reserved on a young server. ROMA alone has a daily reward.
        LoadSample<COMMON_SIEGE_INFO>(R"(
            [CONST]
            CITY_RALLY_CAPACITY_MAX  5
            [TABLE]
            KIND  Grade  NameKey  PosX  PosZ  DailyReward  Week        Time
            1     1      ROMA     3     4     (Item.2:1)   -           -
            2     1      PISA     5     6     -            -           -
            3     2      BARI     7     8     -            (MON)       (12:00~13:00)
            4     3      COMO     9     9     -            (MON)       (12:00~13:00)
            [CITYGRADE]
            KIND  NameKey  ReserveStatus  DestroyRepairTime  DelayDay  WeekCycle
            1     TOWN     true           2                  0         1
            2     BURG     true           2                  90        1
            3     PORT     true           2                  0         1
            [SIEGEWARSCHEDULE]
            KIND  WeekCycle  Week        Time
            1     1          (MON)(TUE)  (00:00~23:00))");
        // One role of each type: a chief, one that is given as an honour and one as a disgrace.
        // The constants make role 1 the general and city 1, ROMA, the capital.
        LoadSample<COMMON_ROLE_INFO>(R"(
            [CONST]
            SERVER_GENERAL_KIND  1
            SERVER_CAPITAL_KIND  1
            [TABLE]
            KIND  Type     NameKey
            1     Chief    GENERAL
            2     Appoint  BUILDER
            3     Wanted   THIEF)");
        // The templates are short and keep their places for values, so the tests can compare whole
        // texts with the numbers in them.
        LoadTexts(
            "GUILD_UI_SIEGEWAR_PRESENT\tReserved {0}\nGUILD_UI_SIEGEWAR_GETCITY\t{0} cities\n"
            "GUILD_UI_SIEGEWAR_RANKING\tRank {0}\nCITY_USERTITLE_COOLTIME_DESC\tLocked {0}\n"
            "CITY_USERTITLE_APPOINTMENT_NOTICE00\t{0} is {1}\nCITY_USERTITLE_WANTED_NOTICE00\t{0}, a {1}!\n");
        // R4 is enough to reserve a city; the test with R3 shows the rank just below it.
        JoinGuild(50, {Member(7, Rank::R4), Member(8, Rank::R1)});
        Field::FieldTaskContainer().Clear();
    }
    const ObjID bari{EnumCategory::City, 3}, como{EnumCategory::City, 4};
    static void WaitForToasts() { pass(5); }  // toasts lie above the windows
    // The schedules hold whole seconds of real time, so the milliseconds of the clock are divided
    // by 1000.
    static std::int64_t Seconds() { return ToUnixMS(RealTimer::UtcNowExactly()) / 1000; }
};

// Reservations

struct Reservations : GuildCities {
    Reservations() {
        for (const ObjID& city : {roma, pisa, bari, como}) Stand(city, kOther, false);
        // The server is 30 days old. BARI's delay of 90 days isn't over, so three of the four
        // cities remain in the list.
        User::Instance().ServerCreateTime = Seconds() - 30 * kDay;
        // Opens a period with a minute left before any window is opened.
        Tell(60);
    }
    static constexpr int kDay = 24 * 60 * 60;
    // Delivers a schedule as the server would: the period began 1000 seconds ago, ends after the
    // given time, and the next one starts in 1000 seconds. The guild may reserve a single city.
    static void Tell(int secondsLeft) {
        game::Receive(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_SCHEDULE_NFY{
            .SiegeWarReserveSchedule =
                answer::INFO_SIEGEWAR_RESERVATION_SCHEDULE{.NextStartRealTime = Seconds() + 1000,
                                                           .StartRealTime = Seconds() - 1000,
                                                           .EndRealTime = Seconds() + secondsLeft,
                                                           .GuildSiegeWarReserveCnt = 1}});
    }
    using Window = GUI_CityRequestWindow;
    // Steps first, because the list may still have to take up a change before its block can be
    // read.
    static Window::Block& Row(const Window& window, int row) {
        step();
        return *window.sheetCity->GetSheetBlockHandler<Window::Block>(row);
    }
};

TEST_F(Reservations, GoByTheClock) {
    const auto& window = *Open<Window>();
    EXPECT_EQ(window.sheetCity->ItemCount(), 3) << "but the one that nobody fights for in the server's first months";
    EXPECT_EQ(Row(window, 2).lbl_CityName->text, "COMO");
    EXPECT_EQ(window.State(), Window::Reservation::Nothing);
    EXPECT_FALSE(window.btn_Request->isEnabled());

    tap(Row(window, 0).object());
    // ROMA is already chosen and the limit is 1, so this tap has no effect instead of moving the
    // choice to PISA.
    tap(Row(window, 1).object());
    EXPECT_FALSE(Row(window, 1).spr_Selected->active()) << "one city is all that the guild may choose";
    // The same news again fills the list anew. The player's choice has to survive that.
    Tell(60);
    EXPECT_TRUE(Row(window, 0).spr_Selected->active()) << "news unmark nothing";
    Row(window, 0).btn_Coord->click();
    EXPECT_TRUE(window.IsOpened()) << "the way there would cost him his choice";
    window.btn_Request->click();
    // A second click before the answer must not send the request twice, which is checked once the
    // first has been taken out.
    window.btn_Request->click();
    EXPECT_EQ(ObjID(*Asked<proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_REQ>()->CityList().begin()), roma);
    // The reservation names the city by its content id, not by its full object id, and the window
    // has to find the row from that.
    Answer(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_ACK{
        .ReservationList = {{.DatabaseID = 9, .CityID = static_cast<std::int64_t>(roma.ContentID())}}});
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_TRUE(Row(window, 0).go_Completed->active());
    EXPECT_EQ(window.lbl_CityList->text, "Reserved 1/1");

    tap(Row(window, 0).object());
    // ROMA is reserved now, so tapping it chooses it for cancelling. The tap on PISA doesn't join
    // it: the request below holds one city.
    tap(Row(window, 1).object());
    EXPECT_EQ(window.State(), Window::Reservation::CanCancel);
    window.btn_Cancel->click();
    EXPECT_EQ(Asked<proto::GS_FIELD_CITY_SIEGEWAR_CANCEL_REQ>()->CityList().size(), 1u);
    Refuse(ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_CANCEL_ACK, 31006);

    // 90 seconds are more than the 60 that were left, so the period closes by the clock alone,
    // with no news from the server.
    step(90);
    EXPECT_EQ(window.State(), Window::Reservation::Closed);
    EXPECT_TRUE(Row(window, 0).go_Request->active());
    // The next reservations open in less than 1000 seconds.
    for (const auto& [city, start] : {std::pair(pisa, 600), {como, 2000}}) {
        // PISA's siege starts in 600 seconds, before the next period opens at 1000, so that period
        // comes too late for it. COMO's starts in 2000 and can still be reserved, so the label is
        // shown for COMO and not for PISA.
        Upsert({.GameObjID = city,
                .Description = answer::INFO_GAMEOBJECT_DESC_CITY{.NextStartRealTime = Seconds() + start}});
    }
    step(1);
    EXPECT_FALSE(Row(window, 1).lbl_End->active());
    EXPECT_TRUE(Row(window, 2).lbl_End->active()) << "it can be reserved then, too";
    window.btn_CityList->click();
    EXPECT_TRUE(LedTo("GUI_CityListWindow"));
}
TEST_F(Reservations, AreForTheHigherRanks) {
    // Replaces the membership from the fixture, where the player has R4. The period is open and a
    // city is tapped, so his rank is all that stands in the way.
    JoinGuild(50, {Member(7, Rank::R3)});
    Tell(60);
    const auto& window = *Open<Window>();
    tap(Row(window, 0).object());
    EXPECT_EQ(window.State(), Window::Reservation::NotAllowed);
    EXPECT_TRUE(window.btn_Disabled->active());
}

// Defence

struct Garrison : GuildCities {
    // The garrison windows need a city that the guild holds, so ROMA is given to it here.
    Garrison() { Stand(roma, kMine, true); }
    // The user's number makes the id, so each user has one march in the city and telling of him
    // again updates it.
    static ObjID March(int user) { return ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::City, user); }
    // Tells of one user's squad in the rally of a leader, who is the user himself when both
    // numbers are equal. The record points to the leader's march, by which the window puts the
    // squads of one rally together. The members are ids of marches, not of players.
    void Tell(int user, int leader, EnumFieldTaskState state, std::vector<ObjID> members = {}) const {
        const answer::INFO_FIELD_TASK_BASE_CLIENT description{
            .Attacker = {{.GuildID = kMine}},
            .RallyInfo = {{.LeaderID = Player(leader), .MemberIDs = members, .LeaderFieldTaskID = March(leader)}}};
        const std::int64_t now = GameTimer::Now().count();
        // The role follows from the numbers: Tell(8, 8) makes a leader, Tell(9, 8) a member of his
        // rally.
        const auto rally = user == leader ? EnumFieldTaskRally::RallyLeader : EnumFieldTaskRally::RallyMember;
        Field::FieldTaskContainer().Upsert(
            *Nested<proto::INFO_FIELD_TASK>(ToBytes(answer::INFO_FIELD_TASK{.GameObjID = March(user),
                                                                            .OwnerID = Player(user),
                                                                            .RallyType = rally,
                                                                            .State = state,
                                                                            .DefenderID = roma,
                                                                            .BeginTime = now - 1000,
                                                                            .EndTime = now + 60'000,
                                                                            .Path = answer::INFO_PATH{},
                                                                            .BattlePower = 600,
                                                                            .Description = ToBytes(description)})));
        step();
    }
};

TEST_F(Garrison, IsCalledHomeByItsLeader) {
    using enum EnumFieldTaskState;
    // Player 8 leads and player 9 has joined him, so there are two squads but one rally. Player 7
    // has none here yet.
    Tell(8, 8, CityWait, {March(9)});
    Tell(9, 8, CityWait);
    GUI_CityForcePostWindow::OpenFor(pisa);
    EXPECT_FALSE(LedTo("GUI_CityForcePostWindow")) << "nobody's";
    GUI_CityForcePostWindow::OpenFor(roma);
    const auto window = Opened<GUI_CityForcePostWindow>();
    step();
    const auto& first = *window->sheet_SquadSummary->GetSheetBlockHandler<GUI_CityForcePostWindow::RallyBlock>(0);
    // The row of a rally stands under its leader's name and adds up its squads: 600 + 600 is
    // 1,200.
    EXPECT_EQ(first.troop->lbl_Name->text + " " + first.troop->lbl_BattlePower->text, "[G50] P8 1,200");
    EXPECT_EQ(window->sheet_SquadDetail->ItemCount(), 2);
    // The chosen rally is led by player 8, so player 7 gets a message and the window stays open.
    window->btn_ComebackHome->click();
    EXPECT_EQ(Toast(), "E_WITHDRAWAL_NOT_RALLY_LEADER");
    WaitForToasts();

    Tell(7, 7, CityWait);
    // Rallies are counted, not squads: those of players 8 and 7 make 2, though three squads stand
    // there. The 5 is CITY_RALLY_CAPACITY_MAX from the table.
    EXPECT_EQ(window->lbl_Title->text, "COMMON_HERO_STATE_OUTPOST (2/5)");
    // The chosen rally leaves the city, and the window moves on to that of player 7, which has a
    // single squad. He leads it, so the same button now works.
    Tell(8, 8, ComebackHome);
    EXPECT_EQ(window->sheet_SquadDetail->ItemCount(), 1) << "the next one is chosen when it has left";
    window->btn_ComebackHome->click();
    // The request names the march of the leader, which stands for his whole rally.
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ>()->FieldTaskID()), March(7));
    EXPECT_FALSE(window->IsOpened());
}

// Cities that the guild holds

TEST_F(GuildCities, BringSomethingUntilTheyAreGivenUp) {
    Stand(roma, kMine, false);
    // A city of another guild, which must not get a row.
    Stand(pisa, kOther, false);
    Stand(bari, kMine, false);
    const auto& window = *Open<GUI_CityWindow>();
    EXPECT_TRUE(Asked<proto::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ>());
    // The button for the reward depends on this answer, and it speaks of ROMA alone.
    Answer(answer::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_ACK{.Infos = {{.CityID = roma, .CanDailyReward = true}}});
    step();
    const auto row = [&](int index) -> auto& {
        return *window.sheet_City->GetSheetBlockHandler<GUI_CityWindow::Block>(index);
    };
    ASSERT_EQ(window.sheet_City->ItemCount(), 2);
    // The higher grade comes first, so BARI with grade 2 stands above ROMA with grade 1, although
    // its kind is the larger number.
    EXPECT_EQ(row(0).lbl_Title->text + ", " + row(1).lbl_Title->text, "BURG BARI, TOWN ROMA");
    // The second tap comes before the server has answered the first.
    for (int taps = 0; taps < 2; ++taps) row(1).itemSlot_DailyReward->wrapper->SLOT().btnItemSlot->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ>()->GameObjID()), roma);
    Refuse(ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_ACK, 31006);
    WaitForToasts();
    // Giving up a city asks for consent first; the request goes out after the yes.
    row(0).btn_Discard->click();
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_ABANDON_CITY_REQ>()->GameObjID()), bari);
    Refuse(ePACKET_ID::GS_GUILD_ABANDON_CITY_ACK, 31006);
    WaitForToasts();
    // Row 0 is BARI. The capital is city 1 in the constants, ROMA in row 1, whose button leads to
    // the titles.
    EXPECT_FALSE(row(0).btn_AssignRole->active()) << "only the capital has titles to give";
    row(1).btn_AssignRole->click();
    EXPECT_TRUE(LedTo("GUI_UserTitleWindow"));
}

TEST_F(GuildCities, AreCountedForEachGuild) {
    Stand(roma, kMine, false);
    const auto& popup = *Open<GUI_RankCityPopup>();
    EXPECT_EQ(popup.myGuild->m_lblCityCnt->text, "1 cities");
    // The number of cities is known from the map, but the rank comes from the server, so a dash
    // stands there until the answer.
    EXPECT_EQ(popup.m_lblRank->text, "Rank -");
    EXPECT_TRUE(Asked<proto::GS_RANK_GUILD_CITY_REQ>());
    // The guilds arrive in the wrong order, and the player's own rank of 4 isn't among them. The
    // popup has to sort by rank and take his own from its separate field.
    Answer(answer::GS_RANK_GUILD_CITY_ACK{
        .RankInfos = {{.Rank = 2, .Name = "Bears", .NickName = "B"}, {.Rank = 1, .Name = "Lions", .NickName = "L"}},
        .MyGuildRank = 4});
    step();
    const auto& best = *popup.m_sheetList->GetSheetBlockHandler<GUI_RankCityPopup::Block>(0);
    EXPECT_EQ(best.guild->m_lblGuildName->text, "[L]Lions");
    // The first place has a background of its own, so exactly one of these two is shown.
    EXPECT_TRUE(best.m_goBackground[0]->active());
    EXPECT_FALSE(best.m_goBackground[1]->active());
    EXPECT_EQ(popup.m_lblRank->text, "Rank 4");
}

// Titles

struct Titles : GuildCities {
    // A role as the server tells of it. User 0 means that nobody has it. The lock ends in seconds
    // of game time, hence the division by 1000, and with no lock given it ends at once.
    static answer::INFO_ROLE Role(int kind, int user, int lockSeconds = 0) {
        return {.RoleID = ObjID(EnumCategory::Role, kind, user),
                .AssignUser = user > 0,
                .LockEndGameTime = GameTimer::Now().count() / 1000 + lockSeconds,
                .UserName = "P" + std::to_string(user)};
    }
    using Window = GUI_UserTitleWindow;
    // Reads the first row of a page: page 0 holds the honours and page 1 the disgraces. It steps
    // first so that an answer just given is already shown.
    static Window::Block& Row(const Window& window, int page) {
        step();
        return *window.sheet_RoleTabs[static_cast<std::size_t>(page)]->GetSheetBlockHandler<Window::Block>(0);
    }
};

TEST_F(Titles, AreGivenByTheGeneral) {
    Window::OpenFor(roma);
    const auto& window = *Opened<Window>();
    EXPECT_TRUE(Asked<proto::GS_ROLE_INFO_LIST_REQ>());
    // Until the list has come, the window can't tell which titles are free, so none can be given.
    EXPECT_FALSE(Row(window, 0).btn_Assign->isEnabled());
    // Player 7 is the general and may give titles. Role 2 is free but locked for 5 more seconds,
    // and role 3 belongs to player 9 and is locked for an hour.
    Answer(answer::GS_ROLE_INFO_LIST_ACK{.RoleInfos = {Role(1, 7), Role(2, 0, 5), Role(3, 9, 3600)}});
    step();
    EXPECT_EQ(window.chief->lbl_UserName->text, "P7");
    // The last digit is left out of the comparison because it changes as the lock runs down.
    EXPECT_EQ(Row(window, 0).lbl_EmptyLock->text.substr(0, 7), "00:00:0");
    EXPECT_FALSE(Row(window, 0).btn_Assign->isEnabled());
    // 6 seconds outlast the lock of 5. The button has to come back by the clock, as no news
    // arrives.
    step(6);
    ASSERT_TRUE(Row(window, 0).btn_Assign->isEnabled()) << "without another opening";

    // Player 9 already bears the title of role 3 and is refused with a message. Player 8 has none,
    // so the choice goes on to the box that asks for consent.
    for (const auto& [user, refusal] : {std::pair(9, "CITY_USERTITLE_WANTED_ALREADY"), {8, ""}}) {
        Row(window, 0).btn_Assign->click();
        Answer(answer::GS_USER_FIND_NAME_NEW_ACK{.User = {{.UserID = user, .Name = "Ann"}}});
        step();
        tap(*Opened<GUI_UserSearchPopup>()->m_sheetSearchList->FindBlockGameObjectAt(0));
        if (*refusal) EXPECT_EQ(Toast(), refusal);
        // The message would lie over the button that the next round clicks.
        if (*refusal) WaitForToasts();
    }
    Press("UI_COMMON_CONFIRM_YES");
    const auto* const given = Asked<proto::GS_ROLE_ASSIGN_REQ>();
    // The request carries the player who was accepted in the second round, 8, and the kind of the
    // role, 2.
    EXPECT_EQ(std::pair(given->AssignUID(), given->AssignKIND()), std::pair(8ul, 2ul));
    Answer(answer::GS_ROLE_ASSIGN_ACK{.RoleInfo = Role(2, 8)});
    EXPECT_TRUE(Row(window, 0).btn_Discharge->active());

    window.pages.Tab(1)->click();
    Row(window, 1).btn_Discharge->click();
    // The lock of 3600 seconds has lost at least the 6 that were stepped above, so it shows 59
    // minutes. The seconds are left open, since the steps between add to them.
    EXPECT_TRUE(Box().starts_with("Locked 00:59:")) << Box();
}

TEST_F(Titles, AreTakenBackWithoutWaitingForTheAnswerAboutAnother) {
    Window::OpenFor(roma);
    const auto& window = *Opened<Window>();
    EXPECT_TRUE(Asked<proto::GS_ROLE_INFO_LIST_REQ>());
    Answer(answer::GS_ROLE_INFO_LIST_ACK{.RoleInfos = {Role(1, 7), Role(2, 8), Role(3, 9)}});
    // These roles have no lock, so they can be taken back at once.
    Row(window, 0).btn_Discharge->click();
    Press("UI_COMMON_CONFIRM_YES");
    // The first request stays unanswered on purpose: the second, for another role, has to go out
    // all the same.
    pass(1);
    window.pages.Tab(1)->click();
    Row(window, 1).btn_Discharge->click();
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_ROLE_DISCHARGE_REQ), 2);
}

TEST_F(Titles, AreProclaimedWithTheNameAsWritten) {
    setAssetsFolder(oldAssets);  // this folder has the templates of these toasts
    // The brackets would be read as markup in a label. The toast has to show them as part of the
    // name, in the form that AsWritten gives.
    const std::string name = "[b]Ann", seen = Util::AsWritten(name);
    const struct {
        int kind;
        std::string toast;
    } cases[] = {{1, ""}, {2, seen + " is BUILDER"}, {3, seen + ", a THIEF!"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.kind);
        answer::INFO_ROLE role = Role(c.kind, 8);
        // Role names the player after his number, so the name with brackets is put in afterwards.
        role.UserName = name;
        Answer(answer::GS_ROLE_ASSIGN_NFY{.RoleInfo = role});
        step();
        EXPECT_EQ(Toast(), c.toast);
        // Lets the toast go, so that the next case can't read this one again.
        WaitForToasts();
    }
}

// The world war

TEST_F(GuildCities, OfTheWorldWarStandByWhatCanBeDone) {
    // These cities have a table of their own, with kinds from 1001 on, apart from the four of the
    // fixture.
    LoadSample<COMMON_SIEGE_WORLDWAR_INFO>(R"(
        [TABLE]
        KIND  NameKey
        1001  BERN
        1002  OSLO
        1003  RIGA)");
    const ObjID bern{EnumCategory::City, 1001}, oslo{EnumCategory::City, 1002}, riga{EnumCategory::City, 1003};
    // BERN differs from the other two in the last argument, and this is what puts it at the end of
    // the list.
    Stand(bern, kOther, false);
    Stand(oslo, kOther, true);
    Stand(riga, kOther, true);
    const auto& popup = *Open<GUI_WorldCityPopup>();
    EXPECT_TRUE(Asked<proto::GS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_REQ>());
    // The answer tells of OSLO alone. RIGA is left out so that a row without such news is tried as
    // well.
    Answer(answer::GS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_ACK{
        .WordWarCityInfoList = {{.GameObjID = oslo, .GuildName = "Lions", .GuildNick = "L"}}});
    step();
    std::string shown;
    for (int row = 0; row < popup.sheet_WorldSiegeWar->ItemCount(); ++row) {
        const auto& block = *popup.sheet_WorldSiegeWar->GetSheetBlockHandler<GUI_WorldCityPopup::Block>(row);
        // Puts the order and the buttons into one text: an exclamation mark follows a city whose
        // rank button is shown.
        shown += block.lbl_CityName->text + (block.btn_Rank->active() ? "! " : " ");
    }
    // RIGA and OSLO stand before BERN, and the button appears just for OSLO, the one city in the
    // answer.
    EXPECT_EQ(shown, "RIGA OSLO! BERN ") << "of the first the server has told nothing";
}

}  // namespace
}  // namespace game
