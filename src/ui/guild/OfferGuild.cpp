/*
 * Fills the popup that offers to join or found a guild, and handles its two buttons. Join leads to
 * the list window, Found to the window for creating a guild, or to the shop if gold is lacking.
 */
#include "ui/guild/OfferGuild.h"

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "model/guild/GuildManager.h"
#include "ui/guild/GUI_GuildJoinNoticePopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIScene.h"

namespace game {

using Left = std::function<void()>;

static void Join(std::string_view listWindow, const Left& left) {
    GUIScene::Instance()->OpenDisplay(listWindow);
    GUIScene::Instance()->CloseDisplay<GUI_GuildJoinNoticePopup>();
    if (left) left();
}
// Declared ahead because Found and Offer need each other: the offer's button calls Found, which
// may make the offer again.
static GUI_GuildJoinNoticePopup::PARAM Offer(const std::string& listWindow, const Left& left);

static void Found(const std::string& listWindow, const Left& left) {
    const auto reason = GuildManager::CanCreateGuild();
    if (reason == GuildManager::FailedReason::NONE) {
        GUIScene::Instance()->OpenDisplay("GUI_GuildCreatePopup");
        // `left` may be empty, and calling an empty std::function throws.
        if (left) left();
    } else if (reason == GuildManager::FailedReason::CREATE_GUILD__LACK_OF_CONSUMPTION) {
        // Without `left`: when the player comes back from the shop, the window that made the offer is closed.
        MessageBox::ShowGotoResourceRequirement<GUI_GuildJoinNoticePopup>(EnumResourcePoint::Gold,
                                                                          Offer(listWindow, {}));
    } else {
        GuildManager::ShowFailedMessage(reason);
    }
}

// The callbacks run after this function has returned, so they hold copies of both arguments.
static GUI_GuildJoinNoticePopup::PARAM Offer(const std::string& listWindow, const Left& left) {
    return {.title = Util::Text("COMMON_UI_GUILD_JOIN_NOTICE_TITLE"),
            .detail = Util::Text("COMMON_UI_GUILD_JOIN_NOTICE_DESC"),
            .join = Util::Text("GUILD_BUTTON_ENJOY_APPLY"),
            .cbJoin = [listWindow, left] { Join(listWindow, left); },
            .cbCreate = [listWindow, left] { Found(listWindow, left); },
            .usePrice = true};
}
void OfferGuild(std::string_view listWindow, Left left) {
    // The view is copied into a string here, since its text may be gone by the time a button is
    // pressed.
    Open<GUI_GuildJoinNoticePopup>(Offer(std::string(listWindow), left));
}

}  // namespace game
