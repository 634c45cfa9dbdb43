/*
 * Lets the player choose how many levels to add to a piece, shows what they bring and take, and
 * sends the request. The hero and the piece are kept as ids and looked up anew in each step.
 * OnLevels redraws what depends on the chosen number, while Refresh redraws the piece itself and
 * notices an upgrade by comparing its level with m_level. While m_telling is set, OnLevels leaves
 * the option values alone, and TellRaised changes them when its effect has played for a moment.
 */
#include "ui/heroes/HeroEquipmentPanel.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/events/MissionEventManager.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentNames.h"
#include "model/items/EquipmentTexts.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "net/proto/GS_CRAFT.h"
#include "requests/Items.h"

namespace game {

static const auto& Table() {
    return COMMON_ITEM_EQUIP_INFO::Instance();
}

// How many levels the player can choose at once; 0: the piece has reached its highest level. He may choose levels that
// he can't add yet, to see what they take.
static std::int64_t MostLevels(const EquipmentItemObj& piece) {
    // A kind without a known highest level counts as having none left. With a highest level of 50,
    // a piece at 47 and 10 levels allowed at once, the result is 3.
    const std::int64_t left = Table().TryGetMaxLevel(piece.Kind()).value_or(piece.Level) - piece.Level;
    // The inner max keeps the upper bound from falling below 0, as std::clamp requires.
    return std::clamp<std::int64_t>(left, 0, std::max(COMMON_CONST_INFO::EQUIPMENT_UPGRADE_ONCE_LEVEL_MAX, 0));
}
static bool CanChangeWhatHeWears(const HeroObj& hero) {
    return hero.HeroState != EnumHeroState::Wounded && hero.HeroState != EnumHeroState::Imprisoned &&
           hero.IsEquipmentUnlocked();
}
// The slider stops at the last level whose requirements are met, whatever it costs.
std::int64_t HeroEquipmentPanel::MostAllowed(std::int64_t levels) const {
    const auto hero = User::HeroContainer().GetData(m_hero);
    const auto piece = User::EquipInventoryContainer().GetData(m_piece);
    // One level stays within reach of the slider even here, so that its needs can be read;
    // CanRaise keeps the button unusable. A count of 0 stays 0.
    if (!hero || !piece || !CanChangeWhatHeWears(*hero)) return std::min<std::int64_t>(levels, 1);
    // Goes down from the wanted number to the first one whose target level has its requirements
    // met. For a piece at level 10 and 5 wanted levels it tries 15, 14 and so on; if 13 passes, it
    // returns 3. It stops at 1 without checking that level.
    for (; levels > 1; --levels) {
        const EquipmentRow* const row = Table().GetTABLE(piece->Kind(), piece->Level + levels);
        if (row && Util::VerifyRequirements(row->Requirements, m_hero)) break;
    }
    return levels;
}

void HeroEquipmentPanel::BindControls(GUIDisplay& window, const Callable<void()>& onClose,
                                      std::function<Param()> wayBack) {
    m_window = window;
    panel->levels.Bind(window, this, &HeroEquipmentPanel::OnLevels);
    panel->levels.settleSlider = {this, &HeroEquipmentPanel::MostAllowed};
    panel->needs.Bind(window, std::move(wayBack));
    Listen(
        window, panel->btnExec, [this] { Upgrade(); }, "");
    Listen(window, panel->btnClose, onClose);
}

void HeroEquipmentPanel::Show(const ObjID& hero, const ObjID& piece) {
    m_hero = hero;
    m_piece = piece;
    // Makes Refresh take the piece as new. With the level of the piece shown before, a higher
    // level of this one would look like an upgrade.
    m_level = -1;
    // Also clears m_telling, so that OnLevels draws the new piece's options at once.
    EndEffects();
    game::Show(&panel.object(), !piece.IsEmpty());
    panel->levels.Select(1);
    Refresh();
    panel->needs.sheet->SetViewPositionToItemAt(0);
}
void HeroEquipmentPanel::Refresh() {
    const auto piece = User::EquipInventoryContainer().GetData(m_piece);
    if (!piece) return;
    // The upgrade is recognised by the risen level, not by the server's answer, so it is told at
    // the first Refresh after the data has changed.
    if (m_level >= 0 && piece->Level > m_level) {
        EndEffects();
        // Set before the count changes: an OnLevels call that follows from Select or SetRange then
        // keeps the old option values until TellRaised replaces them.
        m_telling = m_window->run(TellRaised());
        panel->levels.Select(1);
    }
    m_level = piece->Level;
    panel->lblItemName->text = Util::GetEquipmentName(m_piece);
    (*panel->itemSlotONE)->MakeEquipment(m_piece);
    const std::string discount = MissionEventManager::CalcPriceDiscountEventValue(
        BuffContents::TargetID(EnumCategory::Item, 0),
        BuffContents::EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::Craft));
    panel->lblDiscount->text = discount;
    game::Show(panel->goDiscount, !discount.empty());
    panel->btnExec->SetTitleText(Util::Text("COMMON_UI_BUTTON_EQUIP_ENHANCE"));
    const std::int64_t most = MostLevels(*piece);
    game::Show(panel->goBarUpgradeLevel, most > 0);
    // With 3 levels left the range is 1 to 3; with none left it is 0 to 0, and the bar is hidden.
    panel->levels.SetRange(std::min<std::int64_t>(most, 1), most);
}

