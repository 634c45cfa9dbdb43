/*
 * Shows one ranking on up to three tabs: its holders, the rewards for points, and the winners of
 * past arena seasons. Begin resets the state for a new parameter and selects a tab; OnTab then
 * asks the server for missing data and draws what is there. Answers set m_hasRankers or
 * m_hasWinners and draw again, so the drawing code must cope with data that has not come yet. A
 * timer keeps the season's remaining time current and also finds the weekly reward. Clicks on
 * players and guilds lead to their own windows, for guilds of this server after a further request.
 */
#include "ui/battles/GUI_RankDetailWindow.h"

#include <algorithm>

#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/events/MissionEventManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/player/UserBaseData.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_RANK.h"
#include "net/proto/INFO_GUILD.h"
#include "requests/Battles.h"
#include "requests/Guild.h"
#include "ui/battles/GUI_RankOneRewardPopup.h"
#include "ui/battles/GUI_RankingRewardPopup.h"
#include "ui/battles/RankTexts.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/guild/OfferGuild.h"
#include "ui/items/ListedContent.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/DetailWindows.h"

namespace game {
using enum EnumRankingPointType;
using Me = GUI_RankDetailWindow;

static constexpr int kServerGroup = 6;  // the ServerType of rankings for a whole group of servers

// The shown ranking

const Me::Row* Me::Ranking() const {
    // Gives null for a kind that is not in the table. IsOf, Counts and MainTitle check for that
    // and answer with false or an empty text.
    return COMMON_RANKING_INFO::Instance().GetTABLE(m_param.ranking);
}
bool Me::IsOf(EnumRankingTargetKind target) const {
    return Ranking() && Ranking()->TargetKind == static_cast<int>(target);
}
bool Me::Counts(EnumRankingPointType points) const {
    return Ranking() && Ranking()->PointType == static_cast<int>(points);
}
std::string Me::MainTitle() const {
    return Ranking() ? Util::Text(Ranking()->Text) : "";
}

void Me::OnBuilt() {
    TakeParam(m_param, &Me::Begin);
    tabs.Bind(this, &Me::OnTab);
    Draws(&Me::ShowAll, {ID::UPDATE_DATA_BASE_INFO_RANKING, ID::DATA_BASE_INFO_GUILD});
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::Ask);  // after a login the answer may be lost
    // The countdown needs its own timer because ShowAll does not draw it.
    Every(1s, &Me::ShowSeasonTime);
    ReceivePacket(&Me::OnRankers);
    ReceivePacket(&Me::OnGuild);
    ReceiveGameEvent(ID::UI_UPDATE_GLOBAL_PVP_BATTLE_HALLOFFAME, &Me::OnWinners);
    for (std::size_t place = 0; place < kTop; ++place) {
        // Binds the place as the argument, so that one handler serves all top places.
        BindControlEvent(m_TopRanker[place].btn_Ranker, &Me::OnTopRanker, static_cast<int>(place));
    }
    BindSheetEvent(m_sheetRankerList, eSheetEvent::ItemClicked, &Me::OnHolder);
    BindSheetEvent(m_sheetGlobalPvpRankerList, eSheetEvent::ItemClicked, &Me::OnWinner);
    BindControlEvent(m_btnShowRankingReward, &Me::OnClickReward);
    BindControlEvent(m_btnShowAchievementReward, &Me::OnClickReward);
    BindControlEvent(m_btnOpenGuildJoinPopup, &Me::OnClickJoinGuild);
}
void Me::Begin() {
    // Data kept from an earlier ranking must not pass for an answer to the new one, so the flags
    // are cleared before a tab is selected.
    m_hasRankers = m_hasWinners = false;
    m_weeklyReward = 0;
    m_askedGuild = 0;
    // Only the arena's ranking has past winners, and only the others have rewards for points.
    const bool isArena = Counts(Season_Ranking_GlobalPvpBattle);
    const Tab other = isArena ? GLOBAL_PVP_HALL_OF_FAME : RANKING;
    // Replaces a tab that this ranking does not have. For the arena, REWARD becomes
    // GLOBAL_PVP_HALL_OF_FAME; for other rankings, GLOBAL_PVP_HALL_OF_FAME becomes RANKING. Any
    // other requested tab is kept.
    tabs.Select(m_param.tab == (isArena ? REWARD : GLOBAL_PVP_HALL_OF_FAME) ? other : m_param.tab);
}
void Me::OnRefreshed(const Param& param, bool opening) {
    // While the window is open, the title bar is refreshed only if a new parameter came along.
    if (!opening && !param) return;
    Open<GUI_WindowTitleMenuBar>(
        {.targetDisplay = *this, .justRefresh = !opening, .style = eWindowTitleMenuBarStyle::None});
}

