/*
 * Fills the popup from the table row of the level passed in, plays a start animation, and on
 * closing may queue the shop's offer. The handles m_start and m_skip hold the popup's state:
 * m_start runs while the animation plays, m_skip during the pause after a touch has cut it short.
 * ConfirmToClose reads both to decide whether a touch skips, does nothing or closes.
 */
#include "ui/base/GUI_CommandLVPopup.h"

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "events/jobs/RewardJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "platform/shop/ShopRules.h"
#include "requests/FunnelLog.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_CommandLVPopup::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_CommandLVPopup::ShowAll);
}
void GUI_CommandLVPopup::ShowAll() {
    const auto* const row = COMMON_BUILDING_CASTLE_INFO::Instance().GetTABLE(m_param.buildingLV);
    if (!row) return;
    m_lblTitle->text = Util::Text("COMMON_UI_COMMAND_POST_UPGRADE_TITLE");
    m_lblLV->text = std::to_string(m_param.buildingLV);
    m_lblContents->text = Util::TextFormat(row->LevelUpDesc, Util::MakeTextNameTagOnly(User::UserBaseData().UserName));
    Show(m_goBuff, !row->PopUpTextKey.empty());
    m_lblBuff->text = Util::Text(row->PopUpTextKey);
}
void GUI_CommandLVPopup::OnRefreshed(const Param&, bool) {
    // A pause left over from an earlier skip would otherwise go on blocking the close.
    m_skip.stop();
    m_start = run(PlayStart());
}
void GUI_CommandLVPopup::OnClosed(bool) {
    constexpr std::int64_t kOffered = 301'060;
    // The level must match exactly, so closing the popup at a higher or lower castle level offers
    // nothing.
    if (User::CastleLevel() != COMMON_CONST_INFO::SHOP_DOLLAR_SHOP_ICON_ON || !Util::CanOpenS1Shop()) return;
    Util::SendFunnelLog(kOffered);
    SubSequentJobManager::Push(SubSequentJob_S1Shop{});
}

// The first touch only skips the animation; a moment later the next one closes it.
Routine GUI_CommandLVPopup::PlayStart() {
    co_await Play(m_anim, "gui_commandlvpopup_start");
}
Routine GUI_CommandLVPopup::Skip() {
    AnimatorExtension::Play(m_anim, "gui_commandlvpopup_idle", true);
    co_await seconds(1);
}
bool GUI_CommandLVPopup::ConfirmToClose(const Button* pressed) {
    // Once the start animation has ended by itself, neither handle runs and the first touch closes
    // the popup. During the one-second pause of Skip() touches are refused.
    if (m_start) {
        m_start.stop();
        m_skip = run(Skip());
        return false;
    }
    return !m_skip && PopupDisplay::ConfirmToClose(pressed);
}

static const Named<GUI_CommandLVPopup> s_named;

}  // namespace game
