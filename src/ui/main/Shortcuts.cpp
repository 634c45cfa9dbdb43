/*
 * Works out which shortcuts to offer, what each one shows and what a tap on it opens, and draws
 * them. Each kind has a Look function that reads the current game state and returns the texts,
 * badge and effect, or nothing, which hides the shortcut. The tables kUpper and kCentre pair it
 * with an open function: LookAt walks a table to build a list, and OpenShortcut searches one to
 * answer a tap. No result is kept between the two, so open functions that depend on the state look
 * it up again. Folded shortens a finished list, and ShortcutBlock draws a single entry.
 */
#include "ui/main/Shortcuts.h"

#include <algorithm>

#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/rows/IQDT.h"
#include "data/shown/CityText.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MISSION_USER_SCHEDULE_INFO.h"
#include "events/jobs/RewardJobs.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/ChronicleHelper.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/MissionEventManager.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/PassRewardContainer.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/SiegeWarRelayContainer.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/MainUICondition.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"
#include "platform/shop/Coupons.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "ui/controls/UIEffect.h"
#include "ui/events/GUI_EventNewPopup.h"
#include "ui/events/GUI_ExploreBattleEventPopup.h"
#include "ui/guild/GUI_GuildRaidInfoPopup.h"
#include "ui/shop/OpenShop.h"
#include "ui/shop/ShopEffectController.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

using Kind = eDynamicSlotCategory;
using Look = std::optional<Shortcut>;

static std::string Badge(std::int64_t count) {
    // Zero and less give an empty text, and ShortcutBlock hides a label without text, so no badge
    // reads "0".
    return count > 0 ? std::to_string(count) : std::string();
}
static std::string Countdown(DateTime end) {
    return Util::TimeSpanToDigitalString(Util::GetRemainedTime(end, Util::Negative::Zero));
}
static std::string CountdownOrText(DateTime end, std::string_view textKey) {  // the text while a day or more is left
    // With exactly 24 hours left the text still shows; a minute later the countdown takes over. An
    // end that has passed is also below 24 hours and goes to Countdown.
    return RealTimer::GetTimeSpanFrom(end) < 24h ? Countdown(end) : Util::Text(textKey);
}
static void Open(std::string_view window) {
    if (GUIScene* const scene = GUIScene::Instance()) scene->OpenDisplay(window);
}
static bool IsWorldWar() {
    return RuntimeData::IsServerType(EnumGameServerType::WorldWar);
}

// Shops

static Look LookAdvertise() {
    const auto& history = User::AdHistoryContainer();
    const int adverts = static_cast<int>(COMMON_ADVERTISE_INFO::Instance().GetTABLE().size());
    // Hidden at castle level 1, and once as many daily rewards are complete as the table has rows:
    // with 5 rows, the fifth reward removes the shortcut.
    if (User::CastleLevel() <= 1 || history.GetCompleteRewardCount(EnumAdvertiseType::DailyReward) >= adverts) {
        return {};
    }
    const bool limited = history.IsLimitedRewardState();
    return Shortcut{.title = Util::Text(limited ? "COMMON_UI_ADVERTISING_LIMITED_REWARD" : "SHOP_AD_BUTTON_TITLE"),
                    .badge = history.NewMarkState() > 0 ? "N" : "",
                    .effect = limited ? "FX_UI_STORE" : ""};
}
static void OpenAdvertise() {
    // Asks again instead of relying on what was drawn, as the limited reward may have come or gone
    // since.
    Open(User::AdHistoryContainer().IsLimitedRewardState() ? "GUI_AdItemPopup" : "GUI_AdvertisementDlgPopup");
}

