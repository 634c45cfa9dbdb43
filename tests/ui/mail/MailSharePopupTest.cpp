/*
 * Opens the share popup for a mail and checks that exactly one of its two channels is ticked,
 * first the normal one, then the guild's.
 */
#include "ui/GameFixture.h"
#include "ui/mail/GUI_MailSharePopup.h"

namespace game {
namespace {

TEST_F(GameFixture, AMailIsSharedWithOneChannel) {
    const auto& popup = *Open<GUI_MailSharePopup>({.mailID = 3});
    const auto ticks = [&] { return std::pair(popup.spr_guildCheckBox->active(), popup.spr_normalCheckBox->active()); };
    EXPECT_EQ(ticks(), std::pair(false, true));
    popup.btn_guildCheckBox->click();
    // A second click must not untick it again.
    popup.btn_guildCheckBox->click();
    EXPECT_EQ(ticks(), std::pair(true, false));
}

}  // namespace
}  // namespace game
