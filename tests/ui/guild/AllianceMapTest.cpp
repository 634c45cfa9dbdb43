// The map of alliances: what stands there, and what a tap on a guild does.
#include "data/tables/COMMON_GUILD_INFO.h"
#include "engine/Camera.h"
#include "engine/Touch.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_ALLIANCE.h"
#include "net/messages/Take.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_GUILD.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildAllianceWindow.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/guild/GUI_GuildPreferencesWindow.h"
#include "world/alliances/GuildAllianceManager.h"
#include "world/camera/GameCameraController.h"

namespace game {
namespace {

using Listed = answer::INFO_GUILD_ALLIANCE_LIST;
// Cells of the map. The window has no layout here, so its buttons cover the middle of the screen.
constexpr int kMiddle = 112, kBelow = 127, kLeft = 107, kCorner = 0;

// Cells are numbered row by row, 300 / 20 = 15 to a row, so 112 is row 7, column 7, and adding 15
// goes one row down. Layers number the five by five blocks in the same way, three to a row: cell
// 112 lies in layer 4, cell 107 (column 2) in layer 3 and cell 0 in layer 0.
struct AllianceMap : GameFixture {
    AllianceMap() {  // nine layers, each of five by five cells
        LoadSample<COMMON_GUILD_INFO>(R"(
            [CONST]
            GUILD_ALLIANCE_UI_MAP_SIZE   300
            GUILD_ALLIANCE_CELL_SIZE     20
            GUILD_ALLIANCE_LAYER_CNT     2
            GUILD_ALLIANCE_DEPTH         3
            CAMERA_ZOOM_MAX_SPEED        700
            CAMERA_DRAG_MAX_SPEED        600
            CAMERA_DRAG_POWER_1          80
            CAMERA_DRAG_POWER_2          250
            CAMERA_DRAG_POWER_3          600
        )");
    }
    ~AllianceMap() override {
        // The windows go first, then the guilds and the table that they show. Manager and table
        // outlive the fixture and would otherwise reach the next test.
        scene->CloseAllWindowExceptMainScreenWindows();
        GuildAllianceManager::Clear();
        COMMON_GUILD_INFO::Instance().Free();
    }

