/*
 * Adds up what the player's farms, ironworks and banks yield per hour and hold ready, and sends
 * one request to bring it in, doubled if an advert was watched. ShowAll takes the sums from
 * YieldOf and the state of the advert from Advert, and from these decides which buttons can be
 * used. Both harvest buttons end in OnClickHarvest, while the advert button goes through
 * OnClickAdvert. OnOpened must store the time before ConfirmToClose can judge a press, and the HUD
 * group it hides is shown again by OnClosed.
 */
#include "ui/base/GUI_ProductionReportPopup.h"

#include <algorithm>

#include "core/content/Conversions.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/buffs/BuffContents.h"
#include "model/player/AdHistoryContainer.h"
#include "requests/Base.h"
#include "requests/Events.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_ProductionReportPopup::OnBuilt() {
    using Me = GUI_ProductionReportPopup;
    // The advert data is named here because a change in it swaps the buttons and shows or hides
    // the bonus labels.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ADVERTISE_REWARD});
    // Both buttons share one handler; the bound flag tells it whether to ask for the doubled
    // harvest.
    BindControlEvent(m_btnHarvest, &Me::OnClickHarvest, false);
    BindControlEvent(m_btnAdHarvest, &Me::OnClickHarvest, true);
    m_btnAdView.Bind(this, &Me::OnClickAdvert);
}
void GUI_ProductionReportPopup::OnOpened(const Param&) {
    SoundManager::Play_SFX(kClickSound);
    m_openedTime = frame().realTime;
    // OnClosed has to give the same ID to bring the group back.
    GuiScene()->HideHUDGroup(PrefabID(), true);
}
void GUI_ProductionReportPopup::OnClosed(bool) {
    GuiScene()->ShowHUDGroup(PrefabID(), true);
}
bool GUI_ProductionReportPopup::ConfirmToClose(const Button* pressed) {  // not by the touch that has opened it
    // Opened at 12.0, a press at 12.2 gives 0.2 and is refused without asking the base class; at
    // 12.5 the base class decides.
    return frame().realTime - m_openedTime >= 0.3 && PopupDisplay::ConfirmToClose(pressed);
}

// Sums over all buildings of one kind. The base yield and the part from buffs are kept apart, so
// the full hourly yield is hourly plus fromBuffs.
struct Yield {
    std::int64_t hourly = 0, fromBuffs = 0, ready = 0;
};
static Yield YieldOf(eBuildingKind kind) {
    Yield sum;
    for (const auto& building : User::BuildingContainer().FindBuildingObjList(kind)) {
        const auto field = std::dynamic_pointer_cast<const ResourceBuildingObj>(building);
        const BuildingRow* const row = field ? field->GetQDT() : nullptr;
        // Skips a building that is no resource building, has no table row, or whose first product
        // is not a resource. The lines below rely on all three.
        if (!row || row->Products.empty() || row->Products.front().Category() != EnumCategory::Resource) continue;
        const auto resource = static_cast<EnumResourcePoint>(row->Products.front().KIND());
        // The yield that the building's own row gives for this resource, before any buffs.
        const std::int64_t base = ObjIDAnalyzer::FindBaseValueInBuffProperties(
            row->Properties,
            BuffContents::EffectID(EnumBuffCategory::OutTurnPerTime, Util::ConvertToCategory(resource)));
        sum.hourly += base;
        // With a base of 100 and an hourly harvest of 130, hourly grows by 100 and fromBuffs by
        // 30.
        sum.fromBuffs += field->GetHourlyHarvestValue() - base;
        // The cap applies to each building before adding. Two buildings with a maximum of 500 that
        // hold 700 and 100 give 600, not 800.
        sum.ready += std::min(field->GetMaxHarvestValue(), static_cast<std::int64_t>(field->GetCurrentHarvestValue()));
    }
    return sum;
}

// The advert is filed under RESOURCE_STORAGE, not under one of the three kinds shown.
// OnClickAdvert must send the same type and kind, or the reward would not be found here.
static Ptr<const AdvertiseRewardObj> Advert() {
    return User::AdHistoryContainer().GetData(EnumAdvertiseType::ResourceBuildingReward,
                                              static_cast<std::uint64_t>(eBuildingKind::RESOURCE_STORAGE));
}
static std::int64_t OwnID() {
    return static_cast<std::int64_t>(User::ObjID().DatabaseID());
}

void GUI_ProductionReportPopup::ShowAll() {
    const auto advert = Advert();
    const bool isTaken = advert && advert->RewardCount > 0;
    // The bonus waits only between watching and harvesting: the record must be the player's own,
    // viewed, and not yet rewarded.
    const bool hasBonus = advert && advert->OwnerContentID == OwnID() && advert->IsViewed() && !isTaken;
    struct Line {
        eBuildingKind kind;
        Label *output, *ready, *bonus;
    };
    const Line lines[] = {
        {eBuildingKind::FARM, m_lblOutTurnPerTime_Farm, m_lblAmount_Farm, m_lblAdBonus_Farm},
        {eBuildingKind::IRONWORKS, m_lblOutTurnPerTime_Iron, m_lblAmount_Iron, m_lblAdBonus_Iron},
        {eBuildingKind::BANK, m_lblOutTurnPerTime_Dollar, m_lblAmount_Dollar, m_lblAdBonus_Dollar},
    };
    for (const Line& line : lines) {
        const Yield yield = YieldOf(line.kind);
        const std::string ready = Util::MakeAmountString(yield.ready);
        Util::TextFormatTo(line.output, "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_29", Util::MakeAmountString(yield.hourly),
                           Util::MakeAmountString(yield.fromBuffs));
        Util::ShowText(line.ready, ready);
        // The bonus equals the ready amount, as the advert doubles the harvest.
        Util::ShowText(line.bonus, "+" + ready);
        Show(line.bonus, hasBonus);
    }
    // Before an advert, the view button and the plain harvest are usable. Once it is watched, the
    // advert harvest replaces the view button and the plain harvest is disabled, so the bonus
    // can't be passed over by mistake. After the reward, the view button is back but disabled.
    Show(m_btnAdView.operator->(), !hasBonus);
    m_btnAdView.SetUsable(!isTaken);
    Show(m_btnAdHarvest, hasBonus);
    SetUsable(m_btnHarvest, !hasBonus);
}

// The server brings in the harvest of all buildings, whichever is named.
void GUI_ProductionReportPopup::OnClickHarvest(bool withAdvert) {
    // The popup closes first and does not wait for the result of the request; nothing sent depends
    // on the popup's state.
    Close();
    SendHandle::SendGS_BUILDING_HARVEST_REQ(eBuildingKind::FARM, 1, withAdvert);
}
void GUI_ProductionReportPopup::OnClickAdvert() {
    const auto advert = Advert();
    // Reads the record again, as the button may have been drawn before the reward was taken.
    if (advert && advert->RewardCount > 0) return;
    // The lambda captures nothing, so it doesn't depend on the popup still being there; the button
    // supplies the step and the player's ID is read when the request is made.
    m_btnAdView.Watch([](std::int32_t step) {
        return SendHandle::SendGS_ADVERTISE_DOUBLE_REWARD_REQ(
            step, EnumAdvertiseType::ResourceBuildingReward, static_cast<std::int64_t>(eBuildingKind::RESOURCE_STORAGE),
            OwnID());
    });
}

static const Named<GUI_ProductionReportPopup> s_named;

}  // namespace game
