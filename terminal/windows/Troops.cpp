/*
 * Adds to squad, march and training windows what they show by pictures or leave out, such as the
 * outlook of a fight, the room for plunder, and what units cost and how much leadership they take.
 * The two lists at the end tie the functions to window and row classes, and TellMore calls them
 * from there with a draft that is already filled. They rename, hide or extend its entries and add
 * sentences. TellDeparture and TellFactory split their window into steps that share one draft, and
 * TellPower computes the squads and their help once for both the total and the forecast.
 */
#include <algorithm>
#include <functional>

#include "app/StageField.h"
#include "app/StageManager.h"
#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/Windows.h"
#include "core/content/BuffValue.h"
#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/field/FODMonster.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/CUserBattlePower.h"
#include "model/troops/HelpInFight.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "requests/Field.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "terminal/world/World.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/guild/InvaderRewards.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/player/GUI_CommanderAbilityPopup.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/DepartureMode.h"
#include "ui/troops/Enhancement.h"
#include "ui/troops/GUI_DefenceBasePopup.h"
#include "ui/troops/GUI_OfficerSelectionPopup.h"
#include "ui/troops/GUI_RallyWaitTimePopup.h"
#include "ui/troops/GUI_SquadDepartureWindow.h"
#include "ui/troops/GUI_UnitMixPopup.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "ui/troops/GUI_UnitReinforcePopup.h"
#include "ui/troops/GUI_UnitReinforceResultPopup.h"
#include "ui/troops/GUI_UnitSelectionPopup.h"
#include "ui/troops/SocketSlot.h"
#include "ui/troops/SquadEditor.h"
#include "ui/troops/SquadRow.h"
#include "ui/troops/UnitsAtHome.h"

