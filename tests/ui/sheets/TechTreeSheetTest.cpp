/*
 * Checks the tech tree on two sources: the player's own lab techs, shown in a window, and the
 * guild's research, asked directly without a sheet. The fixture lays out a tiny tree whose third
 * tech depends on the first two. Tests change the player's levels, refresh the tree and read its
 * nodes back as one line of text.
 */
#include "data/tables/CLIENT_LAB_UI_TECHTREE_BATTLE_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Named.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/base/LabContainer.h"
#include "model/guild/GuildPlayer.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/sheets/TechTreeSheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

class GUI_TreeWindow final : public WindowDisplay {
public:
    TechTreeSheet tree{"tree"};

protected:
    void OnBuilt() override { tree.Bind(*this); }
};
const Named<GUI_TreeWindow> s_window;

struct TechTrees : GuiFixture {  // 1 and 2 lead to 3, which leads to 4
    TechTrees() {
        // A Parent entry gives the row and the slot of a cell that leads to this one: (Parent.1:1)
        // is Guns in row 1, Slot01, and (Parent.1:3) is Boots in row 1, Slot03. PostLoad is called
        // on the table once its rows are read.
        LoadSample<CLIENT_LAB_UI_TECHTREE_BATTLE_INFO>(R"(
            [TABLE]
            INDEX  Slot01   Slot02                            Slot03
            1      (Lab.1)  -                                 (Lab.2)
            2      -        (Lab.3),(Parent.1:1),(Parent.1:3) -)")
            .PostLoad();
        LoadSample<COMMON_LAB_INFO>(R"(
            [TABLE]
            KIND  LV  Requirements           RequirementsOR
            1     1   (Building.2:3)         -
            1     2   (Building.2:9)         -
            2     1   -                      -
            3     1   (Lab.1:2),(Lab.2:1)    -
            [DEFAULT]
            KIND  Name
            1     Guns
            2     Boots
            3     Tanks)");
        Build(eBuildingKind::LAB, 3);
        window = Open<GUI_TreeWindow>();
        window->tree.Show(CLIENT_LAB_UI_TECHTREE_BATTLE_INFO::Instance(), std::make_shared<LabTechs>());
        step();
    }
    std::string States() {  // "Guns 0/2 ok, ..."
        std::string text;
        for (const TechNode* const node : window->tree.sheet->GetAllItemDatas<TechNode>()) {
            // Nodes of kind 0 hold no tech.
            if (node->kind == 0) continue;
            text += node->name + " " + std::to_string(node->level) + "/" + std::to_string(node->highest) +
                    (node->canLearn ? " ok, " : ", ");
        }
        return text;
    }
    // Writes the level straight into the player's container, so the tests call Refresh on the tree
    // before they read it again.
    static void Learn(std::int32_t kind, std::int32_t level) { User::LabContainer().Upsert(LabLevel{kind, level}); }
    Ref<GUI_TreeWindow> window;
};

TEST_F(TechTrees, TellWhatCanBeLearned) {
    EXPECT_EQ(window->tree.sheet->ItemCount(), 10);
    EXPECT_EQ(States(), "Guns 0/2 ok, Boots 0/1 ok, Tanks 0/1, ");
    Learn(1, 1);
    Learn(2, 1);
    window->tree.Refresh();
    // Tanks want Guns at 2 and Boots at 1. Guns stay ok although their level 2 wants the building
    // at 9 and it is at 3, and Boots stay ok at their highest level, so ok doesn't mean that the
    // next level can be started.
    EXPECT_EQ(States(), "Guns 1/2 ok, Boots 1/1 ok, Tanks 0/1, ") << "guns aren't far enough";
    Learn(1, 2);
    window->tree.Refresh();
    EXPECT_EQ(States(), "Guns 2/2 ok, Boots 1/1 ok, Tanks 0/1 ok, ");
}

TEST_F(TechTrees, ShowForWhatTheGuildDonates) {
    LoadSample<COMMON_GUILD_RESEARCH_INFO>(R"(
        [TABLE]
        KIND  LV  Consumptions
        5     1   -
        5     2   (Resource.1:100),(Resource.2:100)
        [DEFAULT]
        KIND  Name     Category
        5     Banners  20)");
    JoinGuild(50, {Member(7, Rank::R4)});
    Receive(answer::GS_GUILD_RESEARCH_NFY{
        .GuildResearch = answer::INFO_GUILD_RESEARCH{.OpenedResearch = {{.Type = 20, .KIND = 5, .LV = 2}},
                                                     .Contribution = {{.LabKIND = 5, .KIND = 1, .Value = 100}},
                                                     .Research = {{.KIND = 5, .LV = 1}}}});
    const GuildTechs guild;
    EXPECT_EQ(guild.LevelOf(5), 1);
    EXPECT_EQ(guild.HighestOf(5), 2);
    EXPECT_EQ(guild.LookOf(5).name, "Banners");
    ASSERT_TRUE(guild.ProgressOf(5));
    // Level 2 costs 100 of each of two resources, 200 together, and 100 of the first have been
    // given, so half is done.
    EXPECT_EQ(guild.ProgressOf(5)->text, "50.0%");
    // Kind 6 is in neither the table nor the message, which gives no level rather than level 0.
    EXPECT_EQ(guild.LevelOf(6), std::nullopt);
}

}  // namespace
}  // namespace game
