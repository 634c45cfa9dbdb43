// The siege of a city. Who wins a fight there has the city for his guild, which keeps it from five minutes later:
// nobody here takes it back. Half an hour after that Old Guard is there again, and so is the next siege.
//     if (siege.IsFoughtFor()) siege.Take();
#pragma once
#include <cstdint>
#include <optional>

#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_GUILD.h"
#include "net/answer/INFO_SIMPLE.h"

namespace peer {

class Siege {
public:
    static constexpr game::ObjID kCity{game::EnumCategory::City, 945, 1};

    void Begin(std::int64_t serverStart) { m_serverStart = m_begun = serverStart; }  // all times in seconds since 1970
    void Follow(const game::answer::INFO_GUILD_BASE& guild) { m_guild = guild; }     // the player's; empty: he has none
    enum class News { Won, Lost };
    std::optional<News> GoOn(std::int64_t now);

    bool IsFoughtFor() const;  // false: it belongs to his guild already, or he has none
    void Take();
    void GiveUp();                            // Old Guard comes at once
    bool IsKept() const { return m_isOver; }  // by his guild, until the next siege
    int Number() const { return m_number; }
    bool HasReward() const;  // of today, for the player
    void TakeReward();

    game::answer::INFO_SIMPLE_DESC_CITY Show() const;
    game::answer::INFO_GAMEOBJECT_DESC_CITY Describe() const;
    game::answer::INFO_GUILD_BASE Holder() const;
    game::answer::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK Ranking() const;
    std::int64_t Points() const;  // of all guilds

private:
    std::int64_t NextStart() const;

    game::answer::INFO_GUILD_BASE m_guild;
    std::int64_t m_serverStart = 0, m_now = 0, m_begun = 0;
    std::int64_t m_taken = 0;  // when; 0: by nobody
    bool m_isOver = false;
    int m_number = 1;
    std::int64_t m_rewarded = 0;  // the day
};

}  // namespace peer
