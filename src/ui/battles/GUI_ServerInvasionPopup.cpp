/*
 * Draws a main page and two ranking pages about the invasion, and leads to the invaders' window,
 * the sieges, the rewards and the move between servers. The main page is read afresh from
 * ServerInvasionManager and the user's data when a listed event arrives, and a timer keeps its
 * countdown going. The outer tabs choose the page, and the inner ones choose between list and
 * rewards. Choosing the list empties both ranking sheets and sends a request, which OnRanking
 * answers by filling the sheet that fits the page. Score and history answers serve here just to
 * report an error.
 */
#include "ui/battles/GUI_ServerInvasionPopup.h"

#include <algorithm>
#include <cmath>

#include "core/text/ByteText.h"
#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_SERVER_MATCH_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/player/ResourcePointContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_SERVER.h"
#include "requests/Battles.h"
#include "ui/battles/GUI_ServerCityPopup.h"
#include "ui/battles/GUI_ServerInvasionRewardPopup.h"
#include "ui/battles/GUI_ServerInvasionWindow.h"
#include "ui/battles/RewardSheet.h"
#include "ui/field/GUI_CitySeizeSituationPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

static const ServerInvasionManager& Invasion() {
    return ServerInvasionManager::Instance();
}
static bool IsAway() {
    return RuntimeData::IsInAwayServer();
}
// Tells the player's role and not their place: an invader who hasn't moved yet is still at home,
// so this and IsAway can differ.
static bool IsInvader() {
    return Invasion().InvasionUserContainer->Contains(static_cast<std::uint64_t>(User::UserID()));
}
// A missing season reads as None, so the result can be compared without a null check.
static EnumServerInvasionStatus SeasonStatus() {
    return Invasion().SeasonInfo ? Invasion().SeasonInfo->eStatus : EnumServerInvasionStatus::None;
}

void GUI_ServerInvasionPopup::OnBuilt() {
    using Me = GUI_ServerInvasionPopup;
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::AskAgain);
    // ShowMain gives up at once while a ranking page is selected, so these events cost nothing
    // there; OnPage calls it again when the main page comes back.
    Draws(&Me::ShowMain, {ID::UI_SERVER_INVASION_SCORE_INFO, ID::DATA_BASE_INFO_SERVER_INVASION_USER,
                          ID::DATA_BASE_INFO_SERVER_INVASION_STATE, ID::DATA_BASE_INFO_SERVER_INVASION_SCHEDULE,
                          ID::DATA_BASE_INFO_SERVER_INVASION_SEASON});
    pages.Bind(this, &Me::OnPage);
    rankPages.Bind(this, &Me::OnRankPage);
    // Since disabled buttons still deliver clicks, SetUsable is no guard: the click handlers have
    // to test the state themselves.
    for (const auto* const button : {&m_btnReady, &m_btnInvasion, &m_btnSiegeWar}) {
        (*button)->allowOnClickEventWhenDisabled = true;  // a tap then tells why
    }
    BindControlEvent(m_btnReady, &Me::OnClickReady);
    BindControlEvent(m_btnInvasion, &Me::OnClickInvasion);
    BindControlEvent(m_btnSiegeWar, &Me::OnClickSiegeWar);
    BindControlEvent(m_btnReward, &Me::OnClickReward);
    BindHelp(m_btnHelp, CLIENT_HELP_POPUP_INFO::KIND_INVASION);
    ReceivePacket(&Me::OnRanking);
    ReceivePacket(&Me::OnScore);
    ReceivePacket(&Me::OnHistory);
    Every(1s, &Me::PassTime);
    // The absolute value keeps the length positive even if the gauge has a negative width.
    points.length = static_cast<float>(std::abs(m_sprGauge->width));
    // The two scales add up to 2, so the effects together keep a fixed length: part 0.5 gives 1
    // and 1, part 0.75 gives 1.5 and 0.5, and part 0 leaves nothing on the left.
    points.onMoved = [this](float part) {
        m_goLeftGaugeEffect->localScale = {2 * part, 1, 1};
        m_goRightGaugeEffect->localScale = {2 - 2 * part, 1, 1};
    };
}
void GUI_ServerInvasionPopup::OnOpened(const Param&) {
    // Comes before the page is selected, because showing the main page leads to points.Show.
    points.Begin();
    // Reset before the request goes out, so that its answers may show their error once in this
    // opening.
    m_wasToldOfScore = m_wasToldOfHistory = false;
    SendHandle::SendInvasionInfo();
    // A page still selected from before is selected again and loads anew; a value below MAIN, such
    // as -1 for none, becomes MAIN.
    pages.Select(std::max(pages.Selected(), static_cast<int>(MAIN)));
}
void GUI_ServerInvasionPopup::AskAgain() {
    SendHandle::SendInvasionInfo();
    // Two empty sheets mean that a ranking may still be due. A list that has already arrived isn't
    // asked for again, and the reward tab needs no answer.
    const bool isListed = !m_sheetUserRank->Empty() || !m_sheetServerRank->Empty();
    if (pages.Selected() != MAIN && rankPages.Selected() == RankList && !isListed) AskForRanking();
}
void GUI_ServerInvasionPopup::OnClosed(bool) {
    Util::CloseToolTip();
}

