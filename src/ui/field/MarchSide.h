// Shows one of the two sides of a march in a row: who it is, how strong, and where.
//     BoundGroup<MarchSide> ally{"ally"}, enemy{"enemy"};
//     enemy->Show(march, isOurs, true);
#pragma once
#include "ui/player/PlayerTag.h"

namespace game {
struct FieldTaskObj;

struct MarchSide {
    BoundGroup<PlayerTag> player{""};
    Bound<Label> lbl_Level{"lbl_Level"}, lbl_Position{"lbl_Position"}, lbl_BattlePower{"lbl_BattlePower"};
    Bound<Sprite> spr_LevelBG{"spr_LevelBG"};
    Bound<SceneObject> go_RallyBattle{"go_RallyBattle"};
    Bound<Label> lbl_RallyMemberCount{"go_RallyBattle/lbl_RallyMemberCount"};
    Bound<Button> btn_Position{"btn_Position"};

    void Show(const FieldTaskObj& march, bool isTarget, bool isEnemy) const;
};
void GoToSide(const FieldTaskObj& march, bool isTarget, bool click);  // shows that side on the map; all windows close

}  // namespace game
