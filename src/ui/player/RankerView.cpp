/*
 * Copies the ranking manager's entries into plain Ranker values, and draws such a value into a set
 * of controls. The rank steers the drawing: 0 switches to the empty label, and the best three
 * places look different from the others.
 */
#include "ui/player/RankerView.h"

#include "data/shown/Amount.h"
#include "data/shown/Icons.h"
#include "data/shown/NameTag.h"
#include "model/Global.h"
#include "model/battles/RankingManager.h"

namespace game {

std::vector<Ranker> RankersOf(std::int32_t ranking) {
    std::vector<Ranker> rankers;
    for (const RankingObj& ranker : Global::RankingManager().GetRankers(ranking)) {
        rankers.push_back({.rank = ranker.Rank,
                           .id = ranker.MyObjID,
                           .name = ranker.FullName,
                           .guildNick = ranker.GuildNick,
                           .portrait = ranker.ImageID,
                           .commanderRank = ranker.CommanderRank,
                           .level = ranker.Lv,
                           .server = ranker.ServerID,
                           .points = ranker.Point});
    }
    return rankers;
}

void RankerView::Show(const Ranker& ranker) const {
    constexpr int kBest = 3;
    const bool isBest = ranker.rank <= kBest;
    holder->setActive(ranker.rank > 0);
    // For rank 0, the method ends after this switch. The other controls keep their old contents,
    // which the inactive holder hides.
    lblEmpty->object().setActive(ranker.rank == 0);
    if (ranker.rank == 0) return;
    Util::SetTopRankingSprite(sprRank, ranker.rank);
    lblRank->text = isBest ? "" : std::to_string(ranker.rank);
    Util::SetPortraitRound(sprPortrait, customPortrait, ranker.portrait);
    // Only ranks 1 to 3 pass on their commander rank and leave the number to the sprite; rank 4
    // shows "4" and passes 0.
    Util::SetCommanderRankUI(commanderRank, isBest ? ranker.commanderRank : 0);
    lblName->text = Util::GetTextGuildName(ranker.guildNick, ranker.name);
    lblLevel->text = std::to_string(ranker.level);
    lblScore->text = Util::MakeAmountString(ranker.points, {.fullset = true});
    lblServer->text = ranker.server ? "#" + std::to_string(ranker.server) : "";
}

}  // namespace game
