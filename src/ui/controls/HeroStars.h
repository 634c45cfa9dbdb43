// Shows a hero's grade as stars: normal stars, and limit stars for the grades beyond them. A star that isn't whole yet
// shows how many pieces it has.
//     HeroStars stars{"m_listTierActive", "m_listTierlimitActive", HeroStars::Size::Big};
//     stars.Show({hero->GradeLevel, hero->GradePiece});
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"
#include "model/heroes/HeroContainer.h"

namespace game {

class HeroStars {
public:
    enum class Size { Small, Middle, Big };
    static constexpr int kCount = 5;  // of each kind

    HeroStars(const char* normal, const char* limit, Size size)
        : m_normal(normal, kCount), m_limit(limit, kCount), m_size(size) {}
    void Show(const Util::HeroStep& step);  // an invalid grade shows no star and is logged
    bool IsLimitStarWhole(int star) const { return star < m_wholeLimitStars; }
    std::string Text() const;  // the pictures that are shown: "star star half+limit"

private:
    BoundList<Sprite> m_normal, m_limit;
    Size m_size;
    int m_wholeLimitStars = 0;
};

}  // namespace game
