/*
 * Runs the arena's main window: the season, the defence deck and the records of past battles, each
 * on its tab. Requests go to the server, and events about the data in GlobalPvpBattleManager make
 * the Show methods draw again. Each second PassTime updates the countdown, and asks the server
 * once when a season's date has passed. For the defence deck the window compares the edited deck,
 * m_sent and PvpDeck::Defence(); this decides whether arriving data may replace the edited deck,
 * and whether the player is asked before he leaves it.
 */
#include "ui/battles/GUI_GlobalPvpBattleWindow.h"

#include <algorithm>

#include "core/time/RealTimer.h"
#include "data/local/PlayerPrefsX.h"
#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/UserBaseData.h"
#include "net/NetGame.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "requests/Battles.h"
#include "ui/battles/GUI_GlobalPvpBattleListWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleLog.h"
#include "ui/battles/GUI_GlobalPvpDailyPopup.h"
#include "ui/battles/GUI_GlobalPvpEndPopup.h"
#include "ui/battles/GUI_GlobalPvpStartPopup.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {

static GlobalPvpBattleManager& Arena() {
    return GlobalPvpBattleManager::Instance();
}
// Until the answer comes, PvpDeck::Defence() may still hold the deck before, so the methods below
// then compare with m_sent.
static bool IsSaving() {  // the defence deck
    return NetGame::Instance().Requests().Waits(ePACKET_ID::GS_GLOBALPVP_DECK_SET_REQ);
}

std::string GUI_GlobalPvpBattleWindow::MainTitle() const {
    return Util::Text("UI_MAINPAGE_COMBAT");
}

void GUI_GlobalPvpBattleWindow::OnBuilt() {
    using Me = GUI_GlobalPvpBattleWindow;
    TakeParam(m_param, &Me::ChooseTab);
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::AskAgain);
    tabs.Bind(this, &Me::OnTab);
    // OnTapTab decides whether a tap may change the tab and calls tabs.Select itself; OnTab then
    // does the work for the tab that was chosen.
    tabs.onTap = {this, &Me::OnTapTab};
    tickets.Bind(*this);
    BindControlEvent(btn_battle, &Me::OnClickBattle);
    ReceivePacket(&Me::OnDefence);
    BindControlEvent(btn_gotoShop, &Me::OnClickShop);
    BindControlEvent(btn_gotoRanking, &Me::OnClickRanking);
    BindControlEvent(btn_dailyReward, &Me::OnClickDailyReward);
    BindControlEvent(btn_help, &Me::OnClickHelp, CLIENT_HELP_POPUP_INFO::KIND_GLOBAL_PVP_BATTLE);
    BindControlEvent(btn_icon_Tier, &Me::OnClickHelp, CLIENT_HELP_POPUP_INFO::KIND_GLOBAL_PVP_TIER);
    Draws(&Me::ShowSeason, {ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MAIN, ID::UPDATE_DATA_BASE_INFO_RANKING});
    // Handled apart from ShowSeason, because this opens popups, which must not happen on every
    // redraw.
    ReceiveGameEvent(ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MAIN, &Me::TellOfSeasons);
    Every(1s, &Me::PassTime);

    deck.Bind(*this, [this] { ShowFirstHeroes(); });
    BindControlEvent(btn_orgSave, &Me::OnClickSave);
    Draws(&Me::ShowDeck, {ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_HERO});
    // An answer to a load and one to a save take the same path, and TakeDeck decides if the editor
    // may be filled again.
    ReceiveGameEvent(ID::DATA_GLOBAL_PVP_BATTLE_GET_DEFENSE_DECK, &Me::TakeDeck);
    ReceiveGameEvent(ID::DATA_GLOBAL_PVP_BATTLE_SET_DEFENSE_DECK, &Me::TakeDeck);

    records.Bind(this, &Me::AskForRecords);
    BindSheetEvent(sheet_record, eSheetEvent::ItemNotify, &Me::OnClickRecord);
    Draws(&Me::ShowRecords, {ID::UI_UPDATE_GLOBAL_PVP_BATTLE_REPLAY_LIST});
}
void GUI_GlobalPvpBattleWindow::OnOpened(const Param& param) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None, .baseParam = param});
    // On the main tab OnTab sends this request, so here it is needed only for the others.
    if (tabs.Selected() != MAIN) SendHandle::SendGS_GLOBALPVP_ENTER_MAIN_REQ();
    m_waitsToFight = false;
    // Must come before the checks below, which read the deck from the editor.
    LoadDeck();
    const PvpDeck& defence = deck.Deck();
    // An empty or outdated deck is fetched first; its power would say nothing about what the
    // server has.
    if (defence.IsEmpty() || Arena().isDefenceOld)
        return void(AskOnce<proto::GS_GLOBALPVP_DECK_GET_ACK>(SendHandle::SendGS_GLOBALPVP_DECK_GET_REQ));
    if (IsSaving()) return;  // the player has changed the deck before he came back
    // The server fights with the heroes as they were when sent, so a deck whose power has changed is sent again.
    std::int64_t power = 0;
    for (int part = 0; part < PvpDeck::kParts; ++part) power += defence.BattlePower(part);
    const std::int64_t sent = Arena().myDefenceDeckBattlePower;
    // A 0 on either side means there is nothing to compare. With 12000 sent and 12500 now the deck
    // goes out again; a lower power has the same effect.
    if (!Arena().seasonActive || power == 0 || sent == 0 || power == sent) return;
    ToastMessage::Show(Util::Text("COMMON_UI_COMBAT_DEFENSIVE_UPDATE_DESC"));
    SaveDeck(defence);
}
void GUI_GlobalPvpBattleWindow::ChooseTab() {
    tabs.Select(m_param.tab);
}

