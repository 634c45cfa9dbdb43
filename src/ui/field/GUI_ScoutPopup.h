// Lets the player scout an object on the field map. Shows where the scouts leave from, how far it is, and whether there
// is a recent report already.
//     GUI_ScoutPopup::OpenFor(target);
#pragma once
#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "data/shown/FieldObjectInfoForUI.h"
#include "ui/controls/Controls.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_FIELD_OBJECT_DATA_ACK;
}

class GUI_ScoutPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID target;
    };
    static void OpenFor(const ObjID& target);  // once the target's details have arrived

    struct Side {
        Bound<Label> lblName{"lblName"}, lblLevelUI{"lblLevelUI"};
        Bound<Sprite> sprPortrait{"sprPortrait"}, sprLevelUIBG{"sprLevelUIBG"};
    };
    BoundGroup<Side> start{"start"}, target{"target"};
    Bound<Label> lblTimeValue{"lblTimeValue"}, lblDistanceValue{"lblDistanceValue"};
    Bound<Button> btnScout{"btnScout"};
    Bound<UIButtonEx> btnLastestScout{"btnLastestScout"};
    Bound<Label> lblLastestScoutTime{"lblLastestScoutTime"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void Begin();
    void ShowAll();
    void ShowReport();
    void AskWhoGathers();
    void OnData(const proto::GS_FIELD_OBJECT_DATA_ACK& answer);
    void OnClickScout();
    void OnClickReport();

    struct Place {
        ObjID id = {};
        FieldCell cell = {};
        Util::FieldObjectInfoForUI look = {};
    };
    static Place PlaceOf(const ObjID& object);

    PARAM m_param;
    Place m_start, m_target;  // as they were when the popup opened
    ObjID m_gatherer;         // an enemy at the target resource, shown in its place
};

}  // namespace game
