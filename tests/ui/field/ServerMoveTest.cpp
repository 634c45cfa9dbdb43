/*
 * Takes the player from the globe to another server: a server's plate asks for a verdict,
 * GUI_ServerInfoPopup shows it, GUI_ServerRequirementsInfoPopup lists what still holds him back,
 * and a confirmed click sends the final request. The server judges whether he may go, while the
 * client watches five things of its own: guild, mail, squads abroad, attacks and the chronicle.
 * The fixture has a switch for each of them. They change the player's shared state, so a test has
 * to undo one before it expects the way to be free.
 */
#include "core/SceneChangeManager.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_CHRONICLE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "data/tables/COMMON_WORLD_MISSION_INFO.h"
#include "model/loading/ContentSteps.h"
#include "model/mail/MailContainer.h"
#include "model/troops/SquadContainer.h"
#include "net/Error.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_CHRONICLE.h"
#include "net/answer/GS_MAIL.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_TRANS.h"
#include "net/answer/INFO_BASE.h"
#include "net/proto/GS_TRANS.h"
#include "net/proto/INFO_BASE.h"
#include "tools/TableWriter.h"
#include "ui/field/FieldPlayer.h"
#include "ui/field/GUI_ServerInfoPopup.h"
#include "ui/field/GUI_ServerRequirementsInfoPopup.h"
#include "ui/hud/GUI_HUDServerInfo_1.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/WorldGUIManager.h"
#include "world/earth/EarthMap.h"

namespace game {
namespace {

using Error = proto::Error;

struct ServerMove : FieldPlayer {
    ServerMove() {
        setAssetsFolder(oldAssets);
        // Group 2 of the guide lists the five conditions in the order in which the tests count the
        // popup's rows, from GUILD in row 0 to CHRONICLE in row 4. Item kind 5 is what the move
        // costs.
        LoadSample<COMMON_TRANS_INFO>(R"(
            [CONST]
            SERVER_AGE_MAX        100
            SERVER_CHANGE_ITEM_KIND 5
            LIMITED_ROT_RANGE     60
            MAX_ROT_SPEED         9
            NORMAL_SERVER_COUNT   10
            [TABLE]
            KIND  AgeMin  AgeMax  BattlePower  UserLevel
            1     0       9       1000         10
            2     10      100     2000         20
            [GUIDE_INFO]
            Group  KIND  TextKey
            1      1     RULE
            2      1     GUILD
            2      2     MAIL
            2      3     SQUAD
            2      4     COMBAT
            2      5     CHRONICLE
            3      1     WARNING
        )");
        // The player lives on server 1, so that one can't be a target. Only server 2 has a top
        // guild, by which a test can find its plate.
        LocalData::ServerID = 1;
        answer::GS_SERVER_LIST_ACK servers;
        for (int id = 1; id <= 3; ++id) {
            servers.ServerInfos.push_back(
                {.ServerID = id, .Birthday = 1, .TopGuildName = id == 2 ? "ORC" : "", .Visible = 1});
        }
        Answer(servers);
    }
    // The table is a singleton and would otherwise keep these rows for the tests that follow.
    ~ServerMove() override { COMMON_TRANS_INFO::Instance().Free(); }

    // Each function puts one thing in the way of the move, or takes it away.
    static void InGuild(bool isIt) { User::Instance().GuildID = isIt ? Guild(50) : ObjID(); }
    static void HaveMail(bool isIt) {
        isIt ? User::MailContainer().AddMailNewFlag(1, EnumMailCategory::Alarm)
             : User::MailContainer().RemoveMailNewFlag(1);
    }
    // The same squad is reported with another host. It is away while that is somebody else's base,
    // and home again when it is his own.
    static void HelpSomebody(bool isIt) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Squads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, 5),
                        .HostID = isIt ? ObjID(EnumCategory::IsleUser, 0, 8) : User::Instance().IsleObjID}}});
    }
    // Clearing comes first in both cases, so calling it twice with true leaves one attack and
    // calling it with false leaves none. It also removes marches that a test has added itself.
    static void BeAttacked(bool isIt) {
        Field::FieldTaskContainer().Clear();
        if (isIt) March({.owner = 8, .from = ObjID(EnumCategory::IsleUser, 0, 8), .to = User::Instance().IsleObjID});
    }
    // A mission that is completed is in the way, because its reward is waiting; one that is still
    // processing isn't.
    static void HaveWonAChronicle(bool isIt) {
        constexpr int kProcessing = 2, kCompleted = 3;
        Receive(answer::GS_CHRONICLE_WORLDMISSION_ACK{
            .WorldMission = {{.WorldMissionID = ObjID(EnumCategory::WorldMission, 1, 1),
                              .State = isIt ? kCompleted : kProcessing}}});
    }
};

