// Tells whoever listens, at once: an event, or the id of one that carries nothing.
//     Raise(DATA_BASE_INFO_BUILDING_REPAIR{eBuildingKind::HEAD_QUARTER});
#pragma once
#include "core/events/GameEventHandler.h"

namespace game {

template <class Event>
void Raise(const Event& event) {
    GameEventHandler::Instance().InvokeDispatchedEvent(event);
}

}  // namespace game
