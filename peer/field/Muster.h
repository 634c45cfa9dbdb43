// A friend in the player's guild who lives near him, and calls him to joint attacks on a mammoth: some minutes after
// they have met, then every six hours. He leaves soon after the player has come, and gives it up after ten minutes
// alone. Squads may also defend his base, and his soldiers help against Nora. Who attacks the mammoth alone is
// waited for, to lead the fight.
//     if (muster.Friend() != friendID) muster.Meet(friendID, player, Muster::kHome, now);
//     while (const auto time = muster.Due(now, {})) muster.GoOn(*time, 0);  // he calls, leaves, is there or home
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
    static constexpr Cell kHome{116, 79};  // where he settles, if nobody else has

    std::int64_t Friend() const { return m_friend; }  // 0: nobody
    void Meet(std::int64_t friendID, const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player, Cell home,
              std::int64_t now);
    game::ObjID Home() const;
    const std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT>& Bases() const { return m_bases; }  // his, or none

    // Some of his soldiers defend the player's base while somebody marches there.
    void Help(bool helps) { m_helps = helps && m_friend != 0; }
    std::vector<game::answer::INFO_SQUAD> Helpers() const;

    const std::optional<game::answer::INFO_FIELD_TASK>& March() const { return m_march; }  // none: he is at home
    bool IsCalling() const;                                                                // he may be joined
    // What he does next, if it is time. The player comes to him then; none: he doesn't.
    std::optional<std::int64_t> Due(std::int64_t now, std::optional<std::int64_t> playerComes) const;
    game::answer::INFO_FIELD_TASK GoOn(std::int64_t time, int squadsOfPlayer);  // that have come

private:
    void Call(std::int64_t time);
    void Describe(int squads);

    bool m_helps = false;
    Cell m_home;
    std::int64_t m_friend = 0, m_first = 0, m_last = -1;  // when he calls first, and when he has called
    game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT m_self;
    std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT> m_bases;
    std::optional<game::answer::INFO_FIELD_TASK> m_march;
};

}  // namespace peer
