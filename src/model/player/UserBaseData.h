// Who the player is: his name, level, face and rank. Data with a setter must be changed through it, since it also
// raises the event.
#pragma once
#include <cstdint>
#include <map>
#include <string>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/events/GameEventLock.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct GS_COMMANDER_RANK_GET_ACK;
struct INFO_COMMANDER;
struct INFO_USER;
}  // namespace proto

struct UserBaseObj {
    ObjID MyObjID;  // of the category User; other code calls its database id the user id
    std::string UserName;
    std::int64_t GuildQuitTime = 0, GuildQuitCount = 0, GuildInviteJoinTime = 0;
    std::int64_t AdvertiseRewardTime = 0;
    std::int32_t PresentConditionState = 0;
    std::int64_t TransCoolTime = 0;
    std::uint64_t PortraitImageID = 0;  // the player's own picture, shown when UseCustomPortrait is 1
    std::uint64_t HeroModelID = 0;
    std::int32_t UserLevel = 0;
    std::int64_t CustomPortraitUpdateTime = 0;
    std::int32_t Rank = 0;
    std::uint64_t RankRewardTime = 0;  // when the player last got his salary, seconds since 1970
    std::int32_t UseCustomPortrait = 0;
};

struct DATA_BASE_INFO_USER {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_USER;
    UserBaseObj prev;
};

class UserBaseData final : public UserBaseObj, public GameEventLock {
public:
    static Ptr<UserBaseData> New() { return std::make_shared<UserBaseData>(); }

    void SetData(const proto::INFO_USER& record);
    void SetData(const proto::INFO_COMMANDER& record);
    void SetLevel(std::int32_t level);  // ignored until the first record has arrived
    void SetPortrait(std::uint64_t imageID);
    void SetModel(std::uint64_t imageID);
    void SetUseCustomPortrait(std::int32_t use);
    void SetRankRewardTime(std::uint64_t time);

    std::uint64_t GetUsingPortraitID() const;
    bool IsRecvedTodaySalary() const;  // today by the server's calendar

    // When the player reached each rank.
    const std::map<std::int64_t, std::uint64_t>& GetRankData() const { return dict_RankInfo; }
    void RefreshData_Ranks(const proto::GS_COMMANDER_RANK_GET_ACK& message);

private:
    template <class Change>
    void ChangeUser(const Change& change);
    void TellPortrait();

    std::map<std::int64_t, std::uint64_t> dict_RankInfo;
};

namespace BASE_INFO_EX {
std::uint64_t GetUserPortrait(const proto::INFO_USER& user);  // of any player
}

}  // namespace game
