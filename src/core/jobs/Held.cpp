/*
 * Counts the living holders of each Hold and raises Changed only when a count goes from 0 to 1 or
 * back to 0.
 */
#include "core/jobs/Held.h"

#include <map>

namespace game {

engine::Event<void(Hold, bool)> Held::Changed;
static std::map<Hold, int> s_holders;

Held::Held(std::initializer_list<Hold> holds) : m_holds(holds) {
    for (const Hold hold : m_holds) {
        if (++s_holders[hold] == 1) Changed(hold, true);
    }
}
Held::~Held() {
    for (const Hold hold : m_holds) {
        if (--s_holders[hold] == 0) Changed(hold, false);
    }
}
bool Held::Is(Hold hold) {
    return s_holders[hold] > 0;
}

}  // namespace game
