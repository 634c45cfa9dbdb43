/*
 * Shows the rewards handed over in the opening parameter, one sheet for each filled group. ShowAll
 * replaces packages by their contents, turns the results into rows and gives them to the group's
 * sheet, whose Block draws each one in an item slot.
 */
#include "ui/battles/GUI_BattleRewardInfoPopup.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "engine/Named.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void GUI_BattleRewardInfoPopup::OnBuilt() {
    NeedParam(m_param);
    m_closeButtons = {btn_Close, btn_Close2};
    Draws(&GUI_BattleRewardInfoPopup::ShowAll);
}
void GUI_BattleRewardInfoPopup::OnClosed(bool) {
    Util::CloseToolTip();
}
void GUI_BattleRewardInfoPopup::ShowAll() {
    for (std::size_t i = 0; i < groups.size(); ++i) {
        const Group& group = m_param.groups[i];
        if (!group.rewards) continue;
        std::vector<ItemData> rows;
        for (const ObjID& reward : *group.rewards) {
            const bool isPackage = reward.Category() == EnumCategory::Package;
            const auto contents =
                isPackage ? COMMON_PACKAGE_INFO::Instance().ExtractPackage(static_cast<std::int64_t>(reward.KIND()))
                          : std::vector{reward};
            for (const ObjID& content : contents) rows.push_back({content, group.hidesCount});
        }
        // Judged after unpacking, so a group also disappears when its list is empty or its
        // packages hold nothing.
        groups.objectAt(i).setActive(!rows.empty());
        if (rows.empty()) continue;
        groups[i].lbl_Title->text = Util::Text(group.titleKey);
        groups[i].sheet->SetItems<Block>(std::move(rows));
        // A redraw puts the list back at its first reward, wherever it was scrolled before.
        groups[i].sheet->SetViewPositionToItemAt(0);
    }
}
void GUI_BattleRewardInfoPopup::Block::OnUpdatedBlock(const ItemData& row) {
    slot->Show(row.reward);
    if (row.hidesCount) (*slot)->SetCount(false);
    (*slot)->SetDragScrollView(true);
}

static const Named<GUI_BattleRewardInfoPopup> s_named;

}  // namespace game
