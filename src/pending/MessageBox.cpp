/*
 * Notes a restart notice by name and answers 0, leaving the text unread.
 */
#include "ui/MessageBox.h"

#include "pending/NotBuilt.h"

namespace game {

int MessageBox::ShowRestartNotify(std::string_view) {
    NotBuilt("MessageBox::ShowRestartNotify");
    return 0;
}

}  // namespace game
