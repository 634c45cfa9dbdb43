// What the player learns about a place on the field map before a squad leaves for it.
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "net/answer/GS_FIELD.h"
#include "net/proto/GS_FIELD.h"
#include "tools/TableWriter.h"
#include "ui/field/DepartureMap.h"
#include "ui/field/FieldPlayer.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/field/GUI_ResourceFieldinfoPopup.h"
#include "ui/field/GUI_ScoutPopup.h"
#include "ui/field/GUI_SectorOpen.h"
#include "ui/troops/OpenDeparture.h"

namespace game {
namespace {

// Checks the windows that describe a place before a march, and the layout of the departure map.
// The tests put records of objects and marches into the field containers, open a window, and
// compare its texts and the requests it sends. An open window has to follow later records, so the
// tests change a record and step before they look again. Most of them use the farm at 160, 100,
// which is 60 cells from the player's base.
struct FieldPlaces : FieldPlayer {
    const ObjID farm{EnumCategory::IsleResource, 1, 50};

    FieldPlaces() {
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            DEFAULT_CAPACITY_TASK_TROOP  1)");
        // At level 2 the farm takes 3 users and lets each have 1000, the two limits that the
        // popup's numbers are checked against.
        LoadSample<COMMON_ISLE_RESOURCE_INFO>(R"(
            [TABLE]
            KIND  Level  Name  LimitUser  LimitQuantity  Resource
            1     2      FARM  3          1000           (Resource.1:1))");
    }
    // Puts the farm in under the same id on each call, so a second call changes its state and
    // doesn't add another farm. The step lets an open popup take up the new record.
    void Farm(EnumIsleResourceState status, int collected = 0) const {
        Stand({.GameObjID = farm,
               .Pos_X = 160,
               .Pos_Y = 100,
               .Description =
                   answer::INFO_GAMEOBJECT_DESC_ISLE_RESOURCE{.LV = 2,
                                                              .FieldResourceAmount = 5000,
                                                              .FieldResourceCollected = collected,
                                                              .FieldResourceStatus = static_cast<int>(status)}});
        step();
    }
};

TEST_F(FieldPlaces, TellWhoGathersThere) {
    using enum EnumIsleResourceState;
    // 5000 - 4200 leaves 800, which is below the limit of 1000 and so is the number shown. With a
    // fuller farm the limit would decide.
    Farm(StatusFree, 4200);
    GUI_ResourceFieldinfoPopup::OpenFor(farm);
    const auto popup = Opened<GUI_ResourceFieldinfoPopup>();
    EXPECT_EQ(popup->lbl_AssetCount->text, "800") << "less than one may take";
    EXPECT_EQ(popup->lbl_UserCount->text, "0/3");
    EXPECT_TRUE(popup->btn_collect->active());

    // Player 9 already stands at the farm, so his march begins and ends there. He isn't in a guild
    // with player 7, and the popup shows a question mark without asking the server who he is.
    March({.number = 1, .state = EnumFieldTaskState::CollectResource, .owner = 9, .from = farm, .to = farm});
    Farm(StatusUser);
    EXPECT_EQ(popup->lbl_UserCount->text, "?");
    EXPECT_TRUE(popup->btn_attack->active());
    EXPECT_TRUE(HasAskedNothing()) << "enemies stay unknown";

    // Replaces the record of the player's own base with one in state 2, in which an attack first
    // needs his consent. The last button of the box declines, so the popup stays open.
    Stand({.GameObjID = base, .OwnerID = Player(7), .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_USER{.State = 2}});
    EXPECT_TRUE(tap(*popup->btn_attack));
    EXPECT_NE(Box(), "") << "the attack would cost his shield";
    Press(Buttons().back());
    EXPECT_TRUE(popup->IsOpened());

    // Number 2 keeps this march apart from that of player 9, which has number 1. The owner is
    // player 7 by default, and with his own squad there the popup may ask who else gathers: two
    // marches make 2/3.
    const ObjID mine = March({.number = 2, .state = EnumFieldTaskState::CollectResource, .from = base, .to = farm});
    Farm(StatusUser, 1);
    EXPECT_TRUE(Asked<proto::GS_FIELD_OBJECT_DATA_REQ>());
    Answer(answer::GS_FIELD_OBJECT_DATA_ACK{.FieldPointData = {{.ObjectID = Player(9), .LV = 4, .Name = "Eve"}}});
    step();
    EXPECT_EQ(popup->lbl_UserCount->text, "2/3");
    EXPECT_EQ(popup->sheetUser->ItemCount(), 2);
    const auto& eve = *popup->sheetUser->GetSheetBlockHandler<GUI_ResourceFieldinfoPopup::Block>(0);
    EXPECT_EQ(eve.player.m_lblUserName->text, "Eve");
    EXPECT_TRUE(tap(*popup->btn_comebackhome));
    // The request has to name his own march, not the one of player 9 to the same farm.
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_CANCEL_REQ>()->FieldTaskID()), mine);
    EXPECT_FALSE(popup->IsOpened());
}

