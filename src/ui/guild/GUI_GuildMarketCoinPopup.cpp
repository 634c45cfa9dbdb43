/*
 * Builds one row for each guild coin source in the table, with the amount held against its
 * maximum. A timer looks every second whether the day of the last request is over and, if so, asks
 * for refreshed daily amounts; ShowAll is registered for changes in resource points.
 */
#include "ui/guild/GUI_GuildMarketCoinPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/time/TimeCheck.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_USER.h"
#include "requests/Player.h"

namespace game {

void GUI_GuildMarketCoinPopup::OnBuilt() {
    using Me = GUI_GuildMarketCoinPopup;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
    Every(1s, &Me::PassTime);
}
void GUI_GuildMarketCoinPopup::ShowAll() {
    std::vector<ItemData> rows;
    for (const auto& row : COMMON_GUILD_INFO::Instance().GetGUILDCOIN()) {
        // Kind 0 gets no row.
        if (row.KIND == 0) continue;
        // The amount is capped for display: 130 held with a maximum of 100 reads 100/100.
        const auto held = User::ResourcePointContainer().GetAmount(static_cast<EnumResourcePoint>(row.CoinType));
        rows.push_back({.kind = row.KIND,
                        .icon = std::string(row.IconSpriteKey),
                        .name = Util::Text(row.Name),
                        .count = std::min<std::int64_t>(held, row.MaxCoin),
                        .most = row.MaxCoin});
    }
    // Stable, so rows of equal kind keep the table's order.
    std::ranges::stable_sort(rows, {}, &ItemData::kind);
    sheetCoins->ShowItems<Block>(std::move(rows), &ItemData::name);
}
void GUI_GuildMarketCoinPopup::Block::OnUpdatedBlock(const ItemData& item) {
    Util::SpriteTo(spr_Icon, item.icon);
    lbl_Name->text = item.name;
    lbl_Count->text = *Format("{0}/{1}", item.count, item.most);
}
void GUI_GuildMarketCoinPopup::PassTime() {
    if (Util::IsToday(m_asked)) return;
    // The time is noted just when AskOnce reports success; otherwise the next tick tries again.
    if (AskOnce<proto::GS_USER_DAILYASSET_REFRESH_ACK>(SendHandle::SendGS_USER_DAILYASSET_REFRESH_REQ,
                                                       EnumResourcePoint::GuildStockAmountBuild)) {
        m_asked = RealTimer::UtcNow();
    }
}

static const Named<GUI_GuildMarketCoinPopup> s_named;

}  // namespace game
