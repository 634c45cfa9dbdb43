/*
 * Fills a sheet with two rows for each level, a title and its rewards, for the mode given in the
 * popup's parameter. OnBuilt takes the parameter and sets ShowAll to draw the popup. ShowAll asks
 * RewardsOf for one level after another, hands the rows to the sheet, where LvBlock and
 * RewardBlock show them, and then moves the view to the level of the player's building.
 */
#include "ui/modes/GUI_ContentsRewardPopup.h"

#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_SNIPER_LV_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"

namespace game {

void GUI_ContentsRewardPopup::RewardBlock::OnUpdatedBlock(const RewardData& item) {
    FillSlots(m_RewardList, item.rewards);
}

void GUI_ContentsRewardPopup::OnBuilt() {
    using Me = GUI_ContentsRewardPopup;
    // ShowAll reads m_param to choose the mode, so it has to be filled before anything is drawn.
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(m_btn_Config, &Me::OnClickClose);
}

// Empty if the table doesn't have the level.
static std::optional<std::vector<ObjID>> RewardsOf(GUI_ContentsRewardPopup::ContentsType type, std::int64_t level) {
    // The machine gun's table lists the rewards themselves. The sniper's lists packages, which are
    // opened below so that the player sees what is in them.
    if (type == GUI_ContentsRewardPopup::ContentsType::Nano) {
        const auto* const row = COMMON_MACHINEGUNMODE::Instance().GetMODETABLE(level);
        if (!row) return {};
        return std::vector(row->Rewards.begin(), row->Rewards.end());
    }
    const auto* const row = COMMON_SNIPER_LV_INFO::Instance().GetTABLE(level);
    if (!row) return {};
    std::vector<ObjID> rewards;
    for (const ObjID& package : row->Reward) {
        const auto contents =
            COMMON_PACKAGE_INFO::Instance().ConvertToObjIDList(static_cast<std::int64_t>(package.KIND()));
        // The contents are joined in the order of the packages: one with 3 items and one with 2
        // give a list of 5.
        rewards.insert(rewards.end(), contents.begin(), contents.end());
    }
    return rewards;
}

void GUI_ContentsRewardPopup::ShowAll() {
    const bool isNano = m_param.m_UIType == ContentsType::Nano;
    m_lbl_Title->text = "";
    // Without a mode, the title stays empty and rows from an earlier drawing are removed.
    if (m_param.m_UIType == ContentsType::None) return m_Sheet_Reward->ClearAllItems();
    m_lbl_Title->text = Util::Text(isNano ? "COMMON_NANOMODE_TITLE" : "COMMON_UI_SNIPERMODE_TITLE_LEVEL_REWARD");
    const auto building =
        User::BuildingContainer().FindBuilding(isNano ? eBuildingKind::MACHINEGUNMODE : eBuildingKind::SNIPERMODE);
    const std::int64_t last = isNano ? COMMON_MACHINEGUNMODE::MAX_LV : 30;
    int own = 0;
    std::vector<std::variant<LvData, RewardData>> rows;
    for (std::int64_t level = 1; level <= last; ++level) {
        const auto rewards = RewardsOf(m_param.m_UIType, level);
        // The first level that the table lacks ends the list. A level that exists but has no
        // rewards still gets its two rows.
        if (!rewards) break;
        rows.emplace_back(LvData{level});
        rows.emplace_back(RewardData{*rewards});
        // Points at the reward row just added: at level 3 there are 6 rows, so own is 5. At level
        // 1, or without the building, it stays 0 and the list begins at the first title.
        if (level > 1 && building && building->BuildingLevel == level) own = static_cast<int>(rows.size()) - 1;
    }
    const Overloaded key{[](const LvData& title) { return title.level; },
                         [](const RewardData& row) { return row.rewards; }};
    m_Sheet_Reward->ShowItems<LvBlock, RewardBlock>(std::move(rows), key);
    // The index refers to the rows just given to the sheet, so this has to follow ShowItems.
    m_Sheet_Reward->SetViewPositionToItemAt(own);
}

static const Named<GUI_ContentsRewardPopup> s_named;

}  // namespace game