TEST_F(FieldPlaces, AreScoutedFromTheNearestFinishedOne) {
    const ObjID near = Outpost(1, 150);
    // This outpost is only 1 cell from the farm but is still being built. The finished one at 150
    // is 10 cells away and the base 60, so the scouts leave from 150.
    Outpost(2, 159, EnumOutpostStatus::Constructing);
    Farm(EnumIsleResourceState::StatusUser);
    March({.state = EnumFieldTaskState::CollectResource, .owner = 9, .from = farm, .to = farm});
    GUI_ScoutPopup::OpenFor(farm);
    const auto popup = Opened<GUI_ScoutPopup>();
    EXPECT_EQ(popup->lblDistanceValue->text, Util::GetTextDistance(10));
    EXPECT_FALSE(popup->btnLastestScout->isEnabled());
    EXPECT_TRUE(Asked<proto::GS_FIELD_OBJECT_DATA_REQ>());
    // Ann comes first in the answer though the farm is held by player 9. The popup has to find the
    // name by the player's id, not take the first entry.
    Answer(answer::GS_FIELD_OBJECT_DATA_ACK{
        .FieldPointData = {{.ObjectID = Player(8), .Name = "Ann"}, {.ObjectID = Player(9), .Name = "Eve"}}});
    EXPECT_NE(popup->target->lblName->text.find("Eve"), std::string::npos);
    popup->btnScout->click();
    const auto* const asked = Asked<proto::GS_FIELD_TASK_CREATE_REQ>();
    EXPECT_EQ(ObjID(asked->BaseCampID()), near);
    EXPECT_FALSE(popup->IsOpened());
}

TEST_F(FieldPlaces, TellWhatAMonsterBringsUntilHeAttacksIt) {
    LoadSample<COMMON_MONSTER_INFO>(R"(
        [TABLE]
        KIND  Type  Level  Rewards
        1     1     1      (Rewards.1)
        2     3     1      (Rewards.1))");
    // One core reward and one kill bonus make the two rows that the cases below expect.
    LoadSample<COMMON_REWARDS_INFO>("[TABLE]\nKIND Core UI_KillBonus\n1 (Item.1:1) (Item.1:1)");
    LoadSample<CLIENT_ITEM_INFO>("[TABLE]\nKIND ITEM_VOLUME_VALUE ITEM_VOLUME_STRING\n1 30 min");
    const struct {
        const char* name;
        int monster;
        std::optional<EnumFieldTaskState> march;
        // The number of rows in the reward sheet. Squads on their way to a monster of type 1 empty
        // it, while those coming home, or a monster of type 3, leave both rows.
        int rewards;
    } cases[] = {{"nobody is there", 1, {}, 2},
                 {"his squads are on their way", 1, EnumFieldTaskState::GoToTarget, 0},
                 {"they come home", 1, EnumFieldTaskState::ComebackHome, 2},
                 {"an empire's can be attacked by several", 2, EnumFieldTaskState::GoToTarget, 2}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const ObjID monster(EnumCategory::Monster, c.monster, 50);
        Stand({.GameObjID = monster, .Pos_X = 160, .Pos_Y = 100});
        // The container is shared by all cases, so a march left from the one before would still
        // count here.
        Field::FieldTaskContainer().Clear();
        if (c.march) March({.state = *c.march, .from = base, .to = monster});
        OpenDeparture(FieldDeparture{.targetID = monster, .kind = EnumFieldTaskKind::Move});
        step();
        const auto popup = Opened<GUI_BattleInfoPopup3>();
        // Stops the test on a wrong count, because the rows are read by their index below.
        ASSERT_EQ(popup->sheetRewards->ItemCount(), c.rewards);
        if (c.rewards == 0) continue;
        const auto textOf = [&](int row) {
            // A hidden label counts as empty, so a text left in it can't pass for one that the
            // player sees.
            const auto& block = *popup->sheetRewards->GetSheetBlockHandler<GUI_BattleInfoPopup3::RewardBlock>(row);
            const Label& text = *block.itemSlotWrapper->wrapper->SLOT().Layout().lblBuffText;
            return text.active() ? text.text : "";
        };
        // Row 0 joins the item's value 30 and its unit min, and row 1 is the kill bonus under its
        // title.
        EXPECT_EQ(textOf(0) + ", " + textOf(1), "30min, COMMON_UI_EMPIREKILL_TITLE");
    }
}

