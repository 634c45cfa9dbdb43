/*
 * Fills a mission's row from its state and turns touches on its two buttons into notices of the
 * sheet. The row requests nothing itself: the listener that EventPage::BindMissions adds tells
 * kTake from kGo and acts on it.
 */
#include "ui/events/EventMissionLine.h"

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "ui/events/EventPage.h"

namespace game {

void EventMissionLine::Show(const ListedMission& mission) const {
    const bool isTaken = mission.state == EnumMissionState::MissionFinished;
    std::string name = Util::Text(mission.row->NameTextKey) + mission.KindForDevelopers();
    // A mission with a single step gets no counter; 2 of 5 adds "(2/5)" on a second line.
    if (mission.most > 1) name += "\n(" + std::to_string(mission.count) + "/" + std::to_string(mission.most) + ")";
    m_lblMissionName->text = name;
    Util::LabelColorTo(m_lblMissionName, isTaken ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_1);
    reward->Show(mission.Reward());
    game::Show(m_btnGotoMission, !mission.IsDone());
    game::Show(m_btnAquire, mission.Waits());
    // Takes turns with m_btnAquire, so exactly one of them is visible.
    game::Show(m_goLabel, !mission.Waits());
    game::Show(m_goComplete, isTaken);
    game::Show(line, isTaken || mission.Waits());
}
void EventMissionLine::Block::OnInitialized() {
    NotifyOnClick(mission->m_btnAquire, EventPage::kTake);
    NotifyOnClick(mission->m_btnGotoMission, EventPage::kGo);
}

}  // namespace game