void GUI_ServerInvasionPopup::OnPage(int page) {
    for (int tab = 0; tab < rankPages.Count(); ++tab) Show(rankPages.Tab(tab), page != MAIN);
    // OnRankPage reads pages.Selected() to tell users from servers, so the outer tab has to be set
    // before the inner one is chosen.
    if (page != MAIN) return rankPages.Select(RankList);
    // OnRankPage, which otherwise decides what is visible, doesn't run for the main page, so its
    // three sheets are hidden here.
    for (const auto* const sheet : {&m_sheetUserRank, &m_sheetServerRank, &m_sheetReward}) Show(*sheet, false);
    ShowMain();
}

// State of the invasion

static std::string TextOfRound() {
    const auto& season = Invasion().SeasonInfo;
    const std::string_view step = Invasion().Step().textKey;
    const int round = season ? season->nRound : 0;
    if (step == "COMMON_SERVER_INVASION_INVADING") return Util::TextFormat("COMMON_SERVER_INVASION_ROUND", round);
    if (step == "COMMON_SERVER_INVASION_END") return Util::Text("COMMON_SERVER_INVASION_SEASONEND");
    if (step == "COMMON_SERVER_INVASION_RESTING") {
        // While resting, nRound is already one further than the round that ended: 3 gives the text
        // for round 2.
        return Util::TextFormat("COMMON_SERVER_INVASION_ROUNDEND", round - 1);
    }
    // Here nRound is taken as it stands, unlike while resting: 2 gives the text for round 2. If
    // nobody can register, or the step is another one, the text stays empty.
    const bool hasEndedOne = step == "COMMON_SERVER_INVASION_WAITING" && Invasion().CanRegistInvasionUser();
    return hasEndedOne ? Util::TextFormat("COMMON_SERVER_INVASION_ROUNDEND", round) : "";
}
void GUI_ServerInvasionPopup::ShowMain() {
    if (pages.Selected() != MAIN) return;
    const InvasionStep step = Invasion().Step();
    // Tested before the text key, because an empty key alone would read as the end of the season
    // even when there is no match status.
    const bool isNone = Invasion().eMatchStatus == EnumServerMatchStatus::None;
    m_lblState->text = isNone                 ? ""
                       : step.textKey.empty() ? Util::Text("COMMON_SERVER_INVASION_SEASONEND")
                                              : Util::Text(step.textKey);
    m_lblMainRound->text = TextOfRound();
    const std::int64_t score = User::ResourcePointContainer().GetAmount(EnumResourcePoint::Ranking_ServerInvasionScore);
    m_lblUserScore->text = Util::TextFormat("COMMON_SERVER_INVASION_MYSCORE", *Format("{0:n0}", score));
    ShowServers();
    ShowUsers();
    ShowButtons();
    // Called here too, so that a new step shows its time at once and not up to a second later.
    PassTime();
}
void GUI_ServerInvasionPopup::PassTime() {
    // The end is in seconds, the timer wants milliseconds. Once the end has passed the span is
    // negative, and the label stays at zero until a later step is known.
    const TimeSpan left = RealTimer::GetTimeSpanFrom(Invasion().Step().end * 1000);
    m_lblMainTime->text = Util::TimeSpanToDigitalString(std::max(left, TimeSpan()));
    // Relies on the order of the enum: from End onwards the time is hidden.
    Show(m_lblMainTime, Invasion().eMatchStatus < EnumServerMatchStatus::End);
}
void GUI_ServerInvasionPopup::ShowServers() {
    using enum Util::SpriteSize;
    const InvasionSide own = Invasion().Own(), other = Invasion().Other();
    m_lblMyServer->text = "#" + std::to_string(own.server);
    m_lblOtherServer->text = "#" + std::to_string(other.server);
    m_lblMyScore->text = *Format("{0:n0}", own.score);
    m_lblOtherScore->text = *Format("{0:n0}", other.score);
    const bool hasMatch = Invasion().GetCurrentMatchInfo() != nullptr;
    // Set before the early return, so that the front also goes off when the match is gone. The bar
    // and guild marks then keep what they showed last.
    points.front->setActive(hasMatch && Invasion().eMatchStatus == EnumServerMatchStatus::Processing);
    if (!hasMatch) return;
    points.Show(own.score, other.score);
    Util::SpriteTo(m_sprMyGuildImg, Util::GetGuildMarkSymbolSpriteKey(own.mark, Big));
    Util::SpriteTo(m_sprMyGuildImgBack, Util::GetGuildMarkBackGroundSpriteKey(own.mark, Big));
    Util::SpriteTo(m_sprOtherGuildImg, Util::GetGuildMarkSymbolSpriteKey(other.mark, Big));
    Util::SpriteTo(m_sprOtherGuildImgBack, Util::GetGuildMarkBackGroundSpriteKey(other.mark, Big));
}
static std::string CountsOf(const InvasionSide& side) {
    return std::to_string(side.invaders) + "/" + std::to_string(side.users);
}
void GUI_ServerInvasionPopup::ShowUsers() {
    // The counts appear while users can register or the match is being processed; the position
    // label below also appears during Wait, when there are no counts yet.
    const bool isFixed =
        Invasion().CanRegistInvasionUser() || Invasion().eMatchStatus == EnumServerMatchStatus::Processing;
    m_goMyServerUserInfo->setActive(isFixed);
    m_goOtherServerUserInfo->setActive(isFixed);
    m_lblMyServerUserInfo->text = CountsOf(Invasion().Own());
    m_lblOtherServerUserInfo->text = CountsOf(Invasion().Other());
    Show(m_lblUserPosition, isFixed || Invasion().eMatchStatus == EnumServerMatchStatus::Wait);
    // The list of invaders decides first. A player who is on the other server while isFixed holds
    // counts as an invader even without an entry there.
    const bool invades = IsInvader() || (isFixed && IsAway());
    m_lblUserPosition->text =
        Util::Text("COMMON_SERVER_INVASION_POPUP_MYPOSITION") + " : " +
        Util::Text(invades ? "COMMON_SERVER_INVASION_INVADERS" : "COMMON_SERVER_INVASION_DEFENDERS");
}
void GUI_ServerInvasionPopup::ShowButtons() {
    const bool isOn = Invasion().eMatchStatus == EnumServerMatchStatus::Processing && Invasion().InProgressInvasion();
    SetUsable(m_btnReady, !IsAway());
    // Away from home the button is the way back and needs no running match. At home it takes both
    // a running invasion and a place among the invaders.
    SetUsable(m_btnInvasion, IsAway() || (isOn && IsInvader()));
    m_lblInvasionBtn->text =
        Util::Text(IsAway() ? "COMMON_SERVER_INVASION_BUTTON_RETURN" : "COMMON_SERVER_INVASION_BUTTON_INVASION");
    const auto& season = Invasion().SeasonInfo;
    // Outside a running invasion, nRound above 1 means that an earlier round exists whose sieges
    // can be looked at; in round 1 there is none.
    SetUsable(m_btnSiegeWar, Invasion().InProgressInvasion() || (season && season->nRound > 1));
}

