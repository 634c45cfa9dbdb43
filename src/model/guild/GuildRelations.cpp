/*
 * Answers short questions about the player's guild by looking them up in MyGuild's containers and
 * base info. It keeps no state of its own, so an answer is as current as those are.
 */
#include "model/guild/GuildRelations.h"

#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildLand.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"

namespace game {

bool GuildRelations::IsMember(std::uint64_t userID) {
    return MyGuild::GuildMemberContainer().Contains(userID);
}
bool GuildRelations::IsBuildingInField(const ObjID& buildingID) {
    const auto building = MyGuild::GuildBuildingContainer().GetData(buildingID);
    // An unknown building counts as not being in the field.
    return building && Util::IsInField(building->eStatus);
}
bool GuildRelations::IsUserOverlapInGuildRegion() {
    const User& user = User::Instance();
    return GuildManager::IsFieldObjectOverlapInGuildRegion(user.IsleObjID, {user.PosX, user.PosY});
}
bool GuildRelations::IsMyAlliance(std::int64_t guildID) {
    const GuildBaseInfoObj& mine = MyGuild::BaseInfo();
    // Without an alliance (AllianceID 0) no guild matches, whatever IsGuildRelation would say.
    return mine.AllianceID > 0 && mine.IsGuildRelation(static_cast<std::uint64_t>(guildID));
}
std::string GuildRelations::MyGuildNick() {
    return MyGuild::BaseInfo().GuildNick;
}

}  // namespace game
