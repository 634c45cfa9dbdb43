/*
 * Notes when each kind of nudge was last set as removed and tells whether that was today; the
 * times are held only in this object.
 */
#include "model/guild/GuildClientNudgeContainer.h"

#include "core/events/GameEventHandler.h"
#include "core/events/Raise.h"
#include "core/time/TimeCheck.h"

namespace game {

Ptr<GuildClientNudgeContainer> GuildClientNudgeContainer::New() {
    return std::make_shared<GuildClientNudgeContainer>();
}
void GuildClientNudgeContainer::Set(EnumGuildClientNudgeKind kind) {
    // Stored before the event is raised, so that a handler that asks IsExistClientNudgeRemoved
    // gets the new answer.
    m_removed[kind] = RealTimer::UtcNow();
    Raise(DATA_BASE_INFO_GUILD_CLIENT_NUDGE_REMOVED{kind});
    GameEventHandler::Instance().AddUpdatedEvent(DATA_BASE_INFO_GUILD_CLIENT_NUDGE_REMOVED::ID);
}
bool GuildClientNudgeContainer::IsExistClientNudgeRemoved(EnumGuildClientNudgeKind kind) const {
    const auto removed = m_removed.find(kind);
    return removed != m_removed.end() && Util::IsToday(removed->second);
}

}  // namespace game
