// Equipment in the workshop: the player makes a piece, and awakens it.
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/CLIENT_REWARD_GET_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_EQUIPMENT_REAWARD_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "model/Holdings.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_CRAFT.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_CRAFT.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_EquipAwakenDirectPopup.h"
#include "ui/items/GUI_EquipFilterPopup.h"
#include "ui/items/GUI_EquipmentAwakenPopup.h"
#include "ui/items/GUI_EquipmentLaboratoryWindow.h"
#include "ui/items/GUI_EquipmentProductionInfo.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/GUI_ToolTip.h"

namespace game {
namespace {

using Window = GUI_EquipmentLaboratoryWindow;

// One set has a helmet and boots in tier 2, and in tier 4 a helmet and a special piece that is only sold. Another set
// has a shield in tier 3.
struct Workshop : GameFixture {
    // The rows are chosen so that each craft outcome has a piece: 21 costs 1000 of Resource.4 and
    // 10 steel, 41 needs Building.103 at 9, 51 can't be crafted, and 31 costs nothing. Kind 21 has
    // rows for LV 0 and 1 and is the one with an AwakenKind, which the awakening tests rely on.
    Workshop() {
        LoadSample<CLIENT_ITEM_EQUIP_INFO>(R"(
            [TABLE]
            KIND  HEROKIND  Name     SpritePortraitKey  IsSpecialEquip
            21    0         Helmet2  HELMET             0
            22    0         Boots2   BOOTS              0
            41    0         Helmet4  HELMET             0
            51    0         Crown    CROWN              1
            31    0         Shield   SHIELD             0
            [COMMANDERTIER]
            KIND  Name
            2     Second
            [COMMANDERLV]
            KIND  Name
            0     Common
            1     Rare)");
        LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
            [TABLE]
            KIND  LV  Type  Pos  SetGroup  Tier  AwakenKind
            22    0   2     2    11        2     0
            21    0   2     1    11        2     1
            21    1   2     1    11        2     1
            41    0   2     1    11        4     0
            51    0   2     1    11        4     0
            31    0   2     7    12        3     0)")
            .PostLoad();
        LoadSample<COMMON_ITEM_EQUIP_SET_INFO>(R"(
            [TABLE]
            KIND  Tier  LV
            11    2     0
            11    4     0
            12    3     0
            [SETGROUP]
            KIND  Name
            11    Titan
            12    Wall
            [DEFAULT]
            KIND  Tier  Name    Desc
            11    2     Titan2  Old
            11    4     Titan4  New
            12    3     Wall3   -)");
        LoadSample<COMMON_ITEM_CRAFT_INFO>(R"(
            [TABLE]
            KIND  Type             Product           Consumptions                   Requirements
            21    CraftEquip       (Equipment.21:0)  (Resource.4:1000),(Item.4:10)  -
            22    CraftEquip       (Equipment.22:0)  (Resource.4:10)                -
            41    CraftEquip       (Equipment.41:0)  -                              (Building.103:9)
            51    CraftImpossible  (Equipment.51:0)  (Item.4:10)                    -
            31    CraftEquip       (Equipment.31:0)  -                              -)")
            .PostLoad();
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name\n4 Steel");
        // This value is static and outlives a test, so a kind left there by another one would
        // decide which piece the window opens with.
        LocalData::SaveEquipmentProductionKind = 0;
    }
    // Packs the state of a piece into Description as bytes, the form in which the answers carry
    // it. Kind and number together make the identity: the same pair again means a change to that
    // piece, another number a second one.
    static answer::INFO_ITEM Piece(int kind, int number, int grade = 0, int points = 0, bool isLocked = false) {
        return {.ItemID = ObjID(EnumCategory::Equipment, kind, number),
                .Count = 1,
                .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{
                    .AwakenLV = static_cast<std::uint8_t>(grade), .AwakenItemCnt = points, .Locked = isLocked})};
    }
    static void Have(const answer::INFO_ITEM& piece) { Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {piece}}); }
    // Sets the stock rather than adding to it, since the object number is the same each time: 10
    // followed by 9 leaves 9.
    void GiveSteel(int count) { Give(ObjID(EnumCategory::Item, 4, 90), count); }

    // The row counts among the items of type Row alone. The sheet may hold items of other types
    // before them, so the index of the first match is added: with the first at 1, row 1 is item 2.
    template <class Row>
    void Tap(UISheet& sheet, int row) {
        const int first = sheet.FindItemIndexByData<Row>([](const Row&) { return true; });
        EXPECT_TRUE(tap(*sheet.FindBlockGameObjectAt(first + row)));
        step();
    }
    // Writes the view as one line, such as "Titan2: Helmet2! Boots2": the name of the set, then
    // the pieces in sheet order, with a mark on the selected one. An unknown set leaves just the
    // colon.
    static std::string Chosen(const Window& window) {
        std::string text = window.m_lblItemSetGroupName->text + ":";
        for (const auto* piece : window.pieces.sheet->GetAllItemDatas<Window::PieceRow>())
            text += " " + piece->name + (piece->isSelected ? "!" : "");
        return text;
    }
};

