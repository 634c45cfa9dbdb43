// Manages the displays that float over objects of the world, the nearer above the farther. Closed ones are kept and
// used again for other objects, because many open and close while the camera moves.
//     GUIScene::WorldGUIManager()->OpenHUD<GUI_HUDTimedTaskPlate>(building, {.timedTaskID = task});
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "ui/system/GUIManager.h"
#include "ui/system/GUIScene.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"

namespace game {

class GUI_HUDObjectMenu;

enum class eHUDScaleFactor { TerritoryHUDScale, FieldHUDScale, BattleHUDScale };

// The scale of everything that floats over the world. WorldUIScaleAt takes the stage's factors for the nearest zoom,
// for the zoom at the start, and for the farthest.
struct WorldUIScale {
    Vec3 scale{1, 1, 1};
    float zoomRate = 0;  // -1: nearest, 0: as at the start, 1: farthest
};
WorldUIScale WorldUIScaleAt(const CameraZoom& zoom, Vec3 factors);

class WorldGUIManager final : public GUIManager, public WorldPlates {
public:
    enum eGUIDisplayLayer { World = 2, HUD = 3 };
    WorldGUIManager() : GUIManager({CONST_MANAGER_TOTAL_COUNT_BIT, 2, 3, 11}) {}
    int ManagerID() const override { return 1; }

    std::optional<CameraView> View() const;           // of the world's camera; none: there is no camera
    unsigned InTheWay() const { return m_inTheWay; }  // BillboardDisplay::MakesWay flags of this frame
    bool MenuShown() const { return m_inTheWay & BillboardDisplay::ForMenu; }
    void SetAllianceScreenOpen(bool isOpen) override { m_allianceScreenOpen = isOpen; }
    void SetCamera(Camera* camera) override;
    void MakeWayForMap(bool isOpen) override;
    void CleanUpAllHUDs();
    void RefreshLookup() override;
    void RefreshHUDs() override { RedrawAllDisplays(); }
    static void OnChangeCameraZoom();

    eHUDScaleFactor HUDScaleFactorIndex() const { return m_scaleFactorIndex; }
    void SetHUDScaleFactorIndex(eHUDScaleFactor index);
    const WorldUIScale& GetWorldUIScale();

    void OpenTerritoryObjectMenu(WorldTarget target, const std::vector<eWorldObjectOrder>& orders) override;
    void CloseTerritoryObjectMenu() override;
    void OpenFieldObjectMenu(WorldTarget target, const std::vector<eWorldObjectOrder>& orders) override;
    void CloseFieldObjectMenu() override;
    void CloseWorldObjectMenu();  // the menu of the current stage
    bool IsOpenedWorldObjectMenu(const ObjID& owner) const override;
    bool IsOpenedWorldObjectTerritoryNamePlate(const ObjID& owner) const;
    void SetPositionWorldObjectMenu(Vec3 position);
    void SetCheckWorldPosition(bool always);
    bool CheckShowWorldObjectMenu() const;  // true: icons make way for the menu
    GUI_HUDObjectMenu* FindObjectMenuDisplay(eWorldObjectOrder order) const;

    template <class D>
    D* FindOpenedDisplay() const {
        for (GUIDisplayBase* display : OpenedDisplays()) {
            if (D* found = dynamic_cast<D*>(display)) return found;
        }
        return nullptr;
    }

protected:
    std::vector<int> ReturnRegisteredDisplayLayerIDs() const override { return {World, HUD}; }
    void OnPreLoop() override;
    void OnPostLoop() override;
    bool DisplaysLayoutComparer(const GUIDisplayBase& lower, const GUIDisplayBase& upper) const override;
    void RepositionDisplays() override;
    void OnDisplayActivated(GUIDisplayBase& display) override;
    void OnDisplayUnactivated(GUIDisplayBase& display) override;

private:
    Component* MakeHUD(std::string_view id) override;
    void OpenPlate(IWorldObjUI& object, std::string_view name, const Param& param) override;
    void ClosePlate(const IWorldObjUI& object, std::string_view name) override;
    const Component* FindPlate(const IWorldObjUI& object, std::string_view name) const override;
    std::vector<BillboardDisplay*> OpenedMenus() const;
    void ForgetReserved(const GUIDisplayBase& display);

    std::vector<Ref<GUIDisplayBase>> m_reservedDisplays;
    Ref<GUI_HUDObjectMenu> m_menu;  // the last one opened; each frame asks, and there may be hundreds of plates
    eHUDScaleFactor m_scaleFactorIndex = eHUDScaleFactor::TerritoryHUDScale;
    unsigned m_inTheWay = 0;
    bool m_allianceScreenOpen = false;
    WorldUIScale m_lastWorldUIScale;
    std::optional<long> m_scaleFrame;  // the frame of m_lastWorldUIScale
};

}  // namespace game
