// The equipment of a player's heroes. Each hero has a weapon and protective gear from the day he joins. Both make his
// soldiers stronger, and can be raised for iron, as in COMMON_ITEM_EQUIP_INFO, once the hero's level allows it.
//     if (const auto iron = armoury.IronFor(request, hero, castleLevel)) …
#pragma once
#include <map>
#include <optional>
#include <vector>

#include "net/answer/GS_CRAFT.h"
#include "net/answer/INFO_HERO.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/GS_CRAFT.h"

namespace peer {

class Armoury {
public:
    static std::vector<game::ObjID> WornBy(int hero);
    std::vector<game::answer::INFO_ITEM> Pieces(const game::answer::INFO_HERO& hero) const;
    // None: there are no such levels, or the piece can't be raised to them yet.
    std::optional<std::int64_t> IronFor(const game::proto::GS_CRAFT_EQUIP_UPGRADE_REQ& asked,
                                        const game::answer::INFO_HERO* hero, int castleLevel) const;
    game::answer::GS_CRAFT_EQUIP_UPGRADE_ACK Raise(const game::proto::GS_CRAFT_EQUIP_UPGRADE_REQ& asked);
    // What a hero's pieces add to his soldiers' damage, defence and health: the sum of the three, in parts of 10,000.
    std::int64_t HelpOf(const game::answer::INFO_HERO& hero) const;

private:
    int LevelOf(const game::ObjID& piece) const;
    game::answer::INFO_ITEM Record(const game::ObjID& piece) const;
    std::map<game::ObjID, int> m_raised;  // levels that each piece has gained
};

}  // namespace peer
