// The guild's research, from its tree to a donation.
#include "data/tables/CLIENT_GUILD_RESEARCH_UI_TECHTREE_1_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "model/guild/GuildPlayer.h"
#include "net/proto/GS_GUILD.h"
#include "platform/shop/FilledShop.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_DonationGoldPopup.h"
#include "ui/guild/GUI_GuildDonationInfoPopup.h"
#include "ui/guild/GUI_GuildTechPreInfoPopup.h"
#include "ui/guild/GUI_GuildTechTreeWindow.h"
#include "ui/items/GUI_ItemUseWindow.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

// Three researches that hang on each other: 6 takes 5 at level 2, and 7 takes 6 at level 1. Each
// of the two levels of research 5 consumes 5 of Resource.1 at 5 per donation, so a single donation
// covers a level.
struct GuildResearchWindow : GameFixture {
    GuildResearchWindow() {
        LoadSample<CLIENT_GUILD_RESEARCH_UI_TECHTREE_1_INFO>(R"(
            [TABLE]
            INDEX  Slot01             Slot02
            1      (GuildLab.5)       (GuildLab.6)
            2      (GuildLab.7)       -)")
            .PostLoad();
        LoadSample<COMMON_GUILD_RESEARCH_INFO>(R"(
            [TABLE]
            KIND  LV  Type  Requirements    Consumptions    ConsumptionsPerDonation  ConsumptionPerGoldDonation
            5     1   21    -               (Resource.1:5)  (Resource.1:5)           10
            5     2   21    -               (Resource.1:5)  (Resource.1:5)           10
            6     1   21    (GuildLab.5:2)  -               -                        0
            7     1   21    (GuildLab.6:1)  -               -                        0
            [DEFAULT]
            KIND  Name     Category
            5     Banners  21
            6     Drums    21
            7     Trumpets 21)");
        JoinGuild(50, {Member(7, Rank::R4)});
    }
    // Reports research 5 at the given level while level 2 stays open for it. Tell(1) therefore
    // means that level 2 is under way, shown as 1/2, and Tell(2) means that it is done. Researches
    // 6 and 7 are in neither list, so they aren't open.
    static void Tell(int level) {
        Receive(answer::GS_GUILD_RESEARCH_NFY{
            .GuildResearch = answer::INFO_GUILD_RESEARCH{.OpenedResearch = {{.Type = 21, .KIND = 5, .LV = 2}},
                                                         .Research = {{.KIND = 5, .LV = level}}}});
    }
};

TEST_F(GuildResearchWindow, LeadsToDonationsUntilItIsDone) {
    Tell(1);
    Open<GUI_GuildTechTreeWindow>();
    step();
    const auto window = Opened<GUI_GuildTechTreeWindow>();
    EXPECT_EQ(window->tabs.Selected(), 1) << "where something is open";
    window->tree.sheet->FindBlockGameObjectAt(0)->get<Button>()->click();
    step();
    const auto popup = Opened<GUI_GuildDonationInfoPopup>();
    EXPECT_EQ(popup->research->lbl_TechName->text + " " + popup->research->lbl_TechLevel->text, "Banners 1/2");
    MyGuild::GuildMemberContainer().Modify(
        7, [](GuildMemberObj& me) { me.LabContributeInfo = ContributeInfo{.Count = 3}; });
    // Nothing here gives the player Resource.1, so the click brings up a box, and its first button
    // swaps the tree for the item window.
    popup->sheetAsset->GetSheetBlockHandler<GUI_GuildDonationInfoPopup::Block>(0)->btnDonate->click();
    Box();
    Press(Buttons().front());
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_GuildTechTreeWindow>());
    Opened<GUI_ItemUseWindow>()->OnGoBackFromTitleMenu();
    step();
    EXPECT_TRUE(window->IsOpened() && popup->IsOpened()) << "he comes back to both";
    popup->btn_DonationGold->click();
    step();
    ASSERT_TRUE(scene->IsDisplayOpened<GUI_DonationGoldPopup>());
    // Level 2 is finished while the gold popup is still up. The report alone has to close that
    // popup and the one below it, without a click.
    Tell(2);
    EXPECT_EQ(Toast(), "GUILD_RESEARCH_COMPLETE");
    EXPECT_FALSE(popup && popup->IsOpened());
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_DonationGoldPopup>()) << "it would pay for the next level";
}

