/*
 * Supplies the settings with which the shared NewcomerPopup serves the event for new players; the
 * behaviour itself lives in that base class.
 */
#include "ui/events/GUI_EventNewPopup.h"

#include "data/local/LocalData.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "engine/Named.h"
#include "events/UIEvents.h"

namespace game {

GUI_EventNewPopup::GUI_EventNewPopup() : NewcomerPopup(s_kind) {}
// The four LocalData entries belong to this popup's kind, so what was last opened here is
// remembered under keys of its own.
const NewcomerPopup::Kind GUI_EventNewPopup::s_kind{
    .shortcut = eDynamicSlotCategory::NewPlayerEvent,
    .events = {EnumUserScheduleEvent::NewbieSpecial, EnumUserScheduleEvent(1898)},
    .points = {EnumResourcePoint::UserEvent_NewbieMissionPoint, EnumResourcePoint::UserEvent_NewbieMissionPoint_9},
    .lastEvent = LocalData::NewPlayerEventLastEvent,
    .lastDay = LocalData::NewPlayerEventLastActiveDay,
    .lastTab = LocalData::NewPlayerEventLastClickedMainTab,
    .lastSubTab = LocalData::NewPlayerEventLastClickedSubTab,
    .looks =
        [](EnumUserScheduleEvent event, EnumEvent_UIType type) {
            // The looks are found by event and type together, and the table wants the event as a
            // plain number.
            return LooksOf(CLIENT_MISSION_SPECIAL_EVENT::Instance().GetNEWPOPUP_EVENT_ByDIC(
                static_cast<std::int64_t>(event), type));
        },
    .hasStage = true};

static const Named<GUI_EventNewPopup> s_named;

}  // namespace game
