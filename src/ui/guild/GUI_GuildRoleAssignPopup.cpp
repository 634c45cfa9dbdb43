/*
 * Lets a guild role be given to the member in m_param, or taken from whoever holds it. ShowAll
 * builds a row for each guild role together with its holder, and the buttons of a row report to
 * OnClickRole. From there each change goes through Ask, which gets the question, the method to run
 * and the kind of the role. That method, Assign, Change or Discharge, sends the request, and the
 * three kinds of answer share one handler template.
 */
#include "ui/guild/GUI_GuildRoleAssignPopup.h"

#include "core/Enums.h"
#include "core/time/TimeCheck.h"
#include "data/shown/BuffLines.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildRoleContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/controls/Controls.h"
#include "ui/messages/ToastMessage.h"

namespace game {

// An ID without a member gives an empty name instead of failing.
static std::string NameOf(std::uint64_t userID) {
    const auto member = MyGuild::GuildMemberContainer().GetData(userID);
    return member ? Util::MakeTextNameTagOnly(member->Name) : "";
}
static std::string NameOfRole(std::uint64_t kind) {
    const auto* const row = COMMON_ROLE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind));
    return row ? Util::Text(row->NameKey) : "";
}

void GUI_GuildRoleAssignPopup::OnBuilt() {
    using Me = GUI_GuildRoleAssignPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll, {ID::UI_GUILD_ROLE_CHANGED, ID::DATA_BASE_INFO_GUILD_MEMBER});
    BindSheetEvent(sheetRoles, eSheetEvent::ItemNotify, &Me::OnClickRole);
    ReceiveAnswer(&Me::OnAnswer<proto::GS_GUILD_ROLE_ASSIGN_ACK>);
    ReceiveAnswer(&Me::OnAnswer<proto::GS_GUILD_ROLE_CHANGE_ACK>);
    ReceiveAnswer(&Me::OnAnswer<proto::GS_GUILD_ROLE_DISCHARGE_ACK>);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildRoleAssignPopup::ShowAll() {
    lbl_Member->text = NameOf(m_param.userID);
    std::vector<ItemData> rows;
    for (const auto& row : COMMON_ROLE_INFO::Instance().GetKindOfType(static_cast<int>(EnumRoleType::Guild))) {
        const auto role = MyGuild::GuildRoleContainer().GetRole(static_cast<std::uint64_t>(row.KIND));
        // A holder of 0 stands for a free role; the buttons and the checks further down depend on
        // it.
        const std::uint64_t holder = role ? role->UserID : 0;
        rows.push_back({.kind = row.KIND,
                        .name = Util::Text(row.NameKey),
                        .buffs = Util::GetRoleBuffText(row.BuffReward),
                        .icon = std::string(row.IconSpriteKey),
                        .holderID = holder,
                        .holder = NameOf(holder),
                        .isMembers = holder == m_param.userID});
    }
    sheetRoles->ShowItems<Block>(std::move(rows), &ItemData::kind);
}
void GUI_GuildRoleAssignPopup::Block::OnInitialized() {
    NotifyOnClick(btn_Assign, kGive);
    NotifyOnClick(btn_Discharge, kTake);
}
void GUI_GuildRoleAssignPopup::Block::OnUpdatedBlock(const ItemData& item) {
    Util::SpriteTo(spr_Icon, item.icon);
    lbl_Name->text = item.name;
    lbl_Buff->text = item.buffs;
    lbl_Holder->text = item.holder;
    // The member's own role offers only its removal and a free role only its assignment. A role
    // held by somebody else shows both buttons.
    Show(btn_Assign, !item.isMembers);
    Show(btn_Discharge, item.holderID != 0);
}

void GUI_GuildRoleAssignPopup::OnClickRole(ItemData& item, int button) {
    if (button == Block::kGive) return Give(item);
    // A free role has nobody to take it from, so no question is asked.
    if (item.holderID == 0) return;
    Ask(Util::TextFormat("GUILD_USERTITLE_POPUP_REMOVE_SYSTEMMESSAGE", item.holder, item.name),
        &GUI_GuildRoleAssignPopup::Discharge, item.kind);
}
void GUI_GuildRoleAssignPopup::Give(const ItemData& item) {
    using Me = GUI_GuildRoleAssignPopup;
    if (item.isMembers) return;
    const auto& roles = MyGuild::GuildRoleContainer();
    const auto given = roles.GetRole(static_cast<std::uint64_t>(item.kind)),
               own = roles.GetRole_ByUserID(m_param.userID);
    // Both the wanted role and the one the member has now are checked, since a switch affects
    // both. Either may be null and is then skipped. A lock with 30 seconds left stops the change
    // with a toast, while one with no time left does not.
    for (const auto& role : {given, own}) {
        if (role && Util::GetRemainedTime(GameTimer::ConvertFromSecond(role->LockEndGameTime)) > TimeSpan()) {
            return void(ToastMessage::Show(Util::Text("E_ROLE_FAILE_COOLTIME")));
        }
    }
    const std::string member = NameOf(m_param.userID);
    // The order of the cases matters. A role that is already held asks about replacing its holder,
    // even if the member has a role too. A free role asks about a switch if the member has another
    // one. Both end in Change, and Assign is left for a free role and a member without one.
    if (item.holderID != 0) {
        Ask(Util::TextFormat("GUILD_USERTITLE_POPUP_CHANGE_SYSTEMMESSAGE", member, item.name), &Me::Change, item.kind);
    } else if (own) {
        Ask(Util::TextFormat("GUILD_USERTITLE_POPUP_SWITCH_MESSAGE", member, NameOfRole(own->KIND()), item.name),
            &Me::Change, item.kind);
    } else {
        Ask(Util::TextFormat("GUILD_USERTITLE_POPUP_GIVE_MESSAGE", member, item.name), &Me::Assign, item.kind);
    }
}
// The member is read from m_param when the question is confirmed; only the role's kind travels
// through Ask.
void GUI_GuildRoleAssignPopup::Assign(std::int64_t kind) {
    AskOnce<proto::GS_GUILD_ROLE_ASSIGN_ACK>(SendHandle::SendGS_GUILD_ROLE_ASSIGN_REQ, m_param.userID,
                                             static_cast<std::uint64_t>(kind));
}
void GUI_GuildRoleAssignPopup::Change(std::int64_t kind) {
    AskOnce<proto::GS_GUILD_ROLE_CHANGE_ACK>(SendHandle::SendGS_GUILD_ROLE_CHANGE_REQ, m_param.userID,
                                             static_cast<std::uint64_t>(kind));
}
// The role alone is sent, without a user: a role has a single holder here, so its kind is enough
// to tell who loses it. This need not be the member the popup was opened for.
void GUI_GuildRoleAssignPopup::Discharge(std::int64_t kind) {
    AskOnce<proto::GS_GUILD_ROLE_DISCHARGE_ACK>(SendHandle::SendGS_GUILD_ROLE_DISCHARGE_REQ,
                                                static_cast<std::uint64_t>(kind));
}

static const Named<GUI_GuildRoleAssignPopup> s_named;

}  // namespace game
