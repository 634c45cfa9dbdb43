#include "model/guild/GuildRelations.h"

#include "pending/NotBuilt.h"

namespace game {

bool GuildRelations::IsMember(std::uint64_t) {
    NotBuilt("GuildRelations::IsMember");
    return false;
}
bool GuildRelations::IsBuildingInField(const ObjID&) {
    NotBuilt("GuildRelations::IsBuildingInField");
    return false;
}
bool GuildRelations::IsMyAlliance(std::int64_t) {
    NotBuilt("GuildRelations::IsMyAlliance");
    return false;
}
std::string GuildRelations::MyGuildNick() {
    NotBuilt("GuildRelations::MyGuildNick");
    return {};
}

}  // namespace game
