/*
 * Draws the collected taxes, the dates of an event and the sum of the members' stock points, each
 * by a method of its own. OnBuilt ties the taxes and the points to data events, and the dates to
 * none. Each draw reads its source afresh and keeps nothing, so the three methods need no order
 * among themselves.
 */
#include "ui/guild/GUI_GuildStatisticsPopup.h"

#include "core/Enums.h"
#include "core/time/TimeCheck.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildAssetTaxContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"

namespace game {

void GUI_GuildStatisticsPopup::OnBuilt() {
    using Me = GUI_GuildStatisticsPopup;
    Draws(&Me::ShowTaxes, {ID::DATA_BASE_INFO_GUILD_ASSET_TAX});
    Draws(&Me::ShowTerm);
    Draws(&Me::ShowStock, {ID::DATA_BASE_INFO_GUILD_MEMBER_GUILDASSETS, ID::DATA_BASE_INFO_GUILD_MEMBER});
    BindHelp(btn_Help, CLIENT_HELP_POPUP_INFO::KIND_GUILD_TAX);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildStatisticsPopup::ShowTaxes() {
    std::vector<ItemData> rows;
    for (const auto& [kind, tax] : MyGuild::GuildAssetTaxContainer().Repository()) {
        rows.push_back({ObjID(EnumCategory::Resource, kind), tax->CurrTax});
    }
    // Sorting by kind makes the order of the rows independent of the repository's.
    std::ranges::sort(rows, {}, [](const ItemData& row) { return row.resource.KIND(); });
    sheetTaxes->ShowItems<Block>(std::move(rows), &ItemData::resource);
}
void GUI_GuildStatisticsPopup::Block::OnUpdatedBlock(const ItemData& item) {
    Util::SetIcon(spr_Icon, item.resource);
    lbl_Name->text = Util::GetNameFrom(item.resource);
    lbl_Tax->text = Util::MakeAmountString(item.tax, {.fullset = true});
}

// The event runs each week from one weekday to another. These are the dates of the last run that has begun, or
// begins today.
void GUI_GuildStatisticsPopup::ShowTerm() {
    constexpr std::int64_t kTaxGroup = 12, kTaxEvent = 50001;
    const auto* const event = COMMON_MISSION_EVENT_INFO::Instance().GetTABLE(kTaxGroup, kTaxEvent);
    // Cleared first, so that a missing event or schedule leaves the label blank instead of with
    // old dates.
    lbl_Term->text = "";
    if (!event || !event->weekSchedule || event->dailySchedule.empty()) return;
    const auto& [start, end] = *event->weekSchedule;
    const DurTime time = event->dailySchedule.front();
    // Counts the days forward from one weekday to another, 0 to 6. The 7 keeps the unsigned
    // difference from wrapping below zero: from 5 to 2 it gives (2 + 7 - 5) % 7 = 4.
    const auto daysFrom = [](unsigned day, unsigned other) { return std::chrono::days((other + 7 - day) % 7); };
    const DateTime morning = Util::GetTodayMorning();
    // Counts from 0 for Sunday, so the table must number its weekdays alike.
    const unsigned today = std::chrono::weekday(std::chrono::floor<std::chrono::days>(morning)).c_encoding();
    const auto first = static_cast<unsigned>(start), last = static_cast<unsigned>(end);
    // With a start on weekday 1 and today being 3, this goes back 2 days. On the start day itself
    // it goes back none, even before the hour of the start.
    const DateTime begin = morning - daysFrom(first, today);
    // The end is counted from the start, not from today: from weekday 1 to 6 it lies 5 days later.
    lbl_Term->text = Util::DateTimeToDigitalString(begin + time.Start) + " - " +
                     Util::DateTimeToDigitalString(begin + daysFrom(first, last) + time.End);
}
void GUI_GuildStatisticsPopup::ShowStock() {
    std::int64_t points = 0;
    MyGuild::GuildMemberContainer().ForEachInMemberAsset(EnumResourcePoint::GuildStockPoint,
                                                         [&](std::uint64_t, const ObjID& asset) {
                                                             points += asset.Value1();
                                                             return true;
                                                         });
    lbl_StockPoint->text = Util::MakeAmountString(points, {.fullset = true});
}

static const Named<GUI_GuildStatisticsPopup> s_named;

}  // namespace game
