/*
 * Turns buffs into lines of name, value and icon, and converts between hot times and their events.
 * Each buff is looked up in COMMON_BUFF_INFO and each of its shown properties in
 * CLIENT_BUFF_CONTENT_INFO; what either lacks is left out. The conversions rely on a hot time and
 * its event having the same KIND, so that only the group differs.
 */
#include "data/tables/COMMON_EVENT_HOT_TIME.h"

#include <set>
#include <tuple>

#include "core/text/Format.h"
#include "data/shown/BuffText.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"

namespace game {

// Titles are formats without arguments, so two braces become one. A title that needs an argument stays as it is.
static std::string TitleOf(std::uint64_t effectID, const IQDTBuff& buff) {
    const std::string title =
        Util::BuffTitleString(effectID, buff.GetBuffTarget(), buff.GetBuffType(), buff.GetRecipient());
    const auto formatted = Format(title);
    return formatted ? *formatted : title;
}

std::vector<HotTimeBuff> COMMON_EVENT_HOT_TIME::GetHotTimeBuffNameList(const List<ObjID>& buffs) {
    std::vector<HotTimeBuff> lines;
    std::set<std::tuple<std::uint64_t, std::uint64_t, std::uint64_t>> known;  // by effect, target and buff
    for (const ObjID& buffID : buffs) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(buffID);
        if (!buff) continue;
        for (const ObjID& property : buff->GetShownProperties()) {
            const std::uint64_t effectID = property.ContentID();
            // A buff that is listed twice gives its lines once. Two different buffs with the same
            // effect and target keep a line each, because the buff's KIND is part of the key.
            if (!known.emplace(effectID, buff->GetBuffTarget(), buffID.KIND()).second) continue;
            const auto* const info = CLIENT_BUFF_CONTENT_INFO::Instance().GetBUFFINFO(effectID, buff->GetBuffTarget());
            if (!info) continue;
            const auto effect = info->BuffEffectID.Category<EnumBuffCategory>();
            // These two effects are shown as active, with a fixed text in place of the property's
            // number.
            const bool isSwitch =
                effect == EnumBuffCategory::ExistReceiveAll || effect == EnumBuffCategory::RateItemProduct;
            lines.push_back({TitleOf(effectID, *buff),
                             isSwitch ? Util::Text("COMMON_BUFF_ACTIVE") : Util::BuffValueToString(property),
                             info->SpriteKey});
        }
    }
    return lines;
}

// Both are groups in the IDs returned below; kHotTimeEvents is also the group under which the
// event table is searched.
constexpr std::int64_t kHotTimes = 202, kHotTimeEvents = 23;

static ObjID IdOf(std::int64_t group, std::int64_t KIND) {
    // Both tables are asked in either direction. KIND 5 becomes group 202 or 23 with KIND 5, but
    // an empty ObjID if one of the two rows is missing.
    const bool hasBoth = COMMON_EVENT_HOT_TIME::Instance().GetTABLE(KIND) &&
                         COMMON_MISSION_EVENT_INFO::Instance().GetTABLE(kHotTimeEvents, KIND);
    return hasBoth ? ObjID(group, KIND, 0) : ObjID();
}
ObjID COMMON_EVENT_HOT_TIME::Convert_EventToHotTime(std::int64_t KIND) const {
    return IdOf(kHotTimes, KIND);
}
ObjID COMMON_EVENT_HOT_TIME::Covert_HotTimeToEvent(std::int64_t KIND) const {
    return IdOf(kHotTimeEvents, KIND);
}

}  // namespace game