    // A parent of 0 becomes an empty id, which marks a founder or a guild on its own. The nickname
    // is what Shown() prints.
    static Listed Of(int guild, int cell, int alliance = 0, int parent = 0, std::vector<ObjID> children = {}) {
        return {.GuildID = Guild(guild),
                .NickName = "G" + std::to_string(guild),
                .MapIndex = cell,
                .AllianceID = alliance,
                .ParentID = parent != 0 ? Guild(parent) : ObjID(),
                .ChildID = std::move(children)};
    }
    // Plays the server's list for one layer. The stamp is the version of the whole map: a list
    // with the same stamp adds to what is known, one with another stamp replaces it, other layers
    // included.
    void Tell(int layer, std::vector<Listed> guilds, int stamp = 5) {
        Answer(answer::GS_ALLIANCE_LIST_ACK{
            .CurLayerIndex = layer, .RefreshTime = stamp, .AllianceList = std::move(guilds), .IndexList = {3, 4}});
        step();
    }
    // The order of the result matters, since AsksTheGuildAboveAFreePlace picks places by index.
    // Without a map object the list is empty.
    static std::vector<GuildAlliance::Place*> Places() {
        std::vector<GuildAlliance::Place*> places;
        const SceneObject* const map = findObject("/@AllianceList");
        if (map) places = map->getAll<GuildAlliance::Place>();
        return places;
    }
    static std::string Shown() {  // "G60 [G61] -": a guild, one that is lit up, and a free place
        std::string names;
        for (const auto* const place : Places()) {
            const std::string name = place->guild.GuildID.IsEmpty() ? "-" : place->m_lbl_Name->text;
            names += (names.empty() ? "" : " ") + (place->IsLit() ? "[" + name + "]" : name);
        }
        return names;
    }
    // Goes through the camera to a point on the screen, as a finger would. The step lets the press
    // be handled before the release.
    void Tap(const GuildAlliance::Place& place) {
        const Vec3 at = GameCameraController::GetCamera(CameraLayerType::C1)->worldToScreen(place.object().position());
        touchDown(1, {at.x, at.y});
        step();
        touchUp(1);
    }
    // Guild 0 stands for the first free place, whose id is empty. A wait of 0 leaves the time to
    // the caller, as IsTheMasters does while it polls for a toast.
    void Tap(int guild, double wait = 2.5) {
        for (const auto* const place : Places()) {
            if (place->guild.GuildID != (guild != 0 ? Guild(guild) : ObjID())) continue;
            Tap(*place);
            return pass(wait);  // until the guild is in the middle
        }
        ADD_FAILURE() << "no guild " << guild;
    }
};

TEST_F(AllianceMap, ShowsEachGuildOnce) {
    Open<GUI_GuildAllianceWindow>();
    EXPECT_EQ(Asked<proto::GS_ALLIANCE_LIST_REQ>()->CurLayerIndex(), 4);
    // The founder isn't listed first, and one guild has its parent among its children.
    Tell(4, {Of(62, kMiddle, 60, 60), Of(60, kMiddle, 60, 0, {Guild(61), Guild(62)}),
             Of(61, kMiddle, 60, 60, {Guild(63), Guild(60)}), Of(70, kCorner)});
    // An alliance is drawn as a tree of seven places, level by level: one, two, four. Three are
    // taken here, and the child 63 leaves its place free until a list brings it. Guild 60, named
    // as a child of 61, isn't drawn twice.
    EXPECT_EQ(Shown(), "G60 G61 G62 - - - -") << "63 isn't known yet, 70 is far away";
    Tell(3, {Of(63, kMiddle, 60, 61), Of(71, kMiddle - 2)});
    EXPECT_EQ(Shown(), "G60 G61 G62 G63 - - - G71");
    Tell(3, {Of(63, kMiddle, 60, 61), Of(71, kMiddle - 2)});
    EXPECT_EQ(Shown(), "G60 G61 G62 G63 - - - G71") << "told twice";
    Tell(4, {Of(72, kMiddle)}, 6);
    EXPECT_EQ(Shown(), "G72") << "all else is of yesterday";
}

TEST_F(AllianceMap, AsksForWhereThePlayerLooks) {
    Open<GUI_GuildAllianceWindow>();
    EXPECT_TRUE(Asked<proto::GS_ALLIANCE_LIST_REQ>());
    Tell(4, {Of(60, kMiddle), Of(61, kLeft)});
    pass(2);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_ALLIANCE_LIST_REQ), 0);
    touchDown(1, {200, 300});
    step();
    // Dragging 700 pixels to the right brings the cells on the left into view, from layer 4
    // towards layer 3.
    for (int x = 200; x <= 900; x += 50) {
        touchMoved(1, {static_cast<float>(x), 300});
        step();
    }
    pass(1);
    touchUp(1);
    pass(3);
    const auto* const asked = Asked<proto::GS_ALLIANCE_LIST_REQ>();
    EXPECT_EQ(asked->CurLayerIndex(), 3);
    // The request carries the stamp of the lists already held.
    EXPECT_EQ(asked->RefreshTime(), 5);
    EXPECT_NE(Shown().find("G61"), std::string::npos);
}

TEST_F(AllianceMap, LeadsToAGuildAndBackToItsPlace) {
    Open<GUI_GuildAllianceWindow>();
    EXPECT_TRUE(scene->HiddenMainMenuGroup());
    Tell(4, {Of(60, kMiddle), Of(61, kMiddle + 2)});
    Tap(61);
    EXPECT_EQ(Shown(), "G60 [G61]");
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_BASE_INFO_REQ>()->GuildID()), Guild(61));
    Answer(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo = answer::INFO_GUILD_BASE{.GuildID = Guild(61)}});
    step();
    EXPECT_FALSE(Opened<GUI_GuildAllianceWindow>());
    EXPECT_FALSE(GuildAllianceManager::IsOpen());
    EXPECT_FALSE(scene->HiddenMainMenuGroup());

    Opened<GUI_GuildInfoWindow>()->OnGoBackFromTitleMenu();
    pass(3);
    EXPECT_TRUE(Opened<GUI_GuildAllianceWindow>());
    // The way back restores the lit guild as well as the map.
    EXPECT_EQ(Shown(), "G60 [G61]");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_ALLIANCE_LIST_REQ), 0) << "it is still known";

    Opened<GUI_GuildAllianceWindow>()->m_btn_Back->click();
    pass(61);
    Open<GUI_GuildAllianceWindow>();
    EXPECT_EQ(Shown(), "") << "after a minute it is asked for anew";
    // A stamp of 0 goes out when the old lists have lapsed.
    EXPECT_EQ(Asked<proto::GS_ALLIANCE_LIST_REQ>()->RefreshTime(), 0);
}

