// How the player sees other commanders.
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "model/Holdings.h"
#include "net/Error.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/guild/GUI_GuildListWindow.h"
#include "ui/mail/GUI_MailWritePopup.h"
#include "ui/player/DetailWindows.h"
#include "ui/player/GUI_CommanderInfoPopup.h"
#include "ui/player/GUI_CommanderPopup.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

using Popup = GUI_CommanderInfoPopup;

// Plays the server's part for popups about other users. A test opens the popup for a user ID,
// which sends the request, and then calls Tell for the same or another ID to see what the popup
// makes of it.
struct OtherCommanders : GameFixture {
    // Answers with a commander who differs from call to call just by ID and name. The guild 31,
    // the headquarters 30-2 and the piece of KIND 2 at level 1 are fixed, and the tests below
    // count on them. The step lets the popup show the answer.
    void Tell(std::int64_t userID, const std::string& name) {
        Answer(answer::GS_USER_COMMANDER_INFO_ACK{
            .CommanderShow = answer::INFO_COMMANDER_SHOW{
                .UserID = ObjID(EnumCategory::User, 0, userID),
                .Name = name,
                .GuildID = ObjID(EnumCategory::Guild, 0, 31),
                .HeadquarterLv = 30,
                .HeadquarterSubLv = 2,
                .Equipments = {{.ItemID = ObjID(EnumCategory::Equipment, 2, 5),
                                .Count = 1,
                                .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{.LV = 1})}}}});
        step();
    }
    // Joins the text keys of the offered actions in the order of the sheet, each followed by a
    // space. Without actions the result is an empty string. The sheet holds pointers to actions,
    // hence the double dereference.
    static std::string Actions(Popup& popup) {
        std::string all;
        for (const auto* const action : popup.m_sheetButtons->GetAllItemDatas<const Popup::Action*>()) {
            all += std::string((*action)->textKey) + " ";
        }
        return all;
    }
};

// The second opening changes the popup from user 8 to user 9 while the answer about 8 is still to
// come. That late answer must be dropped by its UserID, or the wrong commander would be shown
// under the new request.
TEST_F(OtherCommanders, AreToldApart) {
    Popup& popup = *Open<Popup>({.userID = 8});
    Open<Popup>({.userID = 9});
    Tell(8, "Early");
    EXPECT_FALSE(popup.goLoaded->active());
    // A refusal names no user, so it counts for the one asked for last. It isn't final: an answer
    // about user 9 that comes afterwards still fills the popup.
    Refuse(ePACKET_ID::GS_USER_COMMANDER_INFO_ACK, static_cast<int>(proto::Error::E_USER_DORMANT));
    EXPECT_EQ(popup.m_lblMessage->text, "COMMON_UI_POPUP_COMMANDER_DORMANT");
    EXPECT_EQ(Actions(popup), "") << "nothing can be sent to either";
    Tell(9, "Late");
    EXPECT_TRUE(popup.goLoaded->active());
    // The headquarters' text is made of HeadquarterLv 30 and HeadquarterSubLv 2.
    EXPECT_EQ(popup.card->m_lblName->text + " " + popup.card->m_lblHeadQuarter->text, "Late 30-2");
}

TEST_F(OtherCommanders, AreAskedForAgainWhenTheirBaseChanges) {
    Popup& popup = *Open<Popup>({.userID = 8});
    Tell(8, "Early");
    // Reports a base on the field whose owner is the given user. The popup must compare the
    // OwnerID with the user it shows.
    const auto change = [](int owner) {
        Receive(answer::GS_FIELD_OBJECT_NFY{.FieldObjects = {{.GameObjID = ObjID(EnumCategory::IsleUser, 0, owner),
                                                              .OwnerID = ObjID(EnumCategory::User, 0, owner)}}});
    };
    // Drops the request made by the opening, so that the counts below contain just what the
    // changes cause.
    CountAsked(ePACKET_ID::GS_USER_COMMANDER_INFO_REQ);
    change(9);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_USER_COMMANDER_INFO_REQ), 0) << "somebody else's";
    change(8);
    step();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_USER_COMMANDER_INFO_REQ), 1);
    EXPECT_TRUE(popup.goLoaded->active()) << "what is known stays";
    Tell(8, "Late");
    EXPECT_EQ(popup.card->m_lblName->text, "Late");
}

