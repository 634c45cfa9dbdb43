// The heroes of a deck as they fight, one on each of its places, inside a window's GUI_ModelView.
#pragma once
#include "engine/Bound.h"
#include "model/missions/ExploreDeck.h"

namespace game {

class GUI_ModelView_Suppression final : public Component {
public:
    BoundList<SceneObject> modelPos{"modelPos", ExploreDeck::kPlaces};
    BoundList<SceneObject> Activitys{"Activitys", ExploreDeck::kPlaces};  // shown while somebody stands there

    void ChangeModel(int place, const HeroObj* hero);  // null: nobody stands there any more
    SceneObject* GetModelPos(int place) const;         // null outside of the deck

private:
    struct Model {
        std::string asset;
        Ref<SceneObject> object;
    };
    Model m_models[ExploreDeck::kPlaces];
};

}  // namespace game
