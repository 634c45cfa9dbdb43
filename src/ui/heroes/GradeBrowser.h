// The stars of a hero's grades, with which the player browses them: a step back, a step on, or to a tapped star.
//     GradeBrowser grades;                        // its controls are among the window's own
//     grades.Bind(this, &GUI_X::ShowGrade);       // in OnBuilt
//     grades.Begin(kind, {grade, piece});         // the hero's grade; {} for a hero that the player doesn't have
//     skills.Show(hero, grades.Step());
#pragma once
#include "ui/controls/Controls.h"
#include "ui/controls/HeroStars.h"

namespace game {

class GradeBrowser : WindowPart {
public:
    // Which stars are lit: those of the grade that the player looks at, or those of the hero's own grade, with a mark
    // at the other.
    enum class Lit { Looked, Own };
    explicit GradeBrowser(Lit lit = Lit::Looked) : m_lit(lit) {}
    template <class D>
    void Bind(D* window, void (D::*onStep)()) {
        Bind(*window, Callable<void()>(window, onStep));
    }
    void Bind(GUIDisplay& window, Callable<void()> onStep);
    void Begin(std::int64_t kind, const Util::HeroStep& own) { Begin(kind, own, own); }
    void Begin(std::int64_t kind, const Util::HeroStep& own, const Util::HeroStep& looked);
    const Util::HeroStep& Step() const { return m_looked; }  // the grade that the player looks at

    Bound<Button> m_btnGradePrev{"m_btnGradePrev"}, m_btnGradeNext{"m_btnGradeNext"};
    HeroStars stars{"m_listTierActive", "m_listTierlimitActive", HeroStars::Size::Big};
    BoundList<SceneObject> m_listTierSelected{"m_listTierSelected", HeroStars::kCount};
    BoundList<Button> m_listBtnSelect{"m_listBtnSelect", HeroStars::kCount};

private:
    void LookAt(const Util::HeroStep& step);
    void LookBeyond();
    void LookAtStar(int star);
    void ShowStars();

    const Lit m_lit;
    std::int64_t m_kind = 0;
    Util::HeroStep m_own, m_looked;
    Callable<void()> m_onStep;
};

}  // namespace game
