/*
 * Counts what waits behind each shortcut, shows the counts as badges, opens windows on taps and
 * runs the notices beside the buttons. A table ties each fixed slot to its counting and opening
 * functions; data events bring the badges up to date, and a tick each second catches what changes
 * with time alone. The shortcuts that come and go are worked out again every 300 ms. While the
 * event buttons are unfolded, a tap first folds them and then acts. Longer notices are routines,
 * and their handles tell whether one is still running.
 */
#include "ui/main/GUI_MainRightMenuBar.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/math/Random.h"
#include "core/scene/AnimatorExtension.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_SERVER_MATCH_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/ChronicleHelper.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/MissionEventManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/events/SpecialEventManager.h"
#include "model/field/CityRewardContainer.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildNewMarks.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/heroes/HeroRules.h"
#include "model/items/InventoryContainer.h"
#include "model/mail/MailContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionWays.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/MainUICondition.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_ADVERTISE.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Battles.h"
#include "requests/Events.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/events/GUI_EventWindow.h"
#include "ui/field/GUI_CitySeizeSituationPopup.h"
#include "ui/guild/OfferGuild.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_ChronicleWindow.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/system/GUIScene.h"
#include "world/field/SeamlessManager.h"

namespace game {

using Slot = GUI_MainRightMenuBar::eCategory;
using Packages = PackageShopInfo::Packages;

static void OpenWindow(std::string_view window) {
    GUIScene::Instance()->OpenDisplay(window);
}

// Guild

static std::int64_t CountGuild() {
    using namespace GuildManager;
    // A new source added to this sum also needs its event in the ShowGuild list in OnBuilt, or a
    // place in the tuple in Tick if it changes with time. Otherwise the badge keeps its old number
    // until something else redraws it.
    return GetNewMarkCount_JoinApply() + GetNewMarkCount_MemberBattle() + GetNewMarkCount_MemberWorker() +
           GetNewMarkCount_Gift() + GetNewMarkCount_Attend() + GetNewMarkCount_ConstructingUpgrading() +
           GetNewMarkCount_Research() + User::CityRewardContainer().GetNewMarkCount_CItyDailyReward(false) +
           GetNewMarkCount_Festival() + User::GuildFestivalPointRewardContainer().GetNewMarkCount() +
           GetNewMarkCount_GemMineHarvest() + GetNewMarkCount_InvaderDefense() + GetNewMarkCount_JoinAllianceApply();
}
static void OpenGuild() {
    User::Instance().GuildID.IsEmpty() ? OfferGuild("GUI_GuildListWindow") : OpenWindow("GUI_GuildWindow");
}

// Mail, bag and heroes

static std::int64_t CountMail() {
    return User::MailContainer().GetMailNewFlagAllCount();
}
static void OpenMail() {
    Open<GUI_MailBoxWindow>({.eCategory = GUI_MailBoxWindow::UICategory::END, .useAutoCategory = true});
    // The mail window opens in either case; only the promotion call depends on the store being
    // ready.
    if (PaymentManager::ReadyStore()) PaymentManager::PromotionParticipation(0);
}
static std::int64_t CountInventory() {
    const auto& marks = User::NewMarkContainer();
    std::int64_t count = marks.GetMarkCount(EnumNewMark::CommanderEquipment);
    // Counts stacks in the bag rather than marks. Marks and items are matched by KIND, so a mark
    // whose kind lies in two stacks that aren't used up adds 2, and a mark whose stacks are at 0
    // adds nothing.
    for (const ObjID& mark : marks.GetCollection(EnumNewMark::Item)) {  // some marks are of items that are gone
        count += std::ranges::count_if(User::InventoryContainer().Repository(), [&](const auto& item) {
            return item.first.KIND() == mark.KIND() && item.second->Count() > 0;
        });
    }
    return count;
}
static void OpenInventory() {
    OpenWindow("GUI_InventoryWindow");
}
static std::int64_t CountHeroes() {
    return User::NewMarkContainer().GetMarkCount(EnumNewMark::Hero);
}

// Events

static std::int64_t CountChallengeEvents() {
    const auto& schedules = User::MissionScheduleContainer();
    // Both categories have to be valid before anything is counted; if either one isn't, the result
    // is 0.
    if (!schedules.Check_ValidEventMission(EnumEventCategory::EventNormal) ||
        !schedules.Check_ValidEventMission(EnumEventCategory::EventExtreame)) {
        return 0;
    }
    const auto [normal, extreme] = schedules.Get_NewMissionEventCount();
    return normal + extreme;
}
static std::int64_t CountSpecialEvents() {
    return MissionEventManager::GetAll_NewEventCount() + MissionEventManager::GetAll_EventRewardCount() +
           SpecialEventManager::GetAll_EventRewardCount();
}
static void OpenSpecialEvents() {
    const bool isAny = MissionEventManager::ExistSpecialEvent() || SpecialEventManager::ExistSpecialEvent();
    if (isAny) return void(GUI_EventWindow::OpenUI());
    ToastMessage::Show(Util::Text("E_SPECIAL_EVENT_NONE"));
}
static void OpenEventNotice() {
    if (PaymentManager::ReadyStore()) PaymentManager::GetEventBanner(true, {}, true);
}
static std::int64_t CountAttendance() {
    return User::AttendanceContainer().HasNewMark();
}
static void OpenAttendance() {
    if (!User::AttendanceContainer().OpenAttendances()) ToastMessage::Show(Util::Text("E_ATTENDANCE_NONE"));
}
static std::int64_t CountChronicle() {
    return ChronicleHelper::GetRemainChronicleRewardCount();
}
static void OpenChronicle() {
    GUI_ChronicleWindow::TryOpen();
}
static std::int64_t CountSeasonPass() {
    if (!User::SeasonPassHistoryContainer().CanOpenSeasonPassUI().first) return 0;
    std::int64_t count = 0;
    for (const ObjID& event : MissionEventManager::Get_PassEventList(EnumPassCategory::Season)) {
        const auto schedule = MissionEventManager::Get_ScheduleObj(event);
        // A listed event may have no schedule object; it then adds nothing to the sum.
        if (!schedule) continue;
        count += User::PassRewardContainer().Get_AvailableRewardCount(EnumPassCategory::Season, schedule.get());
    }
    return count;
}
static bool HasNewSeason() {
    const auto& seasons = User::SeasonPassHistoryContainer();
    // Stays true until the local data names the current season as the last one started. ShowBadge
    // hands this to SetCount, which shows an N if there is no count to show.
    return seasons.CanOpenSeasonPassUI().first && LocalData::LastStartedSeasonpass != seasons.CurrentSeason();
}
static void OpenSeasonPass() {
    const auto [can, why] = User::SeasonPassHistoryContainer().CanOpenSeasonPassUI();
    can ? OpenWindow("GUI_SeasonPassWindow") : void(ToastMessage::Show(why));
}
static std::int64_t CountEvents() {
    // Calls the counting functions directly and not through CountOf, so the tests for a guest or a
    // locked part are made once for the whole group, by the entry of EventGroup.
    return CountSpecialEvents() + CountChallengeEvents() + CountAttendance() + CountSeasonPass() + CountChronicle();
}

struct FixedShortcut {
    Slot slot;
    EnumMainUICategory part;  // counts are 0 until the player has unlocked this part of the screen
    std::int64_t (*count)();  // null: always 0
    void (*open)();           // null: does nothing
    bool isOfHome = false;    // not for guests on another server
};
static constexpr EnumMainUICategory kAlways = EnumMainUICategory::None;
// The order of the rows has to follow eCategory, because Of uses the slot's number as the index: a
// row put in the wrong place would give a button the count and the window of another. EventGroup
// has no opening function, since OnClickShortCut unfolds the group itself.
static constexpr FixedShortcut kFixed[] = {
    {Slot::Guild, EnumMainUICategory::Guild, &CountGuild, &OpenGuild},
    {Slot::Mail, EnumMainUICategory::Mail, &CountMail, &OpenMail},
    {Slot::Inventory, EnumMainUICategory::Inventory, &CountInventory, &OpenInventory},
    {Slot::Herocamp, kAlways, nullptr, nullptr},
    {Slot::HeroScout, kAlways, nullptr, nullptr},
    {Slot::ChallengeEvent, kAlways, &CountChallengeEvents, &Util::OpenChallengeEvent, true},
    {Slot::SpecialEvent, kAlways, &CountSpecialEvents, &OpenSpecialEvents, true},
    {Slot::HeroGroup, EnumMainUICategory::Squad, &CountHeroes, &Util::OpenHeroCamp},
    {Slot::EventGroup, EnumMainUICategory::Event, &CountEvents, nullptr, true},
    {Slot::EventNotice, kAlways, nullptr, &OpenEventNotice, true},
    {Slot::Weekly, kAlways, &CountAttendance, &OpenAttendance, true},
    {Slot::Chronicle, kAlways, &CountChronicle, &OpenChronicle, true},
    {Slot::SeasonPass, kAlways, &CountSeasonPass, &OpenSeasonPass},
};
static const FixedShortcut& Of(Slot slot) {
    return kFixed[static_cast<std::size_t>(slot)];
}
static std::int64_t CountOf(Slot slot) {
    const FixedShortcut& shortcut = Of(slot);
    const bool isAway = shortcut.isOfHome && RuntimeData::IsInAwayServer();
    // The counting function isn't called at all for a guest on a home shortcut or for a part that
    // is still locked, so a 0 from here can also mean that nothing was counted.
    if (!shortcut.count || isAway) return 0;
    return shortcut.part == kAlways || Util::MainUIConditionCheck(shortcut.part) ? shortcut.count() : 0;
}

void GUI_MainRightMenuBar::ShortCutSlot::SetCount(std::int64_t count, bool isNew) {
    constexpr std::int64_t kMost = 99;
    // A count of 120 gives "99+", 99 gives "99", and 0 gives "N" if isNew is set and an empty text
    // if not. An empty text hides both the label and the nudge, so a caller that wants a nudge of
    // its own has to set it after this call, as ShowHeroes does.
    lblCount->text = count > kMost ? "99+" : count > 0 ? std::to_string(count) : isNew ? "N" : "";
    lblCount->object().setActive(!lblCount->text.empty());
    goNudge->setActive(!lblCount->text.empty());
}
GUI_MainRightMenuBar::ShortCutSlot& GUI_MainRightMenuBar::GetShortCutSlot(eCategory category) const {
    return m_shortCutSlots[static_cast<std::size_t>(category)];
}

// The window

void GUI_MainRightMenuBar::OnBuilt() {
    using Me = GUI_MainRightMenuBar;
    Draws(&Me::ShowRightGroup);
    Draws(&Me::ShowGuild,
          {ID::DATA_BASE_INFO_GUILD_BUILDING_STATUS, ID::DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY,
           ID::DATA_BASE_INFO_GUILD_JOIN_APPLY, ID::FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER,
           ID::FIELD_GUILD_GEM_MINE_HARVEST, ID::DATA_BASE_INFO_GUILD_MEMBER, ID::DATA_BASE_INFO_GUILD_FESTIVAL_MISSION,
           ID::DATA_BASE_INFO_GUILD_CLIENT_NUDGE_REMOVED, ID::DATA_BASE_INFO_GUILD_RESEARCH,
           ID::DATA_BASE_INFO_GUILD_MEMBER_WORKER, ID::DATA_BASE_INFO_GUILD_GEM_MINE, ID::DATA_BASE_INFO_FIELDTASK,
           ID::DATA_BASE_INFO_GUILD_GIFT, ID::DATA_BASE_INFO_CITY_REWARD, ID::DATA_BASE_INFO_NEWMARK,
           ID::DATA_BASE_INFO_GUILD, ID::DATA_BASE_INFO_GUILD_FESTIVAL_POINT_REWARD,
           ID::DATA_BASE_INFO_GUILD_FESTIVAL_BASE, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
    Draws(&Me::ShowInventory, {ID::DATA_BASE_INFO_NEWMARK, ID::DATA_BASE_INFO_ITEM});
    Draws(&Me::ShowEvents,
          {ID::DATA_BASE_INFO_NEWMARK, ID::DATA_BASE_INFO_ACHIEVEMENT_EVENT, ID::DATA_BASE_INFO_POINTREWARD,
           ID::DATA_BASE_INFO_PASS_EVENT, ID::DATA_BASE_INFO_ATTENDANCE, ID::DATA_BASE_INFO_MISSION_SCHEDULE,
           ID::DATA_BASE_INFO_SEASON_PASS_HISTORY, ID::DATA_BASE_INFO_WORLD_MISSION,
           ID::DATA_BASE_INFO_WORLD_MISSION_HISTORY, ID::SHOP_CATALOGUE_CHANGED});
    Draws(&Me::ShowHeroes, {ID::DATA_BASE_INFO_NEWMARK, ID::DATA_BASE_INFO_HERO});
    Draws(&Me::ShowMail,
          {ID::UI_MAIL_DELETE, ID::UI_MAIL_NEWMARK_RELOAD, ID::UI_MAIL_REWARD_RECEIVE, ID::DATA_BASE_INFO_MAIL_DETAIL});
    Draws(&Me::ShowShortcuts, {ID::UI_SERVER_INVASION_SCORE_INFO});
    Draws(&Me::ShowOffers, {ID::DISPATCH_SHOP_REFRESH_DATA});
    for (const FixedShortcut& shortcut : kFixed) {
        BindControlEvent(GetShortCutSlot(shortcut.slot).btnAction, &Me::OnClickShortCut, shortcut.slot);
    }
    // With these slots under one parent, switching EventButtonGroup on or off shows or hides them
    // together.
    for (const Slot slot : {Slot::ChallengeEvent, Slot::SpecialEvent, Slot::EventNotice, Slot::Weekly, Slot::Chronicle,
                            Slot::SeasonPass}) {
        GetShortCutSlot(slot).goRoot->setParent(EventButtonGroup);
    }
    m_goGuildTaxNoticeRoot->setActive(false);
    m_ShopNewNotice->setActive(false);
    SeamlessManager::ShowLevelChanged.add({this, &Me::OnShowLevel});
    // Both sheets hold Shortcut items, so the same two handlers serve both.
    for (const Ref<UISheet>& sheet : {Ref<UISheet>(sheetDynamicSlot), Ref<UISheet>(sheetDynamicSlotCenter)}) {
        BindSheetEvent(sheet, eSheetEvent::ItemClicked, &Me::OnClickDynamic);
        BindSheetEvent(sheet, eSheetEvent::ItemNotify, &Me::OnClickInfo);
    }

    RefreshOn({ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_RESOURCEPOINT},
              &Me::ShowBadges);
    RefreshOn({ID::DATA_BASE_INFO_SERVER_INVASION_STATE}, &Me::AskForInvasion);
    ReceiveGameEvent(&Me::OnItemsChanged);
    ReceiveGameEvent(ID::DATA_BASE_INFO_MAIL, &Me::OnMailCame);
    ReceiveGameEvent(&Me::OnPopupClosed);
    ReceiveGameEvent(&Me::OnTaxGained);
    Every(300ms, &Me::ShowShortcuts);
    Every(1s, &Me::Tick);
    // The table gives the interval in seconds. It is raised to at least 1 before it is turned into
    // milliseconds: 2.5 gives 2500, and 0 gives 1000 instead of a timer without a pause.
    Every(std::chrono::milliseconds(static_cast<std::int64_t>(
              std::max(1.f, +COMMON_SERVER_MATCH_INFO::SERVER_INVASION_REFRESH_INTERVAL) * 1000)),
          &Me::AskForInvasion);
}

void GUI_MainRightMenuBar::OnOpened(const Param&) {
    OnAppearMenu();
    // Each opening starts with the menu folded and with the glows and notices off. The guild's
    // plain icon is set again too, because InviteToGuild swaps it for the gold one.
    EventButtonGroup->setActive(false);
    for (const ShortCutSlot& slot : m_shortCutSlots) slot.goStartFxRoot->setActive(false);
    m_GuildJoinNotice->setActive(false);
    m_goGuildTaxNoticeRoot->setActive(false);
    m_ShopNewNotice->setActive(false);
    Util::SpriteTo(GetShortCutSlot(Slot::Guild).sprIcon, "SPR_MAIN_GUILD_ICON");
    // Uses the last known answer for now; the reply to the request on the next line corrects it.
    GetShortCutSlot(Slot::EventNotice).goRoot->setActive(m_existEventNotice);
    AskForEventNotice();
    // The daily city reward is part of the guild badge, so a player without a guild has no need of
    // this request.
    if (!User::Instance().GuildID.IsEmpty()) User::CityRewardContainer().CheckRequestCondition_DailyReward();
}

// At home the view always counts as near; on any other stage it depends on the view type. The
// right group and the mail effect are shown just when this holds.
static bool IsNear() {
    return GameFlow::IsAt(StageType::StageTerritory) || SeamlessManager::LODViewType() == EnumLODViewType::Model;
}
void GUI_MainRightMenuBar::ShowRightGroup() {
    m_goGroup_RightAppear->setActive(IsNear());
}
void GUI_MainRightMenuBar::OnClosed(bool) {
    OnDisappearMenu();
    mailEffect.Show({});
    m_taxes.clear();
}
void GUI_MainRightMenuBar::OnShowLevel(const ZoomParam&) {
    // Zoom changes can arrive while the bar is closed, as the subscription is made in OnBuilt and
    // not at each opening. The group and the mail are redrawn because both depend on IsNear.
    if (!IsOpened()) return;
    ShowRightGroup();
    ShowMail();
}

// Event buttons, and taps

void GUI_MainRightMenuBar::CloseMenu(std::function<void()> then) {
    GUIScene* const scene = GUIScene::Instance();
    auto* const bar = scene ? scene->GetDisplay<GUI_MainRightMenuBar>() : nullptr;
    if (bar && bar->IsOpened() && bar->EventButtonGroup->active()) {
        bar->m_fold.stop();  // the last tap counts
        bar->m_fold = bar->run(bar->Fold(std::move(then)));
    } else if (then) {
        then();
    }
}
Routine GUI_MainRightMenuBar::Fold(std::function<void()> then) {
    co_await Play(EventGroupAnimator, "fx_ui_group_eventmenu_close");
    // The group has to stay active until the closing animation has ended. It is switched off
    // before the action runs, so an action that calls CloseMenu again finds the menu folded and
    // goes straight on.
    EventButtonGroup->setActive(false);
    if (then) then();
}
static void OpenFixed(Slot slot) {
    const FixedShortcut& shortcut = Of(slot);
    // Comes before the test for guests, so an entry without an opening function stays silent on
    // another server too.
    if (!shortcut.open) return;
    if (shortcut.isOfHome && RuntimeData::IsInAwayServer()) {
        ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    } else {
        shortcut.open();
    }
}
void GUI_MainRightMenuBar::OnClickShortCut(eCategory category) {
    // Any tap while the menu is open folds it first. A tap on EventGroup itself then reaches
    // OpenFixed, where its entry has no opening function, so the tap simply closes the menu.
    if (EventButtonGroup->active()) return CloseMenu([category] { OpenFixed(category); });
    if (category != Slot::EventGroup) return OpenFixed(category);
    GetShortCutSlot(Slot::EventNotice).goRoot->setActive(m_existEventNotice);
    EventButtonGroup->setActive(true);
    AskForEventNotice();
}
void GUI_MainRightMenuBar::AskForEventNotice() {
    if (!PaymentManager::ReadyStore()) return;  // asked again when the event buttons next open
    // The reply can come after the bar is gone, so the callback holds a Ref and tests it instead
    // of using the bar directly. A failed request counts as having no notice, just like an empty
    // list, and hides the slot.
    const auto take = [bar = Ref(this)](const EventBannerInfoResponse& reply) {
        if (!bar) return;
        bar->m_existEventNotice = reply.ResultCode == ErrorCode::Success && !reply.UserEventBannerInfos.empty();
        bar->GetShortCutSlot(Slot::EventNotice).goRoot->setActive(bar->m_existEventNotice);
    };
    PaymentManager::GetEventBanner(false, take);
}

// Badges

void GUI_MainRightMenuBar::ShowBadge(eCategory category) {
    GetShortCutSlot(category).SetCount(CountOf(category), category == Slot::SeasonPass && HasNewSeason());
}
void GUI_MainRightMenuBar::ShowBadges() {
    ShowGuild();
    ShowInventory();
    ShowEvents();
    ShowHeroes();
    ShowMail();
}
void GUI_MainRightMenuBar::ShowEvents() {
    for (const Slot slot : {Slot::Chronicle, Slot::SpecialEvent, Slot::ChallengeEvent, Slot::Weekly, Slot::EventGroup,
                            Slot::EventNotice, Slot::SeasonPass}) {
        ShowBadge(slot);
    }
    // On another server the title is the one for a running season, and the season's own state
    // isn't asked.
    const bool goesOn = RuntimeData::IsInAwayServer() ||
                        User::SeasonPassHistoryContainer().CurrentState() == EnumSeasonPassState::Progress;
    GetShortCutSlot(Slot::SeasonPass).lblTitle->text =
        Util::Text(goesOn ? "COMMON_UI_SEASON_PASS_ICON" : "COMMON_PASS_SEASONEND");
}
void GUI_MainRightMenuBar::ShowHeroes() {
    // Has to come first: SetCount sets the nudge from the count, and the code below then sets it
    // again from the possible upgrades, which is the value that stays.
    ShowBadge(Slot::HeroGroup);
    const ShortCutSlot& slot = GetShortCutSlot(Slot::HeroGroup);
    const bool counts = Util::MainUIConditionCheck(EnumMainUICategory::Squad);
    const bool canGrade = counts && Util::CanAnyHeroGradeUp();
    // A grade-up goes before a level-up. This test is made only if no grade-up is possible, so at
    // most one of the two is true and the sprite can be chosen by canGrade alone. While the squad
    // part is locked, both are false.
    const bool canLevel = counts && !canGrade &&
                          Util::CanBestLvHeroLevelUp(COMMON_CONST_INFO::HERO_LEVEL_UP_NUDGE_MIN_HQ_LEVEL,
                                                     COMMON_CONST_INFO::HERO_LEVEL_UP_NUDGE_MAX_HQ_LEVEL);
    slot.goNudge->setActive(canGrade || canLevel);
    Util::SpriteTo(slot.sprNudge, canGrade ? "SPR_GRADE_UP_NUDGE" : "SPR_LEVEL_UP_NUDGE");
}
void GUI_MainRightMenuBar::OnItemsChanged(const DATA_BASE_INFO_ITEM& changed) {
    // One event can carry many items; the heroes are checked again only if at least one of them
    // matters for upgrades.
    const bool concerns = std::ranges::any_of(changed.updatedItemDic, [](const auto& item) {
        return item.first.Category() == EnumCategory::Item && Util::IsRelatedWith_HeroUpgrade(item.first);
    });
    if (concerns) ShowHeroes();
}
void GUI_MainRightMenuBar::RefreshUI_HeroGroup(bool UseRate) {
    GUI_Utility::OpenMiniProductGuideToolTip(static_cast<int>(Slot::HeroGroup),
                                             GetShortCutSlot(Slot::HeroGroup).Tooltip_Pos, Vec3(1.5f), {}, UseRate);
}
void GUI_MainRightMenuBar::PlayInventoryInsertAnimation() {
    GetShortCutSlot(Slot::Inventory).animator->play("gui_mainrightmenubar_sack_start");
}

// Mail: its button swings while there is something to read

static Animator* AnimatorIn(SceneObject* effect) {
    const auto all = effect ? effect->getAll<Animator>(true) : std::vector<Animator*>();
    return all.empty() ? nullptr : all.front();
}
void GUI_MainRightMenuBar::ShowMail() {
    ShowBadge(Slot::Mail);
    const bool waits = CountOf(Slot::Mail) > 0;
    GetShortCutSlot(Slot::Mail).goStartFxRoot->setActive(waits);
    // Lets a running arrival animation finish, since ShowReceivedMail turns to the loop by itself
    // at its end. In the other cases the routine is stopped before the state below is set; left
    // running, it would later switch the swing back on.
    if (waits && m_mailArrival && IsNear()) return;
    m_mailArrival.stop();
    // The swing is about to be switched off, and without this reset the button would stay at the
    // angle it had just reached.
    if (!waits) m_TwMailLoop->object().localRotation = {};
    m_TwMailLoop->setEnabled(waits);
    // The effect needs a near view, while the swing above goes on at any distance. An empty key
    // takes the effect away, and made is null then.
    Animator* const made = AnimatorIn(mailEffect.Show(waits && IsNear() ? "FX_UI_MAIL" : ""));
    if (made) made->play("fx_ui_mail_loop");
}
void GUI_MainRightMenuBar::OnMailCame() {
    // Sets the badge and the glow. If the view is near, the arrival animation started below then
    // takes over from the loop. Another mail that comes during the animation starts it from the
    // beginning.
    ShowMail();
    if (CountOf(Slot::Mail) < 1 || !IsNear()) return;
    m_mailArrival.stop();
    m_mailArrival = run(ShowReceivedMail());
}
Routine GUI_MainRightMenuBar::ShowReceivedMail() {
    m_TwMailLoop->object().localRotation = {};
    m_TwMailLoop->setEnabled(false);
    // ShowMail may just have put up an effect with the same key. It is taken away first, so that
    // the start animation begins on a newly shown one.
    mailEffect.Show({});
    // The effect can be taken away during the wait below, so the animator is held as a Ref and
    // tested again before the loop is played.
    const Ref<Animator> animator = AnimatorIn(mailEffect.Show("FX_UI_MAIL"));
    co_await Play(animator, "fx_ui_mail_start");
    m_TwMailLoop->setEnabled(true);
    if (animator) animator->play("fx_ui_mail_loop");
}

// Changes that come with time

void GUI_MainRightMenuBar::Tick() {
    // These values can change as time passes without a data event, so they are compared once a
    // second.
    const std::tuple now(GuildManager::GetNewMarkCount_Attend(), GuildManager::GetNewMarkCount_InvaderDefense(),
                         ChronicleHelper::GetChronicleTimeCount(), User::AttendanceContainer().HasNewMark());
    // The exchange stores the new values and gives back the old ones in one step. The badges are
    // redrawn only if at least one value differs: when the attendance count goes from 0 to 1, the
    // guild and event badges are both drawn once, and the next tick finds the tuples equal.
    if (std::exchange(m_byTime, now) != now) ShowGuild(), ShowEvents();

    // The condition can hold for several ticks until newer data has come in, which is why the
    // request goes through AskOnce.
    if (User::AdHistoryContainer().IsOfEarlierDay())
        AskOnce<proto::GS_ADVERTISE_REFRESH_ACK>(SendHandle::SendGS_ADVERTISE_REFRESH_REQ);

    const auto mission =
        User::MissionContainer().GetMission(static_cast<std::uint64_t>(COMMON_CONST_INFO::GUILD_ICON_CHANGE_CONDITION));
    // The player is invited only on the home server, without a guild, with no GuildJoinReward
    // points, and once the mission named by the constant has left the state MissionProcessing. If
    // that mission isn't found, there is no invitation.
    const bool isInvited = !RuntimeData::IsInAwayServer() && User::Instance().GuildID.IsEmpty() &&
                           User::ResourcePointContainer().GetAmount(EnumResourcePoint::GuildJoinReward) < 1 &&
                           mission && mission->State != EnumMissionState::MissionProcessing;
    // Acts only when the wish and the running routine disagree, so a tick doesn't start the
    // invitation again. It doesn't begin while tax notices are running, but one that already runs
    // isn't stopped by them.
    if (!isInvited && m_inviteToGuild) {
        m_inviteToGuild.stop();
    } else if (isInvited && !m_inviteToGuild && !m_showTaxes) {
        m_inviteToGuild = run(InviteToGuild());
    }
}

// Asks how the server invasion stands while its shortcut is shown, or while the current match is unknown.
void GUI_MainRightMenuBar::AskForInvasion() {
    const auto& invasion = ServerInvasionManager::Instance();
    const bool isShown = sheetDynamicSlotCenter->FindItemIndexByData<Shortcut>([](const Shortcut& shown) {
        return shown.kind == eDynamicSlotCategory::ServerInvasion;
    }) >= 0;
    // Covers the case in which no shortcut can ask yet: a season is known but its current match
    // isn't. World war servers, and players for whom the chronicle's requirement isn't open, are
    // left out.
    const bool lacksMatch = invasion.SeasonInfo && !invasion.GetCurrentMatchInfo() &&
                            !RuntimeData::IsServerType(EnumGameServerType::WorldWar) &&
                            ChronicleHelper::VerifyRequirement(EnumChronicleCategory::ServerInvasion, 0).open;
    // A shown shortcut asks again only if there is match information to bring up to date.
    if ((isShown && invasion.MatchInfo) || lacksMatch) SendHandle::SendInvasionInfo();
}

// Shortcuts that come and go

void GUI_MainRightMenuBar::ShowShortcuts() {
    const int places = COMMON_CONST_INFO::CONST_CUT_UI_SHOW;
    std::vector<Shortcut> upper = UpperShortcuts();
    // With fewer shortcuts than places nothing has to be folded, so the player's earlier choice is
    // forgotten and the list starts folded when it next grows too long. With 5 places, 4 shortcuts
    // reset both flags and 5 keep them. The size has to be read before the list is moved away on
    // the next line.
    if (static_cast<int>(upper.size()) < places) m_unfolded = m_cutSeen = false;
    sheetDynamicSlot->ShowItems<ShortcutBlock>(Folded(std::move(upper), places, m_unfolded, m_cutSeen),
                                               &Shortcut::kind);
    sheetDynamicSlotCenter->ShowItems<ShortcutBlock>(CentreShortcuts(), &Shortcut::kind);
}
void GUI_MainRightMenuBar::OnClickDynamic(Shortcut& shortcut) {
    // The Cut entry stands for no window: it folds or unfolds the list and marks the entry as
    // seen. The list is drawn again at once, so the tap doesn't have to wait for the next 300 ms
    // tick.
    if (shortcut.kind != eDynamicSlotCategory::Cut) return OpenShortcut(shortcut.kind);
    m_unfolded = !m_unfolded;
    m_cutSeen = true;
    ShowShortcuts();
}
void GUI_MainRightMenuBar::OnClickInfo(Shortcut& shortcut) {
    // The world city has its own popup; any other shortcut with an info button passes on the city
    // stored in its item.
    if (shortcut.kind == eDynamicSlotCategory::WorldCity) return OpenWindow("GUI_WorldCityPopup");
    GUI_CitySeizeSituationPopup::OpenFor(shortcut.city);
}
void GUI_MainRightMenuBar::OnPopupClosed(const UI_POPUP_CLOSE& closed) {
    using enum eDynamicSlotCategory;
    if (closed.ecategory != NewPlayerEvent && closed.ecategory != ExploreBattle && closed.ecategory != NewbiePass) {
        return;
    }
    const int index = sheetDynamicSlot->FindItemIndexByData<Shortcut>(
        [&](const Shortcut& shown) { return shown.kind == closed.ecategory; });
    // If the shortcut has already left the sheet, there is no block for it and nothing is played.
    if (auto* const block = sheetDynamicSlot->GetSheetBlockHandler<ShortcutBlock>(index)) block->PlayCloseEffect();
}

// Notices

namespace {
struct ShownHere {  // shows an object for as long as this exists
    // Meant as a local of a routine: its destructor also runs when the routine is stopped during a
    // wait, so the object is hidden whichever way the routine ends. Copies are forbidden because
    // the end of a copy would hide the object too early. The Ref is tested because the object
    // itself may be gone by then.
    explicit ShownHere(SceneObject& object) : object(object) { object.setActive(true); }
    ShownHere(const ShownHere&) = delete;
    ~ShownHere() {
        if (object) object->setActive(false);
    }
    Ref<SceneObject> object;
};
}  // namespace

void GUI_MainRightMenuBar::OnTaxGained(const UI_SHOW_GUILD_TAX_GAIN_EFFECT& gain) {
    if (gain.dicTax.empty()) return;
    m_taxes.push_back(gain.dicTax);
    // One routine works through the queue, so a gain that comes while it runs is only added and
    // gets its turn later.
    if (!m_showTaxes) m_showTaxes = run(ShowTaxes());
}
Routine GUI_MainRightMenuBar::ShowTaxes() {
    for (; !m_taxes.empty(); m_taxes.pop_front()) {
        auto tax = m_taxes.front().begin();
        // Goes through the rows of the panel and not through the taxes, so the iterator has to be
        // tested before each use. With two taxes, rows 0 and 1 are filled and the others are
        // switched off, which also clears what an earlier gain left there.
        for (std::size_t row = 0; row < m_listGuildTaxNoticeUI.size(); ++row) {
            const bool isUsed = tax != m_taxes.front().end();
            m_listGuildTaxNoticeUI.objectAt(row).setActive(isUsed);
            if (!isUsed) continue;
            Util::SpriteTo(m_listGuildTaxNoticeUI[row].sprIcon,
                           Util::GetIconSpriteKey(EnumCategory::Resource, tax->first));
            m_listGuildTaxNoticeUI[row].lblText->text = "+" + Util::MakeAmountString(tax->second);
            ++tax;
        }
        // Made inside the loop, so the panel is hidden at the end of each round and shown again
        // for the next gain.
        const ShownHere panel(*m_goGuildTaxNoticeRoot);
        m_AnimGuildTaxNotice->play("");
        co_await seconds(4.8);
    }
}

// Has no end of its own: it repeats until Tick stops it, when the player no longer meets the
// conditions for the invitation.
Routine GUI_MainRightMenuBar::InviteToGuild() {
    const ShortCutSlot& guild = GetShortCutSlot(Slot::Guild);
    struct PlainIcon {  // restores the plain icon, however the routine ends
        ~PlainIcon() {
            if (icon) Util::SpriteTo(icon, "SPR_MAIN_GUILD_ICON");
        }
        Ref<Sprite> icon;
    };
    for (;;) {
        {
            // The inner scope ends before the pause, so the three guards put back the plain icon
            // and hide the glow and the notice for the length of the delay. If the routine is
            // stopped while the notice is on view, the same destructors do this work.
            const PlainIcon plainIcon{guild.sprIcon};
            const ShownHere glow(*guild.goStartFxRoot), notice(*m_GuildJoinNotice);
            Util::SpriteTo(guild.sprIcon, "SPR_MAIN_GUILD_GOLD_ICON");
            Util::TextTo(m_lblGuildJoinNotice, "COMMON_MESSAGE_FIRST_JOIN_GUILD_REWARD");
            co_await seconds(COMMON_CONST_INFO::GUILD_FIRST_JOIN_NOTICE_PLAYTIME);
        }
        co_await seconds(COMMON_CONST_INFO::GUILD_FIRST_JOIN_NOTICE_DELAYTIME);
    }
}

// A line about one of the new packages, for the bubble beside the shop's shortcut.
static std::string DrawSpeech() {
    Packages all;
    for (const ShopTabInfoEx& tab : PaymentManager::Instance().m_ShopTabInfos) {
        const Packages more = PaymentManager::PackageShop().GetNewNotifyPackages(tab._groups);
        all.insert(all.end(), more.begin(), more.end());
    }
    // The random index below needs at least one entry. The empty text tells the caller to show no
    // bubble.
    if (all.empty()) return {};
    const std::string speech = all[RandomBelow(all.size())]->RecommendSpeech;
    // Keeps what stands before the first semicolon, so "A;B" gives "A". Without a semicolon, find
    // gives npos and the whole text is kept. The result is still a text key, which the caller
    // passes through Util::Text.
    return speech.substr(0, speech.find(';'));
}
void GUI_MainRightMenuBar::ShowOffers() {
    LocalData::GetKPIProductList();
    TryShowShopBubble();
}
// Shows the bubble at random, and never while the shop's shortcut is the first one.
void GUI_MainRightMenuBar::TryShowShopBubble() {
    constexpr std::size_t kAll = 10'000;
    const int rate = RuntimeData::IsFirstShopIconToolTipOpen ? COMMON_CONST_INFO::SHOP_SPEECH_BUBBLE_FIRST
                                                             : COMMON_CONST_INFO::SHOP_SPEECH_BUBBLE_NORMAL;
    // The rate is out of 10,000 and is compared with a random number from 0 to 9,999: a rate of
    // 2,500 goes on if 2,000 is drawn and gives up if 3,000 is drawn. The player also has to be at
    // home, and there must be something new to tell of.
    if (!GameFlow::IsAt(StageType::StageTerritory) || !PaymentManager::IsNewNotify() ||
        rate < static_cast<int>(RandomBelow(kAll))) {
        return;
    }
    // Cleared as soon as the draw is won, before it is known whether there is a line to show, so
    // later attempts use the normal rate in either case.
    RuntimeData::IsFirstShopIconToolTipOpen = false;
    const int index = sheetDynamicSlot->FindItemIndexByData<Shortcut>(
        [](const Shortcut& shown) { return shown.kind == eDynamicSlotCategory::MainShop; });
    // An index below 1 covers two cases: a negative one means that the shop has no shortcut on
    // view, and 0 means that it is the first. No line is drawn for either.
    const std::string speech = index < 1 ? std::string() : DrawSpeech();
    if (speech.empty()) return;
    // The bubble is placed at the title of the shop's shortcut. If the shortcut has no block at
    // present, the bubble keeps its last position.
    if (const auto* const shop = sheetDynamicSlot->GetSheetBlockHandler<ShortcutBlock>(index)) {
        m_ShopNewNotice->setPosition(shop->lblTitle->object().position());
    }
    // The old bubble has to end before the new one starts, because the guard in ShowShopBubble
    // hides the shared notice when it goes. The other way round, it would hide the new bubble.
    m_shopBubble.stop();
    m_shopBubble = run(ShowShopBubble(Util::Text(speech)));
}
Routine GUI_MainRightMenuBar::ShowShopBubble(std::string text) {
    m_lblShopNewNotice->text = text;
    // Keeps the notice on view during the wait and hides it afterwards, or earlier if a newer
    // bubble stops this routine.
    const ShownHere bubble(*m_ShopNewNotice);
    co_await seconds(COMMON_CONST_INFO::SHOP_SPEECH_BUBBLE_TIME);
}

static const Named<GUI_MainRightMenuBar> s_named;

}  // namespace game
