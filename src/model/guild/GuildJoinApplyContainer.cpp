/*
 * Fills applications to join the guild from server records and gives each record its id. The
 * applicant's details come from the nested user info, the message from the record itself.
 */
#include "model/guild/GuildJoinApplyContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "model/player/UserBaseData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildJoinApplyContainer, std::uint64_t, GuildJoinApplyObj,
                                    DATA_BASE_INFO_GUILD_JOIN_APPLY>;

void GuildJoinApplyObj::SetData(const proto::INFO_GUILD_APPLY& record) {
    Take(Message, record.Message());
    const auto& user = proto::OrEmpty(record.UserInfo());
    PortraitImageID = BASE_INFO_EX::GetUserPortrait(user);
    Take(Level, user.LV());
    Take(CommanderRank, user.CommanderRank());
    Take(Name, user.Name());
    Take(BattlePower, user.BattlePower());
    Take(GuildNick, user.GuildNick());
}
// The id is the applicant's, so two records from one user share it. An application to another
// guild gets 0 instead.
std::uint64_t GuildJoinApplyContainer::ExportObjID(const proto::INFO_GUILD_APPLY& record) {
    const bool isForUs = MyGuild::Is(ObjID(record.GuildID()).Value1());
    return isForUs ? static_cast<std::uint64_t>(proto::OrEmpty(record.UserInfo()).UserID()) : 0;
}

}  // namespace game