namespace game {

// The client disables the save button without saying why.
static void TellWhenSaved(PartDraft& part) {
    // Searches the grey list alone, so a save button that isn't in it keeps its name.
    const auto save = std::ranges::find(part.grey, "m_btnExecAdjust", &Thing::ownName);
    if (save != part.grey.end())
        save->name = Said("Save (only what you change yourself, while the hero is well and at home)");
}
// Gives the function the shape that Reads expects. TellDeparture calls the shorter one directly.
static void TellWhenSaved(const GUI_HeroCampWindow2&, PartDraft& part) {
    TellWhenSaved(part);
}

// Before a march

static bool HasMoreHeroesElsewhere(const ObjID& start) {
    // The start may be among the isles too, but its own count is never greater than itself. With 3
    // heroes here, another isle with 3 doesn't count and one with 4 does.
    const int heroes = GUI_BattleInfoPopup3::CountHeroes(start);
    return std::ranges::any_of(Field::FieldObjectContainer().MyIsles(), [&](const auto& isle) {
        return GUI_BattleInfoPopup3::CountHeroes(isle->MyObjID) > heroes;
    });
}
// The squads serve to compute battle power, the units to find what helps them in a fight. The
// units of the squads are joined in one list, without a note of who leads them.
struct DepartingSquads {
    std::vector<ObjID> squads, units;
};
static DepartingSquads SquadsIn(const GUI_SquadDepartureWindow& window) {
    DepartingSquads all;
    for (const auto* const place : window.object().getAll<GUI_SquadDepartureWindow::DeckBlock>()) {
        // A block that isn't linked has to be skipped before its data is read. Places without a
        // hero add nothing to the march.
        if (!place->LinkedWithItem() || !place->GetItemData()->hero) continue;
        const auto& led = place->GetItemData()->units.units;
        all.squads.push_back(place->GetItemData()->squad);
        all.units.insert(all.units.end(), led.begin(), led.end());
    }
    return all;
}
// The client's forecast against monsters leaves out what helps the player's troops, and what he knows of a monster's
// weak spots. Here, both count.
static void TellForecast(const FieldDeparture& march, const DepartingSquads& own, double help,
                         const GUI_SquadDepartureWindow& window, PartDraft& part) {
    const ObjID& target = march.targetID;
    const auto* const monster = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(target.KIND()));
    // Leaving here, before anything is hidden, keeps the client's own forecast for other targets
    // and for monsters that the table lacks.
    if (target.Category() != EnumCategory::Monster || !monster) return;
    using namespace BuffContents;
    const BuffValue left = GetBuffValue({target.ContentID(), EffectID(EnumBuffCategory::MaxLife)});
    const auto inner = static_cast<double>(CUserBattlePower::CalcSquads_InnerBattlePower(own.squads));
    // Help raises the strength, and so does dividing by a life factor below 1: with an inner power
    // of 1000, help of 1.5 and a factor of 0.75, the result is 2000. The cast drops the fraction.
    const auto inFight = static_cast<std::int64_t>(inner * help / left.Buff(1));
    const auto prediction = Predict(inFight, monster->BattleMapKind);
    // Hidden before the test for an empty prediction, so the client's forecast, which counts less,
    // doesn't stay when there is none to replace it.
    part.Hide(*window.lbl_Predict);
    if (prediction.empty()) return;
    // Leaders and members of a rally both count as joint, since the sum holds the player's own
    // squads and nobody else's.
    const bool isJoint = march.rally != EnumFieldTaskRally::Single;
    part.Tell(OneLine(Util::Text(prediction)) + (isJoint ? Mark("without those who come along") : ""));
    // Tests the key and not the translated text, so it works in any language. Other outcomes need
    // neither a percentage nor a warning.
    if (prediction.find("_UNDER") == prediction.npos) return;
    const auto theirs = COMMON_BATTLE_MAP_INFO::Instance().GetTABLE(monster->BattleMapKind)->PredictionPoint;
    // Multiplies before it divides, because in whole numbers a share below 1 would be cut to 0.
    // 4500 against 6000 gives 75.
    part.Tell(*Format(Said("You have {0}% of the strength that a win takes"), inFight * 100 / theirs));
    std::string warning = Said(isJoint ? "Without those who come along you lose this fight." : "You lose this fight.");
    if (HasMoreHeroesElsewhere(march.startID)) warning += " " + Said("More heroes wait at another start.");
    // The warning belongs to the button that sends the squads, and there may be none at the
    // moment.
    if (window.button.Current()) Warn(part, *window.button.Current(), warning);
}
static void TellPower(const GUI_SquadDepartureWindow& window, PartDraft& part) {
    const auto* const march = std::get_if<FieldDeparture>(&window.Departure());
    // Departures to the laboratory leave before anything is changed, so their total stays as the
    // window shows it.
    if (std::holds_alternative<ForgottenLabDeparture>(window.Departure())) return;
    const DepartingSquads own = SquadsIn(window);
    const double help = HelpInFight(own.units);
    // This is the power at departure, for the label. TellForecast starts from the inner battle
    // power instead, so the two numbers needn't agree even before the monster's life is counted.
    const auto power = static_cast<double>(CUserBattlePower::CalcSquadsDepartureBattlePower(own.squads));
    if (std::string* const told = part.Of(*window.lblAttackerTotalPower))
        *told =
            Said("Battle power of these squads:") + " " + Util::WholeAmount(static_cast<std::int64_t>(power * help));
    // Other kinds of departure get the new total and nothing more, as the advice below needs the
    // target and the kind of march.
    if (!march) return;
    const bool isMove = march->kind == EnumFieldTaskKind::Move;
    const EnumCategory target = march->targetID.Category();
    // Without a squad chosen there is nothing that could win, so the sentence waits for the first
    // one.
    if ((target == EnumCategory::IsleUser || target == EnumCategory::IsleOutpost) && isMove && !own.squads.empty())
        part.Tell(Said("You win unless scouts find more battle power there."));
    // Narrower than the sentence before: outposts and joint attacks are left out.
    if (target == EnumCategory::IsleUser && isMove && march->rally == EnumFieldTaskRally::Single)
        part.Tell(Said("They may fire a missile at you, which costs some soldiers."));
    if (march->rally == EnumFieldTaskRally::RallyMember)  // they go into a city of his guild
        part.Tell(Said("While they stand guard there, you can't lead a joint attack."));
    TellForecast(*march, own, help, window, part);
}

