/*
 * Completes the drafts of windows and rows about the commander, honour, looks and settings with
 * what the player would otherwise have to see in pictures. Functions for windows change a
 * PartDraft and functions for rows a RowDraft, after reading the live widgets, the row's item data
 * or the game's tables. Several of them find their place by comparing the draft's texts with the
 * game's own translated words, so these texts must still be unchanged when they run. The two lists
 * at the end tie each function to the type it reads, and that type also picks the right one among
 * overloads of the same name.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/text/Format.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "model/items/InventoryContainer.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/battles/GUI_ReplayResult.h"
#include "ui/player/GUI_CommanderAbilityPopup.h"
#include "ui/player/GUI_CommanderChargePopup.h"
#include "ui/player/GUI_CommanderHonorMainPopup.h"
#include "ui/player/GUI_CommanderInfoPopup.h"
#include "ui/player/GUI_CommanderPopup.h"
#include "ui/player/GUI_CommanderTacticsWindow.h"
#include "ui/player/GUI_CommanderWindow.h"
#include "ui/player/GUI_CustomizingWindow.h"
#include "ui/player/GUI_HonerLevelupWindow.h"
#include "ui/player/GUI_HonorCashPopup.h"
#include "ui/player/GUI_HonorPurchasePopup.h"
#include "ui/player/GUI_TacticsPopups.h"
#include "ui/player/HonorLevel.h"
#include "ui/settings/GUI_LanguageManagementWindow.h"
#include "ui/settings/GUI_SystemPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/troops/GUI_SkinTroopsPopup.h"

namespace game {

// The commander

// Only a picture beside it marks the chosen plan.
static void TellPlan(const GUI_TacticsPresetPopup& window, PartDraft& part) {
    part.Tell(Said("Five plans for your tactics' points. OK shows the chosen one; it counts once you use it."));
    for (std::size_t i = 0; i < GUI_TacticsPresetPopup::kSlots; ++i) {
        // Buttons and marks run in parallel: marks[i] belongs to the button at i. A plan whose
        // button isn't in the draft is passed over.
        Thing* const plan = part.Of(*window.arrayPresetBtns[i]);
        if (plan && window.marks[i]->active()) MarkChosen(*plan);
    }
}
static void TellBrackets(const GUI_CommanderTacticsWindow&, PartDraft& part) {
    part.Tell(Said("In brackets: points to spend there"));
}

// A player without a guild has none to look at, so his card loses the guild's button.
static void HideGuild(PartDraft& part) {
    // The card itself tells whether there is a guild: one of its texts must be equal to this
    // phrase as a whole. If none is, the button stays.
    const std::string alone = OneLine(Util::Text("COMMON_UI_POPUP_CAMMANDER_CONDITION_SOLO"));
    if (std::ranges::count(part.texts, alone, &Draft::Text::words) == 0) return;
    std::erase_if(part.things, [](const Thing& thing) { return thing.ownName.ends_with("m_btnGuild"); });
}
static void TellOwnCard(const GUI_CommanderPopup&, PartDraft& part) {
    HideGuild(part);
}
// The player can promote and demote members from this card, so it tells their rank.
static void TellCard(const GUI_CommanderInfoPopup&, PartDraft& part) {
    HideGuild(part);
    // A rank exists only within the player's own guild, and front() below needs at least one text.
    if (!MyGuild::Exists() || part.texts.empty()) return;
    // The card's first text is taken for the name of its player, so nothing may be put in front of
    // the texts before this line.
    const std::string name = part.texts.front().words;
    // Members are compared by name, and the first match ends the search. For somebody outside of
    // the guild no name matches, and the card gets no line about a rank.
    for (const auto& [id, member] : MyGuild::GuildMemberContainer().Repository()) {
        if (OneLine(member->Name) == name)
            return part.Tell(*Format(Said("Rank in your guild: {0}"), OneLine(MyGuild::GetRankName(member->Rank))));
    }
}

// The main screen counts what is new in this window. Here, marks beside the buttons show where to find it.
static void TellNews(const GUI_CommanderWindow& window, PartDraft& part) {
    const auto& ranks = window.tabs[static_cast<std::size_t>(GUI_CommanderWindow::Page::Rank)];
    if (Thing* const tab = part.Of(*ranks.button); tab && ranks.goNewMark->active()) tab->name += " | " + Said("new");
    // The label holds the number itself: "3" adds "points to spend: 3" to the button's name. An
    // empty label adds nothing, as the words would end without a number.
    const std::string unspent = OneLine(window.info->m_lblTacticsNudge->text);
    Thing* const tactics = part.Of(*window.buttons->m_btnCommanderTactics);
    if (tactics && window.info->m_goNudge->active() && !unspent.empty())
        tactics->name += " | " + *Format(Said("points to spend: {0}"), unspent);
}

// Experience ends with the last level in the table, but a rank may require a higher one.
static void TellHighest(const GUI_CommanderWindow& window, PartDraft& part) {
    const std::int64_t highest = COMMON_COMMANDER_INFO::Instance().MaxLevel();
    // The remark begins with a space because it is appended directly to texts that are already
    // there.
    const std::string so = " " + *Format(Said("(nobody can rise above level {0} yet)"), highest);
    // For a label, Of gives the words in the draft, so appending to them leaves the label in the
    // window as it is.
    std::string* const experience = part.Of(*window.info->m_lblExp);
    if (experience && User::UserLevel() >= highest) *experience += so;
    for (const auto& rank : COMMON_COMMANDER_INSIGNIA_INFO::Instance().GetTABLE()) {
        // If the table ended at level 60, a rank that requires 60 would be skipped here, and one
        // that requires 61 would get the remark.
        if (rank.RequirementCommanderLV <= highest) continue;
        // The rows are searched by their words: the requirement is built again from the game's own
        // pattern, and the row's joined text must be equal to it. A rank whose row isn't in the
        // draft is passed over.
        const std::string level =
            OneLine(Util::TextFormat("COMMANDER_INSIGNIA_PROMOTION_CASE_004", rank.RequirementCommanderLV));
        const auto row = std::ranges::find(part.rows, level, &RowDraft::Joined);
        if (row != part.rows.end()) row->texts.back().words += so;
    }
}

// The window shows only empty places, so this tells the player what to do with them.
static void TellUpgrade(const GUI_CommanderWindow& window, PartDraft& part) {
    // Outside of the upgrade, the portrait button and the categories do their usual work and have
    // to stay.
    if (!window.equipment.upgrade.object().active()) return;
    part.Hide(*window.buttons->m_btnCommanderPortrait);  // this and the categories lead back, as "Cancel" does
    // The name may stand anywhere in ownName, so this removes each button that contains it,
    // whatever comes before or after.
    std::erase_if(part.things,
                  [](const Thing& thing) { return thing.ownName.find("m_btnCategories") != std::string::npos; });
    part.Tell(Said("Choose other pieces from your bag: the upgrade uses them up."));
    // The bar holds a fraction: 0.456 times 100 is 45.6, which is told as 46%.
    const auto far = std::lround(*window.equipment.upgrade->m_barExpAdd->value * 100);
    part.Tell(
        *Format(Said("The way to the next quality, with those that you choose: {0}%. What is done stays done."), far));
}
static void TellPortrait(const GUI_CommanderWindow& window, PartDraft& part) {
    const auto& portrait = *window.portrait;
    // A tick beside the button shows whether it is on.
    if (Thing* const own = part.Of(*portrait.btn_UseCustom))
        own->name += Mark(portrait.spr_UseCustom->object().active() ? "on" : "off");
    // This name must match as a whole. The button is renamed only while the portrait's page is
    // active; on the other pages it keeps its name.
    const auto back = std::ranges::find(part.things, "m_btnMenuBarGoBack", &Thing::ownName);
    if (window.portrait.object().active() && back != part.things.end()) back->name = Said("Close");  // the whole window
}
static void TellCommander(const GUI_CommanderWindow& window, PartDraft& part) {
    // TellUpgrade may erase things, which shifts those behind them. That is why each of these
    // functions asks the draft for its own pointers, and none may be kept from one call to the
    // next.
    TellUpgrade(window, part);
    TellNews(window, part);
    TellHighest(window, part);
    TellPortrait(window, part);
}
static void TellCharge(const GUI_CommanderChargePopup& window, PartDraft& part) {
    AddSlider(window, GUIScene::Instance()->GetDisplay<GUI_CommanderChargePopup>()->count, part);
}

// Honour

static void TellHighestHonour(PartDraft& part) {
    // The whole text is replaced, including the number in front of the slash. Texts such as "20 /
    // 100" stay.
    for (Draft::Text& text : part.texts) {  // "0 / MAX"
        if (text.words.ends_with(" / " + Util::Text("MAX")))
            text.words = Said("(the highest level of all: medals bring nothing more)");
    }
}
static void TellHighest(const GUI_HonorPurchasePopup&, PartDraft& part) {
    TellHighestHonour(part);
}
static void TellHighest(const GUI_HonorCashPopup&, PartDraft& part) {
    TellHighestHonour(part);
}
// The buttons for the next level's reward and for the package get these titles, unlike the one for the daily reward.
static void NameHonour(const GUI_CommanderHonorMainPopup& window, PartDraft& part) {
    // Moves a title from the texts to the things it is about: the label is hidden, and each thing
    // within the place gets its words in front, as in "Title: name". With an empty title, the
    // names stay as they are.
    const auto say = [&](const Label& about, const SceneObject& place) {
        const std::string words = OneLine(about.text);
        part.Hide(about);
        for (Thing& thing : part.things) {
            if (!words.empty() && IsWithin(*thing.object, place)) thing.name = words + ": " + thing.name;
        }
    };
    // This has to come before the loop over the levels, which recognizes the reward by the title
    // that is put in front here.
    say(*window.lbl_rewardTitle, *window.go_rewardInfo);
    for (const auto& level : COMMON_VIP_INFO::Instance().GetTABLE()) {  // the window shows only a level's last reward
        // The table is searched for the level whose title now begins a thing's name. The colon
        // belongs to the comparison: if titles ended in a number, one ending in 1 would otherwise
        // match one ending in 10, too.
        const std::string title = OneLine(Util::TextFormat("COMMON_UI_POPUP_VIP_REWARD_DESC", level.VIP_LEVEL));
        const auto shown =
            std::ranges::find_if(part.things, [&](const Thing& thing) { return thing.name.starts_with(title + ": "); });
        // The last reward is left out, because the name already has it: of three rewards, those at
        // 0 and 1 are added. Writing i + 1 < size() rather than i < size() - 1 also covers an
        // empty list, where an unsigned size would wrap around.
        for (std::size_t i = 0; shown != part.things.end() && i + 1 < level.VIP_REWARD.size(); ++i) {
            const ObjID& reward = level.VIP_REWARD[i];
            shown->name += *Format(", {0} {1}", OneLine(Util::GetNameFrom(reward)), reward.Value1());
        }
    }
    part.Hide(*window.lbl_rewardDec);
    say(*window.package->lbl_packageTitle, window.package.object());
    TellHighestHonour(part);
}
static void TellRise(const GUI_HonerLevelupWindow& window, PartDraft& part) {
    // The flag is only ever switched on here, so a true value that was set before survives.
    part.isFilling |= !window.HasRisen();
}

// Rows

static void TellBuff(const HonorBuffRow& buff, RowDraft& row, PartDraft& part) {
    // The row counts as unfinished until its buff has been revealed.
    part.isTyping |= !buff.GetItemData()->isRevealed;
    // The label is compared by itself, but the draft's text for it may hold more words. The
    // pointer stays null unless the label reads exactly "0".
    std::string* const value = buff._Label_BuffValue->text == "0" ? row.Of(*buff._Label_BuffValue) : nullptr;
    // "Attack 0" loses its last two characters and becomes "Attack". If nothing but the zero is
    // there, the whole text is hidden instead.
    if (value && value->ends_with(" 0"))  // the buff has no amount
        value->resize(value->size() - 2);
    else if (value)
        row.Hide(*buff._Label_BuffValue);
}
static void TellTab(const GUI_CustomizingWindow::TabBlock& tab, RowDraft& row) {
    row.isChosen |= tab.GetItemData()->isChosen;
}
static bool LiesInBag(std::int64_t look) {
    // A look isn't held in the bag itself but in an item that has it among its properties. So each
    // item's kind is looked up in the item table, and a kind without an entry there counts as no
    // match.
    return std::ranges::any_of(User::InventoryContainer().Repository(), [&](const auto& held) {
        const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(held.first.KIND()));
        return item &&
               ObjIDAnalyzer::ExistsInElements(item->Properties, ObjID::MakeContentID(EnumCategory::Customizing, look));
    });
}
// The rows of looks don't show their names.
static void NameLook(std::int64_t kind, RowDraft& row) {
    // The entry is used without a test, so kind has to be one that the table knows.
    row.TellFirst(Util::Text(COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(kind)->Name));
    if (LiesInBag(kind)) row.Tell(Said("it lies in your bag: use it there"));
}
// This overload and the next only fetch the kind from their own sort of row; the one above does
// the work for both.
static void NameLook(const GUI_CustomizingWindow::SkinBlock& look, RowDraft& row) {
    NameLook(look.GetItemData()->kind, row);
}
static void NameLook(const GUI_SkinTroopsPopup::Block& look, RowDraft& row) {
    NameLook(look.GetItemData()->kind, row);
}
// The languages that aren't chosen are only paler.
static void TellLanguage(const GUI_LanguageManagementWindow::Block& language, RowDraft& row) {
    // The mark goes to the row's first thing, so the row of the chosen language must have at least
    // one.
    if (language.GetItemData()->isChosen) row.things[0].name += Mark("chosen");
}
static void TellNotice(const GUI_SystemPopup::NoticeBlock& notice, RowDraft& row) {
    row.Tell(Said(notice.GetItemData()->isOn ? "on" : "off"));
}
// A setting's buttons have no words.
static void NameChoices(const GUI_SystemPopup::Block& block, RowDraft& row) {
    // Joins a setting's title key to the names for its buttons. The names stand in the order of
    // the block's choices, and places without a name stay empty.
    struct Choices {
        std::string_view setting;
        bool isOneChosen = false;  // else each is on or off
        std::array<std::string_view, GUI_SystemPopup::kChoices> names = {};
    };
    static constexpr Choices kChoices[] = {
        {"COMMON_GRAPHIC_QUALITY_TITLE", true, {"Low", "Middle", "High"}},
        {"COMMON_RESOLUTION_QUALITY_TITLE", true, {"Low", "Middle", "High"}},
        {"COMMON_OPTION_FRAME_TITLE", true, {"Few", "Usual", "Many"}},
        {"COMMON_UI_SETTING_RECHECK_TITLE",
         false,
         {"When I speed things up", "When I buy", "When I pay with gold", "When I use up supplies"}}};
    const auto* const known = std::ranges::find(kChoices, (*block.GetItemData())->title, &Choices::setting);
    const std::string text = row.Joined();
    // A setting that isn't in the table is treated as a single switch: its first choice is named
    // after the row's own text and marked as on or off. That name is only a view into text, so
    // text must live as long as choices does.
    const Choices choices = known == std::end(kChoices) ? Choices{.names = {text}} : *known;
    for (Thing& thing : row.things) {
        for (std::size_t i = 0; i < block.choices.size(); ++i) {
            // Thing and choice are matched by the address of the button's object. Other things in
            // the row keep their names.
            if (thing.object != &block.choices[i].button->object()) continue;
            const bool isOn = block.choices[i].mark->active();
            // A switch always tells its state, while among alternatives only the chosen one gets a
            // mark. If the second mark of the frame setting is active, the names are "Few",
            // "Usual" with the mark for chosen, and "Many".
            const std::string mark = !choices.isOneChosen ? Mark(isOn ? "on" : "off") : isOn ? Mark("chosen") : "";
            thing.name = Said(choices.names[i]) + mark;
        }
    }
}

// TellHighest stands here for the two honour windows only. Its overload for the commander's window
// is called by TellCommander, together with the other functions for that window.
extern const std::vector<WindowTeller> kPlayerWindows = {
    Reads<GUI_CommanderPopup>(&TellOwnCard),          Reads<GUI_CommanderInfoPopup>(&TellCard),
    Reads<GUI_CommanderWindow>(&TellCommander),       Reads<GUI_CommanderChargePopup>(&TellCharge),
    Reads<GUI_CommanderTacticsWindow>(&TellBrackets), Reads<GUI_TacticsPresetPopup>(&TellPlan),
    Reads<GUI_CommanderHonorMainPopup>(&NameHonour),  Reads<GUI_HonorPurchasePopup>(&TellHighest),
    Reads<GUI_HonorCashPopup>(&TellHighest),          Reads<GUI_HonerLevelupWindow>(&TellRise)};
// Both rows of looks name the same function, and the block type given to Reads selects the
// overload. The overload that takes a plain kind is only a helper and has no entry.
extern const std::vector<RowTeller> kPlayerRows = {OnlyTells<GUI_CommanderAbilityPopup::BlockSub>(),  // headings unfold
                                                   Reads<HonorBuffRow>(&TellBuff),
                                                   Reads<GUI_CustomizingWindow::TabBlock>(&TellTab),
                                                   Reads<GUI_CustomizingWindow::SkinBlock>(&NameLook),
                                                   Reads<GUI_SkinTroopsPopup::Block>(&NameLook),
                                                   Reads<GUI_LanguageManagementWindow::Block>(&TellLanguage),
                                                   Reads<GUI_SystemPopup::NoticeBlock>(&TellNotice),
                                                   Reads<GUI_SystemPopup::Block>(&NameChoices)};

}  // namespace game