TEST_F(ServerMove, IsJudgedByTheServer) {
    // TransCoolTime is in seconds, so the milliseconds are divided by 1000.
    const std::int64_t now = ToUnixMS(RealTimer::UtcNow()) / 1000;
    const struct {
        std::uint64_t server;
        Error verdict;
        std::int64_t coolTime;
        const char* message;
        bool mayMove = false;
        const char* limit = "";
    } cases[] = {
        {1, Error::E_SUCCCEED, 0, "COMMON_UI_POPUP_SERVER_MOVE_CURRENT"},
        {2, Error::E_SUCCCEED, 0, "COMMON_UI_POPUP_SERVER_MOVE_PASS", true},
        {2, Error::E_TRANS_SERVER_FAIL_COOLTIME, now + 99, "COMMON_UI_POPUP_SERVER_MOVE_STAND_TIME"},
        {2, Error::E_TRANS_SERVER_FAIL_COOLTIME, now - 9, "COMMON_UI_POPUP_SERVER_MOVE_FAIL"},
        {2, Error::E_TRANS_SERVER_FAIL_BATTLEPOWER, 0, "COMMON_UI_POPUP_SERVER_MOVE_FAIL", false,
         "COMMON_UI_POPUP_SERVER_MOVE_BATTLEPOWER"},
        {2, Error::E_TRANS_SERVER_FAIL_TARGET_CHRONICLE, 0, "COMMON_UI_POPUP_SERVER_TRANS_NOTICE_02"},
        {2, Error::E_TRANS_SERVER_FAIL_SERVER_IN_TOURNAMENT, 0, "COMMON_UI_POPUP_SERVER_MOVE_FAIL_SERVER_INVASION"},
        {2, Error::E_SERVER_LOGIC, 0, "COMMON_UI_POPUP_SERVER_MOVE_FAIL"},
    };
    // The cool time is set before the popup opens, because the verdict alone doesn't decide the
    // text. With now + 99 he is told to wait, but with now - 9 the same verdict gives the general
    // failure, since there is nothing left to wait for. Server 1 gets its own text even with a
    // good verdict. A limit label that is hidden counts as an empty text.
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.verdict));
        User::UserBaseData().TransCoolTime = c.coolTime;
        const auto& popup = *Open<GUI_ServerInfoPopup>({.serverID = c.server, .verdict = c.verdict});
        EXPECT_EQ(popup.lbl_ServerMessage->text, c.message);
        EXPECT_EQ(popup.btn_Move->isEnabled(), c.mayMove);
        EXPECT_EQ(popup.lbl_MaxLimitBattlePower->active() ? popup.lbl_MaxLimitBattlePower->text : "", c.limit);
    }
    // Five seconds remain and seven pass, so the wait ends while the popup is open and its text
    // has to change without being opened again.
    User::UserBaseData().TransCoolTime = now + 5;
    const auto& popup = *Open<GUI_ServerInfoPopup>({.serverID = 2, .verdict = Error::E_TRANS_SERVER_FAIL_COOLTIME});
    pass(7);
    EXPECT_EQ(popup.lbl_ServerMessage->text, "COMMON_UI_POPUP_SERVER_MOVE_FAIL") << "no clock stands still on it";
}

TEST_F(ServerMove, TellsWarServersApart) {
    EarthMap::Open();
    step();
    // Any plate's place will do for both servers, since the type and the number are passed in
    // separately.
    ServerPlate* const place = EarthMap::Current()->object().getAll<ServerPlate>().front();
    for (const auto& [server, name] : {std::pair(2, "#[임시]2전쟁서버"), {9, "COMMON_BATTLE_SERVER_NAME"}}) {
        const auto& plate = *GUIScene::WorldGUIManager()->OpenHUD<GUI_HUDServerInfo_1>(
            place, {.eServerType = EnumGameServerType::WorldWar, .nServerID = static_cast<std::uint64_t>(server)});
        EXPECT_EQ(plate.m_WarServer->m_lblName->text, name);
    }
}

