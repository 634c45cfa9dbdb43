/*
 * Drives the mail window and the writing popup from both sides: answers play the server, taps play
 * the player, and the tests compare what is shown and which requests go out. The fixture builds
 * mails and delivers them as pages, and the details that reports need come in a second answer.
 * Mails are listed from the highest ID down, so a mail's row follows from its ID. The window
 * catches up with new data in a step, which is why one often stands between an answer and the next
 * check.
 */
#include "core/events/GameEventHandler.h"
#include "core/text/ByteText.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_AUTO_TRANSLATION_INFO.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_TEXTLIST_INFO.h"
#include "events/ClientEvents.h"
#include "model/guild/GuildPlayer.h"
#include "model/mail/MailContainer.h"
#include "net/Error.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_MAIL.h"
#include "net/answer/INFO_BATTLE.h"
#include "net/answer/INFO_INVALID.h"
#include "net/answer/INFO_SCOUT.h"
#include "net/proto/GS_MAIL.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/chat/GUI_ChatMenuPopup.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/mail/GUI_MailWritePopup.h"

namespace game {
namespace {

using Category = GUI_MailBoxWindow::UICategory;

struct MailBox : GameFixture {
    // EndTime is the clock's count divided by 1000 plus 60, so the mail is still running while a
    // test lasts. Fields that aren't set here keep their defaults; tests change the copy before
    // they deliver it.
    static answer::INFO_MAIL Mail(std::int64_t id, int type = 3500) {
        const auto soon = RealTimer::UtcNow().time_since_epoch().count() / 1000 + 60;
        return {.MailID = id,
                .Category = static_cast<int>(EnumMailCategory::Report),
                .Type = type,
                .ReadFlags = 1,
                .EndTime = soon};
    }
    // Delivers one page of the report category, as the answer to a page request would. An empty
    // list is a valid page and means that there are no older mails.
    void Bring(std::vector<answer::INFO_MAIL> mails) {
        Answer(
            answer::GS_MAIL_INFO_ACK{.Category = static_cast<int>(EnumMailCategory::Report), .Mail = std::move(mails)});
        step();
    }
    GUI_MailBoxWindow& OpenReports() { return *Open<GUI_MailBoxWindow>({.eCategory = Category::REPORT}); }
    // The id is the ReferenceID of a mail, not its MailID: mail 30 with ReferenceID 300 gets its
    // report through Detail(300, ...).
    void Detail(std::int64_t id, EnumMail type, std::vector<std::uint8_t> description) {
        Answer(answer::GS_MAIL_DETAIL_INFO_ACK{
            .MailDetails = {{.MailID = id, .Type = static_cast<int>(type), .Description = std::move(description)}}});
        step();
    }
    // Relies on the new mail being listed at row 0, hence the demand on its ID: an older one would
    // land further down, and the tap would open another mail. The scroll and the step come first
    // because the row needs a block before it can be tapped.
    void Read(GUI_MailBoxWindow& window, const answer::INFO_MAIL& mail) {  // mail: newer than all others
        Bring({mail});
        window.sheetMailList->SetViewPositionToItemAt(0);
        step();
        EXPECT_TRUE(tap(*window.sheetMailList->GetSheetBlockHandler<GUI_MailBoxWindow::Block>(0)));
        step();
    }
    static void Tick(GUI_MailBoxWindow& window, int row) {
        window.sheetMailList->GetSheetBlockHandler<GUI_MailBoxWindow::Block>(row)->btnCheckBox->click();
        step();
    }
};

TEST_F(MailBox, DeletesWhatIsTickedWhateverComesMeanwhile) {
    Bring({Mail(10), Mail(20), Mail(30), Mail(40)});
    GUI_MailBoxWindow& window = OpenReports();
    window.btn_topSelectMode->click();
    step();
    Tick(window, 0);  // takes the ticks off the newest and the oldest mail
    Tick(window, 3);
    // Mail 50 moves the others down a row, so ticks have to follow the mail and not the row. The
    // new mail comes in ticked: 40 and 10 stay off, which leaves 50, 30 and 20.
    Bring({Mail(50)});
    window.btn_selectDelete->click();
    const auto* const page = Asked<proto::GS_MAIL_INFO_REQ>();  // the rest may be too short to scroll to the next page
    EXPECT_EQ(page->PivotMailID(), 10);
    const auto ids = Asked<proto::GS_MAIL_DELETE_REQ>()->MailIDs();
    EXPECT_EQ(std::vector<std::int64_t>(ids.begin(), ids.end()), (std::vector<std::int64_t>{50, 30, 20}));
}

TEST_F(MailBox, ListsOlderMailsThoughTheListFitsIntoItsView) {
    OpenReports();
    // A pivot of 0 asks for the newest page, another one for mails older than that ID: after 30
    // and 20 the next request names 20.
    EXPECT_EQ(Asked<proto::GS_MAIL_INFO_REQ>()->PivotMailID(), 0);
    Bring({Mail(30), Mail(20)});
    EXPECT_EQ(Asked<proto::GS_MAIL_INFO_REQ>()->PivotMailID(), 20);
    Bring({});
    step();
    // The empty page ended the list, so nothing more is asked until the pages are forgotten.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_MAIL_INFO_REQ), 0);
    User::MailContainer().ForgetPages();  // as each login does
    GameEventHandler::Instance().AddUpdatedEvent(ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_EQ(Asked<proto::GS_MAIL_INFO_REQ>()->PivotMailID(), 0) << "new ones may have come meanwhile";
}

TEST_F(MailBox, ListsAllThatHaveComeWhileTheConnectionWasLost) {
    std::vector<answer::INFO_MAIL> known;
    for (int id = 1; id <= 20; ++id) known.push_back(Mail(id));
    Bring(known);
    OpenReports();
    User::MailContainer().ForgetPages();
    GameEventHandler::Instance().AddUpdatedEvent(ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_EQ(Asked<proto::GS_MAIL_INFO_REQ>()->PivotMailID(), 0);
    // The page ends at 50 while the newest known mail is 20, so IDs 21 to 49 may be missing. The
    // next request has to go on at 50 and not at 1, the oldest one known, or that gap would stay.
    Bring({Mail(51), Mail(50)});
    EXPECT_EQ(Asked<proto::GS_MAIL_INFO_REQ>()->PivotMailID(), 50) << "others may have come before these two";
}

TEST_F(MailBox, DeletesAMailOnceHoweverOftenItIsTapped) {  // the server refuses to delete a mail twice
    Bring({Mail(10), Mail(20)});
    const GUI_MailBoxWindow& window = OpenReports();
    step();
    // No answer arrives between the taps, so the window itself has to remember that mail 20 is
    // being deleted.
    for (int taps = 0; taps < 2; ++taps) window.head->btn_Delete->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_MAIL_DELETE_REQ), 1);
}

// The server refuses to give a reward twice, and the player would be told so.
TEST_F(MailBox, TakesARewardOnceHoweverLateTheAnswerComes) {
    answer::INFO_MAIL mail = Mail(10, 1000);
    mail.Rewards = {ObjID(EnumCategory::Item, 5, 1)};
    mail.RewardState = static_cast<std::int8_t>(EnumMailRewardsState::CanReceive);
    answer::INFO_MAIL older = mail;
    older.MailID = 9;
    Bring({mail, older});
    const GUI_MailBoxWindow& window = OpenReports();
    step();
    for (int taps = 0; taps < 2; ++taps) {
        EXPECT_TRUE(tap(*window.btnReceiveItems));
        // Time passes without an answer, so a lock that ends after a while wouldn't be enough.
        engine::pass(5);
    }
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_MAIL_RECEIVE_REWARD_REQ), 1);
    window.btn_topSelectMode->click();  // ticks all
    window.btn_selectReceive->click();
    // Both mails are ticked, but 10 still waits for its answer and is left out, which leaves 9
    // alone.
    const auto mails = Asked<proto::GS_MAIL_RECEIVE_REWARD_REQ>()->MailIDs();
    ASSERT_EQ(mails.size(), 1u);
    EXPECT_EQ(mails[0], 9);
}

