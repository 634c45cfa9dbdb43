/*
 * Sorts a copy of the rewards by content ID and hands them to the flights. An empty list closes a
 * plate that is just opening, but leaves an open one alone.
 */
#include "ui/hud/GUI_HUDBattleRewardDirector.h"

#include <algorithm>

#include "engine/Named.h"

namespace game {

void GUI_HUDBattleRewardDirector::OnRefreshed(const Param& param, bool opening) {
    std::vector<ObjID> rewards = param.Get<PARAM>().rewards;
    std::ranges::stable_sort(rewards, {}, &ObjID::ContentID);
    if (!rewards.empty()) return Director.Play(*this, rewards, {});
    if (opening) Close();
}
void GUI_HUDBattleRewardDirector::OnClosed(bool) {
    Director.Clear();
}

static const Named<GUI_HUDBattleRewardDirector> s_named;

}  // namespace game
