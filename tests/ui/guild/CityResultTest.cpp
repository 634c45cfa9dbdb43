/*
 * Opens the result popup for one city over small sample tables and reads its reward sheet back.
 * The tables form a chain, from the city to its buff and item and from the buff to its sprite, so
 * the rows show that each link is followed. At the end the popup is dismissed and has to close
 * after a short delay.
 */
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildCityResultInfoPopup.h"

namespace game {
namespace {
using Popup = GUI_GuildCityResultInfoPopup;

struct CityResult : GameFixture {};

TEST_F(CityResult, TellsWhatTheCityBringsUntilItIsTouchedAway) {
    LoadSample<COMMON_SIEGE_INFO>(R"(
        [TABLE]
        KIND  Grade  NameKey  CalledPoint_Siegewar  BuffReward  DailyReward
        5     2      PISA     30                    (Buff.10)   (Item.1:7),(Resource.1:5))");
    LoadSample<COMMON_BUFF_INFO>("[TABLE]\nKIND SpriteKey\n10 STRONGER");
    LoadSample<CLIENT_SPRITE_INFO>("[SPRITE]\nSpriteKey SpriteName\nSTRONGER STRONGER");
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name\n1 Van");
    Open<Popup>({ObjID(EnumCategory::City, 5), true});
    pass(1);
    const auto popup = Opened<Popup>();
    EXPECT_EQ(popup->sheetReward->GetSheetBlockHandler<Popup::TitleBlock>(0)->lbl_Title->text, "Lv2 PISA");
    const auto reward = [&](int row) { return popup->sheetReward->GetSheetBlockHandler<Popup::RewardBlock>(row); };
    EXPECT_EQ((*reward(1)->slot)->GetIconSprite()->spriteName, "STRONGER");
    EXPECT_EQ(reward(2)->lbl_Count->text, "7");
    // The title, the buff and the item make three rows; Resource.1:5 of the daily reward gets
    // none.
    EXPECT_EQ(popup->sheetReward->ItemCount(), 3) << "resources aren't told";
    EXPECT_EQ(popup->lbl_ResultDesc->text, "COMMON_OCCUPATION_COLD_POINT_NOTICE");
    Escape();
    pass(0.5);
    EXPECT_TRUE(popup->IsOpened()) << "it takes its leave";
    // Still open after 0.5, it has to be closed by 0.8 in all.
    pass(0.3);
    EXPECT_FALSE(popup && popup->IsOpened());
}

}  // namespace
}  // namespace game
