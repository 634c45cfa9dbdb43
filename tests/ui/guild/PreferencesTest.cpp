// What the master can change about the guild.
#include "data/tables/CLIENT_GUILD_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_NATIONAL_FLAG_INFO.h"
#include "data/typed/UnicodeFilterZQ.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_ALLIANCE.h"
#include "net/messages/Take.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_GUILD.h"
#include "platform/shop/FilledShop.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildAllianceWindow.h"
#include "ui/guild/GUI_GuildMarkWindow.h"
#include "ui/guild/GUI_GuildPreferencesWindow.h"
#include "ui/items/GUI_ItemUseWindow.h"

namespace game {
namespace {
using Window = GUI_GuildPreferencesWindow;

// Makes the player the R5 of guild 50, with gold for several changes at 100 each. The filter and
// the limits are loaded first, as the fields of the window check their input against them.
struct Preferences : GameFixture {
    Preferences() {
        UnicodeFilterZQ::Instance().SetData({{.str_Data = "a-zA-Z "}}, {});
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            GUILD_CHANGE_NAME_COST      100
            GUILD_NAME_MIN              2
            GUILD_NAME_MAX              12
            GUILD_NICK_LENGTH           3
            GUILD_RANKNAME_MAX          8
            GUILD_INTRODUCTION_MAX      50
            GUILD_MARK_CHANGE_COST      30
            GUILD_MARK_CHANGE_RESOURCE  1
        )");
        JoinGuild(50, {Member(7, Rank::R5)});
        Give(EnumResourcePoint::Gold, 1000);
        step();
    }
    // Pages count from 1 while the tabs count from 0, hence the page - 1 and Selected() + 1
    // further down. The requests made by opening are thrown away, so that a test meets only those
    // that it causes itself.
    Window& Show(int page) {
        Window& window = *Open<Window>({.page = page});
        step();
        server.TakeRequests();
        return window;
    }
};

TEST_F(Preferences, RenameTheGuildForGold) {
    Window& window = Show(Window::kDescription);
    EXPECT_FALSE(window.btn_NickName->isEnabled()) << "it is called so";
    // Four characters where GUILD_NICK_LENGTH allows 3, so a toast comes instead of the question
    // about the cost.
    window.ipt_NickName->value = "ABCD";
    window.btn_NickName->click();
    EXPECT_EQ(Toast(), "GUILD_UI_CREAT_ERROR_01");
    window.ipt_NickName->value = "ABC";
    window.btn_NickName->click();
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_GUILD_CHANGE_NICKNAME_REQ>()->NickName()), "ABC");
    Answer(answer::GS_GUILD_CHANGE_NICKNAME_ACK{.Name = "ABC"});
    step();
    // The field and the guild's nickname are the same again, so there is nothing left to send.
    EXPECT_FALSE(window.btn_NickName->isEnabled());
    EXPECT_NE(Opened<GUI_WindowTitleMenuBar>()->m_lblMenuBarTitle->text.find("ABC"), std::string::npos);

    // Give sets the amount and doesn't add to it: the 1000 from the fixture become 99, one less
    // than a new name costs.
    Give(EnumResourcePoint::Gold, 99);
    window.ipt_Name->value = "New Guard";
    window.btn_Name->click();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
    Press("UI_COMMON_CONFIRM_CANCEL");
    pass(1);
    // The description goes out with 99 gold and without a question, as changing it costs nothing.
    window.ipt_Desc->value = "Be kind";
    window.btn_Desc->click();
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_GUILD_CHANGE_DESC_REQ>()->Desc()), "Be kind");
}
TEST_F(Preferences, AskBeforeAnUnsentDescriptionIsLost) {
    Window& window = Show(Window::kDescription);
    window.ipt_Desc->type("Be kind");
    Escape();
    Press("UI_COMMON_CONFIRM_CANCEL");
    EXPECT_TRUE(window.IsOpened());
    EXPECT_EQ(*window.ipt_Desc->value, "Be kind");
    Escape();
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_FALSE(window.IsOpened());
    Window& again = Show(Window::kDescription);
    Escape();
    EXPECT_FALSE(again.IsOpened()) << "nothing is written";
    // The test goes on with the first reference after reopening, so it depends on the closed
    // window being kept and shown again.
    Show(Window::kDescription);
    window.ipt_Desc->type("Be kind");
    // Once sent, the text no longer counts as unsent, even though the server hasn't answered yet.
    // Escape therefore closes the window without a question.
    window.btn_Desc->click();
    Escape();
    EXPECT_FALSE(window.IsOpened()) << "it is on its way";
}
TEST_F(Preferences, AskBeforeAnotherWindowLosesTheDescription) {
    LoadSample<COMMON_GUILD_INFO>("[CONST]\nGUILD_ALLIANCE_DEPTH 3");
    Window& window = Show(Window::kDescription);
    const answer::INFO_GUILD_ALLIANCE_DESC top{.AllianceGuildID = Guild(60), .NickName = "TOP"};
    // The group has a parent and no children, so the alliance page shows TOP in row 0 and a free
    // place with its add button in row 1.
    Answer(answer::GS_ALLIANCE_NFY{
        .AllianceGroup = answer::INFO_GUILD_ALLIANCE_GROUP{.AllianceID = 1, .Depth = 1, .ParentID = {top}}});
    window.ipt_Desc->type("Be kind");
    Answer(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo = answer::INFO_GUILD_BASE{.GuildID = Guild(60)}});
    EXPECT_TRUE(window.IsOpened()) << "a window above it has asked for this guild";
    window.tabs.Tab(Window::kAlliance - 1)->click();
    pass(1);
    const auto touchGuild = [&] { EXPECT_TRUE(tap(*window.alliance->sheet_Guilds->FindBlockGameObjectAt(0))); };
    touchGuild();
    // Cancelling keeps the window, and the request about the guild must not have gone out before
    // the question was answered.
    Press("UI_COMMON_CONFIRM_CANCEL");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_BASE_INFO_REQ), 0);
    pass(1);
    touchGuild();
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_BASE_INFO_REQ), 1);
    // The server refuses, so no other window opens and the description is still unsent. The next
    // way out, the add button, has to ask again.
    Refuse(ePACKET_ID::GS_GUILD_BASE_INFO_ACK, 31006);
    // Removes the box that the refusal may have brought up, so that the next Press meets the
    // question about the description.
    MessageBox::RemoveAll();
    pass(1);
    window.alliance->sheet_Guilds->GetSheetBlockHandler<GuildAlliancePage::Block>(1)->btn_Add->click();
    Press("UI_COMMON_CONFIRM_CHECK");
    step();
    EXPECT_TRUE(Opened<GUI_GuildAllianceWindow>());
    // The table is one shared instance, so the sample is dropped here rather than left to the
    // tests that follow.
    COMMON_GUILD_INFO::Instance().Free();
}