TEST_F(MailBox, BlocksASenderAndTakesHimBackOnceHoweverOftenItIsTapped) {
    answer::INFO_MAIL mail = Mail(10, static_cast<int>(EnumMail::UserIndividual));
    mail.Properties = R"({"HostUser":70})";
    Bring({mail});
    const GUI_MailBoxWindow& window = OpenReports();
    step();
    for (int taps = 0; taps < 2; ++taps) window.btnBlock->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_CHAT_BLOCK_SET_REQ), 1);
    Answer(answer::GS_CHAT_BLOCK_SET_ACK{.BlockUserInfo = answer::INFO_CHAT_BLOCKUSER{.BlockUserID = 70}});
    step();
    for (int taps = 0; taps < 2; ++taps) window.btnBlock->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_CHAT_BLOCK_DELETE_REQ), 1);
}

TEST_F(MailBox, LetsNothingBeChosenOnceAllAreDeleted) {
    Bring({Mail(10), Mail(20)});
    GUI_MailBoxWindow& window = OpenReports();
    EXPECT_TRUE(tap(*window.btn_topSelectMode));
    step();
    EXPECT_TRUE(tap(*window.btn_selectDelete));
    EXPECT_TRUE(window.go_bottomSelectMode->active());
    Answer(answer::GS_MAIL_DELETE_ACK{.MailIDs = {10, 20}});
    step();
    EXPECT_FALSE(window.go_bottomSelectMode->active());
}

