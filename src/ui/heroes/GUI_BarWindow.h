// A hero's page in the bar: who he is, what he can do at each grade, and what it takes to recruit him. The player can
// also look at the hero alone, without the page.
//     Open<GUI_BarWindow>({.l_Kind = kind});
#pragma once
#include "engine/Animator.h"
#include "engine/ScrollView.h"
#include "ui/heroes/GradeBrowser.h"
#include "ui/heroes/GradeSkillSheet.h"
#include "ui/heroes/HeroStats.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/WindowDisplay.h"

namespace game {
// Holds a hero's page, a showcase for his model, and the state that leads from one to the other.
// Page and Showcase bind the controls of two groups, of which at most one is shown; m_view tells
// which. Routines switch between them, and m_changing keeps them from overlapping, while m_moving
// runs the model's idle movements apart from that.
class GUI_ModelView;

class GUI_BarWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        std::int64_t l_Kind = 0, l_Level = 1;
        // Values below 1 and 0 are raised to these defaults before the browser gets them.
        std::int32_t l_Grade = 1, l_GradePiece = 0;  // the grade that is shown first
    };
    struct Page {
        Bound<Label> lbl_HeroName{"lbl_HeroName"};
        Bound<Sprite> spr_HeroType{"spr_HeroType"};
        // The number has to match the list of stats that ShowHero goes through.
        BoundGroups<HeroStat> listItemStat{"listItemStat", 4};
        Bound<UIButtonEx> m_btnStory{"m_btnStory"};
        Bound<Sprite> m_sprStoryOnOff{"m_btnStory/m_sprStoryOnOff"};
        Bound<SceneObject> m_goStory{"m_goStory"};
        Bound<ScrollView> sv_HeroStory{"m_goStory/sv_HeroStory"};
        Bound<Label> lbl_HeroStory{"m_goStory/sv_HeroStory/lbl_HeroStory"};
        GradeBrowser grades;
        GradeSkillSheet m_sheetUpgrade{"m_sheetUpgrade"};
        Bound<Sprite> spr_Icon{"spr_Icon"};  // the hero's pieces
        Bound<Label> lbl_require{"lbl_require"};
        Bound<UIButtonEx> btn_Hire{"btn_Hire"};
        Bound<SceneObject> go_HireComp{"go_HireComp"};
        Bound<UIButtonEx> btn_Replay{"btn_Replay"}, btn_ActiveShowCaseUI{"btn_ActiveShowCaseUI"};
    };
    struct Showcase {
        Bound<UIButtonEx> btn_DeactiveShowCaseUI{"btn_DeactiveShowCaseUI"}, btn_ShowCase_Reset{"btn_ShowCase_Reset"};
        Bound<UIButtonEx> listener_ShowCase_Turn_L{"listener_ShowCase_Turn_L"};
        Bound<UIButtonEx> listener_ShowCase_Turn_R{"listener_ShowCase_Turn_R"};
    };
    BoundGroup<Page> page{"listObjectMainUI"};
    BoundGroup<Showcase> showcase{"listObjectShowCaseUI"};
    Bound<Animator> anim{""};

    std::string MainTitle() const override;
    void OnGoBackFromTitleMenu() override;
    bool UseAnyTouchInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    void OnLoop() override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    // The way leads from Page to Showcase and on to HeroAlone, in which neither group of controls
    // is shown.
    enum class View { Page, Showcase, HeroAlone };
    void Begin();
    void ShowHero();
    void ShowSkills();
    void ShowRecruiting();
    void ShowStory(bool shown);
    // Without the using declaration after it, this overload would hide those of WindowDisplay,
    // which show or hide single objects.
    void Show(View view);
    using WindowDisplay::Show;
    Routine Appear();
    Routine Disappear();
    Routine ChangeTo(View view);
    // Runs the change unless another is still running; then it is dropped.
    void Change(Routine change);
    Routine MoveAbout();
    void Turn();

    void OnClickStory() { ShowStory(!page->m_goStory->activeSelf()); }
    void OnClickReplay();
    void OnClickActiveShowCaseUI() { Change(ChangeTo(View::Showcase)); }
    void OnClickDeactiveShowCaseUI() { Change(ChangeTo(View::Page)); }
    void OnClickShowCase_Reset();
    void OnClickProduct();

    PARAM m_param;
    // Null if no model could be loaded, so each use tests it first.
    Ref<GUI_ModelView> m_model;
    View m_view = View::Page;
    // Set by each change of view, too, so that the wait for HeroAlone begins anew.
    double m_touched = 0;  // when the player last touched the screen
    RoutineHandle m_changing, m_moving;
};

}  // namespace game
