/*
 * Opens the hero popup in its two ways: for a hero of another player, who has to be asked from the
 * server by his ID and the player's database ID, and for a hero on offer, who is made up from the
 * tables without a request. Until an answer for the wanted hero arrives, the popup shows its empty
 * area and a message. Paging through the grades works on the popup alone, within the first and the
 * last grade it may show.
 */
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/Holdings.h"
#include "net/answer/GS_HERO.h"
#include "net/proto/GS_HERO.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/heroes/GUI_HeroInfoPopup.h"

namespace game {
namespace {

struct HeroInfo : GameFixture {
    HeroInfo() {
        // The usual last grade is 2, while the hero's own table goes on to 3. The paging test
        // needs this gap.
        LoadSample<COMMON_HERO_GRADE_INFO>(
            "[CONST]\nDEFAULT_GRADE_LEVEL 2\nMAX_PIECE_COUNT 0\n[STARUI]\nKIND NormalBigStarSprite\n0 STAR");
        LoadSample<CLIENT_SPRITE_INFO>("[SPRITE]\nSpriteKey SpriteName\nSTAR star");
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type\n70 PIECE");
        LoadSample<COMMON_HERO_INFO>(R"(
            [DEFAULT]
            KIND  Name  Rare
            7     Ada   1
            [EQUIPMENTSLOT]
            Rare  UnlockLV
            1     20
            [TABLE]
            KIND  LV  Properties
            7     5   (CP.0:BASE:250)
            [GRADE]
            KIND  GradeLV  GradePiece  Consumptions
            7     1        0           (Item.70:10)
            7     2        0           (Item.70:20)
            7     3        0           (Item.70:30))");
    }
    static const ObjID kHero;
};
const ObjID HeroInfo::kHero(EnumCategory::Hero, 7, 44);

TEST_F(HeroInfo, ShowsAnotherPlayersHeroOnceHeHasCome) {
    auto& popup = *Open<GUI_HeroInfoPopup>({.heroID = kHero, .userDatabaseID = 99});
    EXPECT_TRUE(popup.m_goEmptyArea->active());
    EXPECT_EQ(Asked<proto::GS_HERO_INFO_REQ>()->UserDataBaseID(), 99);
    Answer(answer::GS_HERO_INFO_ACK{.HeroShow = answer::INFO_HERO_SHOW{.HeroID = kHero, .LV = 5, .AwakenLV = 1}});
    EXPECT_FALSE(popup.m_goEmptyArea->active());
    EXPECT_EQ(popup.lbl_Name->text, "Ada");
    EXPECT_EQ(popup.lbl_Level->text, "5");
    EXPECT_EQ(popup.listItemStat[0].lblValue->text, "250");
    EXPECT_TRUE(popup.m_goEquipLock->active());  // equipment opens at level 20
    // The button shows grades up to the usual last one, since the hero hasn't gone beyond it.
    for (int i = 0; i < 5; ++i) popup.grades.m_btnGradeNext->click();
    // Five clicks from grade 1 end at grade 2, the usual last one, instead of running past it or
    // starting over.
    EXPECT_EQ(popup.grades.stars.Text(), "star star+");
}

TEST_F(HeroInfo, WaitsForTheHeroWhoIsWanted) {
    const auto come = [](const ObjID& hero) {
        Receive(answer::GS_HERO_INFO_ACK{.HeroShow = answer::INFO_HERO_SHOW{.HeroID = hero, .LV = 5, .AwakenLV = 1}});
    };
    auto& popup = *Open<GUI_HeroInfoPopup>({.heroID = kHero, .userDatabaseID = 99});
    come(kHero);
    // The popup is reused for the second hero, so the reference from the first opening stays in
    // use below.
    Open<GUI_HeroInfoPopup>({.heroID = ObjID(EnumCategory::Hero, 7, 46), .userDatabaseID = 99});
    // Paging draws the grades anew, and that must not replace the loading message with the first
    // hero's details.
    popup.grades.m_btnGradeNext->click();  // still knows the grades of the first hero
    EXPECT_EQ(popup.m_lblMessage->text, "COMMON_RANKING_ER_LOADING");
    // The answer names hero 44, but 46 is wanted by now, so it has to be dropped by comparing the
    // IDs.
    come(kHero);
    EXPECT_TRUE(popup.m_goEmptyArea->active());
    EXPECT_EQ(popup.m_lblMessage->text, "COMMON_RANKING_ER_LOADING") << "a late answer about another one";
}

TEST_F(HeroInfo, TellsThatThereIsNoSuchHero) {
    auto& popup = *Open<GUI_HeroInfoPopup>({.heroID = kHero.ModValue1(45), .userDatabaseID = 99});
    ASSERT_TRUE(Asked<proto::GS_HERO_INFO_REQ>());
    Refuse(ePACKET_ID::GS_HERO_INFO_ACK, 13001);
    EXPECT_EQ(popup.m_lblMessage->text, "E_HERO_NOT_FOUND");
}

// The player owns 15 pieces. Grade 1 asks for 10, so the count is drawn in the colour for enough;
// grade 2 asks for 20 and gets the other colour.
TEST_F(HeroInfo, CountsThePiecesOfOneWhoIsOffered) {
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 70, 1), .Count = 15}}});
    auto& popup = *Open<GUI_HeroInfoPopup>({.offer = ShownHero(7, 5, {1, 0})});
    EXPECT_FALSE(popup.m_goLevel->active() || popup.m_goEquips->active());
    EXPECT_NE(popup.lbl_Piece->text.find("[FFFFFF]"), std::string::npos);
    popup.grades.m_btnGradeNext->click();
    EXPECT_NE(popup.lbl_Piece->text.find("[D7433E]"), std::string::npos);
    popup.grades.m_btnGradePrev->click();
    // One click more than needed: the popup must stay at grade 1 and not go below it.
    popup.grades.m_btnGradePrev->click();
    EXPECT_NE(popup.lbl_Piece->text.find("[FFFFFF]"), std::string::npos);
    EXPECT_TRUE(HasAskedNothing());
}

}  // namespace
}  // namespace game
