/*
 * Adds to the operation center an effect for running operations and a menu entry for the
 * suppression event. Changes to unit missions trigger a refresh, which works out anew whether the
 * effect is due.
 */
#include "core/events/Hear.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/player/ContentStateManager.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

static constexpr std::int64_t kOperationEffect = 11501;

// Shows that heroes are on a secret operation, and leads to suppressions.
class OperationCenterCVTO final : public BuildingCVTO {
public:
    void awake() override {
        BuildingCVTO::awake();
        Hear(this, &BuildingCVTO::Refresh, {GameEvent::ID::DATA_BASE_INFO_UNIT_MISSION});
    }
    void OnOrder(eWorldObjectOrder order) override {
        using enum eWorldObjectOrder;
        // The general product order means an operation here; other orders pass through as they
        // are.
        BuildingCVTO::OnOrder(order == AssignProduct ? AssignOperation : order);
    }

protected:
    void OnRefresh() override {
        BuildingCVTO::OnRefresh();
        const auto& missions = User::UnitMissionContainer();
        // One completed mission is enough to end the effect, even while another is still in
        // progress. An upgrade of the building ends it too.
        const bool isWorking = missions.CheckOperationCenterState(EnumMissionState::MissionProcessing) &&
                               !missions.CheckOperationCenterState(EnumMissionState::MissionCompleted) &&
                               !TaskOf(EnumAcceleration::Upgrade) && Building();
        // Called on every refresh, with 0 for no effect, so that an earlier one doesn't outlast
        // the work.
        m_operation.Show(isWorking ? kOperationEffect : 0, *DM_FX_Top);
    }
    std::vector<eWorldObjectOrder> Menu() const override {
        auto menu = BuildingCVTO::Menu();
        const bool hasEvent = COMMON_EXPLOREBATTLE_INFO::Instance().IsExistProgressEvent() &&
                              Global::ContentStateManager().GetContentStateActive(EnumContentState::EXPLORE_EVENT);
        // Needs both a running event in the table and the active content state; the entry goes to
        // the end of the menu.
        if (hasEvent) menu.push_back(eWorldObjectOrder::SuppressionEvent);
        return menu;
    }

private:
    KeptEffect m_operation;
};

static const Named<OperationCenterCVTO> s_named;

}  // namespace game
