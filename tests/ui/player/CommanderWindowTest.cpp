// The player's own commander: the portrait, the salary and the equipment.
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_COMMANDER_PORTRAIT_INFO.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "engine/Animator.h"
#include "engine/Named.h"
#include "model/Holdings.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/player/GUI_CommanderWindow.h"
#include "ui/system/HistoryManager.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {

using Window = GUI_CommanderWindow;
using Page = Window::Page;
using Equipment = CommanderEquipment;

// EXP is what a piece gives as material, and EXPMAX is what its level needs for the next one; 0
// marks the last level. A helmet needs 20 and then 40. Pos 1 to 6 belong to the first set, and the
// ring's 7 is the first place of the second.
struct CommanderWindow : GameFixture {  // helmets of three levels and boots of one set, a ring of another
    CommanderWindow() {
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            EQUIPMENT_SET_GROUP_COUNT             2
            EQUIPMENT_UPGRADE_MATERIAL_COUNT_MAX  8
            CONST_OPEN_LEVEL_INSIGNIA             5)");
        LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
            [TABLE]
            KIND  LV  Type  Pos  SetGroup  Tier  EXP  EXPMAX  ITEM_SORTING_GROUP
            1     0   2     1    11        1     10   20      3
            1     1   2     1    11        1     10   40      3
            1     2   2     1    11        1     10   0       3
            2     0   2     2    11        2     10   20      2
            3     0   2     7    12        1     10   20      1
            3     1   2     7    12        1     10   0       1
            4     0   2     13   0         1     10   20      0)")
            .PostLoad();
    }
    // Makes an item as the server sends it, with the equipment's own data packed into bytes. A
    // count of 0 stands for a piece that is gone, which the tests use for consumed and sold ones.
    static answer::INFO_ITEM Piece(const ObjID& id, int level = 0, int exp = 0, int count = 1, bool isLocked = false) {
        return {.ItemID = id,
                .Count = count,
                .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{
                    .LV = static_cast<std::uint8_t>(level), .Exp = exp, .Locked = isLocked})};
    }
    static void Have(std::vector<answer::INFO_ITEM> pieces) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = std::move(pieces)});
    }
    // The mark's ID carries the KIND and the database ID of the piece under a category of its own,
    // so it can be matched to the piece.
    static void Mark(const std::vector<ObjID>& pieces) {  // marks the pieces as new
        std::vector<answer::INFO_NEWMARK> marks;
        for (const ObjID& piece : pieces) {
            marks.push_back(
                {.NewMarkID = ObjID(EnumNewMark::CommanderEquipment, piece.KIND(), piece.DatabaseID()), .Value = 1});
        }
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.NewMarks = std::move(marks)});
    }
    static ObjID Helmet(int number) { return ObjID(EnumCategory::Equipment, 1, number); }
    // The database IDs 50 and 60 keep boots and ring apart from the helmets, which are numbered
    // from 1. These are the numbers that appear in the strings of Shown.
    static inline const ObjID kBoots{EnumCategory::Equipment, 2, 50}, kRing{EnumCategory::Equipment, 3, 60};

    // Gives the database IDs of the listed pieces. A piece that is both material and dimmed is
    // shown as material.
    static std::string Shown(Window& window) {  // in the window's order; ! for materials, ~ for dimmed pieces
        std::string all;
        for (const auto* const piece : window.equipment.pieces->m_sheetContents->GetAllItemDatas<Equipment::Piece>()) {
            all += (all.empty() ? "" : " ") + std::to_string(piece->id.DatabaseID());
            all += piece->isMaterial ? "!" : piece->isDimmed ? "~" : "";
        }
        return all;
    }
    // Looks the row up anew for each tap, because the order changes with the chosen place and with
    // pieces that come and go. The row must have a block, so it has to be in view.
    static void Tap(Window& window, const ObjID& id) {
        UISheet& sheet = *window.equipment.pieces->m_sheetContents;
        const int row = sheet.FindItemIndexByData<Equipment::Piece>([&](const auto& piece) { return piece.id == id; });
        auto* const block = sheet.GetSheetBlockHandler<Equipment::PieceBlock>(row);
        ASSERT_TRUE(block);
        EXPECT_TRUE(tap(block->object()));
        step();
    }
};

