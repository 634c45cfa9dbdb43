// The shooting range of a player's base. A sniper shoots at some enemies, and others come five minutes after the last
// one fell. Kills raise the sniper's level, with the rewards of COMMON_SNIPER_LV_INFO. There is also a machine gun,
// which earns bullets for the sniper.
//     auto shot = range.Shoot(request, now);
//     for (const ObjID& reward : shot.won) Give(me, reward);
#pragma once
#include <cstdint>
#include <utility>
#include <vector>

#include "net/answer/GS_INVEN.h"
#include "net/answer/GS_MACHINEGUN.h"
#include "net/answer/GS_SNIPERMODE.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_MACHINEGUN.h"
#include "net/proto/GS_SNIPERMODE.h"

namespace peer {

// The price of a match at the machine gun.
constexpr game::ObjID kMatch(game::EnumCategory::Resource, game::EnumResourcePoint::CommanderPointNano, 1);

class ShootingRange {
public:
    static constexpr int kGoldForBullets = 5;  // as COMMON_ITEM_INFO says

    std::vector<game::answer::INFO_BUILDING> Buildings() const;
    std::vector<game::answer::INFO_ASSET> Assets() const;  // bullets that are loaded, and points
    std::vector<game::answer::INFO_ITEM> Items() const;    // bullets in reserve

    void AddBullets(std::int64_t count) { m_loaded += count; }  // into the rifle
    bool Put(const game::ObjID& bullets);                       // into the reserve; false: these aren't bullets

    struct Shot {
        game::answer::GS_SNIPERMODE_SHOT_ACK answer;
        std::vector<game::ObjID> won;
    };
    Shot Shoot(const game::proto::GS_SNIPERMODE_SHOT_REQ& asked, std::int64_t now);
    bool Renew(std::int64_t now);  // true: other enemies have just come
    game::answer::GS_INVEN_USE_RESOURCE_ACK Load(const game::proto::GS_INVEN_USE_RESOURCE_REQ& asked);
    game::answer::GS_MACHINEGUN_MODE_REWARD_ACK Reward(const game::proto::GS_MACHINEGUN_MODE_REWARD_REQ& asked);
    // Sets whether the player can man the machine gun. True: that has changed.
    bool SetManned(bool canBe) { return std::exchange(m_canBeManned, canBe) != canBe; }
    int Level() const { return m_level; }                       // of the sniper's tower
    std::int64_t ShotWithGun() const { return m_shotWithGun; }  // kills in all matches

private:
    std::vector<game::ObjID> Rise();  // raises the sniper's level if it is full, and returns the rewards
    static game::ObjID Target(int kind, int hitPoints, int way);
    static std::vector<game::ObjID> Enemies() { return {Target(1, 3, 0), Target(2, 5, 1)}; }
    std::vector<game::ObjID> m_targets = Enemies();
    std::int64_t m_clearedAt = 0;
    std::int64_t m_loaded = 2, m_sniperPoints = 0, m_gunPoints = 0, m_shotWithGun = 0;
    int m_reserve = 20, m_combo = 0, m_level = 1;  // m_level: the sniper's
    bool m_isAtEnd = false;                        // the sniper has also filled the highest level
    bool m_canBeManned = true;
};

}  // namespace peer
