// Raises an event and calls its listeners at once. Pass a struct, or only the id of an event without data.
//     Raise(DATA_BASE_INFO_BUILDING_REPAIR{eBuildingKind::HEAD_QUARTER});
//     Raise(GameEvent::ID::GUI_OPEN, USE_BGM_EVENT{displayBGMData});  // a struct that several ids share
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
