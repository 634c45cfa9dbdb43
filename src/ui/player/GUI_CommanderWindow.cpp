/*
 * Runs the commander's window, which has four pages: Info, Rank, Equipment and Portrait. m_at
 * holds the current page; GoTo changes it, Arrive prepares the state of the new page, and the Show
 * methods draw from that state. Arrive must therefore run before drawing. Data updates and a tick
 * each second redraw the parts that depend on them. On the portrait page m_model and m_usesCustom
 * hold a choice that reaches the server only through OnClickTakePortrait.
 */
#include "ui/player/GUI_CommanderWindow.h"

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_COMMANDER_PORTRAIT_INFO.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_COMMANDER_POINT.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/player/CUserBattlePower.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/NextPoint.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "model/player/UserVIPData.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_USER.h"
#include "requests/Battles.h"
#include "requests/Heroes.h"
#include "requests/Player.h"
#include "ui/items/GUI_VigorLackPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/HistoryManager.h"
#include "world/earth/EarthMap.h"
#include "world/sound/SoundManager.h"

namespace game {

// Describes a row of points on the info page: what it counts, the message shown when its icon is
// clicked, and whether it has a button to get more.
struct ShownPoints {
    EnumResourcePoint points;
    const char* noticeKey;
    bool canCharge;
};
static constexpr ShownPoints kPoints[] = {
    {EnumResourcePoint::CommanderHaviorPoint, "COMMON_ACTIVE_POINT_ICON_MESSAGE", true},
    {EnumResourcePoint::CommanderPointNano, "COMMON_EMP_POINT_ICON_MESSAGE", true},
    {EnumResourcePoint::CommanderPointSack, "COMMON_PVP_POINT_ICON_MESSAGE", false},
};

std::string GUI_CommanderWindow::MainTitle() const {
    return Util::Text("COMMANDER_BUFF_GROUP_A");
}

void GUI_CommanderWindow::OnBuilt() {
    using Me = GUI_CommanderWindow;
    // This notice sends both rank requests again at once, without the waiting time that
    // AskForRanks keeps.
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::AskAgain);
    using Help = CLIENT_HELP_POPUP_INFO;
    TakeParam(m_at, &Me::Arrive);
    // The portrait page has no tab and is reached through its own button. The number of a page is
    // its index in tabs, so these three must lie within that array.
    for (const Page page : {Page::Info, Page::Rank, Page::Equipment}) {
        UIButtonEx& button = *tabs[static_cast<std::size_t>(page)].button;
        button.allowOnClickEventWhenDisabled = true;  // all tabs but the chosen one only look disabled
        BindControlEvent(tabs[static_cast<std::size_t>(page)].button, &Me::OnClickTab, page);
    }
    BindControlEvent(buttons->m_btnCommanderName, &Me::OnClickName);
    BindControlEvent(buttons->m_btnNickNameChange, &Me::OnClickName);
    BindControlEvent(buttons->m_btnCommanderPortrait, &Me::OnClickPortrait);
    BindControlEvent(buttons->m_btnCommanderBuff, &Me::OnClickBuffs);
    BindControlEvent(buttons->m_btnCommanderTactics, &Me::OnClickTactics);
    BindControlEvent(buttons->m_btnPreferences, &Me::OnClickPreferences);
    BindControlEvent(m_btnVIP, &Me::OnClickHonor);
    BindControlEvent(m_btnServerList, &Me::OnClickServers);
    BindHelp(m_btn_RankHelp, Help::KIND_COMMANDER_RANK);
    Draws(&Me::ShowPage, {ID::UPDATE_COMMANDER_PORTRAIT});
    Draws(&Me::ShowTabs,
          {ID::DATA_BASE_INFO_NEWMARK, ID::DATA_BASE_INFO_BUILDING, ID::UPDATE_COMMANDER_RECVED_TODAY_SALARY});
    Draws(&Me::ShowHeader, {ID::DATA_BASE_INFO_USER, ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_MISSION});
    ReceivePacket(&Me::OnRenamed);
    Every(1s, &Me::Tick);

    BindHelp(info->m_btnHelp, Help::KIND_COMMANDER_POINT);
    for (const ShownPoints& kind : kPoints) {
        const Points& row = PointsOf(kind.points);
        BindControlEvent(row.m_btnCharge, &Me::OnClickCharge, kind.points);
        BindControlEvent(row.m_btnIcon, &Me::OnClickPoints, kind.noticeKey);
    }
    Draws(&Me::ShowInfo, {ID::DATA_BASE_INFO_USER, ID::DATA_BASE_INFO_RESOURCEPOINT, ID::UPDATE_COMMANDER_PORTRAIT,
                          ID::DATA_BASE_INFO_EQUIPITEM, ID::DATA_BASE_INFO_COMMANDER_ABILITY});