TEST_F(Workshop, OpensWhereThePlayerWantsToMakeSomething) {
    // Set 11 and place 1 fit Helmet2 and Helmet4, but 41 needs Building.103 at 9, so tier 2 is
    // chosen. The explicit tier {4, true} isn't put to that test and yields Crown, though it can't
    // be crafted.
    const struct {
        const char* name;
        int madeLast;
        Window::PARAM param;
        const char* chosen;
    } cases[] = {
        {"at first", 0, {}, "Titan2: Helmet2! Boots2"},
        {"what he made last", 31, {}, "Wall3: Shield!"},
        {"the best that he can make for the place", 31, {.set = 11, .place = 1}, "Titan2: Helmet2! Boots2"},
        {"back again", 31, {11, {4, true}, 1}, "Titan4: Crown!"},
        {"unknown", 31, {.set = 99, .tier = {1}}, ":"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        LocalData::SaveEquipmentProductionKind = c.madeLast;
        EXPECT_EQ(Chosen(*Open<Window>(c.param)), c.chosen);
        scene->CloseDisplay<Window>();
    }
}

// Titan has two tiers but three stops, because the special piece of tier 4 has a stop of its own
// before the normal one.
TEST_F(Workshop, GoesFromTierToTierAndSetToSet) {
    const Window& window = *Open<Window>();
    EXPECT_FALSE(window.m_btnTierPrev->isEnabled());
    window.m_btnTierPrev->click();
    EXPECT_EQ(Toast(), "COMMON_MIN_EQUIP_SET_TIER_NOTICE");
    window.m_btnTierNext->click();
    EXPECT_EQ(Chosen(window), "Titan4: Crown!") << "the special one comes first";
    window.m_btnTierNext->click();
    EXPECT_EQ(Chosen(window), "Titan4: Helmet4!");
    EXPECT_FALSE(window.m_btnTierNext->active());
    Tap<Window::SetRow>(*window.m_sheetSetGroup, 1);
    EXPECT_EQ(Chosen(window), "Wall3: Shield!");
    // Wall was at tier 3, which Titan lacks. Its tiers 2 and 4 are equally near, and the lower one
    // wins.
    Tap<Window::SetRow>(*window.m_sheetSetGroup, 0);
    EXPECT_EQ(Chosen(window), "Titan2: Helmet2! Boots2") << "the nearest there is";
}

TEST_F(Workshop, TellsWhetherAPieceCanBeMade) {
    enum What { Nothing, Request, Question };
    const struct {
        const char* name;
        Window::PARAM piece;
        // The first case has exactly the price, 1000 and 10, and the next two are one short of it
        // in money or steel, so both limits are tested.
        int dollars, steel;
        bool isUsable;
        What tap;
    } cases[] = {
        {"all is there", {11, {2}, 1}, 1000, 10, true, Request},
        {"too little money", {11, {2}, 1}, 999, 10, true, Question},
        {"too little steel", {11, {2}, 1}, 1000, 9, false, Nothing},
        {"neither", {11, {2}, 1}, 0, 0, false, Nothing},
        {"the factory is too low", {11, {4}, 1}, 1000, 10, false, Nothing},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Give(EnumResourcePoint::Dollar, c.dollars);
        GiveSteel(c.steel);
        const Window& window = *Open<Window>(c.piece);
        // Missing money leaves the button usable, as a question can follow, whereas missing steel
        // or a low building disables it. With both missing, the steel decides.
        EXPECT_EQ(window.m_btnProduct->isEnabled(), c.isUsable);
        window.m_btnProduct->click();
        if (c.tap == Request) window.m_btnProduct->click();  // before the answer
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_CRAFT_ITEM_REQ), c.tap == Request ? 1 : 0);
        if (c.tap == Request) Answer(answer::GS_CRAFT_ITEM_ACK{});
        EXPECT_EQ(Box().empty(), c.tap != Question);
        // A box left open would make the check on Box() fail in the next case.
        MessageBox::RemoveAll();
        scene->CloseDisplay<Window>();
        step();
    }
    // Crown is CraftImpossible, so the way to the shop replaces the craft button. No package holds
    // it in this test, which leaves that way disabled, and its 10 steel aren't listed as material.
    const Window& window = *Open<Window>({11, {4, true}, 1});
    EXPECT_FALSE(window.m_btnProduct->active()) << "it is only sold";
    EXPECT_TRUE(window.m_btnGotoShop->active() && window.m_goIsImpossible->active());
    EXPECT_FALSE(window.m_btnGotoShop->isEnabled());
    EXPECT_TRUE(window.m_sheetMaterialList->Empty());
}

