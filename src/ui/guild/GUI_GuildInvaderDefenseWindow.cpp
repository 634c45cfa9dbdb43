/*
 * Shows today's state of the guild's invader defense, the guild's tier, the rewards of its rounds
 * and a ranking of members, and lets officers start the event. The functions registered with Draws
 * read the current defense object anew, which may be null. A tick each second renews the countdown
 * and redraws the rewards once the state has changed, as the state also depends on the clock.
 * m_state and m_tierChanges remember what the reward list was last drawn for. Two routines, for
 * the tier's effect and its tooltip, outlast the calls that start them and are stopped on closing.
 */
#include "ui/guild/GUI_GuildInvaderDefenseWindow.h"

#include <algorithm>
#include <ranges>

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "engine/Animator.h"
#include "engine/Named.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/events/GUI_EventRewardPopup.h"
#include "ui/guild/GUI_GuildLogWindow.h"
#include "ui/guild/GuildRanking.h"
#include "ui/guild/InvaderRewards.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {
using GuildManager::FailedReason;
using State = GuildInvaderState;
static const auto& Table() {
    return COMMON_GUILD_INVADER_EVENT_INFO::Instance();
}
static auto Defense() {
    return MyGuild::GuildInvaderEventContainer().Defense();
}
// Without a defense object the state is StateNone. Code that has found another state may therefore
// use Defense() without a null check, as RoundNow, ShowState and ShowRewards do.
static State StateNow() {
    const auto defense = Defense();
    return defense ? defense->CalcState() : State::StateNone;
}

std::string GUI_GuildInvaderDefenseWindow::MainTitle() const {
    return Util::Text("COMMON_TITLE_NPCDEFENCE");
}
void GUI_GuildInvaderDefenseWindow::OnBuilt() {
    using Me = GUI_GuildInvaderDefenseWindow;
    Draws(&Me::ShowLog, {ID::DATA_BASE_INFO_GUILD_LOG});
    // Member data matters here as well, because the state panel includes the player's own points
    // of the day.
    Draws(&Me::ShowState, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT, ID::DATA_BASE_INFO_GUILD_MEMBER_INVADER,
                           ID::DATA_BASE_INFO_GUILD_MEMBER_INVADER_NEW});
    Draws(&Me::ShowTier, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT});
    Draws(&Me::ShowRewards, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT});
    Draws(&Me::ShowRanking, {ID::DATA_BASE_INFO_GUILD_MEMBER_INVADER, ID::DATA_BASE_INFO_GUILD_MEMBER_INVADER_NEW});
    Draws(&Me::NoticeTier, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT});  // last, as its effect covers the others
    BindControlEvent(btnTier, &Me::OnClickTier);
    BindControlEvent(logInfo->btn_Log, &Me::OnClickLog);
    BindControlEvent(btnRewardPopup, &Me::OnClickRewards);
    BindControlEvent(btnEventStart, &Me::OnClickStart);
    for (const auto& sheet : {sheetRewards, sheetRoundResults}) {
        BindSheetEvent(sheet, eSheetEvent::DragStart, &Me::OnDrag);
    }
    ReceivePacket(&Me::OnStarted);
    Every(1s, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildInvaderDefenseWindow::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Help,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_INVADER_DEFENSE});
    Show(goTierTooltip, false);
}
void GUI_GuildInvaderDefenseWindow::OnRefreshed(const Param&, bool opening) {
    // Scrolls only on opening. A refresh of the open window leaves the lists where the player has
    // moved them.
    if (!opening) return;
    GoToOwn(*sheetRewards);
    sheetRanking->SetViewPositionToItemAt(0);
}
// A stopped routine does not reach its last step, so the effect is taken away here. Otherwise it
// could still be there at the next opening. The tier tooltip needs no such step, as OnOpened hides
// it.
void GUI_GuildInvaderDefenseWindow::OnClosed(bool) {
    m_toolTip.stop();
    m_tierChange.stop();
    tierEffect.Show("");
    OnDrag();
}
void GUI_GuildInvaderDefenseWindow::OnDrag() {
    Util::CloseToolTip();
}
void GUI_GuildInvaderDefenseWindow::PassTime() {
    // The state can change by time alone, with no data event to redraw the rewards. ShowRewards
    // stores the new state, so this happens once per change, while ShowState runs each second for
    // the countdown.
    if (m_state != StateNow()) ShowRewards();
    ShowState();
}

