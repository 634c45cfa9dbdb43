// Ranks the members of the guild by the points that they have earned.
//     sheetRanking->ShowItems<GuildRankingBlock>(RankMembers(&GuildMemberObj::RaidPoint), &GuildRankingRow::userID);
#pragma once
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct GuildMemberObj;

struct GuildRankingRow {
    std::uint64_t userID = 0;
    int place = 0;  // from 1
    std::int64_t points = 0;
    std::string name = {};
    std::uint64_t imageID = 0;
    std::int32_t castleLevel = 0, commanderRank = 0;
    bool operator==(const GuildRankingRow&) const = default;
};

// Sorted by points, then by who had them first, then by name. Members with fewer than `least` points aren't ranked.
using MemberPoints = std::int64_t GuildMemberObj::*;
std::vector<GuildRankingRow> RankMembers(MemberPoints points, MemberPoints since = nullptr, std::int64_t least = 1);

class GuildRankingBlock final : public UISheetBlock<GuildRankingRow> {
public:
    PlayerTag player;
    Bound<Label> lbl_Place{"lbl_Place"}, lbl_Level{"lbl_Level"}, lbl_Points{"lbl_Points"};
    Bound<Sprite> spr_Medal{"spr_Medal"};   // replaces the numbers of the first three places
    Bound<SceneObject> go_Mine{"go_Mine"};  // the player's own row

protected:
    void OnUpdatedBlock(const GuildRankingRow& row) override;
};

}  // namespace game