    for (std::size_t i = 0; i < portrait->btn_Portrait.size(); ++i) {
        // Models are counted from 1 and buttons from 0: the first button stands for model 1.
        // ShowPortraits subtracts the 1 again.
        BindControlEvent(portrait->btn_Portrait[i], &Me::OnClickModel, i + 1);
    }
    BindControlEvent(portrait->btn_UseCustom, &Me::OnClickUseCustom);
    BindControlEvent(portrait->btn_CustomPort, &Me::OnClickUpload);
    BindControlEvent(portrait->btn_Change, &Me::OnClickTakePortrait);
    ReceiveGameEvent(ID::UPLOAD_COMMANDER_PORTRAIT, &Me::OnUploaded);
    Draws(&Me::ShowPortraits, {ID::UPDATE_COMMANDER_PORTRAIT});

    BindRank();
    BindEquipment();
}

void GUI_CommanderWindow::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_COMMAND);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
    AskForRanks();
}
void GUI_CommanderWindow::OnClosed(bool) {
    // GoTo does the same when the player leaves the equipment page for another, so the marks are
    // dropped however he leaves it.
    if (m_at.page == Page::Equipment) ForgetMarks();
}

// Asks only now and then, since ranks change rarely and the window is often opened.
void GUI_CommanderWindow::AskForRanks() {
    constexpr double kSeconds = 12.3;
    // Static, so the time outlives a single window and also counts when the window is opened anew.
    static DateTime s_asked;
    const DateTime now = RealTimer::UtcNow();
    const bool isKnown = !User::UserBaseData().GetRankData().empty();
    // With rank data at hand, opening again after 5 seconds sends nothing, while after 13 seconds
    // it asks again. Without rank data it asks each time.
    if (isKnown && now - s_asked < std::chrono::duration<double>(kSeconds)) return;
    s_asked = now;
    AskAgain();
}
void GUI_CommanderWindow::AskAgain() {
    SendHandle::SendGS_COMMANDER_RANK_GET_REQ();
    SendHandle::SendGS_RANK_SIMPLE_REQ();
}

// Pages

void GUI_CommanderWindow::GoTo(Page page) {
    // Must look at m_at before it is overwritten below, as it needs the page that is being left.
    if (m_at.page == Page::Equipment && page != Page::Equipment) ForgetMarks();
    // OnClickTakePortrait returns to this page, since the portrait page can be entered from
    // several others.
    m_pageBefore = m_at.page;
    // Replaces the whole parameter, so its other fields go back to their defaults and nothing from
    // the last page is carried over.
    m_at = {.page = page};
    Arrive();
    Refresh();
}
void GUI_CommanderWindow::Arrive() {
    // An upgrade in progress overrides the wanted page. This comes first so that the checks below
    // prepare the equipment page and no other.
    if (IsUpgrading()) m_at.page = Page::Equipment;
    if (m_at.page == Page::Rank) BeginRank();
    if (m_at.page == Page::Equipment) BeginEquipment();
    if (m_at.page == Page::Portrait) BeginPortrait();
}
void GUI_CommanderWindow::OnClickTab(Page page) {
    // During an upgrade a click on any tab just ends the upgrade, and the player must click again
    // to change the page.
    IsUpgrading() ? EndUpgrade() : GoTo(page);
}

