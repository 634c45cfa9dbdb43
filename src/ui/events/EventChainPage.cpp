/*
 * Draws an event's missions as numbered boxes with a shared progress bar and passes the event on
 * to the final reward. Draw() turns the missions into rows sorted by kind, and each Block draws
 * one row. A tap on a box comes back to the listener in Bind(), which takes a waiting reward or
 * else explains it. The redraw after that lets the block see the change and play the opening.
 */
#include "ui/events/EventChainPage.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void EventChainPage::Bind(GUIDisplay& window) {
    EventPage::Bind(window);
    Listen(window, m_btnGo, [this] { GoToTarget(); });
    ListenToRows<ListedMission>(window, sheetMission, eSheetEvent::ItemNotify, [this](const ListedMission& mission) {
        if (mission.Waits()) return Take(mission);
        if (const SceneObject* const box = PlaceOfReward(mission.Kind())) Util::OpenToolTip(mission.Reward(), *box);
    });
    finalReward->Bind(window, EventFinalReward::Tap::Takes);
}

void EventChainPage::Draw(bool isChosen) {
    const LiveEvent& event = Event();
    Util::TextTo(m_lblTitle, event.title);
    Util::TextTo(m_lblDesc, event.lines.empty() ? "" : event.lines[0]);
    Util::TextTo(m_lblNotice, event.notice);
    std::vector<ListedMission> missions = MissionsOf(event.missions);
    std::ranges::sort(missions, {}, &ListedMission::Kind);
    float done = 0;
    // A finished mission adds 1, an open one its share, a closed one 0. With four missions, two
    // done, one at 3 of 6 and one closed, the bar stands at 2.5 / 4 = 0.625. An empty list gives a
    // full bar and avoids dividing by 0.
    for (const ListedMission& mission : missions) {
        const bool isUnderWay = !mission.IsDone() && mission.isOpen && mission.most > 0;
        done += isUnderWay ? static_cast<float>(mission.count) / static_cast<float>(mission.most) : mission.IsDone();
    }
    m_prgStep->value = missions.empty() ? 1 : done / static_cast<float>(missions.size());
    sheetMission->ShowItems<Block>(std::move(missions), &ListedMission::Kind);
    finalReward->Show(event, isChosen);
}
const SceneObject* EventChainPage::PlaceOfReward(std::int64_t mission) const {
    const auto* const block = FindBlock<Block>(*sheetMission, mission);
    return block ? &block->m_btnBox->object() : nullptr;
}

void EventChainPage::Block::OnStateAppeared() {
    m_waited = false;
    m_opening.stop();
    effect.Show("");
}
void EventChainPage::Block::OnUpdatedBlock(const ListedMission& mission) {
    const auto amount = [](std::int64_t count) { return Util::MakeAmountString(count, {.fullset = true}); };
    const bool isTaken = mission.state == EnumMissionState::MissionFinished;
    // The sprites are numbered with two digits from 01: index 0 gives "01", index 8 "09" and index
    // 9 "10".
    const std::string number = (Index() < 9 ? "0" : "") + std::to_string(Index() + 1);
    Util::SpriteTo(m_sprBox, (isTaken ? "SPR_ICON_BOX_EVENT_OPEN_" : "SPR_ICON_BOX_EVENT_CLOSE_") + number);
    m_sprBox->grayscale = isTaken;
    m_sprArrow->grayscale = !mission.isOpen;
    m_sprArrow->color = Util::MakeRGBToColor(!mission.isOpen ? 0x464646 : isTaken ? 0x959595 : 0xFFFFFF);
    m_lblMission->color = Util::MakeRGBToColor(!mission.isOpen ? 0x828282 : isTaken ? 0xFFFFFF : 0x413E3E);
    m_lblMission->text = Util::Text(mission.row->ActionGroupTextKey) + mission.KindForDevelopers() + "\n" +
                         amount(mission.count) + "/" + amount(mission.most);
    // The opening plays only if this block last drew the mission as waiting, so a box taken
    // earlier appears open at once. A further redraw of a taken box enters none of the branches
    // and so doesn't cut a running opening short.
    if (isTaken && m_waited) {
        m_opening = run(Open());
    } else if (mission.Waits() && effect.Show("FX_UI_EVENTWINDOW_BOXOPEN")) {
        for (Animator* each : effect.at->getAll<Animator>(true)) each->play("fx_ui_eventwindow_boxopen_ready");
    } else if (!isTaken && !mission.Waits()) {
        effect.Show("");
    }
    m_waited = mission.Waits();
}
Routine EventChainPage::Block::Open() {
    const auto animators = effect.at->getAll<Animator>(true);
    // Waiting here keeps the effect in place until the animation is through; the next line clears
    // it.
    if (!animators.empty()) co_await Play(animators.front(), "fx_ui_eventwindow_boxopen_start");
    effect.Show("");
}

}  // namespace game
