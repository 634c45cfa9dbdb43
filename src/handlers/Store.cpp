#include "handlers/Store.h"

#include "model/User.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/UnitStatContainer.h"
#include "net/proto/INFO_ADVERTISE.h"
#include "net/proto/INFO_ASSET.h"
#include "net/proto/INFO_NEWMARK.h"
#include "net/proto/INFO_PRIVATE.h"
#include "net/proto/INFO_TIMEDTASK.h"
#include "net/proto/INFO_UNIT.h"

namespace game {

#define STORE(record, container)                            \
    void Store(const proto::List<proto::record>& records) { \
        container.Upsert(records);                          \
    }
STORE(INFO_ADVERTISE_REWARD, User::AdHistoryContainer())
STORE(INFO_ASSET, User::ResourcePointContainer())
STORE(INFO_NEWMARK, User::NewMarkContainer())
STORE(INFO_PRIVATE_PAWN, User::PrivatePawnContainer())
STORE(INFO_TIMEDTASK, User::UserTimedTaskManager())
STORE(INFO_UNIT_STAT, User::UnitStatContainer())
void Store(const proto::List<proto::INFO_ITEM>& items) {
    InventoryContainer::Upsert(items);
}

}  // namespace game