// The shops appear one after the other as the player's headquarters grow.
static bool IsShopShown(int level) {
    // A configured level of 0 or less acts as 1, while 5 means from castle level 5 on. The
    // invasion block applies at any level.
    return User::CastleLevel() >= std::max(level, 1) && !Util::BlockWasforInvasion(Util::WASBlockType::SHOPICON);
}
using Packages = PackageShopInfo::Packages;
static Packages PackagesOf(int subGroup) {
    return PaymentManager::PackageShop().GetPackageListBySubGroup(subGroup);
}
static Look LookPackages(const Packages& packages) {  // shown while the catalogue lists a package
    // The first package speaks for the whole list: its end time is counted down, and if it has no
    // event data the shortcut is hidden even when other packages follow.
    if (packages.empty() || !packages.front()->EventPackageInfo) return {};
    return Shortcut{.time = Countdown(packages.front()->EventPackageInfo->EndTime), .effect = "FX_UI_STORE"};
}

static Look LookMainShop() {
    if (!IsShopShown(COMMON_CONST_INFO::SHOP_SHOP_ICON_ON)) return {};
    // The first banner alone supplies title and effect. The two string views may point into
    // `banners`, so it has to live until the shortcut is built.
    const auto banners = PaymentManager::GetPurchaseBannerList();
    const std::string_view title = banners.empty() ? std::string_view() : banners.front().ShopName_TextKey;
    const std::string_view effect = banners.empty() ? std::string_view() : banners.front().EffectKey;
    const bool hasEffect = !Util::GetUIEffectName(effect).empty();
    // The notification and the coupon mark add 1 each, and GetLvShopNewmark adds its whole number:
    // 1 + 1 + 2 gives a badge of 4. The coupon mark counts only while there are coupons to show.
    const int marks = (PaymentManager::IsNewNotify() ? 1 : 0) +
                      (Util::IsCouponNewMarkOn() && !PaymentManager::Instance().CouponInfos.empty() ? 1 : 0) +
                      LocalData::GetLvShopNewmark();
    // Icon and effect exclude each other: an effect key that resolves to a name replaces the
    // package sprite, and any other key falls back to the sprite.
    return Shortcut{.title = Util::Text(title.empty() ? "UI_MAINPAGE_STORE" : title),
                    .badge = Badge(marks),
                    .icon = hasEffect ? "" : "SPR_PACKAGE_01",
                    .effect = hasEffect ? std::string(effect) : ""};
}
static void OpenShopWindow(std::string_view window) {
    const ShopParam param{.IsBackgroudLoading = true};
    if (PaymentManager::CanOpenShop()) GUIScene::Instance()->OpenDisplay(window, param);
}
static void OpenMainShop() {
    OpenShopWindow("GUI_ShopWindow");
}

static Look LookOneDollarShop() {
    if (!PaymentManager::ReadyStore() || !Util::CanOpenS1Shop() ||
        !IsShopShown(COMMON_CONST_INFO::SHOP_DOLLAR_SHOP_ICON_ON)) {
        return {};
    }
    Look shown = LookPackages(PackagesOf(SubGroupCode::ONE_DALLAR_SHOP));
    // The look is empty when there is no package, so it is tested before the badge is set. Rewards
    // alone don't make the shortcut appear.
    if (shown) shown->badge = Badge(Util::CountS1ShopCanReceiveReward());
    return shown;
}
static void OpenOneDollarShop() {
    OpenShopWindow("GUI_S1Shop");
}

// The weekly shop either appears at a level of its own, or takes the place of the one-dollar shop.
static Look LookWeeklyShop() {
    if (!PaymentManager::ReadyStore()) return {};
    const Look shown = LookPackages(PaymentManager::PackageShop().GetWeeklyShopPackageList());
    // At 0, once the store is ready, the shop shows exactly while the one-dollar shop can't open.
    // No level is checked then, and without packages a shortcut with just the effect is left. With
    // any other value it needs both its level and a package.
    if (COMMON_CONST_INFO::SHOP_TOGGLE_WEEKLYSHOP == 0) {
        return Util::CanOpenS1Shop() ? Look() : shown.value_or(Shortcut{.effect = "FX_UI_STORE"});
    }
    return IsShopShown(COMMON_CONST_INFO::SHOP_WEEKLY_SHOP_ICON_ON) ? shown : Look();
}
static void OpenWeeklyShop() {
    OpenShopWindow("GUI_WeeklyShop");
}

