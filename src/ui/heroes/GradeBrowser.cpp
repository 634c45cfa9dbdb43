#include "ui/heroes/GradeBrowser.h"

#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/heroes/HeroGrowth.h"

namespace game {

using Grades = COMMON_HERO_GRADE_INFO;
static bool IsLimit(const Util::HeroStep& step) {
    return Util::IsHeroLimitGrade(step.Grade, step.Piece);
}

void GradeBrowser::Bind(GUIDisplay& window, Callable<void()> onStep) {
    m_onStep = std::move(onStep);
    Listen(window, m_btnGradePrev, [this] { LookAt(Util::GetHeroGrade(m_kind, m_looked, true)); });
    Listen(window, m_btnGradeNext, [this] { LookBeyond(); });
    for (int star = 0; star < HeroStars::kCount; ++star) {
        Listen(window, m_listBtnSelect[static_cast<std::size_t>(star)], [this, star] { LookAtStar(star); });
    }
}

void GradeBrowser::Begin(std::int64_t kind, const Util::HeroStep& own, const Util::HeroStep& looked) {
    m_kind = kind;
    m_own = own;
    m_looked = looked;
    ShowStars();
}
void GradeBrowser::LookAt(const Util::HeroStep& step) {
    if (step == m_looked || !COMMON_HERO_INFO::Instance().GetGRADE(m_kind, step.Grade, step.Piece)) return;
    m_looked = step;
    ShowStars();
    m_onStep();
}
// Grades beyond the usual ones can only be looked at once the hero has reached the last usual one.
void GradeBrowser::LookBeyond() {
    const Util::HeroStep next = Util::GetHeroGrade(m_kind, m_looked);
    if (m_own.Grade >= Grades::DEFAULT_GRADE_LEVEL || !IsLimit(next)) LookAt(next);
}
void GradeBrowser::LookAtStar(int star) {
    // A star stands for a grade beyond the usual ones while such a grade is shown and the hero is past the usual ones.
    // With Lit::Own it is enough that he has reached their end.
    const bool hasMore = m_lit == Lit::Own ? m_own.Grade >= Grades::DEFAULT_GRADE_LEVEL : IsLimit(m_own);
    const bool isBeyond = hasMore && IsLimit(m_looked);
    LookAt({star + 1 + (isBeyond ? Grades::DEFAULT_GRADE_LEVEL : 0), Grades::DEFAULT_GRADE_PIECE});
}

void GradeBrowser::ShowStars() {
    stars.Show(m_lit == Lit::Own ? m_own : m_looked);
    const int begun = m_looked.Piece != Grades::DEFAULT_GRADE_PIECE;
    const int marked = (m_looked.Grade + begun - 1) % std::max<int>(Grades::DEFAULT_GRADE_LEVEL, 1);
    for (int star = 0; star < HeroStars::kCount; ++star) {
        Show(m_listTierSelected[static_cast<std::size_t>(star)], m_lit == Lit::Own && star == marked);
    }
}

}  // namespace game
