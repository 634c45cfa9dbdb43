// Lists from which squads are picked, and the panel that changes one of them.
#include "data/shown/ContentLook.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "engine/Named.h"
#include "net/answer/GS_SQUAD.h"
#include "net/proto/GS_SQUAD.h"
#include "ui/troops/GUI_DefenceBasePopup.h"
#include "ui/troops/GUI_OfficerSelectionPopup.h"
#include "ui/troops/GUI_UnitSelectionPopup.h"
#include "ui/troops/SquadEditor.h"
#include "ui/troops/SquadsFixture.h"

namespace game {
namespace {

struct SquadLists : SquadsFixture {
    // The count of each kind is carried in Value1 of its ID. Without units only the brackets
    // remain, as in "(0/100)".
    static std::string Text(const SquadUnits& squad) {  // "Veteran 2, Recruit 4 (80/100)"
        std::string text;
        for (const ObjID& unit : squad.units)
            text += Util::GetNameFrom(unit) + " " + std::to_string(unit.Value1()) + " ";
        return text + "(" + std::to_string(squad.used) + "/" + std::to_string(squad.most) + ")";
    }
};

TEST_F(SquadLists, LeadWhatEachBattleLetsThem) {
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [TABLE]
        KIND  Level  SubLevel  Products
        200   1      0         (Soldier.1),(Soldier.3),(Soldier.4))");
    Build(eBuildingKind::BARRACK, 1);
    // Here he leads the two veterans he has, at 30 points each. For the laboratory the same hero
    // gets three, and so does hero 3, who owns no units, since there the squad is made up from
    // what the barrack can produce.
    EXPECT_EQ(Text(UnitsOf(HeroOf(1))), "Veteran 2 (60/100)");
    EXPECT_EQ(Text(UnitsOf(HeroOf(1), SquadPoints::ForgottenLab)), "Veteran 3 (100/100)");
    EXPECT_EQ(Text(UnitsOf(HeroOf(3), SquadPoints::ForgottenLab)), "Veteran 3 (100/100)") << "the best he can make";
    EXPECT_EQ(Text(UnitsOf(HeroOf(2), SquadPoints::GlobalPvp)).substr(0, 1), "(") << "he has no factory";
}

TEST_F(SquadLists, AreRefusedByWhatTheyAreWantedFor) {
    using enum SquadRefusal;
    using State = EnumHeroState;
    const std::vector<ObjID> some = {ObjID(kRecruit, 1)}, none;
    // Each row is a condition of the hero with the refusal that each kind of battle gives. The
    // field minds missing units and wounds, a district needs units but ignores wounds, the
    // laboratory refuses only the prisoner, and global PvP takes him in all these conditions.
    const struct {
        const char* name;
        EnumHeroState state;
        std::vector<ObjID> units;
        SquadRefusal field, district, laboratory, globalPvp;
    } cases[] = {
        {"ready", State::Usual, some, None, None, None, None},
        {"without units", State::Usual, none, NoUnits, NoUnits, None, None},
        {"wounded", State::Wounded, some, Wounded, None, None, None},
        {"a prisoner", State::Imprisoned, some, Unusable, Unusable, Unusable, None},
        {"in the bunker", State::Evacuate, some, Unusable, None, None, None},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Own({{.state = c.state, .units = c.units}});
        EXPECT_EQ(MayCome({.kind = DeckRules::Field}, HeroOf(1)), c.field);
        EXPECT_EQ(MayCome({.kind = DeckRules::District}, HeroOf(1)), c.district);
        EXPECT_EQ(MayCome({.kind = DeckRules::Laboratory}, HeroOf(1)), c.laboratory);
        EXPECT_EQ(MayCome({.kind = DeckRules::GlobalPvp}, HeroOf(1)), c.globalPvp);
    }
    // The last row has left hero 1 in the bunker, which a district accepts, so this refusal comes
    // from the required hero alone.
    const DeckRules onlyBob{.kind = DeckRules::District, .requiredHeroes = {Hero(2)}, .admitsOthers = false};
    EXPECT_EQ(MayCome(onlyBob, HeroOf(1)), NotRequired);
}

// Opens the popup with callbacks that note their arguments, so a test can tell which way the
// player was led.
struct OfficerSelection : SquadLists {
    GUI_OfficerSelectionPopup& OpenPopup(int count, const DeckRules& rules = {}) {
        return *Open<GUI_OfficerSelectionPopup>(
            {.rules = rules,
             .count = count,
             .chosen = [this](const std::vector<ObjID>& squads) { chosen = squads; },
             .heal = [this](const ObjID& hero) { healed = hero; },
             .goToHeroCamp = [this](const ObjID& hero) { filled = hero; }});
    }
    // Finds the row by the hero's kind because sorting moves the rows. The step before it lets the
    // list be drawn, and the one after it lets the touch take effect.
    void Touch(GUI_OfficerSelectionPopup& popup, int hero) {
        step();
        const int row = popup.sheet_Hero->FindItemIndexByData<SquadRow>(
            [&](const SquadRow& each) { return each.hero->Kind() == hero; });
        popup.sheet_Hero->GetSheetBlockHandler<SquadBlock>(row)->object().get<Button>()->click();
        step();
    }
    static std::string Heroes(GUI_OfficerSelectionPopup& popup) {  // "2* 1 3-": 2 is chosen, 3 is dimmed
        std::string text;
        for (const SquadRow* const row : popup.sheet_Hero->GetAllItemDatas<SquadRow>()) {
            text += std::to_string(row->hero->Kind()) + (row->selected ? "* " : row->dimmed ? "- " : " ");
        }
        return text;
    }
    // Without a value until the popup hands over a choice, which tells that apart from an empty
    // choice.
    std::optional<std::vector<ObjID>> chosen;
    ObjID healed, filled;
};

TEST_F(OfficerSelection, TakesAsManyAsThereIsRoomFor) {
    auto& popup = OpenPopup(1);
    EXPECT_EQ(Heroes(popup), "2 3 1 ") << "by level";
    popup.btnSort->click();
    EXPECT_EQ(Heroes(popup), "1 3 2 ") << "who leads soldiers first";
    // With room for one, the first choice dims the others and a touch on a dimmed hero changes
    // nothing; giving up hero 1 makes room for hero 2.
    Touch(popup, 1);
    EXPECT_EQ(Heroes(popup), "1* 3- 2- ");
    EXPECT_TRUE(popup.sheet_Hero->GetSheetBlockHandler<SquadBlock>(0)->go_Select->active());
    Touch(popup, 2);
    EXPECT_EQ(Heroes(popup), "1* 3- 2- ");
    Touch(popup, 1);
    Touch(popup, 2);
    popup.btnOK->click();
    EXPECT_EQ(chosen, std::vector{Squad(2)});
}
TEST_F(OfficerSelection, PutsLastWhomTheLaboratoryDoesntAdmit) {
    // Stage 5 points to restriction 1, which shuts out hero 2 and names the text for the popup.
    LoadSample<COMMON_FORGOTTENLABORATORY_INFO>(R"(
        [TABLE]
        KIND  HeroRestrictionKIND
        5     1
        [RESTRICTIONTABLE]
        KIND  HeroRestriction  Textkey
        1     (Hero.2)         NoBob)");
    auto& popup = OpenPopup(1, {.kind = DeckRules::Laboratory, .stage = 5});
    EXPECT_EQ(popup.lblForgettenInfo->text, "NoBob");
    EXPECT_TRUE(popup.goForgottenInfo->active());
    Touch(popup, 2);
    EXPECT_EQ(Toast(), "COMMON_SYSTEM_MESSAGE_HERO_RESTRICTION");
    Touch(popup, 1);
    EXPECT_EQ(Heroes(popup), "3 1* 2- ") << "though his level is the highest";
}
TEST_F(OfficerSelection, DropsWhoCantComeAnyMore) {
    auto& popup = OpenPopup(2);
    Touch(popup, 1);
    Touch(popup, 2);
    // He becomes a prisoner after he was chosen, and OK follows without a step, so the choice has
    // to be checked when it is handed over.
    Own({{.state = EnumHeroState::Imprisoned, .units = {ObjID(kVeteran, 2)}}});
    popup.btnOK->click();
    EXPECT_EQ(chosen, std::vector{Squad(2)});
}
TEST_F(OfficerSelection, LeadsWhoIsWoundedToHealing) {
    Own({{.state = EnumHeroState::Wounded, .units = {ObjID(kVeteran, 2)}}});
    Touch(OpenPopup(2), 1);
    EXPECT_EQ(healed, Hero(1));
    EXPECT_FALSE(Opened<GUI_OfficerSelectionPopup>());
}
TEST_F(OfficerSelection, LeadsWhoHasNoUnitsToHisCamp) {
    // Hero 3 has no units. A box asks first, and its first button hands him to goToHeroCamp and
    // closes the popup.
    Touch(OpenPopup(2), 3);
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_SQUAD_DESC_01");
    Press(Buttons()[0]);
    step();
    EXPECT_EQ(filled, Hero(3));
    EXPECT_FALSE(Opened<GUI_OfficerSelectionPopup>());
}

// Holds an editor and counts how often it reports a change, which shows that input without effect
// stays silent.
class GUI_EditingWindow final : public WindowDisplay {
public:
    SquadEditor editor{"editor"};
    int edits = 0;

protected:
    void OnBuilt() override { editor.Bind(this, &GUI_EditingWindow::OnEdited); }

private:
    void OnEdited() { ++edits; }
};
const Named<GUI_EditingWindow> s_window;

// Opens the window on hero 1, who begins with two veterans, and steps so that the rows exist
// before a test reaches for them.
struct SquadEditing : SquadLists {
    SquadEditing() {
        window = Open<GUI_EditingWindow>();
        window->editor.Edit(Hero(1));
        step();
    }
    SquadEditor::Block& Row(int row) {
        return *window->editor.panel->m_sheetSquadEdit->GetSheetBlockHandler<SquadEditor::Block>(row);
    }
    // Describes the draft in the editor, not what the hero owns. In this fixture it hides the
    // Squad(number) used above.
    std::string Squad() const { return Text(UnitsOf(*window->editor.Edited())); }
    Ref<GUI_EditingWindow> window;
};

TEST_F(SquadEditing, ChangesCountsAndKinds) {
    EXPECT_FALSE(window->editor.panel->m_btnExecAdjust->isEnabled());
    Row(0).count.Select(9);  // the hero can lead only three
    step();
    EXPECT_EQ(Squad(), "Veteran 3 (90/100)");
    Input& count = *Row(0).object().find("inputCount")->get<Input>();
    // A count picked too high is lowered to the most he can lead, but one typed too high is
    // ignored: after 9 the squad still has the 2 from before. An empty field means none.
    for (const char* const typed : {"", "2", "9"}) {  // 9 is more than the hero can lead
        count.value = typed;
        step();
        EXPECT_EQ(Squad(), *typed ? "Veteran 2 (60/100)" : "(0/100)");
    }
    Row(0).btnUnitRemove->click();
    step();
    EXPECT_EQ(Squad(), "(0/100)");

    Row(0).btnUnitRemove->click();  // on a free place, it opens the choice of units
    step();
    const auto popup = Opened<GUI_UnitSelectionPopup>();
    for (int row = 0; row < 2; ++row) {
        const auto& block = *popup->sheet->GetSheetBlockHandler<GUI_UnitSelectionPopup::Block>(row);
        block.object().get<Button>()->click();
        EXPECT_TRUE(block.goSelected->active());
    }
    popup->btnOK->click();
    step();
    // Three veterans take 90 points, and the 10 left are enough for two recruits at 5 each. The
    // slider measures against a whole squad of recruits, so two of twenty stand at 0.1.
    EXPECT_EQ(Squad(), "Veteran 3 Recruit 2 (100/100)");
    Slider& recruits = *Row(1).object().find("sliderCount")->get<Slider>();
    EXPECT_FLOAT_EQ(recruits.value, 0.1f) << "he could lead twenty, if they were alone";
    // Half would be ten recruits for 50 points, but only 10 are free, so the count stays at two.
    recruits.slideTo(0.5f);
    step();
    EXPECT_EQ(Squad(), "Veteran 3 Recruit 2 (100/100)");
    // One each for the pick, the empty field, the typed 2, the removal and the popup's choice; the
    // typed 9 and the slider changed nothing.
    EXPECT_EQ(window->edits, 5);

    window->editor.panel->m_btnExecAdjust->click();
    // Saving gives back the one kind the hero owns and asks for both kinds of the draft.
    EXPECT_EQ(Asked<proto::GS_SQUAD_UNREGISTER_REQ>()->SquadUnits().size(), 1u);
    EXPECT_EQ(Asked<proto::GS_SQUAD_REGISTER_REQ>()->SquadUnits().size(), 2u);
    EXPECT_FALSE(window->editor.panel->m_btnExecAdjust->isEnabled()) << "once is enough";
    // A refusal ends the waiting too, or the player couldn't try again.
    Refuse(ePACKET_ID::GS_SQUAD_REGISTER_ACK, 1);
    step();
    EXPECT_TRUE(window->editor.panel->m_btnExecAdjust->isEnabled());
}
TEST_F(SquadEditing, AsksForTroopsOnceHoweverItIsTapped) {  // else the server would add the same troops twice
    Button& fill = *window->editor.panel->m_btnAutoFill;
    Button& save = *window->editor.panel->m_btnExecAdjust;
    // Both buttons can send the squad, so a tap on either must block the other as well; the pairs
    // cover each order.
    const std::pair<Button*, Button*> taps[] = {{&fill, &fill}, {&save, &save}, {&fill, &save}, {&save, &fill}};
    for (const auto& [first, second] : taps) {
        SCOPED_TRACE(first->object().name + ", " + second->object().name);
        window->editor.Edit(Hero(1));
        step();
        Row(0).count.Select(1);
        step();
        first->click();
        Answer(answer::GS_SQUAD_UNREGISTER_ACK{});  // the first of two answers, after which all is drawn again
        window->editor.Refresh();
        step();
        // A new change, so that the second tap would have something to send and the single request
        // below shows the block, not an unchanged draft.
        Row(0).count.Select(3);
        step();
        second->click();
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_SQUAD_REGISTER_REQ), 1);
        Answer(answer::GS_SQUAD_REGISTER_ACK{});
    }
    // No answer comes between the two visits, so the waiting has to outlive the closed window.
    for (int visits = 0; visits < 2; ++visits) {
        window = Open<GUI_EditingWindow>();
        window->editor.Edit(Hero(1));
        step();
        Row(0).count.Select(1);
        step();
        save.click();
        window->Close();
    }
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_SQUAD_REGISTER_REQ), 1);
}
TEST_F(SquadEditing, AsksBeforeChangesAreLost) {
    // Tells whether the player may leave. An empty button stands for no question being expected,
    // and false also covers an answer that hasn't come yet.
    const auto leave = [&](std::string_view button) {
        Coming<bool> answer;
        window->editor.AskToSave(answer);
        if (!button.empty()) Press(button);
        step();
        return answer.HasCome() && *answer;
    };
    EXPECT_TRUE(leave("")) << "nothing has changed";
    Row(0).count.Select(1);
    step();
    EXPECT_TRUE(leave("UI_COMMON_CONFIRM_CANCEL"));
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_TRUE(leave("UI_COMMON_CONFIRM_CHECK"));
    EXPECT_TRUE(Asked<proto::GS_SQUAD_REGISTER_REQ>());
    EXPECT_TRUE(leave("")) << "that is being saved";
    // A change on top of the save that is under way: leaving is held back and nothing is sent
    // until the first save is answered, after which the request goes out by itself.
    Row(0).count.Select(3);
    step();
    EXPECT_FALSE(leave("UI_COMMON_CONFIRM_CHECK")) << "it can't be saved yet";
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_SQUAD_REGISTER_ACK{});
    step();
    EXPECT_TRUE(Asked<proto::GS_SQUAD_REGISTER_REQ>());
}
TEST_F(SquadEditing, BeginsAnewOnceItIsSaved) {
    Row(0).count.Select(1);
    step();
    EXPECT_TRUE(window->editor.HasChanges());
    // The hero now owns what the draft holds, so the refresh finds no difference.
    Own({{.units = {ObjID(kVeteran, 1)}}});
    window->editor.Refresh();
    EXPECT_FALSE(window->editor.HasChanges());
}

