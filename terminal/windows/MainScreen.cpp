/*
 * Turns the bars of the main screen, and the resource bar above large windows, into names, texts
 * and touchable things for the terminal. AddMainBar reads one bar into a draft, flattens its rows,
 * lets TellMore adjust the draft and files the result in `seen` under a word from kBars;
 * SortMainBars has to run after the last bar was added. ReadTitleBar and Possessions stand apart
 * from that path and return their results directly. KindOf gives plain names to blocks whose own
 * data says too little, and the two tables at the end tie the other functions to the window and
 * row classes they adjust.
 */
#include "terminal/windows/MainScreen.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Tween.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildNewMarks.h"
#include "model/player/CUserBattlePower.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "terminal/Draft.h"
#include "terminal/Reader.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/chat/EmoticonPanel.h"
#include "ui/chat/GUI_ChatMamberPopup.h"
#include "ui/debug/DebugWindow.h"
#include "ui/field/GUI_FieldMapMenu.h"
#include "ui/guides/GUI_ToolTip_Character_Mini.h"
#include "ui/items/ListedContent.h"
#include "ui/main/GUI_MainBottomMenuBar.h"
#include "ui/main/GUI_MainRightMenuBar.h"
#include "ui/main/GUI_MainSquadStatusMenuBar.h"
#include "ui/main/GUI_MainTimedTaskMenuBar.h"
#include "ui/main/GUI_MainTopMenuBar.h"
#include "ui/main/GUI_PresentConditionPopup.h"
#include "ui/main/ResourcePointTopMenuBar.h"
#include "ui/main/Shortcuts.h"
#include "ui/system/GUIDisplayBase.h"