void Me::OnTab(int) {
    // Draws without waiting for the answer; the handlers for the answers draw again.
    Ask();
    ShowAll();
    GoToOwn();
}
// Asks only for what the selected tab lacks, so repeated calls are harmless once the data has
// come. The REWARD tab takes the second branch and requests the holders too, which has them ready
// for a change of tab.
void Me::Ask() {
    if (m_param.ranking == 0) return;
    if (tabs.Selected() == GLOBAL_PVP_HALL_OF_FAME) {
        if (!m_hasWinners)
            AskOnce<proto::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK>(SendHandle::SendGS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ);
    } else if (!m_hasRankers) {
        // The list is only kept for a known ranking, so an unknown one is requested first.
        if (!std::ranges::count(Global::RankingManager().GetRankingKinds(), Kind()))
            SendHandle::SendGS_RANK_SIMPLE_REQ({Kind()});
        // Passes the ranking's kind as the key, so that a request for one ranking is told apart
        // from a request for another.
        AskOnceFor<proto::GS_RANK_LIST_ACK>(static_cast<std::uint64_t>(m_param.ranking),
                                            SendHandle::SendGS_RANK_LIST_REQ, Kind());
    }
}
void Me::OnRankers(const proto::GS_RANK_LIST_ACK& answer) {
    // Ignores answers that belong to another ranking, such as one requested before the parameter
    // changed.
    if (answer.RankKIND() != Kind()) return;
    // Must be set before ShowAll, since ShowRankers leaves the list empty without it.
    m_hasRankers = true;
    ShowAll();
    GoToOwn();
}
void Me::OnWinners() {
    m_hasWinners = true;
    ShowAll();
}

void Me::ShowAll() {
    const bool isArena = Counts(Season_Ranking_GlobalPvpBattle);
    const int tab = tabs.Selected();
    // Each list has its own flag; the top places stay hidden until the one for the selected tab is
    // set.
    const bool hasCome = tab == GLOBAL_PVP_HALL_OF_FAME ? m_hasWinners : m_hasRankers;
    Show(m_objTabButtons, m_param.showTabButtons);
    Show(tabs.Tab(REWARD), !isArena);
    Show(tabs.Tab(GLOBAL_PVP_HALL_OF_FAME), isArena);
    // The weekly reward counts here as well, or a redraw would hide the button that WeekLeft has
    // shown.
    Show(m_btnShowRankingReward, m_param.showRewardButton || m_weeklyReward > 0);
    Show(m_objLeftInfo, tab != REWARD);
    Show(m_objTopLeft, tab != REWARD && hasCome);
    // Clears the notice of the tab shown before; ShowRankers or ShowWinners sets it again if its
    // list came back empty.
    ShowNotice(false);
    // The rewards page has no part for the player's own place, so ShowOwn is skipped.
    if (tab == REWARD) return ShowRewards();
    tab == RANKING ? ShowRankers() : ShowWinners();
    ShowOwn();
}
void Me::ShowNotice(bool isEmpty) {
    ShowText(m_lblNoRankerNotice,
             !isEmpty ? ""
                      : Util::Text(IsOf(EnumRankingTargetKind::Guild) ? "COMMON__GUILD_RANKING_ER_NO_DATA"
                                                                      : "COMMON_RANKING_ER_NO_DATA"));
}

// The leaders