// Today's state

struct DefenseLook {
    State from;  // for all states up to the next entry's
    std::string_view title, text;
    // Gives the moment that the countdown runs to. Null means no countdown, which the looks used
    // without a defense object need, since the function is called on that object.
    DateTime (GuildInvaderEventObj::*clock)(DateTime) const = nullptr;
    bool hasRound = false;
};
static constexpr std::string_view kClosed = "GUILD_UI_NPCDEFENCE_EVENTNOTICE_2",
                                  kOpen = "GUILD_UI_NPCDEFENCE_EVENTNOTICE_4";
// Must stay in ascending order of state, as ShowState searches from the end for the first entry
// that is not above the current state. A state between two entries takes the look of the earlier
// one. The first entry must cover the lowest state, because the result of the search is used
// without a check.
static constexpr DefenseLook kLooks[] = {
    {State::StateNone, kClosed, ""},
    {State::DailyPrev, kClosed, "GUILD_UI_NPCDEFENCE_INFO1_3"},
    {State::Ready, kOpen, "GUILD_UI_NPCDEFENCE_INFO2_1", &GuildInvaderEventObj::CalcDailyEndTime},
    {State::DailyAfter, kClosed, "GUILD_UI_NPCDEFENCE_INFO1_3", &GuildInvaderEventObj::CalcDailyNextStartTime},
    {State::Complete, kClosed, "GUILD_UI_NPCDEFENCE_INFO2_3", &GuildInvaderEventObj::CalcDailyNextStartTime, true},
    {State::DailyON, kOpen, "GUILD_UI_NPCDEFENCE_INFO2_2", &GuildInvaderEventObj::CalcDailyEndTime, true},
};
// Empty before the season, and the losses out of the allowed maximum once the state reaches
// DailyON. In between it is the number of starts left: 3 tickets with 1 entry in EventTimeRepo
// leave 2. More entries than tickets count as 0 left, not as a negative number.
static std::string SecondLine(const GuildInvaderDefenseObj& defense, State state) {
    if (state < State::SeasonON) return "";
    if (state >= State::DailyON) {
        return Util::TextFormat("GUILD_UI_NPCDEFENCE_INFO1_2", defense.LoseCount,
                                COMMON_GUILD_INVADER_EVENT_INFO::ROUND_LOSE_MAX_COUNT);
    }
    const auto left = defense.TicketCount - std::ssize(defense.EventTimeRepo);
    return Util::TextFormat("COMMON_UI_REMAIN_COUNT", std::max<std::int64_t>(left, 0));
}
// The current round, or the last one of today; null if there is none.
static const COMMON_GUILD_INVADER_EVENT_INFO::tagRANK* RoundNow() {
    const State state = StateNow();
    if (state != State::Processing && state != State::Complete) return nullptr;
    return Table().GetRANK(Defense()->ProcessingKIND);
}
void GUI_GuildInvaderDefenseWindow::ShowState() {
    const auto defense = Defense();
    const State state = StateNow();
    const DefenseLook& look = *std::ranges::find_if(kLooks | std::views::reverse,
                                                    [&](const DefenseLook& each) { return each.from <= state; });
    const DateTime now = RealTimer::UtcNow();
    lblEventStateTitle->text = Util::Text(look.title);
    // The clock returns a point in time, so the current time is subtracted to get what remains.
    lblEventStateTitleSub->text =
        look.clock ? Util::TimeSpanToDigitalString(((*defense).*look.clock)(now)-now, {.absolutely = true}) : "";
    lblEventStateDesc->text = look.text.empty() ? "" : Util::Text(look.text);
    // From DailyON on, the text has a place for the time left in the round, so the plain text set
    // above is replaced by the formatted one.
    if (state >= State::DailyON) {
        lblEventStateDesc->text = Util::MakeLabelColorBBCodeText(
            Util::TextFormat(look.text, Util::GameTimeSpanToDigitalString(defense->RoundEndTime, {.absolutely = true})),
            FONT_COLOR::ORANGE_1);
    }
    lblEventStateDescSub->text = defense ? SecondLine(*defense, state) : "";
    const auto* const round = RoundNow();
    // A dash means that this state has no round to name, while 0 means that it should have one but
    // RoundNow found none.
    lblEventRound->text =
        look.hasRound ? Util::TextFormat("GUILD_UI_NPCDEFENCE_EVENTSTEP_DESC", round ? round->UIRank : 0) : "-";
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    lblEventPoint->text = look.hasRound ? Util::MakeAmountString(me ? me->InvaderDefDaily : 0, {.fullset = true}) : "-";
    ShowStart();
}

