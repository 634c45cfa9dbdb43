// The base of popups. A popup lies above the windows, keeps all input from them, and closes with its close buttons,
// with Escape, or with a touch outside.
#pragma once
#include "ui/system/GUIDisplay.h"

namespace game {

class PopupDisplay : public GUIDisplay {
public:
    std::vector<Ref<Label>> m_titleLabels;
    std::vector<Ref<Button>> m_closeButtons;
    Setting<bool> m_enableCloseToTouchSpace{"m_enableCloseToTouchSpace", true};
    Setting<bool> m_enableCloseToPressESC{"m_enableCloseToPressESC", true};

    int DisplayLayerID() const override { return MainGUIManager::Popup; }
    bool DisplayBlocker() const override { return true; }
    bool UseAnyKeyInput() const override { return m_enableCloseToPressESC; }
    bool CutoffAnyKeyInput() const override { return true; }
    bool UseAnyTouchInput() const override { return m_enableCloseToTouchSpace; }
    bool CutoffAnyTouchInput() const override { return true; }
    bool BackBlockerTextureFillCenter() const override { return false; }
    virtual void SetCaption(const std::string& caption);

protected:
    const std::type_info& GuiManagerType() const override { return typeid(MainGUIManager); }
    virtual bool ConfirmToClose(const Button* pressed);  // null: Escape, or a touch outside
    void OnClickCloseButtons(Button* pressed);
    void ProcessPostOnBuild() override;  // binds the close buttons that OnBuilt has named
    void ProcessPreOnOpen() override;
    bool OnKeyDown(Key key) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    template <class F>
    bool Held(F&& answer);  // ignores other input while `answer` runs
};

}  // namespace game
