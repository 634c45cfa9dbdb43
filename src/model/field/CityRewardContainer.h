// Knows from which cities of his guild the player can still take today's reward. The answer holds until the day ends, a
// siege has ended, or the player has changed guilds. The next window about cities then asks again, and so does
// an alarm at the end of the day. Each login asks, too.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {
struct FODCity;
namespace proto {
struct INFO_CITY_REWARD;
}

struct CityRewardObj {
    explicit CityRewardObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_CITY_REWARD& record);

    const ObjID MyObjID;  // the city's
    bool CanDailyReward = false;
};

struct DATA_BASE_INFO_CITY_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_CITY_REWARD;
    void SetCurr(const CityRewardObj* reward, bool removed) {
        CityID = reward->MyObjID, CanDailyReward = !removed && reward->CanDailyReward;
    }

    ObjID CityID;  // of the last change in a batch
    bool CanDailyReward = false;
};

class CityRewardContainer final
    : public TBaseObjContainer<CityRewardContainer, CityRewardObj, DATA_BASE_INFO_CITY_REWARD> {
public:
    static ObjID ExportObjID(const proto::INFO_CITY_REWARD& record);

    static bool HaveDailyReward(const ObjID& cityID);
    static bool HaveDailyReward(const FODCity& city);
    static bool HaveDailyRewardInGuild(const ObjID& guildID);

    void SetRequestCondition_DailyReward(std::int64_t nextResetTime);  // the answers hold until then
    void ForgetRequestCondition() { m_dailyRewardResetRealTime = 0; }  // the answers no longer hold
    DateTime EndOfDay() const;                 // until when the answers hold at most; long ago if they were forgotten
    bool CheckRequestCondition_DailyReward();  // whether the answers still hold; if not, asks the server
    int GetNewMarkCount_CItyDailyReward(bool checkRequest);
    bool CanReceive_CItyDailyReward(const ObjID& cityID, bool checkRequest);

private:
    std::int64_t m_dailyRewardResetRealTime = 0;  // seconds since 1970
    ObjID m_lastGuildID;
};

}  // namespace game
