/*
 * Fills the two result panels of a battle between players directly, without a real window, and
 * compares what they show. The sample component only binds the panels; one test sets a user's
 * points, the other sums up the losses of several lines.
 */
#include "net/answer/INFO_PVP.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_PVP.h"
#include "ui/GuiFixture.h"
#include "ui/battles/PvpResultPanels.h"

namespace game {
namespace {

class GUI_PvpResultSample : public Component {
public:
    BoundGroup<PVP_USER> user{"user"};
    BoundGroup<UNIT_RESULT> loss{"loss"};
};

struct PvpResultPanels : GuiFixture {
    GUI_PvpResultSample& window = (new SceneObject("result"))->add<GUI_PvpResultSample>();
};

TEST_F(PvpResultPanels, TellWhatTheBattleBrought) {
    struct Case {
        const char* name;
        PVP_USER::Result result;
        const char* point;
        bool arrow, reward;
    };
    // A draw overrides the rest: although win is set and delta is 5, neither the change nor the
    // arrow is shown, while reward and victory background still follow win.
    const Case cases[] = {
        {"won", {.win = true, .point = 130, .delta = 30}, "130[76BAFF](+30)[-]", true, true},
        {"lost", {.point = 75, .delta = -25}, "75[FF594F](-25)[-]", true, false},
        {"draw", {.win = true, .point = 100, .delta = 5, .isDraw = true}, "100", false, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        window.user->SetResult(c.result);
        EXPECT_EQ(window.user->lbl_Point->text, c.point);
        EXPECT_EQ(window.user->spr_Arrow->object().activeSelf(), c.arrow);
        EXPECT_EQ(window.user->slot_Point->SLOT().object().activeSelf(), c.reward);
        EXPECT_EQ(window.user->go_VictoryBG->activeSelf(), c.result.win);
    }
}

TEST_F(PvpResultPanels, AddUpWhatAllLinesLost) {
    const auto bytes =
        ToBytes(answer::INFO_PVP_UNIT_RESULT{.AttackerResult = {{.HeroDead = 1, .SoldierCount = 60, .SoldierDead = 10},
                                                                {.SoldierCount = 40, .SoldierDead = 15}}});
    window.loss->Set(static_cast<const proto::INFO_PVP_UNIT_RESULT*>(Root(bytes))->AttackerResult());
    // Soldiers add up to 60 + 40 = 100 with 10 + 15 = 25 dead, so the bar shows the surviving 75
    // of 100. A unit type without any entries reads 0/0.
    EXPECT_EQ(window.loss->lbl_HeroVal->text, "-1");
    EXPECT_EQ(window.loss->lbl_InfantryVal->text, "25/100");
    EXPECT_FLOAT_EQ(window.loss->prg_InfantryVal->value, 0.75f);
    EXPECT_EQ(window.loss->lbl_VehicleVal->text, "0/0");
}

}  // namespace
}  // namespace game
