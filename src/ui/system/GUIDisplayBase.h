// One unit of the window system: a window, a popup, a message box, a toast, a bar, or a plate in the world. The scene
// builds it once from its template, and then opens, refreshes and closes it as often as needed:
//     building     OnBuilt
//     opening      sets the TakeParam field, then calls OnOpened, all Asks and Draws methods, and OnRefreshed
//     each frame   OnLoop; before the first one, OnLoopStart
//     refreshing   when it is opened again while open: without OnOpened, and Asks methods only for a new parameter
//     redrawing    after each login, and when the language changes: only the Draws methods. A login is followed by the
//                  Asks methods
//     closing      OnClosed; the display is destroyed after its closed lifetime
// A display that throws in one of these hooks is logged and closed; the others go on.
#pragma once
#include "core/Param.h"
#include "engine/Widgets.h"
#include "ui/system/GUIDisplaySetting.h"

namespace game {

class GUIManagerBase;
class GUISceneBase;

enum class eDisplayState { None, Terminating, Building, Closed, Closing, Opening, Opened };

class GUIDisplayBase : public Component {
public:
    // Settings of the template.
    Setting<std::string> m_objectID{"m_objectID"};
    Setting<float> m_closedLifeTime{"m_closedLifeTime", 1};  // seconds until a closed display is destroyed; -1: never
    Setting<bool> m_alwaysTopInLayer{"m_alwaysTopInLayer", false};

    Event<void(GUIDisplayBase&, const Param&, bool)> onOpenedCallback, onOpenedOnceCallback;
    Event<void(GUIDisplayBase&, bool forced)> onClosedCallback, onClosedOnceCallback;
    Event<void(GUIDisplayBase&, const Param&)> onNotifyCallback;

    const std::string& ObjectID() const { return m_objectID.value; }
    const std::string& PrefabID() const { return m_prefabID; }
    void SetPrefabID(std::string_view id);  // only the first call counts
    int InstanceID() const { return m_instanceID; }
    int OpenStamp() const { return m_openStamp; }  // higher for displays that were opened later
    GUISceneBase* OwnerScene() const;
    void SetOwnerScene(GUISceneBase& scene);
    Panel* RootPanel() const { return m_rootPanel; }
    GUIDisplaySetting* DisplaySetting() const;

    bool IsTerminating() const { return m_state == eDisplayState::Terminating; }
    bool IsBuilding() const { return m_state == eDisplayState::Building; }
    bool IsBuilt() const { return m_state > eDisplayState::Building; }
    bool IsClosed() const { return m_state < eDisplayState::Closing; }
    bool IsClosing() const { return m_state == eDisplayState::Closing; }
    bool IsOpening() const { return m_state == eDisplayState::Opening; }
    bool IsOpened() const { return m_state == eDisplayState::Opened; }
    bool IsRefreshing() const { return m_refreshing; }
    bool IsRedrawing() const { return m_redrawing; }  // lists stay where the player has scrolled to
    bool Shown() const { return IsOpened() && m_rootPanel && m_rootPanel->object().active(); }
    bool CollectableAsGarbage() const { return m_closedLifeTime >= 0 && !IsOpened() && m_closedTimeStamp > 0; }

    void Build();
    void Open(const Param& param = {});
    void Refresh(const Param& param = {});
    void Redraw();  // nobody has asked for the display, so what the player has chosen or typed stays
    void DrawSoon() { m_drawSoon = true; }  // runs the Draws methods in the next loop, once for any number of calls
    void MainLoop();
    void Close(bool forced = false);  // a display that is opening closes right afterwards
    void Terminate();
    void Show(bool show);  // a hidden display stays open
    bool CanShow() const { return m_canShow; }
    bool ApplyVisibleCondition();

    // Whether clicks and keys are ignored: while they are held, and always unless the display is open.
    bool HoldCtrlEvent() const { return (!IsOpening() && !IsOpened()) || m_holdCtrlEvent; }
    void SetHoldCtrlEvent(bool hold) { m_holdCtrlEvent = hold; }

    bool AlwaysTopInLayer() const { return m_alwaysTopInLayer; }
    void SetAlwaysTopInLayer(bool top);
    int DisplayLayerPriority() const { return m_displayLayerPriority; }
    void SetDisplayLayerPriority(int priority);
    int DefaultDisplayPanelDepth() const;
    int CurrentDisplayPanelDepth() const;
    void SetCurrentDisplayPanelDepth(int depth);
    int CurrentDisplayHighestPanelDepth() const;
    void RepositionSubPanelsDepth();
    int RenderLayer() const;
    unsigned RenderCullingMask() const;

    float ClosedLifeTime() const { return m_closedLifeTime; }
    void SetClosedLifeTime(float seconds) { m_closedLifeTime = seconds < 0 ? -1 : seconds; }
    double ClosedTimeStamp() const { return m_closedTimeStamp; }
    bool BlockOtherBGM() const { return m_blockOtherBGM; }
    bool NeedUpdateRegion() const { return m_needUpdateRegion; }

