#include "platform/reports/AniEventFunnelLog.h"

#include "core/text/Json.h"
#include "engine/Named.h"
#include "platform/reports/CorvaneTrackerManager.h"

namespace game {

void AniEventFunnelLog::AniEventSendFunnelLog(int playNum) {
    const auto ids = Json::Parse(arr_Funnel_ID);
    const Json id = ids && playNum >= 0 ? ids->At(static_cast<std::size_t>(playNum)) : Json();
    if (id.IsNull()) return;
    n_LastPlayKind = id.As<int>();
    CorvaneTrackerManager::TrackerEventFunnelKpi(n_LastPlayKind);
}

static const engine::Named<AniEventFunnelLog> s_named;

}  // namespace game
