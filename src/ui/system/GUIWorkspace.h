// The game's workspace. Besides the windows it holds the plates that float over the world.
#pragma once
#include "ui/system/GUIWorkspaceBase.h"

namespace game {

class GUIWorkspace final : public GUIWorkspaceBase {
public:
    // Each value stands for the render layer of the same name.
    enum class UICameraLayer {
        C4,
        UICAM_Floor,
        UI,
        UI_MainMenuGroup,
        UI_HighlightGroup,
        UICAM_Overlay,
        UICAM_Video,
        UICAM_Tutorial,
        UICAM_Spine,
        UICAM_System,
        TransparentFX
    };
    static int GetRenderLayer(UICameraLayer layer);

    Setting<std::vector<Vec3>> m_WorldUIScaleFactors{"m_WorldUIScaleFactors"};
    Panel* WorldUIRootPanel() const { return m_worldUIRootPanel; }
    Camera* WorldUICamera() const { return m_worldUICamera; }
    void SetWorldUICamera(Camera* camera);
    Vec3 GetWorldUIScaleFactor(int index) const;
    Camera* GetLowMostActivatedScreenUICamera() const;
    void TurnOnDummyDragCamera(bool active);
    // Where to put a window's object so that it appears over this place of the world. `view` is the camera that sees
    // the place; null: the current one.
    //     goArrow->setPosition(GUIWorkspace::PlaceOf(troop->Position()));
    static Vec3 PlaceOf(Vec3 placeInWorld, const Camera* view = nullptr);
    void SetScreenInfos();

protected:
    void InitializeUISystem() override;
    void OnRefreshWorkspaceRegion() override;

private:
    void CreateWorldUIRoot();
    void OnNotifyDisplay(unsigned flags);
    Ref<Panel> m_worldUIRootPanel;
    Ref<Camera> m_worldUICamera;
};

}  // namespace game
