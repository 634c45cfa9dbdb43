#include "ui/base/GUI_AccelPopup.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/time/GameTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "events/jobs/StoryJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/events/PresentConditionManager.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "requests/FunnelLog.h"
#include "ui/controls/Controls.h"
#include "ui/heroes/GUI_BarMainWindow.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "world/camera/TerritoryFocus.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_AccelPopup::ShowHeroInBar(std::int64_t hero) {
    Util::ShowAtHome(BuildingContainer::IDOf(eBuildingKind::BAR), {.showHUD = false},
                     [hero] { GUI_BarMainWindow::OpenPage(GUI_BarWindow::PARAM{.l_Kind = hero}, hero); });
}

void GUI_AccelPopup::OnBuilt() {
    using Me = GUI_AccelPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(m_btn_Detail, &Me::OnClickDetail);
    BindControlEvent(m_btn_Move, &Me::OnClickMove);
}
void GUI_AccelPopup::OnOpened(const Param&) {
    m_march = FindMarch();
    SoundManager::Play_SFX("sfx_ui_chaptermission_popup01");
}

Ptr<const UserTimedTaskObj> GUI_AccelPopup::FindMarch() const {
    constexpr std::uint64_t kArrived = 20;
    const auto marks = User::NewMarkContainer().GetCollection(EnumNewMark::Operation);
    if (!IsOfHero() || User::HeroContainer().FindHeroByKind(m_param.KIND) ||
        std::ranges::find(marks, kArrived, &ObjID::KIND) != marks.end()) {
        return nullptr;
    }
    Ptr<const UserTimedTaskObj> march;
    for (const auto& task : User::UserTimedTaskManager().Of(m_param.acceleration)) {
        if (task->Duration() >= 0 && task->TargetObjID == User::ObjID()) march = task;
    }
    return march;
}
void GUI_AccelPopup::ShowAll() {
    m_lbl_Title->text = IsOfHero() ? Util::Text("COMMON_ACCEL_NOTICE_POP_DESC_1") : "";
    m_lbl_SubTitle->text = IsOfHero() ? Util::Text("COMMON_ACCEL_NOTICE_POP_DESC_2") : "";
    Show(m_btn_Detail, !SubSequentJobManager::Waiting<SubSequentJob_ChapterMissionStart>());
}
void GUI_AccelPopup::OnLoop() {
    if (!m_march) return;
    const bool isOver = GameTimer::GetTimeSpanFrom(m_march->EndTime) < 1ms;
    m_lbl_Time->text = isOver ? "" : Util::GameTimeSpanToDigitalString(m_march->EndTime);
    if (isOver) m_march = nullptr;
}

void GUI_AccelPopup::OnClickDetail() {
    if (IsOfHero() && !m_march) return;
    Close();
    if (IsOfHero()) ShowHeroInBar(m_param.KIND);
}
void GUI_AccelPopup::OnClickMove() {
    constexpr std::int64_t kLooked = 303'020;
    Close();
    if (!IsOfHero()) return;
    PresentConditionManager::Goto_AchieveHeroFieldObject();
    Util::SendFunnelLog(kLooked);
}

static const Named<GUI_AccelPopup> s_named;

}  // namespace game