TEST_F(SquadEditing, KeepsAKindForWhichThereIsNoRoomYet) {
    // Twenty recruits use all 100 points, which leaves a new kind with a count of zero.
    Own({{.units = {ObjID(kRecruit, 20)}}});
    window->editor.Edit(Hero(1));
    step();
    Row(0).count.Select(10);
    step();
    window->editor.panel->m_btnExecAdjust->click();
    Refuse(ePACKET_ID::GS_SQUAD_REGISTER_ACK, 1);
    step();
    // The draft again equals what the hero owns, so the zero veterans chosen next are the only
    // trace of an edit, and the refresh mustn't drop them.
    Row(0).count.Select(20);  // as before
    step();
    Row(1).btnUnitRemove->click();  // on a free place, it opens the choice of units
    step();
    const auto popup = Opened<GUI_UnitSelectionPopup>();
    popup->sheet->GetSheetBlockHandler<GUI_UnitSelectionPopup::Block>(0)->object().get<Button>()->click();
    popup->btnOK->click();
    window->editor.Refresh();  // a refresh for another reason
    step();
    // The veterans now stand in row 0 and the recruits in row 1. Ten recruits take 50 points and
    // one veteran 30, so 80 are used.
    Row(1).count.Select(10);  // makes room for the new kind
    step();
    Row(0).count.Select(1);
    step();
    EXPECT_EQ(Squad(), "Veteran 1 Recruit 10 (80/100)");
}

