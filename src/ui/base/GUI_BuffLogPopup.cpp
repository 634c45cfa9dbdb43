/*
 * Lists the shield log, newest first, with what protected the base, for how long, and when it
 * began and ended. ShowAll copies the log entries into rows, and each block turns its row into
 * text, worded differently for a shield that still works and one that has ended. IntervalText and
 * TimeText are static, since the buff popup words its banner with them too.
 */
#include "ui/base/GUI_BuffLogPopup.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/ShieldLogContainer.h"
#include "ui/controls/Controls.h"

namespace game {

// Parts that are zero are left out: 93'780 seconds give 1 day, 2 hours and 3 minutes, while 7'200
// give just 2 hours. Leftover seconds are dropped, so anything below 60 gives an empty text.
std::string GUI_BuffLogPopup::IntervalText(std::int64_t seconds) {
    const struct {
        std::int64_t count;
        std::string_view unitKey;
    } parts[] = {{seconds / 86'400, "COMMON_UI_TIME_DISPLAY_DAY"},
                 {seconds / 3'600 % 24, "COMMON_UI_TIME_DISPLAY_HOUR"},
                 {seconds / 60 % 60, "COMMON_UI_TIME_DISPLAY_MINUTE"}};
    std::string text;
    for (const auto& [count, unitKey] : parts) {
        if (count > 0) text += (text.empty() ? "" : " ") + std::to_string(count) + Util::Text(unitKey);
    }
    return text;
}
std::string GUI_BuffLogPopup::TimeText(std::int64_t realTime) {
    const LocalTime time = RealTimer::ToLocalTimeFrom(realTime * 1000);
    const auto part = [&](std::string_view pattern) { return FormatTime(time, pattern); };
    // std::stoi strips the leading zero of month and day, so "03" becomes 3; hours, minutes and
    // seconds keep both digits.
    return Util::TextFormat("COMMON_BUFFLOG_MASTERTIME", part("yyyy"), std::stoi(part("MM")), std::stoi(part("dd")),
                            part("HH"), part("mm"), part("ss"));
}

void GUI_BuffLogPopup::OnBuilt() {
    Draws(&GUI_BuffLogPopup::ShowAll, {ID::DATA_BASE_INFO_USER_SHIELD_LOG});
}
void GUI_BuffLogPopup::ShowAll() {
    std::vector<ItemData> rows;
    for (const auto& [id, log] : User::ShieldLogContainer().Repository()) {
        rows.push_back({id, log->nShieldKIND, log->nBeginTimeSec, log->nEndTimeSec, log->nIntervalTime});
    }
    std::ranges::sort(rows, std::greater(), &ItemData::beginTime);
    sheet_Log->ShowItems<Block>(std::move(rows), &ItemData::id);
}
void GUI_BuffLogPopup::Block::OnUpdatedBlock(const ItemData& item) {
    for (int i = 0; i < 2; ++i) Show(go_NameSprite[static_cast<std::size_t>(i)], Index() % 2 == i);
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(item.item);
    if (!row) return;
    // The log counts in seconds but the clock is asked in milliseconds, hence the factor 1000.
    const bool hasEnded = RealTimer::IsPastTime(item.endTime * 1000);
    lbl_Name->text = Util::TextFormat(hasEnded ? "COMMON_BUFFLOG_USEBUFF_TYPE" : "COMMON_BUFFLOG_USEBUFF_USETYPE",
                                      IntervalText(item.duration), Util::Text(row->Name));
    lbl_BeginTime->text = Util::TextFormat(hasEnded ? "COMMON_BUFFLOG_USETIME_TIME" : "COMMON_BUFFLOG_USETIME_USETIME",
                                           TimeText(item.beginTime));
    lbl_EndTime->text = Util::TextFormat(hasEnded ? "COMMON_BUFFLOG_ENDBUFF_TIME" : "COMMON_BUFFLOG_ENDBUFF_USETIME",
                                         TimeText(item.endTime));
}

static const Named<GUI_BuffLogPopup> s_named;

}  // namespace game