TEST_F(FieldPlaces, AtHomeHaveToBeOpenedInTheirOrder) {
    // District 2 needs district 1, which in turn needs building 5 at level 9. This fixture builds
    // nothing, so neither can be opened.
    LoadSample<COMMON_DISTRICT_INFO>(R"(
        [DISTRICT]
        KIND  Requirement
        1     (Building.5:9)
        2     (District.1:1)
        [DISTRICTBATTLE]
        KIND  Reward
        1     -
        2     (Resource.1:5)(District.2:1)(Soldier.1:7))");
    const auto& popup = *Open<GUI_SectorOpen>({.district = 2});
    step();
    EXPECT_EQ(popup.m_lbl_SelectName->text, "SECTOR 2");
    // The table has three rewards for district 2, but the sheet shows two of them.
    EXPECT_EQ(popup.m_Sheet_Reward->ItemCount(), 2);
    // The list counts from 0, so index 5 is the sixth entry, and the table above has two
    // districts.
    EXPECT_FALSE(popup.m_ListSectorData[5].go_Open->active()) << "there is no sixth";
    popup.m_btn_Attack->click();
    EXPECT_EQ(Box(), Util::TextFormat("BASE_UI_DISTRICT_DETAIL_DESC_06", 1)) << "the first can't be opened yet either";
    EXPECT_FALSE(popup.IsOpened());
}

// The map is 900 by 520 and an icon 120 wide, so the middles of the icons stay within 780 by 400.
TEST(DepartureMap, ShowsAllPlacesApart) {
    EXPECT_TRUE(PlaceOnMap({5, 5}, {}).empty());
    const FieldCell one[] = {{6, 6}};  // straight up, since the map is turned
    EXPECT_NEAR(PlaceOnMap({5, 5}, one)[0].at.x, 0, 0.01);
    // The middles of the icons may spread over 400 from bottom to top, so 200 above the centre is
    // the upper edge. Even a place one cell away is moved out to it when it is the only one.
    EXPECT_NEAR(PlaceOnMap({5, 5}, one)[0].at.y, 200, 0.01);

    const FieldCell behindEachOther[] = {{100, 100}, {95, 95}};
    const auto spots = PlaceOnMap({0, 0}, behindEachOther);
    // Both lie in the same direction. In proportion to their distances they would be at 200 and
    // 190, just 10 apart, and the icons would cover each other. They are moved apart by one icon's
    // width, which shrinks with the scale.
    EXPECT_NEAR(spots[0].at.y - spots[1].at.y, 120 * spots[0].scale, 0.5);
    EXPECT_NEAR(spots[0].at.y, 200, 0.5) << "and still on the map";
    EXPECT_LT(spots[0].scale, 1);
}

}  // namespace
}  // namespace game
