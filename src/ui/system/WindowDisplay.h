// The base of full windows.
#pragma once
#include "events/BGMSound.h"
#include "ui/system/GUIDisplay.h"

namespace game {

class WindowDisplay : public GUIDisplay {
public:
    Setting<bool> m_globalBackBlocker{"m_globalBackBlocker", false};
    Setting<bool> m_cutoffAnyKeyInput{"m_cutoffAnyKeyInput", false};
    Setting<bool> m_cutoffAnyTouchInput{"m_cutoffAnyTouchInput", false};
    Setting<bool> m_backBlockerTextureFillCenter{"m_backBlockerTextureFillCenter", false};

    BGMSound displayBGMData;  // its music, for the USE_BGM_EVENT that it raises itself

    bool DisplayBlocker() const override { return m_globalBackBlocker; }
    bool CutoffAnyKeyInput() const override { return m_cutoffAnyKeyInput; }
    bool CutoffAnyTouchInput() const override { return m_cutoffAnyTouchInput; }
    bool BackBlockerTextureFillCenter() const override { return m_backBlockerTextureFillCenter; }

    // Another full window takes its place, from whose title bar the way leads back, to what `wayBack` says. A popup
    // lies above it, and where nothing opens it stays.
    void LeaveFor(std::string_view window, const Param& wayBack = {}, const Param& param = {});

protected:
    const std::type_info& GuiManagerType() const override { return typeid(MainGUIManager); }
    void ProcessPreOnOpen() override;
};

}  // namespace game
