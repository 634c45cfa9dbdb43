/*
 * Builds the two number texts from LocalData and copies the same numbers to the clipboard without
 * the words around them. Both copies go through one helper, which also raises the toast, so the
 * player hears of every copy in the same way.
 */
#include "ui/shop/PlayerNumbers.h"

#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "platform/device/ZQPlugin.h"
#include "ui/messages/ToastMessage.h"

namespace game {

static std::string UserID() {
    return std::to_string(LocalData::UserID);
}
std::string PlayerNumbers::MemberText() {
    return Util::TextFormat("SHOP_AD_BANNER_MEMBER_NUM", LocalData::AccountID.Value());
}
std::string PlayerNumbers::CommanderText() {
    return Util::TextFormat("SHOP_AD_BANNER_COMMANDER_NUM", UserID());
}
static void Copy(const std::string& text, std::string_view notice) {
    ZQPlugin::CopyStringToClipboard(text);
    ToastMessage::Show(Util::Text(notice));
}
void PlayerNumbers::CopyMember() {
    Copy(LocalData::AccountID, "COMMON_OPTION_MEMBERNUM_COPY_MESSAGE");
}
void PlayerNumbers::CopyCommander() {
    Copy(UserID(), "COMMON_OPTION_COMMANDER_NUM_COPY_MESSAGE");
}

}  // namespace game
