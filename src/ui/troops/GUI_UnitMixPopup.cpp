/*
 * Trades units of one kind for the next kind at a price in gold per unit. The parameter fixes both
 * kinds; drawing reads how many units the player holds and sets the count selector, whose changes
 * update the labels, the price and the button. A tap checks the requirements and the gold before
 * the request goes out, and the server's answer starts an effect after which the popup closes.
 * From then on m_isMade keeps later data updates from redrawing the result.
 */
#include "ui/troops/GUI_UnitMixPopup.h"

#include "core/content/Defines.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitOrder.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/INFO_UNIT.h"
#include "requests/Base.h"
#include "ui/controls/UIEffect.h"
#include "ui/troops/GUI_BuildinginfoWindow22.h"

namespace game {

void GUI_UnitMixPopup::OnBuilt() {
    using Me = GUI_UnitMixPopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_UNIT});
    RefreshOn({ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_RESOURCEPOINT}, &Me::ShowButton);
    count.Bind(this, &Me::OnCount);
    BindControlEvent(btnCreate, &Me::OnClickMake);
    BindControlToOnPlaySfx(btnCreate, Defines::SFX_UI_BUTTON_PURCHASE);
    ReceiveAnswer(&Me::OnMade);
}
void GUI_UnitMixPopup::Begin() {
    m_isMade = false;
    count.Select(1);  // forgets what the player chose for other units
}

ObjID GUI_UnitMixPopup::Before() const {
    return ObjID(UnitOrder::UnitsIn(m_param.buildingKind), m_param.kind);
}
// The next kind is the number after the present one in the same category: kind 3 becomes kind 4.
// Whether that kind exists is only checked by CanBeMade.
ObjID GUI_UnitMixPopup::After() const {
    return ObjID(Before().Category(), m_param.kind + 1);
}
const IQDTProductObject* GUI_UnitMixPopup::RowOf(const ObjID& unit) const {
    return UnitOrder{UnitOrder::FactoryOf(unit.Category()), static_cast<std::int64_t>(unit.KIND())}.Row();
}
bool GUI_UnitMixPopup::CanBeMade() const {
    const auto* const row = RowOf(After());
    // A kind without a row, such as the one after the last, can't be made.
    return row && Util::VerifyRequirements(row->GetRequirements());
}

// The gold that it takes to turn one unit into the next kind. Other prices in the table aren't charged.
static std::int64_t GoldOf(const ObjID& unit) {
    // The lambda is generic because each category has a table type of its own.
    const auto goldOf = [&](const auto& table) {
        const auto* const row = table.GetADVANCE(static_cast<std::int64_t>(unit.KIND()));
        // Stays 0 if the table has no row for the unit or the row names no gold.
        std::int64_t gold = 0;
        for (const ObjID& cost : row ? row->Consumptions : List<ObjID>()) {
            if (cost.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Gold)) gold = cost.Value1();
        }
        return gold;
    };
    switch (unit.Category()) {
        case EnumCategory::Soldier:
            return goldOf(COMMON_UNIT_SOLDIER_INFO::Instance());
        case EnumCategory::Vehicle:
            return goldOf(COMMON_UNIT_VEHICLE_INFO::Instance());
        default:
            return goldOf(COMMON_UNIT_AIRCRAFT_INFO::Instance());
    }
}
std::int64_t GUI_UnitMixPopup::Cost() const {
    // The price belongs to the kind that is given up: at 20 gold a unit, 15 units cost 300.
    return GoldOf(Before()) * count.Count();
}

