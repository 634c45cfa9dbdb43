// Base of the bars at the top of the screen, with titles and a way back, by a button or by Escape.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class TopMenuBarBase : public WindowDisplay {
public:
    Bound<Label> m_lblMenuBarTitle{"m_lblMenuBarTitle"}, m_lblMenuBarSubTitle{"m_lblMenuBarSubTitle"};
    Bound<Label> m_lblBuildingNameTitle{"m_lblBuildingNameTitle"};
    Bound<SceneObject> m_goBuildingLevel{"m_goBuildingLevel"};
    Bound<Label> m_lblBuildingLevelTitle{"m_goBuildingLevel/m_lblBuildingLevelTitle"};
    Bound<Sprite> m_sprBuildingLevelTitleBG{"m_goBuildingLevel/m_sprBuildingLevelTitleBG"};
    Bound<Button> m_btnMenuBarGoBack{"m_btnMenuBarGoBack"};

    void SetTitle(const std::string& text) { m_lblMenuBarTitle->text = text; }
    void SetSubTitle(const std::string& text) { m_lblMenuBarSubTitle->text = text; }
    void SetBuildingNameTitle(const std::string& text) { m_lblBuildingNameTitle->text = text; }
    void SetBuilidingLevelTitle(const std::string& text);  // an empty one hides the plate
    virtual void UpdateTitleMenuBar() = 0;
    bool UseAnyKeyInput() const override { return true; }

protected:
    virtual void BindTitleMenuBarControls();
    virtual bool ConfirmToPressESC() = 0;  // may Escape go back now?
    virtual void GoBack() = 0;
    bool OnKeyDown(Key key) override;

private:
    void OnClickGoBack() { GoBack(); }
};

}  // namespace game