// Only a picture behind the number shows which resource the march costs. Its name has to go in front.
static void TellPurse(PartDraft& part) {
    const auto isPurse = [](const Draft::Text& text) {
        // The check for an empty list has to come first, since front() needs an element.
        return !text.from.empty() && text.from.front()->name == "lbl_ResourceCounter";
    };
    const auto purse = std::ranges::find_if(part.texts, isPurse);
    // The name of the resource is expected in the very next text. If the purse is missing or comes
    // last, the draft stays as it is.
    if (purse == part.texts.end() || purse + 1 == part.texts.end()) return;
    // In "8000/20000", the second number is the room for the resource. The player may have more, and needs less.
    const std::string have = Said("You have:") + " ";
    // The text has to begin with the same words as `have`. In "You have: 8000/20000" these take 10
    // characters and the slash is at 14, so 4 characters are cut out: "8000". Without a slash the
    // count is huge, and substr takes all the rest.
    const std::string amount = purse->words.substr(have.size(), purse->words.find('/') - have.size());
    // With "Food" as the next text this gives "You have: Food 8000".
    purse->words = have + purse[1].words + " " + amount;
    // The name now stands in the purse's text, so its own entry would repeat it. It can go only
    // after it has been copied.
    part.texts.erase(purse + 1);
}
// In a fight, the room for what squads gather is room for plunder. On peaceful marches it doesn't matter.
static void TellRoom(const GUI_SquadDepartureWindow& window, PartDraft& part) {
    // The departure holds one kind at a time, so at most one of these two pointers is set. The
    // target can come from either, but only a march can be peaceful.
    const auto* const march = std::get_if<FieldDeparture>(&window.Departure());
    const auto* const rally = std::get_if<RallyDeparture>(&window.Departure());
    const bool isPeaceful =
        march && (march->kind == EnumFieldTaskKind::SquadReturn || march->kind == EnumFieldTaskKind::SquadSupport);
    if (isPeaceful || OneLine(window.lblAttackerTotalLaborPower->text) == "0")
        part.Hide(*window.lblAttackerTotalLaborPower);
    const EnumCategory target = (march ? march->targetID : rally ? rally->targetID : ObjID()).Category();
    const bool isMonster = target == EnumCategory::Monster;  // its reward doesn't depend on the room
    std::string* const room = part.Of(*window.lblAttackerTotalLaborPower);
    // Other targets keep the window's wording. The amount is read from the label again, not from
    // the draft, so the new words don't pile up on older ones.
    if (room && (isMonster || target == EnumCategory::IsleUser))
        *room = Said(isMonster ? "Room for plunder, besides the reward for a win:" : "Room for plunder:") + " " +
                TextOf(*window.lblAttackerTotalLaborPower);
}
// Only a sentence in the help about cities tells how strong their defenders are.
static std::string StrengthOfCities() {
    const std::string help = OneLine(Util::Text("HELP_CITY_INFO_TEXT"));
    // Finds the sentence around the first number. In "Guild holds it. It has 5000 men. Go." the
    // number is at 23 and the full stop before it at 14, so the sentence begins at 16.
    const std::size_t number = help.find_first_of("0123456789"), before = help.rfind(". ", number);
    // If no sentence ends before the number, the text is taken from its start.
    const std::size_t begin = before == help.npos ? 0 : before + 2;
    // In the same example the next full stop is at 31, so 15 characters are cut out: "It has 5000
    // men", without the full stop. If none follows, the rest of the text is taken. Without a
    // number the result is empty.
    return number == help.npos ? "" : help.substr(begin, help.find(". ", number) - begin);
}
static void TellOrder(const GUI_SquadDepartureWindow& window, PartDraft& part) {
    const auto* const march = std::get_if<FieldDeparture>(&window.Departure());
    // May be null, when the window has no current button or the draft doesn't hold it. The
    // sentences below are told all the same.
    Thing* const go = window.button.Current() ? part.Of(*window.button.Current()) : nullptr;
    const std::string calls = OneLine(Util::Text("COMMON_HERO_STATE_RALLY_WAITING"));
    const std::string attack = OneLine(Util::Text("COMMON_UI_FIELD_RESOURCE_BUTTON_ATTACK"));
    if (!march) return;
    // Needs the whole name to match, so a button with further words keeps them.
    if (go && march->rally == EnumFieldTaskRally::RallyMember && go->name == calls)
        go->name = Said("Send them there");  // others have called, or the guild holds the city
    // A joint attack on a city gets the button name that means calling others. Only the leading
    // word is replaced, so whatever follows it on the button stays.
    if (march->kind == EnumFieldTaskKind::City && march->rally == EnumFieldTaskRally::RallyLeader) {
        // In joint attacks on players, the button has this name.
        if (go && go->name.starts_with(attack)) go->name.replace(0, attack.size(), calls);
        part.Tell(StrengthOfCities());
    }
    // Explains an empty choice: a return needs squads of the player at the place where the march
    // starts.
    if (march->kind == EnumFieldTaskKind::SquadReturn && !User::SquadContainer().IsExistSquadInHostID(march->startID))
        part.Tell(Said("None of your squads is at this outpost."));
}
// The advice about the order is told before the advice about power and the forecast, as these
// calls follow one another. The save button comes after them, and the way back last.
static void TellDeparture(const GUI_SquadDepartureWindow& window, PartDraft& part) {
    TellPurse(part);
    TellRoom(window, part);
    TellOrder(window, part);
    TellPower(window, part);
    TellWhenSaved(part);
    const auto back = std::ranges::find(part.things, "m_btnMenuBarGoBack", &Thing::ownName);
    const bool isFromMap =
        StageManager::IsCurrentStage(StageType::StageField) && !HistoryManager::Instance().HasHistory();
    if (isFromMap && back != part.things.end()) back->name = Said("Back to the map");  // no earlier window reopens
}
static void TellRaidsEnd(const GUI_RallyWaitTimePopup&, PartDraft& part) {
    // The target isn't read from the popup but from the departure window. If that isn't there, or
    // holds another kind of departure, march is null and nothing is told.
    const auto* const window = GUIScene::Instance()->GetDisplay<GUI_SquadDepartureWindow>();
    const auto* const march = window ? std::get_if<FieldDeparture>(&window->Departure()) : nullptr;
    const auto target = march ? Field::FieldObjectContainer().GetData<FODMonster>(march->targetID) : nullptr;
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    // The target has to be a raid monster of the player's own guild and the raid still running.
    // Otherwise the end of the raid says nothing about this wait.
    if (target && target->isMyGuildRaidMonster() && raid && raid->CalcState() == GuildInvaderState::Processing)
        part.Tell(
            *Format(Said("The raid ends in {0}, and its monsters go with it: you start as soon as a friend is there."),
                    TimeUntil(raid->EndTime)));
}
static void TellLent(const GUI_OfficerSelectionPopup&, PartDraft& part) {
    // The popup's own data isn't asked where it was opened, so the arena is recognised by its
    // windows being open. Without rows there are no heroes to speak of.
    if (!part.rows.empty() &&
        (Windows::IsOpen("GUI_GlobalPvpBattleWindow") || Windows::IsOpen("GUI_GlobalPvpBattleReadyWindow")))
        part.Tell(Said("The arena lends your heroes full squads of the best that you can build."));
}

