// Members of a guild help each other: with their work, and with resources that fit into a depot.
#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_BUILDING_DEPOT_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "model/base/BuildingContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_BASE.h"
#include "net/proto/GS_GUILD.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildSupplyPopup.h"
#include "ui/guild/GUI_GuildSupportDistributionPopup.h"
#include "ui/guild/GUI_GuildSupportResourcePopup.h"
#include "ui/guild/GUI_GuildSupportWindow.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {
using Window = GUI_GuildSupportWindow;
using enum EnumResourcePoint;

// Plays the guild support window and its popups, from packets received to requests sent. A test
// gives the player his depot, his stock and his mates' data, opens a page, clicks its controls and
// reads which requests went out. Player 7 is the one who plays, 8 and 9 are his mates. Asked takes
// the oldest request away as it reads it, so HasAskedNothing afterwards speaks of those that are
// left. A step() has to pass between a change and the reading of what a sheet shows.
struct GuildSupport : GameFixture {
    GuildSupport() {
        // The personal page opens from a depot of level 3 on, and 100 is the least amount of one
        // asset that can be sent.
        LoadSample<COMMON_GUILD_SUPPORT_ASSET_INFO>(R"(
            [CONST]
            SUPPORT_REQUIREMENT_LEVEL  3
            SUPPORT_ASSET_MIN_COUNT    100
            SUPPORT_ASSET_PARTY_RECEIVE_RATE  2000)");
        // A unit of iron fills 5 of the receiver's depot and a dollar 20, so the room counts in
        // sizes and not in units.
        LoadSample<COMMON_CONST_INFO>("[CONST]\nRESOURCE_SIZE_IRON 5\nRESOURCE_SIZE_DOLLAR 20\n");
        // These rows give the mates their room, 1000 at level 1 and 5000 at level 2. The player's
        // own level 3 has no row, so no test may lean on its capacity.
        LoadSample<COMMON_BUILDING_DEPOT_INFO>("[TABLE]\nKIND Level CarryingCapacity\n304 1 1000\n304 2 5000");
        JoinGuild(50, {Member(7, Rank::R4), Member(8, Rank::R1), Member(9, Rank::R1)});
    }
    // Names the same BuildingID at each call, so that a later call changes the level of the same
    // depot instead of adding another.
    static void Build(int depot) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Buildings = {{.BuildingID = BuildingContainer::IDOf(eBuildingKind::DEPOT),
                           .LV = depot,
                           .Status = static_cast<std::int8_t>(eBuildingStatus::Enable)}}});
    }
    // The Ref can turn empty once the window has closed, which is why later checks test it before
    // they ask IsOpened.
    Ref<Window> OpenPage(Window::UIState state) {
        Open<Window>({state});
        step();
        return Opened<Window>();
    }
};

TEST_F(GuildSupport, HelpsRowAfterRow) {
    // Tasks 1 and 2 belong to member 8 and task 3 to the player. His own arrives last and still
    // takes row 0, so rows 1 and 2 hold tasks 1 and 2.
    for (int task = 1; task <= 3; ++task) {
        Receive(answer::GS_GUILD_MEMBER_WORKERS_NFY{
            .Workers = {{.MaxCount = 5,
                         .TimedTask = {{.TaskUID = task,
                                        .GameObjID = ObjID(EnumCategory::Building, 1, 1),
                                        .OwnerID = Player(task == 3 ? 7 : 8),
                                        .Acceleration = EnumAcceleration::Upgrade}}}}});
    }
    const auto window = OpenPage(Window::UIState::Support);
    const auto tapRow = [&](int row) {
        window->work->sheetSupport->FindBlockGameObjectAt(row)->get<Button>()->click();
    };
    const auto asked = [&] { return Asked<proto::GS_GUILD_HELP_MEMBER_REQ>()->TaskUIDs(); };
    tapRow(0);
    EXPECT_TRUE(HasAskedNothing()) << "his own work comes first, and he can't help himself";
    // The second tap meets a task whose request is still out. If it were sent as well, the second
    // request read below would name task 1 again instead of 2.
    tapRow(1);
    tapRow(1);
    tapRow(2);
    EXPECT_EQ(asked()[0], 1);
    EXPECT_EQ(asked()[0], 2) << "the first answer isn't there yet";
    window->btn_Support->click();
    EXPECT_TRUE(HasAskedNothing()) << "nobody is helped twice";
    // Two requests are out, so it takes two refusals to free both tasks. The button then asks for
    // both in a single request, hence the size of 2.
    for (int answers = 0; answers < 2; ++answers) Refuse(ePACKET_ID::GS_GUILD_HELP_MEMBER_ACK, 1);
    window->btn_Support->click();
    EXPECT_EQ(asked().size(), 2u);
}