TEST_F(ServerMove, LeadsToWhatIsInTheWayAndBack) {
    EarthMap::Open();
    step();
    // The displays are searched by what they show: "[ORC]" is on the plate of server 2 alone.
    for (GUIDisplayBase* const window : scene->Displays()) {
        const auto* const plate = dynamic_cast<GUI_HUDServerInfo_1*>(window);
        if (plate && plate->m_NormalServer->m_lblTopGuildInfo->text == "[ORC]")
            plate->m_NormalServer->m_btnServer->click();
    }
    // The request goes out only after the globe has turned to the server, so asking for it right
    // after the click would be too early.
    pass(2);  // while the globe turns
    EXPECT_EQ(Asked<proto::GS_TRANS_SERVER_VERIFY_REQ>()->TargerServID(), 2);
    // The three parts of Desc add up to the price: 1 + 2 + 3 = 6. With the 4 items received below,
    // the popup shows 4 / 6.
    Answer(answer::GS_TRANS_SERVER_VERIFY_ACK{.Desc = R"({"Base":1,"BattlePower":2,"Ranking":3})", .TargerServID = 2});
    step();
    User::MailContainer().AddMailNewFlag(1, EnumMailCategory::Alarm);
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 5, 91), .Count = 4}}});
    Opened<GUI_ServerInfoPopup>()->btn_Move->click();
    auto popup = Opened<GUI_ServerRequirementsInfoPopup>();
    step();
    EXPECT_EQ(popup->lbl_ItemCondition->text, "[D7433E]4[ffffff] / 6");
    // The mail is what disables the button, not the two items he lacks: further down it is enabled
    // with the same 4 of 6.
    EXPECT_FALSE(popup->btn_Move->isEnabled());
    // Row 0 is the guild, which is no obstacle here, so the tap is taken but leads nowhere. Row 1
    // is the unread mail and leads to the mailbox, which closes both the popup and the globe.
    EXPECT_TRUE(tap(*popup->sheet_Condition->FindBlockGameObjectAt(0)));
    EXPECT_TRUE(popup->IsOpened()) << "he has no guild, so there is nothing to do";
    EXPECT_TRUE(tap(*popup->sheet_Condition->FindBlockGameObjectAt(1)));
    step();
    EXPECT_TRUE(Opened<GUI_MailBoxWindow>());
    EXPECT_FALSE(popup->IsOpened());
    EXPECT_FALSE(EarthMap::IsOpen());

    User::MailContainer().RemoveMailNewFlag(1);
    // Going back has to restore the globe and both popups, in the right order: the requirements
    // above the server's info. The popup is fetched anew, because the one from before was closed.
    Opened<GUI_MailBoxWindow>()->OnGoBackFromTitleMenu();
    step();
    EXPECT_TRUE(EarthMap::IsOpen());
    popup = Opened<GUI_ServerRequirementsInfoPopup>();
    const auto below = Opened<GUI_ServerInfoPopup>();
    EXPECT_GT(popup->CurrentDisplayPanelDepth(), below->CurrentDisplayPanelDepth());
    EXPECT_TRUE(popup->btn_Move->isEnabled()) << "the server decides about the items";
    // The click only asks for confirmation. The request is sent, and the globe closed, after that
    // has been given.
    popup->btn_Move->click();
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_EQ(Asked<proto::GS_TRANS_SERVER_DIRECT_REQ>()->TargerServID(), 2);
    EXPECT_FALSE(EarthMap::IsOpen());
}

