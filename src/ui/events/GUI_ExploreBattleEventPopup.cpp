/*
 * Supplies the settings that turn the shared newcomer popup into the one for explore battles. The
 * class adds no steps of its own: its constructor hands a single constant Kind to the base.
 */
#include "ui/events/GUI_ExploreBattleEventPopup.h"

#include "data/local/LocalData.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "engine/Named.h"
#include "events/UIEvents.h"

namespace game {

GUI_ExploreBattleEventPopup::GUI_ExploreBattleEventPopup() : NewcomerPopup(s_kind) {}
// Statics of one file are initialised from top to bottom, so these settings are ready before
// s_named below is constructed.
const NewcomerPopup::Kind GUI_ExploreBattleEventPopup::s_kind{
    .shortcut = eDynamicSlotCategory::ExploreBattle,
    .events = {EnumUserScheduleEvent::ExploreBattle, EnumUserScheduleEvent::ExploreBattle},
    .points = {EnumResourcePoint::UserEvent_ExploreBattlePoint, EnumResourcePoint::UserEvent_ExploreBattlePoint_9},
    .lastEvent = LocalData::ExploreBattleEventLastEvent,
    .lastDay = LocalData::ExploreBattleEventLastActiveDay,
    .lastTab = LocalData::ExploreBattleEventLastClickedMainTab,
    .lastSubTab = LocalData::ExploreBattleEventLastClickedSubTab,
    .looks =
        [](EnumUserScheduleEvent event, EnumEvent_UIType type) {
            // The event's enum value serves as the table's key, so the two have to keep the same
            // numbers.
            return LooksOf(CLIENT_MISSION_SPECIAL_EVENT::Instance().GetEXPLORE_BATTLE_EVENT_ByDIC(
                static_cast<std::int64_t>(event), type));
        },
    .hasStage = false};

static const Named<GUI_ExploreBattleEventPopup> s_named;

}  // namespace game
