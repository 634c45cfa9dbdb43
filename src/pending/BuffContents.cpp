/*
 * Gives an empty guild buff for every query.
 */
#include "model/buffs/BuffContents.h"

#include "model/User.h"
#include "pending/NotBuilt.h"

namespace game::BuffContents {

BuffValue GetGuildBuffValue(const BuffQuery&) {
    // A player without a guild has no guild buff to look up, so only members cause a report.
    if (!User::Instance().GuildID.IsEmpty()) NotBuilt("BuffContents::GetGuildBuffValue");
    return {};
}

}  // namespace game::BuffContents