TEST_F(MailBox, LeavesOutAMailWhoseTimeCantBe) {
    answer::INFO_MAIL endless = Mail(20), ancient = Mail(30);
    // The largest value would overflow if it were multiplied by 1000 into the unit of the clock,
    // and -1 lies before the epoch. Both mails are dropped, and 10 and 40 stay.
    endless.EndTime = std::numeric_limits<std::int64_t>::max();
    ancient.BeginTime = -1;
    Bring({Mail(10), endless, ancient, Mail(40)});
    EXPECT_EQ(OpenReports().sheetMailList->ItemCount(), 2);
}

TEST_F(MailBox, ShowsThePieceThatSomebodyWon) {
    LoadSample<CLIENT_ITEM_EQUIP_INFO>("[TABLE]\nKIND  HEROKIND  Name\n8     0         Boots");
    LoadSample<COMMON_ITEM_EQUIP_INFO>("[TABLE]\nKIND LV\n8 3");
    answer::INFO_MAIL mail = Mail(30, static_cast<int>(EnumMail::SuperlatveItemGet));
    // The entry is a content ID, then :3:0. The mail doesn't name the piece: "Boots" has to come
    // from the table through kind 8, and the 3 equals the LV of the sample row.
    mail.Properties =
        R"({"Datas":[")" + std::to_string(ObjID::MakeContentID(EnumCategory::Equipment, 8)) + R"(:3:0"]})";
    Bring({mail});
    GUI_MailBoxWindow& window = OpenReports();
    EXPECT_NE(window.head->lbl_Extra->text.find("Boots"), std::string::npos) << window.head->lbl_Extra->text;
    EXPECT_TRUE(tap(window.slot_Superlative->wrapper->SLOT()));
    EXPECT_TRUE(Opened<GUI_EquipmentInfoPopup>());
}

TEST_F(MailBox, TellsWhatARewardWasGivenFor) {
    answer::INFO_MAIL mail = Mail(30, 1000);
    // Gives the kinds 6, 7 and 5 with the reasons 1, 2 and 0. The texts come out in this order, so
    // the rows aren't sorted by kind, and reason 0 hides its label.
    for (const int reason : {1, 2, 0}) mail.Rewards.push_back(ObjID(EnumCategory::Item, 5 + reason, 1, reason));
    Bring({mail});
    const UISheet& rewards = *OpenReports().sheetMailRewardList;
    std::string reasons;
    for (int i = 0; i < rewards.ItemCount(); ++i) {
        const auto& row = *rewards.GetSheetBlockHandler<GUI_MailBoxWindow::RewardBlock>(i);
        const Label& reason = *row.itemSlot->wrapper->SLOT().Layout().lblBuffText;
        reasons += (reason.active() ? reason.text : "-") + " ";
    }
    EXPECT_EQ(reasons, "COMMON_UI_EMPIREKILL_TITLE MAIL_BATTLE_ITEM_DEFENCE - ");
}

