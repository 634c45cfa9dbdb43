#include "net/NetGame.h"
#include "net/request/GS_CHATROOM.h"
#include "requests/SendHandle.h"

namespace game {

void SendHandle::SendGetChatRoomNickname() {
    Send(request::GS_CHATROOM_GET_NICKNAME_REQ{});
}

}  // namespace game
