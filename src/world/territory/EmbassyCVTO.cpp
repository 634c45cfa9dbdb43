/*
 * Puts a notice above the embassy while at least one attack in the guild's battle list is an ally
 * rally that still waits. The notice and its order both require a guild.
 */
#include <algorithm>

#include "core/Enums.h"
#include "engine/Named.h"
#include "model/field/FieldTaskObj.h"
#include "model/guild/GuildManager.h"
#include "model/guild/MyGuild.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

// Tells that a rally of the guild waits for members.
class EmbassyCVTO final : public BuildingCVTO {
    void AddNotice(HUDNoticeInfo& notice) const override {
        // Skips the search through the marches when a more important notice has already won.
        if (!notice.Takes(HUDNoticePriority::Normal) || !MyGuild::Exists()) return;
        const auto waits = [](const auto& march) { return march->IsAllyRally() && march->IsRallyWait(); };
        if (std::ranges::any_of(GuildManager::GetMemberBattle().Attack, waits)) {
            notice.Offer({HUDNoticePriority::Normal, eWorldObjectOrder::GuildMemberBattle});
        }
    }
    void OnOrder(eWorldObjectOrder order) override {
        // The player may have left the guild since the notice appeared; other orders pass
        // unchecked.
        if (order != eWorldObjectOrder::GuildMemberBattle || MyGuild::Exists()) BuildingCVTO::OnOrder(order);
    }
};

static const Named<EmbassyCVTO> s_named;

}  // namespace game
