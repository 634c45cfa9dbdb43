#include "ui/hud/GUI_HUDBattleRewardDirector.h"

#include "engine/Named.h"
#include "ui/system/WorldGUIManager.h"

namespace game {

void GUI_HUDBattleRewardDirector::ReserveResourceDirector(const WorldTarget& target, std::vector<ObjID> rewards,
                                                          const RewardFlight& flight) {
    WorldGUIManager* const manager = GUIScene::WorldGUIManager();
    if (!manager || rewards.empty()) return;
    std::ranges::stable_sort(rewards, {}, &ObjID::ContentID);
    manager->OpenHUD<GUI_HUDBattleRewardDirector>(target, {.RewardList = std::move(rewards), .flight = flight});
}

void GUI_HUDBattleRewardDirector::OnRefreshed(const Param& param, bool opening) {
    if (const PARAM* const given = param.As<PARAM>()) return Director.Play(*this, given->RewardList, given->flight);
    if (opening) Close();
}
void GUI_HUDBattleRewardDirector::OnClosed(bool) {
    Director.Clear();
}

static const Named<GUI_HUDBattleRewardDirector> s_named;

}  // namespace game
