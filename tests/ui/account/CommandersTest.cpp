/*
 * Tests the popup in which a player changes to another commander, deletes one or adds one. The
 * fixture prepares the constants, login values and server, opens the popup and takes its list
 * request. A test then plays the server with Tell, Answer or Refuse, acts on a row, and checks the
 * rows' text and the requests sent. The player's own commander isn't listed but counts toward the
 * limit of three.
 */
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/player/UserListContainer.h"
#include "net/Error.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_USER.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/account/GUI_ChangeCommanderPopup.h"

namespace game {
namespace {

struct Commanders : GameFixture {
    Commanders() {
        LoadSample<COMMON_CONST_INFO>("[CONST]\nUSER_LIMIT_COUNT 3\n");
        for (auto* const value : {&LocalData::AccountID, &LocalData::AccountPW, &LocalData::AuthEncryptKey})
            *value = std::string_view("known");
        VersionCheckInfo login;
        login.authserver = "login.example";
        S3URL::CurrentServer = std::make_shared<const VersionCheckInfo>(login);
        RuntimeData::NewbieServerID = 5;
        popup = Open<GUI_ChangeCommanderPopup>();
        // Takes the request off the list, so that a later HasAskedNothing speaks of the test's own
        // steps.
        EXPECT_TRUE(Asked<proto::GS_USER_SECONDARY_LIST_REQ>());
        EXPECT_EQ(popup->m_sheetAccount->ItemCount(), 0) << "before the answer nobody knows whether one more may be";
    }
    ~Commanders() override {
        // The server and the table are shared state that outlives the fixture, so both are taken
        // back.
        S3URL::CurrentServer = nullptr;
        COMMON_CONST_INFO::Instance().Free();
    }
    void Tell(std::vector<answer::INFO_USERBASE> users) {
        Answer(answer::GS_USER_SECONDARY_LIST_ACK{.User = std::move(users)});
        step();
    }
    // Writes the rows as one text. Where goInfo is active the row is a commander, with name and
    // level; otherwise it is the row that offers one more.
    std::string Rows() {
        step();
        std::string rows;
        for (int i = 0; i < popup->m_sheetAccount->ItemCount(); ++i) {
            const auto* const row = popup->m_sheetAccount->GetSheetBlockHandler<GUI_ChangeCommanderPopup::Block>(i);
            rows += row->goInfo->active() ? row->lblName->text + ", " + row->lblInfo->text : row->lblEmptyText->text;
            rows += "; ";
        }
        return rows;
    }
    bool Tap(int row) { return tap(*popup->m_sheetAccount->FindBlockGameObjectAt(row)); }
    GUI_ChangeCommanderPopup* popup = nullptr;
    const answer::INFO_USERBASE own{.UserID = 7, .ServerID = 1, .Name = "Kim"};
    const answer::INFO_USERBASE lee{.UserID = 8, .ServerID = 2, .Name = "Lee", .CastleLV = 12, .CastleSubLV = 3};
    const answer::INFO_USERBASE roe{.UserID = 9, .ServerID = 3, .Name = "Roe", .CastleLV = 4};
};

TEST_F(Commanders, AreListedWithARoomForOneMore) {
    Tell({own});
    EXPECT_EQ(Rows(), "COMMON_SERVER_CHANGE_ADDITION; ");
    // Three commanders reach USER_LIMIT_COUNT, so the row for adding is gone. Lee's CastleSubLV
    // puts "-3" behind the level; Roe has none.
    Tell({own, lee, roe});
    EXPECT_EQ(Rows(), "Lee, COMMON_UI_COMMANDER_INFO_HEADQUARTER_LV-3; Roe, COMMON_UI_COMMANDER_INFO_HEADQUARTER_LV; ")
        << "there is no room left";
    EXPECT_TRUE(Tap(0));
    EXPECT_EQ(Asked<proto::GS_USER_SECONDARY_LOGIN_REQ>()->UserID(), 8);
}

TEST_F(Commanders, AreDeletedOnceThePlayerIsSure) {
    Tell({own, lee, roe});
    const auto remove = [&](int row) {
        step();
        popup->m_sheetAccount->GetSheetBlockHandler<GUI_ChangeCommanderPopup::Block>(row)
            ->btnDeleteReservation->click();
    };
    remove(0);
    Press("UI_COMMON_CONFIRM_CANCEL");
    remove(0);
    User::UserListContainer().Remove(8ul);  // deleted on another phone meanwhile
    // The box was opened for Lee, so confirming has to look him up again and must ask nothing once
    // he is gone.
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_TRUE(HasAskedNothing());
    // The removal above hasn't redrawn the sheet: Roe is still in row 1, as the request for user 9
    // shows.
    remove(1);
    Press("UI_COMMON_CONFIRM_CHECK");
    const auto* const asked = Asked<proto::GS_USER_DELETE_DEL_REQ>();
    EXPECT_EQ(asked->ServerID(), 3);
    EXPECT_EQ(asked->UserID(), 9);
    Answer(answer::GS_USER_DELETE_DEL_ACK{.UserID = 9});
    EXPECT_EQ(Rows(), "COMMON_SERVER_CHANGE_ADDITION; ");
}

TEST_F(Commanders, BeginOnTheServerForNewcomers) {
    Tell({own});
    Answer(answer::GS_SERVER_NEWBIE_ID_NFY{.ServerID = 6});
    step();
    // The popup opened while newcomers went to server 5; the notice has to reach the row already
    // listed.
    EXPECT_EQ(popup->m_sheetAccount->GetItemData<GUI_ChangeCommanderPopup::ItemData>(0)->server, 6);
    EXPECT_TRUE(Tap(0));
    Escape();
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_TRUE(Tap(0));
    Press("COMMON_SERVER_CHANGE_PRODUCE");
    EXPECT_TRUE(Asked<proto::GS_USER_SECONDARY_CREATE_REQ>());
}

TEST_F(Commanders, AreAskedForAgainAfterARefusal) {
    // A refusal must not count as a list received, or a popup opened later would stay empty.
    Refuse(ePACKET_ID::GS_USER_SECONDARY_LIST_ACK, static_cast<int>(proto::Error::E_SERVER_LOGIC));
    popup->Close();
    Open<GUI_ChangeCommanderPopup>();
    EXPECT_TRUE(Asked<proto::GS_USER_SECONDARY_LIST_REQ>());
}

}  // namespace
}  // namespace game
