/*
 * Keeps the list of HUDs that belong to a world object, so that they can be closed together.
 */
#include "world/IWorldObjUI.h"

#include "ui/system/GUIDisplayBase.h"

namespace game {

void IWorldObjUI::describe(engine::Class<IWorldObjUI>& c) {
    c.message<&IWorldObjUI::OnClick>("OnClick");
}
engine::Vec3 IWorldObjUI::MovingPlace() const {
    return object().position();
}

void IWorldObjUI::RegisterHUD(engine::Component& hud) {
    // Registering the same HUD twice leaves one entry.
    UnregisterHUD(hud);
    m_huds.emplace_back(hud);
}
void IWorldObjUI::UnregisterHUD(engine::Component& hud) {
    // Also drops HUDs that no longer exist.
    std::erase_if(m_huds, [&](const auto& each) { return !each || each.get() == &hud; });
}
void IWorldObjUI::CloseHUDs() {
    // Empties the list first, so a HUD that unregisters itself while closing doesn't change the
    // list being walked.
    for (const auto& hud : std::exchange(m_huds, {})) {
        if (auto* display = static_cast<GUIDisplayBase*>(hud.get())) display->Close();
    }
}

}  // namespace game
