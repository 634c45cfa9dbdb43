/*
 * Copies players' values into labels, for rows of opponents and for the player's own standing.
 * Rows get their data as a parameter, whereas PvpStanding reads it from the arena's manager and
 * the user's base data, so these have to be up to date before Show is called. Neither follows
 * later changes; the window has to call Show again.
 */
#include "ui/battles/PvpUsers.h"

#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_COMMANDER_PORTRAIT_INFO.h"
#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/player/UserBaseData.h"
#include "ui/battles/PvpResultPanels.h"
#include "ui/controls/Controls.h"

namespace game {

void PvpUserRow::Show(const PvpUser& user) const {
    tag->Show({.portrait = user.imageID, .rank = user.rank, .guildNick = user.guildNick, .name = user.name});
    lbl_serverID->text = std::to_string(user.serverID);
    lbl_castleLV->text = std::to_string(user.castleLV);
    lbl_battlePower->text = Util::MakeAmountString(user.battlePower, {.fullset = true});
}

void PvpTally::Show(std::int32_t won, std::int32_t lost) const {
    lbl_winCount->text = Util::Text("BATTLE_UI_COMBAT_VICTORY") + " " + std::to_string(won);
    lbl_loseCount->text = Util::Text("BATTLE_UI_COMBAT_DEFEAT") + " " + std::to_string(lost);
    // 3 won and 1 lost give "75.0%". Asking for a win first avoids 0 / 0 before the first battle.
    lbl_winRate->text = *Format("{0:F1}%", won > 0 ? 100.0 * won / (won + lost) : 0);
}

void PvpStanding::Show() const {
    const auto& arena = GlobalPvpBattleManager::Instance();
    const auto* const look = CLIENT_COMMANDER_PORTRAIT_INFO::Instance().GetTABLE(User::UserBaseData().HeroModelID);
    // The member Show hides the free function, hence the game:: in front. The portrait is shown
    // only if the table has a row for it and the texture could be set; without a row TextureTo
    // isn't called.
    game::Show(tex_commanderPortrait, look && Util::TextureTo(tex_commanderPortrait, look->PortraitTexKey));
    const std::int64_t points = arena.me.user.winningPoint;
    lbl_myPoint->text = Util::MakeAmountString(points, {.fullset = true});
    lbl_myBattlePower->text = Util::MakeAmountString(arena.myDefenceDeckBattlePower, {.fullset = true});
    lbl_myRanking->text = arena.GetMyRankingString();
    // The tier depends on the rank as well as on the points, so both are passed.
    Util::SetTire(*spr_tier, *spr_tierNum, lbl_tier, arena.GetTireByBASEPOINT(points, arena.MyRanking()));
}

}  // namespace game
