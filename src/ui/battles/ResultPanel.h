// What the windows of battles' results have in common: music, the grey picture of a defeat, how long it took, whether
// the server has computed the same, and the way back.
//     ResultPanel panel;
//     panel.Begin(*this, won);            // in OnOpened
//     panel.Compare(client, server);      // their sums of the whole battle
//     ReturnFromBattle([] { /* covered: push the windows that he shall find there */ });
#pragma once
#include <functional>

#include "engine/Widgets.h"
#include "ui/system/WindowDisplay.h"

namespace game {

struct ResultPanel {
    Bound<Label> lbl_Time{"lbl_Time"};
    Bound<Label> lbl_CheckSum{"lbl_CheckSum"};  // for testers

    void Begin(WindowDisplay& window, bool won) const;
    void Compare(std::int64_t client, std::int64_t server) const;
};

// To the home base or the field map, wherever he came from, behind a loading screen.
void ReturnFromBattle(std::function<void()> covered = {}, std::function<void()> arrived = {});

}  // namespace game
