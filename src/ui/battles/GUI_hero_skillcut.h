// Shows a hero who slides across the screen and speaks while using a skill. Several can be shown at once.
//     GUI_hero_skillcut::PlaySkillCutIn({.hero = unit, .look = SkillCutIn::Look::EngageMonster, .isPlayer = false});
#pragma once
#include "engine/Animator.h"
#include "ui/system/WindowDisplay.h"
#include "world/battle/BattleScreen.h"

namespace game {

class GUI_hero_skillcut final : public WindowDisplay {
public:
    using PARAM = SkillCutIn;
    using Look = PARAM::Look;
    static constexpr std::size_t kMost = 8;
    static void PlaySkillCutIn(const PARAM& param);

    Bound<Sprite> spr_PortraitNormal{"spr_PortraitNormal"}, spr_PortraitMonster{"spr_PortraitMonster"};
    Bound<Sprite> spr_BackFriend{"spr_BackFriend"}, spr_BackEnemy{"spr_BackEnemy"};
    Bound<Animator> anim{"anim"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowHero();
    Routine Slide();
    PARAM m_param;
};

}  // namespace game