static Look LookFlashSale() {
    std::optional<DateTime> first;
    // Finds the sale that ends first among those neither bought nor expired: with ends at 18:00
    // and 15:00, the countdown runs to 15:00. For the first package value_or yields its own end,
    // so it is compared with itself.
    for (const auto& package : PackagesOf(SubGroupCode::FLASH_SALE_ALL)) {
        if (package->bBuyItem || Util::IsExpiredFlashSale(package)) continue;
        const DateTime end = package->UserFlashSaleInfo->EndTime_UTC;
        first = std::min(first.value_or(end), end);
    }
    // The countdown goes into the title here, not into the time as with the other shops.
    return first ? Look(Shortcut{.title = Countdown(*first)}) : Look();
}
// Drops the job if one of the same type is running or waiting, so that tapping twice doesn't queue
// it twice.
template <class Job>
static void PushOnce(Job job) {
    const bool isComing = SubSequentJobManager::IsCurrentJob<Job>() || SubSequentJobManager::Waiting<Job>();
    if (!isComing) SubSequentJobManager::Push(std::move(job));
}
static void OpenFlashSale() {
    PushOnce(SubSequentJob_ShopFlashSale());
}

static Look LookLimitedShop() {
    if (!Util::CanOpenLimitedShop()) return {};
    std::optional<DateTime> first;
    // Two ends are in play for each package: the one from FindLimit decides whether the package
    // counts, while the countdown uses the one from its event data. The earliest of the latter is
    // kept.
    for (const auto& package : PackagesOf(SubGroupCode::LIMIT_SHOP)) {
        if (!Util::CanBuyLimited(*package)) continue;
        const DateTime end = package->EventPackageInfo->EndTime;
        if (!RealTimer::IsPastTime(Util::FindLimit(package->PackageKind)->EndTime_UTC))
            first = std::min(first.value_or(end), end);
    }
    // Covers both a list with nothing left to buy and an earliest event end that has passed, which
    // the loop doesn't test.
    if (!first || RealTimer::IsPastTime(*first)) return {};
    return Shortcut{
        .time = Countdown(*first), .badge = Badge(LocalData::GetLimitedShopNewmark()), .effect = "FX_UI_STORE"};
}
static void OpenLimitedShop() {
    PushOnce(SubSequentJob_LimitedShop());
}

// Events on the player's own schedule

