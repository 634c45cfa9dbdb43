/*
 * Draws the current chapter's missions as rows, with the last one in a slot of its own, and
 * handles claiming, choosing a reward and watching an advert. Mission states are not stored here:
 * drawing and clicks ask MissionsOf or Last again. Clicks on cards meet in Press, which decides by
 * the mission's state. When a drawing finds the last reward newly taken, ShowLast starts Celebrate
 * if the popup was opened as Tutorial, and that routine ends by closing the popup.
 */
#include "ui/missions/GUI_ChapterMissionPopup.h"

#include <limits>

#include "core/GameFlow.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionWays.h"
#include "net/proto/GS_MISSION.h"
#include "requests/Events.h"
#include "requests/FunnelLog.h"
#include "requests/Missions.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_ChapterMissionCompletedPopup.h"
#include "ui/missions/GUI_ChapterMissionRewardPopup.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/system/Closed.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_ChapterMissionPopup::OnBuilt() {
    using Me = GUI_ChapterMissionPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_MISSION, ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE});
    m_closeButtons = {btn_Close};
    BindSheetEvent(_missionSheet, eSheetEvent::ItemNotify, &Me::OnClickMission);
    for (const auto& button : {finalMissionSlot->buttonReceive, finalMissionSlot->buttonGoto}) {
        button->allowOnClickEventWhenDisabled = true;  // a click then says why
        BindControlEvent(button, &Me::OnClickLast);
    }
    buttonAdReceive.Bind(this, &Me::OnClickAdvert);
    BindControlEvent(buttonSetting, &Me::OnClickChoose);
    (*chosenReward)->BindButtonEvent({this, &Me::OnClickChosen});
    CloseOn({ID::AFTER_CONTENT_HERO_ASSGIN_SQUAD});
    ReceiveGameEvent(&Me::OnRewarded);
}
void GUI_ChapterMissionPopup::OnOpened(const Param&) {
    // Kept while the popup is open, so that Celebrate still names the finished chapter even if the
    // player's current one has moved on.
    m_chapter = User::MissionContainer().GetCurChapterMissionGroup();
    if (!m_chapter) return Close();
    const auto last = Last();
    // True from the start if the reward was taken earlier, so that ShowLast celebrates only a
    // reward taken while the popup is open.
    m_isOver = last && last->IsTaken();
    m_isReady = m_hasWatchedAdvert = m_isLeaving = false;
    // Rows with an index below m_appeared are visible. The maximum shows them all at once; from 0,
    // RevealMissions brings them in one by one.
    m_appeared = m_param.openType == OpenType::Default ? std::numeric_limits<int>::max() : 0;
    run(Appear());
    if (m_param.openType != OpenType::Default) run(RevealMissions());
    if (m_param.openType == OpenType::Tutorial && last && !last->id.IsEmpty()) {
        Util::SendFunnelLog(ObjID(EnumCategory::MissionGroup, m_chapter->KIND, last->state));
    }
}
void GUI_ChapterMissionPopup::OnClosed(bool) {
    Util::CloseToolTip();
    // m_chapter is null here if OnOpened found no chapter and closed the popup at once.
    if (m_chapter && User::MissionContainer().GetCurrentFinalChapterMissionObj()) {
        Util::SendFunnelLog(ObjID(EnumCategory::MissionGroup, m_chapter->KIND));
    }
}

// Drawing

Routine GUI_ChapterMissionPopup::Appear() {
    co_await Play(_UIAnimator, m_param.openType == OpenType::ChapterStart ? "fx_ui_chaptermissionpopup_startopen"
                                                                          : "fx_ui_chaptermissionpopup_defaultopen");
    // Until now OnClickChoose has ignored clicks and ShowNudge has kept the reminder hidden, so it
    // must be called again here.
    m_isReady = true;
    ShowNudge();
}
Routine GUI_ChapterMissionPopup::RevealMissions() {
    const bool isNew = m_param.openType == OpenType::ChapterStart;
    co_await seconds(isNew ? 0.4 : 0);
    // Each step redraws first, so that the card is visible when its animation starts. With 3 rows
    // the count runs 1, 2, 3 and ends at 4, which leaves all three visible.
    for (m_appeared = 1; m_appeared <= _missionSheet->ItemCount(); ++m_appeared) {
        ShowAll();
        const auto* const block = _missionSheet->GetSheetBlockHandler<Block>(m_appeared - 1);
        if (block) {
            AnimatorExtension::Play(
                block->openAnimator,
                isNew ? "fx_ui_chaptermissionpopup_sheet_startopen" : "fx_ui_chaptermissionpopup_sheet_defaultopen",
                false);
        }
        isNew ? co_await seconds(0.05) : co_await nextFrame();
    }
}

