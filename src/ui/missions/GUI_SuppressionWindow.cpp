/*
 * Fills the chapter list from the client's table, either with the plain suppression or with the
 * chapters of the events in progress, and leads from a chapter to its stages, story or star
 * rewards. Each chapter is a snapshot of the player's progress, built anew by ShowChapters when
 * the clear data changes. The track of star rewards belongs to the plain suppression only, while
 * the title and countdown of ShowEvent belong to events. Dragging the list starts Bounce, which
 * waits until the list has slowed down and then animates the visible blocks.
 */
#include "ui/missions/GUI_SuppressionWindow.h"

#include <cmath>

#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/missions/LatestStages.h"
#include "model/missions/SuppressionContainer.h"
#include "net/proto/GS_EXPLORE.h"
#include "platform/servers/S3URL.h"
#include "requests/Battles.h"
#include "ui/base/GUI_ForgottenLaboratoryPopups.h"
#include "ui/controls/WebPicture.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/missions/GUI_SuppressionStoryPopUp.h"
#include "ui/sheets/UISheetScrollView.h"
#include "ui/system/GUIScene.h"

namespace game {
using Me = GUI_SuppressionWindow;
using Looks = CLIENT_EXPLOREBATTLE_INFO;
using enum EnumExploreBattleType;

static const auto& Stages() {
    return COMMON_EXPLOREBATTLE_INFO::Instance();
}

// The sheet has five templates for chapters, which are used in turn.
static constexpr const char* kTemplates[] = {"chaptersheetblock_0", "chaptersheetblock_1", "chaptersheetblock_2",
                                             "chaptersheetblock_3", "chaptersheetblock_4"};
// OBJECTID is a constant of the type, so five templates need five block types, which differ in
// nothing else.
template <int place>
struct ChapterBlockAt final : Me::ChapterBlock {
    static constexpr const char* OBJECTID = kTemplates[place];
};
static void AddChapter(UISheet& sheet, const Me::Chapter& chapter) {
    // The count before adding picks the template: the eighth chapter finds seven items, and 7 % 5
    // = 2 gives chaptersheetblock_2. A switch is needed because a template argument can't be
    // chosen at run time.
    switch (sheet.ItemCount() % 5) {
        case 0:
            return void(sheet.AddItem<ChapterBlockAt<0>>(chapter));
        case 1:
            return void(sheet.AddItem<ChapterBlockAt<1>>(chapter));
        case 2:
            return void(sheet.AddItem<ChapterBlockAt<2>>(chapter));
        case 3:
            return void(sheet.AddItem<ChapterBlockAt<3>>(chapter));
        default:
            return void(sheet.AddItem<ChapterBlockAt<4>>(chapter));
    }
}

std::string Me::MainTitle() const {
    return Util::Text(m_param.ExploreBattleType == Suppression ? "COMMON_UI_SUPPRESSION_TITLE"
                                                               : "COMMON_UI_SUPPRESSION_EVENT_TITLE");
}
void Me::OnBuilt() {
    NeedParam(m_param);
    Draws(&Me::ShowChapters, {ID::DATA_BASE_INFO_SUPPRESSION_CLEAR});
    Draws(&Me::ShowRewards, {ID::DATA_BASE_INFO_SUPPRESSION_CLEAR});
    Draws(&Me::ShowEvent);
    // Repeated every second to keep the remaining time counting down.
    Every(1s, &Me::ShowEvent);
    BindSheetEvent(sheet_chapterlist, eSheetEvent::ItemNotify, &Me::OnClickChapter);
    BindSheetEvent(sheet_chapterlist, eSheetEvent::DragStart, &Me::OnDragStart);
    BindSheetEvent(sheet_chapterlist, eSheetEvent::DragFinish, &Me::OnDragFinish);
    BindSheetEvent(pointRewards.sheet, eSheetEvent::ItemNotify, &Me::OnClickReward);
    ReceiveGameEvent(&Me::OnRewarded);
}
void Me::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>(
        {.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None, .openChattingBar = false});
}
void Me::OnRefreshed(const Param& param, bool) {
    // Without a parameter the list stays where the player scrolled it.
    if (!param) return;
    // Looks for the chapter that OnClickChapter kept last. If it isn't in this list, as after a
    // switch between suppression and event, the negative result becomes 0 and the list starts at
    // its first chapter.
    const int latest = sheet_chapterlist->FindLastItemIndexByData<Chapter>(
        [](const Chapter& chapter) { return chapter.kind == LatestChapter(); });
    sheet_chapterlist->SetViewPositionToItemAt(std::max(latest, 0));
    pointRewards.GoToWaiting();
}

// The chapters

