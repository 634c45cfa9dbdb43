/*
 * Draws an event's texts, its final reward and a row for each mission. Choosing the event also
 * sets the picture and scrolls to the mission that matters next, while a mere update leaves both
 * alone. A touch on a row's button travels as a notice of the sheet to EventPage, which requests
 * the reward.
 */
#include "ui/events/EventMissionsPage.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "ui/controls/WebPicture.h"

namespace game {

void EventMissionsPage::Bind(GUIDisplay& window) {
    // Must come first, since it stores the window that BindMissions uses through Window().
    EventPage::Bind(window);
    Listen(window, m_btnNotice, [this] { OpenNotice(); });
    BindMissions(m_sheetMission);
    finalReward->Bind(window, EventFinalReward::Tap::Explains);
}

void EventMissionsPage::Draw(bool isChosen) {
    const LiveEvent& event = Event();
    Util::TextTo(m_lblTitleType, event.type);
    Util::TextTo(m_lblTitle, event.title);
    // Sets an empty text when there are no lines, or the label would keep that of the event shown
    // before.
    Util::TextTo(m_lblDesc, event.lines.empty() ? "" : event.lines[0]);
    finalReward->Show(event, isChosen);
    m_sheetMission->ShowItems<Block>(MissionsOf(event.missions), &ListedMission::Kind);
    if (!isChosen) return;
    ShowPicture();
    const auto find = [&](auto wanted) { return m_sheetMission->FindItemIndexByData<ListedMission>(wanted); };
    const int waits = find([](const ListedMission& mission) { return mission.Waits(); });
    // A waiting reward wins over a mission still to do. With rows taken, open, waiting the list
    // goes to row 2; without the waiting one to row 1; if neither is found, the negative index
    // becomes 0, the top.
    const int next = waits < 0 ? find([](const ListedMission& mission) { return !mission.IsDone(); }) : waits;
    m_sheetMission->SetViewPositionToItemAt(std::max(next, 0));
}
void EventMissionsPage::ShowPicture() {
    const LiveEvent& event = Event();
    const bool isSquare = event.category == EnumEventCategory::EventServerLife_Daily;
    // A picture from an address replaces both sprites; otherwise the category decides which one is
    // visible.
    game::Show(m_sprHero, event.address.empty() && !isSquare);
    game::Show(m_sprSquareImage, event.address.empty() && isSquare);
    game::Show(m_texInfo, false);
    m_texInfo->textureName = {};  // drops a picture that is still loading
    if (!event.address.empty()) return Util::SetTexture(m_texInfo, event.address, nullptr);
    Util::SpriteTo(isSquare ? m_sprSquareImage : m_sprHero, event.sprite);
}
const SceneObject* EventMissionsPage::PlaceOfReward(std::int64_t mission) const {
    const auto* const block = FindBlock<Block>(*m_sheetMission, mission);
    return block ? &block->m_RewardItem.object() : nullptr;
}

void EventMissionsPage::Block::OnUpdatedBlock(const ListedMission& mission) {
    const auto amount = [](std::int64_t count) { return Util::MakeAmountString(count, {.fullset = true}); };
    const bool isTaken = mission.state == EnumMissionState::MissionFinished;
    m_RewardItem->Show(mission.Reward());
    m_lblMissionTitle->text = Util::Text(mission.row->NameTextKey) + mission.KindForDevelopers();
    m_lblMissionCnt->text = "[" + amount(mission.count) + "/" + amount(mission.most) + "]";
    // The casts keep the fraction, as 3 of 4 would be 0 in whole numbers instead of 0.75. A
    // mission with no target shows an empty bar rather than dividing by zero.
    m_prgMission->value = mission.most > 0 ? static_cast<float>(mission.count) / static_cast<float>(mission.most) : 0;
    SetUsable(m_btnObtain, mission.Waits());
    Util::TextTo(m_lblButton,
                 isTaken ? "COMMON_UI_MISSION_BUTTON_REWARD_COMPLETION" : "COMMON_UI_MISSION_BUTTON_REWARD");
    game::Show(m_goComplete, isTaken);
}

}  // namespace game
