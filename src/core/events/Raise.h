// Tells whoever listens, at once: an event, or the id of one that carries nothing.
//     Raise(DATA_BASE_INFO_BUILDING_REPAIR{eBuildingKind::HEAD_QUARTER});
//     Raise(GameEvent::ID::GUI_OPEN, USE_BGM_EVENT{displayBGMData});  // one value that goes with several ids
#pragma once
#include "core/events/GameEventHandler.h"

namespace game {

template <class Event>
void Raise(const Event& event) {
    GameEventHandler::Instance().InvokeDispatchedEvent(event);
}
inline void Raise(std::string_view eventID, const EventParam& param) {
    GameEventHandler::Instance().InvokeDispatchedEvent(eventID, param);
}

}  // namespace game