TEST_F(Workshop, PresentsOnlyWhatIsNew) {
    Have(Piece(22, 1));
    Open<Window>();
    // Kind and number are those of the piece he already has, so this is a change and must not open
    // the popup, even though it arrives while the window is open.
    Have(Piece(22, 1, 0, 0, true));  // the player has locked it
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_EquipmentProductionInfo>());
    // The answer carries piece 21 under a number that he didn't own, and the popup opens for it.
    // Kind 21 is also saved, to choose the piece at the next opening.
    Answer(answer::GS_CRAFT_ITEM_ACK{.KIND = 21, .Count = 1, .Item = {Piece(21, 2)}});
    step();
    EXPECT_EQ(Opened<GUI_EquipmentProductionInfo>()->card->m_lblTitle->text, "Second Helmet2");
    EXPECT_EQ(LocalData::SaveEquipmentProductionKind, 21);
}

TEST_F(Workshop, TellsWhereAMaterialComesFrom) {
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name NameDesc\n4 Steel Hard");
    for (const char* const side : {"white", "Reverse"})
        WriteResource("ui/GUI_ToolTip_" + std::string(side) + ".json", R"({"components": ["GUI_ToolTip"]})");
    const Ref window = Open<Window>();
    // Block 0 is the steel, although the money comes first in the Consumptions of 21.
    const auto tapSteel = [&] {
        (*window->m_sheetMaterialList->GetSheetBlockHandler<Window::MaterialBlock>(0)->m_ItemSlot)
            ->btnItemSlot->click();
        step();
    };
    tapSteel();
    EXPECT_TRUE(GUI_ToolTip::IsOpen()) << "nobody knows";
    // Loaded while the window stays open: the second tap looks for the source anew and no longer
    // ends in the tooltip.
    LoadSample<CLIENT_REWARD_GET_INFO>("[TABLE]\nKIND Rewards\n4 (Item.4)").PostLoad();
    tapSteel();
    EXPECT_TRUE(scene->IsDisplayOpened("GUI_RewardGetInfoPopup"));
}
TEST_F(Workshop, LeadsToThePackageThatHoldsAPieceAndBack) {
    // Builds the chain that the shop button follows: piece 51 is in equipment reward 5, that in
    // package 61, and that in shop product 70. If a link is missing, the button has no product to
    // lead to.
    LoadSample<COMMON_EQUIPMENT_REAWARD_INFO>("[TABLE]\nKIND equipmentKIND\n5 51").PostLoad();
    LoadSample<COMMON_PACKAGE_INFO>("[TABLE]\nKIND Name RewardPreviewType Properties\n61 Royal 4 (EquipmentReward.5:1)")
        .PostLoad();
    ServerShopPackageInfoEx row;
    row.CASHPACK_KIND = 70;
    PaymentManager::PackageShop().Add({.row = row});
    PaymentManager::PackageShop().GetbyKind(70)->m_RewardItemList = {ObjID(EnumCategory::Package, 61)};
    PaymentManager::SetReadyStore(true);
    Open<Window>({11, {4, true}, 1})->m_btnGotoShop->click();
    EXPECT_TRUE(LedTo("GUI_ShopWindow"));
    EXPECT_FALSE(scene->IsDisplayOpened<Window>());
    // Going back has to restore the parameters too, not just the window: set 11, special tier 4,
    // place 1. Without them it would open at Titan2.
    HistoryManager::Instance().UndoUIHistory();
    step();
    EXPECT_EQ(Chosen(*Opened<Window>()), "Titan4: Crown!");
    // The shop is static, and product 70 would otherwise still be there for the next test.
    PaymentManager::Reset();
}
TEST_F(Workshop, FollowsAPieceThatIsPutOn) {
    const auto slot = [](int number, bool isWorn) {
        return answer::INFO_EQUIPMENT_SLOT{.ItemID = ObjID(EnumCategory::Equipment, 21, number), .Installed = isWorn};
    };
    Have(Piece(21, 1));
    Have(Piece(21, 2));
    Receive(answer::GS_COMMANDER_INVEN_EQUIP_ACK{.Equipments = {slot(1, true)}});
    // The piece put on stands last in the first list and first in the second, so the window
    // mustn't depend on the order of the slots.
    const std::vector<answer::INFO_EQUIPMENT_SLOT> swaps[] = {{slot(1, false), slot(2, true)},
                                                              {slot(1, true), slot(2, false)}};  // and back
    for (const auto& swap : swaps) {
        Open<Window>();
        Answer(answer::GS_COMMANDER_INVEN_EQUIP_ACK{.Equipments = swap});
        EXPECT_TRUE(LedTo("GUI_CommanderWindow"));
        EXPECT_FALSE(scene->IsDisplayOpened<Window>());
        scene->CloseDisplay("GUI_CommanderWindow");
        step();
    }
}