// Leaves the window from different pages and goes back through the history. The page, the place to
// fill and the chosen materials must all be there again, not just the window.
TEST_F(CommanderWindow, ComesBackToWhereHeWas) {
    Have({Piece(Helmet(1)), Piece(Helmet(2)), Piece(kBoots)});
    struct Case {
        const char* name;
        Window::PARAM at;
        const char* pieces;
    };
    // For place 2 the boots come first and the helmets are dimmed. In the upgrade the helmet that
    // is upgraded is dimmed, and the boots are already chosen as material.
    const Case cases[] = {
        {"points", {}, ""},
        {"rank", {.page = Page::Rank}, ""},
        {"a place to fill", {.page = Page::Equipment, .place = 2}, "50 1~ 2~"},
        {"an upgrade", {.upgraded = Helmet(1), .materials = {kBoots}}, "1~ 2 50!"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Window* window = Open<Window>(c.at);
        EXPECT_EQ(Shown(*window), c.pieces);
        window->buttons->m_btnCommanderTactics->click();
        step();
        EXPECT_FALSE(scene->IsDisplayOpened("GUI_CommanderWindow"));
        HistoryManager::Instance().UndoUIHistory();
        step();
        window = scene->GetDisplay<Window>();
        ASSERT_TRUE(window && window->IsOpened());
        // A piece to upgrade leads to the equipment even though the page is left at its default,
        // so the page alone doesn't decide this.
        EXPECT_EQ(window->info.object().active(), c.at.page == Page::Info && c.at.upgraded.IsEmpty());
        EXPECT_EQ(window->rank.object().active(), c.at.page == Page::Rank);
        EXPECT_EQ(Shown(*window), c.pieces);
        // Closes the window and lets time pass, so the next case starts from a closed one.
        window->Close();
        pass(2);
    }
}

TEST_F(CommanderWindow, ShowsWhatHeWearsSetBySet) {
    Have({Piece(Helmet(1)), Piece(Helmet(2)), Piece(kBoots), Piece(kRing)});
    Window& window = *Open<Window>({.page = Page::Equipment});
    UISheet& sets = *window.equipment.worn->sheetEquipment;
    // Lets the server confirm that a piece is put on. Installed has to be set, or the piece would
    // still count as lying in the bag.
    const auto wear = [](const ObjID& id) {
        Receive(
            answer::GS_COMMANDER_INVEN_EQUIP_ACK{.AttachEquip = id, .Equipments = {{.ItemID = id, .Installed = 1}}});
        pass(1);
    };
    // Writes one character for an empty place and the database ID for a worn piece, so a set with
    // one piece shows five dashes.
    const auto worn = [&](int row) {
        std::string all;
        for (const auto& place : sets.GetItemData<Equipment::WornSet>(row)->places) {
            all += place.piece.IsEmpty() ? "-" : std::to_string(place.piece.DatabaseID());
        }
        return all;
    };
    wear(kRing);
    wear(Helmet(2));
    ASSERT_EQ(sets.ItemCount(), 2);
    // The ring was put on first but stands in the second row, because its Pos decides the set and
    // not the order of wearing. Worn pieces also leave the list of those to choose from.
    EXPECT_EQ(worn(0), "2-----");
    EXPECT_EQ(worn(1), "60-----");
    EXPECT_EQ(Shown(window), "1 50");

    auto* const block = sets.GetSheetBlockHandler<Equipment::SetBlock>(0);
    // Index 1 is the second place, which is Pos 2. The click sorts the fitting boots to the front
    // and dims the helmet.
    block->listBtnSlotEmpty[1]->click();
    step();
    EXPECT_EQ(SoundManager::CountPlaying(kClickSound), 1);
    EXPECT_EQ(Shown(window), "50 1~") << "boots for the second place";
    // A click on a filled place ends the choice for the empty one: the usual order returns and
    // nothing is dimmed.
    block->listSlot[0]->btnItemSlot->click();
    step();
    EXPECT_EQ(Shown(window), "1 50");
}

// Goes through two upgrades, the second of which reaches the last level, and then loses the piece
// that is being upgraded. The server's answers set the new level; the popup's own sums are just a
// preview.
TEST_F(CommanderWindow, UpgradesAPieceOutOfOthers) {
    Have({Piece(Helmet(1)), Piece(Helmet(2)), Piece(Helmet(3)), Piece(kBoots), Piece(kRing, 0, 0, 1, true)});
    Window& window = *Open<Window>({.upgraded = Helmet(1)});
    const Equipment::Upgrade& panel = *window.equipment.upgrade;
    EXPECT_FALSE(panel.m_btnUpgrade->isEnabled());
    // Tapping a piece normally takes its new mark away. The ring is locked and refused, so its
    // mark must stay and no request may go out.
    Mark({kRing});
    Tap(window, kRing);
    EXPECT_EQ(Toast(), "E_EQUIP_CMD_CONSUME_IMPOSSIBLE");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_USER_NEWMARK_DELETE_REQ), 0) << "it is locked, and stays new";
    Tap(window, Helmet(2));
    Tap(window, kBoots);
    EXPECT_EQ(Shown(window), "1~ 2! 3 50! 60~");
    // The two materials give 10 + 10, exactly the 20 that level 0 needs. Nothing is left over for
    // the next level, so the bar is empty.
    EXPECT_FLOAT_EQ(panel.m_barExpAdd->value, 0) << "a new level";

    panel.m_btnUpgrade->click();
    const auto* const request = Asked<proto::GS_COMMANDER_EQUIP_UPGRADE_REQ>();
    ASSERT_TRUE(request);
    EXPECT_EQ(ObjID(request->ItemID()), Helmet(1));
    EXPECT_EQ(request->Equipments().size(), 2u);
    // The consumed pieces come back with a count of 0, which removes them from the list. The
    // helmet keeps its ID and has the new level.
    Answer(answer::GS_COMMANDER_EQUIP_UPGRADE_ACK{
        .Equipments = {Piece(Helmet(1), 1), Piece(Helmet(2), 0, 0, 0), Piece(kBoots, 0, 0, 0)}});
    step();
    EXPECT_EQ(Shown(window), "1~ 3 60~");
    pass(3);
    EXPECT_TRUE(window.equipment.upgrade.object().active()) << "there is a level left";

    Tap(window, Helmet(3));
    panel.m_btnUpgrade->click();
    // Level 2 has an EXPMAX of 0, so nothing is left to upgrade and the window returns to what he
    // wears.
    Answer(answer::GS_COMMANDER_EQUIP_UPGRADE_ACK{.Equipments = {Piece(Helmet(1), 2), Piece(Helmet(3), 0, 0, 0)}});
    pass(3);
    EXPECT_FALSE(window.equipment.upgrade.object().active());
    EXPECT_TRUE(window.equipment.worn.object().active());

    Open<Window>({.upgraded = kRing});
    // The count of 0 takes the ring away while its upgrade is open, so that panel must close by
    // itself.
    Have({Piece(kRing, 0, 0, 0)});
    pass(1);
    EXPECT_FALSE(window.equipment.upgrade.object().active()) << "it is sold";
}

