/*
 * Collects the rewards of boxes opened shortly after one another, hands them over in one batch a
 * second after the latest refresh, and closes.
 */
#include "ui/items/GUI_BoxReward.h"

#include "engine/Named.h"
#include "ui/items/GUI_RewardItemDirector.h"

namespace game {

void GUI_BoxReward::OnRefreshed(const Param& param, bool opening) {
    if (!param) return;
    if (opening) m_waiting.clear();
    m_waiting.insert(m_waiting.end(), m_param.rewards.begin(), m_param.rewards.end());
    m_rewarding.stop();
    m_rewarding = run(Reward());
}
Routine GUI_BoxReward::Reward() {
    constexpr float kInterval = 0.1f;  // seconds, from one to the next
    co_await seconds(1);
    // Emptying the list here keeps a refresh during the last wait from sending the same rewards
    // twice.
    const auto rewards = std::exchange(m_waiting, {});
    GUI_RewardItemDirector::ReserveResourceDirectorShowALL(rewards, {.startInterval = kInterval, .oneByOne = false});
    co_await seconds(0.5f + kInterval * static_cast<float>(rewards.size()));
    Close();
}

static const Named<GUI_BoxReward> s_named;

}  // namespace game