TEST_F(AllianceMap, IsAskedForAgainIfTheAnswerWasLost) {
    Open<GUI_GuildAllianceWindow>();
    EXPECT_TRUE(Asked<proto::GS_ALLIANCE_LIST_REQ>());
    // The first request was never answered; this event, which follows a login, makes the open map
    // ask again.
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_EQ(Asked<proto::GS_ALLIANCE_LIST_REQ>()->CurLayerIndex(), 4);
}

TEST_F(AllianceMap, IsAskedForItsMiddleIfOnlyOtherPartsAreKnown) {
    Open<GUI_GuildAllianceWindow>();
    Tell(4, {Of(60, kMiddle)});
    // Stamp 6 drops layer 4 and leaves layer 3 as the one part known. On reopening, the map must
    // check for its middle, not just for whether it knows anything.
    Tell(3, {Of(61, kLeft)}, 6);  // the alliances have changed, and he looks elsewhere
    Opened<GUI_GuildAllianceWindow>()->m_btn_Back->click();
    pass(1);
    // Called for its side effect: it takes away what was asked so far, so that the next check sees
    // the request of the reopening.
    CountAsked(ePACKET_ID::GS_ALLIANCE_LIST_REQ);
    Open<GUI_GuildAllianceWindow>();
    EXPECT_EQ(Asked<proto::GS_ALLIANCE_LIST_REQ>()->CurLayerIndex(), 4);
}

TEST_F(AllianceMap, IsAskedForAnewOnceHisAllianceHasChanged) {
    JoinGuild(50, {Member(7, Rank::R5)});
    // Returns what the map showed on opening, before a list is told; empty means that it had
    // forgotten. A forgotten map is told again, so each visit leaves G60 known.
    const auto visit = [&] {
        Open<GUI_GuildAllianceWindow>();
        const std::string shown = Shown();
        if (shown.empty()) Tell(4, {Of(60, kMiddle)});
        Opened<GUI_GuildAllianceWindow>()->m_btn_Back->click();
        pass(1);
        return shown;
    };
    EXPECT_EQ(visit(), "");
    // The notice discards the map well within its minute and has the alliance's details asked for.
    // The answer to that doesn't discard the map again, so the third visit still finds G60.
    Receive(answer::GS_ALLIANCE_GROUP_FLAG_NFY{});
    EXPECT_EQ(visit(), "");
    EXPECT_TRUE(Asked<proto::GS_ALLIANCE_INFO_REFRESH_REQ>());
    Answer(answer::GS_ALLIANCE_INFO_REFRESH_ACK{.AllianceGroup = answer::INFO_GUILD_ALLIANCE_GROUP{}});
    EXPECT_EQ(visit(), "G60");
}

TEST_F(AllianceMap, FindsAGuildByItsName) {
    GUI_GuildAllianceWindow& window = *Open<GUI_GuildAllianceWindow>();
    Tell(4, {Of(60, kMiddle)});
    window.m_btn_FindGuild->click();
    window.m_ipt_FindName->value = "G70";
    window.m_btn_FindGuild->click();
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_ALLIANCE_SEARCH_REQ>()->SearchWord()), "G70");
    window.m_btn_FindGuild->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_ALLIANCE_SEARCH_REQ), 0) << "not for the same again";
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    window.m_btn_FindGuild->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_ALLIANCE_SEARCH_REQ), 1) << "after a login: the answer may have been lost";
    // The guild is far from the place in view, and the map has changed since.
    Answer(answer::GS_ALLIANCE_SEARCH_ACK{
        .CurLayerIndex = 0, .RefreshTime = 6, .TargetGuildID = Guild(70), .AllianceList = {Of(70, kCorner)}});
    // The new stamp 6 drops G60, and the view travels from layer 4 to the corner in layer 0, where
    // the guild that was found is lit.
    pass(4);
    EXPECT_EQ(Shown(), "[G70]");
}

