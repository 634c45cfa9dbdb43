#include "ui/base/GUI_AccelIcon.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_EXPLORE_ACCEL_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/missions/SuppressionContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Player.h"
#include "ui/base/GUI_AccelPopup2.h"
#include "ui/controls/Controls.h"

namespace game {

static constexpr std::string_view kIdle = "fx_ui_acheivehero_idle", kStart = "fx_ui_acheivehero_start";

bool GUI_AccelIcon::IsDue() {
    const auto stage = COMMON_EXPLORE_ACCEL_INFO::ACCEL_MISSION_START_STAGE;
    return User::SuppressionContainer().GetStageClearGrade(stage) >= 1 &&
           User::ResourcePointContainer().GetAmount(EnumResourcePoint::ExploreAccelMissionComplete) < 1;
}

void GUI_AccelIcon::OnBuilt() {
    Draws(&GUI_AccelIcon::ShowAll, {ID::DATA_BASE_INFO_MISSION});
    BindControlEvent(btn_AchieveHero, &GUI_AccelIcon::OnClick);
}
void GUI_AccelIcon::OnOpened(const Param&) {
    Show(lbl_AchieveHero, false);
    lbl_AchieveHeroTime->text = Util::Text("MISSION_QUEST_ACCEL_GET_TITLE");
}
void GUI_AccelIcon::OnClick() {
    Open<GUI_AccelPopup2>();
}

void GUI_AccelIcon::ShowAll() {
    static bool s_isFirst = true;  // since the game was started
    constexpr std::uint64_t kNew = 21;
    const bool isDue = IsDue();
    Show(go_AchieveHero, isDue);
    if (!isDue || m_beginning) return;
    const auto marks = User::NewMarkContainer().GetCollection(EnumNewMark::Operation);
    const auto mark = std::ranges::find(marks, kNew, &ObjID::KIND);
    if (std::exchange(s_isFirst, false) && mark != marks.end()) {
        m_beginning = run(Begin(*mark));
    } else {
        ani_AchieveHero->play(kIdle);
    }
}
Routine GUI_AccelIcon::Begin(ObjID mark) {
    co_await seconds(0.1);
    ani_AchieveHero->play(kStart, 0, 0.001f);
    const float length = ani_AchieveHero->clipLength(kStart);
    co_await seconds(length > 0 ? length : 1);
    SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(mark);
}

void GUI_AccelIcon::RefreshUI_SpeechAccel(std::string_view textKey) {
    if (!m_speech && !textKey.empty()) m_speech = run(Say(Util::Text(textKey)));
}
Routine GUI_AccelIcon::Say(std::string text) {
    co_await seconds(0.1);
    lbl_AchieveHero->text = text;
    Show(lbl_AchieveHero, true);
    co_await seconds(2);
    Show(lbl_AchieveHero, false);
}

static const Named<GUI_AccelIcon> s_named;

}  // namespace game