// Only officers can start the event. What exactly prevents it is checked when they click the button.
void GUI_GuildInvaderDefenseWindow::ShowStart() {
    // Too low a rank swaps the button for a note that names the required grade. For other reasons
    // the button stays visible but is marked as not usable.
    const FailedReason reason = GuildManager::CanStartInvaderDefenseSummary();
    const bool isTooLow = reason == FailedReason::COMMON_LACK_MEMBER_RANK_R4;
    Show(btnEventStart, !isTooLow);
    SetUsable(btnEventStart, reason == FailedReason::NONE);
    Show(btnEventStartUnderR4, isTooLow);
    lblEventStartUnderR4->text = Util::TextFormat("GUILD_REQUIRED_GRADE", Util::Text("GUILD_UI_MEMBER_GRADE_R4"));
}
void GUI_GuildInvaderDefenseWindow::OnClickStart() {
    // Checked afresh at the click, since the summary behind the button's look may be out of date.
    // The two further values fill in the message about what is missing.
    const auto [reason, missing, level] = GuildManager::CanStartInvaderDefense();
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason, missing, level);
    MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::Text("GUILD_UI_NPCDEFENCE_START_CONFIRM"),
                     MessageBox::OkCancel, {this, &GUI_GuildInvaderDefenseWindow::OnAnswer});
}
void GUI_GuildInvaderDefenseWindow::OnAnswer(const MessageBox::Feedback& answer) {
    // The window may have been closed while the question was open, and then a late yes starts
    // nothing.
    if (!answer.Yes() || !IsOpened()) return;
    AskOnce<proto::GS_GUILD_INVADER_EVENT_START_ACK>(SendHandle::SendGS_GUILD_INVADER_EVENT_START_REQ,
                                                     EnumGuildInvaderEventKind::Defense);
}
void GUI_GuildInvaderDefenseWindow::OnStarted(const proto::GS_GUILD_INVADER_EVENT_START_ACK&) {
    HistoryManager::Instance().ClearUIStack();
    Close();
}

// The guild's tier