// Checks the button that chooses materials by the saved filter: how far it goes, that a second
// click takes the choice back, and that a filter without a match changes nothing.
TEST_F(CommanderWindow, SelectsManyPiecesAsTheFilterSays) {
    std::vector<answer::INFO_ITEM> pieces = {Piece(kBoots), Piece(kRing, 0, 0, 1, true)};
    for (int i = 1; i <= 9; ++i) pieces.push_back(Piece(Helmet(i)));
    Have(std::move(pieces));
    Mark({kBoots, Helmet(9)});
    Window& window = *Open<Window>({.upgraded = Helmet(1)});
    // Stores the filter and then clicks, as the button reads the saved values at that moment. A 0
    // sets no limit.
    const auto select = [&](int tiers, int levels) {
        LocalData::SaveEquipmentFilterTier = tiers;
        LocalData::SaveEquipmentFilterClass = levels;
        window.equipment.pieces->m_btnSelectAll->click();
        step();
        return Shown(window);
    };
    // From level 0 to the last level it takes 20 + 40 = 60, which is six pieces of 10 each. That
    // is reached before the limit of 8 materials. The locked ring is left out.
    EXPECT_EQ(select(0, 0), "1~ 2! 3! 4! 5! 6! 7 8 9 50! 60~") << "until it is at its last level";
    EXPECT_EQ(Asked<proto::GS_USER_NEWMARK_DELETE_REQ>()->NewMarkID().size(), 1u) << "that of the boots";
    EXPECT_EQ(select(0, 0), "1~ 2 3 4 5 6 7 8 9 50 60~") << "taken back";
    // Just the boots have Tier 2.
    EXPECT_EQ(select(2, 0), "1~ 2 3 4 5 6 7 8 9 50! 60~") << "the second tier";
    // Replaces the boots by helmet 9 by hand, so that the click after it meets a choice the filter
    // didn't make.
    Tap(window, kBoots);
    Tap(window, Helmet(9));
    select(0, 2);
    EXPECT_EQ(Toast(), "E_EQUIP_CMD_ENHANCE_NONE");
    Tap(window, Helmet(8));
    EXPECT_EQ(Shown(window), "1~ 2 3 4 5 6 7 8! 9! 50 60~") << "he keeps what he has chosen";
    // The saved filter outlives the test. The tier is already back at 0 from the last call of
    // select.
    LocalData::SaveEquipmentFilterClass = 0;
}

