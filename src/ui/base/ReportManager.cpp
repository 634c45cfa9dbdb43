/*
 * Queues the categories that have something to report and opens one popup for each. The queue is
 * shared by the whole program and outlives the single calls: opening fills it, and each later call
 * for the next report takes one category from its front until it is empty.
 */
#include "ui/base/ReportManager.h"

#include <deque>

#include "core/Enums.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "ui/battles/GUI_HuntReportPopup.h"
#include "ui/battles/GUI_MissileReportPopup.h"
#include "ui/battles/GUI_ResourceReportPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

static std::deque<EnumCategory> s_waiting;

static bool HasReports(EnumCategory category) {
    const auto& contents = User::FirstContentsContainer();
    return category == EnumCategory::Monster ? contents.GetMonsterDataTotalCount() > 0
                                             : contents.GetCountByCategory(category) > 0;
}

void ReportManager::Open_Report() {
    // Drops what an earlier round has left unopened, or its categories would be queued twice.
    s_waiting.clear();
    for (const EnumCategory category : {EnumCategory::Monster, EnumCategory::Missile, EnumCategory::GuildTurret,
                                        EnumCategory::GuildBuilding, EnumCategory::IsleResource}) {
        if (HasReports(category)) s_waiting.push_back(category);
    }
    Next_Open_Report();
}

void ReportManager::Next_Open_Report() {
    if (s_waiting.empty()) return;
    const EnumCategory category = s_waiting.front();
    // Removed before the popup opens, so that the call made when it closes finds the following
    // category.
    s_waiting.pop_front();
    if (category == EnumCategory::Monster) {
        Open<GUI_HuntReportPopup>();
    } else if (category == EnumCategory::Missile) {
        Open<GUI_MissileReportPopup>();
    } else {
        Open<GUI_ResourceReportPopup>({category});
    }
}

}  // namespace game
