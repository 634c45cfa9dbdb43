/*
 * Starts a turn from the present state. Requests sent from now on have numbers from asked.first
 * on; older ones don't count.
 */
#include "terminal/Turn.h"

#include "engine/Frame.h"
#include "net/NetGame.h"
#include "terminal/Moment.h"
#include "terminal/words/KnownWords.h"

namespace game {

Turn Turn::Begin() {
    Turn turn;
    turn.at = engine::frame().realTime;
    turn.asked.first = NetGame::Instance().Requests().Last() + 1;
    turn.toastEnd = EndOfToast();
    turn.whyNothing = WhyNothing({});
    return turn;
}

}  // namespace game