TEST_F(MailBox, BeginsEachListAtItsStart) {
    std::vector<answer::INFO_MAIL> mails;
    // 30 mails with 29 rewards each make both lists longer than their views, without which neither
    // could scroll. With IDs from 39 down, row 20 is mail 19.
    for (int id = 10; id < 40; ++id) {
        mails.push_back(Mail(id, 1000));
        for (int item = 1; item < 30; ++item) mails.back().Rewards.push_back(ObjID(EnumCategory::Item, item, 1));
    }
    Bring(mails);
    GUI_MailBoxWindow& window = OpenReports();
    step();
    window.sheetMailList->SetViewPositionToItemAt(20);
    window.sheetMailRewardList->SetViewPositionToItemAt(20);
    step();
    EXPECT_FALSE(window.sheetMailRewardList->IsItemIndexInViewport(0));
    EXPECT_TRUE(tap(*window.sheetMailList->GetSheetBlockHandler<GUI_MailBoxWindow::Block>(20)));
    step();
    EXPECT_TRUE(window.sheetMailRewardList->IsItemIndexInViewport(0));
    EXPECT_FALSE(window.sheetMailList->IsItemIndexInViewport(0));
    Answer(answer::GS_MAIL_DELETE_ACK{.MailIDs = {19}});  // the mail that the player reads
    step();
    EXPECT_TRUE(window.sheetMailList->IsItemIndexInViewport(0)) << "the newest is chosen";
}

TEST_F(MailBox, ComesBackFromAGuildToItsInvitation) {
    answer::INFO_MAIL mail = Mail(30, static_cast<int>(EnumMail::GuildInvite));
    mail.ReferenceID = 300;
    Bring({mail});
    // Delivered before the window opens, under the ReferenceID 300, so the invitation's guild is
    // already known when its button is clicked.
    Answer(answer::GS_MAIL_DETAIL_INFO_ACK{
        .MailDetails = {{.MailID = 300,
                         .Type = static_cast<int>(EnumMail::GuildInvite),
                         .Description = ToBytes(answer::INFO_GUILD_BASE{.GuildID = Guild(50), .Name = "Foxes"})}}});
    const auto tellNew = [&](std::int64_t id, EnumMailCategory category) {
        Answer(answer::GS_MAIL_NEWFLAGS_GET_ACK{.MailIDs = {id}, .MailCategory = {static_cast<int>(category)}});
    };
    tellNew(30, EnumMailCategory::Report);
    // END names no tab, so with useAutoCategory the window chooses the one that has a new mail,
    // here the reports.
    const GUI_MailBoxWindow& window = *Open<GUI_MailBoxWindow>({.eCategory = Category::END, .useAutoCategory = true});
    EXPECT_EQ(window.tabs.Selected(), static_cast<int>(Category::REPORT)) << "where a mail is new";
    window.btnGuildInfo->click();
    Answer(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo = answer::INFO_GUILD_BASE{.GuildID = Guild(50)}});
    step();
    EXPECT_FALSE(window.IsOpened());
    // A new notice comes while the window is closed. If going back chose the tab anew, it would be
    // the notices; it has to restore the reports instead.
    tellNew(40, EnumMailCategory::Notice);
    Opened<GUI_WindowTitleMenuBar>()->m_btnMenuBarGoBack->onClick();
    step();
    EXPECT_EQ(Opened<GUI_MailBoxWindow>()->tabs.Selected(), static_cast<int>(Category::REPORT));
}

TEST_F(MailBox, ShowsAnOfferOnceTheShopHasIt) {
    answer::INFO_MAIL mail = Mail(30, static_cast<int>(EnumMail::ShopPackage));
    mail.Properties = R"({"CashPackageKind":{"Value":"91"}})";
    Bring({mail});
    GUI_MailBoxWindow& window = OpenReports();
    EXPECT_FALSE(window.offer->m_goMailShopPage->active());
    // SlotHighLight 2 lets the first two of the five rewards glow, which gives **---.
    LoadSample<CLIENT_SHOP_PACKAGE_INFO>("[HIGHLIGHTTABLE]\nKIND SlotHighLight\n91 2");
    ServerShopPackageInfoEx product{.CASHPACK_KIND = 91};
    product.strRewardItems = "(Item.1:1)(Item.2:1)(Item.3:1)(Item.4:1)(Item.5:7)";
    PaymentManager::PackageShop().Add({.row = product});
    PaymentManager::RefreshGUI();
    step();
    EXPECT_TRUE(window.offer->m_goMailShopPage->active());
    const UISheet& rewards = *window.offer->shopMailSheet;
    const auto glowing = [&] {
        std::string places;
        for (const auto* const row : rewards.GetAllItemDatas<GUI_MailBoxWindow::OfferedReward>())
            places += row->glows ? "*" : "-";
        return places;
    };
    EXPECT_EQ(glowing(), "**---");
    step();
    EXPECT_EQ(rewards.GetSheetBlockHandler<GUI_MailBoxWindow::OfferBlock>(4)->lbl_ItemCount->text, "7");
    EXPECT_FALSE(window.offer->go_ItemPurchased->active());

    mail.PurchaseFlags = true;
    // The same ID again replaces the mail. Once it is bought, nothing glows any more and the mark
    // for a purchase appears.
    Bring({mail});
    EXPECT_EQ(glowing(), "-----");
    EXPECT_TRUE(window.offer->go_ItemPurchased->active());
    PaymentManager::Reset();
}

