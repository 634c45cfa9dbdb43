/*
 * Turns the use of something from the bag into a request to the server or a move to another
 * window, and afterwards tells the player what it brought. UseFromBag deals with coupons, packages
 * and the server change item itself; for other items it checks the number held and picks a handler
 * from kUses by the item's type. Handlers never close the bag: they return a BagThen, and the
 * caller acts on it. The functions towards the end start from finished results and choose between
 * toasts, queued jobs and windows.
 */
#include "ui/items/ItemUses.h"

#include <algorithm>
#include <ranges>

#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_PACKAGE_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_ITEM_TICKET_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/HeroJobs.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ItemUse.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Field.h"
#include "requests/Heroes.h"
#include "requests/Items.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/heroes/GUI_HeroLevelUpPopup.h"
#include "ui/items/BagItems.h"
#include "ui/items/GUI_BoxOpen.h"
#include "ui/items/GUI_BoxReward.h"
#include "ui/items/GUI_EquipChangePopup.h"
#include "ui/items/GUI_ItemListNoticePopup.h"
#include "ui/items/GUI_ItemListPopup.h"
#include "ui/messages/GUI_NoticePopup.h"
#include "ui/messages/GUI_ToastMessageItem.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/tooltips/ToolTip.h"
#include "world/camera/TerritoryFocus.h"
#include "world/earth/EarthMap.h"
#include "world/modes/SniperViewManager.h"

namespace game {
using enum BagThen;

// Looks up the KIND alone. UseFromBag and TellOfUse check the category first, because the kind of
// a package or coupon means nothing in the item table.
static const ItemRow* RowOf(const ObjID& item) {
    return COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(item.KIND()));
}
static void Refuse(std::string_view textKey) {
    ToastMessage::Show(Util::Text(textKey));
}

// What UseFromBag hands to a handler. It is a temporary that ends with the call, so a handler that
// acts later, such as ChooseFromBox or MoveBase, copies the values it needs into its lambda.
struct BagUse {
    ObjID id;
    std::int64_t count = 0;
    const ItemRow& row;
};

// Uses that are requests to the server

static BagThen UseResource(const BagUse& use) {
    const ObjID resource = ObjIDAnalyzer::FindInElements(
        use.row.Properties, [](const ObjID& property) { return property.Category() == EnumCategory::Resource; });
    // Rifle bullets aren't sent to the server here: they lead to the headquarter at home, where
    // the sniper view starts, so the bag closes. Other resources are requested with the full
    // count, and the bag stays.
    if (resource.KIND() != static_cast<std::uint64_t>(EnumResourcePoint::CommanderRifleBullet)) {
        SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(use.id, use.count, true);
        return Stays;
    }
    // This has to come before ShowAtHome, so that a player on an away server gets a toast and
    // keeps the bag open.
    if (RuntimeData::IsInAwayServer()) return Refuse("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"), Stays;
    Util::ShowAtHome(BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER), {.showHUD = false},
                     &SniperViewManager::InitSniperView);
    return Closes;
}
static BagThen UseBuff(const BagUse& use) {
    // Only the kind is passed on; the count has no effect for buffs and shields.
    Util::UseItem(use.row.KIND);
    return Stays;
}
static BagThen UseUnits(const BagUse& use) {
    SendHandle::SendGS_INVEN_USE_UNIT_REQ(use.id, use.count);
    return Stays;
}
static BagThen UseSkin(const BagUse& use) {
    UseCustomizing(use.id, false);
    return Stays;
}
// Sends nothing by itself. The request goes out in onChosen, once the player has picked one of the
// box's Properties, and that one choice goes with the whole count: 5 boxes give one request with a
// count of 5.
static BagThen ChooseFromBox(const BagUse& use) {
    const auto open = [box = use.id, count = use.count](const ObjID& chosen) {
        SendHandle::SendGS_INVEN_USE_SELECTITEM_REQ(box, chosen, count);
    };
    Open<GUI_ItemListNoticePopup>({.title = Util::Text(use.row.Name),
                                   .desc = Util::Text("COMMON_UI_POPUP_SELECT_ITEM_DESC"),
                                   .button = Util::Text("COMMON_UI_BUTTON_OK"),
                                   .contents = {use.row.Properties.begin(), use.row.Properties.end()},
                                   .boxes = use.count,
                                   .onChosen = open});
    return Stays;
}

