/*
 * Keeps the VIP level in step with the server, grants the buffs of that level and works out
 * progress towards later levels. SetData does the work of SetDataOnly and then announces the
 * change.
 */
#include "model/player/UserVIPData.h"

#include <algorithm>

#include "core/events/GameEventHandler.h"
#include "core/events/Raise.h"
#include "core/time/RealTimer.h"
#include "core/time/TimeCheck.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/player/ResourcePointContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_VIP.h"

namespace game {

void UserVIPData::SetData(const proto::INFO_VIP& record) {
    SetDataOnly(record);
    auto& hub = GameEventHandler::Instance();
    if (!LockedDispatchEvent()) hub.InvokeDispatchedEvent(GameEvent::ID::DATA_BASE_INFO_USER);
    hub.AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_USER);
}

void UserVIPData::SetDataOnly(const proto::INFO_VIP& record) {
    const auto receivesAll = [] {
        const auto has = [](EnumCategory gifts) {
            return BuffContents::Commander.ExistsBuff(BuffContents::EffectID(EnumBuffCategory::ExistReceiveAll, gifts));
        };
        return std::pair(has(EnumCategory::GuildGift), has(EnumCategory::GuildRareGift));
    };
    // Read before the new buffs are granted and again after, so that gaining or losing either of
    // the two effects raises the event.
    const auto before = receivesAll();
    Take(LV, record.LV());
    Take(RewardedTime, record.RewardedTime());
    const auto* const row = COMMON_VIP_INFO::Instance().GetTABLE(LV);
    // A level without a table row grants an empty list.
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, row ? row->VIP_BUFF : List<ObjID>());
    if (receivesAll() != before) {
        Raise(GameEvent::ID::DISPATCH_RECEIVEALL_GUILD_GIFT);
    }
}

bool UserVIPData::CheckAvailabilityDailyReward() const {
    // Compares with the start of the current day, so a reward taken at any time today makes this
    // false.
    return Util::ConvertUTCSecondsToDateTime(RewardedTime) <
           std::chrono::floor<std::chrono::days>(RealTimer::NowExactly());
}

UserVIPData::Progress UserVIPData::CalculateAddExpPoint(std::int64_t addPoint) const {
    const auto* row = COMMON_VIP_INFO::Instance().GetTABLE(LV);
    if (!row) return {};
    // The points already held count as well. If levels cost 100 and 200 and the total is 150, the
    // loop pays 100, moves up one level and returns 50 / 200 = 0.25.
    std::int64_t points = addPoint + User::ResourcePointContainer().GetAmount(EnumResourcePoint::VIPPoint);
    while (points >= row->VIP_EXP_POINT) {
        const auto* const next = COMMON_VIP_INFO::Instance().GetNextTable(row->KIND);
        // On the last level further points change nothing, and the bar stays full.
        if (!next) return {row->KIND, 1};
        points -= row->VIP_EXP_POINT;
        row = next;
    }
    return {row->KIND, static_cast<float>(points) / static_cast<float>(row->VIP_EXP_POINT)};
}

std::string UserVIPData::GetVIPSimbolSpriteKey(std::int64_t level) {
    // Five levels share a sprite: 0 to 4 give 1, 12 gives 3, and from 35 on it stays at 8.
    return "SPR_VIP_0" + std::to_string(std::min<std::int64_t>(level / 5 + 1, 8));
}

}  // namespace game
