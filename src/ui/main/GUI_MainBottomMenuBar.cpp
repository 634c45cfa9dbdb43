/*
 * Fills the bar from the player's missions and from the status buttons held in m_buttons, and
 * decides what a click on each of them does. Data events and zoom changes redraw the missions and
 * refresh the status buttons, while a 300 ms timer moves the status buttons on in between.
 * ShowMissions stores in each notice what it shows; the click handlers, the reward animation and
 * the look-ups for guides work from that stored state, so they depend on its last run.
 */
#include "ui/main/GUI_MainBottomMenuBar.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/SceneChangeManager.h"
#include "core/content/Defines.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Named.h"
#include "engine/Timer.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/StoryJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "model/User.h"
#include "model/missions/MissionWays.h"
#include "model/missions/TutorialContainer.h"
#include "net/proto/GS_MISSION.h"
#include "ui/controls/Controls.h"
#include "ui/main/GUI_MainRightMenuBar.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_ChapterMissionPopup.h"
#include "ui/system/GUIScene.h"
#include "world/field/FieldRoot.h"
#include "world/field/SeamlessManager.h"
#include "world/sound/SoundManager.h"

namespace game {

using enum EnumMissionType;
using enum EnumMissionState;

void GUI_MainBottomMenuBar::OnBuilt() {
    using Me = GUI_MainBottomMenuBar;
    Draws(&Me::UpdateChatUI);
    Draws(&Me::ShowWorldButton);
    Draws(&Me::ShowMissions, {ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_TUTORIAL});
    Draws(&Me::ShowStatusButtons,
          {ID::FIRSTTIME_CONTENT_CLEAR, ID::UI_CHANGE_PLUNDER_ICON_STATE, ID::DATA_BASE_INFO_FIRST_TIME_CONTENTS,
           ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_FIELDTASK,
           ID::DATA_BASE_INFO_PLUNDER, ID::DATA_BASE_INFO_GUILD_MEMBER_WORKER, ID::DATA_BASE_INFO_GUILD,
           ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_RESOURCEPOINT,
           ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
    BindChat();
    BindControlEvent(m_btnToggleWorld, &Me::OnClickToggleWorld);
    BindControlToOnPlaySfx(m_btnToggleWorld, Defines::SFX_UI_BUTTON_CHANGE);
    for (int slot = 0; slot < static_cast<int>(MissionNotices.size()); ++slot) {
        BindControlEvent(MissionNotices[static_cast<std::size_t>(slot)].btn_Notice, &Me::OnClickNotice, slot);
        BindControlEvent(MissionNotices[static_cast<std::size_t>(slot)].btn_Icon, &Me::OnClickIcon, slot);
    }
    BindSheetEvent(m_sheetStateButton, eSheetEvent::ItemClicked, &Me::OnClickStatusButton);
    ReceiveGameEvent(&Me::OnRewarded);
    SeamlessManager::ShowLevelChanged.add({this, &Me::OnShowLevelChanged});
    Every(300ms, &Me::PassTime);
}

void GUI_MainBottomMenuBar::OnOpened(const Param&) {
    OnAppearMenu();
    // A flag left set would make ShowEffect return at once and OnRewarded pass over the notice, so
    // each opening starts with the flags cleared.
    for (MissionNotice& notice : MissionNotices) notice.isRewarded = false;
}
void GUI_MainBottomMenuBar::OnShowLevelChanged(const ZoomParam&) {
    // The subscription is made once in OnBuilt and the bar is kept when closed, so zoom changes
    // can arrive while it isn't on view.
    if (!IsOpened()) return;
    ShowMissions();
    ShowStatusButtons();
}

// The button between home and the field map

static bool IsInField() {
    return GameFlow::IsAt(StageType::StageField);
}
static bool IsAtHome() {
    return GameFlow::IsAt(StageType::StageTerritory);
}
void GUI_MainBottomMenuBar::ShowWorldButton() {
    // On any other stage the title and icon stay as they were; a click does nothing there either,
    // since OnClickToggleWorld tests the same two stages.
    if (!IsInField() && !IsAtHome()) return;
    m_btnToggleWorld->SetTitleText(
        Util::Text(IsInField() ? "COMMON_UI_MAIN_SCREEN_MOVE_BASE" : "COMMON_UI_MAIN_SCREEN_MOVE_FIELD"));
    Util::SpriteTo(m_spriteRightButton, IsInField() ? "icon_to_Territory" : "icon_to_Field");
}
void GUI_MainBottomMenuBar::OnClickToggleWorld() {
    // A true result ends the click before either move is tried. Going home needs no further check,
    // while entering the field also has to pass CheckFieldMoveAndShowAlarm.
    if (Util::ShowFieldBlock()) return;
    if (IsInField()) {
        Util::GotoHome();
    } else if (IsAtHome() && Util::CheckFieldMoveAndShowAlarm()) {
        SceneChangeManager::PlaySceneChange(SceneChangeManager::ChangeMode::Logo, StageType::StageField);
    }
}

// Missions

static const COMMON_MISSION_GROUP_INFO::tagTABLE* NextChapter() {  // null after the last one
    const auto& chapters = COMMON_MISSION_GROUP_INFO::Instance();
    const std::int64_t current = User::MissionContainer().GetCurChapterMissionGroupID();
    // Chapters are found by adding one to the current group's id, so the ids have to be
    // consecutive: after group 7 this asks for group 8. The final kind is tested before the
    // look-up. A row with an empty Requirement also counts as no next chapter, which means
    // TellRequirement gets only chapters that have a requirement to tell.
    const auto* const next =
        current == COMMON_MISSION_GROUP_INFO::CHAPTER_MISSION_FINAL_KIND ? nullptr : chapters.GetTABLE(current + 1);
    return next && !next->Requirement.IsEmpty() ? next : nullptr;
}

// Fills the notices from the front: first the main or daily mission, then the chapter. If the
// first is left out, the chapter moves up to notice 0, so a slot number says nothing about the
// type of mission; the click handlers read the type from the notice instead.
void GUI_MainBottomMenuBar::ShowMissions() {
    const auto& missions = User::MissionContainer();
    Show(m_missionMenu,
         User::TutorialContainer().IsCompleted(COMMON_CONST_INFO::TUTORIAL_NUMBER_FOR_MISSION_NOTICE_UI_ON));
    std::size_t shown = 0;
    // Takes the next free notice. The group has two and this is called at most twice per run, so
    // the index stays in range. A next chapter wins over a mission for both type and text; with
    // neither, the type is None and the text says that the quests are complete.
    const auto show = [&](MissionContainer::Mission mission, int waiting, const auto* nextChapter) {
        MissionNotice& notice = MissionNotices[shown++];
        notice.MissionType = nextChapter ? CharpterMission : mission ? mission->MissionType : EnumMissionType::None;
        notice.lbl_Notice->text = nextChapter ? Util::Text(nextChapter->TitleTextKEy)
                                  : mission   ? missions.GetMissionSubjectText(mission.get())
                                              : Util::Text("MISSION_COMPLETE_QUEST_TEXT");
        notice.lbl_MissionType->text =
            Util::Text(notice.MissionType == CharpterMission ? "UI_MAINPAGE_CHAPTER" : "UI_MAINPAGE_MISSION");
        Show(notice.lbl_Badge, waiting > 0);
        notice.lbl_Badge->text = std::to_string(waiting);
        // The mission is moved away only here, after the type and the text have been read from it.
        // ShowEffect comes last because it reads the mission from the notice.
        notice.mission = std::move(mission);
        notice.nextChapter = nextChapter;
        ShowEffect(notice);
    };
    // On the field map, any show level other than 0 leaves out both notices. At home the level
    // plays no part.
    const bool isFar = IsInField() && SeamlessManager::ObjectShowLevel() != 0;
    constexpr const COMMON_MISSION_GROUP_INFO::tagTABLE* kNone = nullptr;
    if (!isFar && missions.IsCompleted(
                      static_cast<std::uint64_t>(COMMON_CONST_INFO::CHAPTER_MISSION_KIND_FOR_MISSION_NOTICE_UI_ON))) {
        // A main mission goes before a daily one. With neither left, a null mission is passed on
        // purpose, so the notice stays on view with type None. The badge takes its count from the
        // container, not from the mission shown.
        const auto mission = missions.GetPriorityObj(MainMission);
        show(mission ? mission : missions.GetPriorityObj(DailyMission), missions.GetAllCompleteMissionCount().All(),
             kNone);
    }
    const auto chapterMission = missions.GetPriorityObj(CharpterMission);
    // The next chapter is looked up only when the current one has no mission to show. It is passed
    // with a count of 0, which hides the badge.
    const auto* const next = chapterMission ? nullptr : NextChapter();
    if (!isFar && (chapterMission || next)) {
        show(chapterMission, chapterMission ? missions.GetChapterCompleteMissionCount() : 0, next);
    }
    // Notices from index shown on are switched off but keep their old fields, which is why
    // NoticeOf also tests whether the object is active.
    for (std::size_t i = 0; i < MissionNotices.size(); ++i) MissionNotices.objectAt(i).setActive(i < shown);
}

// Shows the effect just while the notice holds a mission in the state MissionCompleted. A next
// chapter or an empty notice has a null mission, so its effect goes off.
void GUI_MainBottomMenuBar::ShowEffect(MissionNotice& notice) {
    if (notice.isRewarded) return;
    const bool canTake = notice.mission && notice.mission->State == MissionCompleted;
    Show(notice._buttonAnim, canTake);
    if (canTake) AnimatorExtension::Play(notice._buttonAnim, "fx_ui_missionnotice_start", false);
}
// Plays the click animation on the notices of the rewarded type. After 1.3 seconds the flag is
// cleared and ShowEffect decides afresh, from whatever mission the notice holds by then: the next
// one may already have replaced the rewarded one. A further reward is skipped while the flag is
// set.
void GUI_MainBottomMenuBar::OnRewarded(const UI_MISSION_REWARD_RECEIVE& rewarded) {
    constexpr double kSeconds = 1.3;
    for (MissionNotice& notice : MissionNotices) {
        if (notice.MissionType != rewarded.type || notice.isRewarded) continue;
        notice.isRewarded = true;
        Show(notice._buttonAnim, true);
        notice._buttonAnim->play("fx_ui_missionnotice_click");
        after(kSeconds, {*this, [this, &notice] {
                             notice.isRewarded = false;
                             ShowEffect(notice);
                         }});
    }
}

static void OpenMissionWindow() {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_LEFT_MISSION);
    GUIScene::Instance()->OpenDisplay("GUI_MissionWindow");
}
static void TellRequirement(const COMMON_MISSION_GROUP_INFO::tagTABLE& chapter) {
    ToastMessage::ShowFirst(Util::TextFormat("MISSION_QUEST_NEED_REQUIREMENT", chapter.Requirement.Value1()));
}
// Sorts the click by what the notice holds: a next chapter only tells its requirement, type None
// opens the mission window, a chapter that passes CheckChapterCompleteMission opens its popup, and
// the rest leads to the mission's target.
void GUI_MainBottomMenuBar::OnClickNotice(int slot) {
    const MissionNotice& notice = MissionNotices[static_cast<std::size_t>(slot)];
    const auto& missions = User::MissionContainer();
    if (notice.nextChapter) return TellRequirement(*notice.nextChapter);
    if (notice.MissionType == EnumMissionType::None) return OpenMissionWindow();
    if (SubSequentJobManager::Waiting<SubSequentJob_MissionFirstCutscene>()) return;
    const bool isChapter = notice.MissionType == CharpterMission;
    if (isChapter && missions.CheckChapterCompleteMission()) {
        Open<GUI_ChapterMissionPopup>({.openType = GUI_ChapterMissionPopup::OpenType::Tutorial});
        return;
    }
    // The lambda captures locals by reference, so it relies on being run before this method
    // returns.
    AskOnce<proto::GS_MISSION_REWARD_ACK>([&] {
        return isChapter ? missions.GotoTargetChapterMission() : missions.GotoTargetMission(notice.MissionType);
    });
}
void GUI_MainBottomMenuBar::OnClickIcon(int slot) {
    const MissionNotice& notice = MissionNotices[static_cast<std::size_t>(slot)];
    // A notice for the next chapter also has the type CharpterMission, but its mission is null, so
    // this test has to come before the mission is used below. Apart from that case, ShowMissions
    // gives this type only together with a mission.
    if (notice.nextChapter) return TellRequirement(*notice.nextChapter);
    if (notice.MissionType != CharpterMission) return OpenMissionWindow();
    const MissionRow* const row = notice.mission->TblMissionInfo();
    if (!row) return;
    // For this category the icon itself starts the chapter: the click sends the request and no
    // popup opens.
    if (row->CompleteCondition.Category<EnumMissionCategory>() == EnumMissionCategory::ChapterUnlock) {
        AskOnce<proto::GS_MISSION_CHAPTER_UNLOCK_ACK>(Util::SendChapterMissionStartPacket, notice.mission->KIND());
        return;
    }
    using enum GUI_ChapterMissionPopup::OpenType;
    Open<GUI_ChapterMissionPopup>(
        {.openType = User::MissionContainer().CheckChapterCompleteMission() ? Tutorial : Default});
}

// Gives a pointer into the bar's own notices. Use it at once, since the next ShowMissions can fill
// the same notice with another mission.
GUI_MainBottomMenuBar::MissionNotice* GUI_MainBottomMenuBar::NoticeOf(EnumMissionType type) const {
    for (std::size_t i = 0; i < MissionNotices.size(); ++i) {
        if (MissionNotices.objectAt(i).activeSelf() && MissionNotices[i].MissionType == type) return &MissionNotices[i];
    }
    return nullptr;
}
SceneObject* GUI_MainBottomMenuBar::GetValidMissionNotice(EnumMissionType type) const {
    const MissionNotice* const notice = NoticeOf(type);
    return notice ? &notice->lbl_Notice->object() : nullptr;
}
static const MissionRow* ChapterMissionRow() {
    const auto mission = User::MissionContainer().GetPriorityObj(CharpterMission);
    return mission ? mission->TblMissionInfo() : nullptr;
}
SceneObject* GUI_MainBottomMenuBar::GetValidGuideChapterMissionNotice() const {
    const MissionRow* const row = ChapterMissionRow();
    // The row comes from the mission container and the notice from what was last drawn. The two
    // can differ for a moment, so both have to be there.
    return row && row->GuideKind != 0 ? GetValidMissionNotice(CharpterMission) : nullptr;
}
SceneObject* GUI_MainBottomMenuBar::GetValidGuideChapterMissionNoticeBtn() const {
    const MissionRow* const row = ChapterMissionRow();
    const MissionNotice* const notice = NoticeOf(CharpterMission);
    // Wider than the test for the label above: a row without a guide also passes if its ShowType
    // is above 2. With GuideKind 0, a ShowType of 3 gives the button and a ShowType of 2 gives
    // null.
    return row && notice && (row->GuideKind != 0 || row->ShowType > 2) ? &notice->btn_Notice->object() : nullptr;
}

// Status buttons

void GUI_MainBottomMenuBar::ShowStatusButtons() {
    m_buttons.Refresh();
    ShowButtons();
}
void GUI_MainBottomMenuBar::PassTime() {
    m_buttons.PassTime();
    ShowButtons();
    if (!m_regionToldIn) TellOfRegion();  // once per visit to the field map
}
void GUI_MainBottomMenuBar::TellOfRegion() {  // about the region that opens soon
    const int row = m_sheetStateButton->FindItemIndexByData<StatusButton>(
        [](const StatusButton& button) { return MainStatusButtons::IsRegion(button.kind); });
    const auto* const block = m_sheetStateButton->GetSheetBlockHandler<StatusBlock>(row);
    // Without such a button on view there is no block, and m_regionToldIn stays unset, so the next
    // tick tries again.
    if (!block) return;
    m_regionToldIn = FieldRoot::Instance();
    MainStatusButtons::OpenRegionToolTip(block->object().position());
}
void GUI_MainBottomMenuBar::ShowButtons() {
    m_sheetStateButton->ShowItems<StatusBlock>(m_buttons.Shown(), &StatusButton::kind);
}

void GUI_MainBottomMenuBar::StatusBlock::OnUpdatedBlock(const StatusButton& button) {
    // A button that is ready to be unlocked still looks locked, and a locked look hides the count
    // even if noticeCount is above 0.
    const bool isLocked = button.isLocked || button.showUnLock;
    Show(m_sprIcon, !button.spriteKey.empty());
    if (!button.spriteKey.empty()) Util::SpriteTo(m_sprIcon, button.spriteKey);
    effect.Show(button.effectKey);
    // While the unlock routine runs, the effect belongs to it. The redraw every 300 ms would
    // otherwise clear the effect as soon as showUnLock turns false, before its animation has
    // ended.
    if (!m_unlock) unlockEffect.Show(button.showUnLock ? "FX_UI_MAIN_BOTTOM_UNLOCK" : "");
    Show(m_lblTime, !button.time.empty());
    m_lblTime->text = button.time;
    Show(m_prgDimmed, button.dimmed.has_value());
    m_prgDimmed->value = button.dimmed.value_or(0);
    Show(m_dimmedLock, isLocked);
    Show(m_lblNoticeCnt, button.noticeCount > 0 && !isLocked);
    m_lblNoticeCnt->text = std::to_string(button.noticeCount);
}

void GUI_MainBottomMenuBar::OnClickStatusButton(StatusButton& button) {
    // Null if the button's row has no block at present. The click still works then, only without
    // the unlock effect or with a zero position.
    auto* const block = m_sheetStateButton->GetSheetBlockHandler<StatusBlock>(m_sheetStateButton->GetIndexOf(button));
    if (button.showUnLock) {
        MainStatusButtons::Unlock();
        m_buttons.Refresh();  // the lock disappears at the next tick, while its effect still plays
        return block ? block->PlayUnlock() : void();
    }
    const Vec3 place = block ? block->object().position() : Vec3();
    // Kind and place are copied into the callback because it may run only after the event menu has
    // folded. By then a tick may have replaced the items, and the reference to the button could no
    // longer be relied on.
    GUI_MainRightMenuBar::CloseMenu([kind = button.kind, place] { MainStatusButtons::Open(kind, place); });
}
Routine GUI_MainBottomMenuBar::StatusBlock::Unlock() {
    // The animator is part of the effect that OnUpdatedBlock showed. If there is none, the wait is
    // skipped. The effect has to be cleared here in both cases, since updates leave it alone while
    // this routine runs.
    const auto animators = unlockEffect.at->getAll<Animator>(true);
    if (!animators.empty()) co_await Play(animators.front(), "fx_ui_noticefocus_touch");
    unlockEffect.Show("");
}

static const Named<GUI_MainBottomMenuBar> s_named;

}  // namespace game
