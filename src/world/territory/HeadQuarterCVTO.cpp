/*
 * Adds fire, repair and upgrade effects to the headquarters, with IsDamaged() deciding on both the
 * fire and the repair order. A refresh starts or ends the fire, and a repeating check ends it too
 * once health is full, so EndFire() is called again and again on a whole building and has to bear
 * that. During tutorials neither of them touches the fire.
 */
#include <algorithm>

#include "core/GameFlow.h"
#include "core/Windows.h"
#include "core/events/Hear.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/missions/MissionContainer.h"
#include "requests/FunnelLog.h"
#include "ui/base/GUI_CommandLVPopup.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

static constexpr std::int64_t kStepEffect = 11204;

// Burns while it is damaged, and can be repaired then.
class HeadQuarterCVTO final : public BuildingCVTO {
public:
    void awake() override {
        BuildingCVTO::awake();
        Hear(this, &HeadQuarterCVTO::OnRepair);
        HearAtOnce(this, &BuildingCVTO::Refresh, {GameEvent::ID::DATA_BASE_INFO_VIP});
        every(1, [this] {  // its health rises by itself, and no event tells that it is whole
            if (IsEntered() && active() && !GameFlow::IsInTutorial() && !IsDamaged()) EndFire();
        });
    }
    void PlayUpgraded() override {
        const auto castle = Building();
        if (!castle) return;
        if (castle->BuildingSubLevel == 0) {  // a whole level
            Windows::Close("GUI_BuildingUpgradeWindow");
            Windows::Open<GUI_CommandLVPopup>({castle->BuildingLevel});
        } else {
            // Hidden first, so that the effect starts over if the one from the previous step is
            // still there.
            m_upgraded.Hide();
            m_upgraded.Show(kStepEffect, *DM_FX);
        }
    }

protected:
    void LogTap() const override {
        const auto& missions = User::MissionContainer();
        const auto runs = [&](std::uint64_t kind) {
            const auto mission = missions.GetMission(kind);
            return mission && mission->State == EnumMissionState::MissionProcessing;
        };
        // runs() is also false for a mission that doesn't exist, hence the separate test that 8020
        // is there. The log is sent when 8020 is present but not in progress while 8021 is.
        if (missions.GetMission(8020) && !runs(8020) && runs(8021)) Util::SendFunnelLog(400810);
    }
    void OnRefresh() override {
        BuildingCVTO::OnRefresh();
        if (!GameFlow::IsInTutorial()) IsDamaged() ? StartFire() : EndFire();  // tutorials set their own fires
    }
    std::vector<eWorldObjectOrder> Menu() const override {
        auto menu = BuildingCVTO::Menu();
        const auto sniper = std::ranges::find(menu, eWorldObjectOrder::SniperView);
        // Goes right before SniperView; if the menu has no such order, find() gives the end and
        // the repair is appended.
        if (IsDamaged()) menu.insert(sniper, eWorldObjectOrder::RepairBuilding);
        return menu;
    }

private:
    // Health of 900 out of 1000 is damaged, 1000 is not; without a castle there is no damage.
    static bool IsDamaged() {
        const auto castle = User::BuildingContainer().Castle();
        return castle && castle->GetNowHP() < castle->HPMAX;
    }
    void OnRepair(const DATA_BASE_INFO_BUILDING_REPAIR&) { PlaySuppression(); }
};

static const Named<HeadQuarterCVTO> s_named;

}  // namespace game
