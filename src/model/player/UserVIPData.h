// The player's VIP level: it grants buffs and a reward each day.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/events/GameEventLock.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_VIP;
}

struct VIPObj {
    std::int32_t LV = 0;
    std::int64_t RewardedTime = 0;  // when the player last got the day's reward, seconds since 1970
};

struct DATA_BASE_INFO_VIP_DAILY_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_VIP_DAILY_REWARD;
    std::vector<ObjID> rewards;
};

// A new level raises DATA_BASE_INFO_USER.
class UserVIPData final : public VIPObj, public GameEventLock {
public:
    static Ptr<UserVIPData> New() { return std::make_shared<UserVIPData>(); }

    void SetData(const proto::INFO_VIP& record);
    void SetDataOnly(const proto::INFO_VIP& record);  // doesn't raise that event
    bool CheckAvailabilityDailyReward() const;

    struct Progress {
        std::int64_t Lv = 0;
        float percent = 0;  // of the way to the next level, up to 1
    };
    Progress CalculateAddExpPoint(std::int64_t addPoint) const;  // after `addPoint` more points
    static std::string GetVIPSimbolSpriteKey(std::int64_t level);
};

}  // namespace game