static Me::State StateOf(EnumExploreBattleType type, std::int64_t chapter) {
    const auto& stages = User::SuppressionContainer();
    const std::int64_t stars = stages.GetChapterClearGrade(type, chapter);
    // A chapter is open if it has stars, is the first, or follows a cleared one. Chapter 3 without
    // stars is thus open once chapter 2 is cleared.
    const bool isOpen = stars != 0 || chapter <= 1 || stages.IsClearChater(type, chapter - 1);
    if (isOpen && stars == SuppressionContainer::GetChapterMaxGrade(type, chapter)) return Me::State::Complete;
    // Event chapters are never locked, whatever was cleared before them. Complete was decided
    // above and needs the full number of stars.
    return isOpen || type == SuppressionEvent ? Me::State::Open : Me::State::Locked;
}
static Me::Chapter ChapterOf(const Looks::tagCHAPTER& row) {
    // The values are matched to Chapter by position, so their order must follow the order of its
    // fields. The inner braces fill the TutorialSheetItem part with the chapter's id.
    return {{ObjID(EnumCategory::ExploreBattle, row.KIND)},
            row.KIND,
            row.Chapter,
            row.Type,
            StateOf(row.Type, row.Chapter),
            User::SuppressionContainer().GetChapterClearGrade(row.Type, row.Chapter),
            SuppressionContainer::GetChapterMaxGrade(row.Type, row.Chapter)};
}
void Me::ShowChapters() {
    UISheet& sheet = *sheet_chapterlist;
    // Emptying the sheet first also restarts the turn of the templates, which AddChapter takes
    // from the item count.
    sheet.ClearAllItems();
    if (m_param.ExploreBattleType == Suppression) {
        for (const auto& row : Looks::Instance().GetCHAPTER()) {
            if (row.Type == Suppression) AddChapter(sheet, ChapterOf(row));
        }
    } else if (IsEvent()) {
        for (const auto* const event : Stages().GetProgressEventList()) {
            // Events name their chapters by kind. One without a row in the client's table is left
            // out, since its block would have nothing to show.
            for (const std::uint32_t kind : event->ChapterList) {
                const auto* const row = Looks::Instance().GetCHAPTER(kind);
                if (row) AddChapter(sheet, ChapterOf(*row));
            }
        }
    }
}
void Me::ChapterBlock::OnInitialized() {
    // The numbers given here come back as the second argument of OnClickChapter.
    NotifyOnClick(btn_Chapter, Stages);
    NotifyOnClick(btn_story, Story);
    NotifyOnClick(btn_Star, Stars);
}
void Me::ChapterBlock::OnUpdatedBlock(const Chapter& chapter) {
    const auto* const row = Looks::Instance().GetCHAPTER(chapter.kind);
    if (!row) return;
    const bool isOpen = chapter.state != State::Locked;
    lbl_title->text = Util::Text(row->Name);
    // A color that can't be read from the table's text falls back to the default one.
    lbl_title->color = isOpen ? Util::HexStringToColor(Looks::CHAPTER_ACTIVE_COLOR).value_or(engine::Color())
                              : Util::GetLabelColor(FONT_COLOR::TOOLTIP_GRAY_2);
    lbl_storytitle->text = Util::Text(row->Title);
    lbl_story->text = Util::Text(row->Desc);
    lbl_Chapter->text = *Format("{0} / {1}", chapter.stars, chapter.maxStars);
    titlebg->grayscale = !isOpen;
    // This also takes away the story button, which sits inside Object_story, so a locked chapter's
    // story can't be opened.
    Object_story->setActive(isOpen);
    Object_chapterclear->setActive(chapter.state == State::Complete);
    // The lines join neighboring chapters: the first has none on its left, and one without a
    // successor in its type none on its right.
    leftline->object().setActive(chapter.number != 1);
    // Inside the block the plain name Stages means the value of Touched, hence the qualified call.
    rightline->object().setActive(game::Stages().GetNextCHAPTER(chapter.type, chapter.number));
    const std::string_view picture = isOpen ? row->OpenChapterImage : row->CloseChapterImage;
    Show(chapterTex, !picture.empty());
    // The widget is already hidden here, so no picture is fetched for an empty name.
    if (picture.empty()) return;
    Util::SetTexture(chapterTex, S3URL::GetContentRoot() + std::string(Looks::CHAPTER_IMAGE_FOLDERPATH) + "/",
                     std::string(picture), "");
}
void Me::OnClickChapter(Chapter& chapter, int touched) {
    if (touched == ChapterBlock::Story) {
        Open<GUI_SuppressionStoryPopUp>({.KIND = chapter.kind});
    } else if (touched == ChapterBlock::Stars) {
        // The star button works for locked chapters too, as it shows rewards and enters nothing.
        Open<GUI_ForgottenLaboratoryAllRewardPopup>({.target = EnumCategory::ExploreBattle});
    } else if (chapter.state != State::Locked) {
        // Kept so that OnRefreshed can scroll back to this chapter.
        KeepLatestChapter(chapter.kind);
        Open<GUI_SuppressionPopup2>({.stageKind = LatestStage(chapter.type, chapter.number)});
    }
}

// When the player lets go of the list, it ends with a bounce, which is harder if the list was fast.