static bool IsOwn(const RankingObj& ranker) {
    const bool isGuild = ranker.RankingTarget == EnumRankingTargetKind::Guild;
    // The ID must be compared with that of the same kind: guild with guild, user with user.
    return ranker.MyObjID == static_cast<std::uint64_t>(isGuild ? User::GuildDBID() : User::UserID());
}
void Me::ShowRankers() {
    const auto& known = Global::RankingManager().GetRanking(Kind());
    // Stays empty until the answer has come, which hides the top places and clears the list below.
    std::vector<Holder> holders;
    if (m_hasRankers) {
        for (RankingObj& ranker : Global::RankingManager().GetRankers(Kind())) {
            // Must be read before the next line moves the ranker's contents away.
            const bool isOwn = IsOwn(ranker);
            holders.push_back({std::move(ranker), m_param.ranking, isOwn, known.Risen()});
        }
        // An empty list proves that nobody is ranked only if the ranking itself is known;
        // otherwise no notice appears.
        ShowNotice(holders.empty() && std::ranges::count(Global::RankingManager().GetRankingKinds(), Kind()));
    }
    for (std::size_t place = 0; place < kTop; ++place) {
        Show(&m_TopRanker.objectAt(place), place < holders.size());
        if (place >= holders.size()) continue;
        const HolderView& view = *m_TopRanker[place].holder;
        const Holder& holder = holders[place];
        view.Show(holder);
        // Comes after view.Show, which writes the bare number into the same label.
        Util::TextFormatTo(view.lbl_Rank, "COMMON_RANKING_LIST_TYPE_3", holder.ranker.Rank);
        // Red marks the player's own place when it has fallen, that is, when risen is negative.
        Util::LabelColorTo(view.lbl_Rank, holder.isOwn && holder.risen < 0 ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_1);
    }
    // The top places are drawn already, so they leave the list. The minimum keeps the range valid
    // when there are fewer holders than top places.
    holders.erase(holders.begin(), holders.begin() + static_cast<std::ptrdiff_t>(std::min(holders.size(), kTop)));
    m_sheetRankerList->SetItems<HolderBlock>(std::move(holders));
}
void Me::GoToOwn() {
    const int own = m_sheetRankerList->FindItemIndexByData<Holder>([](const Holder& holder) { return holder.isOwn; });
    // A negative index, for a player who is not in the list, becomes 0. This also covers a player
    // in the top places, which were taken out of the list.
    m_sheetRankerList->SetViewPositionToItemAt(std::max(own, 0));
    m_sheetGlobalPvpRankerList->SetViewPositionToItemAt(0);
}

// Shows at most one of the two sprites: the arrow for a change, the other for 0. With isShown
// false, both are hidden.
static void ShowTrend(Sprite* trend, Sprite* noChange, std::int32_t risen, bool isShown = true) {
    Show(trend, isShown && risen != 0);
    Show(noChange, isShown && risen == 0);
    Util::SpriteTo(trend, risen > 0 ? "SPR_RANKING_UP" : "SPR_RANKING_DOWN");
}
static void ShowMark(Sprite* symbol, Sprite* background, std::int64_t mark) {
    Util::SpriteTo(symbol, Util::GetGuildMarkSymbolSpriteKey(mark, Util::SpriteSize::Big));
    Util::SpriteTo(background, Util::GetGuildMarkBackGroundSpriteKey(mark, Util::SpriteSize::Big));
}
void Me::HolderView::Show(const Holder& holder) const {
    const RankingObj& ranker = holder.ranker;
    const bool isGuild = ranker.RankingTarget == EnumRankingTargetKind::Guild;
    go_User->setActive(!isGuild);
    go_Guild->setActive(isGuild);
    if (isGuild) {
        ShowMark(spr_GuildImg, spr_GuildImgBack, static_cast<std::int64_t>(ranker.GuildImageID));
    } else {
        Util::SetPortraitRound(spr_UserImg, customPortrait, ranker.ImageID);
    }
    // Guilds have no commander rank, so 0 is passed for them.
    Util::SetCommanderRankUI(wrapper_Rank, isGuild ? 0 : ranker.CommanderRank);
    lbl_Name->text = (ranker.GuildNick.empty() ? "" : Util::MakeTextGuildNickTagOnly(ranker.GuildNick) + " ") +
                     Util::MakeTextNameTagOnly(ranker.FullName);
    Util::LabelColorTo(lbl_Name, holder.isOwn ? FONT_COLOR::ORANGE_1 : FONT_COLOR::WHITE_1);
    lbl_Power->text = Util::RankPointText(holder.ranking, ranker.Point);
    lbl_Rank->text = std::to_string(ranker.Rank);
    // A server ID of 0 or less leaves the label empty.
    ShowText(lbl_ServerID, ranker.ServerID > 0 ? "#" + std::to_string(ranker.ServerID) : "");
    // Needs the namespace because the member function Show hides the free one here.
    game::Show(spr_Select, holder.isOwn);
    // The change in rank is known only for the player's own entry, so the other rows show neither
    // sprite.
    ShowTrend(spr_RankTrend, spr_RankNoChange, holder.risen, holder.isOwn);
}
void Me::HolderBlock::OnUpdatedBlock(const Holder& row) {
    holder->Show(row);
    // Prints the change with its sign if negative, and 0 as "0", while ShowOwn leaves the text
    // empty for 0.
    ShowText(m_lblRankTrend, row.isOwn ? std::to_string(row.risen) : "");
    Show(m_sprPower, row.ranking != RankingManager::KIND_FORGOTTENLAB);
}