// Once per season, tells the player that points are worth more with a pass. Returns true if it did; the item isn't used
// then.
static bool TellsOfPass(const ItemRow& item) {
    const std::int32_t season = User::SeasonPassHistoryContainer().CurrentSeason();
    const auto* const row = COMMON_PASS_SEASON_INFO::Instance().GetSEASONINFO(season);
    const bool isNow = SeasonPassHistoryContainer::Get_TargetSeasonToItem(item) == season;
    // No notice for points of another season, nor if this season's number is already stored.
    if (!row || !isNow || LocalData::SeasonPassPieceUseAlarm == season) return false;
    const auto canBuy = [](std::uint64_t package) {
        const auto kind = static_cast<std::int64_t>(package);
        return PaymentManager::PackageShop().GetbyKind(kind) && !PaymentManager::PackageShop().IsBought(kind);
    };
    // Both passes must be on offer and not yet bought, so a player who owns either of them isn't
    // told.
    if (!canBuy(row->PurchaseKIND) || !canBuy(row->PlusPurchaseKIND)) return false;
    // Storing the season's number instead of a flag makes the notice due again when the season
    // changes. It is stored before the popup opens; if the popup can't open, the result is false
    // and the item is used at once.
    LocalData::SeasonPassPieceUseAlarm = season;
    return Open<GUI_NoticePopup>({"COMMON_SPECIAL_EVENT_ADD_INFO", "COMMON_SEASON_PASS_TIP"}) != nullptr;
}
static BagThen UseSeasonPoints(const BagUse& use) {
    if (!TellsOfPass(use.row))
        SendHandle::SendGS_INVEN_USE_SEASON_PASS_REQ(use.id, static_cast<std::int32_t>(use.count));
    return Stays;
}

// The check covers the whole count, so nothing is opened in part: if the player has enough for 3
// packages but asks for 5, he gets the toast and no request is sent.
static BagThen OpenPackage(const ObjID& package, std::int64_t count) {
    if (User::InventoryContainer().IsEnoughPackageConsumeItem(package, static_cast<int>(count))) {
        SendHandle::SendGS_INVEN_USE_PACKAGE_REQ(package, count);
    } else {
        Refuse("COMMON_UI_ERROR_PACKAGE_OPEN_ITEM");
    }
    return Stays;
}

// The skin found in the Properties only decides whether a request is sent; the request itself
// names the item. An item without a row sends nothing.
void UseCustomizing(const ObjID& item, bool wearNow) {
    const ItemRow* const row = RowOf(item);
    const ObjID skin = row ? ObjIDAnalyzer::FindInElements(
                                 row->Properties,
                                 [](const ObjID& property) { return property.Category() == EnumCategory::Customizing; })
                           : ObjID();
    if (skin.KIND() != 0) SendHandle::SendGS_INVEN_USE_CUSTOMIZING_REQ(item, wearNow);
}

// Uses that lead to another window or place

static BagThen UseTicket(const BagUse& use) {
    enum Ticket { NewName = 1, Draw = 3, OtherDraw = 4 };
    const auto takesIt = [&](const ObjID& price) { return price.ContentID() == use.id.ContentID(); };
    for (const auto& ticket : COMMON_ITEM_TICKET_INFO::Instance().GetTABLE()) {
        if (std::ranges::none_of(ticket.Consumptions, takesIt)) continue;
        if (ticket.KIND == NewName) GUIScene::Instance()->OpenDisplay("GUI_CommanderNickNameChangePopup");
        if (ticket.KIND != Draw && ticket.KIND != OtherDraw) return Stays;
        return GUIScene::Instance()->OpenDisplay("GUI_DirectingGachaWindow") ? Closes : Stays;
    }
    return Stays;
}
static BagThen MoveBase(const BagUse& use) {
    // NORMAL is a broad type, and the random move is the one item of it that does something here;
    // the others leave the bag as it is.
    if (use.row.KIND != COMMON_CONST_INFO::MOVE_BASE_RANDOM_ITEM) return Stays;
    // Both checks run before the map opens, so a player who may not move stays in the bag.
    if (Util::ShowFieldBlock() || !Util::CheckFieldMoveAndShowAlarm()) return Stays;
    // The request waits until the field map calls back, and the base's position is read at that
    // moment, not when the item was tapped.
    Util::GotoFieldMap([item = use.id] {
        const FieldCell base{User::Instance().PosX, User::Instance().PosY};
        SendHandle::SendGS_FIELD_TASK_ISLE_MOVE_REQ(base, item, 0, EnumFieldIsleMoveType::Random);
    });
    return Closes;
}
// An empty ID opens the camp without a particular hero, which GoToHeroes relies on. If the window
// doesn't open, the bag stays, so the player isn't left without either.
static BagThen GoToCamp(const ObjID& hero) {
    return Open<GUI_HeroCampWindow2>({.cameraFocusAtBuildingOnClose = false, .hero = hero}) ? Returns : Stays;
}
// Pieces lead to the hero they belong to: to the camp if the player has the hero, otherwise to
// GUI_BarWindow with the hero's kind.
static BagThen GoToHero(const BagUse& use) {
    const auto kind = COMMON_HERO_INFO::Instance().GetHeroKindByPieceKind(use.row.KIND);
    const auto hero = User::HeroContainer().FindHeroByKind(kind);
    const BagThen then = hero ? GoToCamp(hero->MyObjID) : Open<GUI_BarWindow>({.l_Kind = kind}) ? Returns : Stays;
    // The camera moves only if one of the windows has opened and the player is on his territory,
    // where the camp building stands.
    if (then != Stays && GameFlow::IsAt(StageType::StageTerritory))
        Util::MovToTerritoryBuildingPosition(eBuildingKind::HEROCAMP);
    return then;
}
static BagThen GoToHeroes(const BagUse&) {
    return GoToCamp({});
}
static BagThen RaiseHero(const BagUse& use) {
    Open<GUI_HeroLevelUpPopup>({.ItemKind = use.row.KIND, .listClosePrefabID = {"GUI_InventoryWindow"}});
    return Stays;
}