// Training

// The factory shows damage per second, but these windows show it per hit.
static void TellEachHit(const BoundGroups<EnhancementLine>& lines, PartDraft& part) {
    for (const auto& line : lines) {
        for (const char* const damage :
             {"BATTLE_STAT_INFORMATION_035", "BATTLE_STAT_INFORMATION_036", "BATTLE_STAT_INFORMATION_037"}) {
            // The label is compared, not the draft, so words that were added to the draft don't
            // disturb the match. Lines that the draft lacks are passed over.
            std::string* const name = part.Of(*line.lbl_buffName);
            if (name && OneLine(line.lbl_buffName->text) == Util::Text(damage)) *name += " " + Said("(of each hit)");
        }
    }
}
static void TellStep(const GUI_UnitReinforcePopup& step, PartDraft& part) {
    TellEachHit(step.list_unitBuffInfo, part);
}
static void TellAttempt(const GUI_UnitReinforceResultPopup& attempt, PartDraft& part) {
    // Marks the part as still changing while the result plays. The rest is told at once, whether
    // it plays or not.
    part.isTyping = attempt.IsPlaying();
    TellEachHit(attempt.list_unitBuffInfo, part);
    if (!attempt.HasFailed()) return;  // only pictures show that it has failed
    // The list holds the addresses of the window's label references, hence the two stars. The
    // three levels would read like a success, so they go when the attempt has failed.
    for (const auto* const grade :
         {&attempt.lbl_currentEnhanceLevel, &attempt.lbl_nextEnhanceLevel, &attempt.lbl_maxEnhanceLevel})
        part.Hide(**grade);
    // Goes in front, so the outcome is heard before the values.
    part.TellFirst(Said("It has failed, and nothing is better than before."));
}

