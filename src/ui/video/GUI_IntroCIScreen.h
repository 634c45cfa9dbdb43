// Shows the logos of the game's makers, one after the other. Calls onNotifyCallback when all have been shown.
//     Open<GUI_IntroCIScreen>({.splashStart = true});
#pragma once
#include "engine/WidgetTween.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_IntroCIScreen final : public WindowDisplay {
public:
    struct PARAM {
        Color backgroundColor = {1, 1, 1, 1};
        bool splashStart = false;
    };
    Bound<Sprite> m_texBG{"m_texBG"};
    Bound<TweenAlpha> m_splashTweener{"m_splashTweener"};  // the logos are its children

protected:
    void OnBuilt() override { TakeParam(m_param); }
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool) override { m_showing.stop(); }

private:
    void ShowSplash(const SceneObject* splash);  // null: hides all logos
    Routine ShowAll();

    PARAM m_param;
    RoutineHandle m_showing;
};

}  // namespace game
