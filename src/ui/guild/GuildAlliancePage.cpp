/*
 * Fills the page about the guild's alliance from MyGuild's data. ShowAll turns that data into rows
 * for two sheets, one of places and one of applications; the blocks draw a row and report taps as
 * an Action or an Answer. The R5 check is made once in ShowAll, so the blocks test no rank
 * themselves.
 */
#include "ui/guild/GuildAlliancePage.h"

#include "core/Enums.h"
#include "data/shown/GuildMark.h"
#include "data/shown/NameTag.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/AllianceRules.h"
#include "model/guild/GuildRules.h"
#include "model/guild/MyGuild.h"
#include "ui/controls/Controls.h"

namespace game {

void GuildAlliancePage::ShowAll() {
    constexpr std::size_t kBelow = 2;
    const GuildBaseInfoObj& own = MyGuild::BaseInfo();
    const bool isMaster = GuildManager::VerifyMyRank(EnumGuildMemberRank::R5) == GuildManager::FailedReason::NONE;
    std::vector<ItemData> guilds{{.bIsTop = true, .guild = own.ParentGuild, .mayChange = isMaster}};
    // At least 2 places are listed below, the unused ones as free: with 1 child guild the second
    // place gets an empty guild, and with 3 there are 3 places. When IsAlliance_EndRankMember
    // holds there are none.
    const std::size_t places = Util::IsAlliance_EndRankMember() ? 0 : std::max(kBelow, own.ChildGuilds.size());
    for (std::size_t i = 0; i < places; ++i) {
        guilds.push_back({.place = static_cast<int>(i) + 1,
                          .guild = i < own.ChildGuilds.size() ? own.ChildGuilds[i] : GuildBaseInfoObj::AllianceData(),
                          .mayChange = isMaster});
    }
    // Keyed by place, as free places share an empty guild ID. The top row keeps place 0, which is
    // why the others start at 1.
    sheet_Guilds->ShowItems<Block>(std::move(guilds), &ItemData::place);

    std::vector<ApplyData> applies;
    for (const auto& [id, apply] : MyGuild::GuildAllianceJoinApplyContainer().Repository()) {
        // Leaves out applications meant for another guild, and leaves the list empty for anyone
        // but the master.
        if (!isMaster || apply->RecvID != MyGuild::GuildID()) continue;
        applies.push_back(
            {apply->SendID, apply->RecvID, apply->Name, apply->ApplyType == EnumGuildAlliancApplyType::Parent});
    }
    sheet_Applies->ShowItems<ApplyBlock>(std::move(applies), &ApplyData::sender);
}

void GuildAlliancePage::Block::OnInitialized() {
    NotifyOnClick(btn_Add, Add);
    NotifyOnClick(btn_Remove, Remove);
}
void GuildAlliancePage::Block::OnUpdatedBlock(const ItemData& item) {
    const bool isFree = item.guild.GuildID.IsEmpty();
    using enum Util::SpriteSize;
    Util::SpriteTo(spr_MarkBackground, Util::GetGuildMarkBackGroundSpriteKey(item.guild.Mark, Icon));
    Util::SpriteTo(spr_MarkSymbol, Util::GetGuildMarkSymbolSpriteKey(item.guild.Mark, Icon));
    Show(spr_MarkBackground, !isFree);
    Show(spr_MarkSymbol, !isFree);
    lbl_NickName->text = isFree ? "" : Util::MakeTextGuildNickTagOnly(item.guild.NickName);
    Show(go_Top, item.bIsTop);
    // With mayChange exactly one of the two buttons is shown, without it neither.
    Show(btn_Add, item.mayChange && isFree);
    Show(btn_Remove, item.mayChange && !isFree);
}

void GuildAlliancePage::ApplyBlock::OnInitialized() {
    NotifyOnClick(btn_Accept, Accept);
    NotifyOnClick(btn_Refuse, Refuse);
}
void GuildAlliancePage::ApplyBlock::OnUpdatedBlock(const ApplyData& item) {
    lbl_NickName->text = Util::MakeTextGuildNickTagOnly(item.name);
    Show(go_Top, item.isTop);
    Show(go_Below, !item.isTop);
}

}  // namespace game
