/*
 * Counts the new marks of guild contents as 0. Each public function passes its name to None, which
 * makes the report and supplies the shared result, so a sum over them stays 0.
 */
#include "model/guild/GuildNewMarks.h"

#include "pending/NotBuilt.h"

namespace game::GuildManager {

// Each needs a content of the guild that isn't built.
static std::int64_t None(const char* what) {
    // The names come without the GuildManager prefix, so a report shows just the function, such as
    // GetNewMarkCount_Gift.
    NotBuilt(what);
    return 0;
}
std::int64_t GetNewMarkCount_Gift() {
    return None("GetNewMarkCount_Gift");
}
std::int64_t GetNewMarkCount_ConstructingUpgrading() {
    return None("GetNewMarkCount_ConstructingUpgrading");
}
// Reports the same name as the overload without an argument, so the two can't be told apart.
// Research has the same pair.
std::int64_t GetNewMarkCount_ConstructingUpgrading(std::int32_t) {
    return None("GetNewMarkCount_ConstructingUpgrading");
}
std::int64_t GetNewMarkCount_Research() {
    return None("GetNewMarkCount_Research");
}
std::int64_t GetNewMarkCount_Research(std::int32_t) {
    return None("GetNewMarkCount_Research");
}
std::int64_t GetNewMarkCount_Festival() {
    return None("GetNewMarkCount_Festival");
}
std::int64_t GetNewMarkCount_InvaderDefense() {
    return None("GetNewMarkCount_InvaderDefense");
}
std::int64_t GetNewMarkCount_GemMineHarvest() {
    return None("GetNewMarkCount_GemMineHarvest");
}

}  // namespace game::GuildManager
