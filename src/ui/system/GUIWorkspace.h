// The game's workspace: besides the windows it holds the plates that float over the world.
#pragma once
#include "ui/system/GUIWorkspaceBase.h"

namespace game {

class GUIWorkspace final : public GUIWorkspaceBase {
public:
    // Each shows the render layer of its name.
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
    // Where the windows have to put what should be seen at a place of the world, through its camera or another one.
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