void GUI_CommanderWindow::ShowPage() {
    const auto isOn = [this](Page page) { return m_at.page == page; };
    Show(&info.object(), isOn(Page::Info));
    Show(&rank.object(), isOn(Page::Rank));
    Show(&portrait.object(), isOn(Page::Portrait));
    Show(&equipment.pieces.object(), isOn(Page::Equipment));
    // The worn pieces and the upgrade share the equipment page and take turns, while the list of
    // pieces stays visible beside both.
    Show(&equipment.worn.object(), isOn(Page::Equipment) && !IsUpgrading());
    Show(&equipment.upgrade.object(), isOn(Page::Equipment) && IsUpgrading());
    Show(m_goBattlePower, isOn(Page::Info));
    Show(m_goServer, isOn(Page::Info));
    Show(m_goVIPInfo, isOn(Page::Info) || isOn(Page::Rank));
    Show(m_goRankRoot, isOn(Page::Rank));
    Show(go_AnchorTopLeft, !isOn(Page::Portrait));
    Show(&buttons.object(), !isOn(Page::Portrait));
    // The portrait page previews the choice that isn't confirmed yet; the other pages show the
    // saved model.
    ShowModel(isOn(Page::Portrait) ? m_model : User::UserBaseData().HeroModelID);
}
void GUI_CommanderWindow::ShowTabs() {
    const bool hasRanks = User::CastleLevel() >= COMMON_CONST_INFO::CONST_OPEN_LEVEL_INSIGNIA;
    // Info is marked when the page has no visible tab of its own. That is so for Portrait, and for
    // Rank while the castle is below the level that opens ranks.
    const Page shown = m_at.page == Page::Equipment || (m_at.page == Page::Rank && hasRanks) ? m_at.page : Page::Info;
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        const bool isShown = i == static_cast<std::size_t>(shown);
        Show(tabs[i].selected, isShown);
        SetUsable(tabs[i].button, isShown);
    }
    const Tab& ranks = tabs[static_cast<std::size_t>(Page::Rank)];
    const Tab& pieces = tabs[static_cast<std::size_t>(Page::Equipment)];
    Show(ranks.button, hasRanks);
    // This mark depends on the day's salary and not on the mark container, which is why Tick has
    // to call this method too.
    Show(ranks.goNewMark, !User::UserBaseData().IsRecvedTodaySalary());
    Show(tabs[static_cast<std::size_t>(Page::Info)].goNewMark, false);
    Util::SetCountIconUI(pieces.goNewMark, pieces.lblNewMarkCount,
                         User::NewMarkContainer().GetMarkCount(EnumNewMark::CommanderEquipment));
}
void GUI_CommanderWindow::ShowHeader() {
    m_lblCommanderLevelName->text = Util::MakeTextNameTagOnly(User::UserName());
    Util::SetLevelUI(lblLevelUI_Commander, sprLevelUIBG_Commander, User::UserLevel());
    m_lblBattlePoint->text = Util::MakeAmountString(CUserBattlePower::GetBattlePower(), {.fullset = true});
    m_lblVipLevel->text = std::to_string(User::UserVIPData().LV);
    m_lblMyServer->text = Util::TextFormat("COMMON_SERVER_NAME", LocalData::ServerID.Value());
    Show(buttons->m_goNewmark_ChangePortrait, HasNewPortrait());
}
void GUI_CommanderWindow::ShowModel(std::uint64_t model) {
    const auto* const look = CLIENT_COMMANDER_PORTRAIT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(model));
    Show(m_CommanderModel, look != nullptr);
    if (look) Util::TextureTo(m_CommanderModel, look->PortraitTexKey);
    // Model 0 hides the picture silently. Any other number without a table row hides it too, but
    // is logged as an error.
    if (!look && model != 0) QDebug::LogError("no picture of the commander's model {0}", model);
}
void GUI_CommanderWindow::Tick() {
    // Keeps the time to the next point running. ShowPoints itself returns at once on pages other
    // than Info.
    ShowPoints();
    ShowSalary();
    ShowTabs();  // one tab has a mark while there is a salary to take
}

// Going to other windows

static bool IsRefusedAway() {
    // Besides answering, this tells the player why the action is refused, so callers should ask
    // once and simply stop on true.
    if (!RuntimeData::IsInAwayServer()) return false;
    ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    return true;
}

void GUI_CommanderWindow::OnClickName() {
    if (!IsRefusedAway()) GuiScene()->OpenDisplay("GUI_CommanderNickNameChangePopup");
}
void GUI_CommanderWindow::OnClickPortrait() {
    // Goes through OnClickTab rather than GoTo, so that a running upgrade is ended first here as
    // well.
    if (!IsRefusedAway()) OnClickTab(Page::Portrait);
}
void GUI_CommanderWindow::OnClickBuffs() {
    GuiScene()->OpenDisplay("GUI_CommanderAbilityPopup");
}
void GUI_CommanderWindow::OnClickHonor() {
    GuiScene()->OpenDisplay("GUI_CommanderHonorMainPopup");
}
void GUI_CommanderWindow::OnClickServers() {
    Close();
    // Stores m_at, the same parameter that Arrive works from, so that the window can come back on
    // the page the player left.
    HistoryManager::Instance().Push_History<GUI_CommanderWindow>(m_at);
    EarthMap::Open();
}
void GUI_CommanderWindow::OnRenamed(const proto::GS_USER_NAME_UPDATE_ACK&) {
    // The name popup closes as soon as its request is sent, so this window reports the success.
    ToastMessage::Show(Util::Text("COMMANDER_NAME_CHANGE_MESSAGE_05"));
}

