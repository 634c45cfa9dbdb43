/*
 * Checks the menu bar on the right of the main screen: badges of its fixed slots, shortcuts to
 * events, wars and sales, tax notices, and the windows that a tap leads to. Tests put server
 * answers, tables or shop packages into the shared models, let time pass and read the bar, mostly
 * through the helpers of the RightMenuBar fixture. Tables, clock, payments and waiting jobs do not
 * belong to the bar, so some tests reset them at the end. The last test needs no bar and calls
 * Folded on plain lists.
 */
#include "app/StageManager.h"
#include "data/tables/CLIENT_MAIN_UI_MANAGE.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_ATTENDANCE_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_MISSION_USER_SCHEDULE_INFO.h"
#include "data/tables/COMMON_PASS_NEWBIE_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_SERVER_INFO.h"
#include "engine/Log.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/RewardJobs.h"
#include "model/Holdings.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildPlayer.h"
#include "model/player/AdHistoryContainer.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_MAIL.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_SEASON.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopFixture.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/main/GUI_MainRightMenuBar.h"

namespace game {
namespace {

using Bar = GUI_MainRightMenuBar;
using enum Bar::eCategory;

struct RightMenuBar : GameFixture {
    RightMenuBar() {
        // Just the guild slot has a requirement: building 1, the castle, at level 3. The test of
        // the badges uses this for a guild that comes too early.
        LoadSample<CLIENT_MAIN_UI_MANAGE>(R"(
            [TABLE]
            KIND       Requirements
            Mail       -
            Event      -
            Guild      (Building.1:3)
            Inventory  -
            Squad      -)");
        LoadSample<COMMON_ADVERTISE_INFO>("[TABLE]\nKIND\n1\n");
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
        // Counts the adverts as fresh, so that no test starts with a request for them.
        // AsksOnceADayForItsAdverts measures its 25 hours from here.
        User::AdHistoryContainer().SetLastRefreshTime(RealTimer::UtcNow());
        bar = Open<Bar>();
    }
    // Lets a frame pass first, so that what was just received is drawn. A hidden label gives "",
    // whatever old text it still holds.
    std::string Badge(Bar::eCategory slot) {
        step();
        const Label& label = *bar->GetShortCutSlot(slot).lblCount;
        return label.object().activeSelf() ? label.text : "";
    }
    // Taps a slot, and lists the texts and windows that follow.
    std::string Tap(Bar::eCategory slot) {
        const auto& button = bar->GetShortCutSlot(slot).btnAction;
        // A button that is not active lies in the folded group of events, which has to be opened
        // before the tap can reach it.
        if (!button->active()) bar->GetShortCutSlot(EventGroup).btnAction->click();
        button->click();
        // An open group of events folds before the window opens, and the wait covers that.
        pass(1);
        std::string text = Box() + Toast();
        // Names are collected before each display is closed. The bar is passed over, since the
        // next tap needs it.
        for (GUIDisplayBase* const display : scene->Displays()) {
            if (!display->IsOpened() || display == bar.get()) continue;
            text += display->classInfo().name;
            display->Close();  // brings the bar back if the window had replaced it
        }
        step();
        // The weekly popup may wait as a job instead of being open, so its name is added by hand.
        if (SubSequentJobManager::Waiting<SubSequentJob_Attendance>()) text += "GUI_EventWeekPopup";
        // Catches windows that came up after the others had been closed.
        for (const GUIDisplayBase* const window : scene->Displays())
            text += window->IsOpened() ? window->PrefabID() : "";
        scene->CloseAllWindowExceptMainScreenWindows();
        if (!bar || !bar->IsOpened()) bar = Open<Bar>();  // a full-screen window had replaced it
        return text;
    }
    static void Mark(EnumNewMark category, int kind, int id, bool removed = false) {
        game::Receive(answer::GS_USER_NEWMARK_UPDATE_NFY{
            .NewMark = {{.NewMarkID = ObjID(category, kind, id), .Value = removed ? 0 : 1, .RemoveFlag = removed}}});
    }
    // Kinds before _TOP_END_ stand in the upper sheet and the others in the one at the centre. The
    // result is null for a shortcut that is not there, which AnnouncesEventsAndWars relies on;
    // TapShortcut needs one that is shown.
    ShortcutBlock* Find(eDynamicSlotCategory kind) const {
        const auto& sheet =
            kind < eDynamicSlotCategory::_TOP_END_ ? bar->sheetDynamicSlot : bar->sheetDynamicSlotCenter;
        return sheet->GetSheetBlockHandler<ShortcutBlock>(
            sheet->FindItemIndexByData<Shortcut>([&](const Shortcut& each) { return each.kind == kind; }));
    }
    void TapShortcut(eDynamicSlotCategory kind) const { Find(kind)->object().get<UIButtonBase>()->click(); }
    Ref<Bar> bar;
};

// One bar and one player go through all the cases, and what earlier cases have told stays in
// force. The order therefore matters: the guild is joined before the castle is high enough, and
// the festival adds to the badge of the case before it.
TEST_F(RightMenuBar, CountsWhatWaitsAndLeadsThere) {
    struct Case {
        const char* name;
        std::function<void()> say;
        Bar::eCategory slot;
        const char* badge;
        const char* window;
    };
    const auto mails = [] {
        answer::GS_MAIL_NEWFLAGS_GET_ACK flags;
        // IDs and categories are parallel lists, so both grow together. With 120 mails the badge
        // has to stop at "99+".
        for (int mail = 1; mail <= 120; ++mail) flags.MailIDs.push_back(mail), flags.MailCategory.push_back(1);
        game::Receive(flags);
    };
    const auto items = [] {
        // Three marks make a badge of 2: item 5, which the player owns, and the equipment count,
        // but item 6 does not because he has none.
        game::Receive(
            answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 5, 1), .Count = 2}}});
        Mark(EnumNewMark::Item, 5, 1);
        Mark(EnumNewMark::Item, 6, 1);  // the player has none of this item any more
        Mark(EnumNewMark::CommanderEquipment, 1, 1);
    };
    const auto guild = [] {
        // The mark comes while the guild slot is still locked, so its badge stays empty until the
        // castle reaches level 3.
        JoinGuild(50, {Member(7, Rank::R1)});
        Mark(EnumNewMark::GuildAttend, 1, 1);
    };
    const auto event = [] {
        // Mission 1 ties the parts together: the schedule names it, its state is completed, and
        // the table below lists it for schedule 7. One reward to collect gives the badge "1".
        game::Receive(answer::GS_SCHEDULE_UPDATE_NFY{
            .Schedules = {{.ScheduleObjID = ObjID(EnumCategory::Schedule, 7, 1),
                           .State = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing),
                           .EndTime = 9'000'000'000,
                           .Missions = {1}}},
            .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 1),
                          .State = static_cast<std::int8_t>(EnumMissionState::MissionCompleted)}}});
    };
    const auto season = [] {
        const std::int64_t now = RealTimer::UtcNow().time_since_epoch() / 1s;
        game::Receive(answer::GS_SEASON_PASS_NFY{
            .SeasonPassInfo = answer::INFO_SEASON_PASS{.Season = 3, .BeginTime = now, .ActiveEndTime = now + 9'000}});
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .MissionSchedule = {{.GroupID = static_cast<int>(EnumEventCategory::Event_Season_PassEvent),
                                 .KIND = 1,
                                 .Serial = 1,
                                 .DataBaseID = 1,
                                 .EndTime = now + 9'000}}});
    };
    LoadSample<COMMON_ATTENDANCE_INFO>("[TABLE]\nKIND  Sequence  AttendanceKIND\n1     1         1");
    // Held by reference in `attendance`, so changing it and sending the castle again tells of a
    // new visit. 0 stands for no reward taken yet.
    std::int64_t lastAttended = 0;
    const auto attendance = [&] {
        // Attendance comes inside the description of the castle, so the whole building has to be
        // sent, with level and status.
        const answer::INFO_BUILDING_DESC_CASTLE castle{
            .Attendance = {{.KIND = 3, .AttendanceKIND = 1, .RewardTime = lastAttended, .Activated = true}}};
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Buildings = {
                {.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::HEAD_QUARTER, eBuildingKind::HEAD_QUARTER),
                 .LV = 3,
                 .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                 .Description = ToBytes(castle)}}});
    };
    // The season case runs before a castle has been built, and the start level here is 0. Both
    // purchase kinds of the season, 91 and 92, are put into the shop below.
    LoadSample<COMMON_PASS_SEASON_INFO>(R"(
        [CONST]
        SEASON_PASS_START_LEVEL   0
        SEASON_PASS_DISPLAY_DATE  0
        [SEASONINFO]
        SEASON  PurchaseKIND  PlusPurchaseKIND  ResourceKIND
        3       91            92                13001)");
    for (const int kind : {91, 92}) PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = kind}});
    LoadSample<COMMON_BUILDING_INFO>("[DEFAULT]\nKIND\n1");
    // Ten points reach the first reward and not the second. Together with the mark for attendance
    // this makes the guild's badge 2.
    LoadSample<COMMON_GUILD_FESTIVAL_INFO>("[USER_REWARD]\nKIND  Point\n1     10\n2     20");
    LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND  ShowCommanderLevel\n1     1");
    User::UserBaseData().UserLevel = 1;
    LoadSample<COMMON_MISSION_USER_SCHEDULE_INFO>("[TABLE]\nKIND  Missions\n7     (Mission.1)");
    LoadSample<CLIENT_MISSION_SPECIAL_EVENT>("[USERSCHEDULE_EVENT]\nKIND  UI_Type\n7     2");
    // The last entry is a window or a text, because some taps just tell the player why nothing
    // opens. Cases with an empty `say` rest on what the tables and the cases before have set up.
    const Case cases[] = {
        {"no event", [] {}, SpecialEvent, "", "E_SPECIAL_EVENT_NONE"},
        {"an event's reward", event, SpecialEvent, "1", "GUI_EventWindow"},
        {"a new season", season, SeasonPass, "N", "GUI_SeasonPassWindow"},
        {"challenges", [] {}, ChallengeEvent, "", "GUI_MissionEventWindow"},
        {"no gift for today", [] {}, Weekly, "", "E_ATTENDANCE_NONE"},
        {"a chronicle", [] {}, Chronicle, "", "GUI_ChronicleWindow"},
        {"mails", mails, Mail, "99+", "GUI_MailBoxWindow"},
        {"things that he still has", items, Inventory, "2", "GUI_InventoryWindow"},
        {"heroes that he hasn't", [] { Mark(EnumNewMark::Hero, 1, 1); }, HeroGroup, "1", "BASE_UI_BAR_DETAIL_DESC_07"},
        {"no guild", [] {}, Guild, "", "GUI_GuildJoinNoticePopup"},
        {"a guild, too early", guild, Guild, "", "GUI_GuildWindow"},
        {"a guild", [] { Build(eBuildingKind::HEAD_QUARTER, 3); }, Guild, "1", "GUI_GuildWindow"},
        {"a festival's reward", [] { game::Give(EnumResourcePoint::GuildFestivalPoint, 10); }, Guild, "2",
         "GUI_GuildWindow"},
        {"a day's reward", attendance, Weekly, "1", "GUI_EventWeekPopup"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.say();
        EXPECT_EQ(Badge(c.slot), c.badge);
        const std::string told = Tap(c.slot);
        // The window may still be open, or Tap has closed it and noted its name; both count.
        EXPECT_TRUE(scene->IsDisplayOpened(c.window) || told.find(c.window) != told.npos) << told;
        MessageBox::RemoveAll();
        scene->CloseDisplay(c.window);  // a full-screen window replaces the bar
        bar = Open<Bar>();
    }
    // Says that today's gift was taken just now. The badge has to vanish, and come back when the
    // clock has moved on by a day.
    lastAttended = RealTimer::UtcNow().time_since_epoch() / 1s;
    attendance();
    pass(1.1);
    EXPECT_EQ(Badge(Weekly), "") << "taken";
    RealTimer::Instance().Set(RealTimer::UtcNow() + 24h);
    pass(1.1);
    EXPECT_EQ(Badge(Weekly), "1") << "the next day";
    // The weekly popup was queued as a job, and would otherwise wait on into the next test.
    SubSequentJobManager::Reset();
}

