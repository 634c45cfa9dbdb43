/*
 * Checks the stars of a battle's result in a small window made for it: how many are lit, and when
 * a tap brings up the tip. The tip belongs to a victory with fewer than three stars.
 */
#include "engine/Named.h"
#include "ui/GuiFixture.h"
#include "ui/battles/ClearGradeStars.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

class GUI_ResultWindow final : public WindowDisplay {
public:
    ClearGradeStars grade{"grade"};

protected:
    void OnBuilt() override { grade.Bind(*this); }
};
const Named<GUI_ResultWindow> s_window;

using ClearGrade = GuiFixture;

TEST_F(ClearGrade, ATapTellsHowToGetMoreStars) {
    GUI_ResultWindow& window = *Open<GUI_ResultWindow>();
    const auto& part = *window.grade.operator->();
    const struct {
        const char* name;
        bool won;
        int grade;
        bool explains;
    } cases[] = {{"one of three", true, 1, true}, {"all", true, 3, false}, {"lost", false, 1, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        window.grade.Show(c.won, c.grade, "how");
        EXPECT_EQ(part.go_Grades[1]->active(), c.won && c.grade > 1);
        tap(*part.btn_GradeRoot);
        pass(0.9);
        EXPECT_FALSE(part.go_ToolTip->active());
        // The tip comes between 0.9 and 1.6 seconds after the first tap. Had this tap restarted
        // the wait, 0.7 seconds would be too short.
        tap(*part.btn_GradeRoot);  // a second tap doesn't delay the tip
        pass(0.7);
        EXPECT_EQ(part.go_ToolTip->active(), c.explains);
        pass(4);
        EXPECT_FALSE(part.go_ToolTip->active());
    }
}

}  // namespace
}  // namespace game
