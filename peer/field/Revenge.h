// Nora's revenge: who has plundered her twice hears from her some minutes later, at most once a day. Her march takes
// long enough to get ready for it. His walls and who is at home defend his base, and a truce keeps her away; else he
// loses a little iron and some soldiers. His missiles cost her some first, and for a day from then on she fires one
// at each attack that he leads alone.
//     while (const auto time = revenge.Due(now)) …  // she leaves, is there, or is home again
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
    bool IsWary(std::int64_t now) const { return m_last <= now && now < m_last + kDayMS; }  // and fires at his marches
    void Leave(const game::answer::INFO_SIMPLE_GAMEOBJECT& home, const game::answer::INFO_GAMEOBJECT& target);
    bool Face(const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player);  // true: he is stronger or weaker now
    void TurnBack();
    void Rest() { m_march.reset(), m_leaves.reset(); }  // until he plunders her again

private:
    int m_suffered = 0, m_marches = 0;
    std::int64_t m_last = -kDayMS;  // when she left, or will
    std::optional<std::int64_t> m_leaves;
    std::int64_t m_faced = 0;  // the power of who defends himself
    std::optional<game::answer::INFO_FIELD_TASK> m_march;
};

}  // namespace peer