TEST_F(MailBox, ShowsNothingOfTheFormerMail) {
    answer::INFO_MAIL first = Mail(30, 3201), second = Mail(40, 3201);
    first.ReferenceID = 300;
    second.ReferenceID = 400;
    Bring({first, second});
    // Mail 40, the newest and so the one that opens first, is the one whose detail is known. The
    // place shown for it must vanish with the change to mail 30, and a click there must do nothing
    // until that detail comes.
    Answer(answer::GS_MAIL_DETAIL_INFO_ACK{
        .MailDetails = {{.MailID = 400, .Type = 3201, .Description = ToBytes(answer::INFO_SCOUT_RESULT_DATA{})}}});
    GUI_MailBoxWindow& window = OpenReports();
    EXPECT_TRUE(window.target.object().active());
    EXPECT_TRUE(tap(*window.sheetMailList->GetSheetBlockHandler<GUI_MailBoxWindow::Block>(1)));
    step();
    // The request names the mail by its own ID 30, though the answer comes under the ReferenceID,
    // as the 400 above does.
    EXPECT_EQ(Asked<proto::GS_MAIL_DETAIL_INFO_REQ>()->MailID(), 30);
    EXPECT_FALSE(window.target.object().active());
    window.target->btn_Pos->onClick();  // ignored: the place isn't known yet
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_TRUE(window.IsOpened());
}

TEST_F(MailBox, CountsWhatABattleCost) {
    struct Case {
        const char* name;
        EnumMail type;
        int fallen, dead, left;
        const char *attacker, *defender;
        float bar;  // the defender's
    };
    // Each known text is losses over Count, and the bar is one less that fraction: 5/20 gives
    // 0.75, 2/20 gives 0.9. A Count of 0 gives a bar of 0 instead of a division by zero. Over a
    // resource the defender's losses are the dead and not the fallen, and after a lost battle
    // nothing is known of him, so the bar stays full.
    const Case cases[] = {
        {"some fell", EnumMail::BattleUser, 5, 2, 20, "5/20", "5/20", 0.75F},
        {"nobody is left", EnumMail::BattleUser, 30, 2, 0, "30/0", "30/0", 0},
        {"nobody was there", EnumMail::BattleUser, 0, 0, 0, "0/0", "0/0", 0},
        {"over a resource", EnumMail::BattleResource, 5, 2, 20, "5/20", "2/20", 0.9F},
        {"nobody came back", EnumMail::BattleFail, 5, 2, 20, "5/20", "?", 1},
    };
    GUI_MailBoxWindow& window = OpenReports();
    // Rises with each case, since the window stays open and Read needs a mail newer than those
    // before.
    std::int64_t id = 100;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Both sides get the same squad, so a difference between their texts comes from the type
        // of the mail alone.
        answer::INFO_SQUAD squad{.Units = {{}}};
        squad.Units[0] = {.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, 3)),
                          .Count = c.left,
                          .Properties = R"({"PreDeadUnit":)" + std::to_string(c.fallen) + R"(,"DeadUnit":)" +
                                        std::to_string(c.dead) + "}"};
        answer::INFO_MAIL mail = Mail(++id, static_cast<int>(c.type));
        mail.ReferenceID = id + 1000;
        mail.Properties = R"({"Title":{"Value":"We fought"},"ContentsTitle":{"Value":"Plunder"}})";
        Read(window, mail);
        Detail(id + 1000, c.type,
               ToBytes(answer::INFO_BATTLE_DESC{.Attacker = {{.Squads = {squad}}}, .Defender = {{.Squads = {squad}}}}));
        const BattleSideView& defender = *window.battle->defender;
        EXPECT_EQ(window.battle->attacker->losses[0].count->text, c.attacker);
        EXPECT_EQ(defender.losses[0].count->text, c.defender);
        EXPECT_FLOAT_EQ(defender.losses[0].left->value, c.bar);
        const bool isLost = c.type == EnumMail::BattleFail;
        EXPECT_EQ(window.head->lbl_Title->text, "We fought");
        EXPECT_EQ(window.lbl_sheetRewardTitle->text, isLost ? "MAIL_UI_REPORT_FAIL_TITLE" : "Plunder");

        EXPECT_TRUE(tap(*defender.btn_Tooltip));
        EXPECT_EQ(defender.losses[0].dead->object().active(), !isLost);
        EXPECT_EQ(defender.go_Failedroot->active(), isLost);
        EXPECT_TRUE(tap(*defender.btn_Tooltip));
        EXPECT_FALSE(defender.ShowsDead());
    }
}

