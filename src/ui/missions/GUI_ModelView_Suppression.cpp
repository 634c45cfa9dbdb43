/*
 * Puts a hero's battle model at a place and keeps one model per place, remembered by its asset
 * name so that the model is swapped only when that name changes.
 */
#include "ui/missions/GUI_ModelView_Suppression.h"

#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Layers.h"
#include "engine/Named.h"
#include "model/heroes/HeroContainer.h"
#include "ui/models/GUI_ModelView.h"

namespace game {

SceneObject* GUI_ModelView_Suppression::GetModelPos(int place) const {
    return 0 <= place && place < ExploreDeck::kPlaces ? modelPos[static_cast<std::size_t>(place)].get() : nullptr;
}
void GUI_ModelView_Suppression::ChangeModel(int place, const HeroObj* hero) {
    SceneObject* const at = GetModelPos(place);
    // Has to come before the indexing below: a null result can mean that the place is outside 0 to
    // kPlaces - 1.
    if (!at) return;
    const HeroGradeRow* const row = hero ? hero->GetQDTGRADE() : nullptr;
    const std::string asset(row ? row->GetAssetName() : "");
    Activitys[static_cast<std::size_t>(place)]->setActive(!asset.empty());
    Model& model = m_models[place];
    // A hero with the same asset keeps the standing model, and clearing a place that is already
    // clear ends here too.
    if (asset == model.asset) return;
    if (model.object) destroy(*model.object);
    model = {asset, nullptr};
    if (asset.empty()) return;
    SceneObject& made = MakeModel(GamePath::eAssetType::UNIT_BATTLE, asset, *at);
    setLayer(made, layerNumber(GUI_ModelView::kWindows));
    made.localPosition = Vec3(0);
    made.localRotation = fromEuler({0, 90, -20});
    made.localScale = Vec3(100);
    model.object = made;
}

static const Named<GUI_ModelView_Suppression> s_named;

}  // namespace game
