/*
 * Opens windows, some from the game and two small popups defined here, and checks what LookAround
 * tells of them: texts, rows, things to touch and names that are grey. A test sets up a window,
 * lets step() run a frame and then reads the first part, which holds that window. The last two
 * tests check GoBack instead, by what it closes or answers.
 */
#include "core/text/Format.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Device.h"
#include "engine/Named.h"
#include "terminal/Screen.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildJoinPopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/player/GUI_CommanderNickNameChangePopup.h"
#include "ui/settings/GUI_SystemPopup.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/tooltips/ToolTipTemplates.h"

namespace game {
namespace {

// Rows with a button of their own. Those in `sheetOpen` also react to touches elsewhere.
class RowBlock final : public UISheetBlock<int> {
public:
    Bound<Label> lbl_Name{"lbl_Name"};
    Bound<Button> btn_Use{"btn_Use"};

protected:
    void OnInitialized() override { NotifyOnClick(btn_Use); }
    void OnUpdatedBlock(const int& row) override { lbl_Name->text = "Row " + std::to_string(row); }
};
class GUI_SeenRowsPopup final : public PopupDisplay {
public:
    Bound<UISheet> sheetQuiet{"sheetQuiet"}, sheetOpen{"sheetOpen"};

protected:
    void OnBuilt() override {
        BindSheetEvent(sheetQuiet, eSheetEvent::ItemNotify, &Me::OnRow);
        BindSheetEvent(sheetOpen, eSheetEvent::ItemNotify, &Me::OnRow);
        BindSheetEvent(sheetOpen, eSheetEvent::ItemClicked, &Me::OnRow);
        sheetQuiet->SetItems<RowBlock>({1});
        sheetOpen->SetItems<RowBlock>({2});
    }

private:
    using Me = GUI_SeenRowsPopup;
    void OnRow(int&) {}
};
const Named<GUI_SeenRowsPopup> s_popup;

struct GUI_SeenHeroPopup final : PopupDisplay {
    BoundGroup<HeroSlot> hero{"hero"};
};
const Named<GUI_SeenHeroPopup> s_heroPopup;

struct ReadWindows : GameFixture {
    // The step lets an earlier tap take effect before the reading. All marked names are returned,
    // so comparing the whole list also proves that no second tab is marked.
    std::vector<std::string> Chosen() {
        step();
        std::vector<std::string> names;
        const Seen seen = LookAround();
        for (const Thing& thing : seen.parts.at(0).things) {
            if (thing.name.ends_with("(chosen)")) names.push_back(thing.name);
        }
        return names;
    }
};
TEST_F(ReadWindows, TellWhichTabIsChosen) {
    const auto& popup = *Open<GUI_SystemPopup>();
    EXPECT_EQ(Chosen(), std::vector<std::string>{"Sound and picture (chosen)"});
    tap(*popup.tabs.Tab(1));
    EXPECT_EQ(Chosen(), std::vector<std::string>{"Notices (chosen)"});
}

TEST_F(ReadWindows, TellWhatCantBeTouchedNow) {
    const auto& popup = *Open<GUI_GuildJoinPopup>({.guildID = ObjID(EnumCategory::Guild, 0, 2)});
    const auto sends = [] {
        step();
        const Seen seen = LookAround();
        const auto isSend = [](const Thing& thing) { return thing.name == "Send"; };
        return std::pair(std::ranges::any_of(seen.parts.at(0).things, isSend), seen.parts[0].grey);
    };
    // Send stands in only one of the two lists: among the grey names while the message is empty,
    // among the things to touch once Hello is written.
    EXPECT_EQ(sends(), std::pair(false, std::vector<std::string>{"Send"}));
    popup.ipt_Message->value = "Hello";
    EXPECT_EQ(sends(), std::pair(true, std::vector<std::string>()));
}

TEST_F(ReadWindows, TellWhatThisServersTablesSet) {
    Open<GUI_CommanderNickNameChangePopup>();
    // The first pair is written out so that the list's type can be deduced from it. The popup
    // stays open while the tables change, so its hint must follow the new limits.
    for (const auto& [limits, table] : {std::pair("4 to 9", "[CONST]\nUSER_NAME_MIN 4\nUSER_NAME_MAX 9"),
                                        {"3 to 20", "[CONST]\nUSER_NAME_MIN 3\nUSER_NAME_MAX 20"}}) {
        LoadSample<COMMON_CONST_INFO>(table);
        step();
        const Seen seen = LookAround();
        const std::string name = *Format("Write your new name, in {0} letters and digits, without spaces", limits);
        EXPECT_EQ(std::ranges::count(seen.parts.at(0).things, name, &Thing::name), 1) << name;
    }
}

TEST_F(ReadWindows, OfferOnlyRowsThatSomebodyHears) {
    Open<GUI_SeenRowsPopup>();
    step();
    std::string rows;
    const Seen seen = LookAround();
    for (const SeenRow& row : seen.parts.at(0).rows) {
        rows += row.text;
        for (const Thing& thing : row.things) rows += "[" + thing.name + "]";
    }
    // Row 1 is plain text followed by its button. Row 2 can itself be touched, so its words move
    // from the row's text into a thing of their own, before the button.
    EXPECT_EQ(rows, "Row 1[Use][Row 2][Use]");
}

TEST_F(ReadWindows, NameAHeroAlsoWhileWordsTellWhereHeIs) {
    LoadSample<COMMON_HERO_INFO>(R"(
        [DEFAULT]
        KIND
        1)");
    const auto& popup = *Open<GUI_SeenHeroPopup>();
    popup.hero->Show({1, 3, {}}, {.use = {.Flag = EnumHeroUseStateFlag::FieldTaskKind_Resource}});
    // The sample row holds nothing but a kind, so the name has to come from the portrait's sprite.
    popup.hero->wrapper->SLOT().spr_portrait->spriteName = "Ann";
    step();
    const Seen seen = LookAround();
    EXPECT_EQ(std::ranges::count(seen.parts.at(0).texts, "Ann"), 1);
}

TEST_F(ReadWindows, NameWhatASettingIsSetTo) {
    Open<GUI_SystemPopup>();
    step();
    const Seen seen = LookAround();
    // Rows are found by their place, so a setting inserted above them shifts the 2 and the 5 used
    // below.
    const auto namesIn = [&](std::size_t row) {
        std::string names;
        for (const Thing& thing : seen.parts.at(0).rows.at(row).things) names += thing.name + " ";
        return names;
    };
    EXPECT_EQ(namesIn(2), "Low Middle High ");  // none is chosen: at first, the phone decides
    EXPECT_TRUE(namesIn(5).ends_with(" (on) ")) << namesIn(5);
}

TEST_F(ReadWindows, HaveTheirWordsApartAsOneWritesThem) {
    MessageBox::Show("Here", "Role : attacker, Shards(2), 7km");
    step();
    const Seen seen = LookAround();
    // Three changes in one text: the space before the colon goes, one comes before the bracket,
    // and one between 7 and km.
    EXPECT_EQ(seen.parts.at(0).texts, std::vector<std::string>{"Role: attacker, Shards (2), 7 km"});
}

TEST_F(ReadWindows, AreLeftByOneTouchThoughATipLiesAbove) {
    AddToolTips(*scene);
    const auto& popup = *Open<GUI_SystemPopup>();
    Util::OpenToolTip("Gold", "It buys time.");
    step();
    // Without an open tip, the single GoBack below would prove nothing.
    ASSERT_TRUE(GUI_ToolTip::IsOpen());
    GoBack();
    step();
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(ReadWindows, GiveWayToWhatThePhoneAsks) {  // the last button of such a question changes nothing
    std::string answer;
    // The question is shown before the popup opens, yet GoBack answers the question and leaves the
    // popup open.
    engine::showAlert({"Store", "Buy it?", {{"Pay", [&] { answer = "paid"; }}, {"Cancel", [&] { answer = "left"; }}}});
    const auto& popup = *Open<GUI_SystemPopup>();
    GoBack();
    step();
    EXPECT_EQ(answer, "left");
    EXPECT_TRUE(popup.IsOpened());
}

}  // namespace
}  // namespace game