// The mark for attendance is not withdrawn here, so the badge has to vanish because the guild is
// gone.
TEST_F(RightMenuBar, ForgetsAGuildThatThePlayerHasLeft) {
    Build(eBuildingKind::HEAD_QUARTER, 3);
    JoinGuild(50, {Member(7, Rank::R1)});
    Mark(EnumNewMark::GuildAttend, 1, 1);
    step();
    EXPECT_EQ(Badge(Guild), "1");
    game::Receive(answer::GS_GUILD_QUIT_ACK());
    step();
    EXPECT_EQ(Badge(Guild), "");
}

using RightMenuBarOfAShop = ShopFixture;

TEST_F(RightMenuBarOfAShop, LeadsToNoticesOnceThereAreSome) {
    // The scripted answer of the web service; the button stays hidden until a banner has arrived.
    answers["EventBannerInfo"] = R"({"ResultCode": 0, "UserEventBannerInfos": [{"BannerID": 1, "BannerType": 3}]})";
    RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    const Ref<Bar> bar = Open<Bar>();
    const auto& button = bar->GetShortCutSlot(EventNotice).btnAction;
    // The button lies in the group of events and cannot become active while that is folded.
    bar->GetShortCutSlot(EventGroup).btnAction->click();
    ASSERT_TRUE(Until([&] { return button->active(); }));
    button->click();
    // The tap queues the notice as a job, so the test looks for the job and not for a window.
    EXPECT_TRUE(Until([] { return SubSequentJobManager::Waiting<SubSequentJob_EventNotice>() != nullptr; }));
    SubSequentJobManager::Reset();
}

