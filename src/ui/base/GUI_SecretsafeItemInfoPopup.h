// An element of a treasure: what it is, how far it has grown, and where to get it.
//     Open<GUI_SecretsafeItemInfoPopup>({.element = element});
#pragma once
#include "core/ObjID.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SecretsafeItemInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID element;
        bool isLocked = false;  // its treasure can't be used yet
    };
    Bound<Label> m_lblName{"m_lblName"}, m_lblItemDesc{"m_lblItemDesc"}, lblLevelUI{"lblLevelUI"};
    Bound<Sprite> m_sprItem{"m_sprItem"}, sprLevelUIBG{"sprLevelUIBG"};
    Bound<ProgressBar> m_barItemPoint{"m_barItemPoint"};
    Bound<Label> m_lblItemPoint{"m_lblItemPoint"};
    Bound<UIButtonEx> m_btnOK{"m_btnOK"}, m_btnRewardGet{"m_btnRewardGet"};

protected:
    void OnBuilt() override;

private:
    void ShowElement();
    void ShowProgress();
    void OnClickOK() { Close(); }
    void OnClickRewardGet();

    PARAM m_param;
};

}  // namespace game