void GUI_UnitMixPopup::ShowAll() {
    // The trade itself changes the unit data and calls for a redraw, which would replace the
    // result with the new, lower count while the effect plays.
    if (m_isMade) return;
    const ObjID before = Before(), after = After();
    // Must be read before the selector is set, because OnCount and ShowButton work with it.
    m_held = User::UnitContainer().GetCount(before.Category(), before.KIND());
    m_beforeUnitSlot->Show(before, {.enhanced = 0});
    m_afterUnitSlot->Show(after, {.enhanced = 0});
    m_lblBeforeItemName->text = Util::GetNameFrom(before);
    m_lblAfterItemName->text = Util::GetNameFrom(after);
    m_lblDesc->text =
        Util::TextFormat("COMMON_UNIT_UPGRADE_CONTENTS", Util::GetNameFrom(before), Util::GetNameFrom(after));
    count.SetRange(1, m_held);
    count.Propose(m_held);
}
void GUI_UnitMixPopup::OnCount(std::int64_t chosen) {
    const std::string shown = Util::MakeAmountString(chosen, {.fullset = true});
    // With none held, the slider label shows dashes instead of a count that can't be traded.
    lblSliderCount->text = m_held < 1 ? "--" : shown;
    lblTotalCount->text = shown + " / " + Util::MakeAmountString(m_held, {.fullset = true});
    ShowButton();
}
void GUI_UnitMixPopup::ShowButton() {
    // Lack of gold doesn't count here: the button stays usable, and a tap then leads to the
    // message about the missing gold.
    const bool canMake = !m_isMade && m_held > 0 && CanBeMade();
    SetUsable(btnCreate, canMake);
    // Grey is applied only if ShowCost returns true; otherwise the colour that ShowCost left on
    // the label stays.
    if (ShowCost(lblValue, Cost(), EnumResourcePoint::Gold) && !canMake)
        Util::LabelColorTo(lblValue, FONT_COLOR::GRAY_1);
}

void GUI_UnitMixPopup::OnClickMake() {
    if (count.Count() < 1 || !CanBeMade()) return;
    // The gold is compared with the price of the whole chosen count, not of one unit.
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, Cost())) {
        return MessageBox::ShowGotoResourceRequirement<GUI_BuildinginfoWindow22>(
            EnumResourcePoint::Gold, GUI_BuildinginfoWindow22::PARAM{m_param.buildingKind, m_param.kind, true});
    }
    const std::int64_t asked = count.Count();
    if (AskOnce<proto::GS_BUILDING_ADVANCE_ACK>(SendHandle::SendGS_BUILDING_ADVANCE_REQ,
                                                static_cast<std::int64_t>(Before().ContentID()), asked)) {
        // Kept only if AskOnce accepts the request, so that the toast names the count that was
        // asked for even if the selector moves before the answer.
        m_asked = asked;
    }
}

void GUI_UnitMixPopup::OnMade(const proto::GS_BUILDING_ADVANCE_ACK& answer) {
    const auto units = answer.Units();
    // The toast needs both names, the first entry's and the second's. With fewer entries the popup
    // stays open and usable.
    if (units.size() < 2) return;
    const auto nameOf = [&](std::size_t i) {
        return Util::GetNameFrom(ObjID(static_cast<std::uint64_t>(units[i].ContentID())));
    };
    ToastMessage::Show(Util::TextFormat("COMMON_UNIT_UPGRADE_NOTICE_02", nameOf(0), nameOf(1), m_asked));
    run(PlayAndClose());
}
Routine GUI_UnitMixPopup::PlayAndClose() {
    // Set before the first wait, so that an update of buildings or resources during the effect
    // can't enable the button again.
    m_isMade = true;
    SetUsable(btnCreate, false);
    // Without the effect object, or without an animator in it, the popup closes at once.
    if (SceneObject* const effect = Util::UIEffectTo("FX_UI_UNITMIX", goFX_Root)) {
        const auto animators = effect->getAll<Animator>(true);
        if (!animators.empty()) co_await Play(animators[0], "fx_ui_unitmix");
        destroy(*effect);
    }
    // The selection popup is closed along with this one.
    GuiScene()->CloseDisplay("GUI_BuildinginfoSelectPopup");
    Close();
}

static const Named<GUI_UnitMixPopup> s_named;

}  // namespace game
