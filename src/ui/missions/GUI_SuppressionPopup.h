// An older design of the popup for a suppression stage. It compares the power of both sides, and each place of the deck
// has details about its hero.
//     Open<GUI_SuppressionPopup>({.stageKind = stage});
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/missions/ExploreDeckEditor.h"
#include "ui/missions/OfficerCard.h"
#include "ui/missions/StagePopup.h"

namespace game {

// Edits the deck in a row of places, each with a hero card, a skill button and a detail panel that
// opens on demand. The base class calls back through the overrides to draw the places and the hero
// being dragged. Place and the dragged card share Card, so both have a leader mark and an effect.
// Bind connects the buttons of each place, and Edit closes the detail panels before it passes on
// the deck.
class OfficerDeckEditor final : public ExploreDeckEditor {
public:
    struct Card : OfficerCard {
        Bound<SceneObject> obj_leader{"obj_leader"};
        KeptUIEffect effect{"tr_fx"};
    };
    struct Place : Card {
        Bound<SceneObject> obj_select{"obj_select"}, obj_empty{"obj_empty"};
        HeldButton btn_officer{"btn_officer"};
        Bound<UIButtonEx> btn_skill{"btn_skill"}, btn_detail{"btn_detail"}, btn_groupDetail{"btn_groupDetail"};
        // Bound to the same object as the button above, so hiding the panel hides these figures
        // too.
        BoundGroup<OfficerFigures> figures{"btn_groupDetail"};
        Bound<Label> lbl_sp{"btn_groupDetail/lbl_sp"}, lbl_cooltime{"btn_groupDetail/lbl_cooltime"};
        Bound<Sprite> spr_iconSkill{"btn_skill/spr_iconSkill"};
        Bound<Label> lbl_skillLevel{"btn_skill/lbl_skillLevel"};
        Bound<Label> lbl_skillLevel_enhance{"btn_skill/lbl_skillLevel_enhance"};
        Bound<SceneObject> obj_skillPoint{"obj_skillPoint"}, obj_skillCooltime{"obj_skillCooltime"};
        // The skill points and the cooldown also appear in the detail panel; Place::Show writes
        // both copies together.
        Bound<Label> lbl_skillSp{"obj_skillPoint/lbl_skillSp"},
            lbl_skillCooltime{"obj_skillCooltime/lbl_skillCooltime"};
        void Show(const HeroObj& hero, bool isLeader);
    };
    void Bind(GUIDisplay& window, Done done) override;
    void Edit(const ExploreDeck& deck) override;

    BoundGroups<Place> places{"deck", ExploreDeck::kPlaces};
    BoundGroup<Card> dragged{"Obj_Swap"};
    Bound<Label> lbl_PowerAll{"lbl_PowerAll"};

private:
    void ShowPlaces() override;
    const SceneObject& PlaceObject(int place) const override {
        return places.objectAt(static_cast<std::size_t>(place));
    }
    void ShowDragged(const HeroObj& hero, bool isLeader) override;
    double ThirdKey(const HeroObj& hero) const override;
    void ExplainSkill(int place) const;
};

// Adds the two power labels to StagePopup and lends it the deck editor through Editor().
class GUI_SuppressionPopup final : public StagePopup {
public:
    Bound<Label> lbl_power_monster{"obj_Main/lbl_power_monster"}, lbl_PowerAllMain{"obj_Main/lbl_PowerAllMain"};
    BoundGroup<OfficerDeckEditor> editor{"obj_Officer"};

protected:
    void OnBuilt() override;
    ExploreDeckEditor& Editor() override { return *editor; }
    // Takes the deck from ExploreDeck::Load for the current stage, not from the editor.
    ExploreDeck DeckAfterCancel() const override { return ExploreDeck::Load(CurStageKind()); }

private:
    void ShowPowers();
};

}  // namespace game
