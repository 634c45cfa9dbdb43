// The secret safe: its treasures, whose elements grow and whose skills the player uses.
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "model/items/Treasure.h"
#include "net/answer/GS_BUILDING.h"
#include "net/proto/GS_BUILDING.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_SecretsafeGet.h"
#include "ui/base/GUI_SecretsafeInfoWindow.h"
#include "ui/base/GUI_SecretsafeItemInfoPopup.h"
#include "ui/base/GUI_SecretsafeItemInfoWindow.h"
#include "ui/base/GUI_SecretsafeSkillInfoPopup.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"
#include "ui/hud/PlateFixture.h"
#include "ui/hud/ProductIcon.h"

namespace game {
namespace {

// Gives the tests two treasures: the ring, of kind 4, which grows from two elements, and the
// crown, of kind 6, which stays closed until building 1 has level 9. The player owns neither until
// Receive puts the ring into his inventory.
struct SecretSafe : GameFixture {
    using Safe = GUI_SecretsafeInfoWindow;
    using Details = GUI_SecretsafeItemInfoWindow;
    const ObjID ring{EnumCategory::Treasure, 4, 1};

    SecretSafe() {
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            1     Passive  Own        (Soldier)   (MaxLife.0:MUL:200)
            2     Passive  Own        (Soldier)   (MaxLife.0:MUL:400))");
        // The order of a TreasureGroup is the order of the elements on the screen, so the metal,
        // kind 7, comes before the gem, kind 3. EXPMAX belongs to one level of an element: 50
        // points of metal at level 2 fill half a bar, but a quarter of one at level 3.
        LoadSample<COMMON_TREASURE_INFO>(R"(
            [TABLE]
            KIND  LV  Requirements    Skills    TreasureGroup
            4     0   -               -         (Element.7),(Element.3)
            4     1   -               (Buff.1)  (Element.7),(Element.3)
            4     2   -               (Buff.2)  (Element.7),(Element.3)
            6     0   -               -         (Element.9)
            6     1   (Building.1:9)  (Buff.2)  (Element.9)
            [ELEMENT]
            KIND  LV  EXPMAX
            3     1   100
            3     2   100
            7     1   50
            7     2   100
            7     3   200
            [DEFAULT]
            KIND  Name   NameDesc
            3     Gem    Shines
            7     Metal  Heavy
            [TREASUREDEFAULT]
            KIND  Name   NameDesc  NameDescDetail  IconSpriteKey
            4     Ring   Round     Gives           icon_ring
            6     Crown  Royal     Gives           -)");
    }
    // Puts the ring into the inventory in the given state, in place of the state it had before,
    // and lets the open windows see it. Both times count from now, and a negative one lies in the
    // past. Within this fixture the name hides the Receive that takes a server message.
    void Receive(int level, std::vector<ObjID> elements, std::int64_t runsMS = 0, std::int64_t coolsMS = 0) {
        const std::int64_t now = GameTimer::Now().count();
        // BeginTime lies a full second back, so that even a skill that ended 200 ms ago has an end
        // after its beginning.
        const answer::INFO_ITEM_DESC_TREASURE treasure{.LV = static_cast<std::uint8_t>(level),
                                                       .CoolTime = now + coolsMS,
                                                       .BeginTime = now - 1000,
                                                       .EndTime = now + runsMS,
                                                       .Elements = {elements.begin(), elements.end()}};
        // The treasure is packed twice: first by itself as the item's description, then with the
        // item around it. The record is a named variable because its bytes are still read while
        // Upsert runs.
        const auto record = ToBytes(answer::INFO_ITEM{.ItemID = ring, .Count = 1, .Description = ToBytes(treasure)});
        User::InventoryContainer().Upsert(*static_cast<const proto::INFO_ITEM*>(Root(record)));
        step();
    }
    // The ID holds the points before the level, the other way round from the parameters here:
    // Element(7, 2, 50) is metal of level 2 with 50 points.
    static ObjID Element(int kind, int level, int exp) { return ObjID(EnumCategory::Element, kind, exp, level); }
    static const Safe::Block& Row(const Safe& safe, int row) {
        return *safe.m_sheetSecretGroup->GetSheetBlockHandler<Safe::Block>(row);
    }
};

TEST_F(SecretSafe, UsesASkillOnceItMayBeUsed) {
    const auto& safe = *Open<Safe>();
    step();
    ASSERT_EQ(safe.m_sheetSecretGroup->ItemCount(), 2);
    // The rows follow the kinds, the ring before the crown. Both are listed though the player has
    // neither. The crown names the level it waits for, while the ring is locked without a level,
    // as its table row has no requirement.
    const Safe::Block &own = Row(safe, 0), &closed = Row(safe, 1);
    EXPECT_EQ(closed.m_lblBuffValueText->text, "BASE_UI_SECRET_SAFE_DETAIL_DESC_92");
    EXPECT_EQ(closed.m_lblLockLevel->text, "COMMON_UI_BUTTON_CONDITION_LEVEL 9");
    EXPECT_FALSE(closed.m_lblSkillLevel->active());
    EXPECT_TRUE(own.m_goLocked->active()) << "he hasn't got it yet";
    EXPECT_FALSE(own.m_lblLockLevel->active());

    struct Case {
        const char* name;
        std::int64_t runs, cools;
        const char* caption;
        bool isUsable;
    };
    // A running skill also cools down already, so the first case sets both times and expects the
    // running one to win. The skill is ready when both lie in the past.
    const Case cases[] = {
        {"it runs", 9000, 90000, "BASE_UI_SECRET_SAFE_DETAIL_DESC_19", false},
        {"it cools down", -100, 90000, "BASE_UI_SECRET_SAFE_DETAIL_DESC_20", false},
        {"it is ready", -200, -100, "BASE_UI_SECRET_SAFE_DETAIL_DESC_18", true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Receive(1, {}, c.runs, c.cools);
        EXPECT_EQ(own.m_lblUseSkill->text, c.caption);
        EXPECT_EQ(own.m_btnUseSkill->isEnabled(), c.isUsable);
        EXPECT_EQ(own.m_goSkillRunningTime->active(), c.runs > 0);
    }
    for (int taps = 0; taps < 2; ++taps) own.m_btnUseSkill->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_BUILDING_TREASURE_BUFF_USE_REQ>()->TreasureID()), ring);
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(SecretSafe, ShowsWhatHasGrownSinceHeLastLooked) {
    // Two states are needed for a growth: the first Receive gives the old one, the reset declares
    // it seen, and the second Receive gives the new one. The gem keeps its 10 points, so the alarm
    // counts one element and not two.
    User::InventoryContainer().SetTreasureDataInited();
    Receive(1, {Element(7, 2, 50), Element(3, 1, 10)});
    User::InventoryContainer().ResetTreasureChangedData(ring.ContentID());
    Receive(1, {Element(7, 3, 30), Element(3, 1, 10)});
    const auto& safe = *Open<Safe>();
    step();
    EXPECT_EQ(Row(safe, 0).m_lblNewAlarmCount->text, "1");
    EXPECT_TRUE(tap(*safe.m_sheetSecretGroup->FindBlockGameObjectAt(0)));
    step();
    const Ref<Details> details = Opened<Details>();
    EXPECT_FALSE(safe.IsOpened());
    const Details::Element& metal = details->m_binderSecretItemUI[0];
    EXPECT_EQ(metal.lblLevelUI->text, "2");
    // The bar starts from the old state, 50 of 100 points at level 2. The tolerance covers the
    // frames that have passed since the window opened.
    EXPECT_NEAR(metal.m_barExpPoint->value, 0.5, 0.05);
    // From 50 points at level 2 to 30 points at level 3 it is 50 + 30 = 80 points. After a second
    // 40 of them are added, which makes 90 of 100. At the end 30 of 200 points fill 0.15 of the
    // bar.
    pass(1);  // half of the 80 new points are added by now
    EXPECT_NEAR(metal.m_barExpPoint->value, 0.9, 0.05);
    pass(1.2);
    EXPECT_EQ(metal.lblLevelUI->text, "3");
    EXPECT_FLOAT_EQ(metal.m_barExpPoint->value, 0.15f);

    EXPECT_TRUE(tap(*metal.m_btnElement));
    step();
    const auto popup = Opened<GUI_SecretsafeItemInfoPopup>();
    EXPECT_EQ(popup->m_lblItemPoint->text, "30 / 200");
    // The popup follows the inventory while it is open. 250 points are more than the 200 that
    // level 3 takes, and the text stops at the maximum.
    Receive(1, {Element(7, 3, 250)});
    EXPECT_EQ(popup->m_lblItemPoint->text, "200 / 200");
    popup->m_btnOK->click();
    step();
    details->m_btnSkillInfo->click();
    step();
    const auto levels = Opened<GUI_SecretsafeSkillInfoPopup>();
    ASSERT_EQ(levels->m_sheetSkillDesc->ItemCount(), 2) << "there is no skill at level 0";
    levels->Close();
    step();

    for (int taps = 0; taps < 2; ++taps) details->m_btnUseSkill->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_BUILDING_TREASURE_BUFF_USE_REQ>()->TreasureID()), ring);
    EXPECT_TRUE(HasAskedNothing());
    step();
    // Using the skill leads back to the safe. The request is still unanswered, and the safe has to
    // know that although another window sent it; otherwise the same skill would be asked for
    // twice.
    ASSERT_TRUE(Opened<Safe>());
    Row(*Opened<Safe>(), 0).m_btnUseSkill->click();
    EXPECT_TRUE(HasAskedNothing()) << "the answer is late";
}

