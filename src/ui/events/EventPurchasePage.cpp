/*
 * Shows missions that bring points beside a strip of rewards for them. Choosing the event also
 * requests all waiting mission rewards in one go, whose points then move the strip. Touches on a
 * mission go through EventPage, those on a step through EventRewardStrip.
 */
#include "ui/events/EventPurchasePage.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "net/proto/GS_MISSION.h"
#include "requests/Missions.h"

namespace game {

void EventPurchasePage::Bind(GUIDisplay& window) {
    EventPage::Bind(window);
    Listen(window, m_btnNotice, [this] { OpenNotice(); });
    BindMissions(sheetMission);
    rewards->Bind(window);
}

class BoughtStep final : public GlowingStep {
    void ShowMark(const PointStep& step) override {
        // The base draws first, so that the dimming set below has the last word.
        GlowingStep::ShowMark(step);
        (*itemSlot)->SetDimmed(step.state != AchievementRewardState::Completed);  // steps not reached yet are dim, too
    }
};

void EventPurchasePage::Draw(bool isChosen) {
    const LiveEvent& event = Event();
    Util::SpriteTo(m_sprImage, event.sprite);
    Util::TextTo(m_lblTitleType, event.type);
    Util::TextTo(m_lblTitle, event.title);
    // Runs over the labels, not the lines: with two lines the third label is emptied, and lines
    // beyond the third are not shown.
    for (std::size_t i = 0; i < m_lblDesc.size(); ++i) {
        Util::TextTo(m_lblDesc[i], i < event.lines.size() ? event.lines[i] : "");
    }
    std::vector<ListedMission> missions = MissionsOf(event.missions);
    // Gathered before the missions are moved into the sheet, which leaves the vector unusable for
    // this.
    std::vector<ObjID> waiting;
    for (const ListedMission& mission : missions) {
        if (mission.Waits()) waiting.push_back(mission.id);
    }
    sheetMission->ShowItems<EventMissionLine::Block>(std::move(missions), &ListedMission::Kind);
    std::vector<PointStep> steps = StepsOf(event);
    std::erase_if(steps, [](const PointStep& step) { return step.state == AchievementRewardState::None; });
    rewards->Show<BoughtStep>(event.points, std::move(steps), isChosen);
    // Limited to the moment of choosing, so that redraws after an update don't send the request
    // again.
    if (isChosen && !waiting.empty()) {  // takes the missions that wait, so that their points count
        AskOnce<proto::GS_MISSION_REWARD_ACK>(Window(), SendHandle::SendGS_MISSION_REWARD_REQ, waiting);
    }
}
const SceneObject* EventPurchasePage::PlaceOfReward(std::int64_t mission) const {
    const auto* const block = FindBlock<EventMissionLine::Block>(*sheetMission, mission);
    return block ? &block->mission->reward.object() : nullptr;
}

}  // namespace game
