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

    BGMSound displayBGMData;  // the window's music, for the USE_BGM_EVENT that it raises

    bool DisplayBlocker() const override { return m_globalBackBlocker; }
    bool CutoffAnyKeyInput() const override { return m_cutoffAnyKeyInput; }
    bool CutoffAnyTouchInput() const override { return m_cutoffAnyTouchInput; }
    bool BackBlockerTextureFillCenter() const override { return m_backBlockerTextureFillCenter; }

    // Replaces this window by another full window. The way back from there opens this one again, with `wayBack`. If
    // `window` is a popup or doesn't open, this window stays.
    void LeaveFor(std::string_view window, const Param& wayBack = {}, const Param& param = {});

protected:
    const std::type_info& GuiManagerType() const override { return typeid(MainGUIManager); }
    void ProcessPreOnOpen() override;
};

}  // namespace game