// Lists what it takes to add these levels at once. Prices are gathered over every level on the
// way, but requirements come from the target level alone: from level 10 with 3 levels, the prices
// of 11, 12 and 13 and the requirements of 13.
static std::vector<Need> NeedsOf(const HeroObj& hero, const EquipmentItemObj& piece, std::int64_t levels) {
    using BuffContents::EffectID;
    std::vector<ObjID> prices;
    for (std::int64_t level = piece.Level + 1; level <= piece.Level + levels; ++level) {
        const EquipmentRow* const row = Table().GetTABLE(piece.Kind(), level);
        // A level without a row adds no price.
        for (const ObjID& price : row ? row->Consumptions : List<ObjID>()) Util::ApplyConsumptions(prices, price);
    }
    std::vector<Need> needs;
    if (const EquipmentRow* const row = Table().GetTABLE(piece.Kind(), piece.Level + levels)) {
        for (const ObjID& requirement : row->Requirements) needs.push_back(NeedOf(requirement, &hero));
    }
    for (const ObjID& price : prices) {
        const bool isItem = price.Category() == EnumCategory::Item;
        // Items and resources are discounted by different buff effects, so each price is asked
        // about with its own.
        const auto what = isItem ? EnumBuffCategory::ConsumeItem : EnumBuffCategory::ConsumeResource;
        needs.push_back(
            NeedOfCost(price, {BuffContents::TargetID(EnumCategory::Item, 0), EffectID(what, EnumCategory::Craft)}));
    }
    return needs;
}
bool HeroEquipmentPanel::CanRaise(const HeroObj& hero, const ObjID& id, std::int64_t levels) {
    const auto piece = User::EquipInventoryContainer().GetData(id);
    // The order matters: the piece must be known to exist before it is read, and the needs are
    // worked out last, when a row for the target level is certain. Without that row NeedsOf would
    // list no requirements, and the level could seem reachable.
    return piece && levels > 0 && CanChangeWhatHeWears(hero) &&
           Table().GetTABLE(piece->Kind(), piece->Level + levels) &&
           std::ranges::all_of(NeedsOf(hero, *piece, levels), &Need::passes);
}

// Shows what the chosen levels bring and take.
void HeroEquipmentPanel::OnLevels(std::int64_t levels) {
    const auto hero = User::HeroContainer().GetData(m_hero);
    const auto piece = User::EquipInventoryContainer().GetData(m_piece);
    if (!hero || !piece) return;
    panel->lblBarValue->text = std::to_string(levels) + "/" + std::to_string(panel->levels.Most());
    if (!m_telling) ShowOptions();
    panel->needs.Show(NeedsOf(*hero, *piece, levels), NeedOrder::EquipmentLevelUp);
    SetUsable(panel->btnExec, CanRaise(*hero, m_piece, levels));
}
void HeroEquipmentPanel::ShowOptions() {
    const auto piece = User::EquipInventoryContainer().GetData(m_piece);
    const std::int64_t levels = panel->levels.Count();
    const auto now = Util::GetEquipmentOptionText(m_piece);
    // With no level to add, next stays empty, which blanks the second value and hides the arrow.
    const auto next =
        piece && levels > 0 ? Util::GetEquipmentOptionText(m_piece, piece->Level + levels) : decltype(now)();
    panel->lblOptionName->text = now.empty() ? "" : now[0].title;
    panel->lblOptionValue->text = now.empty() ? "" : now[0].value;
    panel->lblOptionValueNext->text = next.empty() ? "" : next[0].value;
    game::Show(panel->goOptionNextArrow, !next.empty());
}

Routine HeroEquipmentPanel::TellRaised() {
    constexpr double kUntilValuesChange = 0.6;  // seconds
    // EndEffects leaves this object hidden, so it has to be shown again for each upgrade.
    game::Show(panel->fxSlotPart, true);
    panel->fxSlotPart->play("fx_ui_Itemupgrade_01");
    panel->fxLabelPart->play("fx_ui_Itemupgrade_03_action");
    co_await seconds(kUntilValuesChange);
    // Called directly, because OnLevels skips the options as long as m_telling is set.
    ShowOptions();
}
void HeroEquipmentPanel::EndEffects() {
    // Stopping the routine within its first 0.6 seconds also cancels its change of the values; the
    // caller has to see to it that they are drawn.
    m_telling.stop();
    game::Show(panel->fxSlotPart, false);
    panel->fxLabelPart->play("fx_ui_Itemupgrade_03_idle");
}

// Changes nothing on the panel itself. The new level appears through Refresh, once the piece's
// data has it.
void HeroEquipmentPanel::Upgrade() {
    AskOnce<proto::GS_CRAFT_EQUIP_UPGRADE_ACK>(*m_window, SendHandle::SendGS_CRAFT_EQUIP_UPGRADE_REQ, m_piece, m_hero,
                                               static_cast<std::int32_t>(panel->levels.Count()));
}

}  // namespace game
