// What the player has achieved, and what he has met for the first time.
#include "core/events/Raise.h"
#include "events/GameEvent.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "net/proto/GS_ACHIEVEHERO.h"
#include "net/proto/GS_ACHIEVEMENT.h"
#include "net/proto/GS_FIRST.h"

namespace game {

// The records are stored before the event is raised, so that a listener which reads them finds the
// new state. The report answer below works the same way, while the update notice and the time
// record answer only store.
void OnRecvHandle::GS_FIRST_CONTENTS_CLEAR_ACK(const proto::GS_FIRST_CONTENTS_CLEAR_ACK& message) {
    Store(message.FirstContents());
    Raise(GameEvent::ID::FIRSTTIME_CONTENT_CLEAR);
}
void OnRecvHandle::GS_FIRST_CONTENTS_REPORT_CLEAR_ACK(const proto::GS_FIRST_CONTENTS_REPORT_CLEAR_ACK& message) {
    Store(message.FirstContents());
    Raise(GameEvent::ID::FIRSTTIME_CONTENT_CLEAR);
}
void OnRecvHandle::GS_FIRST_CONTENTS_UPDATE_NFY(const proto::GS_FIRST_CONTENTS_UPDATE_NFY& message) {
    Store(message.FirstContents());
}
void OnRecvHandle::GS_FIRST_TIME_RECORD_ADD_ACK(const proto::GS_FIRST_TIME_RECORD_ADD_ACK& message) {
    Store(message.FirstContents());
}
void OnRecvHandle::GS_FIRST_CONTENTS_GUIDE_COMPLETE_ACK(const proto::GS_FIRST_CONTENTS_GUIDE_COMPLETE_ACK& message) {
    Store(message.FirstContents(), message.Item(), message.Missions());
    // Raised only if the answer brought missions. Items and missions are stored by now, but the
    // new marks follow after the event, so a listener must not count on them.
    if (!message.Missions().empty()) Raise(GameEvent::ID::DATA_BASE_INFO_MISSION);
    Store(message.NewMark());
}

void OnRecvHandle::GS_ACHIEVEMENT_REWARD_ACK(const proto::GS_ACHIEVEMENT_REWARD_ACK& message) {
    // Everything goes through one Store call, and this handler raises no event of its own.
    Store(message.Achievement(), message.Assets(), message.Items(), message.Customizing(), message.NewMark());
}
void OnRecvHandle::GS_ACHIEVEHERO_REWARD_ACK(const proto::GS_ACHIEVEHERO_REWARD_ACK& message) {
    Store(message.Items());
}

}  // namespace game
