/*
 * Draws the outcome of an operation from m_param and then reveals its rewards with a routine.
 * ShowAll fills the title, the heroes and the reward tiles, then starts Reveal, which hides the
 * tiles in view and brings them back one by one. Both work on the same RewardTile items in the
 * sheet. Confirming hands the visible tiles to ResourceEffectManager before closing, while a retry
 * only sends the same heroes again.
 */
#include "ui/missions/GUI_SecretOperationRewardPopup.h"

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_UNIT_MISSION_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "requests/Missions.h"
#include "ui/items/RewardTile.h"
#include "ui/main/ResourceEffectManager.h"

namespace game {

void GUI_SecretOperationRewardPopup::OnBuilt() {
    using Me = GUI_SecretOperationRewardPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_confirm, &Me::OnClick_Close);
    BindControlEvent(btn_retry, &Me::OnClick_Retry);
}
void GUI_SecretOperationRewardPopup::OnClosed(bool) {
    ResourceEffectManager::Clear();
}
void GUI_SecretOperationRewardPopup::ShowAll() {
    const auto* const row = COMMON_UNIT_MISSION_INFO::Instance().GetTABLE(static_cast<std::int64_t>(m_param.nKIND));
    if (!row) return;
    lbl_operationName->text = Util::GetTextLevel(row->BuildLV) + " " + Util::Text(row->NameTextKey);
    Util::SpriteTo(spr_mainOperation, row->SpritePortraitKey);
    std::vector<Hero> heroes;
    for (const ObjID& hero : m_param.listJoinUnit) heroes.push_back({static_cast<std::int64_t>(hero.KIND())});
    sheetList_hero->SetItems<HeroBlock>(std::move(heroes));
    std::vector<RewardTile> tiles;
    for (const ObjID& reward : m_param.listReward) tiles.push_back({.reward = reward});
    // Bonus tiles follow the ordinary ones: with three rewards and two bonus rewards, items 3 and
    // 4 are marked as bonus.
    for (const ObjID& reward : m_param.bonusRewards) tiles.push_back({.reward = reward, .isBonus = true});
    sheetList_reward->SetItems<RewardTileBlock>(std::move(tiles));
    // A redraw can come while an earlier reveal still waits; without the stop, two routines would
    // change the same sheet.
    m_revealing.stop();
    m_revealing = run(Reveal());
}
void GUI_SecretOperationRewardPopup::HeroBlock::OnUpdatedBlock(const Hero& hero) {
    // The parameter only gives the hero's kind, so the slot is filled from the user's own heroes
    // and stays hidden if none matches.
    const auto own = User::HeroContainer().FindHeroByKind(hero.kind);
    heroSlot.object().setActive(own != nullptr);
    if (own) heroSlot->Show(*own);
}
Routine GUI_SecretOperationRewardPopup::Reveal() {
    UISheet& sheet = *sheetList_reward;
    sheet.UpdateAllItems();
    // The places are noted once, so the tiles hidden here are the very ones shown again below,
    // even if the player scrolls meanwhile. Tiles outside the viewport are never hidden.
    const std::vector<int> shown = sheet.GetItemsInViewport();
    for (const int place : shown) sheet.GetItemData<RewardTile>(place)->isHidden = true;
    sheet.UpdateItemsInViewport();
    co_await Play(ui_Animatior, "start");
    co_await seconds(0.5);
    for (const int place : shown) {
        RewardTile& tile = *sheet.GetItemData<RewardTile>(place);
        tile.isHidden = false;
        tile.effect = "FX_UI_OPERATION_MISSION_REWARD";
        sheet.UpdateItemAt(place);
        co_await seconds(0.2);
    }
}
void GUI_SecretOperationRewardPopup::OnClick_Close() {
    for (const int place : sheetList_reward->GetItemsInViewport()) {
        const SceneObject* const block = sheetList_reward->FindBlockGameObjectAt(place);
        if (!block) continue;
        ResourceEffectManager::AddResourceEffect(*block, sheetList_reward->GetItemData<RewardTile>(place)->reward);
    }
    ResourceEffectManager::PlayEffects();
    Close();
}
void GUI_SecretOperationRewardPopup::OnClick_Retry() {
    if (m_param.listJoinUnit.empty() || m_param.nKIND == 0) return;
    // The popup stays open if the request returns false, so the player can press again.
    if (SendHandle::SendGS_UNIT_MISSION_REQ(static_cast<std::int32_t>(m_param.nKIND), m_param.listJoinUnit)) Close();
}

static const Named<GUI_SecretOperationRewardPopup> s_named;

}  // namespace game
