/*
 * Presents the result of a machine gun match in two stages. OnRefreshed resets the view, shows
 * kills and points at once and starts Reveal, which waits two seconds, fills the reward sheet and
 * calls ShowLevel. ShowLevel compares the player's present level and experience with those in
 * m_param to decide which animations to play. OnClosed also closes GUI_MachineGun and sends the
 * requests that finish a tutorial match.
 */
#include "ui/modes/GUI_NanoKilledPopup.h"

#include "core/QDebug.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/Amount.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Battles.h"
#include "requests/FunnelLog.h"
#include "requests/Player.h"
#include "ui/controls/Controls.h"
#include "ui/modes/GUI_MachineGun.h"
#include "ui/modes/ModeHeroPanel.h"

namespace game {

void GUI_NanoKilledPopup::OnBuilt() {
    NeedParam(m_param);
    BindControlEvent(m_btn_OK, &GUI_NanoKilledPopup::OnClickOK);
}
void GUI_NanoKilledPopup::OnRefreshed(const Param&, bool) {
    m_anim_LV->play("fx_ui_nano_levelup_idle");
    Show(m_anim_Exp, false);
    m_go_ExpRoot->setActive(false);
    m_sheet_Reward->ClearAllItems();
    m_lbl_KillCnt->text = std::to_string(m_param.m_MonsterCount);
    // Rounds up to whole hundreds: 200 points give 2, 201 give 3, and 0 stay 0.
    const std::int64_t bonus = (m_param.m_Point + 99) / 100;
    m_lbl_RewardBonus->text = Util::TextFormat("COMMON_NANOMODE_BONUSREWARD_POINT", Util::MakeAmountString(bonus));
    m_lbl_ResultPoints->text = Util::MakeAmountString(m_param.m_Point);
    // A refresh during the wait starts over; without the stop, the earlier routine would fill the
    // sheet as well.
    m_reveal.stop();
    m_reveal = run(Reveal());
}
Routine GUI_NanoKilledPopup::Reveal() {
    co_await seconds(2);
    std::vector<RewardData> rows;
    for (const ObjID& reward : m_param.m_Rewards) rows.push_back({reward});
    m_sheet_Reward->SetItems<RewardBlock>(std::move(rows));
    ShowLevel();
}
void GUI_NanoKilledPopup::ShowLevel() {
    const auto* const mode = COMMON_MACHINEGUNMODE::Instance().GetMODETABLE(m_param.m_ModeKIND);
    if (!mode) return QDebug::LogError("Nano Mode Table Is Null");
    const auto gun = User::BuildingContainer().FindBuilding(eBuildingKind::MACHINEGUNMODE);
    const std::int64_t level = gun ? gun->BuildingLevel : 0;
    const std::int64_t points = User::ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderNaNoModePoint);
    m_go_ExpRoot->setActive(!mode->TutorialActive);
    const auto* const now = COMMON_MACHINEGUNMODE::Instance().GetMODETABLE(level);  // the match may have raised it
    // The bar's maximum belongs to the level reached now; the row of the match's own mode serves
    // when that level has none.
    ShowModePoints(*m_prg_ExpBar, *m_lbl_Exp, points, static_cast<std::int64_t>((now ? now : mode)->ExpPoint));
    m_lbl_Lv->text = std::to_string(level);
    // Compared with the state before the match, so a match that brought no experience leaves the
    // bar's effect hidden.
    if (points != m_param.m_PreExp) {
        Show(m_anim_Exp, true);
        m_anim_Exp->play("fx_ui_nano_progressbar");
    }
    if (level == m_param.m_PreLv) return;
    AnimatorExtension::Play(m_anim_LV, "fx_ui_nano_levelup_start", false,
                            {*this, [this](bool) { m_anim_LV->play("fx_ui_nano_levelup_idle"); }});
}

void GUI_NanoKilledPopup::OnClosed(bool) {
    constexpr std::int64_t kClosed = 302240;
    constexpr std::uint64_t kOperation = 22;
    // Comes before the table lookup, so the gun's window closes even when the mode has no row.
    GuiScene()->CloseDisplay<GUI_MachineGun>();
    const auto* const mode = COMMON_MACHINEGUNMODE::Instance().GetMODETABLE(m_param.m_ModeKIND);
    if (!mode) return;
    // A tutorial that names both a reward and a required tutorial has its own request and leaves
    // the marks below alone.
    if (mode->TutorialActive && mode->RewardTutorialKIND != 0 && mode->RequirementTutorialKind != 0) {
        SendHandle::SendGS_MACHINEGUN_TUTORIAL_MODE_REWARD_REQ(m_param.m_ModeKIND);
        return Util::SendFunnelLog(kClosed);
    }
    if (mode->TutorialActive) SendHandle::SendGS_MACHINEGUN_MODE_REWARD_REQ(m_param.m_ModeKIND, 0, 0, 100, 0, 0);
    for (const ObjID& mark : User::NewMarkContainer().GetCollection(EnumNewMark::Operation)) {
        // Only the first mark of this kind is deleted.
        if (mark.KIND() != kOperation) continue;
        SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(mark);
        break;
    }
    Util::SendFunnelLog(kClosed);
}

static const Named<GUI_NanoKilledPopup> s_named;

}  // namespace game
