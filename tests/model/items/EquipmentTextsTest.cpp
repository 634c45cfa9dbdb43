/*
 * Checks the texts that describe equipment and items: how the options of a piece change when it is
 * awakened, and what a held item contains. The first test hands lists of buffs directly to the
 * text function; the second goes through the inventory, as its text depends on what the player
 * has.
 */
#include <gtest/gtest.h>

#include "data/shown/FontColor.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/Holdings.h"
#include "model/items/EquipmentTexts.h"
#include "net/answer/INFO_ITEM.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(EquipmentTexts, ShowWhatAwakeningAdds) {
    // MUL is in hundredths of a percent, so 1000 is shown as 10%. Buff 3 has another target than
    // the others and gets a line of its own.
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:1000)
        2     Passive  Own        (Building)  (TimeUpgrade.101:MUL:1500)
        3     Passive  Own        (Craft)     (TimeUpgrade.101:MUL:200)
    )");
    const std::vector skills{ObjID(EnumCategory::Buff, 1)},
        awakened{ObjID(EnumCategory::Buff, 2), ObjID(EnumCategory::Buff, 3)};
    const auto values = [&](Util::AwakenText text) {
        std::string all;
        for (const auto& line : Util::GetAwakenOptionText(List<ObjID>(skills), List<ObjID>(awakened), 0, text)) {
            all += line.value + "\n";
        }
        return all;
    };
    const auto green = [](const char* text) { return Util::MakeLabelColorBBCodeText(text, FONT_COLOR::GREEN_1); };
    // Gain shows the old value and the difference, 15 - 10 = 5, and starts from 0% where no skill
    // had the option before. Result shows only the new value.
    EXPECT_EQ(values(Util::AwakenText::Gain), "+10%" + green("(+5%)") + "\n0%" + green("(+2%)") + "\n");
    EXPECT_EQ(values(Util::AwakenText::Result), green("+15%") + "\n" + green("+2%") + "\n");
}

TEST(ItemTexts, AreTheNumbersOfWhatHeHas) {
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Properties\n4 RESOURCE (Resource.1:1000)");
    const ObjID box(EnumCategory::Item, 4, 1);
    const std::string food = std::to_string(ObjID::MakeContentID(EnumCategory::Resource, 1));
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = box, .Count = 2}}});
    // The text is for a single box: two of them still show 1000, not 2000.
    EXPECT_EQ(Util::GetItemPropertyString(box.ContentID()), (std::vector<Util::BuffLine>{{food, "1000"}}));
    // Without a Count the record says 0, which takes the box away, and its text with it.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = box}}});
    EXPECT_TRUE(Util::GetItemPropertyString(box.ContentID()).empty());
}

}  // namespace
}  // namespace game
