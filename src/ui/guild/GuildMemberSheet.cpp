/*
 * Turns a list of members into one flat list for the sheet, where a row with a rank's name and
 * counts stands before the members of that rank. Show sorts the members, counts each rank, then
 * copies what is shown into rows. The blocks only write such a row to their widgets, so they don't
 * need the members' objects.
 */
#include "ui/guild/GuildMemberSheet.h"

#include <map>

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "model/guild/GuildMemberContainer.h"
#include "ui/controls/Controls.h"

namespace game {

// Kind 0, a member without a role, is looked up like any other; a kind without a row gives an
// empty name.
static std::string NameOfRole(std::uint64_t kind) {
    const auto* const row = COMMON_ROLE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind));
    return row ? Util::Text(row->NameKey) : "";
}

void GuildRankBlock::OnUpdatedBlock(const GuildRankRow& rank) {
    lbl_RankName->text = rank.name;
    lbl_Count->text = *Format("{0}/{1}", rank.online, rank.count);
}

void GuildMemberBlock::OnUpdatedBlock(const GuildMemberRow& member) {
    Util::SetPortraitRound(spr_Portrait, customPortrait, member.imageID);
    Util::SetCommanderRankUI(wrapper_Rank, member.commanderRank);
    lbl_Name->text = Util::MakeTextNameTagOnly(member.name);
    lbl_Level->text = Util::GetTextLevel(member.level);
    lbl_BattlePower->text = Util::MakeAmountString(member.battlePower, {.fullset = true});
    ShowText(lbl_Role, member.role);
    Show(btn_Role, member.canHaveRole);
    Show(lbl_LastLogout, member.lastLogout > 0);
    // lastLogout is in seconds, the call gets milliseconds.
    if (member.lastLogout > 0) lbl_LastLogout->text = Util::RealTimeSpanToStringRoughly(member.lastLogout * 1000);
}

void GuildMemberSheet::Show(std::vector<Ptr<const GuildMemberObj>> members,
                            const std::function<std::string(EnumGuildMemberRank)>& rankName, const ShownRoles& roles) {
    // std::greater turns round the whole tuple: the highest rank value comes first, and true
    // before false puts online members first. The ID settles the order of members with equal
    // power.
    std::ranges::sort(members, std::greater(), [](const auto& member) {  // in each rank online first, then by power
        return std::tuple(member->Rank, member->IsConnected(), member->BattlePower, member->MyObjID);
    });
    // Counted in a pass of its own, because a rank's row comes before its members but needs their
    // totals.
    std::map<EnumGuildMemberRank, GuildRankRow> ranks;
    for (const auto& member : members) {
        GuildRankRow& rank = ranks[member->Rank];
        ++rank.count;
        rank.online += member->IsConnected();
    }
    std::vector<std::variant<GuildRankRow, GuildMemberRow>> rows;
    for (const auto& member : members) {
        // extract removes the entry, so later members of the rank find none. With sorted ranks 5,
        // 5, 4 the rows are: rank 5, member, member, rank 4, member.
        if (const auto rank = ranks.extract(member->Rank)) {  // the first member of this rank
            const GuildRankRow& counted = rank.mapped();
            rows.emplace_back(GuildRankRow{member->Rank, rankName(member->Rank), counted.online, counted.count});
        }
        // A lastLogout of 0 makes the block hide the time for members who are online.
        rows.emplace_back(GuildMemberRow{.userID = member->MyObjID,
                                         .name = member->Name,
                                         .imageID = member->ImageID,
                                         .level = member->UserLV,
                                         .commanderRank = member->CommanderRank,
                                         .battlePower = member->BattlePower,
                                         .lastLogout = member->IsConnected() ? 0 : member->LastLogout,
                                         .role = NameOfRole(roles.of ? roles.of(member->MyObjID) : 0),
                                         .canHaveRole = roles.areGiven});
    }
    const Overloaded key{[](const GuildRankRow& rank) { return rank.rank; },
                         [](const GuildMemberRow& member) { return member.userID; }};
    sheet->ShowItems<GuildRankBlock, GuildMemberBlock>(std::move(rows), key);
}

}  // namespace game
