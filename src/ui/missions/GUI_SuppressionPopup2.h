// The popup from which the player starts the battle of a suppression stage. Shows the recommended level of his heroes.
//     Open<GUI_SuppressionPopup2>({.stageKind = stage});
#pragma once
#include "ui/missions/StagePopup.h"
#include "ui/missions/SuppressionDeckEditor.h"

namespace game {

class GUI_SuppressionPopup2 final : public StagePopup {
public:
    Bound<Label> lbl_Condition{"obj_Main/lbl_Condition"};
    BoundGroup<SuppressionDeckEditor> editor{"obj_Officer"};

protected:
    void OnBuilt() override;
    ExploreDeckEditor& Editor() override { return *editor; }
    void ConfirmDeparture() override;

private:
    void ShowLevel();
};

}  // namespace game