void GUI_GlobalPvpBattleWindow::OnTapTab(int tab) {
    if (tab == tabs.Selected()) return;
    // The empty second function keeps the player on this tab after saving. The tab changes only if
    // LeaveDeck calls the first one.
    if (tabs.Selected() == ORGANIZATION) return LeaveDeck([this, tab] { tabs.Select(tab); }, [] {});
    // Between seasons the defence deck can't be edited, so its tab stays closed.
    if (tab == ORGANIZATION && !Arena().seasonActive) {
        return void(ToastMessage::Show(Util::Text("COMMON_UI_COMBAT_NEW_SEASON_READY_DESC")));
    }
    tabs.Select(tab);
}
void GUI_GlobalPvpBattleWindow::AskAgain() {
    SendHandle::SendGS_GLOBALPVP_ENTER_MAIN_REQ();
    SendHandle::SendGS_RANK_SIMPLE_REQ({static_cast<std::int32_t>(Arena().RankingKind())});
    // The deck is requested only if none is known, and the records below only while their tab is
    // open.
    if (PvpDeck::Defence().IsEmpty()) {
        AskOnce<proto::GS_GLOBALPVP_DECK_GET_ACK>(SendHandle::SendGS_GLOBALPVP_DECK_GET_REQ);
    }
    if (tabs.Selected() == REPLAY) AskForRecords(m_param.records);
}
void GUI_GlobalPvpBattleWindow::OnTab(int tab) {
    if (tab == MAIN) {  // a season may have ended or begun meanwhile
        SendHandle::SendGS_GLOBALPVP_ENTER_MAIN_REQ();
        SendHandle::SendGS_RANK_SIMPLE_REQ({static_cast<std::int32_t>(Arena().RankingKind())});
    }
    // Starts again from the stored deck, so changes that the player chose to drop are gone when he
    // returns.
    if (tab == ORGANIZATION) LoadDeck();
    // Selecting the list leads to AskForRecords, which draws and requests it.
    if (tab == REPLAY) records.Select(m_param.records);
}

// The season, and the player in it

