// The siege of a city. Who wins a fight there has the city for his guild, which keeps it from five minutes later:
// nobody here takes it back. Half an hour after that Old Guard is there again, and so is the next siege. Until the city
// is kept his guild may take its tower, too, which fires at the city or protects it.
//     if (siege.IsFoughtFor()) siege.Take();
#pragma once
#include <cstdint>
#include <optional>

#include "core/Enums.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_GUILD.h"
#include "net/answer/INFO_SEIZE.h"
#include "net/answer/INFO_SIMPLE.h"

namespace peer {

class Siege {
public:
    static constexpr game::ObjID kCity{game::EnumCategory::City, 945, 1}, kTower{game::EnumCategory::CityTower, 2, 1};
    static constexpr int kDamage = 1'000;  // of 10,000, by the tower

    void Begin(std::int64_t serverStart) { m_serverStart = m_begun = serverStart; }  // all times in seconds since 1970
    void Follow(const game::answer::INFO_GUILD_BASE& guild);                         // the player's; empty: he has none
    enum class News { Won, Lost };
    std::optional<News> GoOn(std::int64_t now);

    bool IsFoughtFor() const;  // false: it belongs to his guild already, or he has none
    void Take();
    void GiveUp();                                      // Old Guard comes at once
    bool IsTakenBy(const game::ObjID& guild) const;     // the city, or its tower
    bool IsHeld(const game::ObjID& cityOrTower) const;  // by his guild, while the siege goes on
    bool IsTowerFoughtFor() const;
    void TakeTower();
    bool Use(game::EnumCityTowerSkill skill);  // false: the tower isn't theirs, or does so already
    bool IsUnderFire() const { return m_skill == game::EnumCityTowerSkill::Attack; }
    void Station() { m_guard = m_guild; }  // his troops
    bool IsKept() const;                   // by his guild, until the next siege
    game::ObjID Keeper() const { return m_isOver ? Holder().GuildID : game::ObjID(); }  // until then; empty: nobody yet
    int Number() const { return m_number; }
    bool HasReward() const;  // of today, for the player
    void TakeReward();

    game::answer::INFO_SIMPLE_DESC_CITY Show() const;
    game::answer::INFO_GAMEOBJECT_DESC_CITY Describe() const;
    game::answer::INFO_SIMPLE_DESC_CITY_TOWER ShowTower() const;
    game::answer::INFO_GAMEOBJECT_DESC_CITY_TOWER DescribeTower() const;
    game::answer::INFO_SEIZE_INFO Holder(const game::ObjID& cityOrTower) const;
    game::answer::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK Ranking() const;
    std::int64_t Points() const;  // of all guilds

private:
    game::answer::INFO_GUILD_BASE Holder() const;
    std::int64_t NextStart() const;

    using Guild = std::optional<game::answer::INFO_GUILD_BASE>;
    game::answer::INFO_GUILD_BASE m_guild;
    Guild m_taker, m_towerTaker, m_guard;  // his guild at that time; none: Old Guard has them, nobody is on guard
    std::int64_t m_serverStart = 0, m_now = 0, m_begun = 0;
    std::int64_t m_taken = 0;  // when; 0: by nobody
    bool m_isOver = false;
    game::EnumCityTowerSkill m_skill{};
    int m_number = 1;
    std::int64_t m_rewarded = 0;  // the day
};

}  // namespace peer
