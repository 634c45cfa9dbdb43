// Holds one group of open displays and decides which lies above which. Each display has a single number for this, its
// panel depth. It packs manager, layer, "always on top", depth in the layer, and priority.
#pragma once
#include <functional>
#include <map>
#include <vector>

#include "core/Param.h"
#include "engine/Widgets.h"

namespace game {

class GUIDisplayBase;
class GUISceneBase;

// How many of a panel depth's 20 bits each part takes. One more bit says "always on top", and the rest is for the
// panels inside of a display.
struct PanelDepthBits {
    int manager = 0, layer = 0, layerDepth = 0, priority = 0;
};

class GUIManagerBase : public Object {
public:
    static constexpr int CONST_BITRANGE_TOTAL = 20;
    static constexpr int BITRANGE_PANELDEPTH_TOPINLAYER = 1;

    explicit GUIManagerBase(PanelDepthBits bits) : m_bits(bits) {}
    virtual int ManagerID() const = 0;  // displays of managers with a higher id lie above

    void SetOwnerScene(GUISceneBase& scene);
    GUISceneBase* OwnerScene() const;
    void Initialize();
    void Term(bool fromDestroy = false);
    void MainLoop();

    // The open displays, the topmost last.
    std::vector<GUIDisplayBase*> OpenedDisplays() const;
    void CloseAllDisplays(const std::function<bool(const GUIDisplayBase&)>& except = {});
    void RedrawAllDisplays();
    void CheckDisplaysLayout();
    void SetDirtyDisplaysLayout() { m_checkDisplayLayout = true; }

    int MAXVALUE_PANELDEPTH_MANAGERID() const { return (1 << m_bits.manager) - 1; }
    int MAXVALUE_PANELDEPTH_LAYERID() const { return (1 << m_bits.layer) - 1; }
    int MAXVALUE_PANELDEPTH_LAYERDEPTH() const { return (1 << m_bits.layerDepth) - 1; }
    int MAXVALUE_PANELDEPTH_PRIORITY() const { return (1 << m_bits.priority) - 1; }
    int MAXVALUE_PANELDEPTH_INTERNAL() const { return (1 << InternalBits()) - 1; }
    virtual int CalcDefaultDisplayPanelDepth(const GUIDisplayBase* display) const;
    struct DepthRange {
        int minDepth, maxDepth;
    };
    virtual DepthRange CalcAllowablePanelDepth() const;

    // Offers the input to the open displays from the top down. True: one used it, or keeps it from those below.
    bool NotifyKeyDown(Key pressedKey);
    bool NotifyTouched(SceneObject* target, bool pressed);
    bool SkipKeyDownEvent() const { return m_skipKeyDownEventCount > 0; }
    void SetSkipKeyDownEvent(bool skip);  // calls are counted
    bool IsEnableToProcessKeyDown() const { return m_canCheckKeyDown && !SkipKeyDownEvent(); }

    void NotifyDisplayActivated(GUIDisplayBase& display);
    void NotifyDisplayUnactivated(GUIDisplayBase& display);
    void NotifyDisplay(GUIDisplayBase& display, const Param& param);

protected:
    virtual std::vector<int> ReturnRegisteredDisplayLayerIDs() const = 0;
    virtual void InitializeUISystem() {}
    virtual void TerminateUISystem(bool /*fromDestroy*/) {}
    virtual void OnInitialized() {}
    virtual void OnTerminating(bool /*fromDestroy*/) {}
    virtual void OnLoopStart() {}
    virtual void OnPreLoop() {}
    virtual void OnPostLoop() {}
    virtual bool DisplaysLayoutComparer(const GUIDisplayBase& lower, const GUIDisplayBase& upper) const;
    virtual void RepositionDisplays();
    virtual void OnDisplayActivated(GUIDisplayBase& /*display*/) {}
    virtual void OnDisplayUnactivated(GUIDisplayBase& /*display*/) {}
    virtual void OnDisplayNotify(GUIDisplayBase& /*display*/, const Param& /*param*/) {}
    virtual void OnKeyDown(Key /*key*/, GUIDisplayBase* /*blockedDisplay*/, bool /*keyUsed*/) {}
    virtual void OnTouched(SceneObject* /*target*/, GUIDisplayBase* /*blockedDisplay*/, bool /*touchUsed*/) {}

private:
    int InternalBits() const {
        return CONST_BITRANGE_TOTAL - BITRANGE_PANELDEPTH_TOPINLAYER - m_bits.manager - m_bits.layer -
               m_bits.layerDepth - m_bits.priority;
    }
    void LoadDisplayLayerIDs();
    void CheckWorkspace();

    const PanelDepthBits m_bits;
    Ref<GUISceneBase> m_scene;
    std::map<int, int> m_layerIDsIndexer;  // from a layer's id to its number in the panel depth
    std::vector<Ref<GUIDisplayBase>> m_openedDisplays;
    int m_skipKeyDownEventCount = 0;
    bool m_isInit = false, m_firstLoop = false, m_checkDisplayLayout = false, m_canCheckKeyDown = false;
    bool m_closingAll = false;
};

}  // namespace game