// A socket that improvements have just opened looks locked for a moment.
static bool UnlocksSocket(const GUI_UnitProductWindow& factory) {
    // One such socket is enough to mark the whole window as still changing.
    for (const SocketSlot& socket : factory.lst_Socket) {
        if (socket.IsUnlocking()) return true;
    }
    return false;
}
// Otherwise only full squads show how much leadership each unit takes.
static void TellLeadership(const GUI_UnitProductWindow& factory, PartDraft& part) {
    for (const auto* const row : factory.object().getAll<GUI_UnitProductWindow::UnitBlock>()) {
        // The test for a linked item comes first, since the item's data is read right after it.
        // Units that aren't selected are left out, so the number clearly belongs to the chosen
        // one.
        if (!row->LinkedWithItem() || !row->IsSelected()) continue;
        const std::int64_t each = Util::GetCommandCostPerUnit(row->GetItemData()->unit.ContentID());
        part.Tell(*Format(Said("Leadership for each: {0}"), each));
    }
}
// At first, the window chooses as many as the player can pay for, which may take all that he has. If units are ready,
// the button only brings them, and the player can't choose how many.
static void TellPrice(const GUI_UnitProductWindow& factory, PartDraft& part) {
    Thing* const order = part.Of(*factory.btnProduct);
    // A disabled minus button is the sign that units are ready. The name then says nothing of a
    // price, and order->price isn't set here.
    if (order && !factory.btnMinus->isEnabled()) return void(order->name = Said("Take those who are ready"));
    std::string price;
    std::int64_t all = 0;
    for (const Need* const need : factory.needs.sheet->GetAllItemDatas<Need>()) {
        // The sheet also lists needs that aren't paid, and these would make the price wrong.
        if (!need->isCost) continue;
        Append(price, OneLine(Util::GetNameFrom(need->id)) + " " + Util::WholeAmount(need->needed), ", ");
        // Adds up amounts of different resources: 500 of one and 200 of another give 700. The
        // words above keep them apart.
        all += need->needed;
    }
    // If nothing has to be paid, the button keeps its name.
    if (!order || price.empty()) return;
    order->price = all;
    const std::string words = " " + *Format(Said("{0} of them, and pay: {1}"), factory.count.Count(), price);
    // Puts the words before a bracket, as in "Train (00:05)", which becomes "Train 50 of them, and
    // pay: Food 500 (00:05)". Without a bracket, find returns npos, the size is smaller, and the
    // words go to the end.
    order->name.insert(std::min(order->name.find(" ("), order->name.size()), words);
}
static void TellFactory(const GUI_UnitProductWindow& factory, PartDraft& part) {
    TellLeadership(factory, part);
    TellPrice(factory, part);
    // AddSlider has to change the count, but `factory` is const, so the window is fetched once
    // more from the scene. This comes after TellPrice, whose pointer to the order button might not
    // outlive the insertion.
    AddSlider(factory, GUIScene::Instance()->GetDisplay<GUI_UnitProductWindow>()->count, part);
    part.isTyping = UnlocksSocket(factory);
}
// Tells why units can't be trained further.
static void TellLock(const GUI_UnitMixPopup& training, PartDraft& part) {
    part.isTyping = training.IsClosing();
    const ObjID next = training.After();
    const UnitStock stock = StockOf(next);
    // One reason is told at a time, and the lock comes first: while the next unit isn't open,
    // soldiers at home wouldn't help. The second reason shows only as "--" in place of a count.
    if (!stock.isOpen)
        part.Tell(Util::TextFormat(HousingKey(next.Category(), "06"), stock.openLevel));
    else if (training.lblSliderCount->text == "--")
        part.Tell(Said("Only those at home can go on, and all of them are in squads."));
}

// Rows

