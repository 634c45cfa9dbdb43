// Edits the deck of a suppression stage. The heroes stand there as models, and a panel tells what one of them can do.
#pragma once
#include "ui/missions/ExploreDeckEditor.h"
#include "ui/missions/OfficerCard.h"

namespace game {
class GUI_ModelView;
class GUI_ModelView_Suppression;

class SuppressionDeckEditor final : public ExploreDeckEditor {
public:
    struct Face {
        Bound<Sprite> spr_hero_face{"spr_hero_face"}, spr_iconSkill{"spr_iconSkill"};
        Bound<Label> lbl_skillSp{"lbl_skillSp"};
        Bound<SceneObject> obj_leader{"obj_leader"};
        void Show(const HeroObj& hero, bool isLeader) const;
    };
    struct Place {
        HeldButton btn_officer{"btn_officer"};  // active at a free place too, since heroes are dropped on it
        BoundGroup<Face> face{"btn_officer/obj_select"};
        Bound<SceneObject> obj_empty{"obj_empty"};
        Bound<UIButtonEx> btn_detail{"btn_detail"};
    };
    struct Details : OfficerFigures {
        Bound<Label> lbl_NameOfficer{"lbl_NameOfficer"}, lbl_LevelOfficer{"lbl_LevelOfficer"};
        Bound<Sprite> spr_heroPort{"spr_heroPort"}, spr_typeBg{"spr_typeBg"}, spr_iconSkill{"spr_iconSkill"};
        BoundList<SceneObject> obj_groupRank{"obj_groupRank", OfficerCard::kGrades};
        Bound<Label> lbl_skillName{"lbl_skillName"}, lbl_skillLevel{"lbl_skillLevel"}, lbl_skillDes{"lbl_skillDes"};
        void Show(const HeroObj& hero) const;
    };

    void Bind(GUIDisplay& window, Done done) override;
    void Edit(const ExploreDeck& deck) override;
    void End() override;

    BoundGroups<Place> places{"deck", ExploreDeck::kPlaces};
    BoundGroup<Face> dragged{"Obj_Swap"};
    BoundGroup<Details> details{"obj_GroupDetail"};
    Bound<UIButtonEx> btn_Collider{"btn_Collider"};  // behind the details; a touch closes them
    Bound<TextureWidget> txt_modelview{"txt_modelview"};

private:
    void ShowPlaces() override;
    const SceneObject& PlaceObject(int place) const override {
        return places.objectAt(static_cast<std::size_t>(place));
    }
    void ShowDragged(const HeroObj& hero, bool isLeader) override { dragged->Show(hero, isLeader); }
    void OnTap(int place) override;
    void OnChangeLeader() override;
    double ThirdKey(const HeroObj& hero) const override;
    void ShowDetails(int place);
    void ShowModels();

    int m_explained = -1;  // the place whose hero the panel shows; -1: none
    Ref<GUI_ModelView> m_view;
    Ref<GUI_ModelView_Suppression> m_models;
};

}  // namespace game
