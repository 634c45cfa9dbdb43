// Leads the player through a tutorial: a character speaks, a marker shows what to touch, a finger what to drag. Each
// routine waits until the player has done it. However the routine ends, it hides what it has shown:
//     co_await window.Focus({.target = button, .display = &shop});
#pragma once
#include "ui/guides/GUI_Talk.h"

namespace game {

enum class ClickOption {  // what touching the marker does
    NONE,                 // the same as touching the target
    FAKE_CLICK,           // nothing
    CLOSE_UI              // closes the target's window and clears the history of windows
};

struct TutorialFocus {
    Ref<SceneObject> target = {};  // what is clicked: a control of a window, or an object of the world
    Ref<SceneObject> marked = {};  // what the marker points to; null: the target
    Vec3 place{0, 0, 0};           // without a target: where the marker is; a touch goes to what lies below
    Ref<GUIDisplayBase> display = {};
    ClickOption click = ClickOption::NONE;
    bool BlackBGActive = true;
    bool ForcedTuchExit = false;  // a touch anywhere else ends the tutorial's cutscene
};

class GUI_TutorialCutscene final : public WindowDisplay {
public:
    static Vec3 SeenAt(const SceneObject& object);  // where the object appears in the plane of the windows
    static constexpr int kSmallestFocus = 100;

    Bound<SceneObject> m_UnitTypeInfoNotice{"TalkRoot/UnitTypeInfoNotice"};
    Bound<SceneObject> m_MessageRoot{"MessageRoot"};
    Bound<Label> m_Label_SystemMessage{"MessageRoot/Label_SystemMessage"};
    Bound<SceneObject> m_FocusRoot{"FocusRoot"}, m_FocusBlackBGRoot{"FocusBlackBGRoot"};
    Bound<UIButtonEx> m_Button_Next_Focus{"FocusRoot/Btn_Next_Focus"};
    Bound<Widget> m_Widget_Button_Next_Focus{"FocusRoot/Btn_Next_Focus"};
    Bound<SceneObject> m_DragSliderRoot{"DragSliderRoot"}, m_DragBlackBGRoot{"DragBlackBGRoot"};
    Bound<Slider> m_Slider_DragFake{"DragSliderRoot/Slider_DragFake"};
    Bound<SceneObject> m_Sprite_DragPointFinger{"DragSliderRoot/Sprite_DragPointFinger"};
    Bound<SceneObject> m_ExtraAttachObjectRoot{"ExtraAttachObjectRoot"};  // for decorations

    Routine Talk(TalkDataPack talk, bool showsUnitTypes, bool stays);  // stays: keeps the talk open for the next one
    Routine Focus(TutorialFocus focus);  // ends without a touch when its target is gone, or the window is closed
    Routine DragSlider(Ref<Slider> slider, float target, bool orHigher, bool darkens);
    const Ref<SceneObject>& Focused() const { return m_focused; }  // null while nothing has to be touched
    void ShowMessage(std::string_view textKey);
    void HideMessage();

    int DisplayLayerID() const override { return MainGUIManager::OverPopup; }
    bool UseAnyTouchInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    void OnClickNextFocus() { m_isTouched = true; }

    Ref<SceneObject> m_focused;
    std::string m_exitUnless;  // the only other object that can be touched without ending the cutscene
    bool m_isTouched = false, m_isDragged = false;
};

}  // namespace game
