// What the player can do with a piece of equipment, and what the popups tell about it.
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "model/Holdings.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/GS_COMMANDER.h"
#include "terminal/Screen.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/EquipmentOptions.h"
#include "ui/items/GUI_EquipChangePopup.h"
#include "ui/items/GUI_EquipmentEffectPopup.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/items/GUI_EquipmentProductionInfo.h"
#include "ui/player/GUI_CommanderWindow.h"

namespace game {
namespace {

using Popup = GUI_EquipmentProductionInfo;

struct EquipmentPopups : GameFixture {  // two helmets, of which the commander wears the first
    EquipmentPopups() {
        LoadSample<CLIENT_ITEM_EQUIP_INFO>("[COMMANDERLV]\nKIND Name\n1 One\n2 Two\n3 Three");
        LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
            [TABLE]
            KIND  LV  Type  Pos  SetGroup  Tier  Skills      AwakenKind
            7     1   2     1    4         1     (Buff.1:1)  0
            7     2   2     1    4         1     (Buff.1:2)  0)");
        // The levels are out of order on purpose of the test for the list of effects, which wants
        // them from the highest down. Level 2 has no option of its own but is listed all the same.
        LoadSample<COMMON_ITEM_EQUIP_SET_INFO>(R"(
            [TABLE]
            KIND  Tier  LV  SetOption
            4     1     1   (Buff.1:1)
            4     1     3   (Buff.1:1)
            4     1     2   -)");
        for (const int number : {1, 2}) Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {Helmet(number)}});
        Wear(1);
    }
    static ObjID ID(int number) { return ObjID(EnumCategory::Equipment, 7, number); }
    // The number is both the last part of the ID and the level, so helmet 2 is the better one and
    // shows as "Two".
    static answer::INFO_ITEM Helmet(int number, bool isLocked = false) {
        const answer::INFO_ITEM_DESC_EQUIPMENT more{.LV = static_cast<std::uint8_t>(number), .Locked = isLocked};
        return {.ItemID = ID(number), .Count = 1, .Description = ToBytes(more)};
    }
    // Plays the server's answer to putting a piece on. If another piece was worn, its slot is sent
    // too, ahead of the new one and no longer installed, so that the model takes it off.
    void Wear(int number, int before = 0) {
        answer::GS_COMMANDER_INVEN_EQUIP_ACK answer{.AttachEquip = ID(number), .Equipments = {Slot(number, true)}};
        if (before) answer.Equipments.insert(answer.Equipments.begin(), Slot(before, false));
        Answer(answer);
    }
    static answer::INFO_EQUIPMENT_SLOT Slot(int number, bool isWorn) {
        return {.ItemID = ID(number), .LV = static_cast<std::uint8_t>(number), .Installed = isWorn};
    }
};

TEST_F(EquipmentPopups, SwapsAPieceOnlyWhenThePlayerHasCompared) {
    // Starts with another value than the expected one, so that Worn can only come from the
    // callback.
    auto end = Popup::End::Left;
    Popup& popup = *Open<Popup>({.piece = ID(2), .onEnd = [&](const ObjID&, Popup::End how) { end = how; }});
    EXPECT_TRUE(popup.btnSell->active());
    EXPECT_FALSE(popup.btnExchange->active()) << "he doesn't wear it";
    // Helmet 1 is worn in the same place, so this opens the comparison and sends nothing yet. The
    // request goes out from there, once, even when its button is clicked twice.
    popup.btnWear->click();
    step();
    const auto swap = Opened<GUI_EquipChangePopup>();
    EXPECT_EQ(swap->worn->m_lblTitleTier->shownText() + " " + swap->chosen->m_lblTitleTier->shownText(), "One Two");
    swap->btnExecEquip->click();
    swap->btnExecEquip->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_COMMANDER_INVEN_EQUIP_REQ), 1);
    // The answer, not the click, closes both popups and reports the end to whoever opened the
    // first.
    Wear(2, 1);
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_EquipChangePopup>() || scene->IsDisplayOpened<Popup>());
    EXPECT_EQ(end, Popup::End::Worn);
    Open<GUI_EquipChangePopup>({.attach = ID(2), .detach = ID(1)});
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_EquipChangePopup>()) << "the swap has been made";
}

TEST_F(EquipmentPopups, HaveWordsForWhatColoursTell) {
    Open<Popup>({.piece = ID(2)});
    step();
    const SeenPart best = LookAround().parts.at(0);
    // The table has no level above 2 for this kind, so helmet 2 counts as the best. A screen shows
    // that by colour; here it has to be said in words, and exactly once.
    EXPECT_EQ(std::ranges::count(best.texts, "(the best quality of all)"), 1);
    EXPECT_EQ(std::ranges::count(best.grey, "Improve"), 0) << "which never comes back";
    Escape();
    Open<GUI_CommanderWindow>({.page = GUI_CommanderWindow::Page::Equipment});
    step();
    const Seen seen = LookAround();
    std::string names;
    for (const SeenRow& row : seen.parts.at(0).rows) {
        for (const Thing& thing : row.things) names += thing.name;
    }
    EXPECT_NE(names.find("Two"), names.npos) << names;
    Escape();
    Open<GUI_EquipChangePopup>({.attach = ID(2), .detach = ID(1)});
    step();
    const auto both = LookAround().parts.at(0).rows;
    // The worn piece comes first, so its level must end the first row. The other level may stand
    // in any row.
    EXPECT_TRUE(both.at(0).text.ends_with("One")) << both.at(0).text;
    EXPECT_TRUE(std::ranges::any_of(both, [](const SeenRow& row) { return row.text.ends_with("Two"); }));
}