struct NewUserEvent {
    // What the popup is opened with on a tap. Its eUserSchedule is also compared with the stored
    // last event to decide on the glow.
    GUI_EventNewPopup::PARAM popup;
    std::string_view icon;
    DateTime end;
    int rewards = 0;
};
// `rowOf` takes a group and a kind and returns the row that describes the event's look, or null if
// the caller doesn't want that group; this lets one search serve both sorts of event. The first
// visible event that has a schedule, a row, a look and a group is used, and those lacking one of
// them are skipped.
template <class RowOf>
static std::optional<NewUserEvent> FindNewUserEvent(const RowOf& rowOf) {
    const auto& table = COMMON_MISSION_USER_SCHEDULE_INFO::Instance();
    for (const ObjID& event : MissionEventManager::Get_VisibleEventList(EnumEventCategory::EventUserLife)) {
        const auto schedule = MissionEventManager::Get_ScheduleObj(event);
        const auto* const row = schedule ? table.GetTABLE(schedule->GetKIND()) : nullptr;
        const auto* const look = row ? rowOf(row->GroupID, row->KIND) : nullptr;
        const auto* const group = look ? table.GetGROUP(row->GroupID) : nullptr;
        if (!group) continue;
        // Asks for kind GroupID + 1: in group 300, row 301 supplies the icon even when the running
        // event is row 304, which still supplies UI_Type. Without such a row the icon stays empty.
        const auto* const first = rowOf(row->GroupID, row->GroupID + 1);  // its picture stands for the whole group
        const GUI_EventNewPopup::PARAM popup{static_cast<EnumUserScheduleEvent>(row->GroupID), look->UI_Type,
                                             static_cast<EnumResourcePoint>(group->ResourcePointKIND)};
        const auto missions =
            MissionEventManager::Get_NewUserMissionRewardCount(popup.eUserSchedule, popup.resourcePointKIND);
        // Ends the search instead of moving on, so a completed event hides the shortcut even if a
        // later one in the list would fit.
        if (missions.CompleteState) return {};
        return NewUserEvent{popup, first ? first->IconSprite : "", Util::ConvertUTCSecondsToDateTime(schedule->EndTime),
                            missions.RewardCount};
    }
    return {};
}
static std::optional<NewUserEvent> FindNewPlayerEvent() {
    return FindNewUserEvent([](int group, std::int64_t kind) {
        // NewbieSpecial belongs to the range and NewbieSpecial_End doesn't. The group is tested
        // before the table is asked, so kinds of other groups aren't looked up at all.
        const bool isOne = group >= static_cast<int>(EnumUserScheduleEvent::NewbieSpecial) &&
                           group < static_cast<int>(EnumUserScheduleEvent::NewbieSpecial_End);
        return isOne ? CLIENT_MISSION_SPECIAL_EVENT::Instance().GetNEWPOPUP_EVENT(kind) : nullptr;
    });
}
static std::optional<NewUserEvent> FindExploreBattleEvent() {
    return FindNewUserEvent([](int group, std::int64_t kind) {
        const bool isOne = group == static_cast<int>(EnumUserScheduleEvent::ExploreBattle);
        return isOne ? CLIENT_MISSION_SPECIAL_EVENT::Instance().GetEXPLORE_BATTLE_EVENT(kind) : nullptr;
    });
}
// Rewards and the glow of a new event stay hidden until the player has unlocked this part of the screen.
static Shortcut ShowEvent(EnumMainUICategory part, std::int64_t rewards, bool isSeen) {
    // A locked part doesn't hide the shortcut itself: 3 waiting rewards then give an empty badge
    // and no glow. Once unlocked, a seen event keeps its badge and loses only the glow.
    const bool shown = Util::MainUIConditionCheck(part);
    return {.badge = Badge(shown ? rewards : 0), .effect = shown && !isSeen ? "FX_UI_NEWPLAYER_EVENT_FOCUS" : ""};
}

static Look LookNewPlayerEvent() {
    const auto event = FindNewPlayerEvent();
    if (!event) return {};
    // Compares with the group that was stored last, not with a plain flag, so the glow comes back
    // when another group takes over.
    Shortcut shown = ShowEvent(EnumMainUICategory::Event_NewPlayer, event->rewards,
                               LocalData::NewPlayerEventLastEvent == static_cast<int>(event->popup.eUserSchedule));
    shown.time = CountdownOrText(event->end, "COMMON_UI_NEWBIE_ICON_1");
    shown.icon = event->icon;
    return shown;
}
static void OpenNewPlayerEvent() {
    // Searches anew, so a tap after the event has ended opens nothing.
    if (const auto event = FindNewPlayerEvent()) game::Open<GUI_EventNewPopup>(event->popup);
}
static Look LookExploreBattle() {
    const auto event = FindExploreBattleEvent();
    if (!event) return {};
    Shortcut shown = ShowEvent(EnumMainUICategory::Event_ExploreBattle, event->rewards,
                               LocalData::ExploreBattleEventLastEvent == static_cast<int>(event->popup.eUserSchedule));
    shown.title = Util::Text("COMMON_UI_NEWBIE_ICON_2");
    shown.icon = event->icon;
    return shown;
}
static void OpenExploreBattle() {
    if (const auto event = FindExploreBattleEvent()) game::Open<GUI_ExploreBattleEventPopup>(event->popup);
}

