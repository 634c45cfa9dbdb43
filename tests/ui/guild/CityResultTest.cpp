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
        KIND  Grade  NameKey  CalledPoint_Siegewar  DailyReward
        5     2      PISA     30                    (Item.1:7),(Resource.1:5))");
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name\n1 Van");
    Open<Popup>({ObjID(EnumCategory::City, 5), true});
    pass(1);
    const auto popup = Opened<Popup>();
    EXPECT_EQ(popup->sheetReward->GetSheetBlockHandler<Popup::TitleBlock>(0)->lbl_Title->text, "Lv2 PISA");
    EXPECT_EQ(popup->sheetReward->GetSheetBlockHandler<Popup::RewardBlock>(1)->lbl_Count->text, "7");
    EXPECT_EQ(popup->sheetReward->ItemCount(), 2) << "resources aren't told";
    EXPECT_EQ(popup->lbl_ResultDesc->text, "COMMON_OCCUPATION_COLD_POINT_NOTICE");
    Escape();
    pass(1);
    EXPECT_FALSE(popup && popup->IsOpened());
}

}  // namespace
}  // namespace game
