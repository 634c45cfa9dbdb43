/*
 * Turns the VIP tables and the player's own VIP data into what honor windows show: a progress bar,
 * the rewards of a span of levels and a list of buffs. For the list, ShowHonorBuffs fills a sheet
 * with hidden rows, and RevealHonorBuffs then uncovers them one by one. It does so by changing the
 * row data that the sheet holds, so the sheet has to be filled before it runs.
 */
#include "ui/player/HonorLevel.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserVIPData.h"

namespace game {

// Relies on levels that count from 1 without gaps, so that the number of rows is also the last
// level: with 10 rows, only 10 is the last.
bool IsLastHonorLevel(std::int64_t level) {
    const auto rows = COMMON_VIP_INFO::Instance().GetTABLE();
    return !rows.empty() && level == static_cast<std::int64_t>(rows.size());
}
std::string HonorTitle(std::int64_t level) {
    return Util::TextFormat("COMMON_UI_POPUP_VIP_SUB_TITLE", level);
}

void HonorBar::Show() const {
    const auto* const row = COMMON_VIP_INFO::Instance().GetTABLE(User::UserVIPData().LV);
    if (!row) return;
    const auto full = [](std::int64_t amount) { return Util::MakeAmountString(amount, {.fullset = true}); };
    const std::int64_t gathered = User::ResourcePointContainer().GetAmount(EnumResourcePoint::VIPPoint);
    const bool isLast = IsLastHonorLevel(row->KIND);
    level->text = HonorTitle(row->KIND);
    points->text = full(gathered) + " / " + (isLast ? Util::Text("MAX") : full(row->VIP_EXP_POINT));
    // A level that asks for 0 points counts as full, which also avoids a division by zero.
    // Otherwise 150 of 600 points give 0.25.
    bar->value =
        isLast || row->VIP_EXP_POINT == 0 ? 1 : static_cast<float>(gathered) / static_cast<float>(row->VIP_EXP_POINT);
}

// HonorRewards(2, 4) joins the rewards of levels 3 and 4. Levels without a row add nothing, and
// the list is empty if `to` is not above `from`.
std::vector<ObjID> HonorRewards(std::int64_t from, std::int64_t to) {
    std::vector<ObjID> rewards;
    for (std::int64_t level = from + 1; level <= to; ++level) {
        const auto* const row = COMMON_VIP_INFO::Instance().GetTABLE(level);
        if (row) rewards.insert(rewards.end(), row->VIP_REWARD.begin(), row->VIP_REWARD.end());
    }
    return rewards;
}
std::vector<HonorBuff> HonorBuffs(std::int64_t level) {
    std::vector<HonorBuff> buffs;
    const auto* const row = COMMON_VIP_INFO::Instance().GetTABLE(level);
    for (const ObjID& each : row ? row->VIP_BUFF : List<ObjID>()) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(each);
        if (!buff) continue;
        for (const ObjID& property : buff->GetProperties()) {
            const HonorBuff own{property.ContentID(), buff->GetBuffTarget(), property};
            // The value is not compared, so the first buff in the table's order decides which
            // value is shown. The same effect on another target stays a separate entry.
            const bool isKnown = std::ranges::any_of(buffs, [&](const HonorBuff& other) {
                return other.effect == own.effect && other.target == own.target;
            });
            if (!isKnown) buffs.push_back(own);
        }
    }
    return buffs;
}

void HonorBuffRow::OnUpdatedBlock(const HonorBuffItem& row) {
    _Root_Block->setActive(row.isRevealed);
    _Label_BuffValue->text = Util::BuffValueToString(row.buff.value);
    const auto* const look = CLIENT_BUFF_CONTENT_INFO::Instance().GetBUFFINFO(row.buff.effect, row.buff.target);
    if (!look) return;
    _Label_BuffName->text = Util::Text(look->Textkey);
    Util::SpriteTo(_Sprite_BuffIcon, look->SpriteKey);
}
void ShowHonorBuffs(UISheet& sheet, std::int64_t level) {
    std::vector<HonorBuffItem> rows;
    for (const HonorBuff& buff : HonorBuffs(level)) rows.push_back({buff});
    sheet.SetItems<HonorBuffRow>(std::move(rows));
    sheet.SetViewPosition(0, 0);
}
Routine RevealHonorBuffs(Ref<UISheet> sheet, double delay) {
    co_await seconds(delay);
    // With a delay of 2.5, the first row appears after about 2.75 seconds and the second after 3.
    // The count and the row are fetched anew after each wait, because the sheet may have changed
    // meanwhile.
    for (int i = 0; i < sheet->ItemCount(); ++i) {
        co_await seconds(0.25);
        HonorBuffItem* const row = sheet->GetItemData<HonorBuffItem>(i);
        if (!row) continue;
        row->isRevealed = true;
        // Scrolls to the row before the new one, so that the list moves along; for the first row,
        // the index stays at 0.
        sheet->SetViewPositionToItemAt(std::max(i - 1, 0));
        sheet->UpdateItemAt(i);
    }
}

}  // namespace game
