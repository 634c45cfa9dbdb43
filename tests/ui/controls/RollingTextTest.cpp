/*
 * Checks how a text moves through its clipped panel, upwards or to the left, and how it starts
 * over. The popup binds the label and the rolling control to the same object, so the control's
 * progress can be read from that object's position. Way, pivot and text have to be set before
 * Begin, which places the label.
 */
#include "engine/Named.h"
#include "ui/GuiFixture.h"
#include "ui/controls/RollingText.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace {

class GUI_RollingPopup final : public PopupDisplay {
public:
    Bound<Panel> panel{"panel"};
    Bound<Label> text{"panel/text"};
    Bound<RollingText> rolling{"panel/text"};

protected:
    // The place in the layout. A text that fits keeps it, which is why those cases expect 5
    // throughout.
    void OnBuilt() override { text->object().localPosition = {5, 5, 0}; }
};
const Named<GUI_RollingPopup> s_popup;

struct RollingTexts : GuiFixture {
    GUI_RollingPopup& popup = *Open<GUI_RollingPopup>();
};

// Six lines are 120 high and the panel is 50, so a centred label travels from -(120 + 50) / 2 =
// -85 to 85. With its pivot at the top everything lies half the text's height, 60, further up: -25
// to 145. A line of 200 that stops at its end goes from 100 to 100 - 200 = -100.
TEST_F(RollingTexts, MoveThroughTheirPanelWhenTheyDontFit) {
    using Way = RollingText::Way;
    const std::string lines = "1\n2\n3\n4\n5\n6";  // each 20 high
    popup.panel->clipping = Clipping::Soft;
    popup.panel->clipRegion = {0, 0, 100, 50};
    popup.text->fontSize = 20;
    const std::string longLine(20, 'w');  // 200 wide
    const struct {
        const char* name;
        Way way;
        Pivot pivot;
        std::string text;
        float begin, end, again;  // the label's place: at first, at the end, and when it starts again
        double rest;
    } cases[] = {
        {"lines that fit", Way::Up, Pivot::Center, "1\n2", 5, 5, 5, 0},
        {"more lines", Way::Up, Pivot::Center, lines, -85, 85, -85, 0},
        {"the same from their top", Way::Up, Pivot::Top, lines, -25, 145, -25, 0},
        {"a line that fits", Way::Left, Pivot::Left, "w", 5, 5, 5, 0},
        {"a longer one", Way::Left, Pivot::Left, longLine, 5, -195, 60, 0},
        {"to its end, though it fits", Way::LeftToItsEnd, Pivot::Left, "w", 100, 0, 100, 2},
        {"to its end", Way::LeftToItsEnd, Pivot::Left, longLine, 100, -100, 100, 2},
    };
    popup.rolling->speed = 20;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        popup.rolling->way = c.way;
        popup.text->pivot = c.pivot;
        popup.text->text = c.text;
        const Vec3& place = popup.text->object().localPosition;
        const auto at = [&] { return c.way == Way::Up ? place.y : place.x; };
        popup.rolling->Begin();
        EXPECT_NEAR(at(), c.begin, 0.01);
        // Distance over speed gives the seconds: 170 / 20 = 8.5 for the six lines. The first look
        // comes 0.1 seconds early, when 2 units are still to go, and the last one 0.05 seconds
        // after the restart, 1 unit on. Both lie within kAbout.
        const double way = std::abs(c.end - c.begin) / 20;
        constexpr float kAbout = 3;
        pass(way - 0.1, 0.01);
        EXPECT_NEAR(at(), c.end, kAbout);
        pass(c.rest, 0.01);
        EXPECT_NEAR(at(), c.end, kAbout);
        pass(0.15, 0.01);
        EXPECT_NEAR(at(), c.again, kAbout);
    }
}

}  // namespace
}  // namespace game