// Begins with hero 1 in place 2, hero 2 free with a tank and hero 3 free without units. Row 0 of
// the deck is place 1, and the free heroes stand with the higher level first.
struct DefenceDeck : SquadLists {
    DefenceDeck() {
        LoadSample<COMMON_BUILDING_INFO>(
            "[TABLE]\nKIND Level SubLevel Properties\n101 1 0 (CapacityJoinDefense.1000:ADD:2)");
        Build(eBuildingKind::HEROCAMP, 1);
        Own({{.units = {ObjID(kVeteran, 2)}, .defenceSlot = 2},
             {.level = 9, .units = {ObjID(kTank, 1)}},
             {.level = 5}});
        popup = Open<GUI_DefenceBasePopup>();
    }
    void Touch(const Bound<UISheet>& sheet, int row) {
        sheet->GetSheetBlockHandler<GUI_DefenceBasePopup::Block>(row)->object().get<Button>()->click();
        step();
    }
    // Place 0 means that the squad leaves the deck.
    std::string Sent() {  // "1:0 2:1": squads with their places
        std::string text;
        for (const auto& entry : Asked<proto::GS_SQUAD_DEFENCE_REQ>()->RegisterSquads()) {
            text += std::to_string(ObjID(entry.SquadID()).DatabaseID()) + ":" + std::to_string(entry.SlotNum()) + " ";
        }
        return text;
    }
    Ref<GUI_DefenceBasePopup> popup;
};

