/*
 * Fills a popup with the rewards for place 1 of a ranking and gives a skin among them the main
 * texts. ShowAll goes from the reward item to its skin through two tables and keeps the skin's
 * kind in m_skin. OnClickShortCut works with that value, so its button is shown only when ShowAll
 * has found one. The click leads to the customizing window and leaves the ranking in the history.
 */
#include "ui/battles/GUI_RankOneRewardPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "engine/Named.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/player/GUI_CustomizingWindow.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void GUI_RankOneRewardPopup::OnBuilt() {
    using Me = GUI_RankOneRewardPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    m_closeButtons = {btn_confirm};
    BindControlEvent(btn_rewardShortCut, &Me::OnClickShortCut);
}

// Takes the first customizing item in the order of the list. The category is tested before the
// lookup, because a kind only names an item row within the category Item.
static const COMMON_ITEM_INFO::tagTABLE* SkinAmong(List<ObjID> rewards) {  // null: no skin
    for (const ObjID& reward : rewards) {
        const auto* const row = reward.Category() == EnumCategory::Item
                                    ? COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()))
                                    : nullptr;
        if (row && row->Type == EnumItemType::CUSTOMIZING) return row;
    }
    return nullptr;
}
void GUI_RankOneRewardPopup::ShowAll() {
    const auto* const first = COMMON_RANKING_INFO::Instance().GetREWARDINFO(m_param.rankingRewardKind, 1);
    const List<ObjID> rewards = first ? first->Rewards : List<ObjID>();
    // Runs over the slots rather than the rewards: spare slots get an empty ObjID, and rewards
    // beyond the last slot aren't shown.
    for (std::size_t i = 0; i < arr_ItemSlot.size(); ++i) {
        const ItemSlot& slot = arr_ItemSlot[i];
        slot.Show(i < rewards.size() ? rewards[i] : ObjID());
        if (i >= rewards.size()) continue;
        // The reward is copied into the handler, since the list is gone by the time of the click.
        slot->BindButtonEvent({*slot.wrapper, [reward = rewards[i], &at = slot->object()] {
                                   Util::OpenToolTip(reward, at, {.positionOffset = {0, 40}});
                               }});
    }

    constexpr std::int64_t kOfSkin = 100'000;  // the last five digits of an item's kind are the kind of its skin
    const auto* const item = SkinAmong(rewards);
    // An item of kind 4'300'125 leads to skin 125, the remainder of the division by 100'000.
    const auto* const skin = item ? COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(item->KIND % kOfSkin) : nullptr;
    lbl_rewardName->text = skin ? Util::Text(skin->Name) : "";
    lbl_rewardExplain->text = item ? Util::Text(item->NameDesc) : "";
    const List<ObjID> properties = item ? List<ObjID>(item->Properties) : List<ObjID>();
    // The shortcut's kind and the time come from the item's property of category Customizing, not
    // from the remainder above. Without such a property m_skin becomes 0, the time is empty and
    // the button is hidden.
    const auto worn = std::ranges::find(properties, EnumCategory::Customizing, &ObjID::Category<>);
    const bool isSkin = worn != properties.end();
    m_skin = isSkin ? static_cast<std::int64_t>(worn->KIND()) : 0;
    lbl_time->text = isSkin ? Util::TimeSpanSecToDigitalString(worn->Value1(), {.showHours = true}) : "";
    Show(btn_rewardShortCut, isSkin);
}

// The way back leads to the ranking that awards the skin.
void GUI_RankOneRewardPopup::OnClickShortCut() {
    Open<GUI_CustomizingWindow>({EnumCustomizingType::IsleSkin, m_skin});
    GuiScene()->CloseDisplay<GUI_RankDetailWindow>();
    // The skin's link values name the target and the points of its ranking. If the skin has no
    // row, nothing is added to the history, but the popup still closes.
    if (const auto* const skin = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(m_skin)) {
        const std::int64_t ranking = COMMON_RANKING_INFO::Instance().GetRankingKind(
            static_cast<EnumRankingTargetKind>(skin->LinkValue1), static_cast<EnumRankingPointType>(skin->LinkValue2));
        HistoryManager::Instance().Push_History<GUI_RankDetailWindow>(GUI_RankDetailWindow::PARAM{.ranking = ranking});
    }
    Close();
}

static const Named<GUI_RankOneRewardPopup> s_named;

}  // namespace game