// The table has a picture for portrait 3 alone. That makes the model's visibility tell which
// portrait is in use: hidden with 1, shown with 3.
TEST_F(CommanderWindow, ChangesHisFaceOnceHeTakesIt) {
    LoadSample<CLIENT_COMMANDER_PORTRAIT_INFO>("[TABLE]\nKIND PortraitTexKey\n3 THIRD");
    User::UserBaseData().HeroModelID = 1;
    Window& window = *Open<Window>();
    window.buttons->m_btnCommanderPortrait->click();
    step();
    // The buttons count from 0 and the portraits from 1, so index 2 is portrait 3.
    window.portrait->btn_Portrait[2]->click();
    window.portrait->btn_UseCustom->click();
    EXPECT_EQ(Toast(), "COMMANDER_PORTRAIT_CUSTOM_ENROLL");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_USER_MODEL_UPDATE_REQ), 0);
    window.portrait->btn_Change->click();
    EXPECT_EQ(Asked<proto::GS_USER_MODEL_UPDATE_REQ>()->ModelID(), 3u);
    EXPECT_TRUE(window.info.object().active()) << "where he came from";
    EXPECT_FALSE(window.m_CommanderModel->active());
    // The request is out, but the stored portrait changes with the answer and not before.
    EXPECT_EQ(User::UserBaseData().HeroModelID, 1u) << "until the server agrees";
    Answer(answer::GS_USER_MODEL_UPDATE_ACK{.User = {{.HeroModelID = 3}}});
    step();
    EXPECT_TRUE(window.m_CommanderModel->active()) << "of the first there is no picture";
}

// The effect table in the next test gives this type's name as its AssetName, so the two have to
// stay the same.
struct PutOnEffect : Animator {};
const Named<PutOnEffect> s_effect;

