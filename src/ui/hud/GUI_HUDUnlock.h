// The lock of a district that opens without a battle, or of a building.
#pragma once
#include <functional>

#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDUnlock final : public BillboardDisplay {
public:
    struct PARAM {
        bool openable = false;
        eBuildingKind kind{};           // of the building; none for a district,
        std::function<void()> ClickCB;  // whose view hears of the first touch
    };
    Bound<Button> btn_unLock{"btn_unLock"};
    Bound<Sprite> spr_unLock{"btn_unLock/spr_unLock"};
    Bound<SceneObject> fx_ui_unlock{"fx_ui_unlock"};

    GUI_HUDUnlock() : BillboardDisplay(eHUDMirroredTransform::Unlock, ForMenu | ForSniperView) {}
    // What a player reads who lacks the building that it takes.
    static std::string GetUnlockRequirementMessage(std::string_view requiredBuilding, std::int64_t requiredLevel,
                                                   eBuildingKind kind);
    // What a touch on a locked building does: asks the server to unlock it, or tells the player what it takes.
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