TEST_F(Preferences, AskBeforeTheWayToTheShopLosesTheDescription) {
    const FilledShop shop;
    Give(EnumResourcePoint::Gold, 99);
    Window& window = Show(Window::kDescription);
    // Agrees to go to the shop. The step lets the second question follow, the one about the unsent
    // description, which each caller answers in its own way.
    const auto goToShop = [&] {
        window.btn_Name->click();
        EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
        Press("UI_COMMON_CONFIRM_CHECK");
        step();
    };
    window.ipt_Name->type("New Guard");
    window.ipt_Desc->type("Be kind");
    goToShop();
    Press("UI_COMMON_CONFIRM_CANCEL");
    pass(1);
    EXPECT_TRUE(window.IsOpened());
    EXPECT_EQ(*window.ipt_Desc->value, "Be kind");
    // After a cancelled first try the whole way has to work again, with both questions asked anew.
    goToShop();
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_FALSE(window.IsOpened());
}

TEST_F(Preferences, SayWhoMayJoin) {
    // The highest castle level is 30, from the rows of KIND 1. The 40 belongs to KIND 2 and must
    // not raise the limit.
    LoadSample<COMMON_BUILDING_INFO>("[TABLE]\nKIND Level SubLevel\n1 1 0\n1 30 0\n2 40 0");
    Window& window = Show(Window::kJoinOption);
    window.joinTypes.Tab(1)->click();
    // 35 is above the highest level, so the field corrects itself to 30, and 30 is also what is
    // sent.
    window.ipt_JoinLevel->value = "35";
    EXPECT_EQ(*window.ipt_JoinLevel->value, "30");
    window.ipt_JoinPower->value = "5000";
    // A text with a letter in it is refused as a whole, and the field keeps its last good value.
    window.ipt_JoinPower->value = "5000x";
    EXPECT_EQ(*window.ipt_JoinPower->value, "5000");
    window.btn_JoinOption->click();
    const auto* const asked = Asked<proto::GS_GUILD_CHANGE_JOIN_OPTION_REQ>();
    EXPECT_EQ(asked->JoinType(), 2);
    EXPECT_EQ(asked->CastleLevel(), 30);
    EXPECT_EQ(asked->BattlePower(), 5000);
    Answer(answer::GS_GUILD_CHANGE_JOIN_OPTION_ACK{.JoinType = 2, .CastleLevel = 30, .BattlePower = 5000});
    step();
    // The answer makes the guild's options equal to those in the window, which leaves nothing to
    // change.
    EXPECT_FALSE(window.btn_JoinOption->isEnabled());
    ToastMessage::RemoveAll();
    pass(1);
    window.ipt_JoinPower->value = "";
    window.btn_JoinOption->click();
    EXPECT_EQ(Toast(), "E_GUILD_UI_JOIN_CONDITION_CHANGE");
    COMMON_BUILDING_INFO::Instance().Free();
}