void GUI_GlobalPvpBattleWindow::ShowSeason() {
    const bool isRunning = Arena().seasonActive;
    me->Show();
    Show(me->lbl_myPoint, Arena().myDefenceDeckBattlePower > 0);
    // A player without points has no tier to show, so its sprites and its name are hidden
    // together.
    const bool hasPoints = Arena().me.user.winningPoint > 0;
    for (const auto& sprite : {me->spr_tier, me->spr_tierNum}) Show(sprite, hasPoints);
    Show(me->lbl_tier, hasPoints);
    const auto& user = User::UserBaseData();
    player->Show({.portrait = user.GetUsingPortraitID(), .rank = user.Rank, .name = User::UserName()});
    Show(spr_guildNation, User::GuildDBID() != 0);
    Util::SpriteTo(spr_guildNation, Util::GetGuildNationalitySpriteKey(MyGuild::BaseInfo().Nationality));
    const bool isKnown = Arena().Season > 0;  // the server's first answer may be on its way
    Show(lbl_season, isKnown);
    lbl_season->text =
        Util::TextFormat(isRunning ? "COMMON_UI_COMBAT_SEASON" : "COMMON_UI_COMBAT_SEASON_END", Arena().Season, "");
    offense->Show(Arena().me.offenseWinCount, Arena().me.OffenseLoseCount());
    defense->Show(Arena().me.defenseWinCount, Arena().me.DefenseLoseCount());

    const std::int64_t rewards = GUI_GlobalPvpDailyPopup::CountRewards();
    Show(btn_dailyReward, isRunning);
    Show(lbl_dailyRewardCount, rewards > 0);
    lbl_dailyRewardCount->text = std::to_string(rewards);
    // Before the first answer seasonActive says nothing yet, so the button keeps its usual title
    // instead of announcing a new season.
    btn_battle->SetTitleText(Util::Text(isRunning || !isKnown ? "COMMON_UI_BUTTON_COMBAT_BATTLE_START"
                                                              : "COMMON_UI_COMBAT_NEW_SEASON_READY_DESC"));
}
void GUI_GlobalPvpBattleWindow::PassTime() {
    tickets.Show();
    sheet_record->UpdateItemsInViewport();  // for the time since each battle
    // Counts down to the end of a running season, otherwise to the start of the next. The dates
    // are in seconds and the timer takes milliseconds, hence the factor 1000.
    const std::int64_t next = Arena().seasonActive ? Arena().CompleteTime : Arena().StartTime;
    const TimeSpan left = RealTimer::GetTimeSpanFrom(next * 1000);
    lbl_seasonRemainTime->text = left > TimeSpan() ? Util::TimeSpanToDigitalString(left) : "";
    // The server tells of the next season, or of the end of this one, only when it is asked.
    const bool hasChanged = next != 0 && left <= TimeSpan();
    // m_askedAt remembers the date that was asked about. The first tick after it finds another
    // value there and sends; later ticks find the same one and stay silent until the server gives
    // a new date. A date of 0 means that none is known.
    if (hasChanged && std::exchange(m_askedAt, next) != next) SendHandle::SendGS_GLOBALPVP_ENTER_MAIN_REQ();
}

// Shows the result of the last season, and after that, once, that a new one has begun.
void GUI_GlobalPvpBattleWindow::TellOfSeasons() {
    const auto& last = Arena().SeasonRankInfo;
    // seasonActive counts as 1 or 0: while season 5 runs, the last one to end was 4; after its end
    // it is 5 itself.
    const int ended = Arena().Season - Arena().seasonActive;
    // Nothing is shown without a result, for one already rewarded, or for one of another season.
    // This also guards the access to *last below.
    const bool isTold = !last || last->rewarded || last->season != ended;
    auto* const popup = isTold ? nullptr : Open<GUI_GlobalPvpEndPopup>({.result = *last});
    if (!popup) return TellOfNewSeason();
    // The second popup waits until the first has closed. By then this window may be closed too,
    // which is why TellOfNewSeason asks IsOpened().
    popup->onClosedOnceCallback.add({*this, [this](GUIDisplayBase&, bool) { TellOfNewSeason(); }});
}
void GUI_GlobalPvpBattleWindow::TellOfNewSeason() {
    // The key holds user and season, so each account on a device is told separately, and again in
    // the next season.
    const std::string key =
        "Season_Start_Check_" + std::to_string(User::UserID()) + "_" + std::to_string(Arena().Season);
    if (!IsOpened() || !Arena().seasonActive || PlayerPrefsX::GetInt32(key, 0) == 1) return;
    // Stored before the points are checked, so a player who earns his first points later in the
    // season isn't told then either.
    PlayerPrefsX::SetData(key, 1);
    if (Arena().me.user.winningPoint > 0) Open<GUI_GlobalPvpStartPopup>();  // players without points are never told
}

