/*
 * Rewords the drafts of windows and rows around fights: the forecast before a fight, the buttons
 * and skills during it, and results and reports after it. The functions read the window and change
 * its draft, and some also ask the battle managers, the deck or the tables for what a picture or
 * gauge would show. The results share TellStars, which turns the stars in view into one sentence.
 * The two tables at the end tie the functions to windows and rows, while PartsOf can be called
 * directly to split a row of a report.
 */
#include <algorithm>
#include <cmath>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "model/battles/PvpDeck.h"
#include "model/troops/HelpInFight.h"
#include "model/troops/SquadUnits.h"
#include "terminal/Draft.h"
#include "terminal/Reader.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "terminal/world/World.h"
#include "ui/battles/ClearGradeStars.h"
#include "ui/battles/GUI_BattleBottom.h"
#include "ui/battles/GUI_BattleResult.h"
#include "ui/battles/GUI_BattleSuppressionBottom.h"
#include "ui/battles/GUI_BattleSuppressionTop.h"
#include "ui/battles/GUI_GlobalPvpBattleLog.h"
#include "ui/battles/GUI_GlobalPvpBattleReadyWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleResult.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/battles/GUI_ReplayResult.h"
#include "ui/battles/GUI_SuppressionBattleResult.h"
#include "ui/battles/PvpDeckEditor.h"
#include "ui/battles/ReportRows.h"
#include "ui/battles/SkillButton.h"
#include "ui/guild/GUI_GuildFestivalWindow.h"
#include "ui/system/GUIDisplayBase.h"
#include "ui/system/GUIScene.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/ExploreStage.h"

