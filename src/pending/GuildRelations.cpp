/*
 * Answers false to questions about guild buildings and regions, after a call to NotBuilt.
 */
#include "model/guild/GuildRelations.h"

#include "pending/NotBuilt.h"

namespace game {

// These need GuildBuildingContainer.
bool GuildRelations::IsBuildingInField(const ObjID&) {
    NotBuilt("GuildRelations::IsBuildingInField");
    return false;
}
// False means no overlap, so a caller sees the player as outside the region.
bool GuildRelations::IsUserOverlapInGuildRegion() {
    NotBuilt("GuildRelations::IsUserOverlapInGuildRegion");
    return false;
}

}  // namespace game
