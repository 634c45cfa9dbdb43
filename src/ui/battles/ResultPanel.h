// What all windows with a battle's result share: music, the grey picture of a defeat, how long the battle took, whether
// the server has computed the same, and the way back.
//     ResultPanel panel;
//     panel.Begin(*this, won);            // in OnOpened
//     panel.Compare(client, server);      // checksums of the whole battle
//     ReturnFromBattle([] { /* behind the loading screen: push the windows to reopen */ });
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

// To the home base or the field map, wherever the player came from, behind a loading screen.
void ReturnFromBattle(std::function<void()> covered = {}, std::function<void()> arrived = {});

}  // namespace game
