/*
 * Checks the tiles that show resources, items and equipment, using small tables that the fixture
 * loads before it makes a wrapper. A test gets the tile from the wrapper with SLOT(), gives it a
 * content, and compares what is visible with a short text that Seen() gathers from the scene. The
 * same tile is often filled several times in a row, so a leftover of the former content makes the
 * comparison fail. The last tests leave the single tile and look at tiles in a window and at how
 * the wrapper swaps its children.
 */
#include "GuiFixture.h"
#include "core/time/GameTimer.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "tools/TableWriter.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/tooltips/GUI_ToolTip.h"

namespace game {
namespace {

// Sprite names differ from their keys on purpose: a test that sees "Card" knows that the key CARD
// went through the sprite table and wasn't shown as it is.
struct ItemSlots : GuiFixture {
    ItemSlots() {
        LoadSample<CLIENT_SPRITE_INFO>(R"(
            [SPRITE]
            SpriteKey                SpriteName
            MEAT                     Meat
            CARD                     Card
            BLUE                     Blue
            RING                     Ring
            RELIC                    Relic
            SPR_REQUIERMENT_DIAMOND  Gem
            SPR_UNIT_ITEM_TIER_12    Tier12
            SPR_ICON_GOLDMINE_LV02   Mine)");
        LoadSample<CLIENT_RESOURCE_INFO>("[TABLE]\nKIND Name NameDesc SpritePortraitKey\n1 Food \"To eat\" MEAT");
        LoadSample<CLIENT_ITEM_INFO>(R"(
            [TABLE]
            KIND  SpritePortraitKey  ITEM_ICON_BG  ITEM_VOLUME_VALUE  ITEM_VOLUME_STRING
            7     CARD               BLUE          30                 " min")");
        // This links item 7 to vehicle 3, whose Tier is 12 in the next table. That chain is what
        // makes the item's unit card show the sprite of SPR_UNIT_ITEM_TIER_12.
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Properties\n7 UNIT (Vehicle.3:1)");
        LoadSample<COMMON_UNIT_VEHICLE_INFO>("[TABLE]\nKIND Tier\n3 12");
        LoadSample<COMMON_TREASURE_INFO>("[DEFAULT]\nKIND IconSpriteKey\n4 RELIC");
        // Type decides how the tier is drawn: kind 5 has type 1 and takes its background from
        // HEROTIER 2, while kind 6 has type 2 and takes an icon from COMMANDERTIER 3.
        LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
            [TABLE]
            KIND  LV  Type  Tier  EXPMAX
            5     0   1     2     0
            5     1   1     2     0
            6     1   2     3     200
            6     2   2     3     0)");
        LoadSample<CLIENT_ITEM_EQUIP_INFO>(R"(
            [TABLE]
            KIND  HEROKIND  SpritePortraitKey
            5     0         RING
            6     0         RING
            [HEROTIER]
            KIND  BGSpriteKey
            2     BLUE
            [COMMANDERTIER]
            KIND  IconSpriteKey
            3     CARD)");
        slot = (new SceneObject("place"))->add<GUI_ItemSlotWrapper>();
    }

