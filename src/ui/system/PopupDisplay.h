// The base of popups. A popup lies above the windows, lets nothing pass to them, and closes by its close buttons, by
// Escape and by a touch beside it.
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
    virtual bool ConfirmToClose(const Button* pressed);  // null: by Escape or a touch beside it
    void OnClickCloseButtons(Button* pressed);
    void ProcessPostOnBuild() override;  // binds the close buttons that OnBuilt has named
    void ProcessPreOnOpen() override;
    bool OnKeyDown(Key key) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    template <class F>
    bool Held(F&& answer);  // with other input held meanwhile
};

}  // namespace game