TEST_F(GuildSupport, OpensToOneOnlyWithALargeDepot) {
    // The order matters, because a depot stays built for the rounds after it: 0 stands for no
    // depot and has to come first. Level 2 lies just below the required 3.
    for (const int depot : {0, 2, 3}) {
        SCOPED_TRACE(depot);
        if (depot) Build(depot);
        const auto window = OpenPage(Window::UIState::Distribute_Personal);
        EXPECT_EQ(window->one.object().active(), depot == 3);
        // Without any depot the page stays shut in silence; the notice is for a depot that is too
        // small.
        EXPECT_EQ(Toast(), depot == 2 ? "GUILD_NOTICE_NOT_OPEN_SUPPORT_TAB2" : "");
        // A notice left from level 2 would be read again in the round for level 3, which expects
        // none.
        ToastMessage::RemoveAll();
        scene->CloseDisplay<Window>();
        step();
    }
}

TEST_F(GuildSupport, SendsWhatHeHasAndTheDepotTakes) {
    Build(3);
    // Each asset meets another limit: food the player's stock, iron the receiver's room, and
    // dollars the least amount.
    Give(Food, 700);
    Give(Iron, 5000);
    Give(Dollar, 50);
    Receive(answer::GS_GUILD_MEMBER_DEPOT_INFO_ACK{
        .GuildID = 50, .MemberDepotInfo = {{.UserID = Player(8), .DepotLv = 1}, {.UserID = Player(9), .DepotLv = 2}}});
    const auto window = OpenPage(Window::UIState::Distribute_Personal);
    const auto counts = [&] {
        std::string text;
        for (const auto& asset : window->one->assets) text += " " + std::to_string(asset.count.Count());
        return text;
    };
    // The number takes effect with submit, as when a player confirms what he has typed.
    const auto type = [&](std::size_t asset, const char* number) {
        auto* const input = window->one->assets.objectAt(asset).find("input")->get<Input>();
        input->value = number;
        input->submit();
    };
    const auto tap = [&](std::size_t asset, const char* button) {
        window->one->assets.objectAt(asset).find(button)->get<Button>()->click();
    };
    const auto slide = [&](std::size_t asset, float part) {
        window->one->assets.objectAt(asset).find("slider")->get<Slider>()->slideTo(part);
    };
    // Row 1 is member 9, as ReceiverID shows further down. His depot of level 2 sets the room of
    // 5000 for the cases below.
    window->one->sheet_Member->FindBlockGameObjectAt(1)->get<Button>()->click();
    step();
    // The cases run in order on the same window, and each starts from the amounts that the one
    // before has left.
    const struct {
        const char* name;
        std::function<void()> choose;
        const char* counts;
    } cases[] = {
        {"more than he has", [&] { type(0, "9999"); }, " 700 0 0 0"},
        {"of iron each takes five", [&] { type(2, "9999"); }, " 700 0 860 0"},
        {"fewer than the least", [&] { type(0, "3"); }, " 100 0 860 0"},
        {"and then none", [&] { tap(0, "btn_Minus"); }, " 0 0 860 0"},
        {"a tenth of the depot", [&] { slide(0, 0.1f); }, " 590 0 860 0"},
        {"of that, more than he has", [&] { slide(0, 0.5f); }, " 700 0 860 0"},
        {"none of it", [&] { slide(0, 0); }, " 0 0 860 0"},
        {"the least at once", [&] { tap(0, "btn_Plus"); }, " 100 0 860 0"},
        {"too few to send", [&] { tap(3, "btn_Plus"); }, " 100 0 860 0"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        c.choose();
        step();
        EXPECT_EQ(counts(), c.counts);
    }

    window->one->sheet_Member->FindBlockGameObjectAt(1)->get<Button>()->click();
    step();
    EXPECT_EQ(counts(), " 100 0 860 0") << "it is for him already";

    window->btn_Support->click();
    step();
    const auto popup = Opened<GUI_GuildSupportResourcePopup>();
    popup->btn_Ok->click();
    // This click comes before the answer and must not send the same assets again.
    popup->btn_Ok->click();
    const auto& sent = *Asked<proto::GS_GUILD_SUPPORT_ASSET_REQ>();
    EXPECT_EQ(sent.ReceiverID()[0], 9);
    // Food and iron are sent; the two assets that stand at 0 are left out.
    EXPECT_EQ(sent.SupportAsset().size(), 2u);
    EXPECT_TRUE(HasAskedNothing());

    // With the flag off, the answer closes the popup alone and the window stays for another gift.
    LocalData::SupportAssetShowDirection = false;
    Answer(answer::GS_GUILD_SUPPORT_ASSET_ACK{});
    step();
    EXPECT_FALSE(popup && popup->IsOpened());
    EXPECT_TRUE(window->IsOpened());
    EXPECT_EQ(counts(), " 0 0 0 0") << "for the next one he chooses anew";
    LocalData::SupportAssetShowDirection = true;
    // Without an entry to clear, the check for an empty history would hold even if nobody cleared
    // it.
    HistoryManager::Instance().Push_History("GUI_GuildWindow", {});
    window->one->sheet_Member->FindBlockGameObjectAt(0)->get<Button>()->click();
    step();
    type(0, "100");
    step();
    window->btn_Support->click();
    step();
    Opened<GUI_GuildSupportResourcePopup>()->btn_Ok->click();
    Answer(answer::GS_GUILD_SUPPORT_ASSET_ACK{});
    EXPECT_FALSE(window && window->IsOpened()) << "the first time he sees it leave";
    EXPECT_FALSE(LocalData::SupportAssetShowDirection);
    EXPECT_FALSE(HistoryManager::Instance().HasHistory()) << "the next window's way back is the map";
}

TEST_F(GuildSupport, KnowsTheDepotsAfterALogin) {
    Build(3);
    OpenPage(Window::UIState::Distribute_Personal);
    // Takes the first request away, so that the count at the end holds just the one made after the
    // login.
    ASSERT_TRUE(Asked<proto::GS_GUILD_MEMBER_DEPOT_INFO_REQ>());
    Answer(answer::GS_GUILD_MEMBER_DEPOT_INFO_ACK{
        .GuildID = 50, .MemberDepotInfo = {{.UserID = Player(8), .DepotLv = 1}, {.UserID = Player(9), .DepotLv = 2}}});
    JoinGuild(50, {Member(7, Rank::R4), Member(8, Rank::R1), Member(9, Rank::R1)});  // a login replaces them, too
    // The new member records come without the depot levels answered above, so the page, still
    // open, has to ask for them again.
    GameEventHandler::Instance().AddUpdatedEvent(ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_MEMBER_DEPOT_INFO_REQ), 1);
}