// One tap on the map and what should come of it. Box and toast hold text keys; if both are empty,
// the tap should ask for the guild's details.
struct Choice {
    const char* name;
    Rank rank;
    GUI_GuildAllianceWindow::PARAM param;
    int guild;
    const char *box = "", *toast = "";
};
struct AllianceChoice : AllianceMap, testing::WithParamInterface<Choice> {};

TEST_P(AllianceChoice, IsTheMasters) {
    const Choice& c = GetParam();
    JoinGuild(50, {Member(7, c.rank)});
    // The master's id has to agree with the rank in the member list, so below R5 it goes to
    // another player.
    MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) { guild.MasterID = Player(c.rank == Rank::R5 ? 7 : 8); });
    // Guild 70 has already applied to his, which turns a tap on it into an answer to that
    // application.
    Receive(answer::GS_ALLIANCE_APPLY_NFY{
        .AllianceApply = answer::INFO_GUILD_ALLIANCE_APPLY{.RecvGuildID = Guild(50), .SendGuildID = Guild(70)}});
    step();
    Open<GUI_GuildAllianceWindow>(c.param);
    pass(1.5);  // until the camera has come down
    Tell(4, {Of(50, kMiddle - 1), Of(60, kBelow, 60, 0, {Guild(61)}), Of(61, kBelow, 60, 60), Of(70, kMiddle + 1)});
    Tap(c.guild, 0);
    std::string toast, box;
    // Polls for up to three seconds and stops at the first toast or box, since the tap need not
    // take effect at once.
    for (int i = 0; i < 30 && toast.empty() && box.empty(); ++i) {
        pass(0.1);
        toast = Toast();
        box = Box();
    }
    EXPECT_EQ(toast, c.toast);
    EXPECT_EQ(box, c.box);
    if (*c.toast != 0) return;
    if (*c.box == 0) {
        EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_BASE_INFO_REQ>()->GuildID()), Guild(c.guild));
        return;
    }
    Press("UI_COMMON_CONFIRM_YES");
    // The pending application outweighs the parameter: RequestChild is set in this case as well,
    // yet another request goes out than for guild 60.
    if (c.guild == 70) {
        EXPECT_EQ(ObjID(Asked<proto::GS_ALLIANCE_APPLY_ASSIGN_REQ>()->SendID()), Guild(70));
    } else if (c.param.RequestParent) {
        EXPECT_EQ(ObjID(Asked<proto::GS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ>()->RecvGuildID()), Guild(60));
    } else {
        EXPECT_EQ(ObjID(Asked<proto::GS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ>()->RecvGuildID()), Guild(60));
    }
}
INSTANTIATE_TEST_SUITE_P(
    Of, AllianceChoice,
    testing::Values(
        Choice{"HisOwn", Rank::R5, {.RequestParent = true}, 50, "", "GUILD_MESSAGE_GUILD_GROUP_WRONG_SELECT_6"},
        Choice{"NoMaster", Rank::R4, {.RequestParent = true}, 60}, Choice{"OnlyLooks", Rank::R5, {}, 60},
        Choice{"HasAParent", Rank::R5, {.RequestParent = true}, 61, "", "GUILD_MESSAGE_GUILD_GROUP_JOIN_FAIL"},
        Choice{"Above", Rank::R5, {.RequestParent = true}, 60, "GUILD_UI_GUILD_GROUP_DESC_6"},
        Choice{"Below", Rank::R5, {.RequestChild = true}, 60, "GUILD_UI_GUILD_GROUP_DESC_5"},
        Choice{"HasAskedFirst", Rank::R5, {.RequestChild = true}, 70, "GUILD_UI_GUILD_GROUP_DESC_7"}),
    [](const auto& info) { return info.param.name; });

TEST_F(AllianceMap, LeadsFromAFreePlaceToThePreferences) {
    JoinGuild(50, {Member(7, Rank::R1)});
    step();
    Open<GUI_GuildAllianceWindow>();
    pass(1.5);
    Tell(4, {Of(60, kMiddle, 60, 0, {Guild(61)}), Of(61, kMiddle, 60, 60)});
    Tap(0);
    // Selected() counts from zero and kAlliance from one.
    EXPECT_EQ(Opened<GUI_GuildPreferencesWindow>()->tabs.Selected() + 1, GUI_GuildPreferencesWindow::kAlliance);
}