namespace game {

// Results

static void TellStars(const ClearGradeStars& grade, PartDraft& part) {
    const auto stars = std::ranges::count_if(grade->go_Grades, [](const auto& star) { return star->active(); });
    // The root of the stars is in view only after a victory, so it decides between the two
    // sentences. Two active stars give "with 2 of 3 stars".
    part.TellFirst(grade->go_GradeRoot->active() ? *Format(Said("You have won, with {0} of 3 stars"), stars)
                                                 : Said("You have lost"));
    if (stars == std::ssize(grade->go_Grades)) part.Hide(*grade->btn_GradeRoot);  // with all stars there is no advice
}
static void TellResult(const GUI_SuppressionBattleResult& fight, PartDraft& part) {
    TellStars(fight.ClearGrade, part);
    // Without rewards, their heading would stand above nothing.
    if (fight.sheet_Reward->ItemCount() == 0) part.Hide(*fight.lbl_Reward);
    const auto* const stage = ExploreStage::StageRow();
    // Cuts the title up to and including its first space, so "1 Hideout" becomes "Hideout".
    // Without a space, npos + 1 wraps to 0 and nothing is cut.
    if (stage && stage->Type == EnumExploreBattleType::ExploreMonster)  // a hideout has no other stages
        part.title.erase(0, part.title.find(' ') + 1);
}
static void TellResult(const GUI_BattleResult& fight, PartDraft& part) {
    const bool hasWon = fight.goWin->active();
    part.title = Said(hasWon ? "You have won" : "You have lost");
    // After a defeat the window gives its advice without being asked, and with all stars there is none.
    const bool hasAdvice = hasWon && !fight.grade->lbl_ToolTip->text.empty() &&
                           std::ranges::any_of(fight.grade->go_Grades, [](auto& star) { return !star->active(); });
    // The button stays only after a victory that has advice to give and a star still to win.
    if (!hasAdvice) part.Hide(*fight.grade->btn_GradeRoot);
    if (hasWon && fight.go_ForgottenScore->lbl_ForgottenScoreValue->object().active())
        part.Tell(Said("The more health your soldiers keep, the higher the score."));
}
// The lines of the report come into view once the player touches "Show all".
static void TellResult(const GUI_GlobalPvpBattleResult& fight, PartDraft& part) {
    for (Thing& thing : part.things) {  // a tile that is only a picture has the frame of a chosen one
        // The mark stands at the end of the name, so cutting its length removes it. The flag is
        // cleared in the same step, so a name can't be cut twice.
        if (std::exchange(thing.isChosen, false)) thing.name.resize(thing.name.size() - Mark("chosen").size());
    }
    part.HideWithin(fight.DefenderPVPUser.object());  // what the opponent has won stands beside his points, too
    // While the button still has its first text, the report is folded. Rows with something to
    // touch stay even then.
    if (OneLine(fight.lbl_Detail->text) == OneLine(Util::Text("BATTLE_UI_COMBAT_RESULT_DETAIL")))
        std::erase_if(part.rows, [](const RowDraft& row) { return row.things.empty(); });
    // TellStars would take an inactive root for a defeat, so it is asked only when the root is
    // active.
    if (fight.ClearGrade->go_GradeRoot->active()) TellStars(fight.ClearGrade, part);
}
static void TellResult(const GUI_GlobalPvpBattleLog& past, PartDraft& part) {
    if (past.ClearGrade->go_GradeRoot->active()) TellStars(past.ClearGrade, part);
    // Here both players go, as this report is opened long after the choice of an opponent.
    part.HideWithin(past.AttackerPVPUser.object());
    part.HideWithin(past.DefenderPVPUser.object());
}

// Before the fight

// All lines of a deck fight together, so this compares their sums.
static void TellForecast(const GUI_GlobalPvpBattleReadyWindow& window, PartDraft& part) {
    const PvpDeck& deck = window.deck.Deck();
    std::vector<ObjID> units;
    std::int64_t power = 0, theirs = 0;
    for (int line = 0; line < PvpDeck::kParts; ++line) {
        power += deck.BattlePower(line);
        // The opponent's power is read from its label, where "12,345" becomes 12345. The label has
        // to show the whole amount for this. One without digits adds 0.
        std::string shown = window.lbl_opponentBattlePower[static_cast<std::size_t>(line)]->text;
        std::erase_if(shown, [](char sign) { return sign < '0' || sign > '9'; });
        theirs += ParseNumber<std::int64_t>(shown).value_or(0);
        for (int place = 0; place < PvpDeck::kPlaces; ++place) {
            const auto hero = deck.At(line, place);
            // An empty place leads no units. Those of all lines go into one list, so that the help
            // is worked out once for the whole deck.
            const auto led = hero ? UnitsOf(*hero, SquadPoints::GlobalPvp).units : std::vector<ObjID>();
            units.insert(units.end(), led.begin(), led.end());
        }
    }
    // An empty deck, or an opponent whose power isn't shown, allows no comparison.
    if (power == 0 || theirs == 0) return;
    // The help is a factor on the whole power: 10,000 with a factor of 1.25 makes 12,500. The cast
    // drops any fraction. An equal power counts as a victory.
    const auto inFight = static_cast<std::int64_t>(static_cast<double>(power) * HelpInFight(units));
    part.Tell(*Format(Said(inFight >= theirs ? "In the fight it is {0} against {1}: you win."
                                             : "In the fight it is {0} against {1}: you lose."),
                      Util::WholeAmount(inFight), Util::WholeAmount(theirs)));
    if (inFight < theirs) Warn(part, *window.btn_battle, Said("You lose this fight."));
}
// Puts each step of a challenge above its rewards.
static void TellSteps(const GUI_RankDetailWindow& ranking, PartDraft& part) {
    if (ranking.tabs.Selected() != GUI_RankDetailWindow::REWARD) return;
    // The first step stands for all of them: if it is out of view, no challenge is going on.
    if (!ranking.rewardSteps.objectAt(0).active())
        return part.Tell(Said("It brings nothing while no challenge goes on."));
    std::ptrdiff_t all = 0, first = 0;
    for (const auto& step : ranking.rewardSteps) all += step.m_sheetReward->ItemCount();
    // The headings are placed by counting rewards, which works only if the draft holds a row for
    // each of them. Otherwise they would land between the wrong rows.
    if (all != std::ssize(part.rows)) return;  // some are scrolled away
    for (const auto& step : ranking.rewardSteps) {
        part.Hide(*step.m_lblTitleStep);
        part.Hide(*step.m_lblTitleStepPoint);
        part.InsertRow(first,
                       OneLine(step.m_lblTitleStep->text) + " | " + OneLine(step.m_lblTitleStepPoint->text) + ":");
        // The 1 is for the heading just put in. With 3 rewards in the first step and 2 in the
        // second, the headings go to 0 and to 0 + 3 + 1 = 4.
        first += step.m_sheetReward->ItemCount() + 1;
    }
}

// In the fight

static void TellSettings(PartDraft& fight) {  // the buttons only light up when they are on
    for (Thing& thing : fight.things) {
        // The two windows for fights spell this name differently. The manager says whether
        // automatic skills are paused, so true means off.
        if (thing.ownName == "btnAutoSkill" || thing.ownName == "btn_autoSkill")
            thing.name += Mark(BattleSkillManager::IsPauseCombatAutoSkill() ? "off" : "on");
        if (thing.ownName == "btn_speed")
            thing.name += *Format(": {0}x", std::lround(LocalData::BattleTimeScale.Value()));
    }
}
// In the fight of an expedition, most buttons are in the upper bar.
static void AddUpperBar(const GUI_BattleSuppressionBottom&, PartDraft& fight) {
    // The bar is a window of its own, so it may be absent or closed, and then only the lower
    // buttons are told.
    const auto* const bar = GUIScene::Instance()->GetDisplay<GUI_BattleSuppressionTop>();
    if (bar && bar->IsOpened()) {
        for (Thing& thing : ReadWindow(*bar).things) fight.things.push_back(std::move(thing));
    }
    // This has to follow the loop, so that the buttons from the upper bar also tell their state.
    TellSettings(fight);
}
// On expeditions, all heroes but the leader pay for skills from shared points.
static std::string PriceOfSkill(const BattleUnitData& hero) {
    const std::int64_t points = hero.SkillInfo->NeedSkillPoint;
    // Outside of expeditions, or for a skill without a price, nothing is added to the name.
    if (!BattleManager::IsExploreBattle() || points < 1) return {};
    return " | " +
           (hero.IsLeaderSquad ? Said("costs the leader nothing") : *Format(Said("costs {0} skill points"), points));
}
// In the game, a gauge shows whether the skill can be used.
static std::string NameOfSkill(const SkillRow& row) {
    // A skill is ready only with a living hero, a full gauge (1 or more) and no seconds left to
    // wait. The marks below go from the strongest reason to the weakest: a fallen hero is out of
    // the fight even if skills are used by themselves.
    const bool isReady = row.isAlive && row.points >= 1 && row.seconds == 0;
    return *Format(Said("Use the skill of {0}: {1}"), OneLine(Util::GetNameFrom(row.hero->UnitID)),
                   OneLine(Util::Text(row.hero->Skill()->Name))) +
           PriceOfSkill(*row.hero) +
           Mark(!row.isAlive                                    ? "out of the fight"
                : !BattleSkillManager::IsPauseCombatAutoSkill() ? "used by itself"
                : isReady                                       ? "ready"
                                                                : "not ready yet");
}
static void NameSkill(const SkillButton& fighter, RowDraft& row) {
    // Whatever can be touched in this row uses the same skill, so it all gets the same name.
    for (Thing& thing : row.things) thing.name = NameOfSkill(*fighter.GetItemData());
}

// Reports

std::vector<const SceneObject*> PartsOf(const UISheetBlockBase& block) {
    // Splits a row with several squads into one object per squad, and gives back any other row as
    // a single object. The loop stops at the number of squads in the data, as the block may have
    // more places than it fills.
    const auto* const report = dynamic_cast<const ReportSquadsBlock*>(&block);
    std::vector<const SceneObject*> parts;
    for (std::size_t i = 0; report && i < report->GetItemData()->squads.size(); ++i)
        parts.push_back(&report->squads.objectAt(i));
    return report ? parts : std::vector{&std::as_const(block.object())};
}
// Only a player with rows below him can be unfolded.
static void TellPlayer(const ReportPlayerBlock& player, RowDraft& row) {
    const int next = player.Index() + 1;
    // The player is the last, or has nothing below him, if the list ends here or the next row is a
    // player, too. The end is tested first, so that no row beyond it is asked for.
    const bool isLast = next >= player.Sheet()->ItemCount() || player.Sheet()->GetItemData<ReportPlayer>(next);
    // A folded player can still be touched, as his rows may just be out of view.
    row.onlyTells = player.GetItemData()->isFolded == false && isLast;
    const auto* const window = player.object().getAbove<GUIDisplayBase>();
    if (row.onlyTells && window && window->classInfo().name.ends_with("BuffPopup"))
        row.Tell(Said("nothing helps here"));
}
// In the arena, the next place to open is the only locked one that tells what it takes.
static void TellPlace(const PvpPlaceBlock& block, RowDraft& row) {
    const PvpPlace& place = *block.GetItemData();
    row.onlyTells = place.isLocked;
    // Places count from 0, so the number of open places is also the index of the first locked one:
    // with 4 open, that is place 4. Slots in the table count from 1, so its row is slot 5.
    const bool isNext = place.isLocked && place.place == PvpDeck::OpenPlaces();
    const auto* const next = isNext ? COMMON_GLOBAL_PVP_INFO::Instance().GetSLOT(place.place + 1) : nullptr;
    if (next && !next->Requirements.empty())
        row.TellOnly(*Format(Said("One more place with headquarters {0}"), next->Requirements[0].Value1()));
    // A deck that is only shown has empty places, too, but they hear no touches and so aren't
    // offered.
    if (!place.isLocked && !place.hero && HearsTouches(block)) row.TellOnly(Said("A free place"));
}
static void TellRising(const GUI_ReplayResult::RankBlock& rank, RowDraft&, PartDraft& part) {
    // One row whose bar still rises is enough, so the flag is only ever set here and not cleared
    // by a later row.
    part.isFilling |= rank.GetItemData()->progress < 1;
}

// TellResult stands for four overloads, from which the type given to Reads chooses. TellSettings
// needs no window, so a lambda drops it. For expeditions, AddUpperBar calls TellSettings itself.
extern const std::vector<WindowTeller> kBattlesWindows = {
    Reads<GUI_SuppressionBattleResult>(&TellResult),
    Reads<GUI_BattleResult>(&TellResult),
    Reads<GUI_GlobalPvpBattleResult>(&TellResult),
    Reads<GUI_GlobalPvpBattleLog>(&TellResult),
    Reads<GUI_GlobalPvpBattleReadyWindow>(&TellForecast),
    Reads<GUI_RankDetailWindow>(&TellSteps),
    Reads<GUI_BattleSuppressionBottom>(&AddUpperBar),
    Reads<GUI_BattleBottom>([](const GUI_BattleBottom&, PartDraft& fight) { TellSettings(fight); })};
// Rows for buffs and squads only tell something, so they need no function of their own. TellRising
// also takes the draft of the window, because its flag belongs to the whole window and not to one
// row.
extern const std::vector<RowTeller> kBattlesRows = {
    Reads<SkillButton>(&NameSkill),   Reads<ReportPlayerBlock>(&TellPlayer),
    OnlyTells<ReportBuffBlock>(),     OnlyTells<ReportSquadsBlock>(),
    Reads<PvpPlaceBlock>(&TellPlace), Reads<GUI_ReplayResult::RankBlock>(&TellRising)};

}  // namespace game