TEST_F(GuildResearchWindow, TakesNoGoldForALevelThatOthersHaveCompleted) {
    const FilledShop shop;
    Tell(1);
    Open<GUI_GuildDonationInfoPopup>({.research = 5, .level = 2});
    step();
    Opened<GUI_GuildDonationInfoPopup>()->btn_DonationGold->click();
    step();
    Opened<GUI_DonationGoldPopup>()->btn_Ok->click();
    EXPECT_NE(Box(), "") << "he has none";
    Press(Buttons().front());
    step();
    // The level is finished while the player is in the shop. He then gets exactly the 10 gold that
    // one donation costs, so a lack of gold can't be the reason why no request goes out.
    Tell(2);
    Give(EnumResourcePoint::Gold, 10);
    while (HistoryManager::Instance().HasHistory()) HistoryManager::Instance().UndoUIHistory();  // back from the shop
    step();
    // Going back restores the gold popup but not the donation popup below it, and the restored one
    // must send nothing for the finished level.
    EXPECT_FALSE(Opened<GUI_GuildDonationInfoPopup>());
    Opened<GUI_DonationGoldPopup>()->btn_Ok->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ), 0);
}

TEST_F(GuildResearchWindow, LeadsToWhatAResearchTakes) {
    Tell(1);
    Open<GUI_GuildTechTreeWindow>();
    step();
    // Block 1 is Slot02 of the first row, research 6. It needs research 5 at level 2, which is
    // still at 1, so the popup shows it as lacking.
    Opened<GUI_GuildTechTreeWindow>()->tree.sheet->FindBlockGameObjectAt(1)->get<Button>()->click();
    step();
    const auto popup = Opened<GUI_GuildTechPreInfoPopup>();
    EXPECT_TRUE(popup->go_Lacking->active());
    EXPECT_FALSE(popup->btn_Open->object().active()) << "the server would refuse it";
    // Research 5 is open, so its requirement leads on to the donation popup.
    popup->needs.sheet->GetSheetBlockHandler<NeedBlock>(0)->btnRequirement->click();
    step();
    EXPECT_FALSE(popup && popup->IsOpened());
    EXPECT_TRUE(Opened<GUI_GuildDonationInfoPopup>()) << "for what it needs";

    Open<GUI_GuildTechPreInfoPopup>({.research = 7, .level = 1});
    step();
    const auto another = Opened<GUI_GuildTechPreInfoPopup>();
    EXPECT_EQ(another->research.lbl_TechName->text, "Trumpets");
    // Research 7 needs 6, and 6 isn't open, so there is nothing to donate to. The same popup stays
    // and turns to research 6 instead.
    tap(another->needs.sheet->GetSheetBlockHandler<NeedBlock>(0)->object());
    step();
    ASSERT_TRUE(another->IsOpened()) << "what it needs isn't open either";
    EXPECT_EQ(another->research.lbl_TechName->text, "Drums");

    // With 5 at level 2 the need of research 6 is met, so the popup offers to open it.
    Tell(2);
    Open<GUI_GuildTechPreInfoPopup>({.research = 6, .level = 1});
    step();
    EXPECT_TRUE(Opened<GUI_GuildTechPreInfoPopup>()->go_Ready->active());
    Opened<GUI_GuildTechPreInfoPopup>()->btn_Open->click();
    EXPECT_EQ(Asked<proto::GS_GUILD_RESEARCH_OPEN_REQ>()->Kind(), 6);
}

}  // namespace
}  // namespace game
