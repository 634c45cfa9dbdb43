/*
 * Fills a rank's entry from the server's record and derives its id through the same IDOf that
 * client-made records use, so that both kinds of record reach the same entry.
 */
#include "model/guild/GuildRankNameContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildRankNameContainer, std::uint64_t, GuildRankNameObj,
                                    DATA_BASE_INFO_GUILD_RANKNAME>;

void GuildRankNameObj::SetData(const proto::INFO_GUILD_RANKNAME& record) {
    Take(RankName, record.Name());
}
std::uint64_t GuildRankNameContainer::ExportObjID(const proto::INFO_GUILD_RANKNAME& record) {
    return IDOf(Taken<EnumGuildMemberRank>(record.Rank()));
}

}  // namespace game
