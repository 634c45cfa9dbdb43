// Remembers which of the guild's nudges the player has seen and needn't see again today.
#pragma once
#include "core/Enums.h"
#include "core/Ptr.h"
#include "core/containers/HashMap.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_GUILD_CLIENT_NUDGE_REMOVED {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_CLIENT_NUDGE_REMOVED;
    EnumGuildClientNudgeKind kind{};
};

class GuildClientNudgeContainer final {
public:
    static Ptr<GuildClientNudgeContainer> New();
    void Set(EnumGuildClientNudgeKind kind);
    bool IsExistClientNudgeRemoved(EnumGuildClientNudgeKind kind) const;  // seen by the player since midnight, UTC

private:
    HashMap<EnumGuildClientNudgeKind, DateTime> m_removed;
};

}  // namespace game
