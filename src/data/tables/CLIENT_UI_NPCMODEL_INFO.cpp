#include "data/tables/CLIENT_UI_NPCMODEL_INFO.h"

#include "data/settings/GamePath.h"

namespace game {

using GamePath::eAssetType;

// The first of these words that occurs in a model's asset name tells what kind of model it is.
struct ModelSort {
    std::string_view word;
    eAssetType type;
    std::string_view viewRoot;
};
static constexpr ModelSort kSorts[] = {
    {"hero", eAssetType::UNIT_HQ, "GUI_ModelView_Hero"},
    {"monster", eAssetType::UNIT_HQ, ""},  // a later word may have a root
    {"npc", eAssetType::UI_NPCMODEL, "GUI_ModelView_Hero"},
    {"soldier", eAssetType::UNIT_HQ, "GUI_ModelView_Soldier"},
    {"aircraft", eAssetType::UNIT_HQ, "GUI_ModelView_Aircraft"},
    {"vehicle", eAssetType::UNIT_HQ, "GUI_ModelView_Vehicle"},
};

std::string_view CLIENT_UI_NPCMODEL_INFO::GetAssetBundlePath(std::int64_t KIND) const {
    const tagTABLE* const model = GetTABLE(KIND);
    if (!model) return {};
    for (const ModelSort& sort : kSorts) {
        if (model->AssetName.find(sort.word) == std::string_view::npos) continue;
        return GamePath::GetPathOrAssetBundleName(sort.type, model->AssetName);
    }
    return {};
}

std::string_view CLIENT_UI_NPCMODEL_INFO::GetModelViewRoot(std::int64_t KIND) const {
    const tagTABLE* const model = GetTABLE(KIND);
    if (!model) return {};
    for (const ModelSort& sort : kSorts) {
        if (!sort.viewRoot.empty() && model->AssetName.find(sort.word) != std::string_view::npos) return sort.viewRoot;
    }
    return {};
}

}  // namespace game
