/*
 * Draws an event's missions as a list, with the last one set apart in a line of its own. Draw()
 * keeps that one in m_last, which the line's two buttons and PlaceOfReward() then use.
 */
#include "ui/events/EventGuidePage.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_INFO.h"

namespace game {

void EventGuidePage::Bind(GUIDisplay& window) {
    EventPage::Bind(window);
    Listen(window, m_btnNotice, [this] { OpenNotice(); });
    BindMissions(sheetMission);
    Listen(window, last->m_btnAquire, [this] { Take(m_last); });
    Listen(window, last->m_btnGotoMission, [this] { GoTo(m_last); });
}

void EventGuidePage::Draw(bool) {
    Util::TextTo(m_lblTitleType, Event().type);
    Util::TextTo(m_lblTitle, Event().title);
    Util::SpriteTo(m_sprImage, Event().sprite);
    std::vector<ListedMission> missions = MissionsOf(Event().missions);
    game::Show(&last.object(), !missions.empty());
    if (!missions.empty()) {
        m_last = missions.back();
        last->Show(m_last);
        // Has to follow Show(), which would otherwise have the last word on the text.
        Util::TextTo(last->m_lblMissionName, m_last.row->NameTextKey);  // the name without the progress
        // Taken off the list so that the sheet doesn't show it a second time.
        missions.pop_back();
    }
    sheetMission->ShowItems<EventMissionLine::Block>(std::move(missions), &ListedMission::Kind);
}
const SceneObject* EventGuidePage::PlaceOfReward(std::int64_t mission) const {
    // The row is null until a mission has been drawn, so it is tested before Kind() is asked.
    if (m_last.row && m_last.Kind() == mission) return &last->reward.object();
    const auto* const block = FindBlock<EventMissionLine::Block>(*sheetMission, mission);
    return block ? &block->mission->reward.object() : nullptr;
}

}  // namespace game
