#include "handlers/OnRecvHandle.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/proto/GS_FIELD.h"
#include "ui/messages/NetErrorHelper.h"
#include "world/SoundManager.h"

namespace game {

void OnRecvHandle::GS_FIELD_TASK_ACCELERATION_ACK(const proto::GS_FIELD_TASK_ACCELERATION_ACK* message,
                                                  const IPACKET_ERROR* error) {
    // The march has just ended, which the player sees.
    if (error && static_cast<proto::Error>(error->code) == proto::Error::E_FIELD_TASK_NOT_CHANGED) return;
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    SoundManager::Play_SFX("sfx_ui_button_use_item");
    User::ResourcePointContainer().Upsert(message->Asset());
    InventoryContainer::Upsert(message->Item());
    User::NewMarkContainer().Upsert(message->NewMark());
}

}  // namespace game
