// Shows players in the windows of the arena: one in a list, and the player's own standing.
//     BoundGroup<PvpUserRow> user{""};  // in the row itself
//     user->Show(opponent);
//     BoundGroup<PvpStanding> me{""};   // in the window
//     me->Show();
#pragma once
#include "ui/player/PlayerTag.h"

namespace game {
struct PvpUser;

struct PvpUserRow {
    BoundGroup<PlayerTag> tag{""};
    Bound<Label> lbl_serverID{"lbl_serverID"}, lbl_castleLV{"lbl_castleLV"}, lbl_battlePower{"lbl_battlePower"};

    void Show(const PvpUser& user) const;
};

struct PvpTally {  // of the player's attacks, or of attacks on the player
    Bound<Label> lbl_winCount{"lbl_winCount"}, lbl_loseCount{"lbl_loseCount"}, lbl_winRate{"lbl_winRate"};

    void Show(std::int32_t won, std::int32_t lost) const;
};

struct PvpStanding {
    Bound<TextureWidget> tex_commanderPortrait{"tex_commanderPortrait"};
    Bound<Label> lbl_myBattlePower{"lbl_myBattlePower"};  // of the defence deck
    Bound<Label> lbl_myPoint{"lbl_myPoint"}, lbl_myRanking{"lbl_myRanking"};
    Bound<Sprite> spr_tier{"spr_tier"}, spr_tierNum{"spr_tierNum"};
    Bound<Label> lbl_tier{"lbl_tier"};

    void Show() const;
};

}  // namespace game
