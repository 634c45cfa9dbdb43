#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "net/proto/GS_GUILD.h"

namespace game {

void OnRecvHandle::GS_GUILD_INVADER_EVENT_REWARD_ACK(const proto::GS_GUILD_INVADER_EVENT_REWARD_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark());
}

}  // namespace game