TEST_F(MailBox, ShowsAScoutsTargetAfterAMarchInVain) {
    GUI_MailBoxWindow& window = OpenReports();
    answer::INFO_MAIL vain = Mail(30, static_cast<int>(EnumMail::InvalidBattleToShield)), scout = Mail(40, 3201);
    vain.ReferenceID = 300;
    scout.ReferenceID = 400;
    Read(window, vain);
    // The report of a march in vain is delivered empty, so the target has no name and its view
    // shows a question mark. The scout's report then reuses that view and has to show the rank.
    Detail(300, EnumMail::InvalidBattleToShield, ToBytes(answer::INFO_INVALID_REPORT_RESULT_DATA{}));
    EXPECT_EQ(window.target->lbl_TargetName->text, "?");
    Read(window, scout);
    EXPECT_EQ(window.lbl_sheetMailRewardInfo->text, "") << "nobody knows yet what there is";
    // Troop data without any resources: now that the report is there, the text changes from empty
    // to the note that there is no resource.
    Detail(400, EnumMail::ScoutUser,
           ToBytes(answer::INFO_SCOUT_RESULT_DATA{
               .Result = answer::INFO_SCOUT_RESULT_TROOP_DATA{.ScoutTarget = answer::INFO_SCOUT_MEMBER_DATA{}}}));
    EXPECT_EQ(window.lbl_sheetMailRewardInfo->text, "MAIL_SCOUT_NO_RESOURCE");
    EXPECT_TRUE(window.target->wrapper_Rank->object().active());
}

TEST_F(MailBox, OpensTheWholeReport) {
    answer::INFO_MAIL mail = Mail(30, 3201);
    mail.ReferenceID = 300;
    Bring({mail});
    Answer(answer::GS_MAIL_DETAIL_INFO_ACK{
        .MailDetails = {{.MailID = 300, .Type = 3201, .Description = ToBytes(answer::INFO_SCOUT_RESULT_DATA{})}}});
    OpenReports().btnShowDetail->click();
    EXPECT_TRUE(scene->IsDisplayOpened("GUI_ScoutInfoPopup"));
}

TEST_F(MailBox, OffersWhatFitsTheMail) {
    struct Case {
        const char* name;
        int type;
        const char* buttons;
    };
    const Case cases[] = {
        {"a notice", 1000, "receive detail "},
        {"a player's", 500, "block answer "},
        {"a lost battle", 3150, "detail replay "},
        {"a scout's", 3201, "detail "},
        {"who scouted him", 3300, ""},
        {"an invitation", 4004, "join info "},
        {"a booking", 109, "receive shop "},
        {"an event", 5000, "receive detail "},
    };
    GUI_MailBoxWindow& window = OpenReports();
    const std::pair<const char*, Ref<UIButtonEx>> buttons[] = {
        {"receive ", window.btnReceiveItems}, {"detail ", window.btnShowDetail}, {"replay ", window.btnReplay},
        {"join ", window.btnGuildJoin},       {"info ", window.btnGuildInfo},    {"shop ", window.btn_moveShop},
        {"block ", window.btnBlock},          {"answer ", window.btnAnswer}};
    std::int64_t id = 100;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        answer::INFO_MAIL mail = Mail(++id, c.type);
        // Each mail has a reward, yet the receive button shows for just three of the eight types,
        // so the type decides and not the reward alone.
        mail.Rewards = {ObjID(EnumCategory::Item, 5, 1)};
        Read(window, mail);
        std::string shown;
        for (const auto& [name, button] : buttons) shown += button->active() ? name : "";
        EXPECT_EQ(shown, c.buttons);
    }
}