TEST_F(GuildSupport, SharesAPartAmongSome) {
    // No depot is built here: the level that the personal page requires doesn't bar this one.
    Give(Food, 5000);
    const auto window = OpenPage(Window::UIState::Distribute_Random);
    auto* const input = window->some.object().find("inpt_AssetValue")->get<Input>();
    input->value = "3000";
    input->submit();
    step();
    window->btn_Support->click();
    step();
    // The popup shows what one receiver gets: 3000 shared among 5 is 600.
    EXPECT_EQ(Opened<GUI_GuildSupportDistributionPopup>()->lbl_AssetValue->text, "600");
    Opened<GUI_GuildSupportDistributionPopup>()->btn_Ok->click();
    const auto& sent = *Asked<proto::GS_GUILD_SUPPORT_ASSET_REQ>();
    EXPECT_EQ(std::tuple(sent.SupportType(), sent.ReceiverCount()), std::tuple(2, 5));
    // Closing the popup doesn't end the wait, so the one opened next has to know that a request is
    // still out.
    Opened<GUI_GuildSupportDistributionPopup>()->btn_Cancel->click();  // he doesn't wait for the answer
    step();
    window->btn_Support->click();
    step();
    Opened<GUI_GuildSupportDistributionPopup>()->btn_Ok->click();
    EXPECT_TRUE(HasAskedNothing()) << "he would pay twice";
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_GuildSupportDistributionPopup>()) << "the answer was lost";
}

