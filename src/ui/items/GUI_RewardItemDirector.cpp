/*
 * Opens a window in which rewards fly to the player's bag. ReserveResourceDirector drops the
 * categories that don't belong there and passes the rest to ReserveResourceDirectorShowALL, which
 * sorts them, opens the window and starts its Director.
 */
#include "ui/items/GUI_RewardItemDirector.h"

#include "engine/Named.h"
#include "ui/system/GUIScene.h"
#include "world/Gains.h"

namespace game {

GUI_RewardItemDirector* GUI_RewardItemDirector::ReserveResourceDirector(std::vector<ObjID> rewards,
                                                                        const RewardFlight& flight) {
    std::erase_if(rewards, [](const ObjID& reward) {
        switch (reward.Category()) {
            case EnumCategory::Item:
            case EnumCategory::Treasure:
            case EnumCategory::Element:
            case EnumCategory::Package:
                return false;
            default:
                return true;
        }
    });
    return ReserveResourceDirectorShowALL(std::move(rewards), flight);
}

GUI_RewardItemDirector* GUI_RewardItemDirector::ReserveResourceDirectorShowALL(std::vector<ObjID> rewards,
                                                                               const RewardFlight& flight) {
    // Tested after the filter, so a list of nothing but resources opens no window.
    if (rewards.empty()) return nullptr;
    // Brings rewards with the same content together. Being stable, the sort keeps their given
    // order among themselves.
    std::ranges::stable_sort(rewards, {}, &ObjID::ContentID);
    auto* const window = Open<GUI_RewardItemDirector>();
    if (window) window->Director.Play(*window, rewards, flight);
    return window;
}

void Gains::FlyToBag(std::vector<ObjID> items) {
    // Uses the default flight and ignores the window, which may be null.
    GUI_RewardItemDirector::ReserveResourceDirector(std::move(items));
}

void GUI_RewardItemDirector::OnClosed(bool) {
    Director.Clear();
}

static const Named<GUI_RewardItemDirector> s_named;

}  // namespace game
