#include "ui/player/CustomizingSource.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/MissionEventManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/ScheduleObj.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/events/SpecialEventManager.h"
#include "model/guild/GuildEventRules.h"
#include "model/player/MainUICondition.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/events/GUI_EventWindow.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/main/MainStatusButtons.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_CommanderWindow.h"
#include "ui/shop/GUI_SeasonPassWindow.h"
#include "ui/shop/GUI_ShopWindow.h"

namespace game {

using MakeWay = std::function<void(const OpenSource&)>;

static void Refuse(const std::string& why) {
    ToastMessage::Show(why);
}
static void RefuseForNow() {
    Refuse(Util::Text("BASE_BUILDING_WORKSHOP_SALES_GUIDE_02"));
}
static void RefuseWithoutEvent() {
    Refuse(Util::Text("E_SPECIAL_EVENT_NONE"));
}
static bool OpenByName(std::string_view window) {
    const GUIDisplayBase* const opened = GUIScene::Instance()->OpenDisplay(window);
    return opened && opened->IsOpened();
}

static void ToRanking(int target, int points, const MakeWay& makeWay) {
    if (!Util::MainUIConditionCheck(EnumMainUICategory::Ranking)) return RefuseForNow();
    const std::int64_t ranking = COMMON_RANKING_INFO::Instance().GetRankingKind(
        static_cast<EnumRankingTargetKind>(target), static_cast<EnumRankingPointType>(points));
    makeWay([ranking] {
        return Open<GUI_RankDetailWindow>(
                   {.ranking = ranking, .showRewardButton = ranking == RankingManager::KIND_FORGOTTENLAB}) != nullptr;
    });
}

static bool IsSold(int package) {
    const auto product = PaymentManager::PackageShop().GetbyKind(package);
    return (product && GUI_ShopWindow::TabOf(*product)) ||
           (PaymentManager::MonthlyShop().GetbyMonthlyKind(package) && PaymentManager::GetMonthlyTab());
}
static void ToShop(int package, const MakeWay& makeWay) {
    if (!PaymentManager::CanOpenShop()) return;  // the player has been told why
    if (!IsSold(package)) return RefuseForNow();
    makeWay(
        [package] { return Open<GUI_ShopWindow>({.PackageKind = package, .IsBackgroudLoading = true}) != nullptr; });
}

// Events

template <class Missions>
static bool Has(const Missions& missions, int mission) {
    return std::ranges::any_of(missions,
                               [&](const ObjID& each) { return each.KIND() == static_cast<std::uint64_t>(mission); });
}
static ObjID EventWith(int mission) {  // empty: there is none
    for (const ObjID& id : MissionEventManager::Get_SpecialEventList()) {
        if (id.IsEmpty() || !MissionEventManager::Check_VisibleEvent(id) ||
            MissionEventManager::Get_EventUIType(id).first == EnumEvent_UIType::NoneEvent_UIType)
            continue;
        const auto schedule = MissionEventManager::Get_ScheduleObj(id);
        if (schedule && Has(schedule->Missions, mission)) return id;
    }
    for (const ObjID& id : SpecialEventManager::Get_SpecialEventList()) {
        if (id.IsEmpty() || !SpecialEventManager::Check_VisibleEvent(id) ||
            SpecialEventManager::Get_EventUIType(id) == EnumEvent_UIType::NoneEvent_UIType)
            continue;
        const auto event = User::SpecialEventScheduleContainer().GetData(id);
        if (event && Has(event->Missions, mission)) return id;
    }
    return {};
}
static void ToEvent(const ObjID& event, const MakeWay& makeWay) {
    if (event.IsEmpty()) return RefuseWithoutEvent();
    makeWay([event] { return GUI_EventWindow::OpenUI(event) != nullptr; });
}
static void ToPass(int kind) {
    const std::uint64_t pass = ObjID::MakeContentID(EnumCategory::Mission, kind);
    for (const ObjID& id : MissionEventManager::Get_PassEventList(EnumPassCategory::Battle)) {
        if (id.ContentID() != pass || !MissionEventManager::Check_VisibleEvent(id) ||
            MissionEventManager::Get_EventUIType(id).first == EnumEvent_UIType::NoneEvent_UIType)
            continue;
        return void(Open<GUI_EventPopup>({.eventID = id}));
    }
    RefuseWithoutEvent();
}
static void ToExchange(int kind) {
    const ObjID event(EnumCategory::Mission, kind);
    if (!MissionEventManager::CheckExChangeEvent(event)) return RefuseWithoutEvent();
    Open<GUI_EventPopup>({.eventID = event});
}
static void ToNewbiePass(int otherPass) {
    const auto& schedules = User::MissionUserScheduleContainer();
    if (schedules.Get_UserScheduleEvent(EnumUserScheduleEvent::NewbiePass).IsEmpty()) return ToPass(otherPass);
    OpenByName("GUI_NewbiePassPopup");
}
static void ToSeasonPass(const MakeWay& makeWay) {
    const auto [isOpen, why] = User::SeasonPassHistoryContainer().CanOpenSeasonPassUI();
    if (!isOpen) return Refuse(why);
    makeWay([] { return Open<GUI_SeasonPassWindow>() != nullptr; });
}
static void ToTotalWar(const MakeWay& makeWay) {
    const auto events =
        User::MissionScheduleContainer().Get_ServerScheduleGroupEvent(EnumEventCategory::EventServerLife_Ranking);
    ToEvent(events.empty() ? ObjID() : events.front(), makeWay);
}

static void ToFestival(const MakeWay& makeWay) {
    if (User::GuildDBID() == 0 || GuildManager::CanActiveFestival() != GuildManager::FailedReason::NONE)
        return RefuseWithoutEvent();
    makeWay([] { return OpenByName("GUI_GuildFestivalWindow"); });
}
static void ToArena(const MakeWay& makeWay) {
    if (!Util::MainUIConditionCheck(EnumMainUICategory::GlobalPVP)) return RefuseWithoutEvent();
    makeWay([] {
        const bool isOpen = Util::OpenGlobalPvpWindow(false);
        if (!isOpen) RefuseWithoutEvent();
        return isOpen;
    });
}

void GotoCustomizingSource(const gen::COMMON_CUSTOMIZING_INFO_TABLE& thing, const MakeWay& makeWay) {
    if (RuntimeData::IsInAwayServer()) return Refuse(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    const int value = thing.LinkValue1;
    using enum EnumCustomizingLink;
    switch (thing.Link) {
        case None:
            return RefuseWithoutEvent();
        case Ranking:
            return ToRanking(value, thing.LinkValue2, makeWay);
        case Shop:
            return ToShop(value, makeWay);
        case Rank:
            return makeWay(
                [] { return Open<GUI_CommanderWindow>({.page = GUI_CommanderWindow::Page::Rank}) != nullptr; });
        case Event:
            return ToEvent(EventWith(value), makeWay);
        case Inventory:
            return makeWay([] { return Open<GUI_InventoryWindow>() != nullptr; });
        case HarborEvent:
            return ToPass(value);
        case Skin_GlobalPVP:
            return ToArena(makeWay);
        case GuildFestival:
            return ToFestival(makeWay);
        case ExchangeEvent:
            return ToExchange(value);
        case TotalWar:
            return ToTotalWar(makeWay);
        case NewbiePass:
            return ToNewbiePass(value);
        case SeasonPass:
            return ToSeasonPass(makeWay);
        case ServerInvasion:
            if (!ServerInvasionManager::Instance().IsShown()) return RefuseWithoutEvent();
            return void(OpenByName("GUI_ServerInvasionPopup"));
        case Honor:
            return void(OpenByName("GUI_CommanderHonorMainPopup"));
        case Emoticon_Buy:
        case Emoticon_SeasonPass:
        case Emoticon_HeroOwn:
        case Emoticon_HeroAwaken:
            return;  // the chat sells these or tells how to get them
    }
}

}  // namespace game