TEST_F(RightMenuBar, FoldsTheEventsBeforeAnythingElseOpens) {
    Tap(EventGroup);
    EXPECT_TRUE(bar->EventButtonGroup->active());
    int opened = 0;
    // The callback has to wait until the group has folded: none at first, one after a second. With
    // nothing to fold, the second CloseMenu calls back before it returns.
    Bar::CloseMenu([&] { ++opened; });
    EXPECT_EQ(opened, 0);
    pass(1);
    EXPECT_EQ(opened, 1);
    EXPECT_FALSE(bar->EventButtonGroup->active());
    Bar::CloseMenu([&] { ++opened; });
    EXPECT_EQ(opened, 2) << "at once";
    Tap(EventGroup);
    // The same rule for a tap on another slot: the mailbox opens, and the group is folded by then.
    EXPECT_NE(Tap(Mail).find("GUI_MailBoxWindow"), std::string::npos);
    EXPECT_FALSE(bar->EventButtonGroup->active());
}

TEST_F(RightMenuBar, AsksOnceADayForItsAdverts) {
    // 25 hours after the refresh that the fixture has noted, the adverts are more than a day old.
    RealTimer::Instance().Set(RealTimer::UtcNow() + 25h);
    pass(5);
    EXPECT_TRUE(Asked<proto::GS_ADVERTISE_REFRESH_REQ>());
    // Five seconds have passed, so a bar that asked again in each frame would fail here.
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(RightMenuBar, ShowsOneTaxAfterTheOtherUntilItCloses) {
    const auto gain = [](std::map<EnumResourcePoint, std::int64_t> tax) {
        GameEventHandler::Instance().InvokeDispatchedEvent(UI_SHOW_GUILD_TAX_GAIN_EFFECT{.dicTax = std::move(tax)});
    };
    // Food shows first although iron is given first, because the map sorts by resource. 3,000 is
    // shortened to "3K", which makes "+5+3K".
    gain({{EnumResourcePoint::Iron, 3000}, {EnumResourcePoint::Food, 5}});
    gain({{EnumResourcePoint::Oil, 7}});
    gain({});
    // Reads active entries alone, since the list may hold hidden ones with old texts.
    const auto shown = [&] {
        std::string texts;
        for (std::size_t i = 0; i < bar->m_listGuildTaxNoticeUI.size(); ++i) {
            if (bar->m_listGuildTaxNoticeUI.objectAt(i).active()) texts += bar->m_listGuildTaxNoticeUI[i].lblText->text;
        }
        return texts;
    };
    EXPECT_EQ(shown(), "+5+3K");
    // The second gain takes its turn when the first is over, in place of being added to it.
    pass(4.9);
    EXPECT_EQ(shown(), "+7");
    // Closing the bar ends the notice that is showing, and a new bar must not take it up again,
    // neither at once nor later.
    bar->Close();
    bar = Open<Bar>();
    EXPECT_EQ(shown(), "");
    pass(5);
    EXPECT_EQ(shown(), "");
}

// Each script starts something that takes time, and the bar is closed in the middle of it. The
// count of running routines must then fall back to what it was without a bar.
TEST_F(RightMenuBar, ClosedAtAnyMomentLeavesNothingRunning) {
    // Mission 9 is the one that the last script completes to bring up the invitation.
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        GUILD_ICON_CHANGE_CONDITION       9
        GUILD_FIRST_JOIN_NOTICE_PLAYTIME  3)");
    const std::pair<const char*, std::function<void()>> scripts[] = {
        {"a mail arrives",
         [] { game::Receive(answer::GS_MAIL_INFO_NFY{.Mail = {{.MailID = 1, .EndTime = 9'000'000'000}}}); }},
        {"taxes",
         [] {
             GameEventHandler::Instance().InvokeDispatchedEvent(
                 UI_SHOW_GUILD_TAX_GAIN_EFFECT{.dicTax = {{EnumResourcePoint::Iron, 3}}});
         }},
        {"the events fold", [this] { Tap(EventGroup), Bar::CloseMenu({}); }},
        {"an invitation to a guild",
         [] {
             game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
                 .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 9),
                               .State = static_cast<std::int8_t>(EnumMissionState::MissionCompleted)}}});
             pass(1.2);
         }},
    };
    for (const auto& [name, begin] : scripts) {
        SCOPED_TRACE(name);
        // The count without a bar is taken first, after a second in which the routines of the old
        // one can end.
        bar->Close();
        pass(1);
        const std::size_t before = running().routines;
        bar = Open<Bar>();
        step();
        const std::size_t open = running().routines;
        begin();
        // Makes sure that the script has started something; otherwise the check after closing
        // would prove nothing.
        EXPECT_GT(running().routines, open);
        bar->Close();
        pass(1);
        // Not more than before, instead of equal, since unrelated routines may end in the
        // meantime.
        EXPECT_LE(running().routines, before);
    }
    EXPECT_FALSE(bar->m_GuildJoinNotice->activeSelf());
}

TEST_F(RightMenuBar, ShowsWhatIsOnSaleOnceTheCastleIsHighEnough) {
    // From castle level 2 there are the advert and the main shop, from level 3 also the one-dollar
    // and the limited shop. With four places in the column, four shortcuts are already too many,
    // as the button that unfolds them takes one.
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        CONST_CUT_UI_SHOW          4
        SHOP_SHOP_ICON_ON          2
        SHOP_DOLLAR_SHOP_ICON_ON   3
        SHOP_LIMITED_SHOP_ICON_ON  3)");
    auto& payment = PaymentManager::Instance();
    PaymentManager::SetReadyStore(true);
    // The extra 900 milliseconds keep the clocks at a full "01:30:00" while the first frames pass.
    const DateTime soon = RealTimer::UtcNow() + 90min + 900ms;
    // Puts one package on sale in the given group. The event ends at `soon`, but the flash sale an
    // hour later, which is why flash sales show "02:30:00" and the others "01:30:00".
    const auto sell = [&](int kind, int group) {
        ExEventPackageInfo event;
        event.EndTime = soon;
        event.PurchaseEventInfo.emplace_back();
        const ServerShopPackageInfoEx row{.CASHPACK_KIND = kind, .SUB_GROUP_CODES = {{group, 0}}};
        const UserFlashSaleInfoGet sale{.EndTime_UTC = soon + 1h};
        PaymentManager::PackageShop().Add({.row = row, .event = &event, .flashSale = &sale});
    };
    sell(1, SubGroupCode::ONE_DALLAR_SHOP);
    sell(2, SubGroupCode::FLASH_SALE_ALL);
    sell(3, SubGroupCode::LIMIT_SHOP);
    // Belongs to package 3 by its kind. Nine pieces are for sale on the whole server, and the test
    // sells them out further down.
    payment.LimitProductInfos = {
        {.PackageKind = 3, .UserLimitPurchaseCount = 1, .ServerLimitPurchaseCount = 9, .EndTime_UTC = soon}};
    // Writes each shortcut as the number of its kind, its title and its time, without anything
    // between them: "902:30:00 " is kind 9, the flash sales, with 02:30:00 left. It redraws first,
    // because the test changes the payment data directly.
    const auto shown = [&] {
        bar->Redraw();
        step();
        std::string texts;
        for (const Shortcut* each : bar->sheetDynamicSlot->GetAllItemDatas<Shortcut>()) {
            texts += std::to_string(static_cast<int>(each->kind)) + each->title + each->time + " ";
        }
        return texts;
    };
    using Kind = eDynamicSlotCategory;
    EXPECT_EQ(shown(), "902:30:00 ") << "flash sales alone";
    Build(eBuildingKind::HEAD_QUARTER, 2);
    EXPECT_EQ(shown(), "2SHOP_AD_BUTTON_TITLE 3UI_MAINPAGE_STORE 902:30:00 ");
    Build(eBuildingKind::HEAD_QUARTER, 3);
    // Five shortcuts are due now: 2, 3, 4, 9 and 10. Three keep their places and the fourth goes
    // to kind 11, the button that unfolds the rest.
    EXPECT_EQ(shown(), "2SHOP_AD_BUTTON_TITLE 3UI_MAINPAGE_STORE 401:30:00 11 ");
    TapShortcut(Kind::Cut);
    // Unfolded, all five are there, and the button stays at the end to fold them again.
    EXPECT_EQ(shown(), "2SHOP_AD_BUTTON_TITLE 3UI_MAINPAGE_STORE 401:30:00 902:30:00 1001:30:00 11 ");
    // Nine sold of nine: the limited shop goes, though its time is not yet up.
    payment.LimitProductInfos[0].ServerNowCount = 9;
    EXPECT_EQ(shown(), "2SHOP_AD_BUTTON_TITLE 3UI_MAINPAGE_STORE 401:30:00 902:30:00 11 ") << "sold out";
    TapShortcut(Kind::FlashSale);
    // Tapped twice on purpose: the second tap must not queue the same job again.
    TapShortcut(Kind::FlashSale);
    EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_ShopFlashSale>().size(), 1u);
    payment.LimitProductInfos[0].ServerNowCount = 0;
    // Called for its redraw alone, which brings the limited shop back so that it can be tapped.
    shown();
    TapShortcut(Kind::LimitedShop);
    EXPECT_TRUE(SubSequentJobManager::Waiting<SubSequentJob_LimitedShop>());
    sell(4, SubGroupCode::PERIOD_EVENT_SHOP);
    // Kind 5, the weekly shop, has to wait while the one-dollar shop is shown. The space before
    // the 5 makes sure that it begins a shortcut and is not a digit of a time.
    EXPECT_EQ(shown().find(" 5"), std::string::npos) << "the one-dollar shop stands there";
    // Taps a shortcut, notes whether the window came, and closes it so that the bar is back for
    // the next tap.
    const auto leads = [&](Kind kind, const char* window) {
        TapShortcut(kind);
        const bool isThere = LedTo(window);
        scene->CloseDisplay(window);  // a full-screen window replaces the bar
        step();
        return isThere;
    };
    EXPECT_TRUE(leads(Kind::Advertise, "GUI_AdvertisementDlgPopup"));
    EXPECT_TRUE(leads(Kind::MainShop, "GUI_ShopWindow"));
    EXPECT_TRUE(leads(Kind::OneDallarShop, "GUI_S1Shop"));
    PaymentManager::PackageShop().SubGroupClear(SubGroupCode::ONE_DALLAR_SHOP);
    EXPECT_NE(shown().find(" 501:30:00 "), std::string::npos);
    EXPECT_TRUE(leads(Kind::Weekly, "GUI_WeeklyShop"));
    sell(5, SubGroupCode::FLASH_SALE_KPI);
    // A new flash sale is announced by itself at the first redraw and not again at the second. The
    // reset in each round leaves just the jobs of that round to count.
    for (const std::size_t announced : {1, 0}) {
        SubSequentJobManager::Reset();
        shown();
        EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_ShopFlashSale>().size(), announced);
    }
    bar->Close();
    pass(2);
    bar = Open<Bar>();
    shown();
    // The player has unfolded the shortcuts before, and a new bar must remember that and show no
    // "N".
    EXPECT_EQ(Find(Kind::Cut)->lblCount->text, "") << "he knows what is there";
    SubSequentJobManager::Reset();
    // The packages on sale are shared, and would show up in the bars of later tests.
    PaymentManager::Reset();
}