// Info

const GUI_CommanderWindow::Points& GUI_CommanderWindow::PointsOf(EnumResourcePoint points) const {
    // Each kind other than the first two gets the sack row. A further entry in kPoints would need
    // a case here, or it would overwrite that row.
    return points == EnumResourcePoint::CommanderHaviorPoint ? *info->actions
           : points == EnumResourcePoint::CommanderPointNano ? *info->nano
                                                             : *info->sack;
}

void GUI_CommanderWindow::ShowInfo() {
    const std::uint64_t face = User::UserBaseData().GetUsingPortraitID();
    Util::SetPortraitRound(info->m_sprPortrait, info->m_customPortrait, face);
    // Appears only while the default picture is in use.
    Show(info->m_goAdd, face == static_cast<std::uint64_t>(COMMON_CONST_INFO::COMMANDER_DEFAULT_IMAGEID));
    Util::SetCommanderRankUI(info->wrapper_Rank, User::UserBaseData().Rank);

    const std::int64_t exp = User::UserExp(), needed = User::UserMaxExp();
    info->m_lblExpName->text = Util::Text("COMMANDER_UI_EXP_NAME");
    info->m_lblExp->text = *Format("{0:N0} / {1:N0}", exp, needed);
    // The check avoids a division by zero when no experience is needed. With 250 of 1,000 the
    // gauge stands at 0.25.
    info->m_prgExpGauge->value = needed > 0 ? static_cast<float>(exp) / static_cast<float>(needed) : 0;

    std::int64_t unspent = 0;  // points for tactics
    for (const EnumResourcePoint kind :
         {EnumResourcePoint::CommanderBattleAttribute, EnumResourcePoint::CommanderGrowthAttribute,
          EnumResourcePoint::CommanderControlAttribute}) {
        // Adds up what is left in the three branches of the selected slot, so 2, 0 and 3 unspent
        // points give a count of 5.
        unspent += GetCommanderSpecialPointRemainAmount(kind, User::CommanderPresetContainer().SelectedSlotNo());
    }
    Util::SetCountIconUI(info->m_goNudge, info->m_lblTacticsNudge, unspent);

    const bool isFree =
        BuffContents::Commander.ExistsBuff(BuffContents::EffectID(EnumBuffCategory::ExistFreeCommanderHavoir));
    info->actions->effect.Show(isFree ? "FX_UI_COMMNADER_FREEHAVIOR" : "");
    // Draws the points right away, so the page doesn't show old values until the next tick.
    ShowPoints();
}

// Each row also tells when the next point comes, if one does.
void GUI_CommanderWindow::ShowPoints() {
    // Tick calls this on every page, but the rows are visible only on Info.
    if (m_at.page != Page::Info) return;
    for (const ShownPoints& kind : kPoints) {
        const Points& row = PointsOf(kind.points);
        const auto* const named = COMMON_COMMANDER_POINT::Instance().GetTABLE(static_cast<std::int64_t>(kind.points));
        const std::int64_t held = User::ResourcePointContainer().GetAmount(kind.points);
        const std::int64_t most = User::GetResourcePointCapacity(kind.points);
        const auto left = Util::TimeToNextPoint(kind.points);
        row.m_lblPointName->text = named ? Util::Text(named->Name) : std::string();
        row.m_lblPoint->text =
            Util::MakeAmountString(held, {.fullset = true}) + " / " + Util::MakeAmountString(most, {.fullset = true});
        // A capacity of zero gives an empty gauge instead of a division by zero; 30 of 120 gives
        // 0.25.
        row.m_prgGauge->value = most > 0 ? static_cast<float>(held) / static_cast<float>(most) : 0;
        ShowText(row.m_lblTime, left ? Util::TimeSpanToDigitalString(*left) : "");
        Show(row.m_btnCharge, kind.canCharge);
        // The button is disabled once the amount reaches the capacity or exceeds it.
        SetUsable(row.m_btnCharge, held < most);
    }
}
void GUI_CommanderWindow::OnClickCharge(EnumResourcePoint points) {
    Open<GUI_VigorLackPopup>({.type = points});
}
void GUI_CommanderWindow::OnClickPoints(std::string_view textKey) {
    ToastMessage::Show(Util::Text(textKey));
}