TEST_F(AllianceMap, AsksTheGuildAboveAFreePlace) {
    Open<GUI_GuildAllianceWindow>({.RequestParent = true});
    pass(1.5);
    Listed below = Of(61, kMiddle, 60, 60);
    // This puts 61 at the GUILD_ALLIANCE_DEPTH of 3, so nobody may join beneath it.
    below.Depth = 3;
    Tell(4, {Of(60, kMiddle, 60, 0, {Guild(61)}), below});
    // Returns the toast of one tap. Old toasts are cleared first, so an empty result means that
    // this tap gave none, be it because a box came up or because nothing happened.
    const auto refusal = [&](std::size_t place) {
        ToastMessage::RemoveAll();
        pass(1);
        Tap(*Places()[place]);
        step();
        return Toast();
    };
    // Places come level by level: 0 is G60, 1 is G61, 2 is the free place beside it, 3 and 4 lie
    // below 61, and 5 and 6 lie below the free place 2, with no guild above them to ask.
    constexpr std::size_t kBelow60 = 2, kBelow61 = 3, kBelowNobody = 6;
    // Changes MasterID and AllianceID but not the rank in the member list, which was R4: it is the
    // id that makes him master here.
    const auto belongTo = [](std::int64_t alliance) {
        MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) {
            guild.MasterID = Player(7);
            guild.AllianceID = alliance;
        });
    };
    // The taps go through the obstacles in turn: no guild, not its master, already in the same
    // alliance, a guild too deep, a place under nobody. The last tap meets none and brings the
    // question.
    EXPECT_EQ(refusal(kBelow60), "GUILD_MESSAGE_GUILD_GROUP_WRONG_SELECT_2");
    JoinGuild(50, {Member(7, Rank::R4)});
    EXPECT_EQ(refusal(kBelow60), "GUILD_UI_NOTICE_ERROR_01");
    belongTo(60);
    EXPECT_EQ(refusal(kBelow60), "GUILD_MESSAGE_GUILD_GROUP_WRONG_SELECT_4");
    belongTo(50);
    EXPECT_EQ(refusal(kBelow61), "GUILD_MESSAGE_GUILD_GROUP_WRONG_SELECT_5");
    EXPECT_EQ(refusal(kBelowNobody), "");
    EXPECT_EQ(Box(), "");
    EXPECT_EQ(refusal(kBelow60), "");
    EXPECT_EQ(Box(), "GUILD_UI_GUILD_GROUP_DESC_6");
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(ObjID(Asked<proto::GS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ>()->RecvGuildID()), Guild(60));
}

TEST_F(AllianceMap, ListsGuildsPageByPage) {
    JoinGuild(50, {Member(7, Rank::R5)});
    GUI_GuildAllianceWindow& window = *Open<GUI_GuildAllianceWindow>();
    EXPECT_EQ(Asked<proto::GS_GUILD_LIST_REQ>()->Page(), 1);
    answer::GS_GUILD_LIST_ACK page{.Page = 1};
    for (int guild = 50; guild < 70; ++guild) page.Guilds.push_back({.GuildID = Guild(guild)});
    Answer(page);
    step();
    UISheet& sheet = *window.m_sheet_Guilds;
    EXPECT_EQ(sheet.ItemCount(), 19) << "without his own";
    EXPECT_TRUE(tap(*sheet.FindBlockGameObjectAt(0)));
    EXPECT_EQ(Asked<proto::GS_ALLIANCE_SEARCH_REQ>()->GuildID(), 51);

    const auto scrollToEnd = [&] {
        sheet.onEvent[eSheetEvent::DragStart]({});
        sheet.SetViewPosition(0, 1);
        sheet.onEvent[eSheetEvent::MomentumMoving]({});
    };
    scrollToEnd();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_LIST_REQ), 0) << "not within a second";
    pass(2);
    scrollToEnd();
    EXPECT_EQ(Asked<proto::GS_GUILD_LIST_REQ>()->Page(), 2);
    // Page 2 has just been asked for, so reaching the end again sends nothing.
    scrollToEnd();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_LIST_REQ), 0);
    Answer(answer::GS_GUILD_LIST_ACK{.Page = 2, .Guilds = {{.GuildID = Guild(80)}}});
    step();
    EXPECT_EQ(sheet.ItemCount(), 20);
    // Index 18 is the last row of page one, which was in view before the list grew from 19 to 20.
    EXPECT_TRUE(sheet.IsItemIndexInViewport(18)) << "where he was";
}

}  // namespace
}  // namespace game
