/*
 * Starts a chat in one of two ways: a private one goes through the user search and ends in an
 * event, a group is requested directly.
 */
#include "ui/chat/GUI_ChatRMakePopup.h"

#include "core/Enums.h"
#include "core/events/Raise.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "requests/Chat.h"
#include "ui/player/GUI_UserSearchPopup.h"

namespace game {

void GUI_ChatRMakePopup::OnBuilt() {
    BindControlEvent(btn_Private, &GUI_ChatRMakePopup::OnClickPrivate);
    BindControlEvent(btn_Group, &GUI_ChatRMakePopup::OnClickGroup);
}

// The chat bar listens to this event and opens the room.
static void TalkTo(const FoundUser& user) {
    Raise(UI_OPEN_CHATPOPUP_PERSONAL{static_cast<std::int64_t>(user.id), user.name});
}
void GUI_ChatRMakePopup::OnClickPrivate() {
    // Leaving the search without a choice brings this popup back.
    const auto askAgain = [](bool hasChosen) {
        if (!hasChosen) Open<GUI_ChatRMakePopup>();
    };
    Close();
    // Neither callback captures this popup, which is already closed when they run.
    Open<GUI_UserSearchPopup>({.onChosen = TalkTo, .onClosed = askAgain});
}
void GUI_ChatRMakePopup::OnClickGroup() {
    SendHandle::SendCreateChatRoom("", "", static_cast<std::uint8_t>(eCHATROOM_TYPE::CHATROOM_GROUP));
    // Closes without waiting for an answer to the request.
    Close();
}

static const Named<GUI_ChatRMakePopup> s_named;

}  // namespace game
