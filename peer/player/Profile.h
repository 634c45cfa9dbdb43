// How a player presents himself: his honour, which medals raise and which brings barrels of oil each day, and his
// looks. Other players' profiles can be shown, too.
//     answers.push_back(Make(profile.Reward(now, bag)));
#pragma once
#include <cstdint>
#include <vector>

#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_USER.h"
#include "net/answer/GS_VIP.h"
#include "net/answer/INFO_CUSTOMIZING.h"
#include "net/proto/GS_USER.h"
#include "peer/items/Inventory.h"

namespace peer {

class Profile {
public:
    game::answer::INFO_VIP Honour() const { return {.LV = m_level, .RewardedTime = m_rewarded}; }
    bool HasMostHonour() const;
    game::answer::INFO_ASSET Points() const;
    game::answer::INFO_ITEM Medals() const;
    static bool IsMedal(const game::ObjID& item);
    void AddMedals(int count) { m_medals += count; }
    game::answer::GS_INVEN_USE_RESOURCE_ACK Use(const game::proto::GS_INVEN_USE_RESOURCE_REQ& asked);
    game::answer::GS_VIP_DAILY_REWARD_ACK Reward(std::int64_t now, Inventory& bag);  // in seconds since 1970

    const std::vector<game::answer::INFO_CUSTOMIZING>& Skins() const { return m_skins; }
    // The player has the skin for as many more seconds as its Value1 says; 0: for good. `now` is in ms since 1970.
    void Add(const game::ObjID& skin, std::int64_t now);
    std::vector<game::answer::INFO_CUSTOMIZING> DropOld(std::int64_t now);  // skins whose time is over; `now` as above
    game::answer::INFO_COMMANDER_SKIN Worn() const;
    void Wear(int skin) { m_skin = skin; }

    std::string name;              // chosen by the player; empty: not yet
    std::uint64_t model = 1;       // looks of the commander
    std::uint64_t picture = 0;     // the player's own portrait, which he may use instead
    std::int64_t pictureTime = 0;  // when it was sent, in seconds since 1970
    bool usesPicture = false;
    std::optional<std::vector<std::int32_t>> alarms;  // notifications that the player wants; none: not chosen yet
    std::int32_t statusBoard = 0;                     // whether the player has opened it

    static game::answer::INFO_COMMANDER_SHOW Show(const game::answer::INFO_USER& user, int hero, int heroLevel);

private:
    static constexpr int kFirstSkin = 938'001;  // kinds of skins are those of COMMON_CUSTOMIZING_INFO
    static constexpr int kTroops = 938'004;     // the look of all troops
    int m_level = 1, m_points = 0, m_medals = 8, m_skin = kFirstSkin;
    std::int64_t m_rewarded = 0;
    std::vector<game::answer::INFO_CUSTOMIZING> m_skins{
        {.KIND = kFirstSkin}, {.KIND = kFirstSkin + 1}, {.KIND = kTroops}};
};

}  // namespace peer
