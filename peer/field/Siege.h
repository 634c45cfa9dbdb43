// The siege of a city. A player who wins a fight there takes the city for his guild. Five minutes later the siege is
// over and the guild keeps the city, since nobody takes it back here. Half an hour after that Old Guard is back, and
// the next siege begins. During a siege the guild may also take the tower, which fires at the city or protects it.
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
    static constexpr int kDamage = 1'000;  // loss of power by the tower's fire, of 10,000

    void Begin(std::int64_t serverStart) { m_serverStart = m_begun = serverStart; }  // all times in seconds since 1970
    void Follow(const game::answer::INFO_GUILD_BASE& guild);                         // the player's guild; empty: none
    enum class News { Won, Lost };
    std::optional<News> GoOn(std::int64_t now);

    bool IsFoughtFor() const;  // whether the player's guild can fight for the city now
    void Take();
    void GiveUp();                                      // Old Guard has the city again at once
    bool IsTakenBy(const game::ObjID& guild) const;     // the city, or its tower
    bool IsHeld(const game::ObjID& cityOrTower) const;  // by the player's guild, during the siege
    bool IsTowerFoughtFor() const;
    void TakeTower();
    bool Use(game::EnumCityTowerSkill skill);  // false: the guild lacks the tower, or uses the skill already
    bool IsUnderFire() const { return m_skill == game::EnumCityTowerSkill::Attack; }
    void Station() { m_guard = m_guild; }  // the player's troops stand guard
    bool IsKept() const;                   // the player's guild has the city until the next siege
    game::ObjID Keeper() const { return m_isOver ? Holder().GuildID : game::ObjID(); }  // empty during the siege
    int Number() const { return m_number; }
    bool HasReward() const;  // the player can take today's reward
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
    Guild m_taker, m_towerTaker, m_guard;  // who took the city, the tower, or stands guard; none: Old Guard, or nobody
    std::int64_t m_serverStart = 0, m_now = 0, m_begun = 0;
    std::int64_t m_taken = 0;  // when the city was taken; 0: it wasn't
    bool m_isOver = false;
    game::EnumCityTowerSkill m_skill{};
    int m_number = 1;
    std::int64_t m_rewarded = 0;  // day of the last reward
};

}  // namespace peer