// The winners of the arena's past seasons

void Me::ShowWinners() {
    std::vector<PvpRecord> winners;
    if (m_hasWinners) winners = GlobalPvpBattleManager::Instance().hallOfFame;
    ShowNotice(m_hasWinners && winners.empty());
    // Puts the latest season first; winners of the same season keep the order in which they came.
    std::ranges::stable_sort(winners, std::greater(), &PvpRecord::season);
    // The top places belong to the holders' list and would otherwise stay visible beside the
    // winners.
    for (std::size_t place = 0; place < kTop; ++place) Show(&m_TopRanker.objectAt(place), false);
    m_sheetGlobalPvpRankerList->SetItems<WinnerBlock>(std::move(winners));
}
void Me::WinnerBlock::OnUpdatedBlock(const PvpRecord& winner) {
    const PvpUser& user = winner.user;
    player->Show({.portrait = user.imageID, .rank = user.rank, .guildNick = user.guildNick, .name = user.name});
    Util::TextFormatTo(lbl_season, "COMMON_UI_COMBAT_SEASON", winner.season);
    lbl_level->text = std::to_string(user.castleLV);
    lbl_serverID->text = std::to_string(user.serverID);
    lbl_winningPoint->text = Util::MakeAmountString(user.winningPoint, {.fullset = true});
    // An empty guild nick stands for a player without a guild, whose mark is hidden.
    Show(obj_guildImage, !user.guildNick.empty());
    ShowMark(spr_guildImage, spr_guildImageBack, user.guildMark);
}

// The player's own place

void Me::ShowOwn() {
    const auto& own = Global::RankingManager().GetRanking(Kind());
    const bool isOfGuilds = IsOf(EnumRankingTargetKind::Guild), hasGuild = !User::Instance().GuildID.IsEmpty();
    const std::int32_t risen = own.Risen();
    // In a guild ranking, a player without a guild sees this object in place of points and rank.
    Show(m_objNoGuild, isOfGuilds && !hasGuild);
    Show(m_objPower, !isOfGuilds || hasGuild);
    Show(m_objMyRank, !isOfGuilds || hasGuild);
    constexpr std::int32_t kArenaLimit = 3000;
    // The arena passes its own limit of 3000 to RankText; other rankings use the common one.
    m_lblMyRank->text =
        Util::RankText(own.myRankCur, Counts(Season_Ranking_GlobalPvpBattle) ? kArenaLimit : Util::kRankingLimit);
    ShowTrend(m_sprRankTrend, m_sprRankNoChange, risen);
    ShowText(m_lblMyRankTrend, risen == 0 ? "" : std::to_string(risen));
    m_lblMyPower->text = Util::RankPointText(m_param.ranking, own.myRankingPoint);
    m_lblMyPowerTitle->text = MainTitle();
    rankSlot->SLOT().Make(User::UserBaseData().Rank, true);
    Show(m_objGuildIcon, isOfGuilds && hasGuild);
    Show(m_objPortrait, IsOf(EnumRankingTargetKind::User));
    if (isOfGuilds) {
        ShowMark(m_sprGuildSymbol, m_sprGuildFlag, MyGuild::BaseInfo().GuildMark);
    } else {
        Util::SetPortraitRound(m_sprPortrait, m_CustomPortrait, User::UserBaseData().GetUsingPortraitID());
    }
}

// Time until the season ends

