/*
 * Records message updates and shown packet errors by name.
 */
#include "pending/NotBuilt.h"
#include "ui/MessageBox.h"
#include "ui/NetErrorHelper.h"
#include "ui/ToastMessage.h"

namespace game {

void MessageBox::UpdateMessages() {
    NotBuilt("MessageBox::UpdateMessages");
}
void ToastMessage::UpdateMessages() {
    NotBuilt("ToastMessage::UpdateMessages");
}
bool NetErrorHelper::ShowErrorMsg(const IPACKET_ERROR* error) {
    // A null error is neither recorded nor reported: the answer is true just for a packet that was
    // given.
    if (error) NotBuilt("NetErrorHelper::ShowErrorMsg");
    return error != nullptr;
}

}  // namespace game
