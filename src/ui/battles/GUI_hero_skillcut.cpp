/*
 * Gives a hero's skill a voice and a short-lived window with the portrait. PlaySkillCutIn plays
 * the line first and then opens a display, which takes its own copy of the parameter, draws from
 * it and closes itself when its animation has ended. The voice doesn't depend on the window: it's
 * played even if there's no scene or no room for another cut-in.
 */
#include "ui/battles/GUI_hero_skillcut.h"

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_hero_skillcut::PlaySkillCutIn(const PARAM& param) {
    SoundManager::Play_BattleCV(static_cast<std::int64_t>(param.hero.KIND()), EnumHeroVoice::Skill);
    GUIScene* const scene = GUIScene::Instance();
    if (!scene) return;
    const auto isOpen = [](const GUI_hero_skillcut& other) { return other.IsOpened(); };
    // A cut-in beyond the limit is dropped, not queued: with eight open, a ninth hero is heard but
    // not seen.
    if (scene->FindAllDisplays<GUI_hero_skillcut>(isOpen).size() >= kMost) return;
    if (auto* const display = scene->CreateDisplay<GUI_hero_skillcut>(true)) display->Open(param);
}

void GUI_hero_skillcut::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_hero_skillcut::ShowHero);
}
void GUI_hero_skillcut::OnOpened(const Param&) {
    run(Slide());
}
void GUI_hero_skillcut::ShowHero() {
    const bool isMonster = m_param.look == Look::EngageMonster;
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(m_param.hero.KIND()));
    Util::SpriteTo(isMonster ? spr_PortraitMonster : spr_PortraitNormal, hero ? hero->FullPortraitSpriteKey : "");
    Show(spr_PortraitNormal, !isMonster);
    Show(spr_PortraitMonster, isMonster);
    Show(spr_BackFriend, m_param.isPlayer);
    Show(spr_BackEnemy, !m_param.isPlayer);
}
Routine GUI_hero_skillcut::Slide() {
    // EngageMonster has no clip of its own and shares the last one. Close has to wait for the
    // clip, or the slide would be cut off.
    co_await Play(anim, m_param.look == Look::Replay           ? "GUI_hero_skillcut"
                        : m_param.look == Look::EngageAttacker ? "GUI_hero_skillcut_l"
                                                               : "GUI_hero_skillcut_r");
    Close();
}

static const Named<GUI_hero_skillcut> s_named;

}  // namespace game