void GUI_GlobalPvpBattleWindow::GoTo(std::string_view window, const Param& param) {
    if (CheckPvpIsOn()) LeaveFor(window, {}, param);
}
// Attacking needs a defence deck. If it is still being loaded, the tap is remembered and OnDefence
// repeats it; if there is none, the player is led to the deck's tab.
void GUI_GlobalPvpBattleWindow::OnClickBattle() {
    if (!Arena().seasonActive || !CheckPvpIsOn()) return;
    if (!Arena().myDefenceDeck.empty()) return LeaveFor(DisplayID<GUI_GlobalPvpBattleListWindow>());
    m_waitsToFight = IsAsking<proto::GS_GLOBALPVP_DECK_GET_ACK>();  // the defence deck hasn't arrived yet
    if (m_waitsToFight) return;
    tabs.Select(ORGANIZATION);
    ToastMessage::Show(Util::Text("BASE_UI_COMBAT_DEFENSIVE_UNIT_DESC"));
}
void GUI_GlobalPvpBattleWindow::OnDefence(const proto::GS_GLOBALPVP_DECK_GET_ACK*, const IPACKET_ERROR*) {
    // The flag is cleared before the tap is repeated, so one tap counts once. It is dropped if the
    // player has moved to another tab meanwhile.
    if (std::exchange(m_waitsToFight, false) && tabs.Selected() == MAIN) OnClickBattle();
}
void GUI_GlobalPvpBattleWindow::OnClickShop() {
    GoTo("GUI_GlobalPvPMarketWindow");
}
void GUI_GlobalPvpBattleWindow::OnClickRanking() {
    using Ranking = GUI_RankDetailWindow;
    // Between seasons there is no current ranking to open, so the hall of fame is chosen instead.
    GoTo(DisplayID<Ranking>(),
         Ranking::PARAM{.ranking = Arena().RankingKind(),
                        .tab = Arena().seasonActive ? Ranking::RANKING : Ranking::GLOBAL_PVP_HALL_OF_FAME,
                        .showTabButtons = true,
                        .showRewardButton = true});
}
void GUI_GlobalPvpBattleWindow::OnClickHelp(std::int64_t kind) {
    if (CheckPvpIsOn()) GUI_HelpInfoPopup::Open(kind);
}
void GUI_GlobalPvpBattleWindow::OnClickDailyReward() {
    if (CheckPvpIsOn()) Open<GUI_GlobalPvpDailyPopup>();
}

// The defence deck

