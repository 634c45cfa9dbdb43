/*
 * Copies the network record of a blocked player into the stored object, and derives the key under
 * which the container finds it.
 */
#include "model/chat/ChatBlockContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_CHAT.h"

namespace game {
// The .inl file is included here, so the template is instantiated here for the users of the
// header.
template class TDefaultObjContainer<ChatBlockContainer, std::uint64_t, ChatBlockObj, DATA_BASE_INFO_CHAT_BLOCK>;

void ChatBlockObj::SetData(const proto::INFO_CHAT_BLOCKUSER& record) {
    Take(GuildNickName, record.BlockUserGuildNickName());
    Take(UserName, record.BlockUserName());
    Take(Level, record.BlockUserLevel());
    Take(Portrait, record.BlockUserPortraitIndex());
    Take(VipLevel, record.BlockUserVipLevel());
    Take(RankKind, record.BlockUserRankKind());
}
std::uint64_t ChatBlockContainer::ExportObjID(const proto::INFO_CHAT_BLOCKUSER& record) {
    return static_cast<std::uint64_t>(record.BlockUserID());
}

}  // namespace game