void Me::OnDragStart() {
    m_dragStart = pointerPosition().x;
    // Each drag is judged by its own speed, so what an earlier one left is dropped.
    m_isHard = false;
}
void Me::OnDragFinish() {
    m_dragFinish = pointerPosition().x;
    // One routine is enough: if the player drags again while it waits, it goes on and uses the
    // newest start and finish.
    if (!m_bouncing) m_bouncing = run(Bounce());
}
Routine Me::Bounce() {
    constexpr float kSlow = 0.075f, kFast = 0.2f, kLeast = 150;
    const auto speed = [this] { return glm::length(sheet_chapterlist->GetScrollView().currentMomentum); };
    // The speed is measured at once and then every 0.2 s until it is at most 0.075. One
    // measurement above 0.2 makes the bounce hard: 0.25, 0.15, 0.06 ends hard, but 0.15, 0.06 ends
    // soft.
    for (;; co_await seconds(0.2)) {
        m_isHard = m_isHard || speed() > kFast;
        if (speed() <= kSlow) break;
    }
    // A drag shorter than 150 gets no bounce. From 700 to 400 is long enough and, as the start is
    // not the smaller one, plays gui_commanderwindowScrollRight with EndHard or EndSoft.
    if (std::abs(m_dragStart - m_dragFinish) < kLeast) co_return;
    const std::string state = std::string("gui_commanderwindowScroll") +
                              (m_dragStart < m_dragFinish ? "Left" : "Right") + (m_isHard ? "EndHard" : "EndSoft");
    for (const int place : sheet_chapterlist->GetItemsInViewport()) {
        const auto* const block = sheet_chapterlist->GetSheetBlockHandler<ChapterBlock>(place);
        if (!block) continue;
        // Reset first, so that the state plays from its beginning even if the last bounce used the
        // same one.
        block->scrollanimator->reset();
        block->scrollanimator->play(state);
    }
}

// Rewards for stars

struct StarStep final : PointStepRow {
    void ShowMark(const PointStep& step) override { Glow(step, "FX_UI_MAILSHOP_SLOT", "fx_ui_itemslot_mailshop"); }
};
static AchievementRewardState StateOfStep(std::int64_t kind) {
    switch (User::SuppressionContainer().GetPointRewardState(static_cast<std::int32_t>(kind))) {
        case RewardStateType::RewardFinished:
            return AchievementRewardState::Finished;
        case RewardStateType::RewardComplete:
            return AchievementRewardState::Completed;
        // Any other state counts as still in progress.
        default:
            return AchievementRewardState::Processing;
    }
}
void Me::ShowRewards() {
    const bool isShown = m_param.ExploreBattleType == Suppression;
    obj_sheet_reward->setActive(isShown);
    obj_star->setActive(isShown);
    // Events have no star track, so both parts are hidden and nothing is computed.
    if (!isShown) return;
    std::vector<PointStep> steps;
    for (const auto& row : Stages().GetCLEARPOINTREWARD()) {
        // The track shows only the first reward of a step, while OnRewarded lets all of them fly.
        steps.push_back({.step = row.KIND,
                         .points = row.Point,
                         .reward = row.rewards.empty() ? ObjID() : row.rewards[0],
                         .state = StateOfStep(row.KIND)});
    }
    // The sum covers all stages, not one chapter, and is compared with the points of each step.
    const std::int64_t stars = User::SuppressionContainer().GetAllStageClearGrade();
    pointRewards.Show<StarStep>(std::move(steps), stars);
    lbl_star->text = *Format("{0}/{1}", stars, SuppressionContainer::GetAllStageMaxGrade());
}
void Me::OnClickReward(PointStep& step) {
    AskOnceFor<proto::GS_EXPLORE_CLEAR_POINT_REWARD_ACK>(static_cast<std::uint64_t>(step.step),
                                                         SendHandle::SendGS_EXPLORE_CLEAR_POINT_REWARD_REQ,
                                                         static_cast<std::int32_t>(step.step));
}
void Me::OnRewarded(const UI_EXPLORE_BATTLE_POINT_REWARD& rewarded) {
    // The track is rebuilt before it is moved, so that GoToWaiting works with the new state of the
    // step just taken.
    ShowRewards();
    pointRewards.GoToWaiting();
    const auto* const row = Stages().GetCLEARPOINTREWARD(rewarded.StepKIND);
    if (row) GUI_RewardItemDirector::ReserveResourceDirector({row->rewards.begin(), row->rewards.end()});
}

// The event

void Me::ShowEvent() {
    // For the plain suppression the list is empty, which blanks the labels below and spares them a
    // check of the type.
    const auto events = IsEvent() ? Stages().GetProgressEventList() : decltype(Stages().GetProgressEventList())();
    obj_gruop_event->setActive(IsEvent());
    // If several events run at once, the title, text and time are those of the first, though
    // ShowChapters lists the chapters of each.
    lbl_event_title->text = events.empty() ? "" : Util::Text(events[0]->Title);
    lbl_event_sub->text = events.empty() ? "" : Util::Text(events[0]->Desc);
    lbl_time->text =
        events.empty() ? "" : Util::TimeSpanToDigitalString(events[0]->periodSchedule->End - RealTimer::UtcNow());
}

static const Named<GUI_SuppressionWindow> s_named;

}  // namespace game
