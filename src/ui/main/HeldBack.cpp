/*
 * Keeps a total per resource of what is still held back, and tells the active bar to redraw
 * whenever a total changes.
 */
#include "ui/main/HeldBack.h"

#include <map>

namespace game {

static std::map<HeldBack::PointType, std::int64_t> s_held;  // never 0

static void Change(HeldBack::PointType type, std::int64_t amount) {
    if ((s_held[type] += amount) <= 0) s_held.erase(type);
    if (auto* const bar = ResourcePointTopMenuBar::GetActiveResourceTopMenuBar()) bar->UpdateTitleMenuBar();
}

HeldBack::HeldBack(PointType type, std::int64_t gained) : m_type(type) {
    auto* const bar = ResourcePointTopMenuBar::GetActiveResourceTopMenuBar();
    if (!bar || !bar->CheckActiveStatusByType(type)) return;
    bar->CancleChangeAni(type);
    // The upper limit is kept at 0 or more, as std::clamp requires. With 250 owned, 200 already
    // held and 100 gained, only 50 is held back.
    m_amount = std::clamp<std::int64_t>(bar->GetAmountPoint(type) - Of(type), 0, std::max<std::int64_t>(gained, 0));
    if (m_amount > 0) Change(type, m_amount);
}
void HeldBack::Release() {
    // Setting the amount to 0 makes a second call harmless, such as the destructor's after Land or
    // after a move.
    if (m_amount > 0) Change(m_type, -std::exchange(m_amount, 0));
}
void HeldBack::Land() {
    const std::int64_t landed = m_amount;
    Release();
    auto* const bar = ResourcePointTopMenuBar::GetActiveResourceTopMenuBar();
    if (bar && landed > 0) bar->InvokeResourceChangeEvent(m_type, landed, true);
}

std::int64_t HeldBack::Of(PointType type) {
    const auto held = s_held.find(type);
    return held == s_held.end() ? 0 : held->second;
}
bool HeldBack::Any() {
    return !s_held.empty();
}

}  // namespace game
