// Where a player's heroes rise: a level takes 100 points, a grade ten shards.
//     answers.push_back(Make(camp.Grow(request, field.HeroOf(request.HeroID()))));
#pragma once
#include "net/answer/GS_HERO.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_HERO.h"
#include "net/answer/INFO_ITEM.h"

namespace peer {

class HeroCamp {
public:
    game::answer::GS_HERO_GROWUP_ACK Grow(game::answer::INFO_HERO* hero);  // null: he has no such hero
    game::answer::GS_HERO_UPGRADE_ACK Raise(game::answer::INFO_HERO* hero);
    game::answer::INFO_ASSET Points() const;
    game::answer::INFO_ITEM Shards() const;

private:
    int m_points = 500, m_shards = 25;
};

}  // namespace peer
