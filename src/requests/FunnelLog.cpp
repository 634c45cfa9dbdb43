/*
 * Picks a row of CLIENT_ZQ_FUNNEL_INFO, either by a met condition or by its id, and reports it
 * through SendGS_LOG_FUNNEL_REQ. Both entry points end in the local Send, which completes the list
 * of numbers. The lookup by condition also asks LocalData which steps are already logged.
 */
#include "requests/FunnelLog.h"

#include <algorithm>
#include <cmath>

#include "core/Enums.h"
#include "core/time/FrameRateCalculator.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/tables/CLIENT_ZQ_FUNNEL_INFO.h"
#include "requests/Session.h"

namespace game {

// Callers fill the first nine numbers. The next two are always the build's version and the frame rate.
static void Send(const CLIENT_ZQ_FUNNEL_INFO::tagDEFAULT& step, std::vector<std::int64_t> param,
                 const std::vector<std::string>& desc) {
    // Short lists grow to 11 entries filled with 0, and longer ones keep their length. With 3
    // numbers given, indices 3 to 8 become 0.
    param.resize(std::max<std::size_t>(param.size(), 11));
    param[9] = NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().GetBundleVersion();
    param[10] = std::llrint(FrameRateCalculator::FrameRate());
    SendHandle::SendGS_LOG_FUNNEL_REQ(step.reason_id, step.funnel_version, param, desc);
}

// Rejects other categories before the table is searched.
static bool IsLogged(EnumCategory category) {
    using enum EnumCategory;
    constexpr EnumCategory kLogged[] = {NoneCategory, Monster,     Building, Mission,      Lab,
                                        MissionGroup, Accelerator, District, TriggerEvent, Hero,
                                        Soldier,      Vehicle,     Aircraft, Level,        HUD};
    return std::ranges::find(kLogged, category) != std::end(kLogged);
}

void Util::SendFunnelLog(const ObjID& condition, std::vector<std::int64_t> param,
                         const std::vector<std::string>& desc) {
    if (!IsLogged(condition.Category())) return;
    for (const auto& step : CLIENT_ZQ_FUNNEL_INFO::Instance().GetDEFAULT_ALL(condition)) {
        // Moving `param` inside the loop is sound because the return ends it at once.
        if (!LocalData::IsContainLog(step.reason_id, step.funnel_version)) return Send(step, std::move(param), desc);
    }
}
void Util::SendFunnelLog(std::int64_t logID, std::vector<std::int64_t> param, const std::vector<std::string>& desc) {
    constexpr std::int64_t kFirstHeroes = 205003;
    const auto* const step = CLIENT_ZQ_FUNNEL_INFO::Instance().GetDEFAULT(logID);
    // An id without a row sends nothing.
    if (!step) return;
    if (logID == kFirstHeroes && !param.empty()) param[0] = 0;  // a count of taps that no longer happen
    Send(*step, std::move(param), desc);
}

}  // namespace game
