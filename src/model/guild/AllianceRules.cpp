/*
 * Works out the rank of the player's guild from its base info and the permitted depth, and picks
 * the request that fits the server. The rank checks first make sure that there is a guild with an
 * alliance. The permitted depth comes from the chronicle where that has a value, so it can differ
 * from the table's.
 */
#include "model/guild/AllianceRules.h"

#include "core/Enums.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "model/base/ChronicleHelper.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "net/RuntimeData.h"
#include "requests/Guild.h"

namespace game {

static bool IsWorldWar() {
    return RuntimeData::IsServerType(EnumGameServerType::WorldWar);
}
static bool IsInAlliance() {
    // The order matters: base info is read only once a guild is known to exist. An AllianceID of 0
    // means no alliance.
    return MyGuild::Exists() && MyGuild::BaseInfo().AllianceID > 0;
}

bool Util::IsAlliance_Leader() {
    return IsInAlliance() && MyGuild::BaseInfo().MyAllianceDepth == EnumAllianceDepth::Depth_Top;
}
bool Util::IsAlliance_EndRankMember() {
    if (!IsInAlliance()) return false;
    const EnumAllianceDepth depth = MyGuild::BaseInfo().MyAllianceDepth;
    // In a world war the lowest rank is fixed and doesn't follow the permitted depth.
    if (IsWorldWar()) return depth == EnumAllianceDepth::Depth_1;
    // Ranks count from 0 and the depth from 1: with 3 levels, the rank of value 2 is the last.
    return static_cast<int>(depth) + 1 == GetGuildAllianceDepth();
}
int Util::GetGuildAllianceDepth() {
    const auto [found, value] = ChronicleHelper::TryGetMaxValue(EnumChronicleCategory::GuildDepth);
    // A chronicle value of 0 is treated like a missing one and gives way to the table's default.
    return found && value != 0 ? static_cast<int>(value) : COMMON_GUILD_INFO::GUILD_ALLIANCE_DEPTH;
}
int Util::GetGuildAllianceDepthConvertCnt() {
    const int depth = GetGuildAllianceDepth();
    // 1, 3 = 1 + 2 and 7 = 1 + 2 + 4 are the places when two guilds stand below each one. Depths
    // other than 1 and 3 give 3.
    return depth == 1 ? 1 : depth == 3 ? 7 : 3;
}

bool Util::Send_Alliance_Apply_Send_To_Parent(const ObjID& guild) {
    return IsWorldWar() ? SendHandle::SendGS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_PARENT_REQ(guild)
                        : SendHandle::SendGS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ(guild);
}
bool Util::Send_Alliance_Apply_Send_To_Child(const ObjID& guild) {
    return IsWorldWar() ? SendHandle::SendGS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_CHILD_REQ(guild)
                        : SendHandle::SendGS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ(guild);
}
// The sender is the guild that applied, and both requests take it first.
bool Util::Send_Alliance_Apply_Assign(const ObjID& sender, const ObjID& receiver) {
    return IsWorldWar() ? SendHandle::SendGS_WORLDWAR_ALLIANCE_APPLY_ASSIGN_REQ(sender, receiver)
                        : SendHandle::SendGS_ALLIANCE_APPLY_ASSIGN_REQ(sender, receiver);
}

}  // namespace game