// Needs m_chapter to be set. The result is the caller's own and does not follow later changes, so
// routines ask again after a wait.
std::optional<ListedMission> GUI_ChapterMissionPopup::Last() const {
    for (ListedMission& mission : MissionsOf(*m_chapter)) {
        if (IsLastOfChapter(*mission.row)) return std::move(mission);
    }
    return {};
}
// Empty if the chapter has no last mission, if the user has no record of it, or if nothing is
// chosen yet. Callers treat these cases alike.
std::vector<ObjID> GUI_ChapterMissionPopup::Chosen() const {
    const auto last = Last();
    const auto own = last ? User::MissionContainer().GetMission(last->id.KIND()) : nullptr;
    return own ? own->SelectRewardList : std::vector<ObjID>();
}

void GUI_ChapterMissionPopup::ShowAll() {
    m_lblTitle->text =
        Util::TextFormat("MISSION_UI_TAB_TITLE_CHAPTER", m_chapter->KIND, Util::Text(m_chapter->TitleTextKEy));
    std::vector<ItemData> rows;
    for (ListedMission& mission : MissionsOf(*m_chapter)) {
        // Skipped before the index is taken, so the last mission does not use up a step of
        // m_appeared. With m_appeared at 2, rows 0 and 1 are visible and row 2 is not.
        if (IsLastOfChapter(*mission.row)) continue;
        const bool hasAppeared = static_cast<int>(rows.size()) < m_appeared;
        // Braces evaluate from left to right, so the ID is read before the mission is moved into
        // the row.
        rows.push_back({{ObjID(mission.ContentID())}, std::move(mission), hasAppeared});
    }
    _missionSheet->ShowItems<Block>(std::move(rows), [](const ItemData& item) { return item.mission.Kind(); });
    ShowLast();
}
void GUI_ChapterMissionPopup::ShowLast() {
    const auto last = Last();
    Show(&finalMissionSlot.object(), last.has_value());
    if (!last) return;
    finalMissionSlot->Show(*last);
    subTitle->text = Util::Text(last->row->NameTextKey);
    finalMissionSlot->SetTitle(Util::Text(last->row->ActionGroupTextKey));
    const std::vector<ObjID> chosen = Chosen();
    // Either the chosen reward or the button for choosing one is visible, never both. The tile can
    // be clicked too, so a choice can still be changed.
    Show(&chosenReward.object(), !chosen.empty());
    Show(buttonSetting, chosen.empty());
    if (!chosen.empty()) (*chosenReward)->Make(chosen[0]);
    (*chosenReward)->SetCheckCompletion(last->IsTaken());

    // An advert is offered only between finishing the mission and taking its reward. If the
    // mission is done but not yet open, the button is visible but unusable, and a tooltip joins it
    // if the mission has a choice.
    const bool isUntaken = last->IsDone() && !last->IsTaken();
    Show(buttonAdReceive.operator->(), isUntaken);
    buttonAdReceive.SetUsable(last->isOpen);
    // Follows the button rather than isOpen, because the button may also be disabled while an
    // advert is being watched. It must therefore come after SetUsable.
    Show(FX_ADROOT, buttonAdReceive->isEnabled());
    labelAdReceiveButton->text = Util::Text(HasChoice(*last->row) ? "COMMON_UI_ADVERTISING_REWARD_ALL"  //
                                                                  : "COMMON_UI_ADVERTISING_REWARD_SITES_RESOURCE");
    Show(goToolTip, HasChoice(*last->row) && isUntaken && !last->isOpen);
    ShowNudge();
    // The exchange lets one drawing through: the first to see the reward taken gets false and
    // starts Celebrate, later ones get true. Other open types set the flag as well but do not
    // celebrate.
    if (last->IsTaken() && !std::exchange(m_isOver, true) && m_param.openType == OpenType::Tutorial) run(Celebrate());
}
// Reminds the player to choose the reward of the last mission.
void GUI_ChapterMissionPopup::ShowNudge() {
    const auto last = Last();
    const bool isShown =
        m_isReady && last && !last->id.IsEmpty() && !last->IsTaken() && Chosen().empty() && !GameFlow::IsInTutorial();
    Show(labelGuid, isShown);
    isShown ? GUI_Utility::OpenSelectNudge(_FX_DM) : GUI_Utility::CloseSelectNudge(_FX_DM);
}

