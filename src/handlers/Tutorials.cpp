// The player's progress with tutorials and trigger events. story/ shows what follows from it.
#include "core/events/Raise.h"
#include "events/GameEvent.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "net/proto/GS_TRIGGEREVENT.h"
#include "net/proto/GS_TUTORIAL.h"

namespace game {

void OnRecvHandle::GS_TUTORIAL_START_ACK(const proto::GS_TUTORIAL_START_ACK& message) {
    // The lists are stored from left to right: the tutorials go in first and the marks last.
    Store(message.Tutorials(), message.Assets(), message.Units(), message.Squads(), message.Items(), message.Heros(),
          message.NewMark());
}
void OnRecvHandle::GS_TUTORIAL_UPDATE_ACK(const proto::GS_TUTORIAL_UPDATE_ACK& message) {
    // An update stores the same kinds of records as the start, in the same order, except for
    // assets.
    Store(message.Tutorial(), message.Units(), message.Squads(), message.Items(), message.Heros(), message.NewMark());
}

void OnRecvHandle::GS_TRIGGEREVENT_UPDATE_NFY(const proto::GS_TRIGGEREVENT_UPDATE_NFY& message) {
    Store(message.TriggerEvents());
    // The event goes out only if something was stored, and after it was stored.
    if (!message.TriggerEvents().empty()) Raise(GameEvent::ID::TRIGGEREVENT_COMPLETE_CONDITION);
}
void OnRecvHandle::GS_TRIGGEREVENT_REWARD_ACK(const proto::GS_TRIGGEREVENT_REWARD_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark(), message.TriggerEvents());
    // The reward is stored even if no trigger event came with it; only the event depends on the
    // list. It is the one for missions, not the one raised above.
    if (!message.TriggerEvents().empty()) Raise(GameEvent::ID::DATA_BASE_INFO_MISSION);
}

}  // namespace game
