#include "ui/main/HeldBack.h"

#include <map>

namespace game {

static std::map<HeldBack::PointType, std::int64_t> s_held;  // never 0

void HeldBack::Release() {
    if (m_amount > 0 && (s_held[m_type] -= std::exchange(m_amount, 0)) <= 0) s_held.erase(m_type);
}
std::int64_t HeldBack::Of(PointType type) {
    const auto held = s_held.find(type);
    return held == s_held.end() ? 0 : held->second;
}
bool HeldBack::Any() {
    return !s_held.empty();
}

}  // namespace game