TEST_F(MailBox, TranslatesWhatAPlayerWroteAndBack) {
    LoadSample<COMMON_TEXTLIST_INFO>(R"(
        [TABLE]
        LANGUAGE_KIND  NAME     TranslateCode
        2              English  en)");
    // The table holds the phrase in each language, so the translation can take place in the test
    // without the answer of a service.
    LoadSample<CLIENT_AUTO_TRANSLATION_INFO>(R"(
        [TABLE]
        ChatMessage  ChatMessage_KR  ChatMessage_EN
        Hola         korean          Hello)");
    answer::INFO_MAIL mail = Mail(10, static_cast<int>(EnumMail::UserIndividual));
    mail.Properties = R"({"Contents":{"Value":"Hola"}})";
    GUI_MailBoxWindow& window = OpenReports();
    Read(window, mail);
    std::string told;
    const auto hear = [&](std::string_view, const EventParam& param) {
        told = param.As<MAIL_TRANSLATED>()->strTraslatedText;
    };
    GameEventHandler::Instance().Dispatcher().AttachListener({window, hear}, eEventPriority::Lowest,
                                                             {MAIL_TRANSLATED::ID});
    for (const char* const text : {"Hello", "Hola", "Hello"}) {
        window.head->btn_Translation->click();
        step();
        Opened<GUI_ChatMenuPopup>()->btn_Translate->click();
        step();
        EXPECT_EQ(window.head->lbl_Contents->text, text);
    }
    EXPECT_EQ(told, "Hello");
}

TEST_F(MailBox, SendsOnlyToWhomThePlayerHasChosen) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nMESSAGE_MIN  1\nMESSAGE_MAX  20");
    GUI_MailWritePopup& popup = *Open<GUI_MailWritePopup>({.userID = 70, .userName = "Kim"});
    EXPECT_FALSE(tap(*popup.btn_send));
    // Typing stops at MESSAGE_MAX: of the 27 characters the first 20 arrive, which ends the text
    // after "the".
    popup.input_info->type("Shall we meet on the field?");
    // The receiver is fixed by ID 70, which belongs to Kim. Another name put in its place has no
    // ID, so it is turned down with a notice.
    popup.input_userName->value = "Lee";
    EXPECT_TRUE(tap(*popup.btn_send));
    EXPECT_EQ(Toast(), "E_USER_NAME_NOT_FOUND");
    popup.input_userName->value = "Kim";
    EXPECT_TRUE(tap(*popup.btn_send));
    const auto* const sent = Asked<proto::GS_MAIL_INDIVIDUAL_SEND_REQ>();
    EXPECT_EQ(sent->UserID(), 70);
    EXPECT_EQ(Util::GetString(sent->Contents()), "Shall we meet on the");
    // A refusal has to end the wait for the answer, or the next tap on send would be ignored.
    Refuse(ePACKET_ID::GS_MAIL_INDIVIDUAL_SEND_ACK, static_cast<int>(proto::Error::E_SERVER_LOGIC));
    EXPECT_TRUE(popup.IsOpened()) << "the player can try again";
    EXPECT_TRUE(tap(*popup.btn_send));
    ASSERT_TRUE(Asked<proto::GS_MAIL_INDIVIDUAL_SEND_REQ>());
    // The second request is still unanswered, so leaving asks first. The answer then makes the
    // question pointless: it closes the popup, and a step later the box is gone too.
    Escape();
    EXPECT_TRUE(MessageBox::Exists()) << "the text may still be lost";
    Answer(answer::GS_MAIL_INDIVIDUAL_SEND_ACK{});
    EXPECT_FALSE(popup.IsOpened());
    step();
    EXPECT_FALSE(MessageBox::Exists());
}
TEST_F(MailBox, AsksBeforeAnUnsentTextIsLost) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nMESSAGE_MIN  1\nMESSAGE_MAX  20");
    GUI_MailWritePopup& popup = *Open<GUI_MailWritePopup>({.userID = 70, .userName = "Kim"});
    popup.input_info->type("Hello");
    Escape();
    // Cancel returns to the popup with the text intact, while the check button gives the text up.
    Press("UI_COMMON_CONFIRM_CANCEL");
    EXPECT_TRUE(popup.IsOpened());
    EXPECT_EQ(*popup.input_info->value, "Hello");
    Escape();
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_FALSE(popup.IsOpened());
    Open<GUI_MailWritePopup>({.userID = 70, .userName = "Kim"});
    Escape();
    EXPECT_FALSE(popup.IsOpened()) << "nothing is written";
}

}  // namespace
}  // namespace game
