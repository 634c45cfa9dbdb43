/*
 * Shows the guild's tag and mark, the player's portrait and how many of the guild move items he
 * holds. A touch on the button looks the item up again and sends the move request with it. Leaving
 * the guild, or being removed from it, closes the popup.
 */
#include "ui/field/GUI_GuildMoveUserIslePopup.h"

#include "core/Enums.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/items/InventoryContainer.h"
#include "model/player/UserBaseData.h"
#include "requests/Field.h"
#include "ui/messages/ToastMessage.h"

namespace game {
void GUI_GuildMoveUserIslePopup::OnBuilt() {
    using Me = GUI_GuildMoveUserIslePopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ITEM});
    BindControlEvent(btn_Move, &Me::OnClickMove);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
static ObjID Price() {
    // Names the kind of item and an amount of 1, not the player's own item; OnClickMove has to
    // find that one in the inventory.
    return ObjID(EnumCategory::Item, COMMON_CONST_INFO::MOVE_BASE_GUILD_ITEM, 1);
}
void GUI_GuildMoveUserIslePopup::ShowAll() {
    const auto& guild = MyGuild::BaseInfo();
    lbl_GuildNick->text = Util::MakeTextGuildNickTagOnly(guild.GuildNick);
    Util::SpriteTo(spr_MarkSymbol, Util::GetGuildMarkSymbolSpriteKey(guild.GuildMark, Util::SpriteSize::Big));
    Util::SpriteTo(spr_MarkBG, Util::GetGuildMarkBackGroundSpriteKey(guild.GuildMark, Util::SpriteSize::Big));
    Util::SetPortraitRound(spr_Portrait, customPortrait, User::UserBaseData().GetUsingPortraitID());
    const std::int64_t held = User::InventoryContainer().GetItemCount(Price().ContentID());
    // With none held the slot is hidden, but the button still answers, with the message in
    // OnClickMove.
    itemSlot.object().setActive(held > 0);
    if (held > 0) itemSlot->Show(Price(), {.count = held});
}
void GUI_GuildMoveUserIslePopup::OnClickMove() {
    const auto item = User::InventoryContainer().GetItem(Price().ContentID());
    // Returning before Close keeps the popup open when the item is lacking.
    if (!item) return void(ToastMessage::Show(Util::Text("E_INVEN_LACK_ITEM")));
    // The gold is 0, since this kind of move is paid with the item alone.
    SendHandle::SendGS_FIELD_TASK_ISLE_MOVE_REQ(m_param.cell, item->MyObjID, 0, EnumFieldIsleMoveType::Guild);
    Close();
}

static const Named<GUI_GuildMoveUserIslePopup> s_named;

}  // namespace game