    bool BlockedKeyInputOnThis() const { return DisplayBlocker() || CutoffAnyKeyInput(); }
    bool BlockedTouchInputOnThis() const { return DisplayBlocker() || CutoffAnyTouchInput(); }
    bool NotifyKeyDown(Key pressedKey);
    bool NotifyTouch(SceneObject* target, bool pressed);
    void NotifyWorkspaceRegionChanged();
    void NotifyLowMemory();

    virtual int DisplayLayerID() const = 0;
    virtual int DisplayLayerDepth() const = 0;
    virtual GUIManagerBase* GuiManager() const = 0;
    virtual bool DisplayBlocker() const = 0;  // displays below get no input
    virtual bool UseAnyKeyInput() const = 0;
    virtual bool CutoffAnyKeyInput() const = 0;
    virtual bool UseAnyTouchInput() const = 0;
    virtual bool CutoffAnyTouchInput() const = 0;
    virtual bool BackBlockerTextureFillCenter() const = 0;

    void awake() override;
    void onDestroy() override;

protected:
    // Steps of the window system. A window's own steps belong in the On... hooks below.
    virtual bool CheckRootPanel() const { return true; }
    virtual void AttachDisplayToParentOnPreBuild();
    virtual void ProcessPreOnBuild() {}
    virtual void ProcessPostOnBuild() {}
    virtual void ProcessPreOnOpen() {}
    virtual void ProcessPostOnOpen() {}
    virtual void ProcessPreOnClose(bool /*forced*/) {}
    virtual void ProcessPostOnClose(bool /*forced*/) {}
    virtual void ProcessPreOnTerminate() {}
    virtual void ProcessPostOnTerminate() {}
    virtual bool IsVisibleCondition() const { return true; }
    virtual void RefreshIfVisible() {}
    virtual bool OnKeyDown(Key /*key*/) { return false; }
    virtual bool OnTouched(SceneObject* /*target*/, bool /*pressed*/) { return false; }
    virtual void OnChangedWorkspaceRegion() {}
    virtual void OnLowMemory() {}

    virtual void OnBuilt() {}
    virtual void OnOpened(const Param& /*param*/) {}
    virtual void OnRefreshed(const Param& /*param*/, bool /*opening*/) {}
    virtual void OnClosed(bool /*forced*/) {}
    virtual void OnTerminated() {}
    virtual void OnLoopStart() {}
    virtual void OnLoop() {}

    // To be called in OnBuilt. Opening sets the field to the parameter that was passed, or empties it. A refresh with a
    // parameter replaces it.
    template <class T>
    void TakeParam(T& field) {
        m_takeParam = [&field](const Param& param, bool opening) {
            const T* const given = param.As<T>();
            if (given) {
                field = *given;
            } else if (opening) {
                field = {};
            }
            return given != nullptr;
        };
    }
    // The method resets the player's choices. It runs before drawing, when the display opens or gets a new parameter.
    template <class T, class D>
    void TakeParam(T& field, void (D::*begin)()) {
        TakeParam(field);
        m_begin = {static_cast<D*>(this), begin};
    }
    // The same for a display that needs its parameter: without one it doesn't open.
    template <class T, class... Begin>
    void NeedParam(T& field, Begin... begin) {
        TakeParam(field, begin...);
        m_needsParam = true;
    }
    // Closes the display after this time, counted from the latest call. 0: it stays open.
    void CloseAfter(double seconds);
    bool ClosesByItself() const { return m_closingTime > 0; }
    // Runs a step. False: it threw an exception, which is logged under this name and reported.
    template <class F>
    bool Step(std::string_view name, F&& step) {
        try {
            step();
            return true;
        } catch (const std::exception& failure) {
            ReportFailure(name, &failure);
        } catch (...) {
            ReportFailure(name, nullptr);
        }
        return false;
    }
    void InvokeNotifyEvent(const Param& param);
    void InvokeNotifyToParent(const Param& param);
    void SetBlockOtherBGM(bool block) { m_blockOtherBGM = block; }
    void SetNeedUpdateRegion(bool need) { m_needUpdateRegion = need; }

    std::vector<Callable<void()>> m_parts;     // the Draws methods, in the order of their calls
    std::vector<Callable<void()>> m_requests;  // the Asks methods

private:
    void Wake();
    void CheckVisibleCondition(bool prework);
    bool RunRefreshed(const Param& param, bool opening);
    void DrawParts();
    void ReportFailure(std::string_view step, const std::exception* failure) const;

    std::function<bool(const Param&, bool opening)> m_takeParam;
    Callable<void()> m_begin;
    Ref<Panel> m_rootPanel;
    Ref<GUISceneBase> m_scene;
    std::string m_prefabID;
    eDisplayState m_state = eDisplayState::None;
    int m_instanceID = 0, m_openStamp = 0, m_displayLayerPriority = 0;
    double m_closedTimeStamp = 0;  // 0: not closed since it was last opened
    double m_closingTime = 0;      // 0: it doesn't close by itself
    bool m_needsParam = false, m_woken = false, m_firstLoop = false, m_refreshing = false, m_redrawing = false,
         m_holdCtrlEvent = false, m_closeAsked = false, m_drawSoon = false;
    bool m_canShow = true, m_blockOtherBGM = false, m_needUpdateRegion = true;
};

}  // namespace game
