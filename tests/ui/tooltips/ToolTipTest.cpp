/*
 * Opens tooltips and checks where they lie, when they go and what they say. The place given to
 * Util decides the template and the position; after that the tests move the clock and the input
 * with pass() and step() to see what closes the tip. Texts about rewards and locked slots come
 * from small tables, which must be loaded before they are asked for.
 */
#include "data/shown/FontColor.h"
#include "data/tables/CLIENT_REQUIREMENT_CONDITIONS_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/tooltips/GUI_LockToolTip.h"
#include "ui/tooltips/ToolTip.h"

namespace game {
namespace {

using enum Util::TIP_DIRECTION;
using ToolTips = GuiFixture;

TEST_F(ToolTips, LieTowardsTheMiddleOfTheScreen) {
    struct Case {
        const char* name;
        Util::ToolTipPlace place;
        const char* templateID;
        Vec3 at;
    };
    // In the right half LEFT turns into the right template and the horizontal offset is
    // subtracted: 120 - 40 = 80. With directionForce the template stays, yet the offset is still
    // subtracted, so -40 gives 120 + 40 = 160. The vertical offset is added in both halves: 50 +
    // 10 = 60.
    const Case cases[] = {
        {"left half",
         {.position = {-120, 50}, .positionOffset = {40, 10}, .direction = LEFT},
         "GUI_ToolTip_L",
         {-80, 60, 0}},
        {"right half",
         {.position = {120, 50}, .positionOffset = {40, 10}, .direction = LEFT},
         "GUI_ToolTip_R",
         {80, 60, 0}},
        {"below", {.position = {120, 50}}, "GUI_ToolTip_Reverse", {120, 50, 0}},
        {"forced",
         {.position = {120, 50}, .positionOffset = {-40, 10}, .direction = LEFT, .directionForce = true},
         "GUI_ToolTip_L",
         {160, 60, 0}},
        {"one with a place of its own",
         {.position = {120, 50}, .direction = DOWN_ONLY_CONTENT},
         "GUI_ToolTip_One",
         {120, 50, 0}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const GUI_ToolTip* tip = Util::OpenToolTip("Title", "Text", c.place);
        ASSERT_TRUE(tip);
        EXPECT_EQ(tip->PrefabID(), c.templateID);
        EXPECT_EQ(tip->object().position(), c.at);
        // The cases use different templates, so an earlier tip would stay beside the new one if
        // opening didn't close it.
        const auto open = scene->Displays();
        EXPECT_EQ(std::ranges::count_if(open, [](const auto* display) { return display->IsOpened(); }), 1);
    }
}

TEST_F(ToolTips, GoByThemselvesOrAtATouch) {
    const Ref<GUI_ToolTip> tip = Util::OpenToolTip("Title", "Text", {.openTime = 0.5f});  // too short to read the text
    // The time is raised from 0.5 to about five seconds: the tip is there after 4.8 and gone by
    // 5.2.
    pass(4.8);
    EXPECT_TRUE(tip->IsOpened());
    pass(0.4);
    EXPECT_FALSE(GUI_ToolTip::IsOpen());

    // A keeping tip doesn't end with time: it is still there after sixty seconds and goes at the
    // touch.
    tip->Open(GUI_ToolTip::PARAM{.keeping = GUI_ToolTip::ToolTipType::Keeping});
    pass(60);
    EXPECT_TRUE(GUI_ToolTip::IsKeeping());
    touchDown(1, {5, 5});
    step();
    EXPECT_FALSE(GUI_ToolTip::IsKeeping());
}

TEST_F(ToolTips, LeaveEscapeToWhoeverTypes) {
    Util::OpenToolTip("Title", "Text");
    step();
    // While an input is selected, Escape belongs to it; the same key closes the tip once the
    // selection is gone.
    auto& input = (new SceneObject("name"))->add<Input>();
    input.setSelected(true);
    keyPressed(Key::Escape);
    step();
    EXPECT_TRUE(GUI_ToolTip::IsOpen());
    input.setSelected(false);
    keyPressed(Key::Escape);
    step();
    EXPECT_FALSE(GUI_ToolTip::IsOpen());
}

TEST_F(ToolTips, OpenOnlyWithSomethingToSay) {
    EXPECT_FALSE(Open<GUI_ToolTip>());
    // Opening without a parameter gives no tip, but redrawing an open one without a new parameter
    // mustn't close it.
    Util::OpenToolTip("Title", "Text")->Redraw();  // as all windows when the language changes
    EXPECT_TRUE(GUI_ToolTip::IsOpen());
}

TEST_F(ToolTips, HaveColoursOfTheirOwn) {
    const auto colored = [](FONT_COLOR color) { return Util::MakeLabelColorBBCodeText("rare", color); };
    // The orange is exchanged for its tooltip shade, while the red stays as it was written.
    const auto* tip = Util::OpenToolTip("", colored(FONT_COLOR::ORANGE_1) + colored(FONT_COLOR::RED_1));
    EXPECT_EQ(tip->lbl_contents->text, colored(FONT_COLOR::TOOLTIP_ORANGE_1) + colored(FONT_COLOR::RED_1));
}

TEST_F(ToolTips, NameWhatARewardIs) {
    LoadSample<CLIENT_RESOURCE_INFO>(R"(
        [TABLE]
        KIND   Name          NameDesc
        1      Food          "To eat"
        13005  "Points {0}"  "Of season {0}"
        13006  "Points {0}"  "Of season {0}")");
    // Season 9 is tied to resource 13005, so {0} becomes 9 there. Resource 13006 belongs to no
    // season and gets two empty texts.
    LoadSample<COMMON_PASS_SEASON_INFO>("[SEASONINFO]\nSEASON ResourceKIND\n9 13005");
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Name   NameDesc    Type          RewardPreviewType  Properties
        1     Chest  "Take one"  SELECTREWARD  2                  (SelectReward.3:1)
        2     "Pass {0}"  "Of season {0}"  SEASONPASS  0  -)");
    LoadSample<COMMON_SELECTREWARD_INFO>("[TABLE]\nKIND Index Properties\n3 1 (Gem.0:5)\n3 2 (Gem.0:9)");
    const auto text = [](EnumCategory category, int kind) {
        const auto data = Util::GetItemNameAndDesc(ObjID(category, kind));
        // Tells a missing entry (none) from one whose texts are empty (a bare colon).
        return data ? data->szTitle + ": " + data->szDesc : "none";
    };
    EXPECT_EQ(text(EnumCategory::Resource, 1), "Food: To eat");
    EXPECT_EQ(text(EnumCategory::Resource, 13005), "Points 9: Of season 9");
    EXPECT_EQ(text(EnumCategory::Resource, 13006), ": ");
    EXPECT_EQ(text(EnumCategory::Item, 2), "Pass 0: Of season 0");
    EXPECT_EQ(text(EnumCategory::Gem, 0), "none");
    // SelectReward.3 leads to the two rows of kind 3, whose rewards come back in the order of
    // their index.
    const std::vector<ObjID> choice{ObjID(EnumCategory::Gem, 0, 5), ObjID(EnumCategory::Gem, 0, 9)};
    EXPECT_EQ(Util::GetItemNameAndDesc(ObjID(EnumCategory::Item, 1))->pRewardList, choice);
}

TEST_F(ToolTips, OfLockedSlotsListWhatIsMissing) {
    // The row is for the buff asked for below: its two requirements fill two entries of the list,
    // and the constant gives the three seconds.
    LoadSample<CLIENT_REQUIREMENT_CONDITIONS_INFO>(R"(
        [CONST]
        TOOLTIP_DISPLAY_TIME_CAPACITYSTRUCTURE_OUTPOST  3
        [TABLE]
        KIND  BuffContentID  LV  Requirements
        1     (MaxLife.5)    0   (Building.1:4)(Building.2:4))")
        .PostLoad();
    EXPECT_FALSE(Open<GUI_LockToolTip>());
    using Tip = GUI_LockToolTip;
    const Ref<Tip> tip = Open<Tip>({.eUICategory = Tip::UICategory::REQUIREMENT,
                                    .buffContentID = ObjID(EnumBuffCategory::MaxLife, 5).ContentID()});
    EXPECT_TRUE(tip->list_contents[1].btnGoto->active());
    // Index 2 would be a third requirement, so this spare entry must be hidden.
    EXPECT_FALSE(tip->list_contents.objectAt(2).active());
    pass(2.8);
    EXPECT_TRUE(tip->IsOpened());
    pass(0.4);
    EXPECT_FALSE(tip->IsOpened());
}

}  // namespace
}  // namespace game