// Returns the time left in the week's event, and remembers what the first place gets.
std::string Me::WeekLeft() {
    constexpr EnumRankingPointType kWeek{49};
    const auto& events = COMMON_MISSION_EVENT_INFO::Instance();
    std::string left;
    for (const auto& week :
         User::MissionScheduleContainer().OfGroup(EnumEventCategory::Event_Season_Ranking_WeekBattlePoint)) {
        // Skips gaps and weeks that are over, so that the first one still running sets the time.
        if (!week || week->Expired()) continue;
        const TimeSpan span = RealTimer::GetTimeSpanFrom(week->EndTime * 1000);
        // An end that has just passed stops the search before a negative time can be shown.
        if (span < TimeSpan()) break;
        left = Util::TimeSpanToDigitalString(span);
        // The reward is found in steps: the week's event names a mission, the mission a reward
        // group, and the reward a ranking kind. The table can lack an entry at each step, hence
        // the null checks. The time in left is kept even if the chain breaks.
        const auto* const run = events.GetMEMBERS(week->GetKIND(), 1);
        if (!run) continue;
        const auto* const mission = events.GetMISSION(run->MissionKIND, 1);
        const auto* const reward = mission ? events.GetREWARD(mission->RewardGroupID, 1) : nullptr;
        const auto* const ranking =
            reward ? COMMON_RANKING_INFO::Instance().GetTABLE(reward->RankingRewardKIND) : nullptr;
        if (!ranking || ranking->PointType != static_cast<int>(kWeek)) break;
        // Stays set until Begin clears it; OnClickReward opens the popup with this kind.
        m_weeklyReward = ranking->KIND;
        // Shown at once, because this runs on the timer and ShowAll may not run again soon.
        Show(m_btnShowRankingReward, true);
    }
    return left;
}
void Me::ShowSeasonTime() {
    const bool isOfPlayers =
        IsOf(EnumRankingTargetKind::User) && Ranking()->ServerType != kServerGroup;  // players of this server
    const bool isOfLab = Counts(ForgottenLab) && Kind() == RankingManager::KIND_FORGOTTENLAB;
    const bool hasSeason = Counts(BattlePoint) || Counts(Season_Ranking_GlobalPvpBattle) || isOfLab;
    // Rankings of guilds and of server groups show no season time, even if their point type has a
    // season.
    Show(m_objSeasonTime, isOfPlayers && hasSeason);
    std::string left;
    if (isOfPlayers && Counts(BattlePoint)) {
        left = WeekLeft();
    } else if (isOfPlayers && hasSeason) {
        const std::int64_t end =
            isOfLab ? User::ForgottenLabContainer().SEASON_ENDTIME : GlobalPvpBattleManager::Instance().CompleteTime;
        const TimeSpan span = RealTimer::GetTimeSpanFrom(end * 1000);
        // For the lab the remaining time is written whatever its value; for the arena, a time of 0
        // or less leaves the label empty.
        if (isOfLab || span > TimeSpan()) left = Util::TimeSpanToDigitalString(span);
    }
    m_lblSeasonTime->text = left;
}

// Rewards for points

static bool IsCounted(const ObjID& reward) {  // points for a pass count only while there is one
    // The cast has a meaning only for resources, so the category is checked before the value is
    // used.
    const auto kind = static_cast<EnumResourcePoint>(reward.KIND());
    const bool isOfPass = reward.Category() == EnumCategory::Resource &&
                          (kind == EnumResourcePoint::PassPoint || kind == EnumResourcePoint::PassPoint2);
    return !isOfPass || !MissionEventManager::isProcessingBattlePassEvent(kind).IsEmpty();
}
void Me::ShowRewards() {
    const auto& schedules = User::MissionScheduleContainer();
    const auto group = static_cast<EnumEventCategory>(m_param.rewardGroup);
    std::vector<std::int64_t> points;  // of all steps, even those for other levels
    for (const auto& step : schedules.Get_PointRewardInfo(group)) {
        // Keeps each number of points once, in order of first appearance: steps with 100, 100 and
        // 200 points give 100 and 200.
        if (!std::ranges::count(points, step.Point)) points.push_back(step.Point);
    }
    // These are the steps that are shown, matched to the points by position: the second step takes
    // the second distinct number.
    const auto steps = schedules.Meet_RequirementPointRewardList(group);
    for (std::size_t i = 0; i < rewardSteps.size(); ++i) {
        Show(&rewardSteps.objectAt(i), i < steps.size());
        if (i >= steps.size()) continue;
        Util::TextFormatTo(rewardSteps[i].m_lblTitleStep, "MISSION_EVENT_MISSION_GRADE", i + 1);
        // Falls back to 0 if there are fewer distinct numbers than steps.
        Util::TextFormatTo(rewardSteps[i].m_lblTitleStepPoint, "MISSION_EVENT_MISSION_LV_REWARD_INFO",
                           Util::MakeAmountString(i < points.size() ? points[i] : 0, {.fullset = true}));
        std::vector<ObjID> rewards(steps[i]->Rewards.begin(), steps[i]->Rewards.end());
        // Filters a copy, so the step's own list of rewards stays whole.
        std::erase_if(rewards, [](const ObjID& reward) { return !IsCounted(reward); });
        rewardSteps[i].m_sheetReward->SetItems<RewardBlock>(std::move(rewards));
        rewardSteps[i].m_sheetReward->SetViewPositionToItemAt(0);
    }
}
void Me::RewardBlock::OnUpdatedBlock(const ObjID& reward) {
    (*itemSlot)->Make(reward);
    (*itemSlot)->SetCount(false);
    lbl_quantity->text = NameOfContent(reward);
    lbl_point->text = Util::MakeAmountString(reward.Value1(), {.fullset = true});
}