// What the server says, what the shortcut shows then, and where it leads.
TEST_F(RightMenuBar, AnnouncesEventsAndWars) {
    using enum eDynamicSlotCategory;
    LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND\n1");
    // The three events share one mission but differ in group. Kinds 7 and 8 also have rows in the
    // tables of special events below, while 9 has its own pass with tiers.
    LoadSample<COMMON_MISSION_USER_SCHEDULE_INFO>(R"(
        [TABLE]
        KIND  GroupID  Missions
        7     1000     (Mission.1)
        8     4000     (Mission.1)
        9     2000     (Mission.1)
        [GROUP]
        GroupID
        1000
        4000)");
    LoadSample<CLIENT_MISSION_SPECIAL_EVENT>(R"(
        [NEWPOPUP_EVENT]
        KIND
        7
        [EXPLORE_BATTLE_EVENT]
        KIND
        8)");
    LoadSample<CLIENT_MAIN_UI_MANAGE>(R"(
        [TABLE]
        KIND                 Requirements
        Event_NewPlayer      -
        Event_ExploreBattle  -
        Event_NewbiePass     -)");
    LoadSample<COMMON_PASS_NEWBIE_INFO>(R"(
        [TABLE]
        KIND  Tier  NeedPoint  Reward
        9     1     0          (Item.1:1)
        9     2     20         (Item.1:1)
        [EVENTINFO]
        EventKIND  ResourceKIND
        9          1)");
    Build(eBuildingKind::HEAD_QUARTER, 1);
    JoinGuild(50, {Member(7, Rank::R1)});
    // Noon of a fixed day, so that no case runs into midnight. In seconds like the times of the
    // answers; the clock takes milliseconds.
    constexpr std::int64_t now = 20'000 * 86'400 + 43'200;  // at noon
    RealTimer::Instance().Set(now * 1000);
    // The event ends in an hour. Once 1.5 seconds have passed the clock shows 59 minutes and some
    // 50 seconds, so the cases compare just "59:5".
    const auto schedule = [&](int kind, int group) {
        game::Receive(answer::GS_SCHEDULE_UPDATE_NFY{
            .Schedules = {{.ScheduleObjID = ObjID(EnumCategory::Schedule, kind, 1),
                           .State = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing),
                           .EndTime = now + 3600,
                           .GroupID = static_cast<std::uint64_t>(group),
                           .Missions = {1}}},
            .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 1),
                          .State = static_cast<std::int8_t>(EnumMissionState::MissionCompleted)}}});
    };
    // The event and both spans of the season surround `now`, so defense and raid differ by nothing
    // but the kind inside the event ID.
    const auto invaders = [&](EnumGuildInvaderEventKind kind) {
        game::Receive(answer::GS_GUILD_INVADER_EVENT_NFY{
            .InvaderEvent = answer::INFO_GUILD_INVADER_EVENT{
                .EventID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Guild, kind)),
                .BeginTime = now - 500,
                .EndTime = now + 500,
                .SeasonActiveStartUTC = now - 900,
                .SeasonActiveEndUTC = now + 900,
                .SeasonUnActiveStartUTC = now - 900,
                .SeasonUnActiveEndUTC = now + 900}});
    };
    // Puts a city into the field with its siege already running; a city's shortcut starts from
    // this.
    const auto besiege = [](int kind) {
        const auto city =
            ToBytes(answer::INFO_GAMEOBJECT{.GameObjID = ObjID(EnumCategory::City, kind),
                                            .Description = answer::INFO_GAMEOBJECT_DESC_CITY{
                                                .ScheduleStatus = static_cast<int>(EnumSiegeWarStatus::Run)}});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(city));
    };
    struct Case {
        eDynamicSlotCategory kind;
        std::function<void()> told;
        const char* shown;  // title, description, count and time
        const char* window;
    };
    const Case cases[] = {
        {NewPlayerEvent, [&] { schedule(7, 1000); }, "||1|59:5", "GUI_EventNewPopup"},
        {ExploreBattle, [&] { schedule(8, 4000); }, "COMMON_UI_NEWBIE_ICON_2||1|", "GUI_ExploreBattleEventPopup"},
        {NewbiePass, [&] { schedule(9, 2000); }, "||1|59:5", "GUI_NewbiePassPopup"},
        {CityOccupation,
         [&] {
             // The siege alone does not name an owner. The relay that follows tells that a guild
             // has seized city 3, and the description speaks of it.
             besiege(3);
             game::Receive(answer::GS_FIELD_CITY_SIEGEWAR_RELAY_NFY{
                 .RelayInfos = {{.SequenceID = 6,
                                 .CityID = ObjID(EnumCategory::City, 3),
                                 .Status = static_cast<int>(EnumSiegeWarRelay::Seize),
                                 .SeizeGuildName = "Lions"}}});
         },
         "COMMON_UI_OCCUPATION_NOTICE |COMMON_OCCUPATION_OWN_GUILD||", "GUI_CitySeizeSituationPopup"},
        {InvaderDefense, [&] { invaders(EnumGuildInvaderEventKind::Defense); }, "|GUILD_INVADER_EVENT_ROUND||",
         "GUI_GuildInvaderDefenseWindow"},
        {InvaderRaid, [&] { invaders(EnumGuildInvaderEventKind::Raid); }, "|GUILD_INVADER_EVENT_ROUND||",
         "GUI_GuildRaidInfoPopup"},
        {ServerInvasion,
         [&] {
             game::Receive(answer::GS_SERVER_INVASION_INFO_NFY{
                 .ServerInvasionInfo = answer::INFO_SERVER_INVASION{
                     .Status = static_cast<std::uint8_t>(EnumServerMatchStatus::Processing),
                     .InvasionInfo = answer::INFO_SERVER_INVASION_MATCH{.HomeServerID = 1, .AwayServerID = 2},
                     .SeasonInfo = answer::INFO_SERVER_INVASION_SEASON{
                         .CurRound = 3, .Status = static_cast<int>(EnumServerInvasionStatus::Run)}}});
         },
         "|COMMON_SERVER_INVASION_INVADING||00:00", "GUI_ServerInvasionPopup"},
        {WorldCity,
         [&] {
             // Turns the current server into one of the world war. The ID stays the same and is
             // set again after the table has been loaded. This case stands last, since the change
             // would hold for those after it.
             LoadSample<COMMON_SERVER_INFO>("[TABLE]\nServerID  ServerType\n" +
                                            std::to_string(RuntimeData::CurrServerID()) + "  WorldWar");
             RuntimeData::SetCurrServerID(RuntimeData::CurrServerID());
             besiege(1001);
         },
         "|||", "GUI_WorldCityPopup"},
    };
    // The cases are told while the player is on the field, where the cities and sieges are.
    StageManager::ChangeStage(StageType::StageField);
    pass(1);
    for (const Case& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.kind));
        // Proves that the shortcut comes from what is told next and not from an earlier case.
        EXPECT_FALSE(Find(c.kind));
        c.told();
        pass(1.5);
        ShortcutBlock* const block = Find(c.kind);
        ASSERT_TRUE(block);
        const std::string shown = block->lblTitle->text + "|" + block->lblDescription->text + "|" +
                                  block->lblCount->text + "|" + block->lblTime->text;
        // Compares the beginning alone, because the last digit of a running time depends on the
        // moment.
        EXPECT_TRUE(shown.starts_with(c.shown)) << shown;
        if (block->btnIcon->active()) {  // the shortcut of a city has a panel
            // The button that leads on lies in the panel, so the panel is opened first if it is
            // closed.
            if (!block->goInfo->active()) block->btnIcon->click();
            block->btnInfo->click();
        } else {
            TapShortcut(c.kind);
        }
        EXPECT_TRUE(LedTo(c.window));
        scene->CloseAllWindowExceptMainScreenWindows();
    }
}

