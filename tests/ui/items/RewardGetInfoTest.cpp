/*
 * Finds where an item can be got and leads the player there. CLIENT_REWARD_GET_INFO ties kinds of
 * source to rewards; FindRewardSources combines it with the monster, mission, recipe and building
 * tables, and the popup shows a shop entry and a sorted list of other sources. A click, or
 * GotoRewardSource, then opens the way or tells what stands against it, and the guide stays until
 * the way is really taken. The tests call PostLoad after each load of that table, before looking
 * anything up.
 */
#include "core/events/Raise.h"
#include "data/tables/CLIENT_REWARD_GET_INFO.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_UNIT_MISSION_INFO.h"
#include "model/Holdings.h"
#include "model/field/RaderSearchContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_GLOBALPVP.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"

namespace game {
namespace {

struct RewardGetInfo : GameFixture {  // steel comes from monsters, missions, a recipe, the depot and the shop
    RewardGetInfo() {
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name NameDesc\n7 Steel \"It is hard.\"\n8 Wood \"It grows.\"");
        // The rows are out of order, so the popup has to sort them: Tank, Bear, Wolf, with the
        // highest type and level first.
        LoadSample<COMMON_MONSTER_INFO>(R"(
            [TABLE]
            KIND  Level  Name  Type  Rewards
            1     5      Wolf  1     (Item.7:1)
            2     30     Tank  3     (Item.7:1)
            3     10     Bear  2     (Item.7:1))");
        LoadSample<COMMON_UNIT_MISSION_INFO>("[TABLE]\nKIND Rewards\n1 (Item.7:1)\n2 (Item.7:1)");
        LoadSample<COMMON_BUILDING_INFO>("[DEFAULT]\nKIND Name\n102 Center\n304 Depot");
        LoadSample<COMMON_ITEM_CRAFT_INFO>("[TABLE]\nKIND Type Product\n4 CraftItem (Item.7:1)");
        // 109 becomes the shop entry, the other kinds the rows of the list. Item 8 appears nowhere
        // here, so it has no source.
        LoadSample<CLIENT_REWARD_GET_INFO>(
            "[TABLE]\nKIND Rewards\n1 (Item.7)\n3 (Item.7)\n4 (Item.7)\n5 (Item.7)\n109 (Item.7)")
            .PostLoad();
    }
    static constexpr std::uint64_t kSteel = ObjID::MakeContentID(EnumCategory::Item, 7);
};

TEST_F(RewardGetInfo, ListsEachSourceInItsPlace) {
    GUI_RewardGetInfoPopup& popup = *Open<GUI_RewardGetInfoPopup>({.ContentID = kSteel});
    EXPECT_EQ(popup.m_lblTargetName->text, "Steel");
    EXPECT_EQ(popup.m_Sheet->GetAllItemDatas<ShopSource>().size(), 1u);
    std::string names;
    for (const RewardSource* const source : popup.m_Sheet->GetAllItemDatas<RewardSource>()) names += source->name + " ";
    EXPECT_EQ(names, "INVENTORY_UI_COMBINE Depot Center Tank Bear Wolf ");  // one row for both missions
    const auto sources = FindRewardSources(kSteel).others;
    EXPECT_EQ(sources[0].refusal, "E_ITEM_CANNOT_COMBINE");  // the recipe has no ingredients
    EXPECT_EQ(sources[1].refusal, "COMMON_ERROR_GET_REWARDS_MOVE_DEPOT");
    Build(eBuildingKind::DEPOT, 1);
    // The refusal is worked out at each search. The copy in sources keeps its old text, so a new
    // search is needed after the Depot is built.
    EXPECT_EQ(FindRewardSources(kSteel).others[1].refusal, "");
}

// An item without a source and an ID of 0 are both turned down by CanOpen, and opening the popup
// for such an item gives nothing instead of an empty list.
TEST_F(RewardGetInfo, OpensOnlyForWhatHasASource) {
    const std::uint64_t wood = ObjID::MakeContentID(EnumCategory::Item, 8);
    EXPECT_TRUE(GUI_RewardGetInfoPopup::CanOpen(kSteel));
    EXPECT_FALSE(GUI_RewardGetInfoPopup::CanOpen(wood));
    EXPECT_FALSE(GUI_RewardGetInfoPopup::CanOpen(0));
    EXPECT_FALSE(Open<GUI_RewardGetInfoPopup>({.ContentID = wood}));
}

TEST_F(RewardGetInfo, LeavesForTheShopWhenItSellsAny) {
    LoadSample<CLIENT_REWARD_GET_INFO>("[TABLE]\nKIND Rewards\n102 (Item.7)").PostLoad();
    LoadSample<CLIENT_SHOP_PACKAGE_INFO>("[TABLE]\nKIND PackageKinds\n102 54,55");
    // The package list isn't part of the fixture and may hold entries from elsewhere, so it is
    // emptied before the test counts on nothing being sold.
    PaymentManager::PackageShop().AllClear();
    // Reports whether a click on the shop entry closed the guide. It must stay until one of 54 and
    // 55 is on sale and the store is ready; 55 alone is enough.
    const auto leaves = [&] {
        GUI_RewardGetInfoPopup& popup = *Open<GUI_RewardGetInfoPopup>({.ContentID = kSteel});
        popup.m_Sheet->GetSheetBlockHandler<GUI_RewardGetInfoPopup::ShopBlock>(0)->Button_goto->click();
        step();
        return !popup.IsOpened();
    };
    EXPECT_FALSE(leaves());
    ServerShopPackageInfoEx row;
    row.CASHPACK_KIND = 55;
    PaymentManager::PackageShop().Add({.row = row});
    EXPECT_FALSE(leaves()) << "the shop isn't ready";
    PaymentManager::SetReadyStore(true);
    EXPECT_TRUE(leaves());
    // The flag is set through the class and not the fixture, so it is put back for the tests that
    // follow.
    PaymentManager::SetReadyStore(false);
}

TEST_F(RewardGetInfo, LeadsToEachSource) {
    LoadSample<CLIENT_REWARD_GET_INFO>("[TABLE]\nKIND Rewards\n1 (Item.7)\n3 (Item.7)\n5 (Item.7)\n6 (Item.7)")
        .PostLoad();
    LoadSample<COMMON_ITEM_CRAFT_INFO>("[TABLE]\nKIND Type Consumptions Product\n4 CraftItem (Item.8:5) (Item.7:1)");
    LoadSample<COMMON_GLOBAL_PVP_INFO>("[SEASON]\nKIND Requirements\n1 -");
    // Says what the player has left behind: with Nothing the guide and the bag both stay, with
    // Guide the bag alone stays, with Everything both close.
    enum Left { Nothing, Guide, Everything };
    const struct {
        EnumRewardGetKind kind;
        const char* window;
        Left left;
    } cases[] = {
        {EnumRewardGetKind::ItemMix, "GUI_ItemMixPopup", Guide},
        {EnumRewardGetKind::UnitMission, "", Everything},             // to the missions' building
        {EnumRewardGetKind::Monster, "GUI_AssetCashPopup", Nothing},  // a search costs gold
        {EnumRewardGetKind::ArenaShop, "GUI_GlobalPvPMarketWindow", Everything},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.kind));
        const Ref bag = Open<GUI_InventoryWindow>();
        const Ref guide = Open<GUI_RewardGetInfoPopup>({kSteel, {"GUI_InventoryWindow"}});
        const int row =
            guide->m_Sheet->FindItemIndexByData<RewardSource>([&](auto& each) { return each.kind == c.kind; });
        guide->m_Sheet->GetSheetBlockHandler<GUI_RewardGetInfoPopup::Block>(row)->m_btnGoto->click();
        // The arena opens after the server's answer. The guide must still be there between the
        // click and Answer, so this comes before the step.
        if (c.kind == EnumRewardGetKind::ArenaShop) {
            EXPECT_TRUE(guide->IsOpened()) << "until the server lets him in";
            EXPECT_TRUE(Asked<proto::GS_GLOBALPVP_ENTER_MAIN_REQ>());
            Answer(answer::GS_GLOBALPVP_ENTER_MAIN_ACK{});
        }
        step();
        if (*c.window) EXPECT_TRUE(scene->IsDisplayOpened(c.window));
        EXPECT_EQ(guide->IsOpened(), c.left == Nothing);
        EXPECT_EQ(bag->IsOpened(), c.left != Everything);
        scene->CloseDisplay(c.window);
        guide->Close();
    }
}
TEST_F(RewardGetInfo, StaysUntilAMonsterIsFound) {
    LoadSample<CLIENT_REWARD_GET_INFO>("[TABLE]\nKIND Rewards\n1 (Item.7)").PostLoad();
    // Prepares a search that needs no gold: the mission named by the constant is finished, a radar
    // base stands and one search point is there. In the test above, without these, a click on a
    // monster asks about gold.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nOPEN_MISSIONKIND_FIELDMOVE 33");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    Build(eBuildingKind::RADARBASE, 1);
    Give(EnumResourcePoint::CommanderSearchPoint, 1);
    const Ref guide = Open<GUI_RewardGetInfoPopup>({kSteel});
    // Row 0 is Tank and row 1 Bear, clicked a second apart. The first search is still unanswered,
    // so the second click must neither send a request nor change the selected level from 30 to 10.
    for (const int row : {0, 1}) {
        guide->m_Sheet->GetSheetBlockHandler<GUI_RewardGetInfoPopup::Block>(row)->m_btnGoto->click();
        pass(1);
    }
    EXPECT_EQ(Asked<proto::GS_FIELD_SEARCH_REQ>()->Level(), 30) << "the tank comes first";
    EXPECT_TRUE(HasAskedNothing()) << "another search might cost gold";
    EXPECT_EQ(User::RaderSearchContainer().selected.level, 30) << "the answer will be about the tank";
    Raise(DATA_BASE_INFO_SEARCH{});  // somebody has beaten a monster that an earlier search had found
    step();
    EXPECT_TRUE(guide->IsOpened());
    // Monster 2 is Tank, the one asked for. This answer closes the guide, which the general event
    // before it must not do.
    Answer(answer::GS_FIELD_SEARCH_ACK{.IsNewSearch = true,
                                       .SearchTarget = {{.GameObjID = ObjID(EnumCategory::Monster, 2, 1), .PosX = 5}}});
    step();
    EXPECT_FALSE(guide && guide->IsOpened());
}