// Here the popup stays open from start to end, so it must notice both an obstacle that goes away
// and one that appears. The obstacles come by different ways: a march, a message from the server
// and a guild that is joined.
TEST_F(ServerMove, FollowsWhatComesInTheWayMeanwhile) {
    HelpSomebody(true);
    const auto& popup = *Open<GUI_ServerRequirementsInfoPopup>({.serverID = 2});
    EXPECT_FALSE(popup.btn_Move->isEnabled());
    HelpSomebody(false);
    step();
    EXPECT_TRUE(popup.btn_Move->isEnabled()) << "the squad is home again";
    void (*const obstacles[])() = {
        [] { BeAttacked(true); },
        [] { Receive(answer::GS_MAIL_NEWFLAGS_GET_ACK{.MailIDs = {1}, .MailCategory = {1}}); },
        [] { JoinGuild(50, {Member(7, Rank::R1)}); },
    };
    for (const auto& comeInTheWay : obstacles) {
        comeInTheWay();
        step();
        EXPECT_FALSE(popup.btn_Move->isEnabled());
        // All three are taken away whichever one was set, which does no harm to the others.
        // InGuild() only writes the player's GuildID and announces nothing, so the windows have to
        // be refreshed by hand.
        BeAttacked(false), HaveMail(false), InGuild(false);
        scene->RefreshAll();
        step();
        EXPECT_TRUE(popup.btn_Move->isEnabled());
    }
}

TEST_F(ServerMove, WaitsForEachOfFiveThings) {
    // These tables and messages prepare the ground for the taps below. Mission 33 is the one named
    // by the constant and is reported as finished. Chronicle 1 refers to mission 1, which is the
    // world mission that HaveWonAChronicle() reports on.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nOPEN_MISSIONKIND_FIELDMOVE 33");
    LoadSample<COMMON_CHRONICLE_INFO>("[TABLENEW]\nKIND ShowUI ChronicleMission\n1 1 1");
    LoadSample<COMMON_WORLD_MISSION_INFO>("[TABLE]\nKIND OwnerType Count Rewards\n1 1 9 (Resource.1:50)");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    const auto chronicle =
        ToBytes(answer::INFO_BASE{.ChronicleInfo = answer::INFO_CHRONICLE{.StartTime = 1, .TimePer = 60},
                                  .ChronicleStep = {{.KIND = 1, .EndTimeSec = 60}}});
    FindContentStep(EnumUserContents::ServerChronicle)->Load(*static_cast<const proto::INFO_BASE*>(Root(chronicle)));
    // Guild 50 is joined once and then left, so that its data is there when InGuild(true) later
    // writes nothing but its ID.
    JoinGuild(50, {Member(7, Rank::R1)});
    InGuild(false);
    // The order has to match the popup's rows, because the loop counts the row along with the
    // cases.
    const struct {
        const char* name;
        void (*set)(bool isInTheWay);
        const char* window;  // where a tap leads; null: to the field map
    } cases[] = {{"the guild", &InGuild, "GUI_GuildWindow"},
                 {"a mail", &HaveMail, "GUI_MailBoxWindow"},
                 {"a squad that helps others", &HelpSomebody, nullptr},
                 {"an attack", &BeAttacked, nullptr},
                 {"a reward of the chronicle", &HaveWonAChronicle, "GUI_ChronicleWindow"}};
    int row = 0;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        c.set(true);
        // A Ref is held because the tap closes the popup; afterwards it is tested for null before
        // it is asked whether it is open.
        const Ref popup = Open<GUI_ServerRequirementsInfoPopup>({.serverID = 2});
        const auto* const list = &*popup->sheet_Condition;
        // Exactly one condition may fail. For the attack that is row 3, while rows 0, 1, 2 and 4
        // must be met, which holds only if the case before has been undone.
        for (int i = 0; i < list->ItemCount(); ++i)
            EXPECT_EQ(list->GetItemData<GUI_ServerRequirementsInfoPopup::ItemData>(i)->isMet, i != row) << i;
        EXPECT_FALSE(popup->btn_Move->isEnabled());
        // The row is counted up only here, after the loop above has compared with it.
        EXPECT_TRUE(tap(*list->FindBlockGameObjectAt(row++)));
        step();
        EXPECT_TRUE(c.window ? LedTo(c.window) : SceneChangeManager::IsChangeScreenDisplayOpen());
        EXPECT_FALSE(popup && popup->IsOpened());
        // Otherwise the change of scene begun by one case would still show in the next, and its
        // check would pass without a tap.
        SceneChangeManager::Reset();
        c.set(false);
    }
}

}  // namespace
}  // namespace game