static BagThen GoToShop() {
    constexpr int kFirstTab = 0;
    if (!PaymentManager::CanOpenShop()) return Stays;
    GUI_ShopWindow::OpenTabGroup(kFirstTab);
    return Closes;
}

// Types missing from this table aren't refused: UseFromBag falls back to GoToHeroes for them. A
// new item type therefore opens the hero camp until it gets an entry here.
static constexpr std::pair<EnumItemType, BagThen (*)(const BagUse&)> kUses[] = {
    {EnumItemType::RESOURCE, &UseResource},  {EnumItemType::BUFF, &UseBuff},
    {EnumItemType::STATICBUFF, &UseBuff},    {EnumItemType::SHIELD, &UseBuff},
    {EnumItemType::TICKET, &UseTicket},      {EnumItemType::NORMAL, &MoveBase},
    {EnumItemType::PIECE, &GoToHero},        {EnumItemType::UNIT, &UseUnits},
    {EnumItemType::HEROLEVELUP, &RaiseHero}, {EnumItemType::SELECTBOX, &ChooseFromBox},
    {EnumItemType::CUSTOMIZING, &UseSkin},   {EnumItemType::SEASONPASS, &UseSeasonPoints},
};

// The order of the checks matters. Coupons go to the shop even with a count of 0, and packages
// leave before the item table is consulted, as they have no row there.
BagThen UseFromBag(const ObjID& thing, std::int64_t count) {
    if (thing.Category() == EnumCategory::Coupon) return GoToShop();
    if (count < 1) return Stays;
    if (thing.Category() == EnumCategory::Package) return OpenPackage(thing, count);
    const ItemRow* const row = thing.Category() == EnumCategory::Item ? RowOf(thing) : nullptr;
    // Normally the bag must hold the whole count: with 2 held, a count of 3 does nothing. For a
    // UseOneAtATime item, 1 held is enough.
    if (!row || User::InventoryContainer().GetItemCount(thing) < (row->UseOneAtATime ? 1 : count)) return Stays;
    // Recognised by its kind before the type is looked at, since the table would otherwise choose
    // the handler by type.
    if (row->KIND == COMMON_TRANS_INFO::SERVER_CHANGE_ITEM_KIND) return EarthMap::Open(), Returns;
    const auto* const use = std::ranges::find(kUses, row->Type, [](const auto& each) { return each.first; });
    return (use == std::end(kUses) ? &GoToHeroes : use->second)({thing, count, *row});
}

// The request takes the piece to put on first and the piece to take off second; an empty ID leaves
// that half out. Whether the piece itself is worn must be tested first: otherwise it would be
// found at its own position and offered in exchange for itself.
void WearEquipment(const ObjID& id) {
    const auto piece = User::EquipInventoryContainer().GetData(id);
    if (!piece) return;
    if (User::EquipmentSlotContainer().Contains(id)) {
        SendHandle::SendGS_COMMANDER_INVEN_EQUIP_REQ({}, id);
    } else if (const ObjID worn = User::EquipmentSlotContainer().GetIDByPos(piece->Pos); !worn.IsEmpty()) {
        Open<GUI_EquipChangePopup>({.attach = id, .detach = worn});
    } else {
        SendHandle::SendGS_COMMANDER_INVEN_EQUIP_REQ(id, {});
    }
}

// After the use

static constexpr ItemFunction kToldUses[] = {ItemFunction::Use, ItemFunction::UseMany, ItemFunction::Craft,
                                             ItemFunction::UseSome, ItemFunction::Customize};
