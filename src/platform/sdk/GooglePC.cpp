#include "platform/sdk/GooglePC.h"

#include "core/text/Json.h"
#include "data/local/PlayerPrefsX.h"
#include "engine/Plugin.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "GooglePCPlugin";

bool GooglePC::IsGooglePC() {
    return engine::callPlugin<bool>(kPlugin, "IsGooglePC");
}
void GooglePC::SetInputKeyMapping(const std::vector<GoogleInputGroup>& groups) {
    Json::Array mapping;
    for (const GoogleInputGroup& group : groups) {
        Json::Array actions;
        for (const GoogleInputAction& action : group.mGoogleInputActions) {
            actions.push_back(Json::Object{{"action_label", action.mActionLabel},
                                           {"unique_id", std::to_string(action.mUniqueId)},
                                           {"key_events", PlayerPrefsX::FromArrayToString(action.mKeyEvents)},
                                           {"mouse_events", PlayerPrefsX::FromArrayToString(action.mMouseEvents)}});
        }
        mapping.push_back(Json::Object{{"group_label", group.mGroupLabel}, {"input_actions", std::move(actions)}});
    }
    engine::callPlugin(kPlugin, "SetInputKeyMapping", Json(std::move(mapping)).Write());
}

}  // namespace game::Corvane