// Follows a whole round trip: from the popup to the guild's window, back to the popup, on to the
// mail popup, with the guild list returning underneath. The popup closes and opens again on the
// way, and the same reference is used throughout.
TEST_F(OtherCommanders, AreWrittenToAndLeadToTheirGuildAndBack) {
    HistoryManager::Instance().Push_History<GUI_GuildListWindow>();  // the player comes from there
    const Ref popup = Open<Popup>({.userID = 8});
    Tell(8, "Kim");
    popup->m_btnGuild->click();
    EXPECT_TRUE(Asked<proto::GS_GUILD_BASE_INFO_REQ>());
    // The guild's window opens when this answer has come, not at the click. The ID is that of the
    // guild in Tell.
    Answer(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo =
                                              answer::INFO_GUILD_BASE{.GuildID = ObjID(EnumCategory::Guild, 0, 31)}});
    step();
    EXPECT_FALSE(popup->IsOpened());
    Opened<GUI_GuildInfoWindow>()->OnGoBackFromTitleMenu();
    step();
    // Going back restores which user was shown, not his data, so the popup needs a second Tell
    // before its buttons can be used.
    EXPECT_EQ(Asked<proto::GS_USER_COMMANDER_INFO_REQ>()->UserDataBaseID(), 8) << "he is asked for anew";
    Tell(8, "Kim");
    // Row 1 of the actions is the one that writes a mail.
    popup->m_sheetButtons->GetSheetBlockHandler<Popup::ActionBlock>(1)->btn->click();
    step();
    EXPECT_TRUE(Opened<GUI_MailWritePopup>());
    EXPECT_FALSE(popup->IsOpened());
    EXPECT_TRUE(Opened<GUI_GuildListWindow>()) << "else it would come up after another window";
    // Here no answer is given, so the popup is closed while it still waits for its data.
    Open<Popup>({.userID = 8})->m_BtnClose->click();
    EXPECT_FALSE(popup->IsOpened()) << "he needn't wait until it is there";
}

// Unlike in the test before, the guild list is itself open under the popup and not just in the
// history. Going back from the guild must bring the popup first, and the list when the popup is
// closed.
TEST_F(OtherCommanders, ComeBackBeforeTheWindowThatTheyLieOn) {
    Open<GUI_GuildListWindow>();  // this window receives the guild's data, too
    const Ref popup = Open<Popup>({.userID = 8});
    Tell(8, "Kim");
    popup->m_btnGuild->click();
    Answer(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo =
                                              answer::INFO_GUILD_BASE{.GuildID = ObjID(EnumCategory::Guild, 0, 31)}});
    step();
    Opened<GUI_GuildInfoWindow>()->OnGoBackFromTitleMenu();
    step();
    ASSERT_TRUE(popup->IsOpened());
    popup->m_BtnClose->click();
    step();
    EXPECT_TRUE(Opened<GUI_GuildListWindow>());
}

// Here the guild's window already lies under the popup when the guild button is clicked. After
// going back and closing the popup the player must reach the list from the history.
TEST_F(OtherCommanders, LeadFromTheirGuildToItAndBackToItsList) {
    HistoryManager::Instance().Push_History<GUI_GuildListWindow>();  // the player comes from there
    Open<GUI_GuildInfoWindow>();
    const Ref popup = Open<Popup>({.userID = 8});
    Tell(8, "Kim");
    popup->m_btnGuild->click();
    Answer(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo =
                                              answer::INFO_GUILD_BASE{.GuildID = ObjID(EnumCategory::Guild, 0, 31)}});
    step();
    Opened<GUI_GuildInfoWindow>()->OnGoBackFromTitleMenu();
    step();
    ASSERT_TRUE(popup->IsOpened());
    popup->m_BtnClose->click();
    step();
    EXPECT_TRUE(Opened<GUI_GuildListWindow>());
}