void TellOfUse(const ObjID& used) {
    using enum EnumItemType;
    const ItemRow* const row = used.Category() == EnumCategory::Item ? RowOf(used) : nullptr;
    // Functions outside kToldUses give no toast. Neither do types without a branch below, such as
    // STATICBUFF, because their text stays empty.
    if (!row || std::ranges::count(kToldUses, static_cast<ItemFunction>(row->Function)) == 0) return;
    const ObjID gain = row->Properties.empty() ? ObjID() : row->Properties.front();
    const std::string name = InventoryContainer::GetItemName(used);
    // Only the first property counts as the gain. If it gives 500 and 3 items were used, the
    // amount is 1500 with a plus sign in front.
    const std::string amount = "+" + Util::WholeAmount(gain.Value1() * used.Value1());
    std::string text;
    if (row->Type == RESOURCE) {
        const auto* const look = CLIENT_RESOURCE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(gain.KIND()));
        // A resource without a row in the client's table has no name to show, so the toast is left
        // out.
        if (look) text = Util::TextFormat(row->ItemUseDesc, Util::Text(look->Name), amount);
    } else if (row->Type == UNIT) {
        text = Util::TextFormat(row->ItemUseDesc, name, amount);
    } else if (row->Type == SEASONPASS) {
        text = Util::TextFormat("ITEM_USE_SEASON_PASS_POINT", amount);
    } else if (row->Type == BUFF || row->Type == SHIELD) {
        text = Util::Text(row->Type == BUFF ? row->NameDesc : row->ItemUseDesc);
    }
    if (!text.empty()) Open<GUI_ToastMessageItem>({name, text});
}

// Pushes one job per matching reward instead of opening a window here, so several new heroes from
// one package can be presented in turn. Rewards that aren't items are skipped.
void PresentHeroes(const std::vector<ObjID>& rewards) {
    for (const ObjID& reward : rewards) {
        if (reward.Category() != EnumCategory::Item || !User::InventoryContainer().IsNewHeroAvailable(reward)) continue;
        SubSequentJobManager::Push(SubSequentJob_GetHeroPieceHundred{reward});
    }
}
void ShowOpened(const ObjID& package, const UI_PACKAGE_OPEN& opened) {
    const auto* const look = CLIENT_PACKAGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(package.KIND()));
    constexpr int kOfCorps = 3;
    // True exactly when GUI_BoxOpen is chosen below. The two conditions must change together, or
    // heroes would be presented twice or not at all. A package without a row counts as having no
    // scene.
    const bool hasScene = look && look->BoxCategory != kOfCorps && look->EffectActive;  // it presents them itself
    if (!hasScene) PresentHeroes(opened.rewards), PresentHeroes(opened.luckyRewards);
    // Tested before EffectActive, so a box of this category gets GUI_BoxReward even if its effect
    // is active. That window takes a single list, hence the lucky rewards are appended after the
    // usual ones; the other two windows get them separately.
    if (look && look->BoxCategory == kOfCorps) {
        std::vector<ObjID> rewards = opened.rewards;
        rewards.insert(rewards.end(), opened.luckyRewards.begin(), opened.luckyRewards.end());
        Open<GUI_BoxReward>({std::move(rewards)});
    } else if (look && look->EffectActive) {
        Open<GUI_BoxOpen>({package, opened.rewards, opened.luckyRewards});
    } else {
        Open<GUI_ItemListPopup>({.m_ItemIDList = opened.rewards,
                                 .m_Title = InventoryContainer::GetItemName(package),
                                 .luckyList = opened.luckyRewards});
    }
}

void ExplainNumbers(bool isMixed, const SceneObject& at) {
    Util::OpenToolTip("",
                      Util::Text(isMixed ? "COMMON_HELP_INVENTORY_ITEM_DESC_03" : "COMMON_HELP_INVENTORY_ITEM_DESC_02"),
                      {.position = Vec2(at.position()),
                       .positionOffset = {0, 10},
                       .direction = Util::TIP_DIRECTION::DOWN_ONLY_CONTENT_REVERSE});
}

// The first match wins: exchange events come before collect events, and within a group the last
// listed event comes first. If exchange events A and B, in this order, both take the item, the
// result is B. Only ContentID is compared, so the player may hold fewer than the offer costs.
ObjID FindExchange(const ObjID& item) {
    const auto takesIt = [&](const ExChangeItem& offer) {
        return std::ranges::any_of(offer.Consumption, [&](auto& price) { return price.ContentID == item.ContentID(); });
    };
    for (const auto group : {EnumEventCategory::Event_Item_Exchange, EnumEventCategory::Event_Item_Collect}) {
        for (const auto& event : User::MissionScheduleContainer().OfGroup(group) | std::views::reverse) {
            const auto& offers = event->Properties_ExChange;
            // An event may come without any offers, so the pointer is checked before its items are
            // searched.
            if (offers && std::ranges::any_of(offers->Item, takesIt)) return event->MyObjID;
        }
    }
    return {};
}

}  // namespace game