// The safe itself is never opened on the way to the details here, so the way back can't rest on a
// window that was open before; it has to lead to the safe all the same.
TEST_F(SecretSafe, LeadsFromItsNoticeToTheTreasureAndBack) {
    const ObjID safe(EnumCategory::Building, eBuildingKind::SECRETSAFE, 0);
    auto* const icon = GUIScene::WorldGUIManager()->OpenHUD<GUI_HUDNoticeIcon>(
        &PlatePlace::Make(safe), {.operation = eWorldObjectOrder::TreasureLevelUp, .productKind = 4});
    step();
    EXPECT_EQ(ProductIcon(EnumCategory::Treasure, 4), "icon_ring") << "what it shows";
    icon->m_btnAction->click();
    step();
    EXPECT_EQ(Opened<Details>()->MainTitle(), "Ring");
    Opened<GUI_WindowTitleMenuBar>()->m_btnMenuBarGoBack->click();
    step();
    EXPECT_TRUE(Opened<Safe>());
}

TEST_F(SecretSafe, TellsOfNewElementsOneByOne) {
    // The metal is entered first, yet the gem is expected first: the alarms come in the order of
    // their kinds, 3 before 7. Each opening uses up one alarm, and a popup that finds none left
    // closes by the next step.
    User::InventoryContainer().TreasureFirstGetAlarms = {{7, Element(7, 1, 2)}, {3, Element(3, 1, 2)}};
    for (const char* name : {"Gem", "Metal"}) {
        const auto& popup = *Open<GUI_SecretsafeGet>();
        EXPECT_EQ(popup.m_lblName->text, name);
        Opened<GUI_SecretsafeGet>()->Close();
        step();
    }
    Open<GUI_SecretsafeGet>();
    step();
    EXPECT_FALSE(Opened<GUI_SecretsafeGet>());
}

}  // namespace
}  // namespace game
