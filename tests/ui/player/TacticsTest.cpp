// The commander's tactics, in the slot that the window shows.
#include "core/BlockScreen.h"
#include "data/tables/CLIENT_CDR_UI_TECHTREE_BATTLE_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/proto/GS_COMMANDER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/player/GUI_CommanderTacticsWindow.h"
#include "ui/player/GUI_TacticsPopups.h"

namespace game {
namespace {

// The levels cost 2, 5, 6 and 7 points in sum, which the numbers in the tests are built on. Slot 1
// is the active one at the start.
struct Tactics : GameFixture {  // raids of four levels, for 2, 3, 1 and 1 points
    Tactics() {
        LoadSample<CLIENT_CDR_UI_TECHTREE_BATTLE_INFO>("[TABLE]\nINDEX  Slot01\n1      (Lab.1)").PostLoad();
        LoadSample<COMMON_LAB_INFO>(R"(
            [TABLE]
            KIND  LV  Category  Consumptions
            1     1   10        (Resource.12:2)
            1     2   10        (Resource.12:3)
            1     3   10        (Resource.12:1)
            1     4   10        (Resource.12:1)
            [DEFAULT]
            KIND  Name
            1     Raids)");
        User::CommanderPresetContainer().SelectPresetSlot(1);
    }
    // Tells the client what is learned in a slot and how many points went into it. The two should
    // agree: level 1 costs 2 points, level 2 costs 2 + 3 = 5.
    void Learn(int slot, int level, int points) {
        Answer(answer::GS_COMMANDER_PRESET_LEARN_ACK{
            .SlotNumb = slot,
            .ConsumePoint = {ObjID(EnumCategory::Resource, EnumResourcePoint::CommanderBattleAttribute, points)},
            .Learned = {{.KIND = 1, .LV = level}}});
    }
    // Steps first, so that the window has taken in the last change. The level comes from the first
    // node of the tree, the points left from the label of the category.
    std::string Shown(GUI_CommanderTacticsWindow& window) const {
        step();
        const auto nodes = window.tree.sheet->GetAllItemDatas<TechNode>();
        return std::to_string(nodes.at(0)->level) + " of " + window.m_lblCategories[0]->text;
    }
};

// Each slot spends the same 9 points on its own: slot 1 has 9 - 5 = 4 left, slot 2 has 9 - 2 = 7.
TEST_F(Tactics, AreThoseOfTheSlotThatIsShown) {
    Give(EnumResourcePoint::CommanderBattleAttribute, 9);
    Learn(2, 1, 2);
    Learn(1, 2, 5);
    auto& window = *Open<GUI_CommanderTacticsWindow>();
    EXPECT_EQ(Shown(window), "2 of COMMANDER_LAB_A000_NAME(4)");
    // Slot 1 is active already, so the button that would activate it is hidden.
    EXPECT_FALSE(window.btnActivePreset->active());

    window.btnOpenPreset->click();
    step();
    auto& slots = *scene->GetDisplay<GUI_TacticsPresetPopup>();
    // The buttons count from 0, so this one is slot 2. Choosing it only changes what is shown, and
    // slot 1 stays active.
    slots.arrayPresetBtns[1]->click();
    slots.btnOK->click();
    EXPECT_EQ(Shown(window), "1 of COMMANDER_LAB_A000_NAME(7)");
    EXPECT_TRUE(window.btnActivePreset->active());
    window.btnExecReset->click();
    Press("COMMON_UI_BUTTON_OK");
    // The reset goes to the slot that is shown, not to the active one.
    EXPECT_EQ(Asked<proto::GS_COMMANDER_PRESET_INITIALIZE_REQ>()->SlotNumb(), 2);

    // What was shown last isn't remembered: the window opens again with the active slot.
    window.Close();
    auto& again = *Open<GUI_CommanderTacticsWindow>();
    EXPECT_EQ(again.Slot(), 1) << "the one that counts";
    EXPECT_EQ(Shown(again), "2 of COMMANDER_LAB_A000_NAME(4)");
}

// The first reset gets no answer here, so the second slot has to be held back.
TEST_F(Tactics, AreResetInOneSlotAfterTheOther) {
    for (const int slot : {1, 2}) {
        Learn(slot, 1, 2);
        User::CommanderPresetContainer().SelectPresetSlot(slot);
        auto& window = *Open<GUI_CommanderTacticsWindow>();
        window.btnExecReset->click();
        EXPECT_EQ(MessageBox::Exists(), slot == 1) << "the first may use up the last item, so this would cost gold";
        if (slot == 1) Press("COMMON_UI_BUTTON_OK");
        window.Close();
        // Without this the screen would still be blocked and the second click would prove nothing.
        // The window itself must refuse it.
        Util::ClearWaitingBlockScreen();  // as after ten seconds
    }
}

// One button asks for the next level, the other for as many as can be paid in order. With 4 points
// the second level is out of reach, as 2 + 3 is more, and the cheaper ones behind it can't be
// taken instead.
TEST_F(Tactics, AreLearnedAsFarAsThePointsGo) {
    const struct {
        const char* name;
        int points;
        bool all;
        int level;  // 0: the player is told that it isn't possible
    } cases[] = {
        {"one level", 9, false, 1},     {"all", 9, true, 4},  {"two, though the fourth alone would fit", 5, true, 2},
        {"only the first", 4, true, 1}, {"none", 1, true, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Sets the points rather than adding to them, so each case has just its own.
        Give(EnumResourcePoint::CommanderBattleAttribute, c.points);
        auto& popup = *Open<GUI_TacticsCategoryPopup>({.slot = 1, .kind = 1});
        (c.all ? popup._Button_AllGet : popup._Button_Get)->click();
        if (c.level > 0) {
            // The request names the level to be reached, not the number of steps. It is never
            // answered, so the next case begins at level 0 again.
            EXPECT_EQ(Asked<proto::GS_COMMANDER_PRESET_LEARN_REQ>()->LearnLV(), c.level);
        } else {
            EXPECT_EQ(Toast(), "COMMANDER_POPSTRING_08");
        }
        popup.Close();
        pass(2);
    }
}

}  // namespace
}  // namespace game
