#include "model/chat/ChatUIHelper.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/Said.h"
#include "ui/chat/GUI_ChatMamberPopup.h"
#include "ui/chat/GUI_ChatPopup.h"

namespace game {

// Among his own rooms, the player can't write before he has chosen one.
static void TellNoRoom(const GUI_ChatPopup&, PartDraft& part) {
    const ChatUIHelper& chat = ChatUIHelper::Instance();
    if (chat.CurrTab() != ChatTab::PERSONAL || chat.GetCurrentRoom() || chat.CurrRoomID == ChatUIHelper::kRoomToCome)
        return;
    part.title = Said("Your own rooms");
    part.TellOnly(Said("To write, choose one of them, or start a new chat."));
    std::erase_if(part.things,
                  [](const Thing& thing) { return thing.object->get<Input>() || thing.ownName == "btn_EmojiMenu"; });
}

static void TellRoom(const GUI_ChatPopup::RoomBlock& room, RowDraft& row) {  // the chosen one has another colour
    row.isChosen |= room.GetItemData()->isShown;
}
// Only the last row can be touched: it invites another player.
static void TellMember(const GUI_ChatMamberPopup::Block& member, RowDraft& row) {
    row.onlyTells = member.GetItemData()->userID != 0;
}

extern const std::vector<WindowTeller> kChatWindows = {Reads<GUI_ChatPopup>(&TellNoRoom)};
extern const std::vector<RowTeller> kChatRows = {Reads<GUI_ChatPopup::RoomBlock>(&TellRoom),
                                                 Reads<GUI_ChatMamberPopup::Block>(&TellMember)};

}  // namespace game
