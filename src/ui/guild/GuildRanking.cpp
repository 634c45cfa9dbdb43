/*
 * Makes a ranking from any points field of the guild's members and shows one place per row. The
 * caller picks the field through a member pointer, so the same code serves different kinds of
 * points.
 */
#include "ui/guild/GuildRanking.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "ui/controls/Controls.h"

namespace game {

std::vector<GuildRankingRow> RankMembers(MemberPoints points, MemberPoints since, std::int64_t least) {
    auto members =
        MyGuild::GuildMemberContainer().FindAll([&](const GuildMemberObj& member) { return member.*points >= least; });
    // Points are negated to sort them downwards while the rest sorts upwards: 50 and 30 become -50
    // and -30. Without `since` that part is 0 for all, and the name decides between equal points,
    // then the ID.
    std::ranges::sort(members, {}, [&](const auto& member) {
        const GuildMemberObj& of = *member;
        return std::tuple(-(of.*points), since ? of.*since : 0, of.Name, of.MyObjID);
    });
    std::vector<GuildRankingRow> rows;
    for (const auto& member : members) {
        // The size is read before the row is added, so places start at 1. Members with equal
        // points still get different places.
        rows.push_back({.userID = member->MyObjID,
                        .place = static_cast<int>(rows.size()) + 1,
                        .points = (*member).*points,
                        .name = member->Name,
                        .imageID = member->ImageID,
                        .castleLevel = member->CastleLV,
                        .commanderRank = member->CommanderRank});
    }
    return rows;
}

void GuildRankingBlock::OnUpdatedBlock(const GuildRankingRow& row) {
    const bool hasMedal = row.place <= 3;
    Show(spr_Medal, hasMedal);
    Show(lbl_Place, !hasMedal);
    // Only places 1 to 3 get here, so the name ends in 01, 02 or 03.
    if (hasMedal) Util::SpriteTo(spr_Medal, "SPR_GUILD_STOCK_RANK_ICON_0" + std::to_string(row.place));
    lbl_Place->text = std::to_string(row.place);
    player.Show({.portrait = row.imageID, .rank = row.commanderRank, .guildNick = {}, .name = row.name});
    lbl_Level->text = std::to_string(row.castleLevel);
    lbl_Points->text = Util::MakeAmountString(row.points, {.fullset = true});
    Show(go_Mine, row.userID == static_cast<std::uint64_t>(User::UserID()));
}

}  // namespace game
