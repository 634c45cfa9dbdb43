/*
 * Shows the stages of one difficulty level, the player's points and rank, and the day's reward,
 * and sends the requests that fetch those rewards. OnBuilt ties the drawing methods to the data
 * events that make them stale, so a click mostly sends a request and the picture follows once the
 * data changes. The stage in focus, m_at.KIND, also decides which level is listed, so changing the
 * level means moving the focus to a stage of that level. m_moves asks ShowStages for a single
 * scroll to the focus, and m_takenReward hides a reward button while its request is under way.
 */
#include "ui/base/GUI_ForgottenlaboratoryWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/scene/AnimatorExtension.h"
#include "core/time/TimeCheck.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/battles/RankingManager.h"
#include "model/items/InventoryContainer.h"
#include "net/proto/GS_FORGOTTENLAB.h"
#include "requests/Base.h"
#include "requests/Battles.h"
#include "ui/base/GUI_ForgottenLaboratoryPopups.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/troops/OpenDeparture.h"
#include "world/sound/SoundManager.h"

namespace game {

using Me = GUI_ForgottenlaboratoryWindow;
using Lab = COMMON_FORGOTTENLABORATORY_INFO;
using enum COMMON_REWARDS_INFO_RewardType;

static const Lab& Stages() {
    return Lab::Instance();
}
// Table rows mix rewards of several types in one list. Stages use the FIRST ones, the day's tiers
// the REPEAT ones.
static std::vector<ObjID> Rewards(const List<ObjID>& rewards, COMMON_REWARDS_INFO::RewardType type) {
    return COMMON_REWARDS_INFO::Instance().GetRewardByType(rewards, type);
}

std::string Me::MainTitle() const {
    return Util::Text("BASE_KIND_009_NAME");
}
void Me::OnBuilt() {
    // Begin counts on m_at holding the opening parameter already, because it replaces a KIND that
    // the table doesn't know.
    TakeParam(m_at, &Me::Begin);
    Asks(&Me::AskForRanking);
    Draws(&Me::ShowStages, {ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_FORGOTTENLAB});
    // Listens to one event more than the stages do: taking a point reward changes the count on the
    // badge without touching any stage.
    Draws(&Me::ShowScore, {ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_FORGOTTENLAB,
                           ID::UI_FORGOTTENLAB_POINT_REWARD});
    Draws(&Me::ShowDaily, {ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_FORGOTTENLAB});
    Draws(&Me::ShowRank, {ID::UPDATE_DATA_BASE_INFO_RANKING});
    // Drives the countdown, and also notices the end of the day within about a second.
    Every(1s, &Me::Tick);
    levels.Bind(this, &Me::OnLevel);
    m_Sheet_StageList->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(m_Sheet_StageList, eSheetEvent::ItemSelected, &Me::OnSelect);
    BindSheetEvent(m_Sheet_StageList, eSheetEvent::ItemFocused, &Me::OnFocus);
    BindSheetEvent(m_Sheet_StageList, eSheetEvent::ItemNotify, &Me::OnStageButton);
    BindControlEvent(m_btn_Ranking, &Me::OnClickRanking);
    BindControlEvent(m_btn_DailyGuide, &Me::OnClickDailyGuide);
    BindControlEvent(m_btn_PointReward, &Me::OnClickPointReward);
    BindControlEvent(m_btn_DailyReward, &Me::OnClickDailyReward);
    BindControlEvent(m_btn_DailyReward_Disable, &Me::OnClickTakenDailyReward);
    BindHelp(m_btn_RuleGuide, CLIENT_HELP_POPUP_INFO::KIND_FORGOTTEN_LAB_HELP);
    ReceivePacket(&Me::OnFirstAnswer);
    ReceiveGameEvent(&Me::OnFirstReward);
    ReceiveGameEvent(&Me::OnDailyReward);
    SetBlockOtherBGM(true);
    displayBGMData = BGMSound(Defines::BGM_FORGOTTENLAB, 0.3f, 0.3f, 0.5f, true);
}
void Me::Begin() {
    // Covers both the default KIND of 0 and a stage that the table doesn't have, so the window
    // opens on a stage that can be fought next.
    if (!Stages().GetTABLE(m_at.KIND)) m_at.KIND = Util::GetNextStageKindOnTotal();
    m_moves = true;
    m_takenReward = 0;
    // Not 0, because a reset time of 0 would then look to Tick as if it had been asked for
    // already.
    m_askedForReset = -1;
}
void Me::OnOpened(const Param&) {
    m_go_DailyToolTip->setActive(false);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
    Raise(ID::GUI_OPEN, USE_BGM_EVENT{displayBGMData});
}
void Me::AskForRanking() {
    SendHandle::SendGS_RANK_SIMPLE_REQ({RankingManager::KIND_FORGOTTENLAB});
}
void Me::OnClosed(bool) {
    pointReward.Show("");
    Raise(ID::GUI_CLOSE, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
}

// Stages

int Me::Level() const {
    return Stages().GetLevelByKIND(m_at.KIND);
}
// Sets the flag before drawing, since ShowStages reads and clears it in the same call. An unknown
// kind leaves the focus where it was.
void Me::FocusMoveStage(std::int64_t kind) {
    if (!Stages().GetTABLE(kind)) return;
    m_at.KIND = kind;
    m_moves = true;
    ShowStages();
}
void Me::FocusNextStage() {
    FocusMoveStage(Util::GetNextStageKindOnTotal());
}
void Me::OnLevel(int tab) {
    // Tabs count from 0 and levels from 1, so tab 1 means level 2. The comparison also ends the
    // circle when ShowStages itself selects the tab of the level already in focus.
    if (tab + 1 != Level()) FocusMoveStage(Util::GetNextStageKindOnLevel(tab + 1));
}

void Me::ShowStages() {
    std::vector<Stage> rows;
    for (const auto& row : Stages().GetKindOfLevel(Level())) {
        // A stage that the container has no entry for keeps the defaults: grade -1, score 0 and no
        // reward.
        Stage stage{.kind = row.KIND, .state = Util::GetForgottenStageState(row.KIND)};
        if (const auto known = User::ForgottenLabContainer().GetData(static_cast<std::uint64_t>(row.KIND))) {
            const bool waits = known->RewardState == EnumForgottenRewardState::FirstReward;
            stage.grade = known->ClearGrade;
            stage.score = known->ClearScore;
            // A lost answer brings the button back.
            const bool isAsked = m_takenReward == row.KIND && IsAsking<proto::GS_FORGOTTENLAB_FIRST_REWARD_ACK>();
            // Hidden only while the request for this very stage is unanswered; the buttons of
            // other stages stay.
            stage.hasReward = waits && !isAsked;
            stage.isRewardTaken = !waits;
        }
        rows.push_back(stage);
    }
    // Must be worked out before the next line, which moves rows away. If the focus isn't among the
    // rows, place equals their count.
    const auto place = std::ranges::find(rows, m_at.KIND, &Stage::kind) - rows.begin();
    m_Sheet_StageList->ShowItems<StageBlock>(std::move(rows), &Stage::kind);
    // A level of 0 stops at the first test and leaves m_shownLevel alone. Otherwise the exchange
    // stores the new level and returns the old one, so the tab and the animation change only when
    // the level does: at the first drawing 0 becomes 1, and later redraws find 1 and skip this.
    if (Level() > 0 && std::exchange(m_shownLevel, Level()) != Level()) {
        levels.Select(Level() - 1);
        const bool isHard = Level() == 2;
        AnimatorExtension::Play(m_anim_LevelOfDifficulty,
                                isHard ? "gui_forgottenlaboratorywindow_hard" : "gui_forgottenlaboratorywindow_normal",
                                true);
    }
    // The flag is used up here, so redraws caused by data events leave the player's scroll
    // position and selection as they are.
    if (!std::exchange(m_moves, false)) return;
    m_Sheet_StageList->SelectItemAt(static_cast<int>(place));
    m_Sheet_StageList->SetViewPositionToItemAt(static_cast<int>(place));
}

// Retry and challenge send the same kFight, because OnStageButton starts both in the same way.
void Me::StageBlock::OnInitialized() {
    NotifyOnClick(m_btn_Reward, kTakeReward);
    NotifyOnClick(m_btn_Retry, kFight);
    NotifyOnClick(m_btn_Challege, kFight);
    Show(m_anim_ClearEffet, false);
}
void Me::StageBlock::OnUpdatedBlock(const Stage& stage) {
    using enum ForgottenStageState;
    const auto* const row = Stages().GetTABLE(stage.kind);
    // ShowPlace and ShowReward look up the same row without a check of their own, so they must not
    // be called before this return.
    if (!row) return;
    Util::TextFormatTo(m_lbl_Stage, Lab::FLOOR_FORMAT_TEXT_KEY, row->FloorNum);
    Util::LabelColorTo(m_lbl_Stage, stage.state == LOCK ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_1);
    Util::SpriteTo(m_Sprite_Potrait, row->PortraitSpriteKey);
    special.Show(row->FxSpecial);
    ShowPlace(stage.kind);
    for (std::size_t i = 0; i < kStars; ++i) {
        // Grade 2 lights the stars 0 and 1. std::cmp_less keeps the sign: with a plain comparison
        // a grade of -1 would turn into a huge unsigned number and light all three.
        Util::SpriteTo(m_Sprite_Star[i], std::cmp_less(i, stage.grade) ? "win_grade_star" : "win_grade_star_disable");
    }
    const bool isClear = stage.state == CLEAR;
    m_Root_ClearStar->setActive(isClear);
    Show(m_Sprite_Clear, isClear);
    m_Sprite_Bg->grayscale = m_Sprite_Potrait->grayscale = isClear;
    m_sprite_StageBg->grayscale = stage.state == LOCK;
    Util::SpriteTo(m_Sprite_Line, stage.state == LOCK ? "Win32_guide_line" : "Win32_guide_line_active");
    // Grade -1 marks a stage not fought yet, which has no points to show.
    m_Object_Point->setActive(stage.grade >= 0);
    m_Label_Point->text = Util::GetForgottenStageScoreString(stage.score);
    // At most one of the three buttons shows: challenge for READY, reward for CLEAR while the
    // first reward waits, retry for CLEAR otherwise. A locked stage has none.
    const bool canTake = isClear && stage.hasReward;
    Show(m_btn_Challege, stage.state == READY);
    Show(m_btn_Reward, canTake);
    Show(m_btn_Retry, isClear && !canTake);
    ShowReward(stage);
    // Erasing the entry as it is found makes the effect play once; the next redraw of the same
    // stage finds nothing to erase.
    if (std::erase(User::ForgottenLabContainer().ReserveFirstClears, stage.kind) > 0) run(PlayCleared());
}
// The way winds from stage to stage, and a line leads back to the one before.
void Me::StageBlock::ShowPlace(std::int64_t stage) {
    const auto placeOf = [](std::int64_t kind) {
        const auto* const row = Stages().GetTABLE(kind);
        return row ? std::optional<int>(row->SheetPosition) : std::nullopt;
    };
    // Table positions count from 1. One outside the range is pulled to the nearest root: 5 becomes
    // 3, which is index 2. An unknown stage gets place 1.
    const int place = placeOf(stage).value_or(1);
    m_itemObject->setParent(m_itemRoot[static_cast<std::size_t>(std::clamp(place, 1, kPlaces) - 1)]);
    // Puts the object exactly on its new root, whatever offset it had under the old one.
    m_itemObject->localPosition = {0, 0, 0};
    const auto& needs = Stages().GetTABLE(stage)->Requirements;
    // Only the first requirement counts as the stage before. A stage without requirements has
    // none, and so no line.
    const auto before = needs.empty() ? std::nullopt : placeOf(static_cast<std::int64_t>(needs[0].KIND()));
    // Two stages at the same place get no line, since it has no sideways distance to cross.
    m_RootLine->setActive(before && *before != place);
    // One drawing serves both directions: at place 1 after place 2 the line is mirrored, at place
    // 2 after place 1 it isn't.
    if (before) m_RootLine->localScale = {place < *before ? -1.f : 1.f, 1, 1};
}
void Me::StageBlock::ShowReward(const Stage& stage) {
    const auto* const row = Stages().GetTABLE(stage.kind);
    // A row that hides its reward is treated like one without any: the slot gets an empty ObjID,
    // and the marks below are skipped.
    const auto rewards = row->showReward ? Rewards(row->Rewards, FIRST) : std::vector<ObjID>();
    m_item_Reward->Show(rewards.empty() ? ObjID() : rewards.front());
    if (rewards.empty()) return;
    (*m_item_Reward)->SetChecked(stage.isRewardTaken);
    (*m_item_Reward)->SetDimmed(stage.isRewardTaken);
}
// The animator is visible only while the clip plays; OnInitialized hides it to begin with.
Routine Me::StageBlock::PlayCleared() {
    Show(m_anim_ClearEffet, true);
    co_await Play(m_anim_ClearEffet, "fx_ui_forgottenlaboratory_icon");
    Show(m_anim_ClearEffet, false);
}

void Me::OnStageButton(const Stage& stage, int button) {
    SoundManager::Play_SFX(kClickSound);
    if (button == StageBlock::kTakeReward) {
        const std::int64_t kind = stage.kind;
        // When nothing was sent, m_takenReward stays as it is and the button remains for another
        // try.
        if (!AskOnce<proto::GS_FORGOTTENLAB_FIRST_REWARD_ACK>(SendHandle::SendGS_FORGOTTENLAB_FIRST_REWARD_REQ, kind))
            return;
        m_takenReward = kind;
        return ShowStages();
    }
    if (stage.state == ForgottenStageState::LOCK) return;
    // Stored before leaving, with the chosen stage, so that coming back through the history
    // focuses the stage just fought.
    HistoryManager::Instance().Push_History<Me>(PARAM{stage.kind});
    OpenDeparture(ForgottenLabDeparture{stage.kind});
    Close();
}
// Neither the answer nor the error is looked at. In both cases the wait is over, and the stage
// data decides whether the button comes back.
void Me::OnFirstAnswer(const proto::GS_FORGOTTENLAB_FIRST_REWARD_ACK*, const IPACKET_ERROR*) {
    m_takenReward = 0;
    ShowStages();
}
void Me::OnFirstReward(const UI_FORGOTTENLAB_FIRST_REWARD& taken) {
    if (const auto* const row = Stages().GetTABLE(taken.StageKIND)) FlyRewards(Rewards(row->Rewards, FIRST));
}
void Me::FlyRewards(const std::vector<ObjID>& rewards) {
    const auto& bag = User::InventoryContainer();
    const bool hasHero = std::ranges::any_of(rewards, [&](const ObjID& reward) {
        // Rewards of other categories never reach the two questions to the bag. One match is
        // enough to stop the flight of the whole list.
        return reward.Category() == EnumCategory::Item &&
               (bag.IsNewHeroAvailable(reward) || bag.IsHeroPieceFirstAvailable(reward));
    });
    if (!rewards.empty() && !hasHero) GUI_RewardItemDirector::ReserveResourceDirector(rewards);
}

// Points and rank

void Me::ShowScore() {
    const int rewards = Util::GetCanReceivePointRewardCount();
    m_lbl_TotalScore->text = Util::GetForgottenTotalScoreString(User::ForgottenLabContainer().GetTotalScore());
    m_go_PointRewardNudge->setActive(rewards > 0);
    m_lbl_PointRewardCount->text = std::to_string(rewards);
    pointReward.Show(rewards > 0 ? "FX_UI_FORGOTTENLAB_POINT_REWARD" : "");
}
void Me::ShowRank() {
    constexpr int kLast = 200;
    const int rank = Global::RankingManager().GetMyRankingInfo(RankingManager::KIND_FORGOTTENLAB);
    // Ranks 1 to 199 are shown exactly. 200 and beyond, and also 0 or less, get the text for being
    // over 200.
    m_lbl_Rank->text = 0 < rank && rank < kLast ? Util::TextFormat("COMMON_RANKING_LIST_TYPE_3", rank)
                                                : Util::TextFormat("COMMON_RANKING_OVER", kLast);
}
void Me::OnClickRanking() {
    LeaveFor("GUI_RankDetailWindow", m_at,
             GUI_RankDetailWindow::PARAM{.ranking = RankingManager::KIND_FORGOTTENLAB, .showRewardButton = true});
}
void Me::OnClickPointReward() {
    Open<GUI_ForgottenLaboratoryAllRewardPopup>({.score = User::ForgottenLabContainer().GetTotalScore()});
}

// The day's reward

void Me::ShowDaily() {
    const auto& lab = User::ForgottenLabContainer();
    const auto* tier = Stages().GetDailyRewardScoreTable(lab.DailyRewardScore);
    // Before any score of the day fits a tier, the default one shows what can be earned.
    if (!tier) tier = Stages().GetDefaultDailyRewardTable();
    // Tables that aren't loaded yet explain a missing tier, so only a loaded table without one is
    // logged.
    if (!tier && Stages().Loaded()) QDebug::LogError("the forgotten laboratory has no reward for the day");
    if (!tier) return;
    m_sheet_DailyReward->SetItems<RewardBlock>(Rewards(tier->Rewards, REPEAT));
    m_sheet_DailyReward->SetViewPositionToItemAt(0);
    Show(m_btn_DailyReward_Disable, lab.AlreadyReceiveDailyReward());
    Show(m_btn_DailyReward, !lab.AlreadyReceiveDailyReward());
    // The button is visible as long as the reward hasn't been taken, but it can't be used before
    // the day has brought a score.
    SetUsable(m_btn_DailyReward, lab.DailyRewardScore > 0);
}
// When the day ends, the server tells of the next one only when it is asked.
void Me::Tick() {
    const auto& lab = User::ForgottenLabContainer();
    // The container keeps seconds, while the conversion takes milliseconds.
    const DateTime end = RealTimer::ToUtcTimeFrom(lab.NextDailyResetTime * 1000);
    m_lbl_DailyTimeLimit->text = Util::TimeSpanToDigitalString(Util::GetRemainedTime(end, Util::Negative::Zero));
    // Asks once for each end of day. When the answer brings a later end, the stored value no
    // longer matches, and the next expiry is asked for in turn.
    if (!Util::IsTimeExpired(end) || m_askedForReset == ToUnixMS(end)) return;
    // Remembered only if the request went out, so a failed one is tried again at the next tick.
    if (SendHandle::SendGS_FORGOTTENLAB_BUILDING_INFO_REQ()) m_askedForReset = ToUnixMS(end);
}
void Me::OnClickDailyGuide() {
    const auto& lab = User::ForgottenLabContainer();
    Open<GUI_ForgottenLaboratoryDailyPopup>(
        {.score = lab.CanReceiveDailyReward() ? lab.DailyRewardScore : lab.GetTotalScore()});
}
void Me::OnClickDailyReward() {
    AskOnce<proto::GS_FORGOTTENLAB_DAILY_REWARD_ACK>(SendHandle::SendGS_FORGOTTENLAB_DAILY_REWARD_REQ);
}
void Me::OnClickTakenDailyReward() {
    if (User::ForgottenLabContainer().AlreadyReceiveDailyReward())
        ShowHint(Util::Text("E_UNITMISSION_NOT_ENOUGH_REWARD"));
}
// Tells how close the next tier is, once it is close.
void Me::OnDailyReward(const UI_FORGOTTENLAB_DAILY_REWARD& taken) {
    const auto* const tier = Stages().GetDAILYREWARDTABLE(taken.RewardKIND);
    // Relies on the tiers having consecutive kinds. After the last one the lookup finds nothing,
    // and no hint is shown.
    const auto* const next = Stages().GetDAILYREWARDTABLE(taken.RewardKIND + 1);
    if (tier) FlyRewards(Rewards(tier->Rewards, REPEAT));
    // Demanding a higher MinScore for the next tier also keeps the divisor below from being zero
    // or negative.
    if (!tier || !next || next->MinScore <= tier->MinScore) return;
    const int score = User::ForgottenLabContainer().GetTotalScore();
    if (score >= next->MinScore) return;  // floors cleared since then have reached it
    // With tiers at 100 and 200 and a score of 180, reached is 0.8 and 0.2 is left. If the allowed
    // ratio were 0.3, the hint would appear and name 20 points. The cast is needed, since whole
    // numbers would divide to 0.
    const double reached = static_cast<double>(score - tier->MinScore) / (next->MinScore - tier->MinScore);
    if (1 - reached <= double{Lab::DAILY_REWARD_NEXT_SCORE_TOOLTIP_REMAIN_RATIO})
        ShowHint(Util::TextFormat("COMMON_FORGOTTEN_LAB_NEXT_POINT", next->MinScore - score));
}
void Me::ShowHint(const std::string& text) {
    m_lbl_DailyToolTip->text = text;
    m_go_DailyToolTip->setActive(true);
    // Without this, the routine of an earlier hint would run on and hide the new text too soon.
    m_hint.stop();
    m_hint = run(HideHint());
}
Routine Me::HideHint() {
    co_await seconds(Lab::DAILY_REWARD_NEXT_SCORE_TOOLTIP_TIME);
    m_go_DailyToolTip->setActive(false);
}

static const Named<Me> s_named;

}  // namespace game
