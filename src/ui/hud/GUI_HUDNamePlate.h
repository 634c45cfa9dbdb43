// Names an object on the field map, with its level, rank and role. Some objects show only their level, and a city only
// its name. A raid's monster also shows its health and the time that is left.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "ui/slots/GUI_RankSlot.h"
#include "world/Plates.h"

namespace game {

struct UI_NAMETAG_SCOUNTINFO_CHANGE;
struct UI_SHOW_FIELD_SELECT_MENU;

class GUI_HUDNamePlate : public BillboardDisplay {
public:
    using PARAM = Plate::Name;
    struct Normal {
        Bound<Label> m_lblName{"m_lblName"}, m_lblLevel{"m_lblLevel"};
        Bound<Sprite> m_sprLevelBG{"m_sprLevelBG"};
        Bound<SceneObject> m_goHaveScoutInfo{"m_goHaveScoutInfo"};
        Bound<GUI_RankSlotWrapper> m_wrapper_Rank{"m_wrapper_Rank"};
        Bound<Label> lblChiefRole{"goChiefRole/lblChiefRole"}, lblNormalRole{"goNormalRole/lblNormalRole"};
    };
    struct OnlyLevel {
        Bound<Label> m_lblLevelOnly{"m_lblLevelOnly"};
        Bound<Sprite> m_sprLevelOnlyBG{"m_sprLevelOnlyBG"};
    };
    struct Raid {
        Bound<Label> m_lblNameRaid{"m_lblNameRaid"}, m_lblRoundRaid{"m_lblRoundRaid"}, m_lblTimeRaid{"m_lblTimeRaid"};
        Bound<ProgressBar> m_prgHP{"m_prgHP"};
    };
    BoundGroup<Normal> m_goLevelName{"m_goLevelName"};
    BoundGroup<OnlyLevel> m_goLevelOnly{"m_goLevelOnly"};
    BoundGroup<Raid> m_goRaid{"m_goRaid"};
    Bound<Label> m_lblNameCity{"m_goCity/m_lblNameCity"};
    static inline ObjID ShowNameObjID;  // of the selected object; at home, of the last one

protected:
    void OnBuilt() override;
    void OnLoop() override;

private:
    void OnSelected(const UI_SHOW_FIELD_SELECT_MENU& object);
    void OnScouted(const UI_NAMETAG_SCOUNTINFO_CHANGE& object);
    void Draw();
    void ShowRole(std::int64_t roleKind);
    PARAM m_param;
};

}  // namespace game
