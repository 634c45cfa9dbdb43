/*
 * Lets the player mark blocked users in a list and sends one request to unblock those marked. The
 * marks live in m_chosen, apart from the rows: a tap changes that set, and ShowAll then rebuilds
 * the rows from the block container with the marks copied in. The unblock button reads the marks
 * back from the rows, so what it sends is what was last drawn.
 */
#include "ui/chat/GUI_UnblockPopup.h"

#include "engine/Named.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatManager.h"
#include "net/proto/GS_CHAT.h"
#include "requests/Chat.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_UnblockPopup::OnBuilt() {
    Draws(&GUI_UnblockPopup::ShowAll, {ID::DATA_BASE_INFO_CHAT_BLOCK});
    BindSheetEvent(sheet_BlockedUser, eSheetEvent::ItemClicked, &GUI_UnblockPopup::OnClickPlayer);
    BindControlEvent(btn_UnBlock, &GUI_UnblockPopup::OnClickUnBlock);
}

void GUI_UnblockPopup::ShowAll() {
    std::vector<ItemData> rows;
    for (const auto& [id, user] : ChatManager::ChatBlockContainer().Repository()) {
        rows.push_back({.userID = id,
                        .guildNick = user->GuildNickName,
                        .name = user->UserName,
                        .portrait = user->Portrait,
                        .rank = user->RankKind,
                        .isChosen = m_chosen.contains(id)});
    }
    // Forgets marks of users who are no longer blocked. They have no row any more, but their IDs
    // would keep the button usable with nothing to send.
    std::erase_if(m_chosen, [](std::uint64_t id) { return !ChatManager::ChatBlockContainer().Contains(id); });
    SetUsable(btn_UnBlock, !m_chosen.empty());
    sheet_BlockedUser->ShowItems<Block>(std::move(rows), &ItemData::userID);
}
void GUI_UnblockPopup::Block::OnUpdatedBlock(const ItemData& item) {
    player->Show({.portrait = item.portrait, .rank = item.rank, .guildNick = item.guildNick, .name = item.name});
    goSelected->setActive(item.isChosen);
}

void GUI_UnblockPopup::OnClickPlayer(const ItemData& player) {
    // Toggles the mark: erase returns 0 if the ID wasn't in the set, and only then is it inserted.
    if (m_chosen.erase(player.userID) == 0) m_chosen.insert(player.userID);
    ShowAll();
}
void GUI_UnblockPopup::OnClickUnBlock() {
    std::vector<std::int64_t> ids;
    std::string first;
    for (const ItemData* const row : sheet_BlockedUser->GetAllItemDatas<ItemData>()) {
        if (!row->isChosen) continue;
        ids.push_back(static_cast<std::int64_t>(row->userID));
        // The request carries one name beside the IDs: that of the first marked row whose name
        // isn't empty.
        if (first.empty()) first = row->name;
    }
    if (!ids.empty()) AskOnce<proto::GS_CHAT_BLOCK_DELETE_ACK>(SendHandle::SendUnBlockChat, ids, first);
}

static const Named<GUI_UnblockPopup> s_named;

}  // namespace game