TEST_F(DefenceDeck, FillsTheFirstFreePlace) {
    Touch(popup->sheetRemain, 1);  // a hero without units
    EXPECT_EQ(popup->sheetRemain->ItemCount(), 2);
    // Hero 2 goes to place 1, the first free one; then hero 1 is taken out of place 2.
    Touch(popup->sheetRemain, 0);
    Touch(popup->sheetDeck, 1);
    popup->btnSave->click();
    popup->btnSave->click();  // once is enough
    EXPECT_EQ(Sent(), "1:0 2:1 ");
    EXPECT_TRUE(HasAskedNothing());
}
TEST_F(DefenceDeck, FreesAPlaceBeforeItIsTaken) {
    Own({{.units = {ObjID(kVeteran, 2)}},
         {.level = 9, .units = {ObjID(kTank, 1)}},
         {.units = {ObjID(kTank, 1)}, .defenceSlot = 1}});
    // The fixture opened the popup on the old squads, so it is opened again.
    popup->Close();
    step();
    popup = Open<GUI_DefenceBasePopup>();
    Touch(popup->sheetDeck, 0);
    Touch(popup->sheetRemain, 0);
    popup->btnSave->click();
    // Hero 3 comes before hero 2 here, because a place has to be given up before another squad can
    // have it.
    EXPECT_EQ(Sent(), "3:0 2:1 ");
}
TEST_F(DefenceDeck, KeepsWhatIsChosenWhileItIsSaved) {
    Touch(popup->sheetRemain, 0);
    popup->btnSave->click();
    EXPECT_EQ(Sent(), "1:2 2:1 ");
    // The first save is still unanswered. Taking hero 2 out again must be compared with what was
    // sent, not with what the client knows, or it would look like no change.
    Touch(popup->sheetDeck, 0);
    Escape();
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_EQ(Sent(), "1:2 2:0 ") << "though the client doesn't know that he has been placed";
    popup = Open<GUI_DefenceBasePopup>();
    Touch(popup->sheetRemain, 0);
    popup->btnSave->click();
    // Hero 1 is taken out after the save was sent, so its answer mustn't count this as saved:
    // leaving still asks.
    Touch(popup->sheetDeck, 1);
    Answer(answer::GS_SQUAD_DEFENCE_ACK{});
    Escape();
    Press("UI_COMMON_CONFIRM_CANCEL");
    popup = Open<GUI_DefenceBasePopup>();
    Touch(popup->sheetRemain, 0);
    popup->btnSave->click();
    Escape();
    EXPECT_FALSE(Opened<GUI_DefenceBasePopup>()) << "all is on its way";
}
TEST_F(DefenceDeck, FollowsWhatWasSavedBeforeItOpened) {
    Touch(popup->sheetDeck, 1);
    popup->btnSave->click();
    Escape();
    popup = Open<GUI_DefenceBasePopup>();
    // The answer to the first popup's save reaches the second one. All three heroes are free now,
    // and the lists must follow without counting this as the player's change.
    Own({{.units = {ObjID(kVeteran, 2)}}, {.level = 9, .units = {ObjID(kTank, 1)}}, {.level = 5}});
    Answer(answer::GS_SQUAD_DEFENCE_ACK{});
    step();
    EXPECT_EQ(popup->sheetRemain->ItemCount(), 3);
    Escape();
    EXPECT_FALSE(Opened<GUI_DefenceBasePopup>()) << "he has changed nothing since";
}
TEST_F(DefenceDeck, AsksBeforeChangesAreLost) {
    Touch(popup->sheetDeck, 1);
    Escape();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_DEFENSE_DESC");
    Escape();  // the player goes on choosing
    EXPECT_TRUE(Opened<GUI_DefenceBasePopup>());
    EXPECT_TRUE(HasAskedNothing());
    // The change is still there, so the question comes back.
    Escape();
    Press("UI_COMMON_CONFIRM_CHECK");
    step();
    EXPECT_FALSE(Opened<GUI_DefenceBasePopup>());
    EXPECT_EQ(Sent(), "1:0 ");
}

}  // namespace
}  // namespace game