TEST_F(OtherCommanders, AreBlockedAndTakenBackOnceHoweverOftenItIsTapped) {
    Popup& popup = *Open<Popup>({.userID = 8});
    Tell(8, "Kim");
    // Looks the action up by its key, since its row isn't fixed, and fetches the block once, so
    // both clicks hit the same button before the server has answered.
    const auto tapTwice = [&](std::string_view key) {
        const auto actions = popup.m_sheetButtons->GetAllItemDatas<const Popup::Action*>();
        const auto at = std::ranges::find(actions, key, [](const auto* action) { return (*action)->textKey; });
        ASSERT_NE(at, actions.end());
        auto* const row =
            popup.m_sheetButtons->GetSheetBlockHandler<Popup::ActionBlock>(static_cast<int>(at - actions.begin()));
        for (int taps = 0; taps < 2; ++taps) row->btn->click();
    };
    tapTwice("CHAT_UI_BTN_BLOCK");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_CHAT_BLOCK_SET_REQ), 1);
    Answer(answer::GS_CHAT_BLOCK_SET_ACK{.BlockUserInfo =
                                             answer::INFO_CHAT_BLOCKUSER{.BlockUserID = 8, .BlockUserName = "Kim"}});
    step();
    // The answer has put user 8 on the block list, so the same popup now offers the opposite
    // action. If the buttons weren't renewed, the key wouldn't be found and the assertion in
    // tapTwice would fail.
    tapTwice("CHAT_UI_BTN_UNBLOCK");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_CHAT_BLOCK_DELETE_REQ), 1);
}

// A set has six places, and Pos counts through them from 1. Pos 8 gives (8 - 1) / 6 = 1 with
// remainder 1, which is the second place of the second set. The row with SetGroup 0 adds no set,
// so there are two.
TEST_F(OtherCommanders, ShowWhatTheyWearByItsPlace) {
    LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
        [TABLE]
        KIND  LV  Type  Pos  SetGroup
        1     1   2     1    11
        2     1   2     8    12
        3     1   2     13   0)")
        .PostLoad();
    Popup& popup = *Open<Popup>({.userID = 8});
    Tell(8, "Kim");
    const auto rows = popup.card->m_SheetEquipset->GetAllItemDatas<CommanderCard::WornSet>();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[1]->places[1].KIND, 2);
}

// The player's own card is filled from his holdings and not from a server's answer about a user.
// The tables and notifications below therefore have to be in place before the window opens.
TEST_F(OtherCommanders, SeeThePlayerAsHeSeesHimself) {
    LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
        [TABLE]
        KIND  LV  Type  Pos  SetGroup
        1     1   2     1    11
        2     1   2     8    12)")
        .PostLoad();
    LoadSample<COMMON_HERO_INFO>(R"(
        [DEFAULT]
        KIND
        3
        4
        [TABLE]
        KIND  LV  BattlePower
        3     1   10
        4     1   90)");
    const ObjID helmet(EnumCategory::Equipment, 2, 5);
    // Heroes 3 and 4 have a battle power of 10 and 90 in the table, so 4 comes first although 3 is
    // received first. KIND 5 has no row there and is left out.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 3, 1), .LV = 1},
                                                        {.HeroID = ObjID(EnumCategory::Hero, 4, 2), .LV = 1},
                                                        {.HeroID = ObjID(EnumCategory::Hero, 5, 3), .LV = 1}}});
    // The piece has to be marked as installed to count as worn. Its KIND 2 has Pos 8, so it is
    // looked for in the second place of the second set.
    Receive(answer::GS_COMMANDER_INVEN_EQUIP_ACK{
        .AttachEquip = helmet, .Equipments = {{.ItemID = helmet, .LV = 1, .AwakenLV = 2, .Installed = 1}}});
    // With the player's own ID this leads to GUI_CommanderPopup, not to the popup for other users.
    Util::OpenCommanderDetailInfo(User::UserID());
    step();
    const auto& card = *Opened<GUI_CommanderPopup>()->card;
    EXPECT_FALSE(card.m_lblGuild->active()) << "he has none";
    const auto heroes = card.m_SheetTroops->GetAllItemDatas<CommanderCard::Hero>();
    ASSERT_EQ(heroes.size(), 2u) << "without the one that no table knows";
    EXPECT_EQ(heroes[0]->look.kind, 4) << "the strongest first";
    const auto sets = card.m_SheetEquipset->GetAllItemDatas<CommanderCard::WornSet>();
    ASSERT_EQ(sets.size(), 2u) << "also of what he wears nothing";
    EXPECT_EQ(sets[1]->places[1].awakenLv, 2);
}

}  // namespace
}  // namespace game
