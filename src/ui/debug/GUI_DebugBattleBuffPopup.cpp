/*
 * Lets a developer type a factor for each stat of both sides, in rows that start at 10000, which
 * is a factor of 1. ShowAll builds the rows from the saved lists, and an edited row goes through
 * Change, which raises an event instead of saving. GUI_DebugBattlePopup receives that event and
 * stores the factors, so it has to be there while values are edited here.
 */
#include "ui/debug/GUI_DebugBattleBuffPopup.h"

#include <algorithm>
#include <cmath>

#include "core/events/Raise.h"
#include "core/text/JsonRecord.h"
#include "core/text/Number.h"
#include "data/local/LocalData.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "ui/debug/SubmitWhenLeft.h"

namespace game {

static constexpr auto kStats = static_cast<int>(EnumStatType::STAT_TOTAL);

static std::string_view NameOf(EnumStatType stat) {
    switch (stat) {
        case EnumStatType::STAT_DAMAGE:
            return "공격력(만분율)";
        case EnumStatType::STAT_DEFENCE:
            return "방어력(만분율)";
        case EnumStatType::STAT_HP:
            return "생명력(만분율)";
        case EnumStatType::STAT_SKILLPOINT:
            return "LP획득(만분율)";
        case EnumStatType::STAT_ATKRANGE:
            return "공격사거리(만분율)";
        case EnumStatType::STAT_ATKSPEED:
            return "공격속도(만분율)";
        case EnumStatType::STAT_REDUCEDAMAGE:
            return "피해량감소(만분율)";
        case EnumStatType::STAT_SKILLSCALE:
            return "액티브스킬(만분율)";
        case EnumStatType::STAT_CRITICALDAMAGE:
            return "치명타(만분율)";
        default:
            return "Invalid";
    }
}

// Row and event change together: without the event the new value would last only until the next
// ShowAll.
static void Change(GUI_DebugBattleBuffPopup::ItemData& item, int value) {
    item.BuffValue = value;
    Raise(DEBUG_BATTLE_BUFF_VALUE_CHANGED{item.eTeamSide, item.eStatType, value});
}

void GUI_DebugBattleBuffPopup::OnBuilt() {
    using Me = GUI_DebugBattleBuffPopup;
    Draws(&Me::ShowAll);
    BindControlEvent(buttonClose, [this] { Close(); });
    BindControlEvent(buttonReset, &Me::OnClickReset);
}
void GUI_DebugBattleBuffPopup::ShowAll() {
    const auto show = [](UISheet& sheet, TeamSide side, const std::string& saved) {
        const auto scales = Util::JsonToObjectList<float>(saved);
        std::vector<ItemData> rows;
        for (int stat = 0; stat < kStats; ++stat) {
            ItemData& row = rows.emplace_back(ItemData{side, static_cast<EnumStatType>(stat)});
            const auto index = static_cast<std::size_t>(stat);
            // Stats past the end of a shorter saved list keep BASE_BUFF_VALUE. A saved 1.2 becomes
            // 12000; the product is rounded because a float can land just below the whole number,
            // and cutting it off would then lose one.
            if (index < scales.size()) row.BuffValue = ToInteger<int>(std::round(scales[index] * BASE_BUFF_VALUE));
        }
        sheet.SetItems<Block>(std::move(rows));
        sheet.SetViewPosition(0, 0);
    };
    show(*sheetAttacker, TeamSide::TEAM_SIDE_ATTACKER, LocalData::BattleDebugAllyStats.Value());
    show(*sheetDefender, TeamSide::TEAM_SIDE_DEFENDER, LocalData::BattleDebugEnemyStats.Value());
}
void GUI_DebugBattleBuffPopup::OnClickReset() {
    for (const UISheet* sheet : {&*sheetAttacker, &*sheetDefender}) {
        // Each row raises its own event, even one that already holds the base value. ShowAll reads
        // the saved lists again afterwards, so it shows the reset only once the receiver has
        // stored it.
        for (ItemData* item : sheet->GetAllItemDatas<ItemData>()) Change(*item, BASE_BUFF_VALUE);
    }
    ShowAll();
}

void GUI_DebugBattleBuffPopup::Block::OnInitialized() {
    SubmitWhenLeft::Listen(*inputBuff, {this, &Block::OnSubmit});
}
void GUI_DebugBattleBuffPopup::Block::OnUpdatedBlock(const ItemData& item) {
    lblName->text = NameOf(item.eStatType);
    inputBuff->value = std::to_string(item.BuffValue);
}
void GUI_DebugBattleBuffPopup::Block::OnSubmit() {
    ItemData* const item = GetItemData();
    const auto value = ParseNumber<int>(*inputBuff->value);
    // Text that is not a number changes nothing, and an unchanged value raises no event.
    if (!item || !value || *value == item->BuffValue) return;
    // An entry of 0 or below becomes 1, and the redraw that follows replaces the typed text with
    // the corrected number.
    Change(*item, std::max(*value, MIN_BUFF_VALUE));
    OnUpdatedBlock(*item);
}

static const Named<GUI_DebugBattleBuffPopup> s_named;

}  // namespace game