    // What the player sees of an object: pictures, texts, and marks by their names.
    static std::string Seen(const SceneObject& at) {
        // An inactive object hides everything below it too, so the walk stops here.
        if (!at.active()) return "";
        const auto* sprite = at.get<Sprite>();
        const auto* label = at.get<Label>();
        // Marks have neither picture nor text, so their object name stands for them. The two
        // excluded names would otherwise appear in the result without telling anything about the
        // content.
        const bool isMark = at.name.starts_with("go") && at.name != "goFxNode" && at.name != "goTimeBack";
        std::string seen = sprite ? sprite->spriteName : label ? label->text : isMark ? at.name : "";
        // Only leaves count: an object with children gives up its own picture or text, and the
        // result is what its children show, in their order.
        if (!at.children().empty()) seen.clear();
        for (const SceneObject* child : at.children()) {
            const std::string below = Seen(*child);
            // A space goes only between two parts that aren't empty, so hidden children leave no
            // double spaces.
            seen += (seen.empty() || below.empty() ? "" : " ") + below;
        }
        return seen;
    }
    std::string Seen() const { return Seen(slot->SLOT().Layout().object()); }
    Ref<GUI_ItemSlotWrapper> slot;
};

TEST_F(ItemSlots, ShowWhatTheTablesSayOfAContent) {
    struct Case {
        const char* name;
        ObjID id;
        ItemSlotOptions options;
        const char* seen;
    };
    const auto food = EnumResourcePoint::Food;
    // All cases use one tile, so their order matters. The item with count 0 follows the same item
    // with marks, and shows that goNew, the count and goDetailView go away again. The unknown item
    // must stay last, because the log is checked for it after the loop.
    const Case cases[] = {
        {"a resource", ObjID(EnumCategory::Resource, food, 12345), {}, "Meat 12,345"},
        {"no resource is still an amount, and never new",
         ObjID(EnumCategory::Resource, food, 0),
         {.newItem = true},
         "Meat 0"},
        {"an item",
         ObjID(EnumCategory::Item, 7, 3),
         {.newItem = true, .detailView = true},
         "Card goNew 3 Blue goDetailView 30min"},
        {"an item with another count", ObjID(EnumCategory::Item, 7, 3), {.count = 0}, "Card Blue 30min"},
        {"a unit's card that the player lacks",
         ObjID(EnumCategory::Item, 7, 3),
         {.itemType = EnumItemType::UNIT},
         "Card Tier12"},
        {"a relic counts without signs", ObjID(EnumCategory::Element, 4, 12345), {}, "12345 Relic"},
        {"gems", ObjID(EnumCategory::Gem, 0, 5), {}, "Gem 5"},
        {"a gold mine", ObjID(EnumCategory::IsleResource, 0, 3), {}, "Mine Lv.3"},
        {"what has no tile", ObjID(EnumCategory::Building, 1), {}, "goSelected"},
        {"a hero's equipment", ObjID(EnumCategory::Equipment, 5), {}, "Ring Blue"},
        {"an unknown item", ObjID(EnumCategory::Item, 99), {}, "goSelected"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        slot->SLOT().Make(c.id, c.options);
        EXPECT_EQ(Seen(), c.seen);
    }
    // A kind that is in no table leaves the tile without a picture and is reported in the log;
    // back() is the newest entry, from the last case.
    EXPECT_NE(takeLog().back().find("KIND : 99"), std::string::npos);
}

TEST_F(ItemSlots, ShowHowFarEquipmentHasGrown) {
    GUI_ItemSlot& tile = slot->SLOT();
    // Both numbers get a plus sign: level 0 still shows as +0, and the awakening level follows as
    // +2.
    tile.MakeEquipment({.KIND = 5, .level = 0, .awakenLv = 2, .locked = true});
    EXPECT_EQ(Seen(), "Ring +0 +2 Blue goEquipLock");
    tile.MakeEquipment({.KIND = 6, .level = 1, .exp = 50});  // commander's equipment: a tier and experience, no level
    EXPECT_EQ(Seen(), "Ring Card");
    // The bar is the experience divided by EXPMAX of the current level: 50 / 200 = 0.25.
    EXPECT_FLOAT_EQ(*tile.Layout().barProgress->value, 0.25f);
    EXPECT_TRUE(tile.Layout().barProgress->active());
    // At level 2 EXPMAX is 0, so there is nothing to divide by and the bar is hidden, although exp
    // is still 50.
    tile.MakeEquipment({.KIND = 6, .level = 2, .exp = 50});
    EXPECT_FALSE(tile.Layout().barProgress->active());
}

TEST_F(ItemSlots, KeepMarksAndDropWhatALookDoesntHave) {
    GUI_ItemSlot& tile = slot->SLOT();
    tile.Make(EnumCategory::Gem, 0, 5);
    tile.SetDimmed(true);
    // A new amount in the same look leaves the dimming on; only the text changes from 5 to 6.
    tile.Make(EnumCategory::Gem, 0, 6);
    EXPECT_EQ(Seen(), "Gem 6 goDimmed");
    tile.MakeEquipment({.KIND = 5});
    // The equipment look shows neither count nor buff text, so these two calls must pass without a
    // visible effect. The dimming isn't seen on it either.
    tile.SetCount(true, "7");
    tile.SetBuffText(true, "8");
    EXPECT_EQ(Seen(), "Ring +0 Blue");
}

TEST_F(ItemSlots, CountTimesDown) {
    GUI_ItemSlot& tile = slot->SLOT();
    tile.Make(EnumCategory::Gem, 0, 5);
    const std::int64_t now = GameTimer::Now().count(), hour = 3'600'000;
    // Times are in milliseconds. The span runs from an hour ago to an hour ahead, so an hour is
    // left and half of the two hours is filled.
    tile.SetLimitTime(true, now - hour, now + hour);
    EXPECT_EQ(tile.Layout().lblLimiteTime->text, "01:00:00");
    EXPECT_FLOAT_EQ(tile.Layout().sprLimiteTime->fillAmount, 0.5f);
    // The end is now one second in the past: the text turns negative, and the fill stops at 1
    // although more than the whole span has gone by.
    tile.UpdateLimitTime(now - hour, now - 1000);
    EXPECT_EQ(tile.Layout().lblLimiteTime->text, "-00:01");
    EXPECT_FLOAT_EQ(tile.Layout().sprLimiteTime->fillAmount, 1);
}

TEST_F(ItemSlots, HearOneTapAlone) {  // a row is reused, so its new handler replaces the old one
    std::string heard;
    // The handler keeps its own copy of thing, since the click comes after the loop has ended, but
    // writes to the shared heard.
    for (const char* const thing : {"a", "b"}) slot->SLOT().BindButtonEvent({*slot, [&, thing] { heard += thing; }});
    slot->SLOT().btnItemSlot->click();
    EXPECT_EQ(heard, "b");
}

class GUI_SlotWindow final : public WindowDisplay {
public:
    BoundGroups<ItemSlot> slots{"slot", 2};
};
const Named<GUI_SlotWindow> s_window;

TEST_F(ItemSlots, StandInWindowsAndExplainThemselves) {
    GUI_SlotWindow& window = *Open<GUI_SlotWindow>();
    window.slots[0].Show(ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 5));
    // Showing a second content in the same group replaces the first, hence the amount 6 below.
    window.slots[0].Show(ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 6));
    // An empty ID hides the whole group instead of showing an empty tile.
    window.slots[1].Show({});
    EXPECT_EQ(window.slots[0]->Layout().lblCount->text, "6");
    EXPECT_FALSE(window.slots.objectAt(1).active());
    // The tap opens the tooltip without any handler from the window; its text is the NameDesc of
    // the resource.
    EXPECT_TRUE(tap(*window.slots[0]->btnItemSlot));
    const auto* tip = scene->FindDisplay<GUI_ToolTip>([](const GUI_ToolTip& each) { return each.IsOpened(); });
    ASSERT_TRUE(tip);
    EXPECT_EQ(tip->lbl_contents->text, "To eat");
}