TEST_F(Preferences, NameRanksAndChooseALanguageAndAFlag) {
    LoadSample<COMMON_NATIONAL_FLAG_INFO>("[TABLE]\nKIND\n0\n1");
    Window& window = Show(Window::kRankNames);
    // Row 0 is rank 5 and the ranks go down from there, so row 1 is rank 4.
    auto* second = window.sheet_RankNames->GetSheetBlockHandler<Window::RankBlock>(1);
    second->ipt_RankName->value = "Knight";
    second->btn_Rename->click();
    const auto* const asked = Asked<proto::GS_GUILD_CHANGE_RANKNAME_REQ>();
    EXPECT_EQ(asked->Rank(), 4);
    EXPECT_EQ(Taken<std::string>(asked->Name()), "Knight");
    // The player writes on while the request for "Knight" is under way. The answer has to change
    // the guild's name for the rank but not what stands in the field.
    second->ipt_RankName->value = "Knights";
    Answer(answer::GS_GUILD_CHANGE_RANKNAME_ACK{.Rank = 4, .Name = "Knight"});
    EXPECT_EQ(Toast(), "GUILD_UI_RANK_NAME_CHANGE");
    step();
    EXPECT_EQ(*second->ipt_RankName->value, "Knights") << "he has gone on writing";
    // No question comes here, unlike with the description. The unsent "Knights" is dropped, and
    // the reopened window shows the guild's "Knight".
    Escape();
    Show(Window::kRankNames);
    // Fetched again, since the sheet may have given the row another block when the window was
    // reopened.
    second = window.sheet_RankNames->GetSheetBlockHandler<Window::RankBlock>(1);
    EXPECT_EQ(*second->ipt_RankName->value, "Knight");

    // Goes to the page and taps a row. It is called for two rows in turn, and the request read
    // afterwards has to carry the second choice.
    const auto tapRow = [&](int page, UISheet& sheet, int row) {
        window.tabs.Tab(page - 1)->click();
        step();
        EXPECT_TRUE(tap(*sheet.FindBlockGameObjectAt(row)));
    };
    tapRow(Window::kLanguage, *window.sheet_Languages, 0);
    tapRow(Window::kLanguage, *window.sheet_Languages, 2);
    EXPECT_EQ(Asked<proto::GS_GUILD_CHANGE_LANGUAGE_REQ>()->Language(), 2);
    tapRow(Window::kNationality, *window.sheet_Nations, 0);
    tapRow(Window::kNationality, *window.sheet_Nations, 1);
    EXPECT_EQ(Asked<proto::GS_GUILD_CHANGE_NATIONALITY_REQ>()->Nationality(), 1);
    COMMON_NATIONAL_FLAG_INFO::Instance().Free();
}

