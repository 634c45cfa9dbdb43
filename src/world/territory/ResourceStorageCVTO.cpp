/*
 * Shows the state of other buildings on the storage. Nearest() looks for the farm, ironworks or
 * bank with the least time left until it is full, and the piles, the visible model and the harvest
 * notice all follow from that one. The result isn't kept, so each refresh, two-second tick and
 * notice searches again. A tap or a report order opens the production report, and a harvest
 * message makes the gains fly to the counters.
 */
#include <algorithm>

#include "core/Windows.h"
#include "core/events/Hear.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "ui/system/Closed.h"
#include "world/Gains.h"
#include "world/camera/TerritoryFocus.h"
#include "world/territory/BuildingCVTO.h"

namespace game {
using enum eBuildingKind;

// The storage for the harvest of farms, ironworks and banks. It shows how full the one is that will be full next.
class ResourceStorageCVTO final : public BuildingCVTO {
public:
    BoundList<SceneObject> listResourceRoot{"Model/pile", 3};

    void awake() override {
        BuildingCVTO::awake();
        Hear(this, &ResourceStorageCVTO::OnHarvest);
        every(2, [this] { ShowPiles(); });
    }
    void OnClick() override {
        // The model is hidden while there is no resource building, and then there is nothing to
        // report.
        if (!Model->activeSelf()) return;
        TakeTap();
        ShowReport();
    }
    void OnOrder(eWorldObjectOrder order) override {
        using enum eWorldObjectOrder;
        if (order == ShowResourceReport || order == AssignProduct) return ShowReport();
        BuildingCVTO::OnOrder(order);
    }

protected:
    void OnRefresh() override {
        BuildingCVTO::OnRefresh();
        Model->setActive(Nearest() != nullptr);
        ShowPiles();
    }
    bool IsOwned() const override { return false; }
    void AddNotice(HUDNoticeInfo& notice) const override {
        const auto field = Nearest();
        if (!field || !notice.Takes(HUDNoticePriority::Harvesting) || !field->CanShowHarvestIcon()) return;
        notice.Offer({.priority = HUDNoticePriority::Harvesting, .harvestRate = field->GetHarvestRate()});
    }

private:
    static Ptr<const ResourceBuildingObj> Nearest();
    void OnHarvest(const DATA_BASE_INFO_BUILDING_HARVEST& harvest) {
        if (!IsEntered() || !Windows::IsMainScreenOpen()) return;
        const std::pair<EnumResourcePoint, std::int64_t> gains[] = {{EnumResourcePoint::Food, harvest.nFoodValue},
                                                                    {EnumResourcePoint::Iron, harvest.nIronValue},
                                                                    {EnumResourcePoint::Dollar, harvest.nDollarValue}};
        for (const auto& [resource, amount] : gains) {
            const ObjID gain(EnumCategory::Resource, resource, amount);
            // A harvest names three amounts, of which some may be 0. If only food was harvested,
            // only food flies.
            if (amount > 0) Gains::FlyToCounter(gain, object().position());
        }
    }
    void ShowPiles() const {
        const auto field = Nearest();
        const float rate = field ? field->GetHarvestRate() : 0;
        // An existing building always gets at least one pile, even at rate 0. A rate of 0.2 shows
        // one, 0.5 shows two and 0.7 shows three, and without a building all piles are hidden.
        const std::size_t count = !field ? 0 : rate <= 0.3f ? 1 : rate <= 0.6f ? 2 : 3;
        for (std::size_t i = 0; i < listResourceRoot.size(); ++i) listResourceRoot[i]->setActive(i < count);
    }
    void ShowReport() {
        if (frame().realTime - m_reportClosed < 0.3) return;  // this touch has just closed the report
        Util::SetTargetPosTerritoryBuildingFocus(object());
        run(WaitForReport(Windows::Open("GUI_ProductionReportPopup")));
    }
    // Waits for the report to close and notes the time for the check in ShowReport. If no report
    // was opened, the noted time stays as it was.
    Routine WaitForReport(GUIDisplayBase* report) {
        if (!report) co_return;
        co_await Closed(report);
        m_reportClosed = frame().realTime;
    }
    // Starts below zero so that a tap right at time 0 isn't taken for the one that closed a
    // report: 0 - (-1) is 1, more than 0.3.
    double m_reportClosed = -1;
};

// The resource building that will be full next. Oil isn't stored here.
Ptr<const ResourceBuildingObj> ResourceStorageCVTO::Nearest() {
    Ptr<const ResourceBuildingObj> nearest;
    for (const eBuildingKind kind : {FARM, IRONWORKS, BANK}) {
        for (const auto& building : User::BuildingContainer().FindBuildingObjList(kind)) {
            const auto field = std::dynamic_pointer_cast<const ResourceBuildingObj>(building);
            if (!field) continue;
            const bool isSooner =
                !nearest || field->GetRemainHarvestTimeSeconds() < nearest->GetRemainHarvestTimeSeconds();
            if (isSooner) nearest = field;
        }
    }
    return nearest;
}

static const Named<ResourceStorageCVTO> s_named;

}  // namespace game
