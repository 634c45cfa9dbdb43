// The models that talk to the player beside a line of dialogue.
#pragma once
#include "data/tables/base/CLIENT_UI_NPCMODEL_INFO.h"

namespace game {

class CLIENT_UI_NPCMODEL_INFO final : public gen::CLIENT_UI_NPCMODEL_INFO {
public:
    // Where the model is loaded from, and the root under which it is shown. A model without one of them isn't shown.
    std::string_view GetAssetBundlePath(std::int64_t KIND) const;
    std::string_view GetModelViewRoot(std::int64_t KIND) const;
};

}  // namespace game