TEST_F(ItemSlots, TakeThePlaceOfTheirDummyAlone) {
    for (const char* name : {"dummySlot_item", "other"}) (new SceneObject(name, &slot->object()))->add<GUI_ItemSlot>();
    const Ref<GUI_ItemSlot> made = slot->SLOT();
    // The dummy has gone and the new tile has come, so there are still two children; the one
    // called "other" is untouched although it has the same component.
    EXPECT_EQ(slot->object().children().size(), 2u);
    EXPECT_TRUE(slot->object().child("other"));
    destroyNow(made->object());
    // When its tile has been destroyed from outside, the wrapper makes another at the next call.
    EXPECT_NE(&slot->SLOT(), made.get());

    // Make may need a different kind of tile: big equipment brings its own child, and the gem
    // after it removes that child again. For a category that it can't show, Make returns false.
    EXPECT_TRUE(slot->Make(ObjID(EnumCategory::Equipment, 5), {.big = true}));
    EXPECT_TRUE(slot->object().child("GUI_ItemSlotEquipmentBig"));
    EXPECT_TRUE(slot->Make(ObjID(EnumCategory::Gem, 0, 5)));
    EXPECT_FALSE(slot->object().child("GUI_ItemSlotEquipmentBig"));
    EXPECT_FALSE(slot->Make(ObjID(EnumCategory::Coupon, 5)));
}

}  // namespace
}  // namespace game
