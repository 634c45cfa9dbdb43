// Shows a title and a text beside the thing that they explain, for some seconds or until the next touch.
// Util::OpenToolTip opens it, from the template that suits the side of the screen.
#pragma once
#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ToolTip : public WindowDisplay {
public:
    enum class ToolTipType { Normal, Keeping };  // closes after some seconds, or only at a touch
    enum class TIP_DIRECTION {
        LEFT,
        RIGHT,
        DOWN,
        NORMAL,
        LEFT_ONLY_CONTENT,
        RIGHT_ONLY_CONTENT,
        DOWN_ONLY_CONTENT,
        DOWN_ONLY_CONTENT_REVERSE,
        ACTIVE_LEFT,
        ACTIVE_RIGHT,
        PASSIVE_LEFT,
        PASSIVE_RIGHT,
        NONE
    };
    static std::string_view GetToolTipPrefabName(TIP_DIRECTION direction);  // empty for NONE

    struct PARAM {
        static constexpr float DEFAULT_OPEN_TIME = 5;
        ObjID TargetID;
        std::string title, contents;
        Vec2 position{};        // in the world
        Vec2 positionOffset{};  // added to the position, in UI units
        ToolTipType keeping = ToolTipType::Normal;
        bool isCloseImmediately = false;     // touches also reach what lies below
        float OpenTime = DEFAULT_OPEN_TIME;  // seconds; below 1: the default
    };

    Bound<Label> lbl_title{"lbl_title"}, lbl_contents{"lbl_contents"};
    Bound<Sprite> spr_bg{"spr_bg"};
    Bound<SceneObject> goBackCollider{"goBackCollider"};

    static bool IsOpen();
    static bool IsKeeping();  // true: the open tool tip closes only at a touch
    void Reposition();        // moves it back into the screen

    int DisplayLayerID() const override { return MainGUIManager::Hover; }
    bool UseAnyTouchInput() const override { return true; }
    bool CutoffAnyTouchInput() const override { return true; }
    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnRefreshed(const Param& param, bool opening) override;
    bool OnTouched(SceneObject* target, bool pressed) override;
    bool OnKeyDown(Key key) override;
    static std::string ChangeTextColorKey(std::string text);  // replaces colours that don't suit the background

    ObjID m_TargetID;
};

}  // namespace game