// Portrait: a choice changes nothing until the player confirms it.

bool GUI_CommanderWindow::HasNewPortrait() {
    const auto mission = static_cast<std::uint64_t>(COMMON_CONST_INFO::COMMANDER_CHANGE_PORTRAIT_MISSION);
    // True from the moment the mission is completed until the portrait page is first opened, when
    // BeginPortrait sets the local flag.
    return !LocalData::NotifyCommanderCustomPortrait &&
           User::MissionContainer().GetState(mission) == EnumMissionState::MissionCompleted;
}
void GUI_CommanderWindow::BeginPortrait() {
    const UserBaseObj& user = User::UserBaseData();
    m_usesCustom = user.UseCustomPortrait == 1;
    // A saved model outside 1 to kModels becomes 1, so 0 turns into 1. ShowPortraits relies on
    // this range when it uses m_model - 1 as an index.
    m_model = user.HeroModelID >= 1 && user.HeroModelID <= PortraitPage::kModels ? user.HeroModelID : 1;
    // Read before the flag is set below, as HasNewPortrait returns false from then on.
    const bool isNew = HasNewPortrait();
    Show(portrait->go_newMark, isNew);
    Show(portrait->go_tooltip, isNew);
    if (!isNew) return;
    LocalData::NotifyCommanderCustomPortrait = true;
    run(HidePortraitTip());
}
Routine GUI_CommanderWindow::HidePortraitTip() {
    co_await seconds(2);
    // Hides just the tip; the mark set in BeginPortrait stays until the page is entered again.
    Show(portrait->go_tooltip, false);
}
void GUI_CommanderWindow::ShowPortraits() {
    // Portrait updates may arrive while another page is shown. Going on would put the previewed
    // model in place of the saved one.
    if (m_at.page != Page::Portrait) return;
    const std::uint64_t own = User::UserBaseData().PortraitImageID;
    const bool hasCustom = Util::IsCustomPortrait(own);
    Show(portrait->go_CustomAdd, !hasCustom);
    Show(portrait->_CustomPort, hasCustom);
    if (hasCustom) portrait->_CustomPort->SetInfo(own);
    Show(portrait->spr_UseCustom, m_usesCustom);
    Show(portrait->go_CustomSelect, m_usesCustom);
    // One frame serves all the buttons and moves to the chosen one: model 3 puts it under
    // btn_Portrait[2]. Its position is then cleared, because it is relative to the new parent.
    portrait->go_Select->setParent(&portrait->btn_Portrait[m_model - 1]->object());
    portrait->go_Select->localPosition = {};
    ShowModel(m_model);
}
void GUI_CommanderWindow::OnClickModel(std::uint64_t model) {
    m_model = model;
    ShowPortraits();
}
void GUI_CommanderWindow::OnClickUseCustom() {
    const bool hasCustom = Util::IsCustomPortrait(User::UserBaseData().PortraitImageID);
    // Switches the choice on or off if the player has a custom picture. Without one it stays off
    // and he is told to add one.
    m_usesCustom = hasCustom && !m_usesCustom;
    if (!hasCustom) ToastMessage::Show(Util::Text("COMMANDER_PORTRAIT_CUSTOM_ENROLL"));
    ShowPortraits();
}
void GUI_CommanderWindow::OnClickUpload() {
    GuiScene()->OpenDisplay("GUI_CommanderCustomPortraitPopup");
}
void GUI_CommanderWindow::OnUploaded() {
    // A new picture is chosen at once, but as with a click, the player still has to confirm it.
    m_usesCustom = true;
    ShowPortraits();
}
void GUI_CommanderWindow::OnClickTakePortrait() {
    const UserBaseObj& user = User::UserBaseData();
    // Compares with the saved state, so choosing something and then going back to the old choice
    // sends nothing.
    if (m_usesCustom != (user.UseCustomPortrait == 1)) {
        SendHandle::SendGS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ(m_usesCustom);
    }
    // Sent separately from the request above, so either can go out alone. A saved model that
    // BeginPortrait replaced with 1 counts as changed, even if the player clicked no model.
    if (m_model != user.HeroModelID) SendHandle::SendGS_USER_MODEL_UPDATE_REQ(m_model);
    GoTo(m_pageBefore);
}

static const Named<GUI_CommanderWindow> s_named;

}  // namespace game