TEST_F(Preferences, ChangeItsPlaceInAnAlliance) {
    // Reports the alliance from the view of guild 50. A parent of 0 leaves ParentID empty, which
    // stands for a guild with none above it.
    const auto tell = [&](int parent, std::vector<answer::INFO_GUILD_ALLIANCE_DESC> children) {
        answer::INFO_GUILD_ALLIANCE_GROUP group{.AllianceID = 1, .Depth = 1, .ChildID = std::move(children)};
        if (parent != 0) group.ParentID = {{.AllianceGuildID = Guild(parent), .NickName = "TOP"}};
        Answer(answer::GS_ALLIANCE_NFY{.AllianceGroup = group});
        step();
    };
    LoadSample<COMMON_GUILD_INFO>("[CONST]\nGUILD_ALLIANCE_DEPTH 3");
    Window& window = Show(Window::kAlliance);
    // The rows are then the parent 60, the child 61 and a free place, and the calls of place()
    // below count on this order.
    tell(60, {{.AllianceGuildID = Guild(61), .NickName = "LOW"}});
    Answer(answer::GS_ALLIANCE_APPLY_NFY{
        .AllianceApply = answer::INFO_GUILD_ALLIANCE_APPLY{.RecvGuildID = Guild(50), .SendGuildID = Guild(70)}});
    step();
    const auto place = [&](int row) {
        return window.alliance->sheet_Guilds->GetSheetBlockHandler<GuildAlliancePage::Block>(row);
    };
    // The same button means different things by row. On the parent it takes the own guild out of
    // the alliance, while on a child it expels that guild and sends its id.
    place(0)->btn_Remove->click();
    EXPECT_EQ(Box(), "GUILD_UI_GUILD_GROUP_EXIT_DESC");
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_TRUE(Asked<proto::GS_ALLIANCE_QUIT_REQ>());
    pass(1);
    place(1)->btn_Remove->click();
    EXPECT_EQ(Box(), "GUILD_UI_GUILD_GROUP_DELETE_DESC");
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(ObjID(Asked<proto::GS_ALLIANCE_KICK_REQ>()->kickGuildID()), Guild(61));

    step();  // the last question closes in the next frame
    auto* const apply = window.alliance->sheet_Applies->GetSheetBlockHandler<GuildAlliancePage::ApplyBlock>(0);
    EXPECT_TRUE(apply->go_Top->active());
    apply->btn_Refuse->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_ALLIANCE_REFUSE_APPLY_REQ>()->SendID()), Guild(70));
    // The refusal is still unanswered, so the application keeps its row and the same block can be
    // used for accepting.
    apply->btn_Accept->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_ALLIANCE_APPLY_ASSIGN_REQ>()->SendID()), Guild(70));

    place(2)->btn_Add->click();
    step();
    EXPECT_TRUE(Opened<GUI_GuildAllianceWindow>());
    EXPECT_TRUE(window.IsClosed());
    // Going back has to open the preferences on the alliance page, where the player left them, and
    // not on the first.
    Opened<GUI_GuildAllianceWindow>()->m_btn_Back->click();
    step();
    EXPECT_EQ(Opened<Window>()->tabs.Selected() + 1, Window::kAlliance);
    COMMON_GUILD_INFO::Instance().Free();
}