void Me::OnClickReward() {
    if (!Ranking()) return;
    // A players' ranking by BattlePoint takes the other branch: it opens the weekly reward, and
    // does nothing while WeekLeft has not found one.
    if (!IsOf(EnumRankingTargetKind::User) || !Counts(BattlePoint)) {
        Open<GUI_RankingRewardPopup>({m_param.ranking, static_cast<EnumEventCategory>(m_param.rewardGroup)});
    } else if (m_weeklyReward > 0) {
        Open<GUI_RankOneRewardPopup>({m_weeklyReward});
    }
}

// Opening players and guilds

void Me::OnTopRanker(int place) {
    const auto rankers = Global::RankingManager().GetRankers(Kind());
    // The place was bound when the window was built, so it is checked against the present length
    // of the list.
    if (place < std::ssize(rankers)) OnRanker(rankers[static_cast<std::size_t>(place)]);
}
void Me::OnHolder(Holder& row) {
    // Passes a copy, so the handler does not depend on the row staying in the list.
    OnRanker(RankingObj(row.ranker));
}
void Me::OnWinner(PvpRecord& winner) {
    // Records without a user ID open nothing.
    if (winner.user.userID > 0) Util::OpenCommanderDetailInfo_ForRank(winner.user.userID, m_param.ranking);
}
// Players open directly, and the own guild opens its own window. A guild of another server only
// gets a message; a server ID of 0 is treated as this server. For the rest, the guild's data is
// requested and OnGuild continues when it arrives.
void Me::OnRanker(const RankingObj& ranker) {
    if (ranker.RankingTarget != EnumRankingTargetKind::Guild) {
        Util::OpenCommanderDetailInfo_ForRank(static_cast<std::int64_t>(ranker.MyObjID), m_param.ranking);
    } else if (IsOwn(ranker)) {
        LeaveFor("GUI_GuildWindow", WayBack());
    } else if (ranker.ServerID != 0 && ranker.ServerID != LocalData::ServerID) {
        ToastMessage::Show(Util::Text("E_GUILD_OTHER_SERVER"));
    } else if (SendHandle::SendGS_GUILD_BASE_INFO_REQ(ranker.FullObjID())) {
        // Remembered only if the request was sent, so that OnGuild can tell this answer from those
        // meant for other windows.
        m_askedGuild = ranker.MyObjID;
    }
}
void Me::OnGuild(const proto::GS_GUILD_BASE_INFO_ACK& answer) {  // other windows request guilds, too
    const ObjID guild(answer.GuildInfo() ? answer.GuildInfo()->GuildID() : nullptr);
    // The check against 0 keeps an answer without a guild from matching when nothing was asked.
    if (m_askedGuild != 0 && guild.DatabaseID() == m_askedGuild) GoToGuild(answer, *this, WayBack());
}
// Describes this window for a later return: the same ranking with the tab selected now, not the
// one it was opened with. The request for the reward button is dropped.
Me::PARAM Me::WayBack() const {
    PARAM back = m_param;
    back.tab = static_cast<Tab>(tabs.Selected());
    back.showRewardButton = false;
    return back;
}
void Me::OnClickJoinGuild() {
    if (!User::Instance().GuildID.IsEmpty()) return;
    // The callback may run after this window is gone, so it holds a Ref and checks it before
    // closing.
    OfferGuild("GUI_GuildAllianceWindow", [window = Ref(this)] {
        if (window) window->Close();
    });
}

static const Named<GUI_RankDetailWindow> s_named;

}  // namespace game
