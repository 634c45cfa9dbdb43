/*
 * Draws a squad leader's portrait and frame, and checks on every loop what changes in battle:
 * visibility, silence and selection. A tap looks the squad up among the player's own heroes and
 * raises BATTLE_HERO_SELECTED. The icon doesn't mark itself; OnLoop reads the selection from
 * BattleOrders.
 */
#include "ui/hud/GUI_HUDHeadUPIcon.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "events/BattleEvents.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleObject.h"
#include "world/battle/BattleOrders.h"

namespace game {

void GUI_HUDHeadUPIcon::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_HUDHeadUPIcon::ShowHero);
    BindControlEvent(btn_HeadUP, &GUI_HUDHeadUPIcon::OnClickHeadUP);
}
void GUI_HUDHeadUPIcon::ShowHero() {
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(m_param.hero.KIND()));
    if (hero) Util::SpriteTo(m_spr_Portrait, hero->RoundPortraitSpriteKey);
    Show(ownFrame, m_param.IsPlayer);
    Show(otherFrame, !m_param.IsPlayer);
}
void GUI_HUDHeadUPIcon::OnLoop() {
    // Null when the object below is no BattleObject. The button then stays visible.
    const auto* const unit = dynamic_cast<const BattleObject*>(WorldObject());
    Show(btn_HeadUP, !unit || unit->IsVisible() || unit->IsDying());  // else it would reveal a hidden squad
    const auto hero = BattleContainer::Instance().FindUnitData(m_param.hero);
    Show(m_goSilence, hero && hero->IsStateSilence);
    const auto selected = BattleOrders::SelectedSquads();
    // The marker follows the selection on the player's own icons only. On the others it is always
    // on.
    Show(m_spr_Selected, !m_param.IsPlayer || std::ranges::find(selected, m_param.squadID) != selected.end());
}
void GUI_HUDHeadUPIcon::OnClickHeadUP() {
    // The tap does nothing if no such squad is found under the player's side and ID.
    const auto own = BattleContainer::Instance().FindHeroUnitData(BattleManager::GetPlayerTeamSide(),
                                                                  BattleManager::Info().PlayerID, m_param.squadID);
    if (own) Raise(BATTLE_HERO_SELECTED{m_param.squadID, false});
}

static const Named<GUI_HUDHeadUPIcon> s_named;

}  // namespace game
