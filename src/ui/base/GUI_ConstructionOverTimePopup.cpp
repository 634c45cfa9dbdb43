/*
 * Asks for gold when a building step would outlast the hired builder, and offers the shop's
 * builder beside it. OnLoop works out the missing time and its price from the hire's remaining
 * time, and closes the popup once there is nothing to pay. OnClickUse sends no request itself: it
 * closes the popup and lets the open GUI_BuildingUpgradeWindow send it, or leads the player to get
 * more gold.
 */
#include "ui/base/GUI_ConstructionOverTimePopup.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabContainer.h"
#include "model/player/ItemUse.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "ui/base/BuilderOffer.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {

// An item in the tables tells how much longer the builder stays for how much gold.
static std::int64_t GoldFor(std::int64_t seconds) {
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(COMMON_CONST_INFO::CONSTRUCT_SLOT_OVER_TIME_KIND);
    if (!item) return 0;
    const auto isTime = [](const ObjID& property) { return property.Category() == EnumCategory::Buff; };
    const std::int64_t time = ObjIDAnalyzer::FindInElements(item->Properties, isTime).Value1();
    const std::int64_t gold =
        ObjIDAnalyzer::FindInElements(item->Consumptions,
                                      ObjID::MakeContentID(EnumCategory::Resource, EnumResourcePoint::Gold))
            .Value1();
    // A missing or zero entry would make the divisions below fail. The result 0 means that there
    // is no price, and OnLoop then closes the popup.
    if (time < 1 || gold < 1) return 0;
    // Rounds the price up to whole gold. If the item gives 3600 seconds for 60 gold, one gold buys
    // 60 seconds, and 61 seconds cost (61 + 59) / 60 = 2. The minimum of 1 covers an item with
    // less than one second per gold.
    const std::int64_t perGold = std::max<std::int64_t>(time / gold, 1);
    return (seconds + perGold - 1) / perGold;
}

void GUI_ConstructionOverTimePopup::OnBuilt() {
    using Me = GUI_ConstructionOverTimePopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::SHOP_CATALOGUE_CHANGED});
    BindControlEvent(btn_Use, &Me::OnClickUse);
    BindControlEvent(btn_InAppInfo, &Me::OnClickProduct);
}
void GUI_ConstructionOverTimePopup::ShowAll() {
    const auto building = User::BuildingContainer().FindBuilding(m_param.buildingPosition);
    if (!building) return Close();
    lbl_Level->text = std::to_string(building->BuildingLevel);
    lbl_BuildingName->text = Util::GetNameFrom(building->MyObjID);
    const auto* const row = COMMON_BUILDING_INFO::Instance().GetDEFAULT(building->MyObjID.KIND());
    Util::SpriteTo(spr_BuildingImg, row ? row->PortraitRoundKey : std::string_view());
    ShowProduct();
    // Fills in time and price as part of the drawing, and closes the popup if nothing is due.
    OnLoop();
}

std::int64_t GUI_ConstructionOverTimePopup::SecondsOver() const {
    if (User::LabContainer().IsLearned(COMMON_CONST_INFO::CONSTRUCTION_STATIC_BUFF_KIND)) return 0;  // hired for good
    const auto hired = Util::GetTimedTaskBuff(EnumItemBuffGroup::ConstructSlot);
    // The remaining time is in milliseconds. A step of 7200 seconds with 5000 seconds of hire left
    // gives 2200; a hire that outlasts the step gives a negative number. The result grows as the
    // hire runs down, so the price can rise while the popup is open. Without a hire it is 0.
    return hired ? m_param.seconds - Util::GetRemainedTime(hired->EndTime).count() / 1000 : 0;
}
void GUI_ConstructionOverTimePopup::OnLoop() {
    const std::int64_t over = SecondsOver(), gold = over > 0 ? GoldFor(over) : 0;
    if (gold < 1) return Close();
    lbl_OverTime->text =
        Util::TextFormat("COMMON_UI_MESSAGE_WORK_SLOT_GOLD_USE_03", Util::TimeSpanSecToDigitalString(over));
    lbl_Cost->text = std::to_string(gold);
    const bool canPay = User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, gold);
    Util::LabelColorTo(lbl_Cost, canPay ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
}

void GUI_ConstructionOverTimePopup::OnClickUse() {
    using Window = GUI_BuildingUpgradeWindow;
    // Works out the price anew, as it may have changed since the label was written.
    const std::int64_t gold = GoldFor(std::max<std::int64_t>(SecondsOver(), 0));
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, gold)) {
        return MessageBox::ShowGotoResourceRequirement<Window>(
            EnumResourcePoint::Gold,
            Window::PARAM{.buildingPosition = m_param.buildingPosition, .isOpendOverTimePopup = true});
    }
    Close();
    auto* const window = GuiScene()->GetDisplay<Window>();
    // The arguments mean an ordinary start, not an instant finish, with the use of gold accepted.
    // If the upgrade window is no longer open, nothing is sent.
    if (window && window->IsOpened()) window->SendUpgradeBuilding(false, true);
}

// The shop's builder

void GUI_ConstructionOverTimePopup::ShowProduct() {
    const BuilderOffer offer = FindBuilderOffer();
    // Kept for OnClickProduct. A kind of zero means no offer and hides both the offer and the
    // bought mark.
    m_product = offer.kind;
    Show(go_InAppInfo, offer.kind && !offer.isBought);
    Show(go_InAppBuyed, offer.kind && offer.isBought);
    lbl_InAppTitle->text = offer.benefits;
}
void GUI_ConstructionOverTimePopup::OnClickProduct() {
    Util::ShowPackagePurchaseCheckBox(m_product, {}, {}, false);
}

static const Named<GUI_ConstructionOverTimePopup> s_named;

}  // namespace game