// Before the first points the server answers with an error. Only this popup shows it, and only once.
static void Tell(const IPACKET_ERROR* error, bool& wasTold) {
    // The exchange comes last, so a different error neither shows a message nor uses up the one
    // showing.
    if (Is(error, proto::Error::E_SERVER_INVASION_SCORE_DATA_ERROR) && !std::exchange(wasTold, true)) {
        NetErrorHelper::ShowErrorMsg(error);
    }
}
void GUI_ServerInvasionPopup::OnScore(const proto::GS_SERVER_INVASION_SCORE_INFO_ACK*, const IPACKET_ERROR* error) {
    Tell(error, m_wasToldOfScore);
}
void GUI_ServerInvasionPopup::OnHistory(const proto::GS_SERVER_INVASION_HISTORY_ACK*, const IPACKET_ERROR* error) {
    Tell(error, m_wasToldOfHistory);
}

// Buttons

void GUI_ServerInvasionPopup::OnClickReady() {
    // The button stays usable at home even when the user list isn't open, so that case is met here
    // with the same message as being away.
    if (IsAway() || !Invasion().GetStatus_OpenUserList()) {
        return void(ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_OPEN_INVADER")));
    }
    Close();
    HistoryManager::Instance().Push_History<GUI_ServerInvasionPopup>();
    Open<GUI_ServerInvasionWindow>();
}
void GUI_ServerInvasionPopup::OnClickSiegeWar() {
    // A round below 1 gets a message. Otherwise the round's row decides between the popup for many
    // cities and the one for a single city, which takes the first kind in OpenCityKIND. With no
    // row, an empty list or an unknown city, nothing opens.
    const int round = Invasion().GetRound_InvasionSiegeWarPopup();
    if (round < 1) return void(ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_IN_PROGRESS")));
    const auto* const row = COMMON_SIEGE_INFO::Instance().GetINVASIONSIEGEWAR(round);
    if (!row) return;
    if (row->InvasionSiegeWarPopup) return void(GUI_ServerCityPopup::OpenUI());
    const auto city = row->OpenCityKIND.empty() ? nullptr : Util::GetFODCityByKIND(row->OpenCityKIND[0]);
    if (city) GUI_CitySeizeSituationPopup::OpenFor(city->MyObjID);
}
void GUI_ServerInvasionPopup::OnClickInvasion() {
    using enum EnumServerInvasionStatus;
    if (IsAway()) {  // the way home needs no match
        return Ask(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::Text("COMMON_SERVER_INVASION_POPUP_RETURN_DESC"),
                   &GUI_ServerInvasionPopup::Move);
    }
    if (!Invasion().SeasonInfo || !Invasion().GetCurrentMatchInfo()) return;
    const EnumServerInvasionStatus status = SeasonStatus();
    // Told before the check of the role, so someone who isn't an invader and comes too early hears
    // about the invasion, not about the missing right to join.
    if (Invasion().eMatchStatus == EnumServerMatchStatus::MatchSequenceEnd || status == Ready || status == End) {
        return void(ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_IN_PROGRESS")));
    }
    if (status == Run && !IsInvader()) {
        return void(ToastMessage::Show(Util::Text("COMMON_SERVER_INVASION_IMPOSSIBLE_INVASION")));
    }
    Ask(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::Text("COMMON_SERVER_INVASION_POPUP_INVASION_DESC"),
        &GUI_ServerInvasionPopup::Move);
}
void GUI_ServerInvasionPopup::Move() {
    // The target is worked out when the player agrees, not when the question appears: from away it
    // is the home server, from home the opponent's.
    SendHandle::SendGS_SERVER_INVASION_MOVE_REQ(IsAway() ? RuntimeData::HomeServerID : Invasion().Other().server);
}
void GUI_ServerInvasionPopup::OnClickReward() {
    Open<GUI_ServerInvasionRewardPopup>();
}

// Rankings

void GUI_ServerInvasionPopup::OnRankPage(int page) {
    using Match = COMMON_SERVER_MATCH_INFO;
    const bool ofServers = pages.Selected() == SERVER_RANKING;
    // The three conditions exclude one another, so one sheet is visible at a time.
    Show(m_sheetReward, page == RankReward);
    Show(m_sheetUserRank, page == RankList && !ofServers);
    Show(m_sheetServerRank, page == RankList && ofServers);
    if (page == RankReward) {
        // Rewards are built from a table on the spot, without a request; servers and users have
        // different reward groups.
        m_sheetReward->SetItems<RewardSheet::Block>(RewardSheet::Of(
            ofServers ? Match::SERVER_INVASION_REWARD_SERVER_ALL : Match::SERVER_INVASION_REWARD_USER_MATCH));
        m_sheetReward->SetViewPositionToItemAt(0);
        return;
    }
    // Both are emptied, so rows of the other ranking can't linger while the answer is on its way.
    // AskAgain also takes empty sheets as the sign that a list is missing.
    m_sheetUserRank->ClearAllItems();
    m_sheetServerRank->ClearAllItems();
    AskForRanking();
}
void GUI_ServerInvasionPopup::AskForRanking() {
    using Match = COMMON_SERVER_MATCH_INFO;
    // Without a match no request is sent, and the list stays empty.
    if (!Invasion().GetCurrentMatchInfo()) return;
    const int ranking =
        pages.Selected() == SERVER_RANKING ? Match::SERVER_INVASION_SERVER_SCORE : Match::SERVER_INVASION_USER_SCORE;
    // Both rankings come back in the same type of answer, so the page number goes along to tell
    // the requests apart.
    AskOnceFor<proto::GS_SERVER_INVASION_RANK_LIST_ACK>(static_cast<std::uint64_t>(pages.Selected()),
                                                        SendHandle::SendGS_SERVER_INVASION_RANK_LIST_REQ,
                                                        RuntimeData::HomeServerID, ranking);
}
void GUI_ServerInvasionPopup::OnRanking(const proto::GS_SERVER_INVASION_RANK_LIST_ACK& answer) {
    // An answer that arrives after the player has left the list is dropped; coming back sends a
    // new request.
    if (pages.Selected() == MAIN || rankPages.Selected() != RankList) return;
    const bool ofServers = pages.Selected() == SERVER_RANKING;
    // The answer doesn't say which ranking it is, so it may belong to the page that was shown before.
    if (ofServers ? answer.ServerScores().empty() : answer.UserInfos().empty()) return;
    if (ofServers) {
        std::vector<Ranked> servers;
        for (const auto& server : answer.ServerScores()) {
            // The rank is the place in the answer, counted before the row is added: size 0 gives
            // 1, size 1 gives 2. The order of the answer therefore has to be the order of the
            // ranking.
            servers.push_back({.rank = static_cast<std::int32_t>(servers.size()) + 1,
                               .server = server.ServerID(),
                               .score = server.Score(),
                               .isOwn = server.ServerID() == RuntimeData::HomeServerID});
        }
        m_sheetServerRank->SetItems<ServerBlock>(std::move(servers));
        m_sheetServerRank->SelectItemAt(0);
        return;
    }
    std::vector<Invader> users;
    for (const auto& user : answer.UserInfos()) {
        Invader& row = users.emplace_back();
        // Users bring their rank with them, so it needn't match their position in the list.
        row.rank = user.Rank();
        row.server = user.ServerID();
        row.score = user.Score();
        row.isOwn = user.UserID() == User::UserID();
        row.name = Util::GetTextGuildName(Util::GetString(user.GuildNick()), Util::GetString(user.Name()));
        row.level = user.Lv();
        row.commanderRank = user.CommanderRank();
        row.portrait = user.ImageID();
    }
    m_sheetUserRank->SetItems<UserBlock>(std::move(users));
    m_sheetUserRank->SelectItemAt(0);
}

void GUI_ServerInvasionPopup::RankedView::Show(const Ranked& place) const {
    constexpr int kLast = 999, kBest = 3;
    Util::SetTopRankingSprite(sprTopRank, place.rank);
    // Ranks 1 to 3 get no number beside the sprite set above, 4 to 999 are written out, and from
    // 1000 the text for being out of the ranking appears. A rank of 0 would leave the label empty
    // too.
    ShowText(lblRank, place.rank > kLast   ? Util::Text("MISSION_EVENT_MISSION_OUT_OF_RANKING")
                      : place.rank > kBest ? std::to_string(place.rank)
                                           : std::string());
    lblServer->text = "#" + std::to_string(place.server);
    // Coloured by server, while goMyRank marks the player's own row; so teammates share the colour
    // but not the mark.
    Util::LabelColorTo(lblServer,
                       place.server == RuntimeData::HomeServerID ? FONT_COLOR::SKYBLUE_2 : FONT_COLOR::RED_1);
    lblScore->text = Util::MakeAmountString(place.score, {.fullset = true});
    goMyRank->setActive(place.isOwn);
}
void GUI_ServerInvasionPopup::UserBlock::OnUpdatedBlock(const Invader& user) {
    // Invader derives from Ranked, so rank, server and score are drawn by the same code as in the
    // server ranking.
    place->Show(user);
    lblName->text = user.name;
    lblLevel->text = std::to_string(user.level);
    Util::SetPortraitRound(sprPortrait, customPortrait, user.portrait);
    Util::SetCommanderRankUI(slotRank, user.commanderRank);
}

static const Named<GUI_ServerInvasionPopup> s_named;

}  // namespace game