// Both buttons reach OnClickMission through the sheet's ItemNotify event. It does not matter which
// was clicked, since Press looks only at the mission.
void GUI_ChapterMissionPopup::Block::OnInitialized() {
    NotifyOnClick(card->buttonReceive);
    NotifyOnClick(card->buttonGoto);
}
void GUI_ChapterMissionPopup::Block::OnUpdatedBlock(const ItemData& item) {
    // A mission that has not appeared keeps its row and only its card is hidden, so the list does
    // not shift during the reveal.
    Show(&card.object(), item.hasAppeared);
    card->Show(item.mission);
    const std::vector<ObjID> rewards = RewardsOf(*item.mission.row);
    // Writes every slot, so that none keeps a reward from an earlier item. With one reward, slot 0
    // shows it and slots 1 and 2 get an empty ID; rewards beyond the slots are not shown.
    for (std::size_t i = 0; i < itemSlots.size(); ++i) {
        itemSlots[i].Show(i < rewards.size() ? rewards[i] : ObjID());
        itemSlots[i]->SetCheckCompletion(item.mission.IsTaken());
    }
}

// Buttons

void GUI_ChapterMissionPopup::OnClickMission(ItemData& item) {
    SoundManager::Play_SFX(kClickSound);  // buttons in rows make no sound of their own
    const auto* const block = _missionSheet->GetSheetBlockHandler<Block>(_missionSheet->GetIndexOf(item));
    if (block) Press(item.mission, *block->card);
}
void GUI_ChapterMissionPopup::OnClickLast() {
    if (const auto last = Last()) Press(*last, *finalMissionSlot);
}
static void TellWhatIsLeft() {
    ToastMessage::Show(Util::Text("COMMON_CAPTER_FINAL_CONDITION_NOTICE"));
}
// The order of the tests matters: a mission that is not open only gets a notice, one whose reward
// waits is claimed, and any other leads to where its condition can be met, if it has one, and
// closes the popup.
void GUI_ChapterMissionPopup::Press(const ListedMission& mission, const MissionCard& card) {
    if (!mission.isOpen) return TellWhatIsLeft();
    if (mission.Waits()) {
        // Without choices the reward is claimed directly, because ClaimLast claims nothing while
        // Chosen is empty.
        const bool mustChoose = IsLastOfChapter(*mission.row) && Chosen().empty() && !ChapterChoices().empty();
        return mustChoose ? void(run(ClaimLast())) : Claim(mission, card);
    }
    if (!mission.row->CompleteCondition.IsEmpty()) {
        Util::GotoCompleteCondition(mission.Kind(), true);
        MissionGuideManager::SetFromGoToCurrent(mission.Kind());
    }
    Close();
}
void GUI_ChapterMissionPopup::Claim(const ListedMission& mission, const MissionCard& card) {
    // Keyed by the mission, so claims for different missions are told apart. The button animates
    // only if the request was accepted.
    if (AskOnceFor<proto::GS_MISSION_REWARD_ACK>(mission.ContentID(), SendHandle::SendGS_MISSION_REWARD_REQ,
                                                 {mission.id})) {
        card.rewardAnimator->play("fx_ui_chaptermission_buttonclick");
    }
}
// The server must know which reward the player has chosen before he takes it.
Routine GUI_ChapterMissionPopup::ClaimLast() {
    co_await Choose();
    // Asked again because the state may have changed while the player was choosing. If he closed
    // the popup without a choice, Chosen is still empty and nothing is claimed.
    const auto last = Last();
    if (last && last->Waits() && !Chosen().empty()) Claim(*last, *finalMissionSlot);
}
Routine GUI_ChapterMissionPopup::Choose() {
    Util::CloseToolTip();
    const std::vector<ObjID> before = Chosen();
    const auto last = Last();
    // Without a last mission this passes 0, on which the reward popup closes itself at once.
    co_await Closed(Open<GUI_ChapterMissionRewardPopup>({.mission = last ? last->Kind() : 0}));
    // The effect marks a new choice, so it is left out if the player kept the old one or chose
    // nothing.
    if (Chosen() == before) co_return;
    chosenEffect.Show("");
    chosenEffect.Show("FX_UI_CHAPTER_REWARD_SELECT");
}
void GUI_ChapterMissionPopup::OnClickChoose() {
    if (m_isReady && !ChapterChoices().empty()) run(Choose());
}
void GUI_ChapterMissionPopup::OnClickChosen() {
    SoundManager::Play_SFX(kClickSound);  // tiles make no sound of their own
    OnClickChoose();
}
void GUI_ChapterMissionPopup::OnClickAdvert() {
    const auto last = Last();
    if (!last || !last->Waits()) return TellWhatIsLeft();
    // Copied into the callback along with the user, as last is gone once this method returns.
    const auto mission = static_cast<std::int64_t>(last->ContentID());
    buttonAdReceive.Watch([mission, user = User::UserID()](std::int32_t step) {
        return SendHandle::SendGS_ADVERTISE_MISSION_REWARD_REQ(step, user, mission, enumAdViewType::ADXType);
    });
    ShowLast();  // meanwhile the button takes no other tap
}

