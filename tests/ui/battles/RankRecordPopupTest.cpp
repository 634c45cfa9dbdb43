/*
 * Opens the popup for one kind of monster with sample tables and texts, and checks its name, the
 * three weakening rates and the number of rewards.
 */
#include "data/TextFiles.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"
#include "ui/battles/GUI_RankRecordPopup.h"

namespace game {
namespace {

struct RankRecord : TextFiles, MessagePlace {};

TEST_F(RankRecord, TellsHowMuchWeakerAKindOfMonsterIsNow) {
    LoadTexts(
        "COMMON_POPUP_RATING_DEBUFF_01\t-{0}%\nCOMMON_POPUP_RATING_DEBUFF_02\t-{0}%\n"
        "COMMON_POPUP_RATING_DEBUFF_03\t-{0}%\n");
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Name\n3 1 Wolf\n4 2 Bear");
    // The constants are what remains, in ten-thousandths: 8000 leaves 80% and reads -20%, 9950
    // leaves 99.5% and reads -0.5%, and 10000 changes nothing, which still reads -0%.
    LoadSample<COMMON_CONST_INFO>(
        "[CONST]\nPERFECT_WIN_DEBUFF_MAXLIFE 8000\nPERFECT_WIN_DEBUFF_ATTACK 9950\nPERFECT_WIN_DEBUFF_DEFENSE 10000");
    const ObjID reward(EnumCategory::Item, 5, 2);
    const auto popup = Ref(Open<GUI_RankRecordPopup>({ObjID(EnumCategory::Monster, 3), {reward, reward}}));
    EXPECT_EQ(popup->lbl_EnemyName->text, "Wolf");
    EXPECT_EQ(popup->lbl_Debuff[0]->text, "-20%");
    EXPECT_EQ(popup->lbl_Debuff[1]->text, "-0.5%");
    EXPECT_EQ(popup->lbl_Debuff[2]->text, "-0%");
    EXPECT_EQ(popup->sheet_RankReward->ItemCount(), 2);
}

}  // namespace
}  // namespace game
