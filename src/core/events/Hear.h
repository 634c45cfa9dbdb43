// Lets components listen to events. Called in `awake`, it works while the component is active, and ends with it.
//     Hear(this, &HarborCVTO::OnMissionSchedule);  // void OnMissionSchedule(const DATA_BASE_INFO_MISSION& changed)
//     Hear(this, &HarborCVTO::Refresh, {DATA_BASE_INFO_ITEM::ID, GameEvent::ID::GUILD_HELP});  // void Refresh()
//     HearAtOnce(this, &HarborCVTO::Refresh, {GameEvent::ID::UI_PAYMENT_COMPLETE});
// The second form calls the method with the next update, once for all events of a frame, whichever way they were
// raised. The third calls it at once for each event.
#pragma once
#include <concepts>
#include <string_view>
#include <vector>

#include "core/events/GameEventHandler.h"
#include "engine/Component.h"

namespace game {

template <std::derived_from<engine::Component> Listener, class Owner, GameEventValue Event>
void Hear(Listener* listener, void (Owner::*method)(const Event&), eEventPriority priority = eEventPriority::Lowest) {
    const auto call = [listener, method](std::string_view, const EventParam& param) {
        const Event* const event = param.As<Event>();
        if (event && listener->active()) (listener->*method)(*event);
    };
    GameEventHandler::Instance().Dispatcher().AttachListener({*listener, call}, priority, {Event::ID});
}

template <std::derived_from<engine::Component> Listener, class Owner>
void Hear(Listener* listener, void (Owner::*method)(), const std::vector<std::string_view>& eventIDs,
          eEventPriority priority = eEventPriority::Lowest) {
    const auto call = [listener, method](const EventIDs&) {
        if (listener->active()) (listener->*method)();
    };
    // Some events are only dispatched at once, and would never reach the updater.
    const auto wait = [listener](std::string_view id, const EventParam&) {
        if (listener->active()) GameEventHandler::Instance().AddUpdatedEvent(id);
    };
    GameEventHandler::Instance().Updater().AttachListener({*listener, call}, priority, eventIDs);
    GameEventHandler::Instance().Dispatcher().AttachListener({*listener, wait}, priority, eventIDs);
}

template <std::derived_from<engine::Component> Listener, class Owner>
void HearAtOnce(Listener* listener, void (Owner::*method)(), const std::vector<std::string_view>& eventIDs,
                eEventPriority priority = eEventPriority::Lowest) {
    const auto call = [listener, method](std::string_view, const EventParam&) {
        if (listener->active()) (listener->*method)();
    };
    GameEventHandler::Instance().Dispatcher().AttachListener({*listener, call}, priority, eventIDs);
}

}  // namespace game