TEST_F(GuildSupport, IsTakenOneByOne) {
    // With 3600 seconds to run, a support sent 3000 seconds ago has 600 left, and one sent 10
    // seconds ago has 3590.
    LoadSample<COMMON_GUILD_SUPPORT_ASSET_INFO>(R"(
        [TYPETABLE]
        KIND  ExpiredCount  ActivePeriod  StoragePeriod
        1     2             3600          3600)");
    const std::int64_t now = std::chrono::floor<std::chrono::seconds>(RealTimer::UtcNow()).time_since_epoch().count();
    const auto send = [&](int id, int secondsAgo, bool isTaken = false) {
        return answer::INFO_GUILD_SUPPORT_ASSET{.SupportID = ObjID(1, id),
                                                .ReceiverID = 7,
                                                .SenderID = 8,
                                                .SupportType = 1,
                                                .DateUTC = now - secondsAgo,
                                                .Assets = {ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 500)},
                                                .RewardFlag = isTaken};
    };
    Receive(answer::GS_GUILD_SUPPORT_ASSET_NFY{.SupportAsset = {send(1, 10), send(2, 3000), send(3, 20, true)}});
    Open<GUI_GuildSupplyPopup>();
    const auto popup = Opened<GUI_GuildSupplyPopup>();
    // A minus marks a support that can't be received. The step comes first, so that the sheet has
    // taken in the latest packet.
    const auto order = [&] {
        step();
        std::string ids;
        for (const auto* row : popup->sheetSupply->GetAllItemDatas<GUI_GuildSupplyPopup::ItemData>()) {
            ids += std::to_string(row->supply->MyObjID.DatabaseID()) + (row->canReceive ? "" : "-") + " ";
        }
        return ids;
    };
    EXPECT_EQ(order(), "2 1 3- ") << "what will be gone first";
    const auto take = [&](int row) {
        popup->sheetSupply->GetSheetBlockHandler<GUI_GuildSupplyPopup::Block>(row)->btnReceive->click();
    };
    // Two taps on the first row make one request, for support 2. The second row may ask for
    // support 1 while that is unanswered.
    take(0), take(0), take(1);
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_SUPPORT_ASSET_ASSIGN_REQ>()->SupportAsset()).DatabaseID(), 2u);
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_SUPPORT_ASSET_ASSIGN_REQ>()->SupportAsset()).DatabaseID(), 1u);
    EXPECT_TRUE(HasAskedNothing());
    // The answer brings support 2 back as taken. It falls behind 1 but stays ahead of 3, having
    // 600 seconds left against 3580.
    Answer(answer::GS_GUILD_SUPPORT_ASSET_ASSIGN_ACK{.GuildSupportAsset = send(2, 3000, true)});
    EXPECT_EQ(order(), "1 2- 3- ");
}

}  // namespace
}  // namespace game
