// Shows the heroes of an explore deck as models, one at each place, inside a window's GUI_ModelView.
#pragma once
#include "engine/Bound.h"
#include "model/missions/ExploreDeck.h"

namespace game {

class GUI_ModelView_Suppression final : public Component {
public:
    BoundList<SceneObject> modelPos{"modelPos", ExploreDeck::kPlaces};
    BoundList<SceneObject> Activitys{"Activitys", ExploreDeck::kPlaces};  // shown while a hero stands at the place

    void ChangeModel(int place, const HeroObj* hero);  // null: clears the place
    SceneObject* GetModelPos(int place) const;         // null: there is no such place

private:
    struct Model {
        std::string asset;
        Ref<SceneObject> object;
    };
    Model m_models[ExploreDeck::kPlaces];
};

}  // namespace game