// Awakening

struct Awakening : Workshop {
    // Runs after the Workshop constructor, so its tables are already there. Piece 21 starts at
    // grade 0 with 5 of the 30 points, and the 10 steel pay for exactly one attempt.
    Awakening() {
        LoadSample<COMMON_ITEM_EQUIP_AWAKEN_INFO>(R"(
            [CONST]
            MAX_AWAKEN_LEVEL  2
            [TABLE]
            KIND  AwakenLV  Rate  Consume01Category  Consume01KIND  Consume01Count  Consume01EXP
            21    0         1250  Item               4              10              30
            21    1         500   Item               4              20              40
            21    2         0     Item               4              0               0)");
        Have(Piece(21, 2, 0, 5));
        GiveSteel(10);
    }
    // Answers an attempt with the state of the piece afterwards: points is the new total and not
    // the gain.
    void Tell(int grade, int points, bool isAwakened) {
        Answer(answer::GS_COMMANDER_EQUIP_AWAKEN_ACK{.AwakenSucceed = isAwakened,
                                                     .Equipments = {Piece(21, 2, grade, points)}});
        step();
    }
    static inline const ObjID kHelmet{EnumCategory::Equipment, 21, 2};
};

TEST_F(Awakening, FillsTheGaugeWhenItFails) {
    Open<GUI_EquipmentProductionInfo>({.piece = kHelmet})->btnAwaken->click();
    step();
    const auto popup = Opened<GUI_EquipmentAwakenPopup>();
    EXPECT_EQ(popup->lblOptionBeforeGrade->text + popup->lblOptionAfterGrade->text, "+0+1");
    // A Rate of 1250 reads as 12.5%, so the table counts in hundredths of a percent.
    EXPECT_NE(popup->lblUpgradePercent->text.find("12.5%"), std::string::npos);
    popup->btnDoAwaken->click();
    popup->btnDoAwaken->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_COMMANDER_EQUIP_AWAKEN_REQ), 1);
    // The spent steel is told before the answer, as its own message. The answer then raises the
    // points from 5 to 15.
    GiveSteel(0);
    Tell(0, 15, false);
    const auto result = Opened<GUI_EquipAwakenDirectPopup>();
    EXPECT_EQ(result->gauge.lblPoints->text + "/" + result->gauge.lblMost->text, "5/30");
    EXPECT_EQ(popup->gauge.lblPoints->text, "5") << "it doesn't tell before the play has";
    pass(5);
    EXPECT_EQ(result->gauge.lblPoints->text, "15");
    EXPECT_EQ(popup->gauge.lblPoints->text, "15");
    EXPECT_FALSE(popup->btnDoAwaken->isEnabled()) << "he lacks steel";
    EXPECT_TRUE(scene->IsDisplayOpened<GUI_EquipmentProductionInfo>()) << "it lies below";

    result->Close();
    Answer(answer::GS_COMMANDER_EQUIP_AWAKEN_ACK{});  // which names no piece
    step();
    EXPECT_TRUE(Opened<GUI_EquipAwakenDirectPopup>());
}
TEST_F(Awakening, OfAPieceThatHeWearsLeavesItOpen) {
    const auto wear = [](bool isOn) {
        Receive(answer::GS_COMMANDER_INVEN_EQUIP_ACK{.Equipments = {{.ItemID = kHelmet, .Installed = isOn}}});
        step();
    };
    wear(true);
    const Ref piece = Open<GUI_EquipmentProductionInfo>({.piece = kHelmet});
    // Installed = 1 keeps the piece marked as worn in the state after awakening. Taking it off is
    // a separate message, and that one closes the window.
    Answer(answer::GS_COMMANDER_EQUIP_AWAKEN_ACK{
        .AwakenSucceed = true,
        .Equipments = {{.ItemID = kHelmet,
                        .Count = 1,
                        .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{.AwakenLV = 1, .Installed = 1})}}});
    step();
    EXPECT_TRUE(piece->IsOpened());
    wear(false);
    EXPECT_FALSE(piece->IsOpened()) << "he has taken it off";
}
TEST_F(Awakening, ComparesWithWhatItsGradeBrings) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:200)
        2     Passive  Own        (Building)  (TimeUpgrade.101:MUL:400)
        3     Passive  Own        (Building)  (TimeUpgrade.101:MUL:1300))");
    LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
        [TABLE]
        KIND  LV  Type  Pos  SetGroup  Tier  AwakenKind  Skills
        21    0   2     1    11        2     1           (Buff.1)
        21    1   2     1    11        2     1           (Buff.2))")
        .PostLoad();
    // Buff.1, Buff.2 and Buff.3 are worth 200, 400 and 1300, so the text tells which row was read.
    // The expected +2% is the 200 of grade 0 in this table, not the 400 that LV 1 has as its own
    // skill.
    LoadSample<COMMON_ITEM_EQUIP_AWAKEN_INFO>(R"(
        [CONST]
        MAX_AWAKEN_LEVEL  2
        [TABLE]
        KIND  AwakenLV  Skills
        21    0         (Buff.1)
        21    1         (Buff.3))");
    Have({.ItemID = kHelmet, .Count = 1, .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{.LV = 1})});
    const auto& popup = *Open<GUI_EquipmentAwakenPopup>({.ItemID = kHelmet});
    const auto* const option = popup.m_SheetOption->GetItemData<GUI_EquipmentAwakenPopup::Option>(0);
    ASSERT_TRUE(option);
    EXPECT_EQ(option->before, "+2%") << "which a worn one grants, too";
}
TEST_F(Awakening, EndsWithTheLastGrade) {
    const GUI_EquipmentAwakenPopup& popup = *Open<GUI_EquipmentAwakenPopup>({.ItemID = kHelmet});
    Tell(2, 0, true);
    const auto result = Opened<GUI_EquipAwakenDirectPopup>();
    const auto& mark = *(*result->m_ItemSlot)->Layout().lblAwaken;
    // The piece goes from grade 0 straight to 2, and the result first shows the new grade less
    // one: 2 - 1 gives +1. Skipping the play brings the mark to MAX.
    EXPECT_EQ(mark.text, "+1");
    result->btnSkip->click();
    step();
    EXPECT_EQ(mark.text, "MAX");
    result->Close();
    step();
    EXPECT_EQ(popup.lblOptionBeforeGrade->text + popup.gauge.lblPoints->text, "MAXMAX");
    popup.btnDoAwaken->click();
    EXPECT_EQ(Toast(), "E_EQUIP_CMD_AWAKEN_IMPOSSIBLE");
}
TEST(AwakenOptions, ShowWhatOnlyOneGradeHas) {
    using Lines = std::vector<Util::BuffLine>;
    const Lines attack{{"Attack", "5"}}, both{{"Defence", "2"}, {"Attack", "7"}}, life{{"Life", "1"}};
    const auto text = [](const Lines& now, const Lines& next) {
        std::string all;
        for (const auto& option : GUI_EquipmentAwakenPopup::Compare(now, next))
            all += option.name + " " + option.before + ">" + option.after + " ";
        return all;
    };
    // Lines are matched by name, and a side without the line reads +0%. The result keeps the order
    // of both lists: Defence stands before Attack although just one of them has it.
    EXPECT_EQ(text(attack, both), "Defence +0%>2 Attack 5>7 ");
    EXPECT_EQ(text(both, attack), "Defence 2>+0% Attack 7>5 ");
    EXPECT_EQ(text(attack, life), "Attack 5>+0% Life +0%>1 ");
}

