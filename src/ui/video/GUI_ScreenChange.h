// Covers the whole screen while the game changes behind it, with a plain fade or the game's logo.
#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "core/scene/AnimatorExtension.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ScreenChange : public WindowDisplay {
public:
    Bound<Animator> _Animator{"_Animator"};

    void PlayAnimation_Begine(PlayDone EndCb) { PlayFromStart("start", std::move(EndCb)); }
    void PlayAnimation_Run();  // for as long as the screen stays covered
    void PlayAnimation_Update(PlayDone EndCb) { PlayFromStart("end", std::move(EndCb)); }
    float GetCurrentAnimatorClipLength() const { return _Animator->state().length; }  // 0 while nothing plays

protected:
    explicit GUI_ScreenChange(std::string_view look) : m_look(look) {}
    const std::type_info& GuiManagerType() const override { return typeid(SystemGUIManager); }
    void ProcessPreOnOpen() override {}  // skips WindowDisplay's check of the mission guide

private:
    std::string StateName(std::string_view step) const;
    void PlayFromStart(std::string_view step, PlayDone EndCb);

    std::string_view m_look;
};

class GUI_ScreenChange_Fade final : public GUI_ScreenChange {
public:
    GUI_ScreenChange_Fade() : GUI_ScreenChange("fade") {}
};
class GUI_ScreenChange_Logo final : public GUI_ScreenChange {
public:
    GUI_ScreenChange_Logo() : GUI_ScreenChange("logo") {}
};

}  // namespace game