static Look LookNewbiePass() {
    const auto& schedules = User::MissionUserScheduleContainer();
    const auto pass = schedules.GetData(schedules.Get_UserScheduleEvent(EnumUserScheduleEvent::NewbiePass));
    if (!pass) return {};
    const int rewards = User::PassRewardContainer().Get_AvailableRewardCount(EnumPassCategory::Newbie, pass.get());
    const std::int32_t mostPoints = PassRewardContainer::GetFinalTierPoint(EnumPassCategory::Newbie, pass->GetKIND());
    const bool hasAllPoints = User::ResourcePointContainer().GetAmount(pass->GetResourcePoint()) >= mostPoints;
    // Three things together retire the pass: no reward left to collect, the points of the last
    // tier reached, and the pass bought. With 1000 of 1000 points but no purchase it stays, and so
    // does a bought pass with a reward waiting.
    const bool isDone =
        rewards < 1 && hasAllPoints && PassRewardContainer::IsBought(EnumPassCategory::Newbie, pass->GetKIND());
    // A last tier below 1 point hides the pass as well, whether or not rewards are reported.
    if (isDone || mostPoints < 1) return {};
    Shortcut shown = ShowEvent(EnumMainUICategory::Event_NewbiePass, rewards, LocalData::NewbiePassEventFirstActive);
    shown.time = CountdownOrText(Util::ConvertUTCSecondsToDateTime(pass->EndTime), "COMMON_UI_NEWBIE_ICON");
    return shown;
}
static void OpenNewbiePass() {
    Open("GUI_NewbiePassPopup");
}

// Wars and guild events

static Look LookCityOccupation() {
    const auto relay = IsWorldWar() ? nullptr : Global::SiegeWarRelayContainer().GetShownRelayObj();
    if (!relay) return {};
    const auto* const city = Util::CityRowOf(relay->cCityID);
    // The city counts as held only if a status is set and a guild is named. Otherwise the text for
    // a city without an owner appears, in grey.
    const bool isHeld = relay->eStatus != EnumSiegeWarRelay::None && !relay->strSeizeGuild.empty();
    // The city ID isn't drawn as text; OnUpdatedBlock uses it to open the info panel when a new
    // city comes up. If the city has no table row, the title merely lacks the grade.
    return Shortcut{
        .title = Util::Text("COMMON_UI_OCCUPATION_NOTICE") + " " + (city ? Util::TextCityGradeName(*city) : ""),
        .description = isHeld ? Util::TextFormat("COMMON_OCCUPATION_OWN_GUILD", relay->strSeizeGuild)
                              : Util::Text("COMMON_OCCUPATION_NO_OWNER_GUILD"),
        .city = relay->cCityID,
        .isGray = !isHeld};
}
// Takes a TimeSpan where Countdown takes a DateTime. The round ends of the guild events are given
// this way and are compared through GameTimer, not RealTimer, so the two helpers aren't
// interchangeable.
static std::string CountdownInGame(TimeSpan end) {
    return Util::TimeSpanToDigitalString(Util::GetRemainedTime(end, Util::Negative::Zero));
}
static std::string TextOfRound(const GuildInvaderEventObj& event) {
    return Util::TextFormat("GUILD_INVADER_EVENT_ROUND", event.Round);
}
static Look LookInvaderDefense() {
    const auto defense = MyGuild::GuildInvaderEventContainer().Defense();
    if (!defense || defense->CalcState() != GuildInvaderState::Processing) return {};
    // With the battle ending at 10:00 and the round at 10:30, a look at 10:10 counts down the
    // remaining 20 minutes. During the battle the time stays empty and just the round is named.
    const bool isPause =  // between a round's battle and the next round
        GameTimer::IsPastTime(defense->RoundBattleEndTime) && GameTimer::IsFutureTime(defense->RoundEndTime);
    return Shortcut{.description = TextOfRound(*defense),
                    .time = isPause ? CountdownInGame(defense->RoundEndTime) : ""};
}
static void OpenInvaderDefense() {
    Open("GUI_GuildInvaderDefenseWindow");
}
static Look LookInvaderRaid() {
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    if (!raid) return {};
    // Tested before the state, because a raid whose reward can be collected need not be Processing
    // any more and would be dropped by the check below.
    if (GuildManager::CanReceiveInvaderRaidReward() == GuildManager::FailedReason::NONE) {
        return Shortcut{.description = Util::Text("GUILD_INVADER_EVENT_REWARD"),
                        .time = Countdown(raid->RewardTime),
                        .badge = Badge(1)};
    }
    if (raid->CalcState() != GuildInvaderState::Processing) return {};
    return Shortcut{.description = TextOfRound(*raid), .time = CountdownInGame(raid->RoundEndTime)};
}
static void OpenInvaderRaid() {
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    // Everything but a completed raid, no raid at all included, opens on the Status tab.
    const bool isOver = raid && raid->CalcState() == GuildInvaderState::Complete;
    using enum GUI_GuildRaidInfoPopup::Tab;
    Open<GUI_GuildRaidInfoPopup>({.tab = isOver ? Reward : Status});
}