void GUI_GlobalPvpBattleWindow::ShowFirstHeroes() {
    for (int part = 0; part < PvpDeck::kParts; ++part) {
        const auto index = static_cast<std::size_t>(part);
        const auto squads = deck.Deck().Squads(part);
        // An empty part, a squad without a hero and a hero without a table row all end with the
        // placeholder.
        const auto hero = squads.empty() ? nullptr : User::HeroContainer().GetHeroBySquadID(squads[0]);
        const auto* const row = hero ? hero->GetQDTDEFAULT() : nullptr;
        Show(spr_orgHero[index], row != nullptr);
        Show(spr_orgHeroEmpty[index], row == nullptr);
        if (row) Util::SpriteTo(spr_orgHero[index], row->GetBigPortraitSpriteKey());
    }
}
void GUI_GlobalPvpBattleWindow::LoadDeck() {
    // Editor and m_sent start out equal, so a later difference between them means that the player
    // has changed something.
    deck.Edit(m_sent = PvpDeck::Defence());
}
void GUI_GlobalPvpBattleWindow::TakeDeck() {  // unless the player has changed the deck meanwhile
    // During a save the arriving deck could be an older one, and would overwrite what the player
    // has just chosen.
    if (!IsSaving() && deck.Deck().HasSameParts(m_sent)) LoadDeck();
}
// Sends the deck even while an earlier one is being saved: the server keeps the last one.
void GUI_GlobalPvpBattleWindow::SaveDeck(const PvpDeck& changed) {
    // m_sent changes only if the request went out. After a failure the deck still counts as
    // changed, and leaving it asks again.
    if (SendHandle::SendGS_GLOBALPVP_DECK_SET_REQ(changed)) m_sent = changed;
}
bool GUI_GlobalPvpBattleWindow::IsDeckSaved() const {  // or being saved
    return deck.Deck().HasSameParts(IsSaving() ? m_sent : PvpDeck::Defence());
}
void GUI_GlobalPvpBattleWindow::OnClickSave() {
    // The order matters: an empty deck is never sent, one that is on its way isn't sent twice, an
    // unchanged one goes without a question, and only a changed one needs a confirmation.
    if (deck.Deck().IsEmpty()) {
        ToastMessage::Show(Util::Text("BASE_UI_COMBAT_DEFENSIVE_UNIT_DESC"));
    } else if (IsSaving() && deck.Deck().HasSameParts(m_sent)) {
        return;  // the deck is on its way, or the window still shows the one before
    } else if (deck.Deck().HasSameParts(PvpDeck::Defence())) {
        SaveDeck(deck.Deck());  // the heroes may have become stronger
    } else {
        // Takes a copy of the deck, so that a "yes" saves what the question was about, even if the
        // editor holds something else by then.
        const auto save = [this, changed = deck.Deck()](const MessageBox::Feedback& answer) {
            if (answer.Yes() && IsOpened()) SaveDeck(changed);
        };
        MessageBox::ShowConfirm(Util::Text("BASE_UI_COMBAT_DEFENSIVE_UNIT_DESC_01"), Util::Text("COMMON_UI_BUTTON_OK"),
                                Util::Text("COMMON_UI_BUTTON_CANCEL"), {*this, save});
    }
}
// Asks before the player leaves an empty or changed deck. "Cancel" leaves it empty, or drops the changes; "OK" stays at
// an empty deck, and saves a changed one.
void GUI_GlobalPvpBattleWindow::LeaveDeck(const std::function<void()>& leave, const std::function<void()>& onSave) {
    const bool isEmpty = deck.Deck().IsEmpty();
    // An empty deck gets its question even if the stored one is empty as well.
    if (!isEmpty && IsDeckSaved()) return leave();
    const std::string ok = Util::Text("COMMON_UI_BUTTON_OK"), cancel = Util::Text("COMMON_UI_BUTTON_CANCEL");
    // The answer comes after this method has returned, so everything it needs is captured by
    // value.
    const auto go = [this, leave, onSave, isEmpty, changed = deck.Deck()](const MessageBox::Feedback& answer) {
        if (!IsOpened() || answer.touchSpace) return;  // a touch outside of the question
        // The buttons are swapped for an empty deck: there "Cancel" is the yes-button and leaves.
        // For a changed deck "OK" is yes and saves, while no gives false == false and leaves
        // without saving.
        if (answer.Yes() == isEmpty) {
            leave();
        } else if (!isEmpty) {
            SaveDeck(changed);
            onSave();
        }
    };
    MessageBox::ShowConfirm(
        Util::Text(isEmpty ? "BASE_UI_COMBAT_DEFENSIVE_UNIT_DESC" : "BASE_UI_COMBAT_DEFENSIVE_UNIT_DESC_01"),
        isEmpty ? cancel : ok, isEmpty ? ok : cancel, {*this, go});
}

