/*
 * Connects events to the functions in followups by means of one table. Each row holds an event's
 * ID, a priority and an untyped listener, which the Dispatcher calls; the listener casts the
 * parameter to the event's type and passes it on. Changes of the stage and of the blocks come
 * through the Updater instead, so they are attached apart from the table.
 */
#include "story/followups/FollowUps.h"

#include "core/events/GameEventHandler.h"
#include "events/BattleEvents.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {

struct FollowUp {
    std::string_view event;
    eEventPriority priority;
    void (*call)(std::string_view eventID, const EventParam& param);
};
// Left undefined, so that a row whose function doesn't take exactly one event by const reference
// fails to compile.
template <auto Call>
struct Of;
// Deduces the event from the function's parameter: Of<&WelcomeGuildMember>::High becomes a row
// with DATA_BASE_INFO_GUILD_MEMBER::ID and the highest priority. The event's full definition is
// needed for this, so a new row may need another include.
template <class Event, void (*Call)(const Event&)>
struct Of<Call> {
    static void Hear(std::string_view, const EventParam& param) {
        // A parameter that holds another type gives null, and the call is skipped.
        if (const Event* const event = param.As<Event>()) Call(*event);
    }
    static constexpr FollowUp Low{Event::ID, eEventPriority::Lowest, &Hear};
    static constexpr FollowUp High{Event::ID, eEventPriority::Highest, &Hear};
};
// For functions that take no event. Nothing can be deduced from them, so their rows spell out the
// ID and the priority.
template <void (*Call)()>
static void Hear(std::string_view, const EventParam&) {
    Call();
}

using namespace followups;
static constexpr FollowUp kFollowUps[] = {
    Of<&TellShieldIsRefused>::Low,
    Of<&OfferIntervention>::Low,
    Of<&ChangeFieldMusic>::Low,
    Of<&TellWhoIsBack>::Low,
    Of<&TellWhoWon>::Low,
    Of<&TellOutpostIsBuilt>::Low,
    Of<&CelebrateLevelUp>::Low,
    Of<&TellCompletedMissions>::Low,
    Of<&FlyNewItems>::Low,
    Of<&TellPassTier>::Low,
    Of<&RememberMachineGun>::Low,
    Of<&FlyMissionRewards>::High,
    Of<&TellGuildBuilding>::High,
    Of<&WelcomeGuildMember>::High,
    Of<&TellGuildNotice>::High,
    Of<&TellNewLook>::High,
    Of<&ShowGreetingCards>::Low,
    Of<&GoOnWithMachineGun>::High,
    {GameEvent::ID::FIELD_DUMMY_TASK_FINISH_NFY, eEventPriority::Highest, &Hear<&EndMachineGun>},
    Of<&BeginMachineGun>::High,
    {GameEvent::ID::UI_GLOBALPVP_BATTE_CONTENTOFF, eEventPriority::Lowest, &Hear<&CloseGlobalPvp>},
};

static void OnStageChanged(const EventIDs&) {
    FollowStage();
}
static void OnBlocksChanged(const EventIDs&) {
    ApplyBlocks();
}

void FollowUps::OnCreateSingleton() {
    GameEventHandler& hub = GameEventHandler::Instance();
    for (const FollowUp& each : kFollowUps) hub.Dispatcher().AttachListener(each.call, each.priority, {each.event});
    hub.Updater().AttachListener(&OnStageChanged, eEventPriority::Normal, {GameEvent::ID::GAMESTAGE_CHANGED});
    hub.Updater().AttachListener(&OnBlocksChanged, eEventPriority::Highest, {GameEvent::ID::DATA_BASE_INFO_BLOCK});
}
// Detaches by function address, so these must be the same functions that OnCreateSingleton
// attached. A listener added there by hand needs its line here too.
void FollowUps::OnDestroySingleton() {
    GameEventHandler& hub = GameEventHandler::Instance();
    for (const FollowUp& each : kFollowUps) hub.Dispatcher().DetachListener(each.call);
    hub.Updater().DetachListener(&OnStageChanged);
    hub.Updater().DetachListener(&OnBlocksChanged);
}

}  // namespace game
