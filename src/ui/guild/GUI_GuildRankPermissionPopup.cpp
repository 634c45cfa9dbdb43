/*
 * Builds a table of guild permissions with the rank names as column heads and a row for each
 * permission to be listed, where ShowAll and the row block both count the columns from rank kRanks
 * down to 1, so that heads and marks line up.
 */
#include "ui/guild/GUI_GuildRankPermissionPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_CONTENTS_INFO.h"
#include "engine/Named.h"
#include "model/guild/MyGuild.h"

namespace game {

void GUI_GuildRankPermissionPopup::OnBuilt() {
    Draws(&GUI_GuildRankPermissionPopup::ShowAll, {ID::DATA_BASE_INFO_GUILD_RANKNAME});
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildRankPermissionPopup::ShowAll() {
    for (int i = 0; i < kRanks; ++i) {
        lbl_Rank[static_cast<std::size_t>(i)]->text =
            MyGuild::GetRankName(static_cast<EnumGuildMemberRank>(kRanks - i));
    }
    std::vector<const COMMON_GUILD_CONTENTS_INFO::tagTABLE*> listed;
    for (const auto& row : COMMON_GUILD_CONTENTS_INFO::Instance().GetTABLE()) {
        if (row.UIShowState) listed.push_back(&row);
    }
    // The sort is stable, so permissions with the same SortNum keep their order from the table.
    std::ranges::stable_sort(listed, {}, [](const auto* row) { return row->SortNum; });
    std::vector<ItemData> rows;
    for (const auto* const row : listed) rows.push_back({Util::Text(row->NameKey), row->MinRank, row->MaxRank});
    sheetPermissions->SetItems<Block>(std::move(rows));
}
void GUI_GuildRankPermissionPopup::Block::OnUpdatedBlock(const ItemData& item) {
    lbl_Name->text = item.name;
    for (int i = 0; i < kRanks; ++i) {
        const int rank = kRanks - i;
        // Both ends of the range are included. With minRank 3 and maxRank 5, columns 0 to 2 (ranks
        // 5, 4 and 3) are marked and columns 3 and 4 are not.
        go_Allowed[static_cast<std::size_t>(i)]->setActive(item.minRank <= rank && rank <= item.maxRank);
    }
}

static const Named<GUI_GuildRankPermissionPopup> s_named;

}  // namespace game
