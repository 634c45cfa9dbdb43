// The lock of a district that begins with a film, or of a building.
#pragma once
#include <functional>

#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDUnlock final : public BillboardDisplay {
public:
    using PARAM = Plate::Unlock;
    Bound<Button> btn_unLock{"btn_unLock"};
    Bound<Sprite> spr_unLock{"btn_unLock/spr_unLock"};
    Bound<SceneObject> fx_ui_unlock{"fx_ui_unlock"};

    GUI_HUDUnlock() : BillboardDisplay(eHUDMirroredTransform::Unlock, ForMenu | ForSniperView) {}
    // The message for a player who lacks the required building.
    static std::string GetUnlockRequirementMessage(std::string_view requiredBuilding, std::int64_t requiredLevel,
                                                   eBuildingKind kind);
    // Handles a touch on a locked building: calls `ask`, which asks the server to unlock it, or tells the player what
    // it takes.
    static void AskOrExplain(eBuildingKind kind, const std::function<void()>& ask);

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClick();
    void UnlockBuilding();
    PARAM m_param;
};

}  // namespace game
