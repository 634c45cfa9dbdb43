/*
 * Turns the applications stored for the player's guild into rows, and sends the decision on an
 * applicant to the server. ShowAll builds the whole list anew from the store, and a block reports
 * its buttons as codes that reach OnClickButton together with the row's data. Nothing here removes
 * a row after a click: the list follows the store alone.
 */
#include "ui/guild/GUI_GuildJoinListWindow.h"

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/NameTag.h"
#include "data/typed/AsWritten.h"
#include "engine/Named.h"
#include "model/guild/GuildJoinApplyContainer.h"
#include "model/guild/GuildRules.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"

namespace game {

void GUI_GuildJoinListWindow::OnBuilt() {
    using Me = GUI_GuildJoinListWindow;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_GUILD_JOIN_APPLY});
    BindSheetEvent(sheetApplicants, eSheetEvent::ItemNotify, &Me::OnClickButton);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildJoinListWindow::ShowAll() {
    std::vector<ItemData> rows;
    // The texts are copied into the row, so a row does not depend on the stored application after
    // this loop.
    for (const auto& [id, apply] : MyGuild::GuildJoinApplyContainer().Repository()) {
        rows.push_back({.userID = id,
                        .name = apply->Name,
                        .guildNick = apply->GuildNick,
                        .message = apply->Message,
                        .portrait = apply->PortraitImageID,
                        .level = apply->Level,
                        .commanderRank = apply->CommanderRank,
                        .battlePower = apply->BattlePower});
    }
    // Rows are told apart by user ID, as in the store, so two applicants with equal names remain
    // two rows.
    sheetApplicants->ShowItems<Block>(std::move(rows), &ItemData::userID);
}

void GUI_GuildJoinListWindow::Block::OnInitialized() {
    NotifyOnClick(btn_Accept, kAccept);
    NotifyOnClick(btn_Refuse, kRefuse);
}
void GUI_GuildJoinListWindow::Block::OnUpdatedBlock(const ItemData& item) {
    player->Show(
        {.portrait = item.portrait, .rank = item.commanderRank, .guildNick = item.guildNick, .name = item.name});
    lbl_Level->text = Util::GetTextLevel(item.level);
    lbl_BattlePower->text = Util::MakeAmountString(item.battlePower, {.fullset = true});
    lbl_Message->text = Util::AsWritten(item.message);
}

// The row disappears once the server tells that the application is gone.
void GUI_GuildJoinListWindow::OnClickButton(ItemData& item, int button) {
    // The blocks show both buttons whatever the player's rank, so the rank is tested here, before
    // either request.
    const auto reason = GuildManager::VerifyMyRank(EnumGuildMemberRank::R4);
    if (reason != GuildManager::FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    if (button == Block::kAccept) {
        AskOnceFor<proto::GS_GUILD_ACCEPT_MEMBER_ACK>(item.userID, SendHandle::SendGS_GUILD_ACCEPT_MEMBER_REQ,
                                                      static_cast<std::int64_t>(item.userID));
    } else {
        // Refusing names the applicant by an ObjID, while accepting sends the bare number as a
        // signed value. The two forms are not interchangeable.
        AskOnceFor<proto::GS_GUILD_REFUSE_APPLY_ACK>(item.userID, SendHandle::SendGS_GUILD_REFUSE_APPLY_REQ,
                                                     ObjID(EnumCategory::IsleUser, 0, item.userID));
    }
}

static const Named<GUI_GuildJoinListWindow> s_named;

}  // namespace game