static std::string_view TierSprite(std::int32_t tier) {
    const auto* const row = Table().GetDEFENSETIER(tier);
    // Covers a tier that the table does not know, including the 0 that ShowTier uses without a
    // defense object if that has no row.
    return row ? row->SpriteKey : "SPR_INAVDER_DEFENSE_TIER_01";
}
void GUI_GuildInvaderDefenseWindow::ShowTier() {
    const auto defense = Defense();
    const std::int32_t tier = defense ? defense->Tier : 0;
    const auto* const row = Table().GetDEFENSETIER(tier);
    // Turns a round's kind into the number that players see. Kind 0, or one without a row, becomes
    // a dash.
    const auto numberOf = [](std::int64_t kind) {
        const auto* const round = kind ? Table().GetRANK(kind) : nullptr;
        return round ? std::to_string(round->UIRank) : "-";
    };
    Util::SpriteTo(sprTier, TierSprite(tier));
    const std::string number = std::to_string(row ? row->UITier : 0);
    lblTierTooltipTitle->text = Util::TextFormat("GUILD_UI_NPCDEFENCE_RANK_TIER", number);
    lblTierTooltipDesc->text =
        Util::TextFormat("GUILD_UI_NPCDEFENCE_RANK_DESC", number, numberOf(row ? row->UpgradeRequireRANK : 0),
                         numberOf(row ? row->DowngradeRequireRANK() : 0));
}
// Plays an effect if the guild's tier has changed since the player's last visit. On the first visit in a guild there is
// nothing to compare with.
void GUI_GuildInvaderDefenseWindow::NoticeTier() {
    const auto defense = Defense();
    if (!defense) return;
    const auto guild = static_cast<std::int64_t>(MyGuild::GuildID().DatabaseID());
    // If guild 12 was stored with count 3 and the count is now 4, the effect plays. If the player
    // is now in guild 15, the counts are not comparable, and the new pair is only stored.
    const bool hasChanged =
        LocalData::InvaderDefTierGuildID == guild && LocalData::InvaderDefTierChanged != defense->TierChangedCount;
    // Stored before the early return and before the effect, so that each change is noticed once.
    // With no defense object the function has already returned, and the old values are kept for
    // the next visit.
    LocalData::InvaderDefTierGuildID = guild;
    LocalData::InvaderDefTierChanged = defense->TierChangedCount;
    if (!hasChanged) return;
    m_tierChange.stop();
    m_tierChange = run(PlayTierChange(defense->PrevTier, defense->Tier));
}
// ShowTier has drawn the new tier by now, so the old picture is put back first and gives way to
// the new one 0.4 seconds into the effect. After a rise from 2 to 3 the player sees 2, then 3
// under the running effect.
Routine GUI_GuildInvaderDefenseWindow::PlayTierChange(std::int32_t before, std::int32_t now) {
    Util::SpriteTo(sprTier, TierSprite(before));
    tierEffect.Show("");
    if (SceneObject* const effect = tierEffect.Show("FX_UI_GUILDINVADER_TIER")) {
        SceneObject* const picture = FindChildRecursive(effect, "Spr_Tier_new");
        // The effect carries the higher of both tiers, in either direction: 3 for a rise from 2 to
        // 3, and 4 for a fall from 4 to 3.
        if (picture) Util::SpriteTo(picture->get<Sprite>(), TierSprite(std::max(before, now)));
        SceneObject* const base = FindChildRecursive(effect, "fx_ui_guildinvader_base");
        auto* const animator = base ? base->get<Animator>() : nullptr;
        if (animator) {
            animator->play(now > before ? "fx_ui_guildinvader_tierup" : "fx_ui_guildinvader_tierdown", 0, 0.001f);
        }
    }
    co_await seconds(0.4);
    ShowTier();
    co_await seconds(0.4);
    tierEffect.Show("");
}

void GUI_GuildInvaderDefenseWindow::OnClickTier() {
    // Without this, the routine of an earlier click would hide the tooltip before its new six
    // seconds are over.
    m_toolTip.stop();
    m_toolTip = run(ShowTierToolTip());
}
Routine GUI_GuildInvaderDefenseWindow::ShowTierToolTip() {
    Show(goTierTooltip, true);
    co_await seconds(6);
    Show(goTierTooltip, false);
}
bool GUI_GuildInvaderDefenseWindow::OnTouched(SceneObject* target, bool pressed) {
    // A press hides the tooltip before its time is up, and stops the routine that would have done
    // so. Releases are left out, as the release that ends a click on the tier must not hide what
    // the click opens.
    if (pressed) {
        m_toolTip.stop();
        Show(goTierTooltip, false);
    }
    return WindowDisplay::OnTouched(target, pressed);
}

// Rewards: of all rounds of the guild's tier, or of the last round once the day is over

