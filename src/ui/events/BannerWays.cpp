/*
 * Takes the player to the place a banner advertises. FollowBanner() looks up the banner's type in
 * a table and calls the matching function, which checks whether the place can be opened, opens it
 * and returns whether the player may go there. A false result becomes one shared toast in
 * FollowBanner(), so these functions need no notice of their own. A new type of banner needs a
 * function and an entry in that table.
 */
#include "ui/events/BannerWays.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/MissionEventManager.h"
#include "model/events/ScheduleObj.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/events/SpecialEventScheduleContainer.h"
#include "model/player/MainUICondition.h"
#include "net/RuntimeData.h"
#include "platform/sdk/Common.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/RouletteEvents.h"
#include "platform/shop/ShopRules.h"
#include "ui/battles/GUI_RankWindow.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/events/GUI_EventWindow.h"
#include "ui/main/MainStatusButtons.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_CommanderHonorMainPopup.h"
#include "ui/shop/GUI_LimitedShopPopup.h"
#include "ui/shop/GUI_SeasonPassWindow.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/shop/GUI_WeeklyShop.h"
#include "world/territory/HarborCVTO.h"

namespace game {

using Banner = EventBannerInfoByLangueType;

// Looks first among the special events for one of the banner's kind that has a page in the event
// window. Failing that, it asks the schedule container, with an ID made from the same number. If
// neither has it, the result is an empty ObjID, which GoToEvent() takes as nowhere to go.
static ObjID EventOf(const Banner& banner) {
    const auto kind = static_cast<std::uint64_t>(banner.m_nEventUnique);
    for (const ObjID& event : MissionEventManager::Get_SpecialEventList()) {
        const bool isMeant = !event.IsEmpty() && event.KIND() == kind;
        if (isMeant && MissionEventManager::IsPageOfEventWindow(MissionEventManager::Get_EventUIType(event).first))
            return event;
    }
    const auto special =
        User::SpecialEventScheduleContainer().GetData(SpecialEventScheduleContainer::IDOf(banner.m_nEventUnique));
    return special ? special->MyObjID : ObjID();
}
static bool GoToEvent(const Banner& banner) {
    const ObjID event = EventOf(banner);
    return !event.IsEmpty() && GUI_EventWindow::OpenUI(event);
}
static bool GoToPage(const Banner& banner) {
    if (banner.m_nBanner_ClickURL.empty()) return false;
    Corvane::Common::ShowWebviewByUI(true, banner.m_nBanner_ClickURL, {});
    return true;
}
static bool IsInShop(int kind) {
    if (kind == COMMON_CONST_INFO::CONST_GMTOOL_SHOP_KIND) return true;  // the shop itself
    // A package settles the answer by itself: if it is found but no tab holds it, the monthly
    // products aren't tried.
    if (const auto package = PaymentManager::PackageShop().GetbyKind(kind))
        return GUI_ShopWindow::TabOf(*package) != nullptr;
    return PaymentManager::MonthlyShop().GetbyMonthlyKind(kind) && PaymentManager::GetMonthlyTab();
}
// Keeps the banner's own order: for the kinds 5, 8 and 9 with 5 not on sale and 8 on sale, the
// result is 8, whatever holds for 9.
int ProductInShop(const Banner& banner) {
    const auto kind = std::ranges::find_if(banner.m_nPaymentKind, &IsInShop);
    return kind != banner.m_nPaymentKind.end() ? *kind : 0;
}
static bool GoToProduct(const Banner& banner) {
    const int kind = ProductInShop(banner);
    return kind != 0 && OpenShop<GUI_ShopWindow>({.PackageKind = kind});
}
static bool GoToSeasonPass(const Banner&) {
    return User::SeasonPassHistoryContainer().CanOpenSeasonPassUI().first && Open<GUI_SeasonPassWindow>();
}
static bool GoToHarbor(const Banner& banner) {
    if (!HarborCVTO::Requirements()) return false;
    // The roulette takes its event from the roulette events, the other harbor events from their
    // schedule. A missing schedule gives an empty ObjID, and then no popup opens.
    const bool isRoulette = banner.m_nEventUnique == COMMON_CONST_INFO::CONST_HARBOR_EVENT_ROULETTE;
    const auto schedule = isRoulette ? nullptr : MissionEventManager::GetScheduleByHarborEvent(banner.m_nEventUnique);
    const ObjID event = isRoulette ? Util::GetFirstRouletteEventID() : schedule ? schedule->MyObjID : ObjID();
    return !event.IsEmpty() && Open<GUI_EventPopup>({.eventID = event});
}
static bool GoToWeeklyShop(const Banner&) {
    const auto packages = PaymentManager::PackageShop().GetWeeklyShopPackageList();
    const auto headquarters = User::BuildingContainer().GetBuildingHighestLevel(eBuildingKind::HEAD_QUARTER);
    // The list must be known to have an entry before packages[0] is read. The test for a level
    // above 0 keeps the shop shut at level 0 even if the required level were 0 too. With the
    // toggle at 0, the shop opens only while the S1 shop can't.
    const bool isOpen = !packages.empty() && packages[0]->EventPackageInfo && headquarters > 0 &&
                        headquarters >= COMMON_CONST_INFO::SHOP_WEEKLY_SHOP_ICON_ON &&
                        !Util::BlockWasforInvasion(Util::WASBlockType::SHOPICON) &&
                        (COMMON_CONST_INFO::SHOP_TOGGLE_WEEKLYSHOP != 0 || !Util::CanOpenS1Shop());
    return isOpen && OpenShop<GUI_WeeklyShop>();
}
static bool GoToLimitedShop(const Banner&) {
    return Util::CanOpenLimitedShop() && Open<GUI_LimitedShopPopup>();
}
// Reports success whatever Open() returns, so no notice follows from here.
static bool GoToHonor(const Banner&) {
    Open<GUI_CommanderHonorMainPopup>();
    return true;
}
// The result tells whether the window was allowed, not whether it really opened.
static bool OpenByName(const char* window, bool isAllowed) {
    if (isAllowed) GUIScene::Instance()->OpenDisplay(window);
    return isAllowed;
}
static bool GoToInvasion(const Banner&) {
    return OpenByName("GUI_ServerInvasionPopup", ServerInvasionManager::Instance().IsShown());
}
static bool GoToArena(const Banner&) {
    return Util::MainUIConditionCheck(EnumMainUICategory::GlobalPVP) && Util::OpenGlobalPvpWindow(false);
}
static bool GoToRankings(const Banner&) {
    const bool isAllowed = Util::MainUIConditionCheck(EnumMainUICategory::Ranking);
    if (isAllowed) GUI_RankWindow::OpenUI();
    return isAllowed;
}

bool FollowBanner(const UserEventBannerInfo& banner) {
    static constexpr struct {
        int type;
        bool (*go)(const Banner&);
    } kWays[] = {
        {BannerType::EVENT, &GoToEvent},
        {BannerType::URL, &GoToPage},
        {BannerType::PURCHASE_GUIDE, &GoToPage},
        {BannerType::PRODUCT, &GoToProduct},
        {BannerType::SEASONPASS, &GoToSeasonPass},
        {BannerType::HARBOR_EVENT, &GoToHarbor},
        {BannerType::WEEKLY_SHOP, &GoToWeeklyShop},
        {BannerType::LIMITED_SHOP, &GoToLimitedShop},
        {BannerType::HONOR_SHOP, &GoToHonor},
        {BannerType::INVASION, &GoToInvasion},
        {BannerType::ARENA, &GoToArena},
        {BannerType::RANK, &GoToRankings},
    };
    const auto way = std::ranges::find(kWays, banner.BannerType, [](const auto& each) { return each.type; });
    // On an away server no function is called and the notice appears, whatever the type. Elsewhere
    // a type without an entry counts as followed: nothing opens and the result is true. The
    // comparison with the end must stay before way->go, or such a type would read past the table.
    if (!RuntimeData::IsInAwayServer() && (way == std::end(kWays) || way->go(banner.BannerInfo))) return true;
    ToastMessage::Show(Util::Text("E_COMMON_BANNER_SHORTCUT_MESSAGE"));
    return false;
}

}  // namespace game