// All shortcuts are shown only if there are fewer of them than places. Otherwise the first ones
// stay and the button takes the last place: 5 for 4 places gives 3 and the button, and unfolded 5
// and the button make 6.
TEST(Shortcuts, FoldWhenThereIsNoRoomForAll) {
    struct Case {
        const char* name;
        // 0 places means that no table sets a limit, so nothing is folded.
        int count, places;
        // `seen` tells that the player has unfolded them before. The button then says "N" only if
        // a hidden shortcut has a badge.
        bool unfolded, seen;
        const char* badge;  // badge of the last shortcut
        std::size_t shown;
        const char* cut;  // badge of the button that unfolds the others; "-": no such button
    };
    const Case cases[] = {
        {"room for all", 3, 4, false, false, "", 3, "-"},
        {"one too many", 4, 4, false, false, "", 4, "N"},
        {"folded again", 5, 4, false, true, "", 4, ""},
        {"one of the hidden has something", 5, 4, false, true, "2", 4, "N"},
        {"unfolded", 5, 4, true, true, "2", 6, ""},
        {"without a table", 5, 0, false, false, "", 5, "-"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The kind is the same for all and is not Cut, so a Cut in the result must be the button
        // that was added.
        std::vector<Shortcut> all(static_cast<std::size_t>(c.count), Shortcut{.kind = eDynamicSlotCategory::MainShop});
        // The last one is the first to be hidden, so its badge tests what the button says about
        // hidden shortcuts.
        all.back().badge = c.badge;
        const auto shown = Folded(all, c.places, c.unfolded, c.seen);
        EXPECT_EQ(shown.size(), c.shown);
        EXPECT_EQ(shown.back().kind == eDynamicSlotCategory::Cut ? shown.back().badge : "-", c.cut);
    }
}

}  // namespace
}  // namespace game
