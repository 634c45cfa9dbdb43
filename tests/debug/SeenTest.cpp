/*
 * Opens a window, taps a tab and checks that the description of the screen marks the tab that is
 * chosen.
 */
#include "debug/Seen.h"
#include "ui/GameFixture.h"
#include "ui/settings/GUI_SystemPopup.h"

namespace game {
namespace {

struct SeenWindows : GameFixture {
    std::vector<std::string> Chosen() {
        // The frame must pass first, so that an opening or a tap shows in what LookAround finds.
        step();
        std::vector<std::string> names;
        const Seen seen = LookAround();
        for (const Thing& thing : seen.parts.at(0).things) {
            if (thing.name.ends_with("(chosen)")) names.push_back(thing.name);
        }
        return names;
    }
};
TEST_F(SeenWindows, TellWhichTabIsChosen) {
    const auto& popup = *Open<GUI_SystemPopup>();
    EXPECT_EQ(Chosen(), std::vector<std::string>{"Sound and picture (chosen)"});
    tap(*popup.tabs.Tab(1));
    EXPECT_EQ(Chosen(), std::vector<std::string>{"Notices (chosen)"});
}

}  // namespace
}  // namespace game