// Putting a piece on from the bag closes the bag and opens this window, which then plays the
// effect on the place that was filled.
TEST_F(CommanderWindow, ShowsWhatHePutsOnFromHisBag) {
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nFX_UI_EQUIPMENT_EQUIP PutOnEffect");
    Have({Piece(kRing)});
    Open<GUI_InventoryWindow>({.tab = BagTab::Equipment})->m_btnUse->click();
    EXPECT_TRUE(Asked<proto::GS_COMMANDER_INVEN_EQUIP_REQ>());
    Answer(
        answer::GS_COMMANDER_INVEN_EQUIP_ACK{.AttachEquip = kRing, .Equipments = {{.ItemID = kRing, .Installed = 1}}});
    pass(0.3);
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_InventoryWindow>());
    // The ring belongs to the second set, so it is in block 1, and there in the first slot.
    const auto* const set =
        Opened<Window>()->equipment.worn->sheetEquipment->GetSheetBlockHandler<Equipment::SetBlock>(1);
    EXPECT_FALSE(set->listSlot[0]->GetEffectRoot()->children().empty());
}

// The list has one entry for each RANK, so the four rows make three. The points and the
// requirements look at different rows: the label at the next grade, the requirements at the next
// RANK.
TEST_F(CommanderWindow, ShowsWhatTheNextRankTakes) {
    LoadSample<COMMON_COMMANDER_INSIGNIA_INFO>(R"(
        [TABLE]
        KIND  RANK  Grade  RequirementInsigniaPoint  RequirementCastleLV  RequirementPvPRank
        1     1     1      10                        0                    0
        2     1     2      20                        0                    0
        3     2     1      30                        4                    5
        4     3     1      90                        0                    0
        [CONST]
        SHOW_RANK_MAX              4
        REQUIREMENT_SERVER_BATTLE  4)");
    // Headquarters of level 5 meet both the opening level of 5 and the castle level of 4 that KIND
    // 3 asks for.
    Build(eBuildingKind::HEAD_QUARTER, 5);
    User::UserBaseData().Rank = 1;
    Give(EnumResourcePoint::RankExperiencePoint, 12);
    Window& window = *Open<Window>({.page = Page::Rank});
    const auto met = [&] {
        std::string marks;
        for (const auto* row : window.rank->sheet_Require->GetAllItemDatas<CommanderRank::Requirement>()) {
            marks += row->isMet ? "+" : "-";
        }
        return marks;
    };
    EXPECT_EQ(window.rank->sheet_Ranks->ItemCount(), 3);
    // KIND 3 asks for 30 points, castle level 4 and a PvP rank of 5. He has 12 points and no such
    // rank, so just the middle one is met. With 30 points the first is met as well, since reaching
    // the number is enough.
    EXPECT_EQ(met(), "-+-");
    // This is measured against KIND 2, the next grade of the same RANK, which needs 20.
    EXPECT_EQ(window.m_lblRankExp->text, "12/20");
    Give(EnumResourcePoint::RankExperiencePoint, 30);
    step();
    EXPECT_EQ(met(), "++-");
    window.rank->sheet_Ranks->SelectItemAt(2);
    // The third rank isn't open yet, so it shows a notice in place of any requirements.
    EXPECT_TRUE(window.rank->lbl_NotOpened->active());
    EXPECT_EQ(met(), "");

    // The second click comes before the answer and must not ask for the salary again. The check
    // after the answer also rules out a request that was merely put off.
    window.rank->btn_Salary->click();
    window.rank->btn_Salary->click();
    EXPECT_TRUE(Asked<proto::GS_COMMANDER_RANK_REWARD_REQ>());
    Answer(answer::GS_COMMANDER_RANK_REWARD_ACK());
    EXPECT_TRUE(HasAskedNothing());
}

}  // namespace
}  // namespace game