namespace game {

// What the player has

using Points = ResourcePointTopMenuBar::PointType;
// `type` finds the counter on the bar and `points` the amount in the player's data. The two enums
// are separate, so a number from one must not be used for the other.
struct Counter {
    Points type;
    EnumResourcePoint points;
    std::string_view name;
};
// Possessions tells the amounts in this order. Gems are left out on purpose: their amount comes
// from PaymentManager, and NameCounters takes a counter that it can't find here for the one of
// gems.
static constexpr Counter kCounters[] = {{Points::Food, EnumResourcePoint::Food, "Food"},
                                        {Points::Oil, EnumResourcePoint::Oil, "Oil"},
                                        {Points::Iron, EnumResourcePoint::Iron, "Iron"},
                                        {Points::Dollar, EnumResourcePoint::Dollar, "Dollars"},
                                        {Points::Gold, EnumResourcePoint::Gold, "Gold"}};
// Takes the amounts from the player's data and not from the labels of a bar, so it doesn't matter
// which bar is open or whether a number there is still rolling.
std::string Possessions() {
    std::string all;
    for (const Counter& counter : kCounters) {
        const std::int64_t amount = User::ResourcePointContainer().GetAmount(counter.points);
        Append(all, Said(counter.name) + " " + Util::MakeAmountString(amount, {.fullset = true}), ", ");
    }
    if (RuntimeData::IsInAwayServer()) return all;  // on other servers, no shop tells how many gems he has
    // The comma needs no check for an empty list, as the loop above skips no counter.
    return all + ", " + Said("Gems") + " " + Util::MakeAmountString(PaymentManager::CurCoin(), {.fullset = true});
}
// What the player can pay with in a window, as its title bar shows it. Empty: the main screen shows the same.
static std::string Purse(const ResourcePointTopMenuBar& bar) {
    // Two types are told as "Gems". Only Points::Gem is held back on other servers; GachaGem is
    // told there, too.
    constexpr std::pair<Points, std::string_view> kCoins[] = {{Points::Gold, "Gold"},
                                                              {Points::Gem, "Gems"},
                                                              {Points::GuildCoin, "Guild coins"},
                                                              {Points::ChallengePassPoint, "Pass points"},
                                                              {Points::GlobalPvpBattleCoin, "Arena coins"},
                                                              {Points::GachaBasicTicket, "Tickets"},
                                                              {Points::GachaPremiumTicket, "Golden tickets"},
                                                              {Points::GachaGem, "Gems"}};
    // Food without guild coins is the mark of a bar that repeats the main screen. A bar with food
    // and guild coins is still told, and so is one without food.
    if (bar.CheckActiveStatusByType(Points::Food) && !bar.CheckActiveStatusByType(Points::GuildCoin)) return {};
    std::string all;
    for (const auto& [type, name] : kCoins) {
        // A negative amount leaves the coin out, while zero is told, so that the player learns
        // that he has none left.
        const std::int64_t amount = bar.GetAmountPoint(type);
        const bool isTold = type != Points::Gem || !RuntimeData::IsInAwayServer();
        if (amount < 0 || !isTold) continue;
        Append(all, Said(name) + " " + Util::MakeAmountString(amount, {.fullset = true}), ", ");
    }
    // The heading is added last, and only to a list with something in it. So a caller can test the
    // purse for being empty.
    return all.empty() ? all : Said("You have:") + " " + all;
}

// The bar at the top

// A touch of a counter leads to more of what it counts, so its name says that.
static void NameCounters(const ResourcePointTopMenuBar& bar, bool isMain, PartDraft& part) {
    // The touch buttons of all counters share this ending, so it can't tell which counter is
    // which. That takes the group around the button.
    const auto isCounter = [](const Thing& thing) { return thing.ownName.ends_with("m_btnGotoShop"); };
    const Sprite* const coin = bar.GetAmountIcon(Points::GuildCoin);
    // The icon and the button of one counter hang under the same parent object. Without an icon,
    // no counter is taken for the one of guild coins, and above a window all counters are then
    // dropped.
    const auto isOfGuild = [coin](const Thing& thing) {
        return coin && thing.object->parent() == coin->object().parent();
    };
    // Above a window, only the counter of guild coins is kept: the main screen has the others.
    std::erase_if(part.things, [&](const Thing& thing) { return !isMain && isCounter(thing) && !isOfGuild(thing); });
    for (Thing& thing : part.things) {
        if (!isCounter(thing) || !thing.object->parent()) continue;
        if (isOfGuild(thing)) {
            thing.name = Said("What brings guild coins");
            continue;
        }
        const std::string_view group = thing.object->parent()->name;  // "group3"
        // For a name without digits, find_first_of gives npos, and std::min turns that into an
        // empty rest where substr would throw. atoi then gives 0. It reads from a bare pointer, so
        // the name has to end with a null character; the view reaches to the name's end for that
        // reason.
        const auto number = std::atoi(group.substr(std::min(group.size(), group.find_first_of("0123456789"))).data());
        // The groups count one lower than the enum: "group3" gives 3 and is looked up as the type
        // with the value 4. Renumbering either side would give the counters wrong names.
        const auto* const counter = std::ranges::find(kCounters, static_cast<Points>(number + 1), &Counter::type);
        thing.name =
            counter == std::end(kCounters) ? Said("More gems") : *Format(Said("More {0}"), Within(counter->name));
    }
}
// The window has to be a ResourcePointTopMenuBar, as the cast to a reference throws std::bad_cast
// for others. Of the draft only the things are kept; the title and the purse are read from the bar
// itself.
TitleBar ReadTitleBar(const GUIDisplayBase& window) {
    const auto& bar = dynamic_cast<const ResourcePointTopMenuBar&>(window);
    PartDraft part = ReadWindow(bar);
    NameCounters(bar, false, part);
    std::string title;
    for (const Label* const label : {bar.m_lblMenuBarTitle.get(), bar.m_lblMenuBarSubTitle.get(),
                                     bar.m_lblBuildingNameTitle.get(), bar.m_lblBuildingLevelTitle.get()}) {
        // A label that is missing or invisible counts as empty, so text left over in a hidden
        // label doesn't get into the title. A text without letters is taken for a level:
        // "Barracks" and "12" become "Barracks, level 12".
        const std::string text = label && label->isVisible() ? OneLine(label->shownText()) : "";
        if (!text.empty()) Append(title, HasLetter(text) ? text : Said("level") + " " + text, ", ");
    }
    return {title, Purse(bar), std::move(part.things)};
}

// The main screen

struct BarWord {
    // `window` is compared with the whole class name. `word` becomes SeenPart::about, and bars
    // with the same word end up in one part.
    std::string_view window, word;
};
// SortMainBars takes the first row that has a word, so all bars called "more" count as position 3,
// and "you" as position 9. Moving a row can therefore reorder the parts.
static constexpr BarWord kBars[] = {{"GUI_MainRightMenuBar", "menu"},  // in their order on the screen
                                    {"GUI_MainTimedTaskMenuBar", "work"},
                                    {"GUI_MainSquadStatusMenuBar", "squads"},
                                    {"GUI_MainBottomMenuBar", "more"},
                                    {"GUI_MainMenuBarBgScreen", "more"},
                                    {"GUI_AccelIcon", "more"},  // this and the next three don't cover the bars
                                    {"GUI_FieldDirectionIndicator", "more"},
                                    {"GUI_FieldMapMenu", "more"},
                                    {"GUI_SearchButtonWindow", "more"},
                                    {"GUI_MainTopMenuBar", "you"}};
// The names have to match exactly, so a class derived from a listed one needs a row of its own. A
// debug window belongs to the main screen only as long as it has no DisplayBlocker.
bool IsOfMainScreen(const GUIDisplayBase& window) {
    return std::ranges::count(kBars, window.classInfo().name, &BarWord::window) > 0 ||
           (Is<DebugWindow>(window) && !window.DisplayBlocker());
}
void AddMainBar(const GUIDisplayBase& bar, Seen& seen) {
    // Only the GUI_Main bars prove that the main screen is there. The others in kBars, such as the
    // signs on the map, don't set this by themselves. It is or-ed in, so a later bar can't take it
    // back.
    seen.isMainScreen |= bar.classInfo().name.starts_with("GUI_Main");
    PartDraft draft = ReadWindow(bar);
    for (RowDraft& row : draft.rows) {
        // A row without texts goes by its first thing. The name has to be made before the loop
        // below moves the things away.
        const std::string name = row.texts.empty() && !row.things.empty() ? row.things.front().name : row.Joined();
        for (Thing& thing : row.things) {
            if (thing.ownName.find("Chat") != std::string::npos) continue;  // the chat's button leads there, too
            // The parts in `seen` have no rows, so each thing carries the name of its row along.
            thing.row = name;
            draft.things.push_back(std::move(thing));
        }
    }
    // This runs after the rows were flattened, so it also catches things that stood in a row.
    std::erase_if(draft.things, [](const Thing& thing) {  // the tooltip comes and goes by itself
        return thing.ownName == "m_btnMenuBarGoBack" || thing.object->getAbove<GUI_ToolTip_Character_Mini>();
    });
    // TellMore comes after the flattening, so it finds the things of the rows in draft.things. The
    // flag and the news are read after it, so that whatever it sets there still counts.
    TellMore(bar, draft);
    seen.isTyping |= draft.isTyping;
    std::ranges::move(draft.news, std::back_inserter(seen.posters));
    // A debug window passes IsOfMainScreen without a row in kBars. It lands here under "more".
    const auto* const known = std::ranges::find(kBars, bar.classInfo().name, &BarWord::window);
    SeenPart part{.about = known == std::end(kBars) ? "more" : std::string(known->word)};
    part.things = std::move(draft.things);
    // The second bar called "more" adds its things to the part of the first. A bar with nothing to
    // touch starts no part, so no empty one shows up.
    const auto beside = std::ranges::find(seen.parts, part.about, &SeenPart::about);
    if (beside != seen.parts.end())
        std::ranges::move(part.things, std::back_inserter(beside->things));
    else if (!part.things.empty())
        seen.parts.push_back(std::move(part));
}
// Call this once all bars were added. A word that isn't in kBars would get the position behind the
// table and sort last, and parts with equal positions keep their order.
void SortMainBars(Seen& seen) {  // the bars may have opened in any order
    std::ranges::stable_sort(seen.parts, {}, [](const SeenPart& bar) {
        return std::ranges::find(kBars, bar.about, &BarWord::word) - std::begin(kBars);
    });
}

static void TellPower(const GUI_MainTopMenuBar& bar, PartDraft& part) {
    NameCounters(bar, true, part);
    // This assigns where AddMainBar or-s, so for this bar only the rolling number decides,
    // whatever reading the bar had noted before.
    part.isTyping = bar.m_panelBattlePowerRolling->object().active();  // it rolls to its new value
    // The button shows a new power only after an animation, which waits for windows that are still to open.
    Thing* const power = part.Of(*bar.m_btnBattlePower);
    const std::string shown = OneLine(bar.m_lblBattlePower->text);
    // An empty `shown` would be found at 0, and the power would then be put in front of the name.
    // So it counts as not found, like a missing button, and the name stays as it was read.
    const std::size_t at = power && !shown.empty() ? power->name.find(shown) : std::string::npos;
    if (at != std::string::npos)
        power->name.replace(at, shown.size(), Util::WholeAmount(CUserBattlePower::GetBattlePower()));
    // The bubble says that a hot time has begun for all players. The button below it says so, too, and stays to its
    // end. Only a touch closes the bubble.
    const Thing* const bubble = part.Of(*bar.m_btnHotTimeBubble);
    // The bubble points into the draft, so its name is copied before the draft hides it. Without
    // the event's button the bubble is hidden, but it makes no news.
    if (bubble && bar.m_BtnDropEvent->object().active()) part.news.push_back(bubble->name);
    part.Hide(*bar.m_btnHotTimeBubble);
}
// Whether a sign is switched on shows only by its sprite, so the state is added to the name of its
// button.
static void TellSigns(const GUI_FieldMapMenu& signs, PartDraft& part) {
    Thing *const allies = part.Of(*signs.m_btnGuildAlliance), *const towers = part.Of(*signs.m_btnGuildTower);
    if (allies) allies->name += Mark(signs.m_spriteAlliance->active() ? "on" : "off");
    if (towers) towers->name += Mark(signs.m_spriteGuildTower->active() ? "on" : "off");
}
static void TellMissions(const GUI_MainBottomMenuBar& bar, PartDraft& part) {
    for (const auto& notice : bar.MissionNotices) {
        Thing *const mission = part.Of(*notice.btn_Notice), *const all = part.Of(*notice.btn_Icon);
        if (mission && notice.mission) {
            mission->subject = notice.mission->MyObjID.ToString();
            if (notice.mission->State == EnumMissionState::MissionCompleted)  // the screen shows it by a glow
                mission->name += Mark("done: take its reward");
        }
        // The badge belongs to the button beside the notice, not to the mission. It is told even
        // where the notice has no mission, but not when it is inactive, as its text may then be
        // old.
        if (all && notice.lbl_Badge->active())
            all->name += " | " + Said("to take:") + " " + OneLine(notice.lbl_Badge->text);
    }
    for (Thing& thing : part.things) {  // a button that was just unlocked needs a second touch
        const auto* const status = thing.object->get<GUI_MainBottomMenuBar::StatusBlock>();
        if (!status || !status->GetItemData()->showUnLock) continue;
        // The old touch is copied into the new one. Reading thing.touch inside would make the
        // function call itself, and a reference to `thing` would dangle, as the things are moved
        // on later.
        thing.touch = [touch = thing.touch] {
            constexpr double kUnlocking = 0.35;  // seconds
            const bool isTouched = touch();
            // The second touch follows only if the first one worked, and its own result is
            // dropped. The inner function needs its own copy, since it runs after this one has
            // returned.
            if (isTouched) delayedCall(kUnlocking, [touch] { touch(); });
            return isTouched;
        };
    }
}
// A slot's index is compared with eCategory, so the slots have to stand in the order of that enum.
static void TellCounts(const GUI_MainRightMenuBar& menu, PartDraft& part) {  // the counts stand beside the buttons
    for (std::size_t i = 0; i < menu.m_shortCutSlots.size(); ++i) {
        const auto& slot = menu.m_shortCutSlots[i];
        Thing* const thing = part.Of(*slot.btnAction);
        const std::string count = TextOf(*slot.lblCount);
        if (!thing || count.empty()) continue;
        const bool isOfGuild = i == static_cast<std::size_t>(GUI_MainRightMenuBar::eCategory::Guild);
        const std::int64_t gifts =
            GuildManager::GetNewMarkCount_ConstructingUpgrading() + GuildManager::GetNewMarkCount_Research();
        // There are three cases: a label that just says "new" is taken as it is, the guild's count
        // is put into words together with the sum above, and a plain "3" becomes "new: 3".
        thing->name += " | " + (count == Said("new") ? count
                                : isOfGuild          ? NewsOfGuild(count, gifts)
                                                     : Said("new") + ": " + count);
    }
}
// A last row without things is taken for a heading only if the list goes on further down. At the
// end of the list such a row stays, because nothing will follow that could explain it.
static void HideLastHeading(const GUI_PresentConditionPopup&, PartDraft& part) {  // its rows are still out of view
    const bool goesOn = std::ranges::count(part.things, Extra::DownTheList, &Thing::extra) > 0;
    if (goesOn && !part.rows.empty() && part.rows.back().things.empty()) part.rows.pop_back();
}

// Rows

static std::string_view KindOf(const GUI_MainBottomMenuBar::StatusBlock& status) {
    // In all these overloads, an empty result means that the block needs no special name. The
    // words are plain English literals: callers pass them through Said, and the views stay valid.
    const StatusButton& button = *status.GetItemData();
    // The effect comes first: a block with such an effect is told as marches whatever its sprite
    // is. The ending "_R" adds the warning about an enemy.
    if (button.effectKey.starts_with("FX_UI_STATE_"))
        return button.effectKey.ends_with("_R") ? "All marches | an enemy comes" : "All marches";
    return button.spriteKey == "BOTTOM_MENU_PROTECT_BLOCK" ? "No shield for now" : "";
}
static std::string_view KindOf(const ShortcutBlock& shortcut) {
    using enum eDynamicSlotCategory;
    constexpr std::pair<eDynamicSlotCategory, std::string_view> kShortcuts[] = {
        {Advertise, "Gifts for watching"}, {OneDallarShop, "Small offers"}, {Weekly, "Offers of the week"},
        {NewPlayerEvent, "First days"},    {ExploreBattle, "Expeditions"},  {NewbiePass, "Newcomer's pass"},
        {FlashSale, "Short offers"},       {LimitedShop, "Rare offers"},    {Cut, "More shortcuts"},
        {CityOccupation, "City"},          {InvaderDefense, "Invaders"},    {InvaderRaid, "Raid"},
        {ServerInvasion, "Invasion"},      {WorldCity, "World city"}};
    const auto kind = shortcut.GetItemData()->kind;
    // The table has only the name for the folded state, so the unfolded one has to be caught
    // before the lookup. A kind that isn't in the table gets an empty name.
    if (kind == Cut && !shortcut.GetItemData()->isFolded) return "Fewer shortcuts";
    const auto* const known = std::ranges::find(kShortcuts, kind, [](const auto& each) { return each.first; });
    return known == std::end(kShortcuts) ? "" : known->second;
}
// The player's march counts as the attacker, so it has lost when the defenders win. A march that
// is no longer in the container counts as not lost.
static bool HasLost(const GUI_MainSquadStatusMenuBar::Slot& slot) {
    const auto march = Field::FieldTaskContainer().GetData(slot.march);
    return march && march->WinSide == TeamSide::TEAM_SIDE_DEFENDER;
}
static std::string_view KindOf(const GUI_MainSquadStatusMenuBar::Block& squad) {
    const bool isOutpost = squad.GetItemData()->mode == GUI_MainSquadStatusMenuBar::UIState::Outpost;
    switch (squad.GetItemData()->state) {
        case GUI_MainSquadStatusMenuBar::SlotState::EMPTY:
            return isOutpost ? "Room for an outpost on free ground" : "A free squad";
        case GUI_MainSquadStatusMenuBar::SlotState::LOCK:
        case GUI_MainSquadStatusMenuBar::SlotState::OPENABLE:
            return isOutpost ? "One more outpost" : "One more squad";
        default:
            // The result is told only while its animation is active. The colon leads over to the
            // row's own texts.
            return squad.aniSquadBattleResult->active() && HasLost(*squad.GetItemData()) ? "Beaten:" : "";
    }
}
static std::string_view KindOf(const GUI_MainTimedTaskMenuBar::Block& work) {
    using enum GUI_MainTimedTaskMenuBar::Slot::Kind;
    switch (work.GetItemData()->kind) {
        case Locked:
            return "A place for another builder";
        case Board:
            return "What goes on";
        case BoardLocked:
            // While a locked board opens by itself, NameWork also marks the part as still
            // changing, so this text is not the last word.
            return work.GetItemData()->unlocks ? "What goes on | it opens ..." : "What goes on | touch it to open it";
        default:
            return "";
    }
}
static std::string_view KindOf(const EmoticonPanel::PackBlock&) {
    return "A pack:";
}
static std::string_view KindOf(const GUI_ChatMamberPopup::Block& member) {
    return member.GetItemData()->userID == 0 ? "Invite a player" : "";
}
// A new block class needs an overload above and an entry in this list. With the entry alone, the
// call inside would pick this very function for the base class and never end. Classes that aren't
// listed give an empty name.
std::string_view KindOf(const UISheetBlockBase& block) {
    const auto kind =
        ByClass<const ShortcutBlock, const GUI_MainBottomMenuBar::StatusBlock, const GUI_MainSquadStatusMenuBar::Block,
                const GUI_MainTimedTaskMenuBar::Block, const EmoticonPanel::PackBlock,
                const GUI_ChatMamberPopup::Block>(block, [](const auto& it) { return KindOf(it); });
    return kind.value_or("");
}

static void TellShortcut(const ShortcutBlock& shortcut, RowDraft& row) {
    using enum eDynamicSlotCategory;
    const auto kind = shortcut.GetItemData()->kind;
    const std::string name = Said(KindOf(shortcut));
    // Without this check, a row that already begins with the name would say it twice.
    const bool isTold = !row.texts.empty() && row.texts.front().words.starts_with(name);
    // The other shortcuts have texts that say the same, or more.
    if (!isTold && (kind == InvaderRaid || kind == InvaderDefense || kind == Cut)) row.TellFirst(name);
}
// A bare "3" on the label doesn't say what it counts, so for this one sprite it becomes "Tickets:
// 3". Other blocks keep their label as it is.
static void TellStatus(const GUI_MainBottomMenuBar::StatusBlock& status, RowDraft& row) {
    if (status.GetItemData()->spriteKey != "BOTTOM_MENU_GLOBAL_PVP") return;
    std::string* const tickets = row.Of(*status.m_lblNoticeCnt);  // for the arena, this label counts tickets
    if (tickets) *tickets = Said("Tickets:") + " " + TextOf(*status.m_lblNoticeCnt);
}
static void HideGone(const GUI_MainSquadStatusMenuBar::Block& squad, RowDraft& row) {
    if (squad.GetItemData()->state != GUI_MainSquadStatusMenuBar::SlotState::GONE) return;
    // Emptying the row takes away its texts and things at once. It also resets the flags, so
    // onlyTells has to be set afterwards.
    row = {};
    row.onlyTells = true;
}
// Research is named by its row in the lab table. Other work, and research whose row isn't found,
// goes by the object that it is done on.
static std::string NameOfWork(const UserTimedTaskObj& task) {
    const auto* const research =
        task.AccelerationOfLearn() ? COMMON_LAB_INFO::Instance().GetDEFAULT(task.WorkingKind) : nullptr;
    return OneLine(research ? Util::Text(research->Name) : NameOfContent(task.TargetObjID));
}
// The picture is the same for all research or all construction, so the name of the work takes its place.
static void NameWork(const GUI_MainTimedTaskMenuBar::Block& work, RowDraft& row, PartDraft& part) {
    using enum GUI_MainTimedTaskMenuBar::Slot::Kind;
    const auto& slot = *work.GetItemData();
    // Or-ed, since the part covers several blocks and one that is done must not clear what another
    // has noted.
    part.isTyping |= slot.kind == BoardLocked && slot.unlocks;
    // Only a slot of the kind Task has an id to look up. If the task is already gone, the row
    // stays as it was read.
    const auto task = slot.kind == Task ? User::UserTimedTaskManager().GetData(slot.id) : nullptr;
    if (!task) return;
    const std::string picture = Said(PlainWords(work.spr_Icon->spriteName)), name = NameOfWork(*task);
    // Only the words of the picture are replaced, so the rest of the text stays: "Research 10:00"
    // becomes the name of the work and "10:00". If the text doesn't begin with them, the name is
    // put in front.
    const bool hasPicture = !row.texts.empty() && row.texts.front().words.starts_with(picture);
    if (hasPicture)
        row.texts.front().words.replace(0, picture.size(), name);
    else
        row.BeginWith(name + " ");
}

// The functions are static, so an entry here is their only way out of this file. `extern` is
// needed because a const at namespace scope is otherwise visible only where it is defined. The
// vectors are filled at start-up, so the start-up code of other files must not rely on them.
extern const std::vector<WindowTeller> kMainWindows = {
    Reads<GUI_MainTopMenuBar>(&TellPower), Reads<GUI_FieldMapMenu>(&TellSigns),
    Reads<GUI_MainBottomMenuBar>(&TellMissions), Reads<GUI_MainRightMenuBar>(&TellCounts),
    Reads<GUI_PresentConditionPopup>(&HideLastHeading)};
// Most of these functions change only their row. NameWork also gets the part around it, since a
// board that is opening concerns the whole window.
extern const std::vector<RowTeller> kMainRows = {
    Reads<ShortcutBlock>(&TellShortcut), Reads<GUI_MainBottomMenuBar::StatusBlock>(&TellStatus),
    Reads<GUI_MainSquadStatusMenuBar::Block>(&HideGone), Reads<GUI_MainTimedTaskMenuBar::Block>(&NameWork)};

}  // namespace game