TEST_F(Preferences, ShowTheOthersTheAllianceAlone) {
    // Joins again with a lower rank, which replaces the R5 from the fixture.
    JoinGuild(50, {Member(7, Rank::R4)});
    step();
    // The first page is asked for, but R4 has no tab for it, so the window has to fall back to the
    // alliance page.
    Window& window = Show(Window::kFirst);
    for (int tab = 0; tab < window.tabs.Count(); ++tab) {
        EXPECT_EQ(window.tabs.Tab(tab)->active(), tab + 1 == Window::kAlliance);
    }
    EXPECT_EQ(window.tabs.Selected() + 1, Window::kAlliance);
    EXPECT_FALSE(window.alliance->sheet_Guilds->GetSheetBlockHandler<GuildAlliancePage::Block>(0)->btn_Add->active());
}

TEST_F(Preferences, GiveTheGuildANewMark) {
    LoadSample<CLIENT_GUILD_INFO>("[MARKSYMBOL]\nKIND\n0\n7\n[MARKBACKGROUND]\nKIND\n0\n3");
    // The colours are out of order on purpose of the check below: row 1 gives colour 2, so the
    // sheet sorts them by KIND instead of keeping the table's order.
    LoadSample<COMMON_GUILD_INFO>("[SYMBOLCOLOR]\nKIND\n2\n0");
    GUI_GuildMarkWindow& window = *Open<GUI_GuildMarkWindow>();
    step();
    EXPECT_FALSE(window.btn_Change->isEnabled());
    for (const auto& sheet : {window.sheet_Symbols, window.sheet_Backgrounds, window.sheet_LandColors}) {
        EXPECT_TRUE(tap(*sheet->FindBlockGameObjectAt(1)));
    }
    // The fixture names resource 1 as the price and 30 as the amount, so 29 is one short.
    Give(static_cast<EnumResourcePoint>(1), 29);
    window.btn_Change->click();
    EXPECT_NE(Box(), "") << "the way to more";
    Press(Buttons().front());
    step();
    Opened<GUI_ItemUseWindow>()->OnGoBackFromTitleMenu();
    step();
    Give(static_cast<EnumResourcePoint>(1), 30);
    // Nothing is tapped again after the way to the item window, so symbol 7, background 3 and
    // colour 2 must have been kept.
    window.btn_Change->click();
    const auto* const asked = Asked<proto::GS_GUILD_CHANGE_MARK_REQ>();
    EXPECT_EQ(std::tuple(asked->Mark(), asked->MarkBackground(), asked->SymbolColor()), std::tuple(7, 3, 2));
    // The mark packs two numbers into one: 7 * 100'000'000 + 3 is symbol 7 on background 3. That
    // matches the choice, so the button goes off.
    Answer(answer::GS_GUILD_CHANGE_MARK_ACK{.Mark = 700'000'003, .SymbolColor = 2});
    step();
    EXPECT_FALSE(window.btn_Change->isEnabled());

    window.Close();
    step();
    Answer(answer::GS_GUILD_CHANGE_MARK_ACK{.Mark = 700'000'003, .SymbolColor = 9});  // a colour that no longer exists
    GUI_GuildMarkWindow& again = *Open<GUI_GuildMarkWindow>();
    step();
    // Another symbol isn't enough here. Colour 9 isn't in the table, so no colour is chosen, and
    // the button stays off until one is tapped.
    EXPECT_TRUE(tap(*again.sheet_Symbols->FindBlockGameObjectAt(0)));
    EXPECT_FALSE(again.btn_Change->isEnabled());
    EXPECT_TRUE(tap(*again.sheet_LandColors->FindBlockGameObjectAt(1)));
    EXPECT_TRUE(again.btn_Change->isEnabled());
    CLIENT_GUILD_INFO::Instance().Free();
    COMMON_GUILD_INFO::Instance().Free();
}

}  // namespace
}  // namespace game
