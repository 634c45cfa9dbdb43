#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "net/proto/GS_UNIT.h"

namespace game {

void OnRecvHandle::GS_UNIT_STAT_ENHANCE_ACK(const proto::GS_UNIT_STAT_ENHANCE_ACK& message) {
    Store(message.UnitStat(), message.Asset(), message.Item(), message.NewMark());
}

}  // namespace game