// Rewards

void GUI_ChapterMissionPopup::OnRewarded(const UI_MISSION_REWARD_RECEIVE& rewarded) {
    const auto last = Last();
    if (last && last->Kind() == rewarded.KIND) {
        // Once set it stays set, even if a later message for this mission comes without an advert.
        // Celebrate uses it to work out the rewards.
        m_hasWatchedAdvert = m_hasWatchedAdvert || rewarded.IsADReward;
        return;  // its reward flies after the celebration
    }
    const int row = _missionSheet->FindItemIndexByData<ItemData>(
        [&](const ItemData& item) { return item.mission.Kind() == rewarded.KIND; });
    const auto* const block = _missionSheet->GetSheetBlockHandler<Block>(row);
    // Rewards fly from the row's own slots, so a row without a block shows no flight.
    if (block) FlyResources(RewardsOf(*block->GetItemData()->mission.row), block->itemSlots);
}
Routine GUI_ChapterMissionPopup::Celebrate() {
    // Set before the first wait, so that IsLeaving answers true during the whole celebration.
    m_isLeaving = true;
    co_await seconds(0.4);
    co_await Closed(Open<GUI_ChapterMissionCompletedPopup>({.chapter = m_chapter->KIND}));
    const auto last = Last();
    auto rewards = last ? RewardsOfLast(*last->row, m_hasWatchedAdvert) : std::vector<ObjID>();
    // Must run before the list is moved into the other director below. Resources have their own
    // director, so each one is reserved here.
    for (const ObjID& reward : rewards) {
        if (reward.Category() == EnumCategory::Resource) {
            GUI_ResourceDirector::ReserveResourceDirector(reward, nullptr);
        }
    }
    GUI_RewardItemDirector::ReserveResourceDirector(std::move(rewards), {.immediately = true});  // all but resources
    co_await Play(_UIAnimator, "fx_ui_chaptermissionpopup_close");
    Close();
    MissionGuideManager::ClearResetStep();
}

static const Named<GUI_ChapterMissionPopup> s_named;

}  // namespace game