InvaderReward GUI_GuildInvaderDefenseWindow::RewardOf(const GuildInvaderDefenseObj& defense, std::int64_t kind) const {
    // The kind must have a row in the table, as the result is used unchecked. ShowRewards passes
    // kinds of rows it has just read, and ShowResult tests for the row beforehand.
    const auto& round = *Table().GetRANK(kind);
    InvaderReward reward{.kind = kind,
                         .title = Util::TextFormat("GUILD_UI_NPCDEFENCE_EVENTSTEP_DESC", round.UIRank),
                         .rewards = {round.Rewards.begin(), round.Rewards.end()},
                         .isOwn = RoundNow() == &round,
                         .ground = ColorRoundBGNormal};
    const auto* const tier = Table().GetDEFENSETIER(defense.Tier);
    // With an upgrade from kind 8 and a downgrade up to kind 3, rounds from 8 on get the tier-up
    // ground, rounds up to 3 the tier-down ground, and 4 to 7 the normal one. An upgrade kind of 0
    // means that this tier has none. Without that test every round would count as an upgrade.
    if (tier && tier->UpgradeRequireRANK && kind >= tier->UpgradeRequireRANK) {
        reward.ground = ColorRoundBGTierUp;
    } else if (tier && kind <= tier->DowngradeRequireRANK()) {
        reward.ground = ColorRoundBGTierDown;
    }
    const auto result = defense.RoundResults.find(static_cast<std::uint32_t>(kind));
    // Results are marked only while the event is being fought. In other states, and for rounds
    // without an entry, the reward keeps its default result.
    if (StateNow() == State::Processing && result != defense.RoundResults.end()) {
        reward.result = result->second == 1   ? InvaderReward::Won
                        : result->second == 2 ? InvaderReward::Lost
                                              : InvaderReward::Open;
    }
    return reward;
}
void GUI_GuildInvaderDefenseWindow::ShowRewards() {
    const auto defense = Defense();
    const int tierChanges = defense ? defense->TierChangedCount : 0;
    // Compared before both fields are overwritten below, since afterwards there would be no
    // difference left to see.
    const bool isAnotherList = m_state != StateNow() || m_tierChanges != tierChanges;
    m_state = StateNow();
    m_tierChanges = tierChanges;
    const bool isOver = m_state == State::DailyAfter || m_state == State::Complete;
    Show(goGroupRewardList, !isOver);
    Show(goGroupRewardResult, isOver);
    // The day can only be over if there is a defense object, so it may be dereferenced here.
    if (isOver) return ShowResult(*defense);
    std::vector<const COMMON_GUILD_INVADER_EVENT_INFO::tagRANK*> rounds;
    // Without a defense object the list stays empty, so the loop below never reaches its
    // dereference.
    if (defense) rounds = Table().GetDefenseTierRankList(defense->Tier);
    std::erase_if(rounds, [](const auto* round) { return !round->UIShow; });
    // Rounds with the same shown number are ordered by kind, which keeps their places the same at
    // each redraw.
    std::ranges::sort(rounds, {}, [](const auto* round) { return std::pair(round->UIRank, round->KIND); });
    std::vector<InvaderReward> rows;
    for (const auto* const round : rounds) rows.push_back(RewardOf(*defense, round->KIND));
    sheetRewards->ShowItems<InvaderReward::Block>(std::move(rows), &InvaderReward::kind);
    // An update within the same state and tier, such as a round's result, does not move the list
    // under the player's finger.
    if (isAnotherList) GoToOwn(*sheetRewards);
}
void GUI_GuildInvaderDefenseWindow::ShowResult(const GuildInvaderDefenseObj& defense) {
    // Both conditions are needed: a day that ended as DailyAfter shows the panel without rewards,
    // and so does a completed one without a single win.
    const bool hasWon = m_state == State::Complete && defense.CalcRoundWinCount() > 0;
    Show(goRewardResultItemsParent, hasWon);
    Show(goRewardResultNoItemsParent, !hasWon);
    lblRewardResultDesc->text =
        Util::Text(hasWon ? "GUILD_UI_NPCDEFENCE_REWARDINFO_DESC_1" : "GUILD_UI_NPCDEFENCE_REWARDINFO_DESC_2");
    std::vector<InvaderReward> rows;
    if (hasWon && Table().GetRANK(defense.RewardRoundKIND)) {
        rows.push_back(RewardOf(defense, defense.RewardRoundKIND));
        rows.front().isOwn = false;  // no highlight for the only row
    }
    sheetRoundResults->ShowItems<InvaderReward::Block>(std::move(rows), &InvaderReward::kind);
}
void GUI_GuildInvaderDefenseWindow::ShowRanking() {
    sheetRanking->ShowItems<GuildRankingBlock>(
        RankMembers(&GuildMemberObj::InvaderDefDaily, &GuildMemberObj::InvaderDefBeginTime, 0),
        &GuildRankingRow::userID);
}

// Going to other windows

void GUI_GuildInvaderDefenseWindow::OnClickLog() {
    LeaveFor("GUI_GuildLogWindow", {}, GUI_GuildLogWindow::PARAM{.LogType = EnumGuildLogType::INVADER_DEFENSE});
}
void GUI_GuildInvaderDefenseWindow::OnClickRewards() {
    Open<GUI_EventRewardPopup>();
}

static const Named<GUI_GuildInvaderDefenseWindow> s_named;

}  // namespace game