static bool IsInvasionShown(const ServerInvasionManager& invasion) {
    // World war servers don't offer the invasion. Elsewhere the chronicle requirement must be open
    // and the manager must have something to show.
    return !IsWorldWar() && ChronicleHelper::VerifyRequirement(EnumChronicleCategory::ServerInvasion, 0).open &&
           invasion.IsShown();
}
static Look LookServerInvasion() {
    const auto& invasion = ServerInvasionManager::Instance();
    if (!IsInvasionShown(invasion)) return {};
    const InvasionStep step = invasion.Step();
    // An end that has passed is raised to the present, so the countdown has nothing negative to
    // work with.
    const DateTime end = std::max(Util::ConvertUTCSecondsToDateTime(step.end), RealTimer::Now());
    // A step without a text key has no description, and the text for the end of the season
    // replaces its countdown. The key also sets isInvading below, so renaming it changes more than
    // the wording.
    return Shortcut{.description = step.textKey.empty() ? std::string() : Util::Text(step.textKey),
                    .time = step.textKey.empty() ? Util::Text("COMMON_SERVER_INVASION_SEASONEND") : Countdown(end),
                    .badge = Badge(User::NewMarkContainer().GetMarkCount(EnumNewMark::ServerInvasion)),
                    .homeScore = *Format("{0:n0}", invasion.Own().score),
                    .awayScore = *Format("{0:n0}", invasion.Other().score),
                    .isInvading = step.textKey == "COMMON_SERVER_INVASION_INVADING"};
}
static void OpenServerInvasion() {
    Open("GUI_ServerInvasionPopup");
}

static Look LookWorldCity() {
    constexpr std::int64_t kShownAfter = 60 * 60;
    if (!IsWorldWar()) return {};
    const auto cities = Field::FieldObjectContainer().Cities();
    // One city is enough, and it can qualify by any of three tests: a siege under way, a next
    // start that is set, or CheckShowWorldWarSiege with the limit above.
    const bool isOne = std::ranges::any_of(cities, [](const auto& city) {
        return city->IsDuringSiegeWar() || city->NextStartRealTime > 0 ||
               Util::CheckShowWorldWarSiege(*city, kShownAfter);
    });
    // Look(Shortcut()) is a shortcut that is shown without texts of its own, while Look() is a
    // hidden one. The block draws it by the kind that LookAt fills in.
    return isOne ? Look(Shortcut()) : Look();
}

// All shortcuts, in the order of the lists

