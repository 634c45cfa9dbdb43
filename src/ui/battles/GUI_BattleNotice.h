// The window over a battle: points that a hero has gained, a hand that shows a new player how to aim, and a button that
// skips a film.
#pragma once
#include <map>

#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/WindowDisplay.h"
#include "world/battle/BattleSkillManager.h"

namespace game {

class GUI_BattleNotice final : public WindowDisplay {
public:
    Bound<SceneObject> goLPEffect{"goLPEffect"}, goFxRoot{"goFxRoot"};  // goFxRoot: points fly from here to the hero
    Bound<Animator> animator{"goLPEffect"};
    Bound<Label> lblDesc{"goLPEffect/lblDesc"};
    Bound<SceneObject> goSkillGuide{"goSkillGuide"};
    Bound<Animator> aniSkillGuide{"goSkillGuide"};
    Bound<UIButtonEx> btnSkip{"btnSkip"};

    Routine TellGain(int percent);                 // done when half of the animation has played
    void SetGuide(const BattleSkillGuide& guide);  // shown whenever this hero's skill is aimed
    void RemoveGuide(std::int64_t heroKind) { m_guides.erase(heroKind); }
    void OfferSkip(std::function<void()> skip);  // empty: hides the button

    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    bool OnKeyDown(Key key) override;

private:
    Routine Guide(BattleSkillGuide guide);

    std::map<std::int64_t, BattleSkillGuide> m_guides;
    std::int64_t m_guided = 0;  // kind of the hero whose skill the hand explains; 0: none
    RoutineHandle m_guiding;
    std::function<void()> m_skip;
};

}  // namespace game
