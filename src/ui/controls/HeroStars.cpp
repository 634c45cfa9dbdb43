/*
 * Turns a grade and its piece into two rows of star sprites. Show checks the step, fetches the
 * look of a whole star and of the partly filled one, and runs the same rule over the normal and
 * the limit row. An invalid step still goes through both rows, so that stars from an earlier call
 * are hidden.
 */
#include "ui/controls/HeroStars.h"

#include "core/QDebug.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "model/heroes/HeroGrowth.h"

namespace game {

using Look = COMMON_HERO_GRADE_INFO::tagSTARUI;

static std::string_view SpriteKey(const Look* look, HeroStars::Size size, bool isLimit) {
    if (!look) return {};
    // The rows must stay in the order of HeroStars::Size, and the columns are normal, then limit,
    // since both serve as indexes.
    const std::string_view keys[][2] = {{look->NormalSmallStarSprite, look->LimitSmallStarSprite},
                                        {look->NormalMiddleStarSprite, look->LimitMiddleStarSprite},
                                        {look->NormalBigStarSprite, look->LimitBigStarSprite}};
    return keys[static_cast<int>(size)][isLimit];
}

void HeroStars::Show(const Util::HeroStep& step) {
    using Table = COMMON_HERO_GRADE_INFO;
    constexpr std::int32_t kHighestGrade = 10;
    const auto& [grade, piece] = step;
    const bool isGrade = grade >= 0 && grade <= kHighestGrade && piece >= 0 && piece <= Table::MAX_PIECE_COUNT;
    if (!isGrade) QDebug::LogError("HeroStars: no such grade: {0}, piece {1}", grade, piece);

    const bool hasPart = piece != Table::DEFAULT_GRADE_PIECE;  // the star after the whole ones is partly filled
    const auto* const whole = Table::Instance().GetSTARUI(Table::DEFAULT_GRADE_PIECE);
    const auto* const part = Table::Instance().GetSTARUI(piece);
    const auto showRow = [&](const BoundList<Sprite>& stars, int wholeStars, bool isLimit) {
        for (int i = 0; i < static_cast<int>(stars.size()); ++i) {
            // Grade 3 with a part gives stars 0 to 2 whole, star 3 partly filled and star 4
            // hidden.
            const bool isPart = hasPart && i == wholeStars;
            const bool shown = isGrade && whole && (i < wholeStars || isPart);
            Sprite& star = *stars[static_cast<std::size_t>(i)];
            star.object().setActive(shown);
            if (shown) Util::SpriteTo(&star, SpriteKey(isPart ? part : whole, m_size, isLimit));
        }
    };
    const bool isLimit = isGrade && Util::IsHeroLimitGrade(grade, piece);
    m_wholeLimitStars = isLimit ? grade - Table::DEFAULT_GRADE_LEVEL : 0;
    // A grade above the row's length needs no clamping: with grade 7, each of the five stars is
    // below it and so is whole.
    showRow(m_normal, grade, false);
    // With -1 no index matches, which hides the whole row; 0 would show its first star as partly
    // filled whenever there is a part.
    showRow(m_limit, isLimit ? m_wholeLimitStars : -1, true);
}

std::string HeroStars::Text() const {
    std::string text;
    for (const auto* const row : {&m_normal, &m_limit}) {
        if (!text.empty()) text += '+';
        for (const auto& star : *row) {
            if (star->active()) text += (text.empty() || text.back() == '+' ? "" : " ") + star->spriteName;
        }
    }
    return text;
}

}  // namespace game
