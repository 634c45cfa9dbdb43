// A small icon beside the running tasks. It leads to missions that bring a hero sooner, and speaks now and then.
//     if (auto* const icon = GuiScene()->GetDisplay<GUI_AccelIcon>()) icon->RefreshUI_SpeechAccel(textKey);
#pragma once
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_AccelIcon final : public WindowDisplay {
public:
    static bool IsDue();
    void RefreshUI_SpeechAccel(std::string_view textKey);  // ignored while the icon is speaking

    Bound<SceneObject> go_AchieveHero{"go_AchieveHero"};
    Bound<Label> lbl_AchieveHeroTime{"go_AchieveHero/lbl_AchieveHeroTime"};
    Bound<Animator> ani_AchieveHero{"go_AchieveHero/ani_AchieveHero"};
    Bound<UIButtonEx> btn_AchieveHero{"go_AchieveHero/btn_AchieveHero"};
    Bound<Label> lbl_AchieveHero{"lbl_AchieveHero"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    Routine Begin(ObjID mark);
    Routine Say(std::string text);
    void OnClick();

    RoutineHandle m_beginning, m_speech;
};

}  // namespace game
