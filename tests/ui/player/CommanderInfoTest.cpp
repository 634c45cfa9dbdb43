// The player looks at others.
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "net/Error.h"
#include "net/answer/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/player/GUI_CommanderInfoPopup.h"

namespace game {
namespace {

using Popup = GUI_CommanderInfoPopup;

struct OtherCommanders : GameFixture {
    void Tell(std::int64_t userID, const std::string& name) {
        Answer(answer::GS_USER_COMMANDER_INFO_ACK{
            .CommanderShow = answer::INFO_COMMANDER_SHOW{
                .UserID = ObjID(EnumCategory::User, 0, userID),
                .Name = name,
                .HeadquarterLv = 30,
                .HeadquarterSubLv = 2,
                .Equipments = {{.ItemID = ObjID(EnumCategory::Equipment, 2, 5),
                                .Count = 1,
                                .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{.LV = 1})}}}});
        step();
    }
    static std::string Actions(Popup& popup) {
        std::string all;
        for (const auto* const action : popup.m_sheetButtons->GetAllItemDatas<const Popup::Action*>()) {
            all += std::string((*action)->textKey) + " ";
        }
        return all;
    }
};

TEST_F(OtherCommanders, AreToldApart) {
    Popup& popup = *Open<Popup>({.userID = 8});
    Open<Popup>({.userID = 9});
    Tell(8, "Early");
    EXPECT_FALSE(popup.goLoaded->active());
    Refuse(ePACKET_ID::GS_USER_COMMANDER_INFO_ACK, static_cast<int>(proto::Error::E_USER_DORMANT));
    EXPECT_EQ(popup.m_lblMessage->text, "COMMON_UI_POPUP_COMMANDER_DORMANT");
    EXPECT_EQ(Actions(popup), "") << "nothing can be sent to either";
    Tell(9, "Late");
    EXPECT_TRUE(popup.goLoaded->active());
    EXPECT_EQ(popup.card->m_lblName->text + " " + popup.card->m_lblHeadQuarter->text, "Late 30-2");
}

TEST_F(OtherCommanders, ShowWhatTheyWearByItsPlace) {
    LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
        [TABLE]
        KIND  LV  Type  Pos  SetGroup
        1     1   2     1    11
        2     1   2     8    12
        3     1   2     13   0)")
        .PostLoad();
    Popup& popup = *Open<Popup>({.userID = 8});
    Tell(8, "Kim");
    const auto rows = popup.card->m_SheetEquipset->GetAllItemDatas<CommanderCard::WornSet>();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[1]->places[1].KIND, 2);
}

}  // namespace
}  // namespace game
