#include <algorithm>

#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "model/troops/HelpInFight.h"
#include "model/troops/SquadUnits.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/battles/GUI_GlobalPvpBattleReadyWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleResult.h"
#include "ui/battles/GUI_RankDetailWindow.h"

namespace game {

// Its lines come into the picture once he touches "Show all".
static void HideLines(const GUI_GlobalPvpBattleResult& window, SeenPart& part) {
    for (Thing& thing : part.things) {  // a tile that is only a picture has the frame of a chosen one
        if (thing.name.ends_with(Mark("chosen"))) thing.name.resize(thing.name.size() - Mark("chosen").size());
    }
    std::erase_if(part.things, [&](const Thing& thing) {  // what the other has won stands beside his points, too
        return IsWithin(*thing.object, window.DefenderPVPUser.object());
    });
    if (OneLine(window.lbl_Detail->text) != OneLine(Util::Text("BATTLE_UI_COMBAT_RESULT_DETAIL"))) return;
    std::erase_if(part.rows, [](const SeenRow& row) { return row.things.empty(); });
}

// All lines fight together.
static void TellForecast(const GUI_GlobalPvpBattleReadyWindow& window, SeenPart& part) {
    const PvpDeck& deck = window.deck.Deck();
    std::vector<ObjID> units;
    std::int64_t power = 0, theirs = 0;
    for (int line = 0; line < PvpDeck::kParts; ++line) {
        power += deck.BattlePower(line);
        std::string shown = window.lbl_opponentBattlePower[static_cast<std::size_t>(line)]->text;
        std::erase_if(shown, [](char sign) { return sign < '0' || sign > '9'; });
        theirs += ParseNumber<std::int64_t>(shown).value_or(0);
        for (int place = 0; place < PvpDeck::kPlaces; ++place) {
            const auto hero = deck.At(line, place);
            const auto led = hero ? UnitsOf(*hero, SquadPoints::GlobalPvp).units : std::vector<ObjID>();
            units.insert(units.end(), led.begin(), led.end());
        }
    }
    if (power == 0 || theirs == 0) return;
    const auto inFight = static_cast<std::int64_t>(static_cast<double>(power) * HelpInFight(units));
    part.texts.push_back(*Format(Said(inFight >= theirs ? "In the fight it is {0} against {1}: you win."
                                                        : "In the fight it is {0} against {1}: you lose."),
                                 Util::WholeAmount(inFight), Util::WholeAmount(theirs)));
    if (inFight < theirs) Warn(part, *window.btn_battle, Said("You lose this fight."));
}

// Each step of a challenge stands above what it brings.
static void TellSteps(const GUI_RankDetailWindow& ranking, SeenPart& part) {
    if (ranking.tabs.Selected() != GUI_RankDetailWindow::REWARD) return;
    if (!ranking.rewardSteps.objectAt(0).active())
        return part.texts.push_back(Said("It brings nothing while no challenge goes on."));
    std::size_t all = 0;
    for (const auto& step : ranking.rewardSteps) all += static_cast<std::size_t>(step.m_sheetReward->ItemCount());
    if (all != part.rows.size()) return;  // some are scrolled away
    std::size_t first = 0;
    for (const auto& step : ranking.rewardSteps) {
        const std::string title = OneLine(step.m_lblTitleStep->text), points = OneLine(step.m_lblTitleStepPoint->text);
        std::erase(part.texts, title);
        std::erase(part.texts, points);
        const auto at = part.rows.begin() + static_cast<std::ptrdiff_t>(first);
        part.rows.insert(at, {.text = title + " | " + points + ":"});
        first += static_cast<std::size_t>(step.m_sheetReward->ItemCount()) + 1;
    }
}

extern const std::vector<WindowTeller> kBattlesWindows = {Reads<GUI_GlobalPvpBattleResult>(&HideLines),
                                                          Reads<GUI_GlobalPvpBattleReadyWindow>(&TellForecast),
                                                          Reads<GUI_RankDetailWindow>(&TellSteps)};

}  // namespace game