// An effect without content, under the name that the effect table below gives as its asset. The
// test just counts how many of them are attached.
struct LevelGlow : Animator {};
const Named<LevelGlow> s_glow;

TEST_F(EquipmentPopups, PresentANewPieceThatADoubleTapDoesNotClose) {
    LoadSample<CLIENT_ITEM_EQUIP_INFO>("[COMMANDERLV]\nKIND Name TextEffectKey BigBGEffectKey\n2 Two GLOW GLOW");
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nGLOW LevelGlow");
    const auto touch = [] {
        UiCamera::onAnyPress(nullptr, true);
        step();
    };
    const Ref popup = Open<Popup>({.piece = ID(2), .isNew = true});
    // Counts the effects at the item's slot and at the bar of level 2, which has index 1. A new
    // piece gets one at each; the same piece opened without isNew gets none, and its plain level
    // mark is lit instead.
    const auto glows = [&] {
        return std::pair(popup->m_ItemSlotFXNode->children().size(), popup->m_arrTierBarFXNode[1]->children().size());
    };
    EXPECT_EQ(glows(), std::pair(1ul, 1ul));
    EXPECT_FALSE(popup->card->m_arrTierSelected[1]->active()) << "the effect tells its level";
    touch();
    // Early touches carry the presentation forward, to at least 0.75 of its length, but neither
    // they nor Escape may close it. Only a touch after a short wait does, so a quick double tap
    // can't make the player miss the piece.
    touch();
    Escape();
    EXPECT_TRUE(popup->IsOpened());
    EXPECT_GE(popup->m_aniEffectMain->state().normalizedTime, 0.75f);
    pass(0.6);
    touch();
    EXPECT_FALSE(popup->IsOpened());
    Open<Popup>({.piece = ID(2)});
    EXPECT_EQ(glows(), std::pair(0ul, 0ul));
    EXPECT_TRUE(popup->card->m_arrTierSelected[1]->active());
    popup->btnCancel->click();
    EXPECT_FALSE(popup->IsOpened());
}

TEST_F(EquipmentPopups, KeepALockedPieceFromBeingSold) {
    Popup& popup = *Open<Popup>({.piece = ID(2)});
    popup.m_btnLock->click();
    // The model still has the piece as unlocked, since no answer has come. The toast waits for
    // that answer as well.
    popup.m_btnLock->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_COMMANDER_EQUIP_LOCK_REQ), 1) << "a second one would unlock it";
    EXPECT_EQ(Toast(), "");
    Answer(answer::GS_COMMANDER_EQUIP_LOCK_ACK{.Equipments = {Helmet(2, true)}});
    EXPECT_EQ(Toast(), "COMMON_EQUIP_CMD_LOCK");
    EXPECT_FALSE(popup.btnSell->isEnabled());
    // The button is off now, and a click on it must not even bring up the question whether to
    // sell.
    popup.btnSell->click();
    EXPECT_EQ(Box(), "");
}

TEST_F(EquipmentPopups, ListTheEffectsOfASetFromItsHighestLevelDown) {
    std::string titles;
    // Takes the first word of each title, which is the name of the level.
    for (const auto& [level, group] : SetOptions(4, 1)) titles += group.title.substr(0, group.title.find(' ')) + " ";
    EXPECT_EQ(titles, "Three Two One ");
}

TEST_F(EquipmentPopups, TellWhatTheWornPiecesOfASetDo) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:1000))");
    // Adds boots of the same set in another place, Pos 2, so that they can be worn along with
    // helmet 1.
    LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
        [TABLE]
        KIND  LV  Type  Pos  SetGroup  Tier  Skills      AwakenKind
        7     1   2     1    4         1     (Buff.1:1)  0
        8     1   2     2    4         1     (Buff.1:1)  0)");
    LoadSample<COMMON_ITEM_EQUIP_SET_INFO>(
        "[TABLE]\nKIND Tier LV SetOption\n4 1 1 (Buff.1:1)\n[DEFAULT]\nKIND Tier Name\n4 1 Titan");
    const ObjID boots(EnumCategory::Equipment, 8, 1);
    // The description of helmet 1 is used again because it says level 1; only the ID has to be
    // another.
    answer::INFO_ITEM owned = Helmet(1);
    owned.ItemID = boots;
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {owned}});
    Answer(answer::GS_COMMANDER_INVEN_EQUIP_ACK{.AttachEquip = boots,
                                                .Equipments = {{.ItemID = boots, .LV = 1, .Installed = true}}});
    // Two pieces are worn in both cases and each has one effect, so the first list always has 2
    // rows. What changes is how many pieces make a whole set: with 3 the set does nothing, with 2
    // its option for level 1 appears and the title names the set and the level.
    const struct {
        const char* name;
        int wholeSet;
        const char* title;
        int setOptions;
    } cases[] = {{"a part of the set", 3, "EQUIPMENT_COMMAMDER_SET_NO_EFFECT", 0},
                 {"all of it", 2, "EQUIPMENT_COMMAMDER_SET_EFFECT - Titan One", 1}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        LoadSample<COMMON_CONST_INFO>("[CONST]\nEQUIPMENT_SET_GROUP_COUNT " + std::to_string(c.wholeSet));
        const auto& popup = *Open<GUI_EquipmentEffectPopup>({.set = 4});
        EXPECT_EQ(popup.m_lblSetGroup->shownText(), c.title);
        EXPECT_EQ(popup.m_SheetOption->ItemCount(), 2);
        EXPECT_EQ(popup.m_SheetSetOption->ItemCount(), c.setOptions);
        popup.m_btnOK->click();
        step();
        EXPECT_FALSE(popup.IsOpened());
    }
}

}  // namespace
}  // namespace game
