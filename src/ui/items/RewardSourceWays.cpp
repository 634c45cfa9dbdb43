// Leads the player from the guide to a reward to each of its sources.
#include <algorithm>

#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/ChronicleHelper.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/field/RadarSearch.h"
#include "model/field/RaderSearchContainer.h"
#include "model/guild/GuildEventRules.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/RouletteEvents.h"
#include "requests/Battles.h"
#include "requests/Field.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/events/GUI_EventWindow.h"
#include "ui/guild/GUI_GuildWindow.h"
#include "ui/items/GUI_ItemMixPopup.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/items/ListedContent.h"
#include "ui/items/RewardSources.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/shop/GUI_AssetCashPopup.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/system/GUIScene.h"
#include "world/territory/HarborCVTO.h"

namespace game {

// The guide closes once the search has found a monster.
static void SearchMonster(const ObjID& monster, const LeaveGuide& leave) {
    // A search under way may use up the last free one, so the next could cost gold.
    NetGame& session = NetGame::Instance();
    if (const int waiting = session.Requests().Latest(ePACKET_ID::GS_FIELD_SEARCH_ACK)) {
        return session.RemindOfRequest(waiting);
    }
    // The check for a move to the field applies only to a player who is at home. If it fails,
    // nothing is sent and the guide stays open.
    const bool isHome = GameFlow::IsAt(StageType::StageTerritory);
    if (isHome && !Util::CheckFieldMoveAndShowAlarm()) return;
    // Captures copies of the monster and of leave, because the popup below may run it after this
    // function has returned.
    const auto search = [=] {
        const auto kind = static_cast<std::int64_t>(monster.KIND());
        auto& radar = User::RaderSearchContainer();
        // The radar's selection and the request below carry the same four values, so change them
        // together. The level comes from Value1 of the target, where FromMonster put it.
        radar.selected = {.category = monster.Category(),
                          .kind = kind,
                          .level = monster.Value1(),
                          .startObjID = User::Instance().IsleObjID};
        Util::SendMonsterSearchRequest({.category = monster.Category(),
                                        .kind = kind,
                                        .level = monster.Value1(),
                                        .startObjID = User::Instance().IsleObjID},
                                       leave);
    };
    // One search point is enough to search at once. Without one, the popup names the price in gold
    // and gets the same search as its pay action, so both ways send an identical request.
    if (User::ResourcePointContainer().IsEnough(EnumResourcePoint::CommanderSearchPoint, 1)) return search();
    const std::string title = Util::Text("COMMON_UI_POPUP_TITLE_SEARCH");
    Open<GUI_AssetCashPopup>(
        {.title = title,
         .message = Util::Text("COMMON_ERROR_GET_REWARDS_MOVE_FREE_SEARCH"),
         .buttonTitle = title,
         .price = ObjID(EnumCategory::Resource, EnumResourcePoint::Gold, COMMON_CONST_INFO::GOLD_PER_SEARCH),
         .pay = search});
}

static void EnterArena() {
    constexpr std::int64_t kSeason = 1;  // the row that tells who may enter
    const auto* const season = COMMON_GLOBAL_PVP_INFO::Instance().GetSEASON(kSeason);
    const bool isOpen = ChronicleHelper::VerifyRequirement(EnumChronicleCategory::Arena, 0).open;
    // Without the season's row, before the arena opens or on an away server, nothing happens and
    // no message is shown. Only unmet requirements are explained, further down.
    if (!season || !isOpen || RuntimeData::IsInAwayServer()) return;
    if (Util::VerifyRequirements(season->Requirements)) return void(SendHandle::SendGS_GLOBALPVP_ENTER_MAIN_REQ());
    // The message names the level of the first requirement only. The test for an empty list keeps
    // front() from being called on it; the level is then 0.
    const std::int64_t level = season->Requirements.empty() ? 0 : season->Requirements.front().Value1();
    ToastMessage::Show(Util::TextFormat("E_COMBAT_LEVEL_ERROR", level));
}

void GotoRewardSource(const RewardSource& source, const LeaveGuide& leave) {
    // Comes before the switch, so a refused source neither closes a window nor reaches its case. A
    // recipe that FromRecipe found nothing to consume for stops here, and the mix popup is not
    // opened with an empty target.
    if (!source.refusal.empty()) return void(ToastMessage::Show(Util::Text(source.refusal)));
    switch (source.kind) {
        case EnumRewardGetKind::Monster:
            return SearchMonster(source.target, leave);
        case EnumRewardGetKind::ItemMix:
            GUIScene::Instance()->CloseDisplay<GUI_RewardGetInfoPopup>();  // the windows below the guide stay
            return void(Open<GUI_ItemMixPopup>({.selectItem = source.target}));
        case EnumRewardGetKind::ArenaShop:
            return EnterArena();
        case EnumRewardGetKind::ForgottenLab:
        case EnumRewardGetKind::UnitMission:
        case EnumRewardGetKind::Depot:
            leave();
            // The three buildings share this way, and the target tells which one to show. An
            // operation center that the player lacks gets here as well, since its source carries
            // no refusal.
            return Util::ShowAtHome(source.target);
        default:
            return;
    }
}

// The shop

static bool CanBeDrawn(std::int64_t item, std::int64_t draw) {
    // Goes from the draw to its package and compares the kind of each content with the item, so
    // amounts play no part. A missing draw or package counts as "can't be drawn".
    const auto* const row = COMMON_GACHA_INFO::Instance().GetTABLE(draw);
    const auto* const package =
        row ? COMMON_PACKAGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(row->PackageID.KIND())) : nullptr;
    return package && std::ranges::any_of(package->Properties, [&](const auto& content) {
               return static_cast<std::int64_t>(ObjID::GetKIND(content.ContentID)) == item;
           });
}
// If the shop isn't ready, the player is told why and stays.
static void GoToPackage(const PackageShopData& package, const LeaveGuide& leave) {
    if (!PaymentManager::CanOpenShop()) return;
    leave();
    GUI_ShopWindow::OpenPackage(package.PackageKind);
}
// Opens a window and leaves. Does nothing if the window doesn't exist.
static void LeaveFor(std::string_view window, const LeaveGuide& leave) {
    if (GUIScene::Instance()->OpenDisplay(window)) leave();
}
static void GoToFestival(const LeaveGuide& leave) {
    // An ID of 0 means that the player has no guild. He gets a message and stays where he is.
    if (User::GuildDBID() == 0) {
        return void(ToastMessage::Show(Util::Text("COMMON_UI_POPUP_CAMMANDER_CONDITION_SOLO")));
    }
    if (GuildManager::CanActiveFestival() == GuildManager::FailedReason::NONE)
        return LeaveFor("GUI_GuildFestivalWindow", leave);
    // The festival can't be entered now, so the guild window opens at its events instead.
    leave();
    Open<GUI_GuildWindow>({GUI_GuildWindow::Selector::GuildEvent});
}

