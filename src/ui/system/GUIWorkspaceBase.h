// What the window system has on the screen: its cameras, the panel that holds all displays, the areas that they are
// anchored to, and the blockers that stop touches.
#pragma once
#include <map>

#include "engine/Camera.h"
#include "engine/Widgets.h"

namespace game {

class GUIBorderCurtainBase;
class GUIDisplayBase;
class GUISceneBase;

class GUIWorkspaceBase : public Component {
public:
    Setting<float> m_defaultWidth{"m_defaultWidth", 1280}, m_defaultHeight{"m_defaultHeight", 720};
    Link<Camera> m_mainCamera{"m_mainCamera"};
    Links<Camera> m_fixedCameras{"m_fixedCameras"};
    Links<Panel> m_anchorableTargetPanels{"m_anchorableTargetPanels"};  // an area's id is its index here, from 1 on
    Link<Panel> m_screenUIRootPanel{"m_screenUIRootPanel"};
    Link<Panel> m_backBlockerPanel{"m_backBlockerPanel"};  // made when the scene has none

    void SetOwnerScene(GUISceneBase& scene);
    GUISceneBase* OwnerScene() const;
    void Initialize();
    virtual void InitForScene();
    Vec2 DefaultWorkspaceSize() const { return {m_defaultWidth, m_defaultHeight}; }
    Panel* ScreenUIRootPanel() const { return m_screenUIRootPanel; }
    Panel* GetAnchorableTargetPanel(int id) const;
    int GetAnchorableTargetPanelID(const Panel* panel) const;

    // Cameras, in the order of their depth.
    Camera* MainCamera() const { return m_mainCamera; }
    Camera* GetUICamera(int index) const;
    int GetUICameraIndex(const Camera* camera) const;
    int GetUICameraRenderLayer(int index) const;
    Camera* GetUICameraByName(std::string_view name) const;
    Camera* GetUICameraByRenderLayer(int layer) const;
    Camera* FindUICameraByRenderLayer(int layer) const;  // a camera that shows the layer
    bool ContainsUICamera(const Camera* camera) const { return GetUICameraIndex(camera) >= 0; }
    bool ContainsFixedCamera(const Camera* camera) const;
    Camera* GetTopMostActivatedUICamera() const;
    void EnableAllUICamera(bool show);
    void EnableUICamera(int layer, bool show);
    bool ActiveCamera() const { return m_activeCamera; }
    void ActiveAllUICamera(bool active);
    void AddDynamicUICamera(Camera* camera);
    void RemoveDynamicUICamera(Camera* camera);
    unsigned TurnOnUICameraByCullingMask(unsigned mask);  // returns the layers of the cameras that it turned on
    void RefreshCameraState(unsigned currentMask);

    // Changes which layers a camera shows, until it is reverted or for good.
    void OverwriteCameraCullingMask(int layer, unsigned mask);
    void RevertOverwrittenCameraCullingMask(int layer);
    void RevertOverwrittenAllCameraCullingMask();
    bool IsCameraCullingMaskOverwritten(int layer) const;
    void ActiveCameraCullingMask(int layer, unsigned mask, bool active);
    void ResetAllCameraCullingMask();

    void ActiveBlockerUnderDisplay(GUIDisplayBase* display, int relativeDepth);
    void ActiveBlockerTextureFillCenter(GUIDisplayBase* display);
    bool ActivatedBackgroundBlokder() const { return m_backBlockerPanel && m_backBlockerPanel->object().active(); }
    // While anyone holds the touch blocker, only the windows of SystemGUIManager get touches, such as message boxes.
    void AddTouchBlocker(std::string_view blockingID);
    void RemoveTouchBlocker(std::string_view blockingID, bool forceAll = false);
    void ClearAllTouchBlockers();
    bool IsTouchBlockerOn() const { return m_touchBlockerPanel && !m_touchBlockerIDs.empty(); }
    bool IsTouchBlockerOn(std::string_view blockingID) const;
    void HoldInputToWorld(bool holding);
    bool IsHoldingInputToWorld() const { return m_worldBlockerPanel && m_worldBlockerPanel->object().active(); }
    virtual bool IsTouchOnControl() const;
    bool ContainsInWorkspace(const SceneObject& target) const;
    void SetTouchBlockerPanelDepth(int depth);
    void SetWorldBlockerPanelDepth(int depth);
    void SetBorderCurtainPanelDepth(int depth);
    GUIBorderCurtainBase* BorderCurtain() const;

    static void NeedRefreshRegion() { s_needRefreshRegion = true; }  // at the end of this frame
    void RefreshWorkspaceRegion(bool fromUpdateAnchors);
    Vec2 SetSize() const;
    void SetSize(Vec2 size);

    void start() override;
    void lateUpdate() override;

protected:
    virtual void OnRefreshWorkspaceRegion() {}
    virtual void InitializeUISystem();

private:
    void CheckUICameraInstances(bool clear);
    Panel& MakeBlocker(SceneObject& parent);
    void SetUpBlocker(Panel& blocker, const char* name, int depth);
    void RefreshAnchorableTargetPanelsArea();
    template <class Call>
    void ForEachSwitchedCamera(const Call& call);  // the fixed cameras, which are on as the open displays need them

    static inline bool s_needRefreshRegion = false;

    Ref<GUISceneBase> m_scene;
    std::vector<Ref<Camera>> m_allCameras;
    std::map<int, unsigned> m_defaultCullingMasks, m_backupCullingMasks;  // by the camera's own layer
    Ref<Panel> m_touchBlockerPanel, m_worldBlockerPanel;
    std::map<std::string, int, std::less<>> m_touchBlockerIDs;  // ids that hold the touch blocker, with their counts
    Ref<GUIBorderCurtainBase> m_borderCurtain;
    bool m_inited = false, m_activeCamera = true;
};

}  // namespace game
