// A friend from the player's guild, who lives near him and calls him to joint attacks on a mammoth: first some minutes
// after they have met, then every six hours. The friend leaves soon after the player has come, and gives up after ten
// minutes alone. The player's squads may defend the friend's base, and the friend's soldiers help against Nora. When
// the player attacks the mammoth alone, his squads wait there for him to lead the fight.
//     if (muster.Friend() != friendID) muster.Meet(friendID, player, Muster::kHome, now);
//     while (const auto time = muster.Due(now, {})) muster.GoOn(*time, 0);  // the friend's next step
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_SIMPLE.h"
#include "peer/field/Middle.h"

namespace peer {

class Muster {  // all times are game time in milliseconds
public:
    static constexpr game::ObjID kTarget{game::EnumCategory::Monster, 7, 7};
    static constexpr int kTargetX = 115, kTargetY = 87;
    static constexpr Cell kHome{116, 79};  // where the friend settles, if the place is free

    std::int64_t Friend() const { return m_friend; }  // 0: nobody
    void Meet(std::int64_t friendID, const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player, Cell home,
              std::int64_t now);
    void ShowGuildOf(const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player);  // its tag and flag may be new
    game::ObjID Home() const;
    const std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT>& Bases() const { return m_bases; }  // the friend's, or none

    // Some of the friend's soldiers defend the player's base while somebody marches there.
    void Help(bool helps) { m_helps = helps && m_friend != 0; }
    std::vector<game::answer::INFO_SQUAD> Helpers() const;

    const std::optional<game::answer::INFO_FIELD_TASK>& March() const { return m_march; }  // none: the friend is home
    bool IsCalling() const;                                                                // the player may join now
    // When the friend does his next step, if it is time. `playerComes`: when the player gets to him; none: he doesn't.
    std::optional<std::int64_t> Due(std::int64_t now, std::optional<std::int64_t> playerComes) const;
    game::answer::INFO_FIELD_TASK GoOn(std::int64_t time, int squadsOfPlayer);  // squadsOfPlayer: how many have come

private:
    void Call(std::int64_t time);
    void Describe(int squads);

    bool m_helps = false;
    Cell m_home;
    std::int64_t m_friend = 0, m_first = 0, m_last = -1;  // times of his first and his latest call
    game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT m_self;
    std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT> m_bases;
    std::optional<game::answer::INFO_FIELD_TASK> m_march;
};

}  // namespace peer
