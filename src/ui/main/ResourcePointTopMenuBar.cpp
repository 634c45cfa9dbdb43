/*
 * Keeps a row of counters in step with what the player has, plays gains and losses on them, and
 * sends taps to the matching shop, popup or resource source. The table kKinds is the backbone:
 * entry i describes the counter in m_resourcePointGroups[i], and updating, binding and lookup all
 * rely on that shared index. UpdateResourcePointGroupPosition switches counters on and off by the
 * bar's style, and Counter reads that state, so queries and animations answer for what was last
 * switched on. A tap first closes the right-hand menu and then, for some types, the window that
 * the bar belongs to.
 */
#include "ui/main/ResourcePointTopMenuBar.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/events/MissionEventManager.h"
#include "model/items/InventoryContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"
#include "platform/shop/Coupons.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/Controls.h"
#include "ui/controls/ResourceLack.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/main/GUI_MainRightMenuBar.h"
#include "ui/main/HeldBack.h"
#include "ui/shop/GUI_GachaTicketPurchasePopup.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "world/sound/SoundManager.h"

namespace game {

using PointType = ResourcePointTopMenuBar::PointType;
using Style = eWindowTitleMenuBarStyle;

struct CounterKind {
    PointType type;
    EnumResourcePoint points;  // NonePoint: counted elsewhere
    // Handed to MakeAmountString as `fullset`; it has no effect on the gauge.
    bool allDigits;
};
// The order is that of the bound groups, not of PointType: Gem stands before GuildCoin here but
// has the higher number there. Moving an entry without its group would put amounts and taps on the
// wrong counter.
static constexpr CounterKind kKinds[] = {
    {PointType::Food, EnumResourcePoint::Food, false},
    {PointType::Oil, EnumResourcePoint::Oil, false},
    {PointType::Iron, EnumResourcePoint::Iron, false},
    {PointType::Dollar, EnumResourcePoint::Dollar, false},
    {PointType::Gold, EnumResourcePoint::Gold, true},
    {PointType::Gem, EnumResourcePoint::NonePoint, true},
    {PointType::GuildCoin, EnumResourcePoint::GuildCoin, true},
    {PointType::ChallengePassPoint, EnumResourcePoint::PassPoint, true},
    {PointType::GlobalPvpBattleCoin, EnumResourcePoint::GlobalPVPCoin, true},
    {PointType::GachaBasicTicket, EnumResourcePoint::NonePoint, true},
    {PointType::GachaPremiumTicket, EnumResourcePoint::NonePoint, true},
    {PointType::GachaGem, EnumResourcePoint::NonePoint, true},
};
// Catches a missing or extra entry at compile time, since the loops below index both arrays up to
// kCounters.
static_assert(std::size(kKinds) == ResourcePointTopMenuBar::kCounters);

// Counters of the styles that don't show the player's usual resources.
struct StyleCounters {
    Style style;
    std::initializer_list<PointType> shown;
};
// A style listed here shows exactly these counters, whatever the general rules in Shows say. A
// style that isn't listed falls through to those rules.
static const StyleCounters kStyles[] = {
    {Style::ShopResourcePointOnly, {PointType::Gold, PointType::Gem}},
    {Style::RecommendShop, {PointType::Gold, PointType::Gem}},
    {Style::S1SHOP, {PointType::Gold, PointType::Gem}},
    {Style::GoldOnly, {PointType::Gold}},
    {Style::PassPointOnly, {PointType::ChallengePassPoint}},
    {Style::GlobalPvpMarket, {PointType::GlobalPvpBattleCoin}},
    {Style::Gacha, {PointType::GachaBasicTicket, PointType::GachaPremiumTicket, PointType::GachaGem}},
};

PointType ResourcePointTopMenuBar::PointTypeOf(EnumResourcePoint points) {
    // Without this, the search would stop at Gem, the first entry with NonePoint, and report gems
    // for points that have no counter.
    if (points == EnumResourcePoint::NonePoint) return PointType::NonePoint;
    const auto* const kind = std::ranges::find(kKinds, points, &CounterKind::points);
    return kind == std::end(kKinds) ? PointType::NonePoint : kind->type;
}
// Gem and GachaGem show the same coins, so the content alone can't tell which counter is meant;
// the open bar decides by which of the two it shows. With no open bar, neither counter shown, or a
// category other than Resource and Gem, the result is NonePoint.
PointType ResourcePointTopMenuBar::PointTypeOf(const ObjID& content) {
    if (content.Category() == EnumCategory::Resource)
        return PointTypeOf(static_cast<EnumResourcePoint>(content.KIND()));
    const auto* const bar = content.Category() == EnumCategory::Gem ? GetActiveResourceTopMenuBar() : nullptr;
    for (const PointType gems : {PointType::Gem, PointType::GachaGem}) {
        if (bar && bar->CheckActiveStatusByType(gems)) return gems;
    }
    return PointType::NonePoint;
}

ResourcePointTopMenuBar* ResourcePointTopMenuBar::GetActiveResourceTopMenuBar() {
    const GUIScene* const scene = GUIScene::Instance();
    // The window's title bar is tried first, so it wins when both are open. The first open display
    // settles the result: dynamic_cast turns it into null if it isn't a bar of this type, and the
    // second name is then not tried.
    for (const char* const bar : {"GUI_WindowTitleMenuBar", "GUI_MainTopMenuBar"}) {
        if (scene && scene->IsDisplayOpened(bar)) return dynamic_cast<ResourcePointTopMenuBar*>(scene->GetDisplay(bar));
    }
    return nullptr;
}

// Amounts

static std::int64_t GachaKindOf(PointType type) {
    // 0 stands for a type that isn't a ticket; the tap handler tests for it.
    return type == PointType::GachaBasicTicket     ? COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND
           : type == PointType::GachaPremiumTicket ? COMMON_GACHA_INFO::CONST_PREMIUM_GACHA_KIND
                                                   : 0;
}
// There are three sources, tried in this order: the resource points, the coins for both gem types,
// and for a ticket the count of the item that its gacha row consumes. The last step relies on the
// first two having taken the other types. A missing row counts as 0.
static std::int64_t AmountOf(const CounterKind& kind) {
    if (kind.points != EnumResourcePoint::NonePoint) return User::ResourcePointContainer().GetAmount(kind.points);
    if (kind.type == PointType::Gem || kind.type == PointType::GachaGem) return PaymentManager::CurCoin();
    const auto* const draw = COMMON_GACHA_INFO::Instance().GetTABLE(GachaKindOf(kind.type));
    return draw ? User::InventoryContainer().GetItemCount(draw->Consumption.ContentID()) : 0;
}
// The filled share of the storage: 1500 of 6000 gives 0.25. A limit below 1 gives 0, which avoids
// dividing by zero. Nothing is clamped, so 9000 of 6000 gives 1.5. The division is done in double
// because a float can't hold large amounts exactly.
static float GaugeOf(const CounterKind& kind, std::int64_t amount) {
    if (kind.points == EnumResourcePoint::NonePoint) return 0;  // gems and tickets have no limit
    const std::int64_t limit = User::GetResourcePointCapacity(kind.points);
    return limit < 1 ? 0 : static_cast<float>(static_cast<double>(amount) / static_cast<double>(limit));
}

void ResourcePointTopMenuBar::UpdateTitleMenuBar() {
    for (std::size_t i = 0; i < kCounters; ++i) {
        const CounterKind& kind = kKinds[i];
        // What is held back is taken off both the text and the gauge: with 1000 owned and 200 held
        // back, the counter shows 800. GetAmountPoint doesn't take it off and returns 1000.
        const std::int64_t amount = AmountOf(kind) - HeldBack::Of(kind.type);
        m_resourcePointGroups[i].m_lblAmount->text = Util::MakeAmountString(amount, {.fullset = kind.allDigits});
        m_resourcePointGroups[i].m_prgAmountGauge->value = GaugeOf(kind, amount);
    }
    UpdateResourcePointGroupPosition();
}

// Which counters are shown

bool ResourcePointTopMenuBar::Shows(PointType type) const {
    const auto* const own = std::ranges::find(kStyles, m_style, &StyleCounters::style);
    if (own != std::end(kStyles)) return std::ranges::find(own->shown, type) != own->shown.end();
    if (type == PointType::GuildCoin) return m_style == Style::GuildResourcePoint_Help;
    if (type == PointType::Dollar) {  // hidden until the player has got the first dollars
        return RuntimeData::IsInAwayServer() ||
               User::NewMarkContainer().GetData(EnumNewMark::Resource, static_cast<std::int64_t>(type), 0);
    }
    // Relies on the numbers of PointType: this lets through Food, Oil, Iron and Gold, Dollar
    // having been dealt with above, and Gem is named because it stands behind GuildCoin. Pass
    // points, PvP coins and the gacha types fail here, so they need a style with its own list.
    return type <= PointType::Gold || type == PointType::Gem;
}

void ResourcePointTopMenuBar::UpdateResourcePointGroupPosition() {
    for (std::size_t i = 0; i < kCounters; ++i) {
        // Counter tests this same flag, so a type switched off here also has no amount, icon or
        // animation for callers.
        m_resourcePointGroups[i].root->setActive(Shows(kKinds[i].type));
    }
    const bool isShop =
        m_style == Style::ShopResourcePointOnly || m_style == Style::RecommendShop || m_style == Style::S1SHOP;
    Show(m_BtnCoupon, isShop && !PaymentManager::Instance().CouponInfos.empty());
    Show(m_goCouponNewmark, Util::IsCouponNewMarkOn());
}

// Gives null both for a type that isn't in kKinds, where the search ends at kCounters, and for a
// counter that is switched off. The range test has to come first because the second test indexes
// with the result.
ResourcePointTopMenuBar::ResourcePointGroup* ResourcePointTopMenuBar::Counter(PointType type) const {
    const auto place = static_cast<std::size_t>(std::ranges::find(kKinds, type, &CounterKind::type) - kKinds);
    if (place == kCounters || !m_resourcePointGroups[place].root->activeSelf()) return nullptr;
    return &m_resourcePointGroups[place];
}
std::int64_t ResourcePointTopMenuBar::GetAmountPoint(PointType type) const {
    // The second search can be dereferenced because Counter has already found the type in kKinds.
    // The -1 keeps "no counter" apart from an amount of 0.
    return Counter(type) ? AmountOf(*std::ranges::find(kKinds, type, &CounterKind::type)) : -1;
}
Sprite* ResourcePointTopMenuBar::GetAmountIcon(PointType type) const {
    const ResourcePointGroup* const counter = Counter(type);
    return counter ? counter->m_sprIcon.get() : nullptr;
}

// Changes

void ResourcePointTopMenuBar::CancleChangeAni(PointType type) {
    if (ResourcePointGroup* const counter = Counter(type)) {
        counter->m_Animator->playInFixedTime("fx_ui_getresource_idle");
    }
}
// A loss or a zero gets no plus sign and takes the falling animation. While something is held
// back, an unforced call returns before doing anything, the refresh at the end included.
void ResourcePointTopMenuBar::InvokeResourceChangeEvent(PointType type, std::int64_t plusValue, bool force) {
    if (HeldBack::Any() && !force) return;
    if (ResourcePointGroup* const counter = Counter(type)) {
        counter->m_lblPlusValue->text = (plusValue > 0 ? "+" : "") + Util::MakeAmountString(plusValue);
        counter->m_Animator->playInFixedTime(plusValue > 0 ? "fx_ui_getresource_action" : "fx_ui_getresource_fall");
    }
    // Runs even if the type had no counter, so that a change in the conditions that Shows reads is
    // picked up.
    UpdateResourcePointGroupPosition();
}

struct GainSound {
    EnumResourcePoint points;
    std::string_view sound;
};
// Points that aren't listed here, such as GuildCoin, are gained in silence.
static constexpr GainSound kSounds[] = {
    {EnumResourcePoint::Food, Defines::SFX_UI_ACQUISITION_FOOD},
    {EnumResourcePoint::Oil, Defines::SFX_UI_ACQUISITION_OIL},
    {EnumResourcePoint::Iron, Defines::SFX_UI_ACQUISITION_IRON},
    {EnumResourcePoint::Dollar, Defines::SFX_UI_ACQUISITION_DOLLAR},
    {EnumResourcePoint::Gold, Defines::SFX_UI_RESOURCE_ACQ},
};
// Several gains at once share one sound. While the prison camp is locked there is none, since the story gives them.
static void PlayGains(const std::map<EnumResourcePoint, std::int64_t>& diffAmount) {
    // Losses don't count: Food +100 with Oil -50 plays the food sound, while Food +100 with Oil
    // +50 leaves two entries and leads to the shared one. A single gain is heard even while the
    // camp is locked.
    std::vector<std::string_view> sounds;
    for (const auto& [points, sound] : kSounds) {
        const auto gain = diffAmount.find(points);
        if (gain != diffAmount.end() && gain->second > 0) sounds.push_back(sound);
    }
    if (sounds.size() == 1) SoundManager::Play_SFX(sounds[0]);
    if (sounds.size() < 2) return;
    const auto camp = User::BuildingContainer().FindBuilding(eBuildingKind::POWCAMP);
    if (!camp || camp->BuildingStatus != eBuildingStatus::Locked)
        SoundManager::Play_SFX(Defines::SFX_UI_ACQUISITION_VARIOUS);
}
// Each change goes to its own counter without `force`, so held-back amounts suppress these
// animations; PlayGains doesn't ask about them. Points without an entry in kKinds become
// NonePoint, for which Counter finds nothing.
void ResourcePointTopMenuBar::InvokeResourceChangeEvent(const std::map<EnumResourcePoint, std::int64_t>& diffAmount) {
    for (const auto& [points, gain] : diffAmount) {
        if (gain != 0) InvokeResourceChangeEvent(PointTypeOf(points), gain);
    }
    PlayGains(diffAmount);
}

// Taps on counters

void ResourcePointTopMenuBar::BindTitleMenuBarControls() {
    TopMenuBarBase::BindTitleMenuBarControls();
    for (std::size_t i = 0; i < kCounters; ++i) {
        // The type is bound along with the button, so a tap already carries the type of entry i.
        BindControlEvent(m_resourcePointGroups[i].m_btnGotoShop, &ResourcePointTopMenuBar::OnClickMenuBarPointResource,
                         kKinds[i].type);
    }
}
void ResourcePointTopMenuBar::OnClickMenuBarPointResource(PointType type) {
    // The work waits for CloseMenu to call back. The bar may be gone by then, hence a Ref that is
    // tested instead of a plain `this`.
    GUI_MainRightMenuBar::CloseMenu([bar = Ref<ResourcePointTopMenuBar>(*this), type] {
        if (bar) bar->ClickMenuBarPointResource(type);
    });
}

void ResourcePointTopMenuBar::ClickMenuBarPointResource(PointType type) {
    switch (type) {
        case PointType::Food:
        case PointType::Oil:
        case PointType::Iron:
        case PointType::Dollar:
            LeaveTargetWindow();
            // The cast needs PointType and EnumResourcePoint to use the same numbers for these
            // four types.
            return Util::OpenResourceSource(static_cast<EnumResourcePoint>(type), {}, 0);
        case PointType::Gold:
        case PointType::Gem:
        case PointType::GachaGem:
            // Has to come before LeaveTargetWindow, so that a refused shop leaves the current
            // window open.
            if (!PaymentManager::CanOpenShop()) return;  // the player has been told why
            LeaveTargetWindow();
            return GUI_ShopWindow::OpenTabGroup(type == PointType::Gold ? GroupCode::GOLD_SHOP : GroupCode::COIN_SHOP);
        case PointType::GuildCoin:
            GuiScene()->OpenDisplay("GUI_GuildMarketCoinPopup");
            return;
        case PointType::ChallengePassPoint: {
            const ObjID pass = MissionEventManager::isProcessingBattlePassEvent(EnumResourcePoint::PassPoint);
            // An empty ID means there is no event to show, and the tap does nothing.
            if (!pass.IsEmpty()) Open<GUI_EventPopup>({.eventID = pass});
            return;
        }
        case PointType::GachaBasicTicket:
        case PointType::GachaPremiumTicket:
            if (GachaKindOf(type) > 0) Open<GUI_GachaTicketPurchasePopup>({.gachaKind = GachaKindOf(type)});
            return;
        default:
            return;
    }
}

// Closes the target window. Going back reopens it, unless it is the item or shop window itself.
void ResourcePointTopMenuBar::LeaveTargetWindow() {
    const Ref<GUIDisplayBase> window = m_targetWindow;
    if (!window) return;
    if (window->PrefabID() != "GUI_ItemUseWindow" && window->PrefabID() != "GUI_ShopWindow") {
        // Pushed before Close, together with the parameters that the window was opened with, so
        // that it can come back in the same state.
        HistoryManager::Instance().Push_History(window->PrefabID(), m_ParamBase);
    }
    window->Close();
}

}  // namespace game
