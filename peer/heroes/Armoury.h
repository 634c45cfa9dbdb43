// What each hero of a player wears from the day he joins: a weapon, and what protects him. Both rise for iron, as
// COMMON_ITEM_EQUIP_INFO says, once he has the level for it, and make his soldiers stronger.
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
    // None: there are no such levels, or not yet.
    std::optional<std::int64_t> IronFor(const game::proto::GS_CRAFT_EQUIP_UPGRADE_REQ& asked,
                                        const game::answer::INFO_HERO* hero, int castleLevel) const;
    game::answer::GS_CRAFT_EQUIP_UPGRADE_ACK Raise(const game::proto::GS_CRAFT_EQUIP_UPGRADE_REQ& asked);
    // What they add to damage, defence and health of his soldiers, together, in parts of 10,000.
    std::int64_t HelpOf(const game::answer::INFO_HERO& hero) const;

private:
    int LevelOf(const game::ObjID& piece) const;
    game::answer::INFO_ITEM Record(const game::ObjID& piece) const;
    std::map<game::ObjID, int> m_raised;  // by how many levels
};

}  // namespace peer