struct WaysToHeroes : GameFixture {};

// At first each way is shut: a toast gives the reason and the callback isn't run, so left stays 0.
// Once the player has joined a guild, the festival way opens the guild window and left becomes 1.
TEST_F(WaysToHeroes, LeadThereOrSayWhyNot) {
    using enum EnumRecruitGuideHero;
    const struct {
        EnumRecruitGuideHero way;
        const char* refusal;
    } cases[] = {{Gacha, "BASE_BUILDING_WORKSHOP_SALES_GUIDE_08"},
                 {Event, "E_SPECIAL_EVENT_NONE"},
                 {TotalWar, "E_SPECIAL_EVENT_NONE"},
                 {GuildFestival, "COMMON_UI_POPUP_CAMMANDER_CONDITION_SOLO"}};
    int left = 0;
    std::string told;
    const auto go = [&](EnumRecruitGuideHero way) {
        GotoRewardSource(ShopSource{.kind = EnumRewardGetKind::Shop_Hero, .itemKind = 7, .recruitGuide = way},
                         [&] { ++left; });
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.refusal);
        go(c.way);
        EXPECT_EQ(Toast(), c.refusal);
        // Removed so that the next Toast can't be the one from this round.
        ToastMessage::RemoveAll();
    }
    // Kind 102 has a package row but nothing on sale; 103 and 109 have no row. The three refusals
    // differ, and told joins them in that order.
    LoadSample<CLIENT_SHOP_PACKAGE_INFO>("[TABLE]\nKIND PackageKinds\n102 54");
    PaymentManager::PackageShop().AllClear();
    for (const int kind : {102, 103, 109}) {
        GotoRewardSource(ShopSource{.kind = static_cast<EnumRewardGetKind>(kind), .itemKind = 7}, [&] { ++left; });
        told += Toast() + " ";
        ToastMessage::RemoveAll();
    }
    EXPECT_EQ(told, "BASE_BUILDING_WORKSHOP_SALES_GUIDE_02 E_PURCHASE_NOT_FOR_SALE E_PURCHASE_HERO_NOT_FOR_SALE ");
    EXPECT_EQ(left, 0) << "the guide stays";
    JoinGuild(50, {Member(7, Rank::R1)});
    go(GuildFestival);
    EXPECT_EQ(left, 1);
    EXPECT_TRUE(scene->IsDisplayOpened("GUI_GuildWindow")) << "there is no festival now";
}

}  // namespace
}  // namespace game