// Each case first checks what it can and calls refuse if the way is closed. That only shows a
// message, without calling leave, so the guide stays open for another choice.
static void Recruit(const ShopSource& hero, const LeaveGuide& leave) {
    const auto refuse = [](std::string_view textKey) { ToastMessage::Show(Util::Text(textKey)); };
    switch (hero.recruitGuide) {
        case EnumRecruitGuideHero::Shop: {
            // Finds a package by the hero's item, the same search that FindOnSale makes for
            // Shop_End.
            const auto package =
                PaymentManager::PackageShop().GetbyFirstItem(static_cast<std::uint64_t>(hero.itemKind));
            if (!package) return refuse("BASE_BUILDING_WORKSHOP_SALES_GUIDE_02");
            return GoToPackage(*package, leave);
        }
        case EnumRecruitGuideHero::Gacha:
            // One of the two draws is enough. The hero is refused only if neither the basic nor
            // the premium one contains his item.
            if (!CanBeDrawn(hero.itemKind, COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND) &&
                !CanBeDrawn(hero.itemKind, COMMON_GACHA_INFO::CONST_PREMIUM_GACHA_KIND))
                return refuse("BASE_BUILDING_WORKSHOP_SALES_GUIDE_08");
            return LeaveFor("GUI_DirectingGachaWindow", leave);
        case EnumRecruitGuideHero::Event:
            // Both must hold: the harbor's requirements are met, and the roulette offers this
            // hero's item at present.
            if (!HarborCVTO::Requirements() || !Util::IsItemInRoulette(ObjID(EnumCategory::Item, hero.itemKind)))
                return refuse("E_SPECIAL_EVENT_NONE");
            leave();
            return void(Open<GUI_EventPopup>());
        case EnumRecruitGuideHero::TotalWar: {
            const auto& schedules = User::MissionScheduleContainer();
            auto event = schedules.GetServerScheduleObj(EnumEventCategory::EventServerLife_Daily);
            // The daily event goes first if both are scheduled; the ranking event is only a
            // fallback.
            if (!event) event = schedules.GetServerScheduleObj(EnumEventCategory::EventServerLife_Ranking);
            if (!event) return refuse("E_SPECIAL_EVENT_NONE");
            leave();
            return void(GUI_EventWindow::OpenUI(event->MyObjID));
        }
        case EnumRecruitGuideHero::GuildFestival:
            return GoToFestival(leave);
        case EnumRecruitGuideHero::HonorShop:
            return LeaveFor("GUI_CommanderHonorMainPopup", leave);
        case EnumRecruitGuideHero::ExploreBattle:
            leave();
            return void(Open<GUI_SuppressionWindow>({EnumExploreBattleType::Suppression}));
        // GetHeroHowToGetType returns None for an item without a hero, and Chronicle_NoArrive for
        // an event hero whose chronicle isn't open yet. Neither has a place to go to.
        case EnumRecruitGuideHero::None:
        case EnumRecruitGuideHero::Chronicle_NoArrive:
            return;
    }
}

static std::string WhyNotSold(const ShopSource& source) {
    const std::string name = NameOfContent(ObjID(EnumCategory::Item, source.itemKind));
    if (source.kind == EnumRewardGetKind::Shop_End) return Util::TextFormat("E_PURCHASE_HERO_NOT_FOR_SALE", name);
    // A kind with a row in the table has packages that just aren't on sale now, so it gets the
    // general text. A kind without a row gets a text with the item's name.
    const bool isKnown = CLIENT_SHOP_PACKAGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(source.kind));
    return isKnown ? Util::Text("BASE_BUILDING_WORKSHOP_SALES_GUIDE_02")
                   : Util::TextFormat("E_PURCHASE_NOT_FOR_SALE", name);
}
void GotoRewardSource(const ShopSource& source, const LeaveGuide& leave) {
    // Heroes are sorted out first, because their way depends on recruitGuide and not on the
    // packages listed for the kind.
    if (source.kind == EnumRewardGetKind::Shop_Hero) return Recruit(source, leave);
    // Searches again instead of reading isOnSale, which was set when the list was made and may no
    // longer hold when the player chooses the row.
    const auto package = FindOnSale(source);
    if (!package) return void(ToastMessage::Show(WhyNotSold(source)));
    GoToPackage(*package, leave);
}

}  // namespace game
