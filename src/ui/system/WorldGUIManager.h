// The displays that float over objects of the world, the nearer above the farther. Closed ones wait here for another
// object, since many open and close while the camera moves.
//     GUIScene::WorldGUIManager()->OpenHUD<GUI_HUDTimedTaskPlate>(building, {.timedTaskID = task});
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "ui/system/GUIManager.h"
#include "ui/system/GUIScene.h"
#include "world/IWorldObjUI.h"
#include "world/WorldObjectManager.h"
#include "world/camera/GameCameraController.h"

namespace game {

class GUI_HUDObjectMenu;

enum class eHUDScaleFactor { TerritoryHUDScale, FieldHUDScale, BattleHUDScale };

// How large what floats over the world is, when the stage's factors are those of the nearest camera, of where it
// started and of the farthest.
struct WorldUIScale {
    Vec3 scale{1, 1, 1};
    float zoomRate = 0;  // from -1 for the nearest over 0 for the start to 1 for the farthest
};
WorldUIScale WorldUIScaleAt(const CameraZoom& zoom, Vec3 factors);

struct HUDOptions {
    std::string_view id = {};   // of another template than the class's own
    bool duplicatable = false;  // even if the object has one of this class
};

// An object of the world, or the id of one.
class WorldTarget {
public:
    WorldTarget(IWorldObjUI* object) : m_object(object) {}
    WorldTarget(const ObjID& id) : m_object(WorldObjectManager::FindWorldObject(id)) {}
    explicit operator bool() const { return m_object; }
    IWorldObjUI* operator->() const { return m_object; }
    IWorldObjUI& operator*() const { return *m_object; }

private:
    IWorldObjUI* m_object;
};

class WorldGUIManager final : public GUIManager {
public:
    enum eGUIDisplayLayer { World = 2, HUD = 3 };
    WorldGUIManager() : GUIManager({CONST_MANAGER_TOTAL_COUNT_BIT, 2, 3, 11}) {}
    int ManagerID() const override { return 1; }

    // An object's second one of a class is the first, refreshed. Null without an object.
    template <class D>
    D* OpenHUD(WorldTarget target, typename D::PARAM param, const HUDOptions& options = {}) {
        return OpenHUD<D>(target, Param(std::move(param)), options);
    }
    template <class D, std::same_as<Param> P = Param>
    D* OpenHUD(WorldTarget target, const P& param = {}, const HUDOptions& options = {}) {
        if (!target) return nullptr;
        const std::string_view id = options.id.empty() ? std::string_view(DisplayID<D>()) : options.id;
        if (D* open = options.duplicatable ? nullptr : FindHUD<D>(target)) {
            if (options.id.empty() || open->PrefabID() == id) open->Refresh(param);
            return open;
        }
        D* display = dynamic_cast<D*>(TakeReserved(id));
        if (!display) display = dynamic_cast<D*>(OwnerScene()->CreateDisplay(id, true));
        if (display) display->OpenOver(*target, param);
        return display;
    }
    template <class D>
    D* FindHUD(WorldTarget target) const {
        if (!target) return nullptr;
        for (const auto& hud : target->HUDs()) {
            D* found = dynamic_cast<D*>(hud.get());
            if (found && found->IsOpened()) return found;
        }
        return nullptr;
    }
    template <class D>
    void CloseHUD(WorldTarget target) {
        if (D* open = FindHUD<D>(target)) open->Close();
    }
    // What a view says of each of its plates whenever it refreshes.
    template <class D>
    D* KeepHUD(WorldTarget target, bool wanted, typename D::PARAM param) {
        return KeepHUD<D>(target, wanted, Param(std::move(param)));
    }
    template <class D, std::same_as<Param> P = Param>
    D* KeepHUD(WorldTarget target, bool wanted, const P& param = {}) {
        if (wanted) return OpenHUD<D>(target, param);
        CloseHUD<D>(target);
        return nullptr;
    }
    unsigned InTheWay() const { return m_inTheWay; }  // in this frame: of BillboardDisplay::MakesWay
    bool MenuShown() const { return m_inTheWay & BillboardDisplay::ForMenu; }
    void SetAllianceScreenOpen(bool open) { m_allianceScreenOpen = open; }  // some plates make way for it, too
    void CleanUpAllHUDs();
    void RefreshLookup();  // all turn to the camera
    static void OnChangeCameraZoom();

    eHUDScaleFactor HUDScaleFactorIndex() const { return m_scaleFactorIndex; }
    void SetHUDScaleFactorIndex(eHUDScaleFactor index);
    const WorldUIScale& GetWorldUIScale();

    // The orders that the player can give to an object. One menu is open at a time.
    void OpenTerritoryObjectMenu(WorldTarget target, const std::vector<eWorldObjectOrder>& orders);
    void CloseTerritoryObjectMenu();
    void OpenFieldObjectMenu(WorldTarget target, const std::vector<eWorldObjectOrder>& orders);
    void CloseFieldObjectMenu();
    void CloseWorldObjectMenu();  // that of the current stage
    bool IsOpenedWorldObjectMenu(const ObjID& owner) const;
    bool IsOpenedWorldObjectTerritoryNamePlate(const ObjID& owner) const;
    void SetPositionWorldObjectMenu(Vec3 position);
    void SetCheckWorldPosition(bool always);
    bool CheckShowWorldObjectMenu() const;  // one is shown, so icons make way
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
    GUIDisplayBase* TakeReserved(std::string_view id);  // null when none waits
    std::vector<BillboardDisplay*> OpenedMenus() const;

    std::vector<Ref<GUIDisplayBase>> m_reservedDisplays;
    eHUDScaleFactor m_scaleFactorIndex = eHUDScaleFactor::TerritoryHUDScale;
    unsigned m_inTheWay = 0;
    bool m_allianceScreenOpen = false;
    WorldUIScale m_lastWorldUIScale;
    std::optional<long> m_scaleFrame;  // when that was computed
};

}  // namespace game