struct ShortcutKind {
    Kind kind;
    Look (*look)();            // empty: the shortcut isn't shown
    void (*open)() = nullptr;  // null: the block has buttons of its own
};
// The kinds here must lie below Kind::_TOP_END_, and those in kCentre must not: OpenShortcut picks
// the table by that border, so an entry in the wrong table would be drawn but ignore taps.
static constexpr ShortcutKind kUpper[] = {
    {Kind::Advertise, &LookAdvertise, &OpenAdvertise},
    {Kind::MainShop, &LookMainShop, &OpenMainShop},
    {Kind::OneDallarShop, &LookOneDollarShop, &OpenOneDollarShop},
    {Kind::Weekly, &LookWeeklyShop, &OpenWeeklyShop},
    {Kind::NewPlayerEvent, &LookNewPlayerEvent, &OpenNewPlayerEvent},
    {Kind::ExploreBattle, &LookExploreBattle, &OpenExploreBattle},
    {Kind::NewbiePass, &LookNewbiePass, &OpenNewbiePass},
    {Kind::FlashSale, &LookFlashSale, &OpenFlashSale},
    {Kind::LimitedShop, &LookLimitedShop, &OpenLimitedShop},
};
static constexpr ShortcutKind kCentre[] = {
    {Kind::CityOccupation, &LookCityOccupation},
    {Kind::InvaderDefense, &LookInvaderDefense, &OpenInvaderDefense},
    {Kind::InvaderRaid, &LookInvaderRaid, &OpenInvaderRaid},
    {Kind::ServerInvasion, &LookServerInvasion, &OpenServerInvasion},
    {Kind::WorldCity, &LookWorldCity},
};

static std::vector<Shortcut> LookAt(std::span<const ShortcutKind> kinds) {
    std::vector<Shortcut> shown;
    for (const ShortcutKind& kind : kinds) {
        // Asked anew on each call, so a list is a snapshot: its countdowns and badges stand still
        // until it is built again.
        Look look = kind.look();
        if (!look) continue;
        // The Look functions don't set the kind. Taking it from the table keeps the drawn block
        // and the tap on the same entry.
        look->kind = kind.kind;
        shown.push_back(std::move(*look));
    }
    return shown;
}
std::vector<Shortcut> UpperShortcuts() {
    return LookAt(kUpper);
}
std::vector<Shortcut> CentreShortcuts() {
    return LookAt(kCentre);
}
void OpenShortcut(Kind kind) {
    const std::span<const ShortcutKind> kinds =
        kind < Kind::_TOP_END_ ? std::span<const ShortcutKind>(kUpper) : kCentre;
    const auto found = std::ranges::find(kinds, kind, &ShortcutKind::kind);
    // A kind in neither table, such as Cut, or one without an open function is ignored, so callers
    // may pass any kind.
    if (found != kinds.end() && found->open) found->open();
}

// One place is kept for the fold button. With 8 shortcuts and 6 places, `room` is 5: folded, the
// result is 5 shortcuts and the button; unfolded, all 8 and the button. A list of 5 or fewer comes
// back unchanged, without a button. std::max keeps the subtraction from wrapping around at 0
// places, where the list is returned as it is.
std::vector<Shortcut> Folded(std::vector<Shortcut> all, int places, bool unfolded, bool seen) {
    const auto room = static_cast<std::size_t>(std::max(places, 1)) - 1;
    if (places < 1 || all.size() <= room) return all;
    // Views the elements of `all`, so it has to be read before the resize below removes them.
    // Unfolded, it is empty, and `seen` alone decides on the badge.
    const auto hidden = std::span(all).subspan(unfolded ? all.size() : room);
    const bool isWaiting = std::ranges::any_of(hidden, [](const Shortcut& each) {
        return !each.badge.empty() && each.kind != Kind::OneDallarShop;  // whose rewards can wait
    });
    // The button carries "N" until the list has been seen, and after that as long as a hidden
    // shortcut has a badge.
    Shortcut last{.kind = Kind::Cut, .badge = !seen || isWaiting ? "N" : "", .isFolded = !unfolded};
    if (!unfolded) all.resize(room);
    all.push_back(std::move(last));
    return all;
}