// A player who has never had a defence deck, and has chosen none, isn't asked.
void GUI_GlobalPvpBattleWindow::OnGoBackFromTitleMenu() {
    // The qualified name calls the inherited version; without it this method would call itself.
    const auto leave = [this] { IUseWindowTitleMenuBar::OnGoBackFromTitleMenu(); };
    // With no stored deck and an empty editor both sides are equal, so IsDeckSaved() is true and
    // the player leaves at once.
    const bool wouldLose = tabs.Selected() == ORGANIZATION && !IsDeckSaved();
    // Here saving leaves as well, unlike a change of tab, so both functions are the same.
    wouldLose ? LeaveDeck(leave, leave) : leave();
}

// The player's battles

void GUI_GlobalPvpBattleWindow::AskForRecords(int list) {
    m_param.records = static_cast<Records>(list);  // the window then opens with this list again
    // Shows the records that are already known at once; the answer to the request below then
    // redraws the list through its event.
    ShowRecords();
    SendHandle::SendGS_GLOBALPVP_ENTER_REPLAY_REQ(list == ATTACK, COMMON_GLOBAL_PVP_INFO::BATTLE_LOG_PAGE_SIZE);
}
void GUI_GlobalPvpBattleWindow::ShowRecords() {
    // Works on a copy, because the manager's list must keep both kinds: the other tab and the
    // result popup look there too.
    std::vector<PvpReplay> battles = Arena().replays;
    std::erase_if(battles, [&](const PvpReplay& each) { return each.IsAttack != (records.Selected() == ATTACK); });
    sheet_record->ShowItems<RecordBlock>(std::move(battles), &PvpReplay::MyObjID);
}
void GUI_GlobalPvpBattleWindow::RecordBlock::OnInitialized() {
    NotifyOnClick(btn_replay);
    NotifyOnClick(btn_Revenge);
}
void GUI_GlobalPvpBattleWindow::RecordBlock::OnUpdatedBlock(const PvpReplay& battle) {
    const std::int64_t point = battle.MyAddPoint;
    // The lead decides the result, not the player's own points: 0 against -8 gives a lead of 8, a
    // victory shown with "+0".
    const std::int64_t lead = point - battle.TargetAddPoint;  // a repeated victory may bring no points
    PvpUser opponent = battle.Target;
    opponent.guildNick.clear();  // there is only room for the name
    user->Show(opponent);
    lbl_point->text = (point < 0 ? "" : "+") + std::to_string(point);
    Util::LabelColorTo(lbl_point, point < 0 ? FONT_COLOR::RED_1 : FONT_COLOR::SKYBLUE_2);
    lbl_result->text = Util::Text(lead > 0   ? "BATTLE_UI_COMBAT_VICTORY"
                                  : lead < 0 ? "BATTLE_UI_COMBAT_DEFEAT"
                                             : "BATTLE_UI_COMBAT_DRAW");
    // A draw shares the background of a victory; only a defeat gets the other colour.
    spr_bg->color = Util::MakeRGBAToColor(lead < 0 ? 0x4F0F1246 : 0x0F2F4F46);
    lbl_days->text = Util::RealTimeSpanToStringRoughly(battle.regDate * 1000);
    // Exactly one of the two buttons is visible, and both lead to OnClickRecord.
    Show(btn_replay, !battle.CanAvenge());
    Show(btn_Revenge, battle.CanAvenge());
}
void GUI_GlobalPvpBattleWindow::OnClickRecord(PvpReplay& battle) {
    // Only the id is passed on. The popup finds the battle in the manager by itself and offers the
    // replay or the revenge there.
    if (CheckPvpIsOn()) Open<GUI_GlobalPvpBattleLog>({.battle = battle.MyObjID});
}

static const Named<GUI_GlobalPvpBattleWindow> s_named;

}  // namespace game
