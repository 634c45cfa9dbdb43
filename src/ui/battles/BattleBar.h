// The base of the bars around a battle. They fade in when the fight begins, and out for its end and during films.
//     co_await BattleBar::FadeInAll();
//     BattleBar::FadeOutAll();
#pragma once
#include "engine/Animator.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class BattleBar : public WindowDisplay {
public:
    Bound<Animator> aniFade{"aniFade"};

    static Wait FadeInAll();  // done when all bars are in
    static void FadeOutAll();

protected:
    BattleBar(std::string_view in, std::string_view out) : m_in(in), m_out(out) {}
    bool IsIn() const { return m_isIn; }  // shown, and takes touches
    void Hide();                          // until the bar fades in
    void ShowAtOnce();                    // also after it has faded out
    static void TellControl();            // the player acts, so the camera doesn't move by itself for a while

private:
    Routine FadeIn();
    void FadeOut();
    void SetIn(bool isIn);

    std::string_view m_in, m_out;  // states of the animator
    bool m_isIn = true;
    RoutineHandle m_fading;
};

}  // namespace game
