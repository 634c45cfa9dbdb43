#include "data/local/LocalData.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "model/mail/MailContainer.h"
#include "model/troops/SquadContainer.h"
#include "net/Error.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_TRANS.h"
#include "net/proto/GS_TRANS.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/field/GUI_ServerInfoPopup.h"
#include "ui/field/GUI_ServerRequirementsInfoPopup.h"
#include "ui/hud/GUI_HUDServerInfo_1.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/system/HistoryManager.h"
#include "world/earth/EarthMap.h"

namespace game {
namespace {

using Error = proto::Error;

struct ServerMove : GameFixture {
    ServerMove() {
        setAssetsFolder(oldAssets);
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
        LocalData::ServerID = 1;
        answer::GS_SERVER_LIST_ACK servers;
        for (int id = 1; id <= 3; ++id) {
            servers.ServerInfos.push_back(
                {.ServerID = id, .Birthday = 1, .TopGuildName = id == 2 ? "ORC" : "", .Visible = 1});
        }
        Answer(servers);
    }
    ~ServerMove() override { COMMON_TRANS_INFO::Instance().Free(); }
};

TEST_F(ServerMove, IsJudgedByTheServer) {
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
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.verdict));
        User::UserBaseData().TransCoolTime = c.coolTime;
        const auto& popup = *Open<GUI_ServerInfoPopup>({.serverID = c.server, .verdict = c.verdict});
        EXPECT_EQ(popup.lbl_ServerMessage->text, c.message);
        EXPECT_EQ(popup.btn_Move->isEnabled(), c.mayMove);
        EXPECT_EQ(popup.lbl_MaxLimitBattlePower->active() ? popup.lbl_MaxLimitBattlePower->text : "", c.limit);
    }
    User::UserBaseData().TransCoolTime = now + 5;
    const auto& popup = *Open<GUI_ServerInfoPopup>({.serverID = 2, .verdict = Error::E_TRANS_SERVER_FAIL_COOLTIME});
    pass(7);
    EXPECT_EQ(popup.lbl_ServerMessage->text, "COMMON_UI_POPUP_SERVER_MOVE_FAIL") << "no clock stands still on it";
}

TEST_F(ServerMove, LeadsToWhatIsInTheWayAndBack) {
    EarthMap::Open();
    step();
    for (GUIDisplayBase* const window : scene->Displays()) {
        const auto* const plate = dynamic_cast<GUI_HUDServerInfo_1*>(window);
        if (plate && plate->m_NormalServer->m_lblTopGuildInfo->text == "[ORC]")
            plate->m_NormalServer->m_btnServer->click();
    }
    pass(2);  // while the globe turns
    EXPECT_EQ(Asked<proto::GS_TRANS_SERVER_VERIFY_REQ>()->TargerServID(), 2);
    Answer(answer::GS_TRANS_SERVER_VERIFY_ACK{.Desc = R"({"Base":1,"BattlePower":2,"Ranking":3})", .TargerServID = 2});
    step();
    User::MailContainer().AddMailNewFlag(1, EnumMailCategory::Alarm);
    Opened<GUI_ServerInfoPopup>()->btn_Move->click();
    auto popup = Opened<GUI_ServerRequirementsInfoPopup>();
    step();
    EXPECT_EQ(popup->lbl_ItemCondition->text, "[D7433E]0[ffffff] / 6");
    EXPECT_FALSE(popup->btn_Move->isEnabled());
    EXPECT_TRUE(tap(*popup->sheet_Condition->FindBlockGameObjectAt(0)));
    EXPECT_TRUE(popup->IsOpened()) << "he has no guild, so there is nothing to do";
    EXPECT_TRUE(tap(*popup->sheet_Condition->FindBlockGameObjectAt(1)));
    step();
    EXPECT_TRUE(Opened<GUI_MailBoxWindow>());
    EXPECT_FALSE(popup->IsOpened());
    EXPECT_FALSE(EarthMap::IsOpen());

    User::MailContainer().RemoveMailNewFlag(1);
    Opened<GUI_MailBoxWindow>()->OnGoBackFromTitleMenu();
    step();
    EXPECT_TRUE(EarthMap::IsOpen());
    popup = Opened<GUI_ServerRequirementsInfoPopup>();
    const auto below = Opened<GUI_ServerInfoPopup>();
    EXPECT_GT(popup->CurrentDisplayPanelDepth(), below->CurrentDisplayPanelDepth());
    EXPECT_TRUE(popup->btn_Move->isEnabled()) << "the server decides about the items";
    popup->btn_Move->click();
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_EQ(Asked<proto::GS_TRANS_SERVER_DIRECT_REQ>()->TargerServID(), 2);
    EXPECT_FALSE(EarthMap::IsOpen());
}

}  // namespace
}  // namespace game
