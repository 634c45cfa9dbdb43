/*
 * Opens the community link of the current language when the tower is tapped, and puts a notice
 * above it once the castle is high enough. Without a language row the tap opens nothing.
 */
#include "data/shown/Language.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "platform/sdk/Common.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

// Leads to the page where players of the same language meet.
class CommunityTowerCVTO final : public BuildingCVTO {
    void OnClick() override {
        TakeTap();
        const auto* const language = Language::Instance().GetLanguageRow();
        if (language) Corvane::Common::ShowWebviewByUI(true, language->COMMUNITY_LINK, {});
    }
    bool IsOwned() const override { return false; }
    void AddNotice(HUDNoticeInfo& notice) const override {
        const auto castle = User::BuildingContainer().Castle();
        // The castle can be null, and then there is no notice. A castle exactly at the opening
        // level already gets it.
        if (castle && castle->BuildingLevel >= COMMON_CONST_INFO::COMMUNITY_TOWER_OPEN_LEVEL) {
            notice = {HUDNoticePriority::Normal, eWorldObjectOrder::CommunityLink};
        }
    }
};

static const Named<CommunityTowerCVTO> s_named;

}  // namespace game
