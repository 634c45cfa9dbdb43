#include "ui/base/GUI_AccelPopup2.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ACHIEVEHERO_INFO.h"
#include "data/tables/COMMON_EXPLORE_ACCEL_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionWays.h"
#include "net/proto/GS_ACHIEVEHERO.h"
#include "platform/servers/S3URL.h"
#include "requests/Missions.h"
#include "ui/base/GUI_AccelPopup.h"
#include "ui/controls/Controls.h"
#include "ui/controls/WebPicture.h"

namespace game {

using Missions = COMMON_EXPLORE_ACCEL_INFO;

static bool IsDone(const Missions::tagTABLE& mission) {
    return User::MissionContainer().IsCompleted(mission.MissionKind);
}
static bool AreAllDone() {
    return std::ranges::all_of(Missions::Instance().GetTABLE(), IsDone);
}

void GUI_AccelPopup2::OnBuilt() {
    using Me = GUI_AccelPopup2;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_MISSION});
    for (int i = 0; i < kMissions; ++i) BindControlEvent(m_btn_Move[static_cast<std::size_t>(i)], &Me::OnClickMove, i);
    BindControlEvent(m_btn_Accel, &Me::OnClickAccel);
    BindControlEvent(m_btn_Close, &Me::OnClickClose);
}
void GUI_AccelPopup2::ShowAll() {
    for (std::size_t i = 0; i < kMissions; ++i) {
        const auto* const mission = Missions::Instance().GetTABLE(static_cast<std::int64_t>(i) + 1);
        const auto* const row = mission ? COMMON_MISSION_INFO::Instance().GetTABLE(mission->MissionKind) : nullptr;
        const bool isDone = mission && IsDone(*mission);
        Show(m_btn_Move[i], row);
        Show(m_obj_Clear[i], row && isDone);
        m_lbl_Story[i]->text = row ? Util::Text(mission->Image_Text) : "";
        m_lbl_Mission[i]->text = row ? Util::Text(row->NameTextKey) : "";
        if (!mission) continue;
        Util::SetTexture(m_tex_Mission[i], S3URL::GetContentRoot() + "mission_image/",
                         std::string(isDone ? mission->Image_open : mission->Image_close), "");
    }
    m_spr_Port_Accel->grayscale = m_spr_bg->grayscale = !AreAllDone();
}

void GUI_AccelPopup2::OnClickMove(int mission) {
    const auto* const chosen = Missions::Instance().GetTABLE(mission + 1);
    if (!chosen || IsDone(*chosen) || !COMMON_MISSION_INFO::Instance().GetTABLE(chosen->MissionKind)) return;
    Close();
    Util::GotoMissionCompleteCondition(chosen->MissionKind);
}
void GUI_AccelPopup2::OnClickAccel() {
    constexpr std::int64_t kHero = 9;
    if (AreAllDone()) {
        AskOnce<proto::GS_ACHIEVEHERO_REWARD_ACK>(SendHandle::SendGS_ACHIEVEHERO_REWARD_REQ,
                                                  COMMON_ACHIEVEHERO_INFO::ACCEL_KIND);
    } else {
        Close();
        GUI_AccelPopup::ShowHeroInBar(kHero);
    }
}

static const Named<GUI_AccelPopup2> s_named;

}  // namespace game
