// Nora's revenge. Some minutes after the player has plundered her twice she marches to his base, at most once a day,
// and slowly enough for him to get ready. A truce keeps her away; otherwise walls and the squads at home defend the
// base, after missiles have cost her some soldiers. A defeat costs the player a little iron and some soldiers. For a
// day after she has set out, Nora fires a missile at each attack that he leads alone.
//     while (const auto time = revenge.Due(now)) …  // she leaves, arrives, or is home again
#pragma once
#include <cstdint>
#include <optional>

#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SIMPLE.h"
#include "peer/Clock.h"

namespace peer {

class Revenge {  // all times are game time in milliseconds
public:
    void Suffer(int plunders, std::int64_t now);
    std::optional<std::int64_t> Due(std::int64_t now) const;

    const std::optional<game::answer::INFO_FIELD_TASK>& March() const { return m_march; }  // none: she is at home
    bool IsComing() const;
    // While she is wary, Nora fires at the player's marches.
    bool IsWary(std::int64_t now) const { return m_left <= now && now < m_left + kDayMS; }
    void Leave(const game::answer::INFO_SIMPLE_GAMEOBJECT& home, const game::answer::INFO_GAMEOBJECT& target);
    bool Face(const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player);  // true: the player's power has changed
    void TurnBack();
    void Rest() { m_march.reset(), m_leaves.reset(); }  // until the player plunders her again

private:
    int m_suffered = 0, m_marches = 0;
    std::int64_t m_last = -kDayMS;  // when Nora last wanted to leave, or will
    std::int64_t m_left = -kDayMS;  // when she last left; a truce may have kept her at home since
    std::optional<std::int64_t> m_leaves;
    std::int64_t m_faced = 0;  // the player's power at the last call of Face
    std::optional<game::answer::INFO_FIELD_TASK> m_march;
};

}  // namespace peer