// Drawing a shortcut

static ObjID s_announcedCity;  // the city whose panel has opened by itself

void ShortcutBlock::OnInitialized() {
    // A tap on the icon is handled by the block itself, which opens or closes the panel. A tap on
    // the info button is passed on under kInfo.
    btnIcon->onClick.add({this, &ShortcutBlock::OnClickIcon});
    NotifyOnClick(btnInfo, kInfo);
}
void ShortcutBlock::OnUpdatedBlock(const Shortcut& shown) {
    // Switches the label's object along with the text, so nothing of a shortcut that the block
    // drew earlier stays visible.
    const auto write = [](Label& label, const std::string& text) {
        label.text = text;
        label.object().setActive(!text.empty());
    };
    write(*lblTitle, shown.title);
    write(*lblDescription, shown.description);
    write(*lblTime, shown.time);
    write(*lblCount, shown.badge);
    write(*lblHomeScore, shown.homeScore);
    write(*lblAwayScore, shown.awayScore);
    Util::LabelColorTo(lblDescription, shown.isGray ? FONT_COLOR::GRAY_1 : FONT_COLOR::ORANGE_1);
    sprIcon->object().setActive(!shown.icon.empty());
    Util::SpriteTo(sprIcon, shown.icon);
    sprArrow->object().setActive(shown.kind == Kind::Cut);
    sprArrow->flip = shown.isFolded ? Flip::Horizontally : Flip::None;
    // goKinds is indexed by the number of the kind, so the bound objects must follow the order of
    // the enum. At most one is on, and a kind with a number past the end turns all of them off.
    for (std::size_t kind = 0; kind < goKinds.size(); ++kind)
        goKinds[kind]->setActive(kind == static_cast<std::size_t>(shown.kind));
    goInvading->setActive(shown.isInvading);
    const SceneObject* const made = effect.Show(shown.effect);
    // Show may return no object, and the object may come without this controller; the depth is set
    // only when both are there.
    if (auto* const banner = made ? made->get<ShopEffectController>() : nullptr) banner->SetRootDepth(1);

    const bool isCity = shown.kind == Kind::CityOccupation || shown.kind == Kind::WorldCity;
    btnIcon->object().setActive(isCity);
    // For a city the panel is left as it is, so that an update doesn't close what the player has
    // opened. Other kinds have no icon button to close it with, so it is closed for them.
    if (!isCity) goInfo->setActive(false);
    // std::exchange stores the new city and returns the previous one, so the panel opens by itself
    // only on a change: updates with cities A, A, B open it at the first and the third. The empty
    // test comes first, so shortcuts without a city don't overwrite the stored one. The variable
    // is shared by all blocks, and it doesn't matter which of them draws the city.
    if (!shown.city.IsEmpty() && std::exchange(s_announcedCity, shown.city) != shown.city) goInfo->setActive(true);
}
void ShortcutBlock::OnClickIcon() {
    goInfo->setActive(!goInfo->activeSelf());
}

void ShortcutBlock::onEnable() {
    // Starts hidden, whatever state an earlier run of the effect left behind.
    goCloseEffect->setActive(false);
}
void ShortcutBlock::PlayCloseEffect() {
    constexpr std::int64_t kSound = 19009;
    SoundManager::Play_SFX(kSound);
    // The earlier run has to be stopped first, or it would end the new effect too soon: with calls
    // at 0 and 2 seconds, it would hide the effect at 3 seconds instead of 5.
    m_closeEffect.stop();
    m_closeEffect = run(ShowCloseEffect());
}
Routine ShortcutBlock::ShowCloseEffect() {
    goCloseEffect->setActive(true);
    co_await seconds(3);
    goCloseEffect->setActive(false);
}

}  // namespace game