TEST_F(Workshop, KeepsAFilterOnlyWhenItIsConfirmed) {
    using Popup = GUI_EquipFilterPopup;
    LocalData::SaveEquipmentFilterClass = 1;
    std::string ends;
    const auto open = [&] {
        return Open<Popup>({.onClosed = [&](bool isReset) { ends += isReset ? "reset " : "set "; }});
    };
    const auto tapBox = [&](const Popup& popup, int row, std::size_t box) {
        popup.m_SheetOptionList->GetSheetBlockHandler<Popup::Block>(row)->m_btnCheckBox[box].button->click();
        step();
    };
    // Leaving with Escape drops the choice: the saved class stays 1, and the callback isn't
    // called, as ends later holds just two words.
    tapBox(*open(), 1, 1);
    Escape();
    EXPECT_EQ(LocalData::SaveEquipmentFilterClass, 1);
    Popup& popup = *open();
    tapBox(popup, 1, 0);
    tapBox(popup, 1, 1);
    tapBox(popup, 2, 1);
    popup.m_btnConfirm->click();
    EXPECT_EQ(LocalData::SaveEquipmentFilterClass, 2);
    EXPECT_EQ(LocalData::SaveEquipmentFilterSet, 2);
    // Cancel isn't the same as Escape: it clears the saved filter to 0 and reports a reset.
    open()->m_btnCancel->click();
    EXPECT_EQ(LocalData::SaveEquipmentFilterSet, 0);
    EXPECT_EQ(ends, "set reset ");
}

}  // namespace
}  // namespace game