static void TellLeadership(std::uint64_t unit, RowDraft& row) {  // otherwise only full squads show it
    row.Tell(*Format(Said("Leadership for each: {0}"), Util::GetCommandCostPerUnit(unit)));
}
static void NameUnits(const SquadEditor::Block& units, RowDraft& row) {
    // Unit 0 means that no troops are chosen yet. The rest of the function turns such a block into
    // a single choice.
    if (units.GetItemData()->Unit() != 0) {
        row.Tell(*Format(Said("at most {0}"), units.GetItemData()->most));
        return TellLeadership(units.GetItemData()->Unit(), row);
    }
    // Compares objects and not names, so a renamed button is still found. The remove button is the
    // one that stays and becomes "Choose troops".
    const auto isChoice = [&](const Thing& thing) { return thing.object == &units.btnUnitRemove->object(); };
    std::erase_if(row.things, std::not_fn(isChoice));  // without troops, there is nothing to count
    for (Thing& choice : row.things) choice.name = Said("Choose troops");
}
static void TellUnits(const GUI_UnitSelectionPopup::Block& units, RowDraft& row) {
    const auto& candidate = units.GetItemData()->candidate;
    // A dimmed unit can't be chosen, so its row is told without offering a touch.
    row.onlyTells = units.GetItemData()->dimmed;
    TellLeadership(candidate.unit, row);
    // Being taken wins over having none left, so a unit in the squad isn't called missing when the
    // squad has used up the last of them.
    if (candidate.isTaken)
        row.Tell(Said("in the squad already"));
    else if (candidate.left < 1)
        row.Tell(Said("none is free"));
}
// In the forgotten laboratory and in the arena, heroes lead as many as they can. So this only tells who has none.
static void HideLeadership(const SquadUnitsView& troops, bool isAlone, RowDraft& row) {
    // The lookup may give null, and then there is nothing to rename. With troops, the number is
    // hidden instead, so one of the two lines acts in each case.
    std::string* const used = row.Of(*troops.m_lblCC);
    if (used && isAlone) *used = Said("has no troops");
    if (!isAlone) row.Hide(*troops.m_lblCC);
}
static void TellPlace(const GUI_SquadDepartureWindow::DeckBlock& block, RowDraft& row) {
    const auto& place = *block.GetItemData();
    // A locked place that still has a hero keeps its names, as it is more than an empty slot.
    if (place.isLocked && !place.hero) {
        for (Thing& thing : row.things) thing.name = Said("A locked place");
    }
    // Here canEdit tells whether the leadership matters: where the player can't change the troops,
    // the number goes, or gives way to the words for a hero without any.
    if (place.hero && !place.canEdit) HideLeadership(block.units, place.units.units.empty(), row);
}
static void TellSquad(const SquadBlock& squad, RowDraft& row) {
    // Leadership in use without a single unit is what marks such a squad. One with no units and
    // nothing used keeps its number.
    if (squad.GetItemData()->units.units.empty() && squad.GetItemData()->units.used > 0)
        HideLeadership(squad.units, true, row);
}
static void TellDefender(const GUI_DefenceBasePopup::Block& defender, RowDraft& row) {
    // Empty rows are called free places in the sheet named sheetDeck alone. In other sheets they
    // stay as they are.
    if (defender.GetItemData()->hero)
        row.PutFirst(*defender.lblName);
    else if (defender.Sheet()->object().name == "sheetDeck")
        row.TellOnly(Said("A free place"));
}

// Naming the class in Reads also settles which TellWhenSaved is meant, as the name has two
// overloads. A window that belongs to several listed classes gets the function of each, in the
// order of the list.
extern const std::vector<WindowTeller> kTroopsWindows = {
    Reads<GUI_SquadDepartureWindow>(&TellDeparture), Reads<GUI_HeroCampWindow2>(&TellWhenSaved),
    Reads<GUI_RallyWaitTimePopup>(&TellRaidsEnd),    Reads<GUI_OfficerSelectionPopup>(&TellLent),
    Reads<GUI_UnitProductWindow>(&TellFactory),      Reads<GUI_UnitMixPopup>(&TellLock),
    Reads<GUI_UnitReinforcePopup>(&TellStep),        Reads<GUI_UnitReinforceResultPopup>(&TellAttempt)};
// These functions take just the block and its row, so Reads picks its form with two parameters and
// drops the window's part.
extern const std::vector<RowTeller> kTroopsRows = {
    Reads<SquadEditor::Block>(&NameUnits), Reads<GUI_UnitSelectionPopup::Block>(&TellUnits),
    Reads<GUI_SquadDepartureWindow::DeckBlock>(&TellPlace), Reads<SquadBlock>(&TellSquad),
    Reads<GUI_DefenceBasePopup::Block>(&TellDefender)};

}  // namespace game
